using ZemPb3;

namespace Crownmere.Server;

/// <summary>Veins of ore, each for the alliance whose base is built over it. They are always there, far apart.</summary>
[Answers("WorldwarAction")]
public sealed class Ores(GameServer server) : ActionGroup(server), IMapCells
{
    /// <summary>There is at most one in a square of so many cells, and not at its edge.</summary>
    const int AreaSize = 40, Margin = 6;

    const int Far = 90;

    const int Layer = -1, Levels = 3;

    IEnumerable<MapCellData> IMapCells.In(Kingdom kingdom, MapView area)
    {
        if (Kingdoms.Plan(kingdom.Number) == LandPlan.MineWar)
            yield break;
        for (var y = Math.Max(0, area.Y - area.Height) / AreaSize; y <= (area.Y + area.Height) / AreaSize; y++)
            for (var x = Math.Max(0, area.X - area.Width) / AreaSize; x <= (area.X + area.Width) / AreaSize; x++)
                if (Find(kingdom, x, y) is { } ore && area.Has(ore.X, ore.Y))
                    yield return ore;
    }

    void IMapCells.Describe(MapCellData cell, ACK_MAP_GRID_DETAIL detail)
    {
        var ore = detail.MapGroupOreDetail = new() { Lv = cell.Lv };
        if (Alliances.Find(Group<Territories>().BaseOver(Kingdoms.Of(cell.K), cell.X, cell.Y)) is not { } alliance)
            return;
        ore.Gid = alliance.Id;
        ore.Gname = alliance.State.GetString("g_name");
        ore.GSName = alliance.State.GetString("g_s_name");
        ore.GKid = alliance.State.GetInt("s_id");
    }

    /// <summary>Leads an officer to a vein that no alliance has yet, and to a place for the base beside it.</summary>
    public JsonTree? findGroupOre(Player player, JsonTree request)
    {
        var ((k, x, y), gid) = (Castles.Place(player), player.State.GetString("group.gid"));
        var (ore, place) = Group<Territories>().PlaceForBase(Kingdoms.Of(k), gid, x, y) ?? default;
        return JsonTree.Create("x", ore.X, "y", ore.Y, "voidX", place.X, "voidY", place.Y);
    }

    /// <summary>The veins of a kingdom, the nearest first.</summary>
    internal List<MapCellData> Around(Kingdom kingdom, int x, int y)
    {
        var ores = ((IMapCells)this).In(kingdom, new(kingdom.Number, x, y, Far, 2 * Far));
        return [.. ores.OrderBy(ore => Math.Abs(ore.X - x) + Math.Abs(ore.Y - y))];
    }

    MapCellData? Find(Kingdom kingdom, int areaX, int areaY)
    {
        const int Room = AreaSize - 2 * Margin;
        var land = Kingdoms.Land(kingdom.Number);
        var dice = land.Dice(Layer, areaX, areaY);
        var (x, y) = (areaX * AreaSize + Margin + (int)(dice % Room), areaY * AreaSize + Margin + (int)(dice / Room % Room));
        y += x + y & 1;
        var level = 1 + (int)(dice / Room / Room % Levels);
        return land.Type(x, y) != EnumKingdom.TITLE_normal ? null
            : new() { K = kingdom.Number, X = x, Y = y, Tp = (int)MAP_TP.GUIDE_RES, Lv = level, Info = new() { Id = "0" } };
    }
}
