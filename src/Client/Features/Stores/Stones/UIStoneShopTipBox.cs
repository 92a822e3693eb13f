namespace Crownmere;

/// <summary>Asks whether soul stones are worth their diamonds. The store itself asks as all stores do.</summary>
public sealed class UIStoneShopTipBox : XUI
{
    public UIStoneShopTipBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cb">Told when the player agrees; "select" says whether the box is ticked.</param>
    public static void Show(string message, int diamon, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("StoneShopTipBoxUI", JsonTree.Create("message", message, "diamon", diamon, "cb", cb));

    public override void OnStart() => xButton("buy_btn").SetListener(_ => Confirm());

    public override void OnShow(XEvent e)
    {
        xLabel("Message").SetText(e.ps.GetString("message"));
        xWidget<PriceTag>("buy_btn").Show("D", e.ps.GetInt("diamon"));
    }

    void Confirm()
    {
        CloseUI();
        if (Lord.diamond < viewData!.GetInt("diamon"))
            UIMgr.instance.ShowMessage("msg_code_2");
        else
            (viewData["cb"] as UIEventCallback)?.Invoke(JsonTree.Create("select", xWidget<Toggle>("checkbox_bg").Value));
    }
}
