using System.Runtime.CompilerServices;

namespace Crownmere.Engine;

/// <summary>One finished quad with the texture page it needs.</summary>
struct QuadRun
{
    public int Page;
    public Blend Blend;
    public object? Special;

    /// <summary>What the quad hides in the window; empty for small and clear ones.</summary>
    public SKRect Cover;
    public Corners Vertices;
}

[InlineArray(4)]
struct Corners
{
    Vertex m_first;
}

/// <summary>Where a widget stood when its quads were made.</summary>
/// <param name="Matrix">From the widget's space to the window.</param>
/// <param name="Corner">The point that was brought to a whole pixel, if any was.</param>
/// <param name="Shift">How far that moved all quads.</param>
readonly record struct Stand(Matrix4x4 Matrix, Vector2? Corner, Vector2 Shift);

/// <summary>Takes a widget's rectangles in its own space and turns them into quads of the window.</summary>
public sealed class QuadMaker
{
    /// <summary>Smaller things hide nothing worth the search.</summary>
    const float LeastCover = 100;

    Widget m_widget = null!;
    Matrix4x4 m_matrix;
    Vector2? m_shift, m_corner;
    float m_alpha;
    uint m_color;
    Blend m_blend;

    internal void Begin(Widget widget, float alpha)
    {
        m_widget = widget;
        m_matrix = widget.gameObject.Matrix * Desktop.WorldToWindow;
        m_shift = m_corner = null;
        m_alpha = alpha;
        m_color = (Sunken.Tint(widget) with { A = 1 }).Pack(alpha);
        m_blend = widget.Grey ? Blend.Grey : widget.Bright ? Blend.Bright : widget.Blend;
        widget.m_quadCount = 0;
    }

    /// <summary>The baked picture, as fine as the widget's panel wants it; until that is ready, the usual one.</summary>
    public Region? Find(Picture picture, bool urgent = false)
    {
        if (Bakery.Current is not { } bakery) return null;
        var times = m_widget.Panel?.Fineness ?? 1;
        return times > 1 && bakery.Find(new Magnified(picture, times)) is { } fine
            ? fine with { Margin = picture.Margin }
            : bakery.Find(picture, urgent);
    }

    internal void End()
    {
        m_widget.m_stand = new(m_matrix, m_corner, m_shift.GetValueOrDefault());
        var quads = m_widget.m_quads.AsSpan(0, m_widget.m_quadCount);
        if (quads.IsEmpty) return;
        m_widget.m_reach = ReachOf(quads[0]);
        foreach (ref readonly var quad in quads[1..]) m_widget.m_reach.Union(ReachOf(quad));

        static SKRect ReachOf(in QuadRun quad) => quad.Special is null ? Vertex.Around(quad.Vertices) : DrawList.NoClip;
    }

    /// <summary>Moves a widget's finished quads after it. False when it was turned or sized too, and they must be made anew.</summary>
    internal bool Follow(Widget widget)
    {
        var (before, corner, shift) = widget.m_stand;
        (m_widget, m_matrix) = (widget, widget.gameObject.Matrix * Desktop.WorldToWindow);
        if (widget.m_quadCount == 0 || m_matrix.M11 != before.M11 || m_matrix.M12 != before.M12 || m_matrix.M21 != before.M21
            || m_matrix.M22 != before.M22) return false;
        var quads = widget.m_quads.AsSpan(0, widget.m_quadCount);
        foreach (ref var quad in quads)
            if (quad.Special is not null) return false;

        widget.m_stand = new(m_matrix, corner, corner is { } point ? ToWholePixels(point) : default);
        var by = new Vector2(m_matrix.M41 - before.M41, m_matrix.M42 - before.M42) + widget.m_stand.Shift - shift;
        foreach (ref var quad in quads)
        {
            for (var i = 0; i < 4; i++)
            {
                quad.Vertices[i].X += by.X;
                quad.Vertices[i].Y += by.Y;
            }
            if (!quad.Cover.IsEmpty) quad.Cover.Offset(by.X, by.Y);
        }
        widget.m_reach.Offset(by.X, by.Y);
        return true;
    }

    /// <summary>Shows a whole baked picture in a rectangle; its margin lies outside.</summary>
    public void Add(Region region, float left, float bottom, float right, float top, float pictureWidth)
    {
        var margin = region.Margin * (pictureWidth > 0 ? (right - left) / pictureWidth : 1);
        Add(region, left - margin, bottom - margin, right + margin, top + margin, 0, 0, 1, 1);
    }

    /// <summary>Shows a part of a baked picture, from 0 to 1 on both axes, v down; margins are the caller's.</summary>
    public void Add(Region region, float left, float bottom, float right, float top, float u0, float v0, float u1, float v1)
    {
        Stand(new(left, top));
        Trim(region.Ink.Left, region.Ink.Right, ref u0, ref u1, ref left, ref right);
        Trim(region.Ink.Top, region.Ink.Bottom, ref v0, ref v1, ref top, ref bottom);
        Add(region, new Vector2(left, top), new(right, top), new(right, bottom), new(left, bottom), u0, v0, u1, v1);
    }

