namespace Crownmere;

/// <summary>Above their last level buildings grow by stars, each of which takes some steps.</summary>
static class BuildingStars
{
    public const int LastLevel = 30, StarSteps = 10;

    /// <summary>"Castle Level 5"; above the last level a building counts by its stars, which stand elsewhere.</summary>
    public static string Title(string kind, int level) =>
        Localization.Get("build_name_" + kind) + (level is > 0 and <= LastLevel ? $" {Localization.Get("Lv_tips")}{level}" : "");
}
