/*
 * Takes a phone number and password and logs in with them in one of two ways, chosen by the
 * "needClose" flag given to Show. In the game, SwitchPhone has the server check the password
 * before anything is stored; otherwise LogInAs stores the data and restarts the log-in at once.
 * The same flag decides whether the dialog can be closed or offers the guest button instead.
 */
namespace Crownmere;

/// <summary>Logs in with a phone number and its password.</summary>
public sealed class UISwitchLoginPhone : XUI
{
    public UISwitchLoginPhone() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The player is in the game and may stay as he is; else this device didn't get in with his phone.</summary>
    bool MayClose => viewData!.GetBool("needClose");

    public static void Show(bool needClose) => UIMgr.instance.ShowUI("SwitchLoginPhoneUI", JsonTree.Create("needClose", needClose));

    public override void OnStart()
    {
        xButton("btnGuest").SetListener(static _ => AccountController.LogInAs("", "", ""));
        xButton("loginBtn").SetListener(_ => LogIn(xWidget<TextInput>("phoneNumLab").Value.Trim(), xWidget<TextInput>("phonePWLab").Value));
    }

    public override void OnShow(XEvent e)
    {
        // Fills in the stored number only if the failed log-in was by phone, as "userID" may
        // otherwise hold an e-mail address.
        xWidget<TextInput>("phoneNumLab").Value = !MayClose && PlayerPrefs.GetString("login_platform_id") == AccountController.Phone
            ? PlayerPrefs.GetString("userID") : "";
        xWidget<TextInput>("phonePWLab").Value = "";
        xSubObject("Close").SetActive(MayClose);
        xSubObject("btnGuest").SetActive(!MayClose);
        xWidget<UIGridEx>("Grid").Reposition();
    }

    public override void OnEscape()
    {
        if (MayClose)
            base.OnEscape();
    }

    void LogIn(string number, string password)
    {
        // The first fault found is the one shown, and "" means none. The number already linked is
        // refused only in the game, since at log-in it is the very one to try again.
        var fault = !NameRules.IsNumber(number) ? "Maincity_424" : MayClose && number == Account.BoundPhone ? "msg_no_switch"
            : password == "" ? "Maincity_426" : "";
        if (fault != "")
            UIMgr.instance.ShowMessage(fault);
        else if (MayClose)
            Account.SwitchPhone(number, password);
        else
            AccountController.LogInAs(AccountController.Phone, number, password);
    }
}
