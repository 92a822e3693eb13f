namespace Crownmere;

/// <summary>The small form of the hero screen, for a moment during a battle or after one that was lost.</summary>
public sealed class UIHeroMini : HeroPage
{
    public static void Show(string heroId, List<string>? heroIds) =>
        UIMgr.instance.ShowUI("HeroMiniUI", JsonTree.Create("heroId", heroId, "heroIds", heroIds));

    /// <summary>A battle that waited for the player goes on; a replay that he skipped doesn't.</summary>
    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (!GlobalManager.isReplay)
            GlobalManager.currentBattleState?.Resume();
    }

    protected override void OpenStars() => UIHeroUpgradeStar.ShowMiniUI(m_hero_id);

    protected override void OpenBreach() => UIHeroQualityBreach.ShowMiniUI(m_hero_id);

    protected override void LetSkillsFly(List<JsonTree> skills) { }
}
