namespace Crownmere;

/// <remarks>Whose land each cell is, and what an alliance may build where.</remarks>
public sealed partial class WorldController
{
    /// <summary>The neighbours of a cell, from the left one clockwise. Every second one shares an edge with it.</summary>
    static readonly (int X, int Y)[] s_sides = [(-2, 0), (-1, -1), (0, -2), (1, -1), (2, 0), (1, 1), (0, 2), (-1, 1)];

    static readonly Dictionary<BuildError, string> s_buildErrors = new()
    {
        [BuildError.NotEmpty] = "msg_build_inspace",
        [BuildError.NeedTerritory] = "msg_no_inTerritory",
        [BuildError.NeedConnection] = "msg_flag_clan_rule",
        [BuildError.HasOtherBuild] = "msg_build_clanrule",
        [BuildError.InOtherTerritory] = "msg_flag_clan_rule2",
    };

    /// <summary>For cells to come: each answer about the map claims hundreds anew.</summary>
    readonly Stack<MapTerritoryInfo> m_spareLand = [];

    /// <summary>Who claims each cell, by its key.</summary>
    public Dictionary<ulong, MapTerritoryInfo> territoryDic { get; } = [];

    /// <summary>The player is choosing a place for a building of his alliance.</summary>
    public static bool isUnionBuildingWantBuild => UIMgr.instance.IsUIActive("TerritoryBuildingUI");

    /// <summary>Where the border of a territory runs around one of its cells.</summary>
    /// <param name="k">The kingdom.</param>
    /// <param name="x">The cell.</param>
    /// <param name="y">The cell.</param>
    /// <param name="gid">The alliance that it belongs to.</param>
    /// <param name="line">From the left neighbour clockwise, whether the land ends there.</param>
    public bool CheckSide(int k, int x, int y, string gid, out bool[] line)
    {
        var isActive = territoryDic.GetValueOrDefault(GetMapGridKey(k, x, y))?.isActivity == true;
        line = new bool[s_sides.Length];
        for (var i = 0; i < line.Length; i++)
            line[i] = territoryDic.GetValueOrDefault(GetMapGridKey(k, x + s_sides[i].X, y + s_sides[i].Y)) is not { } other
                || other.gid != gid || other.isActivity != isActive;
        return line.Contains(true);
    }

    /// <summary>Whether a cell is land of the player's alliance, and in force.</summary>
    public bool CheckGirdIsUnion(int k, int x, int y) => CheckGirdIsTerritoryExcludeInactivity(k, x, y, Own); // sic

    /// <summary>Whose land a cell is, if that is in force.</summary>
    public MapTerritoryInfo? GetGirdTerritoryInfo(int k, int x, int y) =>
        territoryDic.GetValueOrDefault(GetMapGridKey(k, x, y)) is { isActivity: true } territory ? territory : null;

    public bool CheckGirdIsTerritoryExcludeInactivity(int k, int x, int y, string gid) =>
        gid != "" && GetGirdTerritoryInfo(k, x, y)?.gid == gid;

    /// <summary>Whether the player's alliance may set up a building on a cell.</summary>
    /// <param name="x">The cell.</param>
    /// <param name="y">The cell.</param>
    /// <param name="row">The building's row in the table "union_build".</param>
    public BuildError CheckBuild(int x, int y, JsonTree row) => Placement.Check(x, y, row, MapMgr.instance.GetTileProperty(x, y, "type"),
        (cellX, cellY) => Kind(GetMapGridData(Here, cellX, cellY)),
        (cellX, cellY) => territoryDic.GetValueOrDefault(GetMapGridKey(Here, cellX, cellY)) is not { } land ? null
            : land.isActivity && land.gid == Own);

    /// <summary>Sets up a building, or tells the player why he can't.</summary>
    public void TryBuilding(int x, int y, string buildingId)
    {
        if (ConfigManager.GetConfig("union_build", buildingId) is not { } row)
            return;
        if (s_buildErrors.TryGetValue(CheckBuild(x, y, row), out var message))
            UIMgr.instance.ShowMessage(message);
        else
            Socket?.SendMsg(ZemMsgNo.REQ_GROUP_BUILD, JsonTree.Create("k", Here, "x", x, "y", y, "buildId", buildingId));
    }

