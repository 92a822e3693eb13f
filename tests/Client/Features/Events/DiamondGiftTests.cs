/*
 * Takes the gifts that 1,500 spent diamonds have earned, then spends more and ends the event, so
 * that the gift reached meanwhile has to come by mail.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Gifts for diamonds that were spent.</summary>
public sealed class DiamondGiftTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Diamonds_that_are_spent_bring_gifts_and_those_that_were_left_come_by_mail()
    {
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_D_C/Icon");
        Assert.Equal("1,500", Text("cost"));
        var medals = Bag.GetItemCount("HERO_MEDAL");
        foreach (var _ in (int[])[1, 2, 3])
            Tap("Collect");
        Assert.Equal(medals + 20, Bag.GetItemCount("HERO_MEDAL"));
        // Asks for the fourth gift past the page, so it is the server that must refuse it.
        Do(static cb => Ask("FeedAction.getDiamondGift", JsonTree.Create("index", "4"), cb));
        Assert.Single(Refused);
        AssertInStep();
        var lord = TheLord;
        // Spending 600 more lifts the total from 1,500 to 2,100 on the page that is still open.
        Server.InTurn(() => Server.Players.Take(lord).PayDiamonds(600));
        Give("D", 1);
        Assert.Equal("2,100", Text("cost"));
        Server.Console.Run("events D_C end");
        Assert.Contains("diamond_gift_left", $"{Mails()}");
    }
}
