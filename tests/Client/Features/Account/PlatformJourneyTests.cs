/*
 * Plays whole log-ins against the test server, with the test itself as the application around the
 * game. A test first reaches a guest's city, then as a rule puts itself into IHost.Current and
 * lays an answer into m_answer; Choose sets the platform up, and Arrive or a screen brings the
 * log-in about. Call sends m_answer back from within the game's request, so the answer must be
 * ready before the log-in starts. City tells where the lord has come to, while m_asked and
 * m_reports keep what the game has asked and told.
 */
namespace Crownmere.Tests;

/// <summary>Players of other firms and shops come to their cities. A script plays the application around the game.</summary>
public sealed class PlatformJourneyTests : RoadTest, IHost
{
    /// <summary>The ways in: what the settings call them, what the server does, and how the application answers.</summary>
    static readonly (string Way, string Firm, string Answer, string Account)[] s_ways =
    [
        ("google", "GP", "GoogleSignInSuccessCallback", """{"Id":"TICKET","DisplayName":"Aldric"}"""),
        ("play_game", "google-play", "XPlayGameServiceSigninSuccessCallback", """{"Id":"TICKET","DisplayName":"Aldric"}"""),
        ("facebook", "FB", "FacebookSignInSuccessCallback", """{"Id":"TICKET","DisplayName":"Aldric"}"""),
        ("hms", "HW", "HmsSignInSuccessCallback", """{"OpenId":"TICKET","DisplayName":"Aldric","Token":"T"}"""),
        .. ((string[])["askd", "aybt", "ayouxibt", "damai", "shenqi", "yuedongquan", "pellow"]).Select(static shop =>
            (shop, shop, "onLoginSuccess", $$"""{"uid":"TICKET","user_name":"Aldric","chanell_id":"{{shop}}","token":"T"}""")),
        ("x7sy", "x7sy", "onLoginSuccess", """{"token":"TICKET"}"""),
        .. ((string[])["yijie", "bt"]).Select(static service => (service, service, "LoginResult",
            """{"result":"1","userinfo":{"channeluserid":"TICKET","channelid":"FIRM","username":"Aldric","token":"T"}}"""
                .Replace("FIRM", service))),
    ];

    (string Method, string Text) m_answer;
    /// <summary>
    /// Counts requests, not answers: one sign-in adds 1 although Call tells the answer twice.
    /// </summary>
    int m_asked;

    /// <summary>What shops were told of the lord: 0 he came, 1 he is new.</summary>
    readonly List<int> m_reports = [];

    static string City => GlobalManager.main_actor.GetPropController().GetString("lord.uidk");

    /// <summary>
    /// Firms are asked by a name that ends in .SignIn, shops by _login and services by login.
    /// Whatever else is called gets an empty string and no answer.
    /// </summary>
    public string Call(string function, params string[] arguments)
    {
        if (function.EndsWith(".SignIn") || function is "_login" or "login")
        {
            m_asked++;
            // Some say everything twice.
            IHost.Tell(m_answer.Method, m_answer.Text);
            // A repeated answer must not start a second log-in; the count of IndexAction.index
            // requests in the first test would show it.
            IHost.Tell(m_answer.Method, m_answer.Text);
        }
        if (function == "_setExtData")
            m_reports.Add(JsonTree.Parse(arguments[0])!.GetInt("scene_value"));
        return "";
    }

    public override void Dispose()
    {
        // The host and the platform manager outlive the test. Left as they are, they would give
        // the next test this one's host and adapter.
        IHost.Current = null;
        UserPlatformMgr.instance.m_loginAdapter = null;
        UserPlatformMgr.instance.ForceInit();
        base.Dispose();
    }

