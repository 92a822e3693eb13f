namespace Crownmere;

/// <summary>Gives an account of the publisher another password.</summary>
public sealed class UIMarloChangePassword : XUI
{
    public UIMarloChangePassword() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("MarloChangePasswordUI");

    public override void OnStart()
    {
        xWidget<TextInput>("username").Value = PublisherLoginMgr.UserName;
        xButton("ChangeBtn").SetListener(_ => Change());
    }

    public override void OnShow(XEvent e)
    {
        foreach (var field in (string[])["old_password", "new_password", "new_password_again"])
            xWidget<TextInput>(field).Value = "";
    }

    void Change()
    {
        var name = Read("username").Trim();
        var old = Read("old_password");
        var password = Read("new_password");
        var fault = name == "" ? "s_username_can_not_empty" : old == "" || password == "" ? "s_password_can_not_empty"
            : password != Read("new_password_again") ? "s_password_make_sure_not_correct" : "";
        if (fault != "")
            UIMgr.instance.ShowMessage(fault);
        else
            Ask("marloUserMgr/changePassword", JsonTree.Create("username", name, "password", old, "new_password", password), WhileOpen(_ =>
            {
                UIMgr.instance.ShowMessage("word_set_ok");
                CloseUI();
            }));
    }

    string Read(string field) => xWidget<TextInput>(field).Value;
}
