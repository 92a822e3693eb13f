/*
 * Supplies ready-made openings for the account and log-in screens, keyed by the name of the
 * screen, some with a few words more for a special case. An entry that needs a certain player or
 * setting writes the made-up values first and opens the screen after that, since several screens
 * read them while they open. Two entries switch a server setting on for the showing and hand
 * Samples.Then a callback that sets it to false. OfBound does the groundwork for the entries that
 * need a player with an e-mail address.
 */
namespace Crownmere;

/// <summary>What can stand between a player and his city.</summary>
sealed class AccountSamples : ISamples
{
    public string[] OnlyHere => ["ActorCreateUI", "SelectLangUI", "UpdateResource"];

    /// <summary>
    /// Reading this builds a new dictionary, but nothing opens and no player data changes until an
    /// entry's action is run.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["PlatformLoginUI"] = static () => UIPlatformLogin.Show(GlobalManager.currentState!),
        ["ActorCreateUI"] = UIActorCreate.ShowUI,
        ["EmailLoginErrorUI"] = static () => UIEmailLoginError.ShowUI("word_FriendlyNotice", "otherEqi", null),
        ["SelectLoginPlatformUI"] = static () => UISelectLoginPlatform.Show(static _ => { },
            [JsonTree.Create("name", "Guest", "type", "mobile"), JsonTree.Create("name", "account_mail", "type", "MAIL")]),
        ["SwitchMailLoginUI"] = static () => UISwitchMailLogin.Show(true),
        ["SwitchMailLoginUI at the gate"] = static () => UISwitchMailLogin.Show(false),
        ["BindMailSetPassWordUI"] = static () => UIBindMailSetPassWord.Show(UIBindMailSetPassWord.First),
        ["BindMailSetPassWordUI anew"] = static () => OfBound(static () => UIBindMailSetPassWord.Show(UIBindMailSetPassWord.NewPassword)),
        ["BindMailUI"] = static () => OfBound(static () => UIBindMail.Show(UIBindMail.ChangeAddress)),
        ["LoginUI"] = UIMarloLogin.Show,
        ["LoginUI for old lords"] = static () =>
        {
            // UIMarloLogin.OnShow takes this setting to show "bind" and hide "guest", so it has to
            // be true before the screen is opened.
            ResourceManager.serverConfig["show_marlo_bind_account"] = true;
            UIMarloLogin.Show();
            // The screen reads it when it opens.
            Samples.Then("LoginUI", static _ => ResourceManager.serverConfig["show_marlo_bind_account"] = false);
        },
        ["MarloChangePasswordUI"] = UIMarloChangePassword.Show,
        ["PlatformLoginUI with guests"] = static () =>
        {
            ResourceManager.serverConfig["show_guest_login"] = true;
            // UIPlatformLogin keeps the state only if it is a PuxUserPlatformLoginState; in any
            // other state the screen still opens, but its log-in buttons do nothing.
            UIPlatformLogin.Show(GlobalManager.currentState!);
            Samples.Then("PlatformLoginUI", static _ => ResourceManager.serverConfig["show_guest_login"] = false);
        },
        ["RegisterUI"] = UIMarloRegister.Show,
        ["MarloBindActorUI"] = UIMarloBindActor.Show,
        ["MarloBindActor2UI"] = static () => PublisherLoginMgr.instance.StartBind(AccountMgr.instance.GetDeviceUniqueIdentifier()),
        ["GuideBindUI"] = UIGuideBind.ShowUI,
        ["MarloBindLoginUI"] = UIMarloBindLogin.Show,
        ["MigrationNoticeUI"] = static () =>
        {
            // UIMigrationNotice counts down to this time less one: 200,000 ahead starts at
            // 199,999. The address below makes its button appear and rules out the "desc2" text.
            Player.SetInt("migrate_ed_time", Now + 200_000, false);
            Player.SetString("migrate_url", "https://crownmere.example/move", false);
            UIMigrationNotice.ShowUI();
        },
        ["NewServerTipsUI"] = static () =>
        {
            // Realm 3 must be in the list, or this line throws. A start just ahead of now ranks it
            // above realms that are already open when IsNewestKingdom looks for the latest.
            Player.GetSubJsonTreeList("serverInfo.server").Find(static server => server.GetInt("kid") == 3)!["start_time"] = Now + 60;
            // Opened by name because UINewServerTips.Show passes no data: "kid" fills the realm's
            // label and "t" its date.
            UIMgr.instance.ShowUI("NewServerTipsUI", JsonTree.Create("kid", 3, "t", Now));
        },
        ["SelectServerUI"] = static () => UISelectServer.Show(""),
        ["LinkUI"] = UILink.ShowUI,
        ["LinkUI linked"] = static () => OfBound(UILink.ShowUI),
        ["LinkUI of a firm"] = static () =>
        {
            // "GP" is among the ways that CheckAccountState looks for, so the player now counts as
            // one who can find his account again.
            Player.SetSubJsonTree("binding_data.binding_data", JsonTree.Create("GP", "aldric"), false);
            Player.SetSubJsonTree("binding_data.binding_name", JsonTree.Create("GP", "Aldric Thorne"), false);
            // The window gets the parent node, which holds both the ids and the names, so both
            // must be written before it is read.
            UIMgr.instance.ShowUI("LinkUI", Player.GetSubJsonTree("binding_data")!);
        },
        ["SwitchUI"] = UISwitch.ShowUI,
        ["SwitchUI of another account"] = static () =>
        {
            PlayerPrefs.SetString("login_platform_id", "PASSWORD");
            UISwitch.ShowUI();
        },
        ["SwitchLoginPhoneUI"] = static () => UISwitchLoginPhone.Show(true),
        ["SwitchLoginPhoneUI at the gate"] = static () => UISwitchLoginPhone.Show(false),
        ["UnBindPhoneUI"] = UIUnBindPhone.Show,
        ["DeleteAccountUI"] = UIDeleteAccount.Show,
        ["DeleteAccountTipUI"] = static () =>
        {
            Player.SetInt("del_account_time", Now + 400_000, false);
            UIDeleteAccountTip.Show();
        },
        ["MaintenanceUI"] = static () => UIMaintenance.Show(JsonTree.Create("key", "server_pause_notice",
            "stime", TimeMgr.instance.GetTimeStamp() + 600, "etime", TimeMgr.instance.GetTimeStamp() + 4200)),
        ["DeleteAccountPromptUI"] = static () => UIDeleteAccountPrompt.Show("1001", "", "account_begin_anew", false),
    };

    /// <summary>Shows a screen of a player who has an e-mail address.</summary>
    static void OfBound(Action show)
    {
        // The address goes in before show runs, so that the screen finds it from its first
        // drawing.
        Player.SetSubJsonTree("mailBindInfo", JsonTree.Create("mail_bind", 1, "mail", "aldric@crownmere.example"), false);
        show();
    }

    // It stays only while something arrives.
    public Dictionary<string, string[]> Meant => new()
    {
        ["UpdateResource"] = ["It doesn't open."],
        // The number of the account.
        ["DeleteAccountPromptUI"] = ["bare number Message"],
    };
}
