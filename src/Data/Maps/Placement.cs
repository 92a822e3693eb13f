namespace Crownmere;

/// <summary>Where alliances may build.</summary>
public static class Placement
{
    /// <param name="x">The chosen cell.</param>
    /// <param name="y">The chosen cell.</param>
    /// <param name="building">The building's row in the table "union_build".</param>
    /// <param name="type">What may be done on the cell, see <see cref="EnumKingdom"/>.</param>
    /// <param name="standing">What stands on a cell.</param>
    /// <param name="isOwn">Whose land a cell is: true for the builders' own in force, false for any other, null for nobody's.</param>
    public static BuildError Check(int x, int y, JsonTree building, int type, Func<int, int, MAP_TP> standing, Func<int, int, bool?> isOwn)
    {
        var (kind, size) = ((MAP_TP)building.GetInt("map_type"), building.GetInt("size"));
        if (type != EnumKingdom.TITLE_normal || standing(x, y) != MAP_TP.NULL)
            return BuildError.NotEmpty;
        if (kind == MAP_TP.RES)
            return isOwn(x, y) == true ? BuildError.Normal : BuildError.NeedTerritory;
        if (isOwn(x, y) is not null)
            return BuildError.InOtherTerritory;
        var covered = MapCells.Footprint(x, y, size).ToList();
        if (covered.Any(cell => standing(cell.X, cell.Y) is MAP_TP.GUILD_BASE or MAP_TP.GUILD_FLAG or MAP_TP.WONDER))
            return BuildError.HasOtherBuild;
        // The outermost corners of the next ring touch the building's land at a point only.
        var around = MapCells.Ring(x, y, size + 1).Where(cell => cell.X != x && cell.Y != y);
        return kind == MAP_TP.GUILD_BASE || covered.Concat(around).Any(cell => isOwn(cell.X, cell.Y) == true)
            ? BuildError.Normal
            : BuildError.NeedConnection;
    }
}
