/*
 * Builds the five egg rankings, of lords or of alliances, and finds a player's place in them.
 * Ranking answers the client, while the feast's end and the shared prizes use Rank, PlaceOf and
 * Prizes directly. The length passed along is the share of play that is over, on which the scores
 * of lords without accounts depend; a finished round is ranked with 1.
 */
namespace Crownmere.Server;

/// <remarks>Who has handed in most eggs.</remarks>
public sealed partial class EasterActions
{
    const int Shown = 100;

    /// <summary>The ranking of a player's own alliance.</summary>
    const string Allies = "1";

    /// <summary>The rankings by their numbers: whether alliances are ranked, and where their prizes stand.</summary>
    static readonly Dictionary<string, (bool IsOfAlliances, string Table, string Prizes)> s_rankings = new()
    {
        [Allies] = (false, "easter_personal_rank", "1"), ["2"] = (false, "easter_rank", "1.1"), ["3"] = (false, "easter_rank", "2.1"),
        ["4"] = (true, "easter_rank", "1.2"), ["5"] = (true, "easter_rank", "2.2"),
    };

    /// <summary>1 ranks the lords of the player's alliance, 2 those of the kingdom, 3 all; 4 and 5 the alliances there.</summary>
    internal JsonTree Ranking(Player player, string type)
    {
        // Called only for its refusal when the feast isn't on.
        TakeBook(player);
        if (!s_rankings.ContainsKey(type))
            throw new Refusal(Refusal.BadRequest);
        var ranking = Rank(player, type, Round.Number, Length);
        // The place is sought in the whole ranking, so a lord at 250 learns it although just 100
        // rows are sent.
        return JsonTree.Create("rank_list", ranking.Take(Shown).ToList(), "my_rank", PlaceOf(player, ranking, type, Round.Number));
    }

    JsonTree? Prizes(string type) => Server.Tables[s_rankings[type].Table].GetSubJsonTree(s_rankings[type].Prizes);

    int PlaceOf(Player player, List<JsonTree> ranking, string type, int round)
    {
        // Without an alliance there is no list to search, so the place noted when he lost his last
        // one counts.
        if (type == Allies && Alliances.Of(player) is null)
            return PartedOf(player, round).GetInt(Place);
        // Lords are matched by "uidk", because Rank masks their "uid".
        var (column, own) = s_rankings[type].IsOfAlliances ? ("gid", Alliances.Of(player)?.Id) : ("uidk", player.Key);
        // FindIndex gives -1 for nobody, so 0 means no place.
        return ranking.FindIndex(row => row.GetString(column) == own) + 1;
    }

    List<JsonTree> Rank(Player player, string type, int round, double length)
    {
        if (s_rankings[type].IsOfAlliances)
            return RankAlliances(type == "4" ? MoveActions.HomeOf(player) : null, round, length);
        // For the ranking of allies, a player without an alliance gets an empty list.
        var all = type != Allies ? Group<RankingActions>().Rivals(player, ofWorld: type != "2")
            : Alliances.Of(player) is { } own ? Alliances.Members(own) : [];
        // Counted once per lord, since EggsOf goes through all alliances and the number serves
        // both as filter and as score.
        var eggs = all.ToDictionary(static lord => lord, lord => EggsOf(lord, round, length));
        var ranking = Group<Contest>().Rank(eggs.Keys.Where(lord => eggs[lord] > 0), lord => eggs[lord]);
        // The right side is read in full before anything is assigned, so "uidk" still gets the
        // unmasked key.
        foreach (var row in ranking)
            (row["num"], row["uid"], row["uidk"]) = (row["score"], PlayerKey.Mask(row.GetString("uid")), row["uid"]);
        return ranking;
    }

    /// <param name="k">The kingdom; null for the world.</param>
    List<JsonTree> RankAlliances(int? k, int round, double length) =>
    [
        .. Alliances.All.Where(alliance => k is null || alliance.State.GetInt("s_id") == k)
            .Select(alliance => (Alliance: alliance, Score: ScoreOf(alliance, round, length)))
            .Where(static one => one.Score > 0).OrderByDescending(static one => one.Score).Select((one, i) =>
            {
                // The rank is the position after sorting, so two alliances with 500 eggs each
                // stand at 1 and 2, not both at 1.
                var state = one.Alliance.State;
                var leader = Neighbours.Get(one.Alliance.LeaderId);
                return JsonTree.Create("rank", i + 1, "gid", one.Alliance.Id, "num", one.Score, "g_img", state["g_img"],
                    "gName", state["g_name"], "gSName", state["g_s_name"], "gKid", state["s_id"], "kid", MoveActions.HomeOf(leader),
                    "cu_name", leader.Name, "lang", state.GetString("lang"), "country_code", state.GetString("country_code"));
            }),
    ];
}

/// <summary>Shows the rankings of the spring feast.</summary>
[Answers("RankingAction")]
public sealed class EasterRankings(GameServer server) : ActionGroup(server)
{
    /// <summary>
    /// Ranking refuses a type that isn't among the five.
    /// </summary>
    public JsonTree? getEasterRank(Player player, JsonTree request) => Group<EasterActions>().Ranking(player, request.Id("type"));
}
