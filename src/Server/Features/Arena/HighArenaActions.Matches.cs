namespace Crownmere.Server;

/// <remarks>The matches: each team fights the one of the same number. Whoever wins more rounds wins the match.</remarks>
public sealed partial class HighArenaActions
{
    const string Begun = "begun", Decided = "decided", Arena = "titles", OwnFights = "log", NextAttack = "next_attack", Defences = "defences";
    const int AttackPause = 8 * Span.Hour, LongestLog = 10, BestPlaces = 10;

    /// <summary>What a victory and a defeat are worth among equals, and what more counts for a stronger rival.</summary>
    const int Victory = 80, Defeat = -40, Edge = 40, PointsPerEdge = 20, Defended = 20;

    /// <summary>Coins for beating a lord of the lowest title; each higher one adds as many.</summary>
    const int Bounty = 30;

    /// <summary>The last fights of the player, of the best, and of all.</summary>
    public JsonTree? pkLog(Player player, JsonTree request)
    {
        var book = Open(player);
        GiveUp(player, book);
        var own = Group<ArenaReplays>().Mark(player, Arena, book.GetSubJsonTreeList(OwnFights));
        return JsonTree.Create("arenaLog", own, "top3_log", Latest(Climbs(player).Concat(own.Where(static log =>
                log.GetInt("win") == ArenaRules.Won && log.GetInt("rank_change") is >= 1 and <= BestPlaces))),
            "new10_log", Latest(OtherFights(player).Concat(own).Concat(book.GetSubJsonTreeList(Defences))));
    }

    /// <summary>Lets three teams attack one of the rivals. It costs an attempt.</summary>
    internal JsonTree Begin(Player player, JsonTree request)
    {
        var (book, key) = (Open(player, isPlay: true), request.Id("fuidk"));
        var teams = SavedTeams.ReadAll(player, request.Tree("form_json"));
        var foe = Rival(book, key);
        GiveUp(player, book);
        if (Attempts(book) <= 0)
            throw new Refusal("msg_code_812");
        book.AddInt($"{Today}.{Fought}", 1);
        if (book.GetInt($"{Today}.{Fought}") > Free)
            player.SpendLent(AttemptPrice);
        book[Begun] = foe.Id;
        Report(player, Deed.Arena);
        return JsonTree.Create("seed", Server.Chance.Next(), "names", JsonTree.Create("1", player.Name, "2", foe.Name),
            "lord", JsonTree.Create("1", Face(player), "2", Face(foe)),
            "campList", JsonTree.Create("1", Fighters(TeamsOf(player, teams)), "2", Fighters(TeamsOf(foe))));
    }

    /// <summary>Hears how the match that was begun last has ended; each counts once.</summary>
    internal JsonTree Finish(Player player, JsonTree result)
    {
        var book = Open(player);
        if (book.GetString(Begun) == "")
            throw new Refusal("msg_battle_unknown");
        var isWon = result.GetInt("winner") == 1;
        var (foe, change, coins) = Finish(player, book, isWon);
        Group<ArenaReplays>().Keep(player, Arena, JsonTree.Create("pk_key", $"{Now}", "pk_type", Fight,
            "lord", JsonTree.Create("1", Face(player), "2", Face(foe)), "replay", result.GetSubJsonTree("replay")));
        Offer(player, book);
        return JsonTree.Create("win", isWon ? ArenaRules.Won : 0, "score", change, "money", coins,
            "syncItem", new List<JsonTree> { player.Change(ItemIds.ArenaCoin, coins) });
    }

    /// <summary>Hears that nobody can turn the match any more, although a round is still to come.</summary>
    public void decided(Player player, JsonTree request)
    {
        var (book, result) = (Open(player), Group<CampaignActions>().ReadResult(request.Text("param2")));
        if (book.GetString(Begun) == "")
            throw new Refusal("msg_battle_unknown");
        book[Decided] = result.GetInt("winner");
    }

    /// <summary>A match that was begun and has no end is lost, unless the player had won it before he left.</summary>
    void GiveUp(Player player, JsonTree book)
    {
        if (book.GetString(Begun) == "")
            return;
        Earn(player, book);
        player.Change(ItemIds.ArenaCoin, Finish(player, book, isWon: book.GetInt(Decided) == 1).Coins);
    }

