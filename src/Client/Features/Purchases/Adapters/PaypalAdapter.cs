/*
 * Opens the configured payment page with the player's and order's ids in its address; Show then
 * has the server asked about the payment.
 */
namespace Crownmere;

/// <summary>Payment on a page of PayPal.</summary>
public sealed class PaypalAdapter : WebPayAdapter
{
    protected override string Open(JsonTree order)
    {
        if (ResourceManager.serverConfig.GetString("paypal_pay_page") is not { Length: > 0 } page)
            return Closed;
        var info = JsonTree.Create("actor_uid", Lord.uid, "c_order_id", order.GetString("c_order_id"),
            "recharge_id", order.GetString("recharge_id"));
        // Base64 can hold "+", "/" and "=", hence the second encoding.
        Show($"{page}?info={XUtil.UrlEncode(XUtil.Base64Encode(info.ToString()))}", order);
        return Later;
    }
}
