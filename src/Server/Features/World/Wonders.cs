/*
 * Joins the fixed rows of a kingdom's places table with what the kingdom itself keeps in Wonders:
 * the holder under "<id>.gid" and an early opening under "<id>.open". From both it builds map
 * cells, lists and opening times. Whether a wonder is open is worked out from the clock at each
 * question, so the agenda entries that PlanOpening makes only tell the onlookers. Way treats the
 * check points as bridges and searches the islands for a path across the passable ones.
 */
using ZemPb3;

namespace Crownmere.Server;

/// <summary>The wonders, temples and check points of the kingdoms, and who holds them.</summary>
[Answers("WorldwarAction")]
public sealed class Wonders(GameServer server) : ActionGroup(server), IMapCells
{
    /// <summary>
    /// A day is counted in seconds. A bridge whose higher island number is at most 6 can be crossed
    /// even while closed: one between 2 and 6 always, one between 6 and 7 only once open.
    /// </summary>
    const int Day = 24 * 60 * 60, LastOuterIsland = 6;

    Kingdoms Kingdoms => Group<Kingdoms>();

    /// <summary>The great smeltery of the mines isn't one of them.</summary>
    IEnumerable<MapCellData> IMapCells.In(Kingdom kingdom, MapView area) => Rows(kingdom.Number)
        .Where(wonder => Kingdoms.Plan(kingdom.Number) != LandPlan.MineWar && area.Reaches(wonder.Row.GetInt("pos.x"), wonder.Row.GetInt("pos.y"), wonder.Row.GetInt("size")))
        .Select(wonder => Show(kingdom, wonder.Id, wonder.Row));

    /// <summary>
    /// All of this comes from the cell as Show filled it, so a new detail must be put into the cell
    /// there first.
    /// </summary>
    void IMapCells.Describe(MapCellData cell, ACK_MAP_GRID_DETAIL detail) => detail.MapWonderDetail = new()
    {
        Id = cell.Info.Id, Gid = cell.Gid, GSName = cell.GN, GFName = cell.CreateGName, GImg = cell.Info.GImg, Kid = cell.K,
        State = cell.Info.State, IsActivity = cell.Info.IsActivity, NextOpenTime = cell.Info.NextOpenTime,
    };

    public JsonTree? wonderListView(Player player, JsonTree request) => List(request.Number("k"));

    [Command(": opens all check points")]
    public string gates(string arguments)
    {
        // Take is used because the kingdom is changed below; the methods that only read use Of.
        var kingdom = Kingdoms.Take(EntryActions.Kingdom);
        foreach (var (id, row) in Rows(kingdom.Number).Where(static wonder => IsCheckPoint(wonder.Row)))
        {
            // IsOpen accepts this mark before the opening day has come, and Way then crosses the
            // bridge too.
            kingdom.Wonders.SetInt(id + ".open", 1);
            Kingdoms.Tell(kingdom.Number, row.GetInt("pos.x"), row.GetInt("pos.y"), toAll: true);
        }
        return "";
    }

    /// <summary>The wonders of a kingdom as the player's game lists them: who holds each, and which check points are open.</summary>
    internal JsonTree List(int k)
    {
        var kingdom = Kingdoms.Of(k);
        return JsonTree.Create("list", Rows(k).Select(wonder => JsonTree.Create("wonderId", wonder.Id,
            "gid", kingdom.Wonders.GetString(wonder.Id + ".gid"), "status", IsOpen(kingdom, wonder.Id, wonder.Row) ? 1 : 0)).ToList());
    }

    /// <summary>When each of the wonders opens, or has opened.</summary>
    internal JsonTree OpeningTimes(int k)
    {
        var times = new JsonTree();
        // Check points are left out here; List tells their state instead.
        foreach (var (id, row) in Rows(k))
            if (row.GetEnum<WonderType>("type") is WonderType.Big or WonderType.Small)
                times[id] = OpeningOf(k, row);
        return times;
    }

    /// <summary>Lets all who look at a kingdom see its bridges open when their day comes, and the islands behind them.</summary>
    internal void PlanOpening(Kingdom kingdom)
    {
        // Wonders that share a day need one entry only, since Open looks up all rows of that day
        // again. Days already past are skipped, as IsOpen counts those wonders as open anyway.
        foreach (var day in Rows(kingdom.Number).Select(static wonder => wonder.Row.GetInt("open_day")).Distinct())
            if (Kingdoms.StartOf(kingdom.Number) + day * Day is var opening && opening > Now)
                Server.Agenda.Add(opening, Open, JsonTree.Create("k", kingdom.Number, "day", day));
    }

    /// <summary>
    /// Stores nothing: by the time it runs, IsOpen already answers differently, and the cells only
    /// have to be told anew.
    /// </summary>
    internal void Open(JsonTree about)
    {
        foreach (var (_, row) in Rows(about.GetInt("k")).Where(wonder => wonder.Row.GetInt("open_day") == about.GetInt("day")))
            Kingdoms.Tell(about.GetInt("k"), row.GetInt("pos.x"), row.GetInt("pos.y"), toAll: true);
    }

