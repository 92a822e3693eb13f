namespace Crownmere;

public delegate void DynamicTimeSequenceCallBack(object? userdata);

/// <summary>Steps that run at given game times and may be added at any moment.</summary>
public sealed class DynamicTimeSequence : Component
{
    readonly List<TimeMark> m_sequence = [];
    double? m_pauseTime;

    /// <summary>A step that waits for its time.</summary>
    public sealed record TimeMark(double time, object? userdata, DynamicTimeSequenceCallBack? cb);

    public int count => m_sequence.Count;

    public TimeMark? this[int index] => index >= 0 && index < count ? m_sequence[index] : null;

    protected override void Update()
    {
        for (var i = count - 1; i >= 0 && m_pauseTime is null; i = Math.Min(i, count) - 1)
        {
            var mark = m_sequence[i];
            if (mark.time >= Time.Now)
                continue;
            m_sequence.RemoveAt(i);
            mark.cb?.Invoke(mark.userdata);
        }
    }

    protected override void OnDisable() => Clear();

    public void AddTimedAction(double time, object? userdata, DynamicTimeSequenceCallBack? cb) => m_sequence.Add(new(time, userdata, cb));

    public void Pause() => m_pauseTime ??= Time.Now;

    /// <summary>Goes on; every waiting step moves later by the pause.</summary>
    public void Resume()
    {
        if (m_pauseTime is not { } paused)
            return;
        for (var i = 0; i < count; i++)
            m_sequence[i] = m_sequence[i] with { time = m_sequence[i].time + Time.Now - paused };
        m_pauseTime = null;
    }

    public void Clear()
    {
        m_sequence.Clear();
        m_pauseTime = null;
    }
}
