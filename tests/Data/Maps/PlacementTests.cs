/*
 * Checks which building Placement.Check allows on a strip of land that is the builders' own up to
 * x = 51, free from 52 to 89 and foreign from 90. The land and the standing buildings come from
 * small local functions. Where several reasons apply, the expected error also fixes which one
 * wins: at (70, 51) the mountain counts before the missing connection.
 */
namespace Crownmere.Tests.Data;

public sealed class PlacementTests
{
    const int Flag = (int)MAP_TP.GUILD_FLAG, Base = (int)MAP_TP.GUILD_BASE, Mine = (int)MAP_TP.RES, Castle = (int)MAP_TP.CITY;

    /// <summary>The builders' land ends at x = 51. Somebody else's begins at x = 90.</summary>
    [Theory]
    [InlineData(Flag, 54, 50, BuildError.Normal)]
    [InlineData(Flag, 56, 50, BuildError.NeedConnection)]
    [InlineData(Flag, 48, 50, BuildError.InOtherTerritory)]
    [InlineData(Flag, 92, 50, BuildError.InOtherTerritory)]
    [InlineData(Flag, 52, 60, BuildError.HasOtherBuild)]
    [InlineData(Flag, 54, 54, BuildError.NotEmpty)]
    [InlineData(Flag, 70, 51, BuildError.NotEmpty)]
    [InlineData(Base, 70, 50, BuildError.Normal)]
    [InlineData(Mine, 48, 50, BuildError.Normal)]
    [InlineData(Mine, 54, 50, BuildError.NeedTerritory)]
    [InlineData(Mine, 92, 50, BuildError.NeedTerritory)]
    public void An_alliance_builds_on_free_land_next_to_its_own(int building, int x, int y, BuildError expected)
    {
        var row = JsonTree.Create("map_type", building, "size", building == Mine ? 0 : 1);
        // Only the row with y = 51 is mountain, so y chooses the ground.
        var land = y == 51 ? EnumKingdom.TITLE_MOUNTAIN : EnumKingdom.TITLE_normal;
        Assert.Equal(expected, Placement.Check(x, y, row, land, Standing, IsOwn));

        static MAP_TP Standing(int x, int y) => (x, y) switch { (54, 54) => (MAP_TP)Castle, (54, 60) => (MAP_TP)Base, _ => MAP_TP.NULL };
        // Null means that nobody owns the place: a flag may stand there near own land, a base even
        // at x = 70, but a mine may not.
        static bool? IsOwn(int x, int y) => x <= 51 ? true : x >= 90 ? false : null;
    }
}
