namespace Crownmere.Server;

/// <summary>The teams that heroes form.</summary>
[Answers("AttackAction")]
public sealed class FormationActions(GameServer server) : ActionGroup(server)
{
    internal const int HangUpTeam = 1;

    const int Defence = 2, WallTeam = 7, LastTeam = 99;

    public override void Prepare(Player player)
    {
        player.Default($"formation.{HangUpTeam}.order", new JsonTree());
        if (player.State.GetSubJsonTree($"formation.{HangUpTeam}.order")!.Count == 0)
            player.State.SetSubJsonTree($"formation.{HangUpTeam}.order", Server.Tables["new_player"].GetSubJsonTree("team")!.Clone());
    }

    /// <summary>The heroes who defend the wall, by their places. Until a player chooses some, the best who are at home do.</summary>
    internal JsonTree OnWall(Player player)
    {
        var heroes = new JsonTree();
        foreach (var (hero, place) in player.State.GetTree($"formation.{WallTeam}.order"))
            heroes[$"{place}"] = hero;
        if (heroes.IsEmpty())
            foreach (var (place, hero) in BestAtHome(player).Take(CityOf(player).Row(City.Castle)?.GetInt("effect.hero_limit") ?? 0).Index())
                heroes[$"{place + 1}"] = hero;
        return heroes;
    }

    /// <summary>Who leads the defence now. For each hero of the wall who is out, the best who is at home stands in.</summary>
    internal List<string> Guards(Player player)
    {
        var heroes = OnWall(player).Values.OfType<string>().ToList();
        return [.. heroes.Where(hero => IsAtHome(player, hero)).Concat(BestAtHome(player).Except(heroes)).Take(heroes.Count)];
    }

    /// <summary>A player's heroes who are at home. The lords whom the server plays have those on their wall.</summary>
    IEnumerable<string> BestAtHome(Player player) => !player.HasAccount ? []
        : player.State.GetTree(HeroActions.Roster).GetKeys().Where(hero => IsAtHome(player, hero))
            .OrderByDescending(hero => player.State.GetInt($"{HeroActions.Roster}.{hero}.lv"));

    /// <summary>A lord whom somebody holds captive fights as little as those who march.</summary>
    static bool IsAtHome(Player player, string hero) => player.State.GetInt($"{HeroActions.Roster}.{hero}.march") == 0
        && (hero != player.State.GetString("lord.head") || !MarchActions.IsLordAbsent(player));

    /// <summary>The saved teams. Without heroes they are empty, and the city opens without its battle.</summary>
    public JsonTree? viewFormation(Player player, JsonTree request) =>
        Group<SavedTeams>().View(player, request) ?? JsonTree.Create("formation", player.State["formation"]);

    /// <summary>Puts the heroes of a team in their places; type 2 is the defence of the wall.</summary>
    public JsonTree? setFormation(Player player, JsonTree request)
    {
        if (Group<SavedTeams>().Save(player, request) is { } saved)
            return saved;
        var (places, order) = (request.Tree("form_json"), new JsonTree());
        var team = request.Number("form") switch
        {
            ArenaRules.ArenaForm => ArenaFighters.FormationOf(ArenaRules.Arena),
            ArenaRules.AncientForm => ArenaFighters.FormationOf(ArenaRules.Ancient),
            _ => request.Number("type", 1, LastTeam),
        };
        foreach (var place in places.GetKeys())
        {
            var hero = places.Tree(place).Id("heroidu");
            if (player.State.HaveOwnValue($"{HeroActions.Roster}.{hero}"))
                order[hero] = int.TryParse(place, out _) ? place : throw new Refusal(Refusal.BadRequest);
        }
        team = team == Defence ? WallTeam : team;
        player.State.SetSubJsonTree($"formation.{team}.order", order);
        return JsonTree.Create("formation", player.State["formation"]);
    }

    /// <summary>How the soldiers stand in battle.</summary>
    public JsonTree? setSoldierFormation(Player player, JsonTree request)
    {
        player.State.SetInt("soldier_formation", Check(player, request.Number("type")));
        return JsonTree.Create("soldier_formation", player.State["soldier_formation"]);
    }

    /// <summary>Refuses a formation that a lord doesn't know.</summary>
    internal int Check(Player player, int formation) =>
        TroopFormation.All.Any(one =>
            one.Id == formation && one.IsKnown(Server.Tables["tolvar_technology"], player.State.GetSubJsonTree("techView.tech")))
            ? formation : throw new Refusal(Refusal.BadRequest);
}
