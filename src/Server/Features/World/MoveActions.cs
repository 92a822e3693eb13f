namespace Crownmere.Server;

/// <summary>Lords who move their cities: within their kingdom, into another one, and to the realms that are open for a time.</summary>
public sealed class MoveActions(GameServer server) : ActionGroup(server)
{
    const int Far = 60;

    const string Home = "home", NotHere = "msg_transfer_taken", IsClosed = "holycity_44", ArmiesOut = "march_move";

    const string Territory = "TRANSFER_TERRITORY", Random = "TRANSFER_RANDOM";

    /// <summary>What pays for a move to a chosen cell, and into another kingdom.</summary>
    static readonly string[] s_near = ["TRANSFER_NOVICE", Territory, "TRANSFER_DESIGNATED", "TRANSFER_TEMPLE", "TRANSFER_BATTLEFIELD"],
        s_far = ["TRANSFER_NOVICE", "TRANSFER_IMMIGRANT", "EMPIRE_IMMIGRANT"];

    Castles Castles => Group<Castles>();

    Kingdoms Kingdoms => Group<Kingdoms>();

    Realms Realms => Group<Realms>();

    /// <summary>Somewhere in the same kingdom.</summary>
    public void REQ_MOVE_CITY_RAND_POS(Player player, JsonTree message)
    {
        Pay(player, message, Random);
        var (k, x, y) = Castles.Place(player);
        Castles.Move(player, k, Math.Max(0, x + Server.Chance.Next(-Far, Far)), Math.Max(0, y + Server.Chance.Next(-Far, Far)));
    }

    public void REQ_MOVE_CITY_FIXED_POS(Player player, JsonTree message)
    {
        Pay(player, message, s_near);
        MoveTo(player, Castles.Place(player).K, message);
    }

    /// <summary>For good, into another kingdom.</summary>
    public void REQ_MOVE_CITY_FIXED_POS_K(Player player, JsonTree message)
    {
        Pay(player, message, s_far);
        if (Realms.IsRealm(message.Number("k")))
            throw new Refusal(Refusal.BadRequest);
        MoveTo(player, message.Number("k"), message);
    }

    public void REQ_MOVE_IN_EMPIRE(Player player, JsonTree message)
    {
        Leave(player, message.Number("k"));
        MoveTo(player, message.Number("k"), message);
    }

    public void REQ_MOVE_OUT_EMPIRE(Player player, JsonTree message) => GoBack(player);

    public void REQ_MOVE_IN_ANCIENT(Player player, JsonTree message) => Enter(player, message.Number("k"));

    public void REQ_MOVE_OUT_ANCIENT(Player player, JsonTree message) => GoBack(player);

    public void REQ_MINE_WAR_JOIN(Player player, JsonTree message) => Enter(player, message.Number("k"));

    public void REQ_MINE_WAR_LEAVE(Player player, JsonTree message) => GoBack(player);

    [Command("<kingdom>: takes everyone who is here to a realm that is open")]
    public string join(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            Enter(player, int.Parse(arguments, System.Globalization.CultureInfo.InvariantCulture));
        return "";
    }

    /// <summary>The kingdom that a lord comes from, wherever his city stands now.</summary>
    internal static int HomeOf(Player player) => player.Notes.GetInt(Home + ".k", Castles.Place(player).K);

    /// <summary>Brings a city back to where it stood before its lord went to a realm.</summary>
    internal void Return(Player player)
    {
        var (k, _, _) = Castles.Place(player);
        var home = player.Notes.GetSubJsonTree(Home) ?? throw new Refusal(Refusal.BadRequest);
        player.Notes.Remove(Home);
        Tell(player, k, null, null);
        Castles.Move(player, home.GetInt("k"), home.GetInt("x"), home.GetInt("y"), isEndOfMineWar: Kingdoms.Plan(k) == LandPlan.MineWar);
    }

    void GoBack(Player player)
    {
        CheckArmies(player);
        Return(player);
    }

    /// <summary>A city waits for its armies.</summary>
    void CheckArmies(Player player)
    {
        if (Group<MarchActions>().AreOut(player))
            throw new Refusal(ArmiesOut);
    }

    /// <summary>Moves a city to a realm, where there is room.</summary>
    void Enter(Player player, int realm)
    {
        Leave(player, realm);
        var (x, y) = Castles.Nearest(realm, Castles.StartX, Castles.StartY);
        Tell(player, realm, player.Notes.GetSubJsonTree(Home), JsonTree.Create("k", realm, "x", x, "y", y));
        Castles.Move(player, realm, x, y);
    }

    /// <summary>Lets a lord go to a realm that is open, and remembers the way home.</summary>
    void Leave(Player player, int realm)
    {
        CheckArmies(player);
        if (!Realms.IsRealm(realm) || player.Notes.ContainsKey(Home))
            throw new Refusal(Refusal.BadRequest);
        if (!Realms.IsOpen(realm))
            throw new Refusal(IsClosed);
        var (k, x, y) = Castles.Place(player);
        player.Notes[Home] = JsonTree.Create("k", k, "x", x, "y", y);
    }

    /// <summary>The way into the ancient realm and out of it is told of before the move.</summary>
    void Tell(Player player, int realm, JsonTree? home, JsonTree? place)
    {
        if (Kingdoms.Plan(realm) != LandPlan.Ancient)
            return;
        var news = new JsonTree();
        foreach (var (key, name, value) in new[] { ("ancientPrePos", "ancient_pre_pos", home), ("ancientCurPos", "ancient_cur_pos", place) })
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
        if (message.OptionalId("itemId") == Territory && !Group<Territories>().IsLandOf(player, k, x, y))
            throw new Refusal(Refusal.BadRequest);
        Castles.Move(player, k, x, y);
    }

    void Pay(Player player, JsonTree message, params string[] items)
    {
        CheckArmies(player);
        var item = message.Id("itemId");
        if (!items.Contains(item) || !Server.Tables["item"].ContainsKey(item))
            throw new Refusal(Refusal.BadRequest);
        Group<HallowActions>().PayFor(player, message, item);
        var spent = Prices.TakeOrBuy(player, item, 1);
        player.Push(ZemMsgNo.ACK_ITEM_DATA_SYNC, JsonTree.Create("resItem", new List<JsonTree> { spent, player.Change("D", 0) }));
    }
}
