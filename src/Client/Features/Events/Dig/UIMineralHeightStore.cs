/*
 * Sells goods from a table, limited by counts that the server keeps. Show and Renew fetch the
 * view, Refresh draws it and sets the timer for the next Renew, and a purchase writes the new
 * counts into m_data before drawing again. A change in the bag is watched too, because prices are
 * judged by what the player has.
 */
namespace Crownmere;

/// <summary>The diggers' store: goods for red diamonds, a few of each until new ones come.</summary>
public sealed class UIMineralHeightStore : XUI
{
    const int LastHours = 12 * Span.Hour;
    const int RenewDelay = 3;

    JsonTree m_data = JsonTree.Empty;

    public UIMineralHeightStore() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree Goods => ConfigManager.GetTable("mineral_height_store");

    /// <summary>
    /// Row "1" speaks for the whole store, so the rows need the same cost_item.
    /// </summary>
    static string Currency => Goods.GetString("1.cost_item");

    public static void Show() => Activities.requesttTreasureStoreView(static view =>
        UIMgr.instance.ShowUI("MineralHeightStoreUI", JsonTree.Create("data", view)));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(0,
            Localization.Get("redDiaRule", ConfigManager.rules.GetInt("red_store_refresh") / Span.Day), "word_ruleDescription"));
        xWidget<XItemValueAdd>("DiamondResInfo").setItemId(Currency);
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        m_data = e.ps.GetTree("data");
        Refresh();
    }

    protected override void Refresh()
    {
        // store_time is a moment, left the seconds until then. With 13 hours left the timer fires
        // after one, when the clock is due; with 7000 s left it fires after 7003. If the new view
        // still holds a past time, the next try follows 3 s later.
        var left = Math.Max(0, m_data.GetInt("store_time") - Now);
        xSubObject("CountDownInfo").SetActive(left <= LastHours);
        xWidget<XCountdown>("countdown").StartCountdown(left, XCountdown.GetModeBySeconds(left), null);
        // Whoever leaves it open sees the clock in time, and then the new goods.
        TimerMgr.instance.SetDelayTimer(this, uiName, left > LastHours ? left - LastHours : left + RenewDelay, Renew);
        xWidget<XList>("List").Fill(Goods.GetKeys(), Show);
    }

    void Renew() => Activities.requesttTreasureStoreView(WhileOpen(view =>
    {
        m_data = view;
        Refresh();
    }));

    void Show(GameObject cell, string id)
    {
        var (good, row) = (cell.GetComponent<StoreGood>()!, Goods.GetSubJsonTree(id)!);
        var limit = row.GetInt("limit");
        var price = row.GetInt("cost_num");
        var have = Bag.GetItemCount(Currency);
        // store_num counts what was bought: a limit of 5 with 2 bought leaves 3.
        var left = limit - m_data.GetInt("store_num." + id);
        var item = row.GetString("item");
        var icon = ZemItemController.GetItemIcon(row.GetString("cost_item"));
        good.Show(item, row.GetInt("num"), Localization.Get("dig_left", left, limit));
        good.Sell(icon, price, have >= price, () => UIBuyItemsOtherCurrency.ShowUI(item, price, have, icon, 1, left, choice =>
            Activities.getTreasureStoreReward(id, choice.GetInt("count"), WhileOpen(reply =>
            {
                // Replaces the counts of the whole store, and must come before Refresh, which
                // reads them.
                m_data["store_num"] = reply["data"];
                Refresh();
                UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"));
            })), row.GetInt("num")), left);
    }
}
