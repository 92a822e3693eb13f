namespace Crownmere.Server;

/// <summary>Actions that come over the socket in place of HTTP.</summary>
public sealed class SocketTunnel(GameServer server) : ActionGroup(server)
{
    const short Reply = 1006;

    public void REQ_HTTP_2_TCP(Player player, JsonTree message)
    {
        var (action, request) = (message.GetString("method"), new JsonTree());
        foreach (var pair in message.GetString("param").Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = pair.Split('=', 2);
            request[Uri.UnescapeDataString(parts[0])] = Uri.UnescapeDataString(parts.ElementAtOrDefault(1) ?? "");
        }
        player.Push(Reply, JsonTree.Create("cqid", message.GetInt("cqid"), "method", action, "return", Server.Answer(action, player, request)));
    }
}
