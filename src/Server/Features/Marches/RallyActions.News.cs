namespace Crownmere.Server;

/// <remarks>What the alliances of the leader and of his target are told of a rally.</remarks>
public sealed partial class RallyActions
{
    /// <summary>How strong those are who live in a lair, or how strong a monster is.</summary>
    internal static long Power(GameTables tables, JsonTree row) => row.GetSubJsonTree("soldiers") is { } pack
        ? pack.GetKeys().Sum(id => pack.GetInt64(id) * tables["soldier"].GetInt64(id + ".strength")) : 0;

    void Tell(March call, March? except = null)
    {
        foreach (var player in Server.Players.Present.Where(player => Concerns(call, player)))
            player.Push(ZemMsgNo.ACK_MASS_PUBLISH, Describe(call, player, except));
    }

    void Push(March call, short number, JsonTree message)
    {
        foreach (var player in Server.Players.Present.Where(player => Concerns(call, player)))
            player.Push(number, message);
    }

    /// <summary>Other soldiers stand by a lord, or don't any more: those who look at the rallies against him see it.</summary>
    internal void TellHelpers(Player lord)
    {
        foreach (var call in Calls.Where(call => Victim(call) == lord))
            Server.Agenda.Add(Now, Renew, JsonTree.Create("massId", call.Id));
    }

    bool Concerns(March call, Player player)
    {
        var leader = Server.Players.Find(call.Owner)!;
        return leader == player || Alliances.AreAllies(leader, player) || IsAgainst(call, player);
    }

    /// <summary>Whether a rally threatens a lord, one of his allies or what his alliance has built.</summary>
    bool IsAgainst(March call, Player player) => Victim(call) is { } victim
        ? Marches.Finds(call, victim) && (victim == player || Alliances.AreAllies(victim, player))
        : Alliances.Of(player) is { } alliance && alliance.Id == call.State.GetString("holder");

    /// <summary>Those who guard a rally's target, or who stand by its victim or are on their way to him.</summary>
    IEnumerable<March> Defenders(March call) => Victim(call) is not { } victim ? Group<Garrisons>().Guards(call.K, call.Target)
        : Marches.To(victim).Where(static march => march.Kind == MARCH_TP.MARCH_TP_HELP && march.Phase != MarchTo.MARCH_TO_BACK);

    Player? Victim(March call) => call.State.GetString("dstUid") is { Length: > 0 } uid ? Server.Players.ByKey(uid) : null;

    /// <summary>A rally as a lord sees it. Attackers know who goes with them, the others who stands by them.</summary>
    JsonTree Describe(March call, Player viewer, March? except = null)
    {
        var leader = Server.Players.Find(call.Owner)!;
        var (rally, (k, x, y)) = (Person(leader, call), Castles.Place(leader));
        rally.Merge(JsonTree.Create("k", k, "x", x, "y", y, "startTime", call.Start, "endTime", call.End, "isGo", call.IsWaiting ? 0 : 1,
            "onTime", call.State.GetBool("onTime") ? 1 : 0, "lastTime", call.State.GetInt("lastTime"), "total", Capacity(leader),
            "recoSoldier", call.State.GetString("recoSoldier")));
        return JsonTree.Create("massId", call.Id, "endTime", call.End, "publisher", rally, "beAttack", Target(call),
            "participant", (IsAgainst(call, viewer) ? Defenders(call) : Members(call)).Where(member => member.Id != except?.Id)
                .Select(member => Person(Server.Players.Find(member.Owner)!, member)).ToList());
    }

    /// <summary>A lord and his army.</summary>
    internal JsonTree Person(Player lord, March march)
    {
        var person = Card(lord);
        person.Merge(JsonTree.Create("sum", Count(march), "marchId", march.Id, "startTime", march.Start,
            "endTime", march.Phase == MarchTo.MARCH_TO_OUT ? march.End : 0,
            "soldier", march.Soldiers.GetKeys().ConvertAll(id => JsonTree.Create("k", id, "v", march.Soldiers.GetInt64(id))),
            "hero", march.Heroes.ConvertAll(static id => JsonTree.Create("k", id))));
        return person;
    }

    JsonTree Target(March call)
    {
        var target = Victim(call) is { } victim ? Card(victim) : Marches.Receiver(call).Describe(call);
        target.Merge(JsonTree.Create("k", call.K, "x", call.Target.X, "y", call.Target.Y,
            "total", Victim(call) is { } host ? Group<AidActions>().Most(host) : Group<Garrisons>().Total(call.K, call.Target)));
        return target;
    }

    JsonTree Card(Player lord)
    {
        var alliance = Alliances.Of(lord);
        return JsonTree.Create("uid", lord.Key, "name", lord.Name, "head", lord.State.GetString("lord.head"),
            "headBox", lord.State.GetString("lord.headBox"),
            "pHead", lord.State.GetInt("lord.p_head"), "lordShow", lord.State.GetString("lord.lordShow"),
            "gId", alliance?.Id ?? "", "SgName", alliance?.State.GetString("g_s_name") ?? "");
    }
}
