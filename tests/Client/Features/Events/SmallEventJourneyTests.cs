/*
 * Plays short visits to small events through the real screens: tap, wait, then compare the bag,
 * the player's data and the texts. Begin starts the event on the server, grows the player and goes
 * home, and comes before the taps on the event. Several tests stay on an open page past midnight
 * or past the end of play, to see that it renews itself. The last few need no journey and check
 * single calculations with fixed numbers.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class SmallEventJourneyTests : GameTest
{
    [Fact]
    public void The_board_hands_out_what_is_done_and_leads_to_the_rest()
    {
        Begin("LIANLIANKAN");
        Tap("ACTIVITY");
        Tap("btn_LIANLIANKAN/Icon");
        var before = Bag.GetItemCount("SPDA3");
        Tap("List/0");
        Tap("TakeBtn");
        // The reward is read as a difference, so whatever the bag held before doesn't matter.
        // Taking it must also close the task's own screen, as the board beneath is tapped next.
        Assert.Equal((3, false), (Bag.GetItemCount("SPDA3") - before, Screens.IsUIActive("LuckyLinkTaskUI")));
        Assert.False(Elements.Find<Button>(Screens.GetUI("LuckyLinkUI"), "AllReceiveBtn")!.IsEnabled);
        // What was taken flies over the board.
        Step(2);
        Tap("List/4");
        Tap("TakeBtn");
        // The task of this cell isn't done, so its button leads to where it can be, and both the
        // board and the calendar have to make way.
        Assert.False(Screens.IsUIActive("LuckyLinkUI") || Screens.IsUIActive("ActivityDateUI"));
    }

    [Fact]
    public void Whoever_looks_on_at_midnight_has_his_free_throw_again()
    {
        Wait(TimeMgr.instance.GetNextDayStartTimeStamp() - Now);
        // The day has only just begun here, so the later Wait(Span.Day) crosses one midnight and
        // not two.
        Begin("EXPLORE");
        UIFantasticAdventuret.Show();
        Settle();
        Tap("Throw for free");
        Step(10);
        Assert.Equal("Throw once", Text("once/Label"));
        Wait(Span.Day);
        Assert.Equal("Throw for free", Text("once/Label"));
    }

    [Fact]
    public void Lots_of_the_tavern_count_in_their_week_and_a_free_box_comes_once()
    {
        Begin("WEEK_CALL");
        Give("CALL_SEAL", 10);
        // The hint is already on before anything is drawn, because of the free box. It goes out
        // only once that is taken in the shop below.
        Assert.True(Guide.IsNeedHandle("week_activity.WEEK_CALL"));
        Do(cb => Tavern.Lottery(4, cb));
        Step(1);
        UIMgr.instance.CloseUI("ShowLotteryRewardsUI");
        Tap("ACTIVITY");
        Tap("btn_WEEK_CALL/Icon");
        // The draw is made outside the event's page, and the page must have counted it: 10 of the
        // 20 it asks for.
        Assert.True(Reads("10/20"));
        Tap("Shop");
        Tap("btn_buy");
        Assert.False(Guide.IsNeedHandle("week_activity.WEEK_CALL"));
        Assert.Equal(1, Player.GetInt("limit_call.box_get.2"));
    }

    [Fact]
    public void A_box_of_the_clearance_makes_room_for_the_next_and_its_tickets_are_traded()
    {
        Begin("LUCKY");
        Tap("ACTIVITY");
        Tap("btn_LUCKY/Icon");
        Buy("20300");
        // With the first box bought, the button carries the price of the next one.
        Assert.Contains("1.99", Text("Btn1/Label"));
        Tap("Toggle/2");
        Assert.True(Guide.IsNeedHandle("blastSale.2.1"));
        Tap("hintBtn");
        // Looking at the hint page is enough to put the dot out; nothing has to be bought or
        // collected.
        Assert.False(Guide.IsNeedHandle("blastSale.2.1"));
        Tap("Offers/view/rows/1/Bg");
        Tap("use");
        Assert.Equal(8, Bag.GetItemCount("TICK"));
    }

    [Fact]
    public void A_lord_in_the_ranking_is_given_roses_and_the_record_tells_of_it()
    {
        Give("ROSE", 7);
        Begin("GLAMOUR");
        Wait(4 * Span.Hour);
        Tap("ACTIVITY");
        Tap("btn_GLAMOUR/Icon");
        Tap("SendBtn");
        Tap("Max");
        Tap("use");
        // Max picks all 7 roses, so the bag is empty after sending and the screen for sending
        // closes.
        Assert.Equal((0, false), (Bag.GetItemCount("ROSE"), Screens.IsUIActive("PresentItemsUI")));
        Settle();
        Tap("GiveRanking");
        Assert.NotEqual(Localization.Get("no_place_yet"), Text("MyRankingNo"));
        Tap("SendBtn");
        // No roses are left, so the button in the ranking answers with a message.
        Assert.Equal("Maincity_135", Messages[^1]);
        UIPresentItems.Show(Lord.uidk, "ROSE", 1);
        Settle();
        Assert.Equal("item_desc_ROSE", Messages[^1]);
        Tap("DetailBtn");
        Tap("Record");
        // Seven roses sent in one go make one entry of 7 in the record.
        Assert.Equal("7", Text("item_num"));
    }

    /// <summary>Nor what he can't use.</summary>
    [Fact]
    public void While_the_prizes_wait_nobody_is_offered_roses_that_he_would_be_refused()
    {
        Begin("GLAMOUR");
        Tap("ACTIVITY");
        Tap("btn_GLAMOUR/Icon");
        Tap("DetailBtn");
        Tap("Friend");
        Tap("AddBtn");
        // The time left is read once, before the clock moves, as both calls below need the same
        // span. The pages for friends and for buying are open by then, and Step(2) gives them time
        // to notice the end.
        var left = Player.GetInt("charmerView.times.end_time") - Now;
        Time.Rest(left);
        Wait(left);
        Step(2);
        Assert.DoesNotContain(Screens.GetUI("KingOfCharmUI")!.GetComponentsInChildren<Button>(),
            static button => button.gameObject.Name == "SendBtn");
        Assert.False(Screens.IsUIActive("PresentToFriendUI") || Screens.IsUIActive("BuyItemsUI"));
        // A page that has been open for long may still offer it.
        Give("ROSE", 1);
        // He gets a rose first, so that an empty bag can't be the reason why the screen stays
        // shut.
        UIPresentItems.Show(Join().Player.Key, "ROSE", 1);
        Assert.False(Screens.IsUIActive("PresentItemsUI"));
    }

    [Fact]
    public void Packs_bring_roses_while_the_feast_goes_on()
    {
        GoHome();
        Server.Console.Run("pack 102");
        // The same pack without the event is the comparison: it must bring no roses, so those
        // counted below come from the feast.
        Assert.Equal(0, Bag.GetItemCount("ROSE"));
        Begin("GLAMOUR");
        Buy("102");
        var roses = Bag.GetItemCount("ROSE");
        Assert.True(roses > 0);
        UIShowStoredValueItems.Show("102", ConfigManager.GetConfig("payment_pc_h5", "102")!, 0);
        Settle();
        // The number isn't fixed here. What the pack's page promises has to equal what the
        // purchase really gave.
        Assert.True(Reads($"{roses}"));
    }

    [Fact]
    public void A_copied_link_brings_its_gift_once_and_opens_the_rewards()
    {
        Begin("JOINT_OPS1");
        Tap("ACTIVITY");
        Tap("btn_JOINT_OPS1/Icon");
        Assert.True(Reads(Localization.Get("wold_joint_rule20")));
        Tap("copyBtn");
        Assert.Equal(("Invitation_tips34", "https://example.com/skyharbour"), (Messages[^1], Keys.ReadClipboard()));
        Tap("Close");
        Tap("btn_JOINT_OPS1/Icon");
        Tap("reveiceBtn");
        // The gift is there only after the link was copied and the page opened anew; 1 marks it as
        // collected.
        Assert.Equal(1, Player.GetInt("jointOperationView.act_period_1.reward.1.1"));
        // Whoever looks on for two days sees himself grow in the other game.
        Wait(2 * Span.Day);
        Assert.True(Reads("Harbour level 9"));
    }

    [Fact]
    public void Luck_fills_the_shelf_a_few_times_a_day_and_tasks_bring_coupons_for_it()
    {
        Give("LUCKY_COUPON", 20);
        Give("D", 5000);
        Begin("LUCKY_GIFT");
        Tap("ACTIVITY");
        Tap("btn_LUCKY_GIFT/Icon");
        // The number of draws comes from the rules, so the test follows a change of them. The draw
        // after the last allowed one must bring a message and cost no coupon.
        for (var draws = ConfigManager.rules.GetInt("refresh_time"); draws > 0; draws--)
            Tap("TryBtn");
        var coupons = Bag.GetItemCount("LUCKY_COUPON");
        Tap("TryBtn");
        Assert.Equal(("msg_code_323", coupons), (Messages[^1], Bag.GetItemCount("LUCKY_COUPON")));
        var diamonds = TheLord.Count("D");
        Tap("List/0/Btn");
        Tap("buttons/btn");
        Assert.True(TheLord.Count("D") < diamonds);
        Tap("Toggle/gift");
        Tap("TakeBtn");
        // The draws are used up by now and the coupons unchanged since the count, so the growth
        // comes from the task.
        Assert.True(Bag.GetItemCount("LUCKY_COUPON") > coupons);
        // Whoever looks on at midnight can try his luck again.
        Tap("Toggle/shop");
        Wait(Span.Day);
        // The page was open over midnight and must offer the full number of tries again, without
        // being opened anew.
        Assert.True(Reads(Localization.Get("todayTimes", ConfigManager.rules.GetInt("refresh_time"))));
    }

    [Fact]
    public void The_trial_shows_how_the_lords_of_the_alliances_do()
    {
        Begin("PERSONAL_ACTIVITY");
        Wait(Span.Hour);
        Tap("ACTIVITY");
        Tap("btn_PERSONAL_ACTIVITY/Icon");
        Tap("rankRewardBtn");
        // Lords without an alliance have an empty g_name and would give no name to look for, so
        // the first one with a name is taken.
        var ally = Do(RankController.PersonRankView)!.GetSubJsonTreeList("rank_list").Find(static lord => lord.GetString("g_name") != "");
        Assert.True(Reads(Localization.Get("teleport_function_38", ally!.GetString("g_name"))));
    }

    /// <summary>
    /// The aims are 100, 200 and 300, compared to three decimals. At 150 the first third is full
    /// and the second is filled by 150/200, which gives 0.333 + 0.75/3 = 0.583. The points thus
    /// count against the whole second aim, not from the first one on.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(100, 0.333)]
    [InlineData(150, 0.583)]
    [InlineData(300, 1)]
    public void Each_aim_of_the_trial_fills_a_third_of_the_bar(int points, double filled) => Assert.Equal(filled,
        ActivityController.GetPersonalActivitySliderVal(
            JsonTree.Create("target", JsonTree.Create("1", 100, "2", 200, "3", 300)), points, -1), 3);

    /// <summary>
    /// The odds are the width of the range r1 to r2 in a million, both ends included: 995001 to
    /// 1000000 are 5000 numbers, or 0.50%.
    /// </summary>
    [Theory]
    [InlineData(995001, 1000000, "0.50%")]
    [InlineData(1, 255000, "25.50%")]
    public void Rare_surprises_have_chances_too(int from, int to, string odds) =>
        Assert.Equal(odds, UIBlastSaleDesc.OddsOf(JsonTree.Create("r1", from, "r2", to)));

    [Fact]
    public void What_can_be_taken_stands_before_what_is_still_to_do()
    {
        var tasks = JsonTree.Parse("""{"1":{"num":5},"2":{"num":5},"3":{"num":5},"10":{"num":5}}""")!;
        var view = JsonTree.Parse("""{"task_list":{"1":{"num":9,"reward":1},"3":{"num":5},"10":{"num":2}}}""")!;
        // 3 has reached its 5 and comes first. 10 stands at 2 of 5 and 2 has no entry yet, so they
        // follow, the begun one ahead. 1 is already rewarded and goes last, though its number is
        // the highest.
        Assert.Equal(["3", "10", "2", "1"], UILuckyGift.GetTaskList(tasks, view));
    }

    /// <summary>Lets an event begin for a player who has come far enough, and goes to the city.</summary>
    void Begin(string key)
    {
        // The command answers with "Round" when the event has begun. A mistyped key fails here and
        // not at some later tap.
        Assert.StartsWith("Round", Server.Console.Run($"events {key} start"));
        GrowTo(25);
        GoHome();
    }
}
