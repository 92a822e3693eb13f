namespace Crownmere.Server;

/// <summary>A store whose points come with packs. The more lords of the land buy some, the more presents there are for all.</summary>
[Answers("TaskAction")]
public sealed class PointStoreActions(GameServer server) : TimedEvent(server, "SCORE_SHOP"), ISellPacks
{
    const string View = "pointStoreView", Points = "point", All = "gained", Bought = "bought", Presents = "presents";
    const string Kind = "score", Plan = "1";
    const int MostBuyers = 600;

    JsonTree Gifts => Server.Tables["score_buy_num"].GetSubJsonTree(Plan)!;

    public override void MakeVeteran(Player player)
    {
        Calendar.Begin(Key);
        Settle(player);
        if (BookOf(player) is { } book)
            (book[Points], book[All]) = (2600, 4200);
    }

    /// <summary>The client must know of the store before it asks.</summary>
    public override void Greet(Player player, JsonTree info) =>
        info[View] = BookOf(player) is { } book ? ViewOf(player, book) : new JsonTree();

    /// <summary>The points of a pack aren't for the bag.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed != Deed.Purchase || Server.Tables["payment_pc_h5"].GetString(what + ".type") != Kind || BookOf(player) is not { } book)
            return;
        var points = player.Count(ItemIds.Points);
        player.Change(ItemIds.Points, -points);
        book.AddInt64(Points, points);
        book.AddInt64(All, points);
        player.Tell(View, ViewOf(player, book));
    }

    public JsonTree? pointStoreDetail(Player player, JsonTree request) => ViewOf(player, TakeBook(player));

    public JsonTree? pointBuyItem(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var id = request.Id("p_id");
        var count = request.Count("num");
        var good = Goods(book).GetSubJsonTree(id) ?? throw new Refusal(Refusal.BadRequest);
        var gains = Group<Exchange>().Trade(player, book, good.GetInt64("sell_price"),
            JsonTree.Create(good.GetString("item"), good.GetInt64("num")), BoughtOf(book, good), id, count, good.GetInt64("limit"));
        return JsonTree.Create("list", Left(book), "now_p", book.GetInt64(Points), "syncItem", gains);
    }

    /// <summary>There is one plan of presents so far, which all have.</summary>
    public JsonTree? setPointStoreABType(Player player, JsonTree request)
    {
        TakeBook(player);
        return request.Id("abtype") == Plan ? null : throw new Refusal(Refusal.BadRequest);
    }

    /// <summary>Gives a present that enough lords have paid for.</summary>
    public JsonTree? getPointWorldReward(Player player, JsonTree request)
    {
        var (book, id) = (TakeBook(player), request.Id("index"));
        var gift = Gifts.GetSubJsonTree(id) ?? throw new Refusal(Refusal.BadRequest);
        if (!IsReady(book, id, Buyers(player, book)))
            throw new Refusal(Refusal.BadRequest);
        Part(book, Presents)[id] = 1;
        return JsonTree.Create("get_reward", book[Presents], "syncItem", player.Receive(gift.GetSubJsonTree("reward")));
    }

    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) =>
        row.GetString("type") == Kind && BookOf(player) is null ? "activity_alreadyEnd" : null;

    /// <summary>The presents that are left, and goods for the points that nobody takes any more.</summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        var left = Group<Exchange>().TradeLeft(player, book.GetInt64(Points), Goods(book), "sell_price", Part(book, Bought));
        foreach (var id in Gifts.GetKeys().Where(id => IsReady(book, id, MostBuyers)))
            left.AddNumberic(Gifts.GetTree(id + ".reward"));
        Mail.SendGoods(player, "point_store_left", left);
    }

    /// <summary>Whether a present waits for a player, when so many lords have bought something.</summary>
    bool IsReady(JsonTree book, string id, int buyers) => Part(book, Presents).GetInt(id) != 1 && buyers > Gifts.GetInt(id + ".num")
        && book.GetInt64(All) >= Gifts.GetInt64("1.need_score");

    JsonTree ViewOf(Player player, JsonTree book)
    {
        var (round, packs) = (RoundOf(player)!, new JsonTree());
        foreach (var (pack, _) in Server.Tables["payment_pc_h5"]
            .Where(static row => row.Value is JsonTree pack && pack.GetString("type") == Kind))
            packs[pack] = PackActions.Count(player, pack);
        return JsonTree.Create(
            "set", JsonTree.Create("store_key", KeyOf(book), "start_time", round.Start, "end_time", round.Gone - 1),
            "ab_state", 1, "abtype", 1,
            "now_point", book.GetInt64(Points), "max_point", book.GetInt64(All), "list", Left(book), "all_pay_num", Buyers(player, book),
            "get_reward", Part(book, Presents), "pay", packs);
    }

    /// <summary>The stocks follow each other, and begin anew after the last one.</summary>
    string KeyOf(JsonTree book) => $"{book.GetInt(Number) % Server.Tables["score_store"].Count + 1}";

    JsonTree Goods(JsonTree book) => Server.Tables["score_store"].GetSubJsonTree(KeyOf(book))!;

    /// <summary>Some goods are there again each day.</summary>
    static JsonTree BoughtOf(JsonTree book, JsonTree good) => Part(good.GetInt("reset") == 1 ? Part(book, Today) : book, Bought);

    JsonTree Left(JsonTree book)
    {
        var (goods, left) = (Goods(book), new JsonTree());
        foreach (var id in goods.GetKeys())
            left[id] = goods.GetInt64(id + ".limit") - BoughtOf(book, goods.GetSubJsonTree(id)!).GetInt64(id);
        return left;
    }

    /// <summary>The lords of the land buy all through the round.</summary>
    int Buyers(Player player, JsonTree book)
    {
        var round = RoundOf(player)!;
        return (int)(MostBuyers * (Now - round.Start) / (round.Gone - round.Start)) + (book.GetInt64(All) > 0 ? 1 : 0);
    }
}
