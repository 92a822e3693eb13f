namespace Crownmere.Server;

/// <summary>Who stands on which place of an arena: ids of lords, the best first, and those of guards who fill it up.</summary>
public sealed class ArenaLadder : Record;

/// <summary>
/// The arena: whoever beats a better lord takes his place. That of the ancient realm is a second one with the same rules.
/// </summary>
[Answers("ArenaAction")]
public sealed class ArenaActions(GameServer server) : ActionGroup(server)
{
    internal const int Arena = 1, Ancient = 2, Fight = 15;

    const int Attempts = 5, Guards = 40, Offered = 5, Reach = 12, Rest = 60, LongestLog = 10, Best = 3, VeteranPlace = 24;
    const int Waits = 1, Taken = 2, Won = 1, Lost = 2, Climbed = 2;
    const int AttackPause = 8 * Span.Hour;
    const string GuardMark = "N", Begun = "begun";

    readonly Records<ArenaLadder> m_ladders = new(server, "arena");

    /// <summary>What the client calls the two arenas.</summary>
    static string Name(int kind) => kind == Ancient ? "ancient_arena" : "arena";

    /// <summary>Where each arena's defenders are saved.</summary>
    internal static int FormationOf(int kind) => kind == Ancient ? 8 : 6;

    public override void Prepare(Player player)
    {
        foreach (var kind in (ReadOnlySpan<int>)[Arena, Ancient])
        {
            player.Default(Name(kind) + "_attack_num", Attempts);
            player.Default(Name(kind) + "_reward_fn", 0);
            player.Default($"formation.{FormationOf(kind)}.order", Server.Tables["new_player"].GetSubJsonTree("team")!.Clone());
        }
    }

    /// <summary>He stands among the better ones, and his last place waits to be paid.</summary>
    public override void MakeVeteran(Player player)
    {
        var (book, ladder) = (BookOf(player, Arena), m_ladders.Take(LadderOf(Arena)));
        var places = ladder.State.GetStringList("places");
        places.Remove(player.Id);
        places.Insert(VeteranPlace - 1, player.Id);
        ladder.State.SetStringList("places", places);
        book.Merge(JsonTree.Create("history_rank", VeteranPlace, "last_rank", VeteranPlace));
        player.State.SetInt(Name(Arena) + "_reward_fn", Waits);
    }

    /// <summary>
    /// At midnight places are paid and free attempts begin anew. Now and then somebody attacks the player. A closed arena rests.
    /// </summary>
    public override void Settle(Player player)
    {
        foreach (var kind in (ReadOnlySpan<int>)[Arena, Ancient])
        {
            if (player.Notes.GetSubJsonTree(Name(kind)) is not { } book)
                continue;
            if (Now >= book.GetInt64("day_end"))
                EndDays(player, kind, book);
            if (Now >= book.GetInt64("next_attack") && IsOpen(kind))
            {
                book["next_attack"] = Now + AttackPause;
                Defend(player, kind, book);
            }
        }
    }

    /// <summary>Whoever left while he fought has given up.</summary>
    public override void Greet(Player player, JsonTree info)
    {
        foreach (var kind in (ReadOnlySpan<int>)[Arena, Ancient])
            if (player.Notes.GetSubJsonTree(Name(kind)) is { } book)
                GiveUp(player, kind, book);
    }

