/*
 * Sells one pack repeatedly and keeps count of how many are left. Show hands over the count,
 * OnShow stores it in m_left, and ShowCount draws from it. Buy only starts a purchase; the count
 * falls in OnPayNotice, when a payment notice names this pack.
 */
namespace Crownmere;

/// <summary>Sells a pack as often as its store still allows, which the store tells.</summary>
public sealed class UIBuyRepeatGiftPack : PackWindow
{
    int m_left;

    /// <summary>
    /// At 0 the count is not shown and purchases do not lower m_left.
    /// </summary>
    int Limit => Row.GetInt("limit");

    /// <param name="count">How many the player may still buy.</param>
    /// <param name="title">A text key.</param>
    public static void Show(string paymentId, int count, string title) =>
        UIMgr.instance.ShowUI("BuyRepeatGiftPackUI", JsonTree.Create("paymentId", paymentId, "count", count, "title", title));

    public override void OnStart()
    {
        xButton("buyMoney").SetListener(_ => Buy());
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
    }

    public override void OnShow(XEvent e)
    {
        xLabel("label_title").SetTextKey(e.ps.GetString("title"));
        m_left = e.ps.GetInt("count");
        ShowPack(e.ps.GetString("paymentId"), lead: enItemType.HONOR_COIN);
        ShowCount();
    }

    void ShowCount()
    {
        xLabel("label_count").SetText(Limit > 0 ? $"{Localization.Get("giftBuyTimes")}: {m_left}/{Limit}" : "");
        xSubObject("buyMoney").SetPossible(!Row.IsEmpty() && m_left > 0);
        xLabel("buyMoney/Label").SetText(Price);
        var saved = PayController.GetPaymentDiscount(Pack);
        // The discount is a fraction of the price: 0.3 saved passes 0.7 on, the part still to pay.
        xLabel("lbl_off").SetText(saved > 0 ? XUtil.ToDiscount(1 - saved) : "");
    }

    void Buy()
    {
        if (Row.IsEmpty())
            return;
        if (m_left < 1)
            UIMgr.instance.ShowMessage("msg_code_1700");
        else
            Shop.BuyItem(Pack);
    }

    void OnPayNotice(XEvent e)
    {
        // Notices for other packs are ignored, and stopping at 0 keeps a further notice from
        // taking the count below it.
        if (e.ps.GetString("data.info.id") != Pack || Limit == 0 || m_left == 0)
            return;
        m_left--;
        ShowCount();
    }
}
