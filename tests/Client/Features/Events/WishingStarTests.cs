/*
 * Opens a chest for wishes, spends them on the board until none can be made, and ends the event to
 * see what is left come by mail.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class WishingStarTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Splinters_open_chests_with_wishes_and_wishes_take_prizes_off_the_board()
    {
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_STAR/Icon");
        Server.Console.Run("pack 101");
        Step(4);
        Assert.Equal(("180", "25"), (Text("starNum"), Text("flowerNum")));
        Tap("BoxList/0/btnReward");
        Step(2);
        // The chest brings two wishes, 25 to 27, and the first wish then takes one away.
        Assert.Equal("27", Text("flowerNum"));
        Tap("WishBtn");
        Step(8);
        Assert.Equal("26", Text("flowerNum"));
        Tap("count");
        Tap("list/2");
        Tap("WishBtn");
        Step(8);
        Tap("WishBtn");
        Step(8);
        Tap("WishBtn");
        // The last tap must be refused with a message, as the two before it have used up what
        // could be wished.
        Assert.Equal("noWishStar", Messages[^1]);
        // Chests that were left come by mail.
        Server.Console.Run("events STAR end");
        Settle();
        Assert.Contains("lucky_star_left", $"{Mails()}");
    }
}
