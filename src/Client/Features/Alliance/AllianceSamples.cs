/*
 * Opens alliance screens with made-up data, each under the screen's name. Where a screen needs the
 * player to be in an alliance, Officer, OpenTabs, OpenHub or OpenMembers first writes a copy of
 * s_own to the player's "group" and only then shows it; other samples hand their data to the
 * screen as its argument. The small builders below (Somebody, Plea, Entry, Side, Vote) turn a few
 * values into the trees the screens read. Apart from s_own the trees are built anew at each use,
 * so times counted from Now are fresh whenever a sample is opened.
 */
namespace Crownmere;

/// <summary>Alliances to look at, for a player with and without one.</summary>
sealed class AllianceSamples : ISamples
{
    /// <summary>
    /// The one tree that is kept and shared. Its users pass on a Clone, so that changes to the
    /// player's group, such as the help list, stay out of this template.
    /// </summary>
    static readonly JsonTree s_own = JsonTree.Create(
        "gid", "101", "g_name", "Watchers of the Gate", "g_s_name", "WOG", "g_img", "BAN1", "lang", "en", "country_code", "IE",
        "s_id", 2, "cKid", 2,
        "cu_name", "Aldric", "cuid", "GU_1_523", "g_sword", 18_240_500, "member", 31, "maxmember", 50, "status", 9,
        "inner_message", "Feast at the old mill on Saturday. Until then: help each other before you sleep, and keep your walls whole.");

    /// <summary>
    /// He keeps the defaults of Somebody: post 7 and online. His 77,300 power gives 858 for
    /// kill_num and 3 for b1_lv, since the whole-number division by 90,000 yields 0 before 3 is
    /// added.
    /// </summary>
    static JsonTree Anselm => Somebody("Anselm", "GU_2_527", "H2", 77_300);

    /// <summary>
    /// Sorted by falling power, and the order counts: the deputy sample takes Members[1], which is
    /// Sylwen with post 8. Posts run from 9 down to 1. Borrim has been away for an hour and a half
    /// and Runa for about three days, while the others are online.
    /// </summary>
    static List<JsonTree> Members =>
    [
        Somebody("Aldric", "GU_2_523", "H1", 412_000, 9), Somebody("Sylwen", "GU_2_521", "H4", 298_500, 8),
        Somebody("Borrim", "GU_2_519", "H5", 240_100, 8, 5400),
        Somebody("Runa", "GU_2_517", "H6", 187_300, 8, 260_000), Anselm, Somebody("Maeve", "GU_2_515", "H3", 61_800, 6),
        Somebody("Osric", "GU_2_513", "H1", 40_200, 1),
    ];

    /// <summary>
    /// Keyed by the uid of a member, each with a list of one plea. The extra pairs depend on the
    /// type: 1 names a building and its level, 2 a technology and its level, and 4 has neither.
    /// Help received runs from 0 to 6 of 8, so an untouched plea is among them.
    /// </summary>
    static JsonTree Pleas => JsonTree.Create(
        "GU_2_521", Plea("Sylwen", "H4", 3, "type", 1, "build_id", "B3", "lv", 14),
        "GU_2_519", Plea("Borrim", "H5", 6, "type", 1, "build_id", "B1", "lv", 34),
        "GU_2_515", Plea("Maeve", "H3", 0, "type", 2, "tech_id", "BLADES", "tech_lv", 4),
        "GU_2_513", Plea("Osric", "H1", 1, "type", 4));

    public string[] OnlyHere => ["StrongestUnionFunctionNewUI", "StrongestUnionNewUI", "StrongestUnionOfficalTitlesTipUI"];

