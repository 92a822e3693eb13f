/*
 * Lets the player pay for a pack with red diamonds or with money, or leave. Show passes the pack's
 * id and, if the caller has one, its row; OnShow writes both prices, and Refresh keeps the balance
 * up to date.
 */
namespace Crownmere;

/// <summary>Asks whether a pack shall be paid with red diamonds. Whoever wants to keep them pays the price that he was shown.</summary>
public sealed class UIRedDOrMoneyBuy : XUI
{
    public UIRedDOrMoneyBuy() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Pack => viewData!.GetString("itemId");

    public static void Show(string itemId, JsonTree? configValue) =>
        UIMgr.instance.ShowUI("RedDOrMoneyBuyUI", JsonTree.Create("itemId", itemId, "configValue", configValue));

    public override void OnStart()
    {
        xButton("btn1").SetListener(_ => CloseUI());
        xButton("Money").SetListener(_ =>
        {
            // Money closes the window before the store is asked, while red diamonds below keep it
            // open until the answer comes.
            CloseUI();
            PayController.Request(Pack);
        });
        xButton("btn2").SetListener(_ => ZemShopController.BuyDiamondByDR(Pack, WhileOpen(_ => CloseUI())));
        RefreshOn("user_info.score.D_R");
    }

    public override void OnShow(XEvent e)
    {
        // A row that is missing or empty falls back to the table, so callers may pass null.
        var row = e.ps.GetSubJsonTree("configValue") is { Count: > 0 } given ? given : ConfigManager.GetRow("payment_pc_h5", Pack);
        xWidget<Label>("Money/Label").SetText(PayController.GetPrice(PaymentPriceType.price, row));
        xLabel("Message").SetText(Localization.Get("token_buy_gift_1", Localization.Get(row.GetString("name"))));
        xLabel("priceInfo/num").SetText(XUtil.ToFormatString(row.GetInt("price_D_R"), 1));
        Refresh();
    }

    protected override void Refresh() => xLabel("haveInfo/num").SetText(XUtil.ToFormatString(Lord.D_R, 1));
}
