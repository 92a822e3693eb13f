/*
 * Opens the season's screens with made-up progress. Each entry of Screens names a point total and
 * a screen; With asks for the season view, lays the sample values over the answer and only then
 * opens the screen.
 */
namespace Crownmere;

/// <summary>A season on its way: some levels are reached, some tasks done.</summary>
sealed class SeasonSamples : ISamples
{
    const int Reached = 2100;

    /// <summary>
    /// The store sample has twice SeasonTop points, because the store counts only what lies above
    /// SeasonTop; that leaves SeasonTop points to spend.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["BattleSeasonUI"] = static () => Show("RewardBox", Reached),
        ["BattleSeasonUI tasks"] = static () => Show("TaskBox", Reached),
        ["BattleSeasonUI store"] = static () => Show("StoreBox", 2 * ZemActivityController.SeasonTop),
        ["BattleSeasonBuySeasonUI"] = static () => With(Reached, UIBattleSeasonBuySeason.Show),
        ["BattleSeasonCollectRewardUI"] = static () => With(Reached, UIBattleSeasonCollectReward.Show),
        ["BattleSeasonPreviewRewardUI"] = static () => With(Reached, UIBattleSeasonPreviewReward.Show),
        ["BattleSeasonReceiveRewardUI"] = static () =>
            With(Reached, static () => UIBattleSeasonReceiveReward.Show(JsonTree.Create("syncItem",
            ((string[])["SPDA4", "RG3", "D", "SPDA5", "LORE3"]).Select(static (item, i) =>
                JsonTree.Create("itemId", item, "diff", 10 + 7 * i)).ToList()))),
    };

    static void Show(string tab, int points) =>
        With(points, () => UIMgr.instance.ShowUI("BattleSeasonUI", JsonTree.Create("tabName", tab)));

    static void With(int points, Action open) => Activities.ReqBattleSeasonView(view =>
    {
        // Keys are goal types and values the amounts done. The same tree serves as progress for
        // the week and for the first day.
        var done = JsonTree.Create("1", 5, "2", 12000, "3", 5, "4", 1, "6", 2, "7", 80);
        view.Merge(JsonTree.Create("point", points, "reward", JsonTree.Create("1", 1, "3", 1, "5", 1), "week_task", done,
            "week_done", JsonTree.Create("5", 1),
            "day_task", JsonTree.Create("1", done, "2", JsonTree.Create("1", 2, "3", 1)),
            "day_done", JsonTree.Create("1", JsonTree.Create("3", 1))));
        // Comes after the merge and before the screen opens, so that listeners are not told until
        // the sample values are in.
        Player.FirePropertyChangeEvent(ZemActivityController.Season);
        open();
    });
}
