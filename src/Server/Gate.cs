using System.Net.WebSockets;
using System.Threading.Channels;
using Google.Protobuf;

namespace Crownmere.Server;

/// <summary>
/// One open socket: ties itself to a player who is logged in, answers his frames in their order and carries what the server pushes.
/// </summary>
/// <param name="server">Whose gate it is.</param>
/// <param name="key">What its client's address proves; empty for those who only measure the line.</param>
public sealed class Gate(GameServer server, string key = "")
{
    /// <summary>Where a client says how far it has heard the news, by their numbers.</summary>
    const string Heard = "heard";

    /// <summary>What a client reads whose player plays on another device now.</summary>
    const string TakenOver = "tcp_msg_10011";

    /// <summary>So many news are kept for a client that doesn't hear them.</summary>
    const int MostUnheard = 1000;

    /// <summary>How long a client may take to say goodbye.</summary>
    static readonly TimeSpan s_parting = TimeSpan.FromSeconds(0.3);

    /// <summary>How long one that has been told to go may stay.</summary>
    static readonly TimeSpan s_notice = TimeSpan.FromSeconds(10);

    static readonly JsonFormatter s_formatter = new(JsonFormatter.Settings.Default);

    readonly Channel<byte[]> m_outgoing = Channel.CreateUnbounded<byte[]>();
    readonly CancellationTokenSource m_end = new();

    /// <summary>The news that its client hasn't confirmed. A dead line looks like a quiet one for a while.</summary>
    readonly Queue<(int Serial, byte[] Frame)> m_unheard = [];

    /// <summary>The last of those that were too many to be kept.</summary>
    int m_dropped;

    Session? m_session;

    /// <summary>What is on its way to the client, for a line within the program.</summary>
    public ChannelReader<byte[]> Outgoing => m_outgoing.Reader;

    /// <summary>Who is behind it; nobody any more once his log-in has ended.</summary>
    public Player? Player => m_session is { HasEnded: false } session ? session.Player : null;

    /// <summary>Sends news once this turn has succeeded. If the line breaks before they are heard, the next one brings them.</summary>
    public void Send(short number, JsonTree message) => Send(serial => NetFrame.Write(number, message.ToString(), serial));

    public void Send(short number, IMessage message) => Send(serial => NetFrame.Write(number, message, serial));

    /// <summary>Sends a frame at once.</summary>
    public void Post(byte[] frame) => m_outgoing.Writer.TryWrite(frame);

    /// <summary>Sends what is waiting and ends the connection.</summary>
    public void Close() => m_outgoing.Writer.TryComplete();

    /// <summary>Takes in a frame of the client.</summary>
    public void Receive(byte[] bytes)
    {
        if (!NetFrame.TryRead(bytes, out var frame))
            return;
        var (name, message) = (MessageRegistry.NameOf(frame.MsgNo), ReadTree(frame));
        if (name == SocketTunnel.Request)
        {
            Post(SocketTunnel.Answer(server, m_session, message));
            return;
        }
        Do(name, () => Take(frame.MsgNo, name, message));
        if (frame.MsgNo == ZemMsgNo.REQ_GATE_USER_LOGIN && Player is { } player)
            Do("The welcome", () => server.Players.Welcome(player));
    }

    /// <summary>The client has gone.</summary>
    public void End()
    {
        server.Alone(Leave);
        Close();
    }

    public async Task Run(WebSocket socket)
    {
        using (socket)
        {
            var sending = SendAll(socket);
            try
            {
                while (await ReadFrame(socket) is { } bytes)
                    Receive(bytes);
            }
            catch (Exception end) when (end is WebSocketException or OperationCanceledException)
            {
                // The client went away without a word.
            }
            End();
            await sending;
            m_end.Dispose();
        }
    }

