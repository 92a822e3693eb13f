namespace Crownmere.Server;

/// <summary>Lords who move their cities.</summary>
public sealed class MoveActions(GameServer server) : ActionGroup(server)
{
    const int Far = 60;

    /// <summary>Somewhere in the same kingdom.</summary>
    public void REQ_MOVE_CITY_RAND_POS(Player player, JsonTree message)
    {
        var item = message.Id("itemId");
        if (item != "TRANSFER_RANDOM")
            throw new Refusal(Refusal.BadRequest);
        var spent = Prices.TakeOrBuy(player, item, 1);
        player.Push(ZemMsgNo.ACK_ITEM_DATA_SYNC, JsonTree.Create("resItem", new List<JsonTree> { spent, player.Change("D", 0) }));
        var (k, x, y) = Castles.Place(player);
        Group<Castles>().Move(player, k, Math.Max(0, x + Server.Chance.Next(-Far, Far)), Math.Max(0, y + Server.Chance.Next(-Far, Far)));
    }
}
