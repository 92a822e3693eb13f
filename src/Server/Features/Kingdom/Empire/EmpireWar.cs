namespace Crownmere.Server;

/// <summary>What is kept of the wars for the empire: the last one, who has ruled, and what titles kingdoms have.</summary>
public sealed class Empire : Record;

/// <summary>
/// The war for the empire. For some days lords of many kingdoms fight for the capital and the fortresses around it. Whoever has the capital
/// in the end is emperor until the next war.
/// </summary>
[Answers("EmpireWarAction")]
public sealed partial class EmpireWar(GameServer server) : ActionGroup(server)
{
    internal const string Event = "CROSS_EMPIRE";

    /// <summary>The empire that players fight for. Lords of far kingdoms have one of their own.</summary>
    const string Own = "1";

    /// <summary>Exploit and medals, which are worth something until the next war.</summary>
    const string Exploit = "EMPIRE_EXPLOIT", Medal = "EMPIRE_MEDAL";

    const string View = "empireView", Books = "empire";

    /// <summary>Parts of the record: the war of which it tells, the last one that is over, and when the present one ends.</summary>
    const string Season = "season", Over = "over", End = "end";

    /// <summary>What each player had in the end of his last war.</summary>
    const string Scores = "scores";

    /// <summary>No war has this number.</summary>
    const int None = -2;

    /// <summary>So long before a war all begins anew, and so long before that all can read who fights against whom.</summary>
    const int Opening = Span.Day, Notice = 2 * Span.Day;

    readonly Records<Empire> m_empires = new(server, "empire");

    /// <summary>The war that goes on, or the next one.</summary>
    internal Round Round => Calendar.RoundOf(Event)!;

    /// <summary>The war whose scores count by the clock: the last one, until a new one is near.</summary>
    int Due => Now >= Round.Start - Opening ? Round.Number : Round.Number - 1;

    /// <summary>The war up to which all is reckoned.</summary>
    int Current => m_empires.Find("1")?.State.GetInt(Season) ?? Due;

    bool IsOn => Round.Start <= Now;

    int Map => Kingdoms.Numbers.First(k => Kingdoms.Plan(k) == LandPlan.Empire);

    Empire Known => m_empires.Find("1") ?? Begin();

    IEnumerable<Wonder> Places => Wonders.Of(Kingdoms.Of(Map));

    /// <summary>Tells a lord of the next war as soon as one is over.</summary>
    public override void Settle(Player player)
    {
        if (!player.HasAccount)
            return;
        // Its times may have been moved.
        if (IsBehind && !IsAwaited(Now + Span.Hour))
            Server.Agenda.Add(Now, Pass, new());
        var (war, book) = (Round, BookOf(player));
        if (player.State.GetInt64(View + ".start_time", -1) != war.Start)
            Note(player, Describe(war));
        if (book.GetInt64("mourns") is > 0 and var end && end <= Now)
        {
            book.Remove("mourns");
            Note(player, JsonTree.Create("pk_end_time", Now));
        }
    }

    /// <summary>He is emperor, and the next war has just begun.</summary>
    public override void MakeVeteran(Player player)
    {
        if (Alliances.Of(player) is null)
            return;
        Calendar.Bring(Event);
        Crown(player, 64800);
        player.Receive(Rules.GetSubJsonTree("empire_veteran"));
        Settle(player);
    }

    public JsonTree? infoView(Player player, JsonTree request) => player.State.GetSubJsonTree(View)!.Clone();

    /// <summary>The kingdoms whose lords fight for each of the empires.</summary>
    public JsonTree? getEmpireKids(Player player, JsonTree request)
    {
        var kids = new JsonTree();
        foreach (var empire in Empires)
            kids[empire] = HomesOf(empire).ConvertAll(static k => $"{k}");
        return JsonTree.Create("kids", kids);
    }

    [Command("start|end: begins the war for the empire, or ends it. Alone it makes everyone who is here emperor")]
    public string empire(string arguments)
    {
        if (arguments is "start" or "end")
        {
            if (IsOn != (arguments == "start"))
                Group<Realms>().realm($"{Map}");
            return $"{Round}";
        }
        foreach (var player in Server.Players.TakePresent().Where(player => Alliances.Of(player) is not null))
            Crown(player, 1);
        return "";
    }

    /// <summary>A player goes there. Friends and rivals follow him.</summary>
    internal void Gather(JsonTree about)
    {
        var player = Server.Players.Take(about.GetString("uid"));
        if (!IsOn)
            return;
        BookOf(player)["mourns"] = Round.End;
        Note(player, JsonTree.Create("isInEmpire", true, "pk_end_time", 0));
        Group<WarLife>().Gather(player);
    }

