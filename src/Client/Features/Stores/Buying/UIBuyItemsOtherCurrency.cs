namespace Crownmere;

/// <summary>Lets the player choose how many he wants for a currency of which he has so much. Whoever opens it makes the exchange.</summary>
public sealed class UIBuyItemsOtherCurrency : QuantityDialog
{
    /// <param name="currencyIcon">The sprite of the currency.</param>
    /// <param name="s_allCount">The most that are for sale.</param>
    /// <param name="cb">Gets the number in "count".</param>
    /// <param name="itemCount">How many of the item come for one price.</param>
    /// <param name="lastBid">What the player has bid before: he chooses the whole new bid, and pays only what he adds.</param>
    public static void ShowUI(string itemID, int price, long haveCurrency, string currencyIcon, int s_count = 1, int s_allCount = 99999,
        UIEventCallback? cb = null, int itemCount = 0, bool isShowPrice = true, string titleName = "",
        int lastBid = 0)
    {
        if (ZemItemController.GetItemCfg(itemID) is null)
            GlobalManager.LogError($"error {itemID} can not buy");
        else
            UIMgr.instance.ShowUI("BuyItemsOtherCurrencyUI", JsonTree.Create("item_id", itemID, "itemCount", itemCount, "price", price,
                "haveCurrency", haveCurrency, "currencyIcon", currencyIcon, "s_count", s_count, "s_allCount", s_allCount, "cb", cb,
                "isShowPrice", isShowPrice, "titleName", titleName, "lastBid", lastBid));
    }

    int LastBid => viewData!.GetInt("lastBid");

    public override void OnShow(XEvent e)
    {
        var (price, title) = (e.ps.GetInt("price"), e.ps.GetString("titleName"));
        var affordable = price > 0 ? e.ps.GetInt64("haveCurrency") / price : 0;
        Offer(e.ps.GetString("item_id"), price, e.ps.GetString("currencyIcon"), e.ps.GetInt("s_count"),
            (int)Math.Min(Math.Max(affordable, 1), e.ps.GetInt("s_allCount")), e.ps.GetInt("itemCount"));
        xSubObject("priceInfo").SetActive(e.ps.GetBool("isShowPrice") || LastBid > 0);
        xLabel("label_title").SetText(title == "" ? Localization.Get("word_buy") : title);
    }

    protected override void ShowOutcome(int count)
    {
        xLabel("priceTitle").SetTextKey(LastBid > 0 ? "bid_new" : "price_each");
        // A bid that isn't higher than the last one can't be made.
        xWidget<PriceTag>("use").Show(viewData!.GetString("currencyIcon"), Math.Max(1, Total - LastBid),
            Total > LastBid && Total <= viewData.GetInt64("haveCurrency"));
        if (LastBid < 1)
            return;
        xLabel("price").SetText(XUtil.ToFormatString(count, 1));
        xSubObject("priceInfo").LayRow(Pivot.Left, 6);
    }

    protected override void Buy(int count)
    {
        if (viewData!["cb"] is not null)
            Answer(JsonTree.Create("count", count));
    }
}
