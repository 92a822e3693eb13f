/*
 * Sends the player's city to the Ancient, Empire and Mines realms or to another kingdom and checks
 * that client and server agree on where it stands. The server console opens realms and wars, Go
 * and Leave send the requests, and StandsOn waits until the map is quiet before it compares Place,
 * the client's view, with Site, the server's truth. Go and Leave don't wait themselves, so a
 * Settle or StandsOn has to follow them. The test of the red dots changes shared config tables,
 * which Dispose loads again.
 */
namespace Crownmere.Tests;

/// <summary>The realms that are open for a time: the way there and home, and what can be done there together.</summary>
public sealed class RealmTests() : GameTest(byDay: true)
{
    const string Map = "WorldMapUI";

    const int Home = 2, Ancient = 90, Empire = 91, Mines = 92;

    static WorldController World => Actor.GetWorldController();

    /// <summary>
    /// Here "k" is the kingdom in view, which differs from the city's own while the player looks
    /// elsewhere.
    /// </summary>
    static (int K, int X, int Y) Place => (Player.GetInt("k"), Player.GetInt("x"), Player.GetInt("y"));

    /// <summary>Where his city stands, whatever kingdom he looks at.</summary>
    (int K, int X, int Y) Site => (Truth.GetInt("lord.k"), Truth.GetInt("lord.x"), Truth.GetInt("lord.y"));

    /// <summary>
    /// The config tables are reached statically and outlive a test. Without the reload, the rows
    /// that Set puts in would remain for the tests that follow.
    /// </summary>
    public override void Dispose()
    {
        foreach (var table in (string[])["tolvar_rule", "ancient_unity", "ancient_task", "ancient_honor_task"])
            ConfigManager.ReloadConfig(table);
        base.Dispose();
    }

    [Theory]
    [InlineData(Ancient, "ancient_map")]
    [InlineData(Empire, "empire_map")]
    [InlineData(Mines, "mine_war_map_7")]
    public void A_city_goes_to_a_realm_and_comes_home(int realm, string map)
    {
        GrowTo(16);
        GoIntoTheWorld();
        var start = Place;

        Assert.Equal(1, World.CheckCanMoveToAncient(true));
        Settle();
        Assert.Equal("castle_enter_ancient", Messages[^1]);
        // The realm is still closed, so the request must leave the city where it was. Site is
        // compared and not Place, because Go shows the Empire's map before it asks.
        Go(realm);
        Settle();
        Assert.Equal((start, "Not open now."), (Site, Messages[^1]));
        Assert.Equal("", Server.Console.Run($"realm {realm}"));
        Settle();
        Go(realm);
        StandsOn(realm, map);

        // He is still there when he comes again, and at home when the season ends.
        LogIn();
        GoHome();
        Tap("World");
        StandsOn(realm, map);
        // Fifteen days outlast the season. The city must return by itself, to the very cell it
        // left.
        Wait(15 * Span.Day);
        StandsOn(Home, "world_map");
        Assert.Equal(start, Place);

        // The realm is opened a second time to try the other way home, where the player leaves of
        // his own will.
        Assert.Equal("", Server.Console.Run($"realm {realm}"));
        Settle();
        Go(realm);
        StandsOn(realm, map);
        Leave(realm);
        Settle();
        StandsOn(Home, "world_map");
        Assert.Equal(start, Place);
    }

    [Fact]
    public void The_wind_carries_no_city_over_a_closed_bridge()
    {
        GoIntoTheWorld();
        Give("TRANSFER_RANDOM", 12);
        // This shows that the bridge really is closed. Otherwise the check after each jump would
        // prove nothing.
        Assert.False(World.CheckCanMarch(100, 400));
        for (var i = 0; i < 12; i++)
        {
            // The city is put back on the same cell before each jump, so the twelve jumps are
            // twelve tries from one place and not a walk across the map.
            Server.Console.Run("move 100 330");
            Settle();
            World.ReqRandomTransfer("TRANSFER_RANDOM", null);
            Settle();
            Assert.True(World.CheckCanMarch(Place.X, Place.Y));
        }
    }

