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

    const string Unreachable = "msg_reach_failed";

    const string Led = "rally_led", Size = "10_march_size";

    const int AtHome = 1, OnMarch = 2;

    /// <summary>The types of items that change a march on its way.</summary>
    const int SpeedUp = 100, RallySpeedUp = 200, Recall = 102;

    /// <summary>What armies do that go to others of their alliance.</summary>
    static readonly MARCH_TP[] s_joining =
    [
        MARCH_TP.MARCH_TP_MASS_JOIN, MARCH_TP.MARCH_TP_HELP, MARCH_TP.MARCH_TP_GUILD_BUILD, MARCH_TP.MARCH_TP_BUILD_PUBLISH,
        MARCH_TP.MARCH_TP_DEF,
    ];

    readonly Records<March> m_marches = new(server, "march");

    Kingdoms Kingdoms => Group<Kingdoms>();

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

    /// <summary>Calls those home who gather.</summary>
    public void REQ_MARCH_BACK_COLLECT(Player player, JsonTree message) => CallBack(player, message);

    public void REQ_MARCH_BACK_OCCUPY(Player player, JsonTree message) => CallBack(player, message);

    public void REQ_MARCH_BACK_HELP(Player player, JsonTree message) => CallBack(player, message);

    public void REQ_MARCH_BACK_GARRISON(Player player, JsonTree message) => CallBack(player, message);

    /// <summary>Shortens the rest of a march's way by an item's share. Lords may spend theirs on allies who come to help too.</summary>
    public void REQ_MARCH_QUICK(Player player, JsonTree message)
    {
        var march = Find(message.Id("mId")) is { } other && DoesAllyJoin(player, other) ? m_marches.Take(other)
            : UnderWay(player, message, MarchTo.MARCH_TO_OUT, MarchTo.MARCH_TO_BACK);
        var share = 1 - Use(player, message, march.Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH ? RallySpeedUp : SpeedUp)
            .GetDouble("effect.march_speed");
        // It keeps its place on the way: what lies behind it shrinks as well.
        var start = Now - (long)((Now - march.Start) * share);
        var end = Now + (long)Math.Ceiling((march.End - Now) * share);
        Begin(Server.Players.Take(march.Owner), march, march.Phase, end - Now, start);
        Group<RallyActions>().Hurry(player, march);
    }

    /// <summary>Lets an army turn back where it stands.</summary>
    public void REQ_MARCH_RECALL(Player player, JsonTree message)
    {
        var march = UnderWay(player, message, MarchTo.MARCH_TO_OUT);
        if (march.Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH)
            throw new Refusal(Refusal.BadRequest);
        Use(player, message, Recall);
        TurnBack(player, march);
    }

    /// <summary>Lets an army turn back where it stands.</summary>
    internal void TurnBack(Player owner, March march)
    {
        var (gone, all, target) = (Now - march.Start, Math.Max(1, march.End - march.Start), march.Target);
        march.Path = MarchRules.Part(march.Path, (double)gone / all);
        Group<HuntActions>().Spare(owner, march);
        // It knows how long the way is that it has come, but not another one.
        Begin(owner, march, MarchTo.MARCH_TO_BACK, LeadHome(owner, march) ? Seconds(owner, march) : Math.Max(1, gone));
        Group<Wilds>().Await(march.K, target);
    }

    /// <summary>Lets an army carry an emoji. The first one costs nothing.</summary>
    public void REQ_MARCH_SET_EMOJI(Player player, JsonTree message)
    {
        var (march, emoji) = (Find(message.Id("marchId")), message.Id("id"));
        if (march?.Owner != player.Id || !Server.Tables["expression"].ContainsKey(emoji) || march.Emoji == emoji)
            throw new Refusal(Refusal.BadRequest);
        if (march.Emoji != "")
        {
            player.Pay(JsonTree.Create("D", Server.Tables["tolvar_rule"].GetInt64("change_expression")));
            player.Push(ZemMsgNo.ACK_ITEM_DATA_SYNC, JsonTree.Create("resItem", new List<JsonTree> { player.Change("D", 0) }));
        }
        march = m_marches.Take(march);
        march.Emoji = emoji;
        Tell(player, march);
    }

    /// <summary>Whether a lord has soldiers out in the world.</summary>
    internal bool AreOut(Player player) => Of(player).Any();

    internal IEnumerable<March> Of(Player player) => m_marches.All.Where(march => march.Owner == player.Id);

    /// <summary>All marches whose target is a lord.</summary>
    internal IEnumerable<March> To(Player lord) => m_marches.All.Where(march => march.State.GetString("dstUid") == lord.Key);

    /// <summary>All marches of a kind, to look at.</summary>
    internal IEnumerable<March> Of(MARCH_TP kind) => m_marches.All.Where(march => march.Kind == kind);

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
        var boons = order is null ? null : Boons(player, order.Tree("formation"));
        if (isLent)
            soldiers = isAlone ? new() : Group<MineField>().Raise(player, heroes, boons);
        CheckArmy(player, kind, soldiers, heroes, withLord, isLent, isAlone, boons);
        if (formation > 0)
            Group<FormationActions>().Check(player, formation);

        var number = player.Notes.GetInt64("marches") + 1;
        player.Notes["marches"] = number;
        var march = m_marches.Create($"{player.Id}-{number}");
        foreach (var (key, value) in JsonTree.Create("owner", player.Id, "kind", (int)kind, "k", target.K, "heroes", heroes,
            "lord", withLord ? OnMarch : 0,
            "soldiers", soldiers, "wounded", new JsonTree(), "goods", new JsonTree(), "formation", formation, "lent", isLent))
            march.State[key] = value;
        march.Path = Group<Wonders>().Way(player, (target.X, target.Y)) ?? throw new Refusal(Unreachable);
        if (player.HasAccount)
        {
            var chosen = (order ?? JsonTree.Empty).Tree("formation");
            march.Pages = ((int)chosen.Number("geniusPageId"), (int)chosen.Number("equipPageId"));
            march.Kit = Kit(player);
            march.Kit.AddNumberic(Change(player, march.Pages));
        }
        if (order?.GetString("emoji") is { Length: > 0 } emoji && Server.Tables["expression"].ContainsKey(emoji))
            march.Emoji = emoji;
        march.GoTo(cell, receiver);
        if (kind == MARCH_TP.MARCH_TP_MASS_PUBLISH)
            Group<RallyActions>().Call(player, march, order ?? JsonTree.Empty);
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

    void PayScout(Player player, MapCellData cell)
    {
        player.Pay(JsonTree.Create("G", MarchRules.ScoutPrice(Server.Tables, (MAP_TP)cell.Tp, cell.Lv)));
        player.Push(ZemMsgNo.ACK_ITEM_DATA_SYNC, JsonTree.Create("resItem", new List<JsonTree> { player.Change("G", 0) }));
    }

    /// <summary>Whether another army may leave. Carts that fetch minerals don't count.</summary>
    internal bool HasFree(Player player) =>
        Of(player).Count(static march => march.Kind != MARCH_TP.MARCH_TP_MINE_MINERAL) < Limit(player);

    /// <summary>An army of those who are at home, as many as may march.</summary>
    /// <param name="player">Its lord.</param>
    /// <param name="most">How many are wanted.</param>
    /// <param name="kinds">Rows of his soldiers; the first ones go first.</param>
    /// <param name="heroes">Who leads them.</param>
    /// <param name="boons">What they gain or lose by their own talents and outfit.</param>
    internal JsonTree Muster(Player player, long most, IEnumerable<JsonTree> kinds, List<string>? heroes = null, JsonTree? boons = null)
    {
        var army = new JsonTree();
        var room = Math.Min(most, OwnArmy(player, boons) + LedBy(player, heroes ?? []));
        foreach (var kind in kinds)
            if (Math.Min(room, kind.GetInt64("curnum")) is > 0 and var count)
            {
                army[kind.GetString("soldier_id")] = count;
                room -= count;
            }
        return army;
    }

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
        march.Path = Group<Wonders>().Way(owner, march.Target) ?? [(x, y), march.Target];
        return true;
    }

    /// <summary>How much an army can carry.</summary>
    internal long Load(Player owner, March march) =>
        (long)((1 + owner.Buff("10_wt", Now) + Boons(march).GetFloat("10_wt")) * Load(march.Soldiers));

    /// <summary>How much soldiers carry who have no bonuses.</summary>
    internal long Load(JsonTree soldiers) =>
        soldiers.GetKeys().Sum(id => soldiers.GetInt64(id) * Server.Tables["soldier"].GetInt64(id + ".weight"));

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

    /// <summary>The same for a single one; null when it is home by now.</summary>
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
        return losses;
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
                Group<RallyActions>().SetOut(owner, march);
                break;
            case MarchTo.MARCH_TO_STAY:
                CallBack(owner, march);
                break;
            default:
                ComeHome(owner, march);
                break;
        }
    }

    void Arrive(Player owner, March march)
    {
        var rally = march.Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH ? Group<RallyActions>().With(march) : null;
        var cell = Kingdoms.TargetAt(march.K, march.Target.X, march.Target.Y).Cell;
        // What has happened to the lord who is there may have changed the place, or driven him away.
        if (Server.Players.ByKey(cell.Uid) is { } host)
        {
            Server.Players.Take(host);
            cell = Kingdoms.TargetAt(march.K, march.Target.X, march.Target.Y).Cell;
        }
        Receiver(march).Arrive(owner, march, cell);
        if (rally is not null)
            Group<RallyActions>().Disband(march, rally);
    }

    /// <summary>Whether an army is an ally's, on its way to a rally, a city or a building of the alliance.</summary>
    bool DoesAllyJoin(Player player, March march) => march is { Phase: MarchTo.MARCH_TO_OUT, IsBound: false }
        && s_joining.Contains(march.Kind) && Group<Alliances>().AreAllies(player, Server.Players.Find(march.Owner)!);

    /// <summary>The sender's own march, to change, if it is in one of these phases.</summary>
    March UnderWay(Player player, JsonTree message, params MarchTo[] phases)
    {
        if (Find(message.Id("mId")) is not { } march || march.Owner != player.Id || !phases.Contains(march.Phase))
            throw new Refusal(Refusal.BadRequest);
        return march.IsBound ? throw new Refusal(Led) : m_marches.Take(march);
    }

    /// <summary>Spends or buys the item that a message names, and gives its row.</summary>
    JsonTree Use(Player player, JsonTree message, int type)
    {
        var item = message.Id("itemId");
        var row = Server.Tables.Row("item", item);
        if (row.GetInt("type") != type)
            throw new Refusal(Refusal.BadRequest);
        Group<HallowActions>().PayFor(player, message, item);
        var spent = Prices.TakeOrBuy(player, item, 1);
        player.Push(ZemMsgNo.ACK_ITEM_DATA_SYNC, JsonTree.Create("resItem", new List<JsonTree> { spent, player.Change("D", 0) }));
        return row;
    }

    void CallBack(Player player, JsonTree message)
    {
        if (Find(message.Id("marchId")) is not { Phase: MarchTo.MARCH_TO_STAY, IsWaiting: false } march || march.Owner != player.Id)
            throw new Refusal(Refusal.BadRequest);
        CallBack(player, m_marches.Take(march));
    }

    /// <summary>Nobody stays behind in a land that a lord leaves: all his armies there are home at once.</summary>
    internal void CallHome(Player owner, int k)
    {
        foreach (var march in Of(owner).Where(march => march.K == k && !march.IsLent).Select(march => m_marches.Take(march.Id)).ToList())
        {
            if (march.Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH && march.Phase != MarchTo.MARCH_TO_BACK)
                Group<RallyActions>().CallOff(march);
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
        var goods = owner.Receive(march.Goods);
        var isGathered = march.Kind == MARCH_TP.MARCH_TP_COLLECT ? 1 : 0;
        goods.ForEach(change => change.SetInt("tp", isGathered));
        // The villages' part is a gift: for tasks and events only that counts which the army has gathered itself.
        var thanks = owner.HasAccount ? Group<GatherActions>().ThanksFor(owner, march) : new();
        goods.AddRange(owner.Receive(thanks));
        if (goods.Count > 0)
            owner.Push(ZemMsgNo.ACK_ITEM_DATA_SYNC, JsonTree.Create("resItem", goods));
        if (isGathered == 1 && goods.Count > 0)
            Group<ArmyReports>().TellGathering(owner, march, thanks);
        foreach (var id in march.Goods.GetKeys().Where(_ => isGathered == 1))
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
            player.State.SetInt("lord.lordState", direction < 0 ? OnMarch : AtHome);
    }

    /// <summary>Refuses soldiers and heroes who aren't in the city, and more than may march together.</summary>
    void CheckArmy(Player player, MARCH_TP kind, JsonTree soldiers, List<string> heroes, bool withLord, bool isLent, bool isAlone,
        JsonTree? boons)
    {
        var roster = heroes.ConvertAll(id => player.State.GetSubJsonTree($"{HeroActions.Roster}.{id}"));
        var castle = CityOf(player).Row(City.Castle)!;
        if (!isLent && soldiers.GetKeys().Exists(id => soldiers.GetInt64(id) > player.State.GetInt64($"soldier_list.{id}.curnum"))
            || roster.Exists(static hero => hero is null || hero.GetInt("march") != 0)
            || heroes.Count > castle.GetInt("effect.hero_limit")
            || withLord && (!IsLordHome(player) || !heroes.Contains(player.State.GetString("lord.head"))))
            throw new Refusal(Refusal.BadRequest);
        var sum = soldiers.GetKeys().Sum(id => soldiers.GetInt64(id));
        var limit = isLent ? sum : kind is MARCH_TP.MARCH_TP_MONSTER or MARCH_TP.MARCH_TP_MONSTER_NEW
            ? heroes.Count * Server.Tables["tolvar_rule"].GetInt64("heros_soldiers")
            : OwnArmy(player, boons) + LedBy(player, heroes);
        // Scouts, carts and helpers have no army.
        if (isAlone ? sum > 0 || heroes.Count > 0 || withLord : sum < 1 || sum > limit)
            throw new Refusal(Refusal.BadRequest);
    }

    /// <summary>What an army gains from the outfit and the page of talents that were chosen for it.</summary>
    internal JsonTree Boons(Player player, JsonTree formation) =>
        Boons(player, ((int)formation.Number("geniusPageId"), (int)formation.Number("equipPageId")));

    /// <summary>The same for an army on its way: it keeps what it set out with, whatever its lord has learnt and wears by now.</summary>
    internal JsonTree Boons(March march)
    {
        var owner = Server.Players.Find(march.Owner)!;
        if (march.Kit is not { } kit)
            return march.Pages == default ? march.Lessons : Boons(owner, march.Pages);
        var (boons, now) = (new JsonTree(), Kit(owner));
        foreach (var key in kit.Keys.Union(now.Keys))
            boons[key] = kit.GetDouble(key) - now.GetDouble(key);
        MarchRules.Spread(boons);
        return boons;
    }

    JsonTree Boons(Player player, (int Talents, int Outfit) pages)
    {
        var boons = Change(player, pages);
        MarchRules.Spread(boons);
        return boons;
    }

    /// <summary>What other talents and another outfit add to those that a lord uses himself.</summary>
    JsonTree Change(Player player, (int Talents, int Outfit) pages)
    {
        var change = new JsonTree();
        if (pages.Talents > 0)
            Group<LordTalentActions>().AddChange(player, pages.Talents, change);
        change.AddNumberic(GearRules.Change(Server.Tables, player.State, pages.Outfit));
        return change;
    }

    /// <summary>What a lord's own talents and clothes do for his armies.</summary>
    JsonTree Kit(Player lord)
    {
        var bonuses = new JsonTree();
        foreach (var group in (ReadOnlySpan<ActionGroup>)[Group<LordTalentActions>(), Group<PieceActions>(), Group<GemActions>()])
            group.AddBuffs(lord, bonuses);
        return bonuses;
    }

    /// <summary>Whether a lord's armies at one place are no more than one could be, under all their heroes.</summary>
    internal bool AreOneArmy(List<March> armies)
    {
        var owner = Server.Players.Find(armies[0].Owner)!;
        var heroes = armies.SelectMany(static army => army.Heroes).ToList();
        return heroes.Count <= CityOf(owner).Row(City.Castle)!.GetInt("effect.hero_limit")
            && armies.Sum(RallyActions.Count) <= OwnArmy(owner) + LedBy(owner, heroes);
    }

    /// <summary>How many soldiers a lord can send out together before heroes lead more.</summary>
    /// <param name="boons">What an army gains or loses by its own talents and outfit.</param>
    internal long OwnArmy(Player player, JsonTree? boons = null) => ArmyRules.Soldiers(CityOf(player).Row(City.Castle)!,
        player.Buff(Size, Now) + (boons?.GetFloat(Size) ?? 0));

    /// <summary>How many more march under these heroes.</summary>
    long LedBy(Player player, List<string> heroes) =>
        heroes.Sum(id => Group<HeroActions>().ArmyLimit(player.State.GetSubJsonTree($"{HeroActions.Roster}.{id}")!));

    internal static bool IsLordHome(Player player) => player.State.GetInt("lord.lordState") == AtHome;

    /// <summary>Whether these heroes can leave, and the lord if he is among them.</summary>
    internal static bool AreHome(Player player, List<string> heroes) => heroes.TrueForAll(id =>
        player.State.GetSubJsonTree($"{HeroActions.Roster}.{id}") is { } hero && hero.GetInt("march") == 0)
        && (IsLordHome(player) || !heroes.Contains(player.State.GetString("lord.head")));

    /// <summary>How many armies of a lord can be out at once.</summary>
    internal int Limit(Player player) => ArmyRules.Armies(Server.Tables, CityOf(player).Row(City.Castle)!,
        player.State.GetInt("user_info.vip_lv"), player.Buff("10_array_limit", Now));

    /// <summary>How long an army takes from its city to its target or back.</summary>
    internal long Seconds(Player owner, March march) =>
        Seconds(owner, march, march.Soldiers.GetKeys().Concat(march.Wounded.GetKeys()));

    /// <param name="owner">Whose bonuses count.</param>
    /// <param name="march">The army.</param>
    /// <param name="soldiers">The kinds of soldiers that march together.</param>
    internal long Seconds(Player owner, March march, IEnumerable<string> soldiers)
    {
        var (rules, pace) = (Server.Tables["tolvar_rule"], MarchRules.PaceOf(march.Kind));
        var speed = MarchRules.Speed(Server.Tables, march.Kind, soldiers);
        var isToLair = march.Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH && march.IsForLair;
        var bonus = owner.Buff(pace.Buff, Now) + Boons(march).GetFloat(pace.Buff) + (isToLair ? owner.Buff("10_spd_lairmarch", Now) : 0)
            + (march.IsLent ? Group<MineWarActions>().Effect(owner, MineSkill.March) : 0)
            + (pace.Buff == MarchRules.Haste && IsAtHome(owner, march) ? owner.Buff("10_u_spd_march", Now) : 0);
        var seconds = MarchRules.Seconds(MarchRules.Distance(march.Path), speed, (float)bonus);
        return Math.Max(rules.GetInt(pace.Least),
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
