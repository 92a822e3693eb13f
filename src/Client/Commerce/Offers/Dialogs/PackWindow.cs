namespace Crownmere;

/// <summary>A window about one pack: a scene, all that it holds, and the button that buys it. Its layout is the part "pack_window".</summary>
public abstract class PackWindow : XUI
{
    const int Head = 280, Line = 56;

    protected PackWindow() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected string Pack { get; private set; } = "";

    protected JsonTree Row => ConfigManager.GetConfig("payment_pc_h5", Pack) ?? JsonTree.Empty;

    protected string? Price => PayController.GetPrice(PaymentPriceType.price, Row);

    protected PackPage Page => xSubObject("page").GetComponent<PackPage>()!;

    /// <param name="seconds">How long the pack is sold; then the window closes. 0 without an end.</param>
    /// <param name="lead">Goods of this kind are listed first.</param>
    protected void ShowPack(string pack, int seconds = 0, enItemType lead = enItemType.none)
    {
        Pack = pack;
        Page.gameObject.GetComponent<PackOffer>()!.Lead = lead;
        Page.Show(pack, seconds, CloseUI);
        // Nothing is left out here that another window could show.
        xSubObject("viewBtn").SetActive(false);
        topFrame!.FitTo(xWidget<Widget>("sheet"), Head + Line * ((xWidget<XList>("contents").Count() + 1) / 2));
    }

    /// <summary>Tells whoever opened the window that the player wants the pack, or has got it.</summary>
    protected void Answer() => (viewData!["cb"] as UIEventCallback)?.Invoke(JsonTree.Create("state", 1));
}
