namespace Crownmere;

/// <summary>Above their last level buildings grow by stars, each of which takes some steps.</summary>
static class BuildingStars
{
    public const int LastLevel = 30, StarSteps = 10;

    /// <summary>"Castle Level 5"; above the last level a building counts by its stars, which stand elsewhere.</summary>
    public static string Title(string kind, int level) =>
        Localization.Get("build_name_" + kind) + (level is > 0 and <= LastLevel ? $" {Localization.Get("Lv_tips")}{level}" : "");

    /// <summary>"Castle Level 5", and above the last level "Castle 1★ 3/10".</summary>
    public static string Goal(string name, int level)
    {
        var (stars, step) = Math.DivRem(level - LastLevel, StarSteps);
        return level <= LastLevel ? $"{name} {Localization.Get("Lv_tips")}{level}"
            : step != 0 ? Localization.Get("starLevelTh", name, stars, step) : Localization.Get("starLevelTwo", name, stars);
    }
}
