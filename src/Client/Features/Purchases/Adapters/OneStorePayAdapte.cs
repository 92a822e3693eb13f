/*
 * Shows a checkout for the order and reports its outcome to the payment server. Open returns Later
 * once the window is up; the answer arrives in the callback, where AddressFor builds a signed
 * address that goes to the IOrderVerifier with the order's id.
 */
using System.Text;

namespace Crownmere;

/// <summary>Sells packs through the ONE store. What the store answers goes to the game's payment server, which decides.</summary>
public sealed class OneStorePayAdapte : WebPayAdapter // sic
{
    protected override string Open(JsonTree order)
    {
        if (!PretendStore.IsOpen || ResourceManager.serverConfig.GetString("pay_cb_url") == "")
            return Closed;
        UICheckout.Show(order.GetString("Android_id"), isPaid =>
        {
            // The answer has three values: true and false are both reported, while null sends
            // nothing.
            if (isPaid is not null)
                GlobalManager.main_actor.GetComponent<IOrderVerifier>()?.RequestServerVerification(order.GetString("c_order_id"),
                    AddressFor(order, isPaid.Value ? "paid" : "failed"));
        });
        return Later;
    }

    /// <param name="payment">What the store has answered.</param>
    static string AddressFor(JsonTree order, string payment)
    {
        var (settings, pack) = (ResourceManager.serverConfig, order.GetString("recharge_id"));
        var id = $"{Lord.uid}_{LocalUIDGenerator.NextUID()}";
        // Taken once as text, so that the signature and the address carry the same characters.
        var price = order.ToJsonString("price");
        var diamond = order.GetInt("diamond");
        // The order of these fields is part of the signature, so a change here must match the
        // server's own calculation.
        var sign = XUtil.CalMD5(Encoding.UTF8.GetBytes(
            $"&actor_id={Lord.id}&actor_uid={Lord.uid}&order_id={id}&price={price}&diamond={diamond}"
            + $"&secret_key={settings.GetString("secret_key")}"));
        var buyer = JsonTree.Create("actor_uid", Lord.uid, "recharge_id", pack, "actor_name", Lord.name, "price", order.GetFloat("price"),
            "diamond", diamond, "userID", GlobalManager.userInfo.GetString("userID"));
        return $"{settings.GetString("pay_cb_url")}?&payment={Pack(payment)}&query=&order_id={id}&recharge_id={pack}&price={price}"
            + $"&diamond={diamond}&actor_id={Lord.id}&actor_uid={Lord.uid}&sign={sign}&user_data={Pack(buyer.ToString())}";
    }

    /// <summary>
    /// Base64 can contain "+", "/" and "=", which mean something else in a query, so the URL
    /// encoding has to come second.
    /// </summary>
    static string Pack(string text) => XUtil.UrlEncode(XUtil.Base64Encode(text));
}
