using ZemPb3;

namespace Crownmere.Server;

/// <summary>
/// The bases and flags of alliances, and the land around them. Whose land a cell is follows from where they stand and which was there
/// first.
/// </summary>
[Answers("WorldwarAction")]
public sealed class Territories(GameServer server) : ActionGroup(server), IMapCells
{
    const string View = "groupBuildView", InArea = "is_on_own_land";

    /// <summary>The first alliances set up their flags so far from the base, each on another side.</summary>
    const int FlagSteps = 8;

    static readonly (int Right, int Down)[] s_ways = [(1, 1), (-1, 1), (1, -1), (-1, -1)];

    IEnumerable<MapCellData> IMapCells.In(Kingdom kingdom, MapView area)
    {
        return kingdom.Buildings.GetKeys().Where(IsSeen).Select(key => Show(kingdom, key));

        bool IsSeen(string key)
        {
            var (x, y) = Place(key);
            return area.Reaches(x, y, Size(kingdom, key));
        }
    }

    void IMapCells.Describe(MapCellData cell, ACK_MAP_GRID_DETAIL detail) => Group<SiteActions>().Describe(cell, detail);

    string IMapCells.Describe(Player player, MapCellData cell, ACK_MAP_GRID_DETAIL detail) =>
        detail.MapResDetail is { } mine ? Group<MineActions>().Describe(player, cell, mine)?.Id ?? "" : cell.MarchId;

    ITarget IMapCells.Target(MapCellData cell) => Group<SiteActions>();

    /// <summary>By this the client reckons how fast armies are, and offers the cheaper move within the land.</summary>
    public override void Greet(Player player, JsonTree info)
    {
        var view = checkCityInUnionArea(player, info)!;
        player.Notes[InArea] = view["inArea"];
        info[View] = view;
    }

    /// <summary>
    /// The client itself only asks when the city has moved. The land around it can change hands too, and its lord can change his allies.
    /// </summary>
    public override void Adjust(Player player)
    {
        if (player.Gate is null || checkCityInUnionArea(player, JsonTree.Empty) is not { } view
            || view.GetInt("inArea") == player.Notes.GetInt(InArea))
            return;
        player.Notes[InArea] = view["inArea"];
        player.Tell(View, view);
    }

    /// <summary>Whether the player's city stands on land of his alliance.</summary>
    public JsonTree? checkCityInUnionArea(Player player, JsonTree request)
    {
        var (k, x, y) = Castles.Place(player);
        return JsonTree.Create("inArea", IsLandOf(player, k, x, y) ? 1 : 0);
    }

    /// <summary>Whether an alliance may set up a building on a cell.</summary>
    internal BuildError Check(Kingdom kingdom, string gid, string buildId, int x, int y)
    {
        var (row, k) = (Server.Tables.Row("union_build", buildId), kingdom.Number);
        var reach = 2 * row.GetInt("size") + 2;
        var around = Kingdoms.In(new(k, x, y, reach, reach)).ToDictionary(static cell => (cell.X, cell.Y), static cell => (MAP_TP)cell.Tp);
        var active = InForce(kingdom, gid);
        return Placement.Check(x, y, row, Kingdoms.Land(k).Type(x, y), (cellX, cellY) => around.GetValueOrDefault((cellX, cellY)),
            (cellX, cellY) => Owner(kingdom, cellX, cellY) is { } owner ? active.Contains(owner) : null);
    }

    /// <summary>Whether the land of an alliance, in force, reaches that of a wonder.</summary>
    internal bool Reaches(Kingdom kingdom, string gid, (int X, int Y) place, int size) =>
        InForce(kingdom, gid).Any(key => Away(key, place.X, place.Y) <= 2 * (Size(kingdom, key) + size) + 2);

    internal static IEnumerable<(int X, int Y)> Places(Kingdom kingdom) => kingdom.Buildings.GetKeys().Select(Place);

    /// <summary>Whether a cell is land of a player's alliance, in force.</summary>
    internal bool IsLandOf(Player player, int k, int x, int y) => Alliances.Of(player) is { } alliance
        && Owner(Kingdoms.Of(k), x, y) is { } owner && InForce(Kingdoms.Of(k), alliance.Id).Contains(owner);

