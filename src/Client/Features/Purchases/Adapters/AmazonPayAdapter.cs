/*
 * Supplies StoreAdapter with the Amazon names and the form of its proof of purchase.
 */
namespace Crownmere;

/// <summary>Sells packs through Amazon's store.</summary>
public sealed class AmazonPayAdapter : StoreAdapter
{
    protected override string ProductColumn => "amazon_id";

    protected override UndeliveredPurchases Undelivered { get; } = new("amazonPurchaseJson");

    protected override (string Action, string Field) Office => ("MobileAction.AmazonExcPurchase", "info");

    /// <summary>
    /// Rebuilds a small receipt from the order's id and the product; the status is a fixed text.
    /// </summary>
    protected override JsonTree Describe(StorePurchase purchase) => JsonTree.Create("status", "SUCCESSFUL",
        "receipt", JsonTree.Create("receiptId", purchase.Receipt?.GetString("orderId"), "sku", purchase.Product));
}
