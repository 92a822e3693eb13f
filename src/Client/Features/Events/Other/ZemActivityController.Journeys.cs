namespace Crownmere;

/// <remarks>Nightfall with its lures, and gifts for the diamonds that a player spends.</remarks>
public sealed partial class ZemActivityController
{
    /// <summary>Makes some of an item out of others.</summary>
    public void RequestCompose(string item_id, int item_num, UIEventCallback? cb) =>
        Gain("ItemAction.composeItem", JsonTree.Create("item_id", item_id, "item_num", item_num), cb);

    /// <summary>Uses a lure. An open map shows at once what has come.</summary>
    public void RequestCallActivityLair(string item_id, UIEventCallback? cb) =>
        Ask("WorldwarAction.callActivityLair", JsonTree.Create("item_id", item_id), info =>
        {
            UIMgr.instance.ShowMessage("msg_nightFall_appeared");
            if (UIMain.inWorld)
                WorldMap.ReqLastMapGridData();
            cb?.Invoke(info);
        });

    internal static EventView DiamondGifts { get; } = new("D_C", "diamondGiftView", "FeedAction.diamondGiftView");

    public void DiamondGiftView(UIEventCallback? cb) => DiamondGifts.Fetch(cb);

    public void GetDiamondGift(string index, UIEventCallback? cb) =>
        ActivityController.AskIn(DiamondGifts.Place, "FeedAction.getDiamondGift", JsonTree.Create("index", index),
            ZemItemController.FlowThen(cb), "list", "cost");
}
