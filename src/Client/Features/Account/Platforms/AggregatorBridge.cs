using System.Collections;
using System.Text;

namespace Crownmere;

/// <summary>Log-in and payment through a service that stands for many shops at once.</summary>
public abstract class AggregatorBridge : HostAdapter, IPayAdapter
{
    // What the service says of a log-in, a payment and the way out.
    const string LoggedOut = "0", LoggedIn = "1", GivenUp = "2", Paid = "0", NotPaid = "1", HasAsked = "0", HasNoQuestion = "1";

    /// <summary>What the service keeps with a payment, and the game's server reads.</summary>
    static readonly string[] s_orderKeys =
        ["recharge_id", "currency_type", "price", "diamond", "actor_id", "actor_uid", "actor_name", "bundle_name"];

    /// <summary>One tree for all log-ins: the game keeps it as the present account.</summary>
    readonly JsonTree m_loginResult = new();

    JsonTree m_payReq = new();
    bool m_isInited;

    /// <summary>The service knows which lord plays; until then it takes no payment.</summary>
    protected bool isLogin { get; private set; }

    public override IEnumerator StartInitLogin(JsonTree ps)
    {
        if (!m_isInited)
        {
            m_isInited = true;
            Call("setLoginListener", nameof(LoginResult));
            GlobalManager.eventService.SetEventListener("main_player_create", this, OnActorLogin);
        }
        yield return null;
    }

    public override IEnumerator StartLogin(JsonTree req)
    {
        yield return Result(!m_isInited ? "state_error" : Call("login", "Login") ? Later : NotReady);
    }

    public override IEnumerator StartLogout()
    {
        LogOut();
        yield break;
    }

    public override IEnumerator StartExitGame()
    {
        if (!Call("exit", nameof(ExitResult)))
            GlobalManager.instance.AskQuit();
        yield return null;
    }

    public virtual IEnumerator StartPay(JsonTree req)
    {
        if (!m_isInited)
        {
            yield return Result("state_error");
            yield break;
        }
        req["pay_cb_url"] = ResourceManager.serverConfig.GetString("pay_cb_url");
        (req["actor_uid"], req["actor_id"], req["actor_name"], req["actor_level"]) = (Lord.uid, Lord.id, Lord.name, Lord.level);
        m_payReq = req;
        var isSent = isLogin && Call("pay", $"{MathF.Round(req.GetFloat("price") * 100)}", NameOf(req), "1",
            Pack(XUtil.Base64Encode(Excerpt(req).ToString())), req.GetString("pay_cb_url"), nameof(PayResult));
        yield return Result(isSent ? Later : "s_recharge_not_open");
    }

    public void ReplacementOrder(string purchaseJson) { }

    public void OnReInitPaySDK(XEvent xe) => GlobalManager.Log("OnReInitPaySDK " + xe.ps.GetString("msg"));

    public void LoginResult(string result)
    {
        var answer = JsonTree.Parse(result) ?? JsonTree.Empty;
        if (answer.GetString("result") == LoggedOut)
        {
            isLogin = false;
            OnLoggedOut();
        }
        else if (answer.GetString("result") == LoggedIn && answer.GetSubJsonTree("userinfo") is { } account)
        {
            m_loginResult["userID"] = Write(account.GetString("channeluserid"));
            m_loginResult["token"] = Write(account.GetString("token"));
            foreach (var key in (ReadOnlySpan<string>)["login_platform_id", "channel_id", "sdk"])
                m_loginResult[key] = Write(account.GetString("channelid"));
            m_loginResult["user_name"] = account.GetString("username");
            Succeed(m_loginResult);
        }
        else if (answer.GetString("result") == GivenUp)
            Fail("");
    }

    public void PayResult(string result)
    {
        var answer = JsonTree.Parse(result) ?? JsonTree.Empty;
        if (answer.GetString("result") == Paid)
            GlobalManager.eventService.FireEvent("pay_on_success", m_payReq);
        else if (answer.GetString("result") == NotPaid)
            GlobalManager.eventService.FireEvent("pay_on_fail", JsonTree.Create("type", NotPaid, "data", answer.GetString("data")));
    }

    public void ExitResult(string result)
    {
        var answer = JsonTree.Parse(result) ?? JsonTree.Empty;
        if (answer.GetString("result") == HasAsked && answer.GetString("data") == "true")
            GlobalManager.instance.Quit();
        else if (answer.GetString("result") == HasNoQuestion)
            GlobalManager.instance.AskQuit();
    }

    protected virtual void LogOut() => Call("logout", "LoginOut");

    /// <summary>What the player reads at the checkout.</summary>
    protected virtual string NameOf(JsonTree order) => Localization.Get(order.GetString("name"));

    /// <summary>How an id or token is written for the server.</summary>
    protected virtual string Write(string text) => text;

    /// <summary>How the excerpt of an order travels.</summary>
    protected virtual string Pack(string excerpt) => excerpt;

    protected virtual void OnLoggedOut() { }

    /// <summary>Tells the service which lord plays.</summary>
    protected virtual void ReportRole(string kingdom) => Call("setRoleData", Lord.uid, Lord.name, $"{Lord.level}", kingdom, "S" + kingdom);

    static JsonTree Excerpt(JsonTree order) =>
        JsonTree.Create([.. s_orderKeys.Where(order.ContainsKey).SelectMany(key => (object?[])[key, order.GetString(key)])]);

    void OnActorLogin(XEvent e)
    {
        isLogin = true;
        ReportRole(Player.GetString("k"));
    }
}
