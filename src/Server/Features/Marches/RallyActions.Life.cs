using ZemPb3;

namespace Crownmere.Server;

/// <remarks>
/// The lords of the server join the rallies of their allies, and call some of their own while somebody is there to join them.
/// </remarks>
public sealed partial class RallyActions : ILife
{
    const int Helpers = 4;

    /// <summary>Of so many rallies one is called by strangers against an ally, and one by an ally against strangers.</summary>
    const int Peace = 5;

    /// <summary>How far lords look for a lair.</summary>
    const int Reach = 24;

    [Command(": an ally of everyone who has logged in calls a rally against a lair")]
    public void muster(string arguments)
    {
        var players = Server.Players.TakePresent().ToList();
        players.ForEach(Call);
    }

    [Command(": strangers call a rally against an ally of everyone who has logged in")]
    public void besiege(string arguments)
    {
        var players = Server.Players.TakePresent().ToList();
        players.ForEach(player => Besiege(player));
    }

    /// <summary>A rally has just been called: its leader's allies hear of it.</summary>
    internal void Spread(JsonTree about)
    {
        if (Marches.Find(about.GetString("massId")) is not { IsWaiting: true } call)
            return;
        Tell(call);
        Kingdoms.Tell(call.K, call.Target.X, call.Target.Y);
        var leader = Server.Players.Find(call.Owner)!;
        Announce(call, leader);
        Volunteers(leader).ForEach(volunteer => Call(volunteer, call));
        var helpers = Idle(leader).OrderBy(lord => MarchRules.Distance(Castles.Cell(leader), Castles.Cell(lord))).Take(Helpers);
        foreach (var (place, lord) in helpers.Index())
            Server.Agenda.Add(Now + 3 + place * Server.Chance.Next(3, 12), Join, JsonTree.Create("massId", call.Id, "uid", lord.Id));
    }

    /// <summary>Allies read of it in their chat, and a click leads them there.</summary>
    void Announce(March call, Player leader)
    {
        var allies = Server.Players.Present.Where(player => player != leader && Alliances.AreAllies(player, leader));
        NoticeActions.Publish(allies, call.IsForLair ? NoticeKind.RallyAgainstLair : NoticeKind.RallyAgainstLord,
            ["str", leader.Name, .. Marches.Receiver(call).NameOf(call), "str", call.Id]);
    }

    /// <summary>A lord of the server sends his best soldiers to a rally, as many as there is room for.</summary>
    internal void Join(JsonTree about)
    {
        var call = Marches.Find(about.GetString("massId"));
        var lord = Server.Players.Take(about.GetString("uid"));
        if (call is not { IsWaiting: true } || Marches.AreOut(lord) || Alliances.Of(lord)?.Has(call.Owner) != true)
            return;
        var place = Castles.Place(Server.Players.Find(call.Owner)!);
        // One of the two may have gone to another realm since the call, and not every land can be reached.
        if (Castles.Place(lord).K != place.K || Wonders.Way(lord, (place.X, place.Y)) is null)
            return;
        var raid = Group<Rivals>().HelpFor(call, lord, Room(call));
        var army = raid?.Soldiers ?? Best(lord, Room(call) / Helpers);
        if (army.IsEmpty())
            return;
        var march = Marches.Send(lord, MARCH_TP.MARCH_TP_MASS_JOIN, place, army, raid?.Heroes ?? [], false,
            order: JsonTree.Create("massId", call.Id));
        // He hurries, or a rally that gathers for two minutes would leave without him.
        var soon = (call.End - Now) * 3 / 4;
        if (march.End - Now > soon)
            Marches.ArriveIn(lord, march, soon);
    }

    int ILife.Pause(Player player) => Server.Chance.Next(5 * Span.Minute, 30 * Span.Minute);

    void ILife.Act(Player player)
    {
        if (Alliances.Of(player) is not { } alliance || !Group<Lives>().IsFirst(player, other => alliance.Has(other.Id)))
            return;
        var kind = Server.Chance.Next(Peace);
        if (kind > 1)
            Call(player);
        else
            Besiege(player, byAllies: kind == 1);
    }

