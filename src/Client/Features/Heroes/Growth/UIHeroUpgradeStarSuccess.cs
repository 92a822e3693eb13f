namespace Crownmere;

/// <summary>Celebrates a hero's new star: what it has made of him.</summary>
public sealed class UIHeroUpgradeStarSuccess : XUI
{
    public UIHeroUpgradeStarSuccess() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="curStarNum">The star that he has reached.</param>
    /// <param name="then">What comes when the player has seen it.</param>
    public static void Show(string heroId, int curStarNum, Action? then = null) =>
        UIMgr.instance.ShowUI("HeroUpgradeStarSuccessUI", JsonTree.Create("heroId", heroId, "curStarNum", curStarNum, "then", then));

    public override void OnStart()
    {
        base.OnStart();
        xButton("OK").SetListener(_ => CloseUI());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        GlobalManager.main_actor.FireEvent(CommonEventName.Show_Hero_Part, JsonTree.Create("isShow", false));
        UIMgr.instance.PlaySound("sound/Hero_star", OtherManager.Voice_Sound);
        var hero = Heroes.GetHeroByID(e.ps.GetString("heroId"))!;
        var star = e.ps.GetInt("curStarNum");
        var quality = hero.GetInt("quality", 1);
        HeroChanges.ShowStars(xSubObject("Star"), star);
        var last = Heroes.PowerAt(hero.GetString("id"), hero.GetInt("lv"), star - 1, quality);
        xLabel("LastPower").SetText(XUtil.ToFormatString(last, 1));
        xLabel("CurPower").SetText(XUtil.ToFormatString(hero.GetInt("sword"), 1));
        HeroChanges.Show(xWidget<XList>("MidInfo/list"), hero, (quality, star - 1), (quality, star));
        HeroChanges.ShowArmySkill(gameObject, hero, quality, star);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (!UIMgr.instance.IsUIActive("HeroUpgradeStarUI"))
            GlobalManager.main_actor.Alive()?.FireEvent(CommonEventName.Show_Hero_Part, JsonTree.Create("isShow", true));
        if (IsLeft)
            (viewData?["then"] as Action)?.Invoke();
    }
}
