using System.Net.WebSockets;
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>A server on a free port with a clock that stands still, and a player who talks to it as the game does.</summary>
public abstract class ServerTest : SavedWorldTest, IAsyncLifetime
{
    readonly HttpClient m_http = new();
    string m_token = "";
    int m_heard;

    /// <summary>Where the player's game looks for a server.</summary>
    protected string Url { get; set; } = "";

    /// <summary>What the last log-in added to the gate's address.</summary>
    protected string GateKey { get; set; } = "";

    public virtual async Task InitializeAsync() => await StartServer();

    public async Task DisposeAsync()
    {
        await Server.Stop();
        m_http.Dispose();
    }

    protected async Task StartServer()
    {
        var skipped = Server?.Clock.Skipped ?? 0;
        var server = Open(Usual with { DoNeighboursSleep = true });
        // What was skipped stays so after a restart.
        server.Clock.GoOn(skipped, 0, [], 0);
        await server.Start();
        Url = server.Url;
    }

    protected async Task<JsonTree> LogIn(string device = "device-1", string type = "GU", string language = "en")
    {
        (m_token, m_heard) = ("", 0);
        var reply = await Post($"index.php?method=IndexAction.index&uid={device}&pw={device}&uid_type={type}&reg=1&lang={language}");
        m_token = reply.GetString("info.access_token");
        GateKey = reply.GetStringList("info.ws_server_url") is [var gate] ? new Uri(gate).Query : "";
        Assert.True(m_token.Length > 0, $"The log-in was answered with {reply}\n{string.Join('\n', Log)}");
        return reply;
    }

    /// <summary>Asks for an action and gives the whole reply.</summary>
    protected Task<JsonTree> Ask(string action, params object[] arguments) => Post("proxy.php?method=" + action, arguments);

    /// <summary>The same for an action that must succeed; gives the reply's "info".</summary>
    protected async Task<JsonTree> Do(string action, params object[] arguments)
    {
        var reply = await Ask(action, arguments);
        Assert.True(reply.GetString("msg") == "ok", $"{action} was answered with {reply}\n{string.Join('\n', Log)}");
        return reply.GetSubJsonTree("info") ?? new();
    }

    /// <summary>How much there is by a reply of something that its action has changed.</summary>
    protected static long Left(JsonTree reply, string good) =>
        Assert.Single(reply.GetSubJsonTreeList("resItem"), entry => entry.GetString("itemId") == good).GetInt64("num");

    /// <summary>How many mails with a text the player has.</summary>
    protected async Task<int> Mails(string text) =>
        (await Do("MailAction.getMailInfo", "type", 0)).GetTree("mail").Values.Count(mail => $"{mail}".Contains($"\"{text}_title\""));

    protected async Task<ClientWebSocket> OpenSocket()
    {
        var socket = new ClientWebSocket();
        await socket.ConnectAsync(new("ws" + Url["http".Length..] + GateKey), CancellationToken.None);
        return socket;
    }

    /// <summary>The player's socket, through which the server tells him what others do.</summary>
    protected async Task<ClientWebSocket> PassGate()
    {
        var socket = await OpenSocket();
        var name = (await Do("LordAction.lordView")).GetString("uidk");
        await Send(socket, ZemMsgNo.REQ_GATE_USER_LOGIN, JsonTree.Create("uidk", name, "heard", m_heard));
        Assert.Equal(ZemMsgNo.ACK_GATE_USER_LOGIN_SUCC, (await Receive(socket)).Number);
        // What every player is told at first comes before the answer to this.
        await Send(socket, ZemMsgNo.REQ_GATE_HEARTBEAT_1, new JsonTree());
        await Receive(socket, ZemMsgNo.ACK_GATE_HEARTBEAT_2);
        return socket;
    }

    protected static Task Send(ClientWebSocket socket, short number, JsonTree message) =>
        socket.SendAsync(NetFrame.Write(number, message.ToString()), WebSocketMessageType.Binary, true, CancellationToken.None);

    protected async Task<(short Number, JsonTree Message)> Receive(ClientWebSocket socket, string what = "any message")
    {
        var buffer = new byte[1 << 16];
        using var patience = new CancellationTokenSource(Patience.Longest);
        try
        {
            var part = await socket.ReceiveAsync(buffer, patience.Token);
            if (!NetFrame.TryRead(buffer[..part.Count], out var frame))
                return default;
            m_heard = Math.Max(m_heard, frame.Serial);
            return (frame.MsgNo, JsonTree.Parse(frame.Text) ?? new());
        }
        catch (OperationCanceledException)
        {
            throw new TimeoutException($"This was awaited in vain: {what}");
        }
    }

    /// <summary>The next message of a kind; others are passed over.</summary>
    protected async Task<JsonTree> Receive(ClientWebSocket socket, short number)
    {
        while (true)
        {
            var (received, message) = await Receive(socket, $"message {number}");
            if (received == number)
                return message;
        }
    }

    async Task<JsonTree> Post(string address, params object[] arguments)
    {
        var fields = arguments.Chunk(2).Select(pair => KeyValuePair.Create((string)pair[0], $"{pair[1]}"));
        using var body = new FormUrlEncodedContent(fields.Append(new("access_token", m_token)));
        using var reply = await m_http.PostAsync(Url + address, body);
        return JsonTree.Parse(await reply.Content.ReadAsStringAsync()) ?? new();
    }
}
