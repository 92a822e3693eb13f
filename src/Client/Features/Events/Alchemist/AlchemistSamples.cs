namespace Crownmere;

/// <summary>The alchemist's fair on its third day.</summary>
sealed class AlchemistSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["AlchemistUI"] = static () => With(1, static () => UIMgr.instance.ShowUI(UIAlchemist.Screen)),
        ["AlchemistMessageBox"] = static () => With(1, UIAlchemistMessageBox.Show),
        ["AlchemistLevelAwardUI"] = static () => With(1, UIAlchemistLevelAward.Show),
        ["AlchemistLevelAwardUI plans"] = static () => With(0, UIAlchemistLevelAward.Show),
        ["AlchemistLevelRankUI"] = static () => UIMgr.instance.ShowUI("AlchemistLevelRankUI", JsonTree.Create("my_num", 900, "my_rank", 4,
            "rank_list", ((string[])["Hildegard", "Tankred", "Aveline", Lord.lordName, "Osric the Loud", "Mirabel", "Corwin", "Ysolde", "Bertram", "Runa", "Wolfram"])
                .Select(static (name, i) => JsonTree.Create("rank", i + 1, "name", name, "num", i == 3 ? 900 : 1300 - 120 * i)).ToList())),
    };

    static void With(int plan, Action open)
    {
        const int day = 24 * 60 * 60;
        var left = new JsonTree();
        foreach (var row in (ConfigManager.GetConfig("baking_store") ?? JsonTree.Empty).GetKeys())
            left.SetInt(row, 5 - row[0] % 3);
        Player.UpdatePropertySet(new()
        {
            ["bagView.item_list." + UIAlchemistMessageBox.CAKE_ID] = 24,
            [BakeMaster.Alchemist.Place] = JsonTree.Create(
                "set", JsonTree.Create("start_time", Now - 2 * day, "end_time", Now + 4 * day, "prize_time", Now + 5 * day, "day", 3, "next_day", Now + day / 3),
                "ab_state", plan, "abtype", 1, "world_point", "900", "point", 640, "CAKE", 24, "card", 0, "store_list", left, "reward", JsonTree.Create("1", 1)),
        });
        open();
    }
}
