using ZemPb3;

namespace Crownmere.Server;

/// <summary>
/// Armies on their way. They leave the city when they are sent and are booked home when they arrive there, each phase on the agenda. What
/// they do at the target is up to an <see cref="ITarget"/>.
/// </summary>
[Answers("HeroAction")]
public sealed partial class MarchActions(GameServer server) : ActionGroup(server)
{
    internal const string AllOut = "Maincity_86", Missed = "march_missed";

    internal const string OthersThere = "march_taken", NobodyThere = "msg_target_disappeared";

    const string Unreachable = "msg_reach_failed", Guards = "guards";

    readonly Records<March> m_marches = new(server, "march");

    /// <summary>What a lord needs to know before he makes up an army.</summary>
    public JsonTree? heroMarchList(Player player, JsonTree request)
    {
        var heroes = new JsonTree();
        foreach (var (id, hero) in player.State.GetSubJsonTree(HeroActions.Roster)!)
            heroes[id] = JsonTree.Create("march", (hero as JsonTree)?.GetInt("march") ?? 0);
        var known = PresetsOf(player);
        known.Merge(JsonTree.Create("lord_status", player.State.GetInt("lord.lordState"), "soldier_list", player.State["soldier_list"],
            "hero_list", heroes, "collectSpeed", Group<GatherActions>().PerHour(player),
            "distance", Distance(player, request.Number("x"), request.Number("y"))));
        return known;
    }

    public void REQ_MARCH_OUT(Player player, JsonTree message)
    {
        var (kind, formation) = ((MARCH_TP)message.Number("tp"), message.Tree("formation"));
        var target = (K: message.Number("k"), X: message.Number("x"), Y: message.Number("y"));
        if (!Kingdoms.Land(target.K).Has(target.X, target.Y))
            throw new Refusal(Refusal.BadRequest);
        Send(player, kind, target, Counts(formation, "soldier"), Counts(formation, "hero").GetKeys(), formation.Number("lord") > 0,
            formation.Number("soldierFormationId"), message);
    }

    /// <summary>Lets an army turn back where it stands.</summary>
    internal void TurnBack(Player owner, March march)
    {
        Receiver(march).GiveUp(march);
        var (gone, all, target) = (Now - march.Start, Math.Max(1, march.End - march.Start), march.Target);
        march.Path = MarchRules.Part(march.Path, (double)gone / all);
        Group<HuntActions>().Spare(owner, march);
        // It knows how long the way is that it has come, but not another one.
        Begin(owner, march, MarchTo.MARCH_TO_BACK, LeadHome(owner, march) ? Seconds(owner, march) : Math.Max(1, gone));
        Group<Wilds>().Await(march.K, target);
    }

    /// <summary>Whether a lord has soldiers out in the world.</summary>
    internal bool AreOut(Player player) => Of(player).Any();

    internal IEnumerable<March> Of(Player player) => All(march => march.Owner == player.Id);

    /// <summary>All marches whose target is a lord.</summary>
    internal IEnumerable<March> To(Player lord) => All(march => march.State.GetString("dstUid") == lord.Key);

    /// <summary>Whether a lord still is where a march goes: his city may have moved away, or his army gone home.</summary>
    internal bool Finds(March march, Player lord) => Kingdoms.At(march.K, march.Target.X, march.Target.Y)?.Uid == lord.Key;

    /// <summary>All marches of a kind, to look at.</summary>
    internal IEnumerable<March> Of(MARCH_TP kind) => All(march => march.Kind == kind);

    /// <summary>Who sets out later comes later, so that a list that a player looks at only grows at its end.</summary>
    IEnumerable<March> All(Func<March, bool> fits) => m_marches.All.Where(fits).OrderBy(static march => march.Since);

    /// <summary>When the last of those arrives or leaves who go to a cell or stay there; 0 when nobody does.</summary>
    internal long LastAt(int k, (int X, int Y) place) => m_marches.All
        .Where(march => march.K == k && march.Phase != MarchTo.MARCH_TO_BACK && march.Target == place)
        .Select(static march => march.End).DefaultIfEmpty().Max();

    /// <summary>Whether an army goes to what stands on a cell, or stays there.</summary>
    internal bool IsGoal(MapCellData cell) => m_marches.All.Any(march => march.K == cell.K && march.Phase != MarchTo.MARCH_TO_BACK
        && march.IsFor(cell) && march.Target == (cell.X, cell.Y));

    /// <summary>A march to look at, if it is still under way.</summary>
    internal March? Find(string id) => m_marches.Find(id);

