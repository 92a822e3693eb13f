/*
 * Sells goods drawn from a table for arena coins. Both requests work on one book, "arena", which
 * holds the drawn ids, their end and the number of renewals. Stock fills it, either through
 * StoreBook.Open or directly after a renewal for diamonds.
 */
namespace Crownmere.Server;

/// <summary>The store of the great arena takes its coins and has other goods every day, or at once for diamonds.</summary>
[Answers("ShopAction")]
public sealed class ArenaStoreActions(GameServer server) : ActionGroup(server)
{
    const int Goods = 8;

    public override void MakeVeteran(Player player) => player.Change(ItemIds.ArenaCoin, 3000);

    public JsonTree? highArenaStoreView(Player player, JsonTree request)
    {
        var (book, rules) = (BookOf(player), Rules);
        if (request.Number("refresh", 0, 1) == 1)
        {
            // The renewal is counted in the book like a purchase, under "refresh", with the rules'
            // limit as its bound. Stock replaces only the goods, so this count outlasts the new
            // draw.
            book.Buy("refresh", 1, rules.GetInt("h_store_flash_limit"), StoreBook.NoRenewal);
            player.PayDiamonds(rules.GetInt64("h_store_flash"));
            Stock(player, book);
        }
        return JsonTree.Create("list", book.GetStringList("goods").ConvertAll(id =>
        {
            // The id is written into the row, so it must be a copy, or the shared table would
            // change.
            var good = Server.Tables.Row("high_arena_store", id).Clone();
            good["id"] = id;
            return good;
        }), "e_t", book["end"], "r_n", book.Bought("refresh"));
    }

    public JsonTree? highArenaStoreBuy(Player player, JsonTree request)
    {
        var (id, count) = (request.Id("id"), request.Count("count"));
        // An id from an earlier draw is refused, though its row is still in the table.
        if (!BookOf(player).GetStringList("goods").Contains(id))
            throw new Refusal(Refusal.Gone);
        var good = Server.Tables.Row("high_arena_store", id);
        player.Pay(JsonTree.Create(ItemIds.ArenaCoin, good["need"]), count);
        return JsonTree.Create("syncItem", new List<JsonTree> { Group<Exchange>().Hand(player, good, count) });
    }

    JsonTree BookOf(Player player) => StoreBook.Open(player, "arena", Server.Clock.NextMidnight, book => Stock(player, book));

    void Stock(Player player, JsonTree book) =>
        book.SetStringList("goods", StoreBook.Draw(Group<Exchange>().OfUse(player, "high_arena_store"), Goods, Server.Chance));
}
