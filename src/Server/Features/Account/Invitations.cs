namespace Crownmere.Server;

/// <summary>What the operator tells all players at their next log-in: that the game moves, or that a realm waits for them.</summary>
public sealed class Invitations(GameServer server) : ActionGroup(server)
{
    [Command("<seconds> [page]: announces that the game moves; players see it at their next log-in")]
    public void migration(string arguments)
    {
        var parts = arguments.Split(' ');
        var end = Now + long.Parse(parts[0]);
        foreach (var player in Server.Players.TakePresent())
            (player.State["migrate_ed_time"], player.State["migrate_url"]) = (end, parts.ElementAtOrDefault(1) ?? "");
    }

    [Command("<kingdom>: recommends a kingdom to everyone who is here, at his next log-in; 0 takes that back")]
    public void recommend(string arguments)
    {
        var k = int.Parse(arguments);
        foreach (var player in Server.Players.TakePresent())
            (player.State["player_return_back"], player.State["back_payment_open"]) = k == 0 ? (new JsonTree(), 0)
                : (To(k), 1);
    }

    /// <summary>A kingdom as the window that recommends it wants it.</summary>
    internal JsonTree To(int k) => JsonTree.Create("kid", k, "t", Kingdoms.StartOf(k));
}
