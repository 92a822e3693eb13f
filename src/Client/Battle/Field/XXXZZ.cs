namespace Crownmere;

/// <summary>A box of cells, all ends included, and the way in which it is attacked (1 or -1 along the rows).</summary>
public readonly record struct XXXZZ(int min_x, int min_z, int max_x, int max_z, int dir_z)
{
    /// <summary>Holds no cell; grows with the first one.</summary>
    public static readonly XXXZZ Empty = new(int.MaxValue, int.MaxValue, int.MinValue, int.MinValue, 0);

    public XGridPos center => new(MiddleX, (min_z + max_z) / 2);

    /// <summary>The edge that the attacker reaches first.</summary>
    public XGridPos front => new(MiddleX, dir_z >= 1 ? min_z : max_z);

    public XGridPos rear => new(MiddleX, dir_z >= 1 ? max_z : min_z);

    int MiddleX => (min_x + max_x) / 2;

    public bool IsIn(int o_x, int o_z) => min_x <= o_x && o_x <= max_x && min_z <= o_z && o_z <= max_z;

    public bool IsValid() => min_x != int.MaxValue;
}
