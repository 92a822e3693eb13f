namespace Crownmere.Tests;

/// <summary>What players do with their accounts, from the city to the next log-in and back.</summary>
public sealed class AccountJourneyTests : RoadTest
{
    const string Mail = "aldric@crownmere.example", Password = "castle#1", Phone = "555-0123";

    public override void Dispose()
    {
        UserPlatformMgr.instance.ForceInit();
        base.Dispose();
    }

    [Fact]
    public void An_address_opens_the_city_from_another_home()
    {
        GoToCity();
        var city = City;
        UILink.ShowUI();
        RunUntilOpen("LinkUI");
        Press("LinkUI", "E-mail");
        RunUntilOpen("WelfareActivityUI");
        var link = UIMgr.instance.FindUI("WelfareActivityUI")!.GetElement("addressBtn");
        Listener.Get(link).Click!(link);
        Run(1);
        Link(Mail, Password);
        RunUntil(() => IsLinked() && !UIMgr.instance.IsUIActive("BindMailSetPassWordUI"));
        Assert.True(Reads("LinkUI", Mail));

        MoveToAnotherHome();
        Assert.NotEqual(city, City);
        UISwitchMailLogin.Show(true);
        Run(1);
        Type("SwitchMailLoginUI", "AccountPass", "MailInput", Mail);
        Type("SwitchMailLoginUI", "AccountPass", "CodeInput", "guess#12");
        Press("SwitchMailLoginUI", "Log in");
        RunUntilOpen("AutoHiddenMessageUI");
        Assert.Equal("mobile", PlayerPrefs.GetString("login_platform_id"));
        Type("SwitchMailLoginUI", "AccountPass", "CodeInput", Password);
        Arrive(() => Press("SwitchMailLoginUI", "Log in"));
        Assert.Equal(city, City);

        // The device goes on with that, also after a restart of the server.
        StopServer();
        StartServer();
        RunUntil(() => State != "City");
        RunUntil(IsHome);
        Assert.Equal(city, City);
        Assert.DoesNotContain(Password, PlayerPrefs.GetString("userPW"));
        AssertInStep();
    }

    [Fact]
    public void A_device_that_cannot_keep_passwords_asks_for_nothing_else()
    {
        GoToCity();
        var city = City;
        LinkAddress();
        LogInByAddress();
        SecretStore.Keeper = null;
        GlobalManager.GotoState("UserPlatformLogin");
        RunUntilOpen("SwitchMailLoginUI");
        Type("SwitchMailLoginUI", "AccountPass", "CodeInput", Password);
        Arrive(() => Press("SwitchMailLoginUI", "Log in"));
        Assert.Equal(city, City);
        AssertInStep();
    }

    [Fact]
    public void With_another_password_every_kingdom_is_still_open()
    {
        GoToCity();
        LinkAddress();
        MoveToAnotherHome();
        LogInByAddress();
        UIBindMailSetPassWord.Show(UIBindMailSetPassWord.NewPassword);
        Run(1);
        Link(Mail, "castle#2");
        RunUntil(static () => !UIMgr.instance.IsUIActive("BindMailSetPassWordUI"));
        UISelectServer.Show("");
        RunUntilOpen("SelectServerUI");
        Press("SelectServerUI", "Kingdom 3");
        Arrive(() => Press("MessageBox", "OK"));
        Assert.Equal(3, GlobalManager.main_actor.GetPropController().GetInt("lord.k"));
        AssertInStep();
    }

    [Fact]
    public void A_code_opens_the_city_too_until_another_device_uses_one()
    {
        GoToCity();
        var city = City;
        LinkAddress();

        MoveToAnotherHome();
        var guest = City;
        LogInByCode();
        Assert.Equal(city, City);

        RunSeconds(61);
        var other = new OtherLord(Server, "device-3");
        other.Do("ClientAction2.sendMailLogin", "mail", Mail);
        other.Do("ClientAction2.checkAccounts", "l_mail", Mail, "code", Code);
        // He had chosen a kingdom for that account. The guest founds no city there.
        UISelectServer.SwitchServer("3");
        RunUntilOpen("EmailLoginErrorUI");
        Arrive(() => Press("EmailLoginErrorUI", "Play as a guest"));
        Assert.Equal(guest, City);
        AssertInStep();
    }

    [Fact]
    public void A_device_that_cannot_keep_codes_asks_for_another_one()
    {
        GoToCity();
        LinkAddress();
        MoveToAnotherHome();
        LogInByCode();
        SecretStore.Keeper = null;
        GlobalManager.GotoState("UserPlatformLogin");
        RunUntilOpen("SwitchMailLoginUI");
        Assert.True(UIMgr.instance.FindUI("SwitchMailLoginUI")!.FindDeep("VerificationCode")!.Active);
    }

