using System.Collections;

namespace Crownmere;

/// <summary>
/// The log-in: lets an adapter say who plays, gets leave from the server and starts the way into the world. Every log-in
/// that fails, also later ones, comes back here by an event.
/// </summary>
public sealed partial class PuxUserPlatformLoginState(string name, XSmartBehaviour owner) : GameState(name, owner)
{
    const string Mail = "MAIL";
    const string Apple = "SignInWithApple";

    /// <summary>The only lord that an account has.</summary>
    public const string Lord = "1001";

    public LoginState loginState { get; set; }

    /// <summary>An account is on its way in. What its firm says after that is late, and so is a second click on the form.</summary>
    public bool isEntering { get; private set; }

    static UserPlatformMgr Platform => UserPlatformMgr.instance;

    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        isEntering = false;
        UIMgr.instance.ResetAllUI("UpdateUI");
        CityMgr.instance.TurnBack();
        if (GlobalManager.main_actor is { } old)
        {
            ZemSocketController.isStartTcp = false;
            // At once, since none of his controllers could go on without him.
            old.DestroyNow();
            GlobalManager.main_actor = null!;
        }
        GlobalManager.eventService.SetEventListener("third_party_login_on_success", m_owner, OnThirdPartyLoginSuccess);
        GlobalManager.eventService.SetEventListener(CommonEventName.Login_Process_Break, m_owner, OnLoginBroke);

