using System.Collections;

namespace Crownmere;

/// <summary>
/// Carries the actions that the game asks of its server, one after the other. When a handler hears of its answer, the player's
/// data are already up to date.
/// </summary>
public sealed partial class ZemBridge : XSmartBehaviour
{
    public enum NET_STATE { IDLE, CONNECT, NET_ERROR }

    readonly Queue<JsonTree> m_requestQueue = [];
    readonly Stack<JsonTree> m_retryRequstStack = []; // sic
    readonly HashSet<string> m_needShowLoadingRequests = [];
    NET_STATE m_netState;
    bool m_areNumbered;

    public static ZemBridge instance { get; private set; } = null!;

    /// <summary>Logs requests as addresses that can be opened in a browser.</summary>
    public static bool OPEN_LOG_GET_URL { get; set; }

    /// <summary>Proves to the server who asks; each log-in brings a new one.</summary>
    public string access_token { get; set; } = "";

    /// <summary>The request that was sent last, while it runs: its action is "url", its failures so far "retry_count".</summary>
    public JsonTree? curReq { get; private set; }

    /// <summary>All that was asked has been answered.</summary>
    public bool IsIdle => curReq is null && m_requestQueue.Count == 0 && m_retryRequstStack.Count == 0;

    /// <summary>The player hasn't asked for what is asked right now, see <see cref="Quietly"/>.</summary>
    internal static bool IsQuiet { get; private set; }

    static bool LogsTraffic => ResourceManager.serverConfig.GetBool("debug");

    protected override void Awake() => instance = this;

    public override void OnStart()
    {
        base.OnStart();
        GlobalManager.http.append_balance_uid_to_url = false;
        StartRoutine(SendAll());
    }

    /// <summary>What is asked in there the player hasn't asked for, so no sign of waiting keeps him from his next click, he
    /// doesn't read that an event is over, and lists stay where he reads.</summary>
    public static void Quietly(Action ask)
    {
        (var before, IsQuiet) = (IsQuiet, true);
        try
        {
            ScrollView.Hold(ask);
        }
        finally
        {
            IsQuiet = before;
        }
    }

    /// <summary>Asks the server for an action, "HeroAction.summonHero", with one form field for each member of the tree.</summary>
    /// <param name="isHandleError">The handler also hears of refusals, and the player is told nothing.</param>
    /// <param name="isHandleNetError">Lost connections are reported at all.</param>
    /// <param name="msg_block">Later actions wait for this one.</param>
    /// <param name="refused">Runs when the player has been told that the server refused.</param>
    /// <param name="isForAnyone">The answer is heard also when the player who asked has logged out.</param>
    public void Request(string method, JsonTree? req = null, RequestHandler? handler = null, bool showLoading = true,
        bool isHandleError = false, bool isHandleNetError = true, bool compress_msg = false, bool msg_block = true,
        Action? refused = null, bool isForAnyone = false)
    {
        var request = Record(method, req, handler, showLoading && !IsQuiet, isHandleError, isHandleNetError, compress_msg, msg_block);
        request["isQuiet"] = IsQuiet;
        request["isNews"] = ScrollView.IsNews;
        request["refused"] = refused;
        request["asker"] = isForAnyone ? null : GlobalManager.main_actor;
        Agreement.AddTo(request.GetSubJsonTree("req")!);
        Request(request);
    }

    public void Request(JsonTree req)
    {
        NoteLoading(req);
        m_requestQueue.Enqueue(req);
    }

    /// <summary>Sends a failed request again, before all that wait.</summary>
    public void RetryRequest(JsonTree req)
    {
        NoteLoading(req);
        m_retryRequstStack.Push(req);
    }

    /// <summary>The same as a routine that ends with a <see cref="ReqResult"/>. It goes on waiting when errors are kept from it.</summary>
    public IEnumerator RequestAsync(string url, JsonTree? postdata = null, bool showLoading = true, bool msg_block = true,
        JsonTree? query_data = null, string php_script = "", bool isHandleError = false, bool isHandleNetError = true)
    {
        ReqResult? result = null;
        var request = Record(url, postdata, (_, _, error, data) => result = new(error, data), showLoading, isHandleError,
            isHandleNetError, false, msg_block);
        request["query_data"] = query_data;
        request["php_script"] = php_script;
        request["is_awaited"] = true;
        Request(request);
        while (result is null)
            yield return null;
        yield return result;
    }

    /// <summary>Takes the data of a reply over into the player's, if anyone is logged in.</summary>
    public static void UpdatePropertySet(JsonTree info, string method, int serial) =>
        GlobalManager.main_actor?.GetComponent<ZemPropController>()?.UpdatePropertySet(info, method, serial);

    /// <summary>Shows that the game waits for the server as long as a request that wants it is on its way.</summary>
    public void CheckShowLoading()
    {
        if (m_netState != NET_STATE.NET_ERROR)
            NetLinks.ShowLoading(m_needShowLoadingRequests.Count > 0);
    }

    /// <summary>The same sign for somebody who waits in another way.</summary>
    public void ShowWaiting(string who, bool isWaiting)
    {
        if (isWaiting ? m_needShowLoadingRequests.Add(who) : m_needShowLoadingRequests.Remove(who))
            CheckShowLoading();
    }

    static JsonTree Record(string method, JsonTree? req, RequestHandler? handler, bool showLoading, bool isHandleError,
        bool isHandleNetError, bool compress_msg, bool msg_block) =>
        new()
        {
            ["url"] = method,
            // A frozen tree, such as the shared empty one, would refuse the fields that are added.
            ["req"] = req is null ? new JsonTree() : req.frozen ? req.Clone() : req,
            ["handler"] = handler,
            ["showLoading"] = showLoading,
            ["isHandleError"] = isHandleError,
            ["isHandleNetError"] = isHandleNetError,
            ["up_compress"] = compress_msg,
            ["block"] = msg_block,
            ["act_unique_version"] = LocalUIDGenerator.NextUID(),
        };

    void NoteLoading(JsonTree request)
    {
        if (request.GetBool("showLoading"))
        {
            m_needShowLoadingRequests.Add(request.GetString("act_unique_version"));
            // A button that pays has done its work.
            LastClick.Finish();
        }
        CheckShowLoading();
    }
}
