namespace Crownmere;

/// <summary>How many steps of the heroes' expedition it takes until better prizes can be chosen.</summary>
public sealed class UIHeroExpeditionAdvanced : XUI
{
    const int Advanced = 1;

    public UIHeroExpeditionAdvanced() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="type">1 for violet prizes, 2 for golden ones.</param>
    /// <param name="rollNum">The steps that were taken.</param>
    /// <param name="allRollNum">The steps that it takes.</param>
    public static void Show(int type, int rollNum, int allRollNum) => UIMgr.instance.ShowUI("HeroExpeditionAdvancedUI",
        JsonTree.Create("type", type, "rollNum", rollNum, "allRollNum", allRollNum));

    public override void OnShow(XEvent e)
    {
        var isAdvanced = e.ps.GetInt("type") == Advanced;
        var done = e.ps.GetInt("rollNum");
        var need = e.ps.GetInt("allRollNum");
        xLabel("title").SetTextKey(isAdvanced ? "premiumVer" : "epicVer");
        xWidget<Sprite>("colour").SetSpriteName(UIHeroExpedition.ColourOf(isAdvanced ? ExpeditionRing.Violet : ExpeditionRing.Gold));
        xLabel("Progress").SetText(Localization.Get("progressLott", done, need));
        xWidget<Slider>("bar").Value = (float)done / Math.Max(1, need);
        xLabel("Desc").SetText(Localization.Get(isAdvanced ? "lottDesc1" : "lottDesc2", Math.Max(0, need - done)));
    }
}
