namespace Crownmere;

/// <summary>Asks whether the player wants a pack. Whoever asked sells it then.</summary>
public sealed class UIBuyGiftMessageBox : PackWindow
{
    public static void Show(string paymentId, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("BuyGiftMessageBox", JsonTree.Create("paymentId", paymentId, "cb", cb));

    public override void OnStart()
    {
        xButton("btn1").SetListener(_ =>
        {
            CloseUI();
            Answer();
        });
    }

    public override void OnShow(XEvent e)
    {
        ShowPack(e.ps.GetString("paymentId"));
        xLabel("btn1/Label").SetText(Price);
    }
}
