namespace Crownmere.Server;

/// <summary>The members' vote on their leader.</summary>
[Answers("ImpeachAction")]
public sealed class ImpeachActions(GameServer server) : ActionGroup(server)
{
    /// <summary>The vote that runs; its end is 0 while there is none.</summary>
    public JsonTree? view(Player player, JsonTree request) => JsonTree.Create(
        "voteEndTime", Group<Alliances>().Of(player)?.Notes.GetInt64("vote.end") ?? 0, "myVote", 0);
}
