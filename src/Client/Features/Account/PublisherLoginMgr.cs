using System.Collections;

namespace Crownmere;

/// <summary>Hears how a log-in with the publisher's account went.</summary>
public interface IPublisherPlatformListener
{
    void OnLoginReturn(string error, string userID, string token);
}

/// <summary>Speaks with the publisher's accounts: opens their forms, logs in, registers, and remembers who was here.</summary>
public sealed class PublisherLoginMgr
{
    internal const string Guest = "guest", Named = "named";

    IPublisherPlatformListener? m_listener;

    public static PublisherLoginMgr instance { get; } = new();

    internal static string UserName => PlayerPrefs.GetString("username");

    internal static bool IsGuest => PlayerPrefs.GetString("login_mode") == Guest && UserName != "" && SecretStore.Get("password") != "";

    /// <summary>Asks the player who he is. A guest may go on or choose a name.</summary>
    public void StartLogin(IPublisherPlatformListener listener)
    {
        m_listener = listener;
        if (IsGuest)
            UIMarloBindLogin.Show();
        else
            UIMarloLogin.Show();
    }

    /// <param name="login_mode">How the account was made: "guest", "named", or "" when the player typed its name and password.</param>
    public void PublisherRequestLogin(string username, string password, string login_mode) =>
        Request("marloUserMgr/login", JsonTree.Create("username", username, "password", password), info =>
        {
            Return(info);
            Remember(username, password, login_mode);
        });

    public void PublisherRequestRegister(string username, string password, string login_mode)
    {
        var request = JsonTree.Create("username", username, "password", password, "login_mode", login_mode);
        // Whoever names himself keeps the city that he has built as a guest.
        if (login_mode == Named && IsGuest)
            (request["guest_username"], request["guest_password"]) = (UserName, SecretStore.Get("password"));
        Request("marloUserMgr/register", request, info =>
        {
            if (login_mode == Guest)
            {
                (username, password) = (info.GetString("username"), info.GetString("password"));
                PlayerPrefs.SetString("login_d_uid", info.GetString("userID"));
                PlayerPrefs.SetString("guest_username", username);
                SecretStore.Set("guest_password", password);
            }
            Remember(username, password, login_mode);
            Return(info);
        });
    }

    /// <summary>Lets an account of the publisher open the city that another account has opened so far.</summary>
    /// <param name="platformUserID">What that account logs in with: a device's id or a firm's ticket.</param>
    /// <param name="listener">Hears of the log-in that follows; none for whoever waits for one already.</param>
    public void StartBind(string platformUserID, IPublisherPlatformListener? listener = null)
    {
        m_listener = listener ?? m_listener;
        UIMarloBindActor2.Show(platformUserID);
    }

    /// <summary>Sends such a wish, and logs in with that account when it is granted.</summary>
    internal void Bind(string action, JsonTree request, Action? then = null) => Ask(action, request, info =>
    {
        Remember(request.GetString("username"), request.GetString("password"), "");
        then?.Invoke();
        Return(info);
    });

    /// <summary>Forgets the account. That of the device's guest stays, so that he can come back.</summary>
    public IEnumerator Logout()
    {
        Remember("", "", "");
        yield return null;
    }

    void Request(string action, JsonTree request, Action<JsonTree> then) =>
        GlobalManager.requestMgr.Request(action, request, (_, _, error, info) =>
        {
            if (error == "ok")
                then(info);
            else
                m_listener?.OnLoginReturn(error, "", "");
        }, isHandleError: true);

    void Return(JsonTree info)
    {
        foreach (var form in (string[])["LoginUI", "RegisterUI", "MarloBindLoginUI", "MarloBindActorUI", "MarloBindActor2UI"])
            UIMgr.instance.CloseUI(form);
        m_listener?.OnLoginReturn("ok", info.GetString("userID"), info.GetString("token"));
    }

    static void Remember(string username, string password, string login_mode)
    {
        PlayerPrefs.SetString("username", username);
        SecretStore.Set("password", password);
        PlayerPrefs.SetString("login_mode", login_mode);
    }
}
