namespace Crownmere.Server;

/// <summary>The lord's lovers: how he wins them, what he gives them, and how they look.</summary>
[Answers("LadyAction")]
public sealed class LoverActions(GameServer server) : ActionGroup(server), ISellPacks, IKeepForGood
{
    internal const string Info = "ladyInfo", List = Info + ".PYList";

    // How well strangers know the lord, how close lovers are to him, their charm, and the hearts that their training takes.
    internal const string Acquaintance = "D1", Intimacy = "D2", Charm = "D3", Hearts = "D4";

    /// <summary>Who has joined the lord, and whose wedding isn't over yet.</summary>
    const string Unseen = "new_lovers";

    /// <summary>So many dresses the dancer in the city shows.</summary>
    const int DressesOfDancer = 3;

    /// <summary>The intimacy that such a dress asks for, which nobody reaches.</summary>
    const int ForWedding = 999999999;

    const int FirstCharm = 10, Present = 205, PowerOfIntimacy = 10, PowerOfCharm = 5;

    /// <summary>Whom a lord late in the game has won, and how close they are.</summary>
    static readonly (string Id, int Intimacy, int Charm, int Hearts)[] s_veteran =
        [("MM1", 420, 260, 2600), ("MM2", 180, 140, 900), ("MM3", 95, 80, 340), ("MM4", 240, 120, 1500), ("MM6", 60, 45, 120),
            ("MM5", 110, 70, 260), ("MM7", 45, 40, 80), ("MM10", 75, 55, 190), ("MM11", 20, 30, 40), ("MM12", 5, 20, 10)];

    JsonTree Rows => Server.Tables["girls"];

    public override void Prepare(Player player)
    {
        foreach (var record in (ReadOnlySpan<string>)["PYList", "SkillList", "OffspringList", "resetSkillLog"])
            player.Default($"{Info}.{record}", new JsonTree());
        player.Default(Info + ".BedCount", 1);
        player.Default("a_b_m", DressesOfDancer);
        foreach (var id in Won(player))
            GiveWeddingDress(Lover(player, id), id);
    }

    public override void MakeVeteran(Player player)
    {
        foreach (var (id, intimacy, charm, hearts) in s_veteran)
        {
            var lover = Win(player, id);
            (lover[Charm], lover[Hearts]) = (charm, hearts);
            Raise(player, id, Intimacy, intimacy);
            lover["n_s_c"] = id == "MM2" ? 1 : 0;
            Group<LoverSkillActions>().Teach(player, id, intimacy / 60);
        }
    }

    /// <summary>Heroes who take care of somebody are marked, since they fight better. The lord guards the first lover himself.</summary>
    public override void Settle(Player player)
    {
        var guards = player.State.GetSubJsonTreeList(List).ConvertAll(static lover => lover.GetString("GuardHeroID"));
        if (IsWon(player, Rows.Keys.First()))
            guards.Add(player.State.GetString("lord.head"));
        foreach (var hero in player.State.GetSubJsonTreeList("heroView.had"))
            if (guards.Contains(hero.GetString("id")) != (hero.GetInt("guard") == 1))
                hero["guard"] = 1 - hero.GetInt("guard");
    }

    public override long Power(Player player) => player.State.GetSubJsonTreeList(List).Sum(static lover => lover.GetInt64("girl_sword"));

