using System.Collections;

namespace Crownmere;

/// <summary>
/// Sells packs through a store: takes over its prices, lets the player pay there, and hands the receipt to the server. A receipt is
/// kept from the payment until the server has answered for it.
/// </summary>
public abstract partial class StoreAdapter : XSmartBehaviour, IPayAdapter, IStoreListener
{
    const int Connected = 0, Connecting = 1;
    const string NotReady = "waitToTry";

    PAY_ADAPTER_STATE m_state;
    bool m_isSupportDevices;
    int m_ServiceConnectedState = -1;

    /// <summary>The product that the player is buying now.</summary>
    string m_cur_purchase_id = "";

    JsonTree? m_order;

    /// <summary>What the stores do stands in the log.</summary>
    public static bool OPEN_LOG { get; set; } = true;

    /// <summary>A mark in the log by which testers know their own payments.</summary>
    public static bool TEST_OPEN_1166 { get; set; } = true;

    /// <summary>The country of the player's account at the store.</summary>
    public string m_countryCode { get; private set; } = "";

    /// <summary>The column with the store's names for the packs.</summary>
    protected abstract string ProductColumn { get; }

    protected override void Awake()
    {
        GlobalManager.eventService.SetEventListener("main_player_create", this, OnActorLogin);
        PretendStore.Open(this);
    }

    public void OnReInitPaySDK(XEvent xe)
    {
        Log("OnReInitPaySDK " + xe.ps.GetString("msg"));
        Reopen();
    }

    public IEnumerator StartPay(JsonTree req)
    {
        Log($"StartPay {TEST_OPEN_1166} {m_state} {m_isSupportDevices}");
        m_order = req;
        var error = Start(req);
        yield return JsonTree.Create("error", error, "error_code", error == NotReady ? m_state.ToString() : "");
    }

    public void billingSupportedEvent()
    {
        m_isSupportDevices = true;
        AskForPrices();
    }

    public void billingNotSupportedEvent(string error)
    {
        Log(error);
        m_state = PAY_ADAPTER_STATE.INIT_ERROR;
    }

    public void SetServiceConnectedState(int state) => m_ServiceConnectedState = state;

    public void queryCountryCodeResultEvent(string code) => m_countryCode = code;

    public void purchaseFailedEvent(string error, int response)
    {
        EndPurchase();
        Log($"purchaseFailedEvent: {error} {response}");
    }

    static void Log(string line)
    {
        if (OPEN_LOG)
            GlobalManager.Log("store: " + line);
    }

    void Reopen()
    {
        (m_cur_purchase_id, m_state) = ("", PAY_ADAPTER_STATE.NOT_INITED);
        PretendStore.Close();
        PretendStore.Open(this);
    }

    void EndPurchase() => (m_cur_purchase_id, GlobalManager.paying) = ("", false);

    /// <summary>
    /// Opens the store's checkout. Gives the text that says why it can't, or "event_mode": what comes of it is told later.
    /// </summary>
    string Start(JsonTree order)
    {
        if (m_state != PAY_ADAPTER_STATE.READY)
            return !PretendStore.IsOpen ? "s_recharge_not_open" : m_isSupportDevices ? NotReady : "msg_cantPay";
        if (m_cur_purchase_id != "")
            return "msg_cantPay in purchasing";
        if (m_ServiceConnectedState == Connected)
        {
            m_cur_purchase_id = order.GetString(ProductColumn);
            PretendStore.Buy(m_cur_purchase_id, Account(order.GetString("recharge_id")));
            return "event_mode";
        }
        GlobalManager.paying = false;
        if (m_ServiceConnectedState != Connecting)
        {
            Reopen();
            UIMgr.instance.ShowMessage("msg_reconnectGoogleClient");
        }
        return "event_mode";
    }

    /// <summary>Tells the server later whose purchase it is, and of which pack.</summary>
    static string Account(string pack) => Lord.uidk is { Length: > 0 } key ? $"{pack}#{key}" : pack;
}
