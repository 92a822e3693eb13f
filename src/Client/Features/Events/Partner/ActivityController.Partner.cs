namespace Crownmere;

/// <remarks>Another game that is recommended for a time, twice. Whoever plays it is rewarded here too.</remarks>
public sealed partial class ActivityController
{
    internal const string JointOperation = "jointOperationView";

    const string First = "JOINT_OPS1", Second = "JOINT_OPS2";

    public void GetJointOperationView(UIEventCallback? cb) =>
        Ask("ActivityAction.getJointOperationView", null, reply => TakeJointOperation(reply, cb));

    /// <param name="type">"1" for levels of the other game, "2" for its VIP levels.</param>
    public void GetJointOperationReward(int period, string type, string index, UIEventCallback? cb) =>
        Ask("ActivityAction.getJointOperationReward", JsonTree.Create("period", period, "type", type, "index", index), reply =>
        {
            ZemItemController.FlowAddItem(reply.GetSubJsonTreeList("syncItem"));
            TakeJointOperation(reply, cb);
        });

    /// <summary>Tells the server that the player follows the link. The first time brings a gift.</summary>
    /// <param name="link">The first or the second time of the event.</param>
    /// <param name="chick_type">1 opens the game, 2 copies or downloads, 3 is the link itself.</param>
    public void GetJointOperationLink(int link, int chick_type, UIEventCallback? cb) => // sic
        Ask("ActivityAction.getJointOperationLink", JsonTree.Create("link", link, "chick_type", chick_type), reply =>
        {
            if (reply.ContainsKey("syncItem"))
            {
                Player.SetInt($"{JointOperation}.act_period_{link}.click", 1, true);
                ZemItemController.FlowAddItem(reply.GetSubJsonTreeList("syncItem"));
            }
            cb?.Invoke(reply);
        });

    public static JsonTree JointOperationActData(JsonTree? view, string id) => PartOf(view, "act_period_", id);

    /// <summary>What the player is in the other game; empty when he doesn't play it.</summary>
    public static JsonTree JointOperationUserData(JsonTree? view, string id) => PartOf(view, "other_user.", id);

    public static bool CheckJointOperationActIsMailBind(JsonTree? view, string id) => !JointOperationUserData(view, id).IsEmpty();

    public static JsonTree Ops_reward_cfg(string id) =>
        NumberOf(id) is > 0 and var number ? ConfigManager.GetConfig($"ops_reward_{number}") ?? new() : new();

    public static string JointOperationRedId(string id) =>
        NumberOf(id) is > 0 and var number ? $"jointOperationRed_{number}" : "jointOperationRed";

    public static bool CheckJointOperationOpenTime(string id)
    {
        var times = JointOperationActData(Player.GetSubJsonTree(JointOperation), id);
        return times.GetInt("s_t") <= Now && Now < times.GetInt("e_t");
    }

    /// <summary>Whether a reward is reached and not taken.</summary>
    /// <param name="type">Rewards of other types than those two are never reached.</param>
    internal static bool IsJointRewardReady(JsonTree? view, string id, string type, string row, JsonTree reward)
    {
        var level = type switch { "1" => "user.b_lv", "2" => "user.vip", _ => "" };
        return level != "" && CheckJointOperationActIsMailBind(view, id) && !IsJointRewardTaken(view, id, type, row)
            && JointOperationUserData(view, id).GetInt(level) >= reward.GetInt("lv");
    }

    internal static bool IsJointRewardTaken(JsonTree? view, string id, string type, string row) =>
        JointOperationActData(view, id).GetInt($"reward.{type}.{row}") == 1;

    static int NumberOf(string id) => id switch { First => 1, Second => 2, _ => 0 };

    static JsonTree PartOf(JsonTree? view, string part, string id) =>
        NumberOf(id) > 0 ? view?.GetSubJsonTree(part + NumberOf(id)) ?? new() : new();

    static void TakeJointOperation(JsonTree reply, UIEventCallback? cb)
    {
        var view = reply.GetSubJsonTree("act_info") ?? new();
        Player.UpdatePropertySet(new() { [JointOperation] = view });
        cb?.Invoke(view);
    }

    sealed class JointDots : IEventDots
    {
        public IEnumerable<EventDot> Dots => new[] { First, Second }.SelectMany(static id =>
            new[] { JointOperationRedId(id), Node + id }.Select(node => new EventDot(node, id, JointOperation, () => IsLit(id))));

        static bool IsLit(string id)
        {
            var (view, rewards) = (Player.GetSubJsonTree(JointOperation), Ops_reward_cfg(id));
            return JointOperationActData(view, id).GetInt("click") != 1
                || rewards.GetKeys().Exists(type => rewards.GetSubJsonTree(type) is { } rows
                && rows.GetKeys().Exists(row => IsJointRewardReady(view, id, type, row, rows.GetSubJsonTree(row)!)));
        }
    }
}
