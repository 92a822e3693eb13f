/*
 * Takes a phone number and password, checks them on the device, and either shows the first fault
 * or hands both to Account.SwitchPhone.
 */
namespace Crownmere;

/// <summary>Logs in with a phone number and its password.</summary>
public sealed class UISwitchLoginPhone : XUI
{
    const int ShortestNumber = 5;

    public UISwitchLoginPhone() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("SwitchLoginPhoneUI");

    public override void OnStart()
    {
        base.OnStart();
        // Spaces around the number are dropped, but the password goes on exactly as typed.
        xButton("loginBtn").SetListener(_ => LogIn(xWidget<TextInput>("phoneNumLab").Value.Trim(), xWidget<TextInput>("phonePWLab").Value));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xWidget<TextInput>("phoneNumLab").Value = xWidget<TextInput>("phonePWLab").Value = "";
    }

    static void LogIn(string number, string password)
    {
        // The order decides which fault is shown: "1234" is too short and gives Maincity_424 even
        // if the password is empty too.
        var fault = number.Length < ShortestNumber ? "Maincity_424" : number == Account.BoundPhone ? "msg_no_switch"
            : password == "" ? "Maincity_426" : "";
        if (fault != "")
            UIMgr.instance.ShowMessage(fault);
        else
            Account.SwitchPhone(number, password);
    }
}
