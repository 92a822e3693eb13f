/*
 * Offers the server's payment methods for a pack, red diamonds where the pack allows them, and a
 * QR code. ShowUI decides first whether a window is needed at all; a single method without
 * alternatives goes straight to BuyDiamond. Otherwise OnStart ties the buttons to BuyDiamond, and
 * OnShow hides what is not offered for this pack.
 */
namespace Crownmere;

/// <summary>The ways to pay that the server offers for a pack, with a code for another device.</summary>
public sealed class UIModesOfPayment : XUI
{
    /// <summary>
    /// Each name serves as a key in "pay_methods", as a button under "Grid" and as the method given
    /// to PayController.Request, so the three must agree.
    /// </summary>
    static readonly string[] s_pages = ["Paypal", "Xsolla", "Terminal3"];

    public UIModesOfPayment() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Pack => viewData!.GetString("id");

    /// <summary>Pays at once when there is only one way.</summary>
    /// <param name="data">What the server said when the player wanted the pack, and the pack's "id".</param>
    public static void ShowUI(JsonTree data)
    {
        var (pack, methods) = (data.GetString("id"), data.GetTree("pay_methods"));
        var hasCode = data.GetString("qr_code.url") != "" && data.GetInt("qr_code.expire_time") > Now;
        var offered = methods.GetKeys().FindAll(method => methods.GetInt(method) == 1);
        // With Paypal alone at 1, no valid code and 400 red diamonds for a price of 500, the
        // payment starts at once. A code that still runs, or 500 red diamonds for a pack that
        // takes them, opens the window instead.
        if (offered.Count == 1 && !hasCode && !(ZemShopController.CanBuyAmbrite(pack) && HasRedDiamonds(pack)))
            BuyDiamond(offered[0], pack);
        else
            UIMgr.instance.ShowUI("ModesOfPaymentUI", data);
    }

    public static void BuyDiamond(string method_type, string paymentId)
    {
        // Red diamonds are spent within the game and need the balance; other methods go on to
        // PayController under their own name.
        if (method_type != ItemIds.RedDiamonds)
            PayController.Request(paymentId, method_type);
        else if (HasRedDiamonds(paymentId))
            ZemShopController.BuyDiamondByDR(paymentId, null);
        else
            UIMgr.instance.ShowMessageBox(Localization.Get("wold_Amber_Mark1"));
    }

    public override void OnStart()
    {
        foreach (var method in s_pages.Append(ItemIds.RedDiamonds))
            xButton("Grid/" + method).SetListener(_ =>
            {
                BuyDiamond(method, Pack);
                CloseUI();
            });
        RefreshOn("user_info.score.D_R");
    }

    public override void OnShow(XEvent e)
    {
        xWidget<PackOffer>("pack").Show(Pack);
        foreach (var method in s_pages)
            xSubObject("Grid/" + method).SetActive(e.ps.GetInt("pay_methods." + method) == 1);
        // The button shows even when the balance is too small; BuyDiamond then explains it in a
        // message box.
        var isForRed = ZemShopController.CanBuyAmbrite(Pack);
        xSubObject("Grid/" + ItemIds.RedDiamonds).SetActive(isForRed);
        xSubObject("labHasValue").SetActive(isForRed);
        xWidget<Label>($"Grid/{ItemIds.RedDiamonds}/Label").SetText(Localization.Get("wold_Amber_Mark4", PriceOf(Pack)));
        Refresh();
        var page = e.ps.GetString("qr_code.url");
        xSubObject("QrInfo").SetActive(page != "");
        if (page != "")
            xWidget<PictureBox>("QrCodeTex").Texture = UIQrCode.Paint(page);
    }

    protected override void Refresh() =>
        xLabel("labHasValue").SetText(Localization.Get("wold_Amber_Mark2", XUtil.ToFormatString(Lord.D_R, 1)));

    static int PriceOf(string pack) => ConfigManager.GetRow("payment_pc_h5", pack).GetInt("price_D_R");

    static bool HasRedDiamonds(string pack) => Lord.D_R >= PriceOf(pack);
}
