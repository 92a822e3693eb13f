namespace Crownmere.Server;

/// <summary>What players can learn of a whole kingdom at once.</summary>
[Answers("GroupAction")]
public sealed class Overview(GameServer server) : ActionGroup(server)
{
    /// <summary>The kinds of monsters that live there; searches offer no others.</summary>
    public JsonTree? getMapViewPos(Player player, JsonTree request)
    {
        Group<Kingdoms>().Of(request.Number("kid"));
        return JsonTree.Create("npc_ids", Server.Tables["tolvar_monster"].Values.OfType<JsonTree>().Select(static row => row.GetString("type")).Distinct().ToList());
    }
}
