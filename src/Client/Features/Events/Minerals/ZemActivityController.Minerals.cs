namespace Crownmere;

/// <remarks>The mineral tycoon. A dot in the calendar tells that a cart has arrived.</remarks>
public sealed partial class ZemActivityController
{
    const int MineCarts = 4, OnItsWay = 2;

    public void MineralTycoonView(UIEventCallback? cb) => Ask("FeedAction.mineralTycoonView", null, info =>
    {
        cb?.Invoke(info);
        UpdateMinecartRedPoint(info);
    });

    /// <summary>Mines once.</summary>
    /// <param name="refused">Runs when nothing comes of it; the player knows why by then.</param>
    public void GetMineralTycoon(UIEventCallback cb, Action refused) => Mine("FeedAction.getMineralTycoon", cb, refused);

    /// <summary>Mines as often as is left for today.</summary>
    public void GetMineralTycoonList(UIEventCallback cb, Action refused) => Mine("FeedAction.getMineralTycoonList", cb, refused);

    /// <summary>Sends the cart of a place on its way.</summary>
    public void BeginMineralTycoon(string index, UIEventCallback? cb) => AskForRow("beginMineralTycoon", index, cb);

    /// <param name="index">The place of a cart, or "99" for all.</param>
    public void GetMineralTycoonReward(string index, UIEventCallback? cb) =>
        Gain("FeedAction.getMineralTycoonReward", JsonTree.Create("index", index), info =>
        {
            UpdateMinecartRedPoint(info);
            cb?.Invoke(info);
        });

    /// <summary>The cart that stands in a place, and its row in the table "mineral_tycoon".</summary>
    internal static (string Id, JsonTree Cart)? MinecartIn(JsonTree? carts, string place) =>
        carts?.GetSubJsonTree(place) is { } tree && tree.GetKeys() is [var id, ..] && tree.GetSubJsonTree(id) is { } cart
            ? (id, cart) : null;

    static void UpdateMinecartRedPoint(JsonTree miningData) => Guide.SetHandleState(ActivityController.Node + "MINERAL_TYCOON",
        Enumerable.Range(1, MineCarts).Any(place => MinecartIn(miningData.GetSubJsonTree("list"), $"{place}") is var (_, cart)
            && cart.GetInt("status") == OnItsWay && cart.GetInt("end_time") <= Now));

    static void Mine(string action, UIEventCallback cb, Action refused) => Ask(action, null, info =>
    {
        UpdateMinecartRedPoint(info);
        cb(info);
    }, refused);
}
