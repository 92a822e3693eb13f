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
    readonly Dictionary<int, GridInfo> m_grids = [];
    readonly Queue<GridInfo> m_freeGrids = new();

    public static GridManager instance { get; private set; } = null!;

    protected override void Awake() => instance = this;

    /// <summary>Begins anew on the scene that has just loaded. A scene without a spawn point has no battlefield.</summary>
    public void Reset() => throw new NotImplementedException();

    public void Reset(GameObject sp) => throw new NotImplementedException();

    /// <summary>What is known about a cell; null as long as nobody has touched it.</summary>
    public GridInfo? GetGridInfo(int grid_id) => m_grids.GetValueOrDefault(grid_id);

    public GridInfo? GetGridInfo(int x, int z) => GetGridInfo(ComposeGridID(x, z));

    /// <summary>Says that a unit is on its way into a cell.</summary>
    public void SetWantGo(GameObject go, int grid_id) => throw new NotImplementedException();

    public void ClearWantGo(GameObject go, int grid_id) => throw new NotImplementedException();

    /// <summary>Says that a unit stands in the cell under it and no longer in its last one.</summary>
    public void SetStandPos(GameObject go) => throw new NotImplementedException();

    public void ClearStandPos(GameObject go) => throw new NotImplementedException();

    /// <summary>Whether a unit may enter a cell: it lies on the field, and nobody else stands there or is coming.</summary>
    public bool IsGridCanComeIn(GameObject go, int gridID) => throw new NotImplementedException();

    public bool IsGridCanComeIn(GameObject go, int x, int z) => IsGridCanComeIn(go, ComposeGridID(x, z));

    /// <summary>The unit in a cell, or else the one that is coming.</summary>
    public GameObject? GetGridHero(XGridPos p) => throw new NotImplementedException();
}
