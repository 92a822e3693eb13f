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
    /// <summary>What a client reads whose player plays on another device now.</summary>
    const string TakenOver = "tcp_msg_10011";

    /// <summary>How long a client may take to say goodbye.</summary>
    static readonly TimeSpan s_parting = TimeSpan.FromSeconds(0.3);

    /// <summary>How long one that has been told to go may stay.</summary>
    static readonly TimeSpan s_notice = TimeSpan.FromSeconds(10);

    static readonly JsonFormatter s_formatter = new(JsonFormatter.Settings.Default);

    readonly Channel<byte[]> m_outgoing = Channel.CreateUnbounded<byte[]>();
    readonly CancellationTokenSource m_end = new();
    Session? m_session;

    /// <summary>What is on its way to the client, for a line within the program.</summary>
    public ChannelReader<byte[]> Outgoing => m_outgoing.Reader;

    /// <summary>Who is behind it; nobody any more once his log-in has ended.</summary>
    public Player? Player => m_session is { HasEnded: false } session ? session.Player : null;

    /// <summary>Sends a message once this turn has succeeded.</summary>
    public void Send(short number, JsonTree message) =>
        server.Turn.Push(this, NetFrame.Write(number, message.ToString(), server.NextSerial()));

    public void Send(short number, IMessage message) =>
        server.Turn.Push(this, NetFrame.Write(number, message, server.NextSerial()));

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
                LogIn(message.GetString("uidk"));
                break;
            case ZemMsgNo.REQ_GATE_HEARTBEAT_1:
                Send(ZemMsgNo.ACK_GATE_HEARTBEAT_2, new JsonTree());
                break;
            case ZemMsgNo.REQ_GATE_HEARTBEAT:
                Send(ZemMsgNo.ACK_GATE_HEARTBEAT, JsonTree.Create("ct", message.GetString("ct"), "st", server.Clock.Now));
                break;
            default:
                server.Hear(name, Player ?? throw new Refusal(Refusal.NotLoggedIn), message);
                break;
        }
    }

    /// <summary>Everybody may learn how a player is called, so the address must prove that he has just logged in here.</summary>
    void LogIn(string name)
    {
        Leave();
        if (server.Sessions.ByKey(name, key) is not { Player: { IsOutOfDate: false } player } session)
        {
            Send(ZemMsgNo.ACK_GATE_USER_LOGIN_FAIL, new JsonTree());
            return;
        }
        m_session = session;
        player.Gate?.GiveWay();
        player.Gate = this;
        Send(ZemMsgNo.ACK_GATE_USER_LOGIN_SUCC, new JsonTree());
        while (player.Missed?.Outgoing.TryRead(out var frame) == true)
            server.Turn.Push(this, frame);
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
                player.Missed = new(server);
        }
        m_session = null;
    }

    static JsonTree ReadTree(NetFrame frame) =>
        JsonTree.Parse(frame.IsProtobuf
            ? s_formatter.Format(frame.ReadMessage() ?? new Google.Protobuf.WellKnownTypes.Empty())
            : frame.Text) ?? new();
}
