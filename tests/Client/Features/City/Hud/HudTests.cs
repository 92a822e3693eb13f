/*
 * Checks the main screen against the city's data: goods, tasks, the rows of work, closed features,
 * chat and marches. Most tests prepare the state with Given, open the screen, act through City or
 * a tap, and read the rows by their place in the list. Where time has to pass, they move the clock
 * and then call UpdateQueueList themselves, so that the rows are worked out again before they are
 * read.
 */
namespace Crownmere.Tests;

public sealed class HudTests : GameTest
{
    const string Castle = "1", Barracks = "41", Plot = "63";

    /// <summary>
    /// Looked up at each use, so it is the screen as it stands now. A test has to open the main
    /// screen before using it.
    /// </summary>
    GameObject Hud => Screens.GetUI(UIMain.Name)!;

    [Fact]
    public void A_newcomer_sees_his_lord_his_goods_and_his_task()
    {
        var hud = Open(UIMain.Name);
        Assert.Equal(("1", Player.GetString("lord.name")), (Text(hud, "Level"), Text(hud, "lordName")));
        // Thousands are shortened on the goods' labels, while a sum of 300 is written out.
        Assert.Equal(("3K", "300"), (Text(hud, "Resources/R"), Text(hud, "diamond")));
        Assert.Equal("Build 2 farms (1/2)", Text(hud, "desc"));
        Assert.Equal(["Builders are free"], Rows());
        // At the first level there is nothing to look after yet.
        Assert.Equal(0, hud.FindDeep("queue")!.Find("widget")!.LocalScale.Y);
    }

    [Fact]
    public void A_purse_of_millions_has_room_for_its_sum()
    {
        // The sum is cut to one decimal and a letter: 1,234,567 becomes 1.2M.
        Given(static state => state.SetInt64("user_info.score.D", 1_234_567));
        Assert.Equal("1.2M", Text(Open(UIMain.Name), "diamond"));
    }

    [Fact]
    public void An_institute_is_missed_as_soon_as_there_is_a_place_for_it()
    {
        // At castle level 3 the row must be there although no institute stands, and a tap on it
        // must lead to the page for building one.
        GrowTo(3);
        Open(UIMain.Name);
        Assert.Contains("Build an institute", Rows());
        Tap("Build an institute");
        Settle();
        Assert.True(Screens.IsUIActive("BuildBuildingInfoUI"));
    }

    [Fact]
    public void One_reply_of_the_server_causes_one_refresh()
    {
        Open(UIMain.Name);
        Wait(600);
        // Counted only after the ten minutes have passed, so refreshes caused by the waiting don't
        // enter the comparison. Exactly one more is allowed, neither none nor one for each changed
        // value.
        var before = UIMain.refreshCount;
        Do(cb => City.GetBuildingResource([61, 62], cb));
        Assert.Equal(before + 1, UIMain.refreshCount);
        Assert.Equal(LocalizationMgr.FormatNumberByResource2(City.SelfRes.GetInt64("R")), Text(Hud, "Resources/R"));

        // The first reply has raised the count already, so the second needs a new starting point.
        before = UIMain.refreshCount;
        Do(cb => City.AddBuilding("B6", Plot, cb));
        Assert.Equal(before + 1, UIMain.refreshCount);
        Assert.Equal("Farm Level 1", Rows()[0]);
    }

