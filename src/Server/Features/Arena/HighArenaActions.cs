namespace Crownmere.Server;

/// <summary>
/// The advanced arena. For some days lords fight with three teams each, and what they win brings titles. A title brings coins while the
/// season lasts and a prize at its end, when places are paid too.
/// </summary>
[Answers("HighArenaAction")]
public sealed partial class HighArenaActions(GameServer server) : TimedEvent(server, "H_CROSS_ARENA")
{
    internal const int Fight = 16;

    const string Score = "score", Bought = "bought", Fought = "fought", Kept = "kept", End = "end", Paid = "paid", Taken = "taken",
        AttemptsLeft = "high_arena_attack_num", Prize = "high_arena_reward_fn";
    const int Offered = 5, Near = 10, Rest = 10 * Span.Minute, BestScore = 5500, VeteranScore = 2460;

    /// <summary>How far a season is, and what there is of its prize, as the client knows them.</summary>
    const int Playing = 1, Over = 2;

    JsonTree Titles => Server.Tables["h_arena_level"];

    /// <summary>The client lights its red dots before it asks. Whoever left while he fought has given up.</summary>
    public override void Greet(Player player, JsonTree info)
    {
        if (BookOf(player) is { } book)
            GiveUp(player, book);
        (info[AttemptsLeft], info[Prize]) = Standing(player);
    }

    public override void MakeVeteran(Player player)
    {
        base.Settle(player);
        if (BookOf(player) is not null)
            Open(player)[Score] = VeteranScore;
    }

    public override void Settle(Player player)
    {
        var day = BookOf(player)?[Today];
        base.Settle(player);
        if (BookOf(player)?[Today] != day)
        {
            var (attempts, prize) = Standing(player);
            player.Tell(AttemptsLeft, $"{attempts}");
            player.Tell(Prize, $"{prize}");
        }
        if (BookOf(player) is { } book && Now >= book.GetInt64(NextAttack, long.MaxValue) && Now < book.GetInt64(End))
            Defend(player, book);
    }

    /// <summary>Those who are about as far as the player. He can ask for others after a while.</summary>
    public JsonTree? changeRival(Player player, JsonTree request)
    {
        var book = Open(player, isPlay: true);
        if (request.Number("refresh") == 1)
        {
            if (Now < book.GetInt64("rested"))
                throw new Refusal("plzWait");
            book["rested"] = Now + Rest;
            Offer(player, book);
        }
        if (book.GetStringList("rivals").Count == 0)
            Offer(player, book);
        return JsonTree.Create("refresh_time", book.GetInt64("rested"), "attack_num", Attempts(book),
            "buy_num", book.GetInt($"{Today}.{Bought}"), "can_buy", Free + book.GetInt($"{Today}.{Bought}") < Limit ? 1 : 0,
            "rival_data", book.GetStringList("rivals").ConvertAll(id => DescribeRival(Neighbours.Get(id))));
    }

    public JsonTree? buyTimes(Player player, JsonTree request)
    {
        var (book, count) = (Open(player, isPlay: true), (int)request.Count("num"));
        if (count > Limit - Free - book.GetInt($"{Today}.{Bought}"))
            throw new Refusal("arena_purchaseTimes");
        player.LendDiamonds(count * AttemptPrice);
        book.AddInt($"{Today}.{Bought}", count);
        return JsonTree.Create("attack_num", Attempts(book));
    }

    /// <summary>The prize of a title, once the season is over.</summary>
    public JsonTree? getRankReward(Player player, JsonTree request)
    {
        var book = Open(player);
        if (PrizeState(player, book) != RewardState.Ready)
            throw new Refusal(Refusal.BadRequest);
        book[Taken] = 1;
        return JsonTree.Create("syncItem", player.Receive(TitlePrize(book)));
    }

    /// <summary>The ranking of the season, and how the player does in it.</summary>
    internal JsonTree View(Player player, JsonTree request)
    {
        var (book, round) = (Open(player), RoundOf(player)!);
        GiveUp(player, book);
        Earn(player, book);
        var view = Contest.Reply(Rank(round, Now), row => row.GetString("uidk") == player.Key,
            request.Number("page", 1), request.Number("page_num", 1, RankingRules.LongestPage));
        view.Merge(JsonTree.Create("my_score", book.GetInt(Score), "fn", Now < round.End ? Playing : Over, "end_time", round.End,
            "prize_time", round.Gone, "attack_num", Attempts(book), Prize, PrizeState(player, book)));
        return view;
    }

    /// <summary>Free attempts are used first, so what is left of those he has bought stays his.</summary>
    protected override void EndDay(Player player, JsonTree book, long end) =>
        book[Kept] = Math.Min(Attempts(book), book.GetInt(Kept) + book.GetInt($"{Today}.{Bought}"));

