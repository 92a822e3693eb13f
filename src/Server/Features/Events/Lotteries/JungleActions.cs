namespace Crownmere.Server;

/// <summary>
/// The jungle: parties go out and each brings home a box, which is opened or fused with others. After some days no party leaves any
/// more, but those on their way still come back.
/// </summary>
[Answers("ActivityAction")]
public sealed class JungleActions(GameServer server) : TimedEvent(server, "JUNGLE_EXPLORE"), ISellPacks
{
    const string Guides = "jungle", Horns = "jungle_ACCELERATOR";
    const string Parties = "jungle_info", Return = "e_t", Taken = "reward", First = "1", All = "all";

    JsonTree Boxes => Server.Tables["jungle_lottery"];

    public override void MakeVeteran(Player player) => Calendar.Bring(Key);

    /// <summary>A guide that was bought leads a party of his own.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed == Deed.Purchase && PartyOf(what) is not "0" and var party && PlayOf(player) is { } book)
            PartiesOf(book)[party] = JsonTree.Create(Return, 0, Taken, 0);
    }

    public JsonTree? jungleView(Player player, JsonTree request) => View(TakeBook(player));

    /// <summary>Sends a party out ("run") or takes what it has brought ("reward"); "all" does so for each that can.</summary>
    public JsonTree? jungleQueue(Player player, JsonTree request)
    {
        var (queue, isRun) = (request.Id("queue"), request.Id("type") == "run");
        var book = TakeBook(player, isPlay: isRun);
        var parties = PartiesOf(book);
        var ready = parties.GetKeys().Where(party => queue is All || queue == party).Select(party => parties.GetSubJsonTree(party)!)
            .Where(party => isRun ? IsIdle(party) : IsBack(party)).ToList();
        if (ready.Count == 0)
            throw new Refusal(Refusal.BadRequest);
        var found = new JsonTree();
        foreach (var party in ready)
            if (isRun)
                (party[Return], party[Taken]) = (Now + Rules.GetInt64("jungle_time"), 0);
            else
            {
                party[Taken] = 1;
                found.AddInt64(Explore(), 1);
            }
        return View(book, player.Receive(found));
    }

    /// <summary>Lets a party come home earlier. No more horns are used than it takes.</summary>
    public JsonTree? jungleSpeed(Player player, JsonTree request)
    {
        var (book, saved) = (TakeBook(player), Rules.GetInt64("short_time"));
        var party = PartiesOf(book).GetSubJsonTree(request.Id("queue"));
        if (party is null || party.GetInt64(Return) <= Now)
            throw new Refusal(Refusal.BadRequest);
        var count = Math.Min(request.Count("num"), (party.GetInt64(Return) - Now + saved - 1) / saved);
        player.Pay(JsonTree.Create(ItemIds.GuidesHorn, count));
        party.AddInt64(Return, -count * saved);
        return View(book);
    }

    /// <summary>Makes other boxes out of some of a kind.</summary>
    public JsonTree? jungleExchange(Player player, JsonTree request)
    {
        const int Most = 1000;
        TakeBook(player);
        var (box, count) = (request.Id("item_id"), request.Count("num"));
        var row = Server.Tables.Row("jungle_lottery", box);
        if (row.GetInt("num") < 1 || row.GetSubJsonTree("exchange") is not { Count: > 0 } chances || count > Most)
            throw new Refusal(Refusal.BadRequest);
        player.Pay(JsonTree.Create(box, row["num"]), count);
        var (kinds, made) = (chances.GetKeys(), new JsonTree());
        for (var i = 0; i < count; i++)
            made.AddInt64(Lots.Draw(kinds, id => chances.GetDouble(id), Server.Chance), 1);
        return JsonTree.Create("syncItem", player.Receive(made));
    }

    /// <summary>A guide is worth something only as long as parties leave, a horn until the last one is back.</summary>
    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) => row.GetString("type") switch
    {
        Guides => PlayOf(player) is not { } book ? "pack_not_on_sale" : PartiesOf(book).ContainsKey(PartyOf(pack)) ? "pack_sold_out" : null,
        Horns => BookOf(player) is null ? "pack_not_on_sale" : null,
        _ => null,
    };

    /// <summary>Nobody leaves any more while prizes wait.</summary>
    bool ISellPacks.IsVoid(Player player, string pack, JsonTree row) => row.GetString("type") switch
    {
        Guides => PlayOf(player) is not { } book || PartiesOf(book).ContainsKey(PartyOf(pack)),
        Horns => BookOf(player) is null,
        _ => false,
    };

    /// <summary>Whoever is still on his way comes home too.</summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        var found = new JsonTree();
        foreach (var _ in PartiesOf(book).Values.OfType<JsonTree>().Where(static party => !IsIdle(party)))
            found.AddInt64(Explore(), 1);
        Mail.SendGoods(player, "jungle_left", found);
    }

    static bool IsIdle(JsonTree party) => party.GetInt64(Return) < 1 || party.GetInt(Taken) == 1;

    bool IsBack(JsonTree party) => !IsIdle(party) && party.GetInt64(Return) <= Now;

    static JsonTree View(JsonTree book, List<JsonTree>? changes = null) =>
        JsonTree.Create(Parties, PartiesOf(book).Clone(), "syncItem", changes ?? []);

    /// <summary>Everybody has a first party.</summary>
    static JsonTree PartiesOf(JsonTree book)
    {
        var parties = Part(book, Parties);
        if (parties.Count == 0)
            parties[First] = JsonTree.Create(Return, 0, Taken, 0);
        return parties;
    }

    /// <summary>Which party comes with a pack; "0" for none.</summary>
    string PartyOf(string pack) => $"{Server.Tables["payment_pc_h5"].GetInt(pack + ".party")}";

    string Explore() => Lots.Draw(Boxes.GetKeys(), box => Boxes.GetDouble(box + ".explore_odds"), Server.Chance);
}