    /// <summary>Sends an army out, or refuses.</summary>
    /// <param name="player">Its lord.</param>
    /// <param name="kind">What it shall do.</param>
    /// <param name="target">Where.</param>
    /// <param name="soldiers">How many of each kind.</param>
    /// <param name="heroes">Who leads them.</param>
    /// <param name="withLord">The lord goes along.</param>
    /// <param name="formation">How the soldiers stand; 0 as at home.</param>
    /// <param name="order">What else he asks for, by the fields of REQ_MARCH_OUT.</param>
    internal March Send(Player player, MARCH_TP kind, (int K, int X, int Y) target, JsonTree soldiers, List<string> heroes, bool withLord,
        int formation = 0, JsonTree? order = null)
    {
        var home = Castles.Place(player);
        if (home.K != target.K || home == target)
            throw new Refusal(Refusal.BadRequest);
        if (kind != MARCH_TP.MARCH_TP_MINE_MINERAL && !HasFree(player))
            throw new Refusal(AllOut);
        if (Kingdoms.TargetAt(target.K, target.X, target.Y) is not (var cell, { } receiver))
            throw new Refusal(Refusal.BadRequest);
        var isAlone = kind is MARCH_TP.MARCH_TP_SCOUT or MARCH_TP.MARCH_TP_TRANSPORT or MARCH_TP.MARCH_TP_MINE_MINERAL
            || !receiver.TakesSoldiers;
        var isLent = Kingdoms.Plan(target.K) == LandPlan.MineWar;
        var gains = ArmyGains.Choose(Server, player, (order ?? JsonTree.Empty).Tree("formation"));
        if (isLent)
            soldiers = isAlone ? new() : Group<MineField>().Raise(gains, heroes);
        CheckArmy(gains, kind, soldiers, heroes, withLord, isLent, isAlone);
        if (formation > 0)
            Group<FormationActions>().Check(player, formation);

        var number = player.Notes.GetInt64("marches") + 1;
        player.Notes["marches"] = number;
        var march = m_marches.Create($"{player.Id}-{number}");
        foreach (var (key, value) in JsonTree.Create("owner", player.Id, "since", Now, "kind", (int)kind, "k", target.K, "heroes", heroes,
            "lord", withLord ? (int)LordState.LORD_STATE_MARCH : 0,
            "soldiers", soldiers, "wounded", new JsonTree(), "goods", new JsonTree(), "formation", formation, "lent", isLent))
            march.State[key] = value;
        march.Path = Wonders.Way(player, (target.X, target.Y)) ?? throw new Refusal(Unreachable);
        if (player.HasAccount)
            gains.Pack(Server, march);
        if (order?.GetString("emoji") is { Length: > 0 } emoji && Server.Tables["expression"].ContainsKey(emoji))
            march.Emoji = emoji;
        march.GoTo(cell, receiver);
        if (kind == MARCH_TP.MARCH_TP_MASS_PUBLISH)
            Rallies.Call(player, march, order ?? JsonTree.Empty);
        receiver.Check(player, march, cell, order ?? JsonTree.Empty);
        if (march.IsScout)
            PayScout(player, cell);

        Book(player, march, -1);
        BarracksActions.TellWhoIsHome(player, MarchTo.MARCH_TO_OUT, heroes);
        if (march.State.GetInt("lastTime") is > 0 and var wait)
        {
            march.State.SetBool("waits", true);
            Stay(player, march, wait);
        }
        else
            Begin(player, march, MarchTo.MARCH_TO_OUT, Seconds(player, march));
        return march;
    }

    /// <summary>
    /// Refuses an army when others hold the place than when its lord chose it, or nobody whom it could meet.
    /// </summary>
    /// <param name="march">The army.</param>
    /// <param name="cell">What stands there now.</param>
    /// <param name="order">Says in "shown" who held it.</param>
    internal static void CheckHolder(March march, MapCellData cell, JsonTree order)
    {
        var shown = order.ContainsKey("shown") ? order.GetString("shown") : null;
        if (MarchRules.IsTaken(march.Kind, shown, cell.Uid))
            throw new Refusal(OthersThere);
        if (MarchRules.IsGone(march.Kind, shown, cell.Uid))
            throw new Refusal(NobodyThere);
    }

    void PayScout(Player player, MapCellData cell) =>
        player.Pay(JsonTree.Create("G", MarchRules.ScoutPrice(Server.Tables, (MAP_TP)cell.Tp, cell.Lv)));

    /// <summary>Lets an army leave together with others, on their way and in their time.</summary>
    /// <param name="start">Since when it is on that way, if that isn't now.</param>
    internal void SetOut(Player owner, March march, List<(int X, int Y)> path, long seconds, long? start = null)
    {
        march.State.Remove("waits");
        march.Path = path;
        Begin(owner, march, MarchTo.MARCH_TO_OUT, seconds, start);
    }

