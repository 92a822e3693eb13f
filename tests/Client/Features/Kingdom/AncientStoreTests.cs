/*
 * Checks that the stores of the ancient realm sell during a season and count purchases afresh in
 * the next. Both tests make sure that a season is open, buy something, and then let the season
 * change, once by command and once by waiting while the store is on screen.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class AncientStoreTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void The_stores_of_the_realm_sell_in_a_season_and_begin_anew_in_the_next()
    {
        if (!WorldMap.IsOpenAncient())
            Server.Console.Run("realm 90");
        Wait(2);
        UIAncientStore.Show();
        Settle();
        var coins = Bag.GetItemCount("ACOIN");
        Tap("rows/0/buy_btn");
        Tap("use");
        // One purchase costs 120 coins, and the row counts it against its limit of 20.
        Assert.Equal(("Bought: 1/20", coins - 120), (Text("rows/0/ownNum"), Bag.GetItemCount("ACOIN")));

        UIAncientScoreStore.Show();
        Settle();
        Tap("rows/0/buy_btn");
        Tap("use");
        Assert.Equal(1, ZemActivityController.GetAncientHonorStoreData().GetInt("honor_store.1"));
        AssertInStep();

        Server.Console.Run("realm 90");
        Wait(2);
        Do(static cb => Activities.BuyAncientStoreItem("1", 1, cb));
        // The list holds this refusal alone, so the purchases of the first season went through.
        Assert.Equal(["world_boss_1002"], Refused);
        Assert.Equal((0, 0), (ZemActivityController.AncientStoreBought("1"), Truth.GetInt("ancientView.ancient_store.1")));
    }

    [Fact]
    public void A_store_that_is_open_when_a_season_ends_has_all_its_goods_again()
    {
        if (!WorldMap.IsOpenAncient())
            Server.Console.Run("realm 90");
        Wait(2);
        // Enough exploit is given to pay for the goods, so a refusal below can't come from a lack
        // of it.
        Change(static state => state.SetInt("ancientView.EXPLOIT", 9000));
        UIMilitaryStore.Show();
        Settle();
        Do(static cb => WorldMap.BuyMilitaryStoreItem("3", 2, cb));
        Do(static cb => WorldMap.BuyMilitaryStoreItem("11", 1, cb));
        Step();
        Assert.True(Reads("Bought: 2/10"));
        // Two seconds beyond the end make sure that the new season's counts apply.
        var left = WorldMap.GetAncientEndTime() - Now + 2;
        Time.Rest(left);
        Wait(left);
        Assert.False(Reads("Bought: 2/10"));
        // But no look comes twice.
        Do(static cb => WorldMap.BuyMilitaryStoreItem("11", 1, cb));
        // The second attempt is refused and he still has just one, although the other goods can be
        // bought again.
        Assert.Equal(("msg_code_609", 1), (Assert.Single(Refused), Bag.GetItemCount("SIGN_7")));
    }
}
