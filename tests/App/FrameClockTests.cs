/*
 * Moves the calendar and the measured seconds of a made-up machine apart, and checks that
 * FrameClock.Take adds a long sleep to Time.RealNow but not to Time.Now.
 */
using Crownmere.App;

namespace Crownmere.Tests.App;

public sealed class FrameClockTests : CoreTest
{
    /// <summary>Some machines measure on while they sleep. The calendar is also put right by a few seconds now and then.</summary>
    [Theory]
    [InlineData(3600, 0, 3600)]
    [InlineData(3600, 3600, 3600)]
    [InlineData(5, 0, 0)]
    [InlineData(-3600, 0, 0)]
    public void What_counts_down_is_right_again_when_the_machine_has_slept(int ahead, int measured, int rested)
    {
        var machine = new Machine();
        var clock = new FrameClock(machine);
        var (frames, before) = (Time.Now, Time.RealNow);
        // An hour's sleep counts once, whether or not the machine measured on: 3600 and 3600 don't
        // make 7200. Five seconds, or a step back, count as a calendar put right.
        machine.Calendar += TimeSpan.FromSeconds(ahead);
        machine.Seconds += measured;
        Assert.Equal(0, clock.Take());
        Assert.Equal((frames, rested), (Time.Now, Time.RealNow - before));
    }

    sealed class Machine : TimeProvider
    {
        public DateTimeOffset Calendar { get; set; } = DateTimeOffset.UnixEpoch;

        public long Seconds { get; set; }

        /// <summary>
        /// One tick is one second, so Seconds can serve as the timestamp.
        /// </summary>
        public override long TimestampFrequency => 1;

        public override DateTimeOffset GetUtcNow() => Calendar;

        public override long GetTimestamp() => Seconds;
    }
}
