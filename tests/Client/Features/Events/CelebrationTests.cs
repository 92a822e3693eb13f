/*
 * Plays the celebration screen and the pages behind its buttons the way a player would: taps go to
 * named elements, and the results are read from texts, the bag, the client's data in Player and
 * the counterpart in Truth. The test framework builds a new instance for each test, so the
 * constructor puts every one of them at home at level 6. Time moves only when a test calls Wait or
 * Step, which is why a Step often stands between a change and the look at the screen.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class CelebrationTests : GameTest
{
    public CelebrationTests()
    {
        GrowTo(6);
        GoHome();
    }

    /// <summary>
    /// Read anew at each use, so an assertion sees the counts after the turn and not those from
    /// before it.
    /// </summary>
    static JsonTree Bought => Player.GetSubJsonTree("gemLotteryView")!;

    [Fact]
    public void Each_day_brings_a_gift_also_at_midnight_while_the_player_is_there()
    {
        Tap("CELEBRATION");
        Tap("NoviceGift");
        Tap("ShowRewardInfo/TakeBtn");
        // Taking the first gift moves the page on to day 2 at once, but its button stays disabled
        // until midnight. The row with index 2 then shows day 4, so an index is not a day number.
        Assert.Equal((10, "Gift of Day 2"), (Bag.GetItemCount("H3S"), Text("ShowRewardInfo/Tip")));
        Assert.False(Elements.Find<Button>(Screens.GetUI("CelebrationUI"), "ShowRewardInfo/TakeBtn")!.IsEnabled);
        Tap("RewardInfo/list/view/rows/2/vb");
        Assert.Equal("Gift of Day 4", Text("ShowRewardInfo/Tip"));

        // Waits exactly to midnight without a new log-in, so the open page itself has to make the
        // button usable again.
        Wait(TimeMgr.instance.GetNextDayStartTimeStamp() - Now);
        Step(1);
        Tap("ShowRewardInfo/TakeBtn");
        Assert.Equal(5, Bag.GetItemCount("CALL_SEAL"));
        Assert.Equal((2, 2), (Truth.GetInt("noobView.login_days"), Player.GetInt("noobView.login_days")));
        // A second log-in on the same day must not count as another day: both counters stay at 2,
        // beside the two gifts taken.
        LogIn();
        Assert.Equal((2, 2, 2),
            (Player.GetInt("login_days"), Player.GetInt("noobView.login_days"), Player.GetSubJsonTree("noobView.state")!.Count));
    }

    [Fact]
    public void What_waits_behind_another_button_marks_only_that()
    {
        // Old marks are cleared first, so the point on the button can come only from what is set
        // below.
        Guide.CleanHandleState("celebration");
        Guide.SetHandleState("celebration.ancient_pioneer.pass.award", true);
        Step(1);
        // The pass award lies under the celebration key too, yet it must not light this button.
        // The novice gift must.
        Assert.False(IsMarked());
        Guide.SetHandleState("celebration.novice", true);
        Step(1);
        Assert.True(IsMarked());

        static bool IsMarked() => Screens.GetUI(UIMain.Name)!.FindDeep("CELEBRATION")!.GetElement("point").Active;
    }

    [Fact]
    public void A_race_rewards_its_targets_ranks_the_lords_and_sends_a_prize_for_the_place()
    {
        Tap("CELEBRATION");
        Tap("CastleGift");
        var before = Bag.GetItemCount("SPDT1");
        Assert.True(IsMarked());
        // The same path is tapped twice because the list moves up after a reward. Two targets are
        // reached, and the third, castle level 7, then stands in row 0 with its button disabled.
        Tap("targer_list/view/rows/0/TakeBtn");
        Tap("targer_list/view/rows/0/TakeBtn");
        Assert.False(IsMarked());
        Assert.Equal((5, "Upgrade your castle to level 7"), (Bag.GetItemCount("SPDT1") - before, Text("targer_list/view/rows/0/buyDesc")));
        Assert.False(Elements.Find<Button>(Screens.GetUI("CelebrationUI"), "targer_list/view/rows/0/TakeBtn")!.IsEnabled);
        Tap("Toggle/rank");
        Assert.True(Reads(Player.GetString("name")));

        // What he reaches in the last seconds counts, and what comes later doesn't.
        Wait(Truth.GetInt("celebration.3.reward_time") - Now - 5);
        // Raises the castle on the server, five seconds before the race is reckoned, and renews
        // the standing so that the ranking knows of it.
        Server.InTurn(() =>
        {
            var lord = Server.Players.Take(TheLord);
            lord.State.SetInt("maincity.building_list.1.build_lv", 7);
            Server.Standing.Renew(lord);
        });
        Wait(Span.Day);
        Assert.Contains("race_prize_3", $"{Mails()}");
        // Growth after the reckoning must leave the recorded castle level at 7.
        GrowTo(12);
        Assert.Equal("7", Truth.GetString("celebration.3.city_lv"));

        // This one looks at the point on the page's own target tab, not at the button in the city.
        static bool IsMarked() => Screens.GetUI("CelebrationUI")!.FindDeep("target")!.GetElement("point").Active;
    }

    [Fact]
    public void The_wheel_turns_for_what_was_bought_and_stops_at_the_prize()
    {
        Tap("CELEBRATION");
        Tap("GemLottery");
        Tap("TurnBtn");
        // With nothing bought the wheel only answers with a message. The purchase then sets the
        // mark, and the turn uses it up.
        Assert.Equal("divination_but_failed", Messages[^1]);
        Buy("2");
        Assert.True(Guide.IsNeedHandle("celebration.gemLottery"));
        Tap("TurnBtn");
        Step(1);
        // One second into the turn the whole screen is blocked against taps. Four seconds later
        // the prize is shown.
        Assert.True(Screens.GetUI("CelebrationUI")!.GetElement("FullScreenBlock").Active);
        Step(4);
        Assert.True(Screens.IsUIActive("SpecialRewardUI"));
        Assert.Equal((1, 1000), (Bought.GetInt("draw_num"), Bought.GetInt("divine_num_add")));
        Assert.False(Guide.IsNeedHandle("celebration.gemLottery"));
    }

    [Fact]
    public void Points_buy_goods_and_presents_until_they_are_gone()
    {
        Server.Console.Run("events SCORE_SHOP start");
        // The event began after the first log-in, so the player logs in again before looking for
        // its button.
        LogIn();
        GoHome();
        Tap("SCORE_SHOP");
        Buy("20602");
        Assert.Contains("1,200", Text("IntegralLbl"));
        Tap("goods/view/rows/0/buy_btn");
        Tap("All");
        Tap("use");
        // "All" takes as many as the 1,200 points pay for: two pieces, which leaves 0 points and
        // the row marked as sold.
        Assert.Equal((2, 0), (Bag.GetItemCount("CALL_STAR"), Player.GetInt("pointStoreView.now_point")));
        Assert.Equal("Sold", Text("goods/view/rows/0/cant_buy_lbl"));

        Wait(2 * Span.Day);
        Tap("ToggleInfo/TogglePanel/List/IntegralStore");
        Tap("RewardBtn");
        Tap("presents/view/rows/0/Btn1");
        Assert.Equal(1, Player.GetInt("pointStoreView.get_reward.1"));
        // A single press of Escape has to close both the store and the celebration screen beneath
        // it.
        Keys.Press(Key.Escape);
        Step(1);
        Assert.False(Screens.IsUIActive("IntegralStoreUI") || Screens.IsUIActive("CelebrationUI"));
    }

    [Fact]
    public void A_linked_phone_brings_its_gift_once()
    {
        Given(static state => state.SetInt("binding_data.phonebind", 1));
        GoHome();
        Tap("CELEBRATION");
        Tap("VIP_BINDING");
        Tap("PhoneInfo/TakeBtn");
        // The phone is linked, but without the VIP level the server refuses the gift. At level 5
        // the same button works, and the value goes from 1 to 2, shown as collected.
        Assert.Equal("phone_gift_vip", Refused[^1]);
        Change(static state => state.SetInt("user_info.vip_lv", 5));
        Tap("PhoneInfo/TakeBtn");
        Assert.Equal(("Collected", 2), (Text("PhoneInfo/TakeBtn/Label"), Truth.GetInt("binding_data.phonebind")));
    }

    [Fact]
    public void A_greater_gift_comes_for_many_days_or_at_once_for_a_VIP_level()
    {
        Tap("CELEBRATION");
        Tap("LoginIns");
        Tap("Down/btn");
        Tap("Raise VIP level");
        Assert.True(Screens.IsUIActive("VIPUI"));

        Given(static state => state.SetInt("user_info.vip_lv", 4));
        GoHome();
        Tap("CELEBRATION");
        Tap("LoginIns");
        Tap("Down/btn");
        Assert.Equal((2, false), (Truth.GetInt("login_days_fn.1"), Screens.IsUIActive("CelebrationUI")));
        // The stones bring their hero in person. Later ones are for his stars.
        StepUntil(static () => Screens.IsUIActive("ShowLotteryHeroUI"), "He doesn't introduce himself.");
        Assert.Equal((20, true), (Bag.GetItemCount("H7S"), Player.GetSubJsonTree("heroView.had.H7") is not null));
        AssertInStep();
        Given(static state => state.SetInt("user_info.vip_lv", 10));
        // Asks for the third gift without the page and without a callback, so Settle has to wait
        // for the result. The hero is there already, and the 80 stones simply join the first 20.
        Bag.GetLoginInsReward(3, null);
        Settle();
        Assert.Equal(20 + 80, Bag.GetItemCount("H7S"));
    }
}
