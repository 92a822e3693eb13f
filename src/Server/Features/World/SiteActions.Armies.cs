namespace Crownmere.Server;

/// <remarks>The armies that raise, mend or guard a building. Who came first leads them, and his war hall tells how many there is
/// room for.</remarks>
public sealed partial class SiteActions : IMarches
{
    const string IsFull = "impossible_rally_fulls", IsComing = "msg_addarmy_failed", NoHall = "rally_function_2", Stands = "stands", Rank = "rank", Strengthens = "fills";

    const int Helpers = 4;

    RallyActions Rallies => Group<RallyActions>();

    bool IMarches.Leads(MARCH_TP kind) =>
        kind is MARCH_TP.MARCH_TP_GUILD_BUILD or MARCH_TP.MARCH_TP_BUILD_PUBLISH or MARCH_TP.MARCH_TP_DEF;

    void IMarches.Check(Player owner, March march, JsonTree order)
    {
        if (SiteOf(owner, march) is not { } site)
            throw new Refusal(Refusal.BadRequest);
        var others = Armies(march.K, march.Target, march);
        if ((others.Count == 0 || march.Kind == MARCH_TP.MARCH_TP_DEF) && Rallies.Capacity(owner) < 1)
            throw new Refusal(NoHall);
        march.State[Rank] = march.Kind == MARCH_TP.MARCH_TP_DEF ? -Now : Now;
        if (march.Kind == MARCH_TP.MARCH_TP_GUILD_BUILD)
            CheckSupply(march, others.FindAll(army => army.Owner == owner.Id));
        if (!HasRoom(march, others))
            throw new Refusal(IsFull);
        foreach (var (key, value) in JsonTree.Create("mapTp", (int)site.Kind, "mapInfoId", $"{site.Row.GetInt("p_type")}",
            "buildId", site.BuildId))
            march.State[key] = value;
        Server.Agenda.Add(Now, Renew, JsonTree.Create("k", march.K, "x", march.Target.X, "y", march.Target.Y));
        if (owner.HasAccount)
            CallHelpers(owner, march);
    }

    void IMarches.Arrive(Player owner, March march)
    {
        if (SiteOf(owner, march) is not { } site || !HasRoom(march, Armies(march.K, march.Target, march)))
            return;
        march.Notes[Stands] = Now;
        Marches.Stay(owner, march, Rules.GetInt64("troops_repatriate_time") * Hour);
        Work(march, site);
    }

    void IMarches.Leave(Player owner, March march)
    {
        var since = march.Notes.GetInt64(Stands);
        march.Notes.Remove(Stands);
        if (Territories.At(Kingdoms.Take(march.K), march.Target.X, march.Target.Y) is not { } site)
            return;
        if (site.State == FlagState.FLAG_STATE_BUILDING && !march.State.GetBool(Strengthens))
            Alliances.Earn(owner, site.Row.GetInt64("add_POINT_P") * (Now - since));
        Work(march, site);
    }

    /// <summary>The leader sends somebody home.</summary>
    public void REQ_GROUP_BUILD_REPATRIATE(Player player, JsonTree message)
    {
        var (armies, uid) = (LedBy(player, message), message.Id("uid"));
        foreach (var army in armies.Where(army => Server.Players.Find(army.Owner)!.Key == uid))
            SendHome(army);
    }

    /// <summary>The leader sends everybody home.</summary>
    public void REQ_GROUP_BUILD_DISMISS(Player player, JsonTree message) => LedBy(player, message).ForEach(SendHome);

    /// <summary>A lord calls his own armies home.</summary>
    public void REQ_GROUP_BUILD_BACK(Player player, JsonTree message)
    {
        var (kingdom, x, y) = Place(message);
        Armies(kingdom.Number, (x, y)).FindAll(army => army.Owner == player.Id).ForEach(SendHome);
    }

