using Google.Protobuf;
using ZemPb3;

namespace Crownmere;

/// <remarks>
/// What stands on the cells around the place that is in view. The server sends it whole when the view moves on, and cell by cell when
/// something changes.
/// </remarks>
public sealed partial class WorldController
{
    const string WorldMapUI = "WorldMapUI";

    /// <summary>A lair that comes with an event and goes with it.</summary>
    const string RebelLair = "lair9_1";

    /// <summary>The cell of the check point behind each part of a bridge.</summary>
    readonly Dictionary<ulong, ulong> GridMapping = [];

    /// <summary>Each cell's record, by the cell's key.</summary>
    public Dictionary<ulong, JsonTree> mapGridList { get; private set; } = [];

    /// <summary>Check points by their ids, with "gid", whose alliance holds it, and "isOpen".</summary>
    public Dictionary<int, JsonTree> CheckPointDic { get; } = [];

    /// <summary>Islands that nobody can reach yet; clouds cover them.</summary>
    public List<int> closeIsland { get; } = [];

    public JsonTree? GetMapGridData(ulong key) => mapGridList.GetValueOrDefault(key);

    public JsonTree? GetMapGridData(int k, int x, int y) => GetMapGridData(GetMapGridKey(k, x, y));

    /// <summary>The check point to which a part of a bridge belongs; (0, 0) for any other cell.</summary>
    public Vector2 GetGridMapping(int k, int x, int y)
    {
        var place = MapCells.Place(GridMapping.GetValueOrDefault(GetMapGridKey(k, x, y)));
        return new(place.X, place.Y);
    }

    /// <summary>Notes who holds a check point, and opens its bridge to the holder's allies.</summary>
    public void ChangeCheckPoint(int id, string gid, bool isOpen)
    {
        CheckPointDic[id] = JsonTree.Create("id", id, "gid", gid, "isOpen", isOpen);
        MapMgr.instance.ChangeCheckPoint(id, isOpen && gid != "" && gid == Alliance.gid);
    }

    /// <summary>Lets a screen hear when something has changed on its cell, as long as it is open.</summary>
    /// <param name="place">The cell that it shows now.</param>
    internal static void Watch(XUI screen, Func<(int K, int X, int Y)> place, Action changed) =>
        GlobalManager.main_actor.GetComponent<ZemMsgDispatch>()!.RegisterHandler(ZemMsgNo.ACK_MAP_CELL_INFO_SYNC, screen, e =>
        {
            var cell = e.ps.GetTree("mapCellData");
            if (!screen.IsActive() || (cell.GetInt("k"), cell.GetInt("x"), cell.GetInt("y")) != place())
                return;
            // Screens hear of it before the map itself.
            screen.NextFrame(_ =>
            {
                if (screen.IsActive())
                    changed();
            });
        });

