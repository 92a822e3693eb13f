/*
 * Sells goods for laurels, with a limit on each. The goods stand in the table "active_store",
 * while the server's view in m_laurelData says how many were bought and when they renew. A
 * purchase goes from the shelf through Choose, a confirmation and Buy, which updates the kept view
 * and draws both the shelves and the renewal again.
 */
namespace Crownmere;

/// <remarks>The store for the busy: it takes the laurels that a day's tasks bring.</remarks>
public sealed partial class UIMysteryStoreShop
{
    JsonTree m_laurelData = JsonTree.Empty;

    void RequesetActiveShop() => Shop.ActiveShopView(WhileOpen(view => // sic
    {
        m_laurelData = view;
        RefreshActiveShop();
        ShowLaurelRenewal();
    }));

    /// <summary>The same goods come again, so there is nothing to send for as long as none is bought.</summary>
    void ShowLaurelRenewal()
    {
        var (left, price) = Renewal.OfLaurels(Tables, m_laurelData.GetInt("free_reset"), m_laurelData.GetInt("reset"));
        // With renewals left but nothing bought, 0 is handed on instead of left: the button then
        // counts as spent and answers "store_full". With none left it answers "msg_code_323".
        var isFull = left > 0 && m_laurelData.GetTree("buy_arr").IsEmpty();
        xWidget<StoreRenewal>("laurelRenewal").Show(m_laurelData.GetInt("next_ref_time"), isFull ? 0 : left, price, isWanted =>
        {
            // The reply to a paid renewal isn't read; the view is fetched anew for the purchases,
            // time and price.
            if (isWanted)
                Shop.ActiveShopRefresh(WhileOpen(_ => RequesetActiveShop()));
            else
                RequesetActiveShop();
        }, isFull ? "store_full" : "msg_code_323");
    }

    void RefreshActiveShop()
    {
        var goods = ConfigManager.GetTable("active_store");
        xWidget<XList>("LaurelList").Fill(goods.GetKeys(), (cell, id) =>
        {
            var good = goods.GetSubJsonTree(id)!;
            var shelf = cell.GetComponent<StoreGood>()!;
            var bought = m_laurelData.GetInt("buy_arr." + id);
            var currency = good.GetString("need_item");
            var price = good.GetInt("need_num");
            var limit = good.GetInt("limit");
            // A discount of 0 or less counts as none and becomes 1, while 0.8 stays 0.8.
            shelf.Show(good.GetString("item"), good.GetInt("num"), $"{Localization.Get("word_Purchase")}: {bought}/{limit}",
                good.GetFloat("discount") is > 0 and var discount ? discount : 1);
            shelf.Sell(ZemItemController.GetItemIcon(currency), price, Bag.GetItemCount(currency) >= price, () =>
                Choose(id, good, limit - bought), limit - bought);
        });
    }

    void Choose(string id, JsonTree good, int left)
    {
        var (currency, price) = (good.GetString("need_item"), good.GetInt("need_num"));
        var (owned, icon) = (Bag.GetItemCount(currency), ZemItemController.GetItemIcon(currency));
        // Checked at the click, since the shelf stays clickable with its price drawn as too high.
        if (owned < price)
        {
            UIMgr.instance.ShowMessage("activeShopNoPoint");
            return;
        }
        UIBuyItemsOtherCurrency.ShowUI(good.GetString("item"), price, owned, icon, 1, left, chosen =>
        {
            var count = chosen.GetInt("count");
            // The cast comes before the multiplication: 50,000 pieces at 50,000 each make
            // 2,500,000,000, which an int can't hold.
            Shop.Confirm([(currency, (long)count * price)], "activeShopOb", Lord.uidk + "activeShopBuy", () => Buy(id, count));
        }, good.GetInt("num"));
    }

    void Buy(string id, int count) => Shop.ActiveShopBuy(id, count, reply =>
    {
        // The gains are shown even when the market was closed meanwhile; only the drawing after
        // the check needs the screen.
        ZemItemController.FlowAddItem(reply.GetSubJsonTreeList("syncItem"));
        if (!this.IsAlive())
            return;
        // Only the purchases are replaced. The renewal is drawn again as well, because a first
        // purchase ends the "store_full" state.
        m_laurelData["buy_arr"] = reply["buy_arr"];
        RefreshActiveShop();
        ShowLaurelRenewal();
    });
}
