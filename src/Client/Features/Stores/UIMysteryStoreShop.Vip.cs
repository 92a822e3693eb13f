/*
 * Sells goods for diamonds according to the player's VIP level. RefreshVIPShop draws the level at
 * once, then fetches the purchases, starts the clock and draws the shelves. When the clock runs
 * out it starts over, once the player is free. Purchases are added to the kept m_vipData, so they
 * need no new view.
 */
namespace Crownmere;

/// <remarks>The store for VIPs: the higher their level, the more it sells them, some of each in a week.</remarks>
public sealed partial class UIMysteryStoreShop
{
    /// <summary>
    /// Null until the first reply.
    /// </summary>
    JsonTree? m_vipData;

    void RefreshVIPShop()
    {
        UpdateVipInfo();
        Shop.RequesetVIPShop(WhileOpen(view =>
        {
            // The view's "reset_time" is used as a remaining time, so Now isn't taken from it as
            // StoreRenewal does with its end.
            m_vipData = view;
            // A server whose clock is a little behind would else be asked again and again.
            xWidget<XCountdown>("countdown").StartCountdown(Math.Max(1, view.GetInt("reset_time")),
                () => StoreRenewal.AskWhenFree(this, RefreshVIPShop), false);
            UpdateVipShopView();
        }));
    }

    void UpdateVipInfo()
    {
        var head = xSubObject("VIPStoreInfo/topInfo");
        VipProgress.Show(head);
        head.GetElement("GetScore").SetListener(static _ => UIStoredValueNew.Show());
    }

    void UpdateVipShopView()
    {
        // A refresh of the screen can come before the server has answered; then there is nothing
        // to draw yet.
        if (m_vipData is not { } data)
            return;
        var goods = ConfigManager.GetTable("vip_store");
        xWidget<XList>("VipList").Fill(goods.GetKeys(), (cell, id) =>
        {
            var good = goods.GetSubJsonTree(id)!;
            var shelf = cell.GetComponent<StoreGood>()!;
            var bought = data.GetInt("store." + id);
            var (level, limit, price) = (good.GetInt("need_vip"), good.GetInt("buy_limit"), good.GetInt("sell_price"));
            // Below the needed level the shelf is closed with that level as its text, and the
            // count of purchases is left blank.
            var isOpen = Lord.vip_level >= level;
            shelf.Show(good.GetString("item"), good.GetInt("num"),
                isOpen ? $"{Localization.Get("word_Purchase")}: {bought}/{limit}" : "", good.GetFloat("discount"));
            if (!isOpen)
                shelf.Close(Localization.Get("VIP_unlocked_lv", level));
            else
                shelf.Sell("D", price, Lord.diamond >= price, () => UIBuyItemsExtend.ShowUI(UIBuyItemsExtend.TableType.vip_store, id,
                    good.GetInt("num"), limit - bought, WhileOpen(answer =>
                    {
                        // Counted here without asking the server, and capped at the limit: 3
                        // bought, 4 more and a limit of 5 give 5.
                        data.SetInt("store." + id, Math.Min(bought + answer.GetInt("s_count"), limit));
                        UpdateVipShopView();
                    })), limit - bought);
        });
    }
}
