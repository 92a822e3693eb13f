namespace Crownmere.Server;

/// <summary>The far expedition: deeds on the map bring points, each aim a gift, and the places in the ranking prizes.</summary>
[Answers("TaskAction")]
public sealed class ExpeditionActions(GameServer server) : TimedEvent(server, "EXPEDITION")
{
    const string Points = "score";
    const int MostPoints = 6000, VeteransPoints = 900;

    static readonly Dictionary<Deed, int> s_worth = new()
    {
        [Deed.MonsterKind] = 10, [Deed.LairKind] = 40, [Deed.JoinRally] = 30, [Deed.CallRally] = 30,
    };

    public override void MakeVeteran(Player player)
    {
        Group<CalendarActions>().Begin(Key);
        Settle(player);
        if (BookOf(player) is { } book)
            book[Points] = VeteransPoints;
    }

    /// <summary>The gift for an aim comes as soon as it is reached.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (!s_worth.TryGetValue(deed, out var worth) || PlayOf(player) is not { } book)
            return;
        var before = book.GetInt64(Points);
        var now = book.AddInt64(Points, worth * count);
        foreach (var aim in Aims(book).Values.OfType<JsonTree>())
            if (before < aim.GetInt64("target") && aim.GetInt64("target") <= now)
                Group<MailActions>().Send(player, "expedition_aim", aim.GetSubJsonTree("reward")!, aim.GetString("target"));
    }

    public JsonTree? expeditionActivityView(Player player, JsonTree request)
    {
        var (book, round) = (BookOf(player) ?? new(), RoundOf(player));
        return JsonTree.Create("act_end_time", round?.End ?? 0, Points, book.GetInt64(Points), "cfg_key", KeyOf(book));
    }

    internal JsonTree Rank(Player player, int page, int size) =>
        Contest.Reply(Ranking(player, Now), row => row.GetString("uidk") == player.Key, page, size);

    protected override void EndRound(Player player, JsonTree book)
    {
        var place = Ranking(player, book.GetInt64(PlayEnd)).Find(row => row.GetString("uidk") == player.Key)?.GetInt("rank") ?? 0;
        if (Contest.PrizeOf(Server.Tables["hero_expedition_rank"], place, "rank_max", "rank_min") is { } prize)
            Group<MailActions>().Send(player, "expedition_rank", prize, $"{place}");
    }

    /// <summary>The sets of aims take turns.</summary>
    string KeyOf(JsonTree book) => $"{book.GetInt(Number) % Server.Tables["hero_expedition_reward"].Count + 1}";

    JsonTree Aims(JsonTree book) => Server.Tables["hero_expedition_reward"].GetSubJsonTree(KeyOf(book))!;

    List<JsonTree> Ranking(Player player, long now)
    {
        if (BookOf(player) is not { } book)
            return [];
        var (start, end) = (book.GetInt64(PlayStart), book.GetInt64(PlayEnd));
        var lords = Group<Neighbours>().All.Union(Server.Players.All.Where(static lord => lord.HasAccount));
        var points = lords.ToDictionary(static lord => lord, lord => lord.HasAccount
            ? BookOf(lord)?.GetInt64(Points) ?? 0 : Contest.ScoreOf(lord, MostPoints, start, end, now) / 10 * 10);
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
