/*
 * Reads the same product column as GooglePayPrimeAdapter, but stores undelivered purchases under
 * its own name and sends the receipt without a signature.
 */
namespace Crownmere;

/// <summary>Sells packs through Huawei's store.</summary>
public sealed class HmsIapAdapter : StoreAdapter
{
    protected override string ProductColumn => "Android_id";

    protected override UndeliveredPurchases Undelivered { get; } = new("hmsPurchaseJson");

    protected override (string Action, string Field) Office => ("MobileAction.HuaWeiExcPurchase", "info");

    protected override JsonTree Describe(StorePurchase purchase) => JsonTree.Create("ConsumePurchaseData", purchase.Receipt);
}
