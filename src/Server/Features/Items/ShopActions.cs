/*
 * Sells an item for diamonds: only counts from 1 through int.MaxValue pass, then the unit price
 * times the count is charged, and the reply carries the change and the player's money.
 */
namespace Crownmere.Server;

/// <summary>Items for diamonds.</summary>
[Answers("ShopAction")]
public sealed class ShopActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? buy(Player player, JsonTree request)
    {
        var (item, count) = (request.Id("item_id"), request.Count("item_num"));
        if (count is < 1 or > int.MaxValue)
            throw new Refusal(Refusal.BadRequest);
        player.PayDiamonds(Prices.Item(item) * count);
        return JsonTree.Create("syncItem", new List<JsonTree> { player.Change(item, count) }, "money", player.Money);
    }
}
