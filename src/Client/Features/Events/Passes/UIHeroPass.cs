namespace Crownmere;

/// <summary>The passes for who leads heroes into many fights. Two of them take turns.</summary>
public sealed class UIHeroPass : XUI
{
    int m_actType = 1;

    public UIHeroPass() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, new Either());

    EventPass Pass => PassOf(m_actType);

    /// <param name="actType">1 for the pass of deeds, 2 for that of trials.</param>
    public static void Show(int actType) =>
        PassOf(actType).Fetch(_ => UIMgr.instance.ShowUI("HeroPassUI", JsonTree.Create("actType", actType)));

    public override void OnStart()
    {
        xWidget<PassPage>("pass").Begin(OnEscape);
        xButton("DetailBtn").SetListener(_ =>
            UIRule.Show(0, Localization.Get(m_actType == 1 ? "heroPassRule" : "heroPassRule1"), "word_ruleDescription"));
        RefreshOn(EventPass.Hero.Place, EventPass.NewHero.Place);
    }

    public override void OnShow(XEvent e)
    {
        m_actType = e.ps.GetInt("actType");
        xLabel("title").SetTextKey(m_actType == 1 ? "word_HERO_PASS" : "HeroTest");
        xWidget<Sprite>("scene").SetSpriteName($"hero_pass_{m_actType}");
        xWidget<PassPage>("pass").Open(Pass);
    }

    protected override void Refresh() => xWidget<PassPage>("pass").Show(Pass);

    static EventPass PassOf(int actType) => actType == 1 ? EventPass.Hero : EventPass.NewHero;

    /// <summary>One of them is over long before the other one begins.</summary>
    sealed record Either() : EventView("", Gone: "activity.end_time")
    {
        public override int End => Math.Max(EventPass.Hero.End, EventPass.NewHero.End);
    }
}
