using System.Net;

namespace Crownmere;

/// <summary>Fetches a file over HTTP beside the game; whoever waits for it looks at its state once a frame.</summary>
public sealed class Download
{
    public enum STATE
    {
        Running,
        /// <summary>An answer has come, which may still be a refusal.</summary>
        Finished,
        Error,
        Aborted,
        ConnectionTimedOut,
        TimedOut,
    }

    const int PieceSize = 1 << 16;

    static readonly HttpClient s_client = new(new SocketsHttpHandler
    {
        ConnectTimeout = TimeSpan.FromSeconds(15),
        AutomaticDecompression = DecompressionMethods.All,
    })
    { Timeout = Timeout.InfiniteTimeSpan };

    readonly CancellationTokenSource m_abort = new();
    volatile STATE m_state;
    volatile float m_progress;

    /// <param name="url">The file's address.</param>
    /// <param name="limit">How long it may take; else as long as any request.</param>
    public Download(string url, TimeSpan? limit = null)
    {
        Url = url;
        var time = limit ?? HttpController.RequestTimeout;
        Over = Task.Run(() => Run(time));
    }

    public string Url { get; }

    /// <summary>Ends with the request, whatever came of it.</summary>
    public Task Over { get; }

    public STATE State => m_state;

    /// <summary>The part that has arrived, from 0 to 1, as far as the length is known.</summary>
    public float Progress => m_progress;

    /// <summary>0 without an answer.</summary>
    public int StatusCode { get; private set; }

    public string StatusMessage { get; private set; } = "";

    public byte[] Data { get; private set; } = [];

    public Exception? Exception { get; private set; }

    /// <summary>Whether the server sent what was asked for.</summary>
    public bool Succeeded => State == STATE.Finished && StatusCode is >= 200 and < 300 && Data.Length > 0;

    /// <summary>Why there is no result.</summary>
    public string Failure => State switch
    {
        STATE.Error =>
            "Request Finished with Error! " + (Exception is null ? "No Exception" : $"{Exception.Message}\n{Exception.StackTrace}"),
        STATE.Aborted => "Request Aborted!",
        STATE.ConnectionTimedOut => "Connection Timed Out!",
        STATE.TimedOut => "Processing the request Timed Out!",
        _ => "",
    };

    public void Abort() => m_abort.Cancel();

    async Task Run(TimeSpan limit)
    {
        using var timeout = new CancellationTokenSource(limit);
        using var end = CancellationTokenSource.CreateLinkedTokenSource(timeout.Token, m_abort.Token);
        try
        {
            using var response = await s_client.GetAsync(Url, HttpCompletionOption.ResponseHeadersRead, end.Token);
            (StatusCode, StatusMessage) = ((int)response.StatusCode, response.ReasonPhrase ?? "");
            Data = await Read(response.Content, end.Token);
            m_state = STATE.Finished;
        }
        catch (OperationCanceledException ex)
        {
            m_state = ex.InnerException is TimeoutException ? STATE.ConnectionTimedOut
                : timeout.IsCancellationRequested ? STATE.TimedOut
                : STATE.Aborted;
        }
        catch (Exception ex)
        {
            Exception = ex;
            m_state = STATE.Error;
        }
    }

    async Task<byte[]> Read(HttpContent content, CancellationToken end)
    {
        var length = content.Headers.ContentLength;
        await using var stream = await content.ReadAsStreamAsync(end);
        var data = new MemoryStream();
        var piece = new byte[PieceSize];
        for (var read = await stream.ReadAsync(piece, end); read > 0; read = await stream.ReadAsync(piece, end))
        {
            data.Write(piece, 0, read);
            if (data.Length > Limits.File)
                throw new InvalidDataException($"{Url} has no end.");
            m_progress = length > 0 ? Math.Min(1, (float)data.Length / length.Value) : 0;
        }
        return data.ToArray();
    }
}
