using System.Runtime.InteropServices;

namespace Crownmere.Engine;

/// <remarks>
/// Draws all panels into one list, from back to front. Each widget keeps its finished quads until it changes, and each panel keeps a
/// list of what it showed last: where hundreds of things lie over a busy map, they are only copied.
/// </remarks>
public sealed partial class Panel
{
    const float BarAlpha = .7f;

    const int FirstQueue = 3000;

    /// <summary>Room for a bar beside what the panel shows.</summary>
    const float BarMargin = 8;

    static readonly SpritePicture s_bar = new("white", 8, 8);
    static readonly List<Panel> s_panels = [];
    static readonly QuadMaker s_maker = new();
    static bool s_unsorted, s_changed = true;
    static int s_bakeryVersion;
    static long[] s_order = [];

    readonly DrawList m_list = new();
    bool m_changed = true;

    /// <summary>What the list depends on beside the widgets.</summary>
    (SKRect Clip, float Softness, Vector2 Window, (float, float, float, float)? Bar) m_frame;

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
        var queue = FirstQueue;
        foreach (var panel in s_panels)
        {
            panel.StartingRenderQueue = queue;
            queue += panel.m_widgets.Count * Widget.QueueStep;
            list.Add(panel.Draw());
        }
    }

    /// <summary>What this panel and those inside it show, without anything in front of them or behind.</summary>
    public DrawList DrawAlone()
    {
        var list = new DrawList();
        foreach (var panel in SortPanels().Where(IsAround)) list.Add(panel.Draw());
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
        {
            panel.m_changed = true;
            foreach (var widget in panel.m_widgets) widget.m_changed = true;
        }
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

    /// <summary>What this panel alone shows now.</summary>
    DrawList Draw()
    {
        var clip = WindowClip();
        var softness = m_clipping == Clipping.Soft ? m_softness.Y : 0;
        // What doesn't move across an edge would only fade at it, such as the first letter of each line.
        if (Scroll.Alive() is { } scroll) clip.Inflate(scroll.CanMoveHorizontally ? 0 : softness, scroll.CanMoveVertically ? 0 : softness);
        var frame = (clip, softness, Desktop.Size, Scroll.Alive()?.Bar());
        if (!m_changed && m_frame == frame) return m_list;
        (m_frame, m_changed) = (frame, false);
        m_list.Clear();
        var view = new SKRect(Math.Max(clip.Left, 0), Math.Max(clip.Top, 0), Math.Min(clip.Right, Desktop.Size.X),
            Math.Min(clip.Bottom, Desktop.Size.Y));
        var widgets = CollectionsMarshal.AsSpan(SortWidgets());
        for (var i = 0; i < widgets.Length; i++)
        {
            var widget = widgets[i];
            if (widget.m_rank != i) widget.m_rank = i;
            if (widget.m_changed || widget.m_moved && !s_maker.Follow(widget)) Refill(widget);
            if (widget.m_moved) widget.m_moved = false;
            if (!Overlaps(widget.m_reach, view)) continue;
            foreach (ref var quad in widget.m_quads.AsSpan(0, widget.m_quadCount))
            {
                if (quad.Special is { } special)
                {
                    m_list.Add(special, clip);
                    // Nobody tells when that changes.
                    m_changed = true;
                }
                else if (widget.m_quadCount == 1 || Overlaps(Vertex.Around(quad.Vertices), view))
                {
                    if (!quad.Cover.IsEmpty)
                        m_list.Covers.Add(m_list.VertexCount, SKRect.Intersect(quad.Cover, SKRect.Inflate(clip, -softness, -softness)));
                    m_list.Add(quad.Vertices, quad.Page, quad.Blend, clip, softness);
                }
            }
        }
        if (m_frame.Bar is { } bar) DrawBar(m_list, clip, bar);
        return m_list;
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

    static bool Overlaps(in SKRect place, in SKRect view) =>
        place.Right > view.Left && place.Left < view.Right && place.Bottom > view.Top && place.Top < view.Bottom;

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
