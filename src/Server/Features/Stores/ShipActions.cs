/*
 * Keeps a ship's stock in the player's state under "boatView": exchange offers and packs, each
 * with a mark of on sale, kept or sold, and the time when they end. Settle draws a new stock once
 * that time has come, carrying over only the offers marked as kept. Requests for an offer pass
 * through ShipOffer, which checks its mark before they trade it or change the mark. Packs are not
 * sold here: WhyNot says whether one may be bought, and Count marks it as sold once the purchase
 * is reported.
 */
using static Crownmere.ShipOffer;

namespace Crownmere.Server;

/// <summary>
/// The merchant ship in the harbour: a few offers, which change several times a day but for those that the player keeps, and two packs.
/// </summary>
[Answers("BuildingAction")]
public sealed class ShipActions(GameServer server) : ActionGroup(server), ISellPacks
{
    const int ShipOffers = 6, ShipPacks = 2;
    const int ShipStays = 6 * Span.Hour;
    const string PackType = "ship";

    public JsonTree? boatView(Player player, JsonTree request) => player.State.GetSubJsonTree("boatView");

    public JsonTree? boatShop(Player player, JsonTree request)
    {
        var (offers, id) = ShipOffer(player, request);
        var row = Server.Tables["tolvar_boat2"].GetSubJsonTree(id)!;
        player.Pay(row.GetSubJsonTree("consume"));
        // A sold offer stays listed with this mark, so ShipOffer refuses to trade it again or to
        // keep it.
        offers[id] = Sold;
        Report(player, Deed.ShipTrade);
        return JsonTree.Create("syncItem", player.Receive(row.GetSubJsonTree("exchange")));
    }

    public JsonTree? boatLock(Player player, JsonTree request) => MarkOffer(player, request, Kept);

    public JsonTree? boatUnlock(Player player, JsonTree request) => MarkOffer(player, request, OnSale);

    /// <summary>
    /// Null means no objection. Packs of other types get it at once, since only those of the ship
    /// depend on its stock.
    /// </summary>
    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) =>
        row.GetString("type") != PackType || player.State.GetInt("boatView.special." + pack) == OnSale ? null : "pack_not_on_sale";

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed == Deed.Purchase && player.State.GetSubJsonTree("boatView.special") is { } packs && packs.ContainsKey(what))
            packs[what] = Sold;
    }

    public override void Settle(Player player)
    {
        if (player.State.GetInt64("boatView.endTime") > Now)
            return;
        var old = player.State.GetSubJsonTree("boatView.normal") ?? new();
        // Only kept offers survive. Those that are sold or merely on sale go back among the others
        // and may be drawn again.
        var kept = old.Keys.Where(id => old.GetInt(id) == Kept).ToArray();
        // One item that is of no use to this player rules the whole offer out.
        var others = Server.Tables["tolvar_boat2"].Rows.Where(offer => !kept.Contains(offer.Id)
            && offer.Row.GetTree("exchange").GetKeys().TrueForAll(item => DoorRules.IsOfUse(Server.Tables, player.State, item)))
            .Select(static offer => offer.Id).ToArray();
        Server.Chance.Shuffle(others);

        var offers = new JsonTree();
        var packs = new JsonTree();
        var sold = Server.Tables["payment_pc_h5"];
        // Kept offers stand first, so the limit cuts only into the shuffled ones: with 2 kept, 4
        // new ones join them.
        foreach (var id in kept.Concat(others).Take(ShipOffers))
            offers[id] = kept.Contains(id) ? Kept : OnSale;
        var ofShips = sold.Rows.Where(pack => pack.Row.GetString("type") == PackType && DoorRules.IsOfUse(Server.Tables, player.State, pack.Row))
            .Select(static pack => pack.Id).ToArray();
        Server.Chance.Shuffle(ofShips);
        foreach (var id in ofShips.Take(ShipPacks))
            packs[id] = OnSale;
        // The stay runs from this moment, not from the old end, so a player who settles late still
        // gets the full six hours.
        player.State["boatView"] = JsonTree.Create("normal", offers, "special", packs, "endTime", Now + ShipStays);
    }

    static JsonTree? MarkOffer(Player player, JsonTree request, int mark)
    {
        var (offers, id) = ShipOffer(player, request);
        // ShipOffer lets both marks through, so keeping a kept offer again changes nothing.
        offers[id] = mark;
        return null;
    }

    /// <summary>The offers and the one that a request names; refuses one that is gone.</summary>
    static (JsonTree Offers, string Id) ShipOffer(Player player, JsonTree request)
    {
        var (offers, id) = (player.State.GetSubJsonTree("boatView.normal")!, request.Id("id"));
        return offers.GetInt(id) is OnSale or Kept ? (offers, id) : throw new Refusal(Refusal.Gone);
    }
}
