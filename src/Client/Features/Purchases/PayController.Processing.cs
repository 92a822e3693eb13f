/*
 * Takes orders from payment to their end in one routine, ProcessOrders, which goes through
 * m_orderMap and acts on each order's "client_status". Verify checks an unverified order at its
 * own address; success fires the event on which OnClientPaySuccess calls StartPoll. Poll then asks
 * the server about the order until it confirms or the count runs out. Paid and failed orders leave
 * the map when the loop next meets them, and only unverified ones are stored for a restart.
 */
using System.Collections;

namespace Crownmere;

/// <remarks>How paid orders are confirmed: one after the other, until each has an end.</remarks>
public abstract partial class PayController
{
    const float Rest = 1;

    /// <summary>How often an order is asked for before it counts as failed.</summary>
    static int MAX_POLL_TIMES => ConfigManager.misc.GetInt("max_poll_times", 8);

    static int RETRY_TIME => ConfigManager.misc.GetInt("poll_retry_interval", 5);

    static int Today => DateOnly.FromDateTime(DeviceClock.Now).DayNumber;

    /// <summary>Has the server asked whether an order was paid, from now on.</summary>
    public void StartPoll(JsonTree order)
    {
        GlobalManager.Log("start poll");
        (order["client_status"], order["poll_times"], order["next_poll_time"]) = (Polled, 0, Time.RealNow);
    }

    /// <summary>Waits until an address says that an order was paid, also over a restart.</summary>
    public void RequestServerVerification(string c_order_id, string get_req)
    {
        if (GetOrder(c_order_id) is not { } order)
        {
            GlobalManager.LogError("invalid order " + c_order_id);
            return;
        }
        GlobalManager.Log("RequestServerVerification " + c_order_id);
        (order["get_req"], order["order_day"]) = (get_req, Today);
        // SaveOrders writes only unverified orders, so the status must be set first.
        StartVerify(order);
        SaveOrders();
    }

    static void StartVerify(JsonTree order) => (order["client_status"], order["next_verify_time"]) = (Unverified, Time.RealNow);

    IEnumerator ProcessOrders()
    {
        while (true)
        {
            // A copy, since orders can be added or removed while a step waits. A new one, still at
            // "request", is passed over.
            foreach (var order in m_orderMap.Values.ToList())
            {
                if (order.GetString("client_status") == Unverified)
                    yield return StartRoutine(Verify(order));
                else if (order.GetString("client_status") == Polled)
                    yield return StartRoutine(Poll(order));
                else if (order.GetString("client_status") is Paid or Failed)
                {
                    m_orderMap.Remove(order.GetString("c_order_id"));
                    GlobalManager.Log("remove order " + order.GetString("c_order_id"));
                }
            }
            // Needed even when there are no orders: without it the loop would never yield and the
            // game would hang.
            yield return new WaitSeconds(Rest);
        }
    }

    IEnumerator Poll(JsonTree order)
    {
        if (order.GetInt("poll_times") > MAX_POLL_TIMES)
        {
            order["client_status"] = Failed;
            GlobalManager.Log("pay poll time out");
            yield break;
        }
        if (Time.RealNow < order.GetDouble("next_poll_time"))
            yield break;
        // Answers that are kept from it would let it wait for ever.
        var request = ZemBridge.instance.RequestAsync("ShopAction.updateMoney", php_script: "proxy.php", isHandleError: true);
        var asking = this.StartCoroutine<ReqResult>(request);
        yield return asking.coroutine;
        GlobalManager.Log($"pay poll return {asking.Value?.error},{order.GetInt("poll_times")}");
        if (asking.Value?.error == HttpController.Ok)
            ConfirmAll();
        // Failed requests count as well, so a server that only gives errors can't keep an order
        // here for ever.
        order.AddInt("poll_times", 1);
        order["next_poll_time"] = Time.RealNow + RETRY_TIME;
    }

    /// <summary>The server doesn't say which order it means, so its word counts for all that wait.</summary>
    void ConfirmAll()
    {
        // Copied so that a listener may add or remove orders while the events run.
        foreach (var order in m_orderMap.Values.Where(static order => order.GetString("client_status") == Polled).ToList())
        {
            order["client_status"] = Paid;
            GlobalManager.eventService.FireEvent("order_server_pay_ok", order);
        }
    }

    IEnumerator Verify(JsonTree order)
    {
        if (Time.RealNow < order.GetDouble("next_verify_time"))
            yield break;
        // Counts calendar days in either direction: with 3, an order of day 100 is still checked
        // on day 103 and fails on day 104.
        if (Math.Abs(Today - order.GetInt("order_day")) > ConfigManager.misc.GetInt("order_expire_days", 3))
        {
            order["client_status"] = Failed;
            yield break;
        }
        var asking = this.StartCoroutine<GetResult>(GlobalManager.http.GetAsync(order.GetString("get_req")));
        yield return asking.coroutine;
        GlobalManager.Log("verify " + asking.Value?.error);
        // A failed request isn't a refusal: the order stays unverified and is tried again after
        // the pause.
        if (asking.Value is not { error: HttpController.Ok } answer)
        {
            order["next_verify_time"] = Time.RealNow + RETRY_TIME;
            yield break;
        }
        if (answer.text == "success")
            GlobalManager.eventService.FireEvent(OnPaid, order);
        else
        {
            order["client_status"] = Failed;
            UIMgr.instance.ShowMessageBox(answer.text);
        }
        // By now the order is polled or failed, so after this save a restart no longer brings it
        // back.
        SaveOrders();
    }
}
