/*
 * Sells members the offers of the "union_store" table: the request is matched to a row, the price
 * is taken, and then the items are handed over.
 */
namespace Crownmere.Server;

/// <summary>The store in which members spend the coins that they earn with their help.</summary>
[Answers("GroupAction")]
public sealed class StoreActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? buyItem(Player player, JsonTree request)
    {
        var id = request.Id("itemid");
        var count = request.Number("buy_num", 1, Rules.GetInt("union_store_most"));
        var alliance = Alliances.TakeOf(player);
        // The first row with this item sets price and lot size; an unknown item is refused before
        // anything is paid.
        var offer = Server.Tables["union_store"].Values.OfType<JsonTree>().FirstOrDefault(row => row.GetString("item") == id)
            ?? throw new Refusal(Refusal.BadRequest);
        // Price and goods both count in lots: with need_score 20 and num 5, a buy_num of 3 costs
        // 60 and brings 15 items.
        AllianceCoins.Spend(player, offer.GetInt64("need_score") * count);
        // The purchase takes nothing from the alliance's points; GoodsOf books what its land has
        // yielded before they are read.
        return JsonTree.Create("syncItem", player.Receive(JsonTree.Create(id, offer.GetInt64("num") * count)),
            "group_gold", player.State.GetInt64("group.group_gold"),
            "score", Group<StockActions>().GoodsOf(alliance).GetInt64(StockActions.Points));
    }
}
