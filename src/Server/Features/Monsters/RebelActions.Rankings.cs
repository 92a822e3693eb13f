using System.Globalization;

namespace Crownmere.Server;

/// <remarks>
/// Who has done best against the rebels. Alliances without any player have their scores by luck and time, as in other events; what happens
/// to a player's own alliance is kept.
/// </remarks>
public sealed partial class RebelActions
{
    /// <summary>How many rounds before this one players can look up, and how many places of each.</summary>
    const int Periods = 3, Places = 10;

    /// <summary>The best of the last rounds.</summary>
    internal JsonTree History(bool isOfAlliances)
    {
        var periods = new JsonTree();
        for (var i = 1; i <= Periods; i++)
        {
            var number = Round.Number - i;
            var end = Server.Clock.DateOf(EndOf(number));
            periods[$"{i}"] = JsonTree.Create("time", end.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture),
                "rank", (isOfAlliances ? RankAlliances(number, 1) : RankLords(number, 1)).Take(Places).ToList());
        }
        return JsonTree.Create("rank_list", periods);
    }

    /// <summary>When an earlier round ended.</summary>
    long EndOf(int round) => Round.End - (Round.Number - round) * Server.Tables["event_schedule"].GetInt64(Event + ".every") * Span.Day;

    bool HadPlayers(Alliance alliance, int round) =>
        alliance.People.Exists(id => !Neighbours.Has(id) && alliance.Members.GetInt64(id + ".join_time") < EndOf(round));

    /// <summary>How much of a round is over, from 0 to 1.</summary>
    double Length(Round round) => Math.Clamp((Now - round.Start) / (double)(round.End - round.Start), 0, 1);

    List<JsonTree> RankLords(int round, double length)
    {
        var scores = new Dictionary<Player, long>();
        foreach (var alliance in Alliances.All)
            foreach (var lord in Fighters(alliance, round))
                if (ScoreOf(alliance, lord, round, length) is > 0 and var score)
                    scores[lord] = score;
        foreach (var lord in Server.Players.WithAccount)
            if (lord.Notes.GetInt64($"{Past}.{round}") is > 0 and var past)
                scores[lord] = past;
            else if (PartedOf(lord, round).GetInt64(Score) is > 0 and var parted)
                scores[lord] = scores.GetValueOrDefault(lord) + parted;
        return Group<Contest>().Rank(scores.Keys, lord => scores[lord]);
    }

    List<JsonTree> RankAlliances(int round, double length) =>
        [.. Alliances.All.Select(alliance => (alliance.State, alliance.Id,
                Score: ScoreOf(alliance, round, length)))
            .Where(static one => one.Score > 0).OrderByDescending(static one => one.Score)
            .Select(static (one, i) => JsonTree.Create("rank", i + 1, "gid", one.Id, "score", one.Score,
                "gName", one.State.GetString("g_name"), "gSName", one.State.GetString("g_s_name"), "kid", one.State["s_id"]))];

    /// <summary>
    /// What a lord's prizes go by: his score, also with earlier allies, and what all have scored together. Those whom he has only joined
    /// after his own deeds don't count for him.
    /// </summary>
    (long Own, long All) ScoresOf(Player lord, int round, double length)
    {
        var (alliance, parted) = (Alliances.Of(lord), PartedOf(lord, round));
        var here = alliance is null ? 0 : AttackOf(alliance, round)?.GetInt64($"members.{lord.Id}.score") ?? 0;
        var own = here + parted.GetInt64(Score);
        var all = alliance is not null && (here > 0 || own == 0) ? ScoreOf(alliance, round, length) : 0;
        return (own, Math.Max(parted.GetInt64(Whole), all));
    }

    long ScoreOf(Alliance alliance, int round, double length) =>
        Fighters(alliance, round).Sum(lord => ScoreOf(alliance, lord, round, length));

    /// <summary>Who has stood by an alliance in a round. Whoever leaves it later doesn't change how that ended.</summary>
    IEnumerable<Player> Fighters(Alliance alliance, int round) => AttackOf(alliance, round) is { } attack
        ? attack.GetTree("members").GetKeys().Where(id => Neighbours.Has(id) || Server.Players.Find(id) is not null).Select(Neighbours.Get)
        : Alliances.Members(alliance);

    long ScoreOf(Alliance alliance, Player lord, int round, double length)
    {
        if (AttackOf(alliance, round) is { } attack)
            return attack.GetInt64($"members.{lord.Id}.score");
        if (lord.HasAccount || HadPlayers(alliance, round))
            return 0;
        var castle = CityOf(lord).Level(City.Castle);
        var level = Levels.GetKeys().Count(id => Levels.GetInt(id + ".b1_lv") <= castle);
        return Contest.ScoreOf(lord, level * PointsOfWave * Waves * (Waves + 1) / 2, round, length);
    }
}

/// <summary>Lists who did best against the rebels before.</summary>
[Answers("RankingAction")]
public sealed class RebelRankings(GameServer server) : ActionGroup(server)
{
    public JsonTree? rebelRankview(Player player, JsonTree request) =>
        Group<RebelActions>().History(request.Number("type", RebelRules.OfLords, RebelRules.OfAlliances) == RebelRules.OfAlliances);
}
