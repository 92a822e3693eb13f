namespace Crownmere.Engine;

public enum ScrollMovement { Horizontal, Vertical, Free }

/// <summary>
/// Lets the finger move a panel's content behind its clip region. The object's place is the scroll state; screens may read
/// and write it. Content that was pulled too far springs back.
/// </summary>
public class ScrollView : Component, ITouched
{
    /// <summary>Design units for an arrow key, and the share of the view for a page key.</summary>
    const float KeyStep = 80, PageShare = 0.85f;

    /// <summary>Seconds after which content that grew is noticed.</summary>
    const float MeasureInterval = 0.25f;

    /// <summary>What hangs on an edge that has moved takes its place with the next frame.</summary>
    const int FramesToSettle = 2;

    const float BarWidth = 5, BarGap = 1, ShortestBar = 30;

    /// <summary>Fewer design units out of sight are a margin, not more to see.</summary>
    const float LeastHidden = 12;

    /// <summary>Share of the speed that is left after one design frame.</summary>
    const float Friction = 0.91f;
    const float SlowEnough = 0.3f;
    const float Resistance = 0.4f;

    Vector2 m_velocity;
    FingerSpeed m_finger;
    Bounds? m_bounds;
    bool m_held, m_dragged, m_moving;

    /// <summary>Nobody has moved the view since it was made or reset: what it comes to hold shows from its start.</summary>
    bool m_isAtStart = true;

    int m_framesToSettle;
    double m_measured = -1;

    public ScrollMovement Movement { get; set; } = ScrollMovement.Vertical;

    /// <summary>Where content that is smaller than the view rests.</summary>
    public Pivot ContentOrigin { get; set; } = Pivot.TopLeft;

    public float WheelFactor { get; set; } = 90;

    public Action? OnDragFinished { get; set; }

    public Action? OnMomentumMove { get; set; }

    public Action? OnStoppedMoving { get; set; }

    public Action? MoveCallBack { get; set; }

    /// <summary>Turns a page on (1) or back (-1), where wheel and keys shall not stop between two.</summary>
    public Action<int>? OnTurn { get; set; }

    /// <summary>Without this a press doesn't stop content that a spring moves.</summary>
    public bool isRecivePressedEventInScroll { get; set; } = true; // sic

    /// <summary>A widget shows how much is in sight. Without one the view draws a bar itself while it holds more than it shows.</summary>
    public bool HasOwnBar { get; set; }

    /// <summary>The player has scrolled since the view began, and stays where he reads when it shows the same anew.</summary>
    public bool IsBrowsed { get; private set; }

    /// <summary>Part of the content is out of sight.</summary>
    public bool CanScroll => IsActive && !Bounds.IsEmpty && !Fits();

    /// <summary>So much of the content is out of sight, above or below, that a bar should tell of it.</summary>
    public bool NeedsBar
    {
        get
        {
            var (_, bottom, _, top) = Inner();
            return CanMoveVertically && CanScroll && Bounds.Size.Y >= top - bottom + LeastHidden;
        }
    }

    /// <summary>The content was pulled beyond its end.</summary>
    public bool IsPulledOut => Allowed(Overshoot()).LengthSquared() > 0.1f;

    /// <summary>The present throw, in design units for each design frame.</summary>
    public Vector3 CurrentMomentum
    {
        get => new(m_velocity, 0);
        set => m_velocity = new(value.X, value.Y);
    }

    public Panel Panel => gameObject.GetComponent<Panel>()!;

    public bool CanMoveHorizontally => Movement is ScrollMovement.Horizontal or ScrollMovement.Free;

    public bool CanMoveVertically => Movement is ScrollMovement.Vertical or ScrollMovement.Free;

    /// <summary>The rectangle round all content, in the panel's space.</summary>
    public Bounds Bounds => m_bounds ??= Widget.Surround(gameObject, gameObject);

    /// <summary>How far the content must move to show from its start.</summary>
    public Vector2 WayToStart
    {
        get
        {
            if (Bounds.IsEmpty) return default;
            var (left, bottom, right, top) = Inner();
            var rest = ContentOrigin.Offset();
            return Allowed(new(Maths.Lerp(left, right, rest.X) - Maths.Lerp(Bounds.Min.X, Bounds.Max.X, rest.X),
                Maths.Lerp(bottom, top, rest.Y) - Maths.Lerp(Bounds.Min.Y, Bounds.Max.Y, rest.Y)));
        }
    }

    public void InvalidateBounds() => m_bounds = null;

    // A finger that lies on the view when it goes is heard of no more.
    protected internal override void OnDisable() => m_held = IsBrowsed = false;

