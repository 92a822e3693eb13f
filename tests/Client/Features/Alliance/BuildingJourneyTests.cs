/*
 * Plays the life of alliance buildings on the world map: planting, raising together, reinforcing,
 * giving up, gathering at a mine, and losing a flag to enemies. Many tests begin with Plant, which
 * goes from the alliance's list to the map and returns the chosen cell; Mine builds on it and
 * finishes the building at once. Look asks the server for a site's present state, and
 * World.marchQueueList tells where the player's own armies are. Places are in kingdom 2, and
 * records of buildings are keyed as "2_x_y". Other lords act through Server.Hear or a second
 * player from Join.
 */
using System.Globalization;

namespace Crownmere.Tests;

/// <summary>Land for the alliance: flags are planted, raised together, burnt and taken back.</summary>
public sealed class BuildingJourneyTests() : GameTest(asVeteran: true)
{
    static WorldController World => Actor.GetWorldController();

    /// <summary>
    /// Read anew each time, so it turns empty as soon as he is expelled. Whoever needs the alliance
    /// after that has to keep its id beforehand.
    /// </summary>
    static string Own => Player.GetString("group.gid");

    [Fact]
    public void An_officer_plants_a_flag_and_his_allies_come_to_raise_it()
    {
        // Picks a cell with something wild right beside it; without that, the check that the
        // surroundings are cleared would prove nothing.
        var (x, y) = Plant("UB9", static cell => MapCells.Ring(cell.X, cell.Y, 1).Any(IsWild));
        // What grew beside it has gone.
        Assert.DoesNotContain(MapCells.Ring(x, y, 1), IsWild);
        Assert.EndsWith("0/2,000", Text("builderNumLabel"));
        // A flag that is only planted gives no land yet. That comes when it is raised, as the end
        // of this test shows.
        Assert.False(World.CheckGirdIsUnion(2, x, y));
        Screens.CloseUI("UnionBuildingBuildUI");
        GoTo(x, y);
        Assert.EndsWith("0.00%", Text("label_value_text"));
        Tap("btnBuilding");
        Assert.True(Screens.IsUIActive("UnionBuildingOperationUI"));

        SendArmy("btn_build");
        Assert.False(Screens.IsUIActive("UnionBuildingBuildUI"));
        Arrival();
        var site = Look(x, y);
        Assert.Equal((FlagState.FLAG_STATE_BUILDING, true), (State(site), site.GetInt("buildLastTime") > 0));
        Assert.True(World.GetMapGridData(2, x, y)!.GetInt("info.memberNum") > 0);
        UIUnionBuildingBuild.ShowKXY((int)MAP_TP.GUILD_FLAG, "UB9", 2, x, y);
        Settle();
        // The first lord whose army arrives leads the work, and he is entered as its publisher.
        Assert.Equal(Actor.GetMainActorController().uidk, World.union_building_info.GetString($"2_{x}_{y}.publisher.uid"));

        // An ale takes ten minutes off.
        Give("SITE_SPEED1", 1);
        Screens.CloseUI("UnionBuildingBuildUI");
        GoTo(x, y);
        var left = site.GetInt("buildLastTime");
        Tap("btnBuildingSpeed");
        Tap("UseBtn");
        // At least 600 is gone from what was read before the ale was used. The time that passed
        // between the two readings may take off a little more, so only the upper end is tight.
        Assert.InRange(Look(x, y).GetInt("buildLastTime"), 0, left - 600);

        Wait(4 * Span.Hour);
        Assert.Equal((FlagState.FLAG_STATE_NORMAL, true), (State(Look(x, y)), World.CheckGirdIsUnion(2, x, y)));
        // One hour more for the builders' way home, after which no march may be left.
        Wait(Span.Hour);
        Assert.Empty(World.marchQueueList);
    }

    [Fact]
    public void What_a_page_was_opened_for_isnt_done_again_when_the_player_comes_back_to_it()
    {
        Plant("UB9", static _ => true);
        Screens.CloseUI("UnionBuildingBuildUI");
        // Goes back to the map. The page for choosing a place belongs to the planting that is
        // done, so it must not open a second time.
        UIOpenRecordMgr.instance.ShowLastUI();
        Settle();
        Assert.True(Screens.IsUIActive("WorldMapUI"));
        Assert.False(Screens.IsUIActive("TerritoryBuildingUI"));

        // Counts how often the arrival is reported. Coming back to the city later must not run the
        // same callback again.
        var visits = 0;
        UIMainCity.MoveToBuildIdu("1", () => visits++);
        StepUntil(() => visits > 0, "He doesn't get there.");
        UIOpenRecordMgr.instance.ShowLastUI();
        Step(2);
        Assert.True(Screens.IsUIActive("MainCityUI"));
        Assert.Equal(1, visits);
    }

