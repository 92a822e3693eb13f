namespace Crownmere.Server;

/// <summary>
/// Divination: nine cards lie face down, and each that the player turns costs more stones than the one before. A card brings something
/// or multiplies the next thing, and one of them is the great prize that he has chosen.
/// </summary>
[Answers("EventAction")]
public sealed class DivinationActions(GameServer server) : TimedEvent(server, "LUCK_DRAW"), ISellPacks
{
    const string Place = "divine_view", Family = "luck_draw";

    // The parts of a book. The client knows most of them by the same names.
    const string Deck = "poker", Turned = "ids", Factor = "m", Prize = "reward_id", Spent = "cost_num", Chests = "cost_reward",
        FreePack = "free_reward", Bought = "shop_data", Done = "daily_task", Taken = "daily_reward";

    const int Pools = 9, VeteranStones = 600;

    JsonTree Tasks => Server.Tables["lottery_game_task_daily"];

    JsonTree Cards(JsonTree book) => TierOf("lottery_game_list", book);

    JsonTree Prizes(JsonTree book) => TierOf("lottery_game_big_prize", book);

    JsonTree ChestsOf(JsonTree book) => TierOf("lottery_game_cost_reward", book);

    public override void MakeVeteran(Player player)
    {
        Calendar.Bring(Key);
        player.Change(ItemIds.StarStone, VeteranStones);
    }

    public override void Greet(Player player, JsonTree info)
    {
        if (BookOf(player) is { } book)
            info[Place] = View(player, book);
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (PlayOf(player) is not { } book)
            return;
        var done = Part(Part(book, Today), Done);
        if (SharedTasks.Count(Tasks, "type", done, deed, what, count))
            player.Tell(Place, JsonTree.Create(Done, done));
    }

    public JsonTree? divineInfo(Player player, JsonTree request) => View(player, TakeBook(player));

    /// <summary>Turns the card at a position, from 1. Which one lies there is drawn now, from those that are left.</summary>
    public JsonTree? divineDraw(Player player, JsonTree request)
    {
        var (book, place) = (TakeBook(player, isPlay: true), $"{request.Count("idx")}");
        var turned = TurnedIn(book);
        if (book.GetInt(Prize) == 0 || int.Parse(place) > Pools || turned.Exists(card => card.ContainsKey(place)))
            throw new Refusal(Refusal.BadRequest);
        var price = Rules.GetInt64($"poker_cost.{turned.Count + 1}");
        player.Pay(JsonTree.Create(ItemIds.StarStone, price));
        book.AddInt64(Spent, price);

        var id = Server.Chance.Pick(Next(Cards(book), [.. book.GetStringList(Deck).Except(IdsOf(turned))]));
        var (card, factor) = (Cards(book).GetSubJsonTree(id)!, book.GetInt(Factor));
        book[Turned] = turned.Append(JsonTree.Create(place, id)).ToList();
        var changes = new List<JsonTree>();
        if (card.GetInt("multiple") is > 0 and var more)
            book[Factor] = factor + more;
        else
        {
            book[Factor] = 0;
            changes.AddRange(player.Receive(RewardOf(book, card).Times(Math.Max(1, factor))));
        }
        return JsonTree.Create("id", id, Turned, TurnedIn(book), Factor, book.GetInt(Factor), "multiple", Math.Max(1, book.GetInt(Factor)),
            Spent, book.GetInt64(Spent), "big_gift", card.GetInt("big_gift"), "syncItem", changes);
    }

    /// <summary>Ends a round with the choice of the next great prize. New cards are free for who has found the last one.</summary>
    public JsonTree? divineAbort(Player player, JsonTree request)
    {
        var (book, prize) = (TakeBook(player, isPlay: true), request.Id("id"));
        if (!Prizes(book).ContainsKey(prize))
            throw new Refusal(Refusal.BadRequest);
        player.Change(ItemIds.StarStone, StonesInVain(book));
        if (book.GetInt(Prize) != 0)
            player.Pay(JsonTree.Create(ItemIds.StarStone, DivinationRules.DealCost(Server.Tables, Cards(book), IdsOf(TurnedIn(book)))));
        (book[Prize], book[Turned], book[Factor]) = (int.Parse(prize), new List<JsonTree>(), 0);
        Deal(book);
        return JsonTree.Create("divine_data", Table(book), "multiple", 1);
    }