    /// <summary>Whether a building would cover ore for the alliance.</summary>
    public bool CheckGridRegionContainUnionRes(int x, int y, string buildingId) =>
        ConfigManager.GetConfig("union_build", buildingId) is { } row
        && MapCells.Footprint(x, y, row.GetInt("size")).Any(cell => Kind(GetMapGridData(Here, cell.X, cell.Y)) == MAP_TP.GUIDE_RES);

    /// <summary>Asks for the nearest ore ("x", "y") that no alliance has, and for a place for the base ("voidX", "voidY").</summary>
    public void FindGroupOre(UIEventCallback cb) => Ask("WorldwarAction.findGroupOre", then: cb);

    int Here => Player.GetInt("k");

    string Own => Alliance.gid;

    /// <param name="cell">Where a flag, a base or a wonder stands.</param>
    /// <param name="size">How far its land reaches.</param>
    /// <param name="isWonder">It is a wonder, whose land no flag can take.</param>
    void Claim(JsonTree cell, int size, bool isWonder)
    {
        if (size <= 0 || !GlobalManager.IS_NEW_MAP)
            return;
        var colour = cell.GetString("info.colorId");
        var claim = new MapTerritoryInfo.MapFlagInfo(cell.GetString(isWonder ? "gid" : "createGid"), cell.GetInt("info.setTime"),
            Math.Max(0, cell.GetInt("info.gKid")), cell.GetInt("info.isActivity") == (int)TerritoryStatus.T_ACTIVITY, isWonder,
            cell.GetString(isWonder ? "info.gImg" : "createGImg"),
            cell.GetString("createGName"), cell.GetString(isWonder ? "gN" : "createGSName"), colour is "" or "0" ? null : colour);
        var ((k, x, y), id) = (MapCells.Place(Key(cell)), FlagId(cell));
        foreach (var place in MapCells.Footprint(x, y, size))
            SetGirdTerritoryInfo(GetMapGridKey(k, place.X, place.Y), claim, id);
    }

    void SetGirdTerritoryInfo(ulong key, MapTerritoryInfo.MapFlagInfo claim, string flagId)
    {
        var known = territoryDic.GetValueOrDefault(key);
        // Every answer about the map repeats the claims in view.
        if (known is not null && known.info.TryGetValue(flagId, out var last) && last == claim)
            return;
        if (claim.isWonder)
        {
            territoryDic[key] = known = NewLand(flagId, isWonder: true);
        }
        else if (known is null)
        {
            var (_, x, y) = MapCells.Place(key);
            if (MapMgr.instance.GetTileProperty(x, y, "type") is EnumKingdom.TITLE_WATER or EnumKingdom.TITLE_WATER_3)
                return;
            territoryDic[key] = known = NewLand(flagId, isWonder: false);
        }
        else if (known.isWonder)
        {
            return;
        }
        else if (known.info[known.flagId].time >= claim.time)
        {
            known.flagId = flagId;
        }
        known.info[flagId] = claim;
    }

    MapTerritoryInfo NewLand(string flagId, bool isWonder)
    {
        var land = m_spareLand.TryPop(out var spare) ? spare : new();
        land.info.Clear();
        (land.flagId, land.isWonder) = (flagId, isWonder);
        return land;
    }

    void ForgetLand()
    {
        foreach (var land in territoryDic.Values)
            m_spareLand.Push(land);
        territoryDic.Clear();
    }

    void RemoveFlag(JsonTree cell)
    {
        var (k, x, y) = MapCells.Place(Key(cell));
        foreach (var place in MapCells.Footprint(x, y, FlagSize(cell)))
            RemoveTerritory(GetMapGridKey(k, place.X, place.Y), FlagId(cell));
    }

    /// <summary>Withdraws a claim. The earliest of those that are left counts then.</summary>
    void RemoveTerritory(ulong key, string flagId)
    {
        if (territoryDic.GetValueOrDefault(key) is not { } land || !land.info.Remove(flagId))
            return;
        if (land.info.Count == 0)
            territoryDic.Remove(key);
        else if (land.flagId == flagId)
            land.flagId = land.info.MinBy(static claim => claim.Value.time).Key;
    }

    static string FlagId(JsonTree cell) => Key(cell).ToString();

    static int FlagSize(JsonTree cell)
    {
        var building = ZemUnionController.GetUnionBuildingId(cell.GetInt("tp"), ResType.ALL) ?? "";
        return ConfigManager.GetRow("union_build", building).GetInt("size");
    }
}
