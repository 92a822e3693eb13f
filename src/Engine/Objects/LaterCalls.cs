namespace Crownmere.Engine;

/// <summary>Calls that wait for their time, in the order in which they are due. An owner that is gone gets none.</summary>
/// <param name="clock">What the time is.</param>
sealed class LaterCalls(Func<double> clock)
{
    readonly List<(IAlive Owner, double Due, int Round, Action Action)> m_calls = [];
    int m_round;

    public void Add(IAlive owner, float seconds, Action action)
    {
        var due = clock() + seconds;
        var at = m_calls.Count;
        while (at > 0 && m_calls[at - 1].Due > due) at--;
        m_calls.Insert(at, (owner, due, m_round, action));
    }

    public void Cancel(IAlive owner)
    {
        for (var i = m_calls.Count - 1; i >= 0; i--)
            if (m_calls[i].Owner == owner) m_calls.RemoveAt(i);
    }

    /// <summary>Makes all calls that are due. What they ask for without delay waits for the next frame.</summary>
    public void Run()
    {
        m_round++;
        while (m_calls is [var (owner, due, round, action), ..] && Time.HasCome(due, clock()) && round < m_round)
        {
            m_calls.RemoveAt(0);
            if (owner.Destroyed) continue;
            try
            {
                action();
            }
            catch (Exception e)
            {
                World.Report(e);
            }
        }
    }

    public void Clear() => m_calls.Clear();
}