    [Fact]
    public void After_a_fire_the_city_shows_that_its_wall_needs_mending()
    {
        Given(static state => state.SetInt("maincity.building_list.2.build_lv", 5));
        Open(UIMain.Name);
        UICastleWallRepair.Show("2");
        Settle();
        Server.Console.Run("burn");
        Settle();
        Assert.StartsWith("The wall is on fire, but it holds.", Text("StateTip"));
        Screens.CloseUI("CastleWallRepairUI");
        Assert.Contains("The wall is on fire!", Rows());
        // The burning time is read from the row of level 5, the level given to the wall above. One
        // second more puts the end of the fire behind the clock.
        Wait(Row("B2", 5).GetInt("effect.burning_time") + 1);
        Hud.GetComponent<UIMain>()!.UpdateQueueList();
        Settle();
        // The fire is out, but the damage stays until somebody mends it, so the wall must still
        // have less than its full strength.
        Assert.True(City.Wall_data!.GetInt("wall_info.hp") < City.Wall_data.GetInt("wall_info.max_hp"));
        Assert.Equal(0, Player.GetInt("wall_fire_tips"));
    }

    [Fact]
    public void The_last_seconds_of_a_build_are_free()
    {
        // The higher levels and the full purse let the wall's upgrade begin and make it last
        // longer than the free time.
        Given(Grow);
        Open(UIMain.Name);
        Do(cb => City.UpgradeBuilding("B2", "2", cb));
        City.HelpJoinUnionFlag = false;
        Hud.GetComponent<UIMain>()!.UpdateQueueList();
        var free = Actor.GetMainActorController().vip_free_time;
        Assert.StartsWith("btn_lvdi", Button());

        // The game slept until two seconds before that.
        Clock.UtcNow = Clock.UtcNow.AddSeconds(City.GetBuildQueueData("2")!.GetInt("time") - Now - free - 2);
        // With 1000 seconds left and 300 of them free, the clock has jumped by 698 and 302 remain,
        // so the button is still the old one. The 3.2 seconds stepped next bring it below 300, and
        // the button must change without another call to UpdateQueueList.
        Hud.GetComponent<UIMain>()!.UpdateQueueList();
        Assert.StartsWith("btn_lvdi", Button());
        Step(3.2f);
        Assert.StartsWith("btn_mianfei", Button());

        // The contest's score may lie over the screen and would be in the way of the tap.
        SeeTheScoreGo();
        var level = City.GetBuildLvByIdu("2");
        Tap(Hud, "BuildQueueList/0");
        // The tap has made the request already, so Do gets an action that does nothing itself and
        // ignores its callback.
        Do(_ => { });
        Assert.Equal((level + 1, "Builders are free"), (City.GetBuildLvByIdu("2"), Rows()[0]));

        string Button() => Elements.Find<Sprite>(Hud, "BuildQueueList/0/Btn_Queue_Cell")!.SpriteName;
    }

    [Fact]
    public void Scholars_are_free_as_soon_as_their_institute_stands()
    {
        Given(Grow);
        Open(UIMain.Name);
        Assert.Equal("Build an institute", Rows()[1]);
        // The building is finished outright, so the row has to change from the missing institute
        // to its idle scholars without any waiting.
        Do(cb => City.SpeedUpgradeBuilding(EnumBuildName.Institute, City.FindBuild(EnumBuildName.Institute, true), cb));
        Settle();
        Step(1);
        Assert.Equal("Scholars are free", Rows()[1]);
    }

    [Fact]
    public void Trained_soldiers_wait_to_be_collected()
    {
        Given(state =>
        {
            Grow(state);
            // A newcomer has no barracks, and the third row exists only while soldiers are trained
            // or wait there. The first two belong to builders and scholars.
            state.SetSubJsonTree("maincity.building_list.41", JsonTree.Create("build_idu", Barracks, "build_id", "B7", "build_lv", 5));
        });
        Open(UIMain.Name);
        // The time is passed in by the caller, so it must fit the number: ten soldiers at the
        // configured time for one.
        var time = 10 * ConfigManager.GetConfig("soldier", "S1")!.GetInt("train_time");
        Do(cb => City.TrainSoldierBuilding("S1", Barracks, 10, time, ZemCityController.TrainSoldierType.Normal, cb));
        Assert.EndsWith(": 10", Rows()[2]);

        Wait(time);
        Hud.GetComponent<UIMain>()!.UpdateQueueList();
        Assert.EndsWith(": 10 ready", Rows()[2]);
        SeeTheScoreGo();
        var soldiers = City.GetSoldierCurNum("S1");
        // The number in the path is the same index that Rows uses. Once the soldiers are collected
        // the row disappears and two are left.
        Tap(Hud, "BuildQueueList/2");
        Do(_ => { });
        Assert.Equal((2, soldiers + 10), (Rows().Length, City.GetSoldierCurNum("S1")));
    }

