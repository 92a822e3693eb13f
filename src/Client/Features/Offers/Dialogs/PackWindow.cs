namespace Crownmere;

/// <summary>
/// A window about one pack: a scene, all that it holds, and the button that buys it. Its layout is the part "pack_window".
/// </summary>
public abstract class PackWindow : XUI
{
    /// <summary>Below the last row.</summary>
    const int Air = 14;

    protected PackWindow() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected string Pack { get; private set; } = "";

    protected JsonTree Row => ConfigManager.GetRow("payment_pc_h5", Pack);

    protected string? Price => PayController.GetPrice(PaymentPriceType.price, Row);

    /// <summary>What the pack is worth, in words.</summary>
    protected string Worth => Localization.Get("D_payment_tips5",
        XUtil.ToFormatString(PackExtras.Diamonds(Row), 1),
        XUtil.ToFormatString(Row.GetInt("item_diamond_value"), 1));

    /// <summary>The badge says what the pack is worth, not how much cheaper it is.</summary>
    protected virtual bool TellsWorth => false;

    protected PackPage Page => xSubObject("packPage").GetComponent<PackPage>()!;

    /// <param name="seconds">How long the pack is sold; then the window closes. None without an end.</param>
    /// <param name="lead">Goods of this kind are listed first.</param>
    /// <returns>False when its time is over already; the window closes then.</returns>
    protected bool ShowPack(string pack, int? seconds = null, enItemType lead = enItemType.none)
    {
        Pack = pack;
        if (seconds < 1)
        {
            CloseUI();
            return false;
        }
        var contents = Page.gameObject.GetComponent<PackOffer>()!;
        (contents.Lead, contents.TellsWorth) = (lead, TellsWorth);
        Page.Show(pack, seconds ?? 0, CloseUI);
        // Nothing is left out here that another window could show.
        xSubObject("viewBtn").SetActive(false);
        var goods = xWidget<XList>("contents");
        var head = Page.GetComponent<Widget>()!.Height - goods.GetComponent<Widget>()!.Height;
        topFrame!.FitTo(xWidget<Widget>("sheet"), head + goods.HeightOfLines() + Air);
        return true;
    }

    /// <summary>Tells whoever opened the window that the player wants the pack, or has got it.</summary>
    protected void Answer() => (viewData!["cb"] as UIEventCallback)?.Invoke(JsonTree.Create("state", 1));
}
