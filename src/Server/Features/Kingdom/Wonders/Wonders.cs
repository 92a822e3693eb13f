using ZemPb3;

namespace Crownmere.Server;

/// <summary>The wonders, temples and check points of the kingdoms on their maps, and the ways over the bridges.</summary>
[Answers("WorldwarAction")]
public sealed partial class Wonders(GameServer server) : ActionGroup(server), IMapCells
{
    const int LastOuterIsland = 6;

    IEnumerable<MapCellData> IMapCells.In(Kingdom kingdom, MapView area) => Of(kingdom)
        .Where(wonder => area.Reaches(wonder.Place.X, wonder.Place.Y, wonder.Row.GetInt("size"))).Select(Show);

    void IMapCells.Describe(MapCellData cell, ACK_MAP_GRID_DETAIL detail)
    {
        var wonder = Find(cell.K, cell.Info.Id)!;
        // A king rules until the next contest, also when his alliance has ended.
        var lord = HolderOf(wonder) ?? (wonder.Id == WonderRules.Throne && !wonder.IsContested ? Courts.KingOf(cell.K) : null);
        detail.MapWonderDetail = new()
        {
            Id = cell.Info.Id, Type = (int)wonder.Type, Gid = cell.Gid, GSName = cell.GN, GFName = cell.CreateGName, GImg = cell.Info.GImg,
            Kid = cell.K, GKid = cell.Info.GKid, Name = lord?.Name ?? "", Uid = lord?.Key ?? "", State = cell.Info.State,
            IsActivity = cell.Info.IsActivity, NextOpenTime = wonder.IsContested ? 0 : (int)wonder.Start, PkEndTime = cell.Info.PkEndTime,
            ShowReward = wonder.IsNew ? 1 : 0, SemiOpenET = (int)HalfOpenUntil(wonder),
        };
        Group<RealmSeasons>().Describe(wonder, detail);
    }

    ITarget IMapCells.Target(MapCellData cell) => Group<WonderWar>();

    public JsonTree? wonderListView(Player player, JsonTree request)
    {
        var (list, k) = (List(request.Number("k")), request.Number("k"));
        if (k != Castles.Place(player).K)
            return list;
        var vote = Group<WonderVotes>().Describe(player);
        (list["vote_end_time"], list["vote_list"]) = (vote["end_time"], vote["vote_list"]);
        return list;
    }

    [Command(": opens all check points")]
    public void gates(string arguments)
    {
        foreach (var wonder in Kingdoms.Played.Select(Kingdoms.Of).SelectMany(Of).Where(static wonder => wonder.IsCheckPoint).ToList())
        {
            Take(wonder.K, wonder.Id).Notes.SetInt("open", 1);
            Tell(wonder);
        }
    }

    /// <summary>The wonders of a kingdom as the player's game lists them: who holds each, and which check points are open.</summary>
    internal JsonTree List(int k) =>
        JsonTree.Create("list", Of(Kingdoms.Of(k)).Select(static wonder => JsonTree.Create("wonderId", wonder.Id,
            "gid", wonder.Notes.GetString("gid"), "status", wonder.IsContested ? 1 : 0)).ToList());

    /// <summary>When lords fight for each of the wonders next, or since when they do. Bridges have no such times.</summary>
    internal JsonTree OpeningTimes(int k)
    {
        var times = new JsonTree();
        foreach (var wonder in Of(Kingdoms.Of(k)).Where(static wonder => !wonder.IsCheckPoint))
            times[wonder.Id] = wonder.Start;
        return times;
    }

    /// <summary>The way from a lord's city to a cell over islands and bridges; none when a bridge is closed to him.</summary>
    internal List<(int X, int Y)>? Way(Player lord, (int X, int Y) to)
    {
        var (k, x, y) = Castles.Place(lord);
        var land = Kingdoms.Land(k);
        var bridges = Of(Kingdoms.Of(k)).Where(wonder => wonder.IsCheckPoint && IsPassable(wonder) && !IsClosedTo(lord, wonder))
            .Select(static wonder => (Ends: (int[])[wonder.Row.GetInt("belong.0"), wonder.Row.GetInt("belong.1")], wonder.Place)).ToList();
        var goal = land.Island(to.X, to.Y);
        var ways = new Dictionary<int, List<(int X, int Y)>> { [land.Island(x, y)] = [(x, y)] };
        var next = new Queue<int>(ways.Keys);
        while (!ways.ContainsKey(goal) && next.TryDequeue(out var island))
            foreach (var (ends, place) in bridges.Where(bridge => bridge.Ends.Contains(island)))
            {
                var other = ends.Sum() - island;
                if (ways.TryAdd(other, [.. ways[island], place]))
                    next.Enqueue(other);
            }
        return ways.TryGetValue(goal, out var way) ? [.. way, to] : null;
    }

    /// <summary>In the first days of a season, only those who begin beside a bridge may take and cross it.</summary>
    internal bool IsClosedTo(Player lord, Wonder bridge)
    {
        if (Now > HalfOpenUntil(bridge))
            return false;
        var areas = Group<Realms>().Areas();
        return areas.GetKeys().Find(k => areas.GetInt(k) == bridge.Row.GetInt("belong_birth_area")) is { } owner
            && owner != $"{MoveActions.HomeOf(lord)}";
    }