    /// <summary>
    /// A second sample of a screen adds a space and a few words to its name. A key used twice would
    /// not fail here: the indexer lets the later entry replace the earlier one. The actions run
    /// only when a sample is chosen, so whatever they read from the player is read at that moment.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["StrongestUnionUI"] = static () => OpenHub(0),
        ["StrongestUnionUI leader away"] = static () => OpenHub(12),
        ["StrongestUnionNewUI"] = static () => OpenTabs("UnionTab"),
        ["StrongestUnionNewUI war"] = static () => OpenTabs("UnionWarTab"),
        ["StrongestUnionNewUI help"] = static () => OpenTabs("UnionHelpTab"),
        ["StrongestUnionHelpUI"] = static () => Officer(static () =>
        {
            // Must run inside the action given to Officer: the pleas lie below "group", which
            // Officer has just set as a whole. Written earlier, they would belong to the group
            // that is replaced.
            Player.SetSubJsonTree("group.help_list", Pleas, false);
            // The reset lies 20,000 seconds ahead, about five and a half hours.
            UIMgr.instance.ShowUI(UIStrongestUnionHelp.Name, JsonTree.Create("reset_time", Now + 20_000));
        }),
        ["StrongestUnionMemberUI"] = static () => OpenMembers("manager"),
        ["StrongestUnionMemberUI hand over"] = static () => OpenMembers("transfer"),
        ["StrongestUnionMemberUI reinforce"] = static () => OpenMembers("supportFriend"),
        ["StrongestUnionMemberUI goods"] = static () => OpenMembers("resourcesTrasnfer"),
        ["StrongestUnionManagerUI"] = static () => Officer(static () => UIStrongestUnionManager.Show(Anselm)),
        ["StrongestUnionManagerUI deputy"] = static () => Officer(static () => UIStrongestUnionManager.Show(Members[1])),
        ["UnionMemberAdjustUI"] = static () => UIUnionMemberAdjust.Show(Anselm),
        ["StrongestUnionFunctionUI"] = static () => Officer(UIStrongestUnionFunction.Show),
        ["UnionRightsUI"] = static () => UIMgr.instance.ShowUI("UnionRightsUI"),
        ["ChangeStrongestUnionIconUI"] = static () => Officer(UIChangeStrongestUnionIcon.Show),
        ["StrongestUnionMemberFireUI"] = static () => Officer(static () => UIStrongestUnionMemberFire.Show(Members)),
        ["StrongestUnionOfficalTitlesTipUI"] = static () => UIStrongestUnionOfficalTitlesTip.Show(Now + 50_000),
        ["StrongestUnionPowerRankUI"] = static () => UIStrongestUnionPowerRank.Show("", "101", "1"),
        ["StrongestUnionRankMainUI"] = static () => UIStrongestUnionRankMain.Show("[WOG]", "101"),
        ["StrongestUnionLogUI"] = static () => UIMgr.instance.ShowUI("StrongestUnionLogUI", JsonTree.Create("log", Log)),
        ["CheckUnionTitlesUI"] = static () => UIMgr.instance.ShowUI("CheckUnionTitlesUI", JsonTree.Create("known", Titles)),
        ["StrongestUnionOfficalTitlesUI"] = static () => Officer(static () => UIMgr.instance.ShowUI(
            "StrongestUnionOfficalTitlesUI", JsonTree.Create("fuidk", "GU_2_517", "playerName", "Runa", "known", Titles))),
        ["ImpeachUI"] = static () => UIMgr.instance.ShowUI("ImpeachUI", Vote("publishName", "")),
        ["ImpeachUI vote"] = static () => UIMgr.instance.ShowUI("ImpeachUI", Vote()),
        ["ImpeachUI voted"] = static () => UIMgr.instance.ShowUI("ImpeachUI", Vote("myVote", 1)),
        ["ImpeachRecordsUI"] = static () =>
        {
            // ShowUI takes no argument here, so the vote goes into the player's data before the
            // screen opens. The ImpeachUI samples pass the same tree directly instead.
            Player.SetSubJsonTree("impeachView", Vote(), false);
            UIImpeachRecords.ShowUI();
        },
        ["StrongestUnionDiplomaticMessageUI"] = static () => Officer(static () => UIStrongestUnionDiplomaticMessage.Show("101")),
        ["StrongestUnionBlockUI"] = static () =>
        {
            // kill_num is a ninetieth of the power, rounded down, as in Somebody: Wat's 21,300
            // gives 236.
            var lords = new[] { ("Wat", "H5", 21_300), ("Grimbald", "H6", 88_100), ("Tib", "H2", 9_400) }.Select(static lord =>
                JsonTree.Create("uidk", "GU_2_530", "name", lord.Item1, "head", lord.Item2, "lord_sword", lord.Item3,
                    "kill_num", lord.Item3 / 90)).ToList();
            // The total of 52 is larger than the three lords listed, as for a list of which only
            // the beginning has been loaded.
            UIMgr.instance.ShowUI("StrongestUnionBlockUI", JsonTree.Create(
                "gid", "101", "known", JsonTree.Create("total", 52, "list", lords)));
        },
        ["UnionMergeApplyUI"] = static () =>
            UIUnionMergeApply.Show(JsonTree.Create("apply", Side("101", "Watchers of the Gate", "WOG", "BAN1", "Aldric", 23),
            "receive", Side("106", "Emberforge", "EMB", "BAN6", "Petronel", 6))),
        ["StrongestUnionRequestUI"] = static () => Officer(static () => UIMgr.instance.ShowUI("StrongestUnionRequestUI",
            JsonTree.Create("group_user", new List<JsonTree> { Anselm, Somebody("Brunhild", "GU_2_528", "H3", 84_200),
                Somebody("Cedran", "GU_2_529", "H6", 91_750) }))),
        ["StrongestUnionJoinUI"] = static () => UIStrongestUnionJoin.Show(false),
        ["StrongestUnionListUI"] = static () => UIStrongestUnionList.Show(),
        ["CreatStrongestUnionUI"] = static () => UICreatStrongestUnion.Show(),
        // His own alliance has another page.
        ["OthersStrongestUnionUI"] = static () => UIOthersStrongestUnion.Show(Alliance.gid == "102" ? "105" : "102", true, false),
        ["OthersStrongestUnionUI strong"] = static () => UIOthersStrongestUnion.Show("104", true, false),
        ["OthersStrongestUnionUI merger"] = static () => UIMgr.instance.ShowUI(UIOthersStrongestUnion.Name, JsonTree.Create(
            "gid", "103", "group", JsonTree.Create("g_name", "Emberforge", "g_s_name", "EMB", "g_img", "BAN6", "lang", "en", "s_id", 2,
                "cu_name", "Ysolde", "g_sword", 1_785_400, "member", 6, "maxmember", 50, "merge_open", 1, "merge_open_tips", 1,
                "outer_message", "Smiths first, soldiers second."))),
        ["StrongestUnionChangeNameUI"] = static () => UIStrongestUnionChangeName.Show("changeName", "CN1"),
        ["StrongestUnionChangeNameUI signature"] = static () =>
            UIStrongestUnionChangeName.Show("autograph", "", JsonTree.Create("signature", "Back at dawn.")),
        ["StrongestUnionEditorNoticeUI"] = static () => UIStrongestUnionEditorNotice.Show("inner"),
        ["StrongestUnionDissolveUI"] = static () => UIStrongestUnionDissolve.Show("exit", "", null),
        ["StrongestUnionDissolveUI hand over"] = static () => UIStrongestUnionDissolve.Show("transfer", "GU_1_521", null),
        ["StrongestUnionFunctionNewUI"] = static () => UIStrongestUnionFunctionNew.Show(Player.GetString("lord.name"), 2),
        ["StrongestUnionFunctionNewUI member"] = static () => UIStrongestUnionFunctionNew.Show("Aldric", 2),
    };

    /// <summary>
    /// The group is set by Officer first, and its gid of 101 is the one passed here. The members
    /// travel along as "known". Only the type differs between the four samples, and it reaches the
    /// screen exactly as written in Screens.
    /// </summary>
    static void OpenMembers(string type) => Officer(() => UIMgr.instance.ShowUI("StrongestUnionMemberUI",
        JsonTree.Create("type", type, "gid", "101", "known", JsonTree.Create("member", Members))));

    // Groups that are folded.
    public Dictionary<string, string[]> Meant => new()
    {
        ["StrongestUnionMemberUI"] = ["empty list List"], ["StrongestUnionMemberUI hand over"] = ["empty list List"],
        ["StrongestUnionMemberUI reinforce"] = ["empty list List"], ["StrongestUnionMemberUI goods"] = ["empty list List"],
    };

    /// <summary>
    /// Returns a list although it makes only one plea, because Pleas holds a list for each uid. The
    /// work is given as alternating keys and values, like the arguments of JsonTree.Create.
    /// </summary>
    static List<JsonTree> Plea(string name, string head, int helped, params ReadOnlySpan<object?> work)
    {
        // The pairs for the kind of work form the tree, and the fields common to all pleas are
        // merged in after them. A key in both would therefore be decided by the common fields.
        // Osric's plea ends up with type 4, 1 of 8 helped, and an end two and a half hours from
        // now.
        var plea = JsonTree.Create(work);
        plea.Merge(JsonTree.Create("idu", "1", "name", name, "head", head, "current", helped, "max", 8, "end_time", Now + 9000));
        return [plea];
    }

    /// <summary>
    /// Covers kinds 1, 2, 3, 4, 6 and 8, with ages from under seven minutes to more than nine days.
    /// The entries are not in order of time: one 5,000 seconds old follows one of 90,000. Kinds 4
    /// and 6 bring a value of their own, a grade and a title.
    /// </summary>
    static List<JsonTree> Log =>
    [
        Entry(1, 400, "Osric", ""), Entry(3, 9000, "Aldric", "Wat the Idle"), Entry(2, 40_000, "Tamsin", ""),
            Entry(1, 90_000, "Maeve", ""),
        Entry(4, 5000, "Aldric", "Runa", "grade", 8), Entry(6, 7000, "Aldric", "Sylwen", "title_id", "1"),
        Entry(8, 800_000, "Borrim", "Aldric"),
    ];

    /// <summary>
    /// The id is the kind written as text, so both entries of kind 1 carry "1". Whom is empty where
    /// only one lord is concerned, as in kinds 1 and 2. Further pairs stay apart in "params"
    /// instead of being mixed with the common fields.
    /// </summary>
    static JsonTree Entry(int kind, int ago, string who, string whom, params ReadOnlySpan<object?> more) =>
        JsonTree.Create("id", $"{kind}", "time", Now - ago, "uidk_name", who, "fuidk_name", whom,
            "params", JsonTree.Create(more));

    /// <summary>
    /// The leader's uidk is made from the gid: alliance 106 gives GU_2_106. Both sides get the same
    /// two wonders, one without buff_ids and one with two, so a reader of the list meets both
    /// forms.
    /// </summary>
    static JsonTree Side(string gid, string name, string tag, string badge, string leader, int members) =>
        JsonTree.Create("gid", gid, "g_name", name,
        "g_s_name", tag, "g_img", badge, "cu_name", leader, "uidk", "GU_2_" + gid, "member", members, "maxmember", 50,
        "flag", "en", "wonder", new List<JsonTree>
        {
            JsonTree.Create("wonderId", "102"), JsonTree.Create("wonderId", "111", "buff_ids", new List<int> { 1, 2 }),
        });

    /// <summary>
    /// The pairs given are merged last, so they win over the defaults. An empty publishName gives a
    /// vote that nobody has called, myVote adds a key that is otherwise absent, and no pairs leave
    /// the vote as it stands.
    /// </summary>
    static JsonTree Vote(params ReadOnlySpan<object?> more)
    {
        // The leader was last seen over nine days ago, and the vote is open for another 19 hours
        // or so. Of the two old votes in the log, one has more for than against, 17 to 6, and the
        // other fewer, 4 to 9.
        var vote = JsonTree.Create("leaderUIDK", "GU_2_523", "leaderImg", "H1", "leaderName", "Aldric",
            "leaderNickName", "the Late", "leaderSword", 412_000,
            "leaderIsOnline", 0, "leaderLastLogin", Now - 800_000, "publishUIDK", "GU_2_521", "publishImg", "H4",
            "publishName", "Sylwen", "publishSword", 298_500,
            "publishIsOnline", 1, "voteEndTime", Now + 70_000, "agreeNum", 12, "disagreeNum", 5, "log", new List<JsonTree>
            {
                JsonTree.Create("name", "Borrim", "agreeNum", 17, "disagreeNum", 6, "voteEndTime", Now - 800_000),
                JsonTree.Create("name", "Godwin", "agreeNum", 4, "disagreeNum", 9, "voteEndTime", Now - 4_000_000),
            });
        vote.Merge(JsonTree.Create(more));
        return vote;
    }

    /// <summary>
    /// Three different cases: a holder whose e_t lies ahead, a holder with an e_t of 0, and a title
    /// without a holder whose e_t still lies ahead.
    /// </summary>
    static JsonTree Titles => JsonTree.Create("title_list",
        JsonTree.Create("1", JsonTree.Create("uidk", "GU_2_521", "name", "Sylwen", "e_t", Now + 40_000),
        "2", JsonTree.Create("uidk", "GU_2_519", "name", "Borrim", "e_t", 0),
        "3", JsonTree.Create("uidk", "", "name", "", "e_t", Now + 9000)));

    /// <summary>
    /// Puts the player into the sample alliance with status 9, then opens the screen. The group has
    /// to be there first, since the action may read it or add to it. It is not put back afterwards,
    /// so the sample alliance stays in the player's data.
    /// </summary>
    static void Officer(Action open)
    {
        Player.SetSubJsonTree("group", s_own.Clone(), false);
        open();
    }

    /// <param name="away">Seconds since he left; 0 for one who is here.</param>
    static JsonTree Somebody(string name, string uid, string head, int power, int post = 7, int away = 0) => JsonTree.Create(
        "uid", uid, "name", name, "nickname", "", "head", head, "status", post, "sword", power, "kill_num", power / 90,
        "online", away == 0 ? 1 : 0, "last_login_time", Now - away,
        "b1_lv", power / 90_000 + 3);

    /// <summary>
    /// Takes the name of a tab to begin with; the three samples differ in nothing else.
    /// </summary>
    static void OpenTabs(string tab)
    {
        Player.SetSubJsonTree("group", s_own.Clone(), false);
        // The data is read back from the player instead of being taken from s_own, so the screen
        // starts from what the player's data now holds.
        UIMgr.instance.ShowUI(UIStrongestUnionNew.Name, JsonTree.Create("tab", tab, "data", Player.GetSubJsonTree("group")));
    }

    /// <summary>
    /// One number feeds two fields. With 0 both leader_manager and leader_offline are 0; with 12
    /// the first becomes 1 and the second 12.
    /// </summary>
    static void OpenHub(int daysAway)
    {
        Player.SetSubJsonTree("group", s_own.Clone(), false);
        UIMgr.instance.ShowUI(UIStrongestUnion.Name,
            JsonTree.Create("data", Player.GetSubJsonTree("group"), "leader_manager", daysAway > 0 ? 1 : 0, "leader_offline", daysAway));
    }
}
