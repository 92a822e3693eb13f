namespace Crownmere.Server;

/// <summary>What the shop for real money has for a player. Some packs take turns: each is sold for a day.</summary>
[Answers("ShopAction")]
public sealed class ShopWindowActions(GameServer server) : ActionGroup(server), ISellPacks
{
    const string Heroes = "2";

    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) =>
        row.GetInt("turns") is > 0 and var turns && Server.Clock.NumberOfDay(Server.Clock.NextMidnight) % turns != row.GetInt("turn")
            ? "pack_not_on_sale"
            : null;

    /// <summary>Who looks for goods and has none in his bag is offered the first of these packs that he can still buy today.</summary>
    public override void Greet(Player player, JsonTree info) => info["res_pay_id"] = NextOf(player, "daily_res");

    public JsonTree? buyDiamondView(Player player, JsonTree request)
    {
        var diamonds = new JsonTree();
        foreach (var (id, _) in OnSale(player).Where(static pack => pack.Row.GetString("type") == "cash"))
            diamonds[id] = new JsonTree();
        var packs = Offers(player, static row => row.GetInt("belong") > 0);
        packs.AddRange(Group<OfferActions>().NextRevenge(player));
        return JsonTree.Create("activity", packs, "normal", diamonds);
    }

    /// <summary>The packs that make heroes stronger.</summary>
    public JsonTree? heroDiamondView(Player player, JsonTree request) =>
        JsonTree.Create("activity", Offers(player, static row => row.GetString("belong") == Heroes));

    /// <summary>The pack of a family that the player can have now.</summary>
    public JsonTree? getPaymentDailyByType(Player player, JsonTree request) =>
        JsonTree.Create("pay_id", NextOf(player, request.Id("type")));

    /// <summary>The pack of a family that the player can have now.</summary>
    internal string NextOf(Player player, string family) =>
        OnSale(player).FirstOrDefault(pack => pack.Row.GetString("type") == family).Id ?? "";

    List<JsonTree> Offers(Player player, Predicate<JsonTree> fits) => [.. OnSale(player).Where(pack => fits(pack.Row))
        .Select(pack => JsonTree.Create("id", pack.Id, "last_time", pack.Row.GetInt("turns") > 0 ? Server.Clock.NextMidnight - Now : 0))];

    IEnumerable<(string Id, JsonTree Row)> OnSale(Player player) =>
        Server.Tables["payment_pc_h5"].Rows
            .Where(pack => Group<PackActions>().WhyNot(player, pack.Id, pack.Row) is null);
}
