/*
 * Checks the arithmetic of Recovery, which derives a count from a stored number and a start time,
 * against a fixed clock.
 */
namespace Crownmere.Tests.Data;

/// <summary>Counts that come back with time.</summary>
public sealed class RecoveryTests
{
    const long Now = 1_800_000_000;

    /// <summary>
    /// After 1000 s one full period of 600 has passed, so 5 becomes 6. A period of 0 gives nothing
    /// back.
    /// </summary>
    [Theory]
    [InlineData(5, 1000, 10, 600, 6)]
    [InlineData(5, 6000, 10, 600, 10)]
    [InlineData(12, 6000, 10, 600, 12)]
    [InlineData(5, 6000, 10, 0, 5)]
    public void Time_gives_back_up_to_its_limit_and_takes_nothing_that_lies_above(int stored, int seconds, int most, int period,
        int expected) =>
            Assert.Equal(expected, Recovery.Count(stored, Now - seconds, Now, most, period));

    /// <summary>
    /// 250 s are more than half a period of 300 and still give 0; later 1050 / 300 = 3.5 gives 4.
    /// </summary>
    [Theory]
    [InlineData(250, 0)]
    [InlineData(749, 2)]
    [InlineData(1050, 4)]
    [InlineData(90_000, 10)]
    public void Of_energy_half_a_point_is_enough_after_the_first(int seconds, int expected) =>
        Assert.Equal(expected, Recovery.Nearest(0, Now - seconds, Now, 10, 300));

    /// <summary>
    /// A start of 0 means that nothing was spent yet.
    /// </summary>
    [Fact]
    public void A_count_that_was_never_spent_rests() =>
        Assert.Equal((1, 3),
            (Recovery.CountOnceBegun(1, 0, Now, 3, Span.Hour), Recovery.CountOnceBegun(1, Now - 10 * Span.Hour, Now, 3, Span.Hour)));

    [Fact]
    public void Spending_in_between_loses_no_time()
    {
        // Of 1000 s, 600 have become a point, and the other 400 go on counting.
        var start = Recovery.StartAfter(4, Now - 1000, Now, 10, 600);
        Assert.Equal((400, 200), (Now - start, Recovery.ToNext(start, Now, 600)));
    }
}
