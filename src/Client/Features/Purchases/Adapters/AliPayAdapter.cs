namespace Crownmere;

/// <summary>Payment on a page of Alipay, whose address the server signs.</summary>
public class AliPayAdapter : WebPayAdapter
{
    protected virtual string Gateway => "alipay_gateway";

    protected override string Open(JsonTree order)
    {
        var (settings, pack) = (ResourceManager.serverConfig, order.GetString("recharge_id"));
        if (settings.GetString(Gateway) is not { Length: > 0 } gateway)
            return Closed;
        var buyer = JsonTree.Create("recharge_id", pack, "actor_uid", Lord.uid, "publisher_name", settings.GetString("publisher_name"),
            "userID", GlobalManager.userInfo.GetString("userID"), "channel", ResourceManager.clientConfig.GetString("channel"));
        var platform = order.GetString("pay_platform") is { Length: > 0 } chosen ? chosen : settings.GetString("pay_platform");
        Ask("/payMgr/getAlipayOrder", JsonTree.Create("pay_platform", platform, "publisher_name", settings.GetString("publisher_name"),
            "pay_cb_url", settings.GetString("pay_cb_url"), "order_id", order.GetString("c_order_id"), "recharge_id", pack,
            "name", Localization.Get(order.GetString("name")), "price", order.GetInt("price"),
            "user_data", XUtil.UrlEncode(XUtil.Base64Encode(buyer.ToString()))), reply => Show($"{gateway}?{Query(reply)}", order));
        return Later;
    }

    /// <summary>The signature stands at the end as it came.</summary>
    protected virtual string Query(JsonTree reply) => $"{Join(reply.GetSubJsonTree("params"), "")}&sign={reply.GetString("sign")}";

    /// <param name="plain">The value that is encoded already.</param>
    protected static string Join(JsonTree? values, string plain) => string.Join('&', (values ?? JsonTree.Empty).GetKeys().Select(key =>
        $"{key}={(key == plain ? values!.GetString(key) : XUtil.UrlEncode(values!.GetString(key)))}"));
}

/// <summary>Pays through Alipay's newer gateway, where the signature is one of the values.</summary>
public sealed class AliPay2Adapter : AliPayAdapter
{
    protected override string Gateway => "alipay2_gateway";

    protected override string Query(JsonTree reply) => Join(reply.GetSubJsonTree("params"), "sign");
}
