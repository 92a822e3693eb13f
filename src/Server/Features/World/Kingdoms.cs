using Google.Protobuf;
using ZemPb3;

namespace Crownmere.Server;

/// <summary>The kingdoms, and what players see of them when they look at the map.</summary>
public sealed class Kingdoms(GameServer server) : ActionGroup(server)
{
    /// <summary>How far a player is told of the map around the place he looks at. His game asks again every twenty cells.</summary>
    const int NearX = 32, NearY = 64;

    const int EarthKingdoms = 78;

    /// <summary>So long nobody moves into a young kingdom.</summary>
    const int GuardedDays = 30;

    /// <summary>Whom a kingdom takes in, its "kid_type".</summary>
    const int Guarded = 1, OpenToAll = 3;

    static readonly JsonFormatter s_formatter = new(JsonFormatter.Settings.Default);

    readonly Records<Kingdom> m_records = new(server, "kingdom");
    readonly Dictionary<LandPlan, WorldLand> m_lands = [];

    /// <summary>What each player looks at: his own kingdom or one that he visits.</summary>
    readonly Dictionary<string, MapView> m_views = [];

    /// <summary>When that land renews itself next.</summary>
    readonly Dictionary<string, long> m_renewals = [];

    public override void Prepare(Player player) => player.State.SetInt("actAuthority.earth", 1);

    /// <summary>
    /// Whoever looks at land that has renewed itself is shown it anew. Of what the world catches up on nobody sees anything.
    /// </summary>
    public override void Settle(Player player)
    {
        if (player.Gate is not null && m_renewals.TryGetValue(player.Id, out var renewal) && renewal <= Now && Server.Clock.Present <= Now)
            Show(player, See(player, m_views[player.Id]));
    }

    /// <summary>By his war zone a player's game knows which emperor is his.</summary>
    public override void Greet(Player player, JsonTree info) =>
        info["cross_zone"] = Server.Tables["kingdom"].GetInt($"{MoveActions.HomeOf(player)}.cross_zone");

    public void REQ_MAP_GRID_LIST_NEW(Player player, JsonTree message)
    {
        Show(player, Look(player, message), message.Number("cqid"));
        TellOfMarches(player);
    }

    public void REQ_MAP_GRID_LIST(Player player, JsonTree message)
    {
        player.Push(ZemMsgNo.ACK_MAP_GRID_LIST,
            JsonTree.Create("mapCellData", Look(player, message).ConvertAll(ToTree), "cqid", message.Number("cqid")));
        TellOfMarches(player);
    }

    public void REQ_MAP_GRID_DETAIL(Player player, JsonTree message)
    {
        var (k, x, y) = PlaceIn(message);
        var detail = new ACK_MAP_GRID_DETAIL { K = k, X = x, Y = y };
        var marchId = "";
        if (Find(k, x, y) is var (cell, group))
        {
            detail.Tp = cell.Tp;
            group.Describe(cell, detail);
            marchId = group.Describe(player, cell, detail);
        }
        detail.Distance = Marches.Distance(player, x, y);
        var reply = ToTree(detail);
        (reply["tp"], reply["distance"], reply["marchId"]) = (detail.Tp, detail.Distance, marchId);
        player.Push(ZemMsgNo.ACK_MAP_GRID_DETAIL, reply);
    }

    /// <summary>The place that a client names as "k", "x" and "y". Refuses one that lies on no map.</summary>
    internal (int K, int X, int Y) PlaceIn(JsonTree message)
    {
        var plan = Plan(message.Number("k"));
        return (message.Number("k"), message.Number("x", 0, 2 * plan.Columns - 1), message.Number("y", 0, plan.Rows - 1));
    }

    /// <summary>All kingdoms that there are.</summary>
    internal IEnumerable<int> Numbers =>
        Server.Tables["kingdom"].GetKeys().Select(static k => int.Parse(k));

    /// <summary>Those that somebody has seen.</summary>
    internal IEnumerable<Kingdom> Known => m_records.All;

    /// <summary>A kingdom to look at, if anybody has seen it yet.</summary>
    internal Kingdom? Find(int k) => m_records.Find(Name(k));

    /// <summary>A kingdom to look at. Refuses one that there isn't.</summary>
    internal Kingdom Of(int k) => m_records.Find(Name(k)) ?? Begin(k);

    /// <summary>Where those live who are here, or begin if nobody is: what the console does in kingdoms, it does there.</summary>
    internal List<int> Played =>
        [.. Server.Players.Present.Select(MoveActions.HomeOf).DefaultIfEmpty(EntryActions.Kingdom).Distinct()];

