namespace Crownmere;

/// <remarks>The mine war: what the player does there, and what he is reminded of.</remarks>
public sealed partial class ActivityController
{
    /// <summary>Where the player's data hold his mine war. Its screens share this very tree.</summary>
    internal const string MineWar = "MineWarAction";

    /// <summary>The player's mine war; none before the server has told of it.</summary>
    internal static JsonTree? MineWarData => Player.GetSubJsonTree(MineWar);

    /// <summary>Whether he has gone to the mines for today's round.</summary>
    internal static bool HasJoinedMineWar => MineWarData?.GetInt("join_times_no") > 0;

    /// <summary>All his crystals, wherever they are from.</summary>
    internal static int CrystalsOf(JsonTree war) =>
        war.GetInt("mineral_crystal") + war.GetInt("mineral_crystal_by_collecting") + war.GetInt("mineral_crystal_by_skill");

    /// <summary>The rewards for crystals that the player has reached and not taken.</summary>
    internal static bool HasMineWarReward(JsonTree war) => ConfigManager.GetTable("mine_war_reward").Any(row =>
        row.Value is JsonTree reward && war.GetInt("had_collect_reward_list." + row.Key) == 0 && CrystalsOf(war) >= reward.GetInt("spar"));

    public static bool CheckMineWarActionIsOpen() => Features.CheckFeatureIsUnlock("MINE_WAR");

    /// <summary>Whether the round that the player has joined is still being prepared.</summary>
    public static bool CheckMineWarOnPrepareTime() => RoundOf("join_times_no") is { } round
        && Now >= round.GetInt("prepare_start_time") && Now < round.GetInt("prepare_end_time");

    /// <summary>Seconds until the player's camp moves for nothing again.</summary>
    public static int GetMineWarFreeMigrateCD() => Math.Max(0, (MineWarData?.GetInt("move_cd_expire_time") ?? 0) - Now);

    /// <summary>Seconds that the skill rests which the player has used.</summary>
    public static int GetMineWarActiveSkillCD()
    {
        var skills = MineWarData?.GetSubJsonTree("skill_list") ?? JsonTree.Empty;
        return skills.GetKeys().Where(id => skills.GetInt(id + ".add_time") != 0)
            .Where(static id => ConfigManager.GetConfig("mine_war_skill", id)?.GetInt("isActv") > 0)
            .Select(id => skills.GetInt(id + ".used_cd_expire_time") - Now).FirstOrDefault(static left => left > 0);
    }

    public static string GetMineWarSkillDesc(string skillId)
    {
        var row = ConfigManager.GetRow("mine_war_skill", skillId);
        var effect = row.GetInt("ispercent") == 1 ? XUtil.ToPercent(row.GetFloat("effect")) : $"{row.GetDouble("effect"):#,0.##}";
        return Localization.Get(row.GetString("desc"), effect, row.GetString("cool_time"), row.GetString("duration"));
    }

    public void MineWarActionGetInfo(UIEventCallback? cb) => AskFor(MineWar, "MineWarAction.GetInfo", null, cb);

    /// <param name="id">The round.</param>
    public void MineWarActionSign(string id, UIEventCallback? cb) => Ask("MineWarAction.Sign", JsonTree.Create("id", id), info =>
    {
        Player.UpdatePropertySet(new() { [MineWar + ".sign_times_no"] = info.GetInt("times_no") });
        cb?.Invoke(info);
    });

    public void MineWarActionSkillUpgrade(string id, UIEventCallback? cb) =>
        AskIn(MineWar, "MineWarAction.SkillUpgrade", JsonTree.Create("id", id), cb, "skill_list");

    public void MineWarActionSkillUse(string id, UIEventCallback? cb) =>
        AskIn(MineWar, "MineWarAction.SkillUse", JsonTree.Create("id", id), cb, "skill_list");

    /// <param name="type">"collect" for crystals, "hold_time" for the great smeltery.</param>
    /// <param name="failed">Called in place of the callback when there is no answer.</param>
    public void MineWarActionGetRankList(string type, string war_no, UIEventCallback? cb, Action? failed = null) =>
        Ask("MineWarAction.GetRankList", JsonTree.Create("type", type, "war_no", war_no), cb, failed);

    public void MineWarActionGetCollectReward(string id, UIEventCallback? cb) =>
        Ask("MineWarAction.GetCollectReward", JsonTree.Create("id", id), info =>
        {
            var taken = MineWarData?.GetSubJsonTree("had_collect_reward_list") ?? new();
            taken[id] = Now;
            Player.UpdatePropertySet(new() { [MineWar + ".had_collect_reward_list"] = taken });
            UITaskReward.ShowGetRewardsFlowToTopLeft(info.GetSubJsonTreeList("syncItem"));
            cb?.Invoke(info);
        });

    public void MineWarActionHistoryWarList(UIEventCallback? cb) => Ask("MineWarAction.HistoryWarList", null, cb);

    public void MineWarActionHistoryRankList(string war_no, UIEventCallback? cb) =>
        Ask("MineWarAction.HistoryRankList", JsonTree.Create("war_no", war_no), cb);

    /// <summary>A round of today's war, by the place in the player's data that has its number.</summary>
    static JsonTree? RoundOf(string number) => MineWarData is { } war ? war.GetSubJsonTree("times_list." + war.GetString(number)) : null;

    sealed class MineWarDots : IEventDots
    {
        public IEnumerable<EventDot> Dots => [new("mineWar.reward", "MINE_WAR", $"{MineWar} activityCalendar",
            static () => MineWarData is { } war && HasMineWarReward(war))];
    }
}
