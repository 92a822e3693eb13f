using System.Collections;

namespace Crownmere;

/// <summary>A shop whose players log in with the publisher's accounts and pay on a page of the shop.</summary>
public sealed class JinzhuSdkBridge : PublisherPlatformAdapter
{
    public override string GetLoginPlatformName() => "jinzhu";

    public override IEnumerator StartPay(JsonTree order)
    {
        if (ResourceManager.serverConfig.GetString("jinzhu_pay_page") is not { Length: > 0 } page)
        {
            yield return JsonTree.Create("error", "msg_cantPay");
            yield break;
        }
        var info = JsonTree.Create("actor_uid", Lord.uid, "recharge_id", order.GetString("recharge_id"));
        WebPayAdapter.Show($"{page}&username={XUtil.UrlEncode(Lord.id)}&fee={order.ToJsonString("price")}&jinzhua="
            + XUtil.UrlEncode(XUtil.Base64Encode(info.ToString())), order);
        yield return JsonTree.Create("error", "event_mode");
    }

    // The shop has prices of its own.
    protected override void ShowPrices() { }
}