    public override void Resume()
    {
        if (m_empires.Find("1") is not null && !IsAwaited(long.MaxValue))
            Server.Agenda.Add(Now, Pass, new());
    }

    /// <summary>A war comes near, begins or ends, and all who are here see it.</summary>
    internal void Pass(JsonTree about)
    {
        GoOn();
        foreach (var place in Places.ToList())
            Wonders.Tell(place);
        if (!IsAwaited(long.MaxValue))
            Await();
    }

    /// <summary>Whether the war goes on by itself until a time.</summary>
    bool IsAwaited(long time)
    {
        var next = ActionTable.NameOf(Pass);
        return Server.Agenda.All.Any(entry => entry.Method == next && entry.Time <= time);
    }

    /// <summary>Whether a war is over that nobody has reckoned, or another one near.</summary>
    bool IsBehind => m_empires.Find("1")?.State is { } known && (known.GetInt(Season) < Due
        || known.GetInt(Season) > known.GetInt(Over) && Round.Number > known.GetInt(Season));

    void Await()
    {
        var next = Now < Round.Start - Opening ? Round.Start - Opening : Now < Round.Start ? Round.Start : Round.End;
        var every = Calendar.RoundOf(Event, Round.Gone)!.Start - Round.Start;
        Server.Agenda.Add(Server.Agenda.NextTime(next, every), Pass, new());
    }

    /// <summary>Lords of the server hold most places from the beginning; the last one is free.</summary>
    internal void Occupy()
    {
        var lords = HomesOf(Own).SelectMany(Neighbours.Of).Where(lord => Alliances.Of(lord) is not null)
            .OrderBy(lord => CityOf(lord).Level(City.Castle)).ToList();
        var emperor = Neighbours.Get(ReignsOf(Known, Own)[^1].GetString("uid"));
        foreach (var (i, place) in Places.ToList().SkipLast(1).Index())
            Wonders.Hold(Wonders.Take(Map, place.Id), i == 0 && lords.Contains(emperor) ? emperor : lords[^(2 + 3 * i)]);
    }

    /// <summary>Ends the last war and begins the next one when their time has come.</summary>
    void GoOn()
    {
        if (m_empires.Find("1") is not { } known)
            return;
        var season = known.State.GetInt(Season);
        if (season > known.State.GetInt(Over) && Round.Number > season)
            Conclude(m_empires.Take(known), season);
        if (season >= Due)
            return;
        (m_empires.Take(known).State[Season], known.State[End]) = (Due, Round.End);
        foreach (var place in Places.ToList())
        {
            var notes = Wonders.Take(Map, place.Id).Notes;
            notes.Remove("held");
            (notes["since"], notes["led"]) = (Round.Start, Round.Start);
        }
    }

    /// <summary>A war is over: it has an emperor, and everybody gets what his place in the rankings brings.</summary>
    void Conclude(Empire empire, int season)
    {
        foreach (var place in Places.Where(place => Wonders.HolderOf(place) is { HasAccount: true }).ToList())
            Wonders.Take(Map, place.Id).Notes.AddInt64("held.uid." + place.Notes.GetString("uid"), SecondsNow(place));
        empire.State[Over] = season;
        // All is reckoned before anybody hears of it, since that may begin the next war.
        var (held, lost) = (RankHolders(Own, ""), RankLosses(Own));
        var others = Empires.Where(static id => id != Own).Select(id => (Id: id, First: RankHolders(id, "")[0])).ToList();
        var players = Server.Players.WithAccount.ToList();
        var fighters = players.FindAll(player => player.Notes.GetInt($"{Books}.{Season}", None) == season);
        var earners = fighters.FindAll(player => Waiting(player.Notes.GetTree(Books), ScoreOf(player)).Count > 0);
        foreach (var player in fighters)
            empire.State.SetSubJsonTree($"{Scores}.{player.Id}", JsonTree.Create(Season, season, "score", ScoreOf(player)));
        var best = Wonders.HolderOf(Wonders.Find(Map, WonderRules.Capital)!) is { HasAccount: true } holder
            && Alliances.Of(holder) is not null ? holder
            : held.Select(row => Server.Players.ByKey(row.GetString("uid"))!)
                .First(lord => !lord.HasAccount && Alliances.Of(lord) is not null);
        var score = held.Find(row => row.GetString("uid") == best.Key)?.GetInt64("num") ?? 0;
        foreach (var player in players)
            foreach (var (kind, ranking) in new[] { ("1", held), ("2", lost) })
                if (ranking.Find(row => row.GetString("uid") == player.Key)?.GetInt("rank") is { } place
                    && Contest.PrizeOf(Server.Tables["empire_rank"].GetSubJsonTree($"{Own}.{kind}"), place) is { } prize)
                    Mail.Send(Server.Players.Take(player), "empire_place_" + kind, prize, $"{place}");
        foreach (var player in earners)
            Mail.Send(Server.Players.Take(player), "empire_points");
        Crown(best, score);
        foreach (var (id, first) in others)
            AddReign(empire, id, Server.Players.ByKey(first.GetString("uid"))!, first.GetInt64("num"));
    }

