namespace Crownmere.Server;

/// <summary>
/// Rallies: a lord calls his allies to his city, and all attack as one army. A rally is its leader's march. Those who join it send marches
/// of their own, which wait with him.
/// </summary>
[Answers("GroupAction")]
public sealed partial class RallyActions(GameServer server) : ActionGroup(server)
{
    const string TooLate = "rally_function_37", LeftWithout = "rally_left_without", CalledOff = "rally_called_off";

    /// <summary>The time to gather is over. Whoever is still on his way turns back, unless the leader wants to wait for all.</summary>
    internal void SetOut(Player owner, March march)
    {
        var late = Members(march).Where(static member => member.Phase == MarchTo.MARCH_TO_OUT).ToList();
        if (late.Count > 0 && !march.State.GetBool("onTime"))
        {
            Wait(owner, march, late.Max(static member => member.End) + 1 - Now);
            return;
        }
        late.ForEach(member => Marches.Dismiss(member, why: LeftWithout));
        Group<Rivals>().Hire(march);
        // The leader makes all of them faster, and the slowest soldiers decide.
        var seconds = Marches.Seconds(owner, march, Soldiers(march).GetKeys());
        TakeAlong(march, seconds, Now);
        Marches.SetOut(owner, march, march.Path, seconds);
        // Only now it is a deed: nobody earns anything by rallies that he calls off.
        foreach (var army in Armies(march))
            Report(Server.Players.Take(army.Owner), army.Id == march.Id ? Deed.CallRally : Deed.JoinRally);
        Push(march, ZemMsgNo.ACK_MASS_ALL_GO, JsonTree.Create("massId", march.Id, "startTime", march.Start, "endTime", march.End));
        if (late.Count > 0)
            Tell(march);
    }

    /// <summary>A lord has made his army faster, or an ally's. A rally that is on its way takes all along, from where they are.</summary>
    internal void Hurry(Player player, March march)
    {
        var news = JsonTree.Create("uid", player.Key, "massId", march.Rally, "endTime", march.End, "marchId", march.Id);
        var isRally = march is { Kind: MARCH_TP.MARCH_TP_MASS_PUBLISH, Phase: MarchTo.MARCH_TO_OUT };
        if (isRally)
            TakeAlong(march, march.End - Now, march.Start);
        if (isRally || Marches.Find(march.Rally) is { IsWaiting: true })
            Push(march, ZemMsgNo.ACK_MASS_QUICK, news);
        else if (march.Owner != player.Id)
            player.Push(ZemMsgNo.ACK_MASS_QUICK, news);
        if (march.Kind == MARCH_TP.MARCH_TP_HELP && Victim(march) is { } host)
            TellHelpers(host);
    }

    /// <summary>An ally has come to join a rally. Its leader may have left, or others may have taken the last places.</summary>
    internal void Join(Player owner, March march)
    {
        var call = Marches.Find(march.Rally);
        if (call is { IsWaiting: true } && Room(call, march) >= Count(march))
        {
            Marches.Stay(owner, march, call.End + 1 - Now);
            Tell(call);
        }
        else
            Marches.TellMissed(march, call is { IsWaiting: true } ? Garrisons.IsFull : TooLate);
    }

    /// <summary>A rally has done what it came for. Everybody goes his own way home.</summary>
    /// <param name="march">The leader's army.</param>
    /// <param name="armies">All who were there.</param>
    internal void Disband(March march, List<March> armies)
    {
        End(march);
        // Those who have taken a wonder hold it.
        foreach (var army in armies.Where(army => army.Id != march.Id && army.Phase == MarchTo.MARCH_TO_OUT))
        {
            army.State.Remove("bound");
            Marches.Return(Server.Players.Take(army.Owner), army);
        }
    }

    /// <summary>Somebody leaves a rally that still waits.</summary>
    internal void Leave(March march)
    {
        if (Marches.Find(march.Rally) is { IsWaiting: true } call)
            Tell(call, except: march);
    }

    public void REQ_MASS_GROUPWAR_VIEW(Player player, JsonTree message) => player.Push(ZemMsgNo.ACK_MASS_GROUPWAR_VIEW,
        JsonTree.Create("massList", Calls.Where(call => Concerns(call, player)).Select(call => Describe(call, player)).ToList()));

    /// <summary>The leader sends everybody home.</summary>
    public void REQ_MASS_CANCEL(Player player, JsonTree message)
    {
        if (Marches.Find(message.Id("massId")) is not { IsWaiting: true } call || call.Owner != player.Id)
            throw new Refusal(TooLate);
        Cancel(player, call);
    }

    /// <summary>The leader sends somebody home, or a member goes by himself, as do those who stand by the victim.</summary>
    public void REQ_MASS_REPATRIATE(Player player, JsonTree message)
    {
        var uid = message.Id("uid");
        if (Marches.Find(message.Id("massId")) is { } attack && uid == player.Key && IsAgainst(attack, player))
        {
            Defenders(attack).Where(helper => helper.Owner == player.Id).ToList().ForEach(Marches.SendHome);
            Tell(attack);
            return;
        }
        if (Marches.Find(message.Id("massId")) is not { IsWaiting: true } call || call.Owner != player.Id && uid != player.Key)
            throw new Refusal(TooLate);
        var member = Members(call).FirstOrDefault(member => Server.Players.Find(member.Owner)!.Key == uid)
            ?? throw new Refusal(Refusal.BadRequest);
        Dismiss(call, member, player);
    }

