namespace Crownmere;

/// <remarks>Searches for cells.</remarks>
public sealed partial class GridManager
{
    /// <summary>How much farther from their enemies bosses stand, in rows.</summary>
    const int BossDistance = 3;

    /// <summary>Columns on either side of the middle in which units walk up to their enemies.</summary>
    const int WalkingColumns = 2;

    /// <summary>The cells around a cell, turning clockwise from the one ahead.</summary>
    static readonly (int X, int Z)[] s_neighbours = [(0, 1), (1, 1), (1, 0), (1, -1), (0, -1), (-1, -1), (-1, 0), (-1, 1)];

    /// <summary>
    /// The cell of a unit's own column from which its target is so many rows away; when that is taken, the next one back
    /// towards the unit.
    /// </summary>
    public FindGridResult FindEmptyGridToGo(GameObject go, GameObject target, int distance)
    {
        var column = go.GetPropController().GetInt("init_x");
        if (Math.Abs(column - m_refPosGX) > WalkingColumns)
            return FindGridResult.EMPTY;

        GetGridXZ(target, out _, out var targetZ);
        GetGridXZ(go, out var x, out var z);
        var ahead = z < targetZ ? 1 : -1;
        for (var n = GetRowsToGo(go, target, distance); n >= 0; n--)
        {
            var grid_id = ComposeGridID(column, z + n * ahead);
            if (!IsGridCanComeIn(go, grid_id))
                continue;
            var isThere = n == 0 && column == x && SqrDistanceXZ(go.Position, GetGridCenterXZ(grid_id)) < 0.01f;
            return new(isThere ? FIND_GRID_RESULT.REACH : FIND_GRID_RESULT.FOUND, grid_id);
        }
        return FindGridResult.EMPTY;
    }

    /// <summary>The rows that a unit has to walk until its target is so many rows away. Bosses keep more distance.</summary>
    public int GetRowsToGo(GameObject go, GameObject target, int distance) => Math.Max(0,
        GetGridZDistance(go.Position, target.Position) - distance - (IsBoss(target) || IsBoss(go) ? BossDistance : 0));

    public int FindEmptyGridNearby(GameObject go) => FindEmptyGridNearby(go, true, false);

    public int FindEmptyGridNearby(GameObject go, bool front_to_behind, bool rand)
    {
        GetGridXZ(go, out var x, out var z);
        return FindEmptyGridNearby(go, x, z, front_to_behind, rand);
    }

    /// <summary>A free cell beside a cell, searched in a turn that begins before or behind the unit, or anywhere.</summary>
    public int FindEmptyGridNearby(GameObject go, int init_x, int init_z, bool front_to_behind, bool rand)
    {
        var start = rand ? GlobalManager.combatRandom.GetRangedInt(0, s_neighbours.Length - 1) : 0;
        for (var i = 0; i < s_neighbours.Length; i++)
        {
            var grid_id = Neighbour(go, init_x, init_z, front_to_behind, start + i);
            if (IsGridNavigable(grid_id) && GetGridInfo(grid_id)?.HaveStandMaster(false) != true)
                return grid_id;
        }
        return ComposeGridID(init_x, init_z + 1);
    }

    /// <summary>Where a unit can step aside that has come into somebody else's cell; -1 when it has its own or there is no room.</summary>
    public int FindGridAside(GameObject go)
    {
        GetGridXZ(go, out var x, out var z);
        if (GetGridInfo(x, z)?.standing_master is not { } first || first == go || IsGridCanComeIn(go, x, z))
            return -1;
        for (var i = 0; i < s_neighbours.Length; i++)
        {
            var aside = Neighbour(go, x, z, front_to_behind: false, i);
            if (IsGridCanComeIn(go, aside))
                return aside;
        }
        return -1;
    }

    /// <summary>One of the cells around a cell, counted from before or behind the unit.</summary>
    int Neighbour(GameObject go, int x, int z, bool front_to_behind, int number)
    {
        var side = front_to_behind == GlobalManager.IsPositiveAttackDirection(go) ? 1 : -1;
        var (aside, ahead) = s_neighbours[number % s_neighbours.Length];
        return ComposeGridID(x + aside, z + ahead * side);
    }

    public XGridPos FindEmptyGridNearby2(GameObject go, bool front_to_behind, bool rand)
    {
        GetGridXZ(FindEmptyGridNearby(go, front_to_behind, rand), out var x, out var z);
        return new(x, z);
    }

    /// <summary>The cell of the field that lies farthest ahead of a unit within some rows, or -1.</summary>
    public int GetFrontGrid(GameObject hero, int d) => GetGridAhead(hero, d, GetDirZFactor(hero));

    public int GetRearGrid(GameObject go, int d) => GetGridAhead(go, d, -GetDirZFactor(go));

    /// <summary>The cell of the field that lies farthest from another within some rows.</summary>
    public XGridPos? GetGridByZDistance(XGridPos pos, int d, int dir_factor)
    {
        for (; d > 0; d--)
            if (IsGridNavigable(pos.x, pos.z + d * dir_factor))
                return pos with { z = pos.z + d * dir_factor };
        return null;
    }

    /// <summary>The cells around a place, all ends included.</summary>
    public void GetGridAreaRange(string attackerCamp, Vector3 pos, int width, int length, int z_offset,
        out int min_x, out int max_x, out int min_z, out int max_z) =>
        GetGridAreaRange(GlobalManager.GetCampAttackDirFactor(attackerCamp), pos, width, length, z_offset,
            out min_x, out max_x, out min_z, out max_z);

    public void GetGridAreaRange(int dir_factor, Vector3 pos, int width, int length, int z_offset,
        out int min_x, out int max_x, out int min_z, out int max_z)
    {
        GetGridXZ(pos, out var x, out var z);
        z += dir_factor * z_offset;
        (min_x, max_x) = (x - width / 2, x + width / 2);
        (min_z, max_z) = (z - length / 2, z + length / 2);
    }

    /// <summary>The centres of some cells of an area, chosen by the battle's chance. The area begins at the place's row.</summary>
    public List<Vector3> GetRandomPoints(Vector3 basePos, bool positive, int grid_width, int grid_length, int count)
    {
        GetGridXZ(basePos, out var x, out var z);
        x -= grid_width / 2;
        var points = new List<Vector3>(count);
        foreach (var i in XUtil.RandomSelectDefinite(grid_width * grid_length, count))
            points.Add(GetGridCenter(x + i % grid_width, z + (positive ? 1 : -1) * (i / grid_width)));
        return points;
    }

    internal static bool IsBoss(GameObject go) => go.GetPropController().GetString("monster_type") == "boss";

    int GetGridAhead(GameObject go, int d, int dir_factor)
    {
        var at = GetGridPos(go.Position);
        if (d < 0)
            return ComposeGridID(at.x, at.z);
        return GetGridByZDistance(at, d, dir_factor) is { } found ? ComposeGridID(found.x, found.z) : -1;
    }
}
