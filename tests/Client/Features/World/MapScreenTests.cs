/*
 * Plays the world map as a whole: swiping and scaling, names, armies, searches, other kingdoms,
 * clouds, and the ways to the city and the campaign. Most checks read the scroller of the open
 * map, whose centre is Middle, so GoIntoTheWorld comes first. Some tests write records straight
 * into the world controller's mapGridList or marchInfoList; the map takes them up when
 * UpdateMapItems is called or OnUpdateMarchInfo is raised, and that has to follow each such change
 * before anything is read.
 */
namespace Crownmere.Tests;

/// <summary>The world map as a player uses it, from the city and back.</summary>
public sealed class MapScreenTests : GameTest
{
    const string Map = "WorldMapUI";

    /// <summary>
    /// Looked up at each use, since closing and opening the map may give another one. It can't be
    /// used while the map isn't open, and neither can Middle or Castle.
    /// </summary>
    static XMapScroller Scroller => Screens.FindUI(Map)!.GetComponentInChildren<XMapScroller>()!;

    static (int X, int Y) Middle => (Scroller.centerX, Scroller.centerY);

    static (int X, int Y) Home => (Player.GetInt("x"), Player.GetInt("y"));

    [Fact]
    public void A_player_looks_around_in_the_world_and_comes_home()
    {
        // His game has been open for a month, and its questions carry its own time.
        Time.Rest(4 * Span.Week);
        LogStatisticsMgr.Init();
        GoIntoTheWorld();
        Assert.Equal(Home, Middle);
        Assert.Contains(Player.GetString("lord.name"), Castle().GetWidget<Label>("name").Text);

        Touches.Down(0, 320, 400);
        Step();
        // Ten moves of 50, each in a frame of its own. The land follows the finger downwards, so
        // the middle comes to a cell with a smaller y.
        for (var y = 450; y <= 900; y += 50)
        {
            Touches.Move(0, 320, y);
            Step();
        }
        Touches.Up(0, 320, 900);
        Step(1);
        Assert.True(Middle.Y < Home.Y);
        Assert.EndsWith("km", Text("returnHome/distance"));
        Tap("returnHome");
        Assert.Equal(Home, Middle);
        // The way home is offered just while the map is elsewhere.
        Assert.False(Screens.FindUI(Map)!.FindDeep("returnHome")!.Active);

        Tap("World");
        StepUntil(static () => Screens.IsUIActive("MainCityUI"), "The city doesn't come back.");
        Assert.False(Screens.IsUIActive(Map));
    }

    [Fact]
    public void The_campaign_leads_back_to_the_map_and_a_building_home()
    {
        GoIntoTheWorld();
        Tap("BARRIERALL");
        // The level screen can be active while clouds still cover it; a press on back has to wait
        // until they are gone. The same holds for the map on the way back.
        StepUntil(static () => Screens.IsUIActive("LevelUI") && !Screens.IsUIActive("CloudLoadingUI"), "The campaign doesn't open.");
        PressBack();
        StepUntil(static () => Screens.IsUIActive(Map) && !Screens.IsUIActive("CloudLoadingUI"), "The map doesn't come back.");

        // Asked for from the map, the page of a building has to bring the city back beneath it.
        City.ShowBuildUpgradePanel("1");
        StepUntil(static () => Screens.IsUIActive("CastleBuildingInfoUI"), "The castle doesn't show.");
        Assert.True(Screens.IsUIActive("MainCityUI"));
    }

    /// <summary>The map glides to its end, the whole swipe falls into one slow frame, or the player leaves meanwhile.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void The_main_screen_comes_back_after_every_swipe(bool isSlow, bool leaves)
    {
        GoIntoTheWorld();
        var bar = Screens.FindUI("UIMainUI")!.GetWidget<Widget>("MainUIButtom");
        Touches.Down(0, 320, 400);
        // Five moves of 100. Without a step between them the whole swipe falls into one frame.
        for (var y = 500; y <= 900; y += 100)
        {
            Touches.Move(0, 320, y);
            if (!isSlow)
                Step();
        }
        Touches.Up(0, 320, 900);
        Step(.3f);
        // After 0.3 seconds the map is still gliding from a swipe over several frames, and the bar
        // is hidden. The swipe within one frame leaves it in sight.
        Assert.Equal(isSlow ? 1 : 0, bar.FinalAlpha);
        // With the map goes whatever would have ended the glide, and still the bar has to come
        // back.
        if (leaves)
            Screens.CloseUI(Map);
        Step(3);
        Assert.Equal(1, bar.FinalAlpha);
    }

