/*
 * Compares a hero's present star with the next one and requests that star for soul stones. OnShow
 * keeps the hero's id, and UpdateUI draws the comparison and then has Refresh draw the price,
 * which also happens alone when the bag's items change. Upgrade sends the request and, once it
 * succeeds, closes or redraws the page before it opens the celebration.
 */
namespace Crownmere;

/// <summary>The next star of a hero: what it changes, and the soul stones that it takes.</summary>
public sealed class UIHeroUpgradeStar : UIOverHero
{
    string hero_Id = "";

    public UIHeroUpgradeStar() => (m_modal, m_clickThrough) = (MODAL_TYPE.MODAL, true);

    public static void Show(string hero_Id) => ShowOver(hero_Id, "HeroUpgradeStarUI", JsonTree.Create("hero_Id", hero_Id));

    /// <summary>Opens the page of the next star over the small hero screen.</summary>
    public static void ShowMiniUI(string hero_Id) => UIMgr.instance.ShowUI("HeroUpgradeStarMiniUI", JsonTree.Create("hero_Id", hero_Id));

    public override void OnStart()
    {
        RefreshOn("bagView.item_list");
        xButton("UpgradeBtn").SetListener(_ => Upgrade());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        hero_Id = e.ps.GetString("hero_Id");
        UpdateUI();
    }

    void UpdateUI()
    {
        var hero = Heroes.GetHeroByID(hero_Id)!;
        var (star, quality) = (hero.GetInt("star"), hero.GetInt("quality", 1));
        HeroChanges.ShowStars(xSubObject("curStar"), star);
        HeroChanges.ShowStars(xSubObject("nextStar"), star + 1);
        HeroChanges.Show(xWidget<XList>("MidInfo/list"), hero, (quality, star), (quality, star + 1));
        HeroChanges.ShowArmySkill(gameObject, hero, quality, star + 1);

        xButton("UpgradeBtn").IsEnabled = true;
        Refresh();
    }

    /// <summary>Stones may come while this shows.</summary>
    protected override void Refresh()
    {
        var hero = Heroes.GetHeroByID(hero_Id);
        var isEnough = Heroes.HeroCanUpStar(hero, out _, out var need);
        // With a need of 0 the price and the button stay as they are. Below this line the hero is
        // taken to exist.
        if (need == 0)
            return;
        xWidget<Cost>("price").Show(hero!.GetString("soulstone"), need);
        xSubObject("UpgradeBtn").SetPossible(isEnough);
    }

    /// <summary>The star flies to the hero, who shows what he has become. As long as there are stones, the next one can follow.</summary>
    void Upgrade()
    {
        // The page for getting stones opens only if the star is refused and has a price. It is
        // given the whole price, not the missing part.
        if (!Heroes.HeroCanUpStar(Heroes.GetHeroByID(hero_Id), out _, out var need) && need > 0)
        {
            UIGetItem.Show("soulStone", Heroes.GetHeroByID(hero_Id)!.GetString("soulstone"), null, need);
            return;
        }
        // Blocks a second press while the request runs; the reply enables the button again, even
        // when it is null.
        xButton("UpgradeBtn").IsEnabled = false;
        Heroes.LvUpStar(hero_Id, reply =>
        {
            xButton("UpgradeBtn").IsEnabled = true;
            if (reply is null)
                return;
            UIMgr.instance.PlaySound("sound/Lottery_Start", OtherManager.Voice_Sound);
            var hero = Heroes.GetHeroByID(hero_Id)!;
            var isLast = !Heroes.HeroCanUpStar(hero);
            if (isLast)
                CloseUI();
            else
                UpdateUI();
            // The page is closed or redrawn before this, because the celebration's IsLast asks
            // whether "HeroUpgradeStarUI" is still active. OpenBreach goes along only if no
            // further star is possible now and the hero can rise in quality.
            UIHeroUpgradeStarSuccess.Show(hero_Id, hero.GetInt("star"), isLast && Heroes.HeroCanUpQuality(hero, false) ? OpenBreach : null);
            Heroes.NextFrame(static _ =>
                GlobalManager.main_actor.FireEvent(CommonEventName.Show_Up_Star, JsonTree.Create("isShow", true)));
        });
    }

    void OpenBreach()
    {
        if (UIMgr.instance.IsUIActive("CombatUI"))
            UIHeroQualityBreach.ShowMiniUI(hero_Id);
        else
            UIHeroQualityBreach.Show(hero_Id);
    }
}
