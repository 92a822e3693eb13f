namespace Crownmere.Server;

/// <summary>What sets the fair of one land apart from that of another.</summary>
/// <param name="View">Where the client keeps it.</param>
/// <param name="Tables">How the names of its tables begin.</param>
/// <param name="Pack">The pack that is the pass.</param>
public sealed record FairKind(string View, string Tables, string Pack);

/// <summary>An alchemist's fair: cakes that are baked into points raise a level, and the points buy goods that only he has.</summary>
public abstract class AlchemistFair(GameServer server, string key, FairKind kind) : ShownEvent(server, key, kind.View), ISellPacks
{
    const string Card = "card", Plan = "ab_state", Baked = "world_point", Points = "point";
    const string Taken = "reward", Bought = "bought";
    const int PointsOfCake = 10, BestScore = 4500, LordsShown = 50, VeteransCakes = 120;

    static readonly PassTrack s_track = new("free_reward", "reward");

    JsonTree Store => Server.Tables[kind.Tables + "_store"];

    public override void MakeVeteran(Player player)
    {
        Calendar.Begin(Key);
        Settle(player);
        player.Change(ItemIds.HoneyCake, VeteransCakes);
    }

    /// <summary>Cakes are found by the way.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        // A payment may come in late.
        if (deed == Deed.Purchase && what == kind.Pack && BookOf(player) is { } book)
        {
            book[Card] = 1;
            player.Tell(kind.View, JsonTree.Create(Card, 1));
        }
        if (PlayOf(player) is not null)
            Finds.Give(player, Server.Tables["baking_cake"], ItemIds.HoneyCake, deed, count);
    }

    internal override JsonTree View(Player player) => View(player, TakeBook(player));

    /// <summary>Bakes cakes into points.</summary>
    protected JsonTree Cook(Player player, JsonTree request)
    {
        var (book, cakes) = (TakeBook(player, isPlay: true), request.Count("num"));
        player.Pay(JsonTree.Create(ItemIds.HoneyCake, cakes));
        book.AddInt64(Baked, cakes * PointsOfCake);
        book.AddInt64(Points, cakes * PointsOfCake);
        return View(player, book);
    }

    protected JsonTree Buy(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var id = request.Id("p_id");
        var count = request.Count("num");
        var row = Store.GetSubJsonTree(id) ?? throw new Refusal(Refusal.BadRequest);
        if (LevelOf(player, book) < row.GetInt("need_lv"))
            throw new Refusal(Refusal.BadRequest);
        var gains = Group<Exchange>().Trade(player, book, row.GetInt64("cost_num"),
            JsonTree.Create(row.GetString("item"), row.GetInt64("num")), BoughtOf(book, row), id, count, row.GetInt64("limit"));
        return JsonTree.Create("list", StoreList(book), Points, book.GetInt64(Points), "syncItem", gains);
    }

    /// <summary>Takes a level's reward; with the type 2 also what the pass adds to it.</summary>
    protected JsonTree Take(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var level = (int)request.Count("index");
        var withCard = request.Id("type") == "2";
        if (book.GetInt(Plan) == 0 || level > LevelOf(player, book))
            throw new Refusal(Refusal.BadRequest);
        var gains = s_track.Claim(player, Levels(book), Part(book, Taken), level, level, withCard && book.GetInt(Card) > 0);
        return JsonTree.Create("get_reward", book[Taken], "syncItem", gains);
    }

    protected JsonTree Rank(Player player)
    {
        var (book, ranking) = (TakeBook(player), Ranking(player, Now));
        return JsonTree.Create("my_num", book.GetInt64(Baked), "my_rank", PlaceOf(player, ranking), "rank_list", ranking.Take(LordsShown)
            .Select(static lord => JsonTree.Create("rank", lord["rank"], "name", lord["name"], "num", lord["score"], "uid", lord["uid"]))
            .ToList());
    }

    /// <summary>The player chooses once which rewards the levels have.</summary>
    protected JsonTree Choose(Player player, JsonTree request)
    {
        var (book, plan) = (TakeBook(player), request.Number("abtype", 1, 2));
        book[Plan] = book.GetInt(Plan) == 0 ? plan : throw new Refusal(Refusal.BadRequest);
        return JsonTree.Create("abtype", plan);
    }

    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) => pack != kind.Pack ? null
        : PlayOf(player) is not { } book ? "msg_event_end"
        : book.GetInt(Card) > 0 ? "pack_sold_out" : null;

    /// <summary>What was reached and left, goods for the points, and the prize for the place.</summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        var level = Steps.LevelOf(Levels(book), "need_score", book.GetInt64(Baked));
        var left = s_track.Take(Levels(book), Part(book, Taken), 1, level, book.GetInt(Card) > 0);
        var goods = new JsonTree();
        foreach (var (id, row) in Store.Rows.Where(good => good.Row.GetInt("need_lv") <= level))
            goods[id] = row;
        left.AddNumberic(Group<Exchange>().TradeLeft(player, book.GetInt64(Points), goods, "cost_num", Part(book, Bought)));
        Mail.SendGoods(player, "alchemist_left", left);
        var place = PlaceOf(player, Ranking(player, book.GetInt64(PlayEnd)));
        if (place > 0 && Contest.PrizeOf(Server.Tables[kind.Tables + "_rank"], place) is { } prize)
            Mail.Send(player, "alchemist_rank", prize, $"{place}");
    }

    /// <summary>Some goods come anew each day.</summary>
    static JsonTree BoughtOf(JsonTree book, JsonTree row) => Part(row.GetInt("reset") == 1 ? Part(book, Today) : book, Bought);

    static int PlaceOf(Player player, List<JsonTree> ranking) => ranking.FindIndex(row => row.GetString("uid") == player.Key) + 1;

    JsonTree View(Player player, JsonTree book)
    {
        var round = RoundOf(player)!;
        var day = round.DayAt(Now);
        // The client lets players in until the last second, and with it.
        var times = JsonTree.Create("start_time", round.Start, "end_time", round.End, "prize_time", round.Gone - 1, "day", day,
            "next_day", round.StartOf(day + 1));
        return JsonTree.Create("set", times, Plan, book.GetInt(Plan), "abtype", 1, Baked, $"{book.GetInt64(Baked)}",
            "max_point", $"{book.GetInt64(Baked)}",
            Points, book.GetInt64(Points), ItemIds.HoneyCake, player.Count(ItemIds.HoneyCake),
            "rank", PlaceOf(player, Ranking(player, Now)), Card, book.GetInt(Card),
            "store_list", StoreList(book), Taken, Part(book, Taken));
    }

    /// <summary>How many of each offer the player may still buy.</summary>
    JsonTree StoreList(JsonTree book)
    {
        var left = new JsonTree();
        foreach (var id in Store.Keys)
            left[id] = Store.GetInt64(id + ".limit") - BoughtOf(book, Store.GetSubJsonTree(id)!).GetInt64(id);
        return left;
    }

    JsonTree Levels(JsonTree book) => Server.Tables[kind.Tables + "_reward"].GetSubJsonTree($"{Math.Max(1, book.GetInt(Plan))}")!;

    /// <summary>Each day opens one more level.</summary>
    int LevelOf(Player player, JsonTree book) =>
        Math.Min(RoundOf(player)!.DayAt(Now), Steps.LevelOf(Levels(book), "need_score", book.GetInt64(Baked)));

    /// <summary>Who has baked nothing has no place.</summary>
    List<JsonTree> Ranking(Player player, long now)
    {
        var book = BookOf(player)!;
        return Group<Contest>().RankLords(Group<Contest>().Lords, lord => lord.HasAccount
            ? BookOf(lord, book.GetInt(Number))?.GetInt64(Baked) ?? 0 : Contest.ScoreOf(lord, BestScore, book.GetInt64(PlayStart), book.GetInt64(PlayEnd), now));
    }
}

/// <summary>The fair of the kingdom, and what players do there.</summary>
[Answers("TaskAction")]
public sealed class AlchemistActions(GameServer server) : AlchemistFair(server, "BAKING", new("bakeMasterView", "baking", "5200"))
{
    public JsonTree? bakeMaster(Player player, JsonTree request) => View(player);

    public JsonTree? cookCake(Player player, JsonTree request) => Cook(player, request);

    public JsonTree? buyBakeMasterItem(Player player, JsonTree request) => Buy(player, request);

    public JsonTree? getBakeMasterReward(Player player, JsonTree request) => Take(player, request);

    public JsonTree? bakeMasterRankView(Player player, JsonTree request) => Rank(player);

    public JsonTree? setBakeABType(Player player, JsonTree request) => Choose(player, request);
}
