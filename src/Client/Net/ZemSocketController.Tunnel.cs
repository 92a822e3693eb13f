/*
 * Carries actions over the open socket and matches each reply to its request. SendMsg keeps the
 * request in m_callbackDict and sends its key as Cqid. GetHttp2Tcp, registered in OnLateStart for
 * ACK_HTTP_2_TCP, finds the request by that number, applies the reply and hands the result to the
 * caller's callback.
 */
using ZemPb3;

namespace Crownmere;

/// <remarks>Actions that travel over the socket in place of HTTP. Their replies are the same.</remarks>
public sealed partial class ZemSocketController
{
    const short REQ_HTTP_2_TCP = 1005;
    const short ACK_HTTP_2_TCP = 1006;

    readonly Dictionary<int, ReqTcp2HttpData> m_callbackDict = [];

    public void SendMsg(string method, JsonTree req, RequestHandler? cb)
    {
        // Cut down to 32 bits, so the key may be negative. TryAdd refuses a key still in use, and
        // the loop counts on: a second request at the same k gets k + 1.
        var key = (int)(long)(Time.RealNow * 1000);
        while (!m_callbackDict.TryAdd(key, new(method, req, cb)))
            key++;
        // Without the encoding a text could pass for several fields.
        var fields = req.GetKeys().Select(name => $"{name}={XUtil.UrlEncode(req.ToJsonString(name))}");
        var param = string.Join('&', fields.Append("request_id=" + LocalUIDGenerator.NextUID()));
        Send(REQ_HTTP_2_TCP, new REQ_HTTP_2_TCP { Cqid = key, Method = method, Param = param },
            deed: ZemBridge.IsQuiet ? "" : $"{method} {key}");
    }

    void GetHttp2Tcp(XEvent e)
    {
        var (action, text) = (e.ps.GetString("method"), e.ps.GetString("return"));
        // Removed before the reply is judged, so a refused or unreadable one leaves no entry
        // behind. An unknown cqid leaves request null: the reply is still applied, but no callback
        // runs.
        m_callbackDict.Remove(e.ps.GetInt("cqid"), out var request);
        if (ServerReply.Read(text) is not { } reply)
        {
            ServerReply.Unreadable(action, text, 2021);
            return;
        }
        if (ServerReply.Code(reply) is not HttpController.Ok and var code)
        {
            ServerReply.Refused(code, reply);
            return;
        }
        if (ServerReply.Apply(reply, action, "01") is not { } info)
            ServerReply.Unreadable(action, text, 2021);
        else
        {
            PropController.TakeIn(ServerReply.Word(reply),
                () => request?.callBack?.Invoke(request.method, request.reqJst, HttpController.Ok, info));
            ServerReply.TakeNews(reply);
        }
    }

    /// <summary>An action that waits for its reply.</summary>
    sealed record ReqTcp2HttpData(string method, JsonTree reqJst, RequestHandler? callBack);
}
