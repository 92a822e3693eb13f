namespace Crownmere;

/// <summary>Celebrates what a hero has become: his power before and now, and whatever else has changed.</summary>
public abstract class UIHeroCelebration : UIOverHero
{
    protected UIHeroCelebration() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public override void OnStart() => xButton("OK").SetListener(_ => CloseUI());

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UIMgr.instance.PlaySound("sound/Hero_star", OtherManager.Voice_Sound);
        var hero = Heroes.GetHeroByID(e.ps.GetString("heroId"))!;
        xLabel("LastPower").SetText(XUtil.ToFormatString(ShowChanges(hero, e.ps), 1));
        xLabel("CurPower").SetText(XUtil.ToFormatString(hero.GetInt("sword"), 1));
    }

    /// <summary>Shows what has changed, and gives his power before.</summary>
    protected abstract int ShowChanges(JsonTree hero, JsonTree ps);
}