    /// <summary>Changes the great prize as long as no card is turned.</summary>
    public JsonTree? setDivineReward(Player player, JsonTree request)
    {
        var (book, prize) = (TakeBook(player, isPlay: true), request.Id("id"));
        if (!Prizes(book).ContainsKey(prize) || book.GetInt(Prize) == 0 || TurnedIn(book).Count > 0)
            throw new Refusal(Refusal.BadRequest);
        book[Prize] = int.Parse(prize);
        return JsonTree.Create(Prize, book[Prize]);
    }

    /// <summary>Gives the free pack (type 1), the reward of a task or of all that are done (2), or that of a chest (4).</summary>
    public JsonTree? getDivineReward(Player player, JsonTree request)
    {
        var (book, id) = (TakeBook(player), request.Id("id"));
        var reward = request.Id("type") switch
        {
            "1" => TakeFreePack(book),
            "2" when id == RewardState.All => TakeTasks(Part(book, Today)),
            "2" => TakeTask(Part(book, Today), id),
            "4" => TakeChest(book, id),
            _ => throw new Refusal(Refusal.BadRequest),
        };
        var today = Part(book, Today);
        return JsonTree.Create(Done, Part(today, Done).Clone(), Taken, Part(today, Taken).Clone(), Chests, Part(book, Chests).Clone(),
            "syncItem", player.Receive(reward));
    }

