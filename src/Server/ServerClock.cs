namespace Crownmere.Server;

/// <summary>
/// The server's time in whole seconds, and its calendar. It follows this machine's clock or one that a test holds, can be set ahead, and
/// never runs backwards. When the machine's clock was set back, it goes on from where it was, until that clock has come so far again.
/// </summary>
public sealed class ServerClock(TimeProvider source)
{
    const int DaysOfWeek = 7;

    readonly Lock m_lock = new();
    long m_held, m_latest, m_bridge;

    public long Now
    {
        get
        {
            lock (m_lock)
                return m_held != 0 ? m_held : Present;
        }
    }

    /// <summary>The time outside, also while work of an earlier moment is done.</summary>
    public long Present
    {
        get
        {
            lock (m_lock)
            {
                var there = source.GetUtcNow().ToUnixTimeSeconds() + Skipped;
                m_bridge = there >= m_latest ? 0 : Math.Max(m_bridge, m_latest - there);
                return m_latest = there + m_bridge;
            }
        }
    }

    /// <summary>The seconds by which this time was set ahead of its source.</summary>
    public long Skipped { get; private set; }

    /// <summary>The seconds by which it is ahead, also because its source was set back. Those are forgotten when they can be.</summary>
    public long Ahead => Skipped + m_bridge;

    /// <summary>
    /// Seconds by which the world's calendar is ahead of universal time. They stay what they were when it began, so that no day is lost
    /// or comes twice when the machine's own zone changes.
    /// </summary>
    public int Zone { get; private set; }

    /// <summary>The same for this machine's own calendar today.</summary>
    internal int ZoneHere => (int)source.LocalTimeZone.GetUtcOffset(source.GetUtcNow()).TotalSeconds;

    public long NextMidnight => DayOf(Now) + Span.Day;

    /// <summary>The midnight with which the next week begins.</summary>
    public long NextMonday => NextStart(DaysOfWeek);

    /// <summary>The midnight with which the day of a moment began.</summary>
    public long DayOf(long time) => time - (time + Zone) % Span.Day;

    /// <summary>Counts the days, from a Thursday on.</summary>
    public long NumberOfDay(long time) => (time + Zone) / Span.Day;

    /// <summary>The midnight with which the next span of so many days begins. Those of seven begin on Mondays.</summary>
    public long NextStart(int days)
    {
        const int ThursdayToMonday = 3;
        var midnight = NextMidnight;
        return midnight + (days - (NumberOfDay(midnight) + ThursdayToMonday) % days) % days * Span.Day;
    }

    /// <summary>What calendar and clock on the wall show at a moment.</summary>
    public DateTime DateOf(long time) => DateTime.UnixEpoch.AddSeconds(time + Zone);

    public void Skip(long seconds)
    {
        lock (m_lock)
        {
            Skipped += Math.Max(0, seconds);
            m_latest += Math.Max(0, seconds);
            if (m_held != 0)
                m_held += Math.Max(0, seconds);
        }
    }

    /// <summary>Goes on where a server has stopped: as far ahead as it was, and not before its last moment.</summary>
    public void GoOn(long skipped, long ahead, long latest)
    {
        lock (m_lock)
        {
            m_bridge = Math.Max(m_bridge, ahead - skipped);
            (Skipped, m_latest) = (Math.Max(Skipped, skipped), Math.Max(m_latest, latest));
        }
    }

    /// <summary>Follows the calendar of a world.</summary>
    internal void Follow(Realm realm) => Zone = realm.Zone;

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
