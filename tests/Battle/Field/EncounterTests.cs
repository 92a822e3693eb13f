/*
 * Checks target search and movement with two teams that Fight sets up. Put moves a unit to a cell
 * and enters it there, Unit and Cell look it up again by its id, and Tick drives the whole battle
 * by hand. The search test asks ObjectSearcher directly, without any tick; the walking test lets
 * units move, holds them and lets them go on.
 */
namespace Crownmere.Tests;

/// <summary>How units find, reach and wait for each other in a battle.</summary>
public sealed class EncounterTests : FightTest
{
    /// <summary>
    /// Near and far count rows from H2's row 3: DIRECTION 3 4 covers rows 6 and 7, REAR 2 3 rows 5
    /// and 6. RECT 2 4 spans columns 0 and 1 and rows 3 to 6, so H5 in column -1 is left out. A num
    /// of 0 sets no limit to the number found, and a far of -1 none to the distance.
    /// </summary>
    [Theory]
    // The enemies stand at H2 (0,3), H3 (1,3), H4 (0,5), H5 (-1,6), H6 (0,8); H2's place is searched from.
    [InlineData("DIRECTION 0 0", 0, "RANDOM", "H2 H3")]
    [InlineData("DIRECTION 3 4", 0, "RANDOM", "H5")]
    [InlineData("DIRECTION 6 8", 0, "RANDOM", "H5 H6")]
    [InlineData("REAR 2 3", 0, "RANDOM", "H4 H5")]
    [InlineData("RECT 1 1", 0, "RANDOM", "H2")]
    [InlineData("RECT 2 4", 0, "RANDOM", "H2 H3 H4")]
    [InlineData("DIRECTION 0 -1", 1, "CLOSET", "H2")]
    [InlineData("DIRECTION 0 -1", 3, "FARTHEST", "H6 H5 H4")]
    [InlineData("DIRECTION 0 -1", 1, "MIDDLE", "H4")]
    [InlineData("DIRECTION 0 -1", 2, "MIN_MAX_HP", "H3 H2")]
    public void A_search_finds_the_enemies_in_reach_in_the_order_of_its_filter(string area, int num, string filter, string expected)
    {
        Fight("H1", "H2 H3 H4 H5 H6");
        Put("H1", 0, 0);
        Put("H2", 0, 3);
        Put("H3", 1, 3);
        Put("H4", 0, 5);
        Put("H5", -1, 6);
        Put("H6", 0, 8);
        var search = FindParam.Allocate();
        var parts = area.Split(' ');
        search.distanceType = Enum.Parse<FindParam.DISTANCES_TYPE>(parts[0]);
        (search.near, search.far, search.num) = (int.Parse(parts[1]), int.Parse(parts[2]), num);
        (search.attackerCamp, search.filter) = (Battle.aPlayerCamp, Enum.Parse<TARGET_FILTER_TYPE>(filter));
        (search.attackerPos, search.refPos) = (Unit("H1").Position, Unit("H2").Position);

        var found = ObjectSearcher.FindXObjects(search, out var cells).ConvertAll(static unit => unit.GetPropController().GetString("id"));

        // RANDOM promises no order, so its finds are sorted first; with a num, the order itself is
        // checked.
        Assert.Equal(expected, string.Join(' ', num == 0 ? [.. found.Order()] : found));
        Assert.All(expected.Split(' '), id => Assert.True(search.far < 0 || cells.IsIn(Cell(id).x, Cell(id).z)));
    }

    [Fact]
    public void Units_walk_towards_each_other_unless_a_skill_holds_the_battle()
    {
        Fight("H1", "H4");
        Put("H1", 0, -6);
        Put("H4", 0, 6);
        Tick(20);
        Assert.Equal(MoveController.STATE.MOVING, Unit("H1").GetMoveController().state);

        // Holds are kept by name. When "one" leaves, "two" still holds the battle, so twenty ticks
        // must not move H1.
        CombatFreezeManager.instance.NotifyEnterCombatFreezeState("one");
        CombatFreezeManager.instance.NotifyEnterCombatFreezeState("two");
        CombatFreezeManager.instance.NotifyLeaveCombatFreezeState("one");
        var held = Unit("H1").Position;
        Tick(20);
        Assert.Equal(held, Unit("H1").Position);

        CombatFreezeManager.instance.NotifyLeaveCombatFreezeState("two");
        Tick(60);
        // H1 stops as many rows before its enemy as its formation_row says, and the grid then
        // knows it in that cell.
        var rows = Unit("H1").GetPropController().GetInt("formation_row");
        Assert.Equal((0, rows), (Cell("H1").x, Cell("H4").z - Cell("H1").z));
        Assert.Equal(Unit("H1"), GridManager.instance.GetGridHero(Cell("H1")));
    }

    /// <summary>
    /// Looks through the player's team first, so ids must differ between the teams.
    /// </summary>
    static GameObject Unit(string id) => Battle.aPlayerFormation.GetHero(id) ?? Battle.bPlayerFormation!.GetHero(id)!;

    static XGridPos Cell(string id) => GridManager.instance.GetGridPos(Unit(id).Position);

    static void Put(string id, int x, int z)
    {
        Unit(id).SetPositionByGrid(x, z);
        // The position alone doesn't occupy a cell; the grid has to be told.
        GridManager.instance.SetStandPos(Unit(id));
    }

    static void Tick(int count)
    {
        for (var i = 0; i < count; i++)
        {
            // The battle acts first and its clock moves on afterwards, so a round works with the
            // time that the one before has set.
            BattleMgr.instance.BattleMainUpdate(0);
            GlobalManager.battleTimeMgr.ManualUpdate();
        }
    }
}
