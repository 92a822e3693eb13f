namespace Crownmere;

/// <summary>Lets the player choose among ways to pay.</summary>
public sealed class UISelectPayMode : XUI
{
    /// <summary>What stands for each way to pay; a card for all others.</summary>
    static readonly Dictionary<string, string> s_pictures = new()
    {
        ["paypal"] = "icon_Web@Water", ["alipay"] = "icon_Web@Water", ["wx_qrcode"] = "icon_Cellphone@Copper",
    };

    public UISelectPayMode() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="modes">Each has a "mode" and a text for its button, "desc".</param>
    /// <param name="choose">Told the mode.</param>
    public static void Show(JsonTree payReq, List<JsonTree> modes, Action<string> choose) =>
        UIMgr.instance.ShowUI("SelectPayModeUI", JsonTree.Create("payReq", payReq, "payModes", modes, "choose", choose));

    public override void OnShow(XEvent e)
    {
        xWidget<PackOffer>("pack").Show(e.ps.GetString("payReq.recharge_id"));
        xWidget<XList>("list").Fill(e.ps.GetSubJsonTreeList("payModes"), (button, mode) =>
        {
            button.GetWidget<Label>("Label").SetTextKey(mode.GetString("desc"));
            button.GetWidget<Sprite>("icon").SetSpriteName(s_pictures.GetValueOrDefault(mode.GetString("mode"), "icon_CreditCard@Water"));
            button.SetListener(_ =>
            {
                CloseUI();
                (viewData!["choose"] as Action<string>)?.Invoke(mode.GetString("mode"));
            });
        });
        this.FitToList();
    }
}