    public void Add(Region region, Vector2 a, Vector2 b, Vector2 c, Vector2 d, float u0, float v0, float u1, float v1, Color? tint = null)
    {
        var color = tint is { } t ? t.Pack(m_alpha) : m_color;
        Stand(a);
        float U(float u) => Maths.Lerp(region.Left, region.Right, u);
        float V(float v) => Maths.Lerp(region.Top, region.Bottom, v);
        ref var quad = ref Next();
        quad.Page = region.Page;
        quad.Blend = m_blend;
        quad.Special = null;
        quad.Vertices[0] = At(a, U(u0), V(v0), color);
        quad.Vertices[1] = At(b, U(u1), V(v0), color);
        quad.Vertices[2] = At(c, U(u1), V(v1), color);
        quad.Vertices[3] = At(d, U(u0), V(v1), color);
        quad.Cover = region.Solid.IsEmpty || color >> 24 < 255 || m_blend == Blend.Add
            ? default
            : Hidden(quad.Vertices, region.Solid, u0, v0, u1, v1);
    }

    /// <summary>The widget's first corner decides how far all of it moves to meet whole pixels.</summary>
    void Stand(Vector2 corner)
    {
        if (m_shift is null) (m_shift, m_corner) = (ToWholePixels(corner), corner);
    }

    /// <summary>Leaves out what is clear at both ends of one axis: painting it takes as long as painting a colour.</summary>
    static void Trim(float first, float last, ref float from, ref float to, ref float start, ref float end)
    {
        if (from >= to || from >= first && to <= last) return;
        var (a, b, size, whole) = (Math.Clamp(first, from, to), Math.Clamp(last, from, to), end - start, to - from);
        (start, end) = (start + (a - from) / whole * size, end - (to - b) / whole * size);
        (from, to) = (a, b);
    }

    /// <summary>The solid part of a quad that stands upright.</summary>
    static SKRect Hidden(ReadOnlySpan<Vertex> corners, SKRect solid, float u0, float v0, float u1, float v1)
    {
        var (a, c) = (corners[0], corners[2]);
        if (c.X - a.X < LeastCover || c.Y - a.Y < LeastCover || corners[1].Y != a.Y || corners[3].X != a.X || u1 <= u0 || v1 <= v0)
            return default;
        var box = new SKRect(X(solid.Left), Y(solid.Top), X(solid.Right), Y(solid.Bottom));
        return SKRect.Intersect(box, new(a.X, a.Y, c.X, c.Y));

        float X(float u) => Maths.Lerp(a.X, c.X, (u - u0) / (u1 - u0));
        float Y(float v) => Maths.Lerp(a.Y, c.Y, (v - v0) / (v1 - v0));
    }

    /// <summary>Four points of a picture that is spread over a box; the texture follows the points.</summary>
    public void AddPatch(Region region, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Vector2 corner, Vector2 size)
    {
        ref var quad = ref Next();
        quad.Page = region.Page;
        quad.Blend = m_blend;
        quad.Special = null;
        quad.Vertices[0] = Spread(a);
        quad.Vertices[1] = Spread(b);
        quad.Vertices[2] = Spread(c);
        quad.Vertices[3] = Spread(d);
        quad.Cover = default;

        Vertex Spread(Vector2 p) => At(p, Maths.Lerp(region.Left, region.Right, (p.X - corner.X) / size.X),
            Maths.Lerp(region.Bottom, region.Top, (p.Y - corner.Y) / size.Y), m_color);
    }

    /// <summary>Puts something that draws itself at this place of the order.</summary>
    public void AddSpecial(object special)
    {
        ref var quad = ref Next();
        quad.Special = special;
    }

    /// <summary>The widget's rectangle in the window, for things that draw themselves.</summary>
    public SKRect WindowBox()
    {
        var (left, bottom, right, top) = m_widget.Sides;
        var (a, b) = (Vector3.Transform(new(left, top, 0), m_matrix), Vector3.Transform(new(right, bottom, 0), m_matrix));
        return new(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y), Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
    }

    ref QuadRun Next()
    {
        if (m_widget.m_quadCount == m_widget.m_quads.Length)
            Array.Resize(ref m_widget.m_quads, Math.Max(1, m_widget.m_quads.Length * 2));
        return ref m_widget.m_quads[m_widget.m_quadCount++];
    }

    /// <summary>
    /// How far the widget must move for its painted pixels to meet the window's, or text and thin lines would blur.
    /// Sprites in motion stand between design units; these stay as they are, since they would jerk along.
    /// </summary>
    Vector2 ToWholePixels(Vector2 corner)
    {
        if (Bakery.Current is not { } bakery || MathF.Abs(m_matrix.M11 - 1) > .001f || MathF.Abs(m_matrix.M12) > .001f) return default;
        if (m_widget is not Label && !(Rests(m_matrix.M41) && Rests(m_matrix.M42))) return default;
        var place = Vector2.Transform(corner, m_matrix);
        return new Vector2(MathF.Round(place.X * bakery.Scale), MathF.Round(place.Y * bakery.Scale)) / bakery.Scale - place;

        static bool Rests(float at) => MathF.Abs(at * 2 - MathF.Round(at * 2)) < .01f;
    }

    Vertex At(Vector2 point, float u, float v, uint color)
    {
        var place = Vector2.Transform(point, m_matrix) + m_shift.GetValueOrDefault();
        return new(place.X, place.Y, u, v, color);
    }
}