        if (cfg.GetSubJsonTree("GmInfo") is { } admin)
            m_owner.StartRoutine(DoEnterWorldGMInfo(admin.GetString("admintouid"), admin.GetString("worldid"),
                admin.GetString("adminsid")));
        else if (cfg.GetBool("switch_server"))
        {
            ShowStartScreen();
            m_owner.StartRoutine(DoEnterWorld());
        }
        else if (cfg.GetBool("switch_lang") || GlobalManager.currentScene.GetString("scene_name") == "zhucheng")
            LoadingMgr.instance.LoadScene("Empty", null, OnSceneLoadOver);
        else
            m_owner.StartRoutine(OnSceneLoadOver("", JsonTree.Empty));
    }

    public IEnumerator OnSceneLoadOver(string name, JsonTree ps)
    {
        GlobalManager.PlayBackGroundMusic(ConfigManager.misc.GetString("bgm_main"));
        m_startOK = true;
        if (!UIMgr.instance.IsUIActive("UpdateUI"))
            UIMgr.instance.ResetAllUI();
        if (ResourceManager.serverConfig.GetBool("show_select_lang") && PlayerPrefs.GetString("had_select_lang") == "")
            PlayerPrefs.SetString("had_select_lang", "selected");
        if (ResourceManager.serverConfig.GetBool("auto_enter_game"))
        {
            ShowStartScreen();
            EnterGame(null);
        }
        else
            UIPlatformLogin.Show(this);
        yield break;
    }

    /// <summary>Logs in, unless that is going on already.</summary>
    public void EnterGame(JsonTree? param)
    {
        if (loginState == LoginState.None)
            m_owner.StartRoutine(LogIn(param ?? JsonTree.Empty));
    }

    /// <summary>Nobody came in. Where the game logs in by itself, the player would see no button for another try.</summary>
    public void OfferAnotherTry(string message)
    {
        UIPlatformLogin.Show(this);
        UIMgr.instance.ShowMessage(message);
    }

    /// <summary>Takes over what an adapter found out about the player, remembers it and enters the world.</summary>
    public IEnumerator OnThirdPartyLoginReturn(JsonTree res)
    {
        Platform.SelectPayPlatformAdapter();
        var (way, user) = (res.GetString("login_platform_id"), res.GetString("userID"));
        if (way != Mail)
        {
            if (user == "")
            {
                GlobalManager.LogError(Platform.curLoginChannelID + " login return invalid user id");
                isEntering = false;
                if (way == Apple)
                    m_owner.DelayCall(0.1f, _ => EnterGame(JsonTree.Create("ForceLoginOld", true)));
                else
                    OfferAnotherTry("login_given_up");
                yield break;
            }
            if (Platform.IsTestAccount(user))
                PlayerPrefs.SetInt("test_device", 1);
        }
        res["user_name"] = res.GetString("user_name");
        res["channel"] = ResourceManager.clientConfig.GetString("channel");
        res["publisher"] = Platform.publisherName;
        res["login_platform_id"] = way == "" ? Platform.curLoginChannelID : way;
        res["client_ver"] = VersionNo.core_version_string;
        res["recharge_shop_id"] = Platform.curRechargeShopID;
        res["rtt"] = ResourceManager.instance.rtt;
        GlobalManager.eventService.FireEvent("third_platform_login");
        GlobalManager.userInfo = res;

        if (ResourceManager.serverConfig.GetBool("show_advice"))
        {
            yield return m_owner.StartRoutine(UIMgr.instance.ShowUIAsync("GameAdviceUI", JsonTree.Empty, false));
            yield return new WaitSeconds(2.5f);
        }
        m_owner.StartRoutine(DoEnterWorld());
        if (way != Mail)
        {
            PlayerPrefs.SetString("userID", user);
            SecretStore.Set("userPW", res.GetString("userPW"));
        }
        PlayerPrefs.SetString("login_platform_id", res.GetString("login_platform_id"));
    }

    /// <summary>Asks the server to let the account in, then starts the way into the world.</summary>
    public IEnumerator DoEnterWorld() =>
        Enter(GlobalManager.requestMgr.Login(new(), m_statePs?.GetString("world") ?? ""), static () => { });

    /// <summary>Lets an administrator into the world who enters as another player.</summary>
    public IEnumerator DoEnterWorldGMInfo(string uid, string k, string gmid) =>
        Enter(GlobalManager.requestMgr.LoginGMTest(JsonTree.Create("admintouid", uid, "worldid", k, "adminsid", gmid)),
            static () => UIMgr.instance.ShowMessage(Localization.Get("tcp_msg_10012") + "test"));

    IEnumerator Enter(IEnumerator asking, Action onRefused)
    {
        var visit = m_statePs;
        var login = m_owner.StartCoroutine<JsonTree>(asking);
        yield return login.coroutine;
        // Somebody else logs in by now.
        if (m_statePs != visit)
            yield break;
        if (login.Value is null)
        {
            isEntering = false;
            onRefused();
            yield break;
        }
        yield return CityMgr.instance.StartRoutine(CityMgr.instance.MainActorLogin(Lord));
        if (login.Value.GetInt("have_lord", 1) == 0 && GlobalManager.main_actor.IsAlive())
            GlobalManager.eventService.FireEvent("role_create");
    }

    IEnumerator LogIn(JsonTree param)
    {
        (loginState, isEntering) = (LoginState.Logining, false);
        HttpController.RequestTimeout = TimeSpan.FromSeconds(15);
        ResourceManager.InitServerUrl();
        PlayerPrefs.SetInt("in_login", 1);
        GlobalManager.eventService.FireEvent("start_login");
        AccountMgr.instance.loginActionType = AccountMgr.enLoginActionType.Login;
        var request = new JsonTree();
        if (param.ContainsKey("ForceLoginOld"))
            request["ForceLoginOld"] = param["ForceLoginOld"];
        ShowProgress();

        var login = Platform.m_loginAdapter is { } adapter ? m_owner.StartCoroutine<JsonTree>(adapter.StartLogin(request)) : null;
        if (login is not null)
            yield return login.coroutine;
        loginState = LoginState.None;
        // An adapter that broke, or none at all, is as bad as one that could not start.
        var result = login?.Value ?? JsonTree.Create("error", "init_error");
        switch (result.GetString("error"))
        {
            case "ok":
                yield return m_owner.StartRoutine(OnThirdPartyLoginReturn(result));
                break;
            case "state_error" or "login_cancelled" or "event_mode":
                GlobalManager.Log(result.GetString("error"));
                break;
            case "initing" or "init_error":
                OfferAnotherTry("s_login_platform_not_inited");
                break;
            case var problem:
                OfferAnotherTry(problem);
                break;
        }
    }

    void OnThirdPartyLoginSuccess(XEvent e)
    {
        // A late second answer doesn't tear anybody out of the game.
        if (AccountMgr.instance.loginActionType != AccountMgr.enLoginActionType.Login || GlobalManager.currentState != this || isEntering)
            return;
        isEntering = true;
        ShowProgress();
        m_owner.StartRoutine(OnThirdPartyLoginReturn(e.ps));
    }

    /// <summary>The way into the world needs it: it says how far that has come, and asks before a pause of the server.</summary>
    static void ShowStartScreen()
    {
        if (!UIMgr.instance.IsUIActive("UpdateUI"))
            UIUpdate.Show();
    }

    static void ShowProgress() =>
        GlobalManager.eventService.FireEvent(CommonEventName.ShowUpdateUIProgress, JsonTree.Create("isShow", true));
}
