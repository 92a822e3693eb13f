namespace Crownmere.Server;

/// <summary>
/// The server's time in whole seconds, and its calendar. It follows this machine's clock or one that a test holds, can be set ahead, and
/// never runs backwards. When the machine's clock shows a time that can't be, it goes on from where it was, until that clock is right again.
/// </summary>
/// <param name="source">The machine's clock.</param>
/// <param name="doubtsLeaps">Somebody can say whether it was really so long ago that the world was last open, see <see cref="Leap"/>.</param>
public sealed class ServerClock(TimeProvider source, bool doubtsLeaps = false)
{
    /// <summary>Hardly anybody stays away for longer.</summary>
    const long LongestAbsence = 6 * Span.Week;

    /// <summary>Moments after this one, and what ends some months later, have no room in messages and saves.</summary>
    const long Last = int.MaxValue - 26 * Span.Week;

    /// <summary>
    /// Where a world begins whose source is beyond <see cref="Last"/>: at the start of 2026, so that the right time is still to come.
    /// </summary>
    const long First = 1_767_225_600;

    /// <summary>The world comes back from a lead like this within some nights.</summary>
    const long ShortLead = 2 * Span.Day;

    /// <summary>While the world is further ahead, no more of an absence counts. Whoever plays each day hardly feels it.</summary>
    const long LongestNight = 18 * Span.Hour;

    /// <summary>Only what was saved is known of the last moment. While a server runs, something is saved at least as often as this.</summary>
    const long LongestSilence = Span.Hour;

    /// <summary>A server that runs looks at its source more often than this.</summary>
    const long LongestPause = 10 * Span.Minute;

    readonly Lock m_lock = new();

    /// <summary>
    /// How far the world is ahead of its source, or behind it: last the present lead, and before it those that held until the source went
    /// wrong again.
    /// </summary>
    readonly List<long> m_leads = [];

    long m_held, m_latest;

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
                var there = There;
                return m_latest = there + FindLead(there);
            }
        }
    }

    /// <summary>The seconds by which this time was set ahead of its source.</summary>
    public long Skipped { get; private set; }

    /// <summary>The seconds by which it is ahead, also because its source was set back. Those are forgotten when they can be.</summary>
    public long Ahead
    {
        get
        {
            lock (m_lock)
                return Skipped + Lead;
        }
    }

    /// <summary>What it was ahead of its source before that went wrong once more: it may be right again at the next start.</summary>
    public IReadOnlyList<int> Earlier
    {
        get
        {
            lock (m_lock)
                return [.. m_leads.SkipLast(1).Where(static lead => lead > 0).Select(static lead => (int)lead)];
        }
    }

    /// <summary>
    /// The seconds by which the source has leapt ahead, when that is hard to believe. They don't pass in the world before
    /// <see cref="Believe"/>: what a wrong clock has once ended nobody brings back.
    /// </summary>
    public long Leap
    {
        get
        {
            lock (m_lock)
                return Math.Max(0, -Lead);
        }
    }

    /// <summary>No world can live at the time that the source shows, whoever believes it.</summary>
    public bool IsSourceLost
    {
        get
        {
            lock (m_lock)
                return There > Last;
        }
    }

    /// <summary>
    /// Seconds by which the world's calendar is ahead of universal time. They stay what they were when it began, so that no day is lost
    /// or comes twice when the machine's own zone changes.
    /// </summary>
    public int Zone { get; private set; }

    /// <summary>Seconds by which this machine's own calendar is ahead of universal time today.</summary>
    internal int ZoneHere => (int)source.LocalTimeZone.GetUtcOffset(source.GetUtcNow()).TotalSeconds;

    public long NextMidnight => DayOf(Now) + Span.Day;

    /// <summary>The midnight with which the next week begins.</summary>
    public long NextMonday => NextStart(Span.DaysOfWeek);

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

    /// <summary>It was really so long ago.</summary>
    public void Believe()
    {
        lock (m_lock)
        {
            if (There > Last) return;
            m_leads.Clear();
            m_latest = Math.Max(m_latest, There);
        }
    }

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

    /// <summary>
    /// Goes on where a server has stopped: as far ahead as it was, and not before its last moment. While it is ahead, not all of the time
    /// counts in which no server ran, until it is back.
    /// </summary>
    public void GoOn(long skipped, long ahead, IEnumerable<int> earlier, long latest)
    {
        lock (m_lock)
        {
            (Skipped, m_latest) = (Math.Max(Skipped, skipped), Math.Max(m_latest, latest));
            foreach (var lead in earlier)
                m_leads.Add(lead);
            if (ahead > skipped)
                m_leads.Add(ahead - skipped);
            var there = There;
            // Nobody gets further ahead without being asked; then it is the source that is behind.
            if (FindLead(there) is > 0 and <= LongestAbsence + ShortLead and var present)
            {
                var absence = Math.Max(0, there + present - m_latest - LongestSilence);
                m_leads[^1] -= present <= ShortLead ? absence / 2 : Math.Max(0, absence - LongestNight);
            }
        }
    }

    /// <summary>The source's time, and what was skipped.</summary>
    long There => source.GetUtcNow().ToUnixTimeSeconds() + Skipped;

    long Lead => m_leads.LastOrDefault();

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

    /// <summary>
    /// None if possible, then the known one that moves the world least, or else what lets it go on from its latest moment. A source that was
    /// put right may still lack some seconds: then an old lead would throw the world far ahead.
    /// </summary>
    long FindLead(long there)
    {
        if (m_latest == 0 && there > Last) m_latest = First;
        var lacking = m_latest - there;
        if (m_latest == 0 || lacking <= 0 && there <= Last && (!doubtsLeaps || -lacking <= LongestAbsence))
        {
            m_leads.Clear();
            return 0;
        }
        var (known, least) = (-1, Math.Max(LongestPause, Math.Min(ShortLead, Math.Abs(lacking))) + 1);
        for (var i = 0; i < m_leads.Count; i++)
            if (m_leads[i] - lacking is >= 0 and var step && step < least && there + m_leads[i] <= Last)
                (known, least) = (i, step);
        if (known >= 0)
            m_leads.RemoveRange(known + 1, m_leads.Count - known - 1);
        else
            m_leads.Add(lacking);
        return Lead;
    }
}
