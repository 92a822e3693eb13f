namespace Crownmere.Server;

/// <summary>
/// What the lords of all kingdoms have done in a season of the ancient realm, by kingdom: "work", "colors", the "honor" that they have beside
/// that of their lords, and what it was in all at the end ("result"). Also the "places" for which alliances have honour, and "from" which
/// kingdoms players came.
/// </summary>
public sealed class RealmSeason : Record;

/// <summary>Something in which lords of the realm are measured against each other.</summary>
/// <param name="Path">Where a player's book counts it.</param>
/// <param name="Best">What only the very best of the server's lords reach.</param>
/// <param name="Season">The number of the season.</param>
/// <param name="Until">Later nobody does anything more that counts.</param>
/// <param name="Event">The great event that ends then; "" for none.</param>
sealed record Feat(string Path, long Best, int Season, long Start, long End, long Until = long.MaxValue, string Event = "");

/// <summary>
/// A season of the ancient realm, to which all kingdoms send their lords. What players do there stands in their books; the server's own
/// lords get on by the clock.
/// </summary>
[Answers("AncientAction")]
public sealed partial class RealmSeasons(GameServer server) : TimedEvent(server, Event), ISharedByAllies
{
    const string Event = "ANCIENT", View = "ancientView", Trailer = "ancient_trailer";

    /// <summary>What a book counts.</summary>
    const string Honor = "honor", Kills = "kills", Gifts = "gifts", Deeds = "deeds", Events = "events", Parted = "parted",
        Left = "left", Late = "late", From = "from", Result = "result", Places = "places", Merit = "merit";

    /// <summary>The sides that win honour.</summary>
    internal const int OfLords = 1, OfAlliances = 2, OfKingdoms = 3;

    const int SeasonsShown = 5;

    /// <summary>So many days before a season it is announced, and the kingdoms know with whom they share a realm.</summary>
    const int Announced = 5, Near = 1;

    /// <summary>So far is the season of a lord who shall see everything.</summary>
    const int VeteransDays = 4;

    /// <summary>For places one to six in a season.</summary>
    static readonly int[] s_points = [60, 45, 30, 20, 10, 5];

    readonly Records<RealmSeason> m_seasons = new(server, "realm_season");

    /// <summary>The season that goes on, or the next one.</summary>
    Round Season => Calendar.RoundOf(Event)!;

    Realms Realms => Group<Realms>();

    bool IsNear => Now >= Season.Start - Near * Span.Day && Now < Season.End;

    public override void Prepare(Player player)
    {
        player.Default(Trailer, "0");
        player.Default(View, new JsonTree());
    }

    /// <summary>Tells a lord when a season comes closer, begins or ends.</summary>
    public override void Settle(Player player)
    {
        base.Settle(player);
        if (!player.HasAccount)
            return;
        ReceiveStages(player);
        RenewStage(player);
        var (start, trailer) = (IsNear ? Season.Start : 0, !IsNear && Now >= Season.Start - Announced * Span.Day ? "1" : "0");
        var known = player.State.GetInt64(View + ".start_time", -1);
        if (known != start)
        {
            player.State.GetSubJsonTree(View)!.Merge(Describe(player));
            // Whoever has seen no season yet has nothing to forget, and needn't meet all lords for it.
            if (IsNear || known > 0)
                ShowDeeds(player);
        }
        player.State[Trailer] = trailer;
    }

    /// <summary>Red dots need to know at once what waits for the player.</summary>
    public override void Greet(Player player, JsonTree info)
    {
        if (IsNear)
        {
            NoteHome(player);
            ShowDeeds(player);
        }
        else
        {
            var view = player.State.GetSubJsonTree(View)!;
            (view["honorView"], view["eventsView"], view["donateView"]) = (new JsonTree(), new JsonTree(), new JsonTree());
        }
    }

    /// <summary>A season is on for him, and he has done his share in it.</summary>
    public override void MakeVeteran(Player player)
    {
        Calendar.Begin(Event);
        if (Now < Season.Start + Span.Day)
            Calendar.Advance(Event, VeteransDays * Span.Day);
        Settle(player);
        if (BookOf(player) is not { } book)
            return;
        (book[Honor], book[Kills], book[Merit]) = (4200, 36000, 900);
        book[Deeds] = JsonTree.Create($"{(int)Deed.MonsterLevel}", 34, $"{(int)Deed.Gather}", 260000, $"{(int)Deed.Attack}", 6,
            $"{(int)Deed.LairLevel}", 3);
        player.Receive(Rules.GetSubJsonTree("ancient_veteran"));
        foreach (var material in RebuildingRules.Materials)
            Part(book, Stock)[material] = 12;
    }

