namespace Crownmere;

/// <summary>One thing on a store's shelf with its price. All stores show their goods so; the layout is the part "store_good".</summary>
public sealed class StoreGood : XUIBehaviour
{
    /// <summary>Prices are rounded, so that the full one comes out a little too high.</summary>
    const double RoundingError = 0.001;

    string m_item = "";
    float m_discount = 1;

    /// <summary>The price before the discount.</summary>
    /// <param name="price">What it costs now.</param>
    /// <param name="discount">What that is of the full price.</param>
    public static long FullPrice(long price, float discount) => (long)Math.Ceiling(price / discount - RoundingError);

    /// <summary>Puts the thing there, without a price yet.</summary>
    /// <param name="note">What stands below it: how many the player has, or may still buy.</param>
    /// <param name="discount">What its price is of the full one.</param>
    public void Show(string item, long count, string note = "", float discount = 1)
    {
        m_item = item;
        var box = gameObject.GetWidget<XZemViewBox>("vb");
        box.showCount = true;
        box.SetItem(item, count);
        box.SetGray(false);
        Elements.Find<Label>(gameObject, "goodName").SetText(NameOf(ZemItemController.GetItemCfg(item) ?? JsonTree.Empty));
        gameObject.GetWidget<Label>("ownNum").SetText(
            ZemItemController.Needs(item) == "" ? note : $"{Tints.Worse}{Localization.Get("store_early")}[-]");
        m_discount = discount;
        gameObject.GetElement("discount").SetActive(discount < 1);
        gameObject.GetWidget<Label>("discount/value").SetText(XUtil.ToDiscount(discount));
        gameObject.GetElement("point").SetActive(false);
        Close("");
    }

    /// <summary>
    /// Offers it, unless the player has it for good and nobody needs it twice. What he can't pay is red, and a click on it tells him so.
    /// Before he buys what he can't use yet he reads from when on he can.
    /// </summary>
    /// <param name="left">How many the player may still buy; without any the good is sold out.</param>
    public void Sell(string currency, long price, bool isAffordable, Action buy, long left = 1)
    {
        var isNew = Bag.CheckLimitItemUnlock(m_item);
        if (left < 1 || !isNew)
        {
            PutAway(isNew ? "store_sold" : "store_owned");
            return;
        }
        Open(true);
        gameObject.GetWidget<PriceTag>("buy_btn").Show(currency, price, isAffordable, FullPrice(price, m_discount));
        gameObject.GetElement("buy_btn").SetListener(_ =>
        {
            if (isAffordable && ZemItemController.Needs(m_item) is { Length: > 0 } needs)
                UIMgr.instance.ShowOKCancelMessageBox($"{needs}\n{Localization.Get("store_buy_early")}", buy);
            else
                buy();
        });
    }

    /// <summary>Puts something there that costs an event's coins.</summary>
    /// <param name="coins">How many the player has.</param>
    /// <param name="limit">How many of the good he may buy in all.</param>
    /// <param name="buy">Gets how many he may still buy.</param>
    public void ShowForCoins(ID_Count ware, ID_Count price, long coins, int limit, int bought, Action<int> buy)
    {
        var left = Math.Max(0, limit - bought);
        Show(ware.id, ware.count, Localization.Get("store_left", $"{(left > 0 ? Tints.Better : Tints.Worse)}{left}[-]", limit));
        Sell(price.id, price.count, coins >= price.count, () =>
        {
            if (coins < price.count)
                UIMgr.instance.ShowMessage(Localization.Get("activity_currency_tips", ZemItemController.GetItemName(price.id)));
            else
                buy(left);
        }, left);
    }

    /// <summary>Says why it can't be bought.</summary>
    public void Close(string why)
    {
        Open(false);
        gameObject.GetWidget<Label>("cant_buy_lbl").SetText(why);
    }

    /// <summary>The name in the colour of its quality. Plain things stay black, since theirs can't be read on paper.</summary>
    static string NameOf(JsonTree item) => item.GetInt("quality") is > 1 and var quality
        ? $"{XColorTable.ItemQualityToBBCode(quality)}{ZemItemController.GetItemName(item)}[-]" : ZemItemController.GetItemName(item);

    /// <summary>It can't be had any more, and stays there in grey.</summary>
    void PutAway(string why)
    {
        Close(Localization.Get(why));
        gameObject.GetWidget<Label>("ownNum").SetText("");
        gameObject.GetWidget<XZemViewBox>("vb").SetGray(true);
    }

    void Open(bool isOpen)
    {
        gameObject.GetElement("buy_btn").SetActive(isOpen);
        gameObject.GetElement("cant_buy_lbl").SetActive(!isOpen);
    }
}
