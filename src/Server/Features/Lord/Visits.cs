namespace Crownmere.Server;

/// <summary>When lords were here last, also those whom the server plays.</summary>
public sealed class Visits(GameServer server) : ActionGroup(server)
{
    /// <summary>When a player has last come back after a week or more, and when he had gone.</summary>
    const string Back = "back_since", Went = "gone_since";

    public override void Settle(Player player)
    {
        // What changes is written to the disk, so this doesn't change each second.
        var away = Now - player.Notes.GetInt64("seen");
        if (player.Gate is null || away < Span.Minute)
            return;
        if (away >= Span.Week)
            (player.Notes[Back], player.Notes[Went]) = (Now, Now - away);
        player.Notes.SetInt64("seen", Now);
    }

    /// <summary>
    /// Whether a lord has had a week since a time to see what is new: he was here when it was over, and if he had been away until then he
    /// has been back for another one.
    /// </summary>
    internal bool HadWeek(Player lord, long since)
    {
        var (start, notes) = (since + Span.Week, lord.Notes);
        return start <= notes.GetInt64(Went) || start <= LastSeen(lord) && notes.GetInt64(Back) + Span.Week <= Now;
    }

    /// <summary>When a lord was here last.</summary>
    internal long LastSeen(Player player) => Neighbours.Has(player.Id) ? Neighbours.LastVisit(player.Id)
        : player.Gate is not null ? Now : player.Notes.GetInt64("seen");

    internal bool IsHere(Player player) =>
        Neighbours.Has(player.Id) ? LastSeen(player) > Now - Neighbours.Visit : player.Gate is not null;
}
