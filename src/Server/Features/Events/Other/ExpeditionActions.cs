namespace Crownmere.Server;

/// <summary>
/// The far expedition: deeds on the map bring points, each aim a gift, and the places in the ranking prizes. Who is in the ancient realm
/// takes part in another one, which counts the soldiers of other kingdoms that he beats there.
/// </summary>
[Answers("TaskAction")]
public sealed class ExpeditionActions(GameServer server) : TimedEvent(server, "EXPEDITION")
{
    const int VeteransPoints = 900, VeteransKills = 6200;

    static readonly Land s_home = new("score", "hero", 6000, 10), s_realm = new("kills", "ancient", 90000, 1);

    static readonly Dictionary<Deed, int> s_worth = new()
    {
        [Deed.MonsterKind] = 10, [Deed.LairKind] = 40, [Deed.JoinRally] = 30, [Deed.CallRally] = 30,
    };

    /// <param name="Points">Where a book counts them.</param>
    /// <param name="Tables">How the names of its tables begin.</param>
    /// <param name="Most">What only the very best of the server's lords reach.</param>
    /// <param name="Step">Their points are multiples of this.</param>
    sealed record Land(string Points, string Tables, int Most, int Step);

    public override void MakeVeteran(Player player)
    {
        Calendar.BringOthersFirst(Key);
        Settle(player);
        if (BookOf(player) is { } book)
            (book[s_home.Points], book[s_realm.Points]) = (VeteransPoints, VeteransKills);
    }

    /// <summary>The gift for an aim comes as soon as it is reached.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        var land = LandOf(player);
        if (WorthOf(player, land, deed, what) is not (> 0 and var worth) || PlayOf(player) is not { } book)
            return;
        var before = book.GetInt64(land.Points);
        var now = book.AddInt64(land.Points, worth * count);
        foreach (var aim in Aims(book, land).Values.OfType<JsonTree>())
            if (before < aim.GetInt64("target") && aim.GetInt64("target") <= now)
            {
                Mail.Send(player, "expedition_aim", aim.GetSubJsonTree("reward")!, aim.GetInt64("target"));
                Group<RealmSeasons>().Praise(player, aim.GetInt64("personal_score"));
            }
    }

    public JsonTree? expeditionActivityView(Player player, JsonTree request)
    {
        var (book, round) = (BookOf(player) ?? new(), RoundOf(player));
        return JsonTree.Create("act_end_time", round?.End ?? 0, "score", book.GetInt64(LandOf(player).Points),
            "cfg_key", KeyOf(book, LandOf(player)));
    }

    internal JsonTree Rank(Player player, int page, int size) =>
        Contest.Reply(Ranking(player, LandOf(player), Now), row => row.GetString("uidk") == player.Key, page, size);

    protected override void EndRound(Player player, JsonTree book)
    {
        foreach (var land in (ReadOnlySpan<Land>)[s_home, s_realm])
        {
            var place = Ranking(player, land, book.GetInt64(PlayEnd)).Find(row => row.GetString("uidk") == player.Key)?.GetInt("rank") ?? 0;
            if (Contest.PrizeOf(Table(land, "rank"), place, "rank_max", "rank_min") is { } prize)
                Mail.Send(player, "expedition_rank", prize, $"{place}");
        }
    }

    /// <param name="what">For soldiers who were beaten, whose they were.</param>
    int WorthOf(Player player, Land land, Deed deed, string what) => land == s_home ? s_worth.GetValueOrDefault(deed)
        : deed == Deed.Kill && MoveActions.HomeOf(Neighbours.Get(what)) != MoveActions.HomeOf(player) ? 1 : 0;

    Land LandOf(Player player) => Group<RealmSeasons>().IsThere(player) ? s_realm : s_home;

    /// <summary>All lords in the realm are of one group.</summary>
    JsonTree Table(Land land, string name)
    {
        var table = Server.Tables[$"{land.Tables}_expedition_{name}"];
        return land == s_realm ? table.GetSubJsonTree("1")! : table;
    }

    /// <summary>The sets of aims take turns.</summary>
    string KeyOf(JsonTree book, Land land) => $"{book.GetInt(Number) % Table(land, "reward").Count + 1}";

    JsonTree Aims(JsonTree book, Land land) => Table(land, "reward").GetSubJsonTree(KeyOf(book, land))!;

    List<JsonTree> Ranking(Player player, Land land, long now)
    {
        if (BookOf(player) is not { } book)
            return [];
        var (start, end) = (book.GetInt64(PlayStart), book.GetInt64(PlayEnd));
        var points = Group<Contest>().Lords.ToDictionary(static lord => lord, lord => lord.HasAccount
            ? BookOf(lord, book.GetInt(Number))?.GetInt64(land.Points) ?? 0
            : Contest.ScoreOf(lord, land.Most, start, end, now) / land.Step * land.Step);
        var ranking = Group<Contest>().Rank(points.Keys.Where(lord => points[lord] > 0), lord => points[lord]);
        foreach (var row in ranking)
            (row["uidk"], row["gid"], row["g_s_name"]) = (row["uid"], "", row["gSName"]);
        return ranking;
    }
}

/// <summary>Shows the ranking of the expedition.</summary>
[Answers("RankingAction")]
public sealed class ExpeditionRanking(GameServer server) : ActionGroup(server)
{
    public JsonTree? expeditionActRankView(Player player, JsonTree request) =>
        Group<ExpeditionActions>().Rank(player, (int)request.Count("page"), (int)request.Number("page_num", 1, 200));
}
