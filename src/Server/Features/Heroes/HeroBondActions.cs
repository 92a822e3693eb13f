/*
 * Stores each woken bond level as a 1 under the bond's id and level, and turns these marks into
 * buffs. The heroes are checked against fetters_condition only at the moment a level is woken.
 * After that AddBuffs goes by the mark alone and reads the gains from the fetters table.
 */
namespace Crownmere.Server;

/// <summary>Bonds between heroes: once all who belong to one have come far enough, their lord may wake it.</summary>
[Answers("FettersAction")]
public sealed class HeroBondActions(GameServer server) : ActionGroup(server)
{
    const string Opened = "fettersView.fettersInfo";

    public override void Prepare(Player player) => player.Default(Opened, new JsonTree());

    /// <summary>The first levels are awake, as far as the heroes are there.</summary>
    public override void MakeVeteran(Player player)
    {
        foreach (var id in Server.Tables["fetters_condition"].GetKeys())
            if (IsReady(player, id, 1))
                player.State.SetInt($"{Opened}.{id}.1", 1);
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        // Woken levels add up: with levels 1 and 2 awake, the rows of both count, not just those
        // of the higher.
        foreach (var id in player.State.GetSubJsonTree(Opened)?.GetKeys() ?? [])
            foreach (var level in player.State.GetSubJsonTree($"{Opened}.{id}")!.GetKeys())
                foreach (var gain in Server.Tables["fetters"].GetSubJsonTreeList($"{id}.{level}"))
                    HeroActions.AddEffects(buffs, gain, 1);
    }

    public void open(Player player, JsonTree request)
    {
        var (id, level) = (request.Id("fettersID"), request.Number("level"));
        var opened = $"{Opened}.{id}.{level}";
        if (player.State.GetInt(opened) == 1 || !IsReady(player, id, level))
            throw new Refusal(Refusal.BadRequest);
        player.State.SetInt(opened, 1);
    }

    /// <summary>
    /// A bond or level without a row in the table counts as not ready, so open refuses it. One
    /// needed hero missing from the roster is enough to fail.
    /// </summary>
    bool IsReady(Player player, string id, int level) => Server.Tables["fetters_condition"].GetSubJsonTree($"{id}.{level}") is { } needs
        && needs.GetSubJsonTree("hero")!.Values.OfType<string>()
            .All(id => player.State.GetSubJsonTree($"{HeroActions.Roster}.{id}") is { } hero
            && HeroGrowth.HasReached(hero, needs.GetInt("hero_quality"), needs.GetInt("hero_star")));
}