    public override void Welcome(Player player) => REQ_MASS_GROUPWAR_VIEW(player, JsonTree.Empty);

    /// <summary>
    /// A lord has left his alliance, and with it its rallies, also those that are on their way: he might fight against new allies of his.
    /// His own is off, or he could lead the armies of his former allies for others.
    /// </summary>
    /// <param name="lord">The lord.</param>
    /// <param name="allies">Those who were his allies and are here.</param>
    internal void Part(Player lord, IEnumerable<Player> allies)
    {
        foreach (var call in Calls.ToList())
            if (call.Owner == lord.Id && call.IsWaiting)
                Cancel(lord, call);
            else if (call.Owner == lord.Id)
            {
                CallOff(call);
                Marches.SendHome(call);
            }
            else if (Members(call).FirstOrDefault(member => member.Owner == lord.Id) is { } member)
                Dismiss(call, member, lord);
        // Those of his former allies are no longer his business, nor is his theirs.
        foreach (var player in allies.Append(lord))
            REQ_MASS_GROUPWAR_VIEW(player, JsonTree.Empty);
    }

    /// <summary>A lord has new allies: he hears of their rallies, and they of his and of those against him.</summary>
    /// <param name="lord">The lord.</param>
    /// <param name="allies">All who are here, and he himself if he is.</param>
    internal void Meet(Player lord, IEnumerable<Player> allies)
    {
        var isNews = Calls.Any(call => call.Owner == lord.Id || Victim(call) == lord);
        foreach (var player in allies.Where(player => isNews || player == lord))
            REQ_MASS_GROUPWAR_VIEW(player, JsonTree.Empty);
    }

    /// <summary>
    /// A lord's city has moved. His rally sets out from there, and whoever wants to join it has to know where it gathers. Those against him
    /// threaten nobody any more.
    /// </summary>
    internal void Move(Player lord)
    {
        foreach (var call in Calls.Where(call => call.IsWaiting && call.Owner == lord.Id).ToList())
        {
            if (Wonders.Way(lord, call.Target) is { } way)
                Marches.Take(call.Id).Path = way;
            Tell(call);
        }
        if (Calls.Any(call => Victim(call) == lord))
            foreach (var player in Server.Players.Present.Where(player => player == lord || Alliances.AreAllies(player, lord)))
                REQ_MASS_GROUPWAR_VIEW(player, JsonTree.Empty);
    }

    /// <summary>How many rallies gather against what stands on a cell.</summary>
    internal int Against(int k, int x, int y) => Calls.Count(call => call.IsWaiting && (call.K, call.Target) == (k, (x, y)));

    /// <summary>An army and those that march with it, to change.</summary>
    internal List<March> With(March march) => Marches.Take(() => Armies(march));

    /// <summary>The soldiers of an army and of those that march with it, by their kinds.</summary>
    internal JsonTree Soldiers(March march)
    {
        var soldiers = march.Hired.Clone();
        foreach (var army in Armies(march))
            foreach (var id in army.Soldiers.GetKeys())
                soldiers.AddInt64(id, army.Soldiers.GetInt64(id));
        return soldiers;
    }

    /// <summary>All rallies that gather or are on their way.</summary>
    IEnumerable<March> Calls => Marches.Of(MARCH_TP.MARCH_TP_MASS_PUBLISH).Where(static call => call.Phase != MarchTo.MARCH_TO_BACK);

    /// <summary>Those who have joined a rally and aren't on their way home.</summary>
    IEnumerable<March> Members(March call) => Marches.Of(MARCH_TP.MARCH_TP_MASS_JOIN)
        .Where(member => member.Rally == call.Id && member.Phase is MarchTo.MARCH_TO_OUT or MarchTo.MARCH_TO_STAY);

    /// <summary>The leader's army, and those who are with it.</summary>
    internal List<March> Armies(March call) =>
        [call, .. Members(call).Where(member => member.IsBound || member.Phase == MarchTo.MARCH_TO_STAY)];

    /// <summary>A lord calls his allies. Refuses who has none, or no hall for them.</summary>
    internal void Call(Player owner, March march, JsonTree order)
    {
        if (Alliances.Of(owner) is null)
            throw new Refusal(Garrisons.NoAlliance);
        if (Capacity(owner) < 1)
            throw new Refusal(Garrisons.NoHall);
        var (times, time) = (Server.Tables["tolvar_aggregation"], order.Number("lastTime"));
        if (!times.GetKeys().Exists(id => times.GetInt(id) == time))
            throw new Refusal(Refusal.BadRequest);
        foreach (var (key, value) in JsonTree.Create("massId", march.Id, "lastTime", time, "onTime", order.Number("onTime") > 0,
            "recoSoldier", Wanted(order.GetString("recoSoldier"))))
            march.State[key] = value;
        Server.Agenda.Add(Now, Spread, JsonTree.Create("massId", march.Id));
    }

