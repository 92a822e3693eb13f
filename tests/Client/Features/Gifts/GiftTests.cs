/*
 * Sends goods by a cart, fetches them through the compensation window, and checks that they arrive
 * in the bag and that nothing is left waiting.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class GiftTests : GameTest
{
    [Fact]
    public void What_a_cart_brings_is_fetched_once()
    {
        GoHome();
        var before = Bag.GetItemCount("RW1");
        Server.Console.Run("cart RW1 3");
        Settle();
        Assert.True(Compensation.isHaveCompensation);

        UICompensation.Show(UICompensation.CompensationType.carriage, "word_getProps", "Maincity_1_80", "word_receive", null);
        Settle();
        Tap("btn");
        Assert.Equal((before + 3, false), (Bag.GetItemCount("RW1"), Compensation.isHaveCompensation));
    }
}
