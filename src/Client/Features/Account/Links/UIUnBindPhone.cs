namespace Crownmere;

/// <summary>Takes the phone off the account, for whoever knows its password.</summary>
public sealed class UIUnBindPhone : XUI
{
    public UIUnBindPhone() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("UnBindPhoneUI");

    public override void OnStart()
    {
        xButton("unbindBtn").SetListener(_ =>
        {
            if (xWidget<TextInput>("phonePWLab").Value is { Length: > 0 } password)
                Account.UnBindPhone(password);
            else
                UIMgr.instance.ShowMessage("Maincity_431");
        });
    }

    public override void OnShow(XEvent e) => xWidget<TextInput>("phonePWLab").Value = "";
}