    public JsonTree? divineExchangeShop(Player player, JsonTree request)
    {
        var (book, id) = (TakeBook(player, isPlay: true), request.Id("id"));
        var row = Server.Tables.Row("lottery_game_shop", id);
        var changes = Group<Exchange>().Trade(player, row.GetSubJsonTree("consume_item")!, row.GetSubJsonTree("sell_item")!,
            Part(book, Bought), id, request.Count("num"), row.GetInt64("limit"));
        return JsonTree.Create(Bought, Part(book, Bought).Clone(), "syncItem", changes);
    }

    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) =>
        row.GetString("type") == Family && PlayOf(player) is null ? "pack_not_on_sale" : null;

    protected override void EndDay(Player player, JsonTree book, long end) => Post(player, TakeTasks(Part(book, Today)));

    protected override void EndRound(Player player, JsonTree book)
    {
        var left = new JsonTree();
        foreach (var chest in Steps.Waiting(GoalsOf(book), Part(book, Chests), book.GetInt64(Spent)))
            left.AddNumberic(ChestsOf(book).GetSubJsonTree(chest + ".reward")!);
        if (StonesInVain(book) is > 0 and var stones)
            left.AddInt64(ItemIds.StarStone, stones);
        Post(player, left);
    }

    /// <summary>What the player has paid for the last cards, when they multiply a next one that doesn't come any more.</summary>
    long StonesInVain(JsonTree book)
    {
        var (turned, stones) = (IdsOf(TurnedIn(book)), 0L);
        for (var i = turned.Count; i > 0 && Cards(book).GetInt(turned[i - 1] + ".multiple") > 0; i--)
            stones += Rules.GetInt64($"poker_cost.{i}");
        return stones;
    }

    void Post(Player player, JsonTree left)
    {
        Mail.SendGoods(player, "divination_left", left);
    }

    static List<JsonTree> TurnedIn(JsonTree book) => book.GetSubJsonTreeList(Turned);

    static List<string> IdsOf(List<JsonTree> turned) => turned.ConvertAll(static card => card.GetString(card.GetKeys()[0]));

    /// <summary>The older the world was when the event began, the better its cards may be.</summary>
    int DaysOf(JsonTree book) => (int)((book.GetInt64(PlayStart) - Server.Clock.DayOf(Server.Realm.Born)) / Span.Day) + 1;

    JsonTree TierOf(string table, JsonTree book) => DivinationRules.TierOf(Server.Tables[table], DaysOf(book))!;

    static JsonTree Table(JsonTree book) =>
        JsonTree.Create(Deck, book.GetStringList(Deck), Turned, TurnedIn(book), Factor, book.GetInt(Factor));

    /// <summary>What the chests ask for.</summary>
    JsonTree GoalsOf(JsonTree book)
    {
        var (chests, goals) = (ChestsOf(book), new JsonTree());
        foreach (var chest in chests.GetKeys())
            goals[chest] = chests.GetInt64(chest + ".cost_num");
        return goals;
    }

    /// <summary>The cards that may come now. The last one is never a multiplier, which would be paid for and multiply nothing.</summary>
    static List<string> Next(JsonTree cards, List<string> left)
    {
        var multipliers = left.FindAll(card => cards.GetInt(card + ".multiple") > 0);
        return multipliers.Count > 0 && multipliers.Count == left.Count - 1 ? multipliers : left;
    }

    /// <summary>One card of each pool, so that no two are the same.</summary>
    void Deal(JsonTree book)
    {
        var cards = Cards(book);
        book[Deck] = Enumerable.Range(1, Pools).Select(pool =>
        {
            var pile = cards.GetKeys().FindAll(card => cards.GetInt(card + ".id") == pool);
            return Server.Chance.Pick(pile);
        }).ToList();
    }

    JsonTree RewardOf(JsonTree book, JsonTree card) => card.GetInt("big_gift") != 1 ? card.GetSubJsonTree("reward")!
        : JsonTree.Create(Prizes(book).GetString($"{book.GetInt(Prize)}.item"), Prizes(book).GetInt64($"{book.GetInt(Prize)}.num"));

    JsonTree TakeFreePack(JsonTree book)
    {
        if (book.GetInt(FreePack) == 1)
            throw new Refusal(Refusal.BadRequest);
        book[FreePack] = 1;
        return Rules.GetSubJsonTree("poker_free_pack")!;
    }

    JsonTree TakeChest(JsonTree book, string chest)
    {
        Ladder.Take(GoalsOf(book), Part(book, Chests), chest, book.GetInt64(Spent));
        return ChestsOf(book).GetSubJsonTree(chest + ".reward")!;
    }

    JsonTree TakeTask(JsonTree today, string id)
    {
        var row = Server.Tables.Row("lottery_game_task_daily", id);
        Ladder.Take(JsonTree.Create(id, row["target_num"]), Part(today, Taken), id, Part(today, Done).GetInt64(row.GetString("type")));
        return row.GetSubJsonTree("reward")!;
    }

    JsonTree TakeTasks(JsonTree today)
    {
        var rewards = new JsonTree();
        foreach (var id in Tasks.GetKeys().Where(id => Part(today, Taken).GetInt(id) != 1
            && Part(today, Done).GetInt64(Tasks.GetString(id + ".type")) >= Tasks.GetInt64(id + ".target_num")))
            rewards.AddNumberic(TakeTask(today, id));
        return rewards;
    }

    JsonTree View(Player player, JsonTree book)
    {
        if (!book.ContainsKey(Deck))
            Deal(book);
        var (round, today) = (RoundOf(player)!, Part(book, Today));
        return JsonTree.Create("start_time", round.Start, "end_time", round.End, "open_days", DaysOf(book), "task_group", 1,
            "divine_data", Table(book), "multiple", Math.Max(1, book.GetInt(Factor)), "set_first", book.GetInt(Prize) == 0 ? 0 : 1,
            Prize, book.GetInt(Prize), Spent, book.GetInt64(Spent), Chests, Part(book, Chests).Clone(), FreePack, book.GetInt(FreePack),
            "pay_id", Group<ShopWindowActions>().NextOf(player, Family), Bought, Part(book, Bought).Clone(),
            Done, Part(today, Done).Clone(), Taken, Part(today, Taken).Clone());
    }
}
