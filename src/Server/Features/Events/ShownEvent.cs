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

    protected override void BeginRound(Player player, JsonTree book) => player.Tell(view, View(player));

    /// <summary>The event as the player has it.</summary>
    internal abstract JsonTree View(Player player);
}
