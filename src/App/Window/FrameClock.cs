namespace Crownmere.App;

/// <summary>
/// Measures how long frames take. While a machine sleeps, some stop this measure and others don't, but the calendar tells how long it was:
/// then that time has gone by without a frame, and all that counts down in the game is right again.
/// </summary>
sealed class FrameClock(TimeProvider time)
{
    /// <summary>Seconds that no frame takes. Calendars are put right by less now and then.</summary>
    const double Longest = 10;

    DateTimeOffset m_date = time.GetUtcNow();

    /// <summary>When it was asked last, as <see cref="System.Diagnostics.Stopwatch"/> counts.</summary>
    public long Asked { get; private set; } = time.GetTimestamp();

    /// <summary>Seconds since this was asked last; none when the machine slept.</summary>
    public double Take()
    {
        var (asked, date) = (Asked, m_date);
        (Asked, m_date) = (time.GetTimestamp(), time.GetUtcNow());
        var passed = time.GetElapsedTime(asked, Asked).TotalSeconds;
        var away = Math.Max(passed, (m_date - date).TotalSeconds);
        if (away <= Longest) return passed;
        Time.Rest(away);
        return 0;
    }
}
