namespace Crownmere.Server;

/// <summary>Lords of the server who would like to know a player better ask him now and then, while he is here.</summary>
public sealed class FriendLife(GameServer server) : ActionGroup(server), ILife
{
    const int Soonest = 5 * Span.Minute, Latest = 25 * Span.Minute, MostAsks = 3, Enough = 12;

    int ILife.Pause(Player player) => Server.Chance.Next(Soonest, Latest);

    void ILife.Act(Player player)
    {
        var friends = Group<FriendActions>();
        friends.Renew(player);
        if (FriendActions.Count(player, "asks") < MostAsks && FriendActions.Count(player, "friends") < Enough
            && Group<Lives>().Choose("befriend", friends.Strangers(player), static _ => true) is { } lord)
            friends.Receive(player, lord);
    }
}
