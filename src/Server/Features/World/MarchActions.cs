namespace Crownmere.Server;

/// <summary>Armies on the way. Nobody can send one yet, so there are none to tell of.</summary>
public sealed class MarchActions(GameServer server) : ActionGroup(server)
{
    public void REQ_MARCH_QUEUE_LIST(Player player, JsonTree message) =>
        player.Push(ZemMsgNo.ACK_MARCH_QUEUE_LIST, JsonTree.Create("marchQueueInfo", new List<JsonTree>()));

    public void REQ_MASS_GROUPWAR_VIEW(Player player, JsonTree message) =>
        player.Push(ZemMsgNo.ACK_MASS_GROUPWAR_VIEW, JsonTree.Create("massList", new List<JsonTree>()));

    public void REQ_EMBASSY_HELP(Player player, JsonTree message) =>
        player.Push(ZemMsgNo.ACK_EMBASSY_HELP, JsonTree.Create("helpFormation", new JsonTree(), "holdFormation", new JsonTree()));
}