    [Fact]
    public void What_replaces_a_building_that_was_given_up_has_a_whole_day_of_its_own()
    {
        var (x, y) = Plant("UB9", static _ => true);
        SendArmy("btn_build");
        Arrival();
        World.DestoryUnionBuilding(2, x, y);
        Settle();
        Tap("OK");
        Wait(Span.Hour);
        // The new site stands on the same cell as the old one, which was begun more than an hour
        // earlier.
        World.TryBuilding(x, y, "UB9");
        Settle();
        // Half an hour before the new site's day is over. The first one's day would have ended by
        // now, so a deadline taken over from it would show as a missing site.
        Wait(Span.Day - Span.Hour / 2);
        Assert.Equal(FlagState.FLAG_STATE_BUILDING, State(Look(x, y)));
        // Now the new site's own day has passed by half an hour, and since nobody has raised it,
        // it is gone.
        Wait(Span.Hour);
        Assert.Null(World.GetMapGridData(2, x, y));
    }

    [Fact]
    public void A_stranger_who_looks_at_a_building_sees_it_pulled_down()
    {
        GoIntoTheWorld();
        var flag = World.mapGridList.Values.First(static cell => cell.GetInt("tp") == (int)MAP_TP.GUILD_FLAG
            && cell.GetString("createGid") != Own);
        var (x, y) = (flag.GetInt("x"), flag.GetInt("y"));
        GoTo(x, y);
        // The map names only the alliance that owns the flag, so its leader's key has to be asked
        // for.
        var builders = Do(cb => Actor.GetUnionController().GetJoinUnionListSearchInfo(flag.GetString("createGid"), cb))!;
        var leader = Server.Players.All.First(lord => lord.Key == builders.GetString("group.cuid"));
        // The order is given on the server in the leader's name while the player looks at the
        // flag, so his open page has to learn of it.
        Server.InTurn(() => Server.Hear("REQ_GROUP_BUILD_REMOVE", leader, JsonTree.Create("k", 2, "x", x, "y", y)));
        Step(1);
        Settle();
        Assert.True(Reads("Being torn down"));
        Wait(Span.Hour);
        Assert.False(Screens.IsUIActive("UnionBuildingOperationUI"));
    }

    [Fact]
    public void Only_officers_build_and_only_what_the_alliance_can_pay()
    {
        // Post 7 is too low to build; in these tests post 8 and post 9 stand for officers and the
        // leader.
        Server.Console.Run("post 7");
        GoHome();
        Tap("UNION");
        Tap("UnionBuildingBtn");
        Tap("UB9/btn_build");
        Assert.Equal("msg_leaderNofficer_only", Messages[^1]);

        GoIntoTheWorld();
        // The page is opened directly and told of no resources at all, so the cost can't be met.
        Screens.ShowUI("TerritoryBuildingUI", JsonTree.Create("buildId", "UB9", "x", 90, "y", 170, "resData", new JsonTree()));
        Settle();
        Tap("btn_build");
        Assert.Equal("word_resourceClan_lack", Messages[^1]);
    }

    [Fact]
    public void A_leader_sends_more_soldiers_after_his_builders_who_earn_coins()
    {
        var (x, y) = Plant("UB9", static _ => true);
        Tap("btn_build");
        Tap("SelectSoldier");
        Assert.Equal("500", Text("allSoldierCountLbl"));
        Tap("BattleBtn");
        Arrival();

        var coins = Truth.GetInt64("group.group_gold");
        UIUnionBuildingBuild.ShowKXY((int)MAP_TP.GUILD_FLAG, "UB9", 2, x, y);
        Settle();
        SendArmy("btnSupplyTroops", withHeroes: true);
        Wait(1);
        // Exactly one army is on its way as reinforcement, and it brings heroes.
        var more = Assert.Single(World.GetSupplyTroopList(2, x, y));
        Assert.NotEmpty(more.GetSubJsonTreeList("formation.hero"));
        UIUnionBuildingBuild.ShowKXY((int)MAP_TP.GUILD_FLAG, "UB9", 2, x, y);
        Settle();
        // With that army still under way, the button must not offer to send another.
        Tap("btnSupplyTroops");
        Assert.False(Screens.IsUIActive("SelectArmyToMarchUI"));

        // All places for heroes are taken now, and with them all for soldiers.
        Wait(more.GetInt("eTime") - Now + 1);
        // Once the army has arrived it no longer counts as reinforcement under way. The places it
        // fills stay taken, so the button still opens nothing.
        Assert.Empty(World.GetSupplyTroopList(2, x, y));
        Tap("btnSupplyTroops");
        Assert.False(Screens.IsUIActive("SelectArmyToMarchUI"));
        // Gives the builders at least 60 seconds of work before they are called back, for which at
        // least 60 coins are due.
        Wait(60);
        Tap("btnFunc");
        Assert.True(Truth.GetInt64("group.group_gold") >= coins + 60);
        Wait(Span.Hour);
        Assert.Empty(World.marchQueueList);
    }

