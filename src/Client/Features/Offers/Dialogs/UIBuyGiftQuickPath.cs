namespace Crownmere;

/// <summary>Sells a pack that brings the player on at once, with its energy first.</summary>
public sealed class UIBuyGiftQuickPath : QuickPathWindow
{
    protected override enItemType Lead => enItemType.STAMINA;

    /// <param name="cb">Called when the player has got the pack.</param>
    /// <param name="title">A finished text.</param>
    public static void Show(string paymentId, UIEventCallback? cb, string title) => Open("BuyGiftQuickPathUI", paymentId, cb, title);

    public override void UpdateUI()
    {
        base.UpdateUI();
        if (Row.GetString("desc_key1") is var text and not "")
            xLabel("desc_key2").SetTextKey(text);
    }
}
