/*
 * Sells items for diamonds, either one kind or, when the request has an "item" tree, several kinds
 * through BuyAll. Both ways check the request first, then charge the whole price, report the
 * purchase and hand the items over.
 */
namespace Crownmere.Server;

/// <summary>Items for diamonds.</summary>
[Answers("ShopAction")]
public sealed class ShopActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? buy(Player player, JsonTree request)
    {
        if (request.ContainsKey("item"))
            return BuyAll(player, request.Tree("item"));
        var (item, count) = (request.Id("item_id"), request.Count("item_num"));
        // A count of zero or less would make the price below zero or negative, so it is refused
        // before anything is multiplied.
        if (count is < 1 or > int.MaxValue)
            throw new Refusal(Refusal.BadRequest);
        player.PayDiamonds(Prices.Item(item) * count);
        Report(player, Deed.Shopping, item, count);
        return JsonTree.Create("syncItem", new List<JsonTree> { player.Change(item, count) });
    }

    /// <summary>Several kinds at once, each as far as one purchase may go.</summary>
    JsonTree BuyAll(Player player, JsonTree wanted)
    {
        var sold = Server.Tables["item_sell"];
        var chosen = wanted.GetKeys().FindAll(id => wanted.Number(id) > 0);
        // One unknown item or one count above its own limit refuses the whole request. Kinds with
        // a count of zero were left out before, and if none remain that is refused too.
        if (chosen.Count == 0 || chosen.Exists(id => !sold.ContainsKey(id) || wanted.Number(id) > sold.GetInt(id + ".D_num_limit")))
            throw new Refusal(Refusal.BadRequest);
        player.PayDiamonds(chosen.Sum(id => Prices.Item(id) * wanted.Number(id)));
        chosen.ForEach(id => Report(player, Deed.Shopping, id, wanted.Number(id)));
        return JsonTree.Create("syncItem", chosen.ConvertAll(id => player.Change(id, wanted.Number(id))));
    }
}
