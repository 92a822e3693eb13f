using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>However the machine's clock went wrong twice, the world is at its time again some time after it is right.</summary>
public sealed class ClockErrorTests
{
    const int Year = 365 * Span.Day;

    static readonly long[] s_slow = [-Span.Hour, -Span.Day, -Span.Week, -30 * Span.Day, -41 * Span.Day],
        s_fast = [5, Span.Hour, Span.Day, Span.Week, 41 * Span.Day];

    ManualClock m_machine = null!;

    ServerClock m_clock = null!;

    long m_error, m_last;

    [Fact]
    public void Two_evenings_with_wrong_clocks_leave_no_world_ahead_for_good()
    {
        long[] errors = [-Span.Day, -Year, Span.Hour, Span.Day, Year];
        foreach (var first in errors)
            foreach (var second in errors)
                // Perhaps the clock is right for a day in between.
                foreach (var between in (long[])[second, 0])
                {
                    Begin();
                    foreach (var error in (long[])[first, between, second, 0, 0, 0, 0, 0, 0, 0, 0, 0])
                    {
                        Show(error, restarts: true);
                        Assert.Equal(error == Year, m_clock.Leap > 0);
                        PlayEvening(5 * Span.Day);
                    }
                    Assert.Equal((first, second, between, 0), (first, second, between, m_clock.Ahead));
                }
    }

    /// <summary>What a clock that was fast has let pass can't come back at once, but no slow one adds its own error to it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_date_that_is_wrong_for_a_moment_throws_no_world_ahead(bool restarts)
    {
        foreach (var slow in s_slow)
            foreach (var fast in s_fast)
                foreach (var errors in (long[][])[[slow, fast, 0], [fast, slow, 0], [slow, fast - Span.Minute, 0]])
                {
                    Begin();
                    foreach (var error in errors)
                        Show(error, restarts);
                    Assert.True(m_clock.Ahead <= fast + Math.Min(fast, 2 * Span.Day), $"{string.Join(", ", errors)}: {m_clock.Ahead}");

                    for (var evening = 0; evening < 300 && m_clock.Ahead > 0; evening++)
                    {
                        PlayEvening(Span.Day);
                        Show(0, restarts: true);
                    }
                    Assert.Equal((slow, fast, 0), (slow, fast, m_clock.Ahead));
                }
    }

    void Begin()
    {
        (m_error, m_last) = (0, 0);
        // After thousands of evenings one clock would come near the last moment that a world can have.
        m_machine = new();
        m_clock = new(m_machine);
        Show(0, restarts: true);
    }

    /// <summary>The clock goes wrong by so much, or is put right, and 20 seconds pass.</summary>
    void Show(long error, bool restarts)
    {
        m_machine.Advance(error - m_error);
        m_error = error;
        if (restarts)
        {
            var (ahead, earlier) = (m_clock.Ahead, m_clock.Earlier);
            m_clock = new(m_machine, doubtsLeaps: true);
            m_clock.GoOn(0, ahead, earlier, m_last);
        }
        for (var second = 0; second < 20; second++)
        {
            m_last = m_clock.Now;
            m_machine.Advance(1);
        }
    }

    /// <summary>An hour of a day. Only what seconds the world is ahead may be missing.</summary>
    void PlayEvening(int longestNight)
    {
        var first = m_last;
        for (var minute = 0; minute < 60; minute++)
        {
            m_machine.Advance(Span.Minute);
            Assert.InRange(m_clock.Now - m_last, 0, longestNight);
            m_last = m_clock.Now;
        }
        Assert.True(m_last - first >= 50 * Span.Minute);
        m_machine.Advance(23 * Span.Hour);
    }
}
