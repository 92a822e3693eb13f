/*
 * Plays the market through its screens as a veteran lord and checks the result against what the
 * server holds. Most tests go home, open a store by tapping or by UIMysteryStoreShop.Show, press a
 * row's button through Buy, and confirm where the store asks. They then read the lord's counts,
 * Sold, Refused or Messages. Several depend on the clock, since stock and limits change with the
 * evening, the day or the week.
 */
namespace Crownmere.Tests;

/// <summary>The market: every store takes its own money, gives its goods once, and remembers that.</summary>
public sealed class StoreJourneyTests() : GameTest(asVeteran: true)
{
    /// <summary>
    /// Read from the lord's notes and not from the screen, so 0 after a refresh proves that the
    /// goods themselves were replaced. A good counts as sold as soon as its "bought" is anything
    /// but 0.
    /// </summary>
    int Sold =>
        TheLord.Notes.GetSubJsonTree("stores.mystery.list")!.Values.OfType<JsonTree>().Count(static good => good.GetInt("bought") != 0);

    [Fact]
    public void The_trader_sells_each_thing_once_and_sends_for_others()
    {
        GoHome();
        Tap("MYSTERY_SHOP");
        Buy("item_line_panel", 0);
        // Ticked before the purchase is confirmed. Later purchases in this test therefore have no
        // Tap("btn") after them; without the tick they would stop at the question.
        Tap("checkbox_bg");
        Tap("btn");
        // Going to another store and back makes the page draw the goods again, so "Sold" has to
        // come from what was remembered.
        Tap("VIPShop");
        Tap("MythShop");
        Assert.True(Reads("Sold"));

        // The player needn't be asked again today.
        Buy("item_line_panel", 1);
        Assert.Equal(2, Sold);
        AssertInStep();

        // Five refreshes are granted, and the number on the button counts them down from 5 to 1.
        // The first one takes Sold from 2 to 0. The sixth tap, after the loop, must bring the
        // message about the limit.
        for (var left = 5; left > 0; left--)
        {
            Assert.Equal($"{left}", Text("refreshG/btn_refresh/iconNum/num"));
            Tap("refreshG/btn_refresh");
            Tap("btn");
            Assert.Equal(0, Sold);
        }
        Tap("refreshG/btn_refresh");
        Assert.Equal("msg_update_max", Messages[^1]);
        AssertInStep();

        // In the evening he has something else by himself.
        Buy("item_line_panel", 0);
        // One good was bought just before, so Sold is 1 here and can fall to 0 only if the stock
        // changes with time.
        Wait(8 * Span.Hour);
        Tap("VIPShop");
        Tap("MythShop");
        Assert.Equal(0, Sold);
    }

    [Fact]
    public void The_trader_sells_nothing_else_in_place_of_what_was_shown()
    {
        GoHome();
        Tap("MYSTERY_SHOP");
        Buy("item_line_panel", 0);
        var before = $"{TheLord.Money}";
        // Swaps the good on the server while the client still shows the old one. Key 1 of the list
        // is row 0 on the screen.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetSubJsonTree("stores.mystery.list.1.item", JsonTree.Create("RW1", 3L)));
        Tap("checkbox_bg");
        Tap("btn");
        // The refusal must cost nothing: one refusal, no good marked as sold, and the same money
        // as in the text taken before the swap.
        Assert.Equal(("goods_gone", 0, before), (Assert.Single(Refused), Sold, $"{TheLord.Money}"));

        // He sees at once what there is now, and can have that.
        Buy("item_line_panel", 0);
        Assert.Equal(1, Sold);
    }

