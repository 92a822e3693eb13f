namespace Crownmere;

/// <summary>Has the player prove that the old e-mail address is his, before he may link another one.</summary>
public sealed class UIBindMail : XUI
{
    /// <summary>What the player has come for; another address is the only thing there is.</summary>
    public const int ChangeAddress = 3;

    public UIBindMail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    MailCode Code => xWidget<MailCode>("code");

    public static void Show(int type) => UIMgr.instance.ShowUI("BindMailUI", JsonTree.Create("type", type));

    public override void OnStart()
    {
        var mail = xWidget<TextInput>("MailInput");
        mail.IsLocked = true;
        Code.SetUp(mail, static (_, then) => ZemActivityController.SendChangeCode(then));
        xButton("takeBtn").SetListener(_ => Confirm());
    }

    public override void OnShow(XEvent e)
    {
        xWidget<TextInput>("MailInput").Value = Activities.BoundMail;
        Code.Clear();
    }

    void Confirm()
    {
        if (Code.Value == "")
            UIMgr.instance.ShowMessage("enterCode");
        else
            Activities.CheckChangeCode(Code.Value, WhileOpen(_ =>
            {
                UIMgr.instance.ShowMessage("mail_choose_new");
                UIBindMailSetPassWord.Show(UIBindMailSetPassWord.NewAddress);
                CloseUI();
            }));
    }
}
