namespace Crownmere;

/// <remarks>The mineral tycoon. A dot in the calendar tells that a cart has arrived.</remarks>
public sealed partial class ZemActivityController
{
    const string MineCartDot = ActivityController.Node + "MINERAL_TYCOON";

    internal static EventView Tycoon { get; } = new("MINERAL_TYCOON", "mineralTycoonView", "FeedAction.mineralTycoonView");

    public void MineralTycoonView(UIEventCallback? cb) => Tycoon.Fetch(info =>
    {
        cb?.Invoke(info);
        UpdateMinecartRedPoint(info);
    });

    /// <summary>Mines once.</summary>
    public void GetMineralTycoon(UIEventCallback cb) => Mine("FeedAction.getMineralTycoon", cb);

    /// <summary>Mines as often as is left for today.</summary>
    public void GetMineralTycoonList(UIEventCallback cb) => Mine("FeedAction.getMineralTycoonList", cb);

    /// <summary>Sends the cart of a place on its way.</summary>
    public void BeginMineralTycoon(string index, UIEventCallback? cb) => AskForRow("beginMineralTycoon", index, info =>
    {
        AwaitMinecart(info.GetInt("end_time"));
        cb?.Invoke(info);
    });

    /// <param name="index">The place of a cart, or "99" for all.</param>
    public void GetMineralTycoonReward(string index, UIEventCallback? cb) =>
        ActivityController.AskIn(Tycoon.Place, "FeedAction.getMineralTycoonReward", JsonTree.Create("index", index),
            ZemItemController.FlowThen(info =>
            {
                UpdateMinecartRedPoint(info);
                cb?.Invoke(info);
            }), "list");

    /// <summary>The cart that stands in a place, and its row in the table "mineral_tycoon".</summary>
    internal static (string Id, JsonTree Cart)? MinecartIn(JsonTree? carts, string place) =>
        carts?.GetSubJsonTree(place) is { } tree && tree.GetKeys() is [var id, ..] && tree.GetSubJsonTree(id) is { } cart
            ? (id, cart) : null;

    static void UpdateMinecartRedPoint(JsonTree miningData)
    {
        var arrivals = Enumerable.Range(1, MineralCart.Most)
            .Select(place => MinecartIn(miningData.GetSubJsonTree("list"), $"{place}")?.Cart)
            .Where(static cart => cart?.GetInt("status") == MineralCart.OnItsWay).Select(static cart => cart!.GetInt("end_time")).ToList();
        Guide.SetHandleState(MineCartDot, arrivals.Exists(static time => time <= Now));
        AwaitMinecart(arrivals.Find(static time => time > Now));
    }

    /// <summary>Lets the dot show when a cart arrives. Only one is on its way at a time.</summary>
    static void AwaitMinecart(int time) =>
        TimerMgr.instance.SetEndTimeTimer(Activities, nameof(AwaitMinecart), time, static () => Guide.SetHandleState(MineCartDot, true));

    static void Mine(string action, UIEventCallback cb) => Ask(action, null, info =>
    {
        UpdateMinecartRedPoint(info);
        cb(info);
    });
}
