/*
 * Watches pages while their event runs out: they may stay during the time for prizes, and must
 * then close with one message. LookOn does the common work: it moves the clock to ten seconds
 * before a given time, opens a page, lets thirteen seconds pass and returns the name of the page
 * that was in front. The callers then ask whether that page is still open and what was said.
 */
namespace Crownmere.Tests;

/// <summary>The last seconds of an event's play, and those of its prizes, for whoever looks at its page.</summary>
public sealed class EndOfPlayTests() : GameTest(asVeteran: true)
{
    /// <summary>
    /// Seconds left when a page is opened. Steps of Before + 3 end three seconds after the event's
    /// time, which gives the page a moment to notice.
    /// </summary>
    const int Before = 10;

    /// <summary>Their pages are about more than one round, or say themselves what follows it.</summary>
    static readonly HashSet<string> s_staying =
    [
        "ANCIENT", "ANCIENT_ARENA", "ANCIENT_NOTICE", "ARMS_RACE", "BITEFIGHT", "CROSS_ARENA", "CROSS_EMPIRE", "CROSS_PERSONAL",
        "CROSS_UNION", "CROSS_WAR", "HERO_PALACE", "INDIAN_ARROWHEADS", "LEAGUE", "MINE_WAR", "MYTHIC_CALL",
        "REBEL", "UNION_BATTLE", "WEEK_CALL", "WEEK_WABAO", "WORLD_BOSS",
    ];

    /// <summary>Other lords change what these say from second to second.</summary>
    static readonly HashSet<string> s_moving = ["CARRY", "GLAMOUR"];

    /// <summary>
    /// Built from the full list of keys, so a new event is tested without being entered here,
    /// unless it is named among those that stay.
    /// </summary>
    public static TheoryData<string> Events => [.. EventKeys.All.Except(s_staying)];

    [Fact]
    public void Nobody_goes_on_to_buy_what_an_event_needs_that_is_over()
    {
        Server.Console.Run("events LUCKY_GIFT start");
        LookOn("LUCKY_GIFT", "endTime", () =>
        {
            UILuckyGift.Show();
            Settle();
            Tap("AddBtn");
            // The purchase window lies over the event's page when time runs out, and both have to
            // go.
            Assert.True(Screens.IsUIActive("BuyItemsUI"));
        });
        Assert.False(Screens.IsUIActive("LuckyGiftUI") || Screens.IsUIActive("BuyItemsUI"));
    }

    [Fact]
    public void A_fair_that_ends_in_the_middle_of_the_day_sells_its_pass_no_longer()
    {
        Server.Console.Run("events ANCIENT_BAKING start");
        LookOn("ANCIENT_BAKING", "endTime", UIAncientAlchemist.Show);
        Assert.False(Screens.GetUI("AncientAlchemistLevelAwardUI")!.GetElement("Pass").Active);
    }

    [Fact]
    public void The_tasks_of_allies_give_way_to_what_they_have_brought()
    {
        Server.Console.Run("events LEAGUE start");
        LookOn("LEAGUE", "endTime", () =>
        {
            UIAllianceActivityMain.ShowUI();
            Settle();
            Tap("btn_phase_reward");
        });
        // The result takes the front place by itself, and neither the tasks nor the window opened
        // from them remains below.
        Assert.Equal("AllianceActivityFinishedUI", FrontToBack.First().Name);
        Assert.False(Screens.IsUIActive("AllianceActivityMainUI") || Screens.IsUIActive("AllianceActivityReceiveRewardUI"));
    }

    /// <summary>The calendar knows it before the page does.</summary>
    [Theory]
    [InlineData("PERSONAL_ACTIVITY")]
    [InlineData("LUCKY")]
    public void Whoever_looks_at_an_event_that_was_ended_early_reads_it_when_a_new_day_begins(string key)
    {
        Server.Console.Run($"events {key} start");
        LogIn();
        GoHome();
        Open(key);
        var page = FrontToBack.First().Name;
        Server.Console.Run($"events {key} end");
        // Stops three seconds before midnight. Until then the page stays open although the event
        // has been ended, and the steps that follow carry it into the new day.
        var day = TimeMgr.instance.GetNextDayStartTimeStamp() - Now - 3;
        Time.Rest(day);
        Wait(day);
        Assert.True(Screens.IsUIActive(page));
        // Drops what was said on the way here, so the comparison below proves that the message
        // comes exactly once.
        Messages.Clear();
        Step(20);
        Assert.False(Screens.IsUIActive(page));
        Assert.Equal(["msg_event_end"], Messages);
    }

