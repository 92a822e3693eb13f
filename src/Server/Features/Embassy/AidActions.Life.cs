namespace Crownmere.Server;

/// <remarks>
/// The lords of the server stand by an ally who is attacked, if they live nearer to him than his enemy. The second one keeps a garrison.
/// Once a day one of their officers needs goods himself.
/// </remarks>
public sealed partial class AidActions : ILife
{
    const int Friends = 2;

    [Command(": an ally of everyone who has logged in sends soldiers to his city")]
    public void reinforce(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            Reinforce(player, int.MaxValue);
    }

    int ILife.Pause(Player player) => Server.Chance.Next(Span.Hour / 4, Span.Hour);

    void ILife.Act(Player player)
    {
        if (Alliances.Of(player) is not { } alliance || alliance.Notes.GetInt64(Asked) + Span.Day > Now)
            return;
        List<Player> givers = [];
        if (Group<Lives>().Choose("ask", Rallies.Idle(player), lord => alliance.PostOf(lord.Id) >= Alliance.Deputy
            && lord.Notes.GetInt64(Asked) + Span.Day <= Now && (givers = GiversFor(lord)).Count > 0) is not { } officer)
            return;
        Alliances.Take(alliance.Id).Notes[Asked] = Now;
        Ask(officer, Server.Chance.Pick(TransportRules.Goods), givers);
    }

    /// <summary>An army has set out against a city. Its lord's allies see it too.</summary>
    internal void Alarm(March attack) => Server.Agenda.Add(Now + 2, Rush, JsonTree.Create("id", attack.Id));

    internal void Rush(JsonTree about)
    {
        if (Marches.Find(about.GetString("id")) is { Phase: MarchTo.MARCH_TO_OUT or MarchTo.MARCH_TO_STAY } attack
            && Server.Players.ByKey(attack.State.GetString("dstUid")) is { HasAccount: true } target)
            Reinforce(target, MarchRules.Distance(attack.Path));
    }

    /// <param name="target">Whom they help.</param>
    /// <param name="distance">Those who live farther away would come too late.</param>
    void Reinforce(Player target, int distance)
    {
        var (k, x, y) = Castles.Place(target);
        for (var i = 0; i < Friends; i++)
            if (Group<Lives>().Choose("aid", Rallies.Idle(target), CanCome) is { } lord)
                Marches.Send(lord, i > 0 && !HasGarrison(target) ? MARCH_TP.MARCH_TP_GARRISON : MARCH_TP.MARCH_TP_HELP,
                    (k, x, y), ArmyOf(lord), [], false);

        bool CanCome(Player lord) => MarchRules.Distance((x, y), Castles.Cell(lord)) < distance
            && !ArmyOf(lord).IsEmpty() && Wonders.Way(lord, (x, y)) is not null;

        JsonTree ArmyOf(Player lord) => Rallies.Best(lord, (Most(target) - Helpers(target)) / Friends);
    }
}
