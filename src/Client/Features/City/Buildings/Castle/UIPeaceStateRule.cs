namespace Crownmere;

/// <summary>Says what peace is worth and how it ends.</summary>
public sealed class UIPeaceStateRule : XUI
{
    public UIPeaceStateRule() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("PeaceStateRuleUI");

    public override void OnShow(XEvent e) => xLabel("RuleDesc").SetTextKey("desc_paix_01");
}
