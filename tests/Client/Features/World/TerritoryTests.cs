/*
 * Hands map cells to the client's message dispatcher as if the server had sent them and checks
 * what WorldController makes of them. Flag and Cell build the data, Show sends a list of cells and
 * Tell a change to a single one. The state builds up within a test, so later steps rely on the
 * cells sent before. The last two tests need no cells: they check conversions of coordinates and
 * levels, and the end of skins.
 */
namespace Crownmere.Tests;

/// <summary>Whose land the cells of the map are, from what the server tells of flags, bases and wonders.</summary>
public sealed class TerritoryTests : GameTest
{
    const int K = 2, Own = 7, Other = 8;

    static WorldController World => Actor.GetWorldController();

    [Fact]
    public void The_first_flag_has_a_shared_cell_and_the_next_one_gets_it()
    {
        SetsByHand("group");
        Player.SetString("group.gid", $"{Own}", true);
        // Two flags whose land overlaps at x = 98.
        var (x, y) = (92, 172);
        // The flags stand at 92 and 104 and reach 6 cells each, so both claim 98. The other
        // alliance's flag has the earlier time, 10 against 20, and gets it.
        Show(Flag(x, y, Own, time: 20), Flag(x + 12, y, Other, time: 10));
        Assert.Equal([true, false, false], new[] { x, x + 6, x + 12 }.Select(at => World.CheckGirdIsUnion(K, at, y)));
        Assert.Equal($"{Other}", World.GetGirdTerritoryInfo(K, x + 6, y)?.gid);
        // The middle of the land is no border cell. The outermost one, 6 to the left, is, and
        // comes with eight values for its sides.
        Assert.False(World.CheckSide(K, x, y, $"{Own}", out _));
        Assert.True(World.CheckSide(K, x - 6, y, $"{Own}", out var sides));
        Assert.Equal([true, true, true, false, false, false, true, true], sides);

        Layouts.Add("WorldMapUI", """<screen name="WorldMapUI" class="BareScreen"/>""");
        Screens.ShowUI("WorldMapUI");
        Step();
        // A cell without "tp" means that the flag is gone: its entry is dropped and the shared
        // cell falls to the flag that remains.
        Tell(JsonTree.Create("k", K, "x", x + 12, "y", y));
        Assert.Equal((true, false), (World.CheckGirdIsUnion(K, x + 6, y), World.territoryDic.ContainsKey(MapCells.Key(K, x + 12, y))));

        // A flag that is cut off from its base is of no use.
        var weak = Flag(x, y, Own, time: 20);
        weak.SetInt("info.isActivity", (int)TerritoryStatus.T_NOT_ACTIVITY);
        Tell(weak);
        Assert.Null(World.GetGirdTerritoryInfo(K, x, y));
    }

    [Fact]
    public void A_wonder_keeps_its_land_and_its_bridge_leads_to_it()
    {
        var gate = ConfigManager.GetConfig("tolvar_wonder_coordinate", "128")!;
        var (x, y) = (gate.GetInt("pos.x"), gate.GetInt("pos.y"));
        var cell = Cell(x, y, MAP_TP.WONDER, "info.id", "128", "gid", $"{Other}", "info.isActivity", (int)TerritoryStatus.T_ACTIVITY);
        // The flag two cells away claims the wonder's cell as well, but mustn't get it. The third
        // cell names a wonder without config, which is logged and kept as UNKNOWN.
        Show(cell, Flag(x + 2, y, Own, time: 1), Cell(x, y + 20, MAP_TP.WONDER, "info.id", "nothing"));
        Expect("error GetWonderCfg nothing");
        Assert.Equal($"{Other}", World.GetGirdTerritoryInfo(K, x, y)?.gid);
        // A wonder covers several cells, and each leads back to the one it is registered under.
        Assert.Equal(new(x, y), World.GetGridMapping(K, x - 1, y + 1));
        Assert.Equal((int)MAP_TP.UNKNOWN, World.GetMapGridData(K, x, y + 20)!.GetInt("tp"));

        // What comes from another kingdom than the one in view changes nothing.
        Show(JsonTree.Create("k", 3, "x", 2, "y", 2));
        Assert.NotNull(World.GetMapGridData(K, x, y));
    }

    [Fact]
    public void Cells_have_places_and_places_have_cells()
    {
        var map = MapMgr.instance;
        Assert.Equal(new Vector2(381, -64), map.MapItemWorldCoordToLocalPos(3, 1));
        foreach (var (x, y) in MapCells.Footprint(88, 172, 12))
        {
            // A touch seldom hits the middle of a cell, so points off the centre must give the
            // same cell.
            foreach (var nudge in new[] { Vector2.Zero, new(60, 20), new(-60, -20), new(0, 60) })
            {
                map.LocalPosToMapItemCoord(map.MapItemWorldCoordToLocalPos(x, y) + nudge, out var cellX, out var cellY);
                Assert.Equal((x, y), (cellX, cellY));
            }
        }
        // One sample every 20 cells gives 27 * 51 = 1377 areas, and no two may share a number.
        var areas = from x in Enumerable.Range(0, 27) from y in Enumerable.Range(0, 51) select map.GetServerAreaNo(20 * x, 20 * y);
        Assert.Equal(27 * 51, areas.Distinct().Count());
        // Levels 9 and 10 lie on two sides of a limit, as do 59 and 60. Level 90 gets the same
        // tile as level 9.
        Assert.Equal([2, 3, 4, 5, 6, 7, 8, 2], new[] { 9, 10, 29, 59, 60, 70, 89, 90 }.Select(WorldController.GetCastleTileID));
    }

    [Theory]
    [InlineData("7_1945413375", true, "7")]
    [InlineData("7_10", false, "7")]
    [InlineData("7", false, "")]
    [InlineData("7_soon", false, "7", "error data:7_soon")]
    public void A_skin_is_worn_until_its_end(string skin, bool isWorn, string id, string complaint = "")
    {
        var worn = "";
        // The call fills worn before the tuple reads it, as C# evaluates from left to right. A
        // skin that has ended still yields its id, one without an end yields none.
        Assert.Equal((isWorn, id), (WorldController.UseSkin(skin, ref worn, enItemType.CastleSkin), worn));
        if (complaint != "")
            Expect(complaint);
    }

    static void Show(params JsonTree[] cells) =>
        Actor.GetComponent<ZemMsgDispatch>()!.Dispatch(ZemMsgNo.ACK_MAP_GRID_LIST, JsonTree.Create("mapCellData", cells.ToList()));

    static void Tell(JsonTree cell) =>
        Actor.GetComponent<ZemMsgDispatch>()!.Dispatch(ZemMsgNo.ACK_MAP_CELL_INFO_SYNC, JsonTree.Create("mapCellData", cell));

    static JsonTree Flag(int x, int y, int gid, int time) =>
        Cell(x, y, MAP_TP.GUILD_FLAG, "createGid", $"{gid}", "info.setTime", time, "info.isActivity", (int)TerritoryStatus.T_ACTIVITY);

    /// <summary>
    /// The extra arguments are pairs of path and value. An odd number of them throws at the last
    /// pair.
    /// </summary>
    static JsonTree Cell(int x, int y, MAP_TP kind, params object[] more)
    {
        var cell = JsonTree.Create("k", K, "x", x, "y", y, "tp", (int)kind);
        foreach (var pair in more.Chunk(2))
            cell.SetObject((string)pair[0], pair[1]);
        return cell;
    }
}
