namespace Crownmere.Server;

/// <summary>When lords were here last, also those whom the server plays.</summary>
public sealed class Visits(GameServer server) : ActionGroup(server)
{
    const string Back = "back_since";

    public override void Settle(Player player)
    {
        // What changes is written to the disk, so this doesn't change each second.
        var away = Now - player.Notes.GetInt64("seen");
        if (player.Gate is null || away < Span.Minute)
            return;
        player.Notes.SetInt64("seen", Now);
        if (away >= Span.Week)
            player.Notes.SetInt64(Back, Now);
    }

    /// <summary>When a player has last come back after a week or more.</summary>
    internal static long BackSince(Player player) => player.Notes.GetInt64(Back);

    /// <summary>When a lord was here last.</summary>
    internal long LastSeen(Player player) => Neighbours.Has(player.Id) ? Neighbours.LastVisit(player.Id)
        : player.Gate is not null ? Now : player.Notes.GetInt64("seen");

    internal bool IsHere(Player player) =>
        Neighbours.Has(player.Id) ? LastSeen(player) > Now - Neighbours.Visit : player.Gate is not null;
}