    /// <summary>A kingdom to change.</summary>
    internal Kingdom Take(int k) => m_records.Take(Of(k));

    /// <summary>When a kingdom began. Some are older than the world that players know.</summary>
    internal long StartOf(int k) => Server.Realm.Born - Server.Tables.Row("kingdom", Name(k)).GetInt64("age_days") * Span.Day;

    /// <summary>When the kingdom began that a lord comes from. What opens with its age stays open to him on his travels.</summary>
    internal long StartOf(Player lord) => StartOf(MoveActions.HomeOf(lord));

    /// <summary>Young kingdoms take in nobody but beginners.</summary>
    internal bool IsGuarded(int k) => Now < StartOf(k) + GuardedDays * Span.Day;

    /// <summary>Whether lords can live there.</summary>
    internal bool IsOpen(int k) => Server.Tables["kingdom"].GetSubJsonTree(Name(k)) is { } kingdom
        && kingdom.GetInt("open") != MoveRules.ForTests;

    /// <summary>Whether somebody may begin there.</summary>
    internal bool TakesNewcomers(int k) => IsOpen(k) && Server.Tables["kingdom"].GetString($"{k}.event") == "";

    internal LandPlan Plan(int k)
    {
        var row = Server.Tables.Row("kingdom", Name(k));
        return row.GetInt("is_realm") == 1 ? LandPlan.Ancient : LandPlan.Of(row.GetInt("map_id"));
    }

    internal WorldLand Land(int k)
    {
        var plan = Plan(k);
        if (!m_lands.TryGetValue(plan, out var land))
            m_lands[plan] = land = WorldLand.Of(plan, Server.Tables[plan.Places]);
        return land;
    }

    /// <summary>Everything that stands in a part of the map. Where two would share a cell, the first one has it.</summary>
    internal List<MapCellData> In(MapView area)
    {
        var (kingdom, cells) = (Of(area.K), new Dictionary<ulong, MapCellData>());
        foreach (var cell in Groups.SelectMany(group => group.In(kingdom, area)))
            cells.TryAdd(MapCells.Key(area.K, cell.X, cell.Y), cell);
        return [.. cells.Values];
    }

    /// <summary>What stands on a cell, if anything does.</summary>
    internal MapCellData? At(int k, int x, int y) => Find(k, x, y)?.Cell;

    /// <summary>What stands on a cell, and who receives armies there. Open land is a cell of no kind.</summary>
    internal (MapCellData Cell, ITarget? Receiver) TargetAt(int k, int x, int y) => Find(k, x, y) is var (cell, group)
        ? (cell, group.Target(cell)) : (new() { K = k, X = x, Y = y, Info = new() }, Group<CampActions>());

    (MapCellData Cell, IMapCells Group)? Find(int k, int x, int y)
    {
        var (kingdom, place) = (Of(k), new MapView(k, x, y, 0, 0));
        foreach (var group in Groups)
            if (group.In(kingdom, place).FirstOrDefault(cell => (cell.X, cell.Y) == (x, y)) is { } cell)
                return (cell, group);
        return null;
    }

    /// <summary>Tells those who look there what a cell holds now. Call it when a cell has changed.</summary>
    /// <param name="k">The kingdom.</param>
    /// <param name="x">The cell.</param>
    /// <param name="y">The cell.</param>
    /// <param name="toAll">Whoever looks at the kingdom hears of it, wherever he is.</param>
    internal void Tell(int k, int x, int y, bool toAll = false)
    {
        var watching = Watching(view => view.K == k && (toAll || view.Has(x, y))).ToList();
        // Mostly nobody looks, and reading a cell takes far longer than seeing that.
        if (watching.Count == 0)
            return;
        var cell = At(k, x, y) ?? new() { K = k, X = x, Y = y };
        foreach (var player in watching)
            player.Push(ZemMsgNo.ACK_MAP_CELL_INFO_SYNC, JsonTree.Create("mapCellData", ToTree(cell)));
    }

    /// <summary>Shows anew what stands on a cell and beside it: next to cities and buildings nothing wild is left.</summary>
    internal void TellAround(int k, int x, int y)
    {
        foreach (var cell in MapCells.Footprint(x, y, 1))
            Tell(k, cell.X, cell.Y);
    }

