/*
 * Calls back scripted steps, each once, by the game clock. Steps are added first; Begin sorts them
 * and starts the clock, then Update calls those whose delay has passed. Disabling the component
 * drops them all.
 */
namespace Crownmere;

public delegate void TimeSequenceCallBack(object? userdata, int k);

/// <summary>Scripted steps of an animation or dialog, each so many seconds after the beginning.</summary>
public sealed class TimeSequence : Component
{
    readonly List<TimeMark> m_sequence = [];
    double m_startTime;
    double m_pauseTime;

    public enum STATE
    {
        IDLE,
        RUN,
        PAUSE,
        OVER,
    }

    public STATE State { get; private set; }

    sealed record TimeMark(float delay, object? userdata, TimeSequenceCallBack? cb)
    {
        public bool triggered { get; set; }
    }

    protected override void Update()
    {
        var called = false;
        for (var k = 0; State == STATE.RUN && k < m_sequence.Count; k++)
        {
            var mark = m_sequence[k];
            if (mark.triggered)
                continue;
            // Begin sorted the list, so the steps behind aren't due either; one added later waits
            // its turn at the end.
            if (Time.Now <= m_startTime + mark.delay)
                return;
            called = mark.triggered = true;
            mark.cb?.Invoke(mark.userdata, k);
        }
        // OVER comes one pass after the last call, so that callback can still add a step.
        if (State == STATE.RUN && !called)
            State = STATE.OVER;
    }

    protected override void OnDisable() => Clear();

    public void AddDelayedAction(float delay, object? userdata, TimeSequenceCallBack? cb) => m_sequence.Add(new(delay, userdata, cb));

    public void Begin()
    {
        // Equal delays may land in any order, since this sort isn't stable.
        m_sequence.Sort((a, b) => a.delay.CompareTo(b.delay));
        (State, m_startTime) = (STATE.RUN, Time.Now);
    }

    public void Pause()
    {
        if (State == STATE.RUN)
            (State, m_pauseTime) = (STATE.PAUSE, Time.Now);
    }

    public void Resume()
    {
        if (State != STATE.PAUSE)
            return;
        State = STATE.RUN;
        // Begun at 10, paused at 12, resumed at 20: the start becomes 18, and a delay of 5 still
        // has 3 seconds left.
        m_startTime += Time.Now - m_pauseTime;
    }

    public void Clear()
    {
        m_sequence.Clear();
        State = STATE.IDLE;
    }
}
