/*
 * Walks a veteran through the shop in one sitting: the free gift, diamonds, then a pack that is
 * sold out once bought. The steps build on each other, because the last part needs the pack to be
 * gone.
 */
using static Crownmere.Game;

namespace Crownmere.Tests.Client;

/// <summary>The shop for real money, from the main screen.</summary>
public sealed class ShopTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Diamonds_and_packs_are_bought_and_the_gift_is_taken()
    {
        GoHome();
        Wait(60);
        Tap("PAYMENT");
        var gifts = Bag.GetItemCount("RW1");
        Tap("TakeBtn");
        Assert.Equal(gifts + 1, Bag.GetItemCount("RW1"));

        Tap("btn_diamond");
        var before = Game.Lord.diamond;
        Tap("$0.99");
        Tap("Pay");
        Assert.Equal(before + 100, Game.Lord.diamond);

        Tap("btn_gift");
        // Lets the pause between two purchases run out, as diamonds were bought just before.
        Wait(ZemShopController.PURCHASE_CD_TIME);
        Assert.True(Reads("A Lord's Morning"));
        Screens.CloseUI("StoredValueNewUI");
        Step(1);
        UIStoredValueNew.Show("lord", "boss_tips11");
        Settle();
        Assert.Equal("A Lord's Morning", Text("packName"));
        Tap("Buy");
        Tap("Pay");
        // It can be had once a day.
        Assert.False(Reads("A Lord's Morning"));
        AssertInStep();

        Screens.CloseUI("StoredValueNewUI");
        Step(1);
        // With the pack sold, the same call opens no shop and gives its second argument as a
        // message.
        UIStoredValueNew.Show("lord", "boss_tips11");
        Settle();
        Assert.Equal("boss_tips11", Messages[^1]);
        Assert.False(Screens.IsUIActive("StoredValueNewUI"));
    }
}