    [Fact]
    public void Each_way_in_leads_to_a_city_of_its_own()
    {
        GoToCity();
        IHost.Current = this;
        // The guest's city goes in first, so a way that merely leaves him where he was fails like
        // one that shares a city with another way.
        var cities = new HashSet<string> { City };
        foreach (var (way, firm, answer, account) in s_ways)
        {
            m_answer = (answer, account.Replace("TICKET", Server.Console.Run($"ticket {firm} aldric")));
            Choose(way);
            Arrive();
            Assert.True(cities.Add(City), way);
        }
        // The same account again must find the same city. This arrival and the guest's first one
        // are the 2 added to s_ways.Length below: 14 ways make 16 requests.
        var last = City;
        Arrive();
        Assert.Equal(last, City);

        // Once each, and an answer that comes late leaves him where he is.
        Assert.Equal(s_ways.Length + 2, Served.Count(static line => line.StartsWith("IndexAction.index")));
        var lord = GlobalManager.main_actor;
        IHost.Tell(m_answer.Method, m_answer.Text);
        Run(60);
        Assert.Same(lord, GlobalManager.main_actor);
        AssertInStep();
    }

    [Fact]
    public void A_shop_hears_once_that_a_lord_is_new()
    {
        GoToCity();
        IHost.Current = this;
        m_answer = ("onLoginSuccess", $$"""{"uid":"{{Server.Console.Run("ticket askd aldric")}}","chanell_id":"askd"}""");
        Choose("askd");
        Arrive();
        // The first arrival reports 0 and then 1, and both must be in before the next log-in adds
        // its own 0. The second that follows it lets a wrong fourth report show itself.
        RunUntil(() => m_reports.Count == 2);
        Arrive();
        RunSeconds(1);
        Assert.Equal([0, 1, 0], m_reports);
        AssertInStep();
    }

    [Fact]
    public void Guests_of_a_firm_play_on_this_device_until_they_change_to_an_account()
    {
        GoToCity();
        IHost.Current = this;
        var city = City;
        m_answer = ("GoogleSignInSuccessCallback", $$"""{"Id":"{{Server.Console.Run("ticket GP aldric")}}","DisplayName":"Aldric"}""");
        (ResourceManager.serverConfig["auto_enter_game"], ResourceManager.serverConfig["show_guest_login"]) = (false, true);
        Choose("google");
        GlobalManager.GotoState("UserPlatformLogin");
        RunUntilOpen("PlatformLoginUI");
        Press("PlatformLoginUI", "Play as a guest");
        Arrive(() => Press("MessageBox", "OK"));
        Assert.Equal((city, 0), (City, m_asked));

        GlobalManager.GotoState("UserPlatformLogin");
        RunUntilOpen("PlatformLoginUI");
        Arrive(() => Press("PlatformLoginUI", "Change account"));
        Assert.NotEqual(city, City);
        Assert.Equal(1, m_asked);
        AssertInStep();
    }

    /// <summary>
    /// Covers a firm's error callback, a firm's success without an Id, a shop's failure and a
    /// service's result other than 1. The game has asked once by the time the log-in window opens,
    /// and Play must ask again, which makes 2; an attempt that still counted as under way would
    /// leave it at 1.
    /// </summary>
    [Theory]
    [InlineData("google", "GoogleSignInErrorCallback", "cancelled")]
    [InlineData("google", "GoogleSignInSuccessCallback", "{}")]
    [InlineData("askd", "onLoginFail", """{"error":"cancelled"}""")]
    [InlineData("bt", "LoginResult", """{"result":"2"}""")]
    public void Whoever_gives_up_can_try_again(string way, string answer, string text)
    {
        GoToCity();
        IHost.Current = this;
        m_answer = (answer, text);
        Choose(way);
        GlobalManager.GotoState("UserPlatformLogin");
        RunUntilOpen("PlatformLoginUI");
        Press("PlatformLoginUI", "Play");
        Assert.Equal(2, m_asked);
    }

