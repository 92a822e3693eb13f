/*
 * Drives the client from its start to the city and checks what the player meets when the way is
 * disturbed. Trouble comes from console commands, a stopped server or saved preferences, and
 * RunUntil then steps the game until a window is open or IsHome holds. Order matters: trouble for
 * the start is set before Begin or GoToCity, trouble for a running game after GoToCity. Tests that
 * compare the lord or his goods read them before the trouble and again at the end.
 */
namespace Crownmere.Tests;

public sealed class JourneyTests : RoadTest
{
    [Fact]
    public void From_the_start_to_the_city()
    {
        Begin();
        var (screens, furthest) = (new List<string>(), 0f);
        RunUntil(() =>
        {
            // The condition is evaluated again and again, so a screen is noted once, when it is
            // first seen active. The list therefore holds the order of appearance that is compared
            // below.
            foreach (var screen in new[] { "LogoUI", "UpdateUI", "MainCityUI" })
                if (UIMgr.instance.IsUIActive(screen) && !screens.Contains(screen))
                    screens.Add(screen);
            if (UIMgr.instance.FindUI("UpdateUI")?.GetComponentInChildren<Slider>() is { } bar)
            {
                // The bar may stand still, but it may not fall below the highest value seen so
                // far.
                Assert.True(bar.Value >= furthest, $"The bar went back from {furthest} to {bar.Value}.");
                furthest = bar.Value;
            }
            return IsHome();
        });
        Assert.Equal(["LogoUI", "UpdateUI", "MainCityUI"], screens);
        // Without this, a bar that stayed at 0 would pass the check in the loop.
        Assert.True(furthest > 0.7f);

        var player = GlobalManager.main_actor.GetPropController();
        Assert.Equal(player.GetString("lord.name"), PlayerPrefs.GetString("actor_name"));
        Assert.Equal("mobile", PlayerPrefs.GetString("login_platform_id"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_stopped_server_gives_a_message_and_another_try()
    {
        StopServer();
        Begin();
        RunUntilOpen("MessageBox");
        Assert.DoesNotContain("http", UIMgr.instance.FindUI("MessageBox").GetWidget<Label>("Message").Text);

        // The server has to be back before the tap, or the second try would meet the same silence
        // as the first.
        StartServer();
        Press("MessageBox", "Try again");
        RunUntil(IsHome);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("ArenaCombatSuccessUI")]
    [InlineData("AdvancedArenaCombatResultUI")]
    public void The_city_survives_a_restart_of_the_server(string? result)
    {
        GoToCity();
        // With null the restart happens in the plain city, otherwise while the named result window
        // is open after an arena battle.
        if (result is not null)
        {
            TestBattle.Start("H1,H2 M1", 1, BattleDisplayType.Normal, _ => Samples.Open(result), GlobalManager.SN_ARENA);
            RunUntilOpen(result);
        }
        var lord = GlobalManager.main_actor.GetPropController().GetString("lord.uidk");
        StopServer();
        StartServer();

        // The new server knows no earlier log-in. The game notices that by itself and leads to another one.
        RunUntil(static () => State is not ("City" or GlobalManager.SN_ARENA));
        // IsHome could still hold from the old session, so the wait for another state has to come
        // first.
        RunUntil(IsHome);
        Assert.Equal(lord, GlobalManager.main_actor.GetPropController().GetString("lord.uidk"));
    }

    [Fact]
    public void A_player_who_was_thrown_out_logs_in_again()
    {
        GoToCity();
        // Held in a local, because the last check is about this very actor, whatever main_actor
        // refers to by then.
        var before = GlobalManager.main_actor;
        Server.Console.Run("kick");
        Arrive(static () => GlobalManager.requestMgr.Request("ChatAction.setChatLang", JsonTree.Create("lang", "en")));
        Assert.True(before.Destroyed);
    }

    [Fact]
    public void Whoever_goes_on_at_another_device_is_told_so_at_the_first()
    {
        GoToCity();
        var lord = GlobalManager.main_actor.GetPropController().GetString("lord.uidk");
        RunUntil(() => Server.Players.ByKey(lord)?.Gate is not null);
        // An answer that is still on its way would lead it to the log-in.
        for (var calm = 0; calm < 60; calm = GlobalManager.requestMgr.curReq is null ? calm + 1 : 0)
            Run(1);
        // The same device id makes this the same lord, so his Gate on the server now belongs to
        // the second device.
        var device = new OtherLord(Server, Device.Id);
        RunUntilOpen("CommonTipUI");
        var other = device.Listen().Player.Gate;
        // It doesn't fight for the line, whatever it still asks for.
        GlobalManager.requestMgr.Request("LordAction.lordView");
        // Gives the first device a second of real time in which it could wrongly take the Gate
        // back.
        var end = Time.RealNow + 1;
        RunUntil(() => Time.RealNow > end);
        Assert.Same(other, Server.Players.ByKey(lord)!.Gate);

        // Only the tap on OK may bring the first device back, which shows as a Gate other than the
        // second device's.
        Arrive(() => Press("CommonTipUI", "OK"));
        RunUntil(() => Server.Players.ByKey(lord)!.Gate != other);
    }

    [Theory]
    [InlineData("slow 0.2 3")]
    [InlineData("failed 2")]
    [InlineData("lost 2")]
    [InlineData("broken 2")]
    public void Small_troubles_pass_unnoticed(string trouble)
    {
        Server.Console.Run(trouble);
        GoToCity();
        Assert.False(UIMgr.instance.IsUIActive("CommonTipUI"));
    }

    /// <summary>
    /// The counterpart of the theory above: "broken 2" and "failed 2" must leave CommonTipUI
    /// closed, "broken 4" and "failed 4" must open it. Whoever changes how the client repeats
    /// requests has to keep between these bounds.
    /// </summary>
    [Theory]
    [InlineData("broken 4")]
    [InlineData("failed 4")]
    public void After_great_troubles_the_player_decides_when_to_try_again(string trouble)
    {
        Server.Console.Run(trouble);
        Begin();
        RunUntilOpen("CommonTipUI");
        Press("CommonTipUI", "OK");
        RunUntil(IsHome);
    }

    [Fact]
    public void What_was_bought_over_a_bad_line_is_paid_once()
    {
        const string item = "SPDA1";
        GoToCity();
        var player = TheLord;
        var (count, diamonds) = (player.Count(item), player.State.GetInt("user_info.score.D"));
        // Set only now, so that it strikes the purchase and not the log-in.
        Server.Console.Run("lost 2");
        var answers = 0;
        GlobalManager.requestMgr.Request("ShopAction.buy", JsonTree.Create("item_id", item, "item_num", 1), (_, _, _, _) => answers++);
        RunUntil(() => answers > 0);
        // With 3 pieces, 100 diamonds and a price of 10, exactly 4 and 90 must be left. A purchase
        // carried out twice would leave 5 and 80.
        Assert.Equal((count + 1, diamonds - Server.Prices.Item(item)), (player.Count(item), player.State.GetInt("user_info.score.D")));
    }

    [Fact]
    public void What_the_server_refuses_is_told_to_the_player()
    {
        GoToCity();
        GlobalManager.requestMgr.Request("ShopAction.buy", JsonTree.Create("item_id", "SPDA1", "item_num", 1_000_000));
        RunUntilOpen("AutoHiddenMessageUI");
        Assert.Contains(UIMgr.instance.FindUI("AutoHiddenMessageUI")!.GetComponentsInChildren<Label>(),
            static label => label.Text == Localization.Get("msg_code_2"));
        // A refusal is an answer like others and must not throw the player out of the city.
        Assert.Equal("City", State);
    }

    [Fact]
    public void After_a_lost_connection_the_game_goes_on_unnoticed()
    {
        GoToCity();
        var socket = GlobalManager.main_actor.GetComponent<ZemSocketController>()!;
        // The socket must be connected before the cut, or the wait for its loss would be over at
        // once.
        RunUntil(() => socket.isConnected);
        Server.Console.Run("cut");
        RunUntil(() => !socket.isConnected);
        // What is asked meanwhile waits for the next connection.
        var answers = 0;
        socket.SendMsg("LordAction.lordView", new(), (_, _, _, _) => answers++);
        RunUntil(() => answers > 0);
        Assert.Equal((1, "City"), (answers, State));
    }

    [Fact]
    public void An_account_that_is_gone_makes_room_for_a_new_guest()
    {
        // Stored before the start, so that the log-in finds an account of another platform. That
        // "mobile" stands there afterwards shows the change to a guest.
        PlayerPrefs.SetString("userID", "someone");
        PlayerPrefs.SetString("login_platform_id", "google");
        GoToCity();
        Assert.Equal("mobile", PlayerPrefs.GetString("login_platform_id"));
    }

    [Fact]
    public void Before_a_pause_of_the_server_the_player_may_still_enter()
    {
        Server.Console.Run("maintenance 100 50");
        Begin();
        RunUntilOpen("MaintenanceUI");
        // Leaves the game time to move on by itself. It must still stand at the log-in, since here
        // the player has to press Play.
        Run(30);
        Assert.Equal("UserPlatformLogin", State);
        Press("UpdateUI", "Play");
        RunUntil(IsHome);
    }

    [Fact]
    public void Who_goes_to_another_realm_sees_how_far_he_has_come_and_may_enter_before_a_pause_too()
    {
        GoToCity();
        Server.Console.Run("maintenance 100 50");
        UISelectServer.SwitchServer("2");
        RunUntilOpen("MaintenanceUI");
        Run(30);
        Press("UpdateUI", "Play");
        RunUntil(IsHome);
    }

    [Fact]
    public void Who_hesitates_until_the_pause_is_over_logs_in_anew()
    {
        Server.Console.Run("maintenance 20 20");
        Begin();
        RunUntilOpen("MaintenanceUI");
        // Nothing is pressed here, unlike in the two tests above: the game has to find its way
        // home alone.
        RunUntil(IsHome);
    }

    [Fact]
    public void During_a_pause_the_game_waits_and_starts_by_itself()
    {
        Server.Console.Run("maintenance 0 36000");
        Begin();
        RunUntilOpen("MaintenanceUI");
        // The window is minimised meanwhile.
        Clock.UtcNow += TimeSpan.FromSeconds(35990);
        // The clock has jumped to ten seconds short of 36000, so the rest passes while the game
        // runs.
        RunUntil(IsHome);
    }

    [Fact]
    public void A_notice_stands_before_the_log_in()
    {
        // Set before Begin, so that the start already meets the notice.
        Server.Console.Run("notice Hello|A new land awaits.");
        Begin();
        RunUntilOpen("NoticeUI");
        Press("NoticeUI", "OK");
        RunUntil(IsHome);
    }
}
