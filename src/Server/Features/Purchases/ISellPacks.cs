namespace Crownmere.Server;

/// <summary>A feature that sells packs at times of its own. Without one a pack is always on sale, as often as its "limit" allows.</summary>
public interface ISellPacks
{
    /// <summary>
    /// Why a player can't buy a pack now, because the event is over, say. It is asked about every pack, those of others too.
    /// </summary>
    /// <returns>A text key, or null when nothing stands against it.</returns>
    string? WhyNot(Player player, string pack, JsonTree row);

    /// <summary>Whether each pack that somebody buys is worth as much to him as the first, though he may have only so many.</summary>
    bool IsBargain(JsonTree row) => false;

    /// <summary>
    /// Whether a pack that was paid in time is worth nothing to the player any more: a second pass, say, or one whose event is gone. While
    /// prizes wait it still counts.
    /// </summary>
    bool IsVoid(Player player, string pack, JsonTree row) => WhyNot(player, pack, row) is { } reason
        && (reason == PackActions.SoldOut && !IsBargain(row)
            || this is TimedEvent late && player.Notes.GetSubJsonTree(TimedEvent.PathOf(late.Key)) is null);
}
