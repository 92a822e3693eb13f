/*
 * Sells packs for in-game currencies at once, or opens a browser checkout for them. The two buy
 * methods check the pack through PackOf, then Pay charges the player and has PackActions credit
 * it. The order methods charge and credit nothing here: they begin an order and return its page.
 */
namespace Crownmere.Server;

/// <summary>Packs that are paid with red diamonds, with vouchers or in the browser.</summary>
[Answers("ShopAction")]
public sealed class OtherMoneyActions(GameServer server) : ActionGroup(server)
{
    const string Vouchers = "CCP";

    public void buyPackByDR(Player player, JsonTree request)
    {
        var (pack, row) = PackOf(player, request);
        // Only a row with exactly 1 here can be bought this way; a 0 is refused like a 2.
        if (row.GetInt("D_R_limit") != 1)
            throw new Refusal(Refusal.BadRequest);
        WebOrders.NoteChannel(player, "buyPackByDR");
        Pay(player, pack, ItemIds.RedDiamonds, row.GetInt64("price_D_R"));
    }

    public void buyPackByCCP(Player player, JsonTree request)
    {
        var (pack, row) = PackOf(player, request);
        // A price of zero or less is refused, or the pack would go out for nothing.
        Pay(player, pack, Vouchers, row.GetInt64("price_CCP") is > 0 and var price ? price : throw new Refusal(Refusal.BadRequest));
    }

    public JsonTree? xsollaCreateOrder(Player player, JsonTree request) => OpenPage(player, request, "XSOLLA");

    public JsonTree? pwCreateOrder(Player player, JsonTree request) => OpenPage(player, request, "TERMINAL3");

    void Pay(Player player, string pack, string money, long price)
    {
        // Charging comes first, so a payment that throws leaves nothing credited.
        player.Pay(JsonTree.Create(money, price));
        Group<PackActions>().Credit(player, pack);
    }

    JsonTree OpenPage(Player player, JsonTree request, string channel) =>
        JsonTree.Create("page", $"{Server.Url}{WebOrders.Page}?order={Group<WebOrders>().Begin(player, request.Id("type"), channel)}");

    (string Id, JsonTree Row) PackOf(Player player, JsonTree request)
    {
        var id = request.Id("p_id");
        var row = Server.Tables.Row("payment_pc_h5", id);
        // The first reason against the sale becomes the refusal, before any money moves.
        return Group<PackActions>().WhyNot(player, id, row) is { } reason ? throw new Refusal(reason) : (id, row);
    }
}