    /// <summary>Lets an army stay at its target for a time.</summary>
    /// <param name="start">Since when it does, if that isn't now.</param>
    internal void Stay(Player owner, March march, long seconds, long? start = null) =>
        Begin(owner, march, MarchTo.MARCH_TO_STAY, seconds, start);

    /// <summary>Lets an army stand guard at its target. It comes home by itself after some hours, and its lord hears so.</summary>
    internal void StandGuard(Player owner, March march)
    {
        march.Notes.SetBool(Guards, true);
        Stay(owner, march, Rules.GetInt64("troops_repatriate_time") * Span.Hour);
    }

    /// <summary>
    /// Lets an army go on with its work at another pace, as if it had always been so fast: then its share is right at every moment.
    /// </summary>
    /// <param name="all">How many seconds the whole work takes so.</param>
    internal void GoOn(Player owner, March march, double all)
    {
        var left = Math.Max(0, march.End - Now) / Math.Max(1.0, march.End - march.Start);
        if (left > 0)
            // Rounded up, or whoever changes the pace again and again would be done at once.
            Stay(owner, march, Math.Max(1, (long)Math.Ceiling(left * all)), Now - (long)((1 - left) * all));
    }

    /// <summary>Lets an army take so long to its target, whatever the way.</summary>
    internal void ArriveIn(Player owner, March march, long seconds) => Begin(owner, march, MarchTo.MARCH_TO_OUT, seconds);

    /// <summary>Sends an army home from its target.</summary>
    internal void Return(Player owner, March march)
    {
        LeadHome(owner, march);
        Begin(owner, march, MarchTo.MARCH_TO_BACK, Seconds(owner, march));
    }

    /// <summary>A lord's city stands elsewhere now. Those who are on their way home come there, and no later than he was told.</summary>
    internal void Follow(Player owner)
    {
        foreach (var march in Of(owner).Where(static march => march.Phase == MarchTo.MARCH_TO_BACK)
            .Select(march => m_marches.Take(march)).ToList())
        {
            var left = march.End - Now;
            march.Path = MarchRules.Part(march.Path, (double)left / Math.Max(1, march.End - march.Start));
            LeadHome(owner, march);
            Begin(owner, march, MarchTo.MARCH_TO_BACK, left);
        }
    }

    /// <summary>An army may have set out from an ally's city, or its own one has moved. It gets home even over a closed bridge.</summary>
    /// <returns>Whether it goes home on another way than it has come.</returns>
    bool LeadHome(Player owner, March march)
    {
        var (k, x, y) = Castles.Place(owner);
        if (k != march.K || march.Path[0] == (x, y))
            return false;
        march.Path = Wonders.Way(owner, march.Target) ?? [(x, y), march.Target];
        return true;
    }

    /// <summary>A march to change, of a lord who was taken before.</summary>
    internal March Take(string id) => m_marches.Take(id);

    /// <summary>
    /// Armies to change, and their lords. These are taken first, and only then it counts who is out: what has happened to a lord may
    /// have brought him home, and others too.
    /// </summary>
    /// <param name="which">Finds the armies, before and after.</param>
    internal List<March> Take(Func<IEnumerable<March>> which)
    {
        foreach (var army in which().ToList())
            Server.Players.Take(army.Owner);
        return which().ToList().ConvertAll(m_marches.Take);
    }

    /// <summary>A single army to change; null when it is home by now.</summary>
    internal March? TakeIfOut(string id) => Take(() => Find(id) is { } march ? [march] : []).FirstOrDefault();

    /// <summary>Sends an army home, from where it stays or from its way there. One that comes home anyway does so in its time.</summary>
    internal void SendHome(March army)
    {
        if (TakeIfOut(army.Id) is not { Phase: MarchTo.MARCH_TO_OUT or MarchTo.MARCH_TO_STAY } march)
            return;
        march.State.Remove("bound");
        var owner = Server.Players.Find(march.Owner)!;
        if (march.Phase == MarchTo.MARCH_TO_STAY)
            CallBack(owner, march);
        else
            TurnBack(owner, march);
    }

    /// <summary>Sends an army home whose lord hasn't asked for it, and tells him why.</summary>
    /// <param name="army">The army.</param>
    /// <param name="by">Who sends it home. He needs no word about his own.</param>
    /// <param name="why">Text key.</param>
    internal void Dismiss(March army, Player? by = null, string why = "army_sent_home")
    {
        SendHome(army);
        if (army.Owner != by?.Id && Find(army.Id) is { Phase: MarchTo.MARCH_TO_BACK })
            TellMissed(army, why, "report_sent_home");
    }

