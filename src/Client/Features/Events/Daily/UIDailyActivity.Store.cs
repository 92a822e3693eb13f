namespace Crownmere;

/// <remarks>The store, where the coins of these activities are spent.</remarks>
public sealed partial class UIDailyActivity
{
    const string Coin = "AC";

    internal void ShowStoreView(string type, JsonTree storeInfo)
    {
        isShopView = true;
        UpdateTitleAddBG(type);
        ShowArea("Store");
        xSubObject("TimeInfo").SetActive(false);
        xSubObject("Reset").SetActive(false);
        var coin = storeInfo.GetString("store_item") is { Length: > 0 } own ? own : Coin;
        var owned = Bag.GetItemCount(coin);
        xWidget<Sprite>("StoreItem").SetSpriteName(coin, "COMMONITEM");
        xLabel("StoreItemName").SetText(ZemItemController.GetItemName(coin));
        xLabel("StoreItemNum").SetText(XUtil.ToFormatString(owned, 1));
        xWidget<XList>("StoreList").Fill(storeInfo.GetSubJsonTreeList("list"), (cell, good) =>
        {
            var index = good.GetString("index");
            var price = good.GetInt("consume_item_num");
            var limit = good.GetInt("limit");
            var left = Math.Max(0, limit - storeInfo.GetInt("hadBuyNum.buy_num." + index));
            var shelf = cell.GetComponent<StoreGood>()!;
            shelf.Show(good.GetString("item_id"), good.GetInt("item_num"),
                Localization.Get("store_left", $"{(left > 0 ? Tints.Better : Tints.Worse)}{left}[-]", limit));
            shelf.Sell(good.GetString("consume_item_id"), price, owned >= price, () =>
            {
                if (owned < price)
                    UIMgr.instance.ShowMessage(Localization.Get("activity_currency_tips", ZemItemController.GetItemName(coin)));
                else
                    DailyEvents.BuyDailyActivityStoreItem(type, index, WhileOpen(_ =>
                        ShowStoreView(type, Player.GetTree(ZemDailyActivityController.StoreOf(type)))), 1);
            }, left);
        });
    }
}