    void ListenToCells(ZemMsgDispatch dispatch)
    {
        dispatch.RegisterHandler(ZemMsgNo.ACK_MAP_GRID_LIST, this, OnGetMapGridList);
        dispatch.RegisterReader(ZemMsgNo.ACK_MAP_GRID_LIST_NEW,
            static message => ((ACK_MAP_GRID_LIST_NEW)message).MapCellData.Select(Read).ToList());
        dispatch.RegisterHandler(ZemMsgNo.ACK_MAP_GRID_LIST_NEW, this, OnGetMapGridListNew);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MAP_GRID_DETAIL, this, OnGetMapGridDetail);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MAP_CELL_INFO_SYNC, this, OnSyncMapCellInfo);
    }

    void OnGetMapGridList(XEvent e) => TakeList(e.ps.GetSubJsonTreeList("mapCellData"));

    void OnGetMapGridListNew(XEvent e) => TakeList(e.ps.GetObject(ZemMsgDispatch.Made) as List<JsonTree> ?? []);

    void TakeList(IReadOnlyList<JsonTree> cells)
    {
        (m_waitForMapData, m_retryTimes) = (false, 0);
        SetMapList(cells);
        UIMgr.instance.OnEvent(WorldMapUI, "OnUpdateCastle");
        UIMgr.instance.OnEvent(WorldMapUI, "ShowLoading", false);
    }

    /// <summary>Takes over all cells in place of those before, unless the player has gone to another kingdom meanwhile.</summary>
    void SetMapList(IReadOnlyList<JsonTree> cells)
    {
        if (cells.Count > 0 && !IsHere(cells[0]))
            return;
        ForgetLand();
        mapGridList = [];
        foreach (var cell in cells)
        {
            if (cell.GetString("info.id") == RebelLair && cell.GetInt("info.eT") is > 0 and var end && Now >= end)
                continue;
            Store(cell);
        }
    }

    void OnSyncMapCellInfo(XEvent e)
    {
        if (!UIMgr.instance.IsUIActive(WorldMapUI) || e.ps.GetSubJsonTree("mapCellData") is not { } cell || !IsHere(cell))
            return;
        var before = GetMapGridData(Key(cell));
        if (ComesAndGoes(before) != ComesAndGoes(cell) && (before is null || Kind(cell) == MAP_TP.NULL))
            UIMgr.instance.OnEvent(WorldMapUI, "Transfer", JsonTree.Create("x", cell.GetInt("x"), "y", cell.GetInt("y")));
        if (before is not null && IsFlag(before))
            RemoveFlag(before);
        Store(cell);
        if (Kind(cell) == MAP_TP.WONDER && GetWonderCfg(cell.GetString("info.id")) is { } row && IsCheckPoint(row))
        {
            var isOpen = cell.GetInt("info.state") == 1;
            ChangeCheckPoint(cell.GetInt("info.id"), cell.GetString("gid"), isOpen);
            if (isOpen)
                closeIsland.Remove(row.GetInt("belong.1"));
        }
        UIMgr.instance.OnEvent(WorldMapUI, "OnUpdateCastle");
    }

    /// <summary>Lairs of rebels are shown on their own screen too, which reads them from the player's data.</summary>
    void OnGetMapGridDetail(XEvent e)
    {
        if (e.ps.GetSubJsonTree("mapRebelDetail") is not { } rebels)
            return;
        rebels["told"] = Now;
        Player.UpdatePropertySet(new() { ["rebel.checkingProtal"] = rebels }); // sic
    }

    /// <summary>Keeps a cell's record, and spreads the land of what stands there.</summary>
    void Store(JsonTree cell)
    {
        if (Kind(cell) == MAP_TP.NULL)
        {
            mapGridList.Remove(Key(cell));
            return;
        }
        CheckUnKnownGrid(cell);
        mapGridList[Key(cell)] = cell;
        if (IsFlag(cell))
            Claim(cell, FlagSize(cell), isWonder: false);
        else if (Kind(cell) == MAP_TP.WONDER && GetWonderCfg(cell.GetString("info.id")) is { } row)
        {
            Claim(cell, row.GetInt("size"), isWonder: true);
            if (IsCheckPoint(row))
                SetGridMapping(cell, row.GetInt("size"));
        }
    }

    /// <summary>What this client can't show becomes something unknown, so that at least nobody builds there.</summary>
    static void CheckUnKnownGrid(JsonTree cell)
    {
        var id = cell.GetString("info.id");
        var isKnown = Kind(cell) switch
        {
            MAP_TP.WONDER => GetWonderCfg(id) is not null,
            MAP_TP.RES => Enum.IsDefined((ResType)cell.GetInt("info.id")),
            var kind => Enum.IsDefined(kind),
        };
        if (!isKnown)
            cell["tp"] = (int)MAP_TP.UNKNOWN;
    }

    void SetGridMapping(JsonTree checkPoint, int size)
    {
        var (k, x, y) = MapCells.Place(Key(checkPoint));
        foreach (var cell in MapCells.Footprint(x, y, size))
            if (MapMgr.instance.GetTileProperty(cell.X, cell.Y, "type") == EnumKingdom.TITLE_BRIDGE)
                GridMapping.TryAdd(GetMapGridKey(k, cell.X, cell.Y), Key(checkPoint));
    }

    bool IsHere(JsonTree cell)
    {
        var (k, here) = (cell.GetInt("k"), Player.GetInt("k"));
        if (k != here)
            GlobalManager.Log($"The server told of kingdom {k}, but the player has gone on to {here}.");
        return k == here;
    }

    static ulong Key(JsonTree cell) => GetMapGridKey(cell.GetInt("k"), cell.GetInt("x"), cell.GetInt("y"));

    static MAP_TP Kind(JsonTree? cell) => (MAP_TP)(cell?.GetInt("tp") ?? 0);

    static bool IsFlag(JsonTree cell) => Kind(cell) is MAP_TP.GUILD_BASE or MAP_TP.GUILD_FLAG;

    static bool ComesAndGoes(JsonTree? cell) => Kind(cell) is MAP_TP.CITY or MAP_TP.BOSS;

    static bool IsCheckPoint(JsonTree row) => row.GetInt("type") == (int)WonderType.CheckPoint;

    /// <summary>A message as a tree, without what is 0 or empty.</summary>
    static JsonTree Read(IMessage message)
    {
        var tree = new JsonTree();
        foreach (var field in message.Descriptor.Fields.InDeclarationOrder())
            if (field.Accessor.GetValue(message) is { } value and not (0 or ""))
                tree[field.Name] = value is IMessage inner ? Read(inner) : value;
        return tree;
    }
}
