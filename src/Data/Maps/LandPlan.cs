namespace Crownmere;

/// <summary>What one of the world's maps grows from.</summary>
/// <param name="File">The table with the map's measures and pictures.</param>
/// <param name="Places">The table of its wonders, check points and other fixed buildings.</param>
/// <param name="Seed">Another number makes another land.</param>
/// <param name="Isles">The number of the first of the four small isles where rivers cross; 0 for a map without rivers.</param>
/// <param name="Warmth">Above 0 there is more desert, below 0 more snow.</param>
/// <param name="SafeRim">How far the land near the border is a refuge.</param>
public sealed record LandPlan(
    string File, string Places, int Seed, int Isles = 0, float Warmth = 0, int SafeRim = 0, int Columns = 262, int Rows = 1036)
{
    public static readonly LandPlan
        Kingdom = new("world_map", "tolvar_wonder_coordinate_new", 11, Isles: 10),
        SecondKingdom = new("world_map", "tolvar_wonder_coordinate_new_58", 23, Isles: 10),
        Empire = new("empire_map", "empire_wonder_coordinate", 47, SafeRim: 46),
        MineWar = new("mine_war_map_7", "mine_war_coordinate", 71, Warmth: .35f, Columns: 131, Rows: 536),
        Ancient = new("ancient_map", "ancient_wonder_coordinate", 97, Isles: 46, Warmth: .25f),
        Old = new("map_old", "tolvar_wonder_coordinate", 5);

    public static readonly IReadOnlyList<LandPlan> All = [Kingdom, SecondKingdom, Empire, MineWar, Ancient, Old];

    /// <summary>The map of a kingdom, by the "map_id" in the list of kingdoms. The ancient realm has a number of any other map.</summary>
    public static LandPlan Of(int number) => number switch
    {
        2 => SecondKingdom,
        4 => Empire,
        7 => MineWar,
        _ => Kingdom,
    };
}
