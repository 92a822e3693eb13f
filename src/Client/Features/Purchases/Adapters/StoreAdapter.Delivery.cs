namespace Crownmere;

/// <remarks>
/// How what was paid comes to the player: the store forgets it, the server credits it, and until then the receipt is kept.
/// </remarks>
public abstract partial class StoreAdapter
{
    const string Done = "order is finish", Refused = "msg_code_804"; // sic

    /// <summary>Receipts that the server hasn't answered for.</summary>
    protected abstract UndeliveredPurchases Undelivered { get; }

    /// <summary>Paid purchases that the store still held when it was opened.</summary>
    List<StorePurchase> m_purchases = [];

    public void purchaseSucceededEvent(StorePurchase purchase)
    {
        GlobalManager.paying = false;
        if (!IsActivePurchase(purchase))
            EndPurchase();
        else if (GlobalManager.main_actor.IsAlive() && !GlobalManager.isQuitting
            && GlobalManager.currentState?.name is not (GlobalManager.SN_UPDATE or GlobalManager.SN_PLATFORM_LOGIN))
            Consume(purchase);
        else
            m_purchases.Add(purchase);
    }

    public void queryInventoryPurchaseSucceededEvent(List<StorePurchase> purchases)
    {
        m_purchases = purchases;
        ConsumeAll();
    }

    public void consumePurchaseSucceededEvent(StorePurchase purchase)
    {
        var order = OrderOf(purchase);
        Deliver(order, Undelivered.All.GetString(order), purchase.Product);
    }

    public void consumePurchaseFailedEvent(string error)
    {
        EndPurchase();
        GlobalManager.LogException(new InvalidOperationException("consume failed " + error));
    }

    /// <summary>Sends again what was paid and not credited.</summary>
    public void ReplacementOrder(string purchaseJson)
    {
        var all = purchaseJson == "" ? Undelivered.All : JsonTree.Parse(purchaseJson) ?? JsonTree.Empty;
        foreach (var order in all.GetKeys())
            Deliver(order, all.GetString(order));
    }

    void OnActorLogin(XEvent e) => ConsumeAll();

    void ConsumeAll()
    {
        if (!GlobalManager.main_actor.IsAlive() || m_ServiceConnectedState != Connected)
            return;
        var waiting = m_purchases.FindAll(IsActivePurchase);
        m_purchases = m_purchases.FindAll(purchase => !waiting.Contains(purchase));
        waiting.ForEach(Consume);
    }

    /// <summary>The receipt is kept first: once the store has forgotten a purchase, nobody else knows of it.</summary>
    void Consume(StorePurchase purchase)
    {
        var receipt = Describe(purchase);
        if (purchase.Account != "")
            receipt["itemId"] = purchase.Account;
        if (m_skuList.Find(product => product.Id == purchase.Product) is { } product)
            receipt["currency_type"] = product.Currency;
        if (m_order?.GetInt("click_from") is not (null or 0) and var from)
            receipt["click_from"] = from;
        Undelivered.Keep(OrderOf(purchase), receipt);
        if (m_ServiceConnectedState == Connected)
            PretendStore.Consume(purchase);
        else
        {
            EndPurchase();
            m_purchases.Add(purchase);
            UIMgr.instance.ShowMessage("word_err_pu");
        }
    }

    /// <summary>A purchase as the server wants to read it. Whose it is and of which pack is added.</summary>
    protected abstract JsonTree Describe(StorePurchase purchase);

    /// <summary>The action that takes this store's receipts, and its field for them.</summary>
    protected abstract (string Action, string Field) Office { get; }

    /// <param name="bought">The product, when it was bought just now.</param>
    void Deliver(string order, string receipt, string? bought = null) => ZemBridge.instance.Request(
        new ActionRequest(Office.Action, JsonTree.Create(Office.Field, receipt), (_, _, error, reply) =>
        {
            if (reply.GetInt("else_order") == 1)
                return;
            if (bought is not null)
                EndPurchase();
            if (error is HttpController.Ok or Done or Refused)
                Undelivered.Remove(order);
            if (error == HttpController.Ok)
                FunnelManager.RechargeCount(reply.GetInt("paytimes"));
            if (error == HttpController.Ok && bought is not null)
                GlobalManager.eventService.FireEvent("pay_on_success", JsonTree.Create("actor_uid", Lord.uid, "actor_name", Lord.name,
                    "userID", GlobalManager.userInfo.GetString("userID"), "recharge_id", bought));
            else if (error is not (HttpController.Ok or Done))
            {
                Log($"not credited: {error}");
                // At a later visit the player would wonder what he is told about.
                if (bought is not null || error != Refused)
                    UIMgr.instance.ShowMessage(error == Refused ? Refused : "flag_error");
            }
        })
        { HearsRefusals = true, Refused = (_, _) => EndPurchase(), IsForAnyone = true });

    static string OrderOf(StorePurchase purchase) => purchase.Receipt?.GetString("orderId") ?? "";

    /// <summary>Whether it is paid; some stores tell of purchases that wait for their money.</summary>
    static bool IsActivePurchase(StorePurchase purchase) => purchase.Receipt?.GetString("purchaseState") == "0";
}
