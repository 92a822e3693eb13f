namespace Crownmere.Server;

/// <summary>Lords who move their cities: within their kingdom, into another one, and to the realms that are open for a time.</summary>
[Answers("WorldwarAction")]
public sealed class MoveActions(GameServer server) : ActionGroup(server)
{
    const int Far = 60;

    /// <summary>Where a city came from, and until when it is away for a battle. Realms close by themselves.</summary>
    internal const string Until = "until";

    const string Home = "home";

    const string NotHere = "msg_transfer_taken", IsClosed = "holycity_44", ArmiesOut = "march_move", IsAway = "city_is_away";

    const string Random = "TRANSFER_RANDOM", Novice = MoveRules.Novice;

    /// <summary>When a lord has moved into his kingdom, and why he can't move there.</summary>
    const string MovedIn = "moved_in", IsFull = "teleport_function_82", HasAllies = "impossible_immigrate_joined",
        IsGuarded = "Maincity_316", HasLord = "notice_impossible_immigrate";

    const string NotYet = "wold_diggings_CD";

    /// <summary>What pays for a move to a chosen cell.</summary>
    static readonly string[] s_near = [Novice, ItemIds.ToTerritory, "TRANSFER_DESIGNATED", "TRANSFER_TEMPLE", ItemIds.ToBattlefield];

    Realms Realms => Group<Realms>();

    /// <summary>Nobody stays in a realm that has closed, or abroad when a battle is over.</summary>
    public override void Settle(Player player)
    {
        if (player.Notes.GetSubJsonTree(Home) is { } home
            && (home.ContainsKey(Until) ? home.GetInt64(Until) <= Now : !Realms.IsOpen(Castles.Place(player).K)))
            Return(player);
    }

    /// <summary>Somewhere in the same kingdom.</summary>
    public void REQ_MOVE_CITY_RAND_POS(Player player, JsonTree message)
    {
        Pay(player, message, Random);
        Castles.Scatter(player, Far);
    }

    public void REQ_MOVE_CITY_FIXED_POS(Player player, JsonTree message)
    {
        Pay(player, message, s_near);
        MoveTo(player, Castles.Place(player).K, message);
    }

    /// <summary>How many lords have just moved into a kingdom, and when its places are counted anew.</summary>
    public JsonTree? moveCityRuleRefresh(Player player, JsonTree request)
    {
        var k = request.Number("kid");
        return JsonTree.Create("kid", k, "move_num", Newcomers(k), "last_time", Recount - Now % Recount);
    }

    /// <summary>What a move into another kingdom costs, and where the account's lords live.</summary>
    public JsonTree? changeKidRuleInfo(Player player, JsonTree request)
    {
        var rules = JsonTree.Create("costItemNum", CostOf(player));
        foreach (var lord in Group<Accounts>().Lords(player))
            rules[lord.GetString("back_id")] = lord;
        return rules;
    }

    /// <summary>For good, into another kingdom.</summary>
    public void REQ_MOVE_CITY_FIXED_POS_K(Player player, JsonTree message)
    {
        var (k, item) = (message.Number("k"), message.Id("itemId"));
        var (isNovice, lords) = (item == Novice, Group<Accounts>().Lords(player));
        if (Realms.IsRealm(k) || Realms.IsRealm(Castles.Place(player).K) || k == Castles.Place(player).K)
            throw new Refusal(Refusal.BadRequest);
        // Nobody lives there, nor in one that has become part of another.
        if (!Kingdoms.IsOpen(k) || !Realms.Homes.Contains(k))
            throw new Refusal(MoveRules.Closed);
        if (Alliances.Of(player) is not null)
            throw new Refusal(HasAllies);
        if (Newcomers(k) >= Rules.GetInt("immigrant_kingdom_max"))
            throw new Refusal(IsFull);
        if (!isNovice && Kingdoms.IsGuarded(k))
            throw new Refusal(IsGuarded);
        if (Realms.IsBarred(k))
            throw new Refusal("ancient_barred");
        // Whoever only visits would be brought back from his new home.
        if (LeftFor(player) is not null || Group<CrossWarActions>().IsAtWar(Castles.Place(player).K))
            throw new Refusal("msg_crossbattle_8");
        if (Group<CrossWarActions>().IsAtWar(k))
            throw new Refusal("crossbattle_tips3");
        if (MoveRules.LordsIn(lords, k).Count > 1 || MoveRules.IsTaken(lords, Castles.Place(player).K, k))
            throw new Refusal(HasLord);
        Group<ImmigrationActions>().Check(player, k);
        var ticket = Server.Tables["kingdom"].GetInt($"{k}.kid_type") == MoveRules.EmpireKind ? MoveRules.ForEmpire : MoveRules.ForOthers;
        Pay(player, message, MoveRules.Cost(item, CostOf(player), Group<ImmigrationActions>().DiscountOf(player, k)), [Novice, ticket]);
        player.Notes[MovedIn] = Now;
        Courts.Leave(player, Castles.Place(player).K);
        Alliances.EndApplications(player);
        MoveTo(player, k, message);
    }

