namespace Crownmere;

/// <summary>Sells a pack for a screen that goes on when the player has got it.</summary>
public abstract class QuickPathWindow : PackWindow
{
    protected virtual enItemType Lead => enItemType.none;

    public override void OnShow(XEvent e) => UpdateUI();

    public virtual void UpdateUI()
    {
        xLabel("label_title").SetText(viewData!.GetString("title"));
        ShowPack(viewData!.GetString("paymentId"), lead: Lead);
        xSubObject("offer").GetComponent<PackOffer>()!.Show(Pack, () =>
        {
            Answer();
            CloseUI();
        });
    }

    /// <param name="title">A finished text.</param>
    protected static void Open(string screen, string paymentId, UIEventCallback? cb, string title) =>
        UIMgr.instance.ShowUI(screen, JsonTree.Create("paymentId", paymentId, "cb", cb, "title", title));
}
