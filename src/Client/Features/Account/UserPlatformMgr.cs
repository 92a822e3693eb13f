/*
 * Turns the words login_platform and pay_platform of the server's settings into adapters, and
 * passes log-out and exit on to the chosen log-in adapter. Init chooses and prepares the log-in,
 * then does nothing more until ForceInit lowers its flag; payment is chosen only when
 * SelectPayPlatformAdapter is called. Both go through Make, which looks in the table for its
 * purpose and then among the shops that serve both. An unknown word leaves the adapter from before
 * in place.
 */
using System.Collections;

namespace Crownmere;

/// <summary>Chooses how players log in and pay, as the server's settings say.</summary>
public sealed class UserPlatformMgr
{
    /// <summary>The words of the settings and the classes of the adapters. Words that stand for the same class follow each other.</summary>
    static readonly Dictionary<string, Type> s_logins = new()
    {
        ["mobile"] = typeof(MobilePlatformAdapter), ["marlo"] = typeof(PublisherPlatformAdapter),
        ["dovrel"] = typeof(PublisherPlatformAdapter),
        ["google"] = typeof(GoogleAuthAdapter), ["play_game"] = typeof(GooglePlayGameAdapter),
        ["google-play"] = typeof(GooglePlayGameAdapter),
        ["google-play-brisel"] = typeof(GooglePlayGameAdapter), ["hms"] = typeof(HmsSignInAdapter),
        ["brisel"] = typeof(BriselPlatformAdapter),
        ["facebook"] = typeof(FBAdapter),
    };

    /// <summary>
    /// Words are matched exactly, case included. Each class must implement IPayAdapter, or the cast
    /// in Make gives null and the word counts as unknown. The same word may mean another class than
    /// in s_logins: "hms" logs in with HmsSignInAdapter but pays with HmsIapAdapter.
    /// </summary>
    static readonly Dictionary<string, Type> s_payments = new()
    {
        ["google-play"] = typeof(GooglePayPrimeAdapter), ["hms"] = typeof(HmsIapAdapter), ["amazon"] = typeof(AmazonPayAdapter),
        ["onestore"] = typeof(OneStorePayAdapte), ["alipay"] = typeof(AliPayAdapter),
        ["alipay2"] = typeof(AliPay2Adapter), ["paypal"] = typeof(PaypalAdapter), ["wx_qrcode"] = typeof(WxQrcodePayAdapter),
        ["web"] = typeof(WebOfficialPayAdapter),
        ["select"] = typeof(PayModeSelectBridge), ["marlo"] = typeof(PublisherPlatformAdapter), ["facebook"] = typeof(FBAdapter),
    };

    /// <summary>Shops that see to both.</summary>
    static readonly Dictionary<string, Type> s_bridges = new()
    {
        ["pellow"] = typeof(PellowSdkBridge), ["askd"] = typeof(AskdSdkBridge), ["aybt"] = typeof(AybtSdkBridge),
        ["aybt2"] = typeof(AybtSdkBridge),
        ["ayouxibt"] = typeof(AyouxibtSdkBridge), ["damai"] = typeof(DamaiSdkBridge), ["shenqi"] = typeof(ShenqiSdkBridge),
        ["yuedongquan"] = typeof(YuedqSdkBridge), ["x7sy"] = typeof(X7sySDKBridge), ["yijie"] = typeof(YijieSdkBridge),
        ["bt"] = typeof(BtSdkBridge),
        ["jinzhu"] = typeof(JinzhuSdkBridge),
    };

    /// <summary>
    /// Also true after an Init that found no adapter, so only ForceInit makes Init search again.
    /// </summary>
    bool m_inited;

    public static UserPlatformMgr instance { get; } = new();

    public ILoginAdapter? m_loginAdapter { get; set; }

    public IPayAdapter? m_payAdapter { get; set; }

    public ILoginAdapter? currentLoginAdapter { get => m_loginAdapter; set => m_loginAdapter = value; }

    public IPayAdapter? currentPayAdapter { get => m_payAdapter; set => m_payAdapter = value; }

    /// <summary>The currency of the shop's prices, once the shop has told it.</summary>
    public string currency_type { get; set; } = "";

