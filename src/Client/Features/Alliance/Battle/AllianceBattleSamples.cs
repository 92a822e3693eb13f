/*
 * Opens the alliance battle screens as they look on a chosen day of the week. After writes the
 * player's group, the league and the week to the player's data and then runs the given action;
 * Open does the same for a tab of the main screen. Week and League build their trees from
 * s_alliances, mostly by index. The rules, the rewards and the league tab are opened without this
 * preparation.
 */
namespace Crownmere;

/// <summary>A week of battle in its middle, on the day of the raid, and after it, and a season of the league.</summary>
sealed class AllianceBattleSamples : ISamples
{
    /// <summary>
    /// The order carries meaning: index 0 is the player's own alliance, index 1 its opponent this
    /// week, and League gives out ranks by position.
    /// </summary>
    static readonly (string Gid, string Tag, string Name, string Banner, int Kingdom)[] s_alliances =
    [
        ("101", "WOG", "Watchers of the Gate", "BAN1", 2), ("104", "STR", "Stormriders", "BAN2", 2),
        ("109", "BRI", "Crown of Briars", "BAN8", 3), ("102", "LAN", "The Lanternfolk", "BAN3", 2),
    ];

    public Dictionary<string, Action> Screens => new()
    {
        ["UnionBattleMainUI"] = static () => Open("BattleInfo", 3),
        ["UnionBattleMainUI theme"] = static () => Open("TodayTheme", 3),
        ["UnionBattleMainUI raid"] = static () => Open("UnionRaid", 6),
        ["UnionBattleMainUI league"] = static () =>
        {
            // A player without an alliance joins 101 first, and the screen waits for the callback
            // of that. It uses the league data that is there, not the tree from League.
            if (Alliance.isJoinUnion)
                UIUnionBattleMain.Show("UnionLmBattle");
            else
                Alliance.JoinUnion("101", static _ => UIUnionBattleMain.Show("UnionLmBattle"));
        },
        ["UnionBattleMainUI waiting"] = static () => Open("BattleInfo", 3, isIn: false),
        ["UnionBattleThemeUI"] = static () => After(3, static () => UIUnionBattleTheme.Show(2)),
        ["UnionBattleDetailUI"] = static () => After(3, UIUnionBattleDetail.Show),
        ["UnionBattleRuleUI"] = static () => UIUnionBattleRule.Show("union_battle_rule"),
        ["UnionBattleTipUI"] = static () => After(5, UIUnionBattleTip.Show),
        ["UnionBattleMatchRecordUI"] = static () => After(3, UIUnionBattleMatchRecord.Show),
        ["UnionBattleRankUI"] = static () => After(3, static () => UIUnionBattleRank.Show(1)),
        ["UnionBattleRewardUI"] = static () => UIUnionBattleReward.Show(),
        ["UnionBattleLmRewardUI"] = static () => After(3, UIUnionBattleLmReward.Show),
        ["ActivityScoreProcessChangeUI battle"] = static () => After(3, static () =>
            UIActivityScoreProcessChange.ShowUI(220, 640, UIActivityScoreProcessChange.enActivityScoreProcessChangeType.UnionBattle)),
    };

    /// <summary>
    /// The view is read inside the lambda, which After runs once "UnionBattle" is set. As a plain
    /// argument it would be read before that.
    /// </summary>
    static void Open(string tab, int day, bool isIn = true) => After(day,
        () => UIMgr.instance.ShowUI("UnionBattleMainUI", JsonTree.Create("tab", tab, "data", Alliance.unionBattleView)), isIn);

    /// <summary>Opens a screen on a day of the week.</summary>
    static void After(int day, Action open, bool isIn = true)
    {
        // The join lies thirty days back, well before the sample week, so the player is no
        // newcomer on the day of the raid.
        Player.SetSubJsonTree("group", JsonTree.Create(
            "gid", "101", "g_name", "Watchers of the Gate", "g_s_name", "WOG", "g_img", "BAN1", "status", 8,
            "join_time", Now - 30 * Span.Day), false);
        Player.SetSubJsonTree("leagueView", League(), false);
        Player.SetSubJsonTree("UnionBattle", Week(day, isIn), false);
        open();
    }