    /// <summary>A player whose city has come to another kingdom looks at that one from now on.</summary>
    internal void Follow(Player player)
    {
        var (k, x, y) = Castles.Place(player);
        if (m_views.TryGetValue(player.Id, out var view) && view.K != k)
            m_views[player.Id] = new(k, x, y, NearX, NearY);
    }

    /// <summary>The part of the map that a player looks at, if he has opened it.</summary>
    internal MapView? ViewOf(Player player) => m_views.TryGetValue(player.Id, out var view) ? view : null;

    /// <summary>The players who look at certain parts of the maps.</summary>
    internal IEnumerable<Player> Watching(Func<MapView, bool> isMeant) =>
        m_views.Where(one => isMeant(one.Value)).Select(one => Server.Players.Find(one.Key)).OfType<Player>()
            .Where(static player => player.Gate is not null);

    /// <summary>The kingdoms as the player's game lists them, with his own one.</summary>
    internal JsonTree List(Player? player)
    {
        var language = Group<Languages>().OfWorld;
        var kingdoms = Server.Tables["kingdom"].Where(static row => row.Value is JsonTree).Select(row =>
        {
            var kingdom = GameTables.In(language, (JsonTree)row.Value!).Clone();
            var k = int.Parse(row.Key);
            // In a realm a lord's home counts. All fight for one empire, from whatever zone they come.
            var isRealm = Group<Realms>().IsRealm(k);
            var start = player is not null && (isRealm || k == Castles.Place(player).K) ? StartOf(player) : StartOf(k);
            if (player is not null && isRealm)
                kingdom["cross_zone"] = Server.Tables["kingdom"].GetInt($"{MoveActions.HomeOf(player)}.cross_zone");
            kingdom.Merge(JsonTree.Create("kid", k, "back_id", k, "front_id", k, "start_time", start,
                "proEndTime", start + GuardedDays * Span.Day));
            if (kingdom.GetInt("kid_type") == Guarded && !IsGuarded(k))
                kingdom.SetInt("kid_type", OpenToAll);
            Group<CrossWarActions>().Describe(kingdom);
            Courts.Describe(kingdom);
            Group<Realms>().Describe(kingdom);
            Group<EmpireWar>().Describe(kingdom);
            return kingdom;
        }).ToList();
        return JsonTree.Create("server", kingdoms, "user_server", player is null ? [] : Group<Accounts>().Lords(player),
            "earth_server", EarthKingdoms,
            "ancient_list", Group<Realms>().AncientRealms);
    }

    static string Name(int k) => k.ToString();

    internal static JsonTree ToTree(IMessage message) => JsonTree.Parse(s_formatter.Format(message))!;

    IEnumerable<IMapCells> Groups => Server.Actions.Groups.OfType<IMapCells>();

    Kingdom Begin(int k)
    {
        // Refuses a kingdom that the table doesn't have.
        Server.Tables.Row("kingdom", Name(k));
        var kingdom = m_records.Create(Name(k));
        foreach (var part in (string[])["buildings", "wonders", "wilds"])
            kingdom.State[part] = new JsonTree();
        Group<Territories>().Settle(kingdom);
        Wonders.PlanOpening(kingdom);
        return kingdom;
    }

    List<MapCellData> Look(Player player, JsonTree message)
    {
        // What is wrong with it must be known before it is noted, since no refusal takes that back.
        var (k, x, y) = PlaceIn(message);
        var view = new MapView(k, x, y, NearX, NearY);
        m_views[player.Id] = view;
        // They settle when somebody first looks for them.
        Neighbours.In(view.K).ForEach(id => Neighbours.Get(id));
        Group<MarchLife>().Wake(player);
        return See(player, view);
    }

    /// <summary>What stands where a player looks, and notes how long that holds.</summary>
    List<MapCellData> See(Player player, MapView view)
    {
        var renewal = Group<Wilds>().NextRenewal(view);
        Server.Turn.Then(() => m_renewals[player.Id] = renewal);
        return In(view);
    }

    static void Show(Player player, List<MapCellData> cells, int stamp = 0)
    {
        var list = new ACK_MAP_GRID_LIST_NEW { Cqid = stamp };
        list.MapCellData.AddRange(cells);
        player.Push(ZemMsgNo.ACK_MAP_GRID_LIST_NEW, list);
    }

    /// <summary>The map shows no march before it has heard of all that are there.</summary>
    void TellOfMarches(Player player) =>
        player.Push(ZemMsgNo.ACK_MAP_MARCH_LIST, JsonTree.Create("marchInfo", Marches.Crossing(m_views[player.Id])));
}
