namespace Crownmere.Engine;

public enum Clipping { None, Hard, Soft }

/// <summary>A layer of widgets with one depth among all panels. It may show only what lies inside its clip region.</summary>
public sealed class Panel : Box
{
    static readonly List<Panel> s_panels = [];
    static readonly List<Box> s_anchored = [];
    static readonly QuadMaker s_maker = new();
    static bool s_unsorted, s_changed = true;
    static int s_bakeryVersion;

    readonly List<Widget> m_widgets = [];
    bool m_unsorted;
    int m_depth;
    Clipping m_clipping;
    Vector4 m_baseClip = new(0, 0, 300, 200);
    Vector2 m_clipOffset, m_softness = new(4, 4);

    /// <summary>Told when the clip region moved.</summary>
    public Action<Panel>? OnClipMove { get; set; }

    public IReadOnlyList<Widget> Widgets => m_widgets;

    public int Depth
    {
        get => m_depth;
        set
        {
            if (m_depth == value) return;
            m_depth = value;
            s_unsorted = s_changed = true;
        }
    }

    public Clipping Clipping
    {
        get => m_clipping;
        set { m_clipping = value; MarkChanged(); }
    }

    /// <summary>Centre x and y, width and height, before <see cref="ClipOffset"/>.</summary>
    public Vector4 BaseClipRegion
    {
        get => m_baseClip;
        set
        {
            if (m_baseClip == value) return;
            m_baseClip = value;
            OnClipChanged();
        }
    }

    public Vector2 ClipOffset
    {
        get => m_clipOffset;
        set
        {
            if (m_clipOffset == value) return;
            m_clipOffset = value;
            OnClipChanged();
        }
    }

    public Vector2 ClipSoftness
    {
        get => m_softness;
        set { m_softness = value; MarkChanged(); }
    }

    public bool PadSoftBorders { get; set; }

    /// <summary>Centre x and y, width and height of what shows, in the panel's own space. Without clipping that is the whole surface.</summary>
    public Vector4 FinalClipRegion => m_clipping == Clipping.None
        ? new(Vector2.Zero, Desktop.Size.X, Desktop.Size.Y)
        : new(m_baseClip.X + m_clipOffset.X, m_baseClip.Y + m_clipOffset.Y, m_baseClip.Z, m_baseClip.W);

    public float Width => FinalClipRegion.Z;

    public float Height => FinalClipRegion.W;

    public Vector2 ViewSize => new(FinalClipRegion.Z, FinalClipRegion.W);

    public Panel? ParentPanel => gameObject.Parent?.GetComponentInParent<Panel>();

    /// <summary>This panel's place among all, as of the last sorting.</summary>
    internal int Order { get; private set; }

    /// <summary>The first place in the drawing order that this panel uses.</summary>
    public int StartingRenderQueue { get; private set; } = 3000;

    public override (float Left, float Bottom, float Right, float Top) Sides
    {
        get
        {
            var clip = FinalClipRegion;
            return (clip.X - clip.Z / 2, clip.Y - clip.W / 2, clip.X + clip.Z / 2, clip.Y + clip.W / 2);
        }
    }

    /// <summary>The part of the screen that no notch covers; on a desktop the whole panel.</summary>
    public Vector3[] SafeCorners => LocalCorners;

    protected internal override void Awake()
    {
        foreach (var widget in gameObject.GetComponentsInChildren<Widget>())
            if (widget.Panel is not null) widget.Attach();
    }

    protected internal override void OnEnable()
    {
        s_panels.Add(this);
        s_unsorted = s_changed = true;
        foreach (var widget in gameObject.GetComponentsInChildren<Widget>()) widget.Attach();
    }

    protected internal override void OnDisable()
    {
        s_panels.Remove(this);
        s_changed = true;
    }

    /// <summary>True when the point lies inside the clip regions of this panel and all above it.</summary>
    public bool IsVisible(Vector3 world)
    {
        for (var panel = this; panel is not null; panel = panel.ParentPanel)
        {
            if (panel.m_clipping == Clipping.None) continue;
            var (left, bottom, right, top) = panel.Sides;
            var point = panel.gameObject.ToLocal(world);
            if (point.X < left || point.X > right || point.Y < bottom || point.Y > top) return false;
        }
        return true;
    }

