namespace Crownmere;

/// <summary>Logs in with an e-mail address, and either its password or a code that is sent there.</summary>
public sealed class UISwitchMailLogin : XUI
{
    const string ByPassword = "btn1", ByCode = "btn2";

    public UISwitchMailLogin() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    bool MayClose => viewData!.GetBool("needClose");

    /// <param name="needClose">The player is in the game and may stay as he is.</param>
    public static void Show(bool needClose) => UIMgr.instance.ShowUI("SwitchMailLoginUI", JsonTree.Create("needClose", needClose));

    /// <summary>Goes back to the city that belongs to this device.</summary>
    internal static void GoOnAsGuest()
    {
        PlayerPrefs.SetString("login_platform_id", "");
        LogInAnew();
    }

    /// <summary>From now on this device logs in with an address and its password, of which it keeps no more than the digest.</summary>
    internal static void Remember(string mail, string password) =>
        AccountController.Remember("PASSWORD", mail, ZemActivityController.Digest(password));

    public override void OnStart()
    {
        xWidget<UIToggleEx>("toggle").SetListener(ShowTab);
        foreach (var tab in (string[])["AccountPass", "VerificationCode"])
            Field(tab, "MailInput").SetInputCharacterLimitByCfg("bind_email");
        xWidget<MailCode>("code").SetUp(Field("VerificationCode", "MailInput"),
            static (mail, then) => ZemActivityController.ReqMailLoginCodeUnLogin(mail, "", then));
        xLabel("btn_forgetps").SetText($"[u]{Localization.Get("wold_forgetpassw_ord")}[/u]");
        xButton("btn_forgetps").SetListener(_ =>
            UIBindMailSetPassWord.Show(UIBindMailSetPassWord.Forgotten, Field("AccountPass", "MailInput").Value));
        xButton("btnGuest").SetListener(static _ => GoOnAsGuest());
        xButton("takeBtn").SetListener(_ => LogIn());
    }

    public override void OnShow(XEvent e)
    {
        foreach (var field in gameObject.GetComponentsInChildren<TextInput>(true))
            field.Value = field.gameObject.Name == "MailInput" && !MayClose ? LastMail() : "";
        xWidget<MailCode>("code").Clear();
        xSubObject("Close").SetActive(MayClose);
        // Whoever can't get in with his address would else be shut out for good.
        xSubObject("btnGuest").SetActive(!MayClose);
        xWidget<UIGridEx>("Grid").Reposition();
        // Whoever has come by a code so far needs another one, and may not know any password.
        var needsCode = !MayClose && PlayerPrefs.GetString("login_platform_id") == "MAIL";
        if (!MayClose || xWidget<UIToggleEx>("toggle").currentTab is null)
            xWidget<UIToggleEx>("toggle").SetTab(needsCode ? ByCode : ByPassword, false);
        ShowTab();
    }

    public override void OnEscape()
    {
        if (MayClose)
            base.OnEscape();
    }

    void ShowTab()
    {
        xSubObject("AccountPass").SetActive(IsByPassword());
        xSubObject("VerificationCode").SetActive(!IsByPassword());
    }

    void LogIn()
    {
        var mail = Field(IsByPassword() ? "AccountPass" : "VerificationCode", "MailInput").Value.Trim();
        var password = Field("AccountPass", "CodeInput").Value;
        var code = xWidget<MailCode>("code").Value;
        if (IsByPassword() ? !UIBindMailSetPassWord.IsEmailValid(mail) : !MailCode.MayBeMail(mail))
            UIMgr.instance.ShowMessage("rightEmail");
        else if (IsByPassword() && password == "")
            UIMgr.instance.ShowMessage("Maincity_426");
        else if (IsByPassword())
            AccountMgr.instance.CheckFidIsRight(mail, password, "", _ =>
            {
                Remember(mail, password);
                LogInAnew();
            });
        else if (code == "")
            UIMgr.instance.ShowMessage("enterCode");
        else
            AccountMgr.instance.CheckFidIsRight(mail, "", code, _ =>
            {
                PlayerPrefs.SetString("login_platform_id", "MAIL");
                PlayerPrefs.SetString("l_mail", mail);
                SecretStore.Set("l_mail_code", code);
                LogInAnew();
            });
    }

    bool IsByPassword() => xWidget<UIToggleEx>("toggle").currentTab?.gameObject.Name == ByPassword;

    TextInput Field(string tab, string name) => xSubObject(tab).GetWidget<TextInput>(name);

    /// <summary>The address with which this device was to log in.</summary>
    static string LastMail() => PlayerPrefs.GetString("login_platform_id") switch
    {
        "MAIL" => PlayerPrefs.GetString("l_mail"),
        "PASSWORD" => PlayerPrefs.GetString("userID"),
        _ => "",
    };

    static void LogInAnew() => GlobalManager.GotoState("UserPlatformLogin", restartSame: true);
}