    [Fact]
    public void A_done_task_gives_its_reward_and_the_next_one_shows()
    {
        // A newcomer has one of the two farms his task asks for. A second one on the empty plot
        // completes it before the screen opens.
        Given(state =>
            state.SetSubJsonTree("maincity.building_list.63", JsonTree.Create("build_idu", Plot, "build_id", "B6", "build_lv", 1)));
        Open(UIMain.Name);
        Assert.True(Hud.FindDeep("task")!.Find("box")!.Active);
        var wood = City.SelfRes.GetInt64("W");
        Tap(Hud, "task");
        Do(_ => { });
        Assert.Equal(wood + 300, City.SelfRes.GetInt64("W"));
        Assert.Equal("Upgrade your castle to level 2", Text(Hud, "desc"));
    }

    [Fact]
    public void A_closed_feature_says_what_it_needs_and_an_open_one_leads_somewhere()
    {
        var hud = Open(UIMain.Name);
        foreach (var (element, feature) in (ReadOnlySpan<(string, string)>)[("vipLevel", "VIP"), ("chat_area", "CHAT")])
        {
            // A feature that is open gives no tip when tapped, so there is nothing to compare.
            if (Actor.GetFeatureController().CheckFeatureIsUnlock(feature))
                continue;
            Tap(hud, element);
            Assert.Equal(Actor.GetFeatureController().GetUnlockTip(feature), Messages[^1]);
        }

        Assert.All(ConfigManager.GetConfig("f_funtion_unlock_h5")!.Keys,
            static id => Assert.Equal("", ScreenFaults.SlipIn(Actor.GetFeatureController().GetUnlockTip(id))));

        // Lists the features that aren't closed, have a direction above 0 and yet lead nowhere.
        // One with open 0 and direction 1 needs a door, while one with direction 0 may do without.
        var dead = ConfigManager.GetConfig("f_funtion_unlock_h5")!
            .Where(feature => ((JsonTree)feature.Value!).GetInt("open") != 2 && ((JsonTree)feature.Value!).GetInt("direction") > 0)
            .Select(feature => feature.Key).Where(id => !FeatureDoors.Leads(id));
        Assert.Empty(dead);

        // The mines have doors of their own to what the city has too.
        var forgotten = ConfigManager.GetConfig("f_funtion_unlock_h5")!
            .Where(static feature => feature.Value is JsonTree row && row.GetInt("open") == 2 && row.GetInt("mine_war_show") == 0)
            .Select(static feature => feature.Key).Where(FeatureDoors.Leads);
        // This is the reverse of the check above: a feature marked closed with an open of 2 must
        // have no door, unless its mine_war_show is other than 0.
        Assert.Empty(forgotten);
    }

    [Fact]
    public void What_a_map_has_hidden_is_up_to_date_when_it_comes_back()
    {
        var hud = Open(UIMain.Name);
        Actor.GetEventController().FireEvent("UpdateMainUIViewState", JsonTree.Create("left", false, "top", false, "bottom", false));
        Step(0.1f);
        Assert.False(hud.FindDeep("TopArea")!.Active || hud.FindDeep("queue")!.Active || hud.FindDeep("MainUIButtom")!.Active);
        // The farm is begun while the rows are hidden, so they can only be right later if they are
        // brought up to date on their return.
        Do(cb => City.AddBuilding("B6", Plot, cb));

        // Without data the same event shows all three parts again.
        Actor.GetEventController().FireEvent("UpdateMainUIViewState");
        Step(0.1f);
        Assert.Equal("Farm Level 1", Rows()[0]);
        Assert.Equal(XUtil.ToFormatString(Player.GetInt64("lord.sword"), 1), Text(hud, "combatPower"));
    }

