/*
 * Answers by the kind of fight in the request: the three-team arena has its own handler, and any
 * other number goes to the two ladder arenas.
 */
namespace Crownmere.Server;

/// <summary>What attackers may know of their opponents, and the fights that they want to see again.</summary>
[Answers("AttackAction")]
public sealed class ArenaTeamActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? enemyFormation(Player player, JsonTree request)
    {
        if (request.Number("pk_type") == HighArenaActions.Fight)
            return Group<HighArenaActions>().ShowTeams(player, request.Id("fuidk"));
        var team = Group<ArenaActions>().TeamOfChosen(player, request);
        // One team makes "order" a plain list; ShowTeams keys it by team number from "1".
        return JsonTree.Create("hformation", JsonTree.Create("order", team.ConvertAll(static hero => JsonTree.Create("hero", hero))),
            "hsword", ArenaFighters.Strength(team));
    }

    /// <summary>
    /// Each arena keeps a player's last three fights, so an older key finds nothing and is refused.
    /// </summary>
    public JsonTree? playBack(Player player, JsonTree request) =>
        JsonTree.Create("pk_data", (request.Number("type") == HighArenaActions.Fight
            ? Group<HighArenaActions>().Replay(player, request.Id("pk_key")) : Group<ArenaFights>().Replay(player, request.Id("pk_key")))
            ?? throw new Refusal("msg_notExist_battleReport"));
}
