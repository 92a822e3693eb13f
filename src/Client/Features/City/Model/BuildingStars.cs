using static Crownmere.LevelRules;

namespace Crownmere;

/// <summary>How levels read everywhere. Above level 30 buildings grow by stars, ten steps for each.</summary>
public static class BuildingStars
{
    /// <summary>"Level 5", of anything.</summary>
    public static string Level(long level) => Level($"{level}");

    /// <summary>"Level 5", for a level that is written already, such as "+3" in a colour.</summary>
    public static string Level(string level) => Localization.Get("Lv_tips") + level;

    /// <summary>"Castle Level 5"; above the last level a building counts by its stars, which stand elsewhere.</summary>
    public static string Title(string kind, int level) =>
        Localization.Get("build_name_" + kind) + (level is > 0 and <= LastLevel ? " " + Level(level) : "");

    /// <summary>"Castle Level 5", and above the last level "Castle 1★ 3/10".</summary>
    public static string Goal(string name, int level)
    {
        var (stars, step) = LevelRules.Stars(level);
        return level <= LastLevel ? $"{name} {Level(level)}"
            : step != 0 ? Localization.Get("starLevelTh", name, stars, step) : Localization.Get("starLevelTwo", name, stars);
    }

    /// <summary>How high a building is: "5", above the last level "0★ 3/10", and "1★" when all ten steps are done.</summary>
    public static string Steps(int level)
    {
        var (stars, step) = LevelRules.Stars(level);
        return level <= LastLevel ? $"{level}" : Stars(stars) + (step == 0 ? "" : $" {step}/{StarSteps}");
    }

    /// <summary>
    /// How high a building is in short, as on the signs above buildings and castles: "5", and above the last level its whole stars, "1★".
    /// </summary>
    public static string Sign(int level) => level <= LastLevel ? $"{level}" : Stars(LevelRules.Stars(level).Stars);

    /// <summary>"Level 5 to 9", "Level 23 to 3★", and above the last level "1★" or "1★ to 2★", by the whole stars.</summary>
    public static string Range(int least, int most)
    {
        if (least <= LastLevel)
            return least == most ? Level(least) : Localization.Get("levels_from_to", least, Sign(most));
        var (first, last) = (LevelRules.Stars(least).Stars, LevelRules.Stars(most).Stars);
        return first == last ? Stars(last) : Localization.Get("stars_from_to", first, last);
    }

    public static string Stars(int stars) => Localization.Get("stars_of", stars);
}
