using System.Collections;

namespace Crownmere;

public enum PAY_ADAPTER_STATE { NOT_INITED, INITING, READY, PURCHASING, PURCHASE_OVER, INIT_ERROR }

/// <summary>A way to pay.</summary>
public interface IPayAdapter
{
    /// <summary>Buys an order. Ends with a tree that has an "error", as log-ins do; the later event is "pay_on_success".</summary>
    IEnumerator StartPay(JsonTree req);

    /// <summary>Hands the server again what the shop holds as paid and not delivered.</summary>
    void ReplacementOrder(string purchaseJson);

    /// <summary>The player came into the world once more.</summary>
    void OnReInitPaySDK(XEvent xe);
}
