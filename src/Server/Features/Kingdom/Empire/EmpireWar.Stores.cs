namespace Crownmere.Server;

/// <remarks>The two stores of the empire. Their goods are there again with each war.</remarks>
public sealed partial class EmpireWar
{
    /// <summary>The table of what each coin buys, and the column with its prices.</summary>
    static readonly Dictionary<string, (string Goods, string Price)> s_stores = new()
    {
        [Exploit] = ("empire_store", "need_integral"), [Medal] = ("empire_medal_store", "need_medal"),
    };

    public JsonTree? storeView(Player player, JsonTree request) => StoreOf(player, Exploit);

    public JsonTree? medalStoreView(Player player, JsonTree request) => StoreOf(player, Medal);

    public JsonTree? storeBuy(Player player, JsonTree request) => Buy(player, request, Exploit);

    public JsonTree? medalStoreBuy(Player player, JsonTree request) => Buy(player, request, Medal);

    JsonTree StoreOf(Player player, string coin) =>
        JsonTree.Create("score", player.Count(coin), "list", BookOf(player).GetSubJsonTree(coin)!.Clone());

    /// <summary>The same goods as other stores list theirs.</summary>
    JsonTree GoodsOf(string store)
    {
        var goods = Server.Tables[store].Clone();
        foreach (var (_, good) in goods.Rows)
            good["limit"] = good["num_max"];
        return goods;
    }

    JsonTree Buy(Player player, JsonTree request, string coin)
    {
        var (store, price) = s_stores[coin];
        var (id, count) = (request.Id("id"), request.Count("num"));
        var row = Server.Tables.Row(store, id);
        var changes = Group<Exchange>().Trade(player, JsonTree.Create(coin, row.GetInt64(price)),
            JsonTree.Create(row.GetString("item"), row.GetInt64("num")), BookOf(player).GetSubJsonTree(coin)!,
            id, count, row.GetInt64("num_max"));
        var reply = StoreOf(player, coin);
        reply["syncItem"] = changes;
        return reply;
    }
}
