namespace Crownmere.Server;

/// <summary>When lords were here last, also those whom the server plays.</summary>
public sealed class Visits(GameServer server) : ActionGroup(server)
{
    public override void Settle(Player player)
    {
        // What changes is written to the disk, so this doesn't change each second.
        if (player.Gate is not null && Now - player.Notes.GetInt64("seen") >= Span.Minute)
            player.Notes.SetInt64("seen", Now);
    }

    /// <summary>When a lord was here last.</summary>
    internal long LastSeen(Player player) => Neighbours.Has(player.Id) ? Neighbours.LastVisit(player.Id)
        : player.Gate is not null ? Now : player.Notes.GetInt64("seen");

    internal bool IsHere(Player player) =>
        Neighbours.Has(player.Id) ? LastSeen(player) > Now - Neighbours.Visit : player.Gate is not null;
}
