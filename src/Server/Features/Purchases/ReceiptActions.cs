namespace Crownmere.Server;

/// <summary>Takes the receipts of outside stores and hands over what was paid, once for each.</summary>
[Answers("MobileAction")]
public sealed class ReceiptActions(GameServer server) : ActionGroup(server)
{
    const string PaidBefore = "order is finish", Unknown = "msg_code_804"; // sic
    const string Receipts = "receipts";
    const int LongestReceipt = 4000;

    public JsonTree? androidExcPurchase(Player player, JsonTree request)
    {
        var receipt = Read(request, "purchaseJson");
        return TakePurchase(player, receipt, receipt.Tree("data"));
    }

    public JsonTree? HuaWeiExcPurchase(Player player, JsonTree request)
    {
        var receipt = Read(request, "info");
        return TakePurchase(player, receipt, receipt.Tree("ConsumePurchaseData"));
    }

    public JsonTree? AmazonExcPurchase(Player player, JsonTree request)
    {
        var receipt = Read(request, "info");
        var purchase = receipt.Tree("receipt");
        return Deliver(player, receipt, purchase.Id("receiptId"), purchase.GetString("sku"), receipt.GetString("status") == "SUCCESSFUL");
    }

    internal static bool IsDone(Player buyer, string order) => buyer.Notes.GetSubJsonTree(Receipts)?.ContainsKey(order) == true;

    internal static void NoteDone(Player buyer, string order, string pack) => buyer.Notes.SetString($"{Receipts}.{order}", pack);

    static JsonTree Read(JsonTree request, string field) =>
        JsonTree.Parse(Uri.UnescapeDataString(request.Text(field, LongestReceipt))) ?? throw new Refusal(Refusal.BadRequest);

    JsonTree TakePurchase(Player player, JsonTree receipt, JsonTree purchase) =>
        Deliver(player, receipt, purchase.Id("orderId"), purchase.GetString("productId"), purchase.GetString("purchaseState") == "0");

    /// <summary>A receipt may come from another player of the device: it names the one who paid.</summary>
    JsonTree Deliver(Player player, JsonTree receipt, string order, string product, bool isPaid)
    {
        var wanted = receipt.GetString("itemId").Split('#');
        var pack = wanted[0];
        var buyer = wanted.Length < 2 || wanted[1] == player.Key ? player
            : Server.Players.ByKey(wanted[1]) is { } other ? Server.Players.Take(other) : throw new Refusal(Unknown);
        if (IsDone(buyer, order))
            throw new Refusal(PaidBefore);
        if (Server.Tables["payment_pc_h5"].GetSubJsonTree(pack) is not { } row || row.GetString("Android_id") != product
            || !isPaid || !PackActions.TakeBegun(buyer, pack))
            throw new Refusal(Unknown);
        NoteDone(buyer, order, pack);
        WebOrders.NoteChannel(buyer, "GooglePlay");
        Group<PackActions>().Deliver(buyer, pack);
        return JsonTree.Create("paytimes", PackActions.PaymentsOf(buyer));
    }
}
