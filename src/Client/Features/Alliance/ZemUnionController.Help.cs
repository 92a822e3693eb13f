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
        Player.UpdatePropertySet(new() { ["checkGroupHelp"] = info, ["group.help_list"] = info.GetSubJsonTree("help_list") ?? new() });
        cb?.Invoke(info);
    });

    /// <summary>Asks how far the alliance's common goals are.</summary>
    public void UnionGrowthTaskView(UIEventCallback? cb) => Ask("TaskAction.groupGrowthTaskView", new(), info =>
    {
        Player.UpdatePropertySet(new() { ["groupGrowthTaskView"] = info });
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

    bool IsOpen => Features.CheckFeatureIsUnlock("UNION");
}
