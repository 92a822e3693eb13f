/*
 * Checks that the panel's lock and join button depend on the year that the player has joined for,
 * not on membership alone, and that the panel adds up what the rewards are worth.
 */
namespace Crownmere.Tests;

/// <summary>What members of the Ambermark are offered.</summary>
public sealed class MemberOfferTests : BoxTest
{
    [Theory]
    [InlineData(false, false, true, true)]
    [InlineData(true, false, true, true)]
    [InlineData(true, true, false, false)]
    public void A_year_is_locked_until_the_player_has_joined_for_it(bool isMember, bool hasYear, bool isLocked, bool mayJoin)
    {
        var panel = Show("""<box><ambermark_panel name="offer"/></box>""").GetWidget<XAmbermarkPanel>("offer");
        (panel.vip, panel.payPage) = (isMember, "http://localhost/");
        panel.yearInfo = JsonTree.Create("rewards", new List<string> { "SPDA4", "2", "EN1", "3", "RW1" });

        // Rewards alternate between an id and its count: two at 55 and three at 20 make 170. The
        // last id has no count and adds nothing.
        Assert.Equal((2 * 55) + (3 * 20), panel.SetYearItem(hasYear));
        Assert.Equal((isLocked, mayJoin), (panel.gameObject.GetElement("lock").Active, panel.gameObject.GetElement("btn").Active));
        Assert.Equal(3 * 20, panel.SetItem("EN1", 3));
    }
}
