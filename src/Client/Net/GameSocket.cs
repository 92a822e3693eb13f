using System.Net;
using System.Net.WebSockets;
using System.Threading.Channels;

namespace Crownmere;

/// <summary>The line itself: a WebSocket that works beside the game and hands its news to the game's thread.</summary>
public sealed class GameSocket : IGameSocket
{
    static readonly TimeSpan s_patience = TimeSpan.FromSeconds(15);
    static readonly TimeSpan s_goodbye = TimeSpan.FromSeconds(2);

    readonly ClientWebSocket m_socket = new();
    readonly Channel<byte[]> m_outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    readonly CancellationTokenSource m_end = new();
    ISocketListener? m_listener;

    GameSocket(string url, ISocketListener listener)
    {
        m_listener = listener;
        m_socket.Options.CollectHttpResponseDetails = true;
        // Without an answer to a ping the line is dead, though the system may not notice for minutes.
        (m_socket.Options.KeepAliveInterval, m_socket.Options.KeepAliveTimeout) = (s_patience, s_patience);
        Task.Run(() => Run(url));
    }

    /// <summary>Opens a line to an address. A test puts its own kind in place.</summary>
    public static Func<string, ISocketListener, IGameSocket> Open { get; set; } = static (url, listener) => new GameSocket(url, listener);

    public void Send(byte[] message) => m_outgoing.Writer.TryWrite(message);

    public void Close()
    {
        m_listener = null;
        // What was sent just before still goes out, when there is a line at all.
        m_outgoing.Writer.TryComplete();
        m_end.CancelAfter(m_socket.State == WebSocketState.Open ? s_goodbye : TimeSpan.Zero);
    }

    async Task Run(string url)
    {
        using (m_socket)
        {
            var sending = Task.CompletedTask;
            try
            {
                await Connect(url);
                Tell(static listener => listener.OnOpened());
                sending = SendAll();
                while (await Receive() is { } bytes)
                    Tell(listener => listener.OnMessage(bytes));
                var (code, reason) = ((int?)m_socket.CloseStatus ?? 0, m_socket.CloseStatusDescription ?? "");
                Tell(listener => listener.OnClosed(code, reason));
            }
            catch (Exception error)
            {
                var status = m_socket.HttpStatusCode;
                var answer = status is 0 or HttpStatusCode.SwitchingProtocols ? ""
                    : $"Status Code from Server: {(int)status} and Message: {status}, req state {m_socket.State}";
                Tell(listener => listener.OnFailed(answer, error));
            }
            m_outgoing.Writer.TryComplete();
            await sending;
        }
    }

    async Task Connect(string url)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(m_end.Token);
        patience.CancelAfter(s_patience);
        await m_socket.ConnectAsync(new(url), patience.Token);
    }

    async Task SendAll()
    {
        try
        {
            await foreach (var message in m_outgoing.Reader.ReadAllAsync(m_end.Token))
                await m_socket.SendAsync(message, WebSocketMessageType.Binary, endOfMessage: true, m_end.Token);
            await m_socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, m_end.Token);
        }
        catch (Exception)
        {
            // The receiving side notices the same loss and tells of it.
        }
    }

    /// <summary>The next whole message; null when the server has closed the line.</summary>
    async Task<byte[]?> Receive()
    {
        var message = new MemoryStream();
        var buffer = new byte[1 << 14];
        while (true)
        {
            var part = await m_socket.ReceiveAsync(buffer, m_end.Token);
            if (part.MessageType == WebSocketMessageType.Close)
                return null;
            message.Write(buffer, 0, part.Count);
            if (message.Length > Limits.Answer)
                throw new InvalidDataException("The server's message has no end.");
            if (part.EndOfMessage)
                return message.ToArray();
        }
    }

    void Tell(Action<ISocketListener> news) => ThreadManager.RunOnMainThread(_ =>
    {
        if (m_listener is { } listener)
            news(listener);
    });
}