    /// <summary>
    /// Without isIn there is no "battle_data", which the main screen takes as having no battle to
    /// show.
    /// </summary>
    static JsonTree Week(int day, bool isIn)
    {
        // Taking off the remainder rounds Now down to the start of its day. Only days already over
        // get a result: day 3 has results for 1 and 2, day 1 has none.
        var (midnight, results) = (Now - Now % Span.Day, new JsonTree());
        for (var past = 1; past < day; past++)
            results[$"{past}"] = Result(past);
        // Everything is counted from that midnight. On day 3 the week ends four days later; on day
        // 6 it ends one day later, together with the day itself. The league begins as many days
        // back as the day's number and always spans eight days.
        var times = JsonTree.Create("weekNumber", day, "fn", day == 6 ? 1 : 0, "day_et", midnight + Span.Day,
            "end_time", midnight + (7 - day) * Span.Day, "league_week", 2, "league_round", 4, "league_open", 1,
            "league_st", midnight - day * Span.Day, "league_et", midnight + (8 - day) * Span.Day);
        var week = JsonTree.Create("times", times, "score", 940, "get_box", JsonTree.Create("1", 1),
            "isUnionLeague", true, "union_dan", 2, "everyDay_data", results);
        if (isIn)
            week["battle_data"] = JsonTree.Create("101", Side(0, "Sunniva", "H4", 21_480), "104", Side(1, "Zorana", "H6", 17_930));
        return week;
    }

    /// <summary>
    /// The lord and the position are merged into the alliance's card, giving one flat tree, which
    /// is how BattleSide reads it.
    /// </summary>
    static JsonTree Side(int alliance, string lord, string head, int score)
    {
        var side = Card(alliance);
        side.Merge(JsonTree.Create("name", lord, "head", head, "uid", "", "score", score,
            "pos", JsonTree.Create("k", 2, "x", 96, "y", 180)));
        return side;
    }

    static JsonTree Card(int alliance)
    {
        var (gid, tag, name, banner, kingdom) = s_alliances[alliance];
        return JsonTree.Create("gid", gid, "gSName", tag, "gName", name, "g_img", banner, "gKid", kingdom);
    }

    /// <summary>
    /// STR wins day 2 and WOG any other. The lord follows from the day too: day 1 gives GU_2_516
    /// with head H2.
    /// </summary>
    static JsonTree Result(int day)
    {
        var winner = s_alliances[day == 2 ? 1 : 0];
        return JsonTree.Create("gid", winner.Gid, "gSName", winner.Tag, "uidk", $"GU_2_{515 + day}", "head", $"H{day + 1}",
            "vs", JsonTree.Create("101", JsonTree.Create("gSName", "WOG", "score", 20_000 + 3000 * (day % 2)),
                "104", JsonTree.Create("gSName", "STR", "score", 21_500)));
    }

    static JsonTree League()
    {
        var list = new JsonTree();
        foreach (var i in Enumerable.Range(0, s_alliances.Length))
        {
            list[s_alliances[i].Gid] = Card(i);
            // The card just stored is fetched again and extended. "up" is 1 for the first place, 2
            // for the fourth and 0 for those between.
            list.GetSubJsonTree(s_alliances[i].Gid)!.Merge(JsonTree.Create("rank", i + 1, "up", i == 0 ? 1 : i == 3 ? 2 : 0));
        }
        return JsonTree.Create("union_list", list, "week_score", 12, "week_pk_list", JsonTree.Create(
            "1", JsonTree.Create("1", Match("101", 9, "102", 4, 1), "2", Match("104", 8, "109", 5, 1)),
            "2", JsonTree.Create("1", Match("101", 3, "104", 2), "2", Match("109", 1, "102", 4))));
    }

    /// <summary>
    /// Win is told from the first alliance's view: 1 gives it 1 and the other 0. Left out, neither
    /// side gets a "win", as in the second round of League.
    /// </summary>
    static JsonTree Match(string one, int score, string other, int otherScore, int? win = null)
    {
        var match = JsonTree.Create(one, JsonTree.Create("score", score), other, JsonTree.Create("score", otherScore));
        if (win is not null)
        {
            match.SetInt(one + ".win", win.Value);
            match.SetInt(other + ".win", 1 - win.Value);
        }
        return match;
    }
}