    async Task<byte[]?> ReadFrame(WebSocket socket)
    {
        using var frame = new MemoryStream();
        var buffer = new byte[8192];
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer, m_end.Token);
            if (part.MessageType == WebSocketMessageType.Close || frame.Length + part.Count > Limits.Message)
                return null;
            frame.Write(buffer, 0, part.Count);
            if (part.EndOfMessage)
                return frame.ToArray();
        }
    }

    async Task SendAll(WebSocket socket)
    {
        try
        {
            await foreach (var frame in m_outgoing.Reader.ReadAllAsync())
                await socket.SendAsync(frame, WebSocketMessageType.Binary, endOfMessage: true, CancellationToken.None);
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, CancellationToken.None);
        }
        catch (WebSocketException)
        {
            // The receiving side notices the same loss and cleans up.
        }
        m_end.CancelAfter(s_parting);
    }

    void Do(string name, Action work)
    {
        var reply = server.Try(name, () =>
        {
            work();
            return null;
        });
        if (reply.GetString("msg") is var code && code == "ok")
            return;
        server.Options.Log($"{name}: {code}" + (Player is { } player ? $" for {player.Id}" : ""));
        PostError(code);
    }

    void PostError(string code) =>
        Post(NetFrame.Write(ZemMsgNo.ACK_ERR, JsonTree.Create("code", code, "msg", code, "replace", "").ToString()));

    void Take(int number, string name, JsonTree message)
    {
        switch (number)
        {
            case ZemMsgNo.REQ_GATE_USER_LOGIN:
                LogIn(message.GetString("uidk"), message.GetInt(Heard));
                break;
            case ZemMsgNo.REQ_GATE_HEARTBEAT_1:
                Reply(ZemMsgNo.ACK_GATE_HEARTBEAT_2, new());
                break;
            case ZemMsgNo.REQ_GATE_HEARTBEAT:
                Forget(message.GetInt(Heard));
                Reply(ZemMsgNo.ACK_GATE_HEARTBEAT, JsonTree.Create("ct", message.GetString("ct"), "st", server.Clock.Now));
                break;
            default:
                Hear(name, message, m_session is { HasEnded: false } session ? session : throw new Refusal(Refusal.NotLoggedIn));
                break;
        }
    }

    /// <summary>Does what a player wants. His client may say it again on its next line, and doesn't want it twice.</summary>
    void Hear(string name, JsonTree message, Session session)
    {
        var request = message.GetString("request_id");
        if (session.Heard.Find(request) is not null)
            return;
        server.Hear(name, session.Player, message);
        server.Turn.Then(() => session.Heard.Keep(request, ""));
    }

    /// <summary>Everybody may learn how a player is called, so the address must prove that he has just logged in here.</summary>
    /// <param name="name">The player's key.</param>
    /// <param name="heard">The last of the news that have reached the client.</param>
    void LogIn(string name, int heard)
    {
        Leave();
        var session = server.Sessions.ByKey(name, key);
        session?.Player.Gate?.GiveWay();
        // Who has missed too much to be told must log in anew.
        if (session is not { Player: var player } || heard < player.Missed?.m_dropped)
        {
            Reply(ZemMsgNo.ACK_GATE_USER_LOGIN_FAIL, new());
            return;
        }
        m_session = session;
        player.Gate = this;
        Reply(ZemMsgNo.ACK_GATE_USER_LOGIN_SUCC, new());
        foreach (var (serial, frame) in player.Missed?.m_unheard.Where(news => news.Serial > heard) ?? [])
            Send(serial, frame);
        player.Missed = null;
    }

    void Send(Func<int, byte[]> write)
    {
        var serial = server.NextSerial();
        Send(serial, write(serial));
    }

    void Send(int serial, byte[] frame) => server.Turn.Then(() =>
    {
        m_unheard.Enqueue((serial, frame));
        if (m_unheard.Count > MostUnheard)
            m_dropped = m_unheard.Dequeue().Serial;
        Post(frame);
    });

    /// <summary>Answers what concerns this line only.</summary>
    void Reply(short number, JsonTree message) => server.Turn.Then(() => Post(NetFrame.Write(number, message.ToString())));

    /// <summary>The client has heard all news up to this one.</summary>
    void Forget(int heard)
    {
        while (m_unheard.TryPeek(out var news) && news.Serial <= heard)
            m_unheard.Dequeue();
    }

    /// <summary>
    /// Lets another device take over. The client ends the connection itself when it has read why: if it were closed from here, it would
    /// open the next one at once, and the two would push each other out for ever.
    /// </summary>
    public void GiveWay()
    {
        Leave();
        PostError(TakenOver);
        m_end.CancelAfter(s_notice);
    }

    void Leave()
    {
        if (m_session?.Player is { } player && player.Gate == this)
        {
            player.Gate = null;
            // What the next log-in has missed so far is its own.
            if (!m_session.HasEnded)
                player.Missed = this;
        }
        m_session = null;
    }

    static JsonTree ReadTree(NetFrame frame) =>
        JsonTree.Parse(frame.IsProtobuf
            ? s_formatter.Format(frame.ReadMessage() ?? new Google.Protobuf.WellKnownTypes.Empty())
            : frame.Text) ?? new();
}