    /// <summary>Pays the place for each day that has ended. A prize that nobody has fetched by the next one comes by mail.</summary>
    void EndDays(Player player, int kind, JsonTree book)
    {
        var (prize, place, unpaid) = (Name(kind) + "_reward_fn", RankOf(kind, player.Id), new JsonTree());
        var (waits, last, isPlayed) = (player.State.GetInt(prize) == Waits, book.GetInt("last_rank"), false);
        var end = Server.Agenda.NextTime(book.GetInt64("day_end"), Span.Day);
        for (; end <= Now; end += Span.Day)
            if (WasOpen(kind, end))
            {
                LeaveUnpaid();
                (waits, last, isPlayed) = (true, place, true);
            }
        book["day_end"] = end;
        // Nobody comes in any more to fetch the last one.
        if (!IsOpen(kind))
        {
            LeaveUnpaid();
            waits = false;
        }
        if (!unpaid.IsEmpty())
            Group<MailActions>().Send(player, "arena", kind == Ancient ? MailKind.AncientArenaPlace : MailKind.ArenaPlace,
                JsonTree.Create("reward", unpaid), $"{last}");
        Tell(prize, waits ? Waits : Taken);
        if (!isPlayed)
            return;
        book["last_rank"] = last;
        // Free ones are used first, so what is left of those he has bought stays his.
        var bought = Math.Min(player.State.GetInt(Name(kind) + "_attack_num"), book.GetInt("bought") + book.GetInt("buy_num"));
        (book["bought"], book["buy_num"]) = (bought, 0);
        Tell(Name(kind) + "_attack_num", Attempts + bought);

        void LeaveUnpaid()
        {
            if (waits && PrizeFor(last) is { } due)
                unpaid.AddNumberic(due);
        }

        void Tell(string what, int value)
        {
            if (player.State.GetInt(what) == value)
                return;
            player.State.SetInt(what, value);
            player.Tell(what, $"{value}");
        }
    }

    /// <summary>What a place brings; nothing for one that nobody has.</summary>
    JsonTree? PrizeFor(int place)
    {
        if (Steps.RowAt(Server.Tables["cross_arena_ranking_reward"], place, "start_rank", "end_rank") is not { } row)
            return null;
        var prize = row.GetSubJsonTree("reward")!.Clone();
        prize.AddNumberic(row.GetSubJsonTree("res")!);
        return prize;
    }

    public JsonTree? view(Player player, JsonTree request)
    {
        var kind = KindOf(request);
        if (!IsOpen(kind))
            return JsonTree.Create("close_time", Now);
        LiveOn(kind);
        var book = BookOf(player, kind);
        GiveUp(player, kind, book);
        var rank = RankOf(kind, player.Id);
        if (book.GetStringList("offer").Count == 0)
            Offer(kind, book, rank);
        return JsonTree.Create(
            "my_info", JsonTree.Create("attack_num", player.State[Name(kind) + "_attack_num"], "buy_num", book["buy_num"], "rank", rank,
                "history_rank", book["history_rank"], "name", player.Name, "sword", Strength(TeamOf(kind, player.Id))),
            "last_rank", book["last_rank"], "rank_time", book.GetInt64("day_end") - Now,
            "refresh_time", Math.Max(0, book.GetInt64("rested") - Now),
            "reward_fn", player.State[Name(kind) + "_reward_fn"], "pk_list", Opponents(kind, book));
    }

    public JsonTree? refreshRank(Player player, JsonTree request)
    {
        var kind = OpenKindOf(request);
        var book = BookOf(player, kind);
        if (Now < book.GetInt64("rested"))
            throw new Refusal("refresh_cooldown");
        book["rested"] = Now + Rest;
        Offer(kind, book, RankOf(kind, player.Id));
        return JsonTree.Create("refresh_time", Rest, "pk_list", Opponents(kind, book));
    }

    public JsonTree? buyTimes(Player player, JsonTree request)
    {
        var (kind, count) = (OpenKindOf(request), (int)request.Count("num"));
        var book = BookOf(player, kind);
        var bought = book.GetInt("buy_num");
        if (count > Server.Tables["cross_arena_challenge"].GetInt("buy_limit_num") - bought)
            throw new Refusal("arena_purchaseTimes");
        var prices = Enumerable.Range(bought + 1, count).Select(number => ArenaRules.AttackPrice(Server.Tables, number)).ToList();
        player.PayDiamonds(prices.Contains(-1) ? throw new Refusal(Refusal.BadRequest) : prices.Sum());
        book["buy_num"] = bought + count;
        player.State.AddInt(Name(kind) + "_attack_num", count);
        return JsonTree.Create("attack_num", player.State[Name(kind) + "_attack_num"], "money", player.Money);
    }

