/*
 * Fills in the star part of the celebration that UIHeroCelebration runs and, on closing, invokes
 * the action given to Show, provided that IsLeft holds. IsLast depends on whether the page for the
 * next star is still open.
 */
namespace Crownmere;

/// <summary>Celebrates a hero's new star.</summary>
public sealed class UIHeroUpgradeStarSuccess : UIHeroCelebration
{
    protected override bool IsLast => !UIMgr.instance.IsUIActive("HeroUpgradeStarUI");

    /// <param name="curStarNum">The star that he has reached.</param>
    /// <param name="then">What comes when the player has seen it.</param>
    public static void Show(string heroId, int curStarNum, Action? then = null) =>
        UIMgr.instance.ShowUI("HeroUpgradeStarSuccessUI", JsonTree.Create("heroId", heroId, "curStarNum", curStarNum, "then", then));

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (IsLeft)
            (viewData?["then"] as Action)?.Invoke();
    }

    protected override int ShowChanges(JsonTree hero, JsonTree ps)
    {
        // The star comes from the view data, and the state before is one below it: for 3, the rows
        // compare 2 with 3, and the old power is worked out at 2.
        var (star, quality) = (ps.GetInt("curStarNum"), hero.GetInt("quality", 1));
        HeroChanges.ShowStars(xSubObject("Star"), star);
        HeroChanges.Show(xWidget<XList>("MidInfo/list"), hero, (quality, star - 1), (quality, star));
        HeroChanges.ShowArmySkill(gameObject, hero, quality, star);
        return Heroes.PowerAt(hero.GetString("id"), hero.GetInt("lv"), star - 1, quality);
    }
}
