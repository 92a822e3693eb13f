namespace Crownmere;

/// <summary>A label that moves on in steps, by the device's clock, until it reaches a target; a step later it calls back.</summary>
public abstract class SteppingLabel : XUIBehaviour
{
    public enum STATE { RUN, OVER, STOP }

    StdCallbackFunc? m_cb;
    float m_every;
    double m_lastStep;

    public STATE m_state { get; private set; } = STATE.STOP;

    public sealed override void SmartUpdate()
    {
        if (m_state == STATE.STOP || Time.RealNow - m_lastStep < m_every)
            return;
        if (m_state == STATE.OVER)
        {
            m_state = STATE.STOP;
            m_cb?.Invoke();
            return;
        }
        // After a pause it takes all steps that it has missed.
        do
        {
            m_lastStep += m_every;
            if (Step())
                m_state = STATE.OVER;
        }
        while (m_state == STATE.RUN && m_every > 0 && Time.RealNow - m_lastStep >= m_every);
        Show();
    }

    protected void Begin(float every, StdCallbackFunc? cb)
    {
        (m_every, m_cb, m_state, m_lastStep) = (every, cb, STATE.RUN, Time.RealNow);
        Show();
        StartSmartUpdate();
    }

    protected void End()
    {
        m_state = STATE.STOP;
        StopSmartUpdate();
    }

    /// <summary>Moves on; true at the target.</summary>
    protected abstract bool Step();

    protected abstract void Show();
}
