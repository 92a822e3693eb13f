namespace Crownmere.Server;

/// <summary>Lists the lords whom a player has blocked.</summary>
[Answers("FriendAction")]
public sealed class BlackListPages(GameServer server) : ActionGroup(server)
{
    const int Most = 100;

    public JsonTree blackList(Player player, JsonTree request) =>
        Group<BlackListActions>().Page(player, request.Number("offset"), request.Number("limit", 1, Most));
}
