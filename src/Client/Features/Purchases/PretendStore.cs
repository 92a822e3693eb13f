using System.Globalization;

namespace Crownmere;

/// <summary>What a store tells an adapter of ours.</summary>
public interface IStoreListener
{
    void billingSupportedEvent();

    void billingNotSupportedEvent(string error);

    /// <param name="state">0 for connected.</param>
    void SetServiceConnectedState(int state);

    void queryCountryCodeResultEvent(string code);

    void queryInventorySucceededEvent(List<StoreProduct> products);

    /// <summary>What the player has paid and nobody has consumed.</summary>
    void queryInventoryPurchaseSucceededEvent(List<StorePurchase> purchases);

    void purchaseSucceededEvent(StorePurchase purchase);

    void purchaseFailedEvent(string error, int response);

    void consumePurchaseSucceededEvent(StorePurchase purchase);

    void consumePurchaseFailedEvent(string error);
}

/// <summary>A product as a store sells it.</summary>
/// <param name="Price">Such as "€4.99".</param>
/// <param name="Micros">The same in millionths of the currency.</param>
public sealed record StoreProduct(string Id, string Price, long Micros, string Currency);

/// <summary>A purchase as a store keeps it.</summary>
/// <param name="Data">The store's receipt, a JSON text with its "orderId".</param>
/// <param name="Account">What the buyer's game said of him and his order.</param>
public sealed record StorePurchase(string Product, string Data, string Signature, string Account)
{
    public JsonTree? Receipt => JsonTree.Parse(Data);
}

/// <summary>
/// A store for real money in which no money moves: it has products with prices, a checkout, and remembers on this device what was
/// paid until that is consumed. Only a stand-in server offers it.
/// </summary>
public static class PretendStore
{
    /// <summary>What a purchase says when the player gives up, and when his payment fails.</summary>
    public const int Cancelled = 1, NotPaid = 6;

    const string Owned = "pretend_store.owned";

    static IStoreListener? s_listener;

    public static bool IsOpen => ResourceManager.serverConfig.GetBool("pretend_store");

    static string Currency => ResourceManager.serverConfig.GetString("store_currency", "USD")!;

    static JsonTree Purchases => JsonTree.Parse(PlayerPrefs.GetString(Owned)) ?? new();

    /// <summary>Opens the store for an adapter and tells it what there is.</summary>
    public static void Open(IStoreListener listener)
    {
        s_listener = listener;
        listener.SetServiceConnectedState(0);
        if (!IsOpen)
        {
            listener.billingNotSupportedEvent("no store here");
            return;
        }
        listener.queryCountryCodeResultEvent(ResourceManager.serverConfig.GetString("store_country"));
        listener.billingSupportedEvent();
        listener.queryInventoryPurchaseSucceededEvent([.. Purchases.Values.OfType<JsonTree>().Select(Read)]);
    }

    public static void Close() => s_listener = null;

    /// <summary>Tells the prices of products, which are those of the packs.</summary>
    public static void AskForProducts(ICollection<string> ids) => s_listener?.queryInventorySucceededEvent(
        [.. ConfigManager.GetTable("payment_pc_h5").Values.OfType<JsonTree>()
            .Where(pack => ids.Contains(pack.GetString("Android_id"))).DistinctBy(static pack => pack.GetString("Android_id"))
            .Select(Offer)]);

    /// <summary>
    /// Lets the player pay, or not. The pack, or what an event adds to it, may have gone while he thought about it, so the server is asked
    /// before.
    /// </summary>
    public static void Buy(string product, string account)
    {
        var pack = account.Split('#')[0];
        var shown = PackOffer.ExtrasOf(ConfigManager.GetRow("payment_pc_h5", pack));
        UICheckout.Show(product, isPaid =>
        {
            if (isPaid is true)
                Ask("ShopAction.checkPack", JsonTree.Create("type", pack, "shown", shown), _ => TakeMoney(product, account),
                    static () => s_listener?.purchaseFailedEvent("not on sale", NotPaid));
            else
                s_listener?.purchaseFailedEvent(isPaid is null ? "cancelled" : "not paid", isPaid is null ? Cancelled : NotPaid);
        });
    }

    static void TakeMoney(string product, string account)
    {
        var order = $"P-{Guid.NewGuid():N}";
        var purchases = Purchases;
        purchases[order] = JsonTree.Create("product", product, "account", account,
            "data", JsonTree.Create("orderId", order, "productId", product, "purchaseState", 0).ToString());
        Save(purchases);
        s_listener?.purchaseSucceededEvent(Read(purchases.GetSubJsonTree(order)!));
    }

    /// <summary>Ends a purchase: the store forgets it, and the player may buy the product again.</summary>
    public static void Consume(StorePurchase purchase)
    {
        var purchases = Purchases;
        if (purchases.Remove(purchase.Receipt?.GetString("orderId") ?? ""))
        {
            Save(purchases);
            s_listener?.consumePurchaseSucceededEvent(purchase);
        }
        else
            s_listener?.consumePurchaseFailedEvent("unknown purchase");
    }

    static StoreProduct Offer(JsonTree pack)
    {
        var price = pack.GetFloat("price");
        var sign = Currency switch { "USD" => "$", "EUR" => "€", "GBP" => "£", var code => code + " " };
        return new(pack.GetString("Android_id"), sign + price.ToString("0.00", CultureInfo.InvariantCulture),
            (long)Math.Round(price * 1e6), Currency);
    }

    static StorePurchase Read(JsonTree purchase) =>
        new(purchase.GetString("product"), purchase.GetString("data"), "pretend", purchase.GetString("account"));

    static void Save(JsonTree purchases)
    {
        PlayerPrefs.SetString(Owned, purchases.ToString());
        PlayerPrefs.Save();
    }
}
