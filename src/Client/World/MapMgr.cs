namespace Crownmere;

/// <summary>How the world map is laid out.</summary>
public sealed partial class MapMgr
{
    /// <summary>The cells on each side of the areas in which the server tells of the map; known from the log-in on.</summary>
    public static int map_x { get; set; }

    public static int map_y { get; set; }
}
