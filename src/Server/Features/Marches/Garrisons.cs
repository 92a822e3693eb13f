using ZemPb3;

namespace Crownmere.Server;

/// <summary>
/// Armies that stand together at a building of an alliance or at a wonder. Who came first leads them, and his war hall tells how many there
/// is room for.
/// </summary>
public sealed class Garrisons(GameServer server) : ActionGroup(server)
{
    internal const string IsFull = "impossible_rally_fulls", NoAlliance = "rally_function_1", NoHall = "rally_function_2",
        IsOurs = "march_own_now", IsAlone = "march_alone_now";

    const string IsComing = "msg_addarmy_failed", Stands = "stands", Rank = "rank", Strengthens = "fills";

    static readonly MARCH_TP[] s_kinds =
        [MARCH_TP.MARCH_TP_GUILD_BUILD, MARCH_TP.MARCH_TP_BUILD_PUBLISH, MARCH_TP.MARCH_TP_DEF, MARCH_TP.MARCH_TP_HELP];

    /// <summary>Refuses an army for which there is no room, and notes its place among the others.</summary>
    internal void Check(Player owner, March march)
    {
        var others = Armies(march.K, march.Target, march);
        var leads = march.Kind == MARCH_TP.MARCH_TP_DEF;
        if ((others.Count == 0 || leads) && Rallies.Capacity(owner) < 1)
            throw new Refusal(NoHall);
        if (leads && others.Find(DoesStand) is { } leader && !MayRelieve(owner, Server.Players.Find(leader.Owner)!))
            throw new Refusal(Alliances.NoRight);
        // Nor does he come before somebody who is still on his way.
        march.State[Rank] = leads && others is [var first, ..] && MayRelieve(owner, Server.Players.Find(first.Owner)!) ? -Now : Now;
        if (march.Kind is MARCH_TP.MARCH_TP_GUILD_BUILD or MARCH_TP.MARCH_TP_HELP)
            CheckSupply(march, others.FindAll(army => army.Owner == owner.Id));
        if (!HasRoom(march, others))
            throw new Refusal(IsFull);
    }

    /// <summary>Sends an army or a scout against what an alliance holds. Refuses its own lords, and those who belong to none.</summary>
    internal void Threaten(Player owner, March march, string holder)
    {
        var alliance = Alliances.Of(owner);
        if (!march.IsScout && alliance is null)
            throw new Refusal("msg_join_Clan");
        if (alliance?.Id == holder)
            throw new Refusal(AttackActions.IsAlly);
        march.State["holder"] = holder;
        Group<AttackActions>().Provoke(owner, march);
    }

    /// <summary>Lets an army stay, if there is still room.</summary>
    internal bool Enter(Player owner, March march)
    {
        if (!HasRoom(march, Armies(march.K, march.Target, march)))
        {
            Marches.TellMissed(march, IsFull);
            return false;
        }
        Settle(owner, march);
        return true;
    }

    /// <summary>
    /// Whether a lord may take the lead from one of his allies: from a player only with a higher post than his, and neither while all stays
    /// as it was nor where lords fight for what he has won.
    /// </summary>
    internal bool MayRelieve(Player lord, Player leader) => lord == leader || !leader.HasAccount
        || Alliances.Of(lord) is not { } alliance || alliance.PostOf(lord.Id) > alliance.PostOf(leader.Id)
            && Alliances.MayEnd(alliance, lord, alliance.Since(leader.Id)) && !Group<WonderWar>().HasWon(alliance, leader);

    /// <summary>Lets those stay who have taken a place, in their order. Who has left his allies on the way there goes home.</summary>
    internal void Hold(List<March> victors)
    {
        var leader = Server.Players.Find(victors[0].Owner)!;
        foreach (var (i, army) in victors.FindAll(army => Alliances.AreAllies(leader, Server.Players.Find(army.Owner)!)).Index())
        {
            foreach (var bond in (ReadOnlySpan<string>)["bound", "massId", "waits"])
                army.State.Remove(bond);
            (army.State["kind"], army.State[Rank]) = ((int)MARCH_TP.MARCH_TP_DEF, Now + i);
            Settle(Server.Players.Take(army.Owner), army);
        }
    }

    /// <summary>An army no longer stands there.</summary>
    /// <returns>Since when it did.</returns>
    internal static long Leave(March march)
    {
        var since = march.Notes.GetInt64(Stands);
        march.Notes.Remove(Stands);
        return since;
    }

