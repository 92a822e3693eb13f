using System.Globalization;
using ZemPb3;

namespace Crownmere.Server;

/// <summary>
/// The bases and flags of alliances, and the land around them. Whose land a cell is follows from where they stand and when they were set up.
/// </summary>
public sealed class Territories(GameServer server) : ActionGroup(server), IMapCells
{
    const string Base = "UB1", Flag = "UB9";

    Kingdoms Kingdoms => Group<Kingdoms>();

    IEnumerable<MapCellData> IMapCells.In(Kingdom kingdom, MapView area) => kingdom.Buildings.GetKeys()
        .Where(key => Place(key) is var (x, y) && (area.Width > 0 ? area.Wider(2 * Size(kingdom, key)) : area).Has(x, y))
        .Select(key => Show(kingdom, key));

    void IMapCells.Describe(MapCellData cell, ACK_MAP_GRID_DETAIL detail) => detail.MapFlagDetail = new()
    {
        BuildId = cell.Info.BuildId, Hp = 100, MaxHp = 100, Status = cell.Info.GroupbuildStatus, IsActivity = cell.Info.IsActivity,
        Gid = cell.CreateGid, Gname = cell.CreateGName, GSName = cell.CreateGSName, GImg = cell.CreateGImg,
        CreateGid = cell.CreateGid, CreateGName = cell.CreateGName, CreateGSName = cell.CreateGSName,
    };

    /// <summary>Whether an alliance may set up a building on a cell.</summary>
    internal BuildError Check(Kingdom kingdom, string gid, string buildId, int x, int y)
    {
        var (row, k) = (Server.Tables.Row("union_build", buildId), kingdom.Number);
        var around = Kingdoms.In(new(k, x, y, 2 * row.GetInt("size") + 2, 2 * row.GetInt("size") + 2)).ToDictionary(cell => (cell.X, cell.Y), static cell => (MAP_TP)cell.Tp);
        var active = InForce(kingdom, gid);
        return Placement.Check(x, y, row, Kingdoms.Land(k).Type(x, y), (cellX, cellY) => around.GetValueOrDefault((cellX, cellY)),
            (cellX, cellY) => Owner(kingdom, cellX, cellY) is { } owner ? active.Contains(owner) : null);
    }

    /// <summary>Sets up a building that is ready at once.</summary>
    internal void Build(Kingdom kingdom, string gid, string buildId, int x, int y, long time)
    {
        kingdom.Buildings[Key(x, y)] = JsonTree.Create("gid", gid, "buildId", buildId, "time", time);
        Kingdoms.Tell(kingdom.Number, x, y);
    }

    /// <summary>Gives the alliances that were there first their land.</summary>
    internal void Settle(Kingdom kingdom)
    {
        foreach (var (gid, value) in Server.Tables["neighbour_land"])
            if (value is JsonTree land && land.GetInt("k") == kingdom.Number)
            {
                var (x, y) = Put(Base, land.GetInt("x"), land.GetInt("y"));
                for (var i = 0; i < land.GetInt("flags"); i++)
                    Put(Flag, x, y);

                (int X, int Y) Put(string building, int nearX, int nearY)
                {
                    var place = Enumerable.Range(0, 60).SelectMany(ring => MapCells.Ring(nearX, nearY, ring))
                        .First(cell => Check(kingdom, gid, building, cell.X, cell.Y) == BuildError.Normal);
                    kingdom.Buildings[Key(place.X, place.Y)] = JsonTree.Create("gid", gid, "buildId", building, "time", Server.Realm.Born + kingdom.Buildings.Count);
                    return place;
                }
            }
    }

    /// <summary>The building whose land a cell is: of those that reach it, the one that was set up first.</summary>
    string? Owner(Kingdom kingdom, int x, int y) => kingdom.Buildings.GetKeys()
        .Where(key => Place(key) is var (toX, toY) && Math.Abs(toX - x) + Math.Abs(toY - y) <= 2 * Size(kingdom, key))
        .MinBy(key => kingdom.Buildings.GetInt64(key + ".time"));

    /// <summary>The buildings of an alliance that a chain of own land joins to its base. Land that is cut off is of no use.</summary>
    HashSet<string> InForce(Kingdom kingdom, string gid)
    {
        var own = kingdom.Buildings.GetKeys().FindAll(key => kingdom.Buildings.GetString(key + ".gid") == gid);
        var joined = own.FindAll(key => kingdom.Buildings.GetString(key + ".buildId") == Base);
        for (var i = 0; i < joined.Count; i++)
            joined.AddRange(own.FindAll(key => !joined.Contains(key) && AreJoined(joined[i], key)));
        return [.. joined];

        bool AreJoined(string one, string other)
        {
            // In steps along the edges of cells, land is a square around its building.
            var ((x, y), (toX, toY), reach) = (Place(one), Place(other), Size(kingdom, one) + Size(kingdom, other) + 1);
            var (right, left) = (Math.Abs(x - toX + y - toY) / 2, Math.Abs(x - toX - (y - toY)) / 2);
            return right <= reach && left <= reach && (right < reach || left < reach);
        }
    }

    MapCellData Show(Kingdom kingdom, string key)
    {
        var ((x, y), building) = (Place(key), kingdom.Buildings.GetSubJsonTree(key)!);
        var (gid, id) = (building.GetString("gid"), building.GetString("buildId"));
        var alliance = Group<Alliances>().Find(gid)?.State ?? JsonTree.Empty;
        return new()
        {
            K = kingdom.Number, X = x, Y = y, Tp = Server.Tables["union_build"].GetInt(id + ".map_type"),
            CreateGid = gid, CreateGName = alliance.GetString("g_name"), CreateGSName = alliance.GetString("g_s_name"), CreateGImg = alliance.GetString("g_img"),
            Info = new()
            {
                BuildId = id, SetTime = building.GetInt("time"), GroupbuildStatus = (int)FlagState.FLAG_STATE_NORMAL,
                IsActivity = (int)(InForce(kingdom, gid).Contains(key) ? TerritoryStatus.T_ACTIVITY : TerritoryStatus.T_NOT_ACTIVITY),
            },
        };
    }

    int Size(Kingdom kingdom, string key) => Server.Tables["union_build"].GetInt(kingdom.Buildings.GetString(key + ".buildId") + ".size");

    static string Key(int x, int y) => string.Create(CultureInfo.InvariantCulture, $"{x}_{y}");

    static (int X, int Y) Place(string key) => key.Split('_') is var parts
        ? (int.Parse(parts[0], CultureInfo.InvariantCulture), int.Parse(parts[1], CultureInfo.InvariantCulture)) : default;
}
