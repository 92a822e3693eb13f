using System.Runtime.InteropServices;
using Crownmere.Engine.Figures;

namespace Crownmere.Engine;

/// <summary>A corner of a drawn quad, in design units from the upper left corner of the window, y down.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(float x, float y, float u, float v, uint color)
{
    public float X = x, Y = y, U = u, V = v;

    /// <summary>Red in the lowest byte, then green, blue and alpha; not premultiplied.</summary>
    public uint Color = color;

    /// <summary>The smallest upright box round some corners.</summary>
    public static SKRect Around(ReadOnlySpan<Vertex> corners)
    {
        var box = new SKRect(corners[0].X, corners[0].Y, corners[0].X, corners[0].Y);
        foreach (ref readonly var corner in corners[1..])
            box = new(Math.Min(box.Left, corner.X), Math.Min(box.Top, corner.Y), Math.Max(box.Right, corner.X),
                Math.Max(box.Bottom, corner.Y));
        return box;
    }
}

/// <summary>How a batch mixes with what lies below it.</summary>
public enum Blend { Normal, Add, Grey, Bright }

/// <summary>
/// A run of quads (four vertices each: upper left, upper right, lower right, lower left) with one texture page, or one
/// thing that draws itself between the quads: a scene with figures, say.
/// </summary>
public readonly record struct Batch(int Page, Blend Blend, SKRect Clip, float Softness, int First, int Count, object? Special = null)
{
    /// <summary>
    /// Where a thing that draws itself stands among the corners: behind the next quad, and in front of the last one.
    /// </summary>
    public int Corner => First - 1;

    /// <summary>Whether quads can join it: nothing but the place differs.</summary>
    public bool Takes(int page, Blend blend, in SKRect clip, float softness) =>
        Special is null && Page == page && Blend == blend && Softness == softness && Clip == clip;

    /// <summary>Where it can show at all.</summary>
    public SKRect Place => Special is SceneView scene ? SKRect.Intersect(Clip, scene.Place) : Clip;
}

/// <summary>All that a frame shows, back to front. The window draws it and knows nothing else of the game.</summary>
public sealed class DrawList
{
    public static readonly SKRect NoClip = new(-1e6f, -1e6f, 1e6f, 1e6f);

    /// <summary>A figure of which only so much sticks out behind a page isn't worth painting, such as a claw below its frame.</summary>
    const float Sliver = 8;

    Vertex[] m_vertices = [];

    public List<Batch> Batches { get; } = [];

    /// <summary>What lies in front and hides all behind it.</summary>
    public Covers Covers { get; } = new();

    public int VertexCount { get; private set; }

    /// <summary>Changes whenever the list does, so that an unchanged frame needs no new upload.</summary>
    public int Version { get; private set; }

    public ReadOnlySpan<Vertex> Vertices => m_vertices.AsSpan(0, VertexCount);

    public void Clear()
    {
        VertexCount = 0;
        Batches.Clear();
        Covers.Clear();
        Version++;
    }

    /// <summary>Adds quads, to the last batch if it takes them.</summary>
    public void Add(ReadOnlySpan<Vertex> quads, int page, Blend blend, SKRect clip, float softness)
    {
        if (VertexCount + quads.Length > m_vertices.Length)
            Array.Resize(ref m_vertices, Math.Max(m_vertices.Length * 2, VertexCount + quads.Length));
        quads.CopyTo(m_vertices.AsSpan(VertexCount));
        var batches = CollectionsMarshal.AsSpan(Batches);
        if (batches.Length > 0 && batches[^1].Takes(page, blend, clip, softness))
            batches[^1] = batches[^1] with { Count = batches[^1].Count + quads.Length };
        else
            Batches.Add(new Batch(page, blend, clip, softness, VertexCount, quads.Length));
        VertexCount += quads.Length;
    }

    /// <summary>Adds all that another list shows.</summary>
    public void Add(DrawList part)
    {
        Covers.Add(part.Covers, VertexCount);
        foreach (ref readonly var batch in CollectionsMarshal.AsSpan(part.Batches))
        {
            if (batch.Special is null)
                Add(part.Vertices.Slice(batch.First, batch.Count), batch.Page, batch.Blend, batch.Clip, batch.Softness);
            else
                Batches.Add(batch with { First = VertexCount });
        }
    }

    public void Add(object special, SKRect clip)
    {
        var batch = new Batch(-1, Blend.Normal, clip, 0, VertexCount, 0, special);
        // Ground and sky of a scene let nothing shine through.
        if (special is SceneView { Theme: not null, Alpha: >= 1 }) Covers.Add(batch.Corner, batch.Place);
        Batches.Add(batch);
    }

    /// <summary>Whether a thing that draws itself can be seen in an area. Only then need anybody care how it looks.</summary>
    public bool Shows(in Batch batch, SKRect area)
    {
        if (batch.Special is null) return false;
        var place = batch.Place;
        return Covers.Leave(batch.Corner, SKRect.Intersect(place, area))
            && (batch.Special is not SceneView { Theme: null } || Covers.Leave(batch.Corner, place, Sliver));
    }

    /// <summary>Whether any such thing can.</summary>
    public bool ShowsSpecial(SKRect area)
    {
        foreach (ref readonly var batch in CollectionsMarshal.AsSpan(Batches))
            if (Shows(batch, area)) return true;
        return false;
    }
}
