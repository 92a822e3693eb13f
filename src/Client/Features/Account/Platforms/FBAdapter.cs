using System.Collections;
using System.Globalization;

namespace Crownmere;

/// <summary>Logs in and pays with a Facebook account.</summary>
public sealed class FBAdapter : SignInAdapter, IPayAdapter
{
    /// <summary>Orders are told apart by a random number below this.</summary>
    const double Orders = 1e15;

    static readonly string[] s_done = ["completed", "initiated"];

    JsonTree m_order = JsonTree.Empty;

    /// <summary>The operator's pages that tell Facebook the price and hear what was paid.</summary>
    static string PayPage => ResourceManager.serverConfig.GetString("pay_page");

    /// <summary>What the game is known by at Facebook. No log may hold it.</summary>
    static string Key => Uri.EscapeDataString(ResourceManager.serverConfig.GetString("facebookClientToken"));

    protected override SignInService Service { get; } = new("facebook", "FacebookFragment", "Id", KnowsGuests: false);

    public void FacebookSignInSuccessCallback(string account) => OnSignedIn(account);

    public void FacebookSignInErrorCallback(string error) => Fail(error);

    public void FacebookSignOutCallback(string answer) => OnSignedOut(answer);

    public IEnumerator StartPay(JsonTree req)
    {
        m_order = req;
        if (PayPage == "")
        {
            GlobalManager.LogError("pay_page is null!");
            yield break;
        }
        var pack = req.GetString("recharge_id");
        var number = Math.Round(Orders * GlobalManager.random.NextDouble()).ToString("F0", CultureInfo.InvariantCulture);
        var request = $"{pack}t{req.GetString("world")}w{number}";
        GlobalManager.Log("request id:" + request);
        var product = $"{PayPage}proxy.php?method=ShopAction.orderGoods&access_token={Key}&pid={Uri.EscapeDataString(pack)}&v=2017082201";
        yield return Result(Call("FacebookFragment.Pay", product, request) ? Later : "msg_cantPay");
    }

    public void ReplacementOrder(string purchaseJson) { }

    public void OnReInitPaySDK(XEvent xe) => GlobalManager.Log("OnReInitPaySDK " + xe.ps.GetString("msg"));

    /// <param name="answer">What became of the payment. Its signature is nobody's business.</param>
    public void FacebookPayCallback(string answer)
    {
        var (order, result) = (m_order, JsonTree.Parse(answer) ?? JsonTree.Empty);
        if (result.GetString("payment_id") != "" || result.GetString("response.payment_id") != "")
        {
            var signed = Uri.EscapeDataString(result.GetString("signed_request"));
            var news = $"{PayPage}proxy.php?method=FacebookOGAction.realtimeupdatesLocal&request_s={signed}&access_token={Key}";
            // Whether they hear it or not: from now on the game asks its server.
            GlobalManager.http.Get(news, (_, error, _) =>
            {
                GlobalManager.Log("net_error:" + error);
                GlobalManager.eventService.FireEvent("pay_on_success", order);
            });
        }
        else if (s_done.Contains(result.GetString("status")) || s_done.Contains(result.GetString("response.status")))
            GlobalManager.eventService.FireEvent("pay_on_success", order);
        else
        {
            var error = result.GetString("error");
            GlobalManager.Log("payonFail=" + error);
            GlobalManager.eventService.FireEvent("pay_on_fail", JsonTree.Create("error", error));
        }
    }
}
