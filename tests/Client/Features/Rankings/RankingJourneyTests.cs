/*
 * Taps through the hall of fame in one go: lords, alliances, kingdoms and the war tab. The first
 * row of a list must open the window of whoever stands there, and a list is closed before the next
 * is opened.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The hall of fame, from the button "More".</summary>
public sealed class RankingJourneyTests : GameTest
{
    /// <summary>Of the 61 lords of his kingdom, two are weaker.</summary>
    const int Place = 59;

    [Fact]
    public void A_lord_finds_himself_and_visits_those_before_him()
    {
        GrowTo(6);
        GoHome();
        Tap("MORE");
        Tap("RANKING");
        Assert.True(Reads("[LIO]The Sleeping Lion"));
        Tap("Lords by power");
        Assert.Equal(Localization.Get("clan_function_57", Place), Text("MyRankingNo"));
        Tap("rows/0/btn_click");
        Assert.True(Screens.IsUIActive("ViewLordInfoUI"));
        // The first Close shuts the lord's window, the second the ranking beneath it.
        Tap("Close");
        Tap("Close");

        Tap("Alliances by power");
        Tap("rows/0/btn_click");
        Assert.True(Screens.IsUIActive("OthersStrongestUnionUI"));
        Tap("Close");
        Tap("Close");

        Tap("Tabs/World");
        Tap("Kingdoms by power");
        Assert.Equal($"{Localization.Get("server_rank")}: 1", Text("MyRankingNo"));
        Tap("Close");
        Tap("Tabs/CrossWar");
        Tap("CrossWar_5");
        // This ranking is refused with a message, since it asks for an alliance.
        Assert.Equal("guild_NeedAlliance", Messages[^1]);
    }
}
