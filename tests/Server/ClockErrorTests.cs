using Crownmere.Server;

namespace Crownmere.Tests.Server;

public sealed class ClockErrorTests
{
    const int Year = 365 * Span.Day;

    /// <summary>However the machine's clock went wrong twice, the world is at its time again soon after it is right.</summary>
    [Fact]
    public void Two_errors_leave_no_world_ahead_for_good()
    {
        long[] errors = [-Span.Day, -Year, Span.Hour, Span.Day, Year];
        foreach (var first in errors)
            foreach (var second in errors)
                // Perhaps the clock is right for a day in between.
                foreach (var between in (long[])[second, 0])
                {
                    var (machine, last) = (new ManualClock(), 0L);
                    var clock = new ServerClock(machine);
                    Play(0);
                    foreach (var error in (long[])[first, between, second, 0, 0, 0, 0, 0, 0, 0, 0, 0])
                        Play(error);
                    Assert.Equal((first, second, between, 0), (first, second, between, clock.Ahead));

                    // An hour in the evening; whoever is asked about a leap knows better.
                    void Play(long error)
                    {
                        var (ahead, earlier) = (clock.Ahead, clock.Earlier);
                        machine.Advance(error);
                        clock = new(machine, doubtsLeaps: true);
                        clock.GoOn(0, ahead, earlier, last);
                        Assert.Equal(error == Year, clock.Leap > 0);
                        for (var minute = 0; minute < 60; minute++)
                        {
                            machine.Advance(Span.Minute);
                            Assert.InRange(clock.Now - last, last == 0 ? 0 : Span.Minute, last == 0 ? long.MaxValue : 5 * Span.Day);
                            last = clock.Now;
                        }
                        machine.Advance(23 * Span.Hour - error);
                    }
                }
    }
}
