namespace Crownmere;

/// <remarks>What the player is told when the server or the way to it refuses him, and how he comes to another try.</remarks>
public sealed partial class PuxUserPlatformLoginState
{
    const string Index = "IndexAction.index";
    const string Title = "word_FriendlyNotice";
    const string AccountGone = "msg_code_1108";
    const string TriesOver = "account_tries_over";

    void OnLoginBroke(XEvent e)
    {
        isEntering = false;
        var error = e.ps.GetString("error");
        var method = e.ps.GetString("Method");
        var info = e.ps.GetTree("info");
        var isNotice = e.ps.GetInt("msgPop") == 1;
        if (error != AccountGone)
            GlobalManager.LogException(new InvalidOperationException($"Error Login   error={error}   method:{method}"),
                JsonTree.Create("progress", $"{UIUpdate.curCode}"));

        switch (error)
        {
            // A guest's city isn't his. Where passwords can't be kept, he is asked for his at each start.
            case "tcp_msg_10011" or TriesOver when PlayerPrefs.GetString("login_platform_id") == AccountController.Phone:
                TellWrongPassword(error);
                UISwitchLoginPhone.Show(false);
                break;
            // The form that he has filled in still waits.
            case "tcp_msg_10011" when Platform.m_loginAdapter is BriselPlatformAdapter:
                UIMgr.instance.ShowMessage("error_account");
                break;
            // Only the game's own accounts have a guest to fall back on. Others would give the same answer for ever.
            case "tcp_msg_10011" when Platform.m_loginAdapter is MobilePlatformAdapter:
                GlobalManager.LogError(error);
                TryAsGuest();
                break;
            // A kingdom that takes nobody in would say so for ever, and his own city waits.
            case "msg_code_1" when method == Index && m_statePs?.GetString("world") is { Length: > 0 }:
                UICommonTip.ShowUI(Title, "kingdom_takes_nobody", _ => TryAtHome());
                break;
            // Nobody else has used a code that this device can't keep.
            case "codeFlase" when method == Index && SecretStore.Get("l_mail_code") == "": // sic
                UISwitchMailLogin.Show(false);
                break;
            case "codeFlase" when method == Index:
                GlobalManager.LogError(error);
                UIEmailLoginError.ShowUI(Title, "otherEqi", _ => TryAsGuest());
                break;
            case "del_account":
                UIDeleteAccountPrompt.Show(info.GetString("uid"), "", info.GetString("code"), false);
                break;
            case AccountGone when isNotice:
                UIDeleteAccountPrompt.Show(info.GetString("uid"), error, info.GetString("code"), true);
                break;
            case "s_core_update_prompt" when isNotice:
                loginState = LoginState.None;
                UIMgr.instance.ShowOKCancelMessageBox(error, static () => WebPages.Open(ResourceManager.statusCfg.GetString("url")),
                    () => OfferAnotherTry("login_given_up"), Localization.Get(Title));
                break;
            case var _ when isNotice:
                UICommonTip.ShowUI(Title, error, _ => TryAgain(), data: info);
                break;
            case "pw_uid_error" or "wold_Email_not_linked" or TriesOver
                when method == Index && PlayerPrefs.GetString("login_platform_id") == "PASSWORD":
                TellWrongPassword(error);
                UISwitchMailLogin.Show(false);
                break;
            default:
                UICommonTip.ShowUI(Title, "tcp_msg_10012", _ => TryAgain(), $"{UIUpdate.curCode}");
                break;
        }
    }

    static void TellWrongPassword(string error)
    {
        if (error == TriesOver)
            UIMgr.instance.ShowMessage(error);
        else if (SecretStore.Get("userPW") != "")
            UIMgr.instance.ShowMessage("error_account");
    }

    /// <summary>The guest of this device has his own city. Another account had chosen where to go.</summary>
    void TryAsGuest()
    {
        PlayerPrefs.SetString("login_platform_id", "");
        TryAtHome();
    }

    /// <summary>Goes where the account was last, and no longer into the kingdom that was chosen.</summary>
    void TryAtHome()
    {
        m_statePs?.Remove("world");
        TryAgain();
    }

    void TryAgain()
    {
        loginState = LoginState.None;
        EnterGame(null);
    }
}
