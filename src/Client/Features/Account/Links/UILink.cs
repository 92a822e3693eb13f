namespace Crownmere;

/// <summary>The player's account: what it is linked to, so that his city can always be found again, and the ways to another one.</summary>
public sealed class UILink : XUI
{
    const int RowHeight = 70;
    const string Mail = "Email";

    readonly Row[] m_rows;

    public UILink()
    {
        m_modal = MODAL_TYPE.MODAL_WITH_DARK;
        m_rows =
        [
            new(Mail, "Email", "account_mail", static () => Activities.IsBindEmail() ? Activities.BoundMail : "", TapMail),
            new("Phone", "Cellphone", "account_phone", static () => Account.BoundPhone, TapPhone),
            OfFirm("Google", "GP"),
            OfFirm("Facebook", "FB"),
        ];
    }

    /// <summary>A way to secure the account.</summary>
    /// <param name="Linked">What it is linked to; "" for nothing.</param>
    /// <param name="IsOfFirm">Another firm's account, which takes an application that knows the firm.</param>
    sealed record Row(string Name, string Icon, string Text, Func<string> Linked, Action Tap, bool IsOfFirm = false);

    public static void ShowUI() => Account.GetLinkInfo(static info => UIMgr.instance.ShowUI("LinkUI", info));

    public override void OnStart()
    {
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Update_Email_Bind, this, _ => Refresh());
        xButton("Delete").SetListener(static _ => UIDeleteAccount.Show());
        xButton("takeBtn").SetListener(static _ => UISwitch.Offer(UISwitch.ShowUI));
    }

    protected override void Refresh()
    {
        xWidget<XLordHeadIcon>("LordHeadNew").SetSelfHead();
        xLabel("name").SetText(Markup.Escape(Player.GetString("lord.name")));
        xLabel("server").SetText(Localization.Get("account_realm", WorldMap.GetHomeKid()));
        xLabel("id").SetText(Localization.Get("account_id", Lord.uid));
        var isSafe = Account.CheckAccountState();
        xSubObject("shield").SetActive(isSafe);
        xSubObject("warning").SetActive(!isSafe);
        xLabel("state").SetText(isSafe ? Tints.Better + Localization.Get("Mobile_Accsetting_10") + "[-]"
            : Tints.Worse + Localization.Get("Mobile_Accsetting_11") + "[-]");
        xLabel("desc").SetTextKey(isSafe ? "account_safe_words" : "vul_binding_tips6");
        // Whoever has a phone account logs in with that alone.
        var rows = Array.FindAll(m_rows, static row => row.Name == Mail ? ZemActivityController.BindMailIsOpen()
            : !row.IsOfFirm || Account.BoundPhone == "" && (IHost.Current is not null || row.Linked() != ""));
        topFrame!.FitTo(xWidget<Widget>("Btns"), rows.Length * RowHeight);
        xWidget<XList>("Btns").Fill(rows, static (element, row) =>
        {
            var linked = row.Linked();
            element.Name = row.Name;
            element.GetWidget<Sprite>("icon").SetSpriteName($"icon_{row.Icon}@Copper");
            element.GetWidget<Label>("kind").SetTextKey(row.Text);
            element.GetWidget<Label>("tip").SetText(linked == "" ? Localization.Get("Maincity_495") : Markup.Escape(linked));
            element.GetElement("linked").SetActive(linked != "");
            element.GetElement("open").SetActive(linked == "");
            element.SetListener(_ => row.Tap());
        });
    }

    Row OfFirm(string name, string firm) =>
        new(name, name, "account_" + name, () => Account.NameAt(firm), () => TapFirm(firm), IsOfFirm: true);

    void TapFirm(string firm)
    {
        if (Account.NameAt(firm) != "")
            UIMgr.instance.ShowMessage("Maincity_494_new");
        else
            Account.Bind(firm, WhileOpen(_ =>
            {
                UIMgr.instance.ShowMessage("Maincity_428");
                Account.GetLinkInfo(WhileOpen(_ => Refresh()));
            }));
    }

    static void TapMail()
    {
        if (!Activities.IsBindEmail())
            UIWelfareActivity.Show(UIWelfareActivity.WelfareActivityConst.BindMail, force: true);
        else
            UIMgr.instance.ShowMessageBox(Localization.Get("account_linked_mail", Markup.Escape(Activities.BoundMail)),
                MessageBoxMode.CUSTOM_CLOSE, ["emailBindNew", "word_change_password"], static answer =>
                {
                    if (answer.GetInt("btnIndex") == 1)
                        UIBindMail.Show(UIBindMail.ChangeAddress);
                    else
                        UIBindMailSetPassWord.Show(UIBindMailSetPassWord.NewPassword);
                });
    }

    static void TapPhone()
    {
        if (Account.BoundPhone == "")
            UIMgr.instance.ShowMessage("msg_web_mobile");
        else
            UIMgr.instance.ShowMessageBox(Localization.Get("mobile_tips1", Markup.Escape(Account.BoundPhone)),
                MessageBoxMode.CUSTOM_CLOSE, ["account_unlink"], static _ => UIUnBindPhone.Show());
    }
}
