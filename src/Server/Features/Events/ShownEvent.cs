namespace Crownmere.Server;

/// <summary>
/// An event whose button the client shows only when it knows the event's view, be it from the log-in or from the hour of the start.
/// </summary>
/// <param name="view">Where the client keeps it.</param>
public abstract class ShownEvent(GameServer server, string key, string view) : TimedEvent(server, key)
{
    public override void Greet(Player player, JsonTree info)
    {
        if (BookOf(player) is not null)
            info[view] = View(player);
    }

    public override void Settle(Player player)
    {
        var round = BookOf(player)?.GetInt(Number);
        base.Settle(player);
        if (BookOf(player) is { } book && book.GetInt(Number) != round)
            player.Tell(view, View(player));
    }

    /// <summary>The event as the player has it.</summary>
    internal abstract JsonTree View(Player player);
}
