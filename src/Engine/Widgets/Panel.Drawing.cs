using System.Runtime.InteropServices;

namespace Crownmere.Engine;

/// <remarks>
/// Draws all panels into one list, from back to front. Each widget keeps its finished quads until it changes; when anything
/// has changed, the list is put together anew from them, which costs little beside making the quads.
/// </remarks>
public sealed partial class Panel
{
    const float BarAlpha = .7f;

    /// <summary>Room for a bar beside what the panel shows.</summary>
    const float BarMargin = 8;

    static readonly SpritePicture s_bar = new("white", 8, 8);
    static readonly List<Panel> s_panels = [];
    static readonly QuadMaker s_maker = new();
    static bool s_unsorted, s_changed = true;
    static int s_bakeryVersion;
    static long[] s_order = [];

    /// <summary>Fills the list with all that shows now. An unchanged picture leaves the list as it is.</summary>
    public static void DrawAll(DrawList list)
    {
        if (Bakery.Current is { } bakery && bakery.Version != s_bakeryVersion)
        {
            s_bakeryVersion = bakery.Version;
            RedrawAll();
        }
        if (!s_changed) return;
        s_changed = false;
        list.Clear();
        SortPanels();
        var queue = 3000;
        foreach (var panel in s_panels) panel.Draw(list, ref queue);
    }

    /// <summary>What this panel and those inside it show, without anything in front of them or behind.</summary>
    public DrawList DrawAlone()
    {
        var (list, queue) = (new DrawList(), StartingRenderQueue);
        foreach (var panel in SortPanels().Where(IsAround)) panel.Draw(list, ref queue);
        return list;
    }

    bool IsAround(Panel? panel)
    {
        while (panel is not null && panel != this) panel = panel.ParentPanel;
        return panel is not null;
    }

    /// <summary>Forgets what the last drawing showed, so that the next one is whole.</summary>
    public static void RedrawAll()
    {
        s_changed = true;
        foreach (var panel in s_panels)
            foreach (var widget in panel.m_widgets) widget.m_changed = true;
    }

    /// <summary>Active panels from back to front.</summary>
    public static IReadOnlyList<Panel> SortPanels()
    {
        if (!s_unsorted) return s_panels;
        s_unsorted = false;
        SortByDepth(s_panels, static p => p.m_depth);
        for (var i = 0; i < s_panels.Count; i++) s_panels[i].Order = i;
        return s_panels;
    }

    /// <summary>The panel's widgets from back to front.</summary>
    public List<Widget> SortWidgets()
    {
        if (m_unsorted) SortByDepth(m_widgets, static w => w.Depth);
        m_unsorted = false;
        return m_widgets;
    }

    void Draw(DrawList list, ref int queue)
    {
        StartingRenderQueue = queue;
        var clip = WindowClip();
        var softness = m_clipping == Clipping.Soft ? m_softness.Y : 0;
        // What doesn't move across an edge would only fade at it, such as the first letter of each line.
        if (Scroll.Alive() is { } scroll) clip.Inflate(scroll.CanMoveHorizontally ? 0 : softness, scroll.CanMoveVertically ? 0 : softness);
        foreach (var widget in SortWidgets())
        {
            widget.RenderQueue = queue += 2;
            if (widget.m_changed || widget.m_moved && !s_maker.Follow(widget)) Refill(widget);
            widget.m_moved = false;
            for (var i = 0; i < widget.m_quadCount; i++)
            {
                ref var quad = ref widget.m_quads[i];
                if (quad.Special is { } special) list.Add(special, clip);
                else if (Overlaps(quad.Vertices, clip))
                {
                    if (!quad.Cover.IsEmpty)
                        list.Covers.Add(list.VertexCount, SKRect.Intersect(quad.Cover, SKRect.Inflate(clip, -softness, -softness)));
                    list.Add(quad.Vertices, quad.Page, quad.Blend, clip, softness);
                }
            }
        }
        if (Scroll.Alive()?.Bar() is { } bar) DrawBar(list, clip, bar);
    }

    /// <summary>A bar without a widget of its own, since screens look for their elements by place too.</summary>
    void DrawBar(DrawList list, SKRect clip, (float Left, float Bottom, float Right, float Top) bar)
    {
        if (Bakery.Current?.Find(s_bar, urgent: true) is not { } white) return;
        clip.Inflate(BarMargin, 0);
        // Beside a panel that reaches to the edge of the screen is no room.
        var inside = Math.Min(0, Desktop.Size.X - Desktop.ToWindow(gameObject.ToWorld(new(bar.Right + 1, 0, 0))).X);
        var (u, v) = ((white.Left + white.Right) / 2, (white.Top + white.Bottom) / 2);
        Add(1, Palette.Ink);
        Add(0, Palette.BrassLight);

        void Add(float more, Color color)
        {
            var a = Desktop.ToWindow(gameObject.ToWorld(new(bar.Left - more, bar.Top + more, 0)));
            var b = Desktop.ToWindow(gameObject.ToWorld(new(bar.Right + more, bar.Bottom - more, 0)));
            var paint = color.Pack(FinalAlpha * BarAlpha);
            (a.X, b.X) = (a.X + inside, b.X + inside);
            list.Add([new(a.X, a.Y, u, v, paint), new(b.X, a.Y, u, v, paint), new(b.X, b.Y, u, v, paint), new(a.X, b.Y, u, v, paint)],
                white.Page, Blend.Normal, clip, 0);
        }
    }

    static void Refill(Widget widget)
    {
        widget.m_changed = false;
        widget.m_quadCount = 0;
        var alpha = widget.FinalAlpha;
        if (alpha < 0.002f) return;
        s_maker.Begin(widget, alpha);
        // One that fails must not take along all that lies in front of it.
        try { widget.Fill(s_maker); }
        catch (Exception e) { World.Report(e); }
        s_maker.End();
    }

    SKRect WindowClip()
    {
        var clip = ParentPanel?.WindowClip() ?? DrawList.NoClip;
        if (m_clipping == Clipping.None) return clip;
        var (left, bottom, right, top) = Sides;
        var a = Desktop.ToWindow(gameObject.ToWorld(new(left, top, 0)));
        var b = Desktop.ToWindow(gameObject.ToWorld(new(right, bottom, 0)));
        var own = new SKRect(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y), Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
        return SKRect.Intersect(clip, own);
    }

    static bool Overlaps(ReadOnlySpan<Vertex> quad, SKRect clip)
    {
        var (left, right, top, bottom) = (float.MaxValue, float.MinValue, float.MaxValue, float.MinValue);
        foreach (var v in quad)
        {
            left = Math.Min(left, v.X);
            right = Math.Max(right, v.X);
            top = Math.Min(top, v.Y);
            bottom = Math.Max(bottom, v.Y);
        }
        return right > clip.Left && left < clip.Right && bottom > clip.Top && top < clip.Bottom
            && right > 0 && left < Desktop.Size.X && bottom > 0 && top < Desktop.Size.Y;
    }

    /// <summary>Sorts by depth and keeps the order of equals.</summary>
    static void SortByDepth<T>(List<T> list, Func<T, int> depth)
    {
        var sorted = true;
        for (var i = 1; i < list.Count && sorted; i++) sorted = depth(list[i - 1]) <= depth(list[i]);
        if (sorted) return;
        if (s_order.Length < list.Count) s_order = new long[list.Count * 2];
        for (var i = 0; i < list.Count; i++) s_order[i] = (long)depth(list[i]) << 32 | (uint)i;
        s_order.AsSpan(0, list.Count).Sort(CollectionsMarshal.AsSpan(list));
    }
}
