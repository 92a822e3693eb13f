/*
 * Checks how coins for the palace of heroes are got, by a free first one, diamonds or packs, and
 * how they are traded for goods. Each test starts the event and logs in before it opens a page.
 * Counts are compared with those taken beforehand, so what the player already owns doesn't matter.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Coins for the palace of heroes.</summary>
public sealed class HeroPalaceTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void The_first_coin_is_free_and_all_of_them_buy_heroes_things()
    {
        Server.Console.Run("events HERO_PALACE start");
        LogIn();
        GoHome();
        UIHeroPalaceBuy.ShowUI();
        Settle();
        var (coins, diamonds) = (Bag.GetItemCount("PALACE_COIN"), Lord.diamond);
        Tap("btnBuy");
        Assert.Equal((coins + 1, diamonds), (Bag.GetItemCount("PALACE_COIN"), Lord.diamond));
        Do(cb => Activities.HeroPalaceExchangeItem("", "0", 4, cb));
        // With the free coin used up, four more cost 800 diamonds, 200 each.
        Assert.Equal((coins + 5, diamonds - 800), (Bag.GetItemCount("PALACE_COIN"), Lord.diamond));
        Do(cb => Activities.HeroPalaceExchangeItem("1", "1", 1, cb));
        // One trade takes five coins, which brings the count back to where it began.
        Assert.Equal((coins, 1), (Bag.GetItemCount("PALACE_COIN"), Activities.HeroPalaceExchangeNums("1", "1")));
        Do(cb => Activities.HeroPalaceExchangeItem("", "0", 16, cb));
        // Exactly one refusal also shows that none of the requests before it was turned down.
        Assert.Single(Refused);

        // The event counts its packs itself.
        for (var i = 0; i < 5; i++)
            Buy("801");
        Assert.Equal("Left: 0", Text("lab_times"));
        Assert.Equal((false, true), (Shows("Buy"), Shows("sold")));
        AssertInStep();

        // False both for an element that is hidden and for one that doesn't exist.
        static bool Shows(string name) => Elements.Find(Screens.GetUI("HeroPalaceBuyUI")!, name) is { Active: true };
    }

    [Fact]
    public void The_palace_trades_coins_for_as_many_goods_as_the_player_can_pay()
    {
        Server.Console.Run("events HERO_PALACE start");
        LogIn();
        GoHome();
        // Tops the bag up to exactly 11 coins. At five for ten souls, two trades leave 6 and then
        // 1, and the third must fail.
        Give("PALACE_COIN", 11 - Bag.GetItemCount("PALACE_COIN"));
        var souls = Bag.GetItemCount("H5S");
        UIHeroPalace.Show();
        Settle();
        Tap("buy_btn");
        Tap("use");
        Assert.Equal((souls + 10, 6), (Bag.GetItemCount("H5S"), Bag.GetItemCount("PALACE_COIN")));
        Tap("buy_btn");
        Assert.Equal((souls + 20, 1), (Bag.GetItemCount("H5S"), Bag.GetItemCount("PALACE_COIN")));
        Tap("buy_btn");
        Assert.Equal("no_enough_item", Messages[^1]);
    }
}
