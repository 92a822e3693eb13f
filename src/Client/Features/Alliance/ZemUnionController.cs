namespace Crownmere;

/// <summary>The player's alliance and what it can do for him.</summary>
public sealed partial class ZemUnionController : XActorBehaviour
{
    const int BuildHelp = 1;
    const short REQ_MOVE_OUT_UNION_BATTLE = 1411, ACK_MOVE_IN_IN_UNION_BATTLE = 1413; // sic

    /// <summary>The alliance's record; empty for a player without one.</summary>
    public JsonTree group => Player.GetSubJsonTree("group") ?? new();

    public string gid => Player.GetString("group.gid");

    public bool isJoinUnion => gid != "";

    /// <summary>The battle of the alliances, for which a city may move to another kingdom.</summary>
    public JsonTree? unionBattleView => Player.GetSubJsonTree("UnionBattle");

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

    /// <summary>Shows a player without an alliance which ones would take him.</summary>
    public static void SuggestUnion() => Doors.Open("UIStrongestUnionJoin", true);

    public void JoinUnion(string id, UIEventCallback? cb) =>
        Ask("GroupAction.join", JsonTree.Create("gid", id), info => cb?.Invoke(info));

    /// <summary>Asks which help the members wait for. The reply has a "help_list" while there is any.</summary>
    public void GetUnionHelpInfo(UIEventCallback? cb) => Ask("GroupAction.checkGroupHelp", new(), info =>
    {
        Player.UpdatePropertySet(new() { ["checkGroupHelp"] = info, ["group.help_list"] = info.GetSubJsonTree("help_list") ?? new() });
        cb?.Invoke(info);
    });

    /// <summary>The members vote on their leader, and the player's voice is still missing.</summary>
    public bool IsShowImpeachVoteRedPoint() => Now < Player.GetInt("impeachView.voteEndTime")
        && Player.GetInt("impeachView.myVote") == 0;

    /// <summary>The player's city stands in the kingdom of his opponents.</summary>
    public bool IsMyCastleMoveInUnionBattleOtherCountry() =>
        unionBattleView?.GetSubJsonTree("pre_pos") is { } home && home.GetString("k") != unionBattleView.GetString("def_kid");

    /// <summary>Moves the city back to where it came from.</summary>
    public void MoveOutOtherCountry(int k, int x, int y, Action cb) => gameObject.GetComponent<ZemSocketController>()?.SendMsg(
        REQ_MOVE_OUT_UNION_BATTLE, JsonTree.Create("k", k, "x", x, "y", y), ACK_MOVE_IN_IN_UNION_BATTLE, this, _ => cb());

    bool IsOpen => Features.CheckFeatureIsUnlock("UNION");
}

public static partial class Game
{
    public static ZemUnionController Alliance => GlobalManager.main_actor.GetUnionController();
}

public static partial class GameObjectComponentEx
{
    public static ZemUnionController GetUnionController(this GameObject go) => go.GetComponent<ZemUnionController>()!;
}
