namespace Crownmere;

/// <summary>A hero has reached his next quality: what that has made of him.</summary>
public sealed class UIHeroQualityUpgrade : XUI
{
    const int AllStars = 5;

    public UIHeroQualityUpgrade() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="lastPower">His power before.</param>
    public static void Show(string heroId, int lastPower) =>
        UIMgr.instance.ShowUI("HeroQualityUpgradeUI", JsonTree.Create("heroId", heroId, "lastPower", lastPower));

    /// <summary>The same over the small hero screen.</summary>
    public static void ShowMiniUI(string heroId, int lastPower) =>
        UIMgr.instance.ShowUI("HeroQualityUpgradeMiniUI", JsonTree.Create("heroId", heroId, "lastPower", lastPower));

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
        var (last, quality) = (Math.Max(1, hero.GetInt("quality") - 1), hero.GetInt("quality"));
        xLabel("LastQuality").SetText(HeroController.QualityToName(last, true));
        xLabel("CurQuality").SetText(HeroController.QualityToName(quality, true));
        xLabel("LastPower").SetText(XUtil.ToFormatString(e.ps.GetInt("lastPower"), 1));
        xLabel("CurPower").SetText(XUtil.ToFormatString(hero.GetInt("sword"), 1));
        HeroChanges.Show(xWidget<XList>("GrowInfo"), hero, (last, AllStars), (quality, hero.GetInt("star")), showAll: true);
        xWidget<ScrollView>("GrowInfo").ResetPosition();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        GlobalManager.main_actor.Alive()?.FireEvent(CommonEventName.Show_Hero_Part, JsonTree.Create("isShow", true));
    }
}
