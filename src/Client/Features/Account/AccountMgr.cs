using System.Collections;

namespace Crownmere;

/// <summary>Serves the account screens: checks accounts without entering the game, and knows the device.</summary>
public sealed partial class AccountMgr : Manager<AccountMgr>
{
    public enum enLoginActionType
    {
        Login,

        /// <summary>The account is only looked up, to bind it or to change over to it.</summary>
        Verify,
    }

    /// <summary>Who waits for an account that is only looked up. A new question takes the place of the last one.</summary>
    UIEventCallback? m_verifyCb;

    public enLoginActionType loginActionType { get; set; }

    /// <summary>Whether players can be led to where the game is sold and judged.</summary>
    public static bool HasMarket => IHost.Current is not null || MarketPage != "";

    static string MarketPage => ResourceManager.serverConfig.GetString("store_page_url");

    public string GetDeviceUniqueIdentifier() => Device.Id;

    /// <summary>Opens the game's page in the store that it came from.</summary>
    public void GoToMarketDetail()
    {
        var isOpen = UserPlatformMgr.instance.m_loginAdapter is HmsSignInAdapter
            ? HostAdapter.Call("HmsHelper.startHuaweiAppGallery", ResourceManager.serverConfig.GetString("appID"))
            : HostAdapter.Call("GoogleSignInFragment.goToGoogleMarket");
        if (!isOpen)
            WebPages.Open(MarketPage);
    }

    /// <summary>Has the player log in with another firm, and hands on who he is there.</summary>
    /// <param name="type">"google", "facebook" or "HW".</param>
    public void GetAccountLoginID(string type, UIEventCallback? cb, enLoginActionType actionType)
    {
        (loginActionType, m_verifyCb) = (actionType, cb);
        SignInAdapter? adapter = type switch
        {
            "google" => GlobalManager.sdk_node.CheckAddComponent<GoogleAuthAdapter>(),
            "facebook" => GlobalManager.sdk_node.CheckAddComponent<FBAdapter>(),
            "HW" => GlobalManager.sdk_node.CheckAddComponent<HmsSignInAdapter>(),
            _ => null,
        };
        if (adapter is not null)
            StartRoutine(SignIn(adapter));
    }

    /// <summary>An account has come. One that is to enter the game concerns the log-in alone.</summary>
    public void On_third_party_login_on_success(XEvent e)
    {
        if (loginActionType != enLoginActionType.Verify || e.ps.GetString("userID") == "")
            return;
        var cb = m_verifyCb;
        m_verifyCb = null;
        cb?.Invoke(e.ps);
    }

    /// <summary>Asks whether another firm's account opens a city, and tells the player when it doesn't.</summary>
    /// <param name="cb">Gets a "result": "ok" or not.</param>
    public void CheckFidIsExist(string fid, UIEventCallback? cb) =>
        GlobalManager.requestMgr.Request("UserAction.checkBindingExist", JsonTree.Create("fid", fid), (_, _, error, info) =>
        {
            var isKnown = error == "ok" && info.GetInt("is_exist") == 1;
            if (!isKnown)
                UIMgr.instance.ShowMessage("account_binding_tips14");
            cb?.Invoke(JsonTree.Create("result", isKnown ? "ok" : "failue")); // sic
        }, isHandleError: true);

    /// <summary>Tries an e-mail address with its password or with a code. What is wrong the player is told, and nobody else.</summary>
    public void CheckFidIsRight(string l_mail, string pw, string code, UIEventCallback cb) => Ask("ClientAction2.checkAccounts",
        code == "" ? JsonTree.Create("fid", l_mail, "pw", ZemActivityController.Digest(pw), "lang", LocalizationMgr.languageShortCode)
            : JsonTree.Create("l_mail", l_mail, "code", code, "lang", LocalizationMgr.languageShortCode),
        _ => cb(JsonTree.Create("result", "ok")));

    IEnumerator SignIn(SignInAdapter adapter)
    {
        yield return StartRoutine(adapter.StartInitLogin(new()));
        var login = this.StartCoroutine<JsonTree>(adapter.StartLogin(new()));
        yield return login.coroutine;
        if (login.Value?.GetString("error") != "event_mode")
            UIMgr.instance.ShowMessage("s_login_platform_not_inited");
    }
}