    [Fact]
    public void A_phone_and_its_password_open_the_city_until_they_are_taken_off()
    {
        GoToCity();
        var city = City;
        LinkPhone();
        Assert.Equal((city, "PH"), (City, PlayerPrefs.GetString("login_platform_id")));

        MoveToAnotherHome();
        Assert.NotEqual(city, City);
        LogInByPhone();
        Assert.Equal(city, City);

        // Whoever came by an address stays in his city when the phone goes.
        LinkAddress();
        LogInByAddress();
        Arrive(static () => Game.Account.UnBindPhone(Password));
        Assert.Equal(city, City);
        AssertInStep();
    }

    [Fact]
    public void After_too_many_guesses_at_its_password_a_phone_has_to_wait()
    {
        GoToCity();
        var city = City;
        LinkPhone();
        // This device can't keep the password, and so asks for it.
        SecretStore.Keeper = null;
        GlobalManager.GotoState("UserPlatformLogin");
        RunUntilOpen("SwitchLoginPhoneUI");
        Type("SwitchLoginPhoneUI", "", "phonePWLab", "guess#12");
        Press("SwitchLoginPhoneUI", "Log in");
        RunUntilOpen("AutoHiddenMessageUI");
        // Others guess too.
        var other = new OtherLord(Server, "device-3");
        for (var i = 0; i < 10; i++)
            other.Ask("UserAction.checkPhonePassword", "phone", Phone, "pw", $"guess#{i}");
        Type("SwitchLoginPhoneUI", "", "phonePWLab", Password);
        Press("SwitchLoginPhoneUI", "Log in");
        RunUntil(static () => UIMgr.instance.IsUIActive("AutoHiddenMessageUI")
            && Reads("AutoHiddenMessageUI", "Too many wrong passwords. Please wait ten minutes."));
        Server.Console.Run("skip 601");
        Type("SwitchLoginPhoneUI", "", "phonePWLab", Password);
        Arrive(() => Press("SwitchLoginPhoneUI", "Log in"));
        Assert.Equal(city, City);
        AssertInStep();
    }

    [Fact]
    public void A_phone_that_is_the_only_way_to_a_city_stays_until_there_is_another()
    {
        GoToCity();
        var city = City;
        LinkPhone();
        MoveToAnotherHome();
        LogInByPhone();
        Game.Account.UnBindPhone(Password);
        RunUntilOpen("AutoHiddenMessageUI");
        Assert.True(Reads("AutoHiddenMessageUI", "This is the only way to your city. Link another one first."));
        LinkAddress();
        Game.Account.UnBindPhone(Password);
        RunUntilOpen("SwitchMailLoginUI");
        Type("SwitchMailLoginUI", "AccountPass", "CodeInput", Password);
        Arrive(() => Press("SwitchMailLoginUI", "Log in"));
        Assert.Equal(city, City);
        AssertInStep();
    }

    [Fact]
    public void An_account_has_a_city_in_each_realm_that_its_player_chooses()
    {
        GoToCity();
        var first = City;
        UISelectServer.Show("");
        RunUntilOpen("SelectServerUI");
        Press("SelectServerUI", "Kingdom 3");
        Arrive(() => Press("MessageBox", "OK"));
        Assert.StartsWith("GU_3_", City);
        Assert.Equal(3, GlobalManager.main_actor.GetPropController().GetInt("lord.k"));

        // Whoever comes back begins where he was last, and finds the other city in the list.
        var second = City;
        Arrive();
        Assert.Equal(second, City);
        UISelectServer.Show("");
        RunUntilOpen("SelectServerUI");
        Arrive(() => Press("SelectServerUI", "Kingdom 2, level 1"));
        Assert.Equal(first, City);

        // It is still his when that kingdom has become part of another, and he hasn't moved.
        Server.InTurn(() => Server.Tables["kingdom"].GetSubJsonTree("3")!.Merge(JsonTree.Create("combine", 1, "combine_k", 2)));
        UISelectServer.Show("");
        RunUntilOpen("SelectServerUI");
        Arrive(() => Press("SelectServerUI", "Kingdom 3, level 1"));
        Assert.Equal(second, City);
        AssertInStep();
    }

    /// <summary>One is closed, one has become part of another, and one takes in nobody who begins anew.</summary>
    [Fact]
    public void Kingdoms_that_take_nobody_in_cannot_be_chosen()
    {
        GoToCity();
        UISelectServer.Show("");
        RunUntilOpen("SelectServerUI");
        Press("SelectServerUI", "Kingdom 1");
        Press("SelectServerUI", "Kingdom 6");
        Assert.False(UIMgr.instance.IsUIActive("MessageBox"));
        Press("SelectServerUI", "Region 2");
        Press("SelectServerUI", "Kingdom 58");
        Assert.False(UIMgr.instance.IsUIActive("MessageBox"));
    }

