/*
 * Downloads a file into memory without going through ArchiveCache, polling once a frame. Bytes and
 * text are filled just before the state turns LOADED, and stay empty after a failure.
 */
using System.Collections;

namespace Crownmere;

/// <summary>Fetches one file into memory.</summary>
public sealed class WaitForDownloadFile(string url) : IWaitForLoad
{
    public string resourceDownUrl => url;

    public string text { get; private set; } = "";

    public byte[] bytes { get; private set; } = [];

    public override float progress => m_state == STATE.LOADED ? 1 : 0;

    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        var request = new Download(url);
        while (request.State == Download.STATE.Running)
            yield return null;
        if (request.Succeeded)
        {
            bytes = request.Data;
            text = TextAsset.Decode(bytes);
            m_state = STATE.LOADED;
            yield break;
        }

        // Finished here means that the server answered but refused, so its body joins the message:
        // a 404 begins with "Not Found404". Without a status code the text begins with "null
        // resp".
        var answer = request.StatusCode > 0 ? request.StatusMessage + request.StatusCode : "null resp";
        Fail(answer + (request.State == Download.STATE.Finished
            ? "Request Finished Successfully!\n" + TextAsset.Decode(request.Data)
            : request.Failure));
        GlobalManager.Log($"WaitForDownloadFile error {m_error},{url}");
    }
}
