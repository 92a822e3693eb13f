/*
 * Tests the log-in and payment adapters up to the events they fire. The test plays the
 * application: Call merely notes a request in m_calls, and the answer follows later through
 * IHost.Tell, so a test can look at the moment between the two, when nobody has entered or paid
 * yet. Choose picks and starts the adapters, LogInWith runs a log-in to its end, and the listener
 * set in the constructor writes arrivals into m_entered. Dispose clears the shared state for the
 * next test.
 */
namespace Crownmere.Tests;

/// <summary>Players of other firms and shops log in and pay through the application around the game, which a script plays here.</summary>
public sealed class PlatformTests : GameTest, IHost
{
    const string Shop = """{"uid":"U7","user_name":"Aldric","chanell_id":"C1","token":"T"}""";
    const string Service = """{"result":"1","userinfo":{"channeluserid":"U7","channelid":"C1","username":"Aldric","token":"T"}}""";
    const string Firm = """{"Id":"U7","OpenId":"U7","DisplayName":"Aldric","Token":"T"}""";

    readonly List<string> m_calls = [], m_entered = [];

    /// <summary>
    /// xUnit builds the class anew for each case, so both lists begin empty. The action is Login
    /// here; tests of linking change it to Verify before they log in.
    /// </summary>
    public PlatformTests()
    {
        IHost.Current = this;
        AccountMgr.instance.loginActionType = AccountMgr.enLoginActionType.Login;
        PlayerPrefs.SetInt("in_login", 1);
        GlobalManager.eventService.SetEventListener("third_party_login_on_success", null,
            e => m_entered.Add($"{e.ps.GetString("userID")} {e.ps.GetString("user_name")} {e.ps.GetString("login_platform_id")}"));
    }

    /// <summary>
    /// Without arguments the join leaves a space at the end, which Trim removes:
    /// HmsSignInFragment.SignIn is noted just so. The package name is the one that the test of the
    /// yijie orders looks for.
    /// </summary>
    public string Call(string function, params string[] arguments)
    {
        m_calls.Add($"{function} {string.Join(' ', arguments)}".Trim());
        return function == "getPackageName" ? "game.edition" : "";
    }

    public override void Dispose()
    {
        IHost.Current = null;
        UserPlatformMgr.instance.m_loginAdapter = null;
        UserPlatformMgr.instance.m_payAdapter = null;
        UserPlatformMgr.instance.ForceInit();
        base.Dispose();
    }

    /// <summary>
    /// The last column is the login_platform_id that the event must carry. Firms have a fixed one,
    /// as google-play for play_game, while shops and services enter with the C1 of their answer.
    /// </summary>
    [Theory]
    [InlineData("google", "GoogleSignInFragment.SignIn game-id", "GoogleSignInSuccessCallback", Firm, "google")]
    [InlineData("play_game", "XGameServiceFragment.SignIn", "XPlayGameServiceSigninSuccessCallback", Firm, "google-play")]
    [InlineData("hms", "HmsSignInFragment.SignIn", "HmsSignInSuccessCallback", Firm, "hms")]
    [InlineData("facebook", "FacebookFragment.SignIn", "FacebookSignInSuccessCallback", Firm, "facebook")]
    [InlineData("askd", "_login {}", "onLoginSuccess", Shop, "C1")]
    [InlineData("aybt2", "_login {}", "onLoginSuccess", Shop, "C1")]
    [InlineData("ayouxibt", "_login {}", "onLoginSuccess", Shop, "C1")]
    [InlineData("damai", "_login {}", "onLoginSuccess", Shop, "C1")]
    [InlineData("shenqi", "_login {}", "onLoginSuccess", Shop, "C1")]
    [InlineData("yuedongquan", "_login {}", "onLoginSuccess", Shop, "C1")]
    [InlineData("pellow", "_login {}", "onLoginSuccess", Shop, "C1")]
    [InlineData("yijie", "login Login", "LoginResult", Service, "C1")]
    [InlineData("bt", "login Login", "LoginResult", Service, "C1")]
    public void Each_way_in_asks_the_application_and_enters_with_its_answer(
        string way, string call, string answer, string account, string platform)
    {
        Choose(way);
        Assert.Equal("event_mode", LogInWith(UserPlatformMgr.instance.m_loginAdapter!));
        Assert.Contains(call, m_calls);
        Assert.Empty(m_entered);
        IHost.Tell(answer, account);
        Assert.Equal([$"U7 Aldric {platform}"], m_entered);
        Assert.DoesNotContain(LogMgr.Lines(onlyErrors: false), static line => line.Contains("U7"));

        // Without a host the same adapter must end with init_error, since no callback would come
        // to finish an event_mode log-in.
        IHost.Current = null;
        Assert.Equal("init_error", LogInWith(UserPlatformMgr.instance.m_loginAdapter!));
    }

