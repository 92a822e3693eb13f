/*
 * Opens the payment screens with made-up packs and offers. Screens maps a screen's name to an
 * action that calls that screen's own way in, so the sample takes the same path as a real order.
 */
namespace Crownmere;

/// <summary>The ways to pay for a pack.</summary>
sealed class PayWaySamples : ISamples
{
    public string[] OnlyHere => ["SelectPayGeneralUI"];

    /// <summary>
    /// The data decides what opens: UIModesOfPayment.ShowUI can pay at once when a single method is
    /// offered, so its sample offers three, with a code valid for 600 seconds from the moment the
    /// action runs.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["ComfirmPaymentUI"] = static () => UIComfirmPayment.Show("981",
            JsonTree.Create("pay_methods", JsonTree.Create("Xsolla", 1, "Terminal3", 1), "last_pay_channel", "XSOLLA")),
        ["RedDOrMoneyBuyUI"] = static () => UIRedDOrMoneyBuy.Show("982", null),
        ["ModesOfPaymentUI"] = static () =>
            UIModesOfPayment.ShowUI(JsonTree.Create("id", "982", "pay_methods", JsonTree.Create("Paypal", 1, "Xsolla", 1, "Terminal3", 1),
            "qr_code", JsonTree.Create("url", ResourceManager.serverUrl + "gateway.do", "expire_time", Now + 600))),
        ["SelectPayModeUI"] = static () => UISelectPayMode.Show(JsonTree.Create("recharge_id", "102"),
            [JsonTree.Create("mode", "paypal", "desc", "word_paypal"), JsonTree.Create("mode", "wx_qrcode", "desc", "pay_by_code")],
                static _ => { }),
        ["SelectPayGeneralUI"] = static () => UISelectPayGeneral.Show(JsonTree.Create("recharge_id", "104")),
        ["QrCodeUI"] = static () => UIQrCode.Show(ResourceManager.serverUrl + "gateway.do?order=0f3a9c",
            JsonTree.Create("recharge_id", "103")),
    };
}
