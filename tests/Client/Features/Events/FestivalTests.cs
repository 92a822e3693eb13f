/*
 * Plays the parts of the festival: daily tasks, pass, dragon, machine, market and the gift of the
 * day. The constructor starts a round and enters the game before each test, so all of them begin
 * in the first theme with play open. View holds what the game itself has counted, and
 * AssertInTune, at the end of most tests, compares it with a fresh answer from the server. The
 * last tests go on to the next round and through the time for prizes to the end.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The festival in its two themes: the first round is that of the sun, the second that of the frost.</summary>
public sealed class FestivalTests : GameTest
{
    public FestivalTests()
    {
        // The order counts: the lord grows first, then the round starts, and the login after it
        // lets the game learn of the festival before the home screen is shown.
        GrowTo(11);
        Server.Console.Run("events FESTIVAL_ACTIVITY start");
        LogIn();
        GoHome();
    }

    static JsonTree View => Player.GetSubJsonTree("easterActivityView")!;

    /// <summary>What the game has counted by itself is what the server knows.</summary>
    void AssertInTune()
    {
        // The copy must be taken before the question, because the answer takes the place of what
        // the game had counted. Without it both texts could come from the same tree and would
        // agree whatever had happened.
        var known = View.Clone();
        FestivalActivityController.EasterActivityView(null);
        Settle();
        Assert.Equal($"{View}", $"{known}");
        AssertInStep();
    }

    [Fact]
    public void Tasks_are_collected_once_more_with_each_pass_and_raise_its_levels()
    {
        Tap("FESTIVAL_ACTIVITY");
        Buy("107");
        Tap("Collect");
        Assert.Equal((40, 1), (Bag.GetItemCount("PT1"), View.GetInt("festival_everyday.daily_reward.5")));
        // Without the other pass this tap only opens the offer and collects nothing. After the
        // purchase the same tap works.
        Tap("Collect again");
        Assert.True(Screens.IsUIActive("SpecialPassRewardUI"));
        Screens.CloseUI("SpecialPassRewardUI");
        Buy("48205");
        Tap("Collect again");
        // The purchase brings 1500 points, and the task pays its 40 once freely and once for each
        // of two passes: 1500 + 120 = 1620. One tap collected for both passes, so the mark goes
        // from 1 to 3.
        Assert.Equal((1500 + 3 * 40, 3), (Bag.GetItemCount("PT1"), View.GetInt("festival_everyday.daily_reward.5")));

        Tap("SpecialPass");
        // A level takes 100 points, so 1620 reach level 16.
        Assert.Equal("16", Text("Level"));
        // Row 15 is level 16, as rows count from 0. One tap there collects all that is due: levels
        // 1 and 16 are both marked 3, while 17, not reached yet, stays 0.
        Tap("list/view/rows/15/luxuryReward/vb");
        Assert.Equal((3, 3, 0),
            (View.GetInt("discount_token.get.1"), View.GetInt("discount_token.get.16"), View.GetInt("discount_token.get.17")));
        AssertInTune();
    }

    [Fact]
    public void A_dragon_that_was_fed_enough_leaves_a_gift_and_another_one_comes()
    {
        Give("TREAT", 400);
        Tap("FESTIVAL_ACTIVITY");
        Tap("FestivalCarnival");
        Tap("BtnSwitch");
        Tap("BtnAtk");
        Step(4);
        Assert.True(Screens.IsUIActive("FestivalCarnivalRewardUI"));
        Screens.CloseUI("FestivalCarnivalRewardUI");
        Step(1);
        // The dragon has eaten 20 of the 400 treats. What it leaves depends on luck, so the next
        // line tests only a range.
        Assert.Equal(380, Bag.GetItemCount("TREAT"));
        Assert.InRange(View.GetInt("festival_orgy.gift_num"), 100, 200);
        Tap("BtnReward");
        Tap("Toggle/task");
        Tap("TaskList/view/rows/0/TakeBtn");
        Assert.Equal(1, View.GetInt("festival_orgy.dragon_reward.1"));
        Screens.CloseUI("FestivalCarnivalRewardDetailUI");
        Step(1);
        Tap("BtnRank");
        Assert.True(Reads(Player.GetString("name")));
        AssertInTune();
    }

    [Fact]
    public void The_machine_takes_treats_and_gives_what_its_reels_show()
    {
        Give("TREAT", 60);
        Tap("FESTIVAL_ACTIVITY");
        Tap("LuckyDraw");
        Tap("RecordInfo");
        Assert.True(Screens.IsUIActive("LuckyDrawRecordUI"));
        Screens.CloseUI("LuckyDrawRecordUI");
        Step(1);
        Tap("PopupList/50");
        Step(6);
        Tap("PopupList/50");
        // The first draw takes 50 of the 60 treats. The second is refused and changes nothing: 10
        // treats stay, and so do the 10 points of the first draw.
        Assert.Equal(("no_enough_item", 10, 10), (Messages[^1], Bag.GetItemCount("TREAT"), View.GetInt("lucky_draw.point")));
        Tap("BoxList/0/btnReward");
        Assert.Equal(1, View.GetInt("lucky_draw.get.1"));
        AssertInTune();
    }

    [Fact]
    public void Whoever_looks_on_when_play_ends_stays_where_he_is_and_sees_what_he_has_drawn()
    {
        Give("TREAT", 60);
        Tap("FESTIVAL_ACTIVITY");
        PlayOn("LuckyDraw", "PopupList/50");
        // The end of play must not close the part or hide the draw that is still being shown.
        Assert.True(Part("LuckyDraw").GetElement("BtnJumpOver").Active);
        PlayOn("DailyTask", "Toggle/target");
        Assert.Equal("target", Part("DailyTask").GetWidget<UIToggleEx>("Toggle").currentTab!.gameObject.Name);
        Assert.False(Reads("Go there"));
        PlayOn("FestivalTask", "ItemVb");
        Assert.False(Reads("Go there"));

        static GameObject Part(string name) => Screens.GetUI("FestivalActivityUI")!.GetElement(name + "View");

        void PlayOn(string part, string what)
        {
            // Moves the end only in what the game knows, three seconds ahead; the server's round
            // goes on. Part and button are tapped while play is open, and the last step crosses
            // the end. Each call must set it anew, since the end of the call before has passed.
            Player.SetInt("easterActivityView.times.end_time", Now + 3, false);
            Tap(part);
            Tap(what);
            Step(3);
        }
    }

    /// <summary>
    /// Each row opens one part, finds it at nothing and gives 1200 of what it counts. The pass
    /// shows levels of 100 points, hence 12 where the others show the number itself.
    /// </summary>
    [Theory]
    [InlineData("FestivalCarnival", "TREAT", "ResInfo/LblNum", "1,200")]
    [InlineData("LuckyDraw", "TREAT", "ResInfo/LblNum", "1,200")]
    [InlineData("Shop", "FEAST_COIN", "StoreItemNum", "1,200")]
    [InlineData("SpecialPass", "PT1", "Level", "12")]
    public void What_armies_and_letters_bring_counts_at_once_in_the_open_part(string part, string item, string label, string shown)
    {
        Tap("FESTIVAL_ACTIVITY");
        Tap(part);
        // Labels are looked up within this part, because two parts have one with the same path.
        var view = Screens.GetUI("FestivalActivityUI")!.GetElement(part + "View");
        Assert.Equal("0", Text(view, label));
        Give(item, 1200);
        Step(1);
        Assert.Equal(shown, Text(view, label));
    }

    [Fact]
    public void Deeds_bring_treats_and_the_market_sells_as_much_as_it_has()
    {
        Give("FEAST_COIN", 1300);
        Give("D", 5000);
        Tap("FESTIVAL_ACTIVITY");
        Do(static cb => Ask("ShopAction.buy", JsonTree.Create("item_id", "SPDA2", "item_num", 1), cb));
        Tap("FestivalTask");
        Assert.Contains("5 of 60", Text("LblItemNum"));
        Tap("Shop");
        Tap("StoreList/view/rows/0/buy_btn");
        Tap("All");
        Tap("use");
        // Two pieces for 1200 of the 1300 coins, 600 each. That was the whole stock, so the line
        // marked as sold is then found in row 9 and no longer at the top.
        Assert.Equal((2, 100), (Bag.GetItemCount("CALL_STAR"), Bag.GetItemCount("FEAST_COIN")));
        Assert.Equal("Sold", Text("StoreList/view/rows/9/cant_buy_lbl"));
        Buy("20700");
        Assert.Equal(4, View.GetInt("time_limit_gift.pack_list.20700"));
        AssertInTune();
    }

    [Fact]
    public void The_way_to_the_barracks_leaves_nothing_before_them()
    {
        // The calendar is opened beneath the festival on purpose: the way to the barracks has to
        // close both.
        UIActivityDate.Show();
        UIFestivalActivity.Show();
        Settle();
        Step(1);
        Tap("FestivalTask");
        Tap("TreasureHuntList/view/rows/2/TakeBtn");
        Step(1);
        Assert.Equal([UIMain.Name, "MainCityUI"], FrontToBack.Select(static screen => screen.Name));
        Assert.NotNull(ArrowManager.GetNameArrowShow());
    }

    [Fact]
    public void Each_day_has_a_gift_and_each_festival_its_own_theme_that_begins_with_nothing()
    {
        Tap("FES_DAILY");
        Tap("BtnBuy");
        // The gift is free once a day, so its dot goes out with the first tap.
        Assert.Equal((30, false), (Bag.GetItemCount("TREAT"), Guide.IsNeedHandle("dailyFreeGiftPack")));
        Wait(TimeMgr.instance.GetNextDayStartTimeStamp() - Now);
        Step(1);
        // The game asks for the new day's offers.
        Settle();
        Tap("BtnBuy");
        Assert.Equal(60, Bag.GetItemCount("TREAT"));
        Screens.CloseUI("DailyFreeGiftPackUI");

        Server.Console.Run("events FESTIVAL_ACTIVITY start");
        Wait(1);
        // The second start changes the theme, and the 60 treats of the first one must be gone and
        // not carried over.
        Assert.Equal(("STARFROST", 0), (View.GetString("times.id"), Bag.GetItemCount("TREAT")));
        Tap("FESTIVAL_ACTIVITY");
        Tap("FestivalCarnival");
        // This one sells no treats, so the way leads to where they are found.
        Tap("ResInfo/BtnAdd");
        Assert.True(Screens.GetUI("FestivalActivityUI").GetElement("FestivalTaskView").Active);
        AssertInTune();
    }

    [Fact]
    public void Prizes_wait_when_play_is_over_and_then_the_festival_goes()
    {
        // A button that is missing and one that is hidden both count as not there.
        static bool HasButton() => GlobalManager.uiRoot.FindDeep("FESTIVAL_ACTIVITY") is { Active: true };

        Give("TREAT", 60);
        Server.Console.Run("events FESTIVAL_ACTIVITY claim");
        Tap("FESTIVAL_ACTIVITY");
        Tap("LuckyDraw");
        Tap("PopupList/5");
        // The draw is refused before anything is paid, so the treats are still whole.
        Assert.Equal(("activity_alreadyEnd", 60), (Messages[^1], Bag.GetItemCount("TREAT")));

        Screens.CloseUI("FestivalActivityUI");
        Step(1);
        // Written straight into the server's notes, since play is over and none of this could be
        // earned through the screens any more.
        Assert.True(HasButton());
        // He has fed the dragon and left all that it brings, with the pass in his hands.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.GetSubJsonTree("events.FESTIVAL_ACTIVITY")!.Merge(JsonTree.Create(
            "today", JsonTree.Create("counted", JsonTree.Create("2", 5)), "counted", JsonTree.Create("2", 30),
            "packs", JsonTree.Create("48204", 1))));
        Wait(View.GetInt("times.prize_time") - Now);
        Step(2);
        Assert.Equal((false, 0), (HasButton(), Bag.GetItemCount("TREAT")));

        // The points have brought him a last level. Nothing of what only this festival takes is there for the next one.
        var (clocks, mails) = (Bag.GetItemCount("SPDA3"), Mails());
        // Only letters whose reward is still waiting are kept; their ids go to the server in one
        // request, joined by commas.
        var gifts = mails.Values.OfType<JsonTree>().Where(static mail => mail.GetInt("reward_fn") == 1)
            .Select(static mail => mail.GetString("id"));
        Do(cb => Ask("MailAction.getMultiMailReward", JsonTree.Create("mail", string.Join(',', gifts)), cb));
        // The gifts must not smuggle in anything that belongs to the festival, so its four items
        // are summed and must give 0.
        Assert.Equal((clocks + 2, 0), (Bag.GetItemCount("SPDA3"),
            new[] { "PT1", "TREAT", "FEAST_COIN", "JRDJ2026SJB" }.Sum(Bag.GetItemCount)));
    }
}
