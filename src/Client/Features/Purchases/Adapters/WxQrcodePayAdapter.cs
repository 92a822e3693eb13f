/*
 * Has the server make an order, shows its "cells" as a code and fires the event that starts the
 * polling.
 */
namespace Crownmere;

/// <summary>Payment with another device, which reads a code from the screen.</summary>
public sealed class WxQrcodePayAdapter : WebPayAdapter
{
    protected override string Open(JsonTree order)
    {
        // CreateEmptyOrder sends the whole order, so these fields must be set before it.
        order["pay_cb_url"] = ResourceManager.serverConfig.GetString("wx_pay_cb_url");
        (order["actor_uid"], order["actor_id"]) = (Lord.uid, Lord.id);
        PayController.CreateEmptyOrder(order, "wx_qrcode", made =>
        {
            UIQrCode.Show(made.GetString("cells"), order);
            GlobalManager.eventService.FireEvent("pay_on_success", order);
        });
        return Later;
    }
}