    public JsonTree? getRankReward(Player player, JsonTree request)
    {
        var kind = KindOf(request);
        var last = BookOf(player, kind).GetInt("last_rank");
        if (player.State.GetInt(Name(kind) + "_reward_fn") != Waits
            || PrizeFor(last) is not { } prize)
            throw new Refusal(Refusal.BadRequest);
        player.State.SetInt(Name(kind) + "_reward_fn", Taken);
        return JsonTree.Create("syncItem", player.Receive(prize));
    }

    public JsonTree? pkLog(Player player, JsonTree request)
    {
        var kind = KindOf(request);
        var book = BookOf(player, kind);
        GiveUp(player, kind, book);
        var all = LadderOf(kind).State.GetSubJsonTreeList("log");
        var own = Group<ArenaReplays>().Mark(player, Name(kind), book.GetSubJsonTreeList("log"));
        return JsonTree.Create("arenaLog", own, "new10_log", all.Take(LongestLog).ToList(), "top3_log", all.Where(static fight =>
            fight.GetInt("offensive.rank") <= Best || fight.GetInt("defensive.rank") <= Best).ToList());
    }

    [Command(": somebody attacks everybody in the arena")]
    public string challenge(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            Defend(player, Arena, BookOf(player, Arena));
        return "";
    }

    /// <summary>Lets a team attack the lord on a place that was offered. It costs an attempt.</summary>
    internal JsonTree Begin(Player player, JsonTree request)
    {
        var kind = OpenKindOf(request);
        var team = new List<JsonTree>();
        var (book, attempts) = (BookOf(player, kind), Name(kind) + "_attack_num");
        GiveUp(player, kind, book);
        // Whoever has lost tries again from the screen that says so, which knows of no attempts.
        if (player.State.GetInt(attempts) == 0)
            throw new Refusal("arena_no_attempts");
        var foe = Chosen(request, kind, book);
        if (foe == player.Id || !book.GetStringList("offer").Contains(foe))
            throw new Refusal(Refusal.BadRequest);
        foreach (var place in request.Tree("form_json").Values.OfType<JsonTree>())
        {
            var fighter = HeroActions.Find(player, place.Id("heroidu"));
            if (!team.Exists(other => other.GetString("id") == fighter.GetString("id")))
                team.Add(At(fighter, place.Number("hero_pos", 0, 8)));
        }
        if (team.Count is 0 or > 5)
            throw new Refusal(Refusal.BadRequest);

        player.State.AddInt(attempts, -1);
        book[Begun] = foe;
        Report(player, Deed.Arena);
        var heroes = new JsonTree();
        foreach (var hero in team)
            heroes[hero.GetString("id")] = hero;
        return JsonTree.Create("seed", Server.Chance.Next(), "hero_list", heroes,
            "campList", JsonTree.Create("1", team.ConvertAll(Fighter), "2", TeamOf(kind, foe).ConvertAll(Fighter)),
            "names", JsonTree.Create("1", player.Name, "2", Face(foe).GetString("name")),
            "lord", JsonTree.Create("1", Face(player.Id), "2", Face(foe)));
    }

    /// <summary>Hears how the fight that was begun last has ended; each counts once.</summary>
    internal JsonTree End(Player player, JsonTree request, JsonTree result)
    {
        var kind = KindOf(request);
        var (book, isWon) = (BookOf(player, kind), result.GetInt("winner") == 1);
        if (book.GetString(Begun) == "")
            throw new Refusal("msg_battle_unknown");
        var log = Finish(player, kind, book, isWon);
        Group<ArenaReplays>().Keep(player, Name(kind),
            JsonTree.Create("pk_key", $"{Now}", "pk_type", Fight, "replay", result.GetSubJsonTree("replay")));
        var rank = RankOf(kind, player.Id);
        book["history_rank"] = Math.Min(book.GetInt("history_rank"), rank);
        // Whoever has lost may try the same lord again.
        if (isWon)
            Offer(kind, book, rank);
        return JsonTree.Create("win", isWon ? Won : 0, "log", log.Clone());
    }

