using Crownmere.App;

namespace Crownmere.Tests.App;

public sealed class FrameClockTests : CoreTest
{
    /// <summary>Only the calendar goes on meanwhile. It is also put right by a few seconds now and then.</summary>
    [Theory]
    [InlineData(3600, 3600)]
    [InlineData(5, 0)]
    [InlineData(-3600, 0)]
    public void What_counts_down_is_right_again_when_the_machine_has_slept(int ahead, int rested)
    {
        var calendar = new ManualClock();
        var clock = new FrameClock(calendar);
        var (frames, before) = (Time.Now, Time.ExactRealNow);
        calendar.Advance(ahead);
        Assert.InRange(clock.Take(), 0, 5);
        Assert.Equal(frames, Time.Now);
        Assert.InRange(Time.ExactRealNow - before, rested - 5, rested);
    }
}