    [Fact]
    public void A_city_goes_to_and_fro_between_home_and_the_ancient_realm()
    {
        GrowTo(16);
        GoIntoTheWorld();
        Server.Console.Run($"realm {Ancient}");
        Give("TRANSFER_RANDOM", 1);
        // The order matters: the city has to be in the ancient realm before it can come home. A
        // single TRANSFER_RANDOM is given, and none may be left after both ways.
        foreach (var kingdom in (int[])[Ancient, Home])
        {
            World.SwitchKingdomAndAncientPos(kingdom, null);
            StandsOn(kingdom, kingdom == Ancient ? "ancient_map" : "world_map");
            Do(static cb => Game.Servers.GetServerListView(cb));
            // The player's own server stays kingdom 2 even while the city stands in realm 90.
            Assert.Equal(Home, Game.Servers.GetCurKid());
            if (kingdom == Ancient)
                FindVeins();
        }
        Assert.Equal(0, TheLord.Count("TRANSFER_RANDOM"));
    }

    [Fact]
    public void A_young_lord_settles_in_another_kingdom()
    {
        const int Far = 3;
        GoIntoTheWorld();
        // The map of the other kingdom is shown and settled first, then ShowLand looks for a free
        // place there.
        UIWorldMap.ShowAndMove(Place.X, Place.Y, k: Far);
        Settle();
        Step(1);
        var (x, y) = ShowLand(Far);
        Assert.True(Reads("Room for 20 of 20 newcomers. Counted anew in"));
        Tap("Btn");
        Assert.Equal("Maincity_305", Messages[^1]);
        // Who is refused hears nothing of success when his city moves another way.
        World.ReqImmigration(Far, 0, 0, "TRANSFER_NOVICE", static _ => Assert.Fail("That was refused."));
        Settle();
        Assert.Equal("No city can stand there.", Messages[^1]);
        Server.Console.Run("war open");
        // The cell is the free one found above, so the war is what causes this refusal. It has to
        // end before the same cell is used for the real move.
        World.ReqImmigration(Far, x, y, "TRANSFER_NOVICE", static _ => Assert.Fail("That was refused."));
        Settle();
        Assert.Equal("Not during the war between kingdoms.", Messages[^1]);
        Server.Console.Run("war end");
        Tap("TransferBtn");
        Tap("OK");
        Assert.True(Reads("All armies are at home"));
        Tap("btn");
        Assert.Equal((Far, x, y), Place);
        // In contrast to a mere visit, lord.k changes too: the city now belongs in kingdom 3, and
        // the novice item is spent.
        Assert.Equal((Far, 0), (Player.GetInt("lord.k"), TheLord.Count("TRANSFER_NOVICE")));
        AssertInStep();

        // Logging in again shows that the move was kept by the server and isn't just something the
        // client remembers.
        LogIn();
        Assert.Equal((Far, x, y), Place);
        GoIntoTheWorld();
        Assert.IsType<XMapCastle>(Screens.FindUI(Map)!.GetComponentInChildren<XMapScroller>()!.ItemAt(x, y));
    }

    [Fact]
    public void A_camp_in_the_mines_moves_for_nothing_only_now_and_then()
    {
        GrowTo(16);
        GoIntoTheWorld();
        Assert.Equal("", Server.Console.Run($"realm {Mines}"));
        Settle();
        Go(Mines);
        StandsOn(Mines, "mine_war_map_7");
        // Camps stay where they are until the fighting begins.
        Wait(300);
        Give("TRANSFER_DESIGNATED", 7);
        // It pays for moves at home only.
        Server.Console.Run("hallow 1");
        // What each move leaves of them: the first one is free, the beginner's own item pays for the next, and then it takes two and four.
        // After that the camp must rest, which the player may do before the question.
        foreach (var (left, rest) in new[] { (7, 0), (7, 0), (5, 0), (1, 0), (1, 10 * Span.Minute) })
        {
            var place = ShowLand(Mines);
            Tap("TransferBtn");
            Time.Rest(rest);
            Wait(rest);
            // The price shows for the third and fourth move. The fifth also has fewer than 7 items
            // left, but its rest has passed by now and the price must be gone.
            Assert.Equal(left < 7 && rest == 0, Screens.GetUI("ResetLordGeniusUI")!.GetElement("SellPrice").Active);
            Tap("ResetBtn");
            Tap("OK");
            Assert.Equal((Mines, place.X, place.Y, left), (Place.K, Place.X, Place.Y, TheLord.Count("TRANSFER_DESIGNATED")));
            Step(1);
            Settle();
        }
        // The map's own buttons lie free beside those of the main screen.
        var buttons = new[] { "leftBottomList2", "rightBottomList2" }.SelectMany(static list =>
            Screens.GetUI("UIMainUI")!.GetWidget<XList>(list)).Select(static button => button.gameObject).ToList();
        // With no buttons the next check would pass on an empty list.
        Assert.True(buttons.Count > 2);
        // A button counts as free when what a touch reaches is inside it. Where a touch reaches
        // nothing, the comparison with true fails too, and the button is reported.
        Assert.Empty(buttons.Select(static button => (button, Reach(button).Under))
            .Where(static one => one.Under?.IsInside(one.button) != true)
            .Select(static one => $"{one.Under?.Name} lies over {one.button.Name}"));
    }

