using System.Collections;

namespace Crownmere;

/// <summary>Logs in with an Apple account. The server knows such a player by his device, whose guest he is without one.</summary>
public sealed class AppleLoginAdapter : HostAdapter
{
    const string Class = "AppleSignIn", Done = "1", NotHere = "2";

    /// <summary>Whether this device knows such accounts.</summary>
    public static bool isSupportAppleSignIn() => Answer(Class + ".IsSupported") == "true";

    public override string GetLoginPlatformName() => "SignInWithApple";

    public override IEnumerator StartLogin(JsonTree req)
    {
        ZemBridge.instance.ShowWaiting(Class, true);
        var isAsked = Call(Class + ".SignIn");
        if (!isAsked)
            ZemBridge.instance.ShowWaiting(Class, false);
        yield return Result(isAsked ? Later : NotReady);
    }

    public override IEnumerator StartLogout()
    {
        yield return null;
    }

    /// <param name="answer">The account, which no log may hold, or in "Result" why there is none.</param>
    public void AppleSignInCallback(string answer)
    {
        ZemBridge.instance.ShowWaiting(Class, false);
        var (user, isLogIn) = (JsonTree.Parse(answer) ?? JsonTree.Empty,
            AccountMgr.instance.loginActionType == AccountMgr.enLoginActionType.Login);
        var account = JsonTree.Create("userID", "", "login_d_uid", Device.Id, "login_platform_id", GetLoginPlatformName());
        if (user.GetString("Result") == Done)
        {
            account[isLogIn ? "as_id" : "userID"] = user.GetString("Id");
            if (isLogIn)
                account["userID"] = Device.Id;
            (account["user_name"], account["token"]) = (user.GetString("DisplayName"), user.GetString("Token"));
        }
        else
            UIMgr.instance.ShowMessage(
                user.GetString("Result") == NotHere ? "no_support_Apple" : isLogIn ? "s_guest_login" : "cancel_sign_apple");
        Succeed(account);
    }
}
