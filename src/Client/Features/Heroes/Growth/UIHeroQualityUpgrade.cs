/*
 * Fills in the quality part of the celebration that UIHeroCelebration runs. The hero already holds
 * his new quality, so the old one is derived from it, while his old power has to come from the
 * caller.
 */
namespace Crownmere;

/// <summary>Celebrates a hero's next quality.</summary>
public sealed class UIHeroQualityUpgrade : UIHeroCelebration
{
    const int AllStars = 5;

    /// <param name="lastPower">His power before.</param>
    public static void Show(string heroId, int lastPower) =>
        UIMgr.instance.ShowUI("HeroQualityUpgradeUI", JsonTree.Create("heroId", heroId, "lastPower", lastPower));

    /// <summary>Celebrates the next quality over the small hero screen.</summary>
    public static void ShowMiniUI(string heroId, int lastPower) =>
        UIMgr.instance.ShowUI("HeroQualityUpgradeMiniUI", JsonTree.Create("heroId", heroId, "lastPower", lastPower));

    protected override int ShowChanges(JsonTree hero, JsonTree ps)
    {
        // The last quality is one below the present one, but at least 1: 4 gives 3, and 1 gives 1.
        var (last, quality) = (Math.Max(1, hero.GetInt("quality") - 1), hero.GetInt("quality"));
        xLabel("LastQuality").SetText(HeroController.QualityToName(last, true));
        xLabel("CurQuality").SetText(HeroController.QualityToName(quality, true));
        HeroChanges.Show(xWidget<XList>("GrowInfo"), hero, (last, AllStars), (quality, hero.GetInt("star")), showAll: true);
        return ps.GetInt("lastPower");
    }
}
