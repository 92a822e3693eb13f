namespace Crownmere;

/// <summary>The cart that the members of an alliance load with food.</summary>
public sealed class UITransportCart : XUI
{
    public UITransportCart() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => TransportCart.Own.Fetch(static _ => UIMgr.instance.ShowUI("TransportCartUI"));

    public override void OnStart()
    {
        base.OnStart();
        xWidget<CartPages>("cart").Begin(OnEscape);
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(0, Localization.Get("transportDesc"), "word_ruleDescription"));
        RefreshOn(TransportCart.Own.Place);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xWidget<CartPages>("cart").Open(TransportCart.Own);
    }

    protected override void Refresh() => xWidget<CartPages>("cart").Show(TransportCart.Own);
}
