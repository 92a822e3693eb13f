namespace Crownmere;

/// <summary>A cart that the members of an alliance load with food.</summary>
public abstract class CartScreen : XUI
{
    readonly TransportCart m_cart;

    protected CartScreen(TransportCart cart) => (m_cart, m_event, m_modal) = (cart, cart, MODAL_TYPE.MODAL_WITH_DARK);

    /// <summary>How the cart explains itself: a text key.</summary>
    protected abstract string Rules { get; }

    public override void OnStart()
    {
        xWidget<CartPages>("cart").Begin(OnEscape);
        xButton("DetailBtn").SetListener(_ => UIRule.Show(0, Localization.Get(Rules), "word_ruleDescription"));
    }

    public override void OnShow(XEvent e) => xWidget<CartPages>("cart").Open(m_cart);

    protected override void Refresh() => xWidget<CartPages>("cart").Show(m_cart);
}

/// <summary>The one of the kingdom.</summary>
public sealed class UITransportCart() : CartScreen(TransportCart.Own)
{
    protected override string Rules => "transportDesc";

    public static void Show() => TransportCart.Own.Fetch(static _ => UIMgr.instance.ShowUI("TransportCartUI"));
}
