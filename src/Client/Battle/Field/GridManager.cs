namespace Crownmere;

/// <summary>What a search for a cell to walk to came to.</summary>
public enum FIND_GRID_RESULT
{
    /// <summary>The unit already stands there.</summary>
    REACH,
    NO_SPACE,
    FOUND,
}

public readonly record struct FindGridResult(FIND_GRID_RESULT result, int grid_id)
{
    public static readonly FindGridResult EMPTY = new(FIND_GRID_RESULT.NO_SPACE, -1);
}

/// <summary>The battlefield: which unit stands in which cell, and where there is room.</summary>
public sealed partial class GridManager : GridManagerBase
{
    /// <summary>The property in which a unit keeps the cell where it stands.</summary>
    const string GridProperty = "grid_id";

    readonly Dictionary<int, GridInfo> m_grids = [];
    readonly Queue<GridInfo> m_freeGrids = new();

    public static GridManager instance { get; private set; } = null!;

    protected override void Awake() => instance = this;

    /// <summary>Begins anew on the scene that has just loaded. A scene without a spawn point has no battlefield.</summary>
    public void Reset()
    {
        if (World.Find("/HeroSpawnPoint") is { } sp)
            Reset(sp);
    }

    public void Reset(GameObject sp)
    {
        foreach (var info in m_grids.Values)
        {
            info.Reset();
            m_freeGrids.Enqueue(info);
        }
        m_grids.Clear();
        SetRefObject(sp);
    }

    /// <summary>What is known about a cell; null as long as nobody has touched it.</summary>
    public GridInfo? GetGridInfo(int grid_id) => m_grids.GetValueOrDefault(grid_id);

    public GridInfo? GetGridInfo(int x, int z) => GetGridInfo(ComposeGridID(x, z));

    /// <summary>Says that a unit is on its way into a cell, and leaving the one where it stands.</summary>
    public void SetWantGo(GameObject go, int grid_id)
    {
        GetOrAdd(grid_id).SetMovingInMaster(go);
        StandingOf(go)?.SetStandingMasterLeaving(go);
    }

    public void ClearWantGo(GameObject go, int grid_id) => GetGridInfo(grid_id)?.ClearMovingInMaster(go);

    /// <summary>Says that a unit stands in the cell under it and no longer in its last one.</summary>
    public void SetStandPos(GameObject go)
    {
        var grid_id = GetGridID(go);
        if (grid_id != GetStandID(go))
            ClearStandPos(go);
        GetOrAdd(grid_id).SetStandMaster(go);
        go.GetPropController().SetInt(GridProperty, grid_id, false);
    }

    public void ClearStandPos(GameObject go)
    {
        if (StandingOf(go) is not { } info)
            return;
        info.ClearStandMaster(go);
        go.GetPropController().SetInt(GridProperty, -1, false);
    }

    /// <summary>Whether a unit may enter a cell: it lies on the field, and nobody else stands there or is coming.</summary>
    public bool IsGridCanComeIn(GameObject go, int gridID) => GetGridInfo(gridID)?.CanComeIn(go) != false && IsGridNavigable(gridID);

    public bool IsGridCanComeIn(GameObject go, int x, int z) => IsGridCanComeIn(go, ComposeGridID(x, z));

    /// <summary>The unit in a cell, or else the one that is coming.</summary>
    public GameObject? GetGridHero(XGridPos p) => GetGridInfo(p.x, p.z) is { } info ? info.standing_master ?? info.moving_in_master : null;

    static int GetStandID(GameObject go) => go.GetPropController().GetInt(GridProperty, -1);

    GridInfo? StandingOf(GameObject go) => GetGridInfo(GetStandID(go));

    GridInfo GetOrAdd(int grid_id)
    {
        if (GetGridInfo(grid_id) is { } known)
            return known;
        return m_grids[grid_id] = m_freeGrids.TryDequeue(out var free) ? free : new GridInfo();
    }
}
