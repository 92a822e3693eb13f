/*
 * Offers five talent screens by name, filled with sample data for a single hero. Each entry calls
 * Talented() as an argument, so his talents are written into the player's tree before the screen's
 * Show runs, and the returned id tells that screen whom to show.
 */
namespace Crownmere;

/// <summary>A hero with talents in two of his places, and what studies and books bring him.</summary>
sealed class TalentSamples : ISamples
{
    const string Hero = "H1";

    /// <summary>
    /// The ten-study screen adds all of these up to 0.0155, while the one-study screen counts just
    /// the first, 0.0016.
    /// </summary>
    static readonly List<float> s_gains = [0.0016f, 0.0021f, 0.0009f, 0.0013f, 0.0024f, 0.0011f, 0.0018f, 0.002f, 0.0008f, 0.0015f];

    public Dictionary<string, Action> Screens => new()
    {
        ["HeroTalentUI"] = static () => UIHeroTalent.Show(Talented()),
        ["HeroTalentComprehendUI"] = static () => UIHeroTalentComprehend.Show(Talented(), "1", s_gains),
        ["HeroTalentAttrUI"] = static () => UIHeroTalentAttr.Show(Talented(), "1", s_gains),
        ["HeroTalentRefreshUI"] = static () => UIHeroTalentRefresh.Show(Talented(), "1", "CARTER", "CAPTAIN", 0.034f, 0.034f),
        ["HeroTalentSelectUI"] = static () => UIHeroTalentSelect.Show(Talented(), "1"),
    };

    static string Talented()
    {
        Player.SetSubJsonTree($"heroView.had.{Hero}.talent_data", JsonTree.Create(
            "1", JsonTree.Create("id", "CARTER", "values", 0.034f, "times", 21),
                "2", JsonTree.Create("id", "HUNTER", "values", 0.012f, "times", 6)), false);
        return Hero;
    }
}
