namespace Crownmere;

/// <summary>A hero of the player's, as if he had come just now.</summary>
sealed class HeroSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["ShowLotteryHeroUI"] = static () => UIShowLotteryHero.Show(JsonTree.Create("hero_idu", "H2"), false, null, false),
        ["ShowLotteryHeroUI seraph"] = static () => UIShowLotteryHero.Show(JsonTree.Create("hero_idu", "H5"), false, null, false),
    };
}
