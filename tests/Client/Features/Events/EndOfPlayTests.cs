namespace Crownmere.Tests;

/// <summary>The last seconds of an event's play, and those of its prizes, for whoever looks at its page.</summary>
public sealed class EndOfPlayTests() : GameTest(asVeteran: true)
{
    const int Before = 10;

    static readonly (string Key, string Page, Action Show)[] s_events =
    [
        ("LIANLIANKAN", "LuckyLinkUI", UILuckyLink.Show), ("MINERAL_TYCOON", "MineralTycoonUI", UIMineralTycoon.Show),
        ("JUNGLE_EXPLORE", "JungleAdventureUI", UIJungleAdventure.Show), ("BAKING", "AlchemistUI", UIAlchemist.Show),
        ("ANCIENT_CARRY", "AncientTransportCartUI", UIAncientTransportCart.Show), ("HERO_FIGHTER", "HeroFightUI", UIHeroFight.Show),
        ("ANCIENT_PIONEER", "AncientEmpirePioneerUI", UIAncientEmpirePioneer.Show), ("WELFARE_BOX", "BenefitsBoxUI", UIBenefitsBox.Show),
        ("FESTIVAL_ACTIVITY", "FestivalActivityUI", UIFestivalActivity.Show),
        // These have no time for prizes.
        ("ARMS", "WarReserveUI", UIWarReserve.Show), ("AUTUMN_TREASURE", "AutumnTreasureHuntUI", UIAutumnTreasureHunt.Show),
        ("BIG_LOTTO", "TimeLotteryUI", UITimeLottery.Show), ("HERO_EVENT", "HeroExpeditionUI", UIHeroExpedition.Show),
        ("LUCK_DRAW", "DivinationNewUI", UIDivinationNew.Show),
        ("PUZZLE", "PuzzleUI", static () => UIPuzzle.Show(Player.GetTree("activityCalendar.data.PUZZLE"))),
        ("SCORE_SHOP", "IntegralStoreUI", static () => UICelebration.Show("IntegralStore")),
        ("STARGAZING", "WatchStarUI", static () => UIWatchStar.Show("WatchStarFestival")),
    ];

    [Fact]
    public void Nobody_goes_on_to_buy_what_an_event_needs_that_is_over()
    {
        Server.Console.Run("events LUCKY_GIFT start");
        LookOn("LUCKY_GIFT", "endTime", () =>
        {
            UILuckyGift.Show();
            Settle();
            Tap("AddBtn");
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
        Assert.Equal("AllianceActivityFinishedUI", FrontToBack.First().Name);
        Assert.False(Screens.IsUIActive("AllianceActivityMainUI") || Screens.IsUIActive("AllianceActivityReceiveRewardUI"));
    }

    [Fact]
    public void Whoever_looks_at_his_trial_when_a_new_day_begins_reads_that_it_is_over()
    {
        GoHome();
        UIPersonalActivity.Show();
        Settle();
        Server.Console.Run("events PERSONAL_ACTIVITY end");
        var day = TimeMgr.instance.GetNextDayStartTimeStamp() - Now - 3;
        Time.Rest(day);
        Wait(day);
        Messages.Clear();
        Step(6);
        Assert.False(Screens.IsUIActive("PersonalActivityUI"));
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
        Assert.Equal("1", Player.GetString("interestingPuzzle.id"));
    }

    [Fact]
    public void A_page_stays_open_while_prizes_wait_and_says_why_it_closes()
    {
        foreach (var (key, page, show) in s_events)
        {
            Server.Console.Run($"events {key} start");
            LogIn();
            if (TimeOf(key, "endTime") < TimeOf(key, "showEndTime"))
            {
                LookOn(key, "endTime", show);
                Assert.Equal((page, true), (page, Screens.IsUIActive(page)));
                // It says the same as to somebody who comes now.
                var shown = Looks(page);
                Screens.ResetAllUI();
                show();
                Settle();
                Step(1);
                Assert.Equal(Looks(page), shown);
            }
            Messages.Clear();
            LookOn(key, "showEndTime", show);
            Assert.Equal((page, false), (page, Screens.IsUIActive(page)));
            Assert.Contains("msg_event_end", Messages);
        }
        Assert.Empty(Refused);
    }

    /// <summary>What can be read on a page but for the clocks, and what looks as if it couldn't be used.</summary>
    static string Looks(string page) => string.Join('\n', Screens.GetUI(page)!.GetComponentsInChildren<Label>()
        .Where(static label => label.GetComponent<XCountdown>() is null).Select(static label => $"{label.Text} {label.Grey}"));

    static int TimeOf(string key, string end) =>
        Player.GetSubJsonTreeList($"activityCalendar.data.{key}.activityTime")[0].GetInt(end);

    /// <summary>Opens a page some seconds before one of the event's times, and stays.</summary>
    void LookOn(string key, string end, Action show)
    {
        LogIn();
        Clock.Advance(TimeOf(key, end) - Now - Before);
        LogIn();
        Screens.ResetAllUI();
        show();
        Settle();
        Step(Before + 3);
    }
}
