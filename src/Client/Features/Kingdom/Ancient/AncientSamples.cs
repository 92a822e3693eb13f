/*
 * Opens the screens of the ancient realm on sample data, one named action for each variant.
 * InSeason and Announced write the state of the realm into the player's data and then call the
 * opener they were given, so the screen finds it there. Rebuild and Wonder add what their own
 * screens need. Nothing here takes the data back, so it is still there when the next sample opens.
 */
namespace Crownmere;

/// <summary>The ancient realm on the fifth day of its season.</summary>
sealed class AncientSamples : ISamples
{
    const int Realm = 90;

    /// <summary>
    /// Each read builds a new dictionary, but nothing is written or opened until an action is
    /// called.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["AncientExplainUI"] = static () => InSeason(UIAncientExplain.ShowUI),
        ["AncientExplainUI notice"] = static () => Announced(UIAncientExplain.ShowUI),
        ["AncientEnterUI"] = static () => InSeason(UIAncientEnter.ShowUI),
        ["AncientExplainScheduleUI"] = static () => InSeason(UIAncientExplainSchedule.Show),
        ["AncientHeraldUI"] = UIAncientHerald.Show,
        ["AncientTaskUI"] = static () => InSeason(UIAncientTask.Show),
        ["AncientTaskRankReward"] = static () => UIAncientTaskRankReward.ShowHonorRankReward(2, UIRankAncientHonor.Honor),
        ["AncientTaskRankReward event"] = static () => UIAncientTaskRankReward.ShowBigEventRankReward("3"),
        ["AncientBigEvent"] = static () => InSeason(UIAncientBigEvent.ShowUI),
        ["AncientKingdomRebuild"] = static () => InSeason(static () => Rebuild(2)),
        ["AncientKingdomRebuild relics"] = static () => InSeason(static () => Rebuild(5)),
        ["AncientActivityRule"] = UIAncientActivityRule.Show,
        ["AncientSelectColor"] = static () => InSeason(static () => Colors(Lord.uidk)),
        ["AncientSelectColor others"] = static () => InSeason(static () => Colors("GU_2_511")),
        ["AncientWonderUI"] = static () => Wonder(1),
        ["AncientWonderUI peace"] = static () => Wonder(0),
        ["ExploitRankRewardUI"] = UIExploitRankReward.Show,
        ["RankAncientHonorUI"] = static () => InSeason(static () => UIRankAncientHonor.Show(0)),
        ["RankAncientHonorUI gifts"] = static () => InSeason(static () => UIRankAncientHonor.Show(UIRankAncientHonor.Gifts)),
    };

    static void Announced(Action open)
    {
        // Zeroes the start and the realm's number and turns the trailer on, so that no season from
        // an earlier sample is left beside the notice.
        Player.UpdatePropertySet(new() { ["ancientView.start_time"] = 0, ["ancientView.ancient_kid"] = 0, ["ancient_trailer"] = 1 });
        if (ServerListController.GetServerInfo(Lord.k) is { } kingdom)
            kingdom["ancient_notice"] = JsonTree.Create("st", Now - Span.Day, "et", Now + 4 * Span.Day, "day", 2.5f);
        open();
    }

    /// <summary>The server's own season is better than any sample.</summary>
    static void InSeason(Action open)
    {
        // With a season open the player's data stays untouched and the screen shows the real one.
        if (WorldMap.IsOpenAncient())
        {
            open();
            return;
        }
        // Numbers the kingdoms from 1 in the order of the array. A repeated kingdom keeps its last
        // number: with Lord.k = 4, "4" first gets 2 and then 4.
        var kids = new JsonTree();
        foreach (var (i, k) in ((int[])[1, Lord.k, 3, 4, 5, 58]).Index())
            kids[$"{k}"] = i + 1;
        // Four days have passed and six are left, which makes this the fifth day of ten; ranking
        // and honour end a day before the season. The times are all counted from Now, so the
        // sample doesn't age.
        Player.UpdatePropertySet(new()
        {
            ["ancient_trailer"] = 0,
            ["ancientView"] = JsonTree.Create(
                "start_time", Now - 4 * Span.Day, "end_time", Now + 6 * Span.Day, "ancient_kid", Realm, "kid", Lord.k, "kids", kids,
                "rank_start_time", Now - 4 * Span.Day, "rank_end_time", Now + 5 * Span.Day, "history_time_list", JsonTree.Create(
                    "1", JsonTree.Create("start_time", Now - 60 * Span.Day, "end_time", Now - 50 * Span.Day),
                    "2", JsonTree.Create("start_time", Now - 4 * Span.Day, "end_time", Now + 6 * Span.Day)),
                "honorView", JsonTree.Create("start_time", Now - 4 * Span.Day, "end_time", Now + 5 * Span.Day, "person_honor", 1240,
                    "task_list", JsonTree.Create("101", JsonTree.Create("num", 34, "fn", 1), "102", JsonTree.Create("num", 34))),
                "eventsView", new JsonTree(), "donateView", Gifts(2)),
        });
        open();
    }

    /// <summary>
    /// "ghost" and the DV_ keys are those that GetAllKindsItemCount reads under
    /// ancientView.donateView. DV_BL is 0 to show a gift that the player lacks.
    /// </summary>
    static JsonTree Gifts(int stage) => JsonTree.Create(
        "state", stage, "value", 18400, "stateEndTime", Now + Span.Day, "donateNum", 14,
        "ghost", 23, "DV_HE", 4, "DV_S", 4, "DV_HA", 9, "DV_FO", 6, "DV_TO", 1, "DV_BL", 0,
        "territoryColor", new List<JsonTree> { JsonTree.Create("k", "2", "v", "3"), JsonTree.Create("k", "5", "v", "58") });

    /// <summary>
    /// Runs inside InSeason, whose sample already holds gifts at stage 2, and replaces them with
    /// the stage asked for. It does so in a season of the server's, too.
    /// </summary>
    static void Rebuild(int stage)
    {
        Player.SetSubJsonTree("ancientView.donateView", Gifts(stage), false);
        UIMgr.instance.ShowUI("AncientKingdomRebuild");
    }

    /// <summary>
    /// The gifts go straight to the screen here and aren't stored in the player's data.
    /// </summary>
    static void Colors(string holder) => UIAncientSelectColor.Show(Realm, 175, 430, Gifts(4), JsonTree.Create("uid", holder));

    static void Wonder(int state)
    {
        var wonder = JsonTree.Create("id", "101", "type", 2, "state", state, "pkEndTime", Now + 5400, "nextOpenTime", Now + 93600,
            "kid", Lord.k, "gKid", 3, "name", "Vespera", "gid", "106", "gSName", "EMB", "gFName", "Emberforge", "gImg", "BAN6");
        // The cell and the request below must name the same place, four fields from the player's
        // own in both directions. The two variants differ only in "state".
        var cell = JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4, "tp", (int)MAP_TP.WONDER, "mapWonderDetail", wonder);
        CellSamples.OnMap(static _ => true,
            _ => UIMgr.instance.ShowUI("AncientWonderUI", JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4, "detail", cell)));
    }
}
