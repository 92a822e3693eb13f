/*
 * Follows a purchase from the button to the credit, through closed checkouts, broken lines, late
 * receipts, limits and events that end. Order opens the checkout for a pack, and PayAndLeave pays
 * in such a way that the receipt doesn't reach the server, as if the game had ended there. A later
 * LogIn then has to make good what was paid, once. Most results are read as a difference from the
 * wealth or the bag before the order.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class PurchaseTests : GameTest
{
    /// <summary>
    /// Pack 3 brings 1100 diamonds and 200 VIP points, and 101 is sold once a day. Receipts is the
    /// PlayerPrefs key under which paid but uncredited purchases are kept on the device.
    /// </summary>
    const string Diamonds = "3", OnceADay = "101", Receipts = "purchaseJson";

    /// <summary>The player's diamonds and VIP points.</summary>
    static (long Diamonds, long Points) Wealth => (Lord.diamond, Player.GetInt64("user_info.vip_score"));

    [Fact]
    public void A_pack_is_credited_when_it_was_paid_and_once()
    {
        GoHome();
        var before = Wealth;
        // Closing the checkout and a failed payment both have to leave diamonds and points as they
        // were.
        foreach (var end in (string[])["Close", "Fail"])
        {
            Order(Diamonds);
            Tap(end);
            Assert.Equal(before, Wealth);
        }
        Assert.Contains("purchase_failed", Messages);

        Order(Diamonds);
        // A second tap on the button is none.
        Shop.BuyItem(Diamonds);
        // One payment must credit one pack and leave no checkout open, which shows that the second
        // request added nothing.
        Tap("Pay");
        Assert.Equal((before.Diamonds + 1100, before.Points + 200), Wealth);
        Assert.False(Screens.IsUIActive("CheckoutUI"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_first_purchase_brings_a_hero_once_or_his_soul_stones(bool isHere)
    {
        const string Hero = "H12", State = "first_pay_gift";
        // The hero has to be in the state before GoHome, so that the game already knows him when
        // the gift is taken.
        if (isHere)
            Given(static state => state.SetSubJsonTree("heroView.had." + Hero,
                JsonTree.Create("id", Hero, "lv", 1, "star", 1, "quality", 2)));
        GoHome();
        // The fallback -1 shows that the entry is missing altogether before the first purchase; it
        // becomes 1 once the gift is taken.
        Assert.Equal(-1, Player.GetInt(State, -1));
        Server.Console.Run("pack " + Diamonds);
        Settle();
        AssertInStep();
        var stones = Bag.GetItemCount(Hero + "S");
        UIStoredValueNew.Show();
        Settle();
        Assert.True(Reads("first purchase"));
        Tap("TakeBtn");
        // The player has the hero either way. Only if he had him before do 30 soul stones come in
        // his place, while the five EXP3 always come.
        Assert.Equal((true, isHere ? stones + 30 : stones, 5, 1),
            (Heroes.ownHero.ContainsKey(Hero), Bag.GetItemCount(Hero + "S"), Bag.GetItemCount("EXP3"), Player.GetInt(State)));
        AssertInStep();

        LogIn();
        Server.Console.Run("pack " + Diamonds);
        // A second purchase must not open the gift again: the request is refused and the state
        // stays 1.
        Do(Activities.GetFirstPaymentGift);
        Assert.Equal((1, 1), (Refused.Count, Player.GetInt(State)));
    }

    [Fact]
    public void Whoever_pays_over_a_bad_line_sees_his_diamonds_as_soon_as_it_is_better()
    {
        GoHome();
        var before = Wealth;
        Order(Diamonds);
        // The bad line makes the payment end in a box instead of a credit; the diamonds are
        // checked once BtnOk has been tapped.
        Server.Console.Run("lost 4");
        Tap("Pay");
        Tap("BtnOk");
        Assert.Equal((before.Diamonds + 1100, before.Points + 200), Wealth);
    }

    /// <summary>The game may end at any step between the payment and the server's answer.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, true)]
    public void What_was_paid_and_not_credited_comes_once_with_the_next_visit(bool isKeptHere, bool isKeptAtStore)
    {
        GoHome();
        var before = Wealth;
        Order(Diamonds);
        PayAndLeave();
        Assert.Equal(before, Wealth);
        // Saved before anything is deleted, since it serves as the source for the store's copy and
        // as the old receipt that comes back after each visit.
        var receipts = PlayerPrefs.GetString(Receipts);
        if (isKeptAtStore)
        {
            // The stored object must hold exactly one text, which is itself escaped JSON, so it is
            // unescaped and parsed a second time.
            var receipt = JsonTree.Parse(Uri.UnescapeDataString(JsonTree.Parse(receipts)!.Values.OfType<string>().Single()))!;
            // Builds the pretend store's own record, keyed by the order's id, as if the store
            // still held the purchase open.
            PlayerPrefs.SetString("pretend_store.owned",
                JsonTree.Create(receipt.GetString("data.orderId"), JsonTree.Create("product", receipt.GetString("data.productId"),
                "account", receipt.GetString("itemId"), "data", receipt.GetSubJsonTree("data")!.ToString())).ToString());
        }
        if (!isKeptHere)
            PlayerPrefs.DeleteKey(Receipts);

        // The first visit credits the pack. The second one finds the same receipt again and must
        // leave the total at 1100 more, not 2200.
        for (var visit = 0; visit < 2; visit++)
        {
            // Initialised before the login, as when the game starts afresh.
            UserPlatformMgr.instance.m_payAdapter!.OnReInitPaySDK(new() { ps = new() });
            LogIn();
            Assert.Equal((before.Diamonds + 1100, before.Points + 200), Wealth);
            AssertInStep();
            // Another copy of the device still has the old receipt.
            PlayerPrefs.SetString(Receipts, receipts);
        }
    }

    /// <summary>
    /// The checkout was left open, or the receipt came late: while prizes wait, when all was over, or after the player had bought it
    /// elsewhere.
    /// </summary>
    [Theory]
    [InlineData("events HERO_PASS claim", false, 0, 0)]
    [InlineData("events HERO_PASS claim", true, 500, 2)]
    [InlineData("events HERO_PASS end", true, 1100, 0)]
    [InlineData("pack 7300", true, 500 + 1100, 2)]
    public void A_pass_is_paid_while_it_is_sold_and_counts_then_or_its_price_comes_back(string then, bool isPaid, int diamonds, int pass)
    {
        const string Pass = "7300";
        GrowTo(12);
        GoHome();
        Server.Console.Run("events HERO_PASS start");
        var before = Wealth;
        Order(Pass);
        // Paid cases lose the receipt here, before the event changes, and hand it in by the LogIn
        // below. The unpaid case leaves the checkout open and pays only after the change.
        if (isPaid)
            PayAndLeave();
        Server.Console.Run(then);
        Settle();
        if (isPaid)
            LogIn();
        else
            Tap("Pay");
        // While prizes wait, the late receipt still brings the pass and its 500 diamonds. Once all
        // is over it brings 1100 diamonds instead. If the pass was bought meanwhile, both add up
        // to 1600.
        Assert.Equal((before.Diamonds + diamonds, pass), (Lord.diamond, Player.GetInt("heroPassView.can_buy")));
        if (!isPaid)
            Assert.Equal("This has ended.", Messages[0]);
        // Nothing may stay open at the store, whether the pass was granted, paid back or never
        // paid.
        Assert.Equal("{}", PlayerPrefs.GetString("pretend_store.owned", "{}"));
    }

    /// <summary>The receipt came late, and meanwhile the player has bought as many as are sold.</summary>
    [Theory]
    [InlineData("WEEK_CALL", "20403", 1, "CALL_SEAL", 65)]
    [InlineData("HERO_PALACE", "803", 3, "PALACE_COIN", 30)]
    [InlineData("FESTIVAL_ACTIVITY", "20704", 2, "TREAT", 4000)]
    public void Goods_of_which_one_pack_too_many_was_paid_come_all_the_same(string sale, string pack, int limit, string item, int each)
    {
        GrowTo(20);
        GoHome();
        Server.Console.Run($"events {sale} start");
        var before = Bag.GetItemCount(item);
        Order(pack);
        // This pack is paid before the limit is used up, but its receipt arrives only with the
        // LogIn after the others.
        PayAndLeave();
        for (var i = 0; i < limit; i++)
            Server.Console.Run("pack " + pack);
        LogIn();
        // The late pack counts in full on top of the limit: for 803 that is (3 + 1) * 30 = 120
        // coins.
        Assert.Equal((limit + 1) * each, Bag.GetItemCount(item) - before);
    }

    [Fact]
    public void A_pack_is_sold_as_often_as_its_limit_says()
    {
        // A feast that he is too young for adds nothing, bars nothing, and nobody offers him to give its roses away.
        Server.Console.Run("events GLAMOUR start");
        LogIn();
        var rose = "";
        Assert.False(ZemActivityController.CheckPresentItem(ref rose));
        GoHome();
        Order(OnceADay);
        Tap("Pay");
        Assert.Equal(1, PackOffer.Bought(OnceADay));
        Order(OnceADay);
        // The second order of the day is refused before any checkout opens, so nothing can be paid
        // for it.
        Assert.Equal(["pack_sold_out"], Refused);
        Assert.False(Screens.IsUIActive("CheckoutUI"));

        // After a day the count is back at 0 and the checkout opens again.
        Wait(Span.Day);
        Assert.Equal(0, PackOffer.Bought(OnceADay));
        Order(OnceADay);
        Assert.True(Screens.IsUIActive("CheckoutUI"));
    }

    [Fact]
    public void A_pack_shows_what_an_event_adds_as_long_as_that_lasts()
    {
        Server.Console.Run("events EXPLORE start");
        GrowTo(25);
        GoHome();
        UISkinPayment.Show("20201");
        Step(1);
        Assert.True(Reads("Die"));
        // The checkout is opened while the event still runs, and the event ends before anything is
        // paid.
        Tap("Buy");
        Server.Console.Run("events EXPLORE end");
        Time.Rest(Span.Day);
        Wait(Span.Day);
        // The checkout has promised them.
        Tap("Pay");
        // The first tap brings no pack, because what the checkout showed no longer holds, and the
        // window has dropped the extra. Paying again buys the pack as it now stands.
        Assert.Equal((0, false), (Game.Bag.GetItemCount("CSKIN7_5"), Reads("Die")));
        Pay();
        Assert.Equal(1, Game.Bag.GetItemCount("CSKIN7_5"));
    }

    /// <summary>A skin in the bag, and clothes that a hero wears.</summary>
    [Theory]
    [InlineData("20202", "bagView.item_list.CSKIN_5", "This skin is yours already. Its pieces raise it.")]
    [InlineData("20221", "bagView.item_list.HSKINA1", "You have bought as many of these as you can for now.")]
    public void Nobody_can_buy_what_he_has_for_good(string pack, string owned, string words)
    {
        Given(state => state.SetInt(owned, 1));
        GoHome();
        Order(pack);
        // Exactly one message may appear, and each pack gives its own reason: one points to the
        // skin's pieces, the other to the limit.
        Assert.Equal(words, Localization.Get(Assert.Single(Messages)));
    }

    [Fact]
    public void A_real_server_has_no_pretend_checkout()
    {
        GoHome();
        ResourceManager.serverConfig["pretend_store"] = false;
        // The adapter is initialised again after the setting has changed, so that it starts
        // without the pretend store.
        UserPlatformMgr.instance.m_payAdapter!.OnReInitPaySDK(new() { ps = new() });
        Order(Diamonds);
        Assert.Equal(["The store is closed here."], Messages);
        Assert.False(Screens.IsUIActive("CheckoutUI"));
    }

    /// <summary>Asks for a pack as its button does.</summary>
    void Order(string pack)
    {
        // Without this wait an order soon after another would be ignored like a second tap, and
        // the test would look at the wrong checkout.
        Wait(ZemShopController.PURCHASE_CD_TIME);
        Shop.BuyItem(pack);
        Settle();
    }

    /// <summary>The line breaks when he has paid, and he ends the game.</summary>
    void PayAndLeave()
    {
        var line = GlobalManager.http.Client;
        // Only the tap on Pay runs over the broken line. The old client is kept and put back right
        // after it, so that later requests get through.
        GlobalManager.http.Client = new(new Silence(line));
        Tap("Pay");
        GlobalManager.http.Client = line;
        // News that is on its way still reaches this game, which asks about it.
        var token = GlobalManager.requestMgr.access_token;
        // Replacing the request manager drops what the old one was still trying to send. The new
        // one needs the old token, or its requests would no longer be the player's.
        GlobalManager.requestMgr.DestroyNow();
        GlobalManager.requestMgr = GlobalManager.root.AddComponent<ZemBridge>();
        GlobalManager.requestMgr.access_token = token;
        Screens.CloseUI("CommonTipUI");
    }

    /// <summary>A line that breaks when a receipt is sent.</summary>
    sealed class Silence(HttpClient line) : HttpMessageHandler
    {
        /// <summary>
        /// Requests for ExcPurchase fail as if nobody answered; others go on over the real line.
        /// They are built anew because HttpClient doesn't send the same request message twice.
        /// </summary>
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken end) =>
            $"{request.RequestUri}".Contains("ExcPurchase") ? throw new HttpRequestException("nobody there")
                : line.SendAsync(new(request.Method, request.RequestUri) { Content = request.Content }, end);
    }
}