    /// <summary>
    /// The column ids is userID and as_id with a space between. A log-in gives the device's id and
    /// U7, a link gives U7 and nothing, and after a failure both are empty, which leaves the bare
    /// space. Result 3 is told differently to a player who logs in and to one who links.
    /// </summary>
    [Theory]
    [InlineData(false, "1", "", "DEVICE U7")]
    [InlineData(true, "1", "", "U7 ")]
    [InlineData(false, "3", "s_guest_login", " ")]
    [InlineData(true, "3", "cancel_sign_apple", " ")]
    [InlineData(true, "2", "no_support_Apple", " ")]
    public void An_Apple_account_enters_as_its_device_and_is_linked_by_its_own_id(bool isLink, string result, string told, string ids)
    {
        var account = JsonTree.Empty;
        GlobalManager.eventService.SetEventListener("third_party_login_on_success", null, e => account = e.ps);
        AccountMgr.instance.loginActionType = isLink ? AccountMgr.enLoginActionType.Verify : AccountMgr.enLoginActionType.Login;
        Assert.Equal("event_mode", LogInWith(GlobalManager.sdk_node.AddComponent<AppleLoginAdapter>()));
        Assert.True(UINetworkLoading.IsVisible());
        IHost.Tell("AppleSignInCallback", $$"""{"Result":"{{result}}","Id":"U7","DisplayName":"Aldric","Token":"T"}""");
        Assert.Equal(ids.Replace("DEVICE", Device.Id), $"{account.GetString("userID")} {account.GetString("as_id")}");
        Step(1);
        Assert.Equal(told == "" ? [] : [told], Messages);
        Assert.False(UINetworkLoading.IsVisible());
    }

    [Fact]
    public void Whoever_links_an_account_is_never_taken_for_a_guest()
    {
        Choose("google");
        // The stored login_mode must not matter while the action is Verify: the application is
        // asked, and nobody is entered on the spot.
        PlayerPrefs.SetString("login_mode", "1");
        AccountMgr.instance.loginActionType = AccountMgr.enLoginActionType.Verify;
        Assert.Equal("event_mode", LogInWith(UserPlatformMgr.instance.m_loginAdapter!));
        Assert.Empty(m_entered);
        Assert.Contains(m_calls, static call => call.StartsWith("GoogleSignInFragment.SignIn"));
    }

    /// <summary>
    /// The service is given the price in hundredths, 4.99 becoming 499. Its payment succeeds with
    /// result 0, whereas its log-in succeeded with 1. Neither answer names the article, so the 2701
    /// in the event must come from the order.
    /// </summary>
    [Theory]
    [InlineData("pellow", "onLoginSuccess", Shop, "_pay", "onPaySuccess", """{"price":"4.99"}""")]
    [InlineData("yijie", "LoginResult", Service, "pay 499", "PayResult", """{"result":"0"}""")]
    public void A_shop_takes_the_payment_and_says_when_it_is_done(
        string way, string login, string account, string call, string answer, string payment)
    {
        var paid = new List<string>();
        GlobalManager.eventService.SetEventListener("pay_on_success", null, e => paid.Add(e.ps.GetString("recharge_id")));
        Choose(way);
        IHost.Tell(login, account);
        GlobalManager.eventService.FireEvent("main_player_create");
        var pay = GlobalManager.instance.StartCoroutine<JsonTree>(UserPlatformMgr.instance.m_payAdapter!.StartPay(
            JsonTree.Create("recharge_id", "2701", "c_order_id", "1", "price", 4.99f, "name", "pack_2701")));
        StepUntil(() => pay.isOver, "The payment doesn't begin.");
        Assert.Equal("event_mode", pay.Value!.GetString("error"));
        Assert.Contains(m_calls, each => each.StartsWith(call));
        Assert.Empty(paid);
        IHost.Tell(answer, payment);
        Assert.Equal(["2701"], paid);
    }

