namespace Crownmere.Server;

/// <summary>Armies and their formations.</summary>
public sealed class AttackAction(GameServer server) : ActionGroup(server)
{
    /// <summary>The team of a kind of battle; without heroes there is none, and the city opens without its battle.</summary>
    public JsonTree? viewFormation(Player player, JsonTree request) =>
        JsonTree.Create("formation", player.State.GetSubJsonTree("formation") ?? JsonTree.Create("1.order", new JsonTree()));
}
