namespace Crownmere.Server;

/// <summary>
/// What is due for a lord and concerns others happens at its time, whoever is away. All else waits until somebody takes him.
/// </summary>
public sealed class Dues(GameServer server) : ActionGroup(server)
{
    /// <summary>Lets happen what <see cref="ActionGroup.Settle"/> does for a lord as soon as a time has come.</summary>
    internal void Await(Player lord, long time) => Server.Agenda.Add(time, Come, JsonTree.Create("uid", lord.Id));

    internal void Come(JsonTree about) => Server.Players.Take(about.GetString("uid"));

    /// <summary>Has only a lord's bonuses reckoned anew at a time.</summary>
    /// <returns>The entry of the agenda.</returns>
    internal string AwaitStanding(Player lord, long time) => Server.Agenda.Add(time, Renew, JsonTree.Create("uid", lord.Id));

    internal void Renew(JsonTree about) => Server.Players.Renew(Server.Players.All.Where(lord => lord.Id == about.GetString("uid")));

    /// <summary>
    /// Something has failed for a lord and is tried again, what he lacks too. In hours that nobody saw it would only fail again and again.
    /// </summary>
    internal void AwaitBetterLuck(Player lord, long pause) =>
        Server.Agenda.Add(Math.Max(Now + pause, Server.Clock.Present), TryAgain, JsonTree.Create("uid", lord.Id));

    internal void TryAgain(JsonTree about)
    {
        // It may have failed when he came into the world, and he never did.
        if (Server.Players.Find(about.GetString("uid")) is { } lord)
            Server.Players.Enter(lord);
    }

    /// <summary>An entry of the agenda has failed for good. What waits for it is planned anew before the server's next start.</summary>
    internal void AwaitResume(Entry entry) => Server.Agenda.Add(Math.Max(Now + Span.Hour, Server.Clock.Present), GoOn,
        entry.Method == ActionTable.NameOf(GoOn) ? entry.Arguments.Clone() : JsonTree.Create("group", entry.Method.Split('.')[0]));

    internal void GoOn(JsonTree about) => Server.Actions.Find(about.GetString("group"))?.Resume();
}
