namespace Crownmere;

/// <summary>A box of cells, all ends included, and the way in which it is attacked (1 or -1 along the rows).</summary>
public readonly record struct XXXZZ(int min_x, int min_z, int max_x, int max_z, int dir_z)
{
    public XGridPos center => new(MiddleX, (min_z + max_z) / 2);

    /// <summary>The edge that the attacker reaches first.</summary>
    public XGridPos front => new(MiddleX, dir_z >= 1 ? min_z : max_z);

    public XGridPos rear => new(MiddleX, dir_z >= 1 ? max_z : min_z);

    int MiddleX => (min_x + max_x) / 2;

    public bool IsIn(int o_x, int o_z) => min_x <= o_x && o_x <= max_x && min_z <= o_z && o_z <= max_z;

    public bool IsValid() => min_x != int.MaxValue;

    /// <summary>The cells in which units stand; not valid when there are none.</summary>
    public static XXXZZ Around(List<GameObject> units)
    {
        var (min_x, min_z, max_x, max_z) = (int.MaxValue, int.MaxValue, int.MinValue, int.MinValue);
        foreach (var unit in units)
        {
            if (!unit.IsAlive())
                continue;
            GridManager.instance.GetGridXZ(unit, out var x, out var z);
            (min_x, max_x) = (Math.Min(min_x, x), Math.Max(max_x, x));
            (min_z, max_z) = (Math.Min(min_z, z), Math.Max(max_z, z));
        }
        return new(min_x, min_z, max_x, max_z, 0);
    }

    /// <summary>What this box has in common with another; all of it when the other isn't valid.</summary>
    public XXXZZ ClipTo(XXXZZ other) => other.IsValid()
        ? new(Math.Max(min_x, other.min_x), Math.Max(min_z, other.min_z), Math.Min(max_x, other.max_x), Math.Min(max_z, other.max_z), dir_z)
        : this;
}
