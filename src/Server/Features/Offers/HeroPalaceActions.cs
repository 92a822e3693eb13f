/*
 * Sells coins for diamonds, and heroes' goods for their price, while a round of the event runs.
 * The player's book keeps how many coins, packs and wares he has bought, and the limits are
 * checked against it. A request to heroPalaceBuy goes to BuyCoins or Trade, while packs are
 * admitted by WhyNot and added to the book by Count.
 */
namespace Crownmere.Server;

/// <summary>The palace of heroes: a store for its own coin, of which the first is free each round.</summary>
[Answers("ActivityAction")]
public sealed class HeroPalaceActions(GameServer server) : ShownEvent(server, "HERO_PALACE", "hero_palace"), ISellPacks
{
    const string Family = "hero_card", Coins = "buy_coin", Packs = "pay";

    /// <summary>The rows of goods that take turns. The row 2 is always there.</summary>
    static readonly int[] s_palaces = [1, 3];

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed == Deed.Purchase && Server.Tables["payment_pc_h5"].GetString(what + ".type") == Family)
            BookOf(player)?.AddInt($"{Packs}.{what}", 1);
    }

    /// <summary>Trades coins for heroes' things, or diamonds for coins when no palace is named.</summary>
    public JsonTree? heroPalaceBuy(Player player, JsonTree request)
    {
        var book = TakeBook(player, isPlay: true);
        var palace = request.OptionalId("type");
        var count = request.Count("num");
        var gains = palace == "" ? BuyCoins(player, book, count) : Trade(player, book, palace, request.Id("index"), count);
        // The view is built after the trade, so the reply shows the new counts.
        return JsonTree.Create("hero_palace", View(player), "syncItem", gains);
    }

    /// <summary>
    /// Null means no objection, which packs of other families get too. With "most" at 2, a pack
    /// bought once passes and one bought twice is sold out.
    /// </summary>
    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) => row.GetString("type") != Family ? null
        : BookOf(player) is not { } book ? "pack_not_on_sale"
        : book.GetInt($"{Packs}.{pack}") < row.GetInt("most") ? null : "pack_sold_out";

    /// <summary>The coins buy as much in the next palace.</summary>
    bool ISellPacks.IsVoid(Player player, string pack, JsonTree row) => false;

    internal override JsonTree View(Player player)
    {
        var (book, round) = (TakeBook(player), RoundOf(player)!);
        return JsonTree.Create("st", round.Start, "et", round.End, "shop_id", ShopOf(player), Coins, book.GetInt(Coins),
            Packs, book.GetSubJsonTree(Packs)?.Clone() ?? new(),
            "buy_list1", book.GetSubJsonTree("buy_list1")?.Clone() ?? new(),
            "buy_list2", book.GetSubJsonTree("buy_list2")?.Clone() ?? new());
    }

    /// <summary>The palaces take turns.</summary>
    int ShopOf(Player player) => s_palaces[RoundOf(player)!.Number % s_palaces.Length];

    List<JsonTree> BuyCoins(Player player, JsonTree book, long count)
    {
        var (bought, free) = (book.GetInt(Coins), Rules.GetInt("hero_palace_buy_free"));
        // Compared as a difference, so that a huge count can't overflow a sum.
        if (count > Rules.GetInt("hero_palace_buy_limit") - bought)
            throw new Refusal(Refusal.BadRequest);
        var coin = Server.Tables["hero_palace"].GetSubJsonTree($"{ShopOf(player)}.1.need")!.GetKeys()[0];
        // Coins are paid for only beyond the free ones and those already bought. With 1 free, a
        // first purchase of 3 costs 2 coins' price, and 3 more cost the price of 3. A count within
        // the free ones would come out negative, hence the outer zero.
        player.PayDiamonds(Math.Max(0, bought + count - Math.Max(free, bought)) * Prices.Item(coin));
        book.AddInt64(Coins, count);
        return [player.Change(coin, count)];
    }

    List<JsonTree> Trade(Player player, JsonTree book, string palace, string item, long count)
    {
        if (palace is not ("1" or "2"))
            throw new Refusal(Refusal.BadRequest);
        // Palace 1 means the shop whose turn it is: row 1 in even rounds, row 3 in odd ones.
        var goods = Server.Tables.Row("hero_palace", palace == "1" ? $"{ShopOf(player)}" : "2").GetSubJsonTree(item)
            ?? throw new Refusal(Refusal.BadRequest);
        // Named after the client's palace, so rows 1 and 3 both use buy_list1. A new list joins
        // the book before the trade, so that what is noted in it stays.
        var bought = book.GetSubJsonTree("buy_list" + palace);
        if (bought is null)
            book["buy_list" + palace] = bought = new();
        var things = JsonTree.Create(goods.GetString("item"), goods.GetInt("num"));
        return Group<Exchange>().Trade(player, goods.GetSubJsonTree("need")!, things, bought, item, count, goods.GetInt("limit"));
    }
}

/// <summary>Shows the palace of heroes.</summary>
[Answers("FeedAction")]
public sealed class HeroPalaceWindow(GameServer server) : ActionGroup(server)
{
    public JsonTree? getHeroPalaceView(Player player, JsonTree request) => Group<HeroPalaceActions>().View(player);
}