    /// <summary>The way from one cell to another over the islands and bridges between them; none when a bridge is closed.</summary>
    internal List<(int X, int Y)>? Way(int k, (int X, int Y) from, (int X, int Y) to)
    {
        var (land, kingdom) = (Kingdoms.Land(k), Kingdoms.Of(k));
        // The two "belong" numbers of a check point are the islands it joins, and its own cell is
        // the point where a march crosses.
        var bridges = Rows(k).Where(wonder => IsCheckPoint(wonder.Row) && IsPassable(kingdom, wonder.Id, wonder.Row))
            .Select(static wonder => (Ends: (int[])[wonder.Row.GetInt("belong.0"), wonder.Row.GetInt("belong.1")], Place: (wonder.Row.GetInt("pos.x"), wonder.Row.GetInt("pos.y"))))
            .ToList();
        // For each island reached, "ways" holds the cells passed so far, beginning with the start.
        // If both cells lie on one island, the goal is known at once, the search is skipped and
        // the way is just start and end.
        var (goal, ways) = (land.Island(to.X, to.Y), new Dictionary<int, List<(int X, int Y)>> { [land.Island(from.X, from.Y)] = [from] });
        var next = new Queue<int>(ways.Keys);
        // Islands are searched in the order they were reached, so the way found crosses the fewest
        // bridges, though it may not be the shortest in cells. The sum of both ends less this
        // island gives the far one: from 2 over a bridge of 2 and 5, 7 - 2 = 5. TryAdd refuses
        // islands already reached, which keeps the search from running in circles.
        while (!ways.ContainsKey(goal) && next.TryDequeue(out var island))
            foreach (var (ends, place) in bridges.Where(bridge => bridge.Ends.Contains(island)))
                if (ends.Sum() - island is var other && ways.TryAdd(other, [.. ways[island], place]))
                    next.Enqueue(other);
        return ways.TryGetValue(goal, out var way) ? [.. way, to] : null;
    }

    /// <summary>
    /// Entries of the table that aren't trees themselves are passed over, so the cast can't fail.
    /// </summary>
    IEnumerable<(string Id, JsonTree Row)> Rows(int k) => Server.Tables[Kingdoms.Plan(k).Places]
        .Where(static row => row.Value is JsonTree).Select(static row => (row.Key, (JsonTree)row.Value!));

    static bool IsCheckPoint(JsonTree row) => row.GetInt("type") == (int)WonderType.CheckPoint;

    /// <summary>The way inwards opens as the kingdom grows older.</summary>
    bool IsOpen(Kingdom kingdom, string id, JsonTree row) =>
        kingdom.Wonders.GetInt(id + ".open") == 1 || Now >= OpeningOf(kingdom.Number, row);

    /// <summary>
    /// An open_day of 3 means 259200 seconds after the kingdom's start; with 0 a wonder is open
    /// from the start on.
    /// </summary>
    long OpeningOf(int k, JsonTree row) => Kingdoms.StartOf(k) + row.GetInt64("open_day") * Day;

    /// <summary>The outer islands are never closed to each other.</summary>
    bool IsPassable(Kingdom kingdom, string id, JsonTree row) =>
        IsOpen(kingdom, id, row) || Math.Max(row.GetInt("belong.0"), row.GetInt("belong.1")) <= LastOuterIsland;

    MapCellData Show(Kingdom kingdom, string id, JsonTree row)
    {
        var holder = kingdom.Wonders.GetString(id + ".gid");
        var cell = new MapCellData
        {
            K = kingdom.Number, X = row.GetInt("pos.x"), Y = row.GetInt("pos.y"), Tp = (int)MAP_TP.WONDER,
            Info = new()
            {
                Id = id, State = IsOpen(kingdom, id, row) ? 1 : 0, SetTime = (int)Server.Realm.Born,
                IsActivity = (int)(holder == "" ? TerritoryStatus.T_NOT_ACTIVITY : TerritoryStatus.T_ACTIVITY),
            },
        };
        // Only wonders other than check points announce their opening, and only while it lies
        // ahead.
        if (!IsCheckPoint(row) && OpeningOf(kingdom.Number, row) is var opening && opening > Now)
            cell.Info.NextOpenTime = (int)opening;
        // If no alliance is found for the holder, the cell keeps its names unset, though
        // IsActivity above went by the stored holder alone.
        if (Group<Alliances>().Find(holder)?.State is { } alliance)
        {
            (cell.Gid, cell.GN) = (holder, alliance.GetString("g_s_name"));
            (cell.CreateGName, cell.Info.GImg) = (alliance.GetString("g_name"), alliance.GetString("g_img"));
        }
        return cell;
    }
}
