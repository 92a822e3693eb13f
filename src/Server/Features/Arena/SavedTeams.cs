using static Crownmere.CampaignRules;

namespace Crownmere.Server;

/// <summary>The teams that players save for the advanced arena: three that defend together, and some to choose from later.</summary>
public sealed class SavedTeams(GameServer server) : ActionGroup(server)
{
    const string Kept = "teams_kept", Order = "order";

    /// <summary>His best heroes defend him in both arenas, and fight his way through the campaign.</summary>
    public override void MakeVeteran(Player player)
    {
        var team = new JsonTree();
        foreach (var (i, hero) in HeroActions.Owned(player).OrderByDescending(static hero => hero.GetInt64("sword")).Take(TeamSize).Index())
            team[hero.GetString("id")] = i;
        foreach (var number in (ReadOnlySpan<int>)[FormationActions.HangUpTeam, ArenaFighters.FormationOf(ArenaRules.Arena),
            ArenaFighters.FormationOf(ArenaRules.Ancient)])
            player.State.SetSubJsonTree($"formation.{number}.{Order}", team.Clone());
    }

    /// <summary>What arenas ask for; nothing for other teams.</summary>
    internal JsonTree? View(Player player, JsonTree request) => !request.ContainsKey("ancient") ? null : request.Number("type") switch
    {
        0 => JsonTree.Create("formation", KeptBy(player)),
        ArenaRules.Defence => Reply(ArenaRules.Defence, Defenders(player)),
        _ => null,
    };

    /// <summary>Saves what belongs to the advanced arena; nothing happens for other teams.</summary>
    internal JsonTree? Save(Player player, JsonTree request)
    {
        var (form, sent) = (request.Number("form"), request.Tree("form_json"));
        if (!request.ContainsKey("ancient") || form != ArenaRules.DefenceForm && form is < 1 or > ArenaRules.MostSaved)
            return null;
        if (form == ArenaRules.DefenceForm)
        {
            player.State.SetSubJsonTree($"formation.{ArenaRules.Defence}.{Order}", ReadAll(player, sent));
            return Reply(ArenaRules.DefenceForm, Defenders(player));
        }
        var teams = player.Notes.GetSubJsonTreeList(Kept).ToList();
        if (form > teams.Count + 1)
            throw new Refusal(Refusal.BadRequest);
        if (form <= teams.Count)
            teams.RemoveAt(form - 1);
        if (request.Number("del") != 1)
            teams.Insert(form - 1, Read(player, sent, []) is { Count: > 0 } team ? team : throw new Refusal(Refusal.BadRequest));
        player.Notes.SetSubJsonTreeList(Kept, teams);
        return JsonTree.Create("formation", KeptBy(player));
    }

    /// <summary>Reads three teams that a client has sent. A hero can stand in one of them only.</summary>
    internal static JsonTree ReadAll(Player player, JsonTree sent)
    {
        var (teams, taken) = (new JsonTree(), new HashSet<string>());
        for (var i = 1; i <= ArenaRules.Teams; i++)
            teams[$"{i}"] = Read(player, sent.Tree($"{i}"), taken);
        return taken.Count == 0 ? throw new Refusal(Refusal.BadRequest) : teams;
    }

    /// <summary>Who defends a player: the teams that he has saved, or else his best heroes, dealt out among three.</summary>
    internal static JsonTree Defenders(Player player)
    {
        if (player.State.GetSubJsonTree($"formation.{ArenaRules.Defence}.{Order}") is { } saved)
            return saved;
        var teams = JsonTree.Create("1", new JsonTree(), "2", new JsonTree(), "3", new JsonTree());
        var best = HeroActions.Owned(player).OrderByDescending(static hero => hero.GetInt64("sword")).Take(ArenaRules.Teams * TeamSize);
        foreach (var (i, hero) in best.Index())
            teams.GetSubJsonTree($"{i % ArenaRules.Teams + 1}")![hero.GetString("id")] = i / ArenaRules.Teams;
        return teams;
    }

    static JsonTree Reply(int number, JsonTree order) =>
        JsonTree.Create("formation", JsonTree.Create($"{number}", JsonTree.Create(Order, order)));

    /// <summary>The kept teams, numbered from 1 without a gap.</summary>
    static JsonTree KeptBy(Player player)
    {
        var teams = new JsonTree();
        foreach (var (i, team) in player.Notes.GetSubJsonTreeList(Kept).Index())
            teams[$"{i + 1}"] = JsonTree.Create(Order, team);
        return teams;
    }

    /// <returns>The places of the heroes by their ids.</returns>
    static JsonTree Read(Player player, JsonTree sent, HashSet<string> taken)
    {
        var team = new JsonTree();
        foreach (var place in sent.Values.OfType<JsonTree>())
        {
            var hero = HeroActions.Find(player, place.Id("heroidu")).GetString("id");
            team[hero] = taken.Add(hero) ? place.Number("hero_pos", 0, LastPlace) : throw new Refusal(Refusal.BadRequest);
        }
        return team.Count > TeamSize || team.Values.Distinct().Count() < team.Count ? throw new Refusal(Refusal.BadRequest) : team;
    }
}
