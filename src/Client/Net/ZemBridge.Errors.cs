using System.Collections;

namespace Crownmere;

/// <remarks>What happens when an action fails.</remarks>
public sealed partial class ZemBridge
{
    /// <summary>The refusal of what belongs to an event that is over.</summary>
    const string EventOver = "msg_event_end";

    /// <summary>The error of an answer that can't be read.</summary>
    const string Damaged = "jsonError";

    /// <summary>Seconds before each further try. A gap that a player hardly notices needs no word.</summary>
    static readonly float[] s_pauses = [0.2f, 1, 3];

    /// <summary>
    /// Whoever wants to hear of errors hears of refusals. Of a lost answer he would hear nothing true, as the work may be done: only asking
    /// again tells. Routines that begin anew by themselves are spared that, and reports for whose answer nobody waits.
    /// </summary>
    static bool MayStayUnanswered(JsonTree request) =>
        request.GetBool("isHandleError") && (request.GetBool("is_awaited") || !request.GetBool("block"));

    /// <summary>What comes when all tries have failed is up to the player when he has closed the notice.</summary>
    void HandleNetworkError(JsonTree request, string netError, Action handleOverCb)
    {
        if (!request.GetBool("isHandleNetError"))
        {
            handleOverCb();
            NetLinks.LeaveBattle();
        }
        else if (MayStayUnanswered(request))
        {
            handleOverCb();
            Answer(request, netError, JsonTree.Empty);
        }
        else
        {
            GlobalManager.Log($"zem network error {request.GetString("url")} {netError}");
            // Others may wait behind it, and their sign would lie over the notice.
            NetLinks.ShowLoading(false);
            NetLinks.ShowNotice(netError == "Internal Server Error" ? "service_notice_2" : "service_notice_1", () =>
            {
                handleOverCb();
                RetryRequest(request);
            });
        }
    }

    /// <summary>Sends a request again in a moment. Until then it counts as under way, so nothing overtakes it.</summary>
    bool IsTriedAgain(JsonTree request, string error, Action handleOverCb)
    {
        var tries = request.GetInt("retry_count");
        if (tries == s_pauses.Length)
        {
            request["retry_count"] = 0;
            return false;
        }
        request["retry_count"] = tries + 1;
        GlobalManager.Log($"request retry times:{tries + 1} url:{request.GetString("url")} error:{error}");
        StartRoutine(TryLater());
        return true;

        IEnumerator TryLater()
        {
            yield return new WaitSeconds(s_pauses[tries]);
            handleOverCb();
            RetryRequest(request);
        }
    }

    /// <summary>
    /// Something between here and the server has damaged the answer each time, or gave one of its own. The work may be done, and the game
    /// can't learn what came of it.
    /// </summary>
    void HandleUnreadableReply(JsonTree request, string text, Action handleOverCb)
    {
        ServerReply.Unreadable(request.GetString("url"), text, 2020);
        handleOverCb();
        // A routine would wait for ever, the log-in among them.
        if (request.GetBool("is_awaited"))
            Answer(request, Damaged, JsonTree.Empty);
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
