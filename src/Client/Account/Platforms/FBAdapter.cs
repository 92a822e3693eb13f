/*
 * Builds on SignInAdapter for login and adds payment through the server's pay page. StartPay keeps
 * the order, hands FacebookFragment an address and a request id, and ends with Later if the call
 * was taken. The outcome comes separately to FacebookPayCallback, which fires pay_on_success with
 * the kept order or pay_on_fail with the error.
 */
using System.Collections;
using System.Globalization;

namespace Crownmere;

/// <summary>Logs in and pays with a Facebook account.</summary>
public sealed class FBAdapter : SignInAdapter, IPayAdapter
{
    const string Page = "pay_page", Version = "2017082201";

    /// <summary>Orders are told apart by a random number below this.</summary>
    const double Orders = 1e15;

    /// <summary>
    /// Either status counts as success when the answer has no payment id.
    /// </summary>
    static readonly string[] s_done = ["completed", "initiated"];

    /// <summary>
    /// The order last given to StartPay; the callback takes it from here, since it gets only the
    /// answer as text.
    /// </summary>
    JsonTree m_order = JsonTree.Empty;

    protected override SignInService Service { get; } = new("facebook", "FacebookFragment", "Id", KnowsGuests: false);

    public void FacebookSignInSuccessCallback(string account) => OnSignedIn(account);

    public void FacebookSignInErrorCallback(string error) => Fail(error);

    public void FacebookSignOutCallback(string answer) => OnSignedOut(answer);

    public IEnumerator StartPay(JsonTree req)
    {
        m_order = req;
        if (ResourceManager.serverConfig.GetString(Page) == "")
        {
            GlobalManager.LogError("pay_page is null!");
            yield break;
        }
        var pack = req.GetString("recharge_id");
        // F0 with the invariant culture writes plain digits, without exponent or separators,
        // whatever the device's language.
        var number = Math.Round(Orders * GlobalManager.random.NextDouble()).ToString("F0", CultureInfo.InvariantCulture);
        // Pack 12 in world 3 with number 456 gives "12t3w456".
        var request = $"{pack}t{req.GetString("world")}w{number}";
        GlobalManager.Log("request id:" + request);
        // A refused call ends at once with msg_cantPay, and no callback is needed for that.
        yield return Result(Call("FacebookFragment.Pay",
            Address("ShopAction.orderGoods", $"&pid={Uri.EscapeDataString(pack)}&v={Version}"), request) ? Later : "msg_cantPay");
    }

    public void ReplacementOrder(string purchaseJson) { }

    public void OnReInitPaySDK(XEvent xe) => GlobalManager.Log("OnReInitPaySDK " + xe.ps.GetString("msg"));

    /// <param name="answer">What became of the payment. Its signature is nobody's business.</param>
    public void FacebookPayCallback(string answer)
    {
        // The local copy keeps this payment's order for the reply below, even if StartPay has
        // replaced the field by then. An answer that parses to null becomes an empty tree.
        var (order, result) = (m_order, JsonTree.Parse(answer) ?? JsonTree.Empty);
        if (result.GetString("payment_id") != "" || result.GetString("response.payment_id") != "")
            // Whether the server hears it or not: it knows best whether the order was paid.
            GlobalManager.http.Get(Address("FacebookOGAction.realtimeupdatesLocal", "&request_s=" + Uri.EscapeDataString(result.GetString("signed_request"))),
                (_, error, _) =>
                {
                    GlobalManager.Log("net_error:" + error);
                    GlobalManager.eventService.FireEvent("pay_on_success", order);
                });
        else if (s_done.Contains(result.GetString("status")) || s_done.Contains(result.GetString("response.status")))
            GlobalManager.eventService.FireEvent("pay_on_success", order);
        else
        {
            // Reached with neither a payment id nor a finished status, so the error text may be
            // empty.
            var error = result.GetString("error");
            GlobalManager.Log("payonFail=" + error);
            GlobalManager.eventService.FireEvent("pay_on_fail", JsonTree.Create("error", error));
        }
    }

    /// <summary>An action of the server that pays, with the key of the game at Facebook.</summary>
    static string Address(string action, string arguments) => $"{ResourceManager.serverConfig.GetString(Page)}proxy.php?method={action}&access_token="
        + Uri.EscapeDataString(ResourceManager.serverConfig.GetString("facebookClientToken")) + arguments;
}
