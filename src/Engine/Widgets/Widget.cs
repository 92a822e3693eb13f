namespace Crownmere.Engine;

/// <summary>
/// A flat thing on a panel: a rectangle with a pivot, a colour and a depth. Also serves as a plain frame that draws nothing.
/// </summary>
public class Widget : Box
{
    internal const int QueueStep = 2;

    const int Smallest = 2;

    Color m_color = Color.White;

    // The finished quads, kept until something changes.
    internal QuadRun[] m_quads = [];
    internal int m_quadCount;
    internal bool m_changed = true, m_moved;
    internal Stand m_stand;

    /// <summary>The box round all quads.</summary>
    internal SKRect m_reach;

    /// <summary>The place among the panel's widgets, as of the last drawing.</summary>
    internal int m_rank = -1;

    public Panel? Panel { get; private set; }

    public int Depth
    {
        get;
        set { if (Change(ref field, value)) Panel?.NeedSort(); }
    }

    /// <summary>Keeps the depth when depths are given out by texture.</summary>
    public bool StaticDepth { get; set; }

    public virtual int Width
    {
        get;
        set { if (Change(ref field, Math.Max(value, Smallest))) OnSized(); }
    } = 100;

    public virtual int Height
    {
        get;
        set { if (Change(ref field, Math.Max(value, Smallest))) OnSized(); }
    } = 100;

    public Pivot Pivot
    {
        get;
        set { if (Change(ref field, value)) MarkChanged(); }
    } = Pivot.Center;

    public Color Color
    {
        get => m_color;
        set
        {
            if (m_color == value) return;
            var faded = m_color.A != value.A;
            m_color = value;
            OnColorChanged();
            if (faded) OnLookChanged(gameObject);
            else MarkChanged();
        }
    }

    /// <summary>What the finished picture is multiplied by.</summary>
    protected internal virtual Color Tint => m_color;

    public override float Alpha
    {
        get => m_color.A;
        set => Color = m_color with { A = Math.Clamp(value, 0, 1) };
    }

    public bool Grey
    {
        get;
        set { if (Change(ref field, value)) MarkChanged(); }
    }

    public bool Bright
    {
        get;
        set { if (Change(ref field, value)) MarkChanged(); }
    }

    public Blend Blend
    {
        get;
        set { if (Change(ref field, value)) MarkChanged(); }
    }

    /// <summary>Decides whether a world point hits this widget; null means its rectangle.</summary>
    public Func<Vector3, bool>? HitTest { get; set; }

    /// <summary>Where this widget stood in the last drawing: higher lies further in front.</summary>
    public int RenderQueue => Panel is null || m_rank < 0 ? -1 : Panel.StartingRenderQueue + (m_rank + 1) * QueueStep;

    public bool IsVisible => IsActive && Panel is not null && FinalAlpha > 0.001f;

    public override (float Left, float Bottom, float Right, float Top) Sides
    {
        get
        {
            var width = Width;
            var height = Height;
            var offset = Pivot.Offset();
            return (-offset.X * width, -offset.Y * height, (1 - offset.X) * width, (1 - offset.Y) * height);
        }
    }

    protected internal override void OnEnable()
    {
        Attach();
        m_changed = true;
    }

    protected internal override void OnDisable()
    {
        Panel?.Remove(this);
        Panel = null;
    }

    protected internal override void OnParentChanged()
    {
        if (IsActive) Attach();
    }

    /// <summary>Draws the widget anew in the next frame.</summary>
    public void MarkChanged()
    {
        m_changed = true;
        Panel?.MarkChanged();
    }

    /// <summary>Puts the widget on the nearest panel above it.</summary>
    public void Attach()
    {
        var panel = gameObject.GetComponentInParent<Panel>();
        if (panel != Panel)
        {
            Panel?.Remove(this);
            Panel = panel;
            panel?.Add(this);
        }
        MarkChanged();
    }

    /// <summary>Takes the natural size of what it shows.</summary>
    public virtual void MakePixelPerfect() { }

    public override void SetRect(float x, float y, float width, float height)
    {
        var offset = Pivot.Offset();
        Width = (int)MathF.Round(width);
        Height = (int)MathF.Round(height);
        gameObject.LocalPosition = new(x + offset.X * width, y + offset.Y * height, gameObject.LocalPosition.Z);
    }

    /// <summary>Puts this widget and all below it further to the front or back.</summary>
    public static void ShiftDepths(GameObject at, int by)
    {
        if (by == 0) return;
        foreach (var widget in at.GetComponentsInChildren<Widget>(true)) widget.Depth += by;
    }

    /// <summary>The next free depth above all widgets below an object.</summary>
    public static int NextDepth(GameObject at) => at.GetComponentsInChildren<Widget>().Select(w => w.Depth + 1).DefaultIfEmpty(0).Max();

    /// <summary>The smallest rectangle round all active widgets at or below an object, in another object's space.</summary>
    public static Bounds Surround(GameObject relativeTo, GameObject content)
    {
        var bounds = Bounds.None;
        if (!Matrix4x4.Invert(relativeTo.Matrix, out var back)) back = default;
        Add(content);
        return bounds;

        void Add(GameObject at)
        {
            if (!at.Active) return;
            for (var i = 0; i < at.Components.Count; i++)
            {
                if (at.Components[i] is not Widget { Enabled: true } widget) continue;
                var (toRelative, (left, bottom, right, top)) = (at.Matrix * back, widget.Sides);
                bounds =
                    bounds.With(Vector3.Transform(new(left, bottom, 0), toRelative)).With(Vector3.Transform(new(left, top, 0), toRelative))
                    .With(Vector3.Transform(new(right, top, 0), toRelative)).With(Vector3.Transform(new(right, bottom, 0), toRelative));
            }
            for (var i = 0; i < at.Children.Count; i++) Add(at.Children[i]);
        }
    }

    internal override void OnMoved()
    {
        m_moved = true;
        Panel?.MarkChanged();
    }

    /// <summary>Adds this widget's quads, if it shows anything.</summary>
    protected internal virtual void Fill(QuadMaker quads) { }

    protected virtual void OnSized() => MarkChanged();

    protected virtual void OnColorChanged() { }
}