    [Fact]
    public void Things_come_change_and_go_with_what_the_server_tells()
    {
        GoIntoTheWorld();
        var k = Player.GetInt("k");
        // The cell diagonally below the city is in sight, and what stands there overlaps the
        // player's own castle.
        var x = Home.X + 1;
        var y = Home.Y + 1;
        // Replaces what is on the cell by the given record, or leaves it empty on null, and
        // returns the item that the map then shows there.
        XMapItem? Show(string? cell)
        {
            Actor.GetWorldController().mapGridList.Remove(WorldController.GetMapGridKey(k, x, y));
            if (cell is not null)
            {
                var record = JsonTree.Parse(cell)!;
                (record["k"], record["x"], record["y"]) = (k, x, y);
                Actor.GetWorldController().mapGridList[WorldController.GetMapGridKey(k, x, y)] = record;
            }
            Scroller.UpdateMapItems();
            return Scroller.ItemAt(x, y);
        }

        // Read takes markup away, so a "[b]" that is still there proves that the name was shown as
        // plain text. The shield ended at time 1, long ago, and mustn't show.
        var castle = Show("""{"tp":1,"lv":30,"uN":"[b]Ann","uid":"x","gN":"OAK","info":{"shield":"1"}}""")!;
        Assert.Equal(("30", "[OAK][b]Ann"), (Read(castle, "lv"), Read(castle, "name")));
        Assert.False(castle.xSubObject("protect").Active);
        // The castle keeps its item when its data changes. At 30 the level itself was shown; at 45
        // it is hidden and starlv reads 1. The shield has 50 seconds to go.
        Assert.Same(castle, Show($$"""{"tp":1,"lv":45,"uN":"Ann","uid":"x","info":{"shield":"{{Now + 50}}","attack":2} }"""));
        Assert.Equal((false, "1", true, true), (castle.xSubObject("lv").Active, Read(castle, "starlv"), castle.xSubObject("protect").Active,
            castle.xSubObject("Fire").Active));

        // It stands close before the player's own.
        Show("""{"tp":1,"lv":45,"uN":"Ann","uid":"x","info":{"signature":"Move!"}}""");
        // So that the own castle can be seen behind it, the stranger's turns translucent and keeps
        // its signature to itself.
        Assert.Equal((true, false), (castle.xWidget<Sprite>("castle").Alpha < 1, castle.xSubObject("ContainerAutograph").Active));

        // A field needs another class of item, so the castle is put aside out of sight.
        Assert.IsType<XMapResource>(Show("""{"tp":3,"lv":2,"info":{"id":"1","num":500}}"""));
        Assert.False(castle.IsVisible(0, 1000, 0, 2000));
        Assert.Null(Show(null));
        // The castle put aside is taken up again for a new lord. The fire of its former one must
        // not come along.
        Assert.Same(castle, Show("""{"tp":1,"lv":1,"uN":"Bob"}"""));
        Assert.False(castle.xSubObject("Fire").Active);
        // What no table knows leaves its neighbours alone.
        Show("""{"tp":5,"info":{"id":"nobody's"}}""");
        Expect("tolvar_lair");
        Assert.NotNull(Scroller.ItemAt(Home.X, Home.Y));
        Show(null);
    }

    [Fact]
    public void The_guide_leads_to_fields_where_a_small_army_gathers()
    {
        GoIntoTheWorld();
        var world = Actor.GetWorldController();
        // Leaves no fields but the three put below, so that the nearest of each kind is known.
        world.mapGridList.Clear();
        Put(1, ResType.D, "");
        Put(2, ResType.R, "somebody");
        Put(3, ResType.S, "");
        // For ALL the answer is S at distance 3, although D is nearer at 1. D is found when it is
        // asked for by name, and R not at all, since somebody holds it.
        Assert.Equal((Home.X + 3, Home.X + 1, null), (Nearest(ResType.ALL), Nearest(ResType.D), Nearest(ResType.R)));

        void Put(int away, ResType good, string holder)
        {
            // The distance counts along both axes, so a field 3 away lies 3 to the right and 3
            // down.
            var (k, x) = (Player.GetInt("k"), Home.X + away);
            world.mapGridList[WorldController.GetMapGridKey(k, x, Home.Y + away)] = JsonTree.Create("k", k, "x", x, "y", Home.Y + away,
                "tp", (int)MAP_TP.RES, "uid", holder, "info", JsonTree.Create("id", $"{(int)good}"));
        }

        int? Nearest(ResType good) => world.FindNearestRes(MAP_TP.RES, good, "", 0, isCurPos: false)?.GetInt("x");
    }

