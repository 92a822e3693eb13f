/*
 * Fills the market list from the "festival_shop" data and the bag, and sells its goods for a
 * single coin item. Both UpdateUI and ShowGoods lead to UpdateGoods, which reads the counts afresh
 * and gives each cell a sale that calls Buy. Buy asks how many and sends the exchange with
 * UpdateGoods as its callback, so list and coins are drawn again from current data.
 */
namespace Crownmere;

/// <summary>The festival's market, where its coins buy goods in limited numbers.</summary>
public sealed class XShop() : FestivalPanel("Shop")
{
    const int Rare = 2;

    static JsonTree Market => FestivalActivityController.Data("festival_shop");

    static string Coin => Market.GetString("item");

    public override void OnStart() =>
        xWidget<XCheckBox>("ExchangeToggle").SetListener(FestivalActivityController.SetShopExchangeRemindState);

    public override void UpdateUI(JsonTree data)
    {
        base.UpdateUI(data);
        xWidget<XCheckBox>("ExchangeToggle").Init(FestivalActivityController.GetShopExchangeRemindState());
        UpdateGoods();
    }

    internal override void ShowGoods() => UpdateGoods();

    /// <summary>The rarest first, and what is sold out last.</summary>
    void UpdateGoods()
    {
        xWidget<Sprite>("StoreItem").SetSpriteName(ZemItemController.GetItemIcon(Coin));
        xLabel("StoreItemNum").SetText(XUtil.ToFormatString(Bag.GetItemCount(Coin), 1));
        // What was bought is kept beside the list, under "buy." and the entry's key. False sorts
        // before true, so a good with 2 of 3 bought precedes one with 3 of 3, whatever their
        // levels.
        var goods = Market.GetTree("list").Where(static entry => entry.Value is JsonTree)
            .Select(static entry => (Id: entry.Key, Row: (JsonTree)entry.Value!, Bought: Market.GetInt("buy." + entry.Key)))
            .OrderBy(static good => good.Bought >= good.Row.GetInt("limit")).ThenByDescending(static good => good.Row.GetInt("level"))
            .Where(static good => IsKnown(good.Id, good.Row.GetString("item")));
        xWidget<XList>("StoreList").Fill(goods, (cell, good) =>
        {
            var item = good.Row.GetString("item");
            var price = good.Row.GetInt("point");
            var limit = good.Row.GetInt("limit");
            var shown = cell.GetComponent<StoreGood>()!;
            shown.Show(item, good.Row.GetInt64("num"), Localization.Get("eventTimes", limit - good.Bought));
            cell.GetElement("flagRare").SetActive(good.Row.GetInt("level") >= Rare);
            shown.Sell(ZemItemController.GetItemIcon(Coin), price, Bag.GetItemCount(Coin) >= price, () =>
                Buy(good.Id, item, good.Row.GetInt("num"), price, limit - good.Bought), limit - good.Bought);
        });
    }

    /// <summary>
    /// A good whose item has no config is logged and left out, so one bad entry doesn't empty the
    /// list.
    /// </summary>
    static bool IsKnown(string shopId, string item)
    {
        if (ZemItemController.GetItemCfg(item) is not null)
            return true;
        GlobalManager.LogException(new InvalidOperationException($"XShop item config not found, shopId = {shopId}, itemId = {item}"));
        return false;
    }

    void Buy(string id, string item, int each, int price, int left)
    {
        // A price below 1 would break the division, so only the stock limits it then. With 250
        // coins, a price of 100 and 5 left, 2 are affordable and the dialog goes up to 2.
        var affordable = price < 1 ? left : Bag.GetItemCount(Coin) / price;
        if (affordable < 1)
            UIMgr.instance.ShowMessage("no_enough_item");
        else if (Bag.CheckLimitItemUnlock(item))
            UIBuyItemsExtend.ShowUI(item, Coin, price, 1, Math.Min(left, affordable), chosen =>
            {
                if (chosen.GetInt("s_count") is > 0 and var count)
                    FestivalActivityController.EasterExchangeShop(id, count, WhileShown(UpdateGoods));
                else
                    UIMgr.instance.ShowMessage("Maincity_136");
            }, itemCount: each);
    }
}
