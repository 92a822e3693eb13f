namespace Crownmere;

/// <summary>Shows what the alliance battle brings, for each tier of the league.</summary>
static class BattleRewards
{
    /// <summary>Fills a list with the prizes for the places of a day.</summary>
    public static void ShowPlaces(XList list, string tier) => list.Fill(
        UIRankingReward.Ranges(ConfigManager.GetConfig("union_battle_rank", tier), UIRankingReward.Type.rank_min_max),
            static (row, range) =>
        {
            PlaceMark.Show(row, "RankNoIcon", "RankNoLabel", range.From, range.To);
            ShowReward(row.GetWidget<XList>("xlist"), range.Row);
        });

    /// <summary>Shows what a row of the tables brings, and how much of it.</summary>
    public static void ShowReward(XList list, JsonTree row) => XListEx.UpdateReward(list, JsonTree.ToID_CountArray(row.GetTree("reward")));

    /// <summary>Fills the blocks for a day and a week that the alliance has won, and for a lost week.</summary>
    public static void ShowThanks(GameObject panel, string tier)
    {
        foreach (var (block, table, entry, text) in new[]
        {
            ("daily", "union_battle_daliy_reward", "1", "allianzBattleAboutRewards1"), // sic
            ("weeklySuccess", "union_battle_dan_reward", "1", "allianzBattleAboutRewards2"),
            ("weeklyFail", "union_battle_dan_reward", "2", "allianzBattleAboutRewards2"),
        })
        {
            var row = ConfigManager.GetRow(table, tier).GetTree(entry);
            ShowReward(panel.GetElement(block).GetWidget<XList>("xlist"), row);
            panel.GetElement(block).GetElement("Info").SetListener(_ =>
                UIMgr.instance.ShowMessage(Localization.Get(text, row.GetInt("score"))));
        }
    }
}