    [Fact]
    public void A_tap_on_a_name_means_whoever_has_it()
    {
        GoIntoTheWorld();
        Tap(Castle().GetElement("namePlate"));
        Settle();
        Assert.True(Screens.IsUIActive("PlayerCastleUI"));
    }

    /// <summary>
    /// Kingdom 99 can't be entered: the player stays in 2 and is told so, yet the map still goes to
    /// the place he asked for.
    /// </summary>
    [Theory]
    [InlineData(3, 3, "")]
    [InlineData(4, 4, "")]
    [InlineData(99, 2, "That kingdom can't be reached from here.")]
    public void Another_kingdom_shows_if_it_can_be_reached_and_is_left_with_the_map(int kingdom, int shown, string message)
    {
        GoIntoTheWorld();
        // Armies set out as soon as somebody looks.
        Wait(2);
        UIWorldMap.ShowAndMove(100, 200, k: kingdom);
        Settle();
        Assert.Equal((shown, (100, 200)), (Player.GetInt("k"), Middle));
        // Without an expected message the screen is searched for a piece of the refusal, which
        // must not be there.
        Assert.Equal(message != "", Reads(message == "" ? "can't be reached" : message));
        Assert.Equal(shown != 2, Screens.FindUI(Map)!.FindDeep("CrossInfo")!.Active);
        Screens.CloseUI(Map);
        Step();
        // Closing the map is enough to bring him back to his own kingdom.
        Assert.Equal(2, Player.GetInt("k"));
    }

    /// <summary>
    /// In the last case the player looks at kingdom 3, and the search has to bring him back to 2.
    /// </summary>
    [Theory]
    [InlineData(MAP_TP.RES, "W", 2)]
    [InlineData(MAP_TP.NPC, "monster_1", 2)]
    [InlineData(MAP_TP.BOSS, "lair1", 1)]
    [InlineData(MAP_TP.RES, "W", 2, 3)]
    public void The_map_goes_to_the_nearest_thing_of_a_kind_at_home(MAP_TP kind, string name, int level, int kingdom = 2)
    {
        GoIntoTheWorld();
        UIWorldMap.ShowAndMove(Home.X, Home.Y, k: kingdom);
        Settle();
        Step(1);
        UIWorldMap.SearchResAndMoveWorldMap((int)kind, name, level);
        Step(.5f);
        Settle();
        var found = Actor.GetWorldController().GetMapGridData(2, Middle.X, Middle.Y);
        // If nothing lies in the middle, found is null and the comparison fails.
        Assert.Equal((kind, level), (found?.GetEnum<MAP_TP>("tp"), found?.GetInt("lv")));
    }

    [Theory]
    [InlineData(.5f)]
    [InlineData(1.5f)]
    public void A_finger_finds_its_cell_from_near_and_afar(float scale)
    {
        GoIntoTheWorld();
        var map = Screens.FindUI(Map)!.GetComponent<UIWorldMap>()!;
        map.ScaleTo(scale);
        Step();
        // Away from the middle on purpose: the middle cell is found at any scale, even if the
        // scale were left out of the reckoning.
        var (x, y) = (Middle.X + 1, Middle.Y + 3);
        var at = Desktop.ToWindow(Scroller.BlockAt(x, y)!.Position);
        Touches.Down(0, at.X, at.Y);
        Step();
        // Read while the finger is still down, for it is the finger that tells the cell.
        Assert.Equal(new(x, y), map.GetCurPos());
        Touches.Up(0, at.X, at.Y);
    }

    [Theory]
    [InlineData(.6f, 1)]
    [InlineData(.7f, 1)]
    [InlineData(1.5f, 1.5f)]
    public void Names_can_be_read_from_further_off(float scale, float size)
    {
        GoIntoTheWorld();
        Screens.FindUI(Map)!.GetComponent<UIWorldMap>()!.ScaleTo(scale);
        Step();
        // Dividing by the screen's own scale leaves the map's times that of the plate. On a map at
        // .6 the plate must be enlarged by 1.67 to come to 1; at 1.5 it just grows with the map.
        Assert.Equal(size, Castle().GetElement("namePlate").Matrix.M11 / Screens.FindUI(Map)!.Matrix.M11, 2);
    }