    /// <summary>An ally of the player's sends his best soldiers to a building, as many as can work there.</summary>
    internal void Help(JsonTree about)
    {
        var (lord, place) = (Server.Players.Take(about.GetString("uid")), (K: about.GetInt("k"), X: about.GetInt("x"),
            Y: about.GetInt("y")));
        var armies = Armies(place.K, (place.X, place.Y));
        if (Marches.AreOut(lord) || armies.Count == 0 || Territories.At(Kingdoms.Of(place.K), place.X, place.Y) is not { } site
            || site.State is not (FlagState.FLAG_STATE_BUILDING or FlagState.FLAG_STATE_DAMAGE)
                || Alliances.Of(lord)?.Id != site.Holder
            || Group<Wonders>().Way(place.K, Castles.Place(lord) is var (_, x, y) ? (x, y) : default, (place.X, place.Y)) is null)
            return;
        var army = Rallies.Best(lord, Math.Min(Rules.GetInt64("union_build_person"), Room(armies)));
        if (!army.IsEmpty())
            Marches.Send(lord, MARCH_TP.MARCH_TP_GUILD_BUILD, place, army, [], false);
    }

    /// <summary>Tells of those who have set out.</summary>
    internal void Renew(JsonTree about)
    {
        var (kingdom, x, y) = (Kingdoms.Of(about.GetInt("k")), about.GetInt("x"), about.GetInt("y"));
        if (Territories.At(kingdom, x, y) is { } site)
            Tell(kingdom, site, x, y);
    }

    /// <summary>How many soldiers work there: of each lord's not all, and not more than there is room for.</summary>
    int Builders(int k, (int X, int Y) place)
    {
        var each = Rules.GetInt64("union_build_person");
        var all = Armies(k, place).Where(static army => army.Notes.ContainsKey(Stands)).GroupBy(static army => army.Owner, RallyActions.Count)
            .Sum(lord => Math.Min(each, lord.Sum()));
        return (int)Math.Min(all, Rules.GetInt64("union_build_all"));
    }

    /// <summary>Who stands at the target of a march, and how many there is room for.</summary>
    internal (List<March> Armies, long Room) Guards(March march) =>
        Armies(march.K, march.Target).FindAll(static army => army.Notes.ContainsKey(Stands)) is { Count: > 0 } guards ? (guards, Total(guards))
            : ([], 0);

    /// <summary>Those who stand at a building or are on their way there, the leader first.</summary>
    List<March> Armies(int k, (int X, int Y) place, March? without = null) => [.. new[] { MARCH_TP.MARCH_TP_GUILD_BUILD,
        MARCH_TP.MARCH_TP_BUILD_PUBLISH, MARCH_TP.MARCH_TP_DEF }
        .SelectMany(Marches.Of).Where(army => army.Id != without?.Id && army.K == k && army.Target == place
            && (army.Phase == MarchTo.MARCH_TO_OUT || army.Notes.ContainsKey(Stands)))
        .OrderBy(static army => army.State.GetInt64(Rank))];

    /// <summary>Lets those who are there do what there is to do.</summary>
    void Work(March march, Site site)
    {
        var (kingdom, (x, y)) = (Kingdoms.Take(march.K), march.Target);
        site = Territories.At(kingdom, x, y)!;
        var pace = site.State is FlagState.FLAG_STATE_BUILDING or FlagState.FLAG_STATE_DAMAGE
            ? Builders(march.K, march.Target) / Rules.GetDouble("union_build_all") * site.MaxHp / site.Row.GetInt("build_time")
                : 0;
        if (pace != site.Speed && site.State != FlagState.FLAG_STATE_FIRE)
            Turn(kingdom, site, x, y, site.State, pace);
        else
            Tell(kingdom, site, x, y);
    }

    void CallHelpers(Player owner, March march)
    {
        var place = march.Target;
        var allies = Rallies.Idle(owner).OrderBy(lord => MarchRules.Distance(place, Castles.Place(lord) is var (_, x, y) ? (x, y)
            : default)).Take(Helpers);
        foreach (var (i, lord) in allies.Index())
            Server.Agenda.Add(Now + 3 + i * Server.Chance.Next(3, 12), Help,
                JsonTree.Create("uid", lord.Id, "k", march.K, "x", place.X, "y", place.Y));
    }

    /// <summary>The building that a march goes to, if the lord's alliance holds it.</summary>
    Site? SiteOf(Player owner, March march) => Territories.At(Kingdoms.Of(march.K), march.Target.X, march.Target.Y) is { } site
        && Alliances.Of(owner)?.Id == site.Holder && site.State != FlagState.FLAG_STATE_REMOVE ? site : null;