    /// <summary>A fight that was begun and has no end is lost.</summary>
    void GiveUp(Player player, int kind, JsonTree book)
    {
        if (book.GetString(Begun) != "")
            Finish(player, kind, book, isWon: false);
    }

    /// <summary>Books the end of the fight that was begun, for both.</summary>
    JsonTree Finish(Player player, int kind, JsonTree book, bool isWon)
    {
        var foe = book.GetString(Begun);
        book.Remove(Begun);
        // Taken before he loses his place: at midnight he may have earned a prize with it.
        var victim = Server.Players.Find(foe) is { HasAccount: true } lord ? Server.Players.Take(lord) : null;
        var log = Decide(kind, player.Id, foe, isWon);
        if (victim is not null)
            Remember(BookOf(victim, kind), log.Clone(), isHidden: true);
        log["pk_key"] = $"{Now}";
        Remember(book, log);
        return log;
    }

    /// <summary>A fight of the player's own, to be seen again.</summary>
    internal JsonTree? Replay(Player player, string key) => new[] { Arena, Ancient }
        .Select(kind => Group<ArenaReplays>().Find(player, Name(kind), key)).FirstOrDefault(static replay => replay is not null);

    /// <summary>Who defends the lord whom the player has chosen.</summary>
    internal List<JsonTree> TeamOfChosen(Player player, JsonTree request)
    {
        var kind = KindOf(request);
        return TeamOf(kind, Chosen(request, kind, BookOf(player, kind)));
    }

    /// <summary>Places change while the player thinks, so he names the lord whom he was shown there too.</summary>
    string Chosen(JsonTree request, int kind, JsonTree book) => request.OptionalId("foe") is { Length: > 0 } shown
        && book.GetStringList("offer").Find(id => Face(id).GetString("uid") == shown) is { } foe ? foe
        : LadderOf(kind).State.GetStringList("places").ElementAtOrDefault(request.Number("rank", 1) - 1)
            ?? throw new Refusal(Refusal.BadRequest);

    /// <summary>All fighters on their places.</summary>
    internal List<JsonTree> Rank(int kind) => [.. LadderOf(kind).State.GetStringList("places").Select((id, i) =>
    {
        var face = Face(id);
        face.Merge(JsonTree.Create("rank", i + 1, "sword", Strength(TeamOf(kind, id)), "kid", face["k"], "gSName", face["g_shortname"]));
        return face;
    })];

    internal static int KindOf(JsonTree request) => request.Number("ancient", Arena, Ancient);

    internal static long Strength(List<JsonTree> team) => team.Sum(static hero => hero.GetInt64("sword"));

    /// <summary>That of the ancient realm opens with the realm.</summary>
    bool IsOpen(int kind) => kind != Ancient || Group<CalendarActions>().RoundOf("ANCIENT_ARENA")?.Start <= Now;

    /// <summary>Whether the day with this end had some hours of play.</summary>
    bool WasOpen(int kind, long end) =>
        kind != Ancient || Group<CalendarActions>().RoundOf("ANCIENT_ARENA", end - Span.Day)?.Start < end;

    int OpenKindOf(JsonTree request)
    {
        var kind = KindOf(request);
        return IsOpen(kind) ? kind : throw new Refusal("arena_tips16");
    }

