namespace Crownmere.Server;

/// <summary>Takes the receipts of outside stores and hands over what was paid, once for each.</summary>
[Answers("MobileAction")]
public sealed class ReceiptActions(GameServer server) : ActionGroup(server)
{
    const string Done = "order is finish", Unknown = "msg_code_804"; // sic
    const string Receipts = "receipts";
    const int LongestReceipt = 4000;

    /// <summary>A receipt may come from another player of the device: it names the one who paid.</summary>
    public JsonTree? androidExcPurchase(Player player, JsonTree request)
    {
        var receipt = JsonTree.Parse(Uri.UnescapeDataString(request.Text("purchaseJson", LongestReceipt))) ?? throw new Refusal(Refusal.BadRequest);
        var (purchase, wanted) = (receipt.Tree("data"), receipt.GetString("itemId").Split('#'));
        var (order, pack) = (purchase.Id("orderId"), wanted[0]);
        var buyer = wanted.Length < 2 || wanted[1] == player.Key ? player
            : Server.Players.ByKey(wanted[1]) is { } other ? Server.Players.Take(other) : throw new Refusal(Unknown);
        if (buyer.Notes.GetSubJsonTree(Receipts)?.ContainsKey(order) == true)
            throw new Refusal(Done);
        if (Server.Tables["payment_pc_h5"].GetSubJsonTree(pack) is not { } row || row.GetString("Android_id") != purchase.GetString("productId")
            || purchase.GetString("purchaseState") != "0" || !PackActions.TakeBegun(buyer, pack))
            throw new Refusal(Unknown);
        buyer.Notes.SetString($"{Receipts}.{order}", pack);
        Group<PackActions>().Credit(buyer, pack);
        return JsonTree.Create("paytimes", PackActions.PaymentsOf(buyer));
    }
}
