/*
 * Offers soul stones from a book that lasts until midnight and holds the day's cards along with
 * how often each was bought. Opening a new book draws its cards through DrawCards. The view and
 * the purchase both take prices from PriceOf, which reads the count in the book, so what is shown
 * and what is charged agree as long as no purchase comes between.
 */
namespace Crownmere.Server;

/// <summary>Soul stones of a few heroes each day. Every purchase of a card makes its next one dearer.</summary>
[Answers("ShopAction")]
public sealed class SoulStoneActions(GameServer server) : ActionGroup(server)
{
    const int Cards = 3, Purchases = 5;

    public JsonTree? soulStoneView(Player player, JsonTree request)
    {
        var (book, view) = (BookOf(player), new JsonTree());
        foreach (var (i, id) in book.GetStringList("goods").Index())
        {
            view.SetString($"list.{i + 1}", id);
            view.SetInt($"price_arr.{i + 1}", PriceOf(book, id));
            view.SetInt($"can_buy_arr.{i + 1}", Purchases - book.Bought(id));
        }
        view["next_ref_time"] = book["end"];
        return view;
    }

    public JsonTree? buySoulStone(Player player, JsonTree request)
    {
        var book = BookOf(player);
        // Requests number the cards from 1, as the view does, while the list starts at 0.
        var id = book.GetStringList("goods")[request.Number("type", 1, Cards) - 1];
        request.CheckShown(id);
        // Must be read before Buy, which raises the count and with it the price.
        var price = PriceOf(book, id);
        book.Buy(id, 1, Purchases);
        player.PayDiamonds(price);
        var stone = Server.Tables.Row("f_stonestore_item", id).GetString("item");
        player.Change(stone, Soulstones.AtOnce);
        return JsonTree.Create("item_list", JsonTree.Create(stone, Soulstones.AtOnce), "can_buy_num", Purchases - book.Bought(id),
            "next_diamond", PriceOf(book, id));
    }

    /// <summary>
    /// Grows by the base price each time: a card of 100 costs 100, 200, 300, 400 and then 500 for
    /// the fifth and last purchase. A new book brings it back to 100.
    /// </summary>
    int PriceOf(JsonTree book, string id) => Server.Tables.Row("f_stonestore_item", id).GetInt("price") * (1 + book.Bought(id));

    JsonTree BookOf(Player player) =>
        StoreBook.Open(player, "soul_stones", Server.Clock.NextMidnight, book => book.SetStringList("goods", DrawCards(player)));

    /// <summary>Heroes who can't use any more stones come only when there are too few others.</summary>
    List<string> DrawCards(Player player)
    {
        // Collects the stones of those owned heroes who are full, taking into account the stones
        // that the player still holds.
        var full = HeroActions.Owned(player)
            .Select(hero => (Hero: hero, Stone: Server.Tables["hero"].GetString(hero.GetString("id") + ".soulstone")))
            .Where(own => Soulstones.IsFull(Server.Tables, own.Hero, player.Count(own.Stone))).Select(static own => own.Stone).ToHashSet();
        var cards = Server.Tables["f_stonestore_item"];
        // False sorts before true, so cards of usable stones lead, and chance orders each of the
        // two groups.
        return [.. cards.GetKeys().OrderBy(id => full.Contains(cards.GetString(id + ".item"))).ThenBy(_ => Server.Chance.Next())
            .Take(Cards)];
    }
}
