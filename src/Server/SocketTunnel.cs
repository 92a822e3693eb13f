namespace Crownmere.Server;

/// <summary>Actions that come over the socket in place of HTTP.</summary>
static class SocketTunnel
{
    public const string Request = "REQ_HTTP_2_TCP";

    const short Reply = 1006;

    /// <summary>Runs the action in a message and gives the frame to send back.</summary>
    public static byte[] Answer(GameServer server, Session? session, JsonTree message)
    {
        var (action, request) = (message.GetString("method"), new JsonTree());
        foreach (var pair in message.GetString("param").Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = pair.Split('=', 2);
            request[Uri.UnescapeDataString(parts[0])] = Uri.UnescapeDataString(parts.ElementAtOrDefault(1) ?? "");
        }
        request["access_token"] = session?.Token ?? "";
        var text = server.Answer(action, request);
        return NetFrame.Write(Reply, JsonTree.Create("cqid", message.GetInt("cqid"), "method", action, "return", text).ToString());
    }
}
