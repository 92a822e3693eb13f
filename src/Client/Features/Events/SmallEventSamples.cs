/*
 * Opens the windows of the smaller events with invented state, one action for each name in
 * Screens. Some actions give the event's key and a tree to Samples.Show, some pass the tree
 * straight to the window, and others write the player's properties before they open it. The
 * helpers below build those trees, with times counted from Now, so that an event is under way
 * whenever its sample is opened. A word after the window's name marks a variant, such as another
 * tab.
 */
namespace Crownmere;

/// <summary>The smaller events in full swing.</summary>
sealed class SmallEventSamples : ISamples
{
    /// <summary>
    /// Lords makes one rank of each name, in this order, and goes round the alliances, so a name
    /// added here lengthens the rankings.
    /// </summary>
    static readonly string[] s_lords =
        ["Isolde", "Wulfric", "Rosamund", "Quenby", "Thyra", "Leofric", "Maelys", "Tancred", "Odila", "Perrin"],
        s_alliances = ["Order of the Owl", "Strays", "Winter Court"];

    /// <summary>
    /// The dictionary is built at each reading, but a tree only when its action runs, so its times
    /// count from that moment.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["LuckyLinkUI"] = static () => Samples.Show(ZemActivityController.LuckyLinks, "LuckyLinkUI", Links()),
        ["LuckyLinkTaskUI"] = static () => ShowLink("4"),
        ["LuckyLinkTaskUI gift"] = static () => ShowLink("6"),
        ["LuckyGiftUI"] = static () => Samples.Show(ZemActivityController.LuckyShelf, "LuckyGiftUI", Shelf()),
        ["LuckyGiftUI first"] = static () => Samples.Show(ZemActivityController.LuckyShelf, "LuckyGiftUI",
            JsonTree.Create("end_time", Now + 3 * Span.Day)),
        ["LuckyGiftUI tasks"] = static () =>
        {
            // The tab is chosen in the open window, so showing it has to come first.
            Samples.Show(ZemActivityController.LuckyShelf, "LuckyGiftUI", Shelf());
            Samples.Choose("LuckyGiftUI", "Toggle", "gift");
        },
        ["BlastSaleUI"] = static () => Samples.Show(ZemActivityController.Clearance, "BlastSaleUI", Clearance()),
        ["BlastSaleUI counter"] = static () =>
        {
            Samples.Show(ZemActivityController.Clearance, "BlastSaleUI", Clearance());
            Samples.Choose("BlastSaleUI", "Toggle", "2");
        },
        ["BlastSaleDescUI"] = static () => UIBlastSaleDesc.Show(20302),
        ["BlastSaleDescUI chances"] = static () =>
        {
            UIBlastSaleDesc.Show(20302);
            Samples.Choose("BlastSaleDescUI", "Toggle", "2");
        },
        ["WeekBoxRewardUI"] = static () => ShowWeek("Task"),
        ["WeekBoxRewardUI shop"] = static () => ShowWeek("Shop"),
        ["JointOperationUI"] = static () => UIMgr.instance.ShowUI("JointOperationUI",
            JsonTree.Create("data", Partner(false), "active_id", "JOINT_OPS1")),
        ["JointOperationUI linked"] = static () => UIMgr.instance.ShowUI("JointOperationUI",
            JsonTree.Create("data", Partner(true), "active_id", "JOINT_OPS2")),
        ["PersonalActivityUI"] = static () => Samples.Show(ActivityController.Trial, "PersonalActivityUI",
            JsonTree.Create("section", 1, "rewardID", 2, "scores", 860, "endTime", Now + Span.Day / 3)),
        ["PersonalActivityRankUI"] = static () => ShowTrial("rank"),
        ["PersonalActivityRankUI prizes"] = static () => ShowTrial("reward"),
        ["KingOfCharmUI"] = static () => UIMgr.instance.ShowUI("KingOfCharmUI", Roses()),
        ["KingOfCharmUI prizes"] = static () =>
        {
            UIMgr.instance.ShowUI("KingOfCharmUI", Roses());
            Samples.Choose("KingOfCharmUI", "Tabs", "Reward");
        },
        ["PresentItemsUI"] = static () => UIPresentItems.ShowUI("GU_2_509", "ROSE", 99, null),
        ["PresentToFriendUI"] = static () =>
        {
            // The window is opened without arguments, so the sample friends and the gift have to
            // be in place before it.
            FriendSamples.Fill();
            Player.UpdatePropertySet(new() { ["charmerView"] = JsonTree.Create("glamor_item", "ROSE") });
            UIMgr.instance.ShowUI("PresentToFriendUI");
        },
    };

    /// <summary>
    /// Uses the same tree as the whole board, and adds the cell's number and its row of
    /// "lianliankan_task" as arguments for the window.
    /// </summary>
    static void ShowLink(string cell) => Samples.Show(ZemActivityController.LuckyLinks, "LuckyLinkTaskUI", Links(),
        JsonTree.Create("index", cell, "cfg", ConfigManager.GetConfig("lianliankan_task", cell)));

    /// <summary>
    /// Cells 1 to 3 are entered in "get_task"; the others have progress alone, and cell 8 stands at
    /// 0. The prize time lies a day after the end.
    /// </summary>
    static JsonTree Links() => JsonTree.Create("end_time", Now + 2 * Span.Day, "prize_time", Now + 3 * Span.Day,
        "task", JsonTree.Create("1", 2, "2", 640, "3", 3, "4", 7, "5", 5, "6", 3, "7", 2, "8", 0, "9", 3, "10", 3),
        "get_task", JsonTree.Create("1", 1, "2", 1, "3", 1));

    /// <summary>
    /// The new price is seven tenths of the old one in whole numbers: 165 * 7 / 10 is 1155 / 10,
    /// which gives 115. The multiplication has to come first, since 7 / 10 alone is 0. The factor
    /// repeats the "discount" above, so change both together. The second good, at i == 1, is marked
    /// as bought.
    /// </summary>
    static JsonTree Shelf() => JsonTree.Create("end_time", Now + 3 * Span.Day, "free_num", 1, "day_num", 2,
        "store", JsonTree.Create("discount", 7,
        "list", new[] { ("SPDA4", 3, 165), ("CALL_SEAL", 5, 500), ("TRAIN_DAN", 5, 200), ("EXP3", 2, 120), ("GEM_BOX2", 1, 220),
            ("HERO_MEDAL", 10, 200) }
            .Select(static (good, i) => JsonTree.Create("index", i + 1, "item", JsonTree.Create(good.Item1, good.Item2),
                "old_price", $"{good.Item3}",
                "new_price", $"{good.Item3 * 7 / 10}", "is_buy", i == 1 ? 1 : 0)).ToList()));

    /// <summary>
    /// The third sale is 0, and "shop_data" has no entry for 3 and 4, so the sample also covers
    /// places without a value.
    /// </summary>
    static JsonTree Clearance() =>
        JsonTree.Create("current_sale_id", new List<int> { 20300, 20304, 0 }, "set", JsonTree.Create("end_time", Now + 2 * Span.Day),
            "tick", 34, "shop_data", JsonTree.Create("1", 4, "2", 20, "5", 1));

    static void ShowWeek(string tab)
    {
        // The state goes into the player's properties, because the window itself is told only the
        // type and the tab. Now lies between "st" and "et", two days after the one and three
        // before the other.
        Player.UpdatePropertySet(new()
        {
            ["limit_call"] = JsonTree.Create("st", Now - 2 * Span.Day, "et", Now + 3 * Span.Day, "id", 2, "score", 64,
                "buy_list", JsonTree.Create("20400", 3, "20401", 1)),
        });
        UIMgr.instance.ShowUI("WeekBoxRewardUI", JsonTree.Create("type", UIWeekBoxReward.WEEK_CALL, "tab", tab));
    }

    /// <summary>
    /// Both periods share one tree and so do both users, so "JOINT_OPS1" and "JOINT_OPS2" can be
    /// shown from the same data.
    /// </summary>
    static JsonTree Partner(bool isLinked)
    {
        var act = JsonTree.Create("s_t", Now - Span.Day, "e_t", Now + 5 * Span.Day, "click", isLinked ? 1 : 0);
        var user = new JsonTree();
        // Only a linked player has a reward entry and a level. Otherwise the user's tree is still
        // there, but empty.
        if (isLinked)
            (act["reward"], user["user"]) = (JsonTree.Create("1", JsonTree.Create("1", 1)), JsonTree.Create("b_lv", 13, "vip", 3));
        return JsonTree.Create("url", "https://example.com/skyharbour", "act_period_1", act, "act_period_2", act,
            "other_user", JsonTree.Create("1", user, "2", user));
    }

    /// <summary>
    /// Builds a ranking of ten. The caller names the field for the score, as "score" and "num" are
    /// both in use. Scores are best divided by the rank in whole numbers: 264 gives 264, 132, 88
    /// and so on, always falling. The lords at i == 3 and i == 7 have no alliance, and the rest go
    /// round the three by i % 3. The alliance is written under both "g_name" and "gName".
    /// </summary>
    static List<JsonTree> Lords(string score, int best) =>
        [.. s_lords.Select((name, i) => JsonTree.Create("rank", i + 1, "name", name, "uid", "GU_2_" + (501 + i),
            "uidk", "GU_2_" + (501 + i),
        "head", $"H{i + 2}", score, best / (i + 1), "kid", Lord.k, "g_name", i % 4 == 3 ? "" : s_alliances[i % 3],
            "gName", i % 4 == 3 ? "" : s_alliances[i % 3],
        "gSName", i % 4 == 3 ? "" : "OWL", "country_code", i % 3 == 0 ? "DE" : "", "lang", "de"))];

    /// <summary>
    /// Rank 14 lies beyond the ten lords of the list, so the player has a rank without being in it.
    /// </summary>
    static void ShowTrial(string tab) => UIMgr.instance.ShowUI("PersonalActivityRankUI",
        JsonTree.Create("section", 1, "type", UIPersonalActivityRank.Trial, "tab_name", tab, "my_rank", 14,
            "rank_list", Lords("score", 3820)));

    /// <summary>
    /// One ranking serves all four lists. Its "my_rank" is text, while ShowTrial gives a number.
    /// </summary>
    static JsonTree Roses()
    {
        var ranking = JsonTree.Create("rank_list", Lords("num", 264), "my_rank", "12");
        return JsonTree.Create("glamor_item", "ROSE",
            "times", JsonTree.Create("end_time", Now + 2 * Span.Day, "prize_time", Now + 3 * Span.Day),
            "rank", ranking, "w_rank", ranking, "give_rank", ranking, "w_give_rank", ranking);
    }
}