    /// <summary>Honour is won in the realm alone, and until the last day of its season, which is for rewards.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (PlayOf(player) is not { } book || !IsThere(player))
            return;
        if (deed == Deed.MonsterLevel)
            Find(player, book);
        if (Now >= HonorEnd(Season))
            return;
        Win(book, HonorOf(deed, what) * count);
        if (deed == Deed.Kill)
            book.AddInt64(Kills, count);
        Part(book, Deeds).AddInt64($"{(int)deed}", count);
        foreach (var (id, row) in Rows("ancient_task"))
            if (row.GetInt("deed") == (int)deed && IsOn(row))
                Part(book, Events)[id] = GreatEvents.AsksForLevel(row) && long.TryParse(what, out var level)
                    ? Math.Max(level, book.GetInt64($"{Events}.{id}")) : book.GetInt64($"{Events}.{id}") + count;
        honorView(player, JsonTree.Empty);
    }

    /// <summary>How the kingdoms stood after a season, and what it brought them.</summary>
    public JsonTree? getPointRankData(Player player, JsonTree request)
    {
        var start = request.Number("start_time");
        var season = Seasons.FirstOrDefault(one => one.Start == start) ?? throw new Refusal(Refusal.BadRequest);
        return JsonTree.Create("list", Now < season.Start ? [] : Standings(season));
    }

    /// <summary>The kingdoms by all that they have won in seasons that are over.</summary>
    internal List<JsonTree> Points => Seasons.LastOrDefault(season => season.End <= Now) is not { } last ? []
        : Standings(last).ConvertAll(static row => JsonTree.Create("kid", row["k"], "num", row.GetInt("last_point") + row.GetInt("point")));

    /// <summary>Lords, alliances or kingdoms, the best first.</summary>
    internal List<JsonTree> Rank(int side, Feat feat) => side switch
    {
        OfAlliances => Group<Contest>().RankAlliances(alliance => ScoreOf(alliance, feat)),
        OfKingdoms => Contest.Number(Realms.Homes.Select(k => JsonTree.Create("kid", k, "num", ScoreOf(k, feat)))),
        _ => Group<Contest>().RankLords(Lords, lord => ScoreOf(lord, feat)),
    };

    /// <summary>A player's place among all lords. Who has done nothing has none, so for him nobody needs to be ranked.</summary>
    int? PlaceOf(Player player, Feat feat) => ScoreOf(player, feat) > 0
        ? Rank(OfLords, feat).Find(row => row.GetString("uid") == player.Key)?.GetInt("rank") : null;

    internal Feat HonorFeat => FeatOf(Honor, Season);

    internal Feat KillFeat => FeatOf(Kills, Season);

    internal Feat GiftFeat => FeatOf(Gifts, Season);

    /// <summary>Gives a lord honour for what he has reached in another event of the realm.</summary>
    internal void Praise(Player player, long honor)
    {
        if (honor < 1 || Now >= HonorEnd(Season) || PlayOf(player) is not { } book)
            return;
        Win(book, honor);
        honorView(player, JsonTree.Empty);
    }

    internal void AddMerit(Player player, long merit) => BookOf(player)?.AddInt64(Merit, merit);

    internal long MeritOf(Player lord, int season) => BookOf(lord, season)?.GetInt64(Merit) ?? 0;

    /// <summary>A lord has held a place of the realm until its contest ended. His allies and his kingdom have honour of their own for it.</summary>
    internal void Praise(Player lord, Wonder wonder)
    {
        if (Now >= HonorEnd(Season) || Kingdoms.Plan(wonder.K) != LandPlan.Ancient || Alliances.Of(lord) is not { } alliance)
            return;
        var season = Take(Season.Number).State;
        Part(season, Honor).AddInt64($"{MoveActions.HomeOf(lord)}", wonder.Row.GetInt64("honor_kingdom"));
        Part(season, Places).AddInt64(alliance.Id, wonder.Row.GetInt64("honor_union"));
        Praise(lord, wonder.Row.GetInt64("honor_personal"));
    }

    /// <summary>Adds honour, and notes for which great events it comes too late.</summary>
    void Win(JsonTree book, long honor)
    {
        book.AddInt64(Honor, honor);
        foreach (var (id, row) in Rows("ancient_task").Where(one => GreatEvents.AsksForPlace(one.Row) && Now >= EndOf(one.Row, Season)))
            Part(book, Late).AddInt64(id, honor);
    }

    /// <summary>Whether a lord's city stands in the realm.</summary>
    internal bool IsThere(Player player) => Kingdoms.Plan(Castles.Place(player).K) == LandPlan.Ancient;

    /// <summary>What he has earned and not taken, and what the places in the rankings bring.</summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        var season = SeasonOf(book);
        Conclude(season);
        var left = new JsonTree();
        foreach (var (id, row) in Rows("ancient_honor_task").Where(task => CanTake(player, book, season, task.Id, task.Row)).ToList())
            left.AddNumberic(TakeTask(player, book, id, row));
        foreach (var (id, row) in Rows("ancient_task")
            .Where(one => StateOf(player, book, season, one.Id, one.Row) == GreatEvents.Waiting).ToList())
            left.AddNumberic(TakeEvent(book, id, row));
        Mail.SendGoods(player, "ancient_left", left);
        ReceiveStages(player, book, season);

        Alliances.Pay(player, PrizesOf(player, season));
        var home = $"{MoveActions.HomeOf(player)}";
        foreach (var ranking in Rankings(season).Where(static one => one.Side != OfAlliances))
            if (AwardOf(player, ranking, ranking.Side == OfLords ? ("uid", player.Key) : ("kid", home)) is { } award)
                Mail.Send(player, award.Letter);
        if (Group<MeritActions>().WonBy(player, season) > 0)
            SendPrize(player, "ancient_military_rank_3", Group<MeritRanking>().Rank(Lords, season), "ancient_merit_place");
        SendPrize(player, "ancient_occupy_holy_rank_3",
            Group<WonderRankings>().Rank(Wonders.Held(HolyCity, "uid", season.Number)), "ancient_keeper_place");
    }

    /// <summary>A season is over. All read the same places of the kingdoms, whoever is paid first, and what lords do later changes them no more.</summary>
    void Conclude(Round season)
    {
        if (m_seasons.Find($"{season.Number}")?.State.ContainsKey(Result) == true)
            return;
        var result = new JsonTree();
        foreach (var k in Realms.Homes)
            result[$"{k}"] = ScoreOf(k, FeatOf(Honor, season));
        Take(season.Number).State[Result] = result;
    }

    /// <summary>Where places among lords, alliances or kingdoms bring something: the table and its part, and the letter.</summary>
    IEnumerable<(string Table, string Key, int Side, Feat Feat, string Letter)> Rankings(Round season) =>
    [
        .. new[] { OfLords, OfAlliances, OfKingdoms }.Select(side =>
            ("ancient_honor_rank", $"{side}", side, FeatOf(Honor, season), "ancient_honor_place")),
        .. new[] { ("2", OfLords), ("3", OfAlliances) }.Select(one =>
            ("ancient_donate_rank", one.Item1, one.Item2, FeatOf(Gifts, season), "ancient_gift_place")),
        .. Rows("ancient_task").Where(static one => one.Row.GetInt("rank_type") > 0).Select(one =>
            ("ancient_task_rank", one.Id, SideOf(one.Row), FeatOf(one.Id, one.Row, season), "ancient_event_place")),
    ];

    IEnumerable<SharedPrize> ISharedByAllies.PrizesOf(Player player) =>
        BookOf(player) is { } book ? PrizesOf(player, SeasonOf(book)) : [];

    IEnumerable<SharedPrize> PrizesOf(Player player, Round season) => Rankings(season).Where(static one => one.Side == OfAlliances)
        .Select(one => new SharedPrize($"{one.Table} {one.Key}", one.Feat.Start, one.Feat.End,
            alliance => AwardOf(player, one, ("gid", alliance.Id))));

    /// <summary>The season of a book, which may be over.</summary>
    static Round SeasonOf(JsonTree book) =>
        new(book.GetInt(Number), book.GetInt64(PlayStart), book.GetInt64(PlayEnd), book.GetInt64(PlayEnd));

    static long HonorEnd(Round season) => season.End - Span.Day;

    static Feat FeatOf(string what, Round season) =>
        new(what, what switch { Honor => 9000, Kills => 90000, _ => 800 }, season.Number, season.Start, HonorEnd(season));

    /// <summary>The seasons until now, and the one that comes next.</summary>
    internal IEnumerable<Round> Seasons
    {
        get
        {
            var season = Season;
            var every = Server.Tables["event_schedule"].GetInt64(Event + ".every") * Span.Day;
            return Enumerable.Range(0, season.Number + 1).Select(number => season.Earlier(number, every));
        }
    }

    IEnumerable<Player> Lords => Neighbours.Ambitious.Concat(Server.Players.WithAccount);

    /// <summary>The number of the ancient realm among the kingdoms.</summary>
    int Realm => Kingdoms.Numbers.First(k => Kingdoms.Plan(k) == LandPlan.Ancient);

    Wonder HolyCity => Wonders.Of(Kingdoms.Of(Realm)).First(static wonder => wonder.Type == WonderType.TypeAncientCity);

    RealmSeason Take(int season) => m_seasons.Find($"{season}") is { } known ? m_seasons.Take(known) : m_seasons.Create($"{season}");

    IEnumerable<(string Id, JsonTree Row)> Rows(string table) => Server.Tables[table].Rows;

    Effort EffortOf(Feat feat) => new(feat.Best, new(feat.Season, feat.Start, feat.End, feat.End), LengthOf(feat),
        lord => BookOf(lord, feat.Season) is { } book
            ? book.GetInt64(feat.Path) - book.GetInt64($"{Late}.{feat.Event}") : 0,
        lord => BookOf(lord, feat.Season)?.GetTree($"{Left}.{feat.Path}") ?? JsonTree.Empty);

    long ScoreOf(Player lord, Feat feat) => Group<KingdomContest>().ScoreOf(lord, EffortOf(feat));

    long ScoreOf(Alliance alliance, Feat feat) => Group<KingdomContest>().ScoreOf(alliance, EffortOf(feat))
        + (feat.Path == Honor ? m_seasons.Find($"{feat.Season}")?.State.GetInt64($"{Places}.{alliance.Id}") ?? 0 : 0);

    /// <summary>What a player and his allies have done, or had done before he or one of them left.</summary>
    long ScoreOfAllies(Player player, Feat feat) => Math.Max(BookOf(player)?.GetInt64($"{Parted}.{feat.Path}") ?? 0,
        Alliances.Of(player) is { } alliance ? ScoreOf(alliance, feat) : 0);

    void ISharedByAllies.Keep(Player member, Alliance alliance)
    {
        if (BookOf(member) is { } book)
            foreach (var feat in FeatsOfAllies(SeasonOf(book)))
                book.SetInt64($"{Parted}.{feat.Path}", ScoreOfAllies(member, feat));
    }

    void ISharedByAllies.Part(Player player, Alliance alliance)
    {
        foreach (var book in BooksOf(player))
            foreach (var feat in FeatsOfAllies(SeasonOf(book)))
                book.SetSubJsonTree($"{Left}.{feat.Path}", Group<KingdomContest>().Leave(player, alliance, EffortOf(feat)));
    }

    void ISharedByAllies.GoOver(Player player, Alliance from, Alliance to)
    {
        if (BookOf(player) is { } book)
            FeatsOfAllies(SeasonOf(book)).ForEach(feat => book.GetSubJsonTree($"{Left}.{feat.Path}")?.Remove(from.Id));
    }

    /// <summary>In what alliances are measured against each other.</summary>
    List<Feat> FeatsOfAllies(Round season) => [FeatOf(Honor, season), FeatOf(Kills, season), FeatOf(Gifts, season),
        .. Rows("ancient_task").Where(static one => SideOf(one.Row) == OfAlliances).Select(one => FeatOf(one.Id, one.Row, season))];

    long ScoreOf(int k, Feat feat)
    {
        var season = feat.Path == Honor ? m_seasons.Find($"{feat.Season}")?.State : null;
        return season?.GetSubJsonTree(Result) is { } result ? result.GetInt64($"{k}")
            : Group<KingdomContest>().ScoreOf(k, Realms.Homes.Count - 1, EffortOf(feat), HomesIn(feat.Season))
                + (season?.GetInt64($"{Honor}.{k}") ?? 0);
    }

    /// <summary>The kingdoms from which players have come in a season. Before it was noted, all were measured by the first one.</summary>
    List<int> HomesIn(int season) =>
        m_seasons.Find($"{season}")?.State.GetIntList(From) is { Count: > 0 } homes ? homes : [EntryActions.Kingdom];

    void NoteHome(Player player)
    {
        var (season, home) = (Season.Number, MoveActions.HomeOf(player));
        if (m_seasons.Find($"{season}")?.State.GetIntList(From).Contains(home) == true)
            return;
        var state = Take(season).State;
        state[From] = state.GetIntList(From).Append(home).ToList();
    }

    double LengthOf(Feat feat) => Math.Clamp((Math.Min(Now, feat.Until) - feat.Start) / (double)(feat.End - feat.Start), 0, 1);

    JsonTree Describe(Player player)
    {
        var home = MoveActions.HomeOf(player);
        var season = Season;
        var seasons = new JsonTree();
        foreach (var one in Seasons.Where(one => one.Start <= Now || IsNear).TakeLast(SeasonsShown))
            seasons[$"{seasons.Count + 1}"] = JsonTree.Create("start_time", one.Start, "end_time", one.End);
        var areas = Realms.Areas();
        return JsonTree.Create("ancient_kid", IsNear ? Realm : 0,
            "kid", home, "ancient_area_no", areas.GetInt($"{home}"), "kids", areas,
            "start_time", IsNear ? season.Start : 0, "end_time", IsNear ? season.End : 0,
            "rank_start_time", IsNear ? season.Start : 0, "rank_end_time", IsNear ? HonorEnd(season) : 0,
            "history_time_list", seasons, "colorId", IsNear ? ColorOf(home) : 0);
    }

    /// <summary>Shows what follows from the player's book and the clock. After a season all stands at nothing.</summary>
    void ShowDeeds(Player player)
    {
        var honor = honorView(player, JsonTree.Empty)!;
        if (!IsNear)
            (honor["start_time"], honor["end_time"]) = (0, 0);
        eventsView(player, JsonTree.Empty);
        donateView(player, JsonTree.Empty);
    }

    /// <summary>Points of the kingdoms: those from earlier seasons, and what this one brings.</summary>
    List<JsonTree> Standings(Round season)
    {
        var points = new JsonTree();
        var wins = new JsonTree();
        var rows = new List<JsonTree>();
        foreach (var one in Seasons.TakeWhile(one => one.Number <= season.Number))
        {
            rows = Rank(OfKingdoms, FeatOf(Honor, one));
            foreach (var row in rows)
            {
                var k = row.GetString("kid");
                var gain = s_points.ElementAtOrDefault(row.GetInt("rank") - 1);
                (row["k"], row["last_point"], row["point"]) = (k, points.GetInt(k), gain);
                row["KingdomType"] = Server.Tables["kingdom"].GetInt(k + ".kid_type");
                row["wins"] = wins.AddInt(k, row.GetInt("rank") == 1 ? 1 : 0);
                points.AddInt(k, gain);
            }
        }
        return rows;
    }

    /// <summary>What a place in a ranking brings. Who has done nothing has no share in what others have won.</summary>
    /// <param name="own">The column in which he, his alliance or his kingdom stands, and what stands there.</param>
    Award? AwardOf(Player player, (string Table, string Key, int Side, Feat Feat, string Letter) ranking, (string Column, string Id) own) =>
        ScoreOf(player, ranking.Feat) > 0 && Rank(ranking.Side, ranking.Feat)
            .Find(row => row.GetString(own.Column) == own.Id)?.GetInt("rank") is > 0 and var place
        && Contest.PrizeOf(Server.Tables[ranking.Table].GetSubJsonTree(ranking.Key), place, "min", "max") is { } prize
            ? new(-place, JsonTree.Create("preview1", MailActions.Line(ranking.Letter + "_title"),
                "preview2", MailActions.Line($"ancient_side_{ranking.Side}"), "content", MailActions.Line(ranking.Letter, $"{place}"),
                "reward", prize)) : null;

    /// <summary>What a lord's own place in a ranking brings, if he has one.</summary>
    void SendPrize(Player player, string table, List<JsonTree> ranking, string mail)
    {
        if (ranking.Find(row => row.GetString("uid") == player.Key)?.GetInt("rank") is > 0 and var place
            && Contest.PrizeOf(Server.Tables[table], place, "min", "max") is { } prize)
            Mail.Send(player, mail, prize, $"{place}");
    }
}
