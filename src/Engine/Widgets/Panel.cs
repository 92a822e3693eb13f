namespace Crownmere.Engine;

public enum Clipping { None, Hard, Soft }

/// <summary>A layer of widgets with one depth among all panels. It may show only what lies inside its clip region.</summary>
public sealed partial class Panel : Box
{
    readonly List<Widget> m_widgets = [];
    bool m_unsorted;
    int m_depth;
    Clipping m_clipping;
    Vector4 m_baseClip = new(0, 0, 300, 200);
    Vector2 m_clipOffset, m_softness = new(4, 4);

    /// <summary>Told when the clip region moved.</summary>
    public Action<Panel>? OnClipMove { get; set; }

    /// <summary>All active panels, in no order.</summary>
    public static IReadOnlyList<Panel> Shown => s_panels;

    public IReadOnlyList<Widget> Widgets => m_widgets;

    public int Depth
    {
        get => m_depth;
        set { if (Change(ref m_depth, value)) s_unsorted = s_changed = true; }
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
        set { if (Change(ref m_baseClip, value)) OnClipChanged(); }
    }

    public Vector2 ClipOffset
    {
        get => m_clipOffset;
        set { if (Change(ref m_clipOffset, value)) OnClipChanged(); }
    }

    public Vector2 ClipSoftness
    {
        get => m_softness;
        set { m_softness = value; MarkChanged(); }
    }

    /// <summary>How much finer than usual its pictures are painted, for a panel that is enlarged.</summary>
    public float Fineness
    {
        get;
        set
        {
            if (!Change(ref field, value)) return;
            foreach (var widget in m_widgets) widget.m_changed = true;
            MarkChanged();
        }
    } = 1;

    public bool PadSoftBorders { get; set; }

    /// <summary>
    /// Centre x and y, width and height of what shows, in the panel's own space. Without clipping that is the whole surface.
    /// </summary>
    public Vector4 FinalClipRegion => m_clipping == Clipping.None
        ? new(Vector2.Zero, Desktop.Size.X, Desktop.Size.Y)
        : new(m_baseClip.X + m_clipOffset.X, m_baseClip.Y + m_clipOffset.Y, m_baseClip.Z, m_baseClip.W);

    public float Width => FinalClipRegion.Z;

    public float Height => FinalClipRegion.W;

    public Vector2 ViewSize => new(FinalClipRegion.Z, FinalClipRegion.W);

    public Panel? ParentPanel => gameObject.Parent?.GetComponentInParent<Panel>();

    /// <summary>What moves the panel's content, if anything does.</summary>
    internal ScrollView? Scroll { get; set; }

    /// <summary>This panel's place among all, as of the last sorting.</summary>
    internal int Order { get; private set; }

    /// <summary>The first place in the drawing order that this panel uses.</summary>
    public int StartingRenderQueue { get; private set; } = FirstQueue;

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

    internal int OrderOf(Widget widget) => SortWidgets().IndexOf(widget);

    internal void Add(Widget widget)
    {
        m_widgets.Add(widget);
        NeedSort();
    }

    internal void Remove(Widget widget)
    {
        // Only what was taken away since the last drawing can have moved it, and that to the front of the list.
        var at = widget.m_rank >= 0 && widget.m_rank < m_widgets.Count ? m_widgets.LastIndexOf(widget, widget.m_rank) : -1;
        if (at >= 0) m_widgets.RemoveAt(at);
        else m_widgets.Remove(widget);
        MarkChanged();
    }

    internal void NeedSort()
    {
        m_unsorted = true;
        MarkChanged();
    }

    internal void MarkChanged() => m_changed = s_changed = true;

    internal override void OnMoved() => MarkChanged();

    void OnClipChanged()
    {
        MarkChanged();
        OnClipMove?.Invoke(this);
    }
}
