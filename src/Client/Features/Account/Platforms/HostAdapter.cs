using System.Collections;

namespace Crownmere;

/// <summary>A way to log in that the application around the game knows. Without one it says that it isn't ready.</summary>
public abstract class HostAdapter : XSmartBehaviour, ILoginAdapter
{
    protected const string Later = "event_mode", NotReady = "init_error", LogInState = "UserPlatformLogin";

    public abstract string GetLoginPlatformName();

    public virtual IEnumerator StartInitLogin(JsonTree ps)
    {
        yield return null;
    }

    public abstract IEnumerator StartLogin(JsonTree req);

    public abstract IEnumerator StartLogout();

    public virtual IEnumerator StartExitGame()
    {
        GlobalManager.instance.AskQuit();
        yield return null;
    }

    protected static JsonTree Result(string error) => JsonTree.Create("error", error);

    /// <summary>Calls the application; false when there is none or it failed, and then the next try is as good as the first.</summary>
    protected internal static bool Call(string function, params string[] arguments) => Answer(function, arguments) is not null;

    /// <summary>Asks the application something; null when there is none or it failed.</summary>
    protected static string? Answer(string function, params string[] arguments)
    {
        try
        {
            return IHost.Current?.Call(function, arguments);
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex);
            return null;
        }
    }

    /// <summary>The player has given up, or wasn't let in.</summary>
    protected static void Fail(string error)
    {
        GlobalManager.Log(error);
        if (AccountMgr.instance.loginActionType == AccountMgr.enLoginActionType.Login
            && GlobalManager.currentState is PuxUserPlatformLoginState { isEntering: false } state)
            state.OfferAnotherTry("login_given_up");
    }

    protected static void Succeed(JsonTree account)
    {
        account["error"] = "ok";
        GlobalManager.eventService.FireEvent("third_party_login_on_success", account);
    }
}
