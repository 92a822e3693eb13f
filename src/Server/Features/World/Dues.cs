namespace Crownmere.Server;

/// <summary>
/// What is due for a lord and concerns others happens at its time, whoever is away. All else waits until somebody takes him.
/// </summary>
public sealed class Dues(GameServer server) : ActionGroup(server)
{
    /// <summary>Lets happen what <see cref="ActionGroup.Settle"/> does for a lord as soon as a time has come.</summary>
    internal void Await(Player lord, long time) => Server.Agenda.Add(time, Come, JsonTree.Create("uid", lord.Id));

    internal void Come(JsonTree about) => Server.Players.Take(about.GetString("uid"));
}
