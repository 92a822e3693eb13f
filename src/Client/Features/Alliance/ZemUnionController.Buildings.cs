namespace Crownmere;

/// <remarks>What the alliance builds on the world map.</remarks>
public sealed partial class ZemUnionController
{
    /// <summary>The row in the table "union_build" of a kind of building, and for mines of what they yield.</summary>
    public static string? GetUnionBuildingId(int tp, ResType resTp) => (ConfigManager.GetConfig("union_build") ?? JsonTree.Empty)
        .FirstOrDefault(row => row.Value is JsonTree building && building.GetInt("map_type") == tp && building.GetInt("p_type") == (int)resTp).Key;

    /// <summary>What a building is called; the flags that alliances plant in the ancient realm have a name of their own.</summary>
    public static string GetUnionBuildingName(string u_b_id) => ConfigManager.GetConfig("union_build", u_b_id) is not { } row ? ""
        : Localization.Get(GlobalManager.IS_ANCIENT && row.GetInt("map_type") == (int)MAP_TP.GUILD_FLAG ? "flag_expedition" : row.GetString("id_key"));
}
