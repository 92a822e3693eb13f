/*
 * Stations armies in an ally's city and delivers goods to him. Check judges a march against its
 * target and notes the host's key in the march; Arrive judges again, because alliance, city and
 * room can change on the way. No list of guests is stored: Guests finds them each time among the
 * marches that stay with a lord, and room, garrison and embassy news all rest on it. For carts,
 * Load takes the goods from the sender into the march and Unload hands them over less tax.
 */
using ZemPb3;

namespace Crownmere.Server;

/// <summary>Armies that stand by an ally in his city, and carts that bring him goods.</summary>
[Answers("GroupAction")]
public sealed partial class AidActions(GameServer server) : ActionGroup(server)
{
    const string IsFull = "rally_function_48", TooMuch = "msg_code_109", NoAlly = "march_no_ally";

    /// <summary>Sends helpers or a cart to an ally. Refuses where there is none.</summary>
    internal void Check(Player owner, March march, MapCellData cell, JsonTree order)
    {
        if (march.Kind is not (MARCH_TP.MARCH_TP_HELP or MARCH_TP.MARCH_TP_GARRISON or MARCH_TP.MARCH_TP_TRANSPORT))
            throw new Refusal(Refusal.BadRequest);
        if (AllyAt(owner, cell) is not { } ally)
            throw new Refusal(NoAlly);
        (march.State["dstUid"], march.State["dstName"]) = (ally.Key, ally.Name);
        // A cart is only loaded and touches neither room nor truce. An army that finds room costs
        // its owner his truce, unless the host has a truce himself.
        if (march.Kind == MARCH_TP.MARCH_TP_TRANSPORT)
            Load(owner, march, MarchActions.Counts(order, "resources"));
        else if (!HasRoom(ally, march))
            throw new Refusal(IsFull);
        else if (!Castles.HasTruce(ally))
            Castles.EndTruce(owner);
        Rallies.TellHelpers(ally);
    }

    /// <summary>
    /// Repeats the checks of Check with the state at arrival. Whoever fails them gets a message
    /// instead of a refusal, since no request waits for an answer.
    /// </summary>
    internal void Arrive(Player owner, March march, MapCellData cell)
    {
        // The city may have a new owner who is also an ally, so his key must match the noted one.
        // If the noted lord still holds the cell, the alliance must have ended, which has its own
        // message.
        if (AllyAt(owner, cell) is not { } ally || ally.Key != march.State.GetString("dstUid"))
            Marches.TellMissed(march, cell.Uid == march.State.GetString("dstUid") ? "march_parted_now" : MarchActions.Missed);
        else if (march.Kind == MARCH_TP.MARCH_TP_TRANSPORT)
            Unload(owner, march, Server.Players.Take(ally));
        else if (HasRoom(ally, march))
        {
            // Comes before the news, because Guests lists only marches in the staying phase.
            Marches.StandGuard(owner, march);
            TellEmbassy(ally, Guests(ally));
            Rallies.TellHelpers(ally);
        }
        else
            Marches.TellMissed(march, IsFull);
    }

    /// <summary>Tells the host that helpers go.</summary>
    internal void Leave(March march)
    {
        if (Server.Players.ByKey(march.State.GetString("dstUid")) is not { } ally)
            return;
        // The march may still count as staying at this moment, so it is left out by its id.
        TellEmbassy(ally, Guests(ally).Where(guest => guest.Id != march.Id));
        Rallies.TellHelpers(ally);
    }

    /// <summary>How many soldiers an ally's city can still take.</summary>
    public void REQ_MAP_FRIENDS_HELP(Player player, JsonTree message)
    {
        var place = (message.Number("k"), message.Number("x"), message.Number("y"));
        var ally = Server.Players.All.FirstOrDefault(lord => Castles.Place(lord) == place);
        // Where no lord has his city at that place, the answer is empty rather than a refusal.
        player.Push(ZemMsgNo.ACK_SYNC_HELP_SOLDIER_NUM, ally is null ? new() : JsonTree.Create("now", Helpers(ally), "max", Most(ally)));
    }

    public void REQ_EMBASSY_HELP(Player player, JsonTree message) => TellEmbassy(player, Guests(player));

