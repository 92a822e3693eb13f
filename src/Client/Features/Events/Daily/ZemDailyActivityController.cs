/*
 * Sends the requests of the daily activities and writes the answers into the player's data, from
 * which UIDailyActivity draws. In each request the data is changed before the caller's callback
 * runs, so a callback may read the new state at once. Progress lies under Users by activity id,
 * and stores lie under the path that StoreOf builds. DailyDots tells from the same data which tabs
 * have a reward waiting.
 */
namespace Crownmere;

/// <summary>The activities of the days: what they ask for, how far the player is, and what their stores have sold to him.</summary>
public sealed class ZemDailyActivityController() : PeriodActivities(Place, ZemMsgNo.ACK_DAILY_ACTIVITY_DATA)
{
    internal const string Place = "dailyActivity", Users = Place + ".userActivityData", Wheel = "10";

    /// <summary>Claims all tasks that are done.</summary>
    internal const int Everything = 9999;

    public void UpdateDailyActivityView(UIEventCallback? cb) => Ask("FeedAction.dailyActivity", null, info =>
    {
        UpdateData(info, true);
        cb?.Invoke(info);
    });

    /// <param name="index">A task, or <see cref="Everything"/>.</param>
    public void GetDailyActivityReward(string type, int index, UIEventCallback? cb) =>
        Ask("FeedAction.getDailyReward", JsonTree.Create("activityId", type, "index", index), info =>
        {
            ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
            // A claim for everything learns from the answer which tasks were paid out, say 2 and
            // 3; a single claim marks just the index it asked for. Status 1 is what the screen
            // reads as taken.
            var taken = index == Everything ? info.GetIntList("index") : [index];
            Change(type, entry => taken.Contains(entry.GetInt("index")), static entry => (entry["status"], entry["can"]) = (1, 0));
            cb?.Invoke(info);
        });

    public void UpdateStoreView(string activity_id, UIEventCallback? cb) =>
        Ask("ShopAction.activityStoreView", JsonTree.Create("activity_id", activity_id), info =>
        {
            // Kept under a path such as dailyActivity.store.2, where the purchase below finds the
            // limit and the count.
            Player.SetSubJsonTree(StoreOf(activity_id), info, false);
            cb?.Invoke(info);
        });

    public void BuyDailyActivityStoreItem(string type, string index, UIEventCallback? cb, int buyNum) =>
        Ask("ShopAction.buyActivityStore", JsonTree.Create("activity_id", type, "index", index, "num", buyNum), info =>
        {
            ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
            var bought = $"{StoreOf(type)}.hadBuyNum.buy_num.{index}";
            var good = Player.GetSubJsonTreeList(StoreOf(type) + ".list").Find(good => good.GetString("index") == index);
            // The count stops at the good's limit: with a limit of 5, 4 bought and 3 more, it
            // becomes 5.
            Player.SetInt(bought, Math.Min(good?.GetInt("limit") ?? 0, Player.GetInt(bought) + buyNum), true);
            cb?.Invoke(info);
        });

    /// <summary>Turns the lucky wheel. What it brings is shown by whoever asks, when the wheel stands still.</summary>
    public void LuckyWheelLottery(int num, UIEventCallback? cb) => Ask("FeedAction.luckyWheelLottery", JsonTree.Create("num", num), info =>
    {
        // The turns left are taken from the answer and not counted down here.
        Player.SetInt($"{Users}.{Wheel}.lastNum", info.GetInt("lastNum"), true);
        cb?.Invoke(info);
    });

    internal static string StoreOf(string type) => $"{Place}.store.{type}";

    sealed class DailyDots : IEventDots
    {
        const int Activities = 10;

        /// <summary>
        /// Each id from 1 to 10, the wheel included, gets two dots with the same test: one under
        /// the name UpdateView gives its tab, and one under the node of the activity list.
        /// </summary>
        public IEnumerable<EventDot> Dots => Enumerable.Range(1, Activities).SelectMany(static id => new EventDot[]
        {
            new($"{Place}.{id}", $"daily_activity_{id}", Users, () => DailyEvents.HasReward($"{id}")),
            new($"{ActivityController.Node}daily_activity_{id}", "ACTIVITY", Users, () => DailyEvents.HasReward($"{id}")),
        });
    }
}

public static partial class Game
{
    /// <summary>
    /// Looked up anew at each use. It needs main_actor to exist and to carry this component, since
    /// the ! checks nothing at run time.
    /// </summary>
    public static ZemDailyActivityController DailyEvents => GlobalManager.main_actor.GetComponent<ZemDailyActivityController>()!;
}