    [Fact]
    public void Gifts_events_and_honour_show_that_something_waits()
    {
        Assert.Equal("", Server.Console.Run($"realm {Ancient}"));
        Settle();
        Set("ancient_unity", """{ "1": { "1": { "target_num": 50 } } }""");
        Set("ancient_task", """{ "1": { "type": 6, "target_num": 3 }, "2": { "type": 8, "target_num": 3 }, "3": { "target_num": 3 } }""");
        Set("ancient_honor_task", """
            {
              "1": { "task_type": 1, "task_group": 8, "honor": 500, "target_num": 4, "sort": 2 },
              "2": { "task_type": 1, "task_group": 8, "target_num": 4, "sort": 1 },
              "3": { "task_type": 1, "task_group": 9, "target_num": 4, "status": 2 }
            }
            """);
        Set("tolvar_rule", """{ "donate_cost_res": { "W": 0, "R": 0, "S": 0, "I": 0, "GHOST": 10, "DV_S": 5 } }""");

        // The target above is 50: at 49 another gift is still wanted, at 50 no more. The costs are
        // 10 GHOST and 5 DV_S, and the player holds exactly that much.
        var gifts = """{ "state": 1, "value": 49, "donateNum": 1, "stateEndTime": 2000000000, "ghost": 10, "DV_S": 5 }""";
        Check("donateView", GuideController.A_ZhongZhiChengCheng, gifts, true);
        Check("donateView", GuideController.A_ZhongZhiChengCheng, gifts.Replace("49", "50"), false);
        // One of the things that are asked for is enough.
        gifts = gifts.Replace("\"DV_S\": 5", "\"DV_S\": 4");
        Check("donateView", GuideController.A_ZhongZhiChengCheng, gifts, true);
        // Now 9 of 10 and 4 of 5 are held, so neither gift can be paid. "10" occurs just once in
        // the text, so nothing else is replaced.
        Check("donateView", GuideController.A_ZhongZhiChengCheng, gifts.Replace("10", "9"), false);
        // For task 1 of type 6 a num of 3 meets the target of 3, but 4 doesn't, and fn must be 5.
        // Task 3 has no type, and there 9 is enough for the same target.
        foreach (var (news, waits) in new[]
        {
            ("""{ "1": { "fn": 5, "num": 3 } }""", true), ("""{ "1": { "fn": 5, "num": 4 } }""", false),
            ("""{ "1": { "fn": 1, "num": 3 } }""", false),
            ("""{ "2": { "fn": 5, "num": 9, "lv": 2 } }""", false), ("""{ "3": { "fn": 5, "num": 9 } }""", true),
        })
            Check("eventsView", GuideController.A_YuanGuDaShiJi, news, waits);

        const string Tasks = """ "task_list": { "1": { "fn": 0, "num": 4 }, "2": { "fn": 1, "num": 4 }, "3": { "fn": 0, "num": 4 } } """;
        // Honour of 499 is one short of the 500 for task 1, and task 2 has fn 1, so neither
        // counts. Task 3 has status 2 and waits until end_time is reached, as the next Check
        // shows.
        Check("honorView", GuideController.A_RongYuZhiZhan, $$"""{ "person_honor": 499, "end_time": {{Now + 50}}, {{Tasks}} }""", false);
        // Task 2 has the lower sort number but goes last, since its fn is 1.
        Assert.Equal(["2"], World.GetAncientTaskIdListBySort(1, 8).TakeLast(1));
        Check("honorView", GuideController.A_RongYuZhiZhan, $$"""{ "person_honor": 499, "end_time": {{Now}}, {{Tasks}} }""", true);
        Assert.Equal("""{"1":{"9":{"3":true}}}""", World.CheckHonorTaskRedByTypeGroup().ToString());

        // Nothing waits any more once the season is over.
        Assert.True(Actor.GetGuideController().GetAncientRedOpenState(GuideController.A_AncientWar));
        // The same command that opened the realm ends it when it is run again.
        Assert.Equal("", Server.Console.Run($"realm {Ancient}"));
        Settle();
        Assert.False(Actor.GetGuideController().GetAncientRedOpenState(GuideController.A_AncientWar));

        static void Set(string table, string rows) => ConfigManager.GetConfig(table)!.Replace(JsonTree.Parse(rows)!);

        // The news is put straight into the player's data, so the dots must be worked out by an
        // explicit call. View and news stand on both sides of the comparison so that a failure
        // names its case.
        void Check(string view, string dot, string news, bool waits)
        {
            Player.SetJson("ancientView." + view, news, false);
            World.UpdateAncientRed();
            Assert.Equal((view, news, waits), (view, news, Actor.GetGuideController().GetAncientRedOpenState(dot)));
        }
    }

