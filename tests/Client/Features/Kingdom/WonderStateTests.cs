/*
 * Pins how WonderState.Of turns an id, a status and the times into a phase and the seconds shown.
 */
namespace Crownmere.Tests;

/// <summary>What screens say of a wonder's times.</summary>
public sealed class WonderStateTests : GameTest
{
    /// <summary>
    /// With isNew set, wonder 100 reads NotOpen from 594000 seconds on and Peace one second below.
    /// A time 60 seconds past is shown as 0.
    /// </summary>
    [Theory]
    [InlineData("100", 0, 594000, true, WonderState.Phase.NotOpen, 594000)]
    [InlineData("100", 0, 593999, true, WonderState.Phase.Peace, 593999)]
    [InlineData("100", 0, 900000, false, WonderState.Phase.Peace, 900000)]
    [InlineData("101", 0, 900000, true, WonderState.Phase.Peace, 900000)]
    [InlineData("101", 1, -60, false, WonderState.Phase.Contest, 0)]
    public void A_far_first_contest_is_not_counted_and_no_time_is_negative(string id, int status, int left, bool isNew,
        WonderState.Phase phase, int shown) =>
            Assert.Equal(new WonderState(phase, shown), WonderState.Of(id, status, Now + left, Now + left, 0, isNew));
}