    protected internal override void LateUpdate()
    {
        Settle();
        m_framesToSettle = Math.Max(0, m_framesToSettle - 1);
        if (m_held) m_finger.EndFrame();
        if (!HasOwnBar && Time.RealNow >= m_measured + MeasureInterval) Measure();
        if (m_held || m_velocity == Vector2.Zero) return;
        var frames = Time.UnscaledDelta / Time.DesignFrame;
        if (m_velocity.Length() < SlowEnough)
        {
            m_velocity = Vector2.Zero;
            RestrictWithinBounds(false);
            if (m_moving) OnStoppedMoving?.Invoke();
            m_moving = false;
            return;
        }
        InvalidateBounds();
        var over = Overshoot();
        if (Allowed(over) != Vector2.Zero) m_velocity *= MathF.Pow(0.6f, frames);
        MoveRelative(new(m_velocity * frames, 0));
        m_velocity *= MathF.Pow(Friction, frames);
        OnMomentumMove?.Invoke();
    }

    /// <summary>The player scrolls here in another way than with finger, wheel or keys.</summary>
    public void Browse() => (IsBrowsed, m_isAtStart) = (true, false);

    /// <summary>Moves the content by a distance in design units.</summary>
    public void MoveRelative(Vector3 by)
    {
        m_isAtStart = false;
        Shift(new(by.X, by.Y));
    }

    /// <summary>Puts the panel at once at a place.</summary>
    public void MoveTo(Vector3 localPosition) => MoveRelative(localPosition - gameObject.LocalPosition);

    /// <summary>What the view holds has another order or size now.</summary>
    public void OnLaidOut() => m_framesToSettle = FramesToSettle;

    /// <summary>Something else shows here from now on. It shows from its start as soon as it is there, unless somebody moves it.</summary>
    public void Begin()
    {
        Halt();
        (IsBrowsed, m_isAtStart) = (false, true);
        OnLaidOut();
    }

    /// <summary>Brings to its start what has come since the view began, if nobody has moved it.</summary>
    public void Settle()
    {
        if (m_framesToSettle == 0 || !m_isAtStart || Movement != ScrollMovement.Vertical) return;
        InvalidateBounds();
        if (WayToStart is var way && way.LengthSquared() > 0.1f) Shift(way);
    }

    /// <summary>Puts the content to its start, its own upper left corner in the view's, unless the player has scrolled it.</summary>
    /// <param name="past">So far behind the start the content shall begin.</param>
    public void ResetPosition(Vector2 past = default)
    {
        InvalidateBounds();
        if (!IsBrowsed)
        {
            Halt();
            (m_isAtStart, m_framesToSettle) = (past == default, 0);
            if (!Bounds.IsEmpty) Shift(WayToStart + past);
            m_moving = false;
        }
        if (!m_isAtStart) RestrictWithinBounds(true);
    }

    /// <summary>Moves the content up or down until a part of it is in sight, by the shortest way.</summary>
    /// <param name="bottom">In the panel's space, like the top.</param>
    public void Reveal(float bottom, float top)
    {
        var clip = Inner();
        MoveRelative(new(0, top > clip.Top ? clip.Top - top : Math.Max(0, clip.Bottom - bottom), 0));
        RestrictWithinBounds(true);
    }

    /// <summary>Brings pulled-out content back into the view, at once or by a spring. True when it had to move.</summary>
    public bool RestrictWithinBounds(bool instant)
    {
        InvalidateBounds();
        var back = Allowed(Overshoot());
        if (back.LengthSquared() < 0.1f) return false;
        if (instant) Shift(back);
        else SpringMove.Begin(gameObject, gameObject.LocalPosition + new Vector3(back, 0), 13);
        m_velocity = Vector2.Zero;
        return true;
    }

    public void Press(bool down)
    {
        if (!IsActive || down && !isRecivePressedEventInScroll && gameObject.GetComponent<SpringMove>() is { IsMoving: true }) return;
        m_held = down;
        if (down)
        {
            Halt();
            InvalidateBounds();
            m_finger = default;
            m_dragged = false;
        }
        else if (m_dragged)
        {
            if (!RestrictWithinBounds(false)) m_velocity = m_finger.Value;
            OnDragFinished?.Invoke();
        }
        else if (!Fits())
        {
            // A tap has caught the content in flight, maybe beyond its end.
            RestrictWithinBounds(false);
        }
    }

    public void Drag(Vector2 delta)
    {
        if (!IsActive || Fits()) return;
        m_dragged = true;
        Browse();
        var by = Allowed(delta);
        var over = Allowed(Overshoot());
        if (over.X * by.X < 0) by.X *= Resistance;
        if (over.Y * by.Y < 0) by.Y *= Resistance;
        MoveRelative(new(by, 0));
        m_finger.Move(by);
    }