    /// <summary>The host sends his helpers home (1), or the garrison (2).</summary>
    public void REQ_EMBASSY_REPATRIATE(Player player, JsonTree message) =>
        SendHome(player, message.Number("type", 1, 2) == 1 ? MARCH_TP.MARCH_TP_HELP : MARCH_TP.MARCH_TP_GARRISON);

    /// <summary>Nobody asks for them at the log-in.</summary>
    public override void Welcome(Player player) => REQ_EMBASSY_HELP(player, JsonTree.Empty);

    /// <summary>Those who stand by a lord in his city.</summary>
    internal IEnumerable<March> Guests(Player lord) => Marches.To(lord).Where(static march => march.Phase == MarchTo.MARCH_TO_STAY
        && march.Kind is MARCH_TP.MARCH_TP_HELP or MARCH_TP.MARCH_TP_GARRISON);

    /// <summary>
    /// Counts soldiers, not marches: a guest without soldiers doesn't make this true.
    /// </summary>
    internal bool HasGuests(Player lord) => Guests(lord).Sum(Count) > 0;

    /// <summary>Sends all guests home, as when their host moves away.</summary>
    internal void SendHome(Player lord, MARCH_TP? kind = null) =>
        Guests(lord).Where(guest => kind is null || guest.Kind == kind).ToList().ForEach(guest => Marches.Dismiss(guest));

    /// <summary>A lord has left his alliance: his soldiers stand by nobody there any more, and nobody by him.</summary>
    internal void Part(Player lord)
    {
        // First those who stand by him, then below his own armies that stand by others. Both lists
        // are copied before anyone is sent, as sending changes what the queries look at.
        SendHome(lord);
        Marches.Of(lord).Where(static march => march.Phase == MarchTo.MARCH_TO_STAY
            && march.Kind is MARCH_TP.MARCH_TP_HELP or MARCH_TP.MARCH_TP_GARRISON).ToList().ForEach(Marches.SendHome);
    }

    /// <summary>
    /// Gives null unless the cell is a city of a known lord, other than the owner, who is allied
    /// with him.
    /// </summary>
    Player? AllyAt(Player owner, MapCellData cell) => cell.Tp == (int)MAP_TP.CITY && Server.Players.ByKey(cell.Uid) is { } lord
        && lord != owner && Alliances.AreAllies(owner, lord) ? lord : null;

    /// <summary>One lord at a time keeps a garrison; for all others the embassy has room for so many soldiers.</summary>
    bool HasRoom(Player ally, March march) => march.Kind == MARCH_TP.MARCH_TP_GARRISON
        ? !HasGarrison(ally)
        : Helpers(ally) + Count(march) <= Most(ally);

    /// <summary>
    /// Garrisons on the way don't count. Two may travel at once; the first to arrive stays and
    /// Arrive turns the second away.
    /// </summary>
    bool HasGarrison(Player lord) => Guests(lord).Any(static guest => guest.Kind == MARCH_TP.MARCH_TP_GARRISON);

    /// <summary>
    /// Garrisons aren't included, so they take no room from helpers. With 700 helpers here and room
    /// for 1000, HasRoom lets in 300 more but not 301.
    /// </summary>
    internal long Helpers(Player lord) => Guests(lord).Where(static guest => guest.Kind == MARCH_TP.MARCH_TP_HELP).Sum(Count);

    static long Count(March march) => march.Soldiers.GetKeys().Sum(id => march.Soldiers.GetInt64(id));

    internal long Most(Player lord) =>
        ArmyRules.Guests(Row(lord, EnumBuildName.Embassy), lord.Buff("10_friendly_forces_limit", Now));

    /// <summary>
    /// Gives null for a building of level 0, and callers must expect that: without an embassy a
    /// lord can send no goods.
    /// </summary>
    JsonTree? Row(Player lord, string building)
    {
        var city = CityOf(lord);
        return city.LevelOf(building) is > 0 and var level ? city.Row(building, level) : null;
    }

    /// <summary>What a lord may send of a good.</summary>
    long Spare(Player owner, string good) => owner.Count(good) - TransportRules.Kept(good, Row(owner, EnumBuildName.Warehouse),
        owner.Buff("10_cy_cellar", Now), CityOf(owner).Level(City.Castle));

