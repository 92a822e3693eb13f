using SkiaSharp;

namespace Crownmere;

/// <remarks>The islands of the map, and the bridges between them, which check points open.</remarks>
public sealed partial class MapMgr
{
    const int Isles = 10, IslandsOfKingdom = 21, IslandsOfRealm = 45;

    /// <summary>The bridges of a kingdom follow its islands among the nodes of <see cref="Dijkstra"/>.</summary>
    static readonly Dictionary<int, int> s_bridges = new()
    {
        [121] = 9, [122] = 10, [123] = 17, [124] = 16, [125] = 15,
        [126] = 20, [127] = 14, [128] = 13, [129] = 19, [130] = 11, [131] = 12, [132] = 18,
    };

    readonly Dictionary<int, int> bridgeMap = [];

    /// <summary>How many islands and bridges the map has.</summary>
    public static int PathPosNum => GlobalManager.IS_ANCIENT ? IslandsOfRealm : IslandsOfKingdom;

    /// <summary>The island of a cell; 0 on the first world map, which has none.</summary>
    public int GetIslandId(int x, int y) => Plan == LandPlan.Old ? 0 : Land.Island(x, y);

    /// <summary>The areas of an island, in units.</summary>
    /// <param name="id">"map_" and the island's number.</param>
    public List<SKRect> GetIslandRect(string id)
    {
        var land = Land;
        if (!int.TryParse(id.Replace("map_", "", StringComparison.Ordinal), out var island) || !land.Islands.Contains(island))
            return [];
        var (x, y, width, height) = land.Box(island);
        var (halfWidth, halfHeight) = (tileWidth / 2, tileHeight / 2);
        return [SKRect.Create(x * halfWidth, -(y + height) * halfHeight, width * halfWidth, height * halfHeight)];
    }

    /// <summary>Whether a cell lies on one of the four isles with a temple.</summary>
    public bool InMiracleIslandsArea(int x, int y) => Plan.Isles > 0 && GetIslandId(x, y) >= Plan.Isles;

    public int bridgeMapNum(int bridgeId)
    {
        InitMapData(enMapType.Pux);
        if (!bridgeMap.TryGetValue(bridgeId, out var node))
            GlobalManager.LogError("error bridgeMapNum");
        return node;
    }

    /// <summary>Opens or closes a bridge. From the island of his own castle a player can always set foot on it.</summary>
    public void ChangeCheckPoint(int id, bool bol)
    {
        if (WorldController.GetWonderCoordinateByMapId()?.GetSubJsonTree($"{id}") is not { } row)
        {
            WorldController.ReportUnknownWonder($"{id}");
            return;
        }
        var (node, home) = (bridgeMapNum(id), GetIslandId(Player.GetInt("x"), Player.GetInt("y")));
        foreach (var island in new[] { row.GetInt("belong.0"), row.GetInt("belong.1") })
            Dijkstra.SetLink(node, island - 1, bol || home == island);
        Dijkstra.ResetMap();
    }

    /// <summary>The islands and bridges on the way from one cell to another; none when bridges are closed.</summary>
    public List<int>? GetPath(int sx, int sy, int ex, int ey) => Dijkstra.FindPath(Node(GetIslandId(sx, sy)), Node(GetIslandId(ex, ey)));

    static int Node(int island) => island < Isles ? island - 1 : island - 5;

    void InitBridges()
    {
        bridgeMap.Clear();
        if (GlobalManager.IS_ANCIENT)
        {
            foreach (var (id, bridge) in ConfigManager.GetTable("ancient_wonder_coordinate").Rows)
                if (bridge.GetInt("type") == (int)WonderType.CheckPoint && bridge.GetInt("bridge_number") >= 1)
                    bridgeMap[int.Parse(id)] = bridge.GetInt("bridge_number") - 1;
        }
        else if (!GlobalManager.is_empire_map && !GlobalManager.is_mine_war_map)
        {
            foreach (var (id, node) in s_bridges)
                bridgeMap[id] = node;
        }
    }
}