    /// <summary>Sends those home who stay somewhere.</summary>
    internal void CallBack(Player owner, March march)
    {
        Receiver(march).Leave(owner, march);
        Return(owner, march);
    }

    /// <summary>Takes those who have fallen out of an army. It brings the wounded home.</summary>
    /// <returns>What has become of each kind: "sum", "hurt" and "dead".</returns>
    internal JsonTree Lose(Player owner, March march, JsonTree fallen)
    {
        var losses = Group<HospitalActions>().Sort(owner, march.Soldiers, fallen);
        foreach (var id in fallen.GetKeys())
        {
            march.Soldiers[id] = march.Soldiers.GetInt64(id) - fallen.GetInt64(id);
            march.Wounded[id] = march.Wounded.GetInt64(id) + losses.GetInt64(id + ".hurt");
            owner.State.AddInt64($"soldier_list.{id}.march", -losses.GetInt64(id + ".dead"));
        }
        Group<HospitalActions>().Bury(owner, losses);
        if (march is { Phase: MarchTo.MARCH_TO_STAY, IsWaiting: false })
            Server.Agenda.Add(Now, Withdraw, JsonTree.Create("id", march.Id));
        return losses;
    }

    /// <summary>
    /// The fight is told. Whoever stands somewhere and can't fight any more comes home; the others' lord sees how many are left.
    /// </summary>
    internal void Withdraw(JsonTree about)
    {
        if (Find(about.GetString("id")) is not { } march)
            return;
        if (RallyActions.Count(march) == 0)
            SendHome(march);
        else
            Tell(Server.Players.Find(march.Owner)!, march);
    }

    /// <summary>The present phase of a march is over.</summary>
    internal void Next(JsonTree about)
    {
        if (TakeIfOut(about.GetString("id")) is not { } march)
            return;
        march.Notes.Remove("entry");
        var owner = Server.Players.Find(march.Owner)!;
        switch (march.Phase)
        {
            case MarchTo.MARCH_TO_OUT:
                Arrive(owner, march);
                if (march.Phase == MarchTo.MARCH_TO_OUT)
                    Return(owner, march);
                break;
            case MarchTo.MARCH_TO_STAY when march.IsWaiting:
                Rallies.SetOut(owner, march);
                break;
            case MarchTo.MARCH_TO_STAY:
                CallBack(owner, march);
                if (march.Notes.GetBool(Guards))
                    TellMissed(march, "army_relieved", "report_relieved");
                break;
            default:
                ComeHome(owner, march);
                break;
        }
    }

    void Arrive(Player owner, March march)
    {
        var rally = march.Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH ? Rallies.With(march) : null;
        var cell = Kingdoms.TargetAt(march.K, march.Target.X, march.Target.Y).Cell;
        // What has happened to the lord who is there may have changed the place, or driven him away.
        if (Server.Players.ByKey(cell.Uid) is { } host)
        {
            Server.Players.Take(host);
            cell = Kingdoms.TargetAt(march.K, march.Target.X, march.Target.Y).Cell;
        }
        Receiver(march).Arrive(owner, march, cell);
        if (rally is not null)
            Rallies.Disband(march, rally);
    }

    /// <summary>Nobody stays behind in a land that a lord leaves: all his armies there are home at once.</summary>
    internal void CallHome(Player owner, int k)
    {
        foreach (var march in Of(owner).Where(march => march.K == k && !march.IsLent).Select(march => m_marches.Take(march.Id)).ToList())
        {
            if (march.Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH && march.Phase != MarchTo.MARCH_TO_BACK)
                Rallies.CallOff(march);
            else if (march.Phase == MarchTo.MARCH_TO_STAY)
                Receiver(march).Leave(owner, march);
            else if (march.Phase == MarchTo.MARCH_TO_OUT)
                Group<HuntActions>().Spare(owner, march);
            ComeHome(owner, march);
        }
    }

    /// <summary>The army is in its city again.</summary>
    internal void ComeHome(Player owner, March march)
    {
        Book(owner, march, 1);
        End(owner, march);
        BarracksActions.TellWhoIsHome(owner, MarchTo.MARCH_TO_END, march.Heroes);
        owner.Receive(march.Goods);
        // The villages' part is a gift: for tasks and events only that counts which the army has gathered itself.
        var thanks = owner.HasAccount ? Group<GatherActions>().ThanksFor(owner, march) : new();
        owner.Receive(thanks);
        if (march.Kind != MARCH_TP.MARCH_TP_COLLECT)
            return;
        if (march.Goods.Count + thanks.Count > 0)
            Group<ArmyReports>().TellGathering(owner, march, thanks);
        foreach (var id in march.Goods.GetKeys())
            Report(owner, Deed.Gather, id, march.Goods.GetInt64(id));
    }

