namespace Crownmere;

/// <summary>Gives the account an e-mail address and a password, or one of them anew. A code proves whose address it is.</summary>
public sealed class UIBindMailSetPassWord : XUI
{
    /// <summary>What the player has come for: a first address, another one, another password, or one in place of a forgotten one.</summary>
    public const int First = 0, NewAddress = 4, NewPassword = 5, Forgotten = 6;

    const string PasswordAllowedSymbols = "!@#$%^&*(),.";
    const int ShortestPassword = 8;

    static readonly Dictionary<int, string> s_titles = new()
    {
        [First] = "emailBind", [NewAddress] = "emailBindNew", [NewPassword] = "word_change_password", [Forgotten] = "word_change_password",
    };

    int m_type;

    public UIBindMailSetPassWord() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    TextInput Mail => xWidget<TextInput>("mail");

    string Password => xWidget<TextInput>("passInput1").Value;

    MailCode Code => xWidget<MailCode>("code");

    /// <param name="type">What the player has come for.</param>
    /// <param name="mail">The address that he has typed already.</param>
    public static void Show(int type, string mail = "") =>
        UIMgr.instance.ShowUI("BindMailSetPassWordUI", JsonTree.Create("type", type, "mail", mail));

    public static bool IsEmailValid(string email) => email.Contains('@') && email.Contains('.');

    public static bool IsPasswordAllowedChar(char c) => char.IsAsciiLetterOrDigit(c) || PasswordAllowedSymbols.Contains(c);

    public static bool PasswordContainsOnlyAllowedChars(string password) => password.All(IsPasswordAllowedChar);

    public static bool PasswordHasLetterDigitSymbol(string password) =>
        password.Any(char.IsAsciiLetter) && password.Any(char.IsAsciiDigit) && password.Any(PasswordAllowedSymbols.Contains);

    public override void OnStart()
    {
        Mail.SetInputCharacterLimitByCfg("bind_email");
        Code.SetUp(Mail, SendCode);
        xButton("btnOk").SetListener(_ => Confirm());
    }

    public override void OnShow(XEvent e)
    {
        m_type = e.ps.GetInt("type");
        foreach (var field in (TextInput[])[xWidget<TextInput>("passInput1"), xWidget<TextInput>("passInput2")])
            field.Value = "";
        Code.Clear();
        xLabel("title").SetTextKey(s_titles[m_type]);
        Mail.IsLocked = m_type == NewPassword;
        Mail.Value = Mail.IsLocked ? Activities.BoundMail : e.ps.GetString("mail");
        ShowTip("");
    }

    void SendCode(string mail, UIEventCallback then)
    {
        if (IsOldAddress(mail))
            UIMgr.instance.ShowMessage("msg_code_1603");
        else if (m_type is NewPassword or Forgotten)
            ZemActivityController.ReqMailPwdForgetCode(mail, then);
        else
            ZemActivityController.ReqBindMailCode(mail, m_type == NewAddress ? 1 : 0, then);
    }

    void Confirm()
    {
        var mail = Mail.Value.Trim();
        var password = Password;
        var fault = Fault();
        ShowTip(fault);
        if (fault != "")
            return;
        if (Code.Value == "")
            UIMgr.instance.ShowMessage("emailBindEnterCode");
        else if (IsOldAddress(mail))
            UIMgr.instance.ShowMessage("msg_code_1603");
        else if (m_type is NewPassword or Forgotten)
            ZemActivityController.ReqMailPwdReset(mail, password, Code.Value, Finish("word_set_ok"));
        else
            Activities.ReqBindMail(mail, Code.Value, m_type == NewAddress ? 1 : 0, password, Finish("bindOK"));
    }

    UIEventCallback Finish(string message) => WhileOpen(_ =>
    {
        UIMgr.instance.ShowMessage(message);
        CloseUI();
    });

    /// <summary>The text key of what is wrong with the address or the password; "" when all is well.</summary>
    string Fault() => (Mail.Value, Password, xWidget<TextInput>("passInput2").Value) switch
    {
        var (mail, _, _) when !IsEmailValid(mail) => "rightEmail",
        (_, "", _) or (_, _, "") => "Maincity_426",
        var (_, one, other) when one != other => "wold_Re_enter",
        (_, { Length: < ShortestPassword }, _) => "word_password_rule1",
        var (_, one, _) when !PasswordContainsOnlyAllowedChars(one) || !PasswordHasLetterDigitSymbol(one) => "word_password_rule2",
        _ => "",
    };

    bool IsOldAddress(string mail) => m_type == NewAddress && mail == Activities.BoundMail;

    /// <summary>Shows what is wrong, or else what the player gets for a first address.</summary>
    void ShowTip(string fault) => xLabel("tip").SetText(fault != "" ? $"{Tints.Worse}{Localization.Get(fault)}[-]"
        : m_type == First ? Localization.Get("bindMailgetBonus") : "");
}
