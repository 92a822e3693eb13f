/*
 * Sells boxes from the pack family "luck" and trades clearance tickets for goods. WhyNot lets a
 * pack of this family through only while OnSale lists it. Once it is paid, Count marks it as sold
 * in the player's book and mails one drawn prize, and that mark makes OnSale move on to the next
 * pack of the same box. Trades are tallied in the same book, apart from the sold packs.
 */
namespace Crownmere.Server;

/// <summary>
/// The great clearance: three boxes for money, each with a surprise in it, and a counter that takes the tickets from them.
/// </summary>
[Answers("TaskAction")]
public sealed class BlastSaleActions(GameServer server) : TimedEvent(server, "LUCKY"), ISellPacks
{
    const string Family = "luck", Traded = "traded", Sold = "sold", Packs = "payment_pc_h5";
    const int VeteranTickets = 60;

    public override void MakeVeteran(Player player)
    {
        Calendar.Begin("LUCKY");
        player.Change(ItemIds.ClearanceTicket, VeteranTickets);
    }

    public JsonTree? blastSaleView(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        return JsonTree.Create("current_sale_id", OnSale(book), "set", JsonTree.Create("end_time", RoundOf(player)!.End),
            "tick", player.Count(ItemIds.ClearanceTicket), "shop_data", Part(book, Traded));
    }

    public JsonTree? blastSaleExchange(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var id = request.Id("id");
        var count = request.Count("num");
        var row = Server.Tables.Row("ticket_store", id);
        var changes = Group<Exchange>().Trade(player, JsonTree.Create(row.GetString("cost_item"), row["cost_num"]),
            JsonTree.Create(row.GetString("item"), row["num"]), Part(book, Traded), id, count, row.GetInt64("limit"));
        return JsonTree.Create("tick", player.Count(ItemIds.ClearanceTicket), "shop_data", Part(book, Traded), "syncItem", changes);
    }

    /// <summary>
    /// Null lets the purchase go on. Packs of other families pass here unchecked; one of this
    /// family needs a book from PlayOf and must be the pack that its box shows now.
    /// </summary>
    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) =>
        row.GetString("type") != Family || PlayOf(player) is { } book && OnSale(book).Contains(int.Parse(pack)) ? null : "pack_not_on_sale";

    /// <summary>The surprise of a box is drawn when it is paid. The next box of its kind takes its place.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed != Deed.Purchase || Server.Tables[Packs].GetString(what + ".type") != Family)
            return;
        // The mark needs a book, but the draw below doesn't: a paid box brings its prize either
        // way.
        if (BookOf(player) is { } book)
            Part(book, Sold)[what] = 1;
        var goods = Server.Tables["store_goods"].GetSubJsonTree(what)!.Values.OfType<JsonTree>().ToList();
        // Each r2 is the upper end of a row's share, so the rows must stand in ascending order.
        // With 30, 80 and 100, a lot of 31 passes the first row and draws the second.
        var lot = Server.Chance.Next(goods.Max(static row => row.GetInt("r2"))) + 1;
        var drawn = goods.First(row => lot <= row.GetInt("r2"));
        Mail.Send(player, "blast_sale_drawn", JsonTree.Create(drawn.GetString("item"), drawn["num"]));
    }

    /// <summary>The pack in each box; 0 where all are sold.</summary>
    List<int> OnSale(JsonTree book) => [.. Enumerable.Range(1, EventSizes.BlastBoxes).Select(box => Server.Tables[Packs]
        .Where(pack => pack.Value is JsonTree row && row.GetString("type") == Family && row.GetInt("sort") == box
            && Part(book, Sold).GetInt(pack.Key) == 0)
        .Select(static pack => int.Parse(pack.Key)).DefaultIfEmpty().Min())];
}