    /// <summary>
    /// Read from the settings at each call, so it can already name a new platform while the old
    /// adapter is still in use.
    /// </summary>
    public string curLoginChannelID => ResourceManager.serverConfig.GetString("login_platform");

    public string curPayChannelID => ResourceManager.serverConfig.GetString("pay_platform");

    /// <summary>
    /// With no recharge_shop_id and a pay_platform of "web" this is "web".
    /// </summary>
    public string curRechargeShopID =>
        ResourceManager.serverConfig.GetString("recharge_shop_id") is { Length: > 0 } id ? id : curPayChannelID;

    public string publisherName => ResourceManager.serverConfig.GetString("publisher_name");

    /// <summary>Chooses and prepares the log-in, once. Ends with "ok".</summary>
    public IEnumerator Init()
    {
        if (!m_inited)
        {
            SelectLoginPlatformAdapter();
            if (m_loginAdapter is { } adapter)
            {
                GlobalManager.Log("init login adapter");
                yield return GlobalManager.instance.StartRoutine(adapter.StartInitLogin(new()));
            }
            // Set after the yield, so an Init that is broken off during the adapter's preparation
            // leaves the next one to try again.
            m_inited = true;
        }
        yield return "ok";
    }

    /// <summary>The settings have changed: the next <see cref="Init"/> chooses again.</summary>
    public void ForceInit() => m_inited = false;

    public void SelectLoginPlatformAdapter()
    {
        var id = curLoginChannelID;
        GlobalManager.Log("current login_platform " + id);
        m_loginAdapter = Make<ILoginAdapter>(s_logins, id) ?? m_loginAdapter;
        if (m_loginAdapter is null)
            GlobalManager.LogError("bad login adapter config! " + id);
        else
            GlobalManager.Log("login platform " + id);
    }

    public void SelectPayPlatformAdapter()
    {
        GlobalManager.Log("init pay adapter " + curPayChannelID);
        m_payAdapter = Make<IPayAdapter>(s_payments, curPayChannelID) ?? m_payAdapter;
        if (m_payAdapter is WebPayAdapter)
            WebPrices.ShowMissing();
        if (m_payAdapter is not null)
            return;
        GlobalManager.Log("no pay adapter config!");
        UIMgr.instance.ShowMessageBox("error no pay adapter");
    }

    /// <summary>
    /// Without an adapter Run gets null and yields once, so callers can run the result in either
    /// case.
    /// </summary>
    public IEnumerator StartLogout() => Run(m_loginAdapter?.StartLogout());

    public IEnumerator StartExitGame() => Run(m_loginAdapter?.StartExitGame());

    /// <summary>Whether an account, or else the one that is logged in, belongs to a tester.</summary>
    public bool IsTestAccount(string user_id)
    {
        var user = GlobalManager.userInfo;
        var testers = ResourceManager.serverConfig.GetStringList("test_uids");
        return testers.Contains(user_id == "" ? user.GetString("userID") : user_id) || testers.Contains(user.GetString("user_name"));
    }

    static IEnumerator Run(IEnumerator? steps)
    {
        if (steps is not null)
            yield return GlobalManager.instance.StartRoutine(steps);
        yield return null;
    }

    /// <summary>A new adapter, or the one on the root's object when it is a component, which messages from outside can reach.</summary>
    static T? Make<T>(Dictionary<string, Type> adapters, string id) where T : class
    {
        // The purpose's own table wins over the shops: "bt" is missing in s_payments and falls
        // through to BtSdkBridge, while "web" never gets that far.
        if ((adapters.GetValueOrDefault(id) ?? s_bridges.GetValueOrDefault(id)) is not { } type)
            return null;
        // A component is added only when sdk_node has none of its type, so a shop that is a
        // component serves log-in and payment with the same object and keeps its state when chosen
        // again. Any other class is created anew at each call and needs a public constructor
        // without parameters.
        return (type.IsSubclassOf(typeof(Component))
            ? GlobalManager.sdk_node.GetComponent(type) ?? GlobalManager.sdk_node.AddComponent(type)
            : Activator.CreateInstance(type)) as T;
    }
}
