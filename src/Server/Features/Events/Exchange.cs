namespace Crownmere.Server;

/// <summary>Goods for an event's own currency, or for anything else that players have.</summary>
public static class Exchange
{
    /// <summary>Trades, and gives all changes for the reply's "syncItem".</summary>
    /// <param name="price">For one.</param>
    /// <param name="goods">What one brings.</param>
    /// <param name="bought">How often the player has traded each offer, by their ids.</param>
    /// <param name="limit">How often he may; 0 for as often as he likes.</param>
    public static List<JsonTree> Trade(Player player, JsonTree price, JsonTree goods, JsonTree bought, string id, long count, long limit)
    {
        if (limit > 0 && count > limit - bought.GetInt64(id))
            throw new Refusal(Refusal.BadRequest);
        if (!player.Has(price, count))
            throw new Refusal(Refusal.NotEnough);
        bought[id] = bought.GetInt64(id) + count;
        return [.. Changes(price, -count), .. Changes(goods, count)];

        IEnumerable<JsonTree> Changes(JsonTree items, long times) => items.GetKeys().Select(item => player.Change(item, items.GetInt64(item) * times));
    }
}
