namespace Crownmere;

/// <summary>
/// Reads two fingers, or the mouse wheel, as one number for each frame: above 0 to enlarge, below 0 to shrink, 1 for all the way.
/// Gestures over other screens than the owner's don't count.
/// </summary>
sealed class PinchReader(Component owner)
{
    /// <summary>How much of the way one notch of the wheel goes.</summary>
    const float Notch = 0.2f;

    /// <summary>Share of the wheel's way that is left after a second: the wheel clicks, the picture glides.</summary>
    const float Glide = 1e-6f;

    float m_lastDistance, m_wheel;

    /// <summary>The middle of the gesture in pixels of the screen.</summary>
    public Vector2 Center { get; private set; }

    public float Read(bool withWheel)
    {
        if (Touches.Count == 2)
        {
            var fingers = Touches.All.Where(static touch => touch.IsDown).ToArray();
            return fingers.All(IsOwn) ? Pinch(fingers[0], fingers[1]) : 0;
        }
        m_lastDistance = 0;
        return withWheel ? Turn() : 0;
    }

    float Pinch(Touch a, Touch b)
    {
        var distance = Vector2.Distance(a.Window, b.Window);
        var apart = m_lastDistance == 0 ? 0 : distance - m_lastDistance;
        m_lastDistance = distance;
        Center = (a.Position + b.Position) / 2;
        return Math.Clamp(apart / ((int)UIMgr.desktopFullSize.Y / 2), -1, 1);
    }

    float Turn()
    {
        if (Touches.WheelTurn != 0 && Touches.All.FirstOrDefault(static touch => touch.Id == 0) is { } mouse && IsOwn(mouse))
        {
            m_wheel = Math.Clamp(m_wheel + Touches.WheelTurn * Notch, -1, 1);
            var (at, screen) = (mouse.Position, Desktop.Pixels);
            Center = at.X >= 0 && at.Y >= 0 && at.X <= screen.X && at.Y <= screen.Y ? at : screen / 2;
        }
        if (Math.Abs(m_wheel) < 0.001f)
            return m_wheel = 0;
        var now = m_wheel * (1 - MathF.Pow(Glide, Time.UnscaledDelta));
        m_wheel -= now;
        return now;
    }

    bool IsOwn(Touch touch) => touch.Hovered.Alive()?.GetComponentInParent<XUI>() is not { } screen
        || screen == owner.gameObject.GetComponentInParent<XUI>();
}
