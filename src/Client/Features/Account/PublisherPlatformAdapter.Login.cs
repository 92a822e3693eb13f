using System.Collections;

namespace Crownmere;

/// <remarks>The log-in with the publisher's accounts.</remarks>
public partial class PublisherPlatformAdapter : ILoginAdapter, IPublisherPlatformListener
{
    const string FirstGuest = "login_d_uid";

    /// <summary>One tree for all log-ins: the game keeps it as the present account.</summary>
    readonly JsonTree m_loginResult = new();

    public virtual string GetLoginPlatformName() => "marlo";

    public IEnumerator StartInitLogin(JsonTree ps)
    {
        ShowPrices();
        yield return null;
    }

    public IEnumerator StartLogin(JsonTree req)
    {
        PublisherLoginMgr.instance.StartLogin(this);
        yield return JsonTree.Create("error", "event_mode");
    }

    public IEnumerator StartLogout()
    {
        yield return GlobalManager.instance.StartRoutine(PublisherLoginMgr.instance.Logout());
        GlobalManager.GotoState("UserPlatformLogin");
    }

    public IEnumerator StartExitGame()
    {
        GlobalManager.instance.AskQuit();
        yield return null;
    }

    public void OnLoginReturn(string error, string userID, string token)
    {
        m_loginResult["error"] = error;
        if (error != "ok")
        {
            UIMgr.instance.ShowMessage(error);
            return;
        }
        m_loginResult["userID"] = userID;
        m_loginResult["token"] = token;
        m_loginResult["login_platform_id"] = GetLoginPlatformName();
        m_loginResult[FirstGuest] = PlayerPrefs.GetString(FirstGuest);
        if (PublisherLoginMgr.IsGuest && PlayerPrefs.GetString(FirstGuest) == "")
            PlayerPrefs.SetString(FirstGuest, userID);
        GlobalManager.eventService.FireEvent("third_party_login_on_success", m_loginResult);
    }

    protected virtual void ShowPrices() => WebPrices.Show("USD");
}
