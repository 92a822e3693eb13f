/*
 * Plays through the pages that the cells of the world map open: cities, fields, camps, alliance
 * flags and mines, bare land and bookmarks. A test goes into the world, brings up a page with
 * Open, OpenTaken, ShowLand or the page's own Show, taps its buttons, and compares screens, the
 * last message and the client's data. Open chooses from World.mapGridList, the cells that the
 * client knows, so the player has to be in the world before it is called; OpenTaken sees to that
 * itself. Steps and waits between a tap and its check give client and server the time to act.
 */
namespace Crownmere.Tests;

/// <summary>What players find out about the cells of the map, and do there.</summary>
public sealed class CellScreenTests() : GameTest(asVeteran: true)
{
    /// <summary>
    /// Buttons returns names in this order, so the expected lists have to keep to it. Each name has
    /// to exist on PlayerCastleUI, shown or not, since the result of the lookup is used without a
    /// check for null.
    /// </summary>
    static readonly string[] s_buttons = ["GotoCastleBtn", "OpenRefugeBtn", "AutographBtn", "PlayerInfoBtn", "LongPlayerInfoBtn",
        "ReqJoinUnionBtn",
        "InviteJoinUnionBtn", "RankAdjustmentBtn", "KickOutUnionBtn", "AttachBtn"];

    static WorldController World => Actor.GetWorldController();

    /// <summary>
    /// Read anew at each use, so it gives the new place as soon as the city has moved.
    /// </summary>
    static (int X, int Y) Home => (Player.GetInt("x"), Player.GetInt("y"));

    [Fact]
    public void Each_city_offers_what_fits_its_lord()
    {
        GoIntoTheWorld();
        var (key, gid) = (Player.GetString("uidk"), Player.GetString("group.gid"));
        // The four filters part the cities by lord: the player himself, his allies, members of
        // another alliance, and lords without one.
        Assert.Equal(["GotoCastleBtn", "OpenRefugeBtn", "AutographBtn"], Buttons(cell => cell.GetString("uid") == key));
        Assert.Equal(["PlayerInfoBtn", "RankAdjustmentBtn", "KickOutUnionBtn"],
            Buttons(cell => cell.GetString("gid") == gid && cell.GetString("uid") != key));
        // A lord without an alliance has an empty gid, which differs from the player's too;
        // without the second condition he could be taken for a member of another alliance.
        Assert.Equal(["PlayerInfoBtn", "AttachBtn"], Buttons(cell => cell.GetString("gid") != gid && cell.GetString("gid") != ""));
        Assert.Equal(["PlayerInfoBtn", "InviteJoinUnionBtn", "AttachBtn"], Buttons(static cell => cell.GetString("gid") == ""));
        // The page that the last call of Buttons has opened is still up, so this asks about the
        // lord without an alliance.
        Tap("PlayerInfoBtn");
        Assert.True(Screens.IsUIActive("ViewLordInfoUI"));

        IEnumerable<string> Buttons(Func<JsonTree, bool> whose)
        {
            Open(cell => cell.GetInt("tp") == (int)MAP_TP.CITY && whose(cell));
            var screen = Screens.FindUI("PlayerCastleUI")!;
            return s_buttons.Where(name => screen.FindDeep(name)!.Active).ToList();
        }
    }

    [Fact]
    public void Whoever_asks_an_alliance_in_through_one_of_its_lords_is_told_to_wait()
    {
        GoIntoTheWorld();
        // As long as he is in an alliance himself, the city of another one offers him no
        // ReqJoinUnionBtn, as the first test shows.
        Do(static cb => Game.Alliance.QuitUnion(cb, 0));
        // The server's table says by gid which alliances let applicants wait. One with wait at 1
        // is needed, as the message expected below is that of an application and not of an
        // admission.
        Open(cell => cell.GetInt("tp") == (int)MAP_TP.CITY
            && Server.Tables["neighbour_alliance"].GetInt(cell.GetString("gid") + ".wait") == 1);
        Tap("ReqJoinUnionBtn");
        Assert.Equal("union_applied", Messages[^1]);
    }

    [Fact]
    public void A_lord_without_an_alliance_is_invited_from_his_city()
    {
        GoIntoTheWorld();
        Open(static cell => cell.GetInt("tp") == (int)MAP_TP.CITY && cell.GetString("gid") == "");
        Tap("InviteJoinUnionBtn");
        Assert.Equal("castle_invited", Messages[^1]);
    }

