/*
 * Drives the client's world controller against the real server and checks what it then holds of
 * the map. The constructor opens a bare map screen, and the tests ask for the region around a
 * cell, mostly through Look, before they read mapGridList or GetMapGridData. Take changes a cell
 * by the server's console, Detail asks about one cell, and Move sends raw messages. All of them
 * settle before they return, so that assertions see what both sides have finished saying.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>What the game knows of the world map, with the real server behind it.</summary>
public sealed class WorldMapTests : GameTest
{
    /// <summary>
    /// The player's city stands in this kingdom at first: the first test finds his uid there at (X,
    /// Y).
    /// </summary>
    const int Kingdom = 2;

    public WorldMapTests()
    {
        if (!Layouts.Has("WorldMapUI"))
            Layouts.Add("WorldMapUI", """<screen name="WorldMapUI" class="BareScreen"/>""");
        Screens.ShowUI("WorldMapUI");
        Settle();
    }

    static WorldController World => Actor.GetWorldController();

    static int X => Player.GetInt("x");

    static int Y => Player.GetInt("y");

    [Fact]
    public void A_newcomer_stands_among_neighbours_and_fields()
    {
        Look(X, Y);
        var own = World.GetMapGridData(Kingdom, X, Y)!;
        var cells = World.mapGridList.Values.ToList();
        Assert.Equal((Player.GetString("uidk"), (int)MAP_TP.CITY), (own.GetString("uid"), own.GetInt("tp")));
        foreach (var (kind, least) in new[] { (MAP_TP.CITY, 5), (MAP_TP.RES, 20), (MAP_TP.NPC, 20), (MAP_TP.BOSS, 5) })
            Assert.True(cells.Count(cell => cell.GetInt("tp") == (int)kind) >= least, $"{kind}");
        Assert.All(cells, cell => Assert.NotEqual((int)MAP_TP.UNKNOWN, cell.GetInt("tp")));
        Assert.Equal([7, 8, 9], World.closeIsland.Order());

        // Who comes later gets a cell of his own.
        Join();
        // Read from the server's players, not from the client's map, which holds only the region
        // looked at. Equal counts before and after Distinct mean that no two lords share a cell.
        var places = Server.Players.All.Select(static lord => (lord.State.GetInt("lord.x"), lord.State.GetInt("lord.y"))).ToList();
        Assert.Equal(places.Count, places.Distinct().Count());
    }

    [Fact]
    public void What_changes_in_sight_is_told_and_the_rest_is_not()
    {
        Look(X, Y);
        // The coordinates are copied into a list first, because the news that follows removes
        // cells from mapGridList.
        var fields = World.mapGridList.Values.Where(static cell => cell.GetInt("tp") == (int)MAP_TP.RES)
            .Select(static cell => (X: cell.GetInt("x"), Y: cell.GetInt("y"))).ToList();
        var (x, y) = fields[0];
        Take(x, y, left: 7);
        Assert.Equal(7, World.GetMapGridData(Kingdom, x, y)!.GetInt("info.num"));
        Take(x, y, left: 0);
        Assert.Null(World.GetMapGridData(Kingdom, x, y));

        var detail = Detail(X, Y);
        Assert.Equal(Player.GetString("uidk"), detail.GetString("mapCityDetail.uid"));
        // The field emptied above now answers with tp 0, and the player's own city lies at
        // distance 0 from himself.
        Assert.Equal((0, 0), (Detail(x, y).GetInt("tp"), detail.GetInt("distance")));

        // Looking far away drops the old region, so even his own city is gone from the client's
        // map. A change to a field back there must not bring that cell in.
        Look(400, 900);
        Assert.Null(World.GetMapGridData(Kingdom, X, Y));
        (x, y) = fields[1];
        Take(x, y, left: 7);
        Assert.Null(World.GetMapGridData(Kingdom, x, y));
    }

    [Fact]
    public void Alliances_hold_land_over_ore_and_their_flags_are_joined_to_it()
    {
        Look(X, Y);
        var buildings = World.mapGridList.Values.Where(static cell => cell.GetString("createGid") != "").ToList();
        Assert.True(buildings.Select(static cell => cell.GetString("createGid")).Distinct().Count() >= 2);
        Assert.All(buildings, cell => Assert.Equal(cell.GetString("createGid"),
            World.GetGirdTerritoryInfo(Kingdom, cell.GetInt("x"), cell.GetInt("y"))?.gid));
        // At the edge of what is told, the ore itself may be missing.
        Assert.All(buildings.Where(static cell => cell.GetInt("tp") == (int)MAP_TP.GUILD_BASE && Math.Abs(cell.GetInt("x") - X) < 22),
            cell => Assert.True(World.CheckGridRegionContainUnionRes(cell.GetInt("x"), cell.GetInt("y"), "UB1")));

        // The reply names two places: x and y to look at, and voidX and voidY as the cell where a
        // building would cover the ore.
        var place = Do(World.FindGroupOre)!;
        Look(place.GetInt("x"), place.GetInt("y"));
        var (x, y) = (place.GetInt("voidX"), place.GetInt("voidY"));
        Assert.True(World.CheckGridRegionContainUnionRes(x, y, "UB1"));
        // At the same cell UB1 may be built, while UB9 is refused for want of a connection.
        foreach (var (building, result) in new[] { ("UB1", BuildError.Normal), ("UB9", BuildError.NeedConnection) })
            Assert.Equal(result, World.CheckBuild(x, y, ConfigManager.GetConfig("union_build", building)!));
    }

    [Fact]
    public void Cities_move_to_free_land_and_come_home_from_the_realms()
    {
        Look(X, Y);
        // Two are given so that both outcomes show in the count: a refused move leaves 2, a
        // successful one leaves 1.
        Give("TRANSFER_DESIGNATED", 2);
        var taken = World.mapGridList.Values.First();
        Move(ZemMsgNo.REQ_MOVE_CITY_FIXED_POS, "x", taken.GetInt("x"), "y", taken.GetInt("y"), "itemId", "TRANSFER_DESIGNATED");
        Assert.Equal((2, "No city can stand there."), (TheLord.Count("TRANSFER_DESIGNATED"), Messages[^1]));

        // IsFree reads the client's map, so the region must have been looked at before.
        var free = MapCells.Footprint(X, Y, 9).First(static cell => IsFree(Kingdom, cell));
        Move(ZemMsgNo.REQ_MOVE_CITY_FIXED_POS, "x", free.X, "y", free.Y, "itemId", "TRANSFER_DESIGNATED");
        // The state keeps the place both at its root and under "lord"; one coordinate is read from
        // each.
        Assert.Equal((1, Kingdom, free.X, free.Y),
            (TheLord.Count("TRANSFER_DESIGNATED"), Truth.GetInt("lord.k"), Truth.GetInt("x"), Truth.GetInt("lord.y")));
        Assert.Equal(TheLord.Key, World.GetMapGridData(Kingdom, free.X, free.Y)?.GetString("uid"));

        const int Realm = 90, MineWar = 92;
        // Refused while the realm hasn't been opened and the castle hasn't been raised to 16: he
        // stays in kingdom 2.
        Move(ZemMsgNo.REQ_MOVE_IN_ANCIENT, "k", Realm);
        Assert.Equal(Kingdom, Truth.GetInt("lord.k"));
        Server.Console.Run($"realm {Realm}");
        Change(static state => state.SetInt("maincity.building_list.1.build_lv", 16));
        Server.Console.Run($"realm {MineWar}");
        Move(ZemMsgNo.REQ_MOVE_IN_ANCIENT, "k", Realm);
        Move(ZemMsgNo.REQ_MINE_WAR_JOIN, "k", MineWar);
        const string Away = "Your city is away. Bring it home first.";
        Assert.Equal((Realm, Away), (Truth.GetInt("lord.k"), Messages[^1]));
        Assert.Equal(3, World.CheckCanMoveToAncient(true));
        Assert.Equal("city_is_away", Messages[^1]);
        // Run a second time, the command brings the city back to the cell it left, and the mine
        // war refused above then lets him in.
        Server.Console.Run($"realm {Realm}");
        Assert.Equal((Kingdom, free.X, free.Y), (Truth.GetInt("lord.k"), Truth.GetInt("lord.x"), Truth.GetInt("lord.y")));
        Move(ZemMsgNo.REQ_MINE_WAR_JOIN, "k", MineWar);
        Assert.Equal((MineWar, 7), (Truth.GetInt("lord.k"), Truth.GetInt("mapId")));

        void Move(short number, params object[] fields)
        {
            // Goes straight to the socket, so that the server itself must refuse what isn't
            // allowed.
            Actor.GetComponent<ZemSocketController>()!.SendMsg(number, JsonTree.Create(fields));
            Settle();
        }
    }

    [Fact]
    public void Other_kingdoms_have_land_and_lords_of_their_own()
    {
        // Kingdom 2 comes last, so the map must also change back from 2 to 1.
        foreach (var (k, map) in new[] { (3, 1), (58, 2), (Kingdom, 1) })
        {
            Actor.GetZemPropController().k = k;
            Step(.5f);
            World.ReqMapGridData(k, 88, 172, false);
            Settle();
            Assert.Equal(map, GlobalManager.MAP_ID);
            Assert.Contains(World.mapGridList.Values, static cell => cell.GetInt("tp") == (int)MAP_TP.CITY);
            Assert.All(World.mapGridList.Values, cell => Assert.Equal(k, cell.GetInt("k")));
        }
    }

    [Fact]
    public void However_fast_the_map_is_dragged_only_the_last_place_counts()
    {
        Look(X, Y);
        for (var i = 1; i <= 5; i++)
            World.ReqMapGridData(Kingdom, X + 20 * i, Y, false);
        Assert.Equal(X, World.viewCenterX);
        Step(.5f);
        Settle();
        Assert.Equal(X + 100, World.viewCenterX);
        // The last request is for X + 100, so cells reach from X + 48 to X + 152. One left over
        // from the first look, say at X, would fail.
        Assert.All(World.mapGridList.Values, cell => Assert.InRange(cell.GetInt("x"), X + 100 - 52, X + 100 + 52));
    }

    void Look(int x, int y)
    {
        // A request made too soon after another is held back, as the dragging test shows; half a
        // second lets this one go out at once.
        Step(.5f);
        World.ReqMapGridData(Kingdom, x, y, false);
        Settle();
    }

    void Take(int x, int y, int left)
    {
        // Any text that the console gives back fails the test here, before a wrong cell could
        // mislead later assertions.
        Assert.Equal("", Server.Console.Run($"wild {x} {y} {left}"));
        Settle();
    }

    JsonTree Detail(int x, int y)
    {
        JsonTree? detail = null;
        // The reply comes only while Settle runs, so detail is still null until then.
        World.ReqGetMapGridDetail(Kingdom, x, y, World, 0, reply => detail = reply);
        Settle();
        return detail!;
    }
}
