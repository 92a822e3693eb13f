namespace Crownmere.App;

/// <summary>
/// Measures how long frames take. Where a machine that sleeps stops this measure, the calendar tells how long it was: then that time has gone
/// by without a frame, and all that counts down in the game is right again.
/// </summary>
sealed class FrameClock(TimeProvider time)
{
    /// <summary>Seconds by which a calendar is put right now and then.</summary>
    const double Correction = 10;

    DateTimeOffset m_date = time.GetUtcNow();

    /// <summary>When it was asked last, as <see cref="System.Diagnostics.Stopwatch"/> counts.</summary>
    public long Asked { get; private set; } = time.GetTimestamp();

    /// <summary>Seconds since this was asked last, without those for which the machine slept.</summary>
    public double Take()
    {
        var (asked, date) = (Asked, m_date);
        (Asked, m_date) = (time.GetTimestamp(), time.GetUtcNow());
        var passed = time.GetElapsedTime(asked, Asked).TotalSeconds;
        if ((m_date - date).TotalSeconds - passed is > Correction and var slept)
            Time.Rest(slept);
        return passed;
    }
}