    [Fact]
    public void Names_of_players_are_never_read_as_markup()
    {
        var hud = Open(UIMain.Name);
        Actor.GetComponent<ZemMsgDispatch>()!.Dispatch(ZemMsgNo.ACK_CHAT, JsonTree.Create("chatData", new List<JsonTree>
        {
            JsonTree.Create("channel", 1, "gSN", "FF0000", "name", "Mirelle", "content", "[b]hello", "uid", "other", "time", "1"),
        }));
        Step(0.1f);
        // Strip removes what counts as markup, so the brackets around FF0000 and b survive only if
        // the label treats them as plain text. U+2060 is an invisible word joiner and is taken out
        // before comparing.
        Assert.Equal("[FF0000]Mirelle : [b]hello", Markup.Strip(Text(hud, "lbl234")).Replace("\u2060", ""));
    }

    [Fact]
    public void Marches_show_where_they_go_and_when_they_fight()
    {
        var hud = Open(UIMain.Name);
        // The third march ended ten seconds ago, which is why its row says that it fights and no
        // longer that it is on the way.
        var (onTheWay, home, arrived) = (March("a", 1, 60), March("b", 2, 60), March("c", 1, -10));
        Actor.GetComponent<ZemMsgDispatch>()!.Dispatch(ZemMsgNo.ACK_MARCH_QUEUE_LIST,
            JsonTree.Create("marchQueueInfo", new List<JsonTree> { onTheWay, home, arrived }));
        Step(0.1f);
        // A march with marchTo 1 is named after its end, 9:8, and one with 2 after its start, 1:2,
        // since it is going back there.
        Assert.Equal(["On the way to 9:8", "Back home to 1:2", "Fighting 9:8"], Rows()[1..]);
        Assert.True(hud.FindDeep("BuildQueueList")!.Children[3].Find("UI_jd_attack_row")!.Active);

        // A message about this one march takes its row away: the builders' row and two marches
        // remain of four rows.
        home["marchTo"] = 3;
        Actor.GetComponent<ZemMsgDispatch>()!.Dispatch(ZemMsgNo.ACK_MARCH_QUEUE_INFO, JsonTree.Create("marchQueueInfo", home));
        Step(0.1f);
        Assert.Equal(3, Rows().Length);

        static JsonTree March(string id, int to, int left) =>
            JsonTree.Create("marchId", id, "marchTo", to, "marchTp", 11, "eTime", Now + left,
                "startPosX", 1, "startPosY", 2, "endPosX", 9, "endPosY", 8);
    }

    /// <summary>
    /// Lifts the castle to 9 and the wall to 7 and fills the purse, so that neither a level nor a
    /// price stops the work a test begins.
    /// </summary>
    static void Grow(JsonTree state)
    {
        state.SetInt("maincity.building_list.1.build_lv", 9);
        state.SetInt("maincity.building_list.2.build_lv", 7);
        state.SetSubJsonTree("user_info.score",
            JsonTree.Create("W", 900000, "R", 900000, "S", 900000, "I", 900000, "G", 900000, "D", 90000));
    }

    /// <summary>In some hours a deed counts in a contest, which shows for a moment.</summary>
    void SeeTheScoreGo() => StepUntil(static () => !Screens.IsUIActive("ActivityScoreProcessChangeUI"), "The score doesn't go.");

    /// <summary>
    /// The names come in the order of the list, so Rows()[n] and the path BuildQueueList/n mean the
    /// same row.
    /// </summary>
    string[] Rows() => [.. Hud.FindDeep("BuildQueueList")!.Children.Select(row => Text(row, "name"))];
}