    [Fact]
    public void Names_make_room_for_the_own_castle_and_for_armies_that_matter_more()
    {
        GoIntoTheWorld();
        // Neighbours are about to pitch their camps.
        Wait(2);
        var (world, k, (x, y)) = (Actor.GetWorldController(), Player.GetInt("k"), Home);
        // Armies push names aside, so those already on their way are taken off the map first.
        world.marchInfoList.Clear();
        UIMgr.instance.OnEvent(Map, nameof(UIWorldMap.OnUpdateMarchInfo));
        foreach (var key in world.mapGridList.Keys.Where(key => key != WorldController.GetMapGridKey(k, x, y)).ToArray())
            world.mapGridList.Remove(key);
        // Neighbours close enough to get in each other's way, two of them with signatures, and Eve
        // six cells off, on the road that the army will take.
        Put(1, 1, """{"tp":1,"lv":30,"uN":"Bartholomew the Bold","uid":"b","info":{"signature":"Guests bring cake."}}""");
        Put(0, -2, """{"tp":1,"lv":9,"uN":"Cyn","uid":"c"}""");
        Put(0, 2, """{"tp":1,"lv":9,"uN":"Dan","uid":"d","info":{"signature":"Nobody is at home."}}""");
        Put(6, 0, """{"tp":1,"lv":9,"uN":"Eve","uid":"e"}""");
        Scroller.UpdateMapItems();
        Step(1);
        // Shown sorts the names, so the player's lord can stand last here only as long as his name
        // sorts after Eve.
        Assert.Equal(["Bartholomew the Bold", "Cyn", "Dan", "Eve", Player.GetString("lord.name")], Shown());

        // A stranger's name gives way to those that he passes; an own army's stays, and each of the others goes and comes once.
        foreach (var (owner, most) in new[] { ("stranger", 0), (ZemPropController.uidk, 2) })
        {
            // The road of 14 cells takes 40 seconds, as long as the 100 steps of .4 below. The
            // army passes the player's castle after 4 cells, at about 11 seconds, and Eve after
            // 10, at about 29.
            world.marchInfoList["m"] = JsonTree.Create("id", "m", "tp", (int)MARCH_TP.MARCH_TP_COLLECT, "to", (int)MarchTo.MARCH_TO_OUT,
                "uid", owner, "name", "Marcher", "startTime", Now, "endTime", Now + 40,
                "posPath", new List<JsonTree> { JsonTree.Create("x", x - 4, "y", y), JsonTree.Create("x", x + 10, "y", y) });
            UIMgr.instance.OnEvent(Map, nameof(UIWorldMap.OnUpdateMarchInfo));
            // Counts for each name how often it has come or gone from one look to the next. As
            // last begins empty, the first look counts each name shown once.
            var (last, changes) = ("", new Dictionary<string, int>());
            for (var i = 0; i < 100; i++)
            {
                Step(.4f);
                var names = Shown();
                Assert.Contains(Player.GetString("lord.name"), names);
                foreach (var name in names.Except(last.Split('|')).Concat(last.Split('|').Except(names)))
                    changes[name] = changes.GetValueOrDefault(name) + 1;
                last = string.Join('|', names);
            }
            // Taking off that first look leaves what the army has caused: 0 for a stranger's, and
            // 2 for the player's own, as Eve's name goes once and comes back once.
            Assert.Equal(most, changes.GetValueOrDefault("Eve") - 1);
        }

        void Put(int right, int down, string cell)
        {
            var record = JsonTree.Parse(cell)!;
            (record["k"], record["x"], record["y"]) = (k, x + right, y + down);
            world.mapGridList[WorldController.GetMapGridKey(k, x + right, y + down)] = record;
        }
    }

    [Fact]
    public void The_name_of_an_army_shows_only_when_it_has_left_its_castle()
    {
        GoIntoTheWorld();
        var (world, (x, y)) = (Actor.GetWorldController(), Home);
        world.marchInfoList.Clear();
        // Eight cells in 40 seconds are five seconds a cell. After 1 second the army is still at
        // its castle, 0.2 cells on; after 21 it has gone 4.2.
        world.marchInfoList["m"] = JsonTree.Create("id", "m", "tp", (int)MARCH_TP.MARCH_TP_COLLECT, "to", (int)MarchTo.MARCH_TO_OUT,
            "uid", ZemPropController.uidk, "name", "Marcher", "startTime", Now, "endTime", Now + 40,
            "posPath", new List<JsonTree> { JsonTree.Create("x", x, "y", y), JsonTree.Create("x", x, "y", y - 8) });
        UIMgr.instance.OnEvent(Map, nameof(UIWorldMap.OnUpdateMarchInfo));
        Step(1);
        Assert.DoesNotContain("Marcher", Shown());
        Step(20);
        Assert.Contains("Marcher", Shown());
    }

