namespace Crownmere;

/// <remarks>
/// The ways in which teams are written. The server gives the places of heroes by their ids, and takes the heroes by their places. Teams
/// of a set are numbered from "1".
/// </remarks>
public sealed partial class UISelectTeam
{
    /// <summary>The player's own heroes of teams as the server gives them.</summary>
    public static List<List<HeroInfo>> FormatTeamDataFromServerFormat(JsonTree? teams) =>
        ReadSet(teams, static (id, team) => (id, team.GetInt(id)));

    /// <summary>The player's own heroes of teams as the server takes them.</summary>
    public static List<List<HeroInfo>> FormatTeamDataFromClientFormat(JsonTree? teams) =>
        ReadSet(teams, static (place, team) => (team.GetString(place + ".heroidu"), team.GetInt(place + ".hero_pos")));

    public static List<TeamInfo> FormatTeamData2(JsonTree? teams) =>
        FormatTeamDataFromClientFormat(teams).ConvertAll(static heroes => new TeamInfo(heroes, 0));

    /// <summary>Turns teams as the server gives them into teams as it takes them.</summary>
    public static JsonTree? FormatServerSideTeamData(JsonTree? teams)
    {
        if (teams is null)
            return null;
        var set = new JsonTree();
        foreach (var (number, team) in teams.Rows)
            set[number] = Write(team.GetKeys().Select(id => (id, team.GetInt(id))));
        return set;
    }

    /// <summary>The teams that are being chosen, as the server takes them.</summary>
    public static JsonTree GetTeam()
    {
        var set = new JsonTree();
        foreach (var (i, team) in s_teamInfo.Index())
            set[$"{i + 1}"] = Write(team.team.Select(static info => (info.hero.GetString("id"), info.heroPos)));
        return set;
    }

    /// <summary>Whether two saved teams have the same heroes in the same places.</summary>
    public static bool IsSameTeam(JsonTree? teamA, JsonTree? teamB) => teamA is not null && teamB is not null && teamA.Count == teamB.Count
        && teamA.GetKeys().TrueForAll(id => teamB.ContainsKey(id) && teamA.GetInt(id) == teamB.GetInt(id));

    public bool IsSameWithCurrentTeam(JsonTree team) => Current.IsSameTeam(team);

    /// <summary>The opponent's teams from the front to the rear.</summary>
    public JsonTree GetBTeam()
    {
        var set = new JsonTree();
        foreach (var (i, team) in m_bTeamInfo.Index())
        {
            FormationController.SortHeros(team.team);
            var heroes = new JsonTree();
            foreach (var (place, info) in team.team.Index())
                heroes[$"{place}"] = JsonTree.Create("heroidu", info.hero.GetString("id"), "hero_pos", info.heroPos,
                    "lv", info.hero.GetInt("lv"), "quality", info.hero.GetInt("quality"));
            set[$"{i + 1}"] = heroes;
        }
        return set;
    }

    /// <summary>The heroes of the team that shows, from the front to the rear.</summary>
    public List<JsonTree> GetTeamHeros()
    {
        FormationController.SortHeros(Current.team);
        return Current.team.ConvertAll(static info => info.hero);
    }

    static JsonTree Write(IEnumerable<(string Id, int Place)> heroes)
    {
        var team = new JsonTree();
        foreach (var (id, place) in heroes)
            team[place.ToString()] = JsonTree.Create("heroidu", id, "hero_pos", place);
        return team;
    }

    /// <summary>A missing team is empty, and heroes whom the player no longer has stay away.</summary>
    static List<List<HeroInfo>> ReadSet(JsonTree? teams, Func<string, JsonTree, (string Id, int Place)> read) =>
    [
        .. Enumerable.Range(1, teams?.Count ?? 0).Select(i => teams!.GetTree($"{i}")).Select(team =>
            team.GetKeys().Select(key => read(key, team)).Where(static hero => Heroes.IsOwnHero(hero.Id))
                .Select(static hero => new HeroInfo(Heroes.GetHeroByID(hero.Id)!, hero.Place)).ToList()),
    ];
}