    /// <summary>Those who are there or on their way, the leader first. Whoever comes to take the lead has it when he is there.</summary>
    internal List<March> Armies(int k, (int X, int Y) place, March? without = null) => [.. s_kinds.SelectMany(Marches.Of)
        .Where(army =>
            army.Id != without?.Id && army.K == k && army.Target == place && (army.Phase == MarchTo.MARCH_TO_OUT || DoesStand(army)))
        .OrderBy(static army => army.State.GetInt64(Rank) < 0 && !DoesStand(army)).ThenBy(static army => army.State.GetInt64(Rank))];

    internal static bool DoesStand(March army) => army.Notes.ContainsKey(Stands);

    /// <summary>Whether an army is on its way to allies: to stand by them, with goods, or to their mine.</summary>
    internal static bool IsOnItsWay(March army) => army.Phase == MarchTo.MARCH_TO_OUT
        && (s_kinds.Contains(army.Kind) || army.Kind is MARCH_TP.MARCH_TP_GARRISON or MARCH_TP.MARCH_TP_TRANSPORT
            || army.Kind == MARCH_TP.MARCH_TP_COLLECT && army.State.GetString("target") == nameof(SiteActions));

    internal static bool IsSupply(March march) => march.State.GetBool(Strengthens);

    /// <summary>Who stands there, the leader first.</summary>
    internal List<March> Guards(int k, (int X, int Y) place) => Armies(k, place).FindAll(DoesStand);

    /// <summary>How many more soldiers fit in.</summary>
    internal long Room(List<March> armies) => Total(armies) - armies.Sum(RallyActions.Count);

    /// <summary>How many those who stand there have room for; 0 when nobody does.</summary>
    internal long Total(int k, (int X, int Y) place) => Guards(k, place) is { Count: > 0 } guards ? Total(guards) : 0;

    /// <summary>How many there is room for. Soldiers who strengthen the leader come on top of that.</summary>
    internal long Total(List<March> armies) => Rallies.Capacity(Server.Players.Find(armies[0].Owner)!)
        + armies.Where(army => army.Owner == armies[0].Owner && IsSupply(army)).Sum(RallyActions.Count);

    /// <summary>The leader sends a lord home, or everybody. Who is new doesn't bare a place that his allies guard.</summary>
    internal void Dismiss(Player player, int k, (int X, int Y) place, string? uid = null)
    {
        var (armies, alliance) = (Armies(k, place), Alliances.TakeOf(player));
        if (armies.Count == 0 || armies[0].Owner != player.Id)
            throw new Refusal(Refusal.BadRequest);
        foreach (var army in armies.FindAll(army => uid is null || Server.Players.Find(army.Owner)!.Key == uid))
        {
            if (army.Owner != player.Id)
                Alliances.CheckMayEnd(alliance, player, alliance.Since(army.Owner));
            Marches.Dismiss(army, player);
        }
    }

    /// <summary>Calls a lord's armies home, once he has one there. Before that, only a horn lets an army turn back.</summary>
    internal void CallHome(Player lord, int k, (int X, int Y) place)
    {
        var own = Armies(k, place).FindAll(army => army.Owner == lord.Id);
        if (!own.Exists(DoesStand))
            throw new Refusal(Refusal.BadRequest);
        own.ForEach(Marches.SendHome);
    }

    /// <summary>Sends home whoever is there or on his way. Who hasn't arrived yet knows nothing of what has happened there.</summary>
    /// <param name="isLost">Others have taken the place.</param>
    internal void SendHome(int k, (int X, int Y) place, bool isLost = false)
    {
        foreach (var army in Armies(k, place))
            if (DoesStand(army))
                Marches.SendHome(army);
            else
                Marches.Dismiss(army, why: isLost ? "army_place_lost" : "army_sent_home");
    }

    /// <summary>What a rally goes against, and the alliance that holds it.</summary>
    /// <param name="rally">Its leader's army.</param>
    /// <param name="kind">What the screens of rallies call such a place.</param>
    /// <param name="id">Which one it is.</param>
    internal JsonTree Describe(March rally, string kind, string id) => JsonTree.Create(kind, id, "gId", rally.State.GetString("holder"),
        "SgName", HolderOf(rally)?.GetString("g_s_name") ?? "");

    internal JsonTree? HolderOf(March rally) => Alliances.Find(rally.State.GetString("holder"))?.State;

