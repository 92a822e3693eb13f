/*
 * Takes a lord from counted deeds to a title he wears, partly through the server and partly by
 * taps on the achievement screen. The steps build on each other: the harvest brings the mail
 * counted at the end, and the title must be won before it can be put on.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>What a lord has done often brings stars, gifts and titles.</summary>
public sealed class AchievementTests : GameTest
{
    [Fact]
    public void Deeds_reach_a_level_bring_a_gift_and_a_title_to_wear()
    {
        GoHome();
        var mails = Game.Mails.mailRedNum;
        // 31 harvests pass the first level, so the page shows the second one with 31 of 300.
        Tell<AchievementActions>(Deed.Harvest, 31);
        Tap("MORE");
        Tap("ACHIEVEMENT");
        Assert.True(Reads("Good Steward II") && Reads("31/300"));

        Tap("Title");
        Tap("title_9");
        Assert.Equal("You haven't won this title yet.", Text("right/desc"));
        Server.Console.Run("title 9");
        // Raised by hand so that the open page draws the title again after the console has granted
        // it.
        Player.FirePropertyChangeEvent("others_deeds");
        Step(1);
        Settle();
        Assert.Equal("For good; each season counts", Text("right/desc"));
        Tap("right/btn");
        Assert.Equal(("9", "Take off"), (Truth.GetString("lord.lord_title"), Text("right/btn/Label")));
        Tap("title_1");
        Assert.False(Elements.Find<Button>(Screens.GetUI("AchievementUI")!, "right/btn")!.IsEnabled,
            "A title that isn't his can't be worn.");

        Assert.Equal(mails + 1, Game.Mails.mailRedNum);
    }
}