    /// <summary>The nearest vein of ore that an alliance can build its base over, and where.</summary>
    internal ((int X, int Y) Ore, (int X, int Y) Base)? PlaceForBase(Kingdom kingdom, string gid, int x, int y)
    {
        foreach (var ore in Group<Ores>().Around(kingdom, x, y))
            if (FindPlace(kingdom, gid, AllianceRules.Base, ore.X, ore.Y,
                Server.Tables["union_build"].GetInt(AllianceRules.Base + ".size")) is { } place)
                return ((ore.X, ore.Y), place);
        return null;
    }

    /// <summary>Gives the alliances that were there first their land.</summary>
    internal void Settle(Kingdom kingdom)
    {
        foreach (var (gid, land) in Server.Tables["neighbour_land"].Rows)
            if (land.GetInt("k") == kingdom.Number)
            {
                if (PlaceForBase(kingdom, gid, land.GetInt("x"), land.GetInt("y"))?.Base is not var (x, y))
                    continue;
                Put(AllianceRules.Base, (x, y));
                foreach (var (right, down) in s_ways.Take(land.GetInt("flags")))
                    if (FindPlace(kingdom, gid, AllianceRules.Flag, x + right * FlagSteps, y + down * FlagSteps, FlagSteps) is { } place)
                        Put(AllianceRules.Flag, place);

                void Put(string building, (int X, int Y) place) => kingdom.Buildings[Key(place.X, place.Y)] =
                    JsonTree.Create("gid", gid, "buildId", building, "time", Server.Realm.Born + kingdom.Buildings.Count);
            }
    }

    /// <summary>Where an alliance can add land to its own.</summary>
    internal (int X, int Y)? PlaceForFlag(Kingdom kingdom, string gid)
    {
        foreach (var (x, y) in Owned(kingdom, gid).Select(Place))
            foreach (var (right, down) in s_ways)
                if (FindPlace(kingdom, gid, AllianceRules.Flag, x + right * FlagSteps, y + down * FlagSteps, 2) is { } place)
                    return place;
        return null;
    }

    /// <summary>The nearest cell on which an alliance may set up a building.</summary>
    (int X, int Y)? FindPlace(Kingdom kingdom, string gid, string building, int x, int y, int reach)
    {
        foreach (var cell in MapCells.Footprint(x, y, reach))
            if (Check(kingdom, gid, building, cell.X, cell.Y) == BuildError.Normal)
                return cell;
        return null;
    }

    /// <summary>The building whose land a cell is: of those that reach it, the one that was set up first.</summary>
    string? Owner(Kingdom kingdom, int x, int y) => kingdom.Buildings.GetKeys()
        .Where(key => Away(key, x, y) <= 2 * Size(kingdom, key))
        .MinBy(key => kingdom.Buildings.GetInt64(key + ".time"));

