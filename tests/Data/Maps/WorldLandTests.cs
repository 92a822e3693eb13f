/*
 * Checks the land that WorldLand.Of computes from a plan and its table of places against the
 * shipped tables. Both theories run once for each plan in LandPlan.All: the first follows the
 * places and the shores around bridges, the second walks over the cells and compares the ground of
 * neighbours. The grid is staggered: x and y of a cell are both even or both odd, so (x + 1, y +
 * 1) is a neighbour on the next row.
 */
namespace Crownmere.Tests.Data;

/// <summary>The land of all maps, with the game's own tables.</summary>
public sealed class WorldLandTests
{
    static readonly string s_tables = ContentFolder.Locate("tables");

    public static TheoryData<LandPlan> Plans => [.. LandPlan.All];

    [Theory, MemberData(nameof(Plans))]
    public void Places_stand_on_their_own_land_and_bridges_join_their_islands(LandPlan plan)
    {
        var places = Table(plan.Places);
        var land = WorldLand.Of(plan, places);
        var map = Table(plan.File);
        Assert.Equal((plan.Columns, plan.Rows), (map.GetInt("width"), map.GetInt("height")));

        foreach (var (id, row) in places.Rows)
        {
            var (x, y, size) = (row.GetInt("pos.x"), row.GetInt("pos.y"), row.GetInt("size"));
            Assert.True(land.Has(x, y), $"{id} stands on no cell");
            if (row.GetInt("type") != (int)WonderType.CheckPoint)
            {
                // The id stands on both sides only so that a failure names the place.
                Assert.Equal((id, EnumKingdom.TITLE_WONDER_LAND), (id, land.Type(x, y)));
                Assert.All(MapCells.Footprint(x, y, size),
                    cell => Assert.InRange(land.Type(cell.X, cell.Y), EnumKingdom.TITLE_WONDER_PROVINCE, EnumKingdom.TITLE_WONDER_LAND));
                continue;
            }
            // Both ends of a bridge lie on dry land of the islands that it joins.
            var deck = MapCells.Footprint(x, y, size).Where(cell => land.Type(cell.X, cell.Y) == EnumKingdom.TITLE_BRIDGE);
            var shores = deck.SelectMany(static cell => MapCells.Ring(cell.X, cell.Y, 1))
                .Where(cell => land.Type(cell.X, cell.Y) == EnumKingdom.TITLE_normal)
                .Select(cell => land.Island(cell.X, cell.Y)).Distinct().Order();
            // The shores are sorted and distinct, so a row must name two different islands, the
            // smaller number first: a bridge that touches 2 and 1 gives "1 2", one that touches
            // only 1 gives "1" and fails.
            Assert.Equal((id, $"{row.GetInt("belong.0")} {row.GetInt("belong.1")}"), (id, string.Join(' ', shores)));
        }
    }

    [Theory, MemberData(nameof(Plans))]
    public void Most_land_is_free_and_fits_together(LandPlan plan)
    {
        var land = WorldLand.Of(plan, Table(plan.Places));
        var free = 0;
        for (var i = 0; i < land.Count; i++)
        {
            var (row, column) = Math.DivRem(i, plan.Columns);
            // Odd rows are shifted by one: with 4 columns, i = 5 is row 1 and column 1, and so the
            // cell (3, 1).
            var (x, y) = (2 * column + (row & 1), row);
            var tile = land.Ground(x, y);
            free += tile.Type == EnumKingdom.TITLE_normal ? 1 : 0;
            // Two neighbours agree on what covers their common edge.
            if (!land.Has(x + 1, y + 1))
                continue;
            var next = land.Ground(x + 1, y + 1);
            // Corners 2 and 4 of this tile are the same points as 1 and 8 of the next one. Covers
            // from Bridge upwards are exempt.
            if (tile.Cover < Cover.Bridge && next.Cover < Cover.Bridge)
                Assert.Equal((x, y, Corner(tile, 2), Corner(tile, 4)), (x, y, Corner(next, 1), Corner(next, 8)));
        }
        Assert.InRange((double)free / land.Count, .6, .9);
    }

    [Fact]
    public void Each_picture_of_the_ground_has_a_number_of_its_own() =>
        Assert.Equal(Enumerable.Range(GroundTile.FirstId, 130), GroundTile.All.Select(static tile => tile.Id));

    /// <summary>
    /// Corners is a set of bits; where the bit is missing, grass shows, whatever covers the rest of
    /// the tile.
    /// </summary>
    static Cover Corner(GroundTile tile, int corner) => (tile.Corners & corner) != 0 ? tile.Cover : Cover.Grass;

    static JsonTree Table(string name) => TableText.Read(name, TableFiles.Read(s_tables, name)!);
}