    /// <summary>Who leads and who has joined, as the screens of garrisons show them.</summary>
    internal JsonTree Describe(int k, (int X, int Y) place)
    {
        var all = Armies(k, place);
        var armies = all.FindAll(static army => !IsOnItsWayToStrengthen(army));
        var view = JsonTree.Create("k", k, "x", place.X, "y", place.Y, "participant", armies.Skip(1).Select(Person).ToList());
        if (armies.Count > 0)
        {
            view["publisher"] = Person(armies[0]);
            view.SetInt64("publisher.total", Total(armies));
        }
        return view;
    }

    /// <summary>Those who are on their way to strengthen others. They are told of apart.</summary>
    internal JsonTree Supplies(int k, (int X, int Y) place) => JsonTree.Create("k", k, "x", place.X, "y", place.Y,
        "marchList", Armies(k, place).FindAll(IsOnItsWayToStrengthen).ConvertAll(march =>
        {
            var army = Marches.Queue(Server.Players.Find(march.Owner)!, march);
            army.Merge(Person(march));
            return army;
        }));

    /// <summary>Lets an army, and those that march with it, fight whoever stands there.</summary>
    internal bool Beat(March march)
    {
        var defenders = Marches.Take(() => Guards(march.K, march.Target));
        if (defenders.Count == 0)
        {
            Marches.TellMissed(march, "march_unguarded", "report_taken");
            return true;
        }
        var armies = Rallies.With(march);
        var (hosts, others) = (armies.ConvertAll(Group<AttackActions>().HostOf), defenders.ConvertAll(Group<AttackActions>().HostOf));
        var isWon = Fight.IsWon(Server.Tables["soldier"], hosts, others, Server.Chance.Next());
        var (one, other) = (Group<AttackActions>().SideOf(armies, hosts), Group<AttackActions>().SideOf(defenders, others));
        Group<ArmyReports>().Tell(new(isWon, (march.K, march.Target.X, march.Target.Y), one, other, march.Goods));
        return isWon;
    }

    /// <summary>Tells a lord whom his scout has seen there.</summary>
    internal void Scout(Player owner, MapCellData cell)
    {
        var guards = Marches.Take(() => Guards(cell.K, (cell.X, cell.Y)));
        if (guards.Count == 0)
        {
            Group<ArmyReports>().TellNobodyThere(owner, (cell.K, cell.X, cell.Y));
            return;
        }
        var soldiers = new JsonTree();
        foreach (var guard in guards)
            foreach (var id in guard.Soldiers.GetKeys())
                soldiers.AddInt64(id, guard.Soldiers.GetInt64(id));
        cell.MarchId = guards[0].Id;
        Group<ArmyReports>().TellScout(owner, Server.Players.Find(guards[0].Owner)!, cell, soldiers);
    }

    void Settle(Player owner, March march)
    {
        march.Notes[Stands] = Now;
        Marches.StandGuard(owner, march);
    }

    /// <summary>A lord who is alone there may have more soldiers than his hall has room for. Then nobody can join him.</summary>
    bool HasRoom(March march, List<March> others) => others.TrueForAll(army => army.Owner == march.Owner)
        || Room([.. others.Append(march).OrderBy(static army => army.State.GetInt64(Rank))]) >= 0;

    /// <summary>
    /// Notes that an army strengthens one of the same lord. These come one after the other, and are no more than one army could be.
    /// </summary>
    void CheckSupply(March march, List<March> own)
    {
        if (!own.Exists(DoesStand))
            return;
        if (own.Exists(static army => !DoesStand(army)))
            throw new Refusal(IsComing);
        if (!Marches.AreOneArmy([.. own, march]))
            throw new Refusal(IsFull);
        march.State.SetBool(Strengthens, true);
    }

    static bool IsOnItsWayToStrengthen(March march) => IsSupply(march) && !DoesStand(march);

    JsonTree Person(March march)
    {
        var person = Rallies.Person(Server.Players.Find(march.Owner)!, march);
        person.Merge(JsonTree.Create("gName", person["SgName"], "marchTo", (int)march.Phase, "marchTp", (int)march.Kind,
            "lord", march.HasLord ? 1 : 0, "MarchArriveTime", IsSupply(march) ? 0 : march.Notes.GetInt64(Stands),
            "isFillSoldier", IsSupply(march) ? 1 : 0));
        return person;
    }
}
