namespace Crownmere;

/// <summary>Pushes a map about as a finger moves, and lets it glide on after a throw. The owner says how far it may go.</summary>
public sealed class MapScroll : Component
{
    /// <summary>Share of the speed that is left after one design frame.</summary>
    const float Friction = 0.91f;
    const float SlowEnough = 0.3f;

    Vector2 m_velocity;
    FingerSpeed m_finger;
    bool m_held;

    /// <summary>Brings a place back into the map's limits.</summary>
    public Func<Vector2, Vector2> Clamp { get; set; } = static place => place;

    /// <summary>Told when the map has come to rest after it was pushed.</summary>
    public Action? Stopped { get; set; }

    /// <summary>The place of the map, which is what the player has scrolled to.</summary>
    public Vector2 Offset
    {
        get => new(gameObject.LocalPosition.X, gameObject.LocalPosition.Y);
        set => gameObject.LocalPosition = new(Clamp(value), 0);
    }

    /// <summary>Whether it goes on by itself, so that <see cref="Stopped"/> is still to come.</summary>
    public bool IsGliding => m_velocity != Vector2.Zero;

    protected override void Update()
    {
        if (m_held)
        {
            m_finger.EndFrame();
            return;
        }
        if (!IsGliding)
            return;
        var (before, frames) = (Offset, Time.UnscaledDelta / Time.DesignFrame);
        Offset += m_velocity * frames;
        m_velocity = m_velocity.Length() < SlowEnough || Offset == before ? Vector2.Zero : m_velocity * MathF.Pow(Friction, frames);
        if (!IsGliding) Stopped?.Invoke();
    }

    public void Press(bool down)
    {
        m_held = down;
        m_velocity = down ? Vector2.Zero : m_finger.Value;
        m_finger = default;
        if (!down && !IsGliding) Stopped?.Invoke();
    }

    /// <summary>Follows the finger by a distance in the map's own units.</summary>
    public void Drag(Vector2 by)
    {
        Offset += by;
        m_finger.Move(by);
    }

    public void Stop()
    {
        if (!IsGliding)
            return;
        m_velocity = Vector2.Zero;
        Stopped?.Invoke();
    }
}
