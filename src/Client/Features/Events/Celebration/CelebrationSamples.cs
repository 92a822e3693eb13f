/*
 * Opens the celebration hub, its points store and the purchase dialog with invented player data.
 * Most entries go through Show, which first has Live write the data into Player and then opens the
 * hub at the tab named, because the screens read Player as they fill themselves. The store is laid
 * over the hub, so Mark then sets the hub's tab to match. The purchase dialog gets its score and
 * counts as arguments.
 */
namespace Crownmere;

/// <summary>A lord in his first week, who has bought something too.</summary>
sealed class CelebrationSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["CelebrationUI"] = static () => Show("NoviceGift"),
        ["CelebrationUI faithful"] = static () => Show("LoginIns"),
        ["CelebrationUI phone"] = static () => Show("VIP_BINDING"),
        ["CelebrationUI wheel"] = static () => Show("GemLottery"),
        ["CelebrationUI race"] = static () => Show("PowerGift"),
        ["CelebrationUI patrons"] = static () => Show("PaymentRank"),
        ["IntegralStoreUI"] = static () =>
        {
            // Must come before the store opens: Live, called in here, writes the PointStore tree
            // that the next line takes for granted with its "!".
            Show("");
            UIIntegralStore.Show(Player.GetSubJsonTree(ZemActivityController.PointStore)!);
            Mark("IntegralStore");
        },
        ["BuyIntegralItemsUI"] = static () => UIBuyIntegralItems.ShowUI("1", "5", 2600, 2, 5),
    };

    /// <summary>Nothing can be touched while the wheel turns.</summary>
    public Dictionary<string, string[]> Meant => new() { ["CelebrationUI wheel"] = ["FullScreenBlock lies over"] };

    /// <summary>Marks the tab of what a sample has laid over the hub, as a click on it does.</summary>
    internal static void Mark(string tab) => UIMgr.instance.NextFrame(_ =>
        UIMgr.instance.GetUI(UICelebration.Screen)?.GetWidget<HubTabs>("ToggleInfo").Mark(tab));

    static void Show(string tab)
    {
        Live();
        UICelebration.Show(tab);
    }

    /// <summary>
    /// Times are set relative to Now, so the races and the store are still running whenever a
    /// sample is opened.
    /// </summary>
    static void Live()
    {
        var race = JsonTree.Create("reward_time", Now + 3 * Span.Day, "end_time", Now + 5 * Span.Day,
            "status", JsonTree.Create("list", JsonTree.Create("1", 1)));
        var left = new JsonTree();
        // Gives each good of the store a number by its position, with 0 for the third: 2, 3, 0, 5,
        // 6 and so on. That way one list shows both cases.
        foreach (var (i, id) in ConfigManager.GetRow("score_store", "1").GetKeys().Index())
            left[id] = i == 2 ? 0 : 2 + i;
        // Each race gets a clone of its own, so the four entries don't share one tree. The dotted
        // keys after them name single values within a race.
        Player.UpdatePropertySet(new()
        {
            ["svip_lv"] = 2, ["login_days"] = 9, ["login_days_fn"] = JsonTree.Create("1", 1, "2", 0, "3", 0),
            [ZemActivityController.NoobView] = JsonTree.Create("login_days", 3, "state", JsonTree.Create("1", 2)),
            ["celebration"] = JsonTree.Create("1", race.Clone(), "2", race.Clone(), "3", race.Clone(), "4", race.Clone()),
            ["celebration.1.sword"] = "12400", ["celebration.2.lord_lv"] = "6", ["celebration.3.city_lv"] = "6",
            [ZemActivityController.GemLottery + ".divine_num"] = 700,
            [ZemActivityController.PointStore] = JsonTree.Create(
                "set", JsonTree.Create("store_key", "1", "start_time", Now - Span.Day, "end_time", Now + 4 * Span.Day),
                "now_point", 460, "max_point", 1200, "all_pay_num", 180, "list", left, "get_reward", JsonTree.Create("1", 1),
                "pay", JsonTree.Create("20604", 1)),
        });
    }
}