    /// <summary>Refuses to send an army to a rally that it can't join.</summary>
    internal void CheckJoin(Player owner, March march, string rally)
    {
        if (Marches.Find(rally) is not { IsWaiting: true } call)
            throw new Refusal(TooLate);
        var leader = Server.Players.Find(call.Owner)!;
        if (!Alliances.AreAllies(owner, leader) || Castles.Place(leader) != (march.K, march.Target.X, march.Target.Y)
            || Members(call).Any(member => member.Owner == owner.Id) || leader == owner)
            throw new Refusal(Refusal.BadRequest);
        if (Room(call, march) < Count(march))
            throw new Refusal(Garrisons.IsFull);
        if (!call.IsForLair)
            Castles.EndTruce(owner);
        march.State["massId"] = call.Id;
        march.State["dstUid"] = leader.Key;
        march.State["dstName"] = leader.Name;
        Server.Agenda.Add(Now, Renew, JsonTree.Create("massId", call.Id));
    }

    /// <summary>The rally has new members, or less of them.</summary>
    internal void Renew(JsonTree about)
    {
        if (Calls.FirstOrDefault(call => call.Id == about.GetString("massId")) is { } call)
            Tell(call);
    }

    /// <summary>All who have joined go on the leader's way, and arrive with him.</summary>
    /// <param name="start">Since when he is on it.</param>
    void TakeAlong(March march, long seconds, long start)
    {
        foreach (var member in With(march).Skip(1))
        {
            member.State.SetBool("bound", true);
            // They no longer go to the leader's city, but with him.
            member.GoWith(march);
            // The leader decides what happens there, so he comes first.
            Marches.SetOut(Server.Players.Find(member.Owner)!, member, march.Path, seconds + 1, start);
        }
    }

    void Wait(Player owner, March march, long seconds)
    {
        Marches.Stay(owner, march, seconds);
        foreach (var member in With(march).Skip(1))
            Marches.Stay(Server.Players.Find(member.Owner)!, member, seconds + 1);
        Tell(march);
    }

    void Cancel(Player leader, March call)
    {
        CallOff(call);
        Marches.ComeHome(leader, Marches.Take(call.Id));
    }

    /// <summary>A rally is over before its leader's army is home, and all who have joined go their own way.</summary>
    internal void CallOff(March call)
    {
        Members(call).ToList().ForEach(member => Marches.Dismiss(member, why: CalledOff));
        End(call);
    }

    void Dismiss(March call, March member, Player by)
    {
        Marches.Dismiss(member, by);
        Push(call, ZemMsgNo.ACK_MASS_REPATRIATE,
            JsonTree.Create("massId", call.Id, "uid", Server.Players.Find(member.Owner)!.Key));
    }

    /// <summary>A rally is over before its armies are home.</summary>
    void End(March call)
    {
        Push(call, ZemMsgNo.ACK_MASS_CANCEL, JsonTree.Create("massId", call.Id));
        Marches.Take(call.Id).State.Remove("waits");
        Kingdoms.Tell(call.K, call.Target.X, call.Target.Y);
    }

    /// <summary>How many soldiers a lord can lead in a rally.</summary>
    internal int Capacity(Player lord)
    {
        var city = CityOf(lord);
        // A player's first allies are small, and would call none for weeks. They have a hall as good as their castle from the beginning.
        var followsPlayer = !lord.HasAccount && Alliances.Of(lord) is { } alliance && !Neighbours.Has(alliance.LeaderId);
        return (followsPlayer ? city.Level(City.Castle) : city.LevelOf(EnumBuildName.Mass_Hall)) is > 0 and var level
            ? ArmyRules.Rally(city.Row(EnumBuildName.Mass_Hall, level), lord.Buff("10_concentrate_limit", Now)) : 0;
    }

    /// <summary>How many more soldiers fit into a rally.</summary>
    /// <param name="call">The leader's march.</param>
    /// <param name="without">Somebody who doesn't count.</param>
    long Room(March call, March? without = null) => Capacity(Server.Players.Find(call.Owner)!)
        - Members(call).Where(member => member.Id != without?.Id).Append(call).Sum(Count);

    internal static long Count(March march) => march.Soldiers.GetKeys().Sum(id => march.Soldiers.GetInt64(id));

    /// <summary>The kinds of soldiers that a leader asks for: "1" to "5", as the client writes them.</summary>
    static string Wanted(string kinds)
    {
        var (asked, wanted) = (JsonTree.Parse(kinds) ?? JsonTree.Empty, new JsonTree());
        for (var kind = 1; kind <= 5; kind++)
            if (asked.GetBool($"{kind}"))
                wanted.SetBool($"{kind}", true);
        return wanted.IsEmpty() ? "" : wanted.ToString();
    }
}
