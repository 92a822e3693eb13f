/*
 * Drives the parts of the main screen that come and go, by writing to the player's data or pushing
 * server messages, and then reads the labels, dots and rows. Push delivers a message and lets a
 * moment pass, while Sleep moves time on and refreshes the screen. Unlock changes a configuration
 * table held by ConfigManager, which Dispose unloads after each test.
 */
namespace Crownmere.Tests;

/// <summary>What the main screen shows only now and then: wars, rallies, reminders and the buttons of other maps.</summary>
public sealed class HudNewsTests : GameTest
{
    const string Features = "f_funtion_unlock_h5";
    const int Home = 1, Abroad = 5, Mines = 7;

    /// <summary>
    /// The table that Unlock edits is reached through a static class and not through the test, so
    /// without unloading it a later test could find features open that should be closed.
    /// </summary>
    public override void Dispose()
    {
        ConfigManager.UnloadConfig(Features);
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>The second one lies over its hub.</summary>
    [Theory]
    [InlineData("OtherUI")]
    [InlineData("SevenDayTaskUI")]
    public void A_popup_that_was_there_first_stays_above(string name)
    {
        SetsByHand("sevenTaskView1");
        GoHome();
        Samples.Open(name);
        Step(0.1f);
        // The popup is open already when the main screen is shown, so it has to keep its place in
        // front of a screen that comes later.
        Screens.ShowUI(UIMain.Name, JsonTree.Create("in_world", false));
        Step(0.1f);
        Assert.Equal(name, FrontToBack.First().Name);
    }

    [Fact]
    public void Dots_follow_what_waits_while_their_screen_is_open()
    {
        var more = Open("OtherUI");
        var family = Open("LoverHomeUI");
        // The round with 0 follows the one with 1, so each dot must go out again and not merely
        // light up.
        foreach (var count in (int[])[1, 0])
        {
            // The two dots are fed in different ways: one by a state set directly in the guide,
            // the other by a count in a server message.
            Game.Guide.SetHandleState(FriendController.EVENT_Friend_ApplyList, count > 0);
            Push(ZemMsgNo.ACK_SYS_NOTICE_RED_TIP, JsonTree.Create("redTip", new List<JsonTree>
            {
                JsonTree.Create("k", (int)MAIL_RED_TYPE.MARRIAGE_OFFER, "v", count),
            }));
            Assert.Equal((count > 0, count > 0), (IsLit(more, "FRIEND/point"), IsLit(family, "Married/point")));
        }

        static bool IsLit(GameObject screen, string dot) => screen.GetElement(dot).ActiveSelf;
    }

    [Fact]
    public void Dots_lead_to_the_arenas_prize_and_to_rewards_for_tasks()
    {
        SetsByHand("lord.lv", "arena_attack_num", "arena_reward_fn");
        Player.SetInt("lord.lv", 3, true);
        GoHome();
        foreach (var count in (int[])[1, 0])
        {
            // The number of attacks and task.grow are kept at nothing in both rounds, so only the
            // prize and the task box can change the dots.
            Player.SetInt("arena_attack_num", 0, true);
            Player.SetInt("arena_reward_fn", count, true);
            Game.Guide.SetHandleState("TaskView.box.1", count > 0);
            Game.Guide.SetHandleState("task.grow", false);
            Step(0.1f);
            Assert.Equal((count > 0, count > 0), (IsLit("bottomList/MORE/point"), IsLit("rightList/RENWU/point")));
        }

        static bool IsLit(string dot) => Elements.Find(Screens.FindUI(UIMain.Name)!, dot)!.ActiveSelf;
    }

    [Fact]
    public void Who_fights_abroad_sees_how_long_and_gets_home()
    {
        SetsByHand("lord.k", "crossWarView");
        var hud = Open(UIMain.Name);
        var queue = hud.FindDeep("queue")!;
        var height = queue.LocalPosition.Y;
        var drawer = hud.FindDeep("LeftArrow")!;
        // The drawer's place is taken in absolute coordinates, the queue's relative to its parent.
        // The queue has to move while the drawer stays where it was.
        var foot = drawer.Position.Y;
        Player.SetInt("lord.k", Abroad, false);
        Player.SetSubJsonTree("crossWarView", JsonTree.Create("pre_kid", Home, "pk_arr", new List<int> { Home, Abroad },
            "back_time", Now + 100), true);
        Game.CrossWar.UpdateCrossWarState(false);
        Step(0.1f);
        // An end 100 seconds ahead reads as 1 minute 40. While the war's line shows, the queue's Y
        // is 46 less than before.
        Assert.Equal(("00:01:40", height - 46), (Text(hud, "crossWarInfo/countdown"), queue.LocalPosition.Y));
        Assert.Equal(foot, drawer.Position.Y, .001f);

        // One second more than the 100 puts the end in the past, so the line goes and the queue
        // returns to its old height.
        Sleep(hud, 101);
        Assert.False(hud.FindDeep("crossWarInfo")!.Active);
        Assert.Equal(height, queue.LocalPosition.Y);

        // For the alliances' battle too, until the next day's view says that the city is at home.
        Player.SetSubJsonTree("UnionBattle",
            JsonTree.Create("def_kid", Home, "pre_pos", JsonTree.Create("k", Abroad), "times", JsonTree.Create("day_et", Now + 5)), true);
        Step(0.1f);
        Assert.Equal("00:00:05", Text(hud, "unionBattleInfo/countdown"));
        // The day ended 5 seconds after the view was set, so 10 seconds are well past it.
        Sleep(hud, 10);
        Assert.False(hud.FindDeep("unionBattleInfo")!.Active);
    }

    [Fact]
    public void Rallies_against_the_player_are_among_the_work()
    {
        SetsByHand("group");
        Player.SetSubJsonTree("group", JsonTree.Create("gid", "ours"), false);
        var hud = Open(UIMain.Name);
        var own = Actor.GetMainActorController().uidk;
        // Only the first rally names the player's own uid as its target, so only that one gets a
        // row. The lists sort by alliance instead: "our own" is the one in rallyList, the two on
        // "ours" are in beRallyList, and the one of others is in neither.
        Push(ZemMsgNo.ACK_MASS_GROUPWAR_VIEW, JsonTree.Create("massList", new List<JsonTree>
        {
            Rally("on me", "theirs", "ours", own), Rally("on an ally", "theirs", "ours", "other"),
            Rally("our own", "ours", "theirs", "other"), Rally("of others", "a", "b", "c"),
        }));
        Assert.Equal(["Rally is gathering"], Rallies());
        Assert.Equal((1, 2), (Actor.GetWorldController().rallyList.Count, Actor.GetWorldController().beRallyList.Count));

        // On its way it shows only if the watch tower sees it.
        Push(ZemMsgNo.ACK_MASS_ALL_GO, JsonTree.Create("massId", "on me", "startTime", Now, "endTime", Now + 50));
        Assert.Empty(Rallies());
        // The marching_id is the marchId that Rally makes out of the id "on me". With another id
        // the log entry would not belong to this rally.
        Player.SetSubJsonTree("ArmyInfoLog", JsonTree.Create("log", new List<JsonTree>
        {
            JsonTree.Create("marching_id", "m-on me", "type", 2, "offensive", JsonTree.Create("end_time", Now + 50)),
        }), true);
        Step(0.1f);
        Assert.Equal(["A rally is on its way!"], Rallies());
        Push(ZemMsgNo.ACK_MASS_CANCEL, JsonTree.Create("massId", "on me"));
        Assert.Empty(Rallies());

        // The first row is left out because it belongs to the builders, who have one even without
        // work.
        string[] Rallies() => [.. hud.FindDeep("BuildQueueList")!.Children.Skip(1).Select(row => Text(row, "name"))];

        // The alliance in "by" gathers the rally and the one in "on" is attacked; "target" is the
        // uid of the attacked player. Gathering ends 30 seconds from now.
        static JsonTree Rally(string id, string by, string on, string target) => JsonTree.Create("massId", id,
            "publisher", JsonTree.Create("gId", by, "endTime", Now + 30, "marchId", "m-" + id),
            "beAttack", JsonTree.Create("gId", on, "uid", target));
    }

    [Fact]
    public void Two_reminders_show_at_once_and_count_down()
    {
        Unlock("B38");
        Given(static state =>
        {
            state.SetSubJsonTree("maincity.building_list.17", JsonTree.Create("build_idu", "17", "build_id", "B17", "build_lv", 1));
            state.SetInt("maincity.building_list.1.build_lv", 30);
        });
        SetsByHand("soldier_list", "churchView");
        Player.SetSubJsonTree("soldier_list", JsonTree.Create("S1", JsonTree.Create("num", 0, "hurt", 1000000)), false);
        Player.SetSubJsonTree("churchView", JsonTree.Create("water_btn", 1000000, "soul_list", JsonTree.Create("S1", 5)), false);
        // The start is put so far back that start plus limit falls 60 seconds from now, whatever
        // the limit is, which gives the 00:01:00 below.
        Player.SetInt("icu_start_time", Now + 60 - ConfigManager.rules.GetInt("icu_time_limit"), false);
        var hud = Open(UIMain.Name);
        // A third reminder is due too, but there is room for two: LoverTips shows only once
        // CureTips has gone.
        Assert.Equal(["CureTips", "RevivalTips"], Shown());
        Assert.Equal("00:01:00", Text(hud, "RevivalTips/timeWg"));

        Player.SetSubJsonTree("soldier_list", JsonTree.Create("S1", JsonTree.Create("num", 0, "hurt", 0)), true);
        // With nobody hurt the first reminder has no cause any more. The 61 seconds also run out
        // the clock of the second, which stays but loses its countdown.
        Sleep(hud, 61);
        // The next one moves up.
        Assert.Equal(["RevivalTips", "LoverTips"], Shown());
        Assert.False(hud.FindDeep("RevivalTips")!.Find("timeWg")!.Active);

        IEnumerable<string> Shown() => hud.FindDeep("TipsList")!.Children.Where(static tip => tip.Active).Select(static tip => tip.Name);
    }

    [Fact]
    public void The_map_of_the_mines_has_buttons_of_its_own()
    {
        Unlock("MINE_CITY", "MINE_FREE_MIGRATE");
        // The server list must hold a row for the kingdom the lord is set to, as its map_id says
        // which map that is.
        Player.SetSubJsonTree("serverInfo",
            JsonTree.Create("server", new List<JsonTree> { JsonTree.Create("kid", Mines, "map_id", Mines) }), false);
        SetsByHand("lord.k");
        Player.SetInt("lord.k", Mines, false);
        var hud = Open(UIMain.Name, "in_world", true);
        Assert.Equal("Free", Text(hud, "MINE_FREE_MIGRATE/ActiveTime"));

        // A move that is possible at once reads "Free". With 90 seconds to wait the same label
        // counts down in minutes and seconds, so 90 becomes 01:30.
        Player.SetInt("MineWarAction.move_cd_expire_time", Now + 90, true);
        Step(0.1f);
        Assert.Equal("01:30", Text(hud, "MINE_FREE_MIGRATE/ActiveTime"));
        Tap(hud, "World/Icon");
        Assert.True(Screens.IsUIActive("MessageBox3UI"));
    }

    /// <summary>Opens features that are closed as long as their screens are missing.</summary>
    static void Unlock(params ReadOnlySpan<string> features)
    {
        // A row with open 0 takes the place of the configured one; HudTests treats an open of 2 as
        // closed. It has to happen before the screen opens, as both callers do.
        foreach (var id in features)
            ConfigManager.GetConfig(Features)!.Replace(JsonTree.Create(id, JsonTree.Create("open", 0)));
    }

    /// <summary>Time passes for the server; the screen looks again.</summary>
    void Sleep(GameObject hud, int seconds)
    {
        // The direct call to UpdateUI means that callers can check the screen right after this,
        // without a step of their own.
        Wait(seconds);
        hud.GetComponent<UIMain>()!.UpdateUI();
    }

    /// <summary>
    /// The message goes through the same dispatcher that HudTests uses for chat and marches. The
    /// short step gives the screen time to take up the change before the caller looks.
    /// </summary>
    void Push(short number, JsonTree message)
    {
        Actor.GetComponent<ZemMsgDispatch>()!.Dispatch(number, message);
        Step(0.1f);
    }
}
