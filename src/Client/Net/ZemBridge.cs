using System.Collections;

namespace Crownmere;

/// <summary>
/// Carries the actions that the game asks of its server, one after the other. When a handler hears of its answer, the player's
/// data are already up to date.
/// </summary>
public sealed partial class ZemBridge : Manager<ZemBridge>
{
    public enum NET_STATE { IDLE, CONNECT, NET_ERROR }

    readonly Queue<ActionRequest> m_requestQueue = [];
    readonly Stack<ActionRequest> m_retryRequstStack = []; // sic
    readonly HashSet<string> m_needShowLoadingRequests = [];
    NET_STATE m_netState;
    bool m_areNumbered;

    /// <summary>Logs requests as addresses that can be opened in a browser.</summary>
    public static bool OPEN_LOG_GET_URL { get; set; }

    /// <summary>Proves to the server who asks; each log-in brings a new one.</summary>
    public string access_token { get; set; } = "";

    /// <summary>The request that was sent last, while it runs.</summary>
    public ActionRequest? curReq { get; private set; }

    /// <summary>All that was asked has been answered.</summary>
    public bool IsIdle => curReq is null && m_requestQueue.Count == 0 && m_retryRequstStack.Count == 0;

    /// <summary>The player hasn't asked for what is asked right now, see <see cref="Quietly"/>.</summary>
    internal static bool IsQuiet { get; private set; }

    static bool LogsTraffic => ResourceManager.serverConfig.GetBool("debug");

    public override void OnStart()
    {
        GlobalManager.http.append_balance_uid_to_url = false;
        StartRoutine(SendAll());
    }

    /// <summary>What is asked in there, or when it is answered, the player hasn't asked for. So no sign of waiting keeps him from his next
    /// click, and he doesn't read that it was refused.</summary>
    public static void Quietly(Action ask)
    {
        (var before, IsQuiet) = (IsQuiet, true);
        try
        {
            ask();
        }
        finally
        {
            IsQuiet = before;
        }
    }

    /// <summary>Asks the server for an action. <see cref="ActionRequest"/> says what the flags mean; nothing is ever compressed.</summary>
    public void Request(string method, JsonTree? req = null, RequestHandler? handler = null, bool showLoading = true,
        bool isHandleError = false, bool isHandleNetError = true, bool compress_msg = false, bool msg_block = true) =>
        Request(new ActionRequest(method, req, handler)
        {
            ShowsWaiting = showLoading, HearsRefusals = isHandleError, ReportsLostLine = isHandleNetError, HoldsOthers = msg_block,
        });

    public void Request(ActionRequest req)
    {
        NoteLoading(req);
        m_requestQueue.Enqueue(req);
    }

    /// <summary>Sends a failed request again, before all that wait.</summary>
    public void RetryRequest(ActionRequest req)
    {
        NoteLoading(req);
        m_retryRequstStack.Push(req);
    }

    /// <summary>
    /// Sends a request as a routine that ends with a <see cref="ReqResult"/>. It goes on waiting when errors are kept from it.
    /// </summary>
    public IEnumerator RequestAsync(string url, JsonTree? postdata = null, bool showLoading = true, bool msg_block = true,
        JsonTree? query_data = null, string php_script = "proxy.php", bool isHandleError = false, bool isHandleNetError = true)
    {
        ReqResult? result = null;
        Request(new ActionRequest(url, postdata, (_, _, error, data) => result = new(error, data))
        {
            ShowsWaiting = showLoading, HearsRefusals = isHandleError, ReportsLostLine = isHandleNetError, HoldsOthers = msg_block,
            IsAwaited = true, IsForAnyone = true, Query = query_data ?? JsonTree.Empty, Script = php_script,
        });
        while (result is null)
            yield return null;
        yield return result;
    }

    /// <summary>Takes the data of a reply over into the player's, if anyone is logged in.</summary>
    public static void UpdatePropertySet(JsonTree info, string method) =>
        GlobalManager.main_actor?.GetComponent<ZemPropController>()?.UpdatePropertySet(info, method);

    /// <summary>Shows that the game waits for the server as long as a request that wants it is on its way.</summary>
    public void CheckShowLoading()
    {
        if (m_netState != NET_STATE.NET_ERROR)
            NetLinks.ShowLoading(m_needShowLoadingRequests.Count > 0);
    }

    /// <summary>Shows the sign of waiting for somebody who waits in another way.</summary>
    public void ShowWaiting(string who, bool isWaiting)
    {
        if (isWaiting ? m_needShowLoadingRequests.Add(who) : m_needShowLoadingRequests.Remove(who))
            CheckShowLoading();
    }

    void NoteLoading(ActionRequest request)
    {
        if (request.ShowsWaiting && !request.IsQuiet)
        {
            m_needShowLoadingRequests.Add(request.Id);
            // A button that pays has done its work.
            LastClick.Finish();
        }
        CheckShowLoading();
    }
}