    /// <summary>
    /// An initiated status or a payment_id counts as paid; an error leads to pay_on_fail with the
    /// same text.
    /// </summary>
    [Theory]
    [InlineData("""{"status":"initiated"}""", 1, 0)]
    [InlineData("""{"response":{"payment_id":77},"signed_request":"s+s"}""", 1, 0)]
    [InlineData("""{"error":"no money"}""", 0, 1)]
    public void A_payment_with_Facebook_counts_when_it_has_begun(string answer, int paid, int failed)
    {
        var (successes, failures) = (0, 0);
        GlobalManager.eventService.SetEventListener("pay_on_success", null,
            e => successes += e.ps.GetString("recharge_id") == "2701" ? 1 : 0);
        GlobalManager.eventService.SetEventListener("pay_on_fail", null, e => failures += e.ps.GetString("error") == "no money" ? 1 : 0);
        Choose("facebook");
        // Choose selects a payment adapter for pellow and yijie alone, so Facebook's has to be
        // selected separately.
        UserPlatformMgr.instance.SelectPayPlatformAdapter();
        (ResourceManager.serverConfig["pay_page"], ResourceManager.serverConfig["facebookClientToken"]) = (Server.Url, "key-of-the-game");
        GlobalManager.instance.StartRoutine(UserPlatformMgr.instance.m_payAdapter!.StartPay(JsonTree.Create("recharge_id", "2701",
            "world", 2)));
        // No step lies between StartRoutine and this check, so the request must go out at once.
        // The order number joins recharge_id 2701 and world 2 to digits that vary, and v varies
        // too, so those are matched by form.
        Assert.Matches($@"^FacebookFragment.Pay {Server.Url}proxy.php\?method=ShopAction.orderGoods"
            + @"&access_token=key-of-the-game&pid=2701&v=\d+ 2701t2w\d+$", m_calls[^1]);

        IHost.Tell("FacebookPayCallback", answer);
        StepUntil(() => successes + failures > 0, "The game doesn't hear of it.");
        Assert.Equal((paid, failed), (successes, failures));
        // Escaped for an address, s+s becomes s%2Bs, so the search is for that form. Neither it
        // nor the client key may reach the log.
        Assert.DoesNotContain(LogMgr.Lines(onlyErrors: false), static line => line.Contains("key-of-the-game") || line.Contains("s%2Bs"));
    }

    [Fact]
    public void A_service_hears_of_one_zone_where_an_edition_has_no_more_and_of_the_edition_in_each_order()
    {
        Choose("yijie");
        var settings = ResourceManager.clientConfig;
        (settings["c_package"], settings["single_zone_package"]) = ("game.edition", "game.edition");
        GlobalManager.eventService.FireEvent("main_player_create");
        // With c_package equal to single_zone_package the role is reported in zone 1, and without
        // c_package in zone 2. The last four characters of each call show it.
        settings.Remove("c_package");
        GlobalManager.eventService.FireEvent("main_player_create");
        Assert.Equal(["1 S2", "2 S2"], m_calls.Where(static call => call.StartsWith("setRoleData")).Select(static call => call[^4..]));

        var order = JsonTree.Create("recharge_id", "2701", "name", "x");
        GlobalManager.instance.StartRoutine(UserPlatformMgr.instance.m_payAdapter!.StartPay(order));
        StepUntil(() => m_calls[^1].StartsWith("pay"), "The payment doesn't begin.");
        // The longest part of the call is taken for the excerpt. It is Base64 escaped for an
        // address, so it is unescaped before it is decoded.
        var excerpt = Uri.UnescapeDataString(m_calls[^1].Split(' ').MaxBy(static part => part.Length)!);
        Assert.Contains("game.edition", System.Text.Encoding.UTF8.GetString(Convert.FromBase64String(excerpt)));
    }

    /// <summary>
    /// The settings come before the Select calls, and those before StartInitLogin, which needs the
    /// chosen m_loginAdapter. google_client_id returns as the argument game-id in the call expected
    /// of google.
    /// </summary>
    void Choose(string way)
    {
        (ResourceManager.serverConfig["login_platform"], ResourceManager.serverConfig["pay_platform"]) = (way, way);
        ResourceManager.serverConfig["google_client_id"] = "game-id";
        UserPlatformMgr.instance.SelectLoginPlatformAdapter();
        if (way is "pellow" or "yijie")
            UserPlatformMgr.instance.SelectPayPlatformAdapter();
        GlobalManager.instance.StartRoutine(UserPlatformMgr.instance.m_loginAdapter!.StartInitLogin([]));
        Step(0.2f);
    }

    /// <summary>
    /// The result event_mode means that the request is out and the outcome will come as an event;
    /// the caller must then tell the answer itself.
    /// </summary>
    string LogInWith(ILoginAdapter adapter)
    {
        var login = GlobalManager.instance.StartCoroutine<JsonTree>(adapter.StartLogin([]));
        StepUntil(() => login.isOver, "The log-in doesn't end.");
        return login.Value!.GetString("error");
    }
}
