/*
 * Follows players who come in by other ways: by hand, to a test region, after a refusal, as a
 * newly chosen lord, or with damaged data or tables. Tests that need other settings change the
 * built-in "server" text before the game begins, and Dispose puts the earlier one back. Then they
 * wait for a screen, press what the player would press, and check where he ends up.
 */
namespace Crownmere.Tests;

/// <summary>The ways into the game that aren't the usual one. None of them leaves the player without a word.</summary>
public sealed class WayInTests : RoadTest
{
    /// <summary>
    /// A field initialiser runs before the base constructor, which changes "server" itself. So this
    /// holds the settings from before that; assigned in a constructor body, it would hold the
    /// changed ones.
    /// </summary>
    readonly TextAsset m_settings = BuiltIn.Find<TextAsset>("server")!;

    public override void Dispose()
    {
        BuiltIn.Add("server", () => m_settings);
        BuiltIn.Remove<TextAsset>("localization/hero_star");
        BuiltIn.Remove<TextAsset>("localization/torn");
        base.Dispose();
    }

    [Fact]
    public void Where_the_game_does_not_log_in_by_itself_the_player_does()
    {
        BuiltIn.Change("server", JsonTree.Create("auto_enter_game", false, "show_advice", true));
        Begin();
        RunUntilOpen("PlatformLoginUI");
        // Gives a log-in that starts by itself the time to show. Without this wait, the missing
        // IndexAction would prove nothing.
        RunSeconds(2);
        Assert.DoesNotContain(Served, static line => line.Contains("IndexAction"));
        Assert.False(Bar().Active);

        Press("PlatformLoginUI", "Play");
        // The screen is still there but has lost its buttons, so a second tap can't start another
        // log-in.
        Assert.Empty(UIMgr.instance.FindUI("PlatformLoginUI")!.GetComponentsInChildren<Button>());
        RunUntilOpen("GameAdviceUI");
        RunUntil(IsHome);
        Assert.False(UIMgr.instance.IsUIActive("PlatformLoginUI") || UIMgr.instance.IsUIActive("GameAdviceUI"));
        Assert.Empty(Errors);

        static GameObject Bar() => UIMgr.instance.FindUI("UpdateUI")!.Find("update_area")!;
    }

    /// <summary>
    /// Seven taps are too few, and eight with a second between them are too slow. Only eight taps
    /// 0.1 s apart lead to the region marked test_region; otherwise the first region, "all", stays.
    /// </summary>
    [Theory]
    [InlineData(7, 0.1f, false)]
    [InlineData(8, 1, false)]
    [InlineData(8, 0.1f, true)]
    public void Eight_quick_taps_lead_to_the_test_server(int taps, float pause, bool isTest)
    {
        BuiltIn.Change("server", JsonTree.Parse("""
            { "auto_enter_game": false, "regions": { "crownmere": [{ "name": "all" }, { "name": "testers", "test_region": true }] } }
            """)!);
        Begin();
        RunUntilOpen("PlatformLoginUI");
        Run(1);
        var version = UIMgr.instance.FindUI("PlatformLoginUI")!.FindDeep("gotoTest")!;
        for (var i = 0; i < taps; i++)
        {
            Listener.Get(version).Click!(version);
            RunSeconds(pause);
        }
        if (isTest)
            RunUntil(IsHome);
        Assert.Equal(isTest ? "testers" : "all", ResourceManager.serverConfig.GetString("name"));
    }

    [Fact]
    public void A_refused_mail_code_leaves_the_way_of_a_guest_and_a_deleted_account_the_way_out()
    {
        BuiltIn.Change("server", JsonTree.Create("auto_enter_game", false));
        Begin();
        RunUntilOpen("PlatformLoginUI");
        // Sets up a player who logs in by e-mail with a stored code, so that the refusal below
        // concerns that code.
        PlayerPrefs.SetString("login_platform_id", "MAIL");
        SecretStore.Set("l_mail_code", "123456");
        Refuse("codeFlase");
        Press("EmailLoginErrorUI", "Play as a guest");
        RunUntil(IsHome);
        // The choice is also stored: MAIL has become mobile.
        Assert.Equal("mobile", PlayerPrefs.GetString("login_platform_id"));

        Refuse("del_account");
        // 77 is the uid that Refuse sends along in info.
        Assert.Contains("(77)", UIMgr.instance.FindUI("DeleteAccountPromptUI").GetWidget<Label>("Message").Text);
        Press("DeleteAccountPromptUI", "Log in by e-mail");
        RunUntilOpen("SwitchMailLoginUI");
        // The first prompt was answered with the way by e-mail, so a second refusal is needed to
        // try Quit.
        Refuse("del_account");
        Press("DeleteAccountPromptUI", "Quit");
        Assert.True(GlobalManager.isQuitting);
        // The flag is static and would otherwise stay set for later tests, where GotoState refuses
        // to go anywhere once the game is quitting.
        GlobalManager.m_isQuiting = false;

        void Refuse(string error)
        {
            // Fires the event of a broken log-in directly, without a request to the server, and
            // then runs two frames for the prompt to open.
            GlobalManager.eventService.FireEvent(CommonEventName.Login_Process_Break,
                JsonTree.Create("Method", "IndexAction.index", "error", error, "info", JsonTree.Create("uid", "77")));
            Run(2);
        }
    }

