namespace Crownmere.Engine.Figures;

/// <summary>One cross-section of a loft. Width runs left to right, Depth front to back. Square 0 is round, 1 is boxy.</summary>
readonly record struct Ring(float X, float Y, float Z, float Width, float Depth, Bone Bone, float Square = 0)
{
    public Ring(Vector3 at, float width, float depth, Bone bone, float square = 0) : this(at.X, at.Y, at.Z, width, depth, bone, square) { }

    public Vector3 At => new(X, Y, Z);
}

/// <summary>
/// Builds one mesh out of lofts, balls, limbs and sheets. Every corner hangs on exactly one bone. Detail 0.6 is for battles,
/// 1.2 for lists, 2 for close-ups.
/// </summary>
sealed partial class MeshMaker(float detail = 1)
{
    /// <summary>Turns and moves all that is made next: a horn, a weapon, a second tower.</summary>
    public Matrix4x4 Place { get; set; } = Matrix4x4.Identity;

    /// <summary>Where the whole thing stands; set between <see cref="Seal"/> calls to gather many things in one mesh.</summary>
    public Matrix4x4 Stand { get; set; } = Matrix4x4.Identity;

    /// <summary>Lofts take their colours from the painted face.</summary>
    public bool Face { get; set; }

    /// <summary>Every part gets flat facets: stone and ice.</summary>
    public bool Flat { get; set; }

    /// <summary>
    /// Between these heights parts get lighter. Unset, each has its own; beasts share one, so that their parts melt together.
    /// </summary>
    public (float Low, float High)? Ramp { get; set; }

    /// <summary>Small things are worth their triangles.</summary>
    public bool Fine => detail > 1.5f;

    /// <summary>The workhorse: a skin pulled over a row of rings. Two rings at one place make a hard edge.</summary>
    public void Loft(Slot slot, int sides, params ReadOnlySpan<Ring> rings)
    {
        sides = Math.Max(4, (int)MathF.Round(sides * detail));
        Pull(slot, sides, 0, Flat, rings);
    }

    /// <summary>A skin over a row of rings with flat facets, for blades, crystals and stone.</summary>
    public void Facets(Slot slot, int sides, params ReadOnlySpan<Ring> rings) => Pull(slot, sides, sides == 4 ? 0 : 0.5f, true, rings);

    /// <summary>An egg. Square makes it boxy: fists, toes.</summary>
    public void Ball(Slot slot, Bone bone, Vector3 at, Vector3 size, float square = 0, int sides = 12)
    {
        sides = Math.Max(5, (int)MathF.Round(sides * detail));
        var count = Math.Max(4, sides * 3 / 5);
        Span<Ring> rings = stackalloc Ring[count + 1];
        for (var i = 0; i <= count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * i / count);
            var round = MathF.Max(0.002f, Power(sin, 1 - 0.5f * square));
            rings[i] = new(at.X, at.Y - Power(cos, 1 - 0.5f * square) * size.Y, at.Z, size.X * round, size.Z * round, bone, square);
        }
        Pull(slot, sides, 0, Flat, rings);
    }

    /// <summary>A limb with round ends between two joints.</summary>
    public void Limb(Slot slot, Vector3 a, Vector3 b, float thickA, float thickB, Bone boneA, Bone boneB, int sides = 10)
    {
        var way = Vector3.Normalize(b - a);
        Ring At(Vector3 at, float thick, Bone bone) => new(at, thick, thick, bone);
        Loft(slot, sides,
            At(a - way * thickA, thickA * 0.1f, boneA), At(a - way * thickA * 0.7f, thickA * 0.7f, boneA), At(a, thickA, boneA),
            At(Vector3.Lerp(a, b, 0.5f), (thickA + thickB) * 0.5f, boneA), At(b, thickB, boneB),
            At(b + way * thickB * 0.7f, thickB * 0.7f, boneB), At(b + way * thickB, thickB * 0.1f, boneB));
    }

    /// <summary>Cloth, wings, fins: a two-sided surface over a grid of points. Down and across run from 0 to 1.</summary>
    public void Sheet(Slot slot, int rows, int columns, Func<float, float, Vector3> point, Func<float, float, Bone> bone)
    {
        foreach (var inside in (ReadOnlySpan<bool>)[false, true])
        {
            var grid = new Vector3[rows * columns];
            var bones = new Bone[rows * columns];
            for (var i = 0; i < grid.Length; i++)
            {
                float down = i / columns / (rows - 1f), across = i % columns / (columns - 1f);
                if (inside) across = 1 - across;
                (grid[i], bones[i]) = (point(down, across), bone(down, across));
            }
            var first = m_vertices.Count;
            Cover(inside ? slot.Inside() : slot, grid, bones, columns, false, false);
            GrowBorder(first, rows, columns);
        }
    }

    void Pull(Slot slot, int sides, float shift, bool flat, ReadOnlySpan<Ring> rings)
    {
        var columns = sides + 1;
        var grid = new Vector3[rings.Length * columns];
        var bones = new Bone[grid.Length];
        Vector3 front = default, last = rings[^1].At - rings[0].At;
        for (var i = 0; i < rings.Length; i++)
        {
            var ring = rings[i];
            var path = Vector3.Normalize(Step(rings, i));
            if (Vector3.Dot(path, last) < 0) path = -path;                                 // a brim folds back, the frame must not
            last = path;
            if (i == 0) front = MathF.Abs(path.Z) > 0.8f ? Vector3.UnitY : Vector3.UnitZ;
            front = Vector3.Normalize(front - path * Vector3.Dot(front, path));
            var side = Vector3.Cross(path, front);
            var power = 1 - 0.55f * ring.Square;
            for (var j = 0; j < columns; j++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * (j + shift) / sides - MathF.PI / 2);   // the seam is at the back
                grid[i * columns + j] = ring.At + side * (Power(cos, power) * ring.Width) + front * (Power(sin, power) * ring.Depth);
                bones[i * columns + j] = ring.Bone;
            }
        }
        if (detail < 0.8f && Extent(grid) < 0.08f) return;                                 // too small to be seen in a battle
        Cover(slot, grid, bones, columns, flat, true);
        Close(slot, grid.AsSpan(0, columns), rings[0], -Step(rings, 0), true);
        Close(slot, grid.AsSpan(grid.Length - columns), rings[^1], Step(rings, rings.Length - 1), false);
    }

    static float Extent(ReadOnlySpan<Vector3> grid)
    {
        Vector3 low = grid[0], high = grid[0];
        foreach (var point in grid) (low, high) = (Vector3.Min(low, point), Vector3.Max(high, point));
        return (high - low).Length();
    }

    static float Power(float value, float power) => MathF.CopySign(MathF.Pow(MathF.Abs(value), power), value);

    /// <summary>The way from the ring before to the ring after; rings at one place don't count.</summary>
    static Vector3 Step(ReadOnlySpan<Ring> rings, int i)
    {
        int a = i, b = i;
        do (a, b) = (Math.Max(a - 1, 0), Math.Min(b + 1, rings.Length - 1));
        while ((rings[b].At - rings[a].At).LengthSquared() < 1e-8f && (a > 0 || b < rings.Length - 1));
        var step = rings[b].At - rings[a].At;
        return step.LengthSquared() < 1e-8f ? Vector3.UnitY : step;
    }
}
