using System.Collections;

namespace Crownmere;

/// <summary>Logs in with an account of another firm, whose class in the application does the work, or as a guest of this device.</summary>
public abstract class SignInAdapter : HostAdapter
{
    const string Guest = "1", Account = "2", NoChoice = "0", Mode = "login_mode", InLogin = "in_login";

    string m_loginMode = NoChoice;

    /// <summary>What the firms differ in.</summary>
    protected abstract SignInService Service { get; }

    public override string GetLoginPlatformName() => Service.Name;

    public override IEnumerator StartLogin(JsonTree req)
    {
        m_loginMode = Service.KnowsGuests ? PlayerPrefs.GetString(Mode, NoChoice) : NoChoice;
        if (m_loginMode == Guest)
        {
            // Whoever links an account wants that of the firm: a guest's would be lost with the device.
            var isGuest = AccountMgr.instance.loginActionType == AccountMgr.enLoginActionType.Login;
            if (isGuest)
            {
                var question = this.StartCoroutine<string>(UIMgr.instance.ShowOKCancelMessageBoxAsync("s_is_anonymity_login"));
                yield return question.coroutine;
                isGuest = question.Value == "ok";
            }
            m_loginMode = isGuest ? Guest : Account;
        }
        if (m_loginMode == Guest)
            Enter(Device.Id, "", null);
        else if (!Call(Service.Class + ".SignIn", Service.ClientId == "" ? [] : [ResourceManager.serverConfig.GetString(Service.ClientId)]))
        {
            yield return Result(NotReady);
            yield break;
        }
        yield return Result(Later);
    }

    public override IEnumerator StartLogout()
    {
        if (Service.KnowsGuests)
            PlayerPrefs.SetString(Mode, NoChoice);
        Call(Service.Class + ".SignOut");
        if (Service.LeavesAtOnce)
            GlobalManager.GotoState(LogInState);
        yield break;
    }

    /// <param name="answer">The account, which no log may hold.</param>
    protected void OnSignedIn(string answer)
    {
        if (JsonTree.Parse(answer) is { } account && (!Service.OnlyWhenAsked || PlayerPrefs.GetInt(InLogin) == 1))
            Enter(account.GetString(Service.Id), account.GetString("Token"), account.GetString("DisplayName"));
    }

    protected void OnSignedOut(string answer)
    {
        var error = JsonTree.Parse(answer)?.GetString("error");
        if (error == "ok" || !Service.KnowsGuests)
            GlobalManager.GotoState(LogInState);
        else if (error is not null)
            UIMgr.instance.ShowMessage(error);
    }

    void Enter(string user, string token, string? name)
    {
        PlayerPrefs.SetInt(InLogin, 0);
        if (Service.KnowsGuests)
            PlayerPrefs.SetString(Mode, m_loginMode);
        var account = JsonTree.Create("userID", user, "login_d_uid", Device.Id, "login_platform_id", Service.Name);
        if (name is not null)
            account["user_name"] = name;
        if (token != "")
            account["token"] = token;
        Succeed(account);
    }
}

/// <param name="Name">The firm, as the server knows it.</param>
/// <param name="Class">Its class in the application.</param>
/// <param name="Id">What it calls the account's id.</param>
/// <param name="ClientId">The setting with the game's own id there.</param>
/// <param name="KnowsGuests">The player may also enter without an account.</param>
/// <param name="OnlyWhenAsked">An account that comes by itself changes nothing.</param>
/// <param name="LeavesAtOnce">Logging out doesn't wait for an answer.</param>
public sealed record SignInService(string Name, string Class, string Id, string ClientId = "", bool KnowsGuests = true,
    bool OnlyWhenAsked = false, bool LeavesAtOnce = false);
