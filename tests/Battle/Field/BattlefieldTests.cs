/*
 * Checks the grid of the battlefield: the numbers and centres of cells, the place and limits of
 * the field, and the search for free cells. The tests use the GridManager and spawn point that the
 * base class sets up, and its Put, which makes a unit and enters it as standing in a cell. Later
 * searches depend on what earlier steps have occupied, so the order of steps within a test
 * matters.
 */
namespace Crownmere.Tests;

public sealed class BattlefieldTests : FieldTest
{
    /// <summary>
    /// The row fills the upper half of the number and the column the lower 16 bits, where -1
    /// appears as 65534: (-1, 2) gives 2 * 65536 + 65534 = 196606. In the upper half, row -1 counts
    /// as -2: (3, -1) gives -131072 + 3.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(1, 0, 1)]
    [InlineData(0, 1, 65536)]
    [InlineData(-1, 2, 196606)]
    [InlineData(3, -1, -131069)]
    [InlineData(-1, -1, -65538)]
    public void A_cell_has_one_number_and_one_centre(int x, int z, int id)
    {
        Assert.Equal(id, Grid.ComposeGridID(x, z));
        var centre = Grid.GetGridCenter(id);
        Assert.Equal(0.01f, centre.Y);
        Assert.Equal(new XGridPos(x, z), Grid.GetGridPos(centre));
        // A cell is 2.6 wide and 1.6 deep, so its edges lie 1.3 and 0.8 from the centre. These
        // offsets stay just inside, the next ones just outside.
        Assert.Equal(new XGridPos(x, z), Grid.GetGridPos(centre + new Vector3(1.29f, 0, -0.79f)));
        Assert.Equal(new XGridPos(x - 1, z + 1), Grid.GetGridPos(centre + new Vector3(-1.31f, 0, 0.81f)));
    }

    /// <summary>
    /// The skill starts in row 0 with a reach of 4. Row 4 can still be had and leaves a reach of 1;
    /// row 6 is too far and row -1 lies behind, so the old row 2 and the full reach stay.
    /// </summary>
    [Theory]
    [InlineData(3, 2, 2, 4)]
    [InlineData(2, 4, 4, 1)]
    [InlineData(2, 6, 2, 4)]
    [InlineData(2, -1, 2, 4)]
    public void A_skill_turns_only_as_far_as_it_reaches(int old, int wanted, int row, int range)
    {
        var (place, reach) = (Grid.GetGridCenter(Grid.ComposeGridID(0, wanted)), 4);
        XSkillExecuteState.WrapRefPos(Grid.GetGridCenter(0), 1, Grid.GetGridCenter(Grid.ComposeGridID(0, old)), ref place, ref reach);
        Assert.Equal((row, range), (Grid.GetGridPos(place).z, reach));
    }

    [Fact]
    public void The_field_follows_the_spawn_point()
    {
        SpawnPoint.AddComponent<GridSetting>().m_fieldWidth = 4;
        SpawnPoint.Position = new(10 * 1.6f + 0.3f, 0, -20 * 2.6f - 0.3f);
        SpawnPoint.Rotation = Maths.Rotation(new(30, 90, 0));
        // Reset reads the spawn point anew, ignores its tilt of 30 degrees and moves it to the
        // centre of its cell.
        Grid.Reset();

        // The field lies along x now, and across it along -z.
        Assert.Equal((20, 10), (Grid.m_refPosGX, Grid.m_refPosGZ));
        Assert.Equal(Vector3.UnitX, Round(Grid.m_zdir));
        Assert.Equal(Round(new(10.5f * 1.6f, 0.01f, -20.5f * 2.6f)), Round(SpawnPoint.Position));
        // A width of 4 allows two columns to either side of 20, so 18 to 22. The rows begin at the
        // spawn point's 10, and 100 is the last.
        Assert.Equal([true, true, false, false],
            new[] { (18, 10), (22, 100), (23, 10), (20, 9) }.Select(c => Grid.IsGridNavigable(c.Item1, c.Item2)));
        Assert.Equal(Grid.GetGridCenter(22, 100), Grid.ClipPositionInGrid(new(1000, 0, -1000)));
    }

