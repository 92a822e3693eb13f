namespace Crownmere.Server;

/// <summary>Tells once a day that a player is here, for events that count his days.</summary>
public sealed class Visits(GameServer server) : ActionGroup(server)
{
    const string Last = "visit";

    public override void Settle(Player player)
    {
        if (player.Gate is null || player.Notes.GetInt64(Last) == Server.Clock.NextMidnight)
            return;
        player.Notes[Last] = Server.Clock.NextMidnight;
        Report(player, Deed.Visit);
    }
}
