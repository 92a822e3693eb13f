using System.Collections;

namespace Crownmere;

/// <summary>Logs in with the id and password of a partner, which the player types in. The game's server checks them.</summary>
public sealed class BriselPlatformAdapter : ILoginAdapter
{
    internal const string LastId = "briseluid";

    /// <summary>One tree for all log-ins: the game keeps it as the present account.</summary>
    readonly JsonTree m_loginResult = new();

    public string GetLoginPlatformName() => "brisel";

    public IEnumerator StartInitLogin(JsonTree ps)
    {
        WebPrices.Show("US$");
        yield return null;
    }

    public IEnumerator StartLogin(JsonTree req)
    {
        UIBriselLogin.Show(OnLoginReturn);
        yield return JsonTree.Create("error", "event_mode");
    }

    public IEnumerator StartLogout()
    {
        yield return null;
    }

    public IEnumerator StartExitGame()
    {
        GlobalManager.instance.AskQuit();
        yield return null;
    }

    void OnLoginReturn(string userID, string pw)
    {
        PlayerPrefs.SetString(LastId, userID);
        (m_loginResult["error"], m_loginResult["userID"], m_loginResult["userPW"]) = ("ok", userID, pw);
        m_loginResult["token"] = "";
        m_loginResult["user_name"] = "";
        m_loginResult["login_platform_id"] = GetLoginPlatformName();
        GlobalManager.eventService.FireEvent("third_party_login_on_success", m_loginResult);
    }
}