    [Fact]
    public void Whoever_would_hurry_an_ally_sees_that_others_have_done_so_and_that_he_turns_back()
    {
        var friend = Join();
        var (x, y) = Plant("UB9", static _ => true);
        // All of this happens in one turn of the server: the friend gets both items, and then his
        // army sets out as the first builder of the player's flag.
        Server.InTurn(() =>
        {
            foreach (var item in (string[])["MARCH_SPEED2", "MARCH_RECALL"])
                Server.Players.Take(friend.Player).Change(item, 1);
            Server.Hear("REQ_MARCH_OUT", friend.Player, JsonTree.Create("k", 2, "x", x, "y", y,
                "tp", (int)MARCH_TP.MARCH_TP_BUILD_PUBLISH,
                "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", "S1", "v", 10) })));
        });
        Wait(1);
        Tap("SpeedUp");
        // Only the first two characters of the time are compared, so the seconds that tick on
        // don't count as hurrying.
        var minutes = Text("time")[..2];
        Order("REQ_MARCH_QUICK", "MARCH_SPEED2");
        Assert.NotEqual(minutes, Text("time")[..2]);
        Order("REQ_MARCH_RECALL", "MARCH_RECALL");
        Assert.False(Screens.IsUIActive("SpeedMarchUI"));

        void Order(string message, string item)
        {
            // Finds the friend's march by its owner. Single holds because he has sent only one
            // army.
            var march = World.marchInfoList.Values.OfType<JsonTree>().Single(march => march.GetString("uid") == friend.Player.Key);
            Server.InTurn(() => Server.Hear(message, friend.Player, JsonTree.Create("mId", march.GetString("id"), "itemId", item)));
            Settle();
            Step(1);
        }
    }

    [Fact]
    public void Whoever_leaves_his_alliance_takes_his_builders_along()
    {
        Plant("UB9", static _ => true);
        // The same page is looked at before and after the change of post, so the button has to
        // vanish while the page is open.
        var page = Screens.GetUI("UnionBuildingBuildUI")!;
        Assert.True(page.GetElement("btnDestory").Active);
        // Who is no officer any more can't give it up.
        Server.Console.Run("post 7");
        Settle();
        Assert.False(page.GetElement("btnDestory").Active);
        SendArmy("btn_build");
        Arrival();
        // The army has to be at work when he leaves; only then does the next check show that
        // leaving sends it home.
        Assert.Equal((int)MarchTo.MARCH_TO_STAY, World.marchQueueList[0].GetInt("marchTo"));

        Do(static cb => Actor.GetUnionController().QuitUnion(cb, 0));
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, World.marchQueueList[0].GetInt("marchTo"));
        Wait(Span.Hour);
        Assert.Empty(World.marchQueueList);
    }

    /// <summary>By that his game reckons how fast his armies are, and what a move within the land costs.</summary>
    [Fact]
    public void Whoever_joins_the_alliance_around_his_city_is_at_home_on_its_land()
    {
        GoIntoTheWorld();
        var gid = Own;
        // Looks for a cell of the alliance's land that has room for a city.
        var (_, x, y) = World.territoryDic.Where(land => land.Value.gid == gid).Select(static land => MapCells.Place(land.Key))
            .First(static cell => IsFree(2, (cell.X, cell.Y)));
        Server.Console.Run($"move {x} {y}");
        Settle();
        // Member, expelled, member again. In the first round he belongs to the alliance already,
        // so only the third one asks to join.
        foreach (var isMember in new[] { true, false, true })
        {
            if (!isMember)
                Server.Console.Run("expel");
            else if (Own == "")
                Do(cb => Game.Ask("GroupAction.join", JsonTree.Create("gid", gid), cb));
            Settle();
            Assert.Equal(isMember ? 1 : 0, Player.GetInt("groupBuildView.inArea"));
            // And he sees the flags that only allies see.
            Assert.Equal(isMember, Game.Bookmarks.GetAllMapMark().Count > 0);
        }

        const string NewName = "Keepers of Ways", NewTag = "KOW";
        Server.Console.Run("post 9");
        // The nearest field that nobody holds, so that the army is soon there.
        var field = World.mapGridList.Values.Where(static cell => cell.GetInt("tp") == (int)MAP_TP.RES && cell.GetString("uid") == "")
            .MinBy(cell => MarchRules.Distance((x, y), (cell.GetInt("x"), cell.GetInt("y"))))!;
        World.ReqMarchOut(new(2, field.GetInt("x"), field.GetInt("y"), MARCH_TP.MARCH_TP_COLLECT)
        {
            Formation = JsonTree.Create("lord", 0, "hero", new List<JsonTree> { JsonTree.Create("k", "H1", "v", "0") },
                "soldier", new List<JsonTree> { JsonTree.Create("k", "S1", "v", 100) }),
        });
        Settle();
        Arrival();
        // The request changes one thing at a time: type 2 the name, type 1 the short tag.
        Do(static cb => Game.Ask("GroupAction.changeName", JsonTree.Create("type", 2, "name", NewName), cb));
        Do(static cb => Game.Ask("GroupAction.changeName", JsonTree.Create("type", 1, "name", NewTag), cb));
        // The sites already known to the client must carry the new name, without the player going
        // there again.
        Assert.All(World.mapGridList.Values.Where(cell => cell.GetString("createGid") == gid),
            static site => Assert.Equal(NewName, site.GetString("createGName")));
        // It also stands where his army gathers, and with all that are on their way.
        Assert.All(World.marchInfoList.Values.OfType<JsonTree>().Where(march => march.GetString("uid") == TheLord.Key),
            static march => Assert.Equal(NewTag, march.GetString("gName")));
        Assert.Equal(NewTag, World.GetMapGridData(2, field.GetInt("x"), field.GetInt("y"))!.GetString("gN"));
    }

    [Fact]
    public void Members_may_rally_against_a_flag_of_others()
    {
        GoIntoTheWorld();
        var enemy = World.mapGridList.Values.First(static cell =>
            cell.GetInt("tp") == (int)MAP_TP.GUILD_FLAG && cell.GetString("createGid") != Own);
        GoTo(enemy.GetInt("x"), enemy.GetInt("y"));
        Tap("btnMassAttack");
        BeginWar();
        Assert.True(Screens.IsUIActive("WorldRallySelectTimeUI"));
    }

    [Fact]
    public void Who_has_no_allies_any_more_when_his_army_is_there_reads_why_it_comes_home()
    {
        GoIntoTheWorld();
        var enemy = World.mapGridList.Values.First(static cell =>
            cell.GetInt("tp") == (int)MAP_TP.GUILD_FLAG && cell.GetString("createGid") != Own);
        GoTo(enemy.GetInt("x"), enemy.GetInt("y"));
        SendArmy("btnAttack");
        // He is expelled while the army is on its way, so the attack has lost its ground by the
        // time it arrives.
        Server.Console.Run("expel");
        Arrival();
        Assert.Equal(Localization.Get("march_alone_now"), Messages[^1]);
    }

    [Fact]
    public void Members_join_their_leader_if_his_hall_has_room_for_them()
    {
        GoIntoTheWorld();
        // Its officers may be on a rally.
        for (var i = 0; i < 10 && Raised() is null; i++)
        {
            // Each round lets the alliance try to plant and then passes a minute. After ten rounds
            // without a site being raised, the next step fails.
            Server.Console.Run("plant");
            Wait(60);
        }
        var site = Raised()!;
        var (x, y) = (site.GetInt("x"), site.GetInt("y"));
        GoTo(x, y);
        Tap("btnBuilding");
        // Whoever leads without a hall has room for nobody else.
        var leader = Server.Players.ByKey(World.union_building_info.GetString($"2_{x}_{y}.publisher.uid"))!;
        // At level 0 the leader takes nobody in and the player only gets a message. At 20 the same
        // button lets him send an army.
        SetHall(0);
        Tap("btnFunc");
        Assert.Equal("impossible_rally_fulls", Messages[^1]);
        SetHall(20);
        SendArmy("btnFunc");
        Assert.Equal((int)MARCH_TP.MARCH_TP_GUILD_BUILD, World.marchQueueList[0].GetInt("marchTp"));
        // Only those who have arrived come home for nothing.
        GoTo(x, y);
        Tap("btnBuilding");
        Tap("btnBack");
        Assert.True(Screens.IsUIActive("ArmyMarchDetailUI"));
        // The request goes out directly while the army is still marching, and must not turn it
        // round. After the arrival the button does send it home.
        World.REQ_GROUP_BUILD_BACK(2, x, y);
        Settle();
        Assert.Equal((int)MarchTo.MARCH_TO_OUT, World.marchQueueList[0].GetInt("marchTo"));
        Screens.CloseUI("ArmyMarchDetailUI");
        Arrival();
        GoTo(x, y);
        Tap("btnBuilding");
        Tap("btnBack");
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, World.marchQueueList[0].GetInt("marchTo"));
        AssertInStep();

        void SetHall(int level)
        {
            // The level is changed on the server for the leader, who isn't the player, so Look has
            // to fetch the site again before the page can know of the room.
            Server.InTurn(() =>
            {
                foreach (var building in Server.Players.Take(leader).State.GetSubJsonTreeList("maincity.building_list")
                    .Where(static one => one.GetString("build_id") == "B27"))
                    building["build_lv"] = level;
            });
            Look(x, y);
        }

        // The first flag of the alliance that is being raised, or null while there is none.
        JsonTree? Raised() => Do(Actor.GetUnionController().RequestUnionBuildingData)!.GetSubJsonTreeList("flag")
            .Find(static flag => State(flag) == FlagState.FLAG_STATE_BUILDING);
    }

    /// <summary>
    /// Runs once with the ally sent home by the player and once with the ally leaving the alliance.
    /// Both times his row must be gone after one second.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_is_sent_home_or_parts_with_his_allies_on_his_way_leaves_the_list_at_once(bool isSentHome)
    {
        var ally = Join();
        var (x, y) = Plant("UB9", static _ => true);
        SendArmy("btn_build");
        Arrival();
        // The ally sets out for the site after the player's builders are there, since he can only
        // join work that has a leader.
        ally.Say(ZemMsgNo.REQ_MARCH_OUT, "k", 2, "x", x, "y", y, "tp", (int)MARCH_TP.MARCH_TP_GUILD_BUILD,
            "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", "S1", "v", 100) }));
        UIUnionBuildingBuild.ShowKXY((int)MAP_TP.GUILD_FLAG, "UB9", 2, x, y);
        Settle();
        if (isSentHome)
            Tap(ally.Player.Key + "/state/buttons/Withdraw");
        else
            ally.Do("GroupAction.doQuit");
        Wait(1);
        // Each row bears the key of its lord, so looking for the name is enough.
        Assert.DoesNotContain(Screens.GetUI("UnionBuildingBuildUI")!.GetWidget<XList>("list"),
            row => row.gameObject.Name == ally.Player.Key);
    }

    [Fact]
    public void An_army_that_would_come_too_late_stays_and_its_lord_hears_why()
    {
        GoIntoTheWorld();
        var flag = World.mapGridList.Values.First(static cell =>
            cell.GetInt("tp") == (int)MAP_TP.GUILD_FLAG && cell.GetString("createGid") != Own);
        var stranger = World.mapGridList.Values.First(static cell =>
            cell.GetInt("tp") == (int)MAP_TP.CITY && cell.GetString("uid") != Game.Lord.uidk && cell.GetString("gid") != Own);
        var bridge = WorldController.GetWonderCfg("122")!.GetTree("pos");
        Server.Console.Run("contest 122");
        // Each row is a target, the kind of march, and the reason it fails: bare land with nothing
        // to gather, bare land without a city, a flag and a stranger's city that belong to others,
        // and a bridge that is contested but not held by his allies.
        foreach (var (place, kind, why) in new[]
        {
            (FreeLand(5), MARCH_TP.MARCH_TP_COLLECT, "msg_target_disappeared"),
            (FreeLand(5), MARCH_TP.MARCH_TP_ATK_PLAYER, "msg_target_disappeared"),
            ((flag.GetInt("x"), flag.GetInt("y")), MARCH_TP.MARCH_TP_GUILD_BUILD, "march_taken"),
            ((stranger.GetInt("x"), stranger.GetInt("y")), MARCH_TP.MARCH_TP_HELP, "march_no_ally"),
            ((bridge.GetInt("x"), bridge.GetInt("y")), MARCH_TP.MARCH_TP_HELP, "march_taken"),
        })
        {
            // Sends the march without the map's buttons, so that the refusal comes from the
            // request itself.
            World.ReqMarchOut(new(2, place.Item1, place.Item2, kind)
            {
                Formation = JsonTree.Create("lord", 0, "soldier", new List<JsonTree> { JsonTree.Create("k", "S1", "v", 100) }),
            });
            Settle();
            Assert.Equal(Localization.Get(why), Messages[^1]);
        }
        // None of the five armies may be left in the queue as if it had set out.
        Assert.Empty(World.marchQueueList);
    }

    [Fact]
    public void Members_gather_at_the_mine_of_their_alliance()
    {
        var (x, y) = Mine();
        GoTo(x, y);
        SendArmy("CollectBtn");
        Arrival();
        GoTo(x, y);
        Assert.Equal((int)MarchTo.MARCH_TO_STAY, World.marchQueueList[0].GetInt("marchTo"));
        var wood = Truth.GetInt64("user_info.score.W");
        // The end of the gathering is kept from before the boon, which has to bring it forward for
        // an army already at work.
        var last = World.marchQueueList[0].GetInt("eTime");
        Give("GATHER_BOON", 1);
        Do(static cb => City.UseMainCityBuff("GATHER_BOON", cb));
        Assert.True(World.marchQueueList[0].GetInt("eTime") < last, "A song for gatherers helps them in a mine too");
        // He calls the army back early, and still it brings home what it has gathered so far.
        Tap("ReturnBtn");
        Wait(Span.Hour);
        Assert.True(last > 0 && Truth.GetInt64("user_info.score.W") > wood);
    }

    /// <summary>
    /// The first mine is given up and gone before the second is planted. The goal still counts two,
    /// so it counts mines raised and not mines standing.
    /// </summary>
    [Fact]
    public void Another_mine_has_to_wait_until_the_first_is_gone_and_both_count()
    {
        var (x, y) = Mine();
        Wait(Span.Hour);
        World.DestoryUnionBuilding(2, x, y);
        Settle();
        Tap("OK");
        Wait(Span.Hour);
        Mine();
        Assert.Equal(2, Do(Actor.GetUnionController().UnionGrowthTaskView)!.GetInt("task_state.4"));
    }

    [Fact]
    public void A_leader_gives_up_all_buildings_and_keeps_what_was_reached_with_them()
    {
        Mine();
        // What is cut off goes at once.
        Do(static cb => ZemUnionController.RemoveUnionFlag("2", cb));
        // One building is left standing after the flag has been removed, because what depended on
        // that flag went with it.
        Assert.Equal(1, Standing());
        // An officer's order changes nothing, so one building still stands. Only the leader, with
        // post 9, can give up all of them.
        foreach (var (post, left) in new[] { (8, 1), (9, 0) })
        {
            Server.Console.Run($"post {post}");
            WorldController.CleanAllBuild();
            Settle();
            Tap("OK");
            Assert.Equal(left, Standing());
        }
        Wait(Span.Hour);
        // The goal was reached while the buildings stood, so its reward can still be taken when
        // none are left.
        Do(static cb => Actor.GetUnionController().GetUnionGrowthTaskReward("3", cb));
        Assert.Equal(1, Player.GetInt("groupGrowthTaskView.task_get.3"));

        // Counts only finished buildings of his alliance. Those being pulled down have another
        // state and are left out.
        static int Standing() => World.mapGridList.Values.Count(static cell => cell.GetString("createGid") == Own
            && cell.GetInt("info.groupbuildStatus") == (int)FlagState.FLAG_STATE_NORMAL);
    }

    /// <summary>
    /// Runs once with the mine given up and once with the player leaving his alliance. Either way
    /// the army turns back at once with its load.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Gatherers_come_home_with_their_load_when_their_mine_or_their_alliance_is_given_up(bool isMine)
    {
        var (x, y) = Mine();
        GoTo(x, y);
        SendArmy("CollectBtn");
        Arrival(600);
        Assert.Equal((int)MarchTo.MARCH_TO_STAY, World.marchQueueList[0].GetInt("marchTo"));
        var wood = Truth.GetInt64("user_info.score.W");
        if (isMine)
        {
            Wait(Span.Hour);
            World.DestoryUnionBuilding(2, x, y);
            Settle();
            Tap("OK");
        }
        else
        {
            Do(static cb => Actor.GetUnionController().QuitUnion(cb, 0));
        }
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, World.marchQueueList[0].GetInt("marchTo"));
        Arrival();
        Assert.True(Truth.GetInt64("user_info.score.W") > wood);
    }

    [Fact]
    public void What_enemies_burn_is_lost_unless_it_is_taken_back()
    {
        GoIntoTheWorld();
        // The command answers with an empty text when it has started the siege.
        Assert.Equal("", Server.Console.Run("siege"));
        Wait(1);
        var rally = Assert.Single(World.beRallyList);
        // Nobody has joined the enemy's rally yet, and still it has to be listed under the
        // alliance's defence.
        Assert.Empty(World.massDic[rally].GetSubJsonTreeList("participant"));
        UIStrongestUnionWarInfo.ShowOwn();
        Settle();
        Tap("Defense");
        Tap(rally);
        Assert.True(Screens.IsUIActive("UnionBuildingBuildUI"));
        Wait(Span.Hour);
        // Nobody can guard what the enemy has.
        Assert.False(Screens.IsUIActive("UnionBuildingBuildUI"));
        Screens.CloseUI("StrongestUnionWarInfoUI");
        var flag = World.mapGridList.Values.First(static cell => cell.GetString("createGid") == Own
            && cell.GetInt("info.groupbuildStatus") == (int)FlagState.FLAG_STATE_FIRE);
        var (x, y) = (flag.GetInt("x"), flag.GetInt("y"));
        GoTo(x, y);
        Tap("btnInfo");
        Assert.Contains("Burning", Text("state"));
        // It burns on while the machine sleeps.
        const int Nap = 20;
        // The flag loses one point a second. After a rest of 20 seconds it must have lost 20, or
        // 21 if another second passes before the text is read.
        var before = Durability();
        Time.Rest(Nap);
        Step();
        Assert.InRange(before - Durability(), Nap, Nap + 1);
        SendArmy("AtkBtn");
        Arrival();
        // Taken back, the flag stops burning but stays damaged until it is repaired.
        Assert.Equal((FlagState.FLAG_STATE_DAMAGE, 0), (State(Look(x, y)), Look(x, y).GetInt("burnSpeed")));

        // Officers buy stones, and masons do the rest. Where another one has just done so, all wait.
        GoTo(x, y);
        Tap("btnInfo");
        Tap("AddBtn");
        var leader = Server.Players.All.First(static lord => lord.Key == Player.GetString("group.cuid"));
        // The leader repairs first, on the server. That starts the pause for the whole alliance,
        // so the player's button has to disappear although he has bought nothing.
        Server.InTurn(() => Server.Hear("REQ_GROUP_BUILD_ADD_HP", Server.Players.Take(leader),
            JsonTree.Create("k", 2, "x", x, "y", y, "itemId", "SITE_FIX1", "num", 1)));
        Settle();
        Assert.False(Screens.GetUI("UnionResourceItemUI")!.GetElement("buy").Active);
        Wait(ConfigManager.rules.GetInt("flag_fix_cd"));
        var hp = Look(x, y).GetInt("hp");
        Tap("buy");
        Tap("use");
        // One stone adds 500, but never beyond 6,000: from 5,800 the result must be 6,000 and not
        // 6,300. More than 500 is allowed too, since the masons go on working meanwhile.
        Assert.InRange(Look(x, y).GetInt("hp"), Math.Min(hp + 500, 6000), 6000);

        // The bar reads as "5,980/6,000": the part before the slash counts, and its comma has to
        // be allowed for.
        static int Durability() => int.Parse(Text("bar/value").Split('/')[0], NumberStyles.AllowThousands, CultureInfo.InvariantCulture);
    }

    [Fact]
    public void Nobody_is_asked_to_guard_a_flag_any_more_that_its_builders_have_taken_back()
    {
        GoIntoTheWorld();
        var flag = World.mapGridList.Values.First(static cell =>
            cell.GetInt("tp") == (int)MAP_TP.GUILD_FLAG && cell.GetString("createGid") != Own);
        var (x, y) = (flag.GetInt("x"), flag.GetInt("y"));
        var builder = Join();
        // The second player changes sides, so that he can come for the flag as one of those who
        // own it.
        builder.Do("GroupAction.doQuit");
        builder.Do("GroupAction.join", "gid", flag.GetString("createGid"));
        GoTo(x, y);
        SendArmy("btnAttack");
        Arrival();
        // Dismisses the player's own army after it has won, so the flag is without his soldiers
        // when the owners return.
        World.REQ_GROUP_BUILD_DISMISS(2, x, y);
        GoTo(x, y);
        Tap("btnGarrisonInfo");
        builder.Say(ZemMsgNo.REQ_MARCH_OUT, "k", 2, "x", x, "y", y, "tp", (int)MARCH_TP.MARCH_TP_ATK_PLAYER,
            "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", "S1", "v", 100) }));
        Wait(Span.Hour);
        // The page for guards closes by itself once the flag is back in its builders' hands, and
        // the player is told why.
        Assert.Equal((false, "wonder_others"), (Screens.IsUIActive("UnionBuildGarrisonUI"), Messages[^1]));
    }

    /// <summary>Raises a mine on the alliance's land.</summary>
    (int X, int Y) Mine()
    {
        // A mine may stand only on land the alliance holds already, unlike a flag, which can also
        // be planted beside it.
        var place = Plant("UB3", static cell => World.CheckGirdIsUnion(2, cell.X, cell.Y));
        // Finishes the building at once, without an army or the hours it would take.
        Server.Console.Run("raise");
        Settle();
        Screens.CloseUI("UnionBuildingBuildUI");
        return place;
    }

    /// <summary>Goes from the alliance's list to the map, and plants a flag where it may stand.</summary>
    (int X, int Y) Plant(string building, Func<(int X, int Y), bool> fits)
    {
        GoHome();
        Tap("UNION");
        Tap("UnionBuildingBtn");
        Tap(building + "/btn_build");
        StepUntil(static () => UIWorldMap.isCastleShow && !Screens.IsUIActive("CloudLoadingUI"), "The world doesn't show.");
        Settle();
        var row = ConfigManager.GetConfig("union_build", building)!;
        // Gathers the cells around each piece of the alliance's land and keeps those the caller
        // wants. This uses what the client knows so far; whether a cell is really free is checked
        // again below, after the map has scrolled there.
        var places = World.territoryDic.Where(static land => land.Value.gid == Own)
            .Select(static land => MapCells.Place(land.Key))
            .SelectMany(static cell => MapCells.Ring(cell.X, cell.Y, 3)).Where(fits).ToList();
        // What stands there shows when the map has come.
        var (x, y) = places.First(cell => IsFree(cell) && Shown(cell) && IsFree(cell));
        // Plants where the map stopped last. The search scrolls to each cell before its second
        // check and ends with the first that passes, so the map stands at the chosen cell.
        Tap("btn_build");
        return (x, y);

        bool IsFree((int X, int Y) cell) => World.CheckBuild(cell.X, cell.Y, row) == BuildError.Normal;

        // Scrolls the map to the cell and waits for what stands there. It is true for each cell,
        // so that it can stand between the two checks of the search: the first spares the way to
        // cells known to be taken, the second sees the fresh data.
        bool Shown((int X, int Y) cell)
        {
            Screens.OnEvent("WorldMapUI", nameof(UIWorldMap.OnScrollTo),
                JsonTree.Create("x", cell.X, "y", cell.Y, "buildId", building, "diffuse", 0));
            Settle();
            return true;
        }
    }

    /// <summary>
    /// A cell of which the client has no data counts as not wild, since null matches none of the
    /// kinds.
    /// </summary>
    static bool IsWild((int X, int Y) cell) =>
        World.GetMapGridData(2, cell.X, cell.Y)?.GetEnum<MAP_TP>("tp") is MAP_TP.RES or MAP_TP.NPC or MAP_TP.BOSS or MAP_TP.MONSTER_NEW;

    static FlagState State(JsonTree site) => site.GetEnum<FlagState>("status");

    /// <summary>What the server says of a building now.</summary>
    JsonTree Look(int x, int y)
    {
        // The answer lands in World.union_building_info, so it can be read only after Settle. Call
        // this again after each change; a value kept from an earlier call is no proof of the
        // present state.
        World.REQ_GROUP_BUILD_VIEW(2, x, y);
        Settle();
        return World.union_building_info.GetSubJsonTree($"2_{x}_{y}.flagInfo")!;
    }
}