    [Fact]
    public void A_torn_picture_that_was_begun_stays_on_the_table_while_prizes_wait()
    {
        LookOn("THEME_ACTIVITY", "endTime", () =>
        {
            GoHome();
            Tap("THEME_ACTIVITY");
            Step(1);
            Tap("25");
            Tap("pictures/0/go");
        });
        // The picture begun before the end must still be the current one after it.
        Assert.Equal("1", Player.GetString("interestingPuzzle.id"));
    }

    [Theory]
    [MemberData(nameof(Events))]
    public void A_page_stays_open_while_prizes_wait_and_says_why_it_closes(string key)
    {
        Server.Console.Run($"events {key} start");
        LogIn();
        // Only an event whose prizes outlast its play has a time in between to look at. For the
        // others the test goes straight to the closing.
        if (TimeOf(key, "endTime") < TimeOf(key, "showEndTime"))
        {
            var early = LookOn(key, "endTime", () => Open(key));
            Assert.True(Screens.IsUIActive(early));
            // It says the same as to somebody who comes now.
            var shown = Looks(early);
            // The page is closed and opened afresh, then compared with what the one left open had
            // shown. A difference means that the open page missed the change.
            Screens.ResetAllUI();
            Open(key);
            Step(1);
            if (!s_moving.Contains(key))
                Assert.Equal(Looks(early), shown);
        }
        Messages.Clear();
        var page = LookOn(key, "showEndTime", () => Open(key));
        Assert.False(Screens.IsUIActive(page));
        Assert.Equal(["msg_event_end"], Messages);
        Assert.Empty(Refused);
    }

    /// <summary>The calendar shows none of them, so only their own data tell the time.</summary>
    [Theory]
    [InlineData("HERO_PASS", "heroPassView.activity.end_time")]
    [InlineData("NEW_HERO_PASS", "newHeroPassView.activity.end_time")]
    [InlineData("PIONEER1", "pioneerActivity.activity.end_time")]
    [InlineData("BATTLE_PASS", "battleSeasonView.times.prize_time")]
    [InlineData("VARIETY", "varietyStore.et")]
    public void A_page_that_only_its_button_opens_closes_in_time_too(string key, string end)
    {
        Server.Console.Run($"events {key} start");
        LogIn();
        GoHome();
        // Opened once before the end is read from Player, and again after the clock has moved to
        // ten seconds before it.
        OpenFeature();
        Clock.Advance(Player.GetInt(end) - Now - Before);
        LogIn();
        GoHome();
        OpenFeature();
        var page = FrontToBack.First().Name;
        Messages.Clear();
        Step(Before + 3);
        Assert.False(Screens.IsUIActive(page));
        Assert.Equal(["msg_event_end"], Messages);
        // The message may lie on top. Beneath it the city must be in front, with no window of the
        // event left over.
        Assert.Equal("UIMainUI", FrontToBack.First(static screen => screen.Name != "AutoHiddenMessageUI").Name);

        void OpenFeature()
        {
            FeatureDoors.Open(key, null);
            Settle();
            // Makes sure that something has opened, since a door that stays shut would otherwise
            // pass for a page that closed.
            Assert.NotEqual("UIMainUI", FrontToBack.First().Name);
        }
    }

    /// <summary>As the calendar does it.</summary>
    void Open(string key)
    {
        EventKeys.Open(key, ActivityController.GetActivityCalendarData(key)!);
        Settle();
    }

    /// <summary>What can be read on a page but for the clocks, and what looks as if it couldn't be used.</summary>
    static string Looks(string page) => string.Join('\n', Screens.GetUI(page)!.GetComponentsInChildren<Label>()
        .Where(static label => label.GetComponent<XCountdown>() is null).Select(static label => $"{label.Text} {label.Grey}"));

    /// <summary>
    /// Reads the first period in the client's calendar, so the player must have logged in since the
    /// event was started.
    /// </summary>
    static int TimeOf(string key, string end) =>
        Player.GetSubJsonTreeList($"activityCalendar.data.{key}.activityTime")[0].GetInt(end);

    /// <summary>Opens a page some seconds before one of the event's times, and stays. Gives its name.</summary>
    string LookOn(string key, string end, Action show)
    {
        // The first log-in brings the calendar from which the time is read. The second comes after
        // the jump of the clock, so the client starts from what holds at that moment.
        LogIn();
        Clock.Advance(TimeOf(key, end) - Now - Before);
        LogIn();
        Screens.ResetAllUI();
        show();
        Settle();
        // The name is taken before time runs on, because afterwards another screen may be in
        // front.
        var page = FrontToBack.First().Name;
        Step(Before + 3);
        return page;
    }
}
