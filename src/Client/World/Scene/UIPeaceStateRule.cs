namespace Crownmere;

/// <summary>Says what peace is for a city, and what ends it.</summary>
public sealed class UIPeaceStateRule : XUI
{
    public static void Show() => UIMgr.instance.ShowUI("PeaceStateRuleUI");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xLabel("RuleDesc").SetTextKey("desc_paix_01");
    }
}