    bool HasRoom(March march, List<March> others) =>
        Room([.. others.Append(march).OrderBy(static army => army.State.GetInt64(Rank))]) >= 0;

    /// <summary>How many more soldiers fit in.</summary>
    long Room(List<March> armies) => Total(armies) - armies.Sum(RallyActions.Count);

    /// <summary>How many there is room for. Soldiers who strengthen the leader come on top of that.</summary>
    long Total(List<March> armies) => Rallies.Capacity(Server.Players.Find(armies[0].Owner)!)
        + armies.Where(army => army.Owner == armies[0].Owner && army.State.GetBool(Strengthens)).Sum(RallyActions.Count);

    /// <summary>Notes that an army strengthens one of the same lord. These come one after the other, and are no more than one army could be.</summary>
    void CheckSupply(March march, List<March> own)
    {
        if (!own.Exists(static army => army.Notes.ContainsKey(Stands)))
            return;
        if (own.Exists(static army => !army.Notes.ContainsKey(Stands)))
            throw new Refusal(IsComing);
        if (!Marches.AreOneArmy([.. own, march]))
            throw new Refusal(IsFull);
        march.State.SetBool(Strengthens, true);
    }

    /// <summary>All armies at a building, if the player leads them.</summary>
    List<March> LedBy(Player player, JsonTree message)
    {
        var (kingdom, x, y) = Place(message);
        var armies = Armies(kingdom.Number, (x, y));
        return armies.Count > 0 && armies[0].Owner == player.Id ? armies : throw new Refusal(Refusal.BadRequest);
    }

    void SendHome(int k, int x, int y) => Armies(k, (x, y)).ForEach(SendHome);

    void SendHome(March march)
    {
        var (lord, army) = (Server.Players.Take(march.Owner), Marches.Take(march.Id));
        if (army.Phase == MarchTo.MARCH_TO_STAY)
            Marches.CallBack(lord, army);
        else
            Marches.TurnBack(lord, army);
    }

    /// <summary>A building with those who are there or on their way.</summary>
    JsonTree View(Kingdom kingdom, Site site, int x, int y)
    {
        var all = Armies(kingdom.Number, (x, y));
        var armies = all.FindAll(static army => !IsSupply(army));
        var view = JsonTree.Create("k", kingdom.Number, "x", x, "y", y, "participant", armies.Skip(1).Select(Person).ToList());
        if (armies.Count > 0)
        {
            view["publisher"] = Person(armies[0]);
            view.SetInt64("publisher.total", Total(armies));
        }
        var state = Describe(kingdom, site, x, y);
        if (site.Kind == MAP_TP.RES)
            state["mapResDetail"] = JsonTree.Create("clearTime", site.Notes.GetInt64("clear"), "status", (int)site.State);
        view[site.Kind == MAP_TP.RES ? "groupResourceInfo" : "flagInfo"] = state;
        return view;
    }

    /// <summary>Those who are on their way to strengthen others. They are told of apart.</summary>
    JsonTree Supplies(int k, int x, int y) => JsonTree.Create("k", k, "x", x, "y", y, "marchList", Armies(k, (x, y)).FindAll(IsSupply).ConvertAll(march =>
    {
        var army = Marches.Queue(Server.Players.Find(march.Owner)!, march);
        army.Merge(Person(march));
        return army;
    }));

    static bool IsSupply(March march) => march.State.GetBool(Strengthens) && !march.Notes.ContainsKey(Stands);

    JsonTree Person(March march)
    {
        var person = Rallies.Person(Server.Players.Find(march.Owner)!, march);
        person.Merge(JsonTree.Create("gName", person["SgName"], "marchTo", (int)march.Phase, "marchTp", (int)march.Kind,
            "lord", march.HasLord ? 1 : 0, "MarchArriveTime", march.State.GetBool(Strengthens) ? 0 : march.Notes.GetInt64(Stands),
            "isFillSoldier", march.State.GetBool(Strengthens) ? 1 : 0));
        return person;
    }
}
