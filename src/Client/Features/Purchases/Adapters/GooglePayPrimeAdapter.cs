/*
 * Supplies StoreAdapter with Google's product column, server action and storage name, and
 * describes a purchase by its receipt together with the store's signature.
 */
namespace Crownmere;

/// <summary>Sells packs through Google's store.</summary>
public sealed class GooglePayPrimeAdapter : StoreAdapter
{
    protected override string ProductColumn => "Android_id";

    protected override UndeliveredPurchases Undelivered { get; } = new("purchaseJson");

    protected override (string Action, string Field) Office => ("MobileAction.androidExcPurchase", "purchaseJson");

    protected override JsonTree Describe(StorePurchase purchase) =>
        JsonTree.Create("signature", purchase.Signature, "data", purchase.Receipt);
}