    /// <summary>Until when a bridge is for the lords of one kingdom; 0 for what is open to all from the beginning.</summary>
    internal long HalfOpenUntil(Wonder wonder) =>
        wonder.Row.GetInt("belong_birth_area") > 0 ? Group<Realms>().EndOf(wonder.K) - wonder.Row.GetInt64("semi_open") : 0;

    /// <summary>All wonders of a kingdom, to look at. The great smeltery of the mines isn't one of them.</summary>
    internal IEnumerable<Wonder> Of(Kingdom kingdom)
    {
        var plan = Kingdoms.Plan(kingdom.Number);
        return plan == LandPlan.MineWar ? [] : Server.Tables[plan.Places].Where(static row => row.Value is JsonTree)
            .Select(row => Make(kingdom, row.Key, (JsonTree)row.Value!));
    }

    /// <summary>A wonder to look at.</summary>
    internal Wonder? Find(int k, string id) =>
        Server.Tables[Kingdoms.Plan(k).Places].GetSubJsonTree(id) is { } row ? Make(Kingdoms.Of(k), id, row) : null;

    /// <summary>The wonder on a cell, to look at.</summary>
    internal Wonder? At(int k, (int X, int Y) place) => Of(Kingdoms.Of(k)).FirstOrDefault(wonder => wonder.Place == place);

    /// <summary>A wonder to change. Refuses one that there isn't.</summary>
    internal Wonder Take(int k, string id)
    {
        var (kingdom, row) = (Kingdoms.Take(k), Server.Tables.Row(Kingdoms.Plan(k).Places, id));
        if (!kingdom.Wonders.ContainsKey(id))
            kingdom.Wonders[id] = new JsonTree();
        return Make(kingdom, id, row);
    }

    /// <summary>The alliance that holds a wonder, if it still exists.</summary>
    internal Alliance? AllianceOf(Wonder wonder) => Alliances.Find(wonder.Notes.GetString("gid"));

    /// <summary>The lord who has won it for them.</summary>
    internal Player? HolderOf(Wonder wonder) => AllianceOf(wonder) is null ? null : Server.Players.Find(wonder.Notes.GetString("uid"));

    /// <summary>Shows a wonder anew to all who look at its kingdom, and to those who hold it.</summary>
    internal void Tell(Wonder wonder)
    {
        Kingdoms.Tell(wonder.K, wonder.Place.X, wonder.Place.Y, toAll: true);
        Show(AllianceOf(wonder));
    }

    /// <summary>Lords fight for the places of the empire as long as its war lasts.</summary>
    Wonder Make(Kingdom kingdom, string id, JsonTree row)
    {
        var state = kingdom.Wonders.GetTree(id);
        var war = Kingdoms.Plan(kingdom.Number) == LandPlan.Empire ? Group<EmpireWar>().Round : null;
        var start = war?.Start ?? Kingdoms.StartOf(kingdom.Number) + row.GetInt64("open_day") * Span.Day;
        return new(state, id, row, kingdom.Number, start, Now, war?.End ?? 0);
    }

    /// <summary>The outer islands are never closed to each other.</summary>
    static bool IsPassable(Wonder wonder) =>
        wonder.IsContested || Math.Max(wonder.Row.GetInt("belong.0"), wonder.Row.GetInt("belong.1")) <= LastOuterIsland;

    MapCellData Show(Wonder wonder)
    {
        var (alliance, isHeld) = (AllianceOf(wonder), AllianceOf(wonder) is not null);
        var cell = new MapCellData
        {
            K = wonder.K, X = wonder.Place.X, Y = wonder.Place.Y, Tp = (int)MAP_TP.WONDER,
            Info = new()
            {
                Id = wonder.Id, Type = $"{(int)wonder.Type}", State = wonder.IsContested ? 1 : 0, SetTime = (int)Server.Realm.Born,
                IsActivity = (int)(isHeld ? TerritoryStatus.T_ACTIVITY : TerritoryStatus.T_NOT_ACTIVITY),
            },
        };
        if (!wonder.IsCheckPoint && !wonder.IsContested)
            cell.Info.NextOpenTime = (int)wonder.Start;
        if (wonder.IsContested)
            cell.Info.PkEndTime = (int)wonder.End;
        if (alliance?.State is { } card)
        {
            (cell.Gid, cell.GN) = (alliance.Id, card.GetString("g_s_name"));
            (cell.Uid, cell.UN) = HolderOf(wonder) is { } holder ? (holder.Key, holder.Name) : ("", "");
            var home = card.GetInt("s_id");
            cell.CreateGName = card.GetString("g_name");
            cell.Info.GImg = card.GetString("g_img");
            cell.Info.GKid = home;
            cell.Info.ColorId = Group<RealmSeasons>().ColorIn(wonder.K, home);
            // Where kingdoms fight each other, it matters from which one its holders come.
            cell.AncientPrePosKid = Kingdoms.Plan(wonder.K) == LandPlan.Ancient ? $"{home}" : "";
            cell.Info.CrossKid = Group<CrossWarActions>().IsAtWar(wonder.K) ? $"{home}" : "";
        }
        return cell;
    }
}
