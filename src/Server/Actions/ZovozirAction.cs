namespace Crownmere.Server;

/// <summary>The second half of the player's state at log-in.</summary>
public sealed class ZovozirAction(GameServer server) : ActionGroup(server)
{
    public JsonTree? run(Player player, JsonTree request) => player.Half(ofPossessions: true);
}
