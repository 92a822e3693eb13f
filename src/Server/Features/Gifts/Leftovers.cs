namespace Crownmere.Server;

/// <summary>
/// Keeps rewards for players until they fetch them, but only for a time: a day, the first weeks, a welcome. What comes round by the
/// calendar derives from <see cref="TimedEvent"/> instead, which ends its days and rounds itself.
/// </summary>
public interface IKeepsRewards
{
    /// <summary>The text of the letter that brings a player what he has left.</summary>
    string Letter { get; }

    /// <summary>
    /// Takes out what a player had reached and not fetched by the time that something ended, if anything has; what begins anew does so.
    /// </summary>
    JsonTree? TakeLeft(Player player);
}

/// <summary>Whatever a player has reached comes to him: by mail when its time is over, and once.</summary>
public sealed class Leftovers(GameServer server) : ActionGroup(server)
{
    public override void Settle(Player player)
    {
        if (!player.HasAccount)
            return;
        foreach (var group in Server.Actions.Groups)
            if (group is IKeepsRewards keeper && keeper.TakeLeft(player) is { Count: > 0 } left)
                Mail.Send(player, keeper.Letter, left);
    }
}
