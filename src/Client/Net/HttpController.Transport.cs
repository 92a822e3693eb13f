/*
 * Carries out the HTTP requests that the other methods of HttpController start, and builds their
 * bodies. Fields turns a tree into name and text pairs, which Form or Json makes into content for
 * Exchange. Exchange sends it and turns failures into an error text inside a PostResult, because
 * Wait reads the task's Result and would otherwise throw in the game's routine.
 */
using System.Net;

namespace Crownmere;

/// <remarks>What goes over the line and what comes back.</remarks>
public sealed partial class HttpController
{
    const string UnknownError = "network unknown error";

    /// <summary>A form with a longer value is sent in parts, as files are.</summary>
    const int LongestPlainValue = 256;

    /// <summary>
    /// The client's own timeout is off because Exchange sets a limit for each request. An answer
    /// larger than the buffer limit fails and ends up as an error text.
    /// </summary>
    static readonly HttpClient s_client = new(new SocketsHttpHandler
    {
        ConnectTimeout = TimeSpan.FromSeconds(15),
        MaxConnectionsPerServer = 6,
        PooledConnectionIdleTimeout = TimeSpan.FromSeconds(20),
        AutomaticDecompression = DecompressionMethods.All,
    })
    { Timeout = Timeout.InfiniteTimeSpan, MaxResponseContentBufferSize = Limits.Answer };

    /// <summary>
    /// OnDestroy cancels this, which ends the requests still under way.
    /// </summary>
    readonly CancellationTokenSource m_end = new();

    /// <summary>How long each request may take in all.</summary>
    public static TimeSpan RequestTimeout { get; set; } = TimeSpan.FromSeconds(15);

    /// <summary>What carries the requests. A test puts its own in place.</summary>
    public HttpClient Client { get; set; } = s_client;

    /// <summary>"ok", or what the status line says; a server may leave that out.</summary>
    static string GetRequestError(HttpResponseMessage response)
    {
        // 304 counts as success although IsSuccessStatusCode covers only 200 to 299.
        if (response.IsSuccessStatusCode || response.StatusCode == HttpStatusCode.NotModified)
            return Ok;
        if (!string.IsNullOrEmpty(response.ReasonPhrase))
            return response.ReasonPhrase;
        // A fresh response supplies the standard phrase for the code, such as "Not Found" for 404;
        // a code without one, such as 599, gives UnknownError.
        using var usual = new HttpResponseMessage(response.StatusCode);
        return usual.ReasonPhrase ?? UnknownError;
    }

    async Task<PostResult> Exchange(HttpMethod method, string url, HttpContent? content = null,
        IReadOnlyDictionary<string, string>? headers = null)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(m_end.Token);
        // One limit spans both sending and reading the answer.
        end.CancelAfter(RequestTimeout);
        try
        {
            // Disposing the request disposes its content too, so each call needs content of its
            // own.
            using var request = new HttpRequestMessage(method, url) { Content = content };
            foreach (var (name, value) in headers ?? new Dictionary<string, string>())
                request.Headers.TryAddWithoutValidation(name, value);
            using var response = await Client.SendAsync(request, end.Token).ConfigureAwait(false);
            // The body is read only on success; after a refusal the text stays empty, but the
            // headers are still returned.
            var error = GetRequestError(response);
            var text = error == Ok ? await response.Content.ReadAsStringAsync(end.Token).ConfigureAwait(false) : "";
            var answered = response.Headers.Concat(response.Content.Headers).ToDictionary(pair => pair.Key, pair => pair.Value.ToList());
            return new(answered, error, text);
        }
        catch (OperationCanceledException)
        {
            // Reached when time runs out and also when OnDestroy cancels, so both give the same
            // timeout text.
            return new(null, new TimeoutException().Message, "");
        }
        catch (Exception ex)
        {
            return new(null, ex.Message.Length > 0 ? ex.Message : UnknownError, "");
        }
    }

    static List<KeyValuePair<string, string>> DataField(string body) => [new("data", body)];

    static List<KeyValuePair<string, string>> Fields(string url, JsonTree body, string caller)
    {
        var fields = new List<KeyValuePair<string, string>>(body.Count);
        foreach (var (name, value) in body)
        {
            // A null member is logged and left out, and the rest is still sent; caller only tells
            // the log which method it was.
            if (value is null)
                GlobalManager.LogError($"{caller} value null {url},{name}");
            else
                fields.Add(new(name, body.ToJsonString(name)));
        }
        return fields;
    }

    static HttpContent Form(List<KeyValuePair<string, string>> fields)
    {
        // A single value of 257 characters turns the whole form into multipart, while 256 still
        // goes URL-encoded.
        if (!fields.Exists(static field => field.Value.Length > LongestPlainValue))
            return new FormUrlEncodedContent(fields);
        var form = new MultipartFormDataContent();
        foreach (var (name, value) in fields)
            form.Add(new StringContent(value), name);
        return form;
    }

    static StringContent Json(List<KeyValuePair<string, string>> fields)
    {
        var tree = new JsonTree();
        foreach (var (name, value) in fields)
            tree[name] = value;
        return new(tree.ToString(), null, "application/json");
    }
}