    /// <summary>Empires have been there before anybody came to see them.</summary>
    Empire Begin()
    {
        var empire = m_empires.Create("1");
        (empire.State[Season], empire.State[Over], empire.State[End]) = (Due, Round.Number - 1, Round.End);
        Await();
        var earlier = Rules.GetSubJsonTree("empire_reigns")!;
        foreach (var id in earlier.GetKeys())
            foreach (var (i, reign) in earlier.GetSubJsonTreeList(id).Index())
                AddReign(empire, id, Neighbours.Get(reign.GetString("uid")), reign.GetInt64("score"),
                    Round.Start - (earlier.GetSubJsonTreeList(id).Count - i) * 28L * Span.Day);
        GiveTitles(empire);
        return empire;
    }

    JsonTree Describe(Round war)
    {
        // From the table: Kingdoms.Of would begin the empire's land for somebody who only reads the calendar.
        var place = Server.Tables.Row(LandPlan.Empire.Places, WonderRules.Capital).GetSubJsonTree("pos")!;
        return JsonTree.Create("pre_time", war.Start - Opening, "start_time", war.Start, "end_time", war.End,
            "notice_time", war.Start - Opening - Notice, "empire_id", Own,
            "pos", JsonTree.Create("k", Map, "x", place["x"], "y", place["y"]),
            "kids", HomesOf(Own).ConvertAll(static k => $"{k}"),
            // The game takes war 1 for the one before which nobody has ruled. Here somebody has, so the first round is war 2.
            "bound", war.Number + 2);
    }

    static void Note(Player player, JsonTree news)
    {
        player.Default(View, new JsonTree());
        player.State.GetSubJsonTree(View)!.Merge(news);
    }

    List<string> Empires => [.. Homes.Select(EmpireOf).Distinct().Order(StringComparer.Ordinal)];

    IEnumerable<int> Homes => Kingdoms.Numbers.Where(k =>
        !Group<Realms>().IsRealm(k) && Server.Tables["kingdom"].GetInt($"{k}.combine") == 0);

    List<int> HomesOf(string empire) => [.. Homes.Where(k => EmpireOf(k) == empire)];

    string EmpireOf(int k) => Server.Tables["kingdom"].GetString($"{k}.cross_zone");

    /// <summary>What a player has done in the war whose scores count.</summary>
    JsonTree BookOf(Player player)
    {
        var book = player.Notes.GetSubJsonTree(Books);
        if (book?.GetInt(Season) == Current)
            return book;
        if (book is not null)
            Close(player, book);
        book = JsonTree.Create(Season, Current, Lost, 0, Taken, new JsonTree(), Exploit, new JsonTree(),
            Medal, new JsonTree(), Admired, new JsonTree());
        player.Notes.SetSubJsonTree(Books, book);
        return player.Notes.GetSubJsonTree(Books)!;
    }

    /// <summary>What is left of the last war comes by mail. Its stores have closed, so their coins become goods.</summary>
    void Close(Player player, JsonTree book)
    {
        var left = new JsonTree();
        var score = m_empires.Find("1")?.State.GetSubJsonTree($"{Scores}.{player.Id}");
        foreach (var stage in score?.GetInt(Season) == book.GetInt(Season) ? Waiting(book, score.GetInt64("score")) : [])
            left.AddNumberic(Server.Tables["empire_stage_reward"].GetSubJsonTree(stage + ".reward")!);
        foreach (var (coin, (store, price)) in s_stores)
        {
            var coins = player.Count(coin);
            left.AddNumberic(Group<Exchange>().TradeLeft(player, coins + left.GetInt64(coin), GoodsOf(store), price,
                book.GetSubJsonTree(coin)!));
            left.Remove(coin);
            player.Change(coin, -coins);
        }
        Mail.SendGoods(player, "empire_left", left);
    }
}
