namespace Crownmere;

/// <remarks>What the alliance builds on the world map.</remarks>
public sealed partial class ZemUnionController
{
    /// <summary>The row in the table "union_build" of a kind of building, and for mines of what they yield.</summary>
    public static string? GetUnionBuildingId(int tp, ResType resTp) => (ConfigManager.GetConfig("union_build") ?? JsonTree.Empty)
        .FirstOrDefault(row => row.Value is JsonTree building && building.GetInt("map_type") == tp && building.GetInt("p_type") == (int)resTp).Key;
}
