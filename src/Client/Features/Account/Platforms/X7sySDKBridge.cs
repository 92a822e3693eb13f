namespace Crownmere;

/// <summary>A shop whose players and orders the game's server has to ask for.</summary>
public sealed class X7sySDKBridge() : MarloSdkBridge("x7sy", hasExit: false)
{
    static string Channel => ResourceManager.clientConfig.GetString("channel");

    public override void onLoginSuccess(string msg)
    {
        var token = JsonTree.Parse(msg)?.GetString("token") ?? "";
        Ask("/userMgr/getUserID", JsonTree.Create("token", token, "login_platform_id", GetLoginPlatformName(), "channel", Channel), reply =>
        {
            (isLogin, playerUID) = (true, reply.GetString("uid"));
            (m_loginResult["userID"], m_loginResult["token"]) = (playerUID, token);
            m_loginResult["login_platform_id"] = GetLoginPlatformName();
            m_loginResult["user_name"] = reply.GetString("username");
            Succeed(m_loginResult);
        });
    }

    public override void onPaySuccess(string msg) => GlobalManager.eventService.FireEvent("pay_on_success", m_payReq);

    protected override void AddBuyer(JsonTree order)
    {
        base.AddBuyer(order);
        (order["nation_name"], order["channel"]) = ("S" + order.GetString("nation_id"), Channel);
    }

    /// <summary>What is paid is the order that the server has made.</summary>
    protected override void Order(JsonTree order) => PayController.CreateEmptyOrder(order, GetLoginPlatformName(), new(Pay));
}