    /// <summary>A lover comes with her pack.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed == Deed.Purchase && Server.Tables["payment_pc_h5"].GetString(what + ".unlock_girl") is { Length: > 0 } id
            && !IsWon(player, id))
            Join(player, id);
    }

    /// <summary>
    /// Whoever was waiting for the lord to come so far joins him. He welcomes all who have come, and names in "seen" whose wedding is over;
    /// the others' wait for him, also when he leaves in the middle.
    /// </summary>
    public JsonTree? checkNewLady(Player player, JsonTree request)
    {
        var castle = CityOf(player).Level(City.Castle);
        var vip = player.State.GetInt("user_info.vip_lv");
        var come = Rows.Keys.Where(id => !IsWon(player, id)
            && (Reaches(Rows.GetInt(id + ".city_lv"), castle) || Reaches(Rows.GetInt(id + ".vip_lv"), vip))).ToList();
        come.ForEach(id => Win(player, id));
        come = [.. player.Notes.GetStringList(Unseen), .. come];
        come.RemoveAll(request.Ids("seen").Contains);
        player.Notes.SetStringList(Unseen, come);
        var reply = Reply(player);
        (reply["SkillList"], reply["newLady"]) = (player.State.GetSubJsonTree(Info + ".SkillList"), come);
        reply["questions"] = Group<StreetActions>().Waiting(player);
        return reply;

        static bool Reaches(int needed, int level) => needed >= 1 && level >= needed;
    }

    /// <summary>Exchanges her tokens for her.</summary>
    public JsonTree? addGirlDebris(Player player, JsonTree request)
    {
        var id = request.Id("girlId");
        var row = Server.Tables.Row("girls", id);
        if (IsWon(player, id) || !row.GetBool("favorability_show"))
            throw new Refusal(Refusal.BadRequest);
        var (token, need) = (row.GetString("h_favorability"), row.GetInt64("need_favorability"));
        player.Pay(JsonTree.Create(token, need));
        Win(player, id);
        Announce(player, id);
        var spent = JsonTree.Create("itemId", token, "num", player.Count(token), "diff", -need);
        return JsonTree.Create("syncItem", new List<JsonTree> { spent });
    }

    public JsonTree? Give(Player player, JsonTree request)
    {
        var id = request.Id("id");
        var item = request.Id("item_id");
        var count = request.Count("item_num");
        var (lover, row) = (Lover(player, id), Server.Tables.Row("item", item));
        if (row.GetInt("type") != Present)
            throw new Refusal(Refusal.BadRequest);
        if (player.Count(item) < count)
            throw new Refusal(Refusal.NotEnough);
        var closer = row.GetInt64("effect.intimacy") * count;
        if (closer > 0 && lover.GetInt64(Intimacy) + closer > Rows.GetInt64(id + ".intimacy_limit"))
            throw new Refusal("lover_rings_enough");
        Raise(player, id, Intimacy, closer);
        lover.AddInt64(Charm, row.GetInt64("effect.charm") * count);
        lover.AddInt64(Hearts, row.GetInt64("effect.hearts") * count);
        var reply = Reply(player);
        reply["syncItem"] = new List<JsonTree> { player.Change(item, -count) };
        return reply;
    }

    public JsonTree? UpdateSuit(Player player, JsonTree request)
    {
        var (id, dress) = (request.Id("girlId"), request.Id("suitId"));
        var lover = Lover(player, id);
        if (!Dresses(id).Any(known => known.Id == dress && (lover.GetInt(Intimacy) >= known.Needs || lover.GetInt(dress) != 0)))
            throw new Refusal(Refusal.BadRequest);
        lover["SuitOn"] = dress;
        return Reply(player);
    }

    public JsonTree? clearNewSuitCount(Player player, JsonTree request)
    {
        Lover(player, request.Id("girlId"))["n_s_c"] = 0;
        return Reply(player);
    }

    public JsonTree? changeSex(Player player, JsonTree request)
    {
        var id = request.Id("id");
        var lover = Lover(player, id);
        if (Rows.GetInt(id + ".man") != 1)
            throw new Refusal(Refusal.BadRequest);
        lover["sex"] = lover.GetInt("sex") == 1 ? 0 : 1;
        return Reply(player);
    }

    /// <summary>A hero takes care of one lover only, and the lord of the first one.</summary>
    public JsonTree? setGuardHero(Player player, JsonTree request)
    {
        var (id, hero) = (request.Id("girlid"), request.Id("heroid"));
        var lover = Lover(player, id);
        if (id == Rows.Keys.First() || !player.State.HaveOwnValue("heroView.had." + hero) || player.State.GetString("lord.head") == hero
            || player.State.GetSubJsonTreeList(List).Any(other => other != lover && other.GetString("GuardHeroID") == hero))
            throw new Refusal(Refusal.BadRequest);
        lover["GuardHeroID"] = hero;
        Settle(player);
        return JsonTree.Create(Hearts, lover.GetInt64(Hearts));
    }

    [Command("<id>: a lover, such as MM10, joins everybody who is here")]
    public string lover(string arguments)
    {
        // The passers-by in the street are in the table too.
        if (Rows.GetInt(arguments + ".type") != 1)
            return "There is no such lover.";
        foreach (var player in Server.Players.TakePresent().Where(player => !IsWon(player, arguments)))
            Join(player, arguments);
        return "";
    }

    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) =>
        row.GetString("unlock_girl") is { Length: > 0 } id && IsWon(player, id) ? "pack_sold_out" : null;

    /// <summary>The tokens of a lover who is won are worth nothing any more.</summary>
    bool IKeepForGood.Keeps(Player player, string item) =>
        Rows.Keys.Any(id => Rows.GetString(id + ".h_favorability") == item && IsWon(player, id));

    /// <summary>A lover of the player's; refuses one whom he hasn't won.</summary>
    internal static JsonTree Lover(Player player, string id) =>
        IsWon(player, id) ? player.State.GetSubJsonTree($"{List}.{id}")! : throw new Refusal(Refusal.BadRequest);

    internal static bool IsWon(Player player, string id) => player.State.GetInt($"{List}.{id}.Love") == 1;

    internal static List<string> Won(Player player) => [.. player.State.GetSubJsonTree(List)!.Keys.Where(id => IsWon(player, id))];

    /// <summary>What is kept of somebody whom the lord has met, won or not.</summary>
    internal static JsonTree Met(Player player, string id)
    {
        if (player.State.GetSubJsonTree($"{List}.{id}") is { } known)
            return known;
        player.State.SetSubJsonTree($"{List}.{id}", JsonTree.Create("Love", 0, Acquaintance, 0, Intimacy, 0, Charm, FirstCharm, Hearts, 0,
            "sex", 0, "n_s_c", 0, "GuardHeroID", "", "talent_sword", 0, "skill_sword", 0));
        return player.State.GetSubJsonTree($"{List}.{id}")!;
    }

    internal JsonTree Win(Player player, string id)
    {
        var lover = Met(player, id);
        (lover["Love"], lover["SuitOn"]) = (1, "model_" + id);
        GiveWeddingDress(lover, id);
        Reckon(player);
        return lover;
    }

    /// <summary>A dress that no intimacy opens is a present for the wedding.</summary>
    void GiveWeddingDress(JsonTree lover, string id)
    {
        foreach (var (dress, _) in Dresses(id).Where(static dress => dress.Needs == ForWedding))
            lover[dress] = 1;
    }

    /// <summary>Brings the two closer, which may open new dresses.</summary>
    internal void Raise(Player player, string id, string counter, long by)
    {
        var lover = Lover(player, id);
        var before = lover.GetInt64(counter);
        lover[counter] = before + by;
        if (counter == Intimacy)
            lover["n_s_c"] = lover.GetInt("n_s_c") + Dresses(id).Count(dress => dress.Needs > before && dress.Needs <= before + by);
    }

    /// <summary>All lovers, whose power the client can't work out.</summary>
    internal JsonTree Reply(Player player)
    {
        Reckon(player);
        return JsonTree.Create("PYList", player.State.GetSubJsonTree(List));
    }

    /// <summary>Somebody joins the lord whom his client didn't expect.</summary>
    internal void Join(Player player, string id)
    {
        Win(player, id);
        Announce(player, id);
    }

    /// <summary>Her wedding waits until the lord looks who has come.</summary>
    internal static void Announce(Player player, string id) => player.Notes.SetStringList(Unseen, [.. player.Notes.GetStringList(Unseen), id]);

    static void Reckon(Player player)
    {
        foreach (var lover in player.State.GetSubJsonTreeList(List).Where(static lover => lover.GetInt("Love") == 1))
            lover["girl_sword"] = lover.GetInt64(Intimacy) * PowerOfIntimacy + lover.GetInt64(Charm) * PowerOfCharm
                + lover.GetInt64("talent_sword") + lover.GetInt64("skill_sword");
    }

    IEnumerable<(string Id, int Needs)> Dresses(string id) =>
        Rows.GetSubJsonTreeList(id + ".suit").Select(static suit => (suit.Keys.First(), suit.GetInt(suit.Keys.First())));
}
