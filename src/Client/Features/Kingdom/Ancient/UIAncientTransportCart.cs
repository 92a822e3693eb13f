namespace Crownmere;

/// <summary>The cart that allies load in the ancient realm.</summary>
public sealed class UIAncientTransportCart() : CartScreen(TransportCart.Ancient)
{
    protected override string Rules => "bfRules";

    public static void Show() => TransportCart.Ancient.Fetch(static _ => UIMgr.instance.ShowUI("AncientTransportCartUI"));
}
