namespace Crownmere.Server;

/// <summary>Who stands on which place of an arena: ids of lords, the best first, and those of guards who fill it up.</summary>
public sealed class ArenaLadder : Record;

/// <summary>
/// The ladders of both arenas: whoever beats a better lord takes his place. That of the ancient realm has the same rules and opens with it.
/// </summary>
public sealed class ArenaLadders(GameServer server) : ActionGroup(server)
{
    internal const int LongestLog = 10, AttackPause = 8 * Span.Hour;

    readonly Records<ArenaLadder> m_ladders = new(server, "arena");

    ArenaFighters Fighters => Group<ArenaFighters>();

    /// <summary>What the client calls the two arenas.</summary>
    internal static string Name(int kind) => kind == ArenaRules.Ancient ? "ancient_arena" : "arena";

    internal static int KindOf(JsonTree request) => request.Number("ancient", ArenaRules.Arena, ArenaRules.Ancient);

    internal int OpenKindOf(JsonTree request)
    {
        var kind = KindOf(request);
        return IsOpen(kind) ? kind : throw new Refusal("arena_tips16");
    }

    /// <summary>That of the ancient realm opens with the realm.</summary>
    internal bool IsOpen(int kind) => kind != ArenaRules.Ancient || Calendar.RoundOf("ANCIENT_ARENA")?.Start <= Now;

    /// <summary>Whether the day with this end had some hours of play.</summary>
    internal bool WasOpen(int kind, long end) =>
        kind != ArenaRules.Ancient || Calendar.RoundOf("ANCIENT_ARENA", end - Span.Day)?.Start < end;

    /// <summary>What the player has of an arena. He enters it on the last place.</summary>
    internal JsonTree BookOf(Player player, int kind)
    {
        if (player.Notes.GetSubJsonTree(Name(kind)) is { } known)
            return known;
        var ladder = m_ladders.Take(LadderOf(kind));
        ladder.State.SetStringList("places", [.. ladder.State.GetStringList("places"), player.Id]);
        player.Notes.SetSubJsonTree(Name(kind), JsonTree.Create("day_end", Server.Clock.NextMidnight, "buy_num", 0, "last_rank", "",
            "history_rank", RankOf(kind, player.Id), "next_attack", Now + AttackPause));
        return player.Notes.GetSubJsonTree(Name(kind))!;
    }

    /// <summary>The best place that a player has had; 0 when he never was there.</summary>
    internal static int BestPlace(Player player) => player.Notes.GetInt($"{Name(ArenaRules.Arena)}.history_rank");

    /// <summary>The ids of all fighters, the best first.</summary>
    internal List<string> Places(int kind) => LadderOf(kind).State.GetStringList("places");

    internal int RankOf(int kind, string id) => Places(kind).IndexOf(id) + 1;

    /// <summary>All fighters on their places.</summary>
    internal List<JsonTree> Rank(int kind) => [.. Places(kind).Select((id, i) =>
    {
        var face = Fighters.Face(id);
        face.Merge(JsonTree.Create("rank", i + 1, "sword", Fighters.StrengthOf(kind, id), "kid", face["k"], "gSName", face["g_shortname"]));
        return face;
    })];

    /// <summary>The last fights of all.</summary>
    internal List<JsonTree> Log(int kind) => LadderOf(kind).State.GetSubJsonTreeList("log");

    /// <summary>Puts a lord on a place; whoever stands there and behind it goes down by one.</summary>
    internal void Put(int kind, string id, int place)
    {
        var ladder = m_ladders.Take(LadderOf(kind));
        var places = ladder.State.GetStringList("places");
        places.Remove(id);
        places.Insert(place - 1, id);
        ladder.State.SetStringList("places", places);
    }

    /// <summary>The lords of the server fight too, about one in an hour.</summary>
    internal void LiveOn(int kind)
    {
        var ladder = m_ladders.Take(LadderOf(kind));
        var fights = Math.Min(LongestLog, (Now - ladder.State.GetInt64("time")) / Span.Hour);
        if (fights > 0)
            ladder.State.SetInt64("time", Now);
        for (; fights > 0; fights--)
        {
            var lords = ladder.State.GetStringList("places").FindAll(Neighbours.Has);
            var from = Server.Chance.Next(1, lords.Count);
            var (attacker, defender) = (lords[from], lords[Math.Max(0, from - Server.Chance.Next(1, 4))]);
            Decide(kind, attacker, defender,
                Fighters.StrengthOf(kind, attacker) * (0.7 + Server.Chance.NextDouble()) > Fighters.StrengthOf(kind, defender));
        }
    }

    /// <summary>Gives both their places and writes the fight down.</summary>
    internal JsonTree Decide(int kind, string attacker, string defender, bool isWon)
    {
        var ladder = m_ladders.Take(LadderOf(kind));
        var places = ladder.State.GetStringList("places");
        var (from, to) = (places.IndexOf(attacker), places.IndexOf(defender));
        var climbs = isWon && to < from;
        if (climbs)
            (places[from], places[to]) = (defender, attacker);
        ladder.State.SetStringList("places", places);
        var log = JsonTree.Create("time", Now, "win", isWon ? ArenaRules.Won : ArenaRules.Lost,
            "rank_change", climbs ? ArenaRules.Climbed : 1,
            "offensive", Side(attacker), "defensive", Side(defender));
        var shared = log.Clone();
        shared["video_hide"] = 1;
        ladder.State.SetSubJsonTreeList("log", [shared, .. ladder.State.GetSubJsonTreeList("log").Take(2 * LongestLog)]);
        return log;

        JsonTree Side(string id)
        {
            var side = Fighters.Face(id);
            side["rank"] = places.IndexOf(id) + 1;
            return side;
        }
    }

    ArenaLadder LadderOf(int kind)
    {
        if (m_ladders.Find(Name(kind)) is { } known)
            return known;
        var ladder = m_ladders.Create(Name(kind));
        ladder.State.SetStringList("places", [.. Fighters.Firsts(kind)]);
        return ladder;
    }
}