    [Theory]
    [InlineData("AdvancedArenaShop", "itemsPanel", "HCOIN")]
    [InlineData("DecomposeShop", "CommonList", "MP")]
    [InlineData("VIPShop", "VipList", "D")]
    [InlineData("Shop", "ShopList", "D")]
    public void Each_store_takes_its_own_money(string store, string shelf, string money)
    {
        GoHome();
        Tap("MYSTERY_SHOP");
        Tap(store);
        var before = TheLord.Count(money);
        // The price is the last word on the button, so anything before a space is dropped.
        // int.Parse takes no thousands separator, so the first good on each shelf must cost less
        // than 1,000 or be written without one.
        var price = int.Parse(Text($"{shelf}/view/rows/0/buy_btn/diamon").Split(' ')[^1]);
        Buy(shelf, 0);
        // Raises the number from one to two, which is why twice the price is expected below.
        Tap("Add");
        Tap("use");
        // Purchases for diamonds ask once more before they are made; the other currencies are
        // spent at once.
        if (money == "D")
            Tap("btn");
        Assert.Equal(before - 2 * price, TheLord.Count(money));
    }

    [Fact]
    public void The_scrap_store_is_full_again_when_a_new_day_begins()
    {
        GoHome();
        // Stops five seconds before midnight, so that the purchase belongs to the old day and
        // Wait(10) below carries the store into the new one.
        Wait((int)(Server.Clock.NextMidnight - Now) - 5);
        UIMysteryStoreShop.Show("DecomposeShop");
        Settle();
        Buy("CommonList", 0);
        Tap("use");
        Assert.True(Reads("4 of 5 left"));
        Wait(10);
        Assert.False(Reads("4 of 5 left"));
    }

    [Theory]
    [InlineData("ActiveShop", "LaurelList")]
    [InlineData("VIPShop", "VipList")]
    public void What_is_bought_while_new_goods_come_counts_among_those(string store, string shelf)
    {
        GoHome();
        // The good is chosen five seconds before Monday and confirmed after it. The purchase must
        // then count against the new week's limit, so the row reads 1 and not 0.
        Wait((int)(Server.Clock.NextMonday - Now) - 5);
        UIMysteryStoreShop.Show(store);
        Settle();
        Buy(shelf, 0);
        Time.Rest(10);
        Wait(10);
        Tap("use");
        Tap("btn");
        Step(1);
        Settle();
        Assert.Contains("Bought: 1/", Text($"{shelf}/view/rows/0/ownNum"));
    }

    [Fact]
    public void Spare_things_become_money_for_the_scrap_store()
    {
        GoHome();
        Tap("MYSTERY_SHOP");
        Tap("DecomposeShop");
        Tap("GoldResInfo/AddBtn");
        var (spare, scrap) = (TheLord.Count("MAT_LEATHER1"), TheLord.Count("MP"));
        Tap("ContainerItems/view/rows/0");
        // Takes one piece out of the selection, so spare - 1 pieces are to be broken up.
        Tap("Reduce");

        // Another one joins; the first keeps its number.
        Tap("ContainerItems/view/rows/1");
        Tap("ContainerSelected/view/rows/1/FireBtn");
        Tap("btnDecompose");
        // The second thing was put in and taken out again, so only the first is broken up. With 8
        // pieces, 7 go, 1 stays, and each gives one MP.
        Assert.Equal((1, scrap + spare - 1), (TheLord.Count("MAT_LEATHER1"), TheLord.Count("MP")));
        AssertInStep();
        // The selection is empty after the first time, so a second press must destroy nothing and
        // only say so.
        Tap("btnDecompose");
        Assert.Equal((1, "formation_noSelectN"), (TheLord.Count("MAT_LEATHER1"), Messages[^1]));
    }

    [Fact]
    public void Who_lacks_diamonds_is_led_to_the_shop()
    {
        GoHome();
        Given(static state => state.SetInt("user_info.score.D", 5));
        GoHome();
        Tap("MYSTERY_SHOP");
        Tap("refreshG/btn_refresh");
        Tap("OK");
        Assert.True(Screens.IsUIActive("StoredValueNewUI"));
        // He was led away before anything was paid, so his five diamonds are still there.
        Assert.Equal(5, TheLord.Count("D"));
    }

    void Buy(string shelf, int place) => Tap($"{shelf}/view/rows/{place}/buy_btn");
}
