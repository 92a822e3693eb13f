namespace Crownmere.Server;

/// <summary>Knows things that a lord needs only once, such as the look of his castle.</summary>
public interface IKeepForGood
{
    /// <summary>Whether a lord has for good what an item brings.</summary>
    bool Keeps(Player player, string item);
}

/// <summary>
/// Goods for an event's own currency, or for anything else that players have. What a lord has for good he doesn't get again.
/// </summary>
public sealed class Exchange(GameServer server) : ActionGroup(server)
{
    const string Points = "point";

    /// <summary>Trades, and gives all changes for the reply's "syncItem".</summary>
    /// <param name="price">For one.</param>
    /// <param name="goods">What one brings.</param>
    /// <param name="bought">How often the player has traded each offer, by their ids.</param>
    /// <param name="limit">How often he may; 0 for as often as he likes.</param>
    internal List<JsonTree> Trade(Player player, JsonTree price, JsonTree goods, JsonTree bought, string id, long count, long limit)
    {
        if (!player.Has(price, count))
            throw new Refusal(Refusal.NotEnough);
        CheckOwned(player, goods, count);
        CountIn(bought, id, count, limit);
        return [.. Changes(player, price, -count), .. Changes(player, goods, count)];
    }

    /// <summary>Trades in a store that takes one kind of coin, and whose rows have "item", "num", "cost_num" and "limit".</summary>
    internal List<JsonTree> Buy(Player player, string coin, JsonTree row, JsonTree bought, string id, long count) => Trade(player,
        JsonTree.Create(coin, row.GetInt64("cost_num")), JsonTree.Create(row.GetString("item"), row.GetInt64("num")),
        bought, id, count, row.GetInt64("limit"));

    /// <summary>Trades for points that stand in an event's book.</summary>
    /// <param name="kept">Points that can't be spent.</param>
    internal List<JsonTree> Trade(Player player, JsonTree book, long price, JsonTree goods, JsonTree bought, string id, long count,
        long limit, long kept = 0)
    {
        if (book.GetInt64(Points) - kept < price * count)
            throw new Refusal(Refusal.NotEnough);
        CheckOwned(player, goods, count);
        CountIn(bought, id, count, limit);
        book.AddInt64(Points, -price * count);
        return [.. Changes(player, goods, count)];
    }

    /// <summary>
    /// Trades points whose store closes, so that nobody loses them: for the dearest goods first, as often as the player still may, and
    /// what then is left for more of them.
    /// </summary>
    /// <param name="goods">Rows with "item", "num" and "limit".</param>
    /// <param name="price">The column with the price.</param>
    internal JsonTree TradeLeft(Player player, long points, JsonTree goods, string price, JsonTree bought)
    {
        var things = new JsonTree();
        var rows = goods.Rows.Where(good => !IsKept(player, good.Row.GetString("item")))
            .OrderByDescending(good => good.Row.GetInt64(price)).ToList();
        foreach (var isLimited in (ReadOnlySpan<bool>)[true, false])
            foreach (var (id, row) in rows)
            {
                var (count, limit) = (points / row.GetInt64(price), row.GetInt64("limit"));
                if (limit > 0 && (isLimited || limit == 1))
                    count = Math.Clamp(limit - bought.GetInt64(id), 0, count);
                if (count == 0)
                    continue;
                bought[id] = bought.GetInt64(id) + count;
                points -= count * row.GetInt64(price);
                things.AddInt64(row.GetString("item"), count * row.GetInt64("num"));
            }
        return things;
    }

    /// <summary>Hands over what a store has sold so many times, and gives the change for the reply's "syncItem".</summary>
    /// <param name="good">A row with "item" and "num".</param>
    internal JsonTree Hand(Player player, JsonTree good, long count)
    {
        var (item, each) = (good.GetString("item"), good.GetInt64("num"));
        CheckOwned(player, JsonTree.Create(item, each), count);
        return player.Change(item, each * count);
    }

    /// <summary>Whether an item would bring a lord nothing, since he has that for good.</summary>
    internal bool IsKept(Player player, string item) =>
        Server.Actions.Groups.OfType<IKeepForGood>().Any(group => group.Keeps(player, item));

    /// <summary>The rows of a store's table that a lord can use: neither too early nor what he has for good.</summary>
    internal JsonTree OfUse(Player player, string store)
    {
        var goods = Server.Tables[store].Clone();
        foreach (var id in goods.GetKeysArray().Where(id => !IsOfUse(goods.GetString(id + ".item"))))
            goods.Remove(id);
        return goods;

        bool IsOfUse(string item) => DoorRules.IsOfUse(Server.Tables, player.State, item) && !IsKept(player, item);
    }

    /// <summary>Refuses what a lord has for good, and more than one of what he would have then.</summary>
    internal void CheckOwned(Player player, JsonTree goods, long count)
    {
        if (goods.Keys.Any(item => IsKept(player, item)))
            throw new Refusal("msg_code_609");
        if (goods.Keys.Any(item => !PurseRules.Holds(item) && count * goods.GetInt64(item) > 1 && IsNeededOnce(item)))
            throw new Refusal("word_ThemeA_duihuan");

        bool IsNeededOnce(string item)
        {
            player.Change(item, 1);
            var isKept = IsKept(player, item);
            player.Change(item, -1);
            return isKept;
        }
    }

    static void CountIn(JsonTree bought, string id, long count, long limit)
    {
        if (limit > 0 && count > limit - bought.GetInt64(id))
            throw new Refusal(Refusal.BadRequest);
        bought[id] = bought.GetInt64(id) + count;
    }

    static IEnumerable<JsonTree> Changes(Player player, JsonTree items, long times) =>
        items.GetKeys().Select(item => player.Change(item, items.GetInt64(item) * times));
}