    /// <summary>The buildings of an alliance that a chain of own land joins to its base. Land that is cut off is of no use.</summary>
    HashSet<string> InForce(Kingdom kingdom, string gid)
    {
        var own = Owned(kingdom, gid).FindAll(key => kingdom.Buildings.GetInt(key + ".state") != (int)FlagState.FLAG_STATE_BUILDING);
        var joined = own.FindAll(key => kingdom.Buildings.GetString(key + ".buildId") == AllianceRules.Base);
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

    /// <summary>Marks out a building. It gives no land before it is finished.</summary>
    internal Site Put(Kingdom kingdom, string gid, string buildId, int x, int y)
    {
        kingdom.Buildings[Key(x, y)] = JsonTree.Create("gid", gid, "buildId", buildId, "time", Now, "first", 0, "hp", 0.0, "since", Now,
            "state", (int)FlagState.FLAG_STATE_BUILDING);
        Kingdoms.TellAround(kingdom.Number, x, y);
        return At(kingdom, x, y)!;
    }

    internal void Remove(Kingdom kingdom, Site site, int x, int y)
    {
        Group<StockActions>().BookYields(site.Builder);
        kingdom.Buildings.Remove(Key(x, y));
        Kingdoms.TellAround(kingdom.Number, x, y);
        TellAll(kingdom, site.Builder);
    }

    /// <summary>The building on a cell. It can be changed when the kingdom was taken.</summary>
    internal Site? At(Kingdom kingdom, int x, int y)
    {
        if (kingdom.Buildings.GetSubJsonTree(Key(x, y)) is not { } building)
            return null;
        var row = Server.Tables.Row("union_build", building.GetString("buildId"));
        var hp = row.GetInt(Kingdoms.Plan(kingdom.Number) == LandPlan.Ancient ? "ancient_hp" : "build_hp");
        return new(building, row, hp, Now);
    }

    /// <summary>
    /// Shows all buildings of an alliance anew: land that was cut off may be joined to the base now, or the other way round.
    /// </summary>
    internal void TellAll(Kingdom kingdom, string gid)
    {
        foreach (var (x, y) in Owned(kingdom, gid).Select(Place))
            Kingdoms.Tell(kingdom.Number, x, y);
    }

    /// <summary>What an alliance has set up.</summary>
    internal List<MapCellData> Of(Kingdom kingdom, string gid) => Owned(kingdom, gid).ConvertAll(key => Show(kingdom, key));

    /// <summary>The alliance whose base covers a cell; "" for none.</summary>
    internal string BaseOver(Kingdom kingdom, int x, int y) => Owner(kingdom, x, y) is { } key
        && kingdom.Buildings.GetString(key + ".buildId") == AllianceRules.Base ? kingdom.Buildings.GetString(key + ".gid") : "";

    /// <summary>The veins of ore below the finished base of an alliance.</summary>
    internal List<MapCellData> OresOf(Kingdom kingdom, string gid) =>
        [.. Of(kingdom, gid).Where(static cell => cell.Info.BuildId == AllianceRules.Base
            && cell.Info.IsActivity == (int)TerritoryStatus.T_ACTIVITY)
            .SelectMany(cell => Group<Ores>().Around(kingdom, cell.X, cell.Y)
            .Where(ore => Math.Abs(ore.X - cell.X) + Math.Abs(ore.Y - cell.Y) <= 2 * Size(kingdom, Key(cell.X, cell.Y))))];

    MapCellData Show(Kingdom kingdom, string key)
    {
        var ((x, y), building) = (Place(key), kingdom.Buildings.GetSubJsonTree(key)!);
        var (gid, id) = (building.GetString("gid"), building.GetString("buildId"));
        var alliance = Alliances.Find(gid)?.State ?? JsonTree.Empty;
        var row = Server.Tables["union_build"].GetSubJsonTree(id)!;
        var (state, home) = (At(kingdom, x, y)!.State, alliance.GetInt("s_id"));
        return new()
        {
            K = kingdom.Number, X = x, Y = y, Tp = row.GetInt("map_type"), Lv = row.GetInt("p_type") > 0 ? 1 : 0,
            CreateGid = gid, CreateGName = alliance.GetString("g_name"), CreateGSName = alliance.GetString("g_s_name"),
            CreateGImg = alliance.GetString("g_img"), GCountryCode = alliance.GetString("country_code"),
            Info = new()
            {
                BuildId = id, Id = row.GetInt("p_type") is > 0 and var yields ? $"{yields}" : "",
                SetTime = building.GetInt("time"), GroupbuildStatus = (int)state,
                MemberNum = state == FlagState.FLAG_STATE_BUILDING ? Group<Garrisons>().Guards(kingdom.Number, (x, y)).Count : 0,
                GKid = home, ColorId = Group<RealmSeasons>().ColorIn(kingdom.Number, home),
                IsActivity = (int)(InForce(kingdom, gid).Contains(key) ? TerritoryStatus.T_ACTIVITY : TerritoryStatus.T_NOT_ACTIVITY),
            },
        };
    }

    static List<string> Owned(Kingdom kingdom, string gid) =>
        kingdom.Buildings.GetKeys().FindAll(key => kingdom.Buildings.GetString(key + ".gid") == gid);

    int Size(Kingdom kingdom, string key) => Server.Tables["union_build"].GetInt(kingdom.Buildings.GetString(key + ".buildId") + ".size");

    static string Key(int x, int y) => $"{x}_{y}";

    static (int X, int Y) Place(string key)
    {
        var parts = key.Split('_');
        return (int.Parse(parts[0]), int.Parse(parts[1]));
    }

    /// <summary>How far a building is from a cell. A step along the edge of a cell counts two.</summary>
    static int Away(string key, int x, int y)
    {
        var (toX, toY) = Place(key);
        return Math.Abs(toX - x) + Math.Abs(toY - y);
    }
}
