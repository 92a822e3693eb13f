using System.Runtime.InteropServices;

namespace Crownmere.Engine.Figures;

/// <summary>One corner of a mesh, as the graphics card reads it.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct MeshVertex
{
    public Vector3 At, Normal;

    /// <summary>Which way the outline grows from here.</summary>
    public Vector3 Line;

    /// <summary>The place on the figure's <see cref="SkinSheet"/>.</summary>
    public Vector2 Paint;

    /// <summary>Not colours: how open the place is (the rest are creases), shine of metal, own light.</summary>
    public byte Open, Shine, Light;

    /// <summary>The one bone that moves this corner.</summary>
    public Bone Bone;
}

/// <summary>The shape of a figure or of scenery in plain arrays. Three indices make a triangle.</summary>
public sealed record FigureMesh(MeshVertex[] Vertices, ushort[] Indices)
{
    /// <summary>Indices hold 16 bits.</summary>
    public const int MostVertices = ushort.MaxValue;

    /// <summary>How far the shape reaches around each bone that moves a part of it, while it rests.</summary>
    public (Bone Bone, Vector3 Low, Vector3 High)[] FindReach() =>
        [.. Vertices.GroupBy(static vertex => vertex.Bone, static vertex => vertex.At)
            .Select(static part => (part.Key, part.Aggregate(Vector3.Min), part.Aggregate(Vector3.Max)))];

    /// <summary>Builds a figure in about 5 ms. Detail 0.6 is for battles, 1.2 for lists, 2 for close-ups.</summary>
    public static FigureMesh Of(FigureRow row, float detail)
    {
        var mesh = new MeshMaker(detail);
        var joints = new Skeleton(row);
        if (row.Body is Body.Beast or Body.Dragon) new BeastBuilder(mesh, row, joints).Make();
        else if (row.Body == Body.Object) ObjectBuilder.Make(mesh, row);
        else new HumanBuilder(mesh, row, joints).Make();
        return mesh.Build();
    }
}
