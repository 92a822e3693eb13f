namespace Crownmere.Server;

/// <remarks>The stores of a theme: goods for its own coins, and a few things that cost fewer diamonds than elsewhere.</remarks>
public sealed partial class ThemeActions
{
    /// <summary>What a theme's row calls its coins, and a store's row coins of its own.</summary>
    const string Coin = "item", OwnCoin = "consume_item_id";

    const string Bought = "bought", Price = "price";

    const int VeteranCoins = 600;

    public JsonTree? themeShopping(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var type = request.Id("type");
        var id = request.Id("index");
        var count = request.Count("num");
        if (!NamesOf(book).Contains(type) || PartOf(book, type).GetSubJsonTree($"{Tasks}.{id}") is not { } good
            || !good.ContainsKey("limit"))
            throw new Refusal(Refusal.BadRequest);
        var price = good.GetSubJsonTree("consume_item");
        var changes = Group<Exchange>().Trade(player, price ?? JsonTree.Create("D", good["D_discount"]),
            good.GetSubJsonTree(price is null ? "item" : "sell_item")!, Part(Part(book, type), Bought), id, count, good.GetInt64("limit"));
        // The client takes the coins out of its purse by itself.
        foreach (var spent in changes.Where(change => price?.ContainsKey(change.GetString("itemId")) == true))
            spent["diff"] = 0;
        return JsonTree.Create("syncItem", changes);
    }

    /// <summary>Writes what the player has done and bought in a part.</summary>
    static void ShowProgress(Player player, JsonTree book, string type, JsonTree part)
    {
        var own = Part(book, type);
        part[Counted] = own.GetInt64(Counted);
        if (part.GetString(OwnCoin) is { Length: > 0 } coin)
            part["consume_item_num"] = player.Count(coin);
        foreach (var (id, row) in part.GetSubJsonTree(Tasks) ?? new())
            if (row is JsonTree task && task.ContainsKey("limit"))
                task["buy_num"] = Part(own, Bought).GetInt64(id);
            else if (row is JsonTree step && step.ContainsKey("condition"))
                step["fn"] = MarksOf(book, type, step).GetInt(id) * RewardState.Taken;
    }

    /// <summary>What a part pays and takes: the theme's coins, or its own.</summary>
    string CoinOf(JsonTree book, string type) =>
        Server.Tables["theme_part"].GetString($"{type}.{OwnCoin}") is { Length: > 0 } own ? own : ThemeOf(book).GetString(Coin);

    /// <summary>
    /// No store takes the coins of a theme when it is over. Those that a player has left, or would get with his last rewards, become goods.
    /// </summary>
    void TradeCoins(Player player, JsonTree book, JsonTree rewards)
    {
        foreach (var type in NamesOf(book))
        {
            var (coin, goods) = (CoinOf(book, type), new JsonTree());
            foreach (var (id, row) in PartOf(book, type).GetTree(Tasks).Rows)
                if (row.GetSubJsonTree("sell_item")?.First() is var (item, count))
                    goods[id] = JsonTree.Create("item", item, "num", count, Price, row[Price], "limit", row["limit"]);
            if (goods.IsEmpty())
                continue;
            var coins = player.Count(coin);
            rewards.AddNumberic(Group<Exchange>().TradeLeft(player, coins + rewards.GetInt64(coin), goods, Price,
                Part(Part(book, type), Bought)));
            rewards.Remove(coin);
            player.Change(coin, -coins);
        }
    }
}