    [Fact]
    public void A_search_leads_to_the_nearest_field_and_shows_what_it_holds()
    {
        GoIntoTheWorld();
        Tap("SEARCH/Icon");
        Tap("List/2");
        // Works from whatever level the panel begins with: from 1 it adds once, from 4 it reduces
        // twice. The number is read again after each tap.
        while (Text("num") != "2")
            Tap(int.Parse(Text("num")) < 2 ? "DownView/Add" : "DownView/Reduce");
        Tap("btnSearch");
        // Where the search has taken the map. It serves twice: to look up the field found, and
        // later to show that a search in vain leaves the map where it was.
        var place = UIWorldMap.CurPos;
        var field = World.GetMapGridData(2, (int)place.X, (int)place.Y)!;
        Assert.Equal(("2", 2), (field.GetString("info.id"), field.GetInt("lv")));
        Assert.True(Reads(Amount.Text(field.GetInt64("info.num"))));

        // Fields of level 9 are nowhere; whoever has heard so needn't ask again.
        var fields = ConfigManager.GetConfig("search", "1")!;
        // The row limits how far the panel counts, so it has to say 9 before Add can get there.
        // Config outlives the search, hence the 6 is written before the assertions: one that fails
        // can't leave the 9 behind. The row is unfrozen ahead of each write.
        fields.frozen = false;
        fields.SetInt("lv", 9);
        Tap("List/1");
        while (Text("num") != "9")
            Tap("DownView/Add");
        Tap("btnSearch");
        fields.frozen = false;
        fields.SetInt("lv", 6);
        Assert.Equal((true, place), (Reads("Nothing of the kind is near."), UIWorldMap.CurPos));
        Assert.True(Screens.FindUI("SearchResPanelUI")!.FindDeep("btnSearch")!.GetComponent<Widget>()!.Grey);
    }

