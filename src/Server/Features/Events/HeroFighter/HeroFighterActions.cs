namespace Crownmere.Server;

/// <summary>
/// The heroes' cards. Tasks bring coins, coins call cards, and whoever has many different ones is rewarded and honoured.
/// </summary>
[Answers("ActivityAction")]
public sealed partial class HeroFighterActions(GameServer server) : ShownEvent(server, "HERO_FIGHTER", Place)
{
    const string Place = "heroFighterView", Cards = "card", Daily = "day", Main = "main", Deeds = "deeds", Since = "since",
        Odds = "hero_fighter_odds", Rewards = "hero_fighter_reward", Prizes = "hero_fighter_rank";

    /// <summary>What the tables call the gift of a card, which only this event counts.</summary>
    const int Gift = 0;

    const int VeteranCoins = 400;

    /// <summary>The tasks and the rewards for cards, as the client calls them.</summary>
    static readonly Dictionary<string, string> s_tables =
        new() { [Daily] = "hero_fighter_everyday", [Main] = "hero_fighter_task", [Cards] = Rewards };

    /// <summary>He has called some cards already.</summary>
    public override void MakeVeteran(Player player)
    {
        Calendar.BringOthersFirst(Key);
        Settle(player);
        if (BookOf(player) is not { } book)
            return;
        player.Change(ItemIds.CardCoin, VeteranCoins);
        foreach (var (i, card) in Server.Tables[Odds].GetKeys().Index())
            if (i % 5 < 3)
                Add(book, card, 1 + i % 3);
        foreach (var row in Server.Tables[s_tables[Daily]].Values.OfType<JsonTree>().Take(3))
            Note(player, book, row.GetInt("deed"), row.GetInt64("condition"));
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (PlayOf(player) is { } book)
            Note(player, book, (int)deed, DeedNumbers.Times(deed, count));
    }

    public JsonTree? heroFighterView(Player player, JsonTree request) => View(player);

    /// <summary>Calls a card of a star.</summary>
    public JsonTree? randHeroFighter(Player player, JsonTree request)
    {
        var (book, star) = (TakeBook(player, isPlay: true), request.Id("star"));
        var price = Rules.GetInt64("fighter_price." + star);
        if (price < 1)
            throw new Refusal(Refusal.BadRequest);
        if (player.Count(ItemIds.CardCoin) < price)
            throw new Refusal("no_enough_item");
        player.Change(ItemIds.CardCoin, -price);
        var card = Draw(book, star);
        return JsonTree.Create(Cards, Part(book, Cards), "has_glod", player.Count(ItemIds.CardCoin), "id", card); // sic
    }

    /// <summary>Collects the reward of a task, or one for cards.</summary>
    public JsonTree? getHeroFighterReward(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var type = request.Id("type");
        var id = request.Id("id");
        // A task of yesterday may still be on the screen.
        if (!s_tables.ContainsKey(type) || type == Daily && request.Number("day") != RoundOf(player)!.DayAt(Now))
            throw new Refusal(Refusal.BadRequest);
        var row = Server.Tables.Row(s_tables[type], id);
        Ladder.Take(JsonTree.Create(id, NeedOf(type, row)), Taken(book, type), id, ProgressOf(book, type, row));
        var gains = player.Receive(row.GetSubJsonTree("reward"));
        return JsonTree.Create("task", TasksOf(player, book), "syncItem", gains);
    }

    /// <summary>The best collectors at home (0) or in all kingdoms (1).</summary>
    public JsonTree? rankHeroFighter(Player player, JsonTree request) =>
        Contest.Reply(BookOf(player) is { } book ? Rank(player, book, request.Number("type", 0, 1) == 1, Now) : [], row =>
            row.GetString("uid") == player.Key);

    protected override void EndDay(Player player, JsonTree book, long end)
    {
        var left = Left(book, Daily);
        // With a letter they would come too late to call cards.
        if (Now >= book.GetInt64(PlayEnd))
        {
            book.AddInt64(ItemIds.CardCoin, left.GetInt64(ItemIds.CardCoin));
            left.Remove(ItemIds.CardCoin);
        }
        Mail.SendGoods(player, "fighter_day", left);
    }

