/*
 * Sells a drawn handful of bargains, each at one of two prices. The book "deals" holds the drawn
 * ids, what was bought of them and two counters of renewals, free and paid. Every request opens it
 * first. A renewal goes through Stock, which changes goods and purchases together but leaves the
 * counters, since the next price is worked out from them.
 */
namespace Crownmere.Server;

/// <summary>The bargains of the day: a few things for less than elsewhere, and for still less with bargain tokens.</summary>
[Answers("ShopAction")]
public sealed class DealActions(GameServer server) : ActionGroup(server)
{
    const int Deals = 6, VeteranTokens = 40;
    const string Token = "FS3", Free = "free_reset", Paid = "reset";

    public override void MakeVeteran(Player player) => player.Change(Token, VeteranTokens);

    public JsonTree? dailyDealView(Player player, JsonTree request)
    {
        var book = BookOf(player);
        return JsonTree.Create("list", book["goods"], "buy_arr", book["bought"], Free, book.GetInt(Free), Paid, book.GetInt(Paid),
            "next_ref_time", book["end"]);
    }

    /// <summary>Brings other bargains, free at first and then for a price that rises.</summary>
    public void dailyDealRefresh(Player player, JsonTree request)
    {
        var book = BookOf(player);
        var (left, price) = Renewal.OfBargains(Server.Tables, book.GetInt(Free), book.GetInt(Paid));
        if (left < 1)
            throw new Refusal(StoreBook.NoRenewal);
        player.PayDiamonds(price);
        // The price decides which counter grows: at 0 the free one, above 0 the paid one. Both
        // feed the next call of OfBargains.
        book.AddInt(price > 0 ? Paid : Free, 1);
        Stock(player, book);
    }

    public JsonTree? dailyDealBuy(Player player, JsonTree request)
    {
        var book = BookOf(player);
        var id = request.Id("id");
        var option = request.Number("buy_type", 1, 2);
        if (!book.GetStringList("goods").Contains(id))
            throw new Refusal(Refusal.Gone);
        var deal = Server.Tables.Row("daily_store_item", id);
        // Each way of paying has its own count: with limit_num 3, deal 7 can be bought three times
        // as "7.1" and three times as "7.2".
        book.Buy($"{id}.{option}", 1, deal.GetInt("limit_num"));
        player.Pay(deal.GetSubJsonTree($"type_price.{option}"));
        var (item, count) = (deal.GetString("item"), deal.GetInt64("num"));
        player.Change(item, count);
        Report(player, Deed.Bargain);
        return JsonTree.Create("item_list", JsonTree.Create(item, count));
    }

    JsonTree BookOf(Player player) => StoreBook.Open(player, "deals", Server.Clock.NextMidnight, book => Stock(player, book));

    void Stock(Player player, JsonTree book)
    {
        // Purchases are forgotten with the old goods, so a bargain that is drawn again starts with
        // its full limit.
        book["bought"] = new JsonTree();
        book.SetStringList("goods", StoreBook.Draw(Group<Exchange>().OfUse(player, "daily_store_item"), Deals, Server.Chance));
    }
}
