/*
 * Runs two stores with fixed goods and a book for each: "vip" until Monday, paid in diamonds, and
 * "scrap" until midnight, paid in the currency of the good's type. Limits are counted in these
 * books, so neither store uses up the other's. The VIP view sends what was bought, while the scrap
 * store sends what is left, worked out anew by Left for each reply.
 */
namespace Crownmere.Server;

/// <summary>Stores whose goods stay the same, each so many times: that for VIPs, and those that take scrap and soul sand.</summary>
[Answers("ShopAction")]
public sealed class LimitedStoreActions(GameServer server) : ActionGroup(server)
{
    /// <summary>
    /// The keys are the values of "type" in decompose_store. A row with another type needs an entry
    /// here, or buying it fails at the lookup.
    /// </summary>
    static readonly Dictionary<int, string> s_currencies = new() { [1] = "MP", [2] = "SS" };

    public override void MakeVeteran(Player player)
    {
        foreach (var currency in s_currencies.Values)
            player.Change(currency, 800);
    }

    public JsonTree? vipStoreView(Player player, JsonTree request)
    {
        var book = VipBook(player);
        // This is the time left, not the moment of the end: an end of 1000 seen at 400 gives 600.
        return JsonTree.Create("reset_time", book.GetInt64("end") - Now, "store", book["bought"]);
    }

    public JsonTree? buyVipStore(Player player, JsonTree request)
    {
        var (id, count) = (request.Id("id"), (int)request.Count("num"));
        var good = Server.Tables.Row("vip_store", id);
        if (player.State.GetInt("user_info.vip_lv") < good.GetInt("need_vip"))
            throw new Refusal(Refusal.BadRequest);
        VipBook(player).Buy(id, count, good.GetInt("buy_limit"));
        player.PayDiamonds(good.GetInt64("sell_price") * count);
        return JsonTree.Create("syncItem", new List<JsonTree> { Group<Exchange>().Hand(player, good, count) });
    }

    public JsonTree? resolveStoreView(Player player, JsonTree request) => JsonTree.Create("store_list", Left(player));

    public JsonTree? resolveStoreBuy(Player player, JsonTree request)
    {
        var (id, count) = (request.Id("id"), (int)request.Count("num"));
        var good = Server.Tables.Row("decompose_store", id);
        var (currency, price) = (s_currencies[good.GetInt("type")], good.GetInt64("need") * count);
        if (player.Count(currency) < price)
            throw new Refusal(Refusal.NotEnough);
        ScrapBook(player).Buy(id, count, good.GetInt("limit"));
        // Left is called after the purchase is booked, so the reply already shows the lower
        // number.
        return JsonTree.Create("store_list", Left(player), "syncItem", new List<JsonTree>
        {
            player.Change(currency, -price), Group<Exchange>().Hand(player, good, count),
        });
    }

    JsonTree VipBook(Player player) => StoreBook.Open(player, "vip", Server.Clock.NextMonday);

    JsonTree ScrapBook(Player player) => StoreBook.Open(player, "scrap", Server.Clock.NextMidnight);

    /// <summary>How often each thing can still be bought, by kinds.</summary>
    JsonTree Left(Player player)
    {
        var (book, left) = (ScrapBook(player), new JsonTree());
        // Goes through the whole table, so goods not yet bought are listed too. A good 12 of type
        // 1 with limit 5, bought twice, gives "1.12.curNum" = 3.
        foreach (var (id, good) in Server.Tables["decompose_store"].Rows)
            left.SetInt($"{good.GetInt("type")}.{id}.curNum", good.GetInt("limit") - book.Bought(id));
        return left;
    }
}
