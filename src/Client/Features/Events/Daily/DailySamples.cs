/*
 * Opens the daily screen with made-up data, so that its states can be looked at without playing.
 * Each entry of Screens goes through Show, which fills DailyEvents by way of Fill and only then
 * opens the screen, because the screen reads its activities when it is shown. Rows and rewards
 * come from the config tables, while progress and dates are invented here.
 */
namespace Crownmere;

/// <summary>The activities of the days in full swing: tasks of each state, their store, and the wheel.</summary>
sealed class DailySamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["DailyActivityUI"] = static () => Show("3"),
        ["DailyActivityUI hunt"] = static () => Show("5"),
        ["DailyActivityUI haste"] = static () => Show("9"),
        ["DailyActivityUI wheel"] = static () => Show(ZemDailyActivityController.Wheel),
        ["DailyActivityUI store"] = static () =>
        {
            Show("2");
            // The store is opened on the screen directly with this tree. Its keys under buy_num
            // are the indexes that Goods gives out, so the first good counts as bought twice and
            // the fourth once.
            Samples.Then("DailyActivityUI", static screen => screen.GetComponent<UIDailyActivity>()!.ShowStoreView("2",
                JsonTree.Create("hadBuyNum", JsonTree.Create("buy_num", JsonTree.Create("0", 2, "3", 1)), "list", Goods())));
        },
    };

    /// <summary>Nothing can be touched while the wheel turns.</summary>
    public Dictionary<string, string[]> Meant =>
        Screens.Keys.ToDictionary(static name => name, static _ => new[] { "FullScreenBlock lies over it" });

    static void Show(string tab)
    {
        // The second number is the progress given to each task of that activity. With 12 done in
        // activity 5, a task with goal 10 can be claimed and one with goal 20 still runs.
        Fill(DailyEvents, "daily", ("2", 180000), ("3", 700), ("5", 12), ("9", 50000), (ZemDailyActivityController.Wheel, 12));
        UIMgr.instance.ShowUI("DailyActivityUI", JsonTree.Create("activityId", tab));
    }

    /// <summary>Lets activities go on, in each of which so much is done.</summary>
    /// <param name="family">How the names of their table and texts begin.</param>
    internal static void Fill(PeriodActivities activities, string family, params ReadOnlySpan<(string Id, int Done)> all)
    {
        var (periods, users) = (new List<JsonTree>(), new List<JsonTree>());
        foreach (var (id, done) in all)
        {
            var (row, tasks) = (ConfigManager.GetConfig(family + "_activity", id)!, new JsonTree());
            foreach (var (index, task) in row.GetSubJsonTree("level")!)
                tasks[index] = JsonTree.Create("index", index, "goalnum", ((JsonTree)task!)["goalnum"],
                    "reward", ((JsonTree)task)["reward"],
                    "name_key", $"{family}_task_{id}", "deed", row["deed"], "target", row.GetString("target"));
            // The period began a day ago and has two days and 5000 seconds left. With a reset_time
            // of one day, the reset countdown therefore starts at about 5000, as the whole days
            // drop out of the remainder.
            periods.Add(JsonTree.Create("activity_id", id, "open_status", 1,
                "period", JsonTree.Create("start_time", Now - Span.Day, "end_time", Now + 2 * Span.Day + 5000),
                "reset_time", row["reset_time"], "store_open", row["store_open"], "rank_open", row["rank_open"], "level", tasks,
                "kid", Lord.k));
            // Task 1 counts as taken, and the others are open or claimable by their goals. The
            // wheel reads lastNum as the turns left and the first hasNum as the turns done.
            users.Add(JsonTree.Create("activityId", id, "lastNum", 38, "index_arr", tasks.GetKeys().ConvertAll(index =>
                JsonTree.Create("index", index, "hasNum", done, "status", index == "1" ? 1 : 0))));
        }
        activities.UpdateData(JsonTree.Create("periodActivityData", periods, "userActivityData", users));
    }

    static List<JsonTree> Goods() =>
        [.. ConfigManager.GetTable("daily_activity_store").Values.OfType<JsonTree>().Select(static (good, place) =>
            JsonTree.Create("index", place, "item_id", good["item"], "item_num", good["num"], "limit", good["limit"],
                "consume_item_id", "AC",
                "consume_item_num", good["price"]))];
}
