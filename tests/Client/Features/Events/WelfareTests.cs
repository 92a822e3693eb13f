/*
 * Plays the tabs of the welfare screen and the daily calendar, and checks the bag, the diamonds
 * and the saved state after each step. Most tests tap PAYMENT_WELFARE, then pick a tab with Open,
 * and look for things below Hub, which needs that screen to be open. Given and the server's
 * console prepare a state, and LogIn fetches it anew, so that what is asserted afterwards comes
 * from the server. Wait and Step let the time pass on which offers, cards and funds depend.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The gifts and offers that are always there.</summary>
public sealed class WelfareTests : GameTest
{
    /// <summary>
    /// The test framework makes a new instance for each test, so each one starts from here.
    /// </summary>
    public WelfareTests()
    {
        GrowTo(8);
        GoHome();
    }

    /// <summary>
    /// Read afresh at each use, so a test that compares must keep the earlier number itself.
    /// </summary>
    static int Diamonds => (int)Lord.diamond;

    [Fact]
    public void Each_day_is_signed_once_and_missed_ones_cost_more_each_time()
    {
        // Enough for two missed days, which cost 20 and 30, while the 10 that are left don't pay
        // for a third.
        Given(static state => state.SetInt("user_info.score.D", 60));
        GoHome();
        // It comes by itself once a day.
        CityMgr.instance.LoginPopup();
        Settle();
        Step(1);
        // The second tap on the same day must change nothing: five items and one signed day.
        Tap("days/view/rows/0");
        Tap("days/view/rows/0");
        Screens.CloseUI("CommonTipUI");
        Assert.Equal((5, 1, false), (Bag.GetItemCount("SPDA2"), Player.GetInt("daily_check.num"), UIDailySignIn.IsDue));

        // The open calendar goes on at midnight.
        Wait(TimeMgr.instance.GetNextDayStartTimeStamp() - Now + 1);
        Step(1);
        Wait(3 * Span.Day);
        Tap("Close");
        Tap("SIGNIN_DAILY");
        Tap("days/view/rows/4");
        foreach (var missed in (string[])["1", "2"])
        {
            Tap("days/view/rows/" + missed);
            Tap("OK");
        }
        Assert.Equal(60 - 20 - 30, Diamonds);
        Tap("days/view/rows/3");
        Tap("OK");
        // Signed are days 1 and 5, made up are days 2 and 3; the refused one doesn't count.
        Assert.Equal(("msg_code_2", 4), (Refused[^1], Player.GetInt("daily_check.num")));

        Give("D", 40);
        Tap("days/view/rows/3");
        Tap("OK");
        var chests = Bag.GetItemCount("CHEST2");
        Tap("targets/0/take");
        Assert.Equal(3, Bag.GetItemCount("CHEST2") - chests);
        LogIn();
        // Five days are signed, three of them made up, and the first target's chests are marked as
        // taken.
        Assert.Equal((5, 3, 1),
            (Player.GetInt("daily_check.num"), Player.GetInt("daily_check.re_num"), Player.GetInt("daily_check.reward.1")));
    }

    [Fact]
    public void Each_VIP_level_brings_a_gift_once()
    {
        Given(static state => state.SetInt("user_info.vip_lv", 3));
        GoHome();
        Tap("PAYMENT_WELFARE");
        Open("VipGift");
        Tap("vipList/view/rows/0/take");
        // With the first gift taken, the next level's badge has moved up into row 0.
        Assert.Equal((3, "vip_2"), (Bag.GetItemCount("SPDA3"), Elements.Find<Sprite>(Hub, "vipList/view/rows/0/badge")!.SpriteName));
    }

    [Fact]
    public void A_card_brings_its_goods_once_a_day()
    {
        Tap("PAYMENT_WELFARE");
        Open("MonthCardGift");
        var seals = Bag.GetItemCount("CALL_SEAL");
        Buy("1005");
        Open("MonthCardGift");
        Tap("1005/take");
        // The button is locked after the first take, and a day later the same tap must bring three
        // more, six in all.
        Assert.Equal((3, false), (Bag.GetItemCount("CALL_SEAL") - seals, Elements.Find<Button>(Hub, "1005/take")!.IsEnabled));
        Wait(Span.Day);
        Open("MonthCardGift");
        Tap("1005/take");
        Assert.Equal(6, Bag.GetItemCount("CALL_SEAL") - seals);
    }

    [Fact]
    public void Chance_offers_are_sold_once_each_until_the_next_ones_come()
    {
        GrowTo(9);
        GoHome();
        Tap("PAYMENT_WELFARE");
        Open("RandomGift");
        Assert.Equal(3, Elements.Find<XList>(Hub, "ActivityList")!.count);
        Buy("742");
        Assert.Equal(2, Elements.Find<XList>(Hub, "ActivityList")!.count);
        // Who looks at them when their time is over sees the next ones.
        Wait(Player.GetInt("rand_gift_data.last_time") + 5);
        Step(3);
        Assert.Equal(3, Elements.Find<XList>(Hub, "ActivityList")!.count);
    }

    [Fact]
    public void The_growth_plan_gives_to_all_and_more_to_those_who_buy_it()
    {
        Tap("PAYMENT_WELFARE");
        Open("GrowthPlanGift");
        Tap("growthList/view/rows/0/take");
        Tap("freeBtn");
        Tap("planBtn");
        Assert.Equal(5, Bag.GetItemCount("SPDB3"));
        Buy("2501");
        Tap("growthList/view/rows/0/take");
        // The free SPDB3 stay at 5, so buying the plan adds the paid goods of the step without
        // giving the free ones again.
        Assert.Equal((5, 2, 5), (Bag.GetItemCount("SPDB3"), Bag.GetItemCount("DIA2"), Bag.GetItemCount("SPDA3")));
        Tap("growthList/view/rows/0/take");
        // A finished step leaves the list, so row 0 is the next one now: DIA2 rises from 2 to 5.
        Assert.Equal((10, 5), (Bag.GetItemCount("EXP1"), Bag.GetItemCount("DIA2")));
        // A castle that is done meanwhile counts at once.
        Change(static state => state.SetInt("maincity.building_list.1.build_lv", 10));
        Player.SetInt("maincity.building_list.1.build_lv", 10, true);
        Step(1);
        Tap("growthList/view/rows/2/take");
        LogIn();
        // Three steps were taken, row 0 twice and row 2 once, and each is noted both as paid and
        // as free.
        Assert.Equal((1, 3, 3), (Player.GetInt("growthFund.payment"), Player.GetSubJsonTree("growthFund.status.list")!.Count,
            Player.GetSubJsonTree("growthFund.freeStatus.list")!.Count));
        GoHome();
        Tap("PAYMENT_WELFARE");
        Open("GrowthPlanGift");
        Tap("growthList/view/rows/2/take");
        // The step now in row 2 isn't reached yet, so its button leads away from the welfare
        // screen instead.
        Assert.True(Reads("Castle Level 10") && !Screens.IsUIActive("WelfareActivityUI"));
    }

    [Fact]
    public void The_older_growth_plan_gives_only_to_those_who_buy_it()
    {
        Server.Console.Run("growth old");
        LogIn();
        GoHome();
        Tap("PAYMENT_WELFARE");
        Open("GrowthPlanGift");
        Assert.False(Elements.Find<Button>(Hub, "growthList/view/rows/0/take")!.IsEnabled);
        Buy("2501");
        // Counted after buying and before taking, since the taken step drops out of the list.
        var steps = Elements.Find<XList>(Hub, "growthList")!.count;
        Tap("growthList/view/rows/0/take");
        Assert.Equal((steps - 1, 3), (Elements.Find<XList>(Hub, "growthList")!.count, Bag.GetItemCount("DIA2")));
    }

    [Fact]
    public void Gifts_for_everybody_stay_when_the_growth_plan_is_sold_no_more()
    {
        // The registration is put 30 days back less these 20 seconds, so the offer ends while the
        // page is open. It is a const because a static lambda can't capture a local variable.
        const int left = 20;
        Given(static state => state.SetInt("reg_time", Now - 30 * Span.Day + left));
        GoHome();
        Tap("PAYMENT_WELFARE");
        Open("GrowthPlanGift");
        Tap("growthList/view/rows/0/take");
        Assert.True(Reads("See the plan"));
        Step(left);
        Assert.False(Reads("See the plan") || Hub.GetElement("growthOffer").Active);
        Tap("growthList/view/rows/0/take");
        Tap("growthList/view/rows/0/take");
        // The steps go on giving their free goods after the end, but no DIA2, which belong to the
        // paid part.
        Assert.Equal((5, 10, 0), (Bag.GetItemCount("SPDB3"), Bag.GetItemCount("EXP1"), Bag.GetItemCount("DIA2")));
    }

    [Fact]
    public void A_fund_gives_back_more_in_the_end_and_just_what_it_took_before()
    {
        Give("D", 1000);
        var before = Diamonds;
        Tap("PAYMENT_WELFARE");
        Open("WealthManagementGift");
        // Too little is refused and the dialog stays open, so it has to be closed before the next
        // try.
        Lend(50);
        Assert.Equal("FUNDS_play_event18", Messages[^1]);
        Tap("Close");
        Lend(777);
        Assert.Equal(before - 777, Diamonds);
        // While the first fund runs, a second one is refused.
        Tap("fundList/view/rows/1/lend");
        Assert.Equal("FUNDS_play_event10", Messages[^1]);
        Tap("fundList/view/rows/0/lend");
        Tap("ok");
        Tap("Take out");
        // What was only lent wins nothing where spending does.
        Assert.Equal((before, 0), (Diamonds, Server.Players.WithAccount.Single().DiamondsSpent));

        Lend(777);
        FallDue();
        Assert.True(IsMarked());
        Tap("fundList/view/rows/0/lend");
        // What was lent comes back with 38 more: 777 become 815.
        Assert.Equal(before + 38, Diamonds);

        // Nobody is asked any more whether he takes it out too early.
        Lend(777);
        Tap("fundList/view/rows/0/lend");
        // Leaves the question about taking it out early unanswered, so that the fund falls due
        // behind it.
        Tap("ok");
        FallDue();
        Assert.False(Screens.IsUIActive("MessageBox"));

        static bool IsMarked() => Screens.GetUI("WelfareActivityUI")!.FindDeep("WealthManagementGift")!.GetElement("Point").Active;

        // Skips all but the last three seconds of the two days and plays those step by step, so
        // that the open page sees the fund fall due.
        void FallDue()
        {
            const int LastSeconds = 3;
            Time.Rest(2 * Span.Day - LastSeconds);
            Wait(2 * Span.Day - LastSeconds);
            Step(LastSeconds);
            Settle();
        }

        // Works while nothing is lent in row 0; afterwards the same button leads to taking the
        // money back.
        void Lend(int diamonds)
        {
            Tap("fundList/view/rows/0/lend");
            Elements.Find<XNumSelectProcessBar>(Screens.GetUI("InvestmentsInfoUI"), "amount")!.SetNum(diamonds);
            Tap("ok");
        }
    }

    [Fact]
    public void An_address_brings_a_gift_and_letters_with_a_code_that_works_once()
    {
        // By another connection, since the wire would try codes that don't fit.
        var entry = new OtherLord(Server, "device-1");
        entry.Do("ClientAction.sendBindingMail", "mail", "aldric@example.org", "change", 0);
        // The code exists once the mail is sent, so the order matters; it is what follows the last
        // colon in the console's reply.
        entry.Do("ClientAction.setBindingMail", "mail", "aldric@example.org", "change", 0, "pw", "secret",
            "code", Server.Console.Run("codes").Split(": ")[^1]);
        LogIn();
        GoHome();
        Tap("PAYMENT_WELFARE");
        Open("bindMailInfo");
        Tap("addressBtn");
        Assert.Equal((10, "aldric@example.org"), (Bag.GetItemCount("SPDA3"), Text("address")));
        Assert.False(Elements.Find<Button>(Hub, "addressBtn")!.IsEnabled);
        Tap("Close");

        Tap("MORE");
        Tap("GIFT_CODE");
        Tap("subscribe");
        var code = Server.Console.Run("giftcode");
        Join().Do("FeedAction.activateSerialNumber", "code", code);
        // Whoever has closed the letter gets it once more, also when a friend was quicker.
        Tap("Send again");
        Assert.Empty(Refused);
        // A leading space and small letters must not keep the code from being accepted.
        Redeem($" {code.ToLowerInvariant()}");
        Assert.Equal((15, false), (Bag.GetItemCount("SPDA3"), Screens.IsUIActive("GiftCodeUI")));
        Screens.CloseUI("TaskRewardUI");
        UIGiftCode.Show();
        Step(1);
        Redeem(code);
        // After a refusal the screen stays open and keeps what was typed.
        Assert.Equal(("gift_code_used", code), (Refused[^1], Elements.Find<TextInput>(Screens.GetUI("GiftCodeUI"), "code")!.Value));
        AssertInStep();

        // Enter redeems it.
        void Redeem(string text) => Type("code", text);
    }

    /// <summary>
    /// Looked up at each use, since a login or a closed screen would leave an old reference behind.
    /// </summary>
    static GameObject Hub => Screens.GetUI("WelfareActivityUI")!;

    void Open(string tab) => Tap("ToggleInfo/TogglePanel/List/" + tab);
}
