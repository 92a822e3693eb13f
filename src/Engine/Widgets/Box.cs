namespace Crownmere.Engine;

/// <summary>What widgets and panels have in common: a rectangle with opacity whose edges can be tied to other rectangles.</summary>
public abstract class Box : Component
{
    static readonly List<Box> s_anchored = [];

    float m_alpha = 1;
    bool m_follows;

    /// <summary>Own opacity; all boxes below inherit it.</summary>
    public virtual float Alpha
    {
        get => m_alpha;
        set { if (Change(ref m_alpha, Math.Clamp(value, 0, 1))) OnLookChanged(gameObject); }
    }

    public Anchor LeftAnchor { get; } = new() { Relative = 0 };

    public Anchor RightAnchor { get; } = new() { Relative = 1 };

    public Anchor BottomAnchor { get; } = new() { Relative = 0 };

    public Anchor TopAnchor { get; } = new() { Relative = 1 };

    public bool IsAnchored => LeftAnchor.Target.IsAlive() || RightAnchor.Target.IsAlive()
        || BottomAnchor.Target.IsAlive() || TopAnchor.Target.IsAlive();

    /// <summary>Opacity with that of all boxes above.</summary>
    public float FinalAlpha
    {
        get
        {
            var alpha = 1f;
            for (var at = gameObject; at is not null; at = at.Parent)
                if (at.OwnBox is { } box) alpha *= box.Alpha;
            return alpha;
        }
    }

    /// <summary>The rectangle in the object's own space: left, bottom, right, top.</summary>
    public abstract (float Left, float Bottom, float Right, float Top) Sides { get; }

    /// <summary>Lower left, upper left, upper right and lower right corner in the object's own space.</summary>
    public Vector3[] LocalCorners
    {
        get
        {
            var (left, bottom, right, top) = Sides;
            return [new(left, bottom, 0), new(left, top, 0), new(right, top, 0), new(right, bottom, 0)];
        }
    }

    public Vector3[] WorldCorners => [.. LocalCorners.Select(gameObject.ToWorld)];

    public Vector3 WorldCenter
    {
        get
        {
            var (left, bottom, right, top) = Sides;
            return gameObject.ToWorld(new((left + right) / 2, (bottom + top) / 2, 0));
        }
    }

    /// <summary>Ties all four edges to a target with the same or given distances.</summary>
    public void SetAnchor(GameObject? target, int left = 0, int bottom = 0, int right = 0, int top = 0)
    {
        LeftAnchor.Set(target, 0, left);
        BottomAnchor.Set(target, 0, bottom);
        RightAnchor.Set(target, 1, right);
        TopAnchor.Set(target, 1, top);
        UpdateAnchors();
    }

    /// <summary>Moves the tied edges to where their targets are now. From then on each frame does so.</summary>
    public void UpdateAnchors()
    {
        if (!IsAnchored || gameObject.Parent is not { } parent) return;
        if (!m_follows) s_anchored.Add(this);
        m_follows = true;
        var (left, bottom, right, top) = Sides;
        var at = gameObject.LocalPosition;
        (left, right, bottom, top) = (left + at.X, right + at.X, bottom + at.Y, top + at.Y);
        left = Edge(LeftAnchor, left, true);
        right = Edge(RightAnchor, right, true);
        bottom = Edge(BottomAnchor, bottom, false);
        top = Edge(TopAnchor, top, false);
        SetRect(MathF.Round(left), MathF.Round(bottom), MathF.Round(right - left), MathF.Round(top - bottom));

        float Edge(Anchor anchor, float old, bool across)
        {
            if (anchor.Target.Alive()?.OwnBox is not { } box) return old;
            var sides = box.Sides;
            var (from, to) = across ? (sides.Left, sides.Right) : (sides.Bottom, sides.Top);
            var place = Maths.Lerp(from, to, anchor.Relative);
            var point = across
                ? new Vector3(place, (sides.Bottom + sides.Top) / 2, 0)
                : new Vector3((sides.Left + sides.Right) / 2, place, 0);
            point = parent.ToLocal(box.gameObject.ToWorld(point));
            return (across ? point.X : point.Y) + anchor.Absolute;
        }
    }

    /// <summary>Moves the tied edges of all boxes, in the order in which they were tied: a frame goes before what hangs on it.</summary>
    internal static void UpdateAllAnchors()
    {
        var kept = 0;
        for (var i = 0; i < s_anchored.Count; i++)
        {
            var box = s_anchored[i];
            box.m_follows = !box.Destroyed && box.IsAnchored;
            if (!box.m_follows) continue;
            s_anchored[kept++] = box;
            if (box.IsActive) box.UpdateAnchors();
        }
        s_anchored.RemoveRange(kept, s_anchored.Count - kept);
    }

    /// <summary>Places and sizes the box by its lower left corner in the parent's space.</summary>
    public abstract void SetRect(float x, float y, float width, float height);

    /// <summary>The object or one above it moved.</summary>
    internal virtual void OnMoved() { }

    /// <summary>Everything drawn at or below the object must be made anew.</summary>
    internal static void OnLookChanged(GameObject at)
    {
        (at.OwnBox as Widget)?.MarkChanged();
        foreach (var child in at.Children) OnLookChanged(child);
    }
}