    public void REQ_MOVE_IN_EMPIRE(Player player, JsonTree message)
    {
        Leave(player, message.Number("k"));
        Spend(player, ItemIds.ToBattlefield, 1);
        MoveTo(player, message.Number("k"), message);
    }

    /// <summary>A camp in the mines moves for nothing after a rest, else for more each time.</summary>
    public void REQ_MINE_WAR_MOVE(Player player, JsonTree message)
    {
        var k = Castles.Place(player).K;
        if (Kingdoms.Plan(k) != LandPlan.MineWar)
            throw new Refusal(Refusal.BadRequest);
        CheckArmies(player);
        var mines = Group<MineWarActions>().TakeRound(player);
        var rule = Server.Tables.Row("mine_war_rule", mines.GetString("join_times_no"));
        var times = mines.GetInt64("move_cd_expire_time") > Now ? mines.GetInt("move_times") + 1 : 0;
        if (times > 0)
        {
            var cost = rule.GetInt($"cooling_cost.{times}");
            Spend(player, message.Id("itemId"), cost > 0 ? cost : throw new Refusal(NotYet), s_near);
        }
        mines["move_times"] = times;
        mines["move_cd_expire_time"] = Now + rule.GetInt64("move_free_countdown") * Span.Minute;
        Group<MineWarActions>().Tell(player);
        MoveTo(player, k, message);
    }

    public void REQ_MOVE_OUT_EMPIRE(Player player, JsonTree message) => GoBack(player);

    public void REQ_MOVE_IN_ANCIENT(Player player, JsonTree message) => Enter(player, message.Number("k"));

    /// <summary>Who doesn't wait for the end of the season needs a wind.</summary>
    public void REQ_MOVE_OUT_ANCIENT(Player player, JsonTree message)
    {
        CheckArmies(player);
        Spend(player, Random, 1);
        Return(player);
    }

    /// <summary>To and fro between home and the ancient realm.</summary>
    public void switchKingdomAndAncientPos(Player player, JsonTree request)
    {
        var kingdom = request.Number("kid");
        if (Kingdoms.Plan(kingdom) == LandPlan.Ancient)
            Enter(player, kingdom);
        else if (kingdom == HomeOf(player))
            REQ_MOVE_OUT_ANCIENT(player, request);
        else
            throw new Refusal(Refusal.BadRequest);
    }

    public void REQ_MINE_WAR_JOIN(Player player, JsonTree message) => Enter(player, message.Number("k"));

    public void REQ_MINE_WAR_LEAVE(Player player, JsonTree message) => GoBack(player);

    [Command("<kingdom>: takes everyone who is here to a realm that is open")]
    public void join(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            Enter(player, int.Parse(arguments));
    }

    /// <summary>When a lord last moved to another kingdom for good; 0 when he never did.</summary>
    internal static long MovedAt(Player player) => player.Notes.GetInt64(MovedIn);

    /// <summary>The kingdom that a lord comes from, wherever his city stands now.</summary>
    internal static int HomeOf(Player player) => player.Notes.GetInt(Home + ".k", Castles.Place(player).K);

    /// <summary>Lets a city stand in another kingdom for a battle.</summary>
    internal void Visit(Player player, int k, int x, int y, long until)
    {
        CheckArmies(player);
        if (player.Notes.ContainsKey(Home))
            throw new Refusal(IsAway);
        if (!Castles.IsFree(k, x, y))
            throw new Refusal(NotHere);
        var home = Castles.Place(player);
        player.Notes[Home] = JsonTree.Create("k", home.K, "x", home.X, "y", home.Y, Until, until);
        Server.Agenda.Add(until, BringHome, JsonTree.Create("uid", player.Id));
        Castles.Move(player, k, x, y);
    }

    /// <summary>Lets a city stand in another kingdom for a battle by an item, also one that has come to this war already.</summary>
    internal void GoToWar(Player player, int k, int x, int y, long until, JsonTree message)
    {
        Pay(player, message, Random);
        if (LeftFor(player)?.GetInt64(Until) == until)
            Castles.Move(player, k, x, y);
        else
            Visit(player, k, x, y, until);
    }

    /// <summary>The time has come for a lord who is away.</summary>
    internal void BringHome(JsonTree about) => Server.Players.Take(about.GetString("uid"));

    /// <summary>Where the city of a lord stood who is away for a battle.</summary>
    internal static JsonTree? LeftFor(Player player) =>
        player.Notes.GetSubJsonTree(Home) is { } home && home.ContainsKey(Until) ? home : null;

