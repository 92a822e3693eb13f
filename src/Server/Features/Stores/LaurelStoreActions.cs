/*
 * Sells the goods of a fixed table, each up to a limit that is counted in the book "laurels".
 * Nothing is drawn here, so the book is opened without a way to stock it, and the view sends only
 * purchases and counters. A refresh empties the purchases, which makes the full limits available
 * again.
 */
namespace Crownmere.Server;

/// <summary>The store for the busy takes the laurels that a day's tasks bring, and sells some of each thing a day.</summary>
[Answers("ShopAction")]
public sealed class LaurelStoreActions(GameServer server) : ActionGroup(server)
{
    const int VeteranLaurels = 400;
    const string Free = "free_reset", Paid = "reset";

    public override void MakeVeteran(Player player) => player.Change(ItemIds.Laurels, VeteranLaurels);

    public JsonTree? activeShopView(Player player, JsonTree request)
    {
        var book = BookOf(player);
        return JsonTree.Create("buy_arr", book["bought"], Free, book.GetInt(Free), Paid, book.GetInt(Paid), "next_ref_time", book["end"]);
    }

    /// <summary>Fills the shelves again before the day is over.</summary>
    public void activeShopRefresh(Player player, JsonTree request)
    {
        var book = BookOf(player);
        var (left, price) = Renewal.OfLaurels(Server.Tables, book.GetInt(Free), book.GetInt(Paid));
        if (left < 1)
            throw new Refusal(StoreBook.NoRenewal);
        // With nothing bought, every limit is still whole, and the lord would spend a renewal for
        // no gain.
        if (book.GetTree("bought").IsEmpty())
            throw new Refusal("store_full");
        player.PayDiamonds(price);
        book.AddInt(price > 0 ? Paid : Free, 1);
        // Only the purchases go. The counters stay, so that the next refresh is priced by those
        // before it.
        book["bought"] = new JsonTree();
    }

    public JsonTree? activeShopBuy(Player player, JsonTree request)
    {
        var book = BookOf(player);
        var id = request.Id("id");
        var count = (int)request.Count("num");
        var good = Server.Tables.Row("active_store", id);
        // The row names its own currency. The price is for the whole count: need_num 20 and a
        // count of 3 make 60, which is checked below and then taken as a negative change.
        var (currency, price) = (good.GetString("need_item"), good.GetInt64("need_num") * count);
        book.Buy(id, count, good.GetInt("limit"));
        if (player.Count(currency) < price)
            throw new Refusal(Refusal.NotEnough);
        return JsonTree.Create("buy_arr", book["bought"], "syncItem", new List<JsonTree>
        {
            player.Change(currency, -price), Group<Exchange>().Hand(player, good, count),
        });
    }

    JsonTree BookOf(Player player) => StoreBook.Open(player, "laurels", Server.Clock.NextMidnight);
}