    /// <summary>Pays the place, and what the player has left of his title's prize and coins.</summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        // Who never came to see the arena has no part in it.
        if (!book.ContainsKey(End))
            return;
        GiveUp(player, book);
        var end = book.GetInt64(End);
        var prize = book.GetInt(Taken) == 0 ? TitlePrize(book) : new JsonTree();
        var place = PlaceOf(player, book, end);
        AddPrize(prize, Steps.RowAt(Server.Tables["h_arena_ranking_reward"], place, "start_rank", "end_rank"));
        if (CoinsDue(player, book, end) is > 0 and var coins)
            prize.AddInt64(ItemIds.ArenaCoin, coins);
        if (book.GetInt(Kept) is > 0 and var unused)
            Mail.Send(player, "high_arena_unused", JsonTree.Create("D", unused * AttemptPrice), $"{unused}");
        if (place > 0)
            Mail.Send(player, "high_arena_place", prize, $"{place}");
        else
            Mail.Send(player, "high_arena_over", prize);
    }

    long AttemptPrice => Rules.GetInt64("h_challenge_price.D");

    int Free => Rules.GetInt("h_challenge_free");

    int Limit => Rules.GetInt("h_challenge_num");

    /// <summary>The player's book of this season, from which he has a part in it.</summary>
    JsonTree Open(Player player, bool isPlay = false)
    {
        var (book, round) = (TakeBook(player, isPlay), RoundOf(player)!);
        if (!book.ContainsKey(End))
            (book[Paid], book[NextAttack]) = (Now, Now + AttackPause);
        (book["start"], book[End]) = (round.Start, round.End);
        return book;
    }

    int Attempts(JsonTree book) => Free + book.GetInt(Kept) + book.GetInt($"{Today}.{Bought}") - book.GetInt($"{Today}.{Fought}");

    (int Attempts, int Prize) Standing(Player player) =>
        BookOf(player) is { } book ? (Attempts(book), PrizeState(player, book)) : (0, 0);

    int PrizeState(Player player, JsonTree book) =>
        Now < RoundOf(player)!.End ? 0 : book.GetInt(Taken) == 0 ? RewardState.Ready : RewardState.Taken;

    JsonTree TitlePrize(JsonTree book)
    {
        var (prize, top) = (new JsonTree(), ArenaTitle.Of(Titles, book.GetInt64(Score))?.Top);
        AddPrize(prize, ArenaTitle.All(Titles).FirstOrDefault(title => title.Top == top)?.Row);
        return prize;
    }

    static void AddPrize(JsonTree sum, JsonTree? row)
    {
        foreach (var part in (ReadOnlySpan<string>)["reward", "res"])
            foreach (var item in row?.GetSubJsonTree(part)?.GetKeys() ?? [])
                sum.AddInt64(item, row!.GetInt64($"{part}.{item}"));
    }

    /// <summary>Hands out the coins that the player's title has brought since he was last paid.</summary>
    /// <returns>What his client must hear of it.</returns>
    JsonTree Earn(Player player, JsonTree book)
    {
        var coins = player.Change(ItemIds.ArenaCoin, CoinsDue(player, book, Now));
        // The minute that has begun goes on.
        book[Paid] = Now - (Now - book.GetInt64(Paid)) % Span.Minute;
        return coins;
    }

    /// <summary>Whole minutes count, up to the season's end and to what a purse may hold.</summary>
    long CoinsDue(Player player, JsonTree book, long time)
    {
        var minutes = (Math.Min(time, book.GetInt64(End)) - book.GetInt64(Paid)) / 60;
        var coins = minutes * (ArenaTitle.Of(Titles, book.GetInt64(Score))?.Coins ?? 0);
        return Math.Max(0, Math.Min(coins, Rules.GetInt64("h_coin_limit") - player.Count(ItemIds.ArenaCoin)));
    }

    /// <summary>All who have won something in a season, as far as it was at a time.</summary>
    List<JsonTree> Rank(Round season, long time)
    {
        var rows = Group<Contest>().Rank(Group<Contest>().Lords, lord => ScoreOf(lord, season, time))
            .FindAll(static row => row.GetInt64(Score) > 0);
        rows.ForEach(static row => row["uid"] = PlayerKey.Mask(row.GetString("uidk")));
        return rows;
    }

    /// <summary>0 for a lord without points.</summary>
    int PlaceOf(Player player, JsonTree book, long time) => Rank(SeasonOf(book), time)
        .Find(row => row.GetString("uidk") == player.Key)?.GetInt("rank") ?? 0;

    /// <summary>The season of a book, which may be over.</summary>
    static Round SeasonOf(JsonTree book) => new(book.GetInt(Number), book.GetInt64("start"), book.GetInt64(End), book.GetInt64(End));

    /// <summary>Lords of the server come as far as their castles are large.</summary>
    long ScoreOf(Player lord, Round season, long time) => lord.HasAccount ? BookOf(lord, season.Number)?.GetInt64(Score) ?? 0
        : Contest.ScoreOf(lord, BestScore * (10 + Server.Tables["neighbour"].GetInt(lord.Id + ".castle")) / 40,
            season.Start, season.End, time);
}