    /// <summary>Brings a city back to where it stood before its lord went to a realm.</summary>
    void Return(Player player)
    {
        var (k, _, _) = Castles.Place(player);
        var home = player.Notes.GetSubJsonTree(Home) ?? throw new Refusal(Refusal.BadRequest);
        player.Notes.Remove(Home);
        Marches.CallHome(player, k);
        Tell(player, k, null, null);
        Castles.Move(player, home.GetInt("k"), home.GetInt("x"), home.GetInt("y"), isEndOfMineWar: Kingdoms.Plan(k) == LandPlan.MineWar);
    }

    internal void GoBack(Player player)
    {
        CheckArmies(player);
        Return(player);
    }

    /// <summary>A city waits for its armies.</summary>
    void CheckArmies(Player player)
    {
        if (Marches.AreOut(player))
            throw new Refusal(ArmiesOut);
    }

    /// <summary>Moves a city to a realm, where there is room.</summary>
    internal void Enter(Player player, int realm)
    {
        Leave(player, realm);
        var plan = Kingdoms.Plan(realm);
        var (startX, startY) = plan == LandPlan.MineWar ? MineField.Start
            : plan == LandPlan.Ancient ? CoastOf(player, realm) : (Castles.StartX, Castles.StartY);
        var (x, y) = Castles.Nearest(realm, startX, startY);
        Tell(player, realm, player.Notes.GetSubJsonTree(Home), JsonTree.Create("k", realm, "x", x, "y", y));
        if (plan == LandPlan.MineWar && player.HasAccount)
            Group<MineWarActions>().Join(player);
        Castles.Move(player, realm, x, y);
    }

    /// <summary>The middle of the land that a lord's kingdom has in the ancient realm.</summary>
    (int X, int Y) CoastOf(Player player, int realm)
    {
        var (x, y, width, height) = Kingdoms.Land(realm).Box(Realms.Areas().GetInt($"{HomeOf(player)}"));
        return (x + width / 2, y + height / 2);
    }

    /// <summary>Lets a lord go to a realm that is open, and remembers the way home.</summary>
    void Leave(Player player, int realm)
    {
        CheckArmies(player);
        if (!Realms.IsRealm(realm))
            throw new Refusal(Refusal.BadRequest);
        if (player.Notes.ContainsKey(Home))
            throw new Refusal(IsAway);
        if (!Realms.IsOpen(realm))
            throw new Refusal(IsClosed);
        var (k, x, y) = Castles.Place(player);
        player.Notes[Home] = JsonTree.Create("k", k, "x", x, "y", y);
        Realms.AwaitEnd(realm);
        if (player.HasAccount && Kingdoms.Plan(realm) == LandPlan.Empire)
            Server.Agenda.Add(Now, Group<EmpireWar>().Gather, JsonTree.Create("uid", player.Id));
    }

    /// <summary>The way into the ancient realm and out of it is told of before the move.</summary>
    void Tell(Player player, int realm, JsonTree? home, JsonTree? place)
    {
        if (Kingdoms.Plan(realm) != LandPlan.Ancient)
            return;
        var news = new JsonTree();
        foreach (var (key, name, value) in new[] { ("ancientPrePos", "ancient_pre_pos", home),
            ("ancientCurPos", "ancient_cur_pos", place) })
        {
            player.State.GetSubJsonTree("ancientView")?.Remove(name);
            if (value is not null)
                news[key] = player.State.GetSubJsonTree("ancientView")![name] = value.Clone();
        }
        player.Push(ZemMsgNo.ACK_MOVE_IN_ANCIENT, news);
    }

    void MoveTo(Player player, int k, JsonTree message)
    {
        var (x, y) = (message.Number("x"), message.Number("y"));
        if (!Castles.IsFree(k, x, y))
            throw new Refusal(NotHere);
        if (message.OptionalId("itemId") == ItemIds.ToTerritory && !Group<Territories>().IsLandOf(player, k, x, y))
            throw new Refusal(Refusal.BadRequest);
        Castles.Move(player, k, x, y);
    }

    /// <summary>After so many seconds a kingdom takes in others.</summary>
    int Recount => Rules.GetInt("immigrant_kingdom_refresh");

    int Newcomers(int k) =>
        Server.Players.All.Count(lord => lord.Notes.GetInt64(MovedIn) / Recount == Now / Recount && Castles.Place(lord).K == k);

    /// <summary>Large cities are harder to move.</summary>
    int CostOf(Player player) => 1 + CityOf(player).Level(City.Castle) / 10;

    void Pay(Player player, JsonTree message, params string[] items) => Pay(player, message, 1, items);

    void Pay(Player player, JsonTree message, int count, string[] items)
    {
        CheckArmies(player);
        Group<HallowActions>().PayFor(player, message, message.Id("itemId"));
        Spend(player, message.Id("itemId"), count, items);
    }

    /// <summary>Takes or sells one of several items.</summary>
    void Spend(Player player, string item, int count, params string[] items)
    {
        if (items.Length > 0 && !items.Contains(item) || !Server.Tables["item"].ContainsKey(item))
            throw new Refusal(Refusal.BadRequest);
        Prices.TakeOrBuy(player, item, count);
    }
}
