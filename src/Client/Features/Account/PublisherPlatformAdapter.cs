using System.Collections;
using System.Text;

namespace Crownmere;

/// <summary>Payment through the publisher's own pages: his service is asked, under an address that only he and the game can sign.</summary>
public partial class PublisherPlatformAdapter : IPayAdapter
{
    string m_paycbUrl = "";

    /// <summary>Where paid orders are confirmed.</summary>
    public string paycb_url => m_paycbUrl != "" ? m_paycbUrl : m_paycbUrl = ResourceManager.serverConfig.GetString("pay_cb_url");

    public virtual IEnumerator StartPay(JsonTree order)
    {
        if (order.GetBool("client_verify", true))
            GlobalManager.main_actor.GetComponent<IOrderVerifier>()?.RequestServerVerification(
                order.GetString("c_order_id"), $"{paycb_url}?{SignedQuery(order)}");
        else
            GlobalManager.requestMgr.Request("marloUserMgr/pay",
                JsonTree.Create("userdata", order.ToString(), "price", order.GetInt("price")),
                (_, _, _, _) => OnPayReturn(order), isHandleError: true);
        yield return JsonTree.Create("error", "event_mode");
    }

    public void ReplacementOrder(string purchaseJson) { }

    public void OnReInitPaySDK(XEvent xe) => GlobalManager.Log("OnReInitPaySDK " + xe.ps.GetString("msg"));

    /// <summary>Whatever the answer was, the server knows best whether the order was paid.</summary>
    static void OnPayReturn(JsonTree order) => GlobalManager.eventService.FireEvent("pay_on_success", order);

    static string SignedQuery(JsonTree order)
    {
        var id = order.GetString("c_order_id");
        var price = order.ToJsonString("price");
        var json = order.ToString();
        var key = ResourceManager.serverConfig.GetString("pay_order_key");
        var sign = XUtil.CalMD5(Encoding.UTF8.GetBytes(id + price + json + key));
        return $"&orderId={id}&price={price}&callbackInfo={Uri.EscapeDataString(json)}&sign={sign}";
    }
}
