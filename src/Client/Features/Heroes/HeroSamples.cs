namespace Crownmere;

/// <summary>Heroes of the player's and one who isn't here yet.</summary>
sealed class HeroSamples : ISamples
{
    static readonly List<string> s_heroes = ["H1", "H2", "H3"];

    public Dictionary<string, Action> Screens => new()
    {
        ["ShowLotteryHeroUI"] = static () => Join("H2"),
        ["ShowLotteryHeroUI seraph"] = static () => Join("H5"),
        ["AllHeroListUI"] = static () => UIAllHeroList.Show("all"),
        ["HeroUI"] = static () => UIHero.Show("H1", s_heroes, true),
        ["HeroUI absent"] = static () => UIHero.Show("H5", ["H4", "H5"], true),
        ["HeroMiniUI"] = static () => UIHeroMini.Show("H2", []),
        ["LegionInfoUI"] = static () => OverPage("H1", static () => UILegionInfo.Show("H1", s_heroes)),
        ["HeroExhibitionUI"] = static () => UIHeroExhibition.Show("H2", s_heroes),
        ["HeroAttributeRuleUI"] = UIHeroAttributeRule.Show,
        ["HeroAttributeUI"] = static () => UIHeroAttribute.Show("H2"),
        ["AddHeroExpUI"] = static () => UIAddHeroExp.Show(Eager("H1")),
        ["AddHeroListExpUI"] = static () =>
        {
            Eager("H2");
            UIAddHeroListExp.Show(JsonTree.Create("id", "LORE1", "count", 9));
        },
        ["HeroUpgradeStarUI"] = static () => OverPage(Young("H1"), static () => UIHeroUpgradeStar.Show("H1")),
        ["HeroUpgradeStarMiniUI"] = static () => OverMini(Young("H2"), static () => UIHeroUpgradeStar.ShowMiniUI("H2")),
        ["HeroUpgradeStarSuccessUI"] = static () => UIHeroUpgradeStarSuccess.Show(Young("H1"), 3),
        ["HeroQualityBreachUI"] = static () => OverPage(Young("H1"), static () => UIHeroQualityBreach.Show("H1")),
        ["HeroQualityBreachMiniUI"] = static () => OverMini(Young("H2"), static () => UIHeroQualityBreach.ShowMiniUI("H2")),
        ["HeroQualityUpgradeMiniUI"] = static () => UIHeroQualityUpgrade.ShowMiniUI(Young("H2"), 400),
        ["HeroQualityUpgradeUI"] = static () => UIHeroQualityUpgrade.Show(Young("H1"), 400),
        ["HeroUpLvTipUI"] = static () => UIHeroUpLvTip.Show(Eager("H1"), [.. Heroes.GetHeroByID("H1")!.GetSubJsonTree("skills")!.GetKeys().Take(2)
            .Select(static id => JsonTree.Create("id", id, "lv", Heroes.GetHeroByID("H1")!.GetInt("skills." + id) + 1))], null),
    };

    /// <summary>The flash out of which a hero comes would hide him, so it is over at once.</summary>
    static void Join(string hero)
    {
        UIShowLotteryHero.Show(JsonTree.Create("hero_idu", hero), false, null, false);
        Samples.Then("ShowLotteryHeroUI", static screen => screen.GetElement("whiteLight").GetComponent<TweenAlpha>()!.Finish());
    }

    /// <summary>They cover the lower half of the hero's page, and the upper one stays open to the finger.</summary>
    public Dictionary<string, string[]> Meant => new[]
    {
        "LegionInfoUI", "HeroUpgradeStarUI", "HeroUpgradeStarMiniUI", "HeroQualityBreachUI", "HeroQualityBreachMiniUI",
        "ExchangeHeroStoneUI", "ExchangeHeroStoneMiniUI", "HeroSkinUI", "HeroSkinUI to come",
    }.ToDictionary(static name => name, static _ => new[] { "taps beside the window pass" });

    /// <summary>Opens a screen where the player finds it: over the hero's page.</summary>
    internal static void OverPage(string hero, Action show)
    {
        UIHero.Show(hero, s_heroes, true);
        show();
    }

    /// <summary>Opens a screen over the hero's small page.</summary>
    internal static void OverMini(string hero, Action show)
    {
        UIHeroMini.Show(hero, []);
        show();
    }

    /// <summary>A hero on his way to the next level, whose lord is ahead of him and has tomes to give.</summary>
    static string Eager(string id)
    {
        Player.SetInt("lord.lv", 30, false);
        foreach (var (tome, count) in (ReadOnlySpan<(string, int)>)[("LORE1", 38), ("LORE2", 12), ("LORE3", 4)])
            Player.SetInt("bagView.item_list." + tome, count, false);
        Player.SetInt($"heroView.had.{id}.lv", 12, false);
        Player.SetInt($"heroView.had.{id}.exp", (HeroExperience.BeginOf(12) + HeroExperience.BeginOf(13)) / 2, false);
        return id;
    }

    /// <summary>A hero of a veteran may have nothing left to reach.</summary>
    static string Young(string id)
    {
        Player.SetInt($"heroView.had.{id}.quality", 2, false);
        Player.SetInt($"heroView.had.{id}.star", 3, false);
        return id;
    }
}
