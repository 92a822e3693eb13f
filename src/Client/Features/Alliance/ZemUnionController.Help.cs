namespace Crownmere;

/// <remarks>What members do for each other.</remarks>
public sealed partial class ZemUnionController
{
    const int BuildHelp = 1;

    /// <summary>Whether the allies can still be asked to shorten a build (1) or the research (2).</summary>
    public bool CanHelpBuilding(string id, int help_type) => IsOpen && isJoinUnion && !QueueIsHelp(id, help_type);

    /// <summary>Whether to suggest an alliance to a player who could use its help.</summary>
    public bool CanHelpJoinUnion(string id, int help_type) => IsOpen && City.HelpJoinUnionFlag && !QueueIsHelp(id, help_type);

    public bool QueueIsHelp(string id, int help_type)
    {
        var work = help_type == BuildHelp ? City.GetBuildQueueData(id) : City.FindInstitute()?.GetSubJsonTree("buildCfg");
        return work is null || work.GetInt("help") == 1;
    }

    /// <summary>Asks which help the members wait for. The reply has a "help_list" while there is any.</summary>
    public void GetUnionHelpInfo(UIEventCallback? cb) => Ask("GroupAction.checkGroupHelp", new(), info =>
    {
        Player.UpdatePropertySet(new() { ["checkGroupHelp"] = info, ["group.help_list"] = info.GetSubJsonTree("help_list") });
        cb?.Invoke(info);
    });

    /// <summary>Helps with one plea.</summary>
    /// <param name="msg">Whose ("fid"), the kind of work ("type") and where it is done ("build_idu").</param>
    public void helpOne(JsonTree msg, UIEventCallback? cb) => Help("GroupAction.helpOne", msg, static _ => 1, cb);

    /// <summary>Helps with everything, at once or by way of the list, as the player prefers.</summary>
    public void HelpAll(UIEventCallback? cb)
    {
        if (UIStrongestUnionHelp.IsFast)
            ReqHelpAll(cb, true);
        else
            UIStrongestUnionHelp.Show();
    }

    /// <param name="fast">There is no list from which coins would fly.</param>
    public void ReqHelpAll(UIEventCallback? cb, bool fast) =>
        Help("GroupAction.helpAll", new(), static reply => reply.GetInt("help_num"), reply =>
    {
        if (fast)
            FlowUnionGoldItem(reply);
        cb?.Invoke(reply);
    });

    /// <summary>Shows the coins that help has brought. Whoever has earned all of a day's gets none.</summary>
    /// <param name="reply">The answer to that help.</param>
    public static void FlowUnionGoldItem(JsonTree reply)
    {
        if (reply.GetInt("earned") is > 0 and var coins)
            UITaskReward.ShowGetRewardsFlowToTopLeft(JsonTree.Create("POINT_P", coins));
    }

    /// <summary>Asks how far the alliance's common goals are.</summary>
    public void UnionGrowthTaskView(UIEventCallback? cb) => Ask("TaskAction.groupGrowthTaskView", new(), info =>
    {
        Player.UpdatePropertySet(new() { ["groupGrowthTaskView"] = info });
        cb?.Invoke(info);
    });

    /// <summary>Takes what a goal of the alliance brings.</summary>
    public void GetUnionGrowthTaskReward(string id, UIEventCallback? cb) =>
        Ask("TaskAction.getGroupGrowthTask", JsonTree.Create("id", id), info =>
    {
        UIMgr.instance.PlayClaim();
        ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
        Player.UpdatePropertySet(new() { ["groupGrowthTaskView.task_get." + id] = 1 });
        cb?.Invoke(info);
    });

    /// <summary>The power that a lord needs to join.</summary>
    public int PowerLimit
    {
        get => Player.GetInt("group.power_limit");
        set => Player.SetInt("group.power_limit", value, false);
    }

    public void SetPowerLimit(int num, UIEventCallback? cb) => Ask("GroupAction.powerLimitSetting", JsonTree.Create("num", num), info =>
    {
        PowerLimit = info.GetInt("power_limit");
        cb?.Invoke(info);
    });

    /// <summary>Sends a help and books its coins.</summary>
    void Help(string action, JsonTree request, Func<JsonTree, int> count, UIEventCallback? cb) => Ask(action, request, reply =>
    {
        reply["earned"] = reply.GetInt("group_gold") - Player.GetInt("group.group_gold");
        Player.UpdatePropertySet(new()
        {
            ["group.group_gold"] = reply.GetInt("group_gold"), ["group.group_gold_cur"] = reply.GetInt("group_gold_cur"),
        });
        Mails.UpdateUnionRed(reply.GetSubJsonTree("tipNum"));
        Tasks.Count(Deed.HelpAlly, count(reply));
        cb?.Invoke(reply);
    });

    bool IsOpen => Features.CheckFeatureIsUnlock("UNION");
}