    /// <summary>How much his carts hold.</summary>
    int MostGoods(Player owner) => Row(owner, EnumBuildName.Embassy) is not { } embassy ? 0 : TransportRules.Most(
        TransportRules.Limit(embassy, owner.Buff("10_transport_limit", Now)), embassy.GetFloat("effect.tax_rate"));

    void Load(Player owner, March march, JsonTree goods)
    {
        // The least amount holds for each good by itself, while the limit of the carts below holds
        // for the sum.
        var least = Rules.GetInt64("union_carry_limit");
        if (goods.IsEmpty() || MostGoods(owner) == 0 || goods.GetKeys().Exists(good => !TransportRules.Goods.Contains(good)
            || goods.GetInt64(good) < least || goods.GetInt64(good) > Spare(owner, good)))
            throw new Refusal(Refusal.BadRequest);
        if (goods.GetKeys().Sum(good => goods.GetInt64(good)) > MostGoods(owner))
            throw new Refusal(TooMuch);
        // Paid only after the last check, so a refusal leaves the owner's goods as they were.
        owner.Pay(goods);
        march.State["goods"] = goods;
    }

    void Unload(Player owner, March march, Player ally)
    {
        var goods = new JsonTree();
        // The rate is that of the sender's embassy at arrival, not at departure; without an
        // embassy there is no tax.
        var rate = Row(owner, EnumBuildName.Embassy)?.GetFloat("effect.tax_rate") ?? 0;
        // Each good is taxed by itself: if the tax on 1000 is 50, the ally gets 950.
        foreach (var good in march.Goods.GetKeys())
            goods[good] = march.Goods.GetInt(good) - TransportRules.Tax(march.Goods.GetInt(good), rate);
        // Empties the load once the amounts are worked out, so that the march no longer holds what
        // the ally receives.
        march.State["goods"] = new JsonTree();
        ally.Receive(goods);
        Group<ArmyReports>().TellTransport(owner, ally, goods);
    }

    /// <summary>
    /// Takes the guests as a parameter so that Leave can pass a list without the one who goes.
    /// </summary>
    void TellEmbassy(Player lord, IEnumerable<March> guests)
    {
        var kinds = guests.ToLookup(static guest => guest.Kind);
        var news = JsonTree.Create("helpFormation", Formation([.. kinds[MARCH_TP.MARCH_TP_HELP]]),
            "holdFormation", Formation([.. kinds[MARCH_TP.MARCH_TP_GARRISON]]));
        // The lord and heroes of the garrison are added only if there is one and its owner is
        // found.
        if (kinds[MARCH_TP.MARCH_TP_GARRISON].FirstOrDefault() is { } garrison && Server.Players.Find(garrison.Owner) is { } guard)
        {
            var (k, x, y) = Castles.Place(guard);
            news["holdLord"] = JsonTree.Create("uid", guard.Key, "name", guard.Name, "head", guard.State.GetString("lord.head"),
                "k", $"{k}", "x", $"{x}", "y", $"{y}");
            // A hero missing from the roster becomes an empty entry, which keeps the others at
            // their positions.
            news["holdHero"] = garrison.Heroes.ConvertAll(id =>
                guard.State.GetSubJsonTree($"{HeroActions.Roster}.{id}") is not { } hero ? new()
                : JsonTree.Create("id", id, "lv", hero.GetInt("lv"), "star", hero.GetInt("star"), "quality", hero.GetInt("quality")));
        }
        lord.Push(ZemMsgNo.ACK_EMBASSY_HELP, news);
    }

    /// <summary>
    /// Adds up equal soldiers over all marches: 100 and 50 of one id become a single entry of 150.
    /// </summary>
    static JsonTree Formation(List<March> marches) =>
        marches.Count == 0 ? new() : JsonTree.Create("soldier", marches.SelectMany(static march => march.Soldiers.GetKeys()
            .Select(id => (Id: id, Count: march.Soldiers.GetInt64(id)))).GroupBy(static kind => kind.Id, static kind => kind.Count)
            .Select(static kind => JsonTree.Create("k", kind.Key, "v", kind.Sum())).ToList());
}
