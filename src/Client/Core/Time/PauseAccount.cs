namespace Crownmere;

/// <summary>Adds up finished pauses, so that a clock can leave them out.</summary>
public struct PauseAccount
{
    float m_pausedAt;

    public bool Paused { get; private set; }

    /// <summary>Seconds to leave out.</summary>
    public float Kept { get; set; }

    public void Pause(float now)
    {
        if (!Paused)
            (Paused, m_pausedAt) = (true, now);
    }

    public void Resume(float now)
    {
        if (!Paused)
            return;
        Paused = false;
        Kept += now - m_pausedAt;
    }
}