    [Fact]
    public void A_partners_player_tries_until_both_parts_of_his_ticket_are_right_and_sees_prices_in_dollars()
    {
        GoToCity();
        // The ticket is the name followed by its secret part, so cutting off the six letters of
        // aldric leaves what belongs into PW. The first try sends the name alone and must end in a
        // message.
        var (city, ticket) = (City, Server.Console.Run("ticket brisel aldric"));
        Choose("brisel");
        Assert.StartsWith("US$", PayController.GetPrice(PaymentPriceType.price, ConfigManager.GetConfig("payment_pc_h5", "20300")!));
        GlobalManager.GotoState("UserPlatformLogin");
        RunUntilOpen("BriselLoginUI");
        var form = UIMgr.instance.FindUI("BriselLoginUI")!;
        form.GetWidget<TextInput>("page/UID").Value = "aldric";
        Press("BriselLoginUI", "Play");
        RunUntilOpen("AutoHiddenMessageUI");
        UIMgr.instance.OnEscape();
        Run(30);
        Errors.Clear();
        form.GetWidget<TextInput>("PW").Value = ticket["aldric".Length..];
        Arrive(() => Press("BriselLoginUI", "Play"));
        Assert.NotEqual(city, City);
        AssertInStep();
    }

    [Fact]
    public void Knowing_somebodys_id_opens_nothing_and_the_game_asks_only_once()
    {
        GoToCity();
        IHost.Current = this;
        // A ticket is issued for aldric, yet the answer carries his bare id. The five seconds at
        // the end leave room for a second request, which must not come.
        Server.Console.Run("ticket GP aldric");
        m_answer = ("GoogleSignInSuccessCallback", """{"Id":"aldric","DisplayName":"Aldric"}""");
        Choose("google");
        GlobalManager.GotoState("UserPlatformLogin");
        RunUntilOpen("CommonTipUI");
        RunSeconds(5);
        Assert.Equal(1, m_asked);
    }

    [Fact]
    public void A_linked_account_brings_the_player_back_to_his_city()
    {
        GoToCity();
        IHost.Current = this;
        var city = City;
        m_answer = ("GoogleSignInSuccessCallback",
            $$"""{"Id":"{{Server.Console.Run("ticket GP aldric")}}","DisplayName":"Aldric of Google"}""");
        UILink.ShowUI();
        RunUntilOpen("LinkUI");
        Press("LinkUI", "Google");
        RunUntil(static () => UIMgr.instance.FindUI("LinkUI")!
            .GetComponentsInChildren<Label>().Exists(static label => label.Text == "Aldric of Google"));

        // Another device, whose guest has a city already.
        PlayerPrefs.Open(null);
        // With the stored settings and the secret keeper both gone, the game can't recognise the
        // first guest, and Arrive leads to another city.
        SecretStore.Keeper = null;
        Arrive();
        Assert.NotEqual(city, City);
        UISwitch.ShowUI();
        Run(1);
        Arrive(() => Press("SwitchUI", "Google"));
        Assert.Equal(city, City);
        Arrive();
        Assert.Equal(city, City);

        // Unlinked, it leads there no more, and this device has its guest again.
        Arrive(static () => Game.Account.UnBind(PlayerPrefs.GetString("userID"), "GP", null));
        Assert.NotEqual(city, City);
        Game.Account.Switch("GP");
        RunUntil(static () => UIMgr.instance.IsUIActive("AutoHiddenMessageUI"));
        Assert.NotEqual(city, City);
        AssertInStep();
    }

    /// <summary>
    /// Adapters of the way chosen before are destroyed first, since they are components of sdk_node
    /// and would stay there beside the new one. login_platform is written before ForceInit and Init
    /// set the manager up again, and Run lets the routine get on.
    /// </summary>
    void Choose(string way)
    {
        // Each edition of the game knows one way only.
        foreach (var other in GlobalManager.sdk_node.GetComponents<HostAdapter>())
            other.Destroy();
        ResourceManager.serverConfig["login_platform"] = way;
        UserPlatformMgr.instance.ForceInit();
        GlobalManager.instance.StartRoutine(UserPlatformMgr.instance.Init());
        Run(3);
    }
}
