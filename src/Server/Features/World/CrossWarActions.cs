namespace Crownmere.Server;

/// <summary>The war between kingdoms.</summary>
[Answers("CrossWarAction")]
public sealed class CrossWarActions(GameServer server) : ActionGroup(server)
{
    /// <summary>Who has done most in it. No kingdom has gone to war yet, and so nobody has.</summary>
    public JsonTree? rankCrossList(Player player, JsonTree request) => Contest.Reply([], static _ => false);
}