    [Fact]
    public void A_kingdom_that_takes_nobody_in_sends_him_home()
    {
        GoToCity();
        var city = City;
        UISelectServer.SwitchServer("1");
        RunUntilOpen("CommonTipUI");
        Arrive(static () => UIMgr.instance.CloseUI("CommonTipUI"));
        Assert.Equal(city, City);
        AssertInStep();
    }

    [Fact]
    public void Whoever_leaves_can_stay_after_all_until_it_is_too_late()
    {
        GoToCity();
        var city = City;
        Leave();
        Press("DeleteAccountTipUI", "Stay here");
        RunUntil(static () => !UIMgr.instance.IsUIActive("DeleteAccountTipUI"));

        Leave();
        // He isn't there to see that week, so the server needn't play it.
        StopServer();
        StartServer();
        Server.Console.Run($"skip {Span.Week}");
        GlobalManager.GotoState("UserPlatformLogin");
        RunUntilOpen("DeleteAccountPromptUI");
        // A day later the device begins anew.
        Server.Console.Run($"skip {Span.Day}");
        Server.InTurn(static () => { });
        Arrive(static () => GlobalManager.GotoState("UserPlatformLogin", restartSame: true));
        Assert.NotEqual(city, City);
        AssertInStep();
    }

    [Fact]
    public void Whoever_leaves_while_the_city_loads_comes_to_the_log_in_unharmed()
    {
        Begin();
        for (var frames = 1; frames < 40; frames += 9)
        {
            RunUntil(static () => State == "City");
            Run(frames);
            GlobalManager.GotoState("UserPlatformLogin");
            Run(1);
        }
        RunUntil(IsHome);
        Assert.False(Errors.Count > 0, string.Join('\n', Errors));
        AssertInStep();
    }

    [Theory]
    [InlineData("marlo")]
    [InlineData("jinzhu")]
    public void A_guest_of_the_publisher_names_himself_and_keeps_his_city(string platform)
    {
        GoToCity();
        ResourceManager.serverConfig["login_platform"] = platform;
        UserPlatformMgr.instance.SelectLoginPlatformAdapter();
        GlobalManager.GotoState("UserPlatformLogin");
        RunUntilOpen("LoginUI");
        Press("LoginUI", "Play as a guest");
        Arrive(() => Press("MessageBox", "OK"));
        var city = City;

        GlobalManager.GotoState("UserPlatformLogin");
        RunUntilOpen("MarloBindLoginUI");
        Type("MarloBindLoginUI", "", "username", "Aldric");
        Type("MarloBindLoginUI", "", "password", Password);
        // The server knows nobody yet, and its first answer is lost.
        StopServer();
        StartServer();
        Server.Console.Run("lost 1");
        Arrive(() => Press("MarloBindLoginUI", "New account"));
        Assert.Equal(city, City);

        GlobalManager.GotoState("UserPlatformLogin");
        RunUntilOpen("LoginUI");
        Press("LoginUI", "Change password");
        Type("MarloChangePasswordUI", "", "old_password", Password);
        Type("MarloChangePasswordUI", "", "new_password", "castle#2");
        Type("MarloChangePasswordUI", "", "new_password_again", "castle#2");
        Press("MarloChangePasswordUI", "OK");
        RunUntil(static () => !UIMgr.instance.IsUIActive("MarloChangePasswordUI"));
        Press("LoginUI", "Log in");
        RunUntilOpen("AutoHiddenMessageUI");
        Type("LoginUI", "", "password", "castle#2");
        Arrive(() => Press("LoginUI", "Log in"));
        Assert.Equal(city, City);
        Assert.Equal("", PlayerPrefs.GetString("password"));
        AssertInStep();
    }

    [Fact]
    public void A_lord_who_was_there_before_the_publisher_comes_to_an_account_with_him()
    {
        GoToCity();
        var city = City;
        LinkAddress();
        var id = GlobalManager.main_actor.GetPropController().GetString("lord.uid");

        MoveToAnotherHome();
        ComeWithPublisher();
        GlobalManager.GotoState("UserPlatformLogin");
        RunUntilOpen("LoginUI");
        Press("LoginUI", "I Have a City");
        foreach (var (field, text) in new[] { ("username", "Aldric"), ("password", "tower#1"), ("actorName", "Lord" + id), ("id", id),
            ("level", "1"), ("exp", "0") })
            Type("MarloBindActorUI", "", field, text);
        Press("MarloBindActorUI", "OK");
        Assert.True(Reads("AutoHiddenMessageUI", "Please fill in: Password of this lord's e-mail address"));
        Type("MarloBindActorUI", "", "proof", "guess#12");
        Press("MarloBindActorUI", "OK");
        RunUntil(static () => Reads("AutoHiddenMessageUI", "No lord fits what you have typed."));
        Type("MarloBindActorUI", "", "proof", Password);
        Arrive(() => Press("MarloBindActorUI", "OK"));
        Assert.Equal(city, City);
        AssertInStep();
    }

