namespace Crownmere;

/// <remarks>Lucky gifts: the shelf and the tasks.</remarks>
public sealed partial class ZemActivityController
{
    internal static EventView LuckyShelf { get; } = new("LUCKY_GIFT", "luckyStoreView", "ShopAction.luckyStoreView");

    /// <param name="refresh">1 fills the shelf anew.</param>
    public void LuckyStoreView(int refresh, UIEventCallback? cb) =>
        ActivityController.AskFor(LuckyShelf.Place, LuckyShelf.Action, JsonTree.Create("refresh", refresh), cb);

    public void LuckyStoreBuy(int index, UIEventCallback? cb) => Gain("ShopAction.luckyStoreBuy", JsonTree.Create("index", index), cb);

    public void LuckyGiftView(UIEventCallback? cb) => Ask("ActivityAction.luckyGiftView", null, cb);

    /// <param name="index">A task, or "0" for all that are done.</param>
    public void LuckyGiftReward(string index, UIEventCallback? cb) =>
        Gain("ActivityAction.luckyGiftReward", JsonTree.Create("index", index), cb);
}
