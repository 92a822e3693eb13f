using System.Collections;

namespace Crownmere;

/// <summary>Lets the player pay outside the game. Whether he has done so only the server hears, so it is asked from then on.</summary>
public abstract class WebPayAdapter : XSmartBehaviour, IPayAdapter
{
    protected const string Later = "event_mode", Closed = "msg_cantPay";

    public IEnumerator StartPay(JsonTree req)
    {
        yield return JsonTree.Create("error", Open(req));
    }

    /// <summary>No store holds anything back.</summary>
    public void ReplacementOrder(string purchaseJson) { }

    public void OnReInitPaySDK(XEvent xe) => GlobalManager.Log("OnReInitPaySDK " + xe.ps.GetString("msg"));

    /// <summary>Brings the player to where he pays. Gives <see cref="Later"/>, or the text that says why he can't.</summary>
    protected abstract string Open(JsonTree order);

    /// <summary>Brings whoever has chosen this way to where he pays.</summary>
    internal string Begin(JsonTree order) => Open(order);

    /// <summary>Opens a page in the player's browser, and lets the server be asked whether he has paid there.</summary>
    internal static void Show(string page, JsonTree order)
    {
        GlobalManager.browser_paying = true;
        if (WebPages.Open(page))
            GlobalManager.eventService.FireEvent("pay_on_success", order);
        else
            UIMgr.instance.ShowMessage(Closed);
    }
}