    [Fact]
    public void A_field_that_is_open_names_who_has_come_meanwhile()
    {
        // A second player with his own connection. What he does reaches the client under test
        // through the server alone.
        var rival = Join();
        GoIntoTheWorld();
        var field = Open(static cell => cell.GetInt("tp") == (int)MAP_TP.RES && cell.GetString("uid") == "");
        Assert.True(Reads("Gathered by: nobody"));
        // Puts 100 soldiers of kind S1 straight into the rival's state on the server, as many as
        // the march below sends.
        Server.InTurn(() => Server.Players.Take(rival.Player).State.SetSubJsonTree("soldier_list.S1",
            JsonTree.Create("soldier_id", "S1", "sum", 100, "curnum", 100, "hurt", 0, "cnum", 0)));
        rival.Say(ZemMsgNo.REQ_MARCH_OUT, "k", field["k"], "x", field["x"], "y", field["y"], "tp", (int)MARCH_TP.MARCH_TP_COLLECT,
            "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", "S1", "v", 100) }));
        // Looks again after each wait of 60 and gives up after 60 of them, 3,600 in all. The page
        // isn't opened anew meanwhile, for it has to change by itself.
        for (var i = 0; i < 60 && Reads("Gathered by: nobody"); i++)
            Wait(60);
        // A page that had closed would end the loop as well, since its text would be gone. So it
        // must be shown that it is still open.
        Assert.True(Screens.IsUIActive("WorldResourcesMineUI"));
        Assert.Contains(rival.Player.Name, Text("Occupy"));
    }

    [Fact]
    public void Marked_places_are_found_again()
    {
        GoIntoTheWorld();
        var field = Open(static cell => cell.GetInt("tp") == (int)MAP_TP.RES);
        Tap("BookMark");
        // A king and officer is asked for the flags of his kingdom and alliance first.
        Tap("left");
        Tap("Enemy");
        // Enter saves it.
        Type("NameBg", "My [b]farm");
        Assert.False(Screens.IsUIActive("WorldBookMarkUI"));
        AssertInStep();

        // After a new login the mark has to come from what the server has kept, and not from the
        // memory of the running client.
        LogIn();
        GoIntoTheWorld();
        Tap("bookmarks");
        Tap("Toggle/Enemy");
        Assert.True(Reads("My [b]farm"));
        // Other marks may be listed too. The row is found by "farm" alone, so it doesn't matter
        // how its label writes the brackets of the name.
        var row = Screens.FindUI("BookMarkShowUI")!.FindDeep("rows")!.Children.First(row =>
            row.GetWidget<Label>("MarkName").Text.Contains("farm"));
        Tap(row.GetElement("GoToBtn"));
        Assert.Equal(new Vector2(field.GetInt("x"), field.GetInt("y")), UIWorldMap.CurPos);
        Tap("bookmarks");
        // Any row may be the one whose RemoveBtn is found, so the number of marks is compared and
        // not which of them is left.
        var marks = Player.GetSubJsonTreeList("bookmark").Count;
        Tap("RemoveBtn");
        Tap("OK");
        Assert.Equal(marks - 1, Player.GetSubJsonTreeList("bookmark").Count);
    }

    /// <summary>Nobody is asked any more, and the next one comes under his finger.</summary>
    [Fact]
    public void A_second_tap_on_a_bin_removes_no_other_mark()
    {
        GoIntoTheWorld();
        // Four marks, x from 11 to 14, so that rows are left to move up after the first is
        // removed.
        for (var x = 11; x < 15; x++)
            Do(cb => Game.Bookmarks.SetBookMark(JsonTree.Create("k", Player.GetInt("lord.k"), "x", x, "y", 20, "name", $"{x}", "type", 1), cb));
        UIBookMarkShow.Show();
        Settle();
        Tap("RemoveBtn");
        // Ticked while the question is open; from then on a tap on RemoveBtn removes a mark
        // without asking.
        Tap("checkbox_bg");
        Tap("OK");
        // Lets the first removal come to its end, so that the count taken next is that of the
        // marks without it.
        Step(2);
        var marks = Player.GetSubJsonTreeList("bookmark").Count;
        Tap("RemoveBtn");
        Step(0.3f);
        // The button is looked up again 0.3 seconds after the tap, when another row may have taken
        // the place. The touch is made by hand, as finger down and up in one go.
        var (at, _) = Reach(Elements.Find(Screens.GetUI("BookMarkShowUI"), "RemoveBtn")!);
        Touches.Down(0, at.X, at.Y);
        Touches.Up(0, at.X, at.Y);
        Step();
        Settle();
        // Two taps, but one mark fewer: the second must have done nothing.
        Assert.Equal(marks - 1, Player.GetSubJsonTreeList("bookmark").Count);
    }

    [Fact]
    public void Troops_gather_at_a_field_and_are_called_back()
    {
        GoIntoTheWorld();
        var field = Open(static cell => cell.GetInt("tp") == (int)MAP_TP.RES);
        // That somebody takes all of an alliance's mine doesn't matter to the field that is looked at next.
        var (kind, x, y) = (field.GetInt("info.id"), field.GetInt("x"), field.GetInt("y"));
        // Somebody has collected 9 of at most 9, so nothing of this mine is left. It holds no more
        // than place and detail.
        var mine = JsonTree.Create("k", field.GetInt("k"), "x", x, "y", y);
        mine["detail"] = JsonTree.Create("mapResDetail", JsonTree.Create("maxNum", 9,
            "collectMember", new List<JsonTree> { JsonTree.Create("collectNum", 9) }));
        // The field is the very record that the map holds. It passes for an alliance's mine just
        // while the page is shown, and has to get its kind back before it is opened again as a
        // common field.
        field.SetInt("info.id", (int)ResType.GW);
        Screens.ShowUI("WorldResourcesMineUI", mine);
        field.SetInt("info.id", kind);
        field = Open(cell => (cell.GetInt("x"), cell.GetInt("y")) == (x, y));
        SendArmy("CollectBtn");
        Arrival();
        // Compares with a fresh lookup at each call. So the filter holds also for the second test
        // in Open, after the map has moved and the server may have replaced the record.
        Open(cell => cell == World.GetMapGridData(2, field.GetInt("x"), field.GetInt("y")));
        var whole = field.GetInt("info.num");
        // Waits for half of the time that is left, so that the gathering is surely still going on.
        // With eTime at 1,000 and Now at 800 that is 500 - 400 = 100 of the 200 left.
        Wait(World.marchQueueList[0].GetInt("eTime") / 2 - Now / 2);
        // What is left and what has been gathered must add up to what the field held. Both are
        // whole numbers taken while the clock runs, so a difference of 2 is allowed: 300 and 199
        // pass for 500.
        Assert.Equal(whole, Number("ResNum") + Number("CurCollectNum"), 2d);
        Tap("ReturnBtn");
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, World.marchQueueList[0].GetInt("marchTo"));
        AssertInStep();

        // Labels group their digits, and int.Parse takes no commas by default: "1,234" has to
        // become "1234" first.
        static int Number(string label) => int.Parse(Text(label).Replace(",", ""));
    }

    [Fact]
    public void Soldiers_camp_on_open_land_and_drive_off_others()
    {
        GoIntoTheWorld();
        // The page of the land stays open, and its Btn is what SendArmy taps next.
        var place = ShowLand();
        SendArmy("Btn");
        Arrival();
        Assert.Equal((int)MAP_TP.HOLD, World.GetMapGridData(2, place.X, place.Y)!.GetInt("tp"));
        Open(cell => cell == World.GetMapGridData(2, place.X, place.Y));
        Tap("ReviewBtn");
        Assert.True(Screens.IsUIActive("MarchDetailInfoUI"));
        Tap("Close");
        Tap("BackBtn");
        // The camp goes from the map as soon as the army is called back, while the army itself is
        // still on its way home.
        Assert.Null(World.GetMapGridData(2, place.X, place.Y));
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, World.marchQueueList[0].GetInt("marchTo"));
        // Lets the army come home before the next one sets out against another camp.
        Arrival();

        // A camp of anybody outside the player's alliance, be it of another one or of none. His
        // own can't be found here, as it has just been given up.
        var camp = Open(static cell => cell.GetInt("tp") == (int)MAP_TP.HOLD && cell.GetString("gid") != Player.GetString("group.gid"));
        SendArmy("AttackBtn");
        Arrival();
        Assert.Equal(Player.GetString("uidk"), World.GetMapGridData(2, camp.GetInt("x"), camp.GetInt("y"))!.GetString("uid"));
    }

    [Fact]
    public void Whoever_drives_off_gatherers_goes_on_in_their_place()
    {
        // OpenTaken enters the world itself, after it has set the rules of the land.
        var field = OpenTaken();
        SendArmy("AttackBtn");
        Arrival();
        // Both halves count: the field has to bear the victor's uid, and his army has to stay
        // there instead of marching back.
        Assert.Equal((Player.GetString("uidk"), (int)MarchTo.MARCH_TO_STAY),
            (World.GetMapGridData(2, field.GetInt("x"), field.GetInt("y"))!.GetString("uid"), World.marchQueueList[0].GetInt("marchTo")));
    }

    [Fact]
    public void Officers_add_land_to_that_of_their_alliance()
    {
        GoIntoTheWorld();
        var row = ConfigManager.GetConfig("union_build", "UB9")!;
        // The keys of territoryDic stand for cells, and MapCells.Place turns them into
        // coordinates. The list is fixed here, because it is used twice and the map moves in
        // between.
        var land = World.territoryDic.Where(static land => land.Value.gid == Player.GetString("group.gid"))
            .Select(static land => MapCells.Place(land.Key)).ToList();
        // Only who looks there knows what is free.
        UIWorldMap.ShowAndMove(land[0].X, land[0].Y);
        Settle();
        // Tries the cells at distance 3 around each piece of the alliance's land and takes the
        // first where the client's own check allows a UB9.
        var (x, y) = land.SelectMany(static cell => MapCells.Ring(cell.X, cell.Y, 3))
            .First(cell => World.CheckBuild(cell.X, cell.Y, row) == BuildError.Normal);
        ShowLand();
        Tap("buildFlagBtn");
        // Moves the building that is being placed to a cell where it must be refused. Either of
        // the two messages below will do as the reason.
        Screens.OnEvent("WorldMapUI", nameof(UIWorldMap.OnScrollTo), JsonTree.Create("x", 30, "y", 60, "buildId", "UB9"));
        Settle();
        Tap("btn_build");
        Assert.Contains(Messages[^1], (string[])["msg_flag_clan_rule", "msg_build_inspace"]);
        // The same building goes on to the cell found above; after the refusal nothing has to be
        // begun anew.
        Screens.OnEvent("WorldMapUI", nameof(UIWorldMap.OnScrollTo), JsonTree.Create("x", x, "y", y, "buildId", "UB9", "diffuse", 0));
        Settle();
        Tap("btn_build");
        Assert.False(Screens.IsUIActive("TerritoryBuildingUI"));
        // It gives no land before it is raised.
        Assert.Equal(((int)MAP_TP.GUILD_FLAG, false), (World.GetMapGridData(2, x, y)!.GetInt("tp"), World.CheckGirdIsUnion(2, x, y)));
        // What showed the building to come under the map has to go as well once it stands.
        Assert.Null(Screens.FindUI("WorldMapUI")!.GetComponentInChildren<XMapBuild>());
    }

    /// <summary>
    /// In turn: open to the own alliance, closed through isActivity, built by another alliance, and
    /// being gathered. The last argument names those of the four parts that show, in the order of
    /// the array parts and with spaces between; "" means none of them.
    /// </summary>
    [Theory]
    [InlineData("""{"groupCollectState":1,"isActivity":2}""", true, "CollectBtn")]
    [InlineData("""{"groupCollectState":1,"isActivity":1}""", true, "")]
    [InlineData("""{"groupCollectState":1,"isActivity":2}""", false, "")]
    [InlineData("""{"groupCollectState":2,"isActivity":2,"startTime":-100,"endTime":300,"weight":800,"collectNum":400}""", true,
        "ReturnBtn CollectProgress WeightInfo")]
    public void A_mine_serves_the_alliance_that_has_built_it(string detail, bool isOwn, string shown)
    {
        GoIntoTheWorld();
        var (x, y) = ShowLand();
        Tap("Close");
        // Three records grow out of this place: cell for the map, mine for the detail, and reply,
        // which carries the mine. Merge writes into the record it is called on, so cell and reply
        // are made as clones.
        var place = JsonTree.Create("k", 2, "x", x, "y", y, "tp", (int)MAP_TP.RES);
        var cell = place.Clone();
        var mine = JsonTree.Parse(detail)!;
        var reply = place.Clone();
        cell.Merge(JsonTree.Create("lv", 1, "createGid", isOwn ? Player.GetString("group.gid") : "999",
            "info", JsonTree.Create("id", "8", "buildId", "UB3")));
        // Put into the client's map alone, under the key by which the page and the map look for
        // it.
        World.mapGridList[WorldController.GetMapGridKey(2, x, y)] = cell;
        mine.Merge(JsonTree.Create("maxNum", 5000, "gname", "Oak", "gSName", "OAK", "status", (int)FlagState.FLAG_STATE_CAN_COLLECT));
        // The cases give times as distances from now, and here they become points in time. The
        // first three have none and mustn't be given any.
        foreach (var time in (string[])["startTime", "endTime"])
            if (mine.ContainsKey(time))
                mine[time] = mine.GetInt(time) + Now;
        mine["collectMember"] = new List<JsonTree>
        {
            JsonTree.Create("collectStartTime", mine.GetInt("startTime"), "collectEndTime", mine.GetInt("endTime"),
                "collectNum", mine.GetInt("collectNum")),
        };
        reply["mapResDetail"] = mine;
        UIWorldResourcesMine.Show(cell);
        // The server knows nothing of the mine, and must not answer first.
        StepUntil(() =>
        {
            // Handed to the dispatcher as if it had come over the line, and again in each round
            // until the page shows the mine by its name.
            Actor.GetComponent<ZemMsgDispatch>()!.Dispatch(ZemMsgNo.ACK_MAP_GRID_DETAIL, reply);
            return Reads("Alliance Sawmill");
        }, "The mine doesn't show.");
        Step(.5f);
        var screen = Screens.FindUI("WorldResourcesMineUI")!;
        string[] parts = ["CollectBtn", "ReturnBtn", "CollectProgress", "WeightInfo"];
        Assert.Equal(shown, string.Join(' ', parts.Where(name => screen.FindDeep(name)!.Active)));
        // 400 are gathered evenly from 100 seconds ago until 300 seconds from now, thus one a
        // second: 100 by now. The half second stepped above doesn't make it 101.
        if (shown.StartsWith("Return", StringComparison.Ordinal))
            Assert.Equal(("100", "/800"), (Text("CurCollectNum"), Text("TotalWeight")));
    }

    /// <summary>
    /// The gatherers are either at the field already or still on their way when the city settles.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_city_that_settles_beside_a_field_drives_no_gatherers_away(bool areThere)
    {
        GoIntoTheWorld();
        // Takes a field that nobody holds and that has a free cell right beside it, or there would
        // be no room for the city.
        var field = World.mapGridList.Values.First(static cell => cell.GetInt("tp") == (int)MAP_TP.RES && cell.GetString("uid") == ""
            && MapCells.Ring(cell.GetInt("x"), cell.GetInt("y"), 1).Any(static near => IsFree(2, near)));
        var (x, y) = (field.GetInt("x"), field.GetInt("y"));
        GoTo(x, y);
        SendArmy("CollectBtn");
        if (areThere)
            Arrival();
        SettleBeside(x, y);
        // The army that was on its way arrives only now, at a field that has got a city for a
        // neighbour.
        if (!areThere)
            Arrival();
        // A field that had vanished gives null here and fails the comparison, instead of breaking
        // off the test.
        Assert.Equal((MarchTo.MARCH_TO_STAY, Player.GetString("uidk")),
            (World.marchQueueList[0].GetEnum<MarchTo>("marchTo"), World.GetMapGridData(2, x, y)?.GetString("uid")));
        GoTo(x, y);
        Tap("ReturnBtn");
        // The gatherers were what kept the field. Once they are called back it goes, as a city now
        // stands beside it.
        Assert.Null(World.GetMapGridData(2, x, y));
    }

    [Fact]
    public void The_page_of_a_city_that_moves_away_closes()
    {
        GoIntoTheWorld();
        var (x, y) = FreeLand(4);
        SettleBeside(x, y);
        // Join is called for each cell that is looked at. The test relies on getting the same
        // second player each time, the one whose city SettleBeside moves.
        var city = World.mapGridList.Values.First(cell => cell.GetString("uid") == Join().Player.Key);
        GoTo(city.GetInt("x"), city.GetInt("y"));
        Assert.True(Screens.IsUIActive("PlayerCastleUI"));
        (x, y) = FreeLand(7);
        // The city leaves for another place while its page is open; nothing is tapped before the
        // page has to be gone.
        SettleBeside(x, y);
        Assert.Equal(("msg_target_disappeared", false), (Messages[^1], Screens.IsUIActive("PlayerCastleUI")));
    }

    /// <summary>
    /// To collect, the page of the field is asked directly. To attack, an army is chosen first, so
    /// there the field goes between the choice and btn_confirm.
    /// </summary>
    [Theory]
    [InlineData("CollectBtn")]
    [InlineData("AttackBtn")]
    public void Nobody_marches_to_a_field_that_has_gone_meanwhile(string button)
    {
        var isAttack = button == "AttackBtn";
        if (isAttack)
        {
            OpenTaken();
            Tap(button);
        }
        else
        {
            GoIntoTheWorld();
            Open(static cell => cell.GetInt("tp") == (int)MAP_TP.RES);
        }
        // Empties just what the client knows, with the page still open. The refusal must come from
        // looking the field up again before the march.
        World.mapGridList.Clear();
        Tap(isAttack ? "btn_confirm" : button);
        Assert.Equal(("msg_target_disappeared", false), (Messages[^1], Screens.IsUIActive("WorldResourcesMineUI")));
    }

    [Fact]
    public void A_tap_on_bare_land_tells_which_cell_it_is()
    {
        GoIntoTheWorld();
        // Tries 60 points of the screen, six in a row, x from 120 to 520 and y from 250 to 790;
        // number 7 is (200, 310). A point will do if the map itself lies uppermost there and no
        // thing stands on the nine cells around it, so that being one cell off hits nothing
        // either.
        var (x, y) = Enumerable.Range(0, 60).Select(static i => (X: 120f + i % 6 * 80, Y: 250f + i / 6 * 60))
            .First(static place => Touches.Under(new(place.X, place.Y))?.Name == "DrawScrollView" && IsBare(CellAt(place.X, place.Y)));
        Touches.Down(0, x, y);
        Step();
        Touches.Up(0, x, y);
        Step(1);
        Settle();
        var cell = Screens.FindUI("MapBlockInfoUI")!.GetComponent<UIMapBlockInfo>()!.viewData!;
        // The estimate ends between cells, so the cell told may differ from it by a little more
        // than one.
        Assert.Equal(cell.GetInt("x"), CellAt(x, y).X, 1.1f);
        Assert.Equal(cell.GetInt("y"), CellAt(x, y).Y, 1.1f);

        // Home is in the middle of the screen, at 320 and half the height. At the usual scale a
        // cell is 127 wide and 64 high, so a point 127 times that scale to the right of the middle
        // is at Home.X + 1.
        static Vector2 CellAt(float x, float y) => new(
            Home.X + (x - 320) / (127 * XMapScroller.Usual), Home.Y + (y - Desktop.Size.Y / 2) / (64 * XMapScroller.Usual));

        // Wherever the wild things of today have grown.
        static bool IsBare(Vector2 place) => Enumerable.Range(0, 9)
            .All(i => World.GetMapGridData(2, (int)MathF.Round(place.X) + i % 3 - 1, (int)MathF.Round(place.Y) + i / 3 - 1) is null);
    }

    [Fact]
    public void Each_kind_of_land_has_its_name_and_only_open_land_has_a_use()
    {
        GoIntoTheWorld();
        foreach (var (type, name, isUseful) in new[]
        {
            (EnumKingdom.TITLE_normal, "public_tile_name_0", true), (EnumKingdom.TITLE_MOUNTAIN, "word_mountain", false),
            (EnumKingdom.TITLE_WATER_2, "word_lake", false), (EnumKingdom.TITLE_BOUNDARY, "map_boundry", false),
        })
        {
            // The nearest surroundings of the city reach beyond the edge of the map, so cells
            // below 0 are left out. A cell with something on it would open another page.
            var (x, y) = MapCells.Footprint(Home.X, Home.Y, 200).First(cell => cell is { X: >= 0, Y: >= 0 }
                && MapMgr.instance.GetTileProperty(cell.X, cell.Y, "type") == type && World.GetMapGridData(2, cell.X, cell.Y) is null);
            UIWorldMap.ShowAndMove(x, y);
            Settle();
            // Calls the map's own handler with the cell, in place of a finger.
            Screens.FindUI("WorldMapUI")!.GetComponent<UIWorldMap>()!.DrawScrollViewClick(new(x, y));
            Settle();
            Assert.Equal((Localization.Get(name), isUseful),
                (Text("BlockName"), Screens.FindUI("MapBlockInfoUI")!.FindDeep("BtnInfo")!.Active));
            // Names are read from whatever page is up, so each one has to be closed before the
            // next kind of land has its turn.
            Tap("Close");
        }
    }

    [Fact]
    public void A_flag_is_seen_by_all_allies_and_moved_by_officers_only()
    {
        // First of all, since a new city may take the place of a field.
        var friend = Join();
        GoIntoTheWorld();
        // Whoever joins anew has no say.
        friend.Do("GroupAction.doQuit");
        friend.Do("GroupAction.join", "gid", Player.GetString("group.gid"));
        // His city has driven off what was wild beside it.
        Wait(1);
        var field = Open(static cell => cell.GetInt("tp") == (int)MAP_TP.RES);
        var place = (field.GetInt("x"), field.GetInt("y"));
        Tap("BookMark");
        // It begins with one that is still free.
        Assert.False(Reads("This flag stands at"));
        Tap("flagList/1");
        Assert.True(Reads("This flag stands at"));
        Tap("okBtn");
        Tap("OK");
        Assert.Equal([place], Flags(Player.GetSubJsonTreeList("bookmark")));
        // Looked up in the friend's state on the server: he has the flag without having done
        // anything for it.
        Assert.Equal([place], Flags(friend.Player.State.GetSubJsonTreeList("bookmark")));
        // A field is named by kingdom, x and y, as in "2_60_200". The friend has only just joined,
        // so the server must refuse to let him remove the flag.
        Assert.Equal("msg_limite_chef",
            friend.Ask("WorldwarAction.delBookmark", "field", $"2_{place.Item1}_{place.Item2}", "type", 4).GetString("msg"));
        AssertInStep();
        // Who chooses a flag sees that an officer takes it just now.
        Server.Console.Run("post 9");
        UIWorldBookMark.Show(JsonTree.Create("k", 2, "x", place.Item1 + 1, "y", place.Item2), "");
        Settle();
        Assert.False(Reads("This flag stands at"));
        // The friend sets his flag one cell further while the player's page is open; that page has
        // to tell without another tap.
        var other = friend.Do("WorldwarAction.updateBookmark", "k", 2, "x", place.Item1, "y", place.Item2 + 1, "name", "", "type", 4, "img", 2);
        Settle();
        Assert.True(Reads("This flag stands at"));
        // Taken away again, by the name that the server's answer gave it, so that the first flag
        // is the only one left for what follows.
        friend.Do("WorldwarAction.delBookmark", "field", other.GetString("info.field"), "type", 4);
        Screens.CloseUI("WorldBookMarkUI");
        // Kept for coming back: once he has left, the player's own data no longer names this
        // alliance.
        var gid = Player.GetString("group.gid");
        UIBookMarkShow.Show();
        Settle();
        var rows = Screens.GetUI("BookMarkShowUI")!.GetWidget<XList>("rows");
        var listed = rows.count;
        Do(static cb => Game.Alliance.QuitUnion(cb, 0));
        Step();
        // The list is open while he leaves, and has to drop the row of the alliance's one flag by
        // itself.
        Assert.Equal(listed - 1, rows.count);
        Assert.Empty(Flags(Player.GetSubJsonTreeList("bookmark")));
        Do(cb => Game.Alliance.JoinUnion(gid, cb));
        Assert.Equal([place], Flags(Player.GetSubJsonTreeList("bookmark")));

        // Type 4 marks the flags of an alliance; a player's own marks are left out.
        static IEnumerable<(int, int)> Flags(IEnumerable<JsonTree> marks) =>
            marks.Where(static mark => mark.GetInt("type") == 4).Select(static mark => (mark.GetInt("x"), mark.GetInt("y")));
    }

    [Fact]
    public void A_city_moves_to_the_land_that_was_chosen()
    {
        GoIntoTheWorld();
        // The move costs one of these.
        Give("TRANSFER_DESIGNATED", 1);
        var (x, y) = FreeLand(3);
        UIMapBlockInfo.Show(2, x, y);
        Settle();
        Tap("TransferBtn");
        Tap("ResetBtn");
        Tap("OK");
        Assert.Equal(((x, y), new Vector2(x, y)), (Home, UIWorldMap.CurPos));
    }

    [Fact]
    public void Whoever_was_shown_a_free_move_pays_nothing_when_his_hallow_goes_before_he_has_agreed()
    {
        const string Wind = "TRANSFER_DESIGNATED", Hallows = "lord.hallows.list";
        // Set before he enters the world, so that the price is already nothing when the page asks
        // for it.
        Given(static state => state.SetSubJsonTree(Hallows, JsonTree.Parse("""{ "HALLOWS_1": { "on": 1 } }""")!));
        GoIntoTheWorld();
        var (winds, home, (x, y)) = (TheLord.Count(Wind), Home, FreeLand(3));
        UIMapBlockInfo.Show(2, x, y);
        Settle();
        Tap("TransferBtn");
        Assert.Equal(Localization.Get("word_freeofcharge"), Text("BtnName"));
        Tap("ResetBtn");
        // The hallow goes after he was shown the free move and before he says OK, both through
        // Change and in the client's own properties.
        Change(static state => state.SetSubJsonTree(Hallows, new()));
        Player.UpdatePropertySet(new() { [Hallows] = new JsonTree() });
        Tap("OK");
        // Neither is an item taken nor does the city move. He is told instead that it has become
        // dearer.
        Assert.Equal((winds, home, Localization.Get(Agreement.Dearer)), (TheLord.Count(Wind), Home, Messages[^1]));
    }

    [Fact]
    public void A_city_on_the_land_of_its_alliance_moves_there_for_less()
    {
        GoIntoTheWorld();
        foreach (var item in (string[])["TRANSFER_DESIGNATED", "TRANSFER_TERRITORY"])
            Give(item, 1);
        // The first move brings the city onto the alliance's land. Only from there is the cheaper
        // item offered for the second one.
        World.ReqTransfer(Free().X, Free().Y, "TRANSFER_DESIGNATED");
        Settle();
        LogIn();
        GoIntoTheWorld();
        UIMapBlockInfo.Show(2, Free().X, Free().Y);
        Settle();
        Tap("TransferBtn");
        Assert.Equal(Localization.Get("item_name_TRANSFER_TERRITORY"), Text("ItemName"));

        (int X, int Y) Free()
        {
            // This land may be out of the client's sight, so its cells are asked for before one is
            // chosen. Each call of Free asks anew; once the city has taken the first cell, it
            // gives another.
            World.ReqMapGridData(2, 66, 140, false);
            Wait(1);
            return MapCells.Footprint(66, 140, 9).First(static cell => IsFree(2, cell) && World.CheckGirdIsUnion(2, cell.X, cell.Y));
        }
    }

    /// <summary>
    /// A cell with x at 0 is no goal, so the map stays where it was. The expected x of 0 stands for
    /// that.
    /// </summary>
    [Theory]
    [InlineData("60", "200", 60, 200)]
    [InlineData("0", "50", 0, 0)]
    public void Typed_numbers_lead_to_a_cell(string typedX, string typedY, int x, int y)
    {
        GoIntoTheWorld();
        var before = UIWorldMap.CurPos;
        Tap("goTo");
        foreach (var (field, number) in new[] { ("X/name", typedX), ("Y/name", typedY) })
        {
            Tap(field);
            foreach (var digit in number)
                Tap($"{digit}Btn");
            Tap("SureBtn");
        }
        // The same button opens the entry and, once both numbers are in, sets off.
        Tap("goTo");
        Assert.Equal(x == 0 ? before : new(x, y), UIWorldMap.CurPos);
    }

    /// <summary>Shows open land near the city.</summary>
    (int X, int Y) ShowLand()
    {
        var (x, y) = FreeLand(9);
        UIMapBlockInfo.Show(2, x, y);
        Settle();
        return (x, y);
    }

    /// <summary>Opens a field where somebody of another alliance gathers.</summary>
    JsonTree OpenTaken()
    {
        // Serves both as the length of a season and as the wait between two looks for a taken
        // field.
        const int Long = 300;
        // The land doesn't renew itself under those who gather, nor under who drives them off.
        Server.Tables["tolvar_rule"].SetInt("land_season", Long);
        GoIntoTheWorld();
        // A small rest would be gone before an army is chosen.
        return Open(static cell => cell.GetInt("tp") == (int)MAP_TP.RES && cell.GetString("uid") != ""
            && cell.GetString("gid") != Player.GetString("group.gid") && cell.GetInt("info.num") > 10_000, () =>
        {
            // While no such field is known, the other lords are set going and get time to arrive
            // before Open looks again.
            Server.Console.Run("roam");
            Wait(Long);
        });
    }

    /// <summary>Opens the nearest thing of a kind as if the player had tapped it.</summary>
    /// <param name="wait">Passes the time while none is known.</param>
    JsonTree Open(Func<JsonTree, bool> fits, Action? wait = null)
    {
        // Gives up after 100 tries. A try is used up when nothing fits, and also when the thing
        // has gone by the time the map gets there.
        for (var i = 0; i < 100; i++)
        {
            // Near means the fewest steps along both axes: 3 across and 4 down make 7. If nothing
            // fits, MinBy gives null.
            var cell = World.mapGridList.Values.Where(fits)
                .MinBy(static cell => Math.Abs(cell.GetInt("x") - Home.X) + Math.Abs(cell.GetInt("y") - Home.Y));
            if (cell is null)
            {
                wait?.Invoke();
                continue;
            }
            UIWorldMap.ShowAndMove(cell.GetInt("x"), cell.GetInt("y"));
            Settle();
            // What was seen before may have gone.
            if (World.GetMapGridData(2, cell.GetInt("x"), cell.GetInt("y")) is not { } still || !fits(still))
                continue;
            // The filter was passed by the record that is there now, yet the one found before is
            // opened and returned. Who needs the latest state after a wait has to look the cell up
            // again.
            UIWorldMap.OpenCell(cell);
            Settle();
            return cell;
        }
        throw new InvalidOperationException("There is nothing like that in this land.");
    }
}
