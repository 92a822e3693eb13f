using System.Collections;

namespace Crownmere;

/// <summary>
/// The game's way to speak HTTP. Results come on the game's own thread, to a handler or as the last value of a routine; a
/// failure is an error text there and never an exception.
/// </summary>
public sealed partial class HttpController : XSmartBehaviour
{
    public const string Ok = "ok";

    const string BalanceKey = "url_uid";

    /// <summary>Adds a number to each address that stays the same for this device, so that servers can share the load.</summary>
    public bool append_balance_uid_to_url { get; set; } = true;

    protected override void OnDestroy() => m_end.Cancel();

    public void Get(string url, Action<string, string, string>? handler)
    {
        var address = __TranslateUrl(url);
        StartRoutine(Wait(Exchange(HttpMethod.Get, address), reply => handler?.Invoke(address, reply.error, reply.text)));
    }

    /// <summary>Ends with a <see cref="GetResult"/>.</summary>
    public IEnumerator GetAsync(string url) =>
        Wait(Exchange(HttpMethod.Get, __TranslateUrl(url)), static reply => new GetResult(reply.error, reply.text));

    /// <summary>Posts a text as the form field "data". Without success the handler gets no text.</summary>
    public void Post(string url, string body, Action<string, string, string, string?>? handler,
        IReadOnlyDictionary<string, string> headers) =>
        Post(url, body, DataField(body), handler, headers);

    /// <summary>Posts each member of a tree as a form field.</summary>
    public void Post(string url, JsonTree body, Action<string, JsonTree, string, string?>? handler,
        IReadOnlyDictionary<string, string> headers) =>
        Post(url, body, Fields(url, body, "Post"), handler, headers);

    /// <summary>Ends with a <see cref="PostResult"/>, as all that follow.</summary>
    public IEnumerator PostAsync(string url, string body) =>
        Wait(Exchange(HttpMethod.Post, __TranslateUrl(url), Form(DataField(body))), static reply => reply);

    public IEnumerator PostAsync(string url, JsonTree body) =>
        Wait(Exchange(HttpMethod.Post, __TranslateUrl(url), Form(Fields(url, body, "PostAsync"))), static reply => reply);

    /// <summary>Sends bytes, such as a picture, in the name of the player who is logged in.</summary>
    public IEnumerator UploadAsync(string url, string key, byte[] bytes)
    {
        var form = new MultipartFormDataContent
        {
            { new StringContent(ZemBridge.instance.access_token), "access_token" },
            { new ByteArrayContent(bytes), key, key },
        };
        return Wait(Exchange(HttpMethod.Post, __TranslateUrl(url), form), static reply =>
        {
            GlobalManager.Log("status:" + reply.error);
            return reply;
        });
    }

    /// <summary>The full address of one that is relative to the game server.</summary>
    public string __TranslateUrl(string url)
    {
        url = url.Trim();
        if (!url.StartsWith("http", StringComparison.Ordinal))
        {
            if (ResourceManager.serverUrl == "")
            {
                GlobalManager.Log("serverUrl not config");
                return url;
            }
            url = $"{ResourceManager.serverUrl.TrimEnd('/')}/{(url.StartsWith('/') ? url[1..] : url)}";
        }
        return append_balance_uid_to_url ? $"{url}{(url.Contains('?') ? '&' : '?')}uid={BalanceNumber()}" : url;
    }

    static int BalanceNumber()
    {
        if (PlayerPrefs.GetInt(BalanceKey) == 0)
            PlayerPrefs.SetInt(BalanceKey, GlobalManager.random.Next(1, 1000));
        return PlayerPrefs.GetInt(BalanceKey);
    }

    static IEnumerator Wait(Task<PostResult> exchange, Action<PostResult> over) => Wait(exchange, reply =>
    {
        over(reply);
        return reply;
    });

    static IEnumerator Wait(Task<PostResult> exchange, Func<PostResult, object> result)
    {
        while (!exchange.IsCompleted)
            yield return null;
        yield return result(exchange.Result);
    }

    void Post<T>(string url, T body, List<KeyValuePair<string, string>> fields, Action<string, T, string, string?>? handler,
        IReadOnlyDictionary<string, string> headers)
    {
        var content = headers.GetValueOrDefault("Content-Type") == "application/json" ? Json(fields) : Form(fields);
        StartRoutine(Wait(Exchange(HttpMethod.Post, __TranslateUrl(url), content, headers),
            reply => handler?.Invoke(url, body, reply.error, reply.error == Ok ? reply.text : null)));
    }
}