    [Fact]
    public void A_unit_walks_up_to_its_enemy_in_its_own_column()
    {
        var (unit, enemy) = (Put(1, 2), Put(0, 10));
        // Reach 2 before row 10 gives row 8, in the unit's own column.
        Assert.Equal(new(FIND_GRID_RESULT.FOUND, Grid.ComposeGridID(1, 8)), Grid.FindEmptyGridToGo(unit, enemy, 2));

        // Taken by one who stands there and one who comes, free when he leaves, and taken when he stays after all.
        var standing = Put(1, 8);
        var coming = Put(2, 2);
        Grid.SetWantGo(coming, Grid.ComposeGridID(1, 7));
        Assert.Equal(Grid.ComposeGridID(1, 6), Grid.FindEmptyGridToGo(unit, enemy, 2).grid_id);
        Grid.SetWantGo(standing, Grid.ComposeGridID(1, 9));
        Assert.Equal(Grid.ComposeGridID(1, 8), Grid.FindEmptyGridToGo(unit, enemy, 2).grid_id);
        Grid.SetStandPos(standing);
        Assert.Equal(Grid.ComposeGridID(1, 6), Grid.FindEmptyGridToGo(unit, enemy, 2).grid_id);
        coming.DestroyNow();
        Assert.True(Grid.IsGridCanComeIn(unit, 1, 7));

        // A boss is kept three rows farther off: 10 - 2 - 3 = 5. With a reach of 5 that makes row
        // 2, where the unit already stands.
        enemy.GetPropController().SetString("monster_type", "boss", false);
        Assert.Equal(Grid.ComposeGridID(1, 5), Grid.FindEmptyGridToGo(unit, enemy, 2).grid_id);
        Assert.Equal(FIND_GRID_RESULT.REACH, Grid.FindEmptyGridToGo(unit, enemy, 5).result);
        // Still the same cell, but off its centre, so the unit has to go there first.
        unit.Position += new Vector3(0.2f, 0, 0);
        Assert.Equal(FIND_GRID_RESULT.FOUND, Grid.FindEmptyGridToGo(unit, enemy, 5).result);
        // The column comes from init_x and not from where the unit stands; column 3 offers no
        // cell.
        unit.GetPropController().SetInt("init_x", 3, false);
        Assert.Equal(FindGridResult.EMPTY, Grid.FindEmptyGridToGo(unit, enemy, 2));
    }

    [Fact]
    public void The_nearest_free_cell_is_searched_clockwise_from_the_front()
    {
        var unit = Put(0, 5);
        unit.SetForward(-Vector3.UnitZ);
        List<XGridPos> found = [];
        for (var i = 0; i < 9; i++)
        {
            found.Add(Grid.FindEmptyGridNearby2(unit, true, false));
            // Filling the cell just found makes the next search go one further. With all eight
            // neighbours taken, the ninth falls back on the cell behind, (0, 6).
            Put(found[^1].x, found[^1].z);
        }
        Assert.Equal([new(0, 4), new(1, 4), new(1, 5), new(1, 6), new(0, 6), new(-1, 6), new(-1, 5), new(-1, 4), new(0, 6)], found);
        Assert.Equal(new(1, 90), Grid.FindEmptyGridNearby2(Put(0, 90), true, false));
    }

    [Fact]
    public void Rows_ahead_end_with_the_field()
    {
        var unit = Put(0, 89);
        // Three rows ahead would be 92, so the last row, 90, is given instead. From row 90 itself
        // nothing lies ahead, and the answer is null.
        Assert.Equal(Grid.ComposeGridID(0, 90), unit.GetFrontGrid(3));
        Assert.Equal(Grid.GetGridCenter(0, 86), unit.GetRearGridPosition(3));
        Assert.Null(Put(0, 90).GetFrontGridPosition(3));
    }

    [Fact]
    public void Uids_of_a_battle_repeat_with_its_clock()
    {
        BattleLocalUIDGenerator.Init();
        string[] first = [BattleLocalUIDGenerator.NextUID(), BattleLocalUIDGenerator.NextUID()];
        GlobalManager.battleTimeMgr.ManualUpdate();
        // The middle part is the tick, the last a count within it. The count gives 1 first in the
        // tick of Init and starts from 0 in the following one.
        Assert.Equal(["c-0-1", "c-0-2", "c-1-0", "c-1-1"],
            [.. first, BattleLocalUIDGenerator.NextUID(), BattleLocalUIDGenerator.NextUID()]);
    }

    /// <summary>
    /// Takes out the small errors of turned vectors, so that they can be compared exactly.
    /// </summary>
    static Vector3 Round(Vector3 v) => new(MathF.Round(v.X, 3), MathF.Round(v.Y, 3), MathF.Round(v.Z, 3));
}
