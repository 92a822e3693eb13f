/*
 * Sells goods for the two currencies of taken-apart things, one tab for each. What is left of each
 * good lies in the player's data, where ZemShopController puts it after a view or a purchase.
 * UpdateDecomposeShopView therefore reads everything from there and from the table
 * "decompose_store", and must run after that data has come.
 */
namespace Crownmere;

/// <remarks>The store that takes what is left of things that were taken apart.</remarks>
public sealed partial class UIMysteryStoreShop
{
    const int ForSand = 2;

    /// <summary>
    /// Starts as 1 to agree with "btnMP", the tab that StartDecomposeShop selects.
    /// </summary>
    int m_decompose_shop_type = 1;

    void StartDecomposeShop()
    {
        var kinds = xWidget<UIToggleEx>("DecomposeInfo/ToggleInfo/Toggle");
        kinds.SetTab("btnMP", false);
        kinds.SetListener(() =>
        {
            // Any tab but "btnSS", or none at all, counts as type 1.
            m_decompose_shop_type = kinds.currentTab?.gameObject.Name == "btnSS" ? ForSand : 1;
            RequesetDecomposeShop(false);
        });
    }

    /// <summary>
    /// A change of tab passes false, as the stored counts are kept by type and the drawing only
    /// picks others.
    /// </summary>
    void RequesetDecomposeShop(bool needRequestData) // sic
    {
        if (needRequestData)
            Shop.GetDecomposeShopViewData(WhileOpen(_ => UpdateDecomposeShopView()));
        else
            UpdateDecomposeShopView();
    }

    void UpdateDecomposeShopView()
    {
        var goods = ConfigManager.GetTable("decompose_store");
        var currency = m_decompose_shop_type == ForSand ? "SS" : "MP";
        xWidget<XList>("CommonList").Fill([.. goods.GetKeys().Where(id => goods.GetInt(id + ".type") == m_decompose_shop_type)],
            (cell, id) =>
            {
                var good = goods.GetSubJsonTree(id)!;
                var shelf = cell.GetComponent<StoreGood>()!;
                var left = Shop.GetDecomposeShopItemCurTimes(id);
                var item = good.GetString("item");
                var price = good.GetInt("need");
                var limit = good.GetInt("limit");
                shelf.Show(item, good.GetInt("num"), Localization.Get("store_left", left, limit));
                shelf.Sell(ZemItemController.GetItemIcon(currency), price, Bag.GetItemCount(currency) >= price, () =>
                {
                    // The most he can choose is the smaller of what is left and what he can pay:
                    // with 70 in the bag, a price of 20 and 5 left, 70 / 20 gives 3. The check
                    // before it keeps that number from being 0 for want of money.
                    if (Bag.GetItemCount(currency) < price)
                        UIMgr.instance.ShowMessage("no_enough_item");
                    else
                        UIExchangeItems.ShowUI(item, currency, 1, Math.Min(left, Bag.GetItemCount(currency) / price), price,
                            answer => Shop.DecomposeShopBuy(id, answer.GetInt("selectNums"), WhileOpen(_ => UpdateDecomposeShopView())),
                            good.GetInt("num"));
                }, left);
            });
    }
}
