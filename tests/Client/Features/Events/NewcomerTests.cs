/*
 * Checks what a newcomer is offered as his castle grows and days pass, and what a lord finds who
 * returns after a long absence. The tests bring about a state on the server, by console, by a
 * change to the lord's data or by waiting, and then see whether the client opens, marks, pays or
 * refuses the right things. Waiting moves the days of the tasks on, so the order of waits and taps
 * matters.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>A newcomer's first two weeks, and the welcome for lords who come back.</summary>
public sealed class NewcomerTests : GameTest
{
    [Fact]
    public void A_castle_that_grows_opens_its_events_at_once()
    {
        GoHome();
        string[] events = ["SIGNIN_DAILY", "VARIETY", "THEME_ACTIVITY", "PAYMENT FEEDBACK"];
        // None of them may be open beforehand, or the check after the growth would prove nothing.
        Assert.DoesNotContain(events, Game.Features.CheckFeatureIsUnlock);

        Change(static state => state.SetInt("maincity.building_list.1.build_lv", 12));
        // Tells the client of the level that the server's state has just been given, as a finished
        // build would.
        Player.SetInt("maincity.building_list.1.build_lv", 12, true);
        Wait(2);
        Assert.All(events, id => Assert.True(Game.Features.CheckFeatureIsUnlock(id), id));

        // A build that only begins tells of the old level once more, and fetches nothing for which the player would wait.
        Log.Clear();
        // The same value once more: the client must not take it for growth and ask for the events
        // again.
        Player.SetInt("maincity.building_list.1.build_lv", 12, true);
        Wait(2);
        Assert.DoesNotContain(Log, static line => line.Contains("activityCalendar"));
        Step(1);
        Tap("SIGNIN_DAILY");
    }

    [Fact]
    public void Each_day_has_tasks_and_what_was_collected_opens_chests()
    {
        Assert.Equal(1, Player.GetInt("sevenTaskView1.task_info.1.1"));
        GrowTo(3);
        GoHome();
        Assert.True(Guide.IsNeedHandle("celebration.seven_day"));
        Tap("CELEBRATION");
        Tap("SevenDay");
        var before = Bag.GetItemCount("SPDA2");
        Tap("taskList/view/rows/0/TakeBtn");
        Step(2);
        Tap("taskList/view/rows/1/TakeBtn");
        // Two tasks bring one item and one point each.
        Assert.Equal((2, 2), (Bag.GetItemCount("SPDA2") - before, Player.GetInt("sevenTaskView1.score")));
        Tap("days/2");
        Assert.True(Reads(Localization.Get("activity_tips8", 2)));
        // The next day comes to who waits for it, here and in the city.
        Wait(TimeMgr.instance.GetNextDayStartTimeStamp() - Now + 2);
        Tap("taskList/view/rows/0/TakeBtn");
        // The first task of day 2 adds the third point, with the screen open all the while.
        Assert.Equal(3, Player.GetInt("sevenTaskView1.score"));
        Screens.CloseUI("CelebrationUI");
        // The game doesn't ask at once, so that not all players do it together.
        Wait(Span.Day + 15);
        // By now it is day 3, and its task was noted although the screen was closed.
        Assert.Equal(1, Player.GetInt("sevenTaskView1.task_info.3.1"));
    }

    [Fact]
    public void Each_day_has_bargains_that_can_be_had_so_many_times()
    {
        Give("D", 1000);
        GrowTo(3);
        GoHome();
        Tap("CELEBRATION");
        Tap("SevenDay");
        Tap("kinds/3");
        // Taken after the gift of diamonds, so that only the two purchases count.
        var (before, diamonds) = (Bag.GetItemCount("SPDA4"), Lord.diamond);
        for (var i = 0; i < 2; i++)
        {
            Tap("taskList/view/rows/1/TakeBtn");
            // He isn't asked twice on a day, if he says so.
            if (i == 0)
            {
                Tap("checkbox_bg");
                Tap("btn");
            }
            Step(2);
        }
        // Each purchase brings 5 and costs 135, so two bring 10 for 270.
        Assert.Equal((10, 2, 2 * 135),
            (Bag.GetItemCount("SPDA4") - before, Player.GetInt("sevenTaskView1.snap_info.1.1"), diamonds - Lord.diamond));
        // Day 1 has been used up by the two purchases, and days 2 and 8 can't be bought from on
        // the first day, which makes three refusals.
        foreach (var (day, id) in new[] { (1, "1"), (2, "1"), (8, "1") })
            Do(cb => Activities.SevenSnap(1, day, id, cb));
        Assert.Equal(3, Refused.Count);
    }

    [Fact]
    public void Victories_heroes_places_and_bargains_count_for_a_newcomers_tasks()
    {
        Give("D", 5000);
        // Five days on it is day 6, so the tasks of days 2 to 6 can be looked at together.
        Wait(5 * Span.Day);
        Given(static state =>
        {
            state.SetString("dungeonView.dungeon", "BR1_12");
            state.SetInt("maincity.building_list.1.build_lv", 8);
        });
        GoHome();
        var view = Do(static cb => Activities.SevenTaskView(1, cb))!;
        // The victory and the castle's level already count, while the task of day 5 stands at
        // 99999.
        Assert.Equal((1, 1, 99999), (view.GetInt("task_info.2.8"), view.GetInt("task_info.3.8"), view.GetInt("task_info.5.8")));
        var deals = Do(static cb => Shop.DailyDealView(cb))!;
        Do(cb => Shop.DailyDealBuy(1, deals.GetStringList("list")[0], JsonTree.Empty, cb));
        // Asks for the view again, since the purchase came after the first one.
        Assert.Equal(1, Do(static cb => Activities.SevenTaskView(1, cb))!.GetInt("task_info.6.8"));
        Do(static cb => Activities.GetSevenTask(1, 2, "8", cb));
        Do(static cb => Activities.GetSevenTask(1, 5, "8", cb));
        // The task of day 2 is collected and that of day 5 is not: its 99999 must not pass for a
        // goal that was reached.
        Assert.Equal((1, 0), (Player.GetInt("sevenTaskView1.tast_get_info.2.8"), Player.GetInt("sevenTaskView1.tast_get_info.5.8")));
    }

    [Fact]
    public void Whoever_was_away_for_long_finds_gifts_tasks_and_something_back()
    {
        Give("D", 5000);
        GoHome();
        Server.Console.Run("away 40");
        // The absence shows only at a new login.
        LogIn();
        GoHome();
        Assert.False(Guide.IsNeedHandle("comeBackActivity.rebate"));
        // Pays on the server alone, so the client can't know of it before its next request.
        Server.InTurn(() => Server.Players.Take(TheLord).PayDiamonds(600));
        // The next request, whatever it asks for, tells of it.
        Do(City.WallView);
        Assert.True(Guide.IsNeedHandle("comeBackActivity.rebate"));
        Tap("RETURN");
        Tap("Login");
        var calls = Bag.GetItemCount("CALL_SEAL");
        Tap("TakeBtn");
        // The longer he was away, the more he gets.
        Assert.Equal(3, Bag.GetItemCount("CALL_SEAL") - calls);
        Step(2);
        Tap("Rebate");
        Tap("tasks/view/rows/1/TakeBtn");
        Step(2);
        Tap("SevenDay");
        Tap("taskList/view/rows/0/TakeBtn");
        // The task brings 10 points, and the mark goes out as nothing else is left to take.
        Assert.Equal((10, false), (Player.GetInt("playerReturnTask.score"), Guide.IsNeedHandle("comeBackActivity.seven_day")));
        Step(2);
        Tap("taskList/view/rows/2/TakeBtn");
        // This button leads to the place where the task is done, so the screen has to make way.
        Assert.False(Screens.IsUIActive("ComeBackActivityUI"));
        AssertInStep();

        // When the welcome is over, its door is shut, and what he has reached is in his mailbox.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt("return.score", 40));
        Wait(Player.GetInt("playerReturnTask.e_t") - Now + 5);
        // Five seconds past the end that the client was told, the door has to be gone without a
        // new login.
        Assert.False(Game.Features.CheckFeatureIsUnlock("RETURN"));
        Assert.Contains("return_left", $"{Mails()}");
    }

    [Fact]
    public void A_guest_who_comes_back_is_reminded_once_that_only_this_device_knows_his_city()
    {
        GoHome();
        // Each call lets two more days pass. The reminder comes at the third, after six days, and
        // not again after eight.
        Assert.Equal([false, false, true, false], Enumerable.Range(0, 4).Select(_ => IsReminded()));
        Screens.ShowUI("GuideBindUI");
        Settle();
        Tap("Link account");
        Assert.True(Screens.IsUIActive("LinkUI"));
        AssertInStep();

        bool IsReminded()
        {
            Wait(2 * Span.Day);
            // Closes what an earlier call has opened, or the fourth call would find the third
            // one's window and count it.
            Screens.CloseUI("GuideBindUI");
            UIGuideBind.Remind();
            Settle();
            return Screens.IsUIActive("GuideBindUI");
        }
    }
}
