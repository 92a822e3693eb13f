/*
 * Draws the store of one activity from a tree with its goods and the counts already bought. It is
 * entered from the store button, from Refresh when the bag or the progress changes, and again
 * after a purchase. The arguments are kept in m_store, so that Refresh can draw the same store
 * anew.
 */
namespace Crownmere;

/// <remarks>The store, where the coins of these activities are spent.</remarks>
public sealed partial class UIDailyActivity
{
    (string Type, JsonTree Info) m_store = ("", JsonTree.Empty);

    internal void ShowStoreView(string type, JsonTree storeInfo)
    {
        (isShopView, m_store) = (true, (type, storeInfo));
        // The title depends on isShopView, so the flag must be set before this call.
        UpdateTitleAddBG(type);
        ShowArea("Store");
        xSubObject("TimeInfo").SetActive(false);
        xSubObject("Reset").SetActive(false);
        // A store may name its own coin; without one the common event coin is shown.
        var coin = storeInfo.GetString("store_item") is { Length: > 0 } own ? own : ItemIds.EventCoin;
        var owned = Bag.GetItemCount(coin);
        xWidget<Sprite>("StoreItem").SetSpriteName(coin, "COMMONITEM");
        xLabel("StoreItemName").SetText(ZemItemController.GetItemName(coin));
        xLabel("StoreItemNum").SetText(XUtil.ToFormatString(owned, 1));
        xWidget<XList>("StoreList").Fill(storeInfo.GetSubJsonTreeList("list"), (cell, good) =>
        {
            var index = good.GetString("index");
            var (ware, price) = (new ID_Count(good.GetString("item_id"), good.GetInt("item_num")),
                new ID_Count(good.GetString("consume_item_id"), good.GetInt("consume_item_num")));
            // After a purchase the tree is read again from the player's data, where
            // BuyDailyActivityStoreItem has put the new count before calling back.
            cell.GetComponent<StoreGood>()!.ShowForCoins(ware, price, owned, good.GetInt("limit"),
                storeInfo.GetInt("hadBuyNum.buy_num." + index), _ => DailyEvents.BuyDailyActivityStoreItem(type, index, WhileOpen(_ =>
                    ShowStoreView(type, Player.GetTree(ZemDailyActivityController.StoreOf(type)))), 1));
        });
    }
}