    void End(Player owner, March march)
    {
        if (march.Notes.GetString("entry") is { Length: > 0 } entry)
            Server.Agenda.Cancel(entry);
        march.State.SetInt("phase", (int)MarchTo.MARCH_TO_END);
        Tell(owner, march);
        m_marches.Remove(march);
        Group<Wilds>().Await(march.K, march.Target);
    }

    void Begin(Player owner, March march, MarchTo phase, long seconds, long? start = null)
    {
        if (march.Notes.GetString("entry") is { Length: > 0 } entry)
            Server.Agenda.Cancel(entry);
        march.State["phase"] = (int)phase;
        march.State["start"] = start ?? Now;
        march.State["end"] = Now + seconds;
        march.Notes["entry"] = Server.Agenda.Add(Now + seconds, Next, JsonTree.Create("id", march.Id));
        Group<Wilds>().Await(march.K, march.Target);
        Tell(owner, march);
    }

    /// <summary>Takes an army out of the city's books (-1) or brings it back (1).</summary>
    static void Book(Player player, March march, int direction)
    {
        foreach (var (army, place) in new[] { (march.Soldiers, "curnum"), (march.Wounded, "hurt") })
            foreach (var id in army.GetKeys().Where(_ => !march.IsLent))
            {
                player.State.AddInt64($"soldier_list.{id}.{place}", direction * army.GetInt64(id));
                player.State.AddInt64($"soldier_list.{id}.march", -direction * army.GetInt64(id));
            }
        foreach (var hero in march.Heroes)
            player.State.SetInt($"{HeroActions.Roster}.{hero}.march", direction < 0 ? 1 : 0);
        if (march.HasLord)
            player.LordState = direction < 0 ? LordState.LORD_STATE_MARCH : LordState.LORD_STATE_NORMAL;
    }

    /// <summary>How long an army takes from its city to its target or back.</summary>
    internal long Seconds(Player owner, March march) =>
        Seconds(owner, march, march.Soldiers.GetKeys().Concat(march.Wounded.GetKeys()));

    /// <param name="owner">Whose bonuses count.</param>
    /// <param name="march">The army.</param>
    /// <param name="soldiers">The kinds of soldiers that march together.</param>
    internal long Seconds(Player owner, March march, IEnumerable<string> soldiers)
    {
        var pace = MarchRules.PaceOf(march.Kind);
        var (speed, gains) = (MarchRules.Speed(Server.Tables, march.Kind, soldiers), ArmyGains.Of(Server, march));
        var isToLair = march.Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH && march.IsForLair;
        var bonus = gains.Gain(pace.Buff, Now) + (isToLair ? gains.Gain("10_spd_lairmarch", Now) : 0)
            + (march.IsLent ? Group<MineWarActions>().Effect(owner, MineSkill.March) : 0)
            + (pace.Buff == MarchRules.Haste && IsAtHome(owner, march) ? gains.Gain("10_u_spd_march", Now) : 0);
        var seconds = MarchRules.Seconds(MarchRules.Distance(march.Path), speed, (float)bonus);
        return Math.Max(Rules.GetInt(pace.Least),
            march.State.GetInt("longest") is > 0 and var longest ? Math.Min(longest, seconds) : seconds);
    }

    /// <summary>Whether a lord who lives on his alliance's land has sent an army to a place that is its land too.</summary>
    internal bool IsAtHome(Player owner, March march)
    {
        var (territories, home) = (Group<Territories>(), Castles.Place(owner));
        return territories.IsLandOf(owner, home.K, home.X, home.Y)
            && territories.IsLandOf(owner, march.K, march.Target.X, march.Target.Y);
    }

    /// <summary>Who receives an army where it goes.</summary>
    internal ITarget Receiver(March march) => Server.Actions.Find(march.Receiver) as ITarget
        ?? throw new InvalidOperationException($"Nobody knows {march.Receiver}, where army {march.Id} goes.");

    /// <summary>A list of ids and how many of each; those with none are left out.</summary>
    internal static JsonTree Counts(JsonTree formation, string name)
    {
        var counts = new JsonTree();
        foreach (var entry in formation.GetSubJsonTreeList(name))
        {
            var count = entry.Number("v");
            if (count > 0 || name == "hero")
                counts[entry.Id("k")] = count;
        }
        return counts;
    }
}
