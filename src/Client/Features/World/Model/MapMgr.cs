namespace Crownmere;

/// <summary>
/// The world map that is shown: its measures, the land of each cell, and what the tables say of buildings and colours. When the player goes
/// to another map it reads that one by itself.
/// </summary>
public sealed partial class MapMgr
{
    /// <summary>The first world map had pictures of its own, whose numbers begin here.</summary>
    public const int offsetId = 500;

    /// <summary>Its pictures of castles, fields and other buildings serve all maps.</summary>
    const string CommonMap = "world_map";

    static readonly string[] s_buildings =
        ["tolvar_wonder_coordinate", "ancient_wonder_coordinate", "union_build", "empire_wonder_coordinate", "mine_war_coordinate"];

    readonly Dictionary<LandPlan, WorldLand> m_lands = [];
    readonly Dictionary<string, int> buildTypeDic = [];
    readonly Dictionary<string, Color> ancient_honor_colour = [], ancient_honor_colour1 = [];
    WorldLand? m_land;

    /// <summary>Kinds of maps that are all read alike.</summary>
    public enum enMapType { Rask, Pux, Vintor }

    public static MapMgr instance { get; } = new();

    /// <summary>The cells on each side of the areas in which the server tells of the map; known from the log-in on.</summary>
    public static int map_x { get; set; }

    public static int map_y { get; set; }

    /// <summary>Tiles in a row, and rows.</summary>
    public int mapW { get; private set; } = -1;

    public int mapH { get; private set; } = -1;

    public int tileWidth { get; private set; }

    public int tileHeight { get; private set; }

    /// <summary>How far the land of each wonder and each building of an alliance reaches, by its id.</summary>
    public Dictionary<string, int> buildSize { get; } = [];

    /// <summary>The colour of each banner.</summary>
    public Dictionary<string, Color> flagColor { get; } = [];

    /// <summary>The land of the map that is shown.</summary>
    public WorldLand Land
    {
        get
        {
            InitMapData(enMapType.Pux);
            return m_land!;
        }
    }

    static LandPlan Plan => GlobalManager.IS_ANCIENT ? LandPlan.Ancient
        : !GlobalManager.IS_NEW_MAP && !GlobalManager.is_mine_war_map && !GlobalManager.is_empire_map ? LandPlan.Old
        : LandPlan.Of(GlobalManager.MAP_ID);

    /// <summary>The table that describes the map that is shown.</summary>
    public static string GetMapName() => Plan.File;

    /// <summary>Reads the map that is shown, unless it was the last one.</summary>
    public void InitMapData(enMapType mapType)
    {
        var plan = Plan;
        if (m_land?.Plan == plan)
            return;
        var map = ConfigManager.GetTable(plan.File);
        (mapW, mapH) = (map.GetInt("width"), map.GetInt("height"));
        (tileWidth, tileHeight) = (map.GetInt("tilewidth"), map.GetInt("tileheight"));
        buildTypeDic.Clear();
        foreach (var set in ConfigManager.GetConfig(CommonMap)?.GetSubJsonTreeList("tilesets") ?? [])
            foreach (var (tile, properties) in set.GetTree("tileproperties").Rows)
                buildTypeDic.TryAdd(properties.GetString("BuildType"), set.GetInt("firstgid") + int.Parse(tile));
        m_land = LandOf(plan);
        InitData();
    }

    /// <summary>The land of any map.</summary>
    public WorldLand LandOf(LandPlan plan)
    {
        if (!m_lands.TryGetValue(plan, out var land))
            m_lands[plan] = land = WorldLand.Of(plan, ConfigManager.GetConfigExcludeWarZone(plan.Places) ?? JsonTree.Empty);
        return land;
    }

    /// <summary>The colour of an alliance's land in the ancient realm.</summary>
    public bool GetAncientHonorColour(string colorId, out Color colour, bool isMyUnion) =>
        (isMyUnion ? ancient_honor_colour1 : ancient_honor_colour).TryGetValue(colorId, out colour);

    void InitData()
    {
        buildSize.Clear();
        flagColor.Clear();
        ancient_honor_colour.Clear();
        ancient_honor_colour1.Clear();
        InitBridges();
        foreach (var table in s_buildings)
            foreach (var (id, building) in ConfigManager.GetTable(table).Rows)
                buildSize[id] = building.GetInt("size");
        foreach (var (flag, colour) in ConfigManager.GetTable("union").GetTree("Flag_colour"))
            flagColor[flag] = XColorTable.BBCodeToColor($"{colour}");
        foreach (var (id, colours) in ConfigManager.GetTable("ancient_honor_colour").Rows)
        {
            ancient_honor_colour[id] = XColorTable.BBCodeToColor(colours.GetString("colour"));
            ancient_honor_colour1[id] = XColorTable.BBCodeToColor(colours.GetString("colour1"));
        }
    }
}
