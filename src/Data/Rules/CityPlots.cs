namespace Crownmere;

/// <summary>What may stand where in a city.</summary>
public static class CityPlots
{
    /// <summary>The star tower begins where other buildings are already done.</summary>
    public static int FirstLevel(string kind) => kind == EnumBuildName.Star_Tower ? LevelRules.LastLevel + LevelRules.StarSteps : 1;

    /// <summary>The kinds of which a castle allows several, with how many. Stars allow no more.</summary>
    public static JsonTree Limits(ITables tables, int castle) =>
        tables["building_num"].GetTree($"{Math.Min(castle, LevelRules.LastLevel)}");

    /// <summary>How many of a kind a castle allows.</summary>
    public static int Limit(ITables tables, string kind, int castle) => Limits(tables, castle).GetInt(kind, 1);

    /// <param name="place">The plot's key in the table "building_pos", and its row there.</param>
    /// <param name="first">The row of the building's first level.</param>
    public static bool Fits(string place, JsonTree? plot, JsonTree? first, int castleLevel) =>
        plot is not null && first is not null
        && plot.GetString("type") == first.GetString("type")
        && plot.GetInt("unlock_b1_lv") <= castleLevel
        && Sites(first).DefaultIfEmpty(place).Contains(place);

    /// <summary>The plots that a kind of building is bound to; none when it may stand on any of its type.</summary>
    public static List<string> Sites(JsonTree first) => first.GetIntList("site").ConvertAll(static site => $"{site}");
}
