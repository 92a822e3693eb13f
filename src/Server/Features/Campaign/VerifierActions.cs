namespace Crownmere.Server;

/// <summary>Keeps the victories that players report, until a verifier has fought them again and says which are true.</summary>
[Answers("ClientAction2")]
public sealed class VerifierActions(GameServer server) : ActionGroup(server)
{
    const int MostKept = 50, Mainline = 4;
    const string Heroes = "heros";

    /// <summary>By a running number, the oldest first.</summary>
    readonly SortedDictionary<int, (Player Player, JsonTree Battle)> m_battles = [];
    int m_last;

    /// <summary>The battles that have waited longest for a verdict.</summary>
    public JsonTree? getAttackData(JsonTree request)
    {
        var battles = new JsonTree();
        foreach (var (key, (_, battle)) in m_battles.Take(request.Number("num")))
            battles[$"{key}"] = battle;
        return JsonTree.Create("pk_data", battles);
    }

    /// <summary>Takes the verdicts. Whoever has lied is named in the log.</summary>
    public JsonTree? setAttackList(JsonTree request)
    {
        foreach (var (name, verdict) in request.Tree("list").GetSubJsonTree("map") ?? new())
        {
            if (!int.TryParse(name, out var key) || !m_battles.Remove(key, out var kept))
                continue;
            var word = (verdict as JsonTree)?.GetString("error") switch
            {
                "ok" => "true",
                "error" => "forged",
                var trouble => "not settled: " + trouble,
            };
            Server.Options.Log($"The victory of {kept.Player.Key} in {kept.Battle.GetString("index")} is {word}.");
        }
        return null;
    }

    /// <summary>
    /// Keeps what it takes to fight a battle again. What the player has himself is taken from his records, not from his report.
    /// </summary>
    internal void Keep(Player player, string level, JsonTree? report)
    {
        if (report?.GetSubJsonTree("playerdata.1." + Heroes) is not { } team)
            return;
        var heroes = new JsonTree();
        foreach (var id in team.GetKeys())
            if (player.State.GetSubJsonTree($"{HeroActions.Roster}.{id}")?.Clone() is { } hero)
            {
                hero["hero_pos"] = player.State.GetInt64($"formation.{FormationActions.HangUpTeam}.order.{id}");
                heroes[id] = hero;
            }
        var side = JsonTree.Create("lv", player.State.GetInt64("lord.lv"), Heroes, heroes);
        var battle = JsonTree.Create("ver", report["ver"], "seed", report["seed"], "user_input", report["user_input"],
            "a_formation", report["a_formation"], "t", Server.Tables["misc"].GetInt("level_max_battle_time", 120),
            "playerdata", JsonTree.Create("1", side));
        m_battles[++m_last] = (player, JsonTree.Create("uni_key", $"{m_last}", "pk_type", Mainline, "index", level, "replay", battle));
        if (m_battles.Count > MostKept)
            m_battles.Remove(m_battles.Keys.First());
    }
}
