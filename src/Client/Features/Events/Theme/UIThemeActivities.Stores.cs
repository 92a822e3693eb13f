/*
 * Fills the hub's store tabs from the chosen part's "task" rows, where each row is one good. The
 * coin stores go through ShowGoods, which Refresh also calls so that the purse and the goods
 * follow changes in the bag. The diamond store is drawn by UpdateFestivalSpecials and is redrawn
 * through RefreshView after a purchase.
 */
namespace Crownmere;

/// <remarks>The stores of a theme: two for coins that only its events bring, and one for diamonds with a discount.</remarks>
public sealed partial class UIThemeActivities
{
    void UpdateThemeStore(string taskId)
    {
        // Both times are reward_time, so the stores aren't cut off at end_time as the tasks are.
        ShowList("Store", m_data.GetInt("reward_time"), m_data.GetInt("reward_time"));
        ShowGoods(taskId);
    }

    void ShowGoods(string taskId)
    {
        var store = Entry(taskId);
        // The fair's store names its own coin in its part; the other store takes the coin of the
        // whole theme.
        var coin = taskId == FairStore ? store.GetString("consume_item_id") : m_data.GetString("theme_item_id");
        var coins = Bag.GetItemCount64(coin);
        xWidget<Sprite>("StoreItem").SetSpriteName(coin, "COMMONITEM");
        xLabel("StoreItemName").SetText(ZemItemController.GetItemName(coin));
        xLabel("StoreItemNum").SetText(XUtil.ToFormatString(coins, 1));
        xWidget<XList>("StoreList").Fill(Rows(store),
            (cell, good) => ShowGood(cell.GetComponent<StoreGood>()!, good.Id, good.Row, taskId, coins));
    }

    static IEnumerable<(string Id, JsonTree Row)> Rows(JsonTree part) => part.GetTree("task").Rows;

    /// <summary>
    /// Only the first entry of the list counts; an empty list gives the default value.
    /// </summary>
    static ID_Count First(JsonTree row, string items) => JsonTree.ToID_CountArray(row.GetTree(items)).FirstOrDefault();

    void ShowGood(StoreGood shelf, string id, JsonTree row, string taskId, long coins)
    {
        var ware = First(row, "sell_item");
        var price = First(row, "consume_item");
        shelf.ShowForCoins(ware, price, coins, row.GetInt("limit"), row.GetInt("buy_num"), left =>
        {
            // The fair's store buys one piece at once, because the quantity dialog sends its
            // purchases to store "9". For the dialog the most is what both purse and limit allow:
            // 250 coins at 30 each with 5 left gives min(8, 5) = 5. A price of 0 gives 0, which
            // avoids a division by zero and makes the dialog show a message instead of opening.
            if (taskId == FairStore)
                Activities.BuyThemeStoreItem(taskId, id, WhileOpen(_ => RefreshView()), (int)price.count, 1);
            else
                UIThemeBuyItems.Show(ware.id, id, price.count == 0 ? 0 : (int)Math.Min(coins / price.count, left),
                    price.id, (int)price.count, WhileOpen(_ => RefreshView()), (int)ware.count);
        });
    }

    void UpdateFestivalSpecials(string taskId)
    {
        ShowList("FestivalSpecials", m_data.GetInt("reward_time"), m_data.GetInt("reward_time"));
        xWidget<XList>("FestivalSpecialsList").Fill(Rows(Entry(taskId)), (cell, offer) =>
        {
            var (row, ware) = (offer.Row, First(offer.Row, "item"));
            var bought = row.GetInt64("buy_num");
            var limit = row.GetInt64("limit");
            var price = row.GetInt("D_discount");
            cell.GetWidget<Label>("buyDesc").SetText(ZemItemController.GetItemName(ware.id));
            cell.GetWidget<XZemViewBox>("vb").SetItem(ware.id, ware.count);
            cell.GetWidget<Label>("buyProgress").SetText($"{Localization.Get("word_purchaseTimes")}: {XUtil.OutOf(bought, limit)}");
            cell.GetWidget<Label>("DiscountPrice").SetText(Localization.Get("Sdaytask_tips11", row.GetString("discount")));
            cell.GetWidget<Label>("OriginePrice").SetText(row.GetString("D_purchase")); // sic
            // Button and end mark exclude each other: with a limit of 3, the third purchase swaps
            // them.
            cell.GetElement("TakeBtn").SetActive(bought < limit);
            cell.GetElement("TaskEnd").SetActive(bought >= limit);
            cell.GetWidget<PriceTag>("TakeBtn").Show("D", price);
            // The purchase is sent only from the callback handed to UseDiamond, not by the tap
            // itself.
            cell.GetElement("TakeBtn").SetListener(_ => Shop.UseDiamond(price,
                () => Activities.BuyFestivalSpecialsItem(taskId, offer.Id, WhileOpen(_ => RefreshView()), 1),
                    ZemShopController.EUseDiamondTipFlag.BUY_ITEM_BOX));
        });
    }
}
