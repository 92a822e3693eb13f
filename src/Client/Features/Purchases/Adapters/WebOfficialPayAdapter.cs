namespace Crownmere;

/// <summary>Payment on the web page that the game is a part of, in editions for browsers.</summary>
public sealed class WebOfficialPayAdapter : WebPayAdapter
{
    JsonTree m_order = new();

    /// <summary>The page tells how a payment has ended.</summary>
    /// <param name="answer">With "error", which is "ok" or a text for the player.</param>
    public void OnPayReturn(string answer)
    {
        if (JsonTree.Parse(answer)?.GetString("error") is "ok")
            GlobalManager.eventService.FireEvent("pay_on_success", m_order);
        else
            UIMgr.instance.ShowMessage(JsonTree.Parse(answer)?.GetString("error") is { Length: > 0 } error ? error : Closed);
    }

    protected override string Open(JsonTree order)
    {
        m_order = order;
        return HostAdapter.Call("_buyDiamonds", order.GetString("h5_id"), order.GetString("recharge_id"), order.GetString("method_type"))
            ? Later
            : Closed;
    }
}
