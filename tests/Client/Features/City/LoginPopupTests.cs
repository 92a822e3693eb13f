/*
 * Plays log-ins and checks which pop-ups appear, in what order and how often. The tests bring
 * about an absence, a change of properties or an interrupted session, then call Greeting, which
 * goes home, starts the log-in pop-ups and collects their names while closing them. Calling it
 * twice shows whether something is told only once.
 */
namespace Crownmere.Tests;

public sealed class LoginPopupTests : GameTest
{
    /// <summary>Gifts and news come before an offer, which gives way when there is much to tell.</summary>
    [Theory]
    [InlineData(1, "DailySignInUI", 1)]
    [InlineData(30, "MessageBox TaskRewardUI GuideBindUI DailySignInUI", 0)]
    public void A_few_popups_greet_whoever_comes_back(int days, string news, int offers)
    {
        GrowTo(8);
        // This round uses up what is due already, so the later list holds only what the absence
        // brought.
        Greeting();
        Wait(days * Span.Day);
        LogIn();
        // The offer is counted, not named: after one day two pop-ups minus one name of news leaves
        // 1, after thirty days four minus four leaves 0.
        var popups = Greeting();
        // Which offer it is changes from day to day.
        Assert.Equal((news, offers), (string.Join(' ', popups.SkipLast(offers)), popups.Count - news.Split(' ').Length));
    }

    [Fact]
    public void What_is_near_is_announced_once_and_the_days_points_daily()
    {
        string[] news = ["LoginShowVipUI", "AncientHeraldUI", "CrossWarTipsUI"];
        GrowTo(20);
        GoHome();
        SetsByHand("user_info.vip_lv", "ancient_trailer", "crossWarView");
        Player.UpdatePropertySet(new()
        {
            ["user_info.vip_lv"] = 3, ["ancient_trailer"] = 1, ["ancientView.start_time"] = 0,
            ["crossWarView"] = JsonTree.Create("status", 1, "pre_time", Now - 1, "open_time", Now + 2 * Span.Day,
                "end_time", Now + 3 * Span.Day, "total_end_time", Now + 4 * Span.Day),
        });
        // Intersect keeps the order in which the pop-ups came, so their order is checked along
        // with their presence.
        Assert.Equal(news, Greeting().Intersect(news));
        Assert.Empty(Greeting().Intersect(news));
        Wait(Span.Day);
        // The server knows no such level.
        Player.UpdatePropertySet(new() { ["user_info.vip_lv"] = 3 });
        Assert.Equal(news[..1], Greeting().Intersect(news));
    }

    [Fact]
    public void Who_joined_before_the_game_was_closed_introduces_himself_afterwards()
    {
        const string Welcome = "ShowLotteryHeroUI";
        GuideActionManager.Await("H1", "{}");
        LogIn();
        Assert.Contains(Welcome, Greeting());
        Assert.DoesNotContain(Welcome, Greeting());
    }

    [Fact]
    public void What_had_no_turn_before_he_left_comes_the_next_time()
    {
        const string News = "LoginShowVipUI";
        GoHome();
        UIShowQueueMgr.instance!.ShowOnce(News, Span.Day);
        // No time passes between the queueing and this reset, so the pop-up had no turn and must
        // not count as shown.
        Screens.ResetAllUI();
        LogIn();
        GoHome();
        foreach (var isShown in new[] { true, false })
        {
            UIShowQueueMgr.instance.ShowOnce(News, Span.Day);
            Step(0.3f);
            Assert.Equal(isShown, Screens.IsUIActive(News));
            Screens.CloseUI(News);
        }
    }

    [Fact]
    public void A_gift_that_came_while_he_left_is_told_once_the_next_time()
    {
        GoHome();
        Wait(30 * Span.Day);
        LogIn();
        // Called directly and not through Greeting, so nothing is collected or closed before the
        // reset sweeps it away.
        CityMgr.instance.LoginPopup();
        Screens.ResetAllUI();
        foreach (var isTold in new[] { true, false })
        {
            LogIn();
            Assert.Equal(isTold, Greeting().Contains("MessageBox"));
        }
    }

    /// <summary>The pop-ups of a log-in, each closed as soon as it is there.</summary>
    List<string> Greeting()
    {
        GoHome();
        CityMgr.instance.LoginPopup();
        List<string> popups = [];
        // A step comes before each look at the front. The loop ends only at the main or city
        // screen, so a pop-up that can't be closed would keep it running.
        for (Step(1); FrontToBack.First().Name is not (UIMain.Name or "MainCityUI") and var front; Step(1))
        {
            popups.Add(front);
            Screens.CloseUI(front);
        }
        return popups;
    }
}