    /// <summary>Books the end of the match that was begun, for both.</summary>
    /// <returns>The rival, and what it brought the player.</returns>
    (Player Foe, int Change, int Coins) Finish(Player player, JsonTree book, bool isWon)
    {
        var foe = Neighbours.Get(book.GetString(Begun));
        book.Remove(Begun);
        book.Remove(Decided);
        Earn(player, book);
        var (mine, his) = (book.GetInt(Score), CurrentScore(foe, book));
        var change = Math.Clamp((int)(his - mine) / PointsPerEdge, -Edge, Edge) + (isWon ? Victory : Defeat);
        var coins = isWon ? BountyFor(foe, book) : 0;
        book[Score] = Math.Max(0, mine + change);

        var log = Log(Now, player, foe, isWon, change);
        log["pk_key"] = $"{Now}";
        log["rank_change"] = PlaceOf(player, book, Now);
        ArenaFights.Remember(book, log, list: OwnFights);
        if (foe.HasAccount && BookOf(Server.Players.Take(foe)) is { } other)
            ArenaFights.Remember(other, log.Clone(), isHidden: true, Defences);
        return (foe, change, coins);
    }

    internal JsonTree? Replay(Player player, string key) => Group<ArenaReplays>().Find(player, Arena, key);

    /// <summary>A rival's teams, and how strong each is.</summary>
    internal JsonTree ShowTeams(Player player, string key)
    {
        var (order, strengths) = (new JsonTree(), new JsonTree());
        foreach (var (i, team) in TeamsOf(Rival(Open(player), key)).Index())
        {
            order[$"{i + 1}"] = team.ConvertAll(static hero => JsonTree.Create("hero", hero));
            strengths[$"{i + 1}"] = ArenaFighters.Strength(team);
        }
        return JsonTree.Create("hformation", JsonTree.Create("order", order), "high_hsword", strengths);
    }

    void Offer(Player player, JsonTree book) =>
        book.SetStringList("rivals", [.. Peers(player).Take(Offered).Select(static lord => lord.Id)]);

    /// <summary>Some lords whose castles are about as large as the player's.</summary>
    IEnumerable<Player> Peers(Player player)
    {
        var castle = CityOf(player).Level(City.Castle);
        return Group<Contest>().Lords.Where(lord => lord.Id != player.Id)
            .OrderBy(lord => Math.Abs(CityOf(lord).Level(City.Castle) - castle)).ThenBy(static lord => !lord.HasAccount)
            .Take(Near).OrderBy(_ => Server.Chance.Next());
    }

    Player Rival(JsonTree book, string key) => book.GetStringList("rivals").ConvertAll(Neighbours.Get)
        .Find(lord => lord.Key == key) ?? throw new Refusal(Refusal.BadRequest);

    JsonTree DescribeRival(Player lord)
    {
        var rival = Face(lord);
        rival.Merge(JsonTree.Create("sword", TeamsOf(lord).Sum(ArenaFighters.Strength), "high_got", BountyFor(lord, null)));
        return rival;
    }

    int BountyFor(Player lord, JsonTree? book) => Bounty * (ArenaTitle.Of(Titles, CurrentScore(lord, book))?.Top ?? 1);

    long CurrentScore(Player lord, JsonTree? book) => Calendar.RoundOf("H_CROSS_ARENA") is { } round
        ? ScoreOf(lord, book is null ? round : SeasonOf(book), Now) : 0;

    JsonTree Face(Player lord)
    {
        var face = Group<ArmyReports>().Describe(lord);
        face.Merge(JsonTree.Create("names", lord.Name, "fashion", face["head"]));
        return face;
    }

    List<List<JsonTree>> TeamsOf(Player lord, JsonTree order) => [.. order.Values.OfType<JsonTree>().Select(team =>
        team.GetKeys().ConvertAll(id => ArenaFighters.At(HeroActions.Find(lord, id), team.GetInt(id))))];

    /// <summary>A lord of the server who lacks good heroes for three teams hires some who are like his best.</summary>
    List<List<JsonTree>> TeamsOf(Player lord)
    {
        if (lord.HasAccount)
            return TeamsOf(lord, SavedTeams.Defenders(lord));
        var best = HeroActions.Owned(lord).MaxBy(static hero => hero.GetInt64("sword"))!;
        var own = HeroActions.Owned(lord).FindAll(hero => hero.GetInt("lv") == best.GetInt("lv"));
        var size = Math.Clamp(CityOf(lord).Level(City.Castle) / 4, 1, CampaignRules.TeamSize);
        var hired = Group<HeroActions>().All.Except(own.Select(static hero => hero.GetString("id")))
            .Select(id => Group<HeroActions>().Make(id, best.GetInt("quality"), best.GetInt("lv")));
        var teams = new List<List<JsonTree>> { new(), new(), new() };
        foreach (var (i, hero) in own.Concat(hired).Take(ArenaRules.Teams * size).Index())
            teams[i % ArenaRules.Teams].Add(ArenaFighters.At(hero, i / ArenaRules.Teams));
        return teams;
    }

