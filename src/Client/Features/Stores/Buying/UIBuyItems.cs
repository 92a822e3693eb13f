namespace Crownmere;

/// <summary>Sells any number of one item: for diamonds, or for other items when whoever opens it hands them over himself.</summary>
public sealed class UIBuyItems : QuantityDialog
{
    string Item => viewData!.GetString("item_id");

    /// <summary>The item is paid with another one, not with diamonds.</summary>
    bool IsExchange => viewData!.GetBool("notInItemSell");

    /// <param name="cb">Gets the reply, or with <paramref name="use_items_buy"/> off only the number ("num").</param>
    /// <param name="pos">Where the items fly to; the corner of the screen when it isn't set.</param>
    /// <param name="limit_num">The most at once; 0 for what the table allows.</param>
    public static void ShowUI(string itemID, int s_count = 1, UIEventCallback? cb = null, Vector3 pos = default, bool use_items_buy = true,
        int limit_num = 0)
    {
        if (ConfigManager.GetConfig("item_sell", itemID) is null)
            GlobalManager.LogError($"error {itemID} can not buy");
        else
            UIMgr.instance.ShowUI("BuyItemsUI", JsonTree.Create("item_id", itemID, "s_count", s_count, "cb", cb, "pos", pos,
                "use_items_buy", use_items_buy, "limit_num", limit_num));
    }

    /// <summary>Offers at first as many as he lacks.</summary>
    public static void ShowMissing(string item, int needed) => ShowUI(item, Math.Max(1, needed - Bag.GetItemCount(item)));

    /// <summary>Lets the player choose how many he wants for another item.</summary>
    /// <param name="itemCount">How many of the item come for one price.</param>
    public static void ShowUINoItemSell(string itemID, string cost_need_item_id, int per_cost_need, int cost_limit, int s_count = 1,
        UIEventCallback? cb = null, int itemCount = 0) => UIMgr.instance.ShowUI("BuyItemsUI", JsonTree.Create("item_id", itemID,
            "cost_need_item_id", cost_need_item_id, "per_cost_need", per_cost_need, "cost_limit", cost_limit, "s_count", s_count, "cb", cb,
            "notInItemSell", true, "itemCount", itemCount));

    public override void OnShow(XEvent e)
    {
        var first = e.ps.GetInt("s_count", 1);
        if (IsExchange)
            Offer(Item, e.ps.GetInt("per_cost_need"), ZemItemController.GetItemIcon(e.ps.GetString("cost_need_item_id")),
                first, e.ps.GetInt("cost_limit"), e.ps.GetInt("itemCount"));
        else
            Offer(Item, ZemItemController.GetItemPrice(Item), "D", first,
                e.ps.GetInt("limit_num") is > 0 and var limit ? limit : ConfigManager.GetRow("item_sell", Item).GetInt("D_num_limit"));
    }

    protected override void Buy(int count)
    {
        if (IsExchange || !viewData!.GetBool("use_items_buy"))
            Answer(JsonTree.Create("num", count));
        else
            BuyForDiamonds(Item, count, viewData["cb"] as UIEventCallback);
    }
}