    public void Scroll(float delta)
    {
        if (!IsActive || Fits()) return;
        if (OnTurn is not null)
        {
            // A wheel tells of many small steps, so the last page has to be there first.
            if ((SpringMove.GoalOf(gameObject) - gameObject.LocalPosition).Length() < LeastHidden) OnTurn(-Math.Sign(delta));
            return;
        }
        gameObject.GetComponent<SpringMove>()?.Stop();
        var by = CanMoveVertically ? new Vector2(0, -delta * WheelFactor) : new Vector2(delta * WheelFactor, 0);
        InvalidateBounds();
        Browse();
        m_velocity += Allowed(by) * 0.1f;
    }

    /// <summary>Moves the content as an arrow, page, Home or End key says.</summary>
    public void ScrollBy(Key key)
    {
        if (!IsActive) return;
        if (OnTurn is not null)
        {
            OnTurn(key is Key.Left or Key.Up or Key.PageUp or Key.Home ? -1 : 1);
            return;
        }
        Halt();
        InvalidateBounds();
        var view = Panel.ViewSize;
        var way = key switch
        {
            Key.Up => new(0, -KeyStep),
            Key.Down => new(0, KeyStep),
            Key.Left => new(KeyStep, 0),
            Key.Right => new(-KeyStep, 0),
            Key.PageUp => new(0, -view.Y * PageShare),
            Key.PageDown => new(0, view.Y * PageShare),
            Key.Home => new(0, -Bounds.Size.Y),
            Key.End => new(0, Bounds.Size.Y),
            _ => Vector2.Zero,
        };
        Browse();
        MoveRelative(new(Allowed(way), 0));
        RestrictWithinBounds(true);
    }

    public void OnPress(bool down) => Press(down);

    public void OnDrag(Vector2 delta) => Drag(delta);

    public void OnWheel(float delta) => Scroll(delta);

    /// <summary>The bar's place in the panel's space, in the margin beside the view; none while everything is in sight.</summary>
    internal (float Left, float Bottom, float Right, float Top)? Bar()
    {
        if (HasOwnBar || Movement != ScrollMovement.Vertical || WheelFactor == 0 || !NeedsBar) return null;
        var (_, bottom, right, top) = Inner();
        var (height, all) = (top - bottom, Bounds.Size.Y);
        var length = Math.Max(height * height / all, Math.Min(ShortestBar, height));
        var end = top - (height - length) * Math.Clamp((Bounds.Max.Y - top) / (all - height), 0, 1);
        return (right + BarGap, end - length, right + BarGap + BarWidth, end);
    }

    void Halt()
    {
        gameObject.GetComponent<SpringMove>()?.Stop();
        m_velocity = Vector2.Zero;
    }

    void Shift(Vector2 by)
    {
        gameObject.LocalPosition += new Vector3(by, 0);
        Panel.ClipOffset -= by;
        m_moving = true;
        MoveCallBack?.Invoke();
    }

    void Measure()
    {
        var before = Bounds.Size;
        m_measured = Time.RealNow;
        Panel.Scroll = this;
        InvalidateBounds();
        if (Bounds.Size != before) Panel.MarkChanged();
    }

    bool Fits()
    {
        var clip = Inner();
        return (!CanMoveHorizontally || Bounds.Size.X <= clip.Right - clip.Left + 1)
            && (!CanMoveVertically || Bounds.Size.Y <= clip.Top - clip.Bottom + 1);
    }

    Vector2 Allowed(Vector2 by) => new(CanMoveHorizontally ? by.X : 0, CanMoveVertically ? by.Y : 0);

    /// <summary>How far the content must move to cover the view again.</summary>
    Vector2 Overshoot()
    {
        if (Bounds.IsEmpty) return Vector2.Zero;
        var clip = Inner();
        var origin = ContentOrigin.Offset();
        return new(Back(Bounds.Min.X, Bounds.Max.X, clip.Left, clip.Right, origin.X),
            Back(Bounds.Min.Y, Bounds.Max.Y, clip.Bottom, clip.Top, origin.Y));

        static float Back(float min, float max, float from, float to, float rest)
        {
            if (max - min <= to - from) return Maths.Lerp(from, to, rest) - Maths.Lerp(min, max, rest);
            return min > from ? from - min : max < to ? to - max : 0;
        }
    }

    (float Left, float Bottom, float Right, float Top) Inner()
    {
        var panel = Panel;
        var clip = panel.FinalClipRegion;
        var soft = panel is { Clipping: Clipping.Soft, PadSoftBorders: true } ? panel.ClipSoftness : Vector2.Zero;
        return (clip.X - clip.Z / 2 + soft.X, clip.Y - clip.W / 2 + soft.Y, clip.X + clip.Z / 2 - soft.X, clip.Y + clip.W / 2 - soft.Y);
    }
}
