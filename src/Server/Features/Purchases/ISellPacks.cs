namespace Crownmere.Server;

/// <summary>A feature that sells packs at times of its own. Without one a pack is always on sale, as often as its "limit" allows.</summary>
public interface ISellPacks
{
    /// <summary>
    /// Why a player can't buy a pack now, because the event is over, say. It is asked about every pack, those of others too.
    /// </summary>
    /// <returns>A text key, or null when nothing stands against it.</returns>
    string? WhyNot(Player player, string pack, JsonTree row);

    /// <summary>
    /// Whether a pack that was paid in time is worth nothing to the player any more: a second pass, say, or one whose event is gone. While
    /// prizes wait it still counts. Whoever sells goods by the number, which are as good when one too many was paid, says so here.
    /// </summary>
    bool IsVoid(Player player, string pack, JsonTree row) => WhyNot(player, pack, row) is { } reason && (reason == PackActions.SoldOut
        || this is TimedEvent late && player.Notes.GetSubJsonTree(TimedEvent.PathOf(late.Key)) is null);
}
