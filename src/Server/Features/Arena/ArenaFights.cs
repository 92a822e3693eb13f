using static Crownmere.Server.ArenaLadders;

namespace Crownmere.Server;

/// <summary>The fights of both arenas: a lord's own, which his client decides, and those of others against him.</summary>
public sealed class ArenaFights(GameServer server) : ActionGroup(server)
{
    internal const int Fight = 15;

    const string Begun = "begun";

    ArenaLadders Ladders => Group<ArenaLadders>();

    ArenaFighters Fighters => Group<ArenaFighters>();

    /// <summary>Whoever left while he fought has given up.</summary>
    public override void Greet(Player player, JsonTree info)
    {
        foreach (var kind in (ReadOnlySpan<int>)[ArenaRules.Arena, ArenaRules.Ancient])
            if (player.Notes.GetSubJsonTree(Name(kind)) is { } book)
                GiveUp(player, kind, book);
    }

    [Command(": somebody attacks everybody in the arena")]
    public void challenge(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            Defend(player, ArenaRules.Arena, Ladders.BookOf(player, ArenaRules.Arena));
    }

    /// <summary>Lets a team attack the lord on a place that was offered. It costs an attempt.</summary>
    internal JsonTree Begin(Player player, JsonTree request)
    {
        var kind = Ladders.OpenKindOf(request);
        var team = new List<JsonTree>();
        var (book, attempts) = (Ladders.BookOf(player, kind), Name(kind) + "_attack_num");
        GiveUp(player, kind, book);
        // Whoever has lost tries again from the screen that says so, which knows of no attempts.
        if (player.State.GetInt(attempts) == 0)
            throw new Refusal("arena_no_attempts");
        var foe = Group<ArenaActions>().Chosen(request, kind, book);
        if (foe == player.Id || !book.GetStringList("offer").Contains(foe))
            throw new Refusal(Refusal.BadRequest);
        foreach (var place in request.Tree("form_json").Values.OfType<JsonTree>())
        {
            var fighter = HeroActions.Find(player, place.Id("heroidu"));
            if (!team.Exists(other => other.GetString("id") == fighter.GetString("id")))
                team.Add(ArenaFighters.At(fighter, place.Number("hero_pos", 0, 8)));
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
            "campList", JsonTree.Create("1", team.ConvertAll(ArenaFighters.Fighter),
                "2", Fighters.TeamOf(kind, foe).ConvertAll(ArenaFighters.Fighter)),
            "names", JsonTree.Create("1", player.Name, "2", Fighters.Face(foe).GetString("name")),
            "lord", JsonTree.Create("1", Fighters.Face(player.Id), "2", Fighters.Face(foe)));
    }

    /// <summary>Hears how the fight that was begun last has ended; each counts once.</summary>
    internal JsonTree End(Player player, JsonTree request, JsonTree result)
    {
        var kind = KindOf(request);
        var (book, isWon) = (Ladders.BookOf(player, kind), result.GetInt("winner") == 1);
        if (book.GetString(Begun) == "")
            throw new Refusal("msg_battle_unknown");
        var log = Finish(player, kind, book, isWon);
        Group<ArenaReplays>().Keep(player, Name(kind),
            JsonTree.Create("pk_key", $"{Now}", "pk_type", Fight, "replay", result.GetSubJsonTree("replay")));
        var rank = Ladders.RankOf(kind, player.Id);
        book["history_rank"] = Math.Min(book.GetInt("history_rank"), rank);
        // Whoever has lost may try the same lord again.
        if (isWon)
            Group<ArenaActions>().Offer(kind, book, rank);
        return JsonTree.Create("win", isWon ? ArenaRules.Won : 0, "log", log.Clone());
    }

    /// <summary>A fight of the player's own, to be seen again.</summary>
    internal JsonTree? Replay(Player player, string key) => new[] { ArenaRules.Arena, ArenaRules.Ancient }
        .Select(kind => Group<ArenaReplays>().Find(player, Name(kind), key)).FirstOrDefault(static replay => replay is not null);

    /// <summary>A fight that was begun and has no end is lost.</summary>
    internal void GiveUp(Player player, int kind, JsonTree book)
    {
        if (book.GetString(Begun) != "")
            Finish(player, kind, book, isWon: false);
    }

    /// <summary>Somebody who stands near attacks the player. The server can't let heroes fight, so the stronger team wins.</summary>
    internal void Defend(Player player, int kind, JsonTree book)
    {
        var places = Ladders.Places(kind);
        var around = places.Skip(places.IndexOf(player.Id) - ArenaActions.Reach).Take(2 * ArenaActions.Reach)
            .Where(id => Server.Players.Find(id) is not { HasAccount: true }).ToList();
        // Other players attack by themselves.
        if (around.Count == 0)
            return;
        var foe = Server.Chance.Pick(around);
        var log = Ladders.Decide(kind, foe, player.Id, Fighters.StrengthOf(kind, foe) > Fighters.StrengthOf(kind, player.Id));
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

    /// <summary>Books the end of the fight that was begun, for both.</summary>
    JsonTree Finish(Player player, int kind, JsonTree book, bool isWon)
    {
        var foe = book.GetString(Begun);
        book.Remove(Begun);
        // Taken before he loses his place: at midnight he may have earned a prize with it.
        var victim = Server.Players.Find(foe) is { HasAccount: true } lord ? Server.Players.Take(lord) : null;
        var log = Ladders.Decide(kind, player.Id, foe, isWon);
        if (victim is not null)
            Remember(Ladders.BookOf(victim, kind), log.Clone(), isHidden: true);
        log["pk_key"] = $"{Now}";
        Remember(book, log);
        return log;
    }
}
