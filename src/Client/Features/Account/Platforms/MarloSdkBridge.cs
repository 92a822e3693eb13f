using System.Collections;

namespace Crownmere;

/// <summary>
/// Log-in and payment through a shop that is built into the application around the game. The shop also hears who plays there.
/// </summary>
/// <param name="name">The shop, as the server knows it.</param>
/// <param name="hasExit">It has a question of its own for players who leave.</param>
public abstract class MarloSdkBridge(string name, bool hasExit) : HostAdapter, IPayAdapter
{
    // What the lord did, in the reports to the shop.
    const int Entered = 0, Created = 1, Rose = 2, Left = 3;

    /// <summary>What the shop may say of a payment.</summary>
    static readonly string[] s_paid = ["currency_type", "price", "recharge_id", "diamond"];

    /// <summary>One tree for all log-ins: the game keeps it as the present account.</summary>
    protected JsonTree m_loginResult { get; } = new();

    protected string playerUID { get; set; } = "";

    protected bool isLogin { get; set; }

    protected JsonTree m_payReq { get; set; } = new();

    bool m_isInited;

    public override string GetLoginPlatformName() => name;

    public override IEnumerator StartInitLogin(JsonTree ps)
    {
        Init();
        yield return null;
    }

    public override IEnumerator StartLogin(JsonTree req)
    {
        yield return Result(!m_isInited ? "state_error" : Call("_login", "{}") ? Later : NotReady);
    }

    public override IEnumerator StartLogout()
    {
        if (isLogin)
            Call("logout", "{}");
        yield break;
    }

    public override IEnumerator StartExitGame()
    {
        if (!hasExit || !Call("_exit"))
            GlobalManager.instance.AskQuit();
        yield return null;
    }

    public IEnumerator StartPay(JsonTree req)
    {
        if (!m_isInited)
        {
            yield return Result("state_error");
            yield break;
        }
        AddBuyer(req);
        Order(req);
        yield return Result(Later);
    }

    public void ReplacementOrder(string purchaseJson) { }

    public void OnReInitPaySDK(XEvent xe) => GlobalManager.Log("OnReInitPaySDK " + xe.ps.GetString("msg"));

    public virtual void onLoginSuccess(string msg)
    {
        if (JsonTree.Parse(msg) is not { } account)
            return;
        (isLogin, playerUID) = (true, account.GetString("uid"));
        m_loginResult["userID"] = playerUID;
        m_loginResult["login_platform_id"] = account.GetString("chanell_id"); // sic
        m_loginResult["channel_id"] = account.GetString("chanell_id");
        foreach (var key in (ReadOnlySpan<string>)["token", "user_name", "login_time", "sign"])
            m_loginResult[key] = account.GetString(key);
        Succeed(m_loginResult);
    }

    public void onLoginFail(string msg) => Fail(JsonTree.Parse(msg)?.GetString("error") ?? "");

    public void onLogout(string msg)
    {
        isLogin = false;
        GlobalManager.GotoState(LogInState);
    }

    public void onExit(string msg) => GlobalManager.instance.Quit();

    /// <summary>The shop has no question of its own after all.</summary>
    public void onNo3rdExiterProvide(string msg) => GlobalManager.instance.AskQuit(); // sic

    public virtual void onPaySuccess(string msg)
    {
        var payment = JsonTree.Parse(msg) ?? JsonTree.Empty;
        foreach (var key in s_paid.Where(key => payment.GetString(key) != ""))
            m_payReq[key] = payment.GetString(key);
        GlobalManager.eventService.FireEvent("pay_on_success", m_payReq);
    }

    public void onPayFail(string msg) => GlobalManager.eventService.FireEvent("pay_on_fail", JsonTree.Parse(msg) ?? new());

    protected virtual void Init()
    {
        if (m_isInited)
            return;
        m_isInited = true;
        GlobalManager.eventService.SetEventListener("main_player_create", this, OnActorLogin);
        GlobalManager.eventService.SetEventListener("role_create", this, OnActorCreate);
        GlobalManager.eventService.SetEventListener("on_exit", this, OnExit);
    }

    protected virtual void AddBuyer(JsonTree order)
    {
        order["pay_cb_url"] = ResourceManager.serverConfig.GetString("pay_cb_url");
        order["diamond"] = Lord.diamond;
        (order["actor_uid"], order["actor_id"], order["actor_name"]) = (Lord.uid, Lord.id, Lord.name);
        (order["actor_level"], order["nation_id"]) = (Lord.level, Player.GetString("k"));
    }

    protected virtual void Order(JsonTree order) => Pay(order);

    protected void Pay(JsonTree order)
    {
        if (isLogin && Call("_pay", order.ToString()))
            m_payReq = order;
        else
            UIMgr.instance.ShowMessage("s_recharge_not_open");
    }

    void OnActorLogin(XEvent e)
    {
        PlayerEvents.SetEventListener("role_level_up", this, OnActorLevelUp);
        Report(Entered);
    }

    void OnActorCreate(XEvent e) => Report(Created);

    void OnActorLevelUp(XEvent e) => Report(Rose);

    void OnExit(XEvent e)
    {
        Report(Left);
        Call("releaseResource");
    }

    static void Report(int scene)
    {
        if (!GlobalManager.main_actor.IsAlive())
            return;
        var kingdom = Player.GetString("k");
        Call("_setExtData", JsonTree.Create("nation_id", kingdom, "nation_name", "S" + kingdom, "role_name", Lord.name, "role_id", Lord.id,
            "create_time", Player.GetString("reg_time"), "payment", Lord.diamond / 10, "diamond", Lord.diamond, "money", Lord.gold,
            "level", Lord.level, "exp", Lord.exp, "vip_level", Lord.vip_level, "scene_value", scene).ToString());
    }
}