    /// <summary>The names on the map that can be read, after a look whether one lies on another.</summary>
    static string[] Shown()
    {
        // Names fade as soon as the map sees an army near them. It may have come a little further by then.
        const float Step = 12;
        // The allowance is in units of the map, while the corners are measured in the window, so
        // it has to shrink and grow with the map's scale.
        var step = Step * Scroller.gameObject.Matrix.M11;
        // Takes signatures along, for they may not cover a name either. What is fading or lies
        // beyond the left edge doesn't count.
        var plates = Scroller.gameObject.GetComponentsInChildren<Sprite>()
            .Where(static it => it.gameObject.Name is "namePlate" or "ContainerAutograph" && it.FinalAlpha > .95f
                && Desktop.ToWindow(it.WorldCenter).X > 0).ToList();
        // Looks at each pair once. Two plates may overlap by up to the allowance: at scale 1, one
        // from 0 to 100 and one from 90 pass, while one from 85 lies on the first if they overlap
        // as much in height.
        foreach (var (a, b) in plates.SelectMany((a, i) => plates.Skip(i + 1).Select(b => (a.WorldCorners, b.WorldCorners))))
            Assert.False(a[0].X + step < b[2].X && b[0].X + step < a[2].X && a[0].Y + step < b[2].Y && b[0].Y + step < a[2].Y,
                "A name lies on another.");
        return [.. plates.Where(static it => it.gameObject.Name == "namePlate")
            .Select(static it => Markup.Strip(it.gameObject.GetWidget<Label>("name").Text)).Order()];
    }

    [Fact]
    public void Nobody_scouts_a_city_that_is_far_above_his_own()
    {
        GoIntoTheWorld();
        var city = Actor.GetWorldController().mapGridList.Values.Where(static cell => cell.GetInt("tp") == (int)MAP_TP.CITY)
            .MaxBy(static cell => cell.GetInt("lv"))!;
        // Makes sure of what the test rests on: a city more than ten levels above the player's
        // castle.
        Assert.True(city.GetInt("lv") > City.castleLevel + 10);
        GoTo(city.GetInt("x"), city.GetInt("y"));
        Tap("ScoutBtn");
        Assert.Equal("levelTooHigh", Messages[^1]);
        Assert.False(Screens.IsUIActive("WorldScoutUI"));
    }

    [Fact]
    public void Clouds_cover_closed_islands_but_not_their_gates_and_stop_armies()
    {
        GoIntoTheWorld();
        var gate = ConfigManager.GetConfig("tolvar_wonder_coordinate", "128")!;
        var (x, y) = (gate.GetInt("pos.x"), gate.GetInt("pos.y"));
        UIWorldMap.ShowAndMove(x, y);
        Settle();
        // The gate itself is clear, while a cell beside it on the closed island lies under clouds.
        // That same cell has to clear up at the end.
        Assert.Equal((false, true), (IsClouded(x, y), IsClouded(x - 3, y + 9)));
        // No search leads there.
        var hidden = Actor.GetWorldController().mapGridList.Values.Where(static cell => cell.GetInt("tp") == (int)MAP_TP.RES
            && IsHidden(cell.GetInt("x"), cell.GetInt("y"))).ToList();
        // Assert.All passes on an empty list, so there must be hidden fields for it to say
        // anything.
        Assert.NotEmpty(hidden);
        // A search with the level and kind of a hidden field may find nothing, or a field in the
        // open, but no hidden one.
        Assert.All(hidden, static field => Assert.False(Actor.GetWorldController().GetSearchResPosLocal((int)MAP_TP.RES, field.GetInt("lv"),
            field.GetString("info.id")) is { } found && IsHidden(found.GetInt("pos.x"), found.GetInt("pos.y"))));
        var (landX, landY) = MapCells.Footprint(x - 3, y + 9, 4).First(static cell => IsClouded(cell.X, cell.Y) && IsFree(2, cell));
        UIMapBlockInfo.Show(2, landX, landY);
        Settle();
        Tap("Btn");
        // The army is refused, and the map goes to one of the gates. Which one is left open, so
        // the middle is compared with the places of them all.
        Assert.Equal(("msg_reach_failed", true),
            (Messages[^1], ConfigManager.GetConfig("tolvar_wonder_coordinate")!.Values.OfType<JsonTree>()
            .Any(static row => (row.GetInt("pos.x"), row.GetInt("pos.y")) == Middle)));
        UIWorldMap.ShowAndMove(x, y);
        Settle();
        Server.Console.Run("gates");
        Settle();
        Step(1);
        Assert.False(IsClouded(x - 3, y + 9));
        // The gates that are out of sight have opened too.
        Assert.Empty(Actor.GetWorldController().closeIsland);

        // Asks the data and not the picture, so it also works for cells out of sight.
        static bool IsHidden(int x, int y) =>
            Actor.GetWorldController().closeIsland.Contains(MapMgr.instance.GetIslandId(x, y));

        // Asks the picture: the block has to be drawn, so the map must be near the cell.
        static bool IsClouded(int x, int y) => Scroller.BlockAt(x, y)!.Find("cloud") is { Active: true };
    }

