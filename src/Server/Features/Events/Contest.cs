namespace Crownmere.Server;

/// <summary>
/// Turns scores into rankings. What the lords of the server score in events follows from who they are and from the time, so nothing is
/// kept.
/// </summary>
public sealed class Contest(GameServer server) : ActionGroup(server)
{
    /// <summary>
    /// All who compete in events, whatever kingdom they live in: some lords of the server, and everybody who has an account. Rankings and
    /// rivals come from here.
    /// </summary>
    internal IEnumerable<Player> Lords => Neighbours.Competitors.Union(Server.Players.WithAccount);

    /// <summary>All who take part, the best first, as the client's ranking rows show them.</summary>
    internal List<JsonTree> Rank(IEnumerable<Player> lords, Func<Player, long> scoreOf) =>
        Rank(lords.Select(lord => (lord, scoreOf(lord))));

    List<JsonTree> Rank(IEnumerable<(Player Lord, long Score)> lords) =>
        [.. lords.OrderByDescending(static one => one.Score).Select((one, i) =>
        {
            var row = Group<ArmyReports>().Describe(one.Lord);
            var alliance = Alliances.Of(one.Lord);
            row.Merge(JsonTree.Create("rank", i + 1, "score", one.Score, "uid", one.Lord.Key, "kid", MoveActions.HomeOf(one.Lord),
                "gSName", row["g_shortname"], "gName", row["gname"], "g_name", row["gname"],
                "gKid", alliance?.State.GetString("s_id") ?? "",
                "country_code", one.Lord.State.GetString("lord.country_code"), "lang", alliance?.State.GetString("lang") ?? "",
                "sex", one.Lord.State.GetInt("lord.sex")));
            return row;
        })];

    /// <summary>All who have scored, the best first, as ranking rows with the score also as "num".</summary>
    internal List<JsonTree> RankLords(IEnumerable<Player> lords, Func<Player, long> scoreOf)
    {
        var rows = Rank(lords.Select(lord => (Lord: lord, Score: scoreOf(lord))).Where(static one => one.Score > 0));
        rows.ForEach(static row => (row["num"], row["unionLang"]) = (row["score"], row["lang"]));
        return rows;
    }

    /// <summary>The alliances that have scored.</summary>
    internal List<JsonTree> RankAlliances(Func<Alliance, long> scoreOf) =>
        Number(Alliances.All.Select(alliance =>
            (Card: alliance.State, alliance.Id, Leader: Neighbours.Get(alliance.LeaderId), Score: scoreOf(alliance)))
            .Where(static one => one.Score > 0).Select(static one =>
                JsonTree.Create("gid", one.Id, "gName", one.Card["g_name"], "gSName", one.Card["g_s_name"],
                "g_name", one.Card["g_name"], "g_s_name", one.Card["g_s_name"], "g_img", one.Card["g_img"],
                "gKid", one.Card.GetString("s_id"), "kid", one.Card["s_id"],
                "country_code", one.Card["country_code"], "unionLang", one.Card["lang"], "cu_name", one.Leader.Name, "num", one.Score)));

    /// <summary>Sorts rows by their "num" and gives each its place.</summary>
    internal static List<JsonTree> Number(IEnumerable<JsonTree> rows) =>
        [.. rows.OrderByDescending(static row => row.GetInt64("num")).Select(static (row, i) =>
        {
            (row["rank"], row["score"]) = (i + 1, row["num"]);
            return row;
        })];

    /// <summary>What a client gets that asks for a ranking: a page of it, and its own place.</summary>
    /// <param name="isOwn">Whether a row is the player's own, or his alliance's.</param>
    internal static JsonTree Reply(List<JsonTree> ranking, Predicate<JsonTree> isOwn, int page = 1, int size = 200) => JsonTree.Create(
        "rank_list", ranking.Skip((page - 1) * size).Take(size).ToList(), "my_rank", ranking.Find(isOwn)?.GetInt("rank") ?? 0,
        "page", page, "page_max", (ranking.Count + size - 1) / size, "total", ranking.Count);

    /// <summary>How far a lord of the server has come. Some are quick and some begin late.</summary>
    /// <param name="best">What only the very best reach in the end.</param>
    internal static long ScoreOf(Player lord, long best, long start, long end, long now)
    {
        var luck = LuckOf(lord, (int)(start / Span.Hour));
        var (skill, delay) = (luck.NextDouble(), 0.5 + luck.NextDouble());
        return (long)(best * skill * Math.Pow(Math.Clamp((now - start) / (double)(end - start), 0, 1), delay));
    }

    /// <summary>
    /// How far a lord of the server has come in a round of an event. Rounds can be moved, so a lord's luck hangs on the number.
    /// </summary>
    /// <param name="length">How much of the round is over, from 0 to 1.</param>
    internal static long ScoreOf(Player lord, long best, int number, double length)
    {
        const int Unit = 10000;
        var start = number * 3600L;
        return ScoreOf(lord, best, start, start + Unit, start + (long)(Unit * length));
    }

    /// <summary>What a place brings, by rows with "reward" and the first and last place.</summary>
    internal static JsonTree? PrizeOf(JsonTree? rows, int place, string first = "rank_min", string last = "rank_max") =>
        Steps.RowAt(rows, place, first, last)?.GetSubJsonTree("reward");

    /// <summary>A lord's luck in something. Whoever asks for it again with the same number gets the same.</summary>
    internal static Random LuckOf(Player lord, int number) => Realm.DiceFor($"{lord.Id} {number}");
}
