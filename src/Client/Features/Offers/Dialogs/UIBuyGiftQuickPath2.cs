namespace Crownmere;

/// <summary>Sells a pack that opens the way to the next gift.</summary>
public sealed class UIBuyGiftQuickPath2 : QuickPathWindow
{
    /// <param name="cb">Called when the player has got the pack.</param>
    /// <param name="title">A finished text.</param>
    public static void Show(string paymentId, UIEventCallback? cb, string title) => Open("BuyGiftQuickPath2UI", paymentId, cb, title);
}
