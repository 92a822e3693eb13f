namespace Crownmere.Server;

/// <remarks>Who frees captured lords: whoever takes the city where they sit.</remarks>
public sealed partial class PrisonActions
{
    /// <summary>No rescuer is faster.</summary>
    const int Soonest = 10 * Span.Minute;

    /// <summary>Lets the lords of players go who sit in a city that was taken. What was offered for one is for all who have taken it.</summary>
    /// <param name="captor">Whose city it is.</param>
    /// <param name="victors">The leader first.</param>
    internal void Free(Player captor, List<Player> victors)
    {
        foreach (var captive in TakeCaptives(captor))
        {
            var (reward, rescuers) = (OwnJail(captive).GetInt64("reward"), victors.FindAll(lord => lord != captive));
            foreach (var (i, rescuer) in rescuers.Index())
                if ((reward + rescuers.Count - 1 - i) / rescuers.Count is > 0 and var share)
                {
                    rescuer.Change("G", share);
                    Mail.Send(rescuer, "lord_freed", null, captive.Name, share);
                }
            if (rescuers.Count > 0)
                OwnJail(captive)["reward"] = 0L;
            if (victors[0] == captive)
                Mail.Send(captive, "lord_broke_out", null, captor.Name);
            else
                Mail.Send(captive, "lord_rescued", null, victors[0].Name, captor.Name);
            LetGo(captive);
        }
    }

    /// <summary>A lord's city has moved, and his prison with it. Those who sit there know where they can be freed.</summary>
    internal void Move(Player captor)
    {
        var (k, x, y) = Castles.Place(captor);
        foreach (var captive in TakeCaptives(captor))
            OwnJail(captive).Merge(JsonTree.Create("k", k, "x", x, "y", y));
    }

    internal void Rescue(JsonTree about)
    {
        var captive = Server.Players.Take(about.GetString("uid"));
        if (captive.LordState != LordState.LORD_STATE_PRISON || OwnJail(captive).GetInt64("reward") != about.GetInt64("reward")
            || Server.Players.ByKey(OwnJail(captive).GetString("uid")) is not { HasAccount: false } captor)
            return;
        var lords = Neighbours.AtHome(Castles.Place(captor).K);
        if (Group<Lives>().Choose("rescue", lords, lord => lord != captor && !Alliances.AreAllies(lord, captor)) is { } rescuer)
            Free(captor, [Server.Players.Take(rescuer)]);
    }

    /// <summary>
    /// The nearer a reward comes to the ransom, the sooner somebody earns it. Players defend their prisons themselves.
    /// </summary>
    void CallRescuers(Player captive)
    {
        if (CaptorOf(captive) is not null)
            return;
        var (reward, left) = (OwnJail(captive).GetInt64("reward"), OwnJail(captive).GetInt64("eTime") - Now);
        Server.Agenda.Add(Now + Math.Max(Soonest, left - left * reward / UsualRansom), Rescue,
            JsonTree.Create("uid", captive.Id, "reward", reward));
    }

    /// <summary>The players whose lord somebody holds.</summary>
    IEnumerable<Player> Captives(Player captor) => Server.Players.All.Where(lord =>
        lord.LordState == LordState.LORD_STATE_PRISON && lord.State.GetString("lord.jail.uid") == captor.Key);

    /// <summary>The players whose lord somebody holds, to be changed, without those who have just come free.</summary>
    List<Player> TakeCaptives(Player captor) => Captives(captor).ToList().ConvertAll(Server.Players.Take)
        .FindAll(static captive => captive.LordState == LordState.LORD_STATE_PRISON);
}