    /// <summary>The ore that the mini map of the realm shows is there.</summary>
    void FindVeins()
    {
        // The lookup names no kingdom, so the city must be in the realm before this is called.
        foreach (var vein in WorldController.GetMapCoordinateCfgByMapId()!.Values.OfType<JsonTree>())
        {
            var (x, y) = (vein.GetInt("pos.x"), vein.GetInt("pos.y"));
            World.ReqMapGridData(Ancient, x, y, false);
            Step(.5f);
            Settle();
            Assert.Equal(vein.GetInt("lv"), World.GetMapGridData(Ancient, x, y)?.GetInt("lv"));
        }
    }

    /// <summary>Shows land near the city's place on which another one can stand.</summary>
    (int X, int Y) ShowLand(int k)
    {
        var (x, y) = FreeLand(9, k);
        // The panel opened here holds the buttons that the callers tap next, and the cell is
        // returned so that they can compare it with where the city ends up.
        UIMapBlockInfo.Show(k, x, y);
        Settle();
        return (x, y);
    }

    void Go(int realm)
    {
        if (realm == Ancient)
            World.MoveToAncient(realm);
        else if (realm == Empire)
        {
            // He looks first: each season leaves other land free.
            UIWorldMap.ShowAndMove(88, 172, k: realm);
            Settle();
            Step(1);
            // First throws if no cell of the footprint is free. The map must have settled before,
            // so that the cells are known.
            var (x, y) = MapCells.Footprint(88, 172, 9).First(cell => IsFree(realm, cell));
            World.ReqEmpireTransfer(realm, x, y, null);
        }
        else
            World.MoveToMineWar(realm, null);
    }

    static void Leave(int realm)
    {
        if (realm == Ancient)
            World.MoveOutAncient();
        else if (realm == Empire)
            World.MoveOutEmpire();
        else
            World.MoveOutMineWar(null);
    }

    /// <summary>The map shows the player's city where it stands for the server too.</summary>
    void StandsOn(int kingdom, string map)
    {
        Settle();
        // Whoever comes from the mines sees first what he has earned there.
        if (Screens.IsUIActive("MiningAreaEndShowRewardUI"))
            Tap("OkBtn");
        // Time for the map to come up, whether or not a reward screen had to be closed first.
        Step(2);
        Settle();
        Assert.True(Screens.IsUIActive(Map));
        Assert.False(Screens.IsUIActive("CloudLoadingUI"));
        Assert.Equal((kingdom, map), (Player.GetInt("k"), MapMgr.GetMapName()));
        Assert.Equal(Site, Place);
        var scroller = Screens.FindUI(Map)!.GetComponentInChildren<XMapScroller>()!;
        Assert.Equal((Place.X, Place.Y), (scroller.centerX, scroller.centerY));
        Assert.IsType<XMapCastle>(scroller.ItemAt(Place.X, Place.Y));
        // The flag belongs to the ancient realm alone: in the Empire and the Mines it has to be
        // false.
        Assert.Equal(kingdom == Ancient, GlobalManager.SELF_IN_ANCIENT);
    }
}
