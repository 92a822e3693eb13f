namespace Crownmere.Server;

/// <summary>What clients tell of their lines. Nobody here evaluates it.</summary>
[Answers("ClientAction")]
public sealed class PingActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? pingStat(Player player, JsonTree request) => null;
}

/// <summary>What clients tell of themselves, also when they can't log in.</summary>
[Answers("ClientAction2")]
public sealed class ReportActions(GameServer server) : ActionGroup(server)
{
    const int LongestLine = 300;

    /// <summary>Notes the first line of an error.</summary>
    public JsonTree? setClientData(JsonTree request)
    {
        var line = request.GetString("error_msg").Split('\n')[0];
        Server.Options.Log($"A client reports: {line[..Math.Min(line.Length, LongestLine)]}");
        return null;
    }

    public JsonTree? setNetworkSpeed(JsonTree request) => null;
}
