namespace Crownmere.Server;

/// <summary>What clients report about themselves, and nobody here evaluates.</summary>
[Answers("ClientAction")]
public sealed class ReportActions(GameServer server) : ActionGroup(server)
{
    /// <summary>How fast the lines are that the client has tried.</summary>
    public JsonTree? pingStat(Player player, JsonTree request) => null;
}
