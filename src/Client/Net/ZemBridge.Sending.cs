using System.Collections;

namespace Crownmere;

/// <remarks>How a request goes out and its answer comes in.</remarks>
public sealed partial class ZemBridge
{
    /// <summary>Requests that hold a player's phone number, the code that was sent there, or a receipt.</summary>
    static readonly HashSet<string> s_private = ["UserAction.sendPhoneCode", "UserAction.bindPhone", "MobileAction.androidExcPurchase"];

    IEnumerator SendAll()
    {
        while (true)
        {
            if (!m_retryRequstStack.TryPop(out var request) && !m_requestQueue.TryDequeue(out request))
            {
                yield return NextFixedStep.Instance;
                continue;
            }
            var sending = StartRoutine(Send(request));
            yield return request.HoldsOthers ? sending : NextFixedStep.Instance;
        }
    }

    IEnumerator Send(ActionRequest request)
    {
        m_netState = NET_STATE.CONNECT;
        curReq = request;
        var (action, data) = (request.Action, request.Fields);
        var address = $"{ResourceManager.serverUrl}{request.Script}?method={action}";
        try
        {
            AddCommonFields(request);
        }
        catch (Exception ex)
        {
            // The request goes out with what it has, or all others would wait for ever.
            ErrorReport.SendExceptionToServer(ex);
        }
        var isLogged = LogsTraffic && !s_private.Contains(action);
        if (isLogged)
            GlobalManager.Log(OPEN_LOG_GET_URL ? address + Query(data, static value => value) : $"zem req:{address},{data}");

        LogStatisticsMgr.AddHttpCount(action);
        PostResult? reply;
        // The query holds what a log-in must prove, so no log gets it.
        var posting = GlobalManager.http.PostAsync(address + Query(request.Query, XUtil.UrlEncode), data);
        while (!posting.Result(out reply))
            yield return posting.Current;
        if (isLogged)
            GlobalManager.Log($"zem res:{address},{reply.text},{reply.text.Length}, error:{reply.error}");

        if (reply.error == HttpController.Ok)
            LogStatisticsMgr.SetHttpRequestInfo(action, data);
        var isOver = false;
        TakeReply(request, reply, () => (isOver, m_netState, curReq) = (true, NET_STATE.IDLE, null));
        while (!isOver)
            yield return NextFixedStep.Instance;
    }

    static string Query(JsonTree fields, Func<string, string> encode) =>
        string.Concat(fields.GetKeys().Select(name => $"&{name}={encode(fields.ToJsonString(name))}"));

    /// <summary>Adds what every request tells the server, to the caller's own tree. Sending it again renews these fields.</summary>
    void AddCommonFields(ActionRequest request)
    {
        var data = request.Fields;
        data["device"] = 2;
        data["act_unique_version"] = LocalUIDGenerator.NextUID();
        data["request_id"] = request.Id;
        if (access_token != "")
            data["access_token"] = access_token;
        if (GuideManager.instance.Alive()?.TakeRecord() is { } step)
            data["guide_id"] = step;
        LogStatisticsMgr.StampRequest(request.Action, data);
        if (ResourceManager.serverConfig.GetString("xdebug_key") is { Length: > 0 } key)
            data["XDEBUG_SESSION_START"] = key;
    }

    /// <param name="request">The request that was answered.</param>
    /// <param name="reply">What came over the line.</param>
    /// <param name="end">Ends the request, so that the next one may go.</param>
    void TakeReply(ActionRequest request, PostResult reply, Action end)
    {
        var (error, data, answer) = reply.error == HttpController.Ok ? Read(request, reply.text) : (reply.error, null, null);
        if (data is null)
        {
            LogHeaders(reply);
            if (IsTriedAgain(request, error, end))
                return;
        }
        if (m_needShowLoadingRequests.Remove(request.Id))
            LastClick.Finish();
        CheckShowLoading();
        if (data is not null && error == HttpController.Ok)
        {
            end();
            PropController.TakeIn(ServerReply.Word(answer!), () => request.Answer(error, data));
            ServerReply.TakeNews(answer);
            return;
        }
        m_netState = NET_STATE.NET_ERROR;
        if (data is not null)
            HandleServerLogicalError(request, error, data, end);
        else if (error == Damaged)
            HandleUnreadableReply(request, reply.text, end);
        else
            HandleNetworkError(request, error, end);
    }

    /// <summary>Takes in what a reply tells: "ok", its "info" and the whole reply, or why the server refuses and the reply twice.</summary>
    (string Error, JsonTree? Data, JsonTree? Whole) Read(ActionRequest request, string text)
    {
        if (ServerReply.Read(text) is not { } answer || IsCut(request, answer))
            return (Damaged, null, null);
        if (ServerReply.Code(answer) is not HttpController.Ok and var code)
            return (code, answer, answer);
        var info = ServerReply.Apply(answer, request.Action, "02");
        return (info is null ? Damaged : HttpController.Ok, info, answer);
    }

    /// <summary>A server that numbers its answers numbers each of them. The log-in tells whether it does.</summary>
    bool IsCut(ActionRequest request, JsonTree answer)
    {
        var isNumbered = ServerReply.Word(answer) != 0;
        m_areNumbered = isNumbered || m_areNumbered && request.Action != LoginAction;
        return m_areNumbered && !isNumbered;
    }

    /// <summary>Shows a developer who answered in the server's place.</summary>
    static void LogHeaders(PostResult reply)
    {
        if (!LogsTraffic)
            return;
        var shown = reply.Headers?.Where(static header => header.Key != "Set-Cookie")
            .Select(static header => string.Concat(header.Value) + "--");
        GlobalManager.Log(shown is null ? "headers is null" : "headers:" + string.Concat(shown));
    }
}
