namespace Crownmere.Engine;

/// <summary>The area of an object that takes touches: its widget's rectangle, or a box of its own.</summary>
public sealed class Collider : Component
{
    static readonly List<Collider> s_active = [];

    Vector2 m_size;

    public Vector2 Center { get; set; }

    /// <summary>Setting a size stops the area from following the widget.</summary>
    public Vector2 Size
    {
        get => FitWidget && gameObject.GetComponent<Widget>() is { } widget ? new(widget.Width, widget.Height) : m_size;
        set => (m_size, FitWidget) = (value, false);
    }

    public bool FitWidget { get; set; } = true;

    /// <summary>The middle of the area and half its size, in the object's own units; null while nothing gives it a size.</summary>
    public (Vector2 Middle, Vector2 Half)? Area
    {
        get
        {
            if (!FitWidget) return (Center, m_size / 2);
            if (gameObject.OwnBox is not { } box) return null;
            var (left, bottom, right, top) = box.Sides;
            return (new((left + right) / 2, (bottom + top) / 2), new((right - left) / 2, (top - bottom) / 2));
        }
    }

    protected internal override void OnEnable() => s_active.Add(this);

    protected internal override void OnDisable() => s_active.Remove(this);

    /// <summary>Whether a point of the interface lies in the area and in sight.</summary>
    public bool Hits(Vector3 world)
    {
        if (!Matrix4x4.Invert(gameObject.Matrix, out var back)) return false;
        var widget = gameObject.GetComponent<Widget>();
        if (widget is { HitTest: { } test } && !test(world)) return false;
        var point = Vector3.Transform(world, back);
        return Area is var (middle, half) && Math.Abs(point.X - middle.X) <= half.X && Math.Abs(point.Y - middle.Y) <= half.Y;
    }

    /// <summary>
    /// Makes an object tappable. Inside a scroll view it also passes drags on, or the list would not move under the finger.
    /// </summary>
    public static void Ensure(GameObject target)
    {
        if (target.GetComponent<Collider>() is null && target.OwnBox is not null) target.AddComponent<Collider>();
        if (target.GetComponent<DragArea>() is null && target.GetComponent<ScrollView>() is null
            && target.GetComponentInParent<ScrollView>() is not null) target.AddComponent<DragArea>();
    }

    /// <summary>
    /// The foremost area under a point, in the order in which things are drawn. The bare ground of a list that has no more to show leaves
    /// a tap to the button that the player sees there, such as the next step of an empty page.
    /// </summary>
    public static Collider? Pick(Vector3 world)
    {
        Panel.SortPanels();
        var best = Foremost(world, null);
        // The view and its bar may be a part of their own.
        return best?.gameObject is { Parent: { } part } list && list.GetComponent<ScrollView>() is { } view
            && (!view.CanScroll || IsBlank(list))
            ? Foremost(world, part.Parent ?? part) ?? best
            : best;
    }

    /// <summary>A list that has lost its last row may still be as high as it was.</summary>
    static bool IsBlank(GameObject list)
    {
        foreach (var child in list.Children)
            if (child.ActiveSelf && (child.GetComponent<Widget>() is Sprite or Label or PictureBox || !IsBlank(child))) return false;
        return true;
    }

    /// <param name="page">Only the buttons on it count.</param>
    static Collider? Foremost(Vector3 world, GameObject? page)
    {
        Collider? best = null;
        var bestKey = (Panel: int.MinValue, Depth: int.MinValue, Order: -1);
        foreach (var collider in s_active)
        {
            if (page is not null && !IsButtonOn(page, collider.gameObject) || !collider.Hits(world)) continue;
            // A panel's own area, such as a scroll view's, lies behind all that the panel shows.
            var own = collider.gameObject.GetComponent<Panel>();
            var widget = own is null ? collider.gameObject.GetComponent<Widget>()
                ?? collider.gameObject.GetComponentInChildren<Widget>() : null;
            var panel = own ?? widget?.Panel;
            if (panel is null || (widget ?? (Box)panel).FinalAlpha < 0.002f || !panel.IsVisible(world)) continue;
            var key = (panel.Order, widget?.Depth ?? int.MinValue, widget is null ? -1 : panel.OrderOf(widget));
            if (best is null || key.CompareTo(bestKey) > 0) (best, bestKey) = (collider, key);
        }
        return best;
    }

    static bool IsButtonOn(GameObject page, GameObject thing) =>
        thing != page && thing.GetComponent<Listener>() is { Click: not null } && thing.IsInside(page);
}
