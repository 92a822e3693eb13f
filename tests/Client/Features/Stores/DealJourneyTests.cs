/*
 * Walks through the shops of the main screen as a veteran player and checks prices, daily limits,
 * refusals and what is left in the purse. Most tests note a balance, tap through the windows and
 * compare the difference, so the starting amount doesn't matter. AssertInStep follows many
 * purchases, to see that both sides still agree. Where a window would stop a request by itself, a
 * test calls Game.Shop directly, and the server's answer then stands in Refused, while Messages
 * holds what the player was told. Settle has to come before a look at the result, because the
 * answers arrive later than the call.
 */
namespace Crownmere.Tests;

/// <summary>Bargains, laurels, the ship, the auction and the stone cutters, from the main screen.</summary>
public sealed class DealJourneyTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void A_bargain_has_two_prices_and_each_its_own_limit()
    {
        GoHome();
        Tap("MYSTERY_SHOP");
        Tap("PreferentialShop");
        var (diamonds, tokens) = (TheLord.Count("D"), TheLord.Count("FS3"));
        Tap("DealRows/view/rows/0/2/BuyBtn");
        Tap("checkbox_bg");
        Tap("btn2");
        // There has been one purchase only, yet both balances are lower, so this price is made up
        // of tokens and diamonds together.
        Assert.True(TheLord.Count("D") < diamonds && TheLord.Count("FS3") < tokens);
        AssertInStep();

        // He has said that he needn't be asked again today.
        Tap("DealRows/view/rows/0/1/BuyBtn");
        // Two different goods were each bought once. Single also demands that there is just one
        // group of purchases.
        Assert.Equal(2, TheLord.Notes.GetSubJsonTree("stores.deals.bought")!.Values.OfType<JsonTree>().Single().Values.Count(static times =>
            Convert.ToInt32(times) == 1));
        AssertInStep();

        // Two changes are free, three more cost diamonds.
        diamonds = TheLord.Count("D");
        for (var i = 0; i < 5; i++)
        {
            Tap("refreshInfo/btn_refresh");
            // The first two rounds, 0 and 1, are free and ask nothing. From the third on a
            // question about the price has to be confirmed.
            if (i > 1)
                Tap("btn");
        }
        Assert.Equal(diamonds - 20 - 40 - 80, TheLord.Count("D"));
        // Nor does it look as if more were free.
        Assert.Equal("80", Text("refreshInfo/btn_refresh/diamon"));
        Tap("refreshInfo/btn_refresh");
        Assert.Equal("msg_code_323", Messages[^1]);
    }

    [Fact]
    public void Laurels_buy_so_many_a_day_and_missing_ones_are_told_of()
    {
        GoHome();
        Tap("MYSTERY_SHOP");
        Tap("ActiveShop");
        var laurels = TheLord.Count("ACT_SC");
        Tap("LaurelList/view/rows/0/buy_btn");
        // One piece is proposed and this makes it two, which cost 60 laurels each and use up the
        // day's limit.
        Tap("Add");
        Tap("use");
        Tap("btn");
        Assert.Equal(laurels - 120, TheLord.Count("ACT_SC"));
        Assert.True(Reads("Sold"));
        AssertInStep();

        Tap("Close");
        // Five laurels are too few for a piece, so the next tap must end in a message in place of
        // the purchase window.
        Given(static state => state.SetInt("bagView.item_list.ACT_SC", 5));
        GoHome();
        Tap("MYSTERY_SHOP");
        Tap("ActiveShop");
        Tap("LaurelList/view/rows/1/buy_btn");
        Assert.Equal("activeShopNoPoint", Messages[^1]);
    }

    [Fact]
    public void The_ship_trades_and_keeps_what_is_pinned()
    {
        GoHome();
        // Who has red diamonds is asked for them first.
        Given(static state => state.SetInt("user_info.score.D_R", 0));
        GoHome();
        Tap("scenePanel/4");
        // The keys are kept in the order of the rows, so offers[0] is the one pinned below and
        // offers[1] the one bought.
        var offers = Truth.GetSubJsonTree("boatView.normal")!.GetKeys();
        Tap("items/view/rows/0/lock");
        Tap("items/view/rows/1/buy");
        Tap("items/view/rows/6/buy");
        Tap("Pay");
        // An offer's number tells its condition: 3 when pinned, 2 when bought.
        Assert.Equal((3, 2), (Truth.GetInt("boatView.normal." + offers[0]), Truth.GetInt("boatView.normal." + offers[1])));
        Assert.Contains(2, Truth.GetSubJsonTree("boatView.special")!.Values.Select(Convert.ToInt32));
        AssertInStep();
        // Six hours bring new goods, but the pinned offer must outlast them.
        Wait(6 * Span.Hour);
        Assert.Equal(3, Truth.GetInt("boatView.normal." + offers[0]));
    }

    [Theory]
    [InlineData(true, "bid_won")]
    [InlineData(false, "bid_lost")]
    public void The_highest_bids_win_and_all_others_come_back(bool isHigh, string mail)
    {
        GoHome();
        Tap("MYSTERY_BIDDING");
        var (pennies, least) = (TheLord.Count("BID_PENNY"), int.Parse(Text("label03")));
        var bid = isHigh ? 900 : least + 1;
        // The same bid a second time is refused and costs nothing. A higher one costs the
        // difference only, so with 900 the purse ends at 900 below the start, not at 900 plus the
        // first bid.
        foreach (var (price, left) in ((int, long)[])[(least, pennies - least), (least, pennies - least), (bid, pennies - bid)])
        {
            Game.Shop.SetMysteriousBiddingPrice(price, null);
            Settle();
            Assert.Equal(left, TheLord.Count("BID_PENNY"));
        }
        Assert.Equal(["bidEventMail2"], Refused);
        // Who raises his bid chooses the whole sum, and pays what he adds.
        UIMysteryBidding.Show();
        Settle();
        Tap("auctionBtn");
        // The window proposes one more than the present bid, and shows 1 as the sum to pay now.
        Assert.Equal(($"{bid + 1}", "1"), (Text("price"), Text("diamondNum")));
        Tap("use");
        Assert.Equal(pennies - bid - 1, TheLord.Count("BID_PENNY"));
        AssertInStep();
        Wait(20 * Span.Hour);
        UIMysteryBidding.Show();
        Settle();
        Tap("resultBtn");
        // The name stands in the results whether he has won or not. Only the mail tells the two
        // cases apart.
        Assert.True(Reads(Player.GetString("name")));
        var mails = Mails().ToString();
        Assert.Contains(mail, mails);
    }

    [Fact]
    public void A_bid_of_the_lowest_price_that_wins_is_among_the_winners()
    {
        Wait(10 * Span.Hour);
        var auction = Do(Game.Shop.MysteriousBiddingView)!;
        Game.Shop.SetMysteriousBiddingPrice(auction.GetInt("last_price"), null);
        var bidders = Do(Game.Shop.GetMysteriousBiddingRank)!.GetSubJsonTreeList("rank_list");
        // FindIndex gives -1 for a name that isn't there, which becomes place 0 and falls outside
        // the range.
        var place = bidders.FindIndex(static bidder => bidder.GetString("name") == Game.Lord.lordName) + 1;
        Assert.InRange(place, 1, auction.GetInt("user_num"));
    }

    [Fact]
    public void Rough_stones_become_diamonds_in_time()
    {
        const string Cutters = "12";
        GoHome();
        // In the bag they can be used, and the cutters' own house leads there too.
        Game.Bag.bagUseItem("ROUGH1");
        Settle();
        Tap("Close");
        UIMainCity.MoveToBuildIdu(Cutters, null);
        Step(1);
        Tap($"scenePanel/{Cutters}/buildIcon");
        var (diamonds, stones) = (TheLord.Count("D"), TheLord.Count("ROUGH1"));
        Tap("SynthesisBtn");
        // The first tap on this button hands in five stones. After the hour the same button brings
        // the 30 diamonds.
        Assert.Equal(stones - 5, TheLord.Count("ROUGH1"));
        AssertInStep();
        Tap("Close");

        // Whoever has no stone left finds back as well, since the cutters call.
        Time.Rest(Span.Hour);
        Wait(Span.Hour);
        Assert.True(Reads(Localization.Get("factory_done")));
        Give("ROUGH1", 3);
        UIMainCity.MoveToBuildIdu(Cutters, null);
        Step(1);
        // The way in is now the call above the house, not its icon as before.
        Tap($"scenePanel/{Cutters}/TipBg");
        Assert.Equal("Stones that came today: 3", Text("today"));
        Tap("SynthesisBtn");
        Assert.Equal(diamonds + 30, TheLord.Count("D"));
        Assert.False(Reads(Localization.Get("factory_done")));
    }

    [Fact]
    public void Red_diamonds_and_vouchers_pay_for_packs()
    {
        const string ForRedDiamonds = "981", Another = "982";
        Given(static state =>
        {
            foreach (var money in (string[])["D_R", "CCP"])
                state.SetInt("user_info.score." + money, 500);
            state.SetSubJsonTree("boatView.special", JsonTree.Create(ForRedDiamonds, 1, Another, 1));
        });
        GoHome();
        var diamonds = TheLord.Count("D");
        Game.Shop.BuyItem(ForRedDiamonds);
        Settle();
        Tap("btn2");
        // A part of the price comes back.
        Assert.Equal((diamonds + 500, 25), (TheLord.Count("D"), TheLord.Count("D_R")));
        Assert.False(Screens.IsUIActive("RedDOrMoneyBuyUI"));

        Game.Shop.CashCouponPurchase("101", null);
        Settle();
        Tap("btn");
        Assert.Equal(0, Game.Shop.CCP);
        AssertInStep();

        ZemShopController.BuyDiamondByDR(Another, null);
        Settle();
        // The 25 that came back don't pay for another pack, so the server refuses.
        Assert.Equal([Crownmere.Server.Refusal.NotEnough], Refused);
    }

    [Fact]
    public void Whoever_keeps_his_red_diamonds_pays_the_price_that_he_was_shown()
    {
        const string Pack = "981";
        Given(static state =>
        {
            state.SetInt("user_info.score.D_R", 5000);
            state.SetInt("boatView.special." + Pack, 1);
        });
        GoHome();
        Game.Shop.BuyItem(Pack);
        Settle();
        Tap("Money");
        Tap("Pay");
        // The pack brings some more of them.
        Assert.Equal((5025, 2), (TheLord.Count("D_R"), Truth.GetInt("boatView.special." + Pack)));
    }

    /// <summary>The player thinks about a price while the goods change by themselves.</summary>
    [Theory]
    [InlineData("AdvancedArenaShop", "AdvancedAreneInfo/renewal")]
    [InlineData("MythShop", "refreshG")]
    public void Nobody_pays_for_new_goods_that_have_come_already(string store, string renewal)
    {
        GoHome();
        UIMysteryStoreShop.Show(store);
        Settle();
        var diamonds = TheLord.Count("D");
        // The first round renews at once and pays. In the second a day passes while the question
        // is open, so the goods have changed and the late yes must cost nothing. One price in all
        // is expected.
        foreach (var isLate in (bool[])[false, true])
        {
            Tap(renewal + "/btn_refresh");
            if (isLate)
                Wait(Span.Day);
            Tap("btn");
        }
        // Each store has its own rule for the price of a renewal.
        Assert.Equal(diamonds - ConfigManager.rules.GetInt(store == "MythShop" ? "mystery_fresh_cost" : "h_store_flash"), TheLord.Count("D"));
    }

    [Fact]
    public void Full_shelves_are_not_filled_for_diamonds()
    {
        GoHome();
        UIMysteryStoreShop.Show("ActiveShop");
        Settle();
        Tap("laurelRenewal/btn_refresh");
        // The button above has only shown a message. This call goes past it, so Refused holds
        // exactly one entry, from the server.
        Game.Shop.ActiveShopRefresh(null);
        Settle();
        Assert.Equal(["store_full", "store_full"], [Messages[0], .. Refused]);

        Tap("LaurelList/view/rows/0/buy_btn");
        Tap("use");
        Tap("btn");
        Tap("laurelRenewal/btn_refresh");
        // After one purchase the shelf isn't full any more, so it can be renewed, and the count
        // goes from 1/2 back to 0/2.
        Assert.True(Reads("Bought: 0/2") && !Reads("Bought: 1/2"));
    }

    [Fact]
    public void The_VIP_store_has_new_goods_on_Monday_and_no_look_twice()
    {
        const string Motto = "SIGN_6";
        Change(static state => state.SetInt("user_info.vip_lv", 8));
        // Stops five seconds before Monday, so that the eight seconds after the purchase lead into
        // the new week with the store still open.
        Wait((int)(Server.Clock.NextMonday - Now) - 5);
        LogIn();
        GoHome();
        UIMysteryStoreShop.Show("VIPShop");
        Settle();
        Game.Shop.BuyVipStore("15", 1, null);
        Settle();
        Step(8);
        Settle();
        Assert.True(Screens.IsUIActive("MysteryStoreShopUI") && Reads("You have it"));
        Game.Shop.BuyVipStore("15", 1, null);
        Settle();
        // The new week's stock doesn't help: a motto that is owned can't be bought again, and he
        // still has one.
        Assert.Equal(("msg_code_609", 1), (Assert.Single(Refused), TheLord.Count(Motto)));
    }

    [Fact]
    public void Soul_stones_get_dearer()
    {
        UIStoneStoreShop.Show();
        Settle();
        var (diamonds, price) = (TheLord.Count("D"), int.Parse(Text("diamon")));
        Game.Shop.BuySoulStone(1, null);
        Settle();
        Game.Shop.BuySoulStone(1, null);
        Settle();
        // The second stone costs twice the first: at a price of 10, that is 10 + 20 = 30, three
        // times the price.
        Assert.Equal(diamonds - 3 * price, TheLord.Count("D"));
    }

    [Fact]
    public void Who_answers_late_is_asked_what_he_has_then()
    {
        var answer = new JsonTree();
        UIStoneShopTipBox.Show("", 50, said => answer = said);
        Tap("checkbox_bg");
        Tap("buy_btn");
        Assert.True(answer.GetBool("select"));

        // The box asks for all his diamonds, and the purchase below makes them fewer. The purse
        // must be looked at again on the tap, or the callback runs and fails the test.
        UIStoneShopTipBox.Show("", (int)TheLord.Count("D"), static _ => Assert.Fail("He hasn't so much any more."));
        Game.Shop.BuySoulStone(1, null);
        Settle();
        Tap("buy_btn");
        Assert.Equal("msg_code_2", Messages[^1]);
    }
}
