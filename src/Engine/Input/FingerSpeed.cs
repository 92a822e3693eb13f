namespace Crownmere.Engine;

/// <summary>How fast a finger pushes something, in units for each design frame. One that rests before it lets go throws nothing.</summary>
public struct FingerSpeed
{
    /// <summary>Share of an earlier speed that still counts after one design frame.</summary>
    const float Memory = 0.4f;

    Vector2 m_moved;

    public Vector2 Value { get; private set; }

    public void Move(Vector2 by) => m_moved += by;

    /// <summary>Takes in what was moved during the frame that ends.</summary>
    public void EndFrame()
    {
        var frames = Time.UnscaledDelta / Time.DesignFrame;
        if (frames <= 0) return;
        Value = Vector2.Lerp(m_moved / frames, Value, MathF.Pow(Memory, frames));
        m_moved = Vector2.Zero;
    }
}
