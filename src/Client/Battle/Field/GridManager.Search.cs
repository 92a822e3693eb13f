namespace Crownmere;

/// <remarks>Searches for cells.</remarks>
public sealed partial class GridManager
{
    /// <summary>The cell of a unit's own column from which its target is so many rows away.</summary>
    public FindGridResult FindEmptyGridToGo(GameObject go, GameObject target, int distance) => throw new NotImplementedException();

    public int FindEmptyGridNearby(GameObject go) => FindEmptyGridNearby(go, true, false);

    public int FindEmptyGridNearby(GameObject go, bool front_to_behind, bool rand) => throw new NotImplementedException();

    /// <summary>A free cell beside a cell, searched in a turn that begins before or behind the unit, or anywhere.</summary>
    public int FindEmptyGridNearby(GameObject go, int init_x, int init_z, bool front_to_behind, bool rand) =>
        throw new NotImplementedException();

    public XGridPos FindEmptyGridNearby2(GameObject go, bool front_to_behind, bool rand) => throw new NotImplementedException();

    /// <summary>The cell of the field that lies farthest ahead of a unit within some rows, or -1.</summary>
    public int GetFrontGrid(GameObject hero, int d) => throw new NotImplementedException();

    public int GetRearGrid(GameObject go, int d) => throw new NotImplementedException();

    /// <summary>The cell of the field that lies farthest from another within some rows.</summary>
    public XGridPos? GetGridByZDistance(XGridPos pos, int d, int dir_factor) => throw new NotImplementedException();

    /// <summary>The cells around a place, all ends included.</summary>
    public void GetGridAreaRange(string attackerCamp, Vector3 pos, int width, int length, int z_offset,
        out int min_x, out int max_x, out int min_z, out int max_z) => throw new NotImplementedException();

    public void GetGridAreaRange(int dir_factor, Vector3 pos, int width, int length, int z_offset,
        out int min_x, out int max_x, out int min_z, out int max_z) => throw new NotImplementedException();

    /// <summary>The centres of some cells of an area, chosen by the battle's chance.</summary>
    public List<Vector3> GetRandomPoints(Vector3 basePos, bool positive, int grid_width, int grid_length, int count) =>
        throw new NotImplementedException();
}
