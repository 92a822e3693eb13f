namespace Crownmere;

/// <summary>Offers the pack that doubles the trial's rewards and opens the second half of the blessings.</summary>
public sealed class UIWatchStarBuyGiftMessageBox : XUI
{
    public UIWatchStarBuyGiftMessageBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="lv">The level of the player's lamp.</param>
    /// <param name="cb">Buys it.</param>
    public static void Show(string paymentId, bool canBuy, int lv, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("WatchStarBuyGiftMessageBoxUI",
            JsonTree.Create("paymentId", paymentId, "canBuy", canBuy, "lv", lv, "cb", cb));

    public override void OnStart()
    {
        xButton("BuyBtn").SetListener(_ =>
        {
            var buy = viewData!.GetBool("canBuy") ? viewData["cb"] as UIEventCallback : null;
            CloseUI();
            buy?.Invoke(new());
        });
    }

    public override void OnShow(XEvent e)
    {
        var pack = ConfigManager.GetRow("payment_pc_h5", e.ps.GetString("paymentId"));
        var canBuy = e.ps.GetBool("canBuy");
        xLabel("Label1").SetText(Localization.Get("starGaLevel", e.ps.GetInt("lv")));
        PackOffer.ShowContents(xWidget<XList>("contents"), pack);
        xButton("BuyBtn").SetText(canBuy ? PayController.GetPrice(PaymentPriceType.price, pack) : Localization.Get("word_alreadyBuy"));
        xWidget<Sprite>("BuyBtn").SetGrey(!canBuy);
    }
}