    /// <summary>What the player has of an arena. He enters it on the last place.</summary>
    JsonTree BookOf(Player player, int kind)
    {
        if (player.Notes.GetSubJsonTree(Name(kind)) is { } known)
            return known;
        var ladder = m_ladders.Take(LadderOf(kind));
        ladder.State.SetStringList("places", [.. ladder.State.GetStringList("places"), player.Id]);
        player.Notes.SetSubJsonTree(Name(kind), JsonTree.Create("day_end", Server.Clock.NextMidnight, "buy_num", 0, "last_rank", "",
            "history_rank", RankOf(kind, player.Id), "next_attack", Now + AttackPause));
        return player.Notes.GetSubJsonTree(Name(kind))!;
    }

    ArenaLadder LadderOf(int kind)
    {
        if (m_ladders.Find(Name(kind)) is { } known)
            return known;
        var ladder = m_ladders.Create(Name(kind));
        var all = Group<Neighbours>().All.Select(static lord => lord.Id)
            .Concat(Enumerable.Range(0, Guards).Select(static i => $"{GuardMark}{i}"));
        ladder.State.SetStringList("places", [.. all.OrderByDescending(id => Strength(TeamOf(kind, id)))]);
        return ladder;
    }

    /// <summary>The lords of the server fight too, about one in an hour.</summary>
    void LiveOn(int kind)
    {
        var ladder = m_ladders.Take(LadderOf(kind));
        var fights = Math.Min(LongestLog, (Now - ladder.State.GetInt64("time")) / Span.Hour);
        if (fights > 0)
            ladder.State.SetInt64("time", Now);
        for (; fights > 0; fights--)
        {
            var lords = ladder.State.GetStringList("places").FindAll(Group<Neighbours>().Has);
            var from = Server.Chance.Next(1, lords.Count);
            var (attacker, defender) = (lords[from], lords[Math.Max(0, from - Server.Chance.Next(1, 4))]);
            Decide(kind, attacker, defender,
                Strength(TeamOf(kind, attacker)) * (0.7 + Server.Chance.NextDouble()) > Strength(TeamOf(kind, defender)));
        }
    }

    /// <summary>The best place that a player has had; 0 when he never was there.</summary>
    internal static int BestPlace(Player player) => player.Notes.GetInt($"{Name(Arena)}.history_rank");

    int RankOf(int kind, string id) => LadderOf(kind).State.GetStringList("places").IndexOf(id) + 1;

    /// <summary>Chooses some of those who stand before a place; the first one meets those behind him.</summary>
    void Offer(int kind, JsonTree book, int rank)
    {
        var places = LadderOf(kind).State.GetStringList("places");
        var from = Math.Max(0, rank - 1 - Reach);
        book.SetStringList("offer", [.. places.Skip(from).Take(Reach + 1).Where((_, i) => from + i != rank - 1)
            .OrderBy(_ => Server.Chance.Next()).Take(Offered).OrderBy(places.IndexOf)]);
    }

    List<JsonTree> Opponents(int kind, JsonTree book) => book.GetStringList("offer").Select(id =>
    {
        var face = Face(id);
        face.Merge(JsonTree.Create("rank", RankOf(kind, id), "sword", Strength(TeamOf(kind, id))));
        return face;
    }).OrderBy(static foe => foe.GetInt("rank")).ToList();

    /// <summary>Somebody who stands near attacks the player. The server can't let heroes fight, so the stronger team wins.</summary>
    void Defend(Player player, int kind, JsonTree book)
    {
        var places = LadderOf(kind).State.GetStringList("places");
        var around = places.Skip(places.IndexOf(player.Id) - Reach).Take(2 * Reach)
            .Where(id => Server.Players.Find(id) is not { HasAccount: true }).ToList();
        // Other players attack by themselves.
        if (around.Count == 0)
            return;
        var foe = Server.Chance.Pick(around);
        var log = Decide(kind, foe, player.Id, Strength(TeamOf(kind, foe)) > Strength(TeamOf(kind, player.Id)));
        Remember(book, log, isHidden: true);
    }