    [Fact]
    public void A_chosen_lord_enters_the_world_in_place_of_the_present_one()
    {
        GoToCity();
        var before = GlobalManager.main_actor;
        UIActorCreate.ShowUI();
        RunUntilOpen("ActorCreateUI");
        Run(1);
        var lady = UIMgr.instance.FindUI("ActorCreateUI")!.FindDeep("2001")!;
        // A lord who isn't chosen is drawn smaller. The tap brings her to full size at once, with
        // no frame in between.
        Assert.True(lady.LocalScale.X < 0.9f);
        Listener.Get(lady).Click!(lady);
        Assert.Equal(1, lady.LocalScale.X);
        Press("ActorCreateUI", "Play");
        // IsHome alone could still be true of the old city, so the wait also asks that the former
        // player's object is destroyed.
        RunUntil(() => before.Destroyed && IsHome());
        AssertInStep();
    }

    [Fact]
    public void Data_of_which_no_player_can_be_made_give_a_message_and_another_try()
    {
        GoToCity();
        var player = GlobalManager.main_actor;
        // Hands over empty data, of which no player can be made. The present player has to remain
        // the same object.
        CityMgr.instance.StartRoutine(CityMgr.instance.Arrive(new()));
        Run(5);
        Assert.Same(player, GlobalManager.main_actor);

        // Puts text where a number belongs. The game meets it only at the next log-in, which the
        // change of state begins.
        Given(static state => state.SetString("ancientView.ancient_kid", "junk"));
        GlobalManager.GotoState(GlobalManager.SN_UPDATE);
        RunUntilOpen("CommonTipUI");
        Run(1);
        Assert.Equal(Localization.Get("login_data_damaged"), UIMgr.instance.FindUI("CommonTipUI").GetWidget<Label>("content").Text);

        // This time his castle stands in the ancient realm, which he leaves by looking at another kingdom.
        Given(static state => state.SetInt("ancientView.ancient_kid", state.GetInt("k")));
        // OK logs in once more, so the data had to be mended before this press.
        Press("CommonTipUI", "OK");
        RunUntil(IsHome);
        Assert.True(GlobalManager.IS_ANCIENT);
        // IS_ANCIENT follows the kingdom he looks at: with k equal to ancient_kid it is true, with
        // k one higher it is false. SELF_IN_ANCIENT follows his castle and stays true.
        GlobalManager.main_actor.GetZemPropController().k++;
        Assert.Equal((false, true), (GlobalManager.IS_ANCIENT, GlobalManager.SELF_IN_ANCIENT));
    }

    [Fact]
    public void Damaged_tables_are_named_together_once_the_player_is_at_home()
    {
        // The text breaks off inside an object, so it can't be parsed. The test asks only for
        // "torn" before the message; "hero_star" is loaded by the game on its way in.
        foreach (var table in (string[])["hero_star", "torn"])
            BuiltIn.Add("localization/" + table, static () => new TextAsset("""{ "1": { """));
        Begin();
        RunUntil(static () => State == "City");
        ConfigManager.__CheckLoad("torn");
        RunUntilOpen("MessageBox");
        Run(1);
        Assert.Contains("hero_star, torn", UIMgr.instance.FindUI("MessageBox").GetWidget<Label>("Message").Text);
        Press("MessageBox", "OK");
        // Asking again for a table that has been named must not bring the message back, not even
        // after three seconds.
        ConfigManager.GetConfig("hero_star");
        RunSeconds(3);
        Assert.True(IsHome() && !UIMgr.instance.IsUIActive("MessageBox"));
    }

    [Fact]
    public void Developers_see_the_first_failure_without_its_secrets()
    {
        BuiltIn.Change("server", JsonTree.Create("debug", true));
        GoToCity();
        GlobalManager.LogException(new InvalidOperationException("first"), JsonTree.Create("pw", "hush"));
        // A second failure must not push the first one off the screen.
        GlobalManager.LogException(new InvalidOperationException("second"));
        Run(3);
        var shown = UIMgr.instance.FindUI("ShowExceptionUI").GetWidget<Label>("error").Text;
        Assert.Contains("first", shown);
        Assert.DoesNotContain("hush", shown);
    }
}
