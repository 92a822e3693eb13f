namespace Crownmere.Server;

/// <summary>
/// The server's time in whole seconds. It follows this machine's clock or one that a test holds, can be set ahead, and never runs
/// backwards, also when the machine's clock does.
/// </summary>
public sealed class ServerClock(Func<long>? source = null)
{
    const int Day = 24 * 60 * 60;

    readonly Func<long> m_source = source ?? (() => DateTimeOffset.UtcNow.ToUnixTimeSeconds());
    readonly Lock m_lock = new();
    long m_held, m_latest;

    public long Now
    {
        get
        {
            lock (m_lock)
            {
                if (m_held != 0)
                    return m_held;
                var now = m_source() + Ahead;
                Ahead += Math.Max(0, m_latest - now);
                return m_latest = Math.Max(m_latest, now);
            }
        }
    }

    /// <summary>The time outside, also while work of an earlier moment is done.</summary>
    public long Present
    {
        get
        {
            lock (m_lock)
                return Math.Max(m_latest, m_source() + Ahead);
        }
    }

    /// <summary>The seconds by which this time is ahead of its source.</summary>
    public long Ahead { get; private set; }

    /// <summary>Hours that this machine's time is ahead of universal time; the game's days begin with the player's own.</summary>
    public static int Zone => DateTimeOffset.Now.Offset.Hours;

    public long NextMidnight => DayOf(Now) + Day;

    /// <summary>The midnight with which the day of a moment began.</summary>
    public static long DayOf(long time) => time - (time + Zone * 60 * 60) % Day;

    public void Skip(long seconds)
    {
        lock (m_lock)
        {
            Ahead += Math.Max(0, seconds);
            m_latest += Math.Max(0, seconds);
            if (m_held != 0)
                m_held += Math.Max(0, seconds);
        }
    }

    /// <summary>Goes on where a server has stopped: as far ahead as it was, and not before its last moment.</summary>
    public void GoOn(long ahead, long latest)
    {
        lock (m_lock)
            (Ahead, m_latest) = (Math.Max(Ahead, ahead), Math.Max(m_latest, latest));
    }

    /// <summary>Runs a piece of work in which no second passes: work that ends "now" must have ended in the next line too.</summary>
    /// <param name="time">The moment for which the work is done; the present one if none is given.</param>
    public T StandStill<T>(Func<T> work, long? time = null)
    {
        var (moment, before) = (time ?? Now, m_held);
        lock (m_lock)
            m_held = moment;
        try
        {
            return work();
        }
        finally
        {
            lock (m_lock)
                m_held = before;
        }
    }
}
