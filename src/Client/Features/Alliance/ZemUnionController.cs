namespace Crownmere;

/// <summary>
/// The player's alliance: whether he has one (<see cref="isJoinUnion"/>), which post he holds, and what the server is asked about it.
/// Its record is "group" of the player's data.
/// </summary>
public sealed partial class ZemUnionController : XActorBehaviour
{
    const string Gold = "group_gold", GoldToday = "group_gold_cur", MostGold = "group_gold_max";

    /// <summary>The row of the posts' rights that lets members invite lords.</summary>
    const string Invite = "5.";

    /// <summary>What each post is called, its picture and the text key of its pay.</summary>
    static readonly Dictionary<int, (string Title, string Icon, string Salary)> s_posts = new()
    {
        [(int)UNION_MEMBER_POST.LEADER] = ("guild_title_9", "mengzhu", "clan_salary_1"),
        [(int)UNION_MEMBER_POST.DEPUTY_LEADER] = ("guild_title_8", "R4", "clan_salary_2"),
        [(int)UNION_MEMBER_POST.MANAGER] = ("guild_title_7", "R3", "clan_salary_3"),
        [(int)UNION_MEMBER_POST.ELITE] = ("copy_eliteMode", "R2", "clan_salary_4"),
        [(int)UNION_MEMBER_POST.MEMBER] = ("clan_rank1", "R1", "clan_salary_5"),
    };

    /// <summary>Whether alliances can become one.</summary>
    public static bool OPEN_UNION_MERGE { get; set; } = true;

    /// <summary>The alliance's record; empty for a player without one.</summary>
    public JsonTree group => Player.GetSubJsonTree("group") ?? new();

    public string gid => Player.GetString("group.gid");

    public string gImg => Player.GetString("group.g_img");

    public string gname => Player.GetString("group.g_name");

    public bool isJoinUnion => gid != "";

    /// <summary>The player's post, see <see cref="UNION_MEMBER_POST"/>; 0 for none.</summary>
    public int status => Player.GetInt("group.status");

    public int group_title_id => Player.GetInt("group.group_title_id");

    public bool IsLeader => status == (int)UNION_MEMBER_POST.LEADER;

    public bool IsR4R5 => status is (int)UNION_MEMBER_POST.DEPUTY_LEADER or (int)UNION_MEMBER_POST.LEADER;

    public bool IsManager => status is not (0 or (int)UNION_MEMBER_POST.MEMBER or (int)UNION_MEMBER_POST.ELITE);

    /// <summary>Whether the player's post allows him to invite lords.</summary>
    internal bool MayInvite => isJoinUnion
        && ConfigManager.GetConfig("tolvar_clan_power")?.GetInt(Invite + GetClanSalary(status)) == 1;

    /// <summary>The player has moved his city to his alliance once.</summary>
    public bool isMoveCastle => Player.GetInt("group.first_move_city") == 1;

    public int JoinUnionTime => isJoinUnion ? Player.GetInt("group.join_time") : 0;

    /// <summary>Whether the alliance would become one with another.</summary>
    public int unionMergeState => Player.GetInt("group.merge_open");

    public override void OnStart()
    {
        var messages = gameObject.GetComponent<ZemMsgDispatch>();
        messages?.RegisterHandler(ZemMsgNo.ACK_GROUP_MEMBERS_SYNC, this, OnGROUP_MEMBER_SYNC);
        messages?.RegisterHandler(ZemMsgNo.ACK_GUILD_KICKED, this, OnACK_GUILD_KICKED);
        messages?.RegisterHandler(ZemMsgNo.ACK_SYS_NOTICE_RED_TIP, this, OnRedView);
        WatchBattle();
    }

    /// <summary>Every unknown post looks like the leader's.</summary>
    public static string GetUnionDutyIcon(int type) => s_posts.TryGetValue(type, out var post) ? post.Icon : "mengzhu";

    /// <summary>The text key of a post's pay.</summary>
    public static string GetClanSalary(int unionStatus) => s_posts.TryGetValue(unionStatus, out var post) ? post.Salary : "clan_salary_5";

    public static string GetUnionGradeTitleName(int status) =>
        s_posts.TryGetValue(status, out var post) ? Localization.Get(post.Title) : "";

    /// <summary>The time between two moments in words, such as "5 min ago".</summary>
    public static string GetSecondsBetwenTo(DateTime d1, DateTime d2) => Ago(XDateEx.GetSecondsBetween(d1, d2)); // sic

    /// <summary>The time from a server time until now in words, such as "5 min ago".</summary>
    public static string GetTimeStr(int _t) => Ago(Math.Max(0, Now - _t));

    /// <summary>Shows a player without an alliance which ones would take him.</summary>
    public static void SuggestUnion() => UIStrongestUnionJoin.Show(true);

    /// <summary>
    /// The player is in an alliance now, as the reply to his joining or founding says. One that must still be approved says so too.
    /// </summary>
    public void AddGroupData(JsonTree msg)
    {
        if (msg.ContainsKey("pass") && msg.GetInt("pass") == 0)
            return;
        var group = msg.GetTree("group");
        var changes = JsonTree.Create();
        if ((msg.ContainsKey("status") ? msg : group.ContainsKey("status") ? group : null) is { } holder)
            changes["group.status"] = holder.GetInt("status");
        foreach (var name in (ReadOnlySpan<string>)["gid", "g_name", "g_s_name"])
            changes["group." + name] = group.GetString(name);
        changes["group." + Gold] = group.GetInt(Gold);
        changes["group." + GoldToday] = group.GetInt(GoldToday);
        changes["group." + MostGold] = group.GetInt(MostGold, AllianceRules.MostCoins);
        changes["group.join_time"] = msg.GetInt("join_time");
        Player.UpdatePropertySet(changes);
        RefreshHelpButtons();
        UIMgr.instance.OnMembership();
        // The map shows the flags of his allies from now on.
        Bookmarks.ReqUnionMark(null);
    }

    /// <summary>The player has no alliance any more.</summary>
    public void RemoveGroupData()
    {
        // His task for them is of no use any more.
        Player.UpdatePropertySet(new() { ["group"] = null, ["group_tech_update"] = null, ["groupActivity"] = null });
        Mails.ClearAllianceCounts();
        PlayerEvents.FireEvent("OnRemoveGroup");
        UIMgr.instance.OnMembership();
        Buffs.UpdateUnionTechBuff();
        // The map shows the flags of his allies no longer.
        Bookmarks.ReqUnionMark(null);
    }

    public void ChangeGroupStatus(int groupStatus) => Player.UpdatePropertySet(new() { ["group.status"] = groupStatus });

    static string Ago(int seconds) => seconds switch
    {
        < 60 => Localization.Get("clan_function_36", seconds),
        < Span.Hour => Localization.Get("clan_function_37", seconds / 60),
        < Span.Day => Localization.Get("clan_function_38", seconds / Span.Hour),
        _ => Localization.Get("clan_function_39", seconds / Span.Day),
    };

    /// <summary>The buttons beside running work may offer help now.</summary>
    void RefreshHelpButtons() => PlayerEvents.FireEvent("Update_Queue_Item_Info",
        JsonTree.Create("type", (int)XQueueItemBase.QueueItemType.Building, "isShow", true, "idu", "all"));
}

public static partial class Game
{
    public static ZemUnionController Alliance => GlobalManager.main_actor.GetUnionController();
}

public static partial class GameObjectComponentEx
{
    public static ZemUnionController GetUnionController(this GameObject go) => go.GetComponent<ZemUnionController>()!;
}
