/*
 * Collects the corners and triangles of a mesh and finishes them. Cover turns a grid of points
 * into skin, Close puts lids on lofts and GrowBorder steers the outline of sheets; they append
 * through Add and Triangle to two growing lists. Seal bakes what is new since the last call. Build
 * seals the rest, works out the outline directions and copies the lists into a FigureMesh.
 */
using System.Runtime.InteropServices;

namespace Crownmere.Engine.Figures;

partial class MeshMaker
{
    readonly List<MeshVertex> m_vertices = new(4096);
    readonly List<ushort> m_indices = new(12288);
    int m_sealedVertices, m_sealedIndices;

    /// <summary>Bakes the creases of everything made since the last call.</summary>
    public void Seal()
    {
        // The spans look straight into the lists, so Bake writes into the stored corners and
        // nothing may be added meanwhile. Indices count from the start of the whole mesh, hence
        // the offset.
        Occlusion.Bake(CollectionsMarshal.AsSpan(m_vertices)[m_sealedVertices..],
            CollectionsMarshal.AsSpan(m_indices)[m_sealedIndices..], m_sealedVertices);
        (m_sealedVertices, m_sealedIndices) = (m_vertices.Count, m_indices.Count);
    }

    public FigureMesh Build()
    {
        Seal();
        // Outlines grow along the mean normal of all corners at one place: no gaps at hard edges.
        var mean = new Dictionary<(int, int, int), Vector3>(m_vertices.Count);
        static (int, int, int) Key(Vector3 at) =>
            ((int)MathF.Round(at.X * 2000), (int)MathF.Round(at.Y * 2000), (int)MathF.Round(at.Z * 2000));
        var vertices = m_vertices.ToArray();
        foreach (var vertex in vertices) mean[Key(vertex.At)] = mean.GetValueOrDefault(Key(vertex.At)) + vertex.Normal;
        foreach (ref var vertex in vertices.AsSpan())
        {
            // A direction set by GrowBorder stays. The small share of the corner's own normal
            // keeps opposite normals, which add up to zero, from leaving nothing to normalize.
            vertex.Line = Vector3.Normalize(vertex.Line != default ? vertex.Line : mean[Key(vertex.At)] + vertex.Normal * 0.01f);
            if (IsFace(vertex)) vertex.Open = Math.Max(vertex.Open, (byte)200);
        }
        return new(vertices, [.. m_indices]);
    }

    static bool IsFace(in MeshVertex vertex) => vertex.Paint.Y < SkinSheet.FaceEnd;

    /// <summary>Lays a skin over a grid of points; closed ones meet themselves at the side.</summary>
    void Cover(Slot slot, Vector3[] grid, Bone[] bones, int columns, bool flat, bool closed)
    {
        var rows = grid.Length / columns;
        float low = float.MaxValue, high = float.MinValue;
        foreach (var point in grid) (low, high) = (MathF.Min(low, point.Y), MathF.Max(high, point.Y));
        float Around(int i) => i % columns / (columns - 1f);

        var normals = new Vector3[grid.Length];
        for (var i = 0; i < grid.Length - columns; i++)
        {
            if (i % columns == columns - 1) continue;
            ReadOnlySpan<int> corners = [i, i + columns, i + columns + 1, i + 1];
            // The cross product of the diagonals holds even where one edge has shrunk to a point.
            // Its length grows with the area, so large cells weigh more in the shared normals.
            var normal = Vector3.Cross(grid[corners[2]] - grid[i], grid[corners[3]] - grid[corners[1]]);
            if (normal.LengthSquared() < 1e-14f) normal = default;
            if (flat)
            {
                var first = m_vertices.Count;
                foreach (var corner in corners) Add(slot, grid[corner], normal, bones[corner], low, high, Around(i));
                Quad(first, first + 1, first + 2, first + 3);
            }
            else foreach (var corner in corners) normals[corner] += normal;
        }
        if (flat) return;

        // The first and last column are one place with two corners, because their paint places
        // differ. Both get the sum of their normals, which hides the seam.
        for (var i = 0; closed && i < rows; i++) normals[i * columns] = normals[(i + 1) * columns - 1] += normals[i * columns];
        var start = m_vertices.Count;
        for (var i = 0; i < grid.Length; i++) Add(slot, grid[i], normals[i], bones[i], low, high, Around(i));
        // Cells between two rings at one place are left out. They gave no normal either, so each
        // ring keeps that of its own side, and this makes the hard edge.
        for (var i = 0; i < grid.Length - columns; i++)
            if (i % columns < columns - 1 && (grid[i] != grid[i + columns] || grid[i + 1] != grid[i + columns + 1]))
                Quad(start + i, start + i + columns, start + i + columns + 1, start + i + 1);
    }

    /// <summary>Puts a lid on the end of a loft.</summary>
    void Close(Slot slot, ReadOnlySpan<Vector3> border, Ring ring, Vector3 outward, bool first)
    {
        if (ring.Width < 0.006f && ring.Depth < 0.006f) return;
        var centre = m_vertices.Count;
        Add(slot, ring.At, outward, ring.Bone, ring.Y - 0.1f, ring.Y + 0.1f, 0);
        foreach (var point in border) Add(slot, point, outward, ring.Bone, ring.Y - 0.1f, ring.Y + 0.1f, 0);
        for (var i = 1; i < border.Length; i++) Triangle(centre, centre + (first ? i : i + 1), centre + (first ? i + 1 : i));
    }

    /// <summary>Only the border of a sheet grows an outline, away from the middle.</summary>
    void GrowBorder(int first, int rows, int columns)
    {
        var sheet = CollectionsMarshal.AsSpan(m_vertices)[first..];
        for (var i = 0; i < sheet.Length; i++)
        {
            // The nearest point that is not on the border: in 4 rows of 5, point 0 looks at point
            // 6. Clamp throws unless there are at least 3 rows and 3 columns.
            int inside = Math.Clamp(i / columns, 1, rows - 2) * columns + Math.Clamp(i % columns, 1, columns - 2);
            sheet[i].Line = sheet[i].At - sheet[inside].At + sheet[i].Normal * 0.0001f;
        }
    }

    void Add(Slot slot, Vector3 at, Vector3 normal, Bone bone, float low, float high, float around)
    {
        // Taken before Ramp replaces the range: the face spans the heights of its own loft, while
        // the shade may follow the shared ones.
        var down = (high - at.Y) / MathF.Max(0.001f, high - low);
        if (Ramp is { } ramp) (low, high) = ramp;
        var shade = high - low < 0.001f ? 0.5f : 0.15f + 0.7f * (at.Y - low) / (high - low);
        var place = Place * Stand;
        var (shine, light) = slot.Surface();
        m_vertices.Add(new()
        {
            At = Vector3.Transform(at, place),
            Normal = normal == default ? Vector3.UnitY : Vector3.Normalize(Vector3.TransformNormal(normal, place)),
            Paint = Face ? SkinSheet.OnFace(around, down) : SkinSheet.OnRamp(slot, shade, around),
            Shine = shine, Light = light, Bone = bone,
        });
    }

    void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    void Triangle(int a, int b, int c)
    {
        // Corners are added before their triangles, so this stops a mesh that is too large before
        // a cast could cut an index short.
        if (m_vertices.Count > FigureMesh.MostVertices)
            throw new InvalidOperationException($"A mesh holds {FigureMesh.MostVertices} corners; split this one.");
        m_indices.Add((ushort)a);
        m_indices.Add((ushort)b);
        m_indices.Add((ushort)c);
    }
}
