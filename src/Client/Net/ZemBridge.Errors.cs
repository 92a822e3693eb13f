using System.Collections;

namespace Crownmere;

/// <remarks>What happens when an action fails.</remarks>
public sealed partial class ZemBridge
{
    /// <summary>The error of an answer that can't be read.</summary>
    const string Damaged = "jsonError";

    /// <summary>Seconds before each further try. A gap that a player hardly notices needs no word.</summary>
    static readonly float[] s_pauses = [0.2f, 1, 3];

    /// <summary>
    /// Whoever wants to hear of errors hears of refusals. Of a lost answer he would hear nothing true, as the work may be done: only asking
    /// again tells. Routines that begin anew by themselves are spared that, and reports for whose answer nobody waits.
    /// </summary>
    static bool MayStayUnanswered(ActionRequest request) => request.HearsRefusals && (request.IsAwaited || !request.HoldsOthers);

    /// <summary>What comes when all tries have failed is up to the player when he has closed the notice.</summary>
    void HandleNetworkError(ActionRequest request, string netError, Action handleOverCb)
    {
        if (!request.ReportsLostLine)
        {
            handleOverCb();
            NetLinks.LeaveBattle();
        }
        else if (MayStayUnanswered(request))
        {
            handleOverCb();
            request.Answer(netError, JsonTree.Empty);
        }
        else
        {
            GlobalManager.Log($"zem network error {request.Action} {netError}");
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
    bool IsTriedAgain(ActionRequest request, string error, Action handleOverCb)
    {
        if (request.Failures == s_pauses.Length)
        {
            request.Failures = 0;
            return false;
        }
        var pause = s_pauses[request.Failures++];
        GlobalManager.Log($"request retry times:{request.Failures} url:{request.Action} error:{error}");
        StartRoutine(TryLater());
        return true;

        IEnumerator TryLater()
        {
            yield return new WaitSeconds(pause);
            handleOverCb();
            RetryRequest(request);
        }
    }

    /// <summary>
    /// Something between here and the server has damaged the answer each time, or gave one of its own. The work may be done, and the game
    /// can't learn what came of it.
    /// </summary>
    void HandleUnreadableReply(ActionRequest request, string text, Action handleOverCb)
    {
        ServerReply.Unreadable(request.Action, text, 2020);
        handleOverCb();
        // A routine would wait for ever, the log-in among them.
        if (request.IsAwaited)
            request.Answer(Damaged, JsonTree.Empty);
        request.Refuse(Damaged, JsonTree.Empty);
    }

    void HandleServerLogicalError(ActionRequest request, string code, JsonTree resp, Action handleOverCb)
    {
        handleOverCb();
        if (request.HearsRefusals)
        {
            request.Answer(code, resp);
            return;
        }
        ServerReply.Refused(code, resp, !request.IsQuiet);
        request.Refuse(code, resp);
    }
}
