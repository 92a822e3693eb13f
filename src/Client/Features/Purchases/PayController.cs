using System.Collections;

namespace Crownmere;

/// <summary>The player's purchases on their way: each is an order that a store takes payment for and the server confirms.</summary>
public abstract partial class PayController : XActorBehaviour, IOrderVerifier
{
    // The values of an order's "client_status".
    const string Requested = "request", Polled = "poll_server", Unverified = "wait_verify", Paid = "pay_ok", Failed = "pay_fail";

    protected const string Packs = "payment_pc_h5";

    const string OnPaid = "pay_on_success", OrderCount = "order_count", NoPack = "Recharge Error Skip SDK Purchase";

    readonly Dictionary<string, JsonTree> m_orderMap = [];

    PlayerLocalStorageController Storage => gameObject.GetPlayerLocalStorageController();

    public override void OnStart()
    {
        RestoreOrders();
        StartRoutine(ProcessOrders());
        GlobalManager.eventService.SetEventListener(OnPaid, this, OnClientPaySuccess);
    }

    /// <summary>Lets the player pay for a pack.</summary>
    /// <param name="sku">A copy of the pack's row, with its id as "recharge_id". It becomes the order.</param>
    public void RequestPay(JsonTree sku)
    {
        if (sku.GetString("recharge_id") == "")
            GlobalManager.LogException(new InvalidOperationException(NoPack));
        else if (UserPlatformMgr.instance.m_payAdapter is { } shop)
            StartRoutine(Purchase(shop, GetReqOrder(sku)));
        else
            UIMgr.instance.ShowMessage("s_recharge_not_open");
    }

    /// <summary>Lets the player pay for a pack as its row in the table says.</summary>
    /// <param name="method">The way that he has chosen, where there are several.</param>
    public static void Request(string pack, string method = "")
    {
        if (ConfigManager.GetConfig(Packs, pack)?.Clone() is not { } order)
            return;
        order["recharge_id"] = pack;
        if (method != "")
            order["method_type"] = method;
        GlobalManager.main_actor.GetComponent<PayController>()?.RequestPay(order);
    }

    /// <summary>Has the server make an order for a payment that needs one beforehand.</summary>
    /// <param name="cb">Gets the server's order.</param>
    public static void CreateEmptyOrder(JsonTree order, string orderType, UIEventCallback cb)
    {
        order["order_type"] = orderType;
        Ask("/payMgr/createEmptyOrder", JsonTree.Create("order", order), reply => cb(reply.GetTree("order")));
    }

    /// <summary>Makes an order of a request and keeps it.</summary>
    public JsonTree GetReqOrder(JsonTree sku)
    {
        var id = $"{Player.GetString("lord.uid")}_{LocalUIDGenerator.NextUID()}";
        (sku["c_order_id"], sku["client_status"]) = (id, Requested);
        GlobalManager.Log("add order " + id);
        return m_orderMap[id] = sku;
    }

    public JsonTree? GetOrder(string c_order_id) => m_orderMap.GetValueOrDefault(c_order_id);

    IEnumerator Purchase(IPayAdapter shop, JsonTree order)
    {
        GlobalManager.paying = true;
        GlobalManager.Log("start purchase " + order.GetString("recharge_id"));
        var purchase = this.StartCoroutine<JsonTree>(shop.StartPay(order));
        yield return purchase.coroutine;
        var result = purchase.Value ?? JsonTree.Create("error", "msg_cantPay");
        GlobalManager.Log("purchase over " + result.GetString("error"));
        switch (result.GetString("error"))
        {
            case "ok":
                StartPoll(order);
                break;
            case "purchase_cancelled":
                order["client_status"] = Failed;
                break;
            case "event_mode":
                break;
            case var error:
                var code = result.GetString("error_code");
                UIMgr.instance.ShowMessage(Localization.Get(error) + (code == "" ? "" : $"({code})"));
                break;
        }
    }

    /// <summary>A store reports a payment. Stores that hand it to the server themselves name no order.</summary>
    void OnClientPaySuccess(XEvent e)
    {
        if (GetOrder(e.ps.GetString("c_order_id")) is { } order)
            StartPoll(order);
        else
            GlobalManager.Log("order not found !" + e.ps.GetString("c_order_id"));
        var product = e.ps.GetString("recharge_id");
        if (product != "" && ConfigManager.GetConfig(Packs)!.Values.OfType<JsonTree>()
            .FirstOrDefault(pack => pack.GetString("Android_id") == product) is { } sold)
            FunnelManager.LogAppPurchase(sold.GetString("id"), sold.GetFloat("price"), sold.GetString("currency_type"));
    }

    /// <summary>Goes on with what waited for its verification when the game was left.</summary>
    void RestoreOrders()
    {
        for (var i = 0; i < Storage.GetInt(OrderCount, 0); i++)
            if (JsonTree.Parse(Storage.GetString($"order_{i}", "")) is { } order)
                StartVerify(m_orderMap[order.GetString("c_order_id")] = order);
    }

    void SaveOrders()
    {
        var count = 0;
        foreach (var order in m_orderMap.Values.Where(static order => order.GetString("client_status") == Unverified))
            Storage.SetString($"order_{count++}", order.ToString());
        Storage.SetInt(OrderCount, count);
        Storage.Save();
    }
}
