using System.Collections;

namespace Crownmere;

/// <summary>The game's own accounts: logs in with what this device remembers, at first as a guest whose name is the device.</summary>
public sealed class MobilePlatformAdapter : ILoginAdapter
{
    /// <summary>One tree for all log-ins: the game keeps it as the present account.</summary>
    readonly JsonTree m_loginResult = new();

    static string Way => PlayerPrefs.GetString("login_platform_id");

    public string GetLoginPlatformName() => "mobile";

    public IEnumerator StartInitLogin(JsonTree ps)
    {
        yield break;
    }

    public IEnumerator StartLogin(JsonTree req)
    {
        if (Way == "MAIL")
            OnLoginReturnMail("ok", PlayerPrefs.GetString("l_mail"), SecretStore.Get("l_mail_code"));
        else
        {
            var (user, password) = (PlayerPrefs.GetString("userID"), SecretStore.Get("userPW"));
            if (user == "" || Way == "")
            {
                user = AccountMgr.instance.GetDeviceUniqueIdentifier();
                PlayerPrefs.SetString("userID", user);
                PlayerPrefs.SetString("login_platform_id", "mobile");
            }
            OnLoginReturn("ok", user, "", password);
        }
        yield return JsonTree.Create("error", "event_mode");
    }

    public IEnumerator StartLogout()
    {
        yield break;
    }

    public IEnumerator StartExitGame()
    {
        GlobalManager.instance.AskQuit();
        yield return null;
    }

    public void OnLoginReturn(string error, string userID, string token, string pw) =>
        Report(error, ("userID", userID), ("userPW", pw), ("token", token), ("user_name", ""));

    public void OnLoginReturnMail(string error, string mail, string mail_code)
    {
        m_loginResult.Clear();
        Report(error, ("l_mail", mail), ("l_mail_code", mail_code));
    }

    void Report(string error, params ReadOnlySpan<(string Key, string Value)> account)
    {
        m_loginResult["error"] = error;
        if (error != "ok")
        {
            UIMgr.instance.ShowMessage(error);
            return;
        }
        foreach (var (key, value) in account)
            m_loginResult[key] = value;
        m_loginResult["login_platform_id"] = Way;
        GlobalManager.eventService.FireEvent("third_party_login_on_success", m_loginResult);
    }
}