    [Fact]
    public void The_guest_of_a_device_comes_to_the_publisher_without_another_proof()
    {
        GoToCity();
        var city = City;
        ComeWithPublisher();
        GlobalManager.GotoState("UserPlatformLogin");
        RunUntilOpen("LoginUI");
        Press("LoginUI", "I Have a City");
        Press("MarloBindActorUI", "This device's city");
        foreach (var (field, text) in new[] { ("username", "Godwin"), ("password", "tower#2"), ("password_make_sure", "tower#2") })
            Type("MarloBindActor2UI", "", field, text);
        Arrive(() => Press("MarloBindActor2UI", "OK"));
        Assert.Equal(city, City);
        AssertInStep();
    }

    static string City => GlobalManager.main_actor.GetPropController().GetString("lord.uidk");

    static bool IsLinked() => GlobalManager.main_actor.GetZemActivityController().IsBindEmail();

    /// <summary>What the last letter says; "" for none.</summary>
    string Code => Server.Console.Run("codes").Split(": ")[^1];

    void Link(string mail, string password)
    {
        const string Screen = "BindMailSetPassWordUI";
        Type(Screen, "", "mail", mail);
        Type(Screen, "", "passInput1", password);
        Type(Screen, "", "passInput2", password);
        Press(Screen, "Send code");
        RunUntil(() => Code != "");
        Type(Screen, "", "CodeInput", Code);
        Press(Screen, "OK");
    }

    void LinkAddress()
    {
        UIBindMailSetPassWord.Show(UIBindMailSetPassWord.First);
        Run(1);
        Link(Mail, Password);
        RunUntil(IsLinked);
    }

    void LogInByAddress()
    {
        UISwitchMailLogin.Show(true);
        Run(1);
        Type("SwitchMailLoginUI", "AccountPass", "MailInput", Mail);
        Type("SwitchMailLoginUI", "AccountPass", "CodeInput", Password);
        Arrive(() => Press("SwitchMailLoginUI", "Log in"));
    }

    void LogInByCode()
    {
        UISwitchMailLogin.Show(true);
        Run(1);
        Press("SwitchMailLoginUI", "Code by e-mail");
        Type("SwitchMailLoginUI", "VerificationCode", "MailInput", Mail);
        Press("SwitchMailLoginUI", "Send code");
        RunUntil(() => Code != "");
        Type("SwitchMailLoginUI", "VerificationCode", "CodeInput", Code);
        Arrive(() => Press("SwitchMailLoginUI", "Log in"));
    }

    void LinkPhone()
    {
        var isLinked = false;
        Game.Account.BindPhone(Phone, Password, Password, _ => isLinked = true);
        RunUntil(() => isLinked);
        Arrive();
    }

    void LogInByPhone()
    {
        UISwitchLoginPhone.Show(true);
        Run(1);
        Type("SwitchLoginPhoneUI", "", "phoneNumLab", Phone);
        Type("SwitchLoginPhoneUI", "", "phonePWLab", Password);
        Arrive(() => Press("SwitchLoginPhoneUI", "Log in"));
    }

    /// <summary>The game now comes from a publisher who has accounts of his own.</summary>
    static void ComeWithPublisher()
    {
        ResourceManager.serverConfig["login_platform"] = "marlo";
        ResourceManager.serverConfig["show_marlo_bind_account"] = true;
        UserPlatformMgr.instance.SelectLoginPlatformAdapter();
    }

    /// <summary>The same as to start the game on another machine, where nothing is remembered.</summary>
    void MoveToAnotherHome()
    {
        PlayerPrefs.Open(null);
        SecretStore.Keeper = null;
        Arrive();
    }

    /// <summary>Asks for the end of the account, and hears at the new start how long there is a way back.</summary>
    void Leave()
    {
        UIDeleteAccount.Show();
        Run(1);
        Press("DeleteAccountUI", "The game is too hard.");
        Type("DeleteAccountUI", "", "CodeInput", "delete");
        Press("DeleteAccountUI", "Delete account");
        Arrive(() => Press("MessageBox", "OK"));
        RunUntilOpen("DeleteAccountTipUI");
    }

    static void Type(string screen, string part, string field, string text)
    {
        var place = UIMgr.instance.FindUI(screen)!;
        (part == "" ? place : place.FindDeep(part)!).GetWidget<TextInput>(field).Value = text;
    }

    static bool Reads(string screen, string text) =>
        UIMgr.instance.FindUI(screen)!.GetComponentsInChildren<Label>().Exists(label => label.Text.Replace('\n', ' ') == text);
}
