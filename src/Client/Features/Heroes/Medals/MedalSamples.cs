/*
 * Opens the medal and rank screens with made-up player data. Each entry calls Ready, which writes
 * the hero's values and the items into Player and hands back the hero's id for the screen's Show.
 * Because arguments are evaluated first, the data is in place before a screen opens.
 */
namespace Crownmere;

/// <summary>Medals and ranks of a hero on his way up.</summary>
sealed class MedalSamples : ISamples
{
    const string Hero = "H1", Medal = "HERO_MEDAL";

    public string[] OnlyHere => ["HeroInstallEquipUI"];

    public Dictionary<string, Action> Screens => new()
    {
        ["MilitaryItemCompoundUI"] = static () => UIMilitaryItemCompound.Show(Ready(), Medal, 1),
        ["MilitaryItemCompoundUI1"] = static () => UIMilitaryItemCompound1.Show(Ready(), ItemIds.TrainingTonic, 1),
        ["MilitaryItemInlayUI"] = static () => UIMilitaryItemInlay.Show(Ready(), Medal, 1),
        ["HeroInstallEquipUI"] = static () => UIHeroInstallEquip.Show(Ready(), Medal, 1),
        ["HeroMilitaryRankUI"] = static () => UIHeroMilitaryRank.Show(Ready()),
        ["HeroMilitaryRankUpgradeUI"] = static () =>
        {
            // Cloned so that the lower values below describe only the earlier hero: star 3 and
            // sword 1180 against the 5 and 1400 that Ready stored.
            var before = Heroes.GetHeroServerDataByID(Ready())!.Clone();
            (before["star"], before["sword"]) = (3, 1180);
            UIHeroMilitaryRankUpgrade.Show(Hero, 3, before);
        },
    };

    /// <summary>A medal adds nothing by itself.</summary>
    public Dictionary<string, string[]> Meant => new()
    {
        ["MilitaryItemInlayUI"] = ["empty list list"], ["HeroInstallEquipUI"] = ["empty list list"],
    };

    static string Ready()
    {
        foreach (var (field, value) in (ReadOnlySpan<(string, int)>)[("lv", 20), ("quality", 2), ("star", 5), ("military_lv", 3),
            ("sword", 1400)])
            Player.SetInt($"heroView.had.{Hero}.{field}", value, false);
        // Both items are put in the bag, as the screens above ask for one or the other.
        foreach (var item in (ReadOnlySpan<string>)[Medal, ItemIds.TrainingTonic])
            Player.SetInt("bagView.item_list." + item, 14, false);
        return Hero;
    }
}