    /// <summary>Prizes for both places, and all that was reached and left. The last coins call cards, as they are of no use any more.</summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        foreach (var (text, isWorld, prizes) in (ReadOnlySpan<(string, bool, string)>)[("fighter_home", false, "1"),
            ("fighter_world", true, "2")])
            if (Rank(player, book, isWorld, book.GetInt64(PlayEnd))
                .Find(row => row.GetString("uid") == player.Key)?.GetInt("rank") is { } place
                && Contest.PrizeOf(Server.Tables[Prizes].GetSubJsonTree(prizes), place) is { } prize)
                Mail.Send(player, text, prize, $"{place}");
        Mail.SendGoods(player, "fighter_left", PlayOut(book, player.Count(ItemIds.CardCoin) + book.GetInt64(ItemIds.CardCoin)));
        player.Change(ItemIds.CardCoin, -player.Count(ItemIds.CardCoin));
    }

    /// <summary>Calls cards of the lowest star that isn't complete, as long as there are coins, and gives all that waits by then.</summary>
    JsonTree PlayOut(JsonTree book, long coins)
    {
        var left = Left(book, Main, Cards);
        foreach (var (star, price) in Rules.GetTree("fighter_price"))
            for (var cost = Convert.ToInt64(price); Different(book, int.Parse(star)) < CardsOf(star).Count && Take() >= cost; coins -= cost)
            {
                Draw(book, star);
                left.AddNumberic(Left(book, Cards));
            }
        Take();
        return left;

        long Take()
        {
            coins += left.GetInt64(ItemIds.CardCoin);
            left.Remove(ItemIds.CardCoin);
            return coins;
        }
    }

    List<string> CardsOf(string star) =>
        Server.Tables[Odds].GetKeys().FindAll(id => Server.Tables[Odds].GetString(id + ".star") == star);

    string Draw(JsonTree book, string star)
    {
        var card = Lots.Draw(CardsOf(star), id => Server.Tables[Odds].GetDouble(id + ".odds"), Server.Chance);
        Add(book, card, 1);
        return card;
    }

    /// <summary>Rewards that were reached. They count as taken from now on.</summary>
    JsonTree Left(JsonTree book, params ReadOnlySpan<string> types)
    {
        var left = new JsonTree();
        foreach (var type in types)
            foreach (var (id, row) in Rows(type).Where(task => Taken(book, type).GetInt(task.Id) != 1
                && ProgressOf(book, type, task.Row) >= NeedOf(type, task.Row)))
            {
                Taken(book, type)[id] = 1;
                left.AddNumberic(row.GetSubJsonTree("reward")!);
            }
        return left;
    }

    IEnumerable<(string Id, JsonTree Row)> Rows(string type) => Server.Tables[s_tables[type]].Rows;

    /// <summary>Where a book keeps what belongs to a kind of task: that of the day is emptied at midnight.</summary>
    static JsonTree PlaceOf(JsonTree book, string type) => type == Daily ? Part(book, Today) : book;

    static JsonTree Taken(JsonTree book, string type) => Part(PlaceOf(book, type), "taken_" + type);

    static long NeedOf(string type, JsonTree row) => row.GetInt64(type == Cards ? "num" : "condition");

    long ProgressOf(JsonTree book, string type, JsonTree row) => type == Cards ? Different(book, row.GetInt("star"))
        : Part(PlaceOf(book, type), Deeds).GetInt64(row.GetString("deed"));

    /// <summary>How many different cards of a star the player has.</summary>
    int Different(JsonTree book, int star) => Part(book, Cards).GetKeys().Count(card => Part(book, Cards).GetInt(card) > 0
        && (star == CardRules.AnyStar || Server.Tables[Odds].GetInt(card + ".star") == star));

    /// <summary>Counts a deed for the tasks that ask for it, and lets the client know.</summary>
    void Note(Player player, JsonTree book, int deed, long count)
    {
        if (!Rows(Daily).Concat(Rows(Main)).Any(task => task.Row.GetInt("deed") == deed))
            return;
        foreach (var place in (ReadOnlySpan<JsonTree>)[book, Part(book, Today)])
            Part(place, Deeds)[$"{deed}"] = Part(place, Deeds).GetInt64($"{deed}") + count;
        player.Tell(Place + ".task", TasksOf(player, book));
    }

    void Add(JsonTree book, string card, int count)
    {
        var cards = Part(book, Cards);
        if (count > 0 && cards.GetInt(card) == 0)
            book[Since] = Now;
        cards[card] = cards.GetInt(card) + count;
    }

    internal override JsonTree View(Player player)
    {
        var book = TakeBook(player);
        return JsonTree.Create("has_glod", player.Count(ItemIds.CardCoin), Cards, Part(book, Cards), "task", TasksOf(player, book)); // sic
    }

    JsonTree TasksOf(Player player, JsonTree book)
    {
        var tasks = new JsonTree();
        foreach (var type in s_tables.Keys)
        {
            var rows = new JsonTree();
            foreach (var (id, row) in Rows(type))
                rows[id] = JsonTree.Create("id", id, "num", ProgressOf(book, type, row), "status", Taken(book, type).GetInt(id),
                    "dayoff", type == Daily ? RoundOf(player)?.DayAt(Now) ?? 0 : 0);
            tasks[type] = rows;
        }
        return tasks;
    }

    /// <summary>Each different card counts as much as it has stars.</summary>
    List<JsonTree> Rank(Player player, JsonTree book, bool isWorld, long now)
    {
        var start = book.GetInt64(PlayStart);
        var end = book.GetInt64(PlayEnd);
        var odds = Server.Tables[Odds];
        var best = odds.GetKeys().Sum(card => odds.GetInt64(card + ".star"));
        var ranking = Group<Contest>().Rank(Group<RankingActions>().Rivals(player, isWorld).Where(lord => Score(lord) > 0), Score);
        foreach (var row in ranking)
        {
            var lord = Server.Players.ByKey(row.GetString("uid"));
            row["num"] = row["score"];
            row["time"] = lord is { HasAccount: true } ? (BookOf(lord, book.GetInt(Number))?.GetInt64(Since) ?? start) - start : 0;
        }
        return ranking;

        long Score(Player lord) => !lord.HasAccount ? Contest.ScoreOf(lord, best, start, end, now)
            : BookOf(lord, book.GetInt(Number)) is { } own ? Part(own, Cards).GetKeys().Where(card => Part(own, Cards).GetInt(card) > 0)
                .Sum(card => odds.GetInt64(card + ".star")) : 0;
    }
}