    /// <param name="book">Of one of the two who have fought.</param>
    /// <param name="log">How that went.</param>
    /// <param name="isHidden">He hasn't seen the fight, and can't see it now.</param>
    /// <param name="list">Where his book has such fights.</param>
    internal static void Remember(JsonTree book, JsonTree log, bool isHidden = false, string list = "log")
    {
        if (isHidden)
            log["video_hide"] = 1;
        book.SetSubJsonTreeList(list, [log, .. book.GetSubJsonTreeList(list).Take(LongestLog - 1)]);
    }

    /// <summary>Gives both their places and writes the fight down.</summary>
    JsonTree Decide(int kind, string attacker, string defender, bool isWon)
    {
        var ladder = m_ladders.Take(LadderOf(kind));
        var places = ladder.State.GetStringList("places");
        var (from, to) = (places.IndexOf(attacker), places.IndexOf(defender));
        var climbs = isWon && to < from;
        if (climbs)
            (places[from], places[to]) = (defender, attacker);
        ladder.State.SetStringList("places", places);
        var log = JsonTree.Create("time", Now, "win", isWon ? Won : Lost, "rank_change", climbs ? Climbed : 1,
            "offensive", Side(attacker), "defensive", Side(defender));
        var shared = log.Clone();
        shared["video_hide"] = 1;
        ladder.State.SetSubJsonTreeList("log", [shared, .. ladder.State.GetSubJsonTreeList("log").Take(2 * LongestLog)]);
        return log;

        JsonTree Side(string id)
        {
            var side = Face(id);
            side["rank"] = places.IndexOf(id) + 1;
            return side;
        }
    }

    /// <summary>What everybody sees of a fighter.</summary>
    JsonTree Face(string id)
    {
        if (id.StartsWith(GuardMark, StringComparison.Ordinal))
            return JsonTree.Create("npc_id", id, "uid", id, "uidk", id, "name", "", "names", "",
                "head", "H1", "fashion", "H1", "lv", 1 + NumberOf(id) / 4);
        var lord = Group<Neighbours>().Get(id);
        var face = Group<ArmyReports>().Describe(lord);
        face.Merge(JsonTree.Create("uid", lord.Key, "names", lord.Name, "fashion", face["head"],
            "country_code", lord.State.GetString("lord.country_code")));
        return face;
    }

    /// <summary>The team that a lord has chosen, or his best heroes. Guards are the stronger, the higher their number.</summary>
    List<JsonTree> TeamOf(int kind, string id)
    {
        if (id.StartsWith(GuardMark, StringComparison.Ordinal))
            return [.. Enumerable.Range(0, 1 + NumberOf(id) / 14).Select(i =>
                At(Group<HeroActions>().Make(Group<HeroActions>().All[(NumberOf(id) + i) % 12], 1, 1 + NumberOf(id) / 4), 1 + 3 * i))];
        var lord = Group<Neighbours>().Get(id);
        var order = lord.State.GetSubJsonTree($"formation.{FormationOf(kind)}.order");
        return lord.HasAccount && order is { Count: > 0 }
            ? [.. HeroActions.Owned(lord).Where(hero => order.ContainsKey(hero.GetString("id")))
                .Select(hero => At(hero, order.GetInt(hero.GetString("id"))))]
            : [.. HeroActions.Owned(lord).OrderByDescending(static hero => hero.GetInt64("sword")).Take(5)
                .Select(static (hero, i) => At(hero, i))];
    }

    static int NumberOf(string guard) => int.Parse(guard[GuardMark.Length..]);

    internal static JsonTree At(JsonTree hero, int place)
    {
        var placed = hero.Clone();
        placed["hero_pos"] = place;
        return placed;
    }

    internal static JsonTree Fighter(JsonTree hero)
    {
        var fighter = hero.Clone();
        fighter.Merge(JsonTree.Create("heroid", hero["id"], "property", JsonTree.Create("lv", hero["lv"], "quality", hero["quality"])));
        return fighter;
    }
}