    static List<JsonTree> Fighters(List<List<JsonTree>> teams) => [.. teams.SelectMany(static (team, i) => team.Select(hero =>
    {
        var fighter = ArenaFighters.Fighter(hero);
        fighter["team_id"] = i + 1;
        return fighter;
    }))];

    /// <summary>Now and then a rival attacks. The server can't let heroes fight, so the stronger team wins its round.</summary>
    void Defend(Player player, JsonTree book)
    {
        book[NextAttack] = Now + AttackPause;
        // Other players attack by themselves.
        if (Peers(player).FirstOrDefault(static lord => !lord.HasAccount) is not { } foe)
            return;
        var held = TeamsOf(player).Zip(TeamsOf(foe), static (own, his) => ArenaFighters.Strength(own) >= ArenaFighters.Strength(his))
            .Count(static isHeld => isHeld);
        var isHeld = held * 2 > ArenaRules.Teams;
        Earn(player, book);
        book[Score] = Math.Max(0, book.GetInt(Score) + (isHeld ? Defended : -Defended));
        ArenaFights.Remember(book, Log(Now, foe, player, !isHeld, isHeld ? -Defended : Defended), isHidden: true, Defences);
    }

    static JsonTree Log(long time, Player attacker, Player defender, bool isWon, int change) => JsonTree.Create(
        "time", time, "win", isWon ? ArenaRules.Won : ArenaRules.Lost, "score_change", change, "video_hide", 0,
        "offensive", JsonTree.Create("uid", attacker.Key, "name", attacker.Name),
        "defensive", JsonTree.Create("uid", defender.Key, "name", defender.Name));

    static List<JsonTree> Latest(IEnumerable<JsonTree> logs) =>
        [.. logs.OrderByDescending(static log => log.GetInt64("time")).Take(LongestLog)];

    /// <summary>Fights among the lords of the server. They follow from the hour, so nothing is kept.</summary>
    IEnumerable<JsonTree> OtherFights(Player player)
    {
        var lords = Neighbours.Elders;
        var round = RoundOf(player)!;
        var first = Math.Max(round.Start / Span.Hour, Now / Span.Hour - LongestLog + 1);
        for (var hour = Math.Min(Now, round.End) / Span.Hour - 1; hour >= first; hour--)
        {
            var luck = Server.Realm.LuckOf(hour);
            var (from, isWon) = (luck.Next(lords.Count), luck.Next(3) > 0);
            var change = (isWon ? Victory : Defeat) + luck.Next(-Edge / 2, Edge / 2);
            var to = (from + luck.Next(1, lords.Count)) % lords.Count;
            var log = Log(hour * Span.Hour + luck.Next(Span.Hour), lords[from], lords[to], isWon, change);
            log["video_hide"] = 1;
            yield return log;
        }
    }

    /// <summary>Lords of the server who have come to a better place among the first, hour by hour.</summary>
    IEnumerable<JsonTree> Climbs(Player player)
    {
        var lords = Neighbours.Elders;
        var round = RoundOf(player)!;
        var before = Places(Math.Min(Now, round.End) / Span.Hour * Span.Hour);
        var since = Math.Max(round.Start, Now - 2 * LongestLog * Span.Hour);
        for (var time = Math.Min(Now, round.End) / Span.Hour * Span.Hour; time > since; time -= Span.Hour)
        {
            var (after, old) = (before, Places(time - Span.Hour));
            foreach (var (place, lord) in after.Take(BestPlaces).Index())
                if (old.IndexOf(lord) > place)
                {
                    var log = Log(time - 60 * (place + 1), lord, lord, true, 0);
                    (log["rank_change"], log["video_hide"]) = ($"{place + 1}", 1);
                    yield return log;
                }
            before = old;
        }

        List<Player> Places(long time) => [.. lords.OrderByDescending(lord => ScoreOf(lord, round, time))];
    }
}
