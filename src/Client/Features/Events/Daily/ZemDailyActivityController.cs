namespace Crownmere;

/// <summary>The activities of the days: what they ask for, how far the player is, and what their stores have sold to him.</summary>
public sealed class ZemDailyActivityController : XActorBehaviour
{
    internal const string Place = "dailyActivity", Users = Place + ".userActivityData", Wheel = "10";

    /// <summary>Claims all tasks that are done.</summary>
    internal const int Everything = 9999;

    const string Periods = Place + ".periodActivityData";

    public JsonTree m_dailyActivityData
    {
        get
        {
            UpdateData(Player.GetSubJsonTree(Place) ?? new());
            return Player.GetSubJsonTree(Place) ?? new();
        }
    }

    public JsonTree m_periodActivityData => m_dailyActivityData.GetSubJsonTree("periodActivityData") ?? new();

    public JsonTree m_userActivityData => m_dailyActivityData.GetSubJsonTree("userActivityData") ?? new();

    /// <summary>The activities that go on now.</summary>
    public List<JsonTree> m_openActvityData => [.. m_periodActivityData.Values.OfType<JsonTree>().Where(IsOpen)]; // sic

    public override void OnStart()
    {
        base.OnStart();
        gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_DAILY_ACTIVITY_DATA, this, OnUpdateDailyActData);
    }

    /// <summary>Takes over what the server tells of the activities, as lists or by their numbers.</summary>
    public void UpdateData(JsonTree data)
    {
        Player.SetSubJsonTree(Periods, ById(data.GetSubJsonTreeList("periodActivityData"), "activity_id"), false);
        Player.SetSubJsonTree(Users, ById(data.GetSubJsonTreeList("userActivityData"), "activityId"), false);
    }

    /// <summary>Whether a reward waits in an activity.</summary>
    public bool GetDailyActivityRedPoint(string type)
    {
        if (m_periodActivityData.GetSubJsonTree(type) is not { } period || m_userActivityData.GetSubJsonTree(type) is not { } user || !IsInTime(period))
            return false;
        return user.GetSubJsonTreeList("index_arr").Exists(entry => entry.GetInt("status") != 1
            && period.GetSubJsonTree($"level.{entry.GetInt("index")}") is { } task && entry.GetInt("hasNum") >= task.GetInt("goalnum"));
    }

    public void UpdateDailyActivityView(UIEventCallback? cb) => Ask("FeedAction.dailyActivity", null, info =>
    {
        UpdateData(info);
        Player.UpdatePropertySet(new() { [Users] = m_userActivityData });
        cb?.Invoke(info);
    });

    /// <param name="index">A task, or <see cref="Everything"/>.</param>
    public void GetDailyActivityReward(string type, int index, UIEventCallback? cb) =>
        Ask("FeedAction.getDailyReward", JsonTree.Create("activityId", type, "index", index), info =>
        {
            ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
            var taken = index == Everything ? info.GetIntList("index") : [index];
            Change(type, entry => taken.Contains(entry.GetInt("index")), static entry => (entry["status"], entry["can"]) = (1, 0));
            cb?.Invoke(info);
        });

    public void UpdateStoreView(string activity_id, UIEventCallback? cb) =>
        Ask("ShopAction.activityStoreView", JsonTree.Create("activity_id", activity_id), info =>
        {
            Player.SetSubJsonTree(StoreOf(activity_id), info, false);
            cb?.Invoke(info);
        });

    public void BuyDailyActivityStoreItem(string type, string index, UIEventCallback? cb, int buyNum) =>
        Ask("ShopAction.buyActivityStore", JsonTree.Create("activity_id", type, "index", index, "num", buyNum), info =>
        {
            ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
            var bought = $"{StoreOf(type)}.hadBuyNum.buy_num.{index}";
            var good = Player.GetSubJsonTreeList(StoreOf(type) + ".list").Find(good => good.GetString("index") == index);
            Player.SetInt(bought, Math.Min(good?.GetInt("limit") ?? 0, Player.GetInt(bought) + buyNum), true);
            cb?.Invoke(info);
        });

    /// <summary>Turns the lucky wheel. What it brings is shown by whoever asks, when the wheel stands still.</summary>
    public void LuckyWheelLottery(int num, UIEventCallback? cb) => Ask("FeedAction.luckyWheelLottery", JsonTree.Create("num", num), info =>
    {
        Player.SetInt($"{Users}.{Wheel}.lastNum", info.GetInt("lastNum"), true);
        cb?.Invoke(info);
    });

    internal static string StoreOf(string type) => $"{Place}.store.{type}";

    /// <summary>The server tells how far tasks have come.</summary>
    void OnUpdateDailyActData(XEvent e)
    {
        foreach (var news in e.ps.GetSubJsonTreeList("list").GroupBy(static entry => entry.GetString("activityId")))
            Change(news.Key, static _ => true, entry =>
            {
                if (news.LastOrDefault(one => one.GetInt("index") == entry.GetInt("index")) is { } now)
                    (entry["hasNum"], entry["can"]) = (now.GetInt("hasnum"), now.GetInt("can"));
            });
    }

    /// <summary>Changes some of an activity's entries, and lets those know who watch them.</summary>
    void Change(string type, Predicate<JsonTree> which, Action<JsonTree> change)
    {
        if (m_userActivityData.GetSubJsonTree(type)?.GetSubJsonTreeList("index_arr") is not { Count: > 0 } entries)
            return;
        entries.FindAll(which).ForEach(change);
        Player.SetSubJsonTreeList($"{Users}.{type}.index_arr", entries, true);
    }

    static bool IsOpen(JsonTree period) => period.GetInt("open_status") != 0 && IsInTime(period);

    static bool IsInTime(JsonTree period) => period.GetInt("period.start_time") <= Now && Now < period.GetInt("period.end_time");

    static JsonTree ById(List<JsonTree> records, string id)
    {
        var map = new JsonTree();
        foreach (var record in records)
            map[record.GetString(id)] = record;
        return map;
    }

    sealed class DailyDots : IEventDots
    {
        const int Activities = 10;

        public IEnumerable<EventDot> Dots => Enumerable.Range(1, Activities).SelectMany(static id => new EventDot[]
        {
            new($"{Place}.{id}", $"daily_activity_{id}", Users, () => DailyEvents.GetDailyActivityRedPoint($"{id}")),
            new($"{ActivityController.Node}daily_activity_{id}", "ACTIVITY", Users, () => DailyEvents.GetDailyActivityRedPoint($"{id}")),
        });
    }
}

public static partial class Game
{
    public static ZemDailyActivityController DailyEvents => GlobalManager.main_actor.GetComponent<ZemDailyActivityController>()!;
}
