/*
 * Opens the divination screens with made-up data, one entry for each state worth looking at. Most
 * entries go through Prepare, which builds a view of a running event, stores it among the player's
 * properties and returns it. Entries that need stones or gems put them into the bag before the
 * screen is shown.
 */
namespace Crownmere;

/// <summary>A divination in each of its states.</summary>
sealed class DivinationSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["DivinationNewUI"] = static () => UIDivinationNew.Show(Prepare(4)),
        ["DivinationNewUI dealt"] = static () => UIDivinationNew.Show(Prepare(0)),
        ["DivinationNewUI new"] = static () => UIDivinationNew.Show(Prepare(-1)),
        ["DivinationUI"] = static () => UIDivination.Show(JsonTree.Create("type", 1, "d_f", Now,
            "turntable", Enumerable.Range(1, 12).Select(static id => $"{id}").ToList())),
        ["DivinationUI cards"] = static () =>
        {
            // The older screen takes poker and ids at the top level of its message, so they are
            // lifted out of divine_data. With four cards turned the next costs 8, which the 9
            // stones cover.
            var table = Prepare(4).GetSubJsonTree("divine_data")!;
            Bag.AddItemData(JsonTree.Create("DIVINE2", 9), false);
            UIDivination.Show(JsonTree.Create("type", 2, "poker", table["poker"], "ids", table["ids"]));
        },
        ["DivinationNewSelectRewardUI"] = static () =>
        {
            // Called for what it stores in the player's properties; the screen itself is given no
            // view.
            Prepare(4);
            UIDivinationNewSelectReward.Show(null);
        },
        ["DivinationNewTaskUI"] = static () => UIDivinationNewTask.Show(Prepare(4)),
        ["DivinationMysteryStoreUI"] = static () =>
        {
            Bag.AddItemData(JsonTree.Create("DIVINE_GEM", 64), false);
            UIDivinationMysteryStore.Show(Prepare(4));
        },
        ["DivinationRecordUI"] = static () =>
        {
            // The record screen expects the turned cards already gathered by GetDivineRecord, not
            // the raw list of ids.
            var table = Prepare(4).GetSubJsonTree("divine_data")!;
            UIDivinationRecord.Show(JsonTree.Create("poker", table["poker"],
                "ids", ZemActivityController.GetDivineRecord(table), "reward_id", 1));
        },
    };

    /// <param name="turned">How many cards; -1 for a player who has never chosen a prize.</param>
    static JsonTree Prepare(int turned)
    {
        Bag.AddItemData(JsonTree.Create(ItemIds.StarStone, 240), false);
        (string Place, string Card)[] cards = [("2", "31"), ("7", "62"), ("5", "51"), ("9", "72")];
        // Take gives no cards for 0 and for -1 alike, so these two differ only in set_first and
        // reward_id, which are 0 for -1. Times are relative to Now, which keeps the event running
        // whenever the sample is opened.
        var view = JsonTree.Create("start_time", Now - 2 * Span.Day, "end_time", Now + 4 * Span.Day, "open_days", 11, "task_group", 1,
            "divine_data", JsonTree.Create("poker", new List<string> { "11", "21", "31", "42", "51", "62", "72", "81", "91" },
                "ids", cards.Take(turned).Select(static card => JsonTree.Create(card.Place, card.Card)).ToList(), "m", 0),
            "multiple", 1, "set_first", turned < 0 ? 0 : 1, "reward_id", turned < 0 ? 0 : 1,
            "cost_num", 213, "cost_reward", JsonTree.Create("1", 1), "free_reward", 0, "pay_id", "21200",
            "shop_data", JsonTree.Create("2", 4, "4", 5),
            "daily_task", JsonTree.Create("1", 41000, "2", 12500, "3", 15000, "5", 1, "6", 3, "7", 68500),
            "daily_reward", JsonTree.Create("3", 1));
        Player.UpdatePropertySet(new() { [ZemActivityController.Divination] = view });
        return view;
    }
}