    public override void SetRect(float x, float y, float width, float height)
    {
        BaseClipRegion = new(x + width / 2 - gameObject.LocalPosition.X - m_clipOffset.X,
            y + height / 2 - gameObject.LocalPosition.Y - m_clipOffset.Y, width, height);
    }

    /// <summary>Fills the list with all that shows now. An unchanged picture leaves the list as it is.</summary>
    public static void DrawAll(DrawList list)
    {
        if (Bakery.Current is { } bakery && bakery.Version != s_bakeryVersion)
        {
            s_bakeryVersion = bakery.Version;
            s_changed = true;
            foreach (var panel in s_panels)
                foreach (var widget in panel.m_widgets) widget.m_changed = true;
        }
        if (!s_changed) return;
        s_changed = false;
        list.Clear();
        SortPanels();
        var queue = 3000;
        foreach (var panel in s_panels) panel.Draw(list, ref queue);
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
        StableSort(s_panels, static p => p.m_depth);
        for (var i = 0; i < s_panels.Count; i++) s_panels[i].Order = i;
        return s_panels;
    }

    /// <summary>The panel's widgets from back to front.</summary>
    public List<Widget> SortWidgets()
    {
        if (m_unsorted) StableSort(m_widgets, static w => w.Depth);
        m_unsorted = false;
        return m_widgets;
    }

    internal int OrderOf(Widget widget) => SortWidgets().IndexOf(widget);

    internal static void NoteAnchored(Box box)
    {
        if (!s_anchored.Contains(box)) s_anchored.Add(box);
    }

    internal static void UpdateAllAnchors()
    {
        for (var i = s_anchored.Count - 1; i >= 0; i--)
        {
            var box = s_anchored[i];
            if (box.Destroyed || !box.IsAnchored) s_anchored.RemoveAt(i);
            else if (box.IsActive) box.UpdateAnchors();
        }
    }

    internal void Add(Widget widget)
    {
        m_widgets.Add(widget);
        NeedSort();
    }

    internal void Remove(Widget widget)
    {
        m_widgets.Remove(widget);
        MarkChanged();
    }

    internal void NeedSort()
    {
        m_unsorted = true;
        MarkChanged();
    }

    internal void MarkChanged() => s_changed = true;

    internal override void OnMoved() => MarkChanged();

    void OnClipChanged()
    {
        MarkChanged();
        OnClipMove?.Invoke(this);
    }

    void Draw(DrawList list, ref int queue)
    {
        StartingRenderQueue = queue;
        var clip = WindowClip();
        var softness = m_clipping == Clipping.Soft ? m_softness.Y : 0;
        foreach (var widget in SortWidgets())
        {
            widget.RenderQueue = queue += 2;
            if (widget.m_changed) Refill(widget);
            for (var i = 0; i < widget.m_quadCount; i++)
            {
                ref var quad = ref widget.m_quads[i];
                if (quad.Special is { } special) list.Add(special, clip);
                else if (Overlaps(quad.Vertices, clip)) list.Add(quad.Vertices, quad.Page, quad.Blend, clip, softness);
            }
        }
    }

    static void Refill(Widget widget)
    {
        widget.m_changed = false;
        widget.m_quadCount = 0;
        var alpha = widget.FinalAlpha;
        if (alpha < 0.002f) return;
        s_maker.Waiting = false;
        s_maker.Begin(widget, alpha);
        widget.Fill(s_maker);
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

    /// <summary>Keeps the order of equals; the lists are nearly sorted most of the time.</summary>
    static void StableSort<T>(List<T> list, Func<T, int> key)
    {
        for (var i = 1; i < list.Count; i++)
        {
            var item = list[i];
            var at = i;
            while (at > 0 && key(list[at - 1]) > key(item)) list[at] = list[--at];
            list[at] = item;
        }
    }
}
