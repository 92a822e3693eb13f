namespace Crownmere;

/// <summary>The player's alliance and what it can do for him.</summary>
public sealed partial class ZemUnionController : XActorBehaviour
{
    const int BuildHelp = 1;

    /// <summary>The alliance's record; empty for a player without one.</summary>
    public JsonTree group => Player.GetSubJsonTree("group") ?? new();

    public bool isJoinUnion => Player.GetString("group.gid") != "";

    PropController Player => gameObject.GetPropController();

    ZemCityController City => gameObject.GetZemCityController();

    /// <summary>Whether the allies can still be asked to shorten a build (1) or the research (2).</summary>
    public bool CanHelpBuilding(string id, int help_type) => IsOpen && isJoinUnion && !QueueIsHelp(id, help_type);

    /// <summary>Whether to suggest an alliance to a player who could use its help.</summary>
    public bool CanHelpJoinUnion(string id, int help_type) => IsOpen && City.HelpJoinUnionFlag && !QueueIsHelp(id, help_type);

    public bool QueueIsHelp(string id, int help_type)
    {
        var work = help_type == BuildHelp ? City.GetBuildQueueData(id) : City.FindInstitute()?.GetSubJsonTree("buildCfg");
        return work is null || work.GetInt("help") == 1;
    }

    /// <summary>The time between two moments in words, such as "5 min ago".</summary>
    public static string GetSecondsBetwenTo(DateTime d1, DateTime d2) => XDateEx.GetSecondsBetween(d1, d2) switch // sic
    {
        < 60 and var seconds => Localization.Get("clan_function_36", seconds),
        < 3600 and var seconds => Localization.Get("clan_function_37", seconds / 60),
        < 86400 and var seconds => Localization.Get("clan_function_38", seconds / 3600),
        var seconds => Localization.Get("clan_function_39", seconds / 86400),
    };

    bool IsOpen => gameObject.GetFeatureController().CheckFeatureIsUnlock("UNION");
}

public static partial class GameObjectComponentEx
{
    public static ZemUnionController GetUnionController(this GameObject go) => go.GetComponent<ZemUnionController>()!;
}