    /// <summary>One of a player's allies calls a rally against a lair near him.</summary>
    void Call(Player player)
    {
        if (Group<Lives>().Choose("rally", Idle(player), lord => LairNear(lord) is not null) is not { } lord
            || LairNear(lord) is not { } lair)
            return;
        // He waits for whoever has set out, so that a player who lives far away doesn't come for nothing.
        Marches.Send(lord, MARCH_TP.MARCH_TP_MASS_PUBLISH, (lair.K, lair.X, lair.Y), Led(lord), [], false,
            order: JsonTree.Create("lastTime", Server.Tables["tolvar_aggregation"].GetInt("2")));
    }

    /// <summary>The weakest lair around a lord, if he can lead a rally there.</summary>
    MapCellData? LairNear(Player lord)
    {
        if (Led(lord).IsEmpty())
            return null;
        var (k, x, y) = Castles.Place(lord);
        var lair = Kingdoms.In(new(k, x, y, Reach, 2 * Reach)).Where(static cell => cell is { Tp: (int)MAP_TP.BOSS, Uid: "" })
            .MinBy(static cell => cell.Lv);
        return lair is null || Wonders.Way(lord, (lair.X, lair.Y)) is null ? null : lair;
    }

    /// <summary>
    /// Strangers call a rally against the ally of a player who lives nearest to them, and he can stand by him; or an ally calls one against
    /// a stranger, and he can go along.
    /// </summary>
    void Besiege(Player player, bool byAllies = false)
    {
        var k = Castles.Place(player).K;
        var strangers = Neighbours.AtHome(k).Where(lord =>
            Alliances.Of(lord) is not null && !Alliances.AreAllies(lord, player) && !Marches.AreOut(lord));
        var (leaders, victims) = byAllies ? (Idle(player), strangers) : (strangers, Idle(player));
        var cities = victims.Where(lord => !Castles.IsSafe(lord)).Select(Castles.Cell).ToList();
        if (cities.Count == 0 || Group<Lives>().Choose("siege", leaders, lord => !Led(lord).IsEmpty()
            && Wonders.Way(lord, Nearest(lord)) is not null) is not { } leader)
            return;
        // One who was abroad may be home again once he is taken.
        if (Castles.Place(leader).K == k)
            Marches.Send(leader, MARCH_TP.MARCH_TP_MASS_PUBLISH, (k, Nearest(leader).X, Nearest(leader).Y), Led(leader), [], false,
                order: JsonTree.Create("lastTime", Server.Tables["tolvar_aggregation"].GetInt("2"), "onTime", byAllies ? 0 : 1));

        (int X, int Y) Nearest(Player lord) => cities.MinBy(city => MarchRules.Distance(Castles.Cell(lord), city));
    }

    /// <summary>The allies of a lord whom the server plays, who are where he is and have no army out.</summary>
    internal IEnumerable<Player> Idle(Player lord) => Alliances.Of(lord) is not { } alliance ? [] : Alliances.Members(alliance)
        .Where(member =>
            member.Id != lord.Id && Neighbours.IsActive(member.Id) && !Marches.AreOut(member)
            && Castles.Place(member).K == Castles.Place(lord).K);

    /// <summary>The best soldiers of a lord who calls a rally.</summary>
    internal JsonTree Led(Player lord) => Best(lord, Capacity(lord));

    /// <summary>The best soldiers of a lord, as many as may go.</summary>
    internal JsonTree Best(Player lord, long room)
    {
        var limit = Math.Min(room, CityOf(lord).Row(City.Castle)!.GetInt64("effect.soldier_limit"));
        var kind = lord.State.GetSubJsonTreeList("soldier_list").LastOrDefault(static kind => kind.GetInt64("curnum") > 0);
        return kind is null || limit < 1 ? new() : JsonTree.Create(kind.GetString("soldier_id"), Math.Min(limit, kind.GetInt64("curnum")));
    }
}
