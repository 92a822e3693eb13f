/*
 * Plays a lord through the calendar, the gifts for staying and for coming back, the baking round
 * and the arms race. The tests act through Tap on the screens or through Do on the controllers,
 * and move events on with console commands, waits or leaps of the server's clock. They then
 * compare what the game holds in Player with the bag, the notes of the server under TheLord, and
 * the last entries of Messages and Refused. Order matters within a test: state is given before the
 * screen that shows it is opened, and counts are taken before the deed that changes them.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class EventJourneyTests : GameTest
{
    /// <summary>
    /// The key under which the building is written into building_list and the one at which soldiers
    /// are trained; the two must be the same.
    /// </summary>
    const string Barracks = "41";

    [Fact]
    public void The_calendar_tells_what_is_closed_or_still_to_come()
    {
        // One level short of the 5 that the message must name. At 5 the same tap opens the arms
        // race, as the next test needs.
        GrowTo(4);
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_ARMS_RACE/Icon");
        Assert.Contains(" 5", Messages[^1]);

        Server.Console.Run("events MYTHIC_CALL end");
        // The calendar is closed and opened again after each command, so that the tap meets
        // buttons made after the change and not those from before it.
        Tap("Close");
        Tap("ACTIVITY");
        Tap("btn_MYTHIC_CALL/Icon");
        Assert.Equal("activity_notStart", Messages[^1]);
        Server.Console.Run("events MYTHIC_CALL start");
        Tap("Close");
        Tap("ACTIVITY");
        Tap("btn_MYTHIC_CALL/Icon");
        Assert.True(Screens.IsUIActive("PubLotteryUI"));
    }

    [Fact]
    public void Where_an_event_leads_the_player_nothing_lies_before_it()
    {
        GrowTo(5);
        // The noon of its first day is for studies.
        Server.Console.Run("events ARMS_RACE start");
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_ARMS_RACE/Icon");
        Tap("TaskList/0/go");
        Step(1);
        // The calendar and the arms race were both open. Either of them left in this list would
        // cover the place to which the arrow points.
        Assert.Equal([UIMain.Name, "MainCityUI"], FrontToBack.Select(static screen => screen.Name));
        Assert.NotNull(ArrowManager.GetNameArrowShow());
    }

    /// <summary>Also when the clock of the computer is wrong.</summary>
    [Fact]
    public void The_calendar_begins_with_the_day_of_the_server()
    {
        // Only the server leaps ahead, so the device stays three days behind. A calendar made from
        // the device's own clock would begin three days too early.
        Server.Clock.Skip(3 * Span.Day);
        LogIn();
        UIActivityDate.Show();
        Settle();
        Assert.Equal(LanguageCulture.WriteDay(DeviceClock.Now.AddDays(3)), Text("DateXlist/0/buttom"));
    }

    /// <summary>The days of a world that was born in winter begin at one in the morning then.</summary>
    [Fact]
    public void In_summer_an_event_lasts_as_many_days_as_in_winter()
    {
        var winter = Bars();
        Clock.Offset += TimeSpan.FromHours(1);
        // Two empty lists would be equal as well, so the comparison below only means something
        // when there are bars.
        Assert.NotEmpty(winter);
        Assert.Equal(winter, Bars());

        List<string> Bars()
        {
            UIActivityDate.Show();
            Settle();
            // Inactive labels are read too and empty ones dropped. The titles keep their order and
            // their duplicates, so a bar that is lost, added or moved changes the list.
            return [.. Screens.GetUI("ActivityDateUI")!.GetComponentsInChildren<Label>(inactiveToo: true)
                .Where(static label => label.gameObject.Name == "TitleLabel" && label.Text != "").Select(static label => label.Text)];
        }
    }

    [Fact]
    public void Who_stays_gets_one_gift_after_the_other()
    {
        var before = Bag.GetItemCount("RW1");
        // Too early: the first gift is only ready after about a minute, so this call has to be
        // refused and must not use the gift up.
        Do(cb => Activities.TakeRewards(1, cb));
        Assert.Equal("msg_code_1", Refused[^1]);
        Wait(61);
        Assert.Equal(1, Player.GetInt("ViewAccumulateReward.online_reward.list.1.get"));
        Do(cb => Activities.TakeRewards(1, cb));
        Do(cb => Activities.TakeRewards(1, cb));
        // Of the two calls in a row only the first may pay. That makes one item, the id moved on
        // to gift 2, and two refusals together with the one that came too early.
        Assert.Equal((before + 1, 2, 2), (Bag.GetItemCount("RW1"), Player.GetInt("ViewAccumulateReward.online_reward.id"), Refused.Count));
    }

    [Fact]
    public void Who_comes_back_and_rises_finds_gifts_in_the_store()
    {
        // The levels are set just high enough for both level gifts, and the stamina starts at 10
        // so that the rise to 60 can be seen.
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 5);
            state.SetInt("lord.lv", 10);
            state.SetInt("lord.exp", 8000);
            state.SetInt("stamina", 10);
        });
        GoHome();
        Assert.True(Guide.IsNeedHandle("Recharge"));
        Tap("PAYMENT");
        // The first day, the levels 5 and 10, and a meal.
        var before = Bag.GetItemCount("LORE2");
        // The same name is tapped four times, so a gift that was taken must give up its button
        // before the next one can be reached.
        for (var gift = 0; gift < 4; gift++)
            Tap("TakeBtn");
        Assert.Equal((before + 5, 60, 1),
            (Bag.GetItemCount("LORE2"), Player.GetInt("stamina"), Player.GetInt("ViewAccumulateReward.seven_day.id")));
        // What was taken in the store must also count as taken for direct calls. The three
        // refusals are the whole list, so the four taps before were all accepted.
        foreach (var kind in (int[])[2, 3])
            Do(cb => Activities.TakeRewards(kind, cb));
        Do(Activities.GetDailyStamina);
        Assert.Equal(["msg_code_1", "msg_code_1", "msg_code_1"], Refused);
        AssertInStep();

        // Whole seconds are halved, so one may be lost: 1001 gives 500, and 500 + 500 + 2 = 1002
        // still passes midnight.
        var half = (int)(Server.Clock.NextMidnight - Server.Clock.Now) / 2;
        Wait(half);
        Do(static cb => Activities.TakeRewards(1, cb));
        Wait(half + 2);
        // The gift in between hasn't put it off.
        Assert.Equal(1, Player.GetInt("ViewAccumulateReward.seven_day.list.2.get"));
        Do(static cb => Activities.TakeRewards(2, cb));
        Assert.Equal(2, Player.GetInt("ViewAccumulateReward.seven_day.id"));
        // Those for staying begin anew too.
        Wait(15);
        // The gift taken at half time had moved this id on, so 1 shows a new beginning and not a
        // state that was never touched.
        Assert.Equal(1, Player.GetInt("ViewAccumulateReward.online_reward.id"));
    }

    [Fact]
    public void Each_month_of_the_world_has_a_gift_for_all_who_were_away_too()
    {
        var before = TheLord.Count("CHEST3");
        Server.Clock.Skip(95 * Span.Day);
        LogIn();
        LogIn();
        // Nine chests for 95 days away. The lord has logged in twice by now, and the second time
        // must not pay them again.
        Assert.Equal(before + 9, TheLord.Count("CHEST3"));
    }

    /// <summary>
    /// The rows with the time 2000000000 belong together. As exp_time it closes an entry without a
    /// key but not daily_activity_3, while as cross_k_locked it closes that one too, with the same
    /// text.
    /// </summary>
    [Theory]
    [InlineData("""{"open":1,"unLockBuildLv":99}""", "Maincity_259")]
    [InlineData("""{"open":0}""", "word_locked")]
    [InlineData("""{"open":2}""", "Maincity_170")]
    [InlineData("""{"open":1,"exp_time":2000000000}""", "Maincity_498")]
    [InlineData("""{"open":1,"key":"daily_activity_3","exp_time":2000000000}""", "")]
    [InlineData("""{"open":1,"key":"daily_activity_3","cross_k_locked":2000000000}""", "Maincity_498")]
    public void A_closed_event_says_why(string entry, string text)
    {
        Assert.Equal(text == "", ActivityController.CheckUnlock(JsonTree.Parse(entry)!, out var tip));
        // Only the part before the first brace is compared, because the tip may carry a value
        // where the text has a placeholder.
        Assert.StartsWith(text == "" ? "" : Localization.Get(text).Split('{')[0], tip);
    }

    [Fact]
    public void The_end_of_a_round_puts_out_its_dot_and_pays_what_was_left_and_the_next_one_begins_anew()
    {
        Assert.StartsWith("Round", Server.Console.Run("events BAKING start"));
        GrowTo(15);
        GoHome();
        Give("CAKE", 40);
        Do(static cb => BakeMaster.Alchemist.Choose(1, cb));
        // To choose is not enough for a place; only the forty cakes cooked next bring one.
        Assert.Equal((0, false), OwnPlace());
        Do(static cb => BakeMaster.Alchemist.Cook(40, cb));
        Assert.Equal((1, true), OwnPlace());
        // Play is over from here on, but prizes can still be fetched, and the dot has to stay lit
        // for them.
        Server.Console.Run("events BAKING claim");
        Do(BakeMaster.Alchemist.Fetch);
        Assert.True(Guide.IsNeedHandle("activityCalendar.BAKING"));
        var mails = TheLord.Notes.GetInt("mails");
        Wait(Span.Day + 20);
        Assert.False(Guide.IsNeedHandle("activityCalendar.BAKING"));
        // More than one above the old count means at least two new letters.
        Assert.True(TheLord.Notes.GetInt("mails") > mails + 1);
        Do(BakeMaster.Alchemist.Fetch);
        Assert.Equal("msg_event_end", Refused[^1]);
        Server.Console.Run("events BAKING start");
        // The same fetch that was refused after the end is answered again in the new round, and
        // both values are back at 0.
        Assert.Equal((0, 0), (Do(BakeMaster.Alchemist.Fetch)!.GetInt("world_point"), Player.GetInt("bakeMasterView.ab_state")));
        AssertInStep();

        (int Place, bool IsListed) OwnPlace()
        {
            // Asks the server anew at each call and looks in two places that must agree: my_rank,
            // which is 0 without a place, and the rows, searched for the lord's own key.
            var ranking = Do(BakeMaster.Alchemist.Rank)!;
            return (ranking.GetInt("my_rank"), ranking.GetSubJsonTreeList("rank_list").Exists(row => row.GetString("uid") == TheLord.Key));
        }
    }

    [Fact]
    public void Soldiers_who_are_trained_open_boxes_of_the_arms_race()
    {
        const int soldiers = 150, seconds = 60;
        Given(state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetSubJsonTree("maincity.building_list." + Barracks,
                JsonTree.Create("build_idu", Barracks, "build_id", "B7", "build_lv", 9, "start_time", 0));
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 90000, "R", 90000, "G", 90000, "S", 9000, "I", 9000, "D", 0));
        });
        // By night the stage asks for soldiers, among others.
        Wait((int)(Server.Clock.NextMidnight - Server.Clock.Now));
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_ARMS_RACE/Icon");
        Tap("Close");
        Tap("Close");
        // The dot must be out before the training, or its light afterwards would prove nothing.
        Assert.False(Guide.IsNeedHandle("activityCalendar.ARMS_RACE"));

        City.TrainSoldierBuilding("S1", Barracks, soldiers, seconds, ZemCityController.TrainSoldierType.Normal, null);
        Settle();
        Assert.True(Screens.IsUIActive("ActivityScoreProcessChangeUI"));
        Assert.True(Guide.IsNeedHandle("activityCalendar.ARMS_RACE"));
        Tap("ArmsRaceRewardScoreProcess");
        Tap("StageBoxes/BoxList/0/btnReward");
        Assert.Equal((1, 1), (Player.GetInt("armsRaceView.MEDAL"), Player.GetInt("armsRaceView.stage_box.1")));
        Tap("XDailyBox/BoxList/0/btnReward");
        // The stage box and the daily box are both taken now, so nothing is left for which the dot
        // could shine.
        Assert.False(Guide.IsNeedHandle("activityCalendar.ARMS_RACE"));
        AssertInStep();

        // The next stage has boxes of its own, whatever it asks for.
        Screens.CloseUI("ArmsRaceUI");
        // stage_et is used as the seconds that are left; one more steps over the border into the
        // next stage.
        Wait(Player.GetInt("armsRaceView.stage_et") + 1);
        Assert.Equal(0, Player.GetInt("armsRaceView.stage_score"));
        // Each kind of deed is counted once, because the test can't know which of them this stage
        // rewards.
        Server.InTurn(() =>
        {
            foreach (var deed in Enum.GetValues<Deed>())
                Server.Actions.Group<Crownmere.Server.ArmsRaceActions>().Count(Server.Players.Take(TheLord), deed, "", 1);
        });
        Settle();
        // A new stage clears its own box, while the daily box stays taken until midnight.
        Assert.Equal((0, 1), (Player.GetInt("armsRaceView.stage_box.1"), Player.GetInt("armsRaceView.daily_box.1")));
        // And so has the next day.
        Wait((int)(Server.Clock.NextMidnight - Server.Clock.Now) + 15);
        Assert.Equal(0, Player.GetInt("armsRaceView.daily_box.1"));
    }
}
