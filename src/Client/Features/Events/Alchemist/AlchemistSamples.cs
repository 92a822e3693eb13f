/*
 * Opens the fairs' screens on invented data, one named action for each entry of Screens. With
 * writes a fair's state into the player's properties and then calls the opener, since those
 * screens read the fair's view when they draw. Rank goes another way: the ranking draws from what
 * it is shown with, so a made-up reply is handed straight to it.
 */
namespace Crownmere;

/// <summary>The alchemists' fairs on their third day.</summary>
sealed class AlchemistSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["AlchemistUI"] = static () => With(BakeMaster.Alchemist, 1, ShowFair),
        ["AlchemistMessageBox"] = static () => With(BakeMaster.Alchemist, 1, AlchemistCakes.Open),
        ["AlchemistLevelAwardUI"] = static () => With(BakeMaster.Alchemist, 1, AlchemistLevels.Open),
        ["AlchemistLevelAwardUI plans"] = static () => With(BakeMaster.Alchemist, 0, AlchemistLevels.Open),
        ["AlchemistLevelRankUI"] = static () => Rank(BakeMaster.Alchemist),
        ["AncientAlchemistUI"] = static () => With(BakeMaster.Ancient, 1, ShowFair),
        ["AncientAlchemistMessageBox"] = static () => With(BakeMaster.Ancient, 1, AlchemistCakes.Open),
        ["AncientAlchemistLevelAwardUI"] = static () => With(BakeMaster.Ancient, 1, AlchemistLevels.Open),
        ["AncientAlchemistLevelRankUI"] = static () => Rank(BakeMaster.Ancient),
    };

    static void ShowFair(BakeMaster fair) => UIMgr.instance.ShowUI(fair.Screens + "UI");

    /// <summary>
    /// The lord stands at index 3, so he gets rank 4 and 900 points, matching my_rank and my_num.
    /// The others follow 1300 - 120 * i: 1060 just above him and 820 just below, which keeps the
    /// list falling.
    /// </summary>
    static void Rank(BakeMaster fair) => UIMgr.instance.ShowUI($"{fair.Screens}LevelRankUI", JsonTree.Create("my_num", 900, "my_rank", 4,
        "rank_list", ((string[])["Hildegard", "Tankred", "Aveline", Lord.lordName, "Osric the Loud", "Mirabel", "Corwin", "Ysolde",
            "Bertram", "Runa", "Wolfram"])
            .Select(static (name, i) => JsonTree.Create("rank", i + 1, "name", name, "num", i == 3 ? 900 : 1300 - 120 * i)).ToList()));

    static void With(BakeMaster fair, int plan, Action<BakeMaster> open)
    {
        var left = new JsonTree();
        // The stock hangs on the first character of the key: '1' is 49, 49 % 3 is 1, which leaves
        // 4; '2' leaves 3 and '3' leaves 5. So it stays between 3 and 5, never sold out.
        foreach (var row in ConfigManager.GetTable(fair.Tables + "_store").GetKeys())
            left.SetInt(row, 5 - row[0] % 3);
        // A plan of 0 leaves ab_state unset, so the level screen offers the choice with plan 1
        // from abtype marked.
        Player.UpdatePropertySet(new()
        {
            ["bagView.item_list." + AlchemistCakes.CAKE_ID] = 24,
            [fair.Place] = JsonTree.Create(
                "set", JsonTree.Create("start_time", Now - 2 * Span.Day, "end_time", Now + 4 * Span.Day, "prize_time", Now + 5 * Span.Day,
                    "day", 3, "next_day", Now + Span.Day / 3),
                "ab_state", plan, "abtype", 1, "world_point", "900", "point", 640, "CAKE", 24, "card", 0, "store_list", left,
                "reward", JsonTree.Create("1", 1)),
        });
        open(fair);
    }
}
