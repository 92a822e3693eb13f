namespace Crownmere;

/// <summary>An effect that does the same thing again and again as long as its unit lives, for the first time on its first step.</summary>
/// <param name="prop">The effect's tree.</param>
/// <param name="interval">Seconds between two pulses.</param>
/// <param name="count">How many there are. Not the effect's time ends it but the last of them.</param>
public abstract class PulseEffect(JsonTree prop, float interval, int count = int.MaxValue) : XObjectEffect(prop)
{
    float m_nextTime;

    /// <summary>The row's "count" of pulses, spread over its time. There is at least one.</summary>
    protected PulseEffect(JsonTree prop) : this(prop, prop.GetFloat("keep_time") / prop.GetInt("count"), prop.GetInt("count"))
    {
    }

    protected abstract void Pulse();

    protected virtual void OnLastPulse() => Stop();

    protected override void OnUpdate()
    {
        if (GetTime() < m_nextTime)
            return;
        if (master.IsNullOrDead())
        {
            Stop();
            return;
        }
        m_nextTime = GetTime() + interval;
        count--;
        Pulse();
        if (count > 0)
            return;
        m_nextTime = float.PositiveInfinity;
        OnLastPulse();
    }

    protected void WaitForNextPulse() => m_nextTime = GetTime() + interval;
}
