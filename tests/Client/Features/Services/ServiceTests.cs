/*
 * Plays the game's side offers, such as the survey, review, help, desktop notices and funnel log,
 * as a test player, and checks the player's data, the opened pages or the log lines. Several of
 * them depend on an entry in ResourceManager.serverConfig, so those tests first look at the game
 * without it, then set it and look again. Web pages and notices leave the game through delegates,
 * which the tests replace to catch what would be opened or planned.
 */
namespace Crownmere.Tests;

/// <summary>What the game asks of the player now and then, and what it tells others of him.</summary>
public sealed class ServiceTests : GameTest
{
    const string Page = "https://example.com/crownmere";

    readonly List<string> m_opened = [];

    /// <summary>
    /// xUnit makes a new instance for each test, so Launch then points to that test's own empty
    /// list, and addresses stand there in the order in which they were opened.
    /// </summary>
    public ServiceTests() => WebPages.Launch = m_opened.Add;

    [Fact]
    public void The_survey_of_the_menu_is_answered_once()
    {
        GrowTo(8);
        var diamonds = TheLord.Count("D");
        GoHome();
        Tap("MORE");
        Tap("QUESTION");
        Tap("Building my city");
        Type("3/InputItem", "Elves");
        Tap("SubmitBtn");
        Assert.Equal(diamonds + 100, TheLord.Count("D"));
        Assert.Equal("""["Elves"]""", TheLord.Notes.GetSubJsonTreeList("survey")[3].ToJsonString("con"));
        Assert.DoesNotContain("QUESTION", Actor.GetFeatureController().getCfgByFatherType("MORE", true));
        // The menu entry is gone by now, so this call goes past the menu. The balance must stay at
        // 100 above the start, not 200.
        Do(static cb => Actor.GetOtherController().SubmitSurvey([], cb));
        Assert.Equal(diamonds + 100, TheLord.Count("D"));
    }

    [Fact]
    public void A_proud_lord_is_asked_for_a_review_where_there_is_a_page_for_it()
    {
        GoHome();
        Given(static state => state["show_star"] = true);
        CityMgr.instance.LoginPopup();
        Step(1);
        Assert.False(Screens.IsUIActive("PingFenUI"));

        ResourceManager.serverConfig.SetString("store_page_url", Page);
        // Set anew, so that the second popup doesn't depend on what the first one did with the
        // flag.
        Given(static state => state["show_star"] = true);
        GoHome();
        CityMgr.instance.LoginPopup();
        Step(1);
        Tap("Write a review");
        Assert.Equal([Page], m_opened);
    }

    [Fact]
    public void The_menu_offers_help_where_there_is_some()
    {
        GoHome();
        Assert.DoesNotContain("CONTACT", Actor.GetFeatureController().getCfgByFatherType("MORE", true));
        ResourceManager.serverConfig.SetString("support_mail", "help@crownmere.example");
        ResourceManager.serverConfig.SetString("help_desk_url", Page);
        Tap("MORE");
        Tap("CONTACT");
        Tap("SERVICE");
        Assert.Equal(["mailto:help@crownmere.example", Page], m_opened);
    }

    [Fact]
    public void Whoever_looks_elsewhere_hears_what_is_done_if_he_wants_to()
    {
        List<DesktopNotice> planned = [];
        DesktopNotices.Schedule = notices => planned = notices;
        GoHome();
        Do(static cb => City.UpgradeBuilding("B1", "1", cb));
        GlobalManager.instance.OnApplicationFocus(false);
        Assert.Empty(planned);

        DesktopNotices.AskAtCastle(6);
        Step(1);
        Tap("OK");
        GlobalManager.instance.OnApplicationFocus(false);
        Assert.Contains("Castle", Assert.Single(planned).Text);
        Assert.Equal(City.TryGetBuildOnUpgradeQueenData("1")!.GetInt("time") - Now, planned[0].Seconds);
        // The list still holds the castle's notice here, so it only becomes empty if coming back
        // calls Schedule again with nothing in it.
        GlobalManager.instance.OnApplicationFocus(true);
        Assert.Empty(planned);
    }

    [Fact]
    public void The_funnel_notes_newcomers_only_where_it_is_switched_on()
    {
        FunnelManager.PassBarrier("BR1_1");
        Assert.Empty(Notes());
        ResourceManager.serverConfig["funnel"] = true;
        FunnelManager.PassBarrier("BR1_1");
        FunnelManager.PassBarrier("BR1_2");
        FunnelManager.BuildUpLv("B1", 3);
        FunnelManager.BuildUpLv("B1", 4);
        // Four steps were reported but two lines are expected, so not every step is noted.
        Assert.Equal(2, Notes().Count);
        // Four days are taken off the registration time, and the lord is no newcomer any more: the
        // recharge adds no third line.
        Given(static state => state.SetInt64("reg_time", state.GetInt64("reg_time") - 4 * Span.Day));
        FunnelManager.RechargeCount(1);
        Assert.Equal(2, Notes().Count);

        // The space after the uid keeps out longer ones that begin alike, as 12 would otherwise
        // match 123.
        static List<string> Notes() =>
            LogMgr.Lines(onlyErrors: false).FindAll(static line => line.Contains("funnel " + Player.GetString("lord.uid") + " "));
    }
}
