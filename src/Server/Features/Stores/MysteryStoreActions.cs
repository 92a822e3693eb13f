/*
 * Runs a store whose stock changes every eight hours, counted from the start of the day, or on a
 * paid refresh. Each request goes through BookOf, which opens the player's book and has Stock fill
 * it whenever its end has changed, so neither view nor purchase meets goods of an earlier stay. A
 * second book, which lasts until midnight, holds only the count of paid refreshes.
 */
namespace Crownmere.Server;

/// <summary>The travelling trader. He has something else every eight hours, or at once for diamonds, and one of each.</summary>
[Answers("ShopAction")]
public sealed class MysteryStoreActions(GameServer server) : ActionGroup(server)
{
    const int Goods = 12, Stay = 8 * Span.Hour;

    /// <summary>Of the full price; most goods aren't reduced.</summary>
    static readonly double[] s_discounts = [1, 1, 1, 0.9, 0.8, 0.5];

    public JsonTree? mysteryStoreView(Player player, JsonTree request)
    {
        var book = BookOf(player);
        if (request.Number("refresh", 0, 1) == 1)
        {
            // The day's book keeps this count, because the goods' own book starts empty at each
            // change and would hand the refreshes back.
            Day(player).Buy("refresh", 1, Rules.GetInt("mystery_fresh_limit"), StoreBook.NoRenewal);
            player.PayDiamonds(Rules.GetInt64("mystery_fresh_cost"));
            // Replaces the list but not the book's end, so a paid refresh doesn't lengthen the
            // stay.
            Stock(player, book);
        }
        return JsonTree.Create("list", book["list"], "e_t", book["end"],
            "lastRefreshNum", Rules.GetInt("mystery_fresh_limit") - Day(player).Bought("refresh"));
    }

    public JsonTree? buyMysteryItems(Player player, JsonTree request)
    {
        var good = BookOf(player).GetSubJsonTree($"list.{request.Count("grid")}") ?? throw new Refusal(StoreBook.SoldOut);
        // He has some things in several sizes.
        request.CheckShown($"{good["item"]}");
        if (good.GetInt("bought") != 0)
            throw new Refusal(StoreBook.SoldOut);
        good["bought"] = 1;
        player.Pay(JsonTree.Create(good.GetString("currency"), good["price"]));
        return JsonTree.Create("syncItem", player.Receive(good.GetSubJsonTree("item")));
    }

    JsonTree BookOf(Player player)
    {
        var today = Server.Clock.DayOf(Now);
        // Rounds up to the next multiple of the stay: 9.5 hours into the day, 9.5 / 8 gives 1, and
        // (1 + 1) * 8 makes hour 16 the end. At exactly hour 8 it is 16 as well, so the goods
        // change on the boundary.
        return StoreBook.Open(player, "mystery", today + ((Now - today) / Stay + 1) * Stay, book => Stock(player, book));
    }

    JsonTree Day(Player player) => StoreBook.Open(player, "mystery_day", Server.Clock.NextMidnight);

    void Stock(Player player, JsonTree book)
    {
        var (table, list) = (Group<Exchange>().OfUse(player, "mystery_store"), new JsonTree());
        foreach (var id in StoreBook.Draw(table, Goods, Server.Chance))
        {
            var row = table.GetSubJsonTree(id)!;
            var discount = Server.Chance.Pick(s_discounts);
            // Slots are numbered from 1, and buyMysteryItems looks them up by that number. The
            // cast drops fractions: 95 at 0.5 costs 47.
            list[$"{list.Count + 1}"] = JsonTree.Create("item", JsonTree.Create(row.GetString("item"), row["num"]),
                "currency", row["currency"], "price", (int)(row.GetInt("price") * discount), "discount", discount, "bought", 0);
        }
        book["list"] = list;
    }
}
