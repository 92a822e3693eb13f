/*
 * Works out how open each corner of a batch is. Bake lays a grid of cubes around the batch, marks
 * the cells its triangles pass through, then probes from each corner along those directions in
 * Ways that lead away from the surface. Only what is passed in one call counts, so batches don't
 * darken each other.
 */
using System.Collections;

namespace Crownmere.Engine.Figures;

/// <summary>
/// Darkens creases (under the chin, behind the belt) once, while a mesh is built: the shape is filled into a coarse grid of cells,
/// and a corner with full cells before it gets less light.
/// </summary>
static class Occlusion
{
    const int Size = 96;

    static readonly Vector3[] Ways =
    [
        .. from x in (int[])[-1, 0, 1]
           from y in (int[])[-1, 0, 1]
           from z in (int[])[-1, 0, 1]
           where x != 0 || y != 0 || z != 0
           select Vector3.Normalize(new(x, y, z)),
    ];

    /// <summary>Sets <see cref="MeshVertex.Open"/>. The indices count from <paramref name="first"/>.</summary>
    public static void Bake(Span<MeshVertex> vertices, ReadOnlySpan<ushort> indices, int first)
    {
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (ref readonly var vertex in vertices) (low, high) = (Vector3.Min(low, vertex.At), Vector3.Max(high, vertex.At));
        var extent = high - low;
        // The longest side takes at most 88 of the 96 cells. The 4 left at each end hold the
        // farthest probe, 1 + 2.6 cells out.
        var cell = MathF.Max(0.045f, MathF.Max(extent.X, MathF.Max(extent.Y, extent.Z)) / (Size - 8));
        var origin = (low + high) / 2 - new Vector3(Size * cell / 2);
        int Index(Vector3 point)
        {
            var c = Vector3.Clamp((point - origin) / cell, Vector3.Zero, new(Size - 1));
            return ((int)c.X * Size + (int)c.Y) * Size + (int)c.Z;
        }

        var full = new BitArray(Size * Size * Size);
        for (var i = 0; i < indices.Length; i += 3)
        {
            var a = vertices[indices[i] - first].At;
            Vector3 b = vertices[indices[i + 1] - first].At - a, c = vertices[indices[i + 2] - first].At - a;
            // Sample points lie less than a cell apart along both edges: an edge of 0.2 with cells
            // of 0.045 gets 5 steps.
            var steps = 1 + (int)(MathF.Max(b.Length(), c.Length()) / cell);
            for (var u = 0; u <= steps; u++)
                for (var v = 0; v <= steps - u; v++)
                    full[Index(a + b * ((float)u / steps) + c * ((float)v / steps))] = true;
        }

        foreach (ref var vertex in vertices)
        {
            float open = 0, all = 0;
            // One cell out, or the corner's own surface would darken it.
            var start = vertex.At + vertex.Normal * cell;
            foreach (var way in Ways)
            {
                var weight = Vector3.Dot(way, vertex.Normal);
                if (weight < 0.3f) continue;
                all += weight;
                // A full cell close by takes the whole weight, one farther off half of it.
                if (full[Index(start + way * cell * 1.2f)]) continue;
                open += full[Index(start + way * cell * 2.6f)] ? weight * 0.5f : weight;
            }
            vertex.Open = (byte)(255 * (all == 0 ? 1 : open / all));
        }
    }
}