    [Fact]
    public void The_map_goes_along_with_an_army_and_ahead_to_its_target()
    {
        GoIntoTheWorld();
        // Far enough for the army to be still on its way when the map has caught up with it.
        var (x, y) = FreeLand(12);
        Game.WorldMap.ReqMarchOut(new(Player.GetInt("k"), x, y, MARCH_TP.MARCH_TP_OCCUPY)
        {
            Formation = JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", "S1", "v", 1) }),
        });
        Settle();
        UIArmyMarchDetail.Show(Game.WorldMap.marchQueueList[0].GetString("marchId"));
        Settle();
        Step(1);
        // The map is with the army here, and not yet at its target.
        Assert.NotEqual((x, y), Middle);
        Tap("TargetPos");
        Step(1);
        Assert.Equal((x, y), Middle);
    }

    [Fact]
    public void A_lord_is_helped_to_find_his_first_monster()
    {
        SetsByHand("growth_stat", "monster_lock_lv", "info.firstKillNpc");
        GoIntoTheWorld();
        Tap("FindMonster");
        StepUntil(static () => Screens.IsUIActive("SearchResPanelUI"), "The search doesn't open.");
        Screens.CloseUI("SearchResPanelUI");
        // Tells the client of the first monster as the server would, without a fight.
        Actor.GetComponent<ZemMsgDispatch>()!.Dispatch(ZemMsgNo.ACK_NPC_DATA_SYNC,
            JsonTree.Create("npcLevel", 1, "nextNpcLevel", 2, "realNum", 1));
        // The map is closed and entered again, and must then come up without the button.
        Screens.CloseUI(Map);
        GoIntoTheWorld();
        Assert.False(Screens.FindUI(Map)!.FindDeep("FindMonster")!.Active);
    }

    /// <summary>
    /// By the clock: half of the time gives 500 of 1,000, a start still to come gives 0, and an end
    /// that has passed gives the whole and says so. In the last case start and end are the same, so
    /// there is no span to divide by, and the whole is due.
    /// </summary>
    [Theory]
    [InlineData(-10, 10, 1000, "500", false)]
    [InlineData(5, 10, 1000, "0", false)]
    [InlineData(-10, -5, 1000, "1,000", true)]
    [InlineData(-10, -10, 30, "30", true)]
    public void Gathering_is_counted_by_the_clock(int start, int end, int all, string shown, bool isOver)
    {
        var (go, told) = (new GameObject("count", GlobalManager.uiRoot), false);
        go.AddComponent<Label>();
        // Writes into the label of the same object, which is why that is added first. No step
        // follows, so both the number and the call at the end have to come at once.
        go.AddComponent<XCollectResIncrease>().StartIncrease(JsonTree.Create("collectMember", new List<JsonTree>
        {
            JsonTree.Create("collectStartTime", Now + start, "collectEndTime", Now + end, "collectNum", all),
        }), () => told = true);
        Assert.Equal((shown, isOver), (go.GetComponent<Label>()!.Text, told));
        go.Destroy();
    }

    static string Read(XMapItem item, string part) => Markup.Strip(item.gameObject.GetWidget<Label>(part).Text);

    static GameObject Castle() => Scroller.ItemAt(Home.X, Home.Y)!.gameObject;
}
