/*
 * Checks that a game left running over midnight, or while the server counts deeds, shows the same
 * as one opened afresh. The usual path is to read the screen as it stayed, reset the screens or
 * log in again, read once more and compare the two texts. Shown gathers the state of the main
 * screen for this, and Words the labels of a single screen. Tests that cross midnight with a
 * screen open first rest until a few seconds before it and then step over it. Others hold the
 * scroll position, a late report and a letter to allies to the same change of day.
 */
using Crownmere.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class MidnightTests() : GameTest(asVeteran: true)
{
    /// <summary>
    /// Red dots that Shown asks the guide for by name. Those on the buttons of the main screen are
    /// read from the buttons themselves.
    /// </summary>
    static readonly string[] s_dots = ["activityCalendar.H_CROSS_ARENA.attackNum", "activityCalendar.H_CROSS_ARENA.getReward",
        "activityCalendar.hero_fighter.0", "activityCalendar.ANCIENT", "themeActivities.32", "celebration.integral_store",
        "watchStarActivity", FriendController.EVENT_Friend_Onekey];

    /// <summary>All that is open to the player, the buttons of the main screen, red dots of events, and the goods of the day.</summary>
    static string Shown => string.Join('\n', ConfigManager.GetConfig("f_funtion_unlock_h5")!.GetKeys()
        .Where(static id => Game.Features.CheckFeatureIsUnlock(id)).Concat(s_dots.Where(Game.Guide.IsNeedHandle))
        .Concat(Screens.GetUI(UIMain.Name)!.GetComponentsInChildren<UIFunctionButton>().Select(static button =>
            button.m_id + (button.gameObject.Find("point") is { ActiveSelf: true } ? " has a red dot" : " has a button")).Order())
        .Append(Player.GetString("res_pay_id")));

    [Fact]
    public void Who_stays_over_midnight_sees_what_a_new_log_in_shows()
    {
        GoHome();
        // He has bought them today, and his friends have their gifts.
        Player.SetString("res_pay_id", "", true);
        Do(static cb => Game.Friends.GetAndSendGift(cb, false));
        for (var day = 1; day <= 26; day++)
        {
            // Twenty seconds past midnight leave the client time to ask for the new day.
            Wait(TimeMgr.instance.GetNextDayStartTimeStamp() - Now + 20);
            // Events begin and end at these midnights.
            if (day is not (2 or 3 or 4 or 7 or 8 or 11 or 13 or 14 or 15 or 25 or 26))
                continue;
            // Has to be read before the reset and the log-in, which would replace what the running
            // game came to show by itself.
            var shown = Shown;
            Screens.ResetAllUI();
            LogIn();
            GoHome();
            Assert.Equal(Shown, shown);
        }
        // Nobody reads at midnight that something is over which he hasn't asked for.
        Assert.Empty(Refused);
    }

    [Fact]
    public void A_hunt_of_yesterday_is_no_part_of_the_new_day_however_late_the_game_hears_of_it()
    {
        SetsByHand("TaskView");
        // Kept from before midnight, to be given to the server's clock again further down.
        var evening = Now;
        Tell<FarDeeds>(Deed.MonsterKind, 1);
        Assert.Equal(1, Done());
        Wait(TimeMgr.instance.GetNextDayStartTimeStamp() - Now + 20);
        // Reports the hunt with the clock put back to the evening, so it arrives after midnight
        // but bears yesterday's time. The 0 is returned merely because the call wants a value.
        Server.Clock.StandStill(() =>
        {
            Tell<FarDeeds>(Deed.MonsterKind, 1);
            return 0;
        }, evening);
        Assert.Equal(0, Done());
        // A hunt of the new day still counts, so the 0 above doesn't come from counting having
        // stopped.
        Tell<FarDeeds>(Deed.MonsterKind, 1);
        Assert.Equal(1, Done());

        static int Done() => Player.GetInt("TaskView.index_arr." + TaskController.GetDailyTaskId(TASK_SUB_TYPE.Type_Monster));
    }

    [Fact]
    public void Allies_find_the_same_in_their_cart_whoever_comes_first_when_it_has_arrived()
    {
        var friend = new OtherLord(Server, "device-2");
        Server.Console.Run("events CARRY end");
        Wait(60);
        // The player reads his letter first, through the client, and the ally afterwards on a
        // device of his own. The order in which they come must not change the reward.
        var mine = Left(Mails(), id => Do(cb => Ask("MailAction.readMail", JsonTree.Create("mail", id), cb))!);
        Assert.Equal(mine,
            Left(friend.Do("MailAction.getMailInfo", "type", 0).GetTree("mail"), id => friend.Do("MailAction.readMail", "mail", id)));

        // Takes the one letter with the title of the cart, and fails if there is none or a second.
        // The reader is passed in because the two lords ask the server in different ways.
        static string Left(JsonTree mails, Func<string, JsonTree> read) => $"{read(mails.Values.OfType<JsonTree>()
            .Single(static mail => mail.GetString("preview1.key") == "cart_left_title").GetString("id"))["reward"]}";
    }

    /// <summary>Screens that are drawn from what was told when they were opened.</summary>
    static readonly Dictionary<string, Action> s_screens = new()
    {
        ["PersonalActivityUI"] = UIPersonalActivity.Show, ["MiningAreaUI"] = UIMiningArea.Show, ["LoginInsUI"] = UILoginIns.Show,
        ["DailyActivityUI"] = static () => UIDailyActivity.Show(2), ["ActivityDateUI"] = static () => UIActivityDate.Show(),
        ["ActivityUI"] = static () => UIActivity.Show(),
        ["StrongestUnionTechOperationUI"] = static () => UIStrongestUnionTechOperation.Show("1", "AT_DRILL"),
    };

    /// <summary>
    /// Just the names go to the theory. The test looks up the action for each of them in the
    /// dictionary.
    /// </summary>
    public static TheoryData<string> OpenScreens => [.. s_screens.Keys];

    [Theory]
    [MemberData(nameof(OpenScreens))]
    public void A_screen_that_stays_open_over_midnight_shows_the_new_day(string screen)
    {
        GoHome();
        // The second round meets a game that has already gone through one midnight.
        for (var night = 0; night < 2; night++)
        {
            s_screens[screen]();
            // Stops three seconds short of midnight, so that the screen is open when the day
            // changes.
            var evening = TimeMgr.instance.GetNextDayStartTimeStamp() - Now - 3;
            // The same span goes to the device's time and to the server's wait, which keeps the
            // two together.
            Time.Rest(evening);
            Wait(evening);
            // Passes midnight after 3 seconds and leaves 17 for the screen to renew itself.
            Step(20);
            Settle();
            // Taken before the reset, as the screen that lived through midnight is the one under
            // test.
            var shown = Words(screen);
            Screens.ResetAllUI();
            GoHome();
            s_screens[screen]();
            Settle();
            Step(1);
            Assert.Equal(Words(screen), shown);
            Screens.ResetAllUI();
            GoHome();
        }
    }

    [Fact]
    public void Another_day_on_which_the_player_is_here_counts_on_an_open_board()
    {
        // Begins at midnight, so that the restarted event has a whole first day and the next
        // midnight makes the second.
        Wait((int)(Server.Clock.NextMidnight - Now));
        Server.Console.Run("events LIANLIANKAN end");
        Server.Console.Run("events LIANLIANKAN start");
        LogIn();
        GoHome();
        UILuckyLink.Show();
        Settle();
        Assert.True(Reads("1/3"));
        var day = TimeMgr.instance.GetNextDayStartTimeStamp() - Now - 3;
        Time.Rest(day);
        Wait(day);
        // Not all games ask for the new day at once.
        Wait(20);
        // The board was not opened again, so the open one must have moved from 1/3 to 2/3 by
        // itself.
        Assert.True(Reads("2/3"));
    }

    /// <summary>Lists of tasks, and how the player comes to them.</summary>
    static readonly Dictionary<string, (Action Show, string Way)> s_tasks = new()
    {
        ["DailyActivityUI"] = (static () => UIDailyActivity.Show(5), ""), ["BenefitsBoxTaskUI"] = (UIBenefitsBox.Show, "TaskBtn"),
        ["WarReserveGetUI"] = (UIWarReserve.Show, "TicketBtn"),
        ["ThemeActivitiesUI"] = (UIThemeActivities.Show, "ToggleInfo/TogglePanel/List/32"),
        ["ComeBackSevenDayTaskUI"] = (static () => UIComeBackActivity.Show("SevenDay"), ""),
        ["WatchStarUI"] = (static () => UIWatchStar.Show("NewStarTrial"), ""),
        ["ExpeditionUI"] = (static () => UIExpedition.Show(true, 0), ""),
        ["BattleSeasonUI"] = (static () => UIBattleSeason.Show("TaskBox"), "Toggle/2"),
    };

    /// <summary>
    /// Names of the screens, with which the test finds both the action and the way to the list.
    /// </summary>
    public static TheoryData<string> TaskLists => [.. s_tasks.Keys];

    [Theory]
    [MemberData(nameof(TaskLists))]
    public void An_open_list_of_tasks_shows_what_an_army_has_done_meanwhile(string screen)
    {
        GoHome();
        Open();
        var before = Words(screen);
        // Starts watching the page and gives back a function that tells which jumps there were. It
        // is asked before the screens are reset.
        var jumps = Browse(Screens.GetUI(screen)!);
        Server.InTurn(() =>
        {
            // Every group of actions counts three monsters, so whichever event feeds the list has
            // news for it.
            foreach (var group in Server.Actions.Groups)
                group.Count(Server.Players.Take(TheLord), Deed.MonsterKind, "", 3);
        });
        Settle();
        Wait(2);
        Assert.Empty(jumps());
        var shown = Words(screen);
        Screens.ResetAllUI();
        GoHome();
        Open();
        // Shows that the deed really changed the list. Without this, a screen that ignores the
        // deed both times would pass the comparison below.
        Assert.NotEqual(before, shown);
        Assert.Equal(Words(screen), shown);

        void Open()
        {
            s_tasks[screen].Show();
            Settle();
            // An empty way means that the list is on the screen that Show opens. Otherwise one
            // more tap leads to it.
            if (s_tasks[screen].Way is not "" and var way)
                Tap(way);
            Step(1);
        }
    }

    /// <summary>Whether the page asks in one step or two, lays itself out a frame later, or follows a clock.</summary>
    [Theory]
    [InlineData("JointOperationUI")]
    [InlineData("LuckyGiftUI tasks")]
    [InlineData("ThemeActivitiesUI days")]
    [InlineData("StoredValueUI")]
    public void A_page_that_renews_itself_at_midnight_stays_where_the_player_reads(string page)
    {
        GoHome();
        // Eight seconds instead of three, because the page has to load and settle before the day
        // changes.
        var evening = TimeMgr.instance.GetNextDayStartTimeStamp() - Now - 8;
        Time.Rest(evening);
        Wait(evening);
        Samples.Open(page);
        StepUntil(static () => Samples.AreReady, page);
        Step(0.5f);
        var jumps = Browse(Screens.GetUI(Samples.ScreenOf(page))!);
        // Goes beyond the 8 seconds that were left, with at least 6 more for the page to ask and
        // lay itself out anew.
        Step(14);
        Settle();
        Assert.Empty(jumps());
    }

    [Fact]
    public void What_takes_the_place_of_an_event_that_ends_at_midnight_begins_at_its_start()
    {
        // With these gone, a long list follows the one that ends tonight.
        foreach (var shortList in (ReadOnlySpan<int>)[6, 7])
            Server.Console.Run($"events daily_activity_{shortList} end");
        LogIn();
        GoHome();
        var evening = TimeMgr.instance.GetNextDayStartTimeStamp() - Now - 3;
        Time.Rest(evening);
        Wait(evening);
        UIDailyActivity.Show(0);
        Settle();
        Step(0.5f);
        var (list, before) = (Screens.GetUI("DailyActivityUI")!.GetWidget<ScrollView>("TaskList"), Text("title"));
        list.ScrollBy(Key.PageDown);
        // Makes sure that the old list has really been scrolled away from its start, or the last
        // check would prove nothing.
        Assert.True(list.gameObject.LocalPosition.Y > 1);
        Step(8);
        Settle();
        // Another title means that another event has taken the place of the one that ended.
        Assert.NotEqual(before, Text("title"));
        // A list too short to scroll would stand at 0 anyway, so the new one must be long enough
        // to have kept the old position.
        Assert.True(list.CanScroll);
        Assert.Equal(0, list.gameObject.LocalPosition.Y, 1f);
    }

    /// <summary>All that can be read on a screen but for the clocks.</summary>
    static string Words(string screen) => string.Join('\n', Screens.GetUI(screen)!.GetComponentsInChildren<Label>()
        .Where(static label => label.gameObject.Active && label.GetComponent<XCountdown>() is null).Select(static label => label.Text));
}
