namespace Crownmere;

/// <remarks>What happens when an action fails.</remarks>
public sealed partial class ZemBridge
{
    const int m_maxRetryCount = 3;

    /// <summary>The refusal of what belongs to an event that is over.</summary>
    const string EventOver = "msg_event_end";

    /// <summary>
    /// The text key for why an action failed. Codes are one word; a whole sentence is from the line, and nothing for players.
    /// </summary>
    public static string Explain(string error) => !error.Contains(' ') ? error
        : error == "Internal Server Error" ? "service_notice_2" : "service_notice_1";

    /// <summary>Tries three times in all; what comes then is up to the caller, or to the player when he has closed the notice.</summary>
    void HandleNetworkError(JsonTree request, string netError, Action handleOverCb)
    {
        if (IsTriedAgain(request, netError, handleOverCb))
            return;
        if (!request.GetBool("isHandleNetError"))
        {
            handleOverCb();
            NetLinks.LeaveBattle();
        }
        else if (request.GetBool("isHandleError") && !request.GetBool("mustArrive"))
        {
            handleOverCb();
            Answer(request, netError, JsonTree.Empty);
        }
        else
        {
            GlobalManager.Log($"zem network error {request.GetString("url")} {netError}");
            NetLinks.ShowNotice(Explain(netError), () =>
            {
                handleOverCb();
                RetryRequest(request);
            });
        }
    }

    bool IsTriedAgain(JsonTree request, string error, Action handleOverCb)
    {
        var tries = request.GetInt("retry_count") + 1;
        request["retry_count"] = tries % m_maxRetryCount;
        if (tries == m_maxRetryCount)
            return false;
        handleOverCb();
        RetryRequest(request);
        GlobalManager.Log($"request retry times:{tries} url:{request.GetString("url")} error:{error}");
        return true;
    }

    /// <summary>
    /// Something between here and the server has damaged the answer, or gave one of its own. The work may be done, so the game asks what
    /// came of it, as when an answer is lost.
    /// </summary>
    void HandleUnreadableReply(JsonTree request, string text, Action handleOverCb)
    {
        if (IsTriedAgain(request, "jsonError", handleOverCb))
            return;
        ServerReply.Unreadable(request.GetString("url"), text, 2020);
        handleOverCb();
        // A routine would wait for ever, the log-in among them.
        if (request.GetBool("is_awaited"))
            Answer(request, "jsonError", JsonTree.Empty);
        Refuse(request);
    }

    void HandleServerLogicalError(JsonTree request, string code, JsonTree resp, Action handleOverCb)
    {
        handleOverCb();
        if (request.GetBool("isHandleError"))
        {
            Answer(request, code, resp);
            return;
        }
        if (code != EventOver || !request.GetBool("isQuiet"))
            ServerReply.Refused(code, resp);
        Refuse(request);
    }
}
