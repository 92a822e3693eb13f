namespace Crownmere;

/// <remarks>What the player is told when the server or the way to it refuses him, and how he comes to another try.</remarks>
public sealed partial class PuxUserPlatformLoginState
{
    const string Index = "IndexAction.index";
    const string Title = "word_FriendlyNotice";
    const string AccountGone = "msg_code_1108";

    void OnLoginBroke(XEvent e)
    {
        var (error, method, info) = (e.ps.GetString("error"), e.ps.GetString("Method"), e.ps.GetSubJsonTree("info"));
        var isNotice = e.ps.GetInt("msgPop") == 1;
        if (error != AccountGone)
            GlobalManager.LogException(new InvalidOperationException($"Error Login   error={error}   method:{method}"),
                JsonTree.Create("progress", $"{UIUpdate.curCode}"));

        switch (error)
        {
            case "tcp_msg_10011":
                GlobalManager.LogError(error);
                PlayerPrefs.SetString("userID", "");
                PlayerPrefs.SetString("login_platform_id", "");
                TryAgain();
                break;
            case "codeFlase" when method == Index: // sic
                GlobalManager.LogError(error);
                UIMgr.instance.ShowUI("EmailLoginErrorUI", JsonTree.Create("title", Title, "content", "otherEqi", "data", info,
                    "callback", (UIEventCallback)(_ =>
                    {
                        PlayerPrefs.SetString("login_platform_id", "");
                        TryAgain();
                    })));
                break;
            case "del_account":
                ShowDeletion(info, "", "", false);
                break;
            case AccountGone when isNotice:
                ShowDeletion(info, error, info?.GetString("code") ?? "", true);
                break;
            case "s_core_update_prompt" when isNotice:
                UICommonTip.ShowUI(Title, error, _ =>
                {
                    loginState = LoginState.None;
                    WebPages.Open(ResourceManager.statusCfg.GetString("url"));
                }, data: info);
                break;
            case var _ when isNotice:
                UICommonTip.ShowUI(Title, error, _ => TryAgain(), data: info);
                break;
            case "pw_uid_error" or "wold_Email_not_linked" when method == Index && PlayerPrefs.GetString("login_platform_id") == "PASSWORD":
                UIMgr.instance.ShowMessage("error_account");
                UIMgr.instance.ShowUI("SwitchMailLoginUI", JsonTree.Create("needClose", false));
                break;
            default:
                UICommonTip.ShowUI(Title, "tcp_msg_10012", _ => TryAgain(), $"{UIUpdate.curCode}");
                break;
        }
    }

    static void ShowDeletion(JsonTree? info, string content, string code, bool showServer) =>
        UIMgr.instance.ShowUI("DeleteAccountPromptUI",
            JsonTree.Create("uid", info?.GetString("uid") ?? "", "content", content, "code", code, "show_server", showServer));

    void TryAgain()
    {
        loginState = LoginState.None;
        EnterGame(null);
    }
}
