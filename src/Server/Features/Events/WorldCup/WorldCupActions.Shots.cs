namespace Crownmere.Server;

/// <remarks>The shots at the goal. Tries come back with time, and some can be bought.</remarks>
public sealed partial class WorldCupActions
{
    internal const string Shooting = "world_cup_shoot";

    const string Tries = "tries", Since = "since", Bought = "buy_num", Kicks = "kick_total";

    /// <summary>How many bought tries are left. Those that come back by themselves are used first.</summary>
    const string Spare = "spare";

    /// <summary>Left, right and centre.</summary>
    const int Corners = 3;

    JsonTree TryPrices => Rules.GetSubJsonTree("cup_prices")!;

    public JsonTree? worldCupShootView(Player player, JsonTree request) =>
        GameOf(player, Shooting) is { } game ? ViewOf(game) : JsonTree.Create("times", JsonTree.Create("fn", 2));

    /// <summary>Shoots. It is a goal unless the keeper goes the same way; both bring something.</summary>
    public JsonTree? worldCupShootKick(Player player, JsonTree request)
    {
        var game = TakeGame(player, Shooting, isPlay: true);
        var direction = request.Number("direction", 1, Corners);
        if (Left(game) < 1)
            throw new Refusal("msg_code_1003");
        var spare = SpareOf(game);
        AddTries(game, -1);
        game.Book.AddInt(Kicks, 1);
        game.Book[Spare] = SpareOf(game);
        if (SpareOf(game) < spare)
            player.SpendLent(PriceOf(game, spare, 1));
        Group<FestivalActions>().CountShot(player);
        var keeper = Server.Chance.Next(Corners) + 1;
        return JsonTree.Create("is_goal", keeper == direction ? 0 : 1, "direction", direction, "keeper_direction", keeper,
            "syncItem", player.Receive(Rules.GetSubJsonTree(keeper == direction ? "cup_save" : "cup_goal")));
    }

    /// <summary>Sells some tries. Each costs more than the one before.</summary>
    public JsonTree? worldCupShootBuy(Player player, JsonTree request)
    {
        var (game, count) = (TakeGame(player, Shooting, isPlay: true), request.Count("num"));
        var bought = game.Book.GetInt(Bought);
        if (count > TryPrices.Count - bought)
            throw new Refusal(Refusal.BadRequest);
        game.Book[Spare] = SpareOf(game) + count;
        game.Book.AddInt64(Bought, count);
        player.LendDiamonds(PriceOf(game, (int)count, (int)count));
        AddTries(game, (int)count);
        return ViewOf(game);
    }

    /// <summary>The cup is over: the player gets his diamonds back for tries that he has bought and not used.</summary>
    internal void EndShots(Player player, FestivalGame game)
    {
        if (SpareOf(game) is > 0 and var spare)
            Mail.Send(player, "cup_tries", JsonTree.Create("D", PriceOf(game, spare, spare)), $"{spare}");
    }

    /// <summary>What some of the tries that were bought last have cost, the earliest of them first.</summary>
    long PriceOf(FestivalGame game, int last, int count) =>
        Enumerable.Range(game.Book.GetInt(Bought) - last + 1, count).Sum(ordinal => TryPrices.GetInt64($"{ordinal}"));

    int SpareOf(FestivalGame game) => Math.Min(Left(game), game.Book.GetInt(Spare, game.Book.GetInt(Bought)));

    int Left(FestivalGame game) =>
        Recovery.Count(game.Book.GetInt(Tries, Rules.GetInt("cup_tries")), game.Book.GetInt64(Since), Math.Min(Now, game.End),
            Rules.GetInt("cup_tries"), Rules.GetInt("cup_recovery"));

    void AddTries(FestivalGame game, int change)
    {
        var left = Left(game);
        game.Book[Since] = Recovery.StartAfter(left, game.Book.GetInt64(Since), Now, Rules.GetInt("cup_tries"),
            Rules.GetInt("cup_recovery"));
        game.Book[Tries] = left + change;
    }

    JsonTree ViewOf(FestivalGame game)
    {
        var left = Left(game);
        var most = Rules.GetInt("cup_tries");
        var bought = game.Book.GetInt(Bought);
        return JsonTree.Create("remain", left, "max_remain", most, Bought, bought,
            "can_buy_num", Now < game.End ? TryPrices.Count - bought : 0,
            "next_recover_time", left < most ? Now + Recovery.ToNext(game.Book.GetInt64(Since), Now, Rules.GetInt("cup_recovery")) : 0,
            "next_buy_price", TryPrices.GetInt($"{bought + 1}"), Kicks, game.Book.GetInt(Kicks), "pay_prices", TryPrices,
                "times", TimesOf(game));
    }
}
