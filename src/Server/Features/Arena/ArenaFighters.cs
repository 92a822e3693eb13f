using static Crownmere.Server.ArenaLadders;

namespace Crownmere.Server;

/// <summary>Who fights in the arenas: lords with their teams, and guards on the places that no lord has.</summary>
public sealed class ArenaFighters(GameServer server) : ActionGroup(server)
{
    const int Guards = 40;
    const string GuardMark = "N";

    /// <summary>Where each arena's defenders are saved.</summary>
    internal static int FormationOf(int kind) => kind == ArenaRules.Ancient ? 8 : 6;

    /// <summary>Everybody who is there when an arena opens, the strongest first.</summary>
    internal IEnumerable<string> Firsts(int kind) => Neighbours.Competitors.Select(static lord => lord.Id)
        .Concat(Enumerable.Range(0, Guards).Select(static i => $"{GuardMark}{i}")).OrderByDescending(id => StrengthOf(kind, id));

    /// <summary>What everybody sees of a fighter.</summary>
    internal JsonTree Face(string id)
    {
        if (id.StartsWith(GuardMark, StringComparison.Ordinal))
            return JsonTree.Create("npc_id", id, "uid", id, "uidk", id, "name", "", "names", "",
                "head", "H1", "fashion", "H1", "lv", 1 + NumberOf(id) / 4);
        var lord = Neighbours.Get(id);
        var face = Group<ArmyReports>().Describe(lord);
        face.Merge(JsonTree.Create("uid", lord.Key, "names", lord.Name, "fashion", face["head"],
            "country_code", lord.State.GetString("lord.country_code")));
        return face;
    }

    /// <summary>The team that a lord has chosen, or his best heroes. Guards are the stronger, the higher their number.</summary>
    internal List<JsonTree> TeamOf(int kind, string id)
    {
        if (id.StartsWith(GuardMark, StringComparison.Ordinal))
            return [.. Enumerable.Range(0, 1 + NumberOf(id) / 14).Select(i =>
                At(Group<HeroActions>().Make(Group<HeroActions>().All[(NumberOf(id) + i) % 12], 1, 1 + NumberOf(id) / 4), 1 + 3 * i))];
        var lord = Neighbours.Get(id);
        var order = lord.State.GetSubJsonTree($"formation.{FormationOf(kind)}.order");
        return lord.HasAccount && order is { Count: > 0 }
            ? [.. HeroActions.Owned(lord).Where(hero => order.ContainsKey(hero.GetString("id")))
                .Select(hero => At(hero, order.GetInt(hero.GetString("id"))))]
            : [.. HeroActions.Owned(lord).OrderByDescending(static hero => hero.GetInt64("sword")).Take(5)
                .Select(static (hero, i) => At(hero, i))];
    }

    internal long StrengthOf(int kind, string id) => Strength(TeamOf(kind, id));

    internal static long Strength(List<JsonTree> team) => team.Sum(static hero => hero.GetInt64("sword"));

    internal static JsonTree At(JsonTree hero, int place)
    {
        var placed = hero.Clone();
        placed["hero_pos"] = place;
        return placed;
    }

    internal static JsonTree Fighter(JsonTree hero)
    {
        var fighter = hero.Clone();
        fighter.Merge(JsonTree.Create("heroid", hero["id"], "property", JsonTree.Create("lv", hero["lv"], "quality", hero["quality"])));
        return fighter;
    }

    static int NumberOf(string guard) => int.Parse(guard[GuardMark.Length..]);
}
