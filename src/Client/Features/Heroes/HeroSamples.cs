namespace Crownmere;

/// <summary>Heroes of the player's and one who isn't here yet.</summary>
sealed class HeroSamples : ISamples
{
    static readonly List<string> s_heroes = ["H1", "H2", "H3"];

    public Dictionary<string, Action> Screens => new()
    {
        ["ShowLotteryHeroUI"] = static () => UIShowLotteryHero.Show(JsonTree.Create("hero_idu", "H2"), false, null, false),
        ["ShowLotteryHeroUI seraph"] = static () => UIShowLotteryHero.Show(JsonTree.Create("hero_idu", "H5"), false, null, false),
        ["AllHeroListUI"] = static () => UIAllHeroList.Show("all"),
        ["HeroUI"] = static () => UIHero.Show("H1", s_heroes, true),
        ["HeroUI absent"] = static () => UIHero.Show("H5", ["H4", "H5"], true),
        ["HeroMiniUI"] = static () => UIHeroMini.Show("H2", []),
        ["HeroAttributeUI"] = static () => UIHeroAttribute.Show("H2"),
        ["AddHeroExpUI"] = static () => UIAddHeroExp.Show("H1"),
        ["AddHeroListExpUI"] = static () => UIAddHeroListExp.Show(JsonTree.Create("id", "LORE1", "count", 9)),
        ["HeroUpgradeStarUI"] = static () => UIHeroUpgradeStar.Show("H1"),
        ["HeroQualityBreachUI"] = static () => UIHeroQualityBreach.Show(Young("H1")),
        ["HeroQualityUpgradeUI"] = static () => UIHeroQualityUpgrade.Show(Young("H1"), 400),
        ["HeroUpLvTipUI"] = static () => UIHeroUpLvTip.Show("H1", SkillController.GetHeroLvCanUnLockSkillIdLvs(ConfigManager.GetConfig("hero", "H1")!, 21), null),
    };

    /// <summary>A hero of a veteran may have nothing left to reach.</summary>
    static string Young(string id)
    {
        Player.SetInt($"heroView.had.{id}.quality", 2, false);
        return id;
    }
}
