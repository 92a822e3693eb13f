/*
 * Sells goods for the two currencies ACOIN and BC while an ANCIENT season is on. Both buying
 * requests go through the private Buy, which checks the season and the row and passes the rest to
 * Exchange. Coin purchases are counted in the player's State, where Settle resets them for each
 * new season, and honour purchases in a StoreBook opened for the season.
 */
namespace Crownmere.Server;

/// <summary>What the ancient realm's coins and its honour buy, as long as a season lasts.</summary>
[Answers("AncientAction")]
public sealed class AncientStores(GameServer server) : ActionGroup(server)
{
    const string Coin = "ACOIN", Honour = "BC", View = "ancientView", Bought = "ancient_store", Number = "activity_num";

    const string Goods = "ancient_store", HonourGoods = "ancient_honor_store";

    const int VeteranCoins = 2500;

    Round? Season => Calendar.RoundOf("ANCIENT");

    public override void MakeVeteran(Player player)
    {
        player.Change(Coin, VeteranCoins);
        player.Change(Honour, VeteranCoins);
    }

    /// <summary>Each season all is for sale again.</summary>
    public override void Settle(Player player)
    {
        if (!player.HasAccount || Season is not { } season)
            return;
        player.Default(View, new JsonTree());
        var view = player.State.GetSubJsonTree(View)!;
        // The number is kept one higher than season.Number, so a missing one, read as 0, differs
        // even from season 0.
        if (view.GetInt(Number) == season.Number + 1)
            return;
        var bought = new JsonTree();
        foreach (var id in view.GetSubJsonTree(Bought)?.GetKeys() ?? [])
            bought[id] = 0;
        (view[Number], view[Bought]) = (season.Number + 1, bought);
    }

    /// <summary>
    /// Needs the tree that Settle puts into State, so Settle must have run for this player in a
    /// season before.
    /// </summary>
    public JsonTree? storeBuy(Player player, JsonTree request) =>
        JsonTree.Create("syncItem", Buy(player, request, Coin, Goods, player.State.GetSubJsonTree($"{View}.{Bought}")!));

    public JsonTree? honorStoreView(Player player, JsonTree request) => JsonTree.Create("config", Server.Tables[HonourGoods].Clone(),
        "honor_store", BookOf(player).Clone(),
        "honor_pack_num", PackActions.Left(player, PackIds.Honour, Server.Tables["payment_pc_h5"]));

    public JsonTree? honorStoreBuy(Player player, JsonTree request)
    {
        var changes = Buy(player, request, Honour, HonourGoods, BookOf(player));
        return JsonTree.Create("honor_store", BookOf(player).Clone(), "syncItem", changes);
    }

    List<JsonTree> Buy(Player player, JsonTree request, string coin, string table, JsonTree bought)
    {
        var (id, count) = (request.Id("id"), request.Count("num"));
        var row = Server.Tables.Row(table, id);
        // The calendar may already name the next season, so the start is checked as well as the
        // end.
        if (Season is not { } season || Now < season.Start || Now > season.End)
            throw new Refusal("world_boss_1002");
        // With anc_num 3 a row is refused while season.Number is 0 or 1, and sold from 2 on.
        if (season.Number + 1 < row.GetInt("anc_num"))
            throw new Refusal("ancient_store_item_tip");
        return Group<Exchange>().Buy(player, coin, row, bought, id, count);
    }

    /// <summary>What a lord has bought for honour in this season.</summary>
    JsonTree BookOf(Player player) => StoreBook.Open(player, "honour", Season?.Gone ?? 0).GetSubJsonTree("bought")!;
}
