namespace Crownmere;

/// <summary>Sells any number of one item of the general store, of the VIP store, or for whatever its opener takes.</summary>
public sealed class UIBuyItemsExtend : QuantityDialog
{
    /// <summary>Which table has the price.</summary>
    public enum TableType { nono, item_sell, vip_store }

    const string Diamonds = "D";

    TableType Table => (TableType)viewData!.GetInt("type");

    /// <summary>Sells what a table offers.</summary>
    /// <param name="s_num_limit">The most at once; below 1 for what the table allows.</param>
    /// <param name="cb">Gets the reply; that of the VIP store tells in "s_count" how many were bought.</param>
    public static void ShowUI(TableType type, string id, int s_count = 1, int s_num_limit = -1, UIEventCallback? cb = null,
        Vector3 pos = default)
    {
        if (type == TableType.nono)
            return;
        if (ConfigManager.GetConfig($"{type}", id) is not { } row)
        {
            GlobalManager.LogError($"{type}error: {id}is not in '{type}' table,so can not buy");
            return;
        }
        var (item, price, limit) = type == TableType.vip_store
            ? (row.GetString("item"), "sell_price", "buy_limit")
            : (id, "D_purchase", "D_num_limit");
        ShowUI(type, item, id, row.GetInt(price), s_count, s_num_limit < 1 ? row.GetInt(limit) : s_num_limit, cb, pos, row.GetInt("num"));
    }

    /// <summary>Sells an item for another one, or for diamonds ("D"). Whoever opens it makes the exchange.</summary>
    /// <param name="buy_id">What is paid with.</param>
    /// <param name="cb">Gets the chosen number in "s_count".</param>
    /// <param name="itemCount">How many of the item come for one price.</param>
    public static void ShowUI(string item_id, string buy_id, int s_price, int s_count = 1, int s_num_limit = 1, UIEventCallback? cb = null,
        Vector3 pos = default, int itemCount = 0) =>
        ShowUI(TableType.nono, item_id, buy_id, s_price, s_count, s_num_limit, cb, pos, itemCount);

    public static void ShowUI(TableType type, string item_id, string buy_id, int s_price, int s_count, int s_num_limit,
        UIEventCallback? cb = null,
        Vector3 pos = default, int itemCount = 0) => UIMgr.instance.ShowUI("BuyItemsExtendUI", JsonTree.Create("type", (int)type,
            "item_id", item_id, "buy_id", buy_id, "s_price", s_price, "s_count", s_count, "s_num_limit", s_num_limit, "cb", cb, "pos", pos,
            "itemCount", itemCount));

    public override void OnShow(XEvent e)
    {
        Offer(e.ps.GetString("item_id"), e.ps.GetInt("s_price"),
            ZemItemController.GetItemIcon(Table == TableType.nono ? e.ps.GetString("buy_id") : Diamonds), e.ps.GetInt("s_count"),
            e.ps.GetInt("s_num_limit"), e.ps.GetInt("itemCount"));
    }

    protected override void Buy(int count)
    {
        var id = viewData!.GetString("buy_id");
        if (Table == TableType.item_sell)
            BuyForDiamonds(id, count, viewData["cb"] as UIEventCallback);
        else if (Table == TableType.vip_store)
            Confirm(() => Shop.BuyVipStore(id, count, Report));
        else if (id == Diamonds)
            Confirm(() => Report(viewData));
        else
            Report(viewData);

        void Report(JsonTree answer)
        {
            answer["s_count"] = count;
            Answer(answer);
        }
    }
}
