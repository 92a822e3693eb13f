/*
 * Runs the client against a server that really listens, over HTTP and WebSocket. The constructor
 * brings up the server, logs in, loads the player's state and connects the socket, so every test
 * starts with a gate that has said ok. Most trouble is then made through the server's console, and
 * the tests wait for the client to notice. Ask and CheckGate turn coroutines into plain calls by
 * stepping the game until a value is there.
 */
using System.IO.Compression;
using System.Net;
using System.Net.WebSockets;
using Crownmere.Server;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using SkiaSharp;

namespace Crownmere.Tests;

/// <summary>The whole way, through real lines to a real server.</summary>
public sealed class LiveServerTests : NetTest
{
    /// <summary>
    /// Each test has its own instance and so its own folder, and no saved world reaches the next
    /// one.
    /// </summary>
    readonly string m_folder = Path.Combine(Path.GetTempPath(), "crownmere-" + Guid.NewGuid().ToString("N"));
    readonly GameServer m_server;
    readonly ZemSocketController m_socket;
    readonly WorldLoginController m_gate;

    public LiveServerTests()
    {
        m_server = new(new() { SaveFolder = m_folder, Seed = Luck.Of(this) });
        m_server.Start().Wait();
        // The addresses are read only after the server has started.
        UseServers([m_server.Url], [m_server.SocketUrl]);
        GlobalManager.http.Client = new();

        var login = Bridge.StartCoroutine<JsonTree>(Bridge.Login(new(), ""));
        StepUntil(() => login.isOver || login.Value is not null);
        Player.SetJson(Ask("IndexAction.run").res);
        m_socket = GlobalManager.main_actor.AddComponent<ZemSocketController>();
        GlobalManager.main_actor.AddComponent<ZemMsgDispatch>();
        m_gate = GlobalManager.main_actor.AddComponent<WorldLoginController>();
        Step();
        m_socket.OnLateStart();
        Assert.Equal("ok", CheckGate());
    }

    public override void Dispose()
    {
        // The client's side goes first, while the server still runs. The folder goes last, since a
        // running server may still have files open in it.
        base.Dispose();
        m_server.Stop().Wait();
        Directory.Delete(m_folder, recursive: true);
    }

    [Fact]
    public void A_bad_line_is_borne()
    {
        m_server.Console.Run("lost 1");
        Assert.Equal("ok", Ask("LordAction.lordView").error);
        // One lost answer or two failed ones must not be seen by the caller. Four broken ones are
        // too many and end as jsonError, which is also expected in the log.
        m_server.Console.Run("failed 2");
        Assert.Equal("ok", Ask("LordAction.lordView").error);
        m_server.Console.Run("slow 0.1");
        Assert.Equal("ok", Ask("LordAction.lordView").error);
        m_server.Console.Run("broken 4");
        Assert.Equal("jsonError", Ask("LordAction.lordView").error);
        Expect("jsonError");

        m_gate.SendHeartBeat();
        StepUntil(() => GlobalManager.lastSendTime > 0);

        m_server.Console.Run("cut");
        // The break has to be seen first; otherwise the next wait would be content with the old
        // connection.
        StepUntil(() => !m_socket.isConnected);
        StepUntil(() => m_socket.isConnected);
        Assert.Equal("ok", CheckGate());
        Expect("WebSocket closed");
    }

    [Fact]
    public void Photos_go_to_the_server_and_come_back()
    {
        // Done in the server's turn, because the server is running meanwhile and works on the same
        // state.
        m_server.InTurn(() => m_server.Players.TakePresent().First().State.SetInt("user_info.vip_lv", 12));
        using var surface = SKSurface.Create(new SKImageInfo(80, 80));
        using var photo = surface.Snapshot().Encode(SKEncodedImageFormat.Jpeg, 90);
        var upload = Bridge.StartCoroutine<PostResult>(GlobalManager.http.UploadAsync("proxy.php?method=LordAction.uploadAvatar", "avatar",
            photo.ToArray()));
        StepUntil(() => upload.isOver);
        Assert.Equal(1, JsonTree.Parse(upload.Value!.text)!.GetInt("info.p_head"));
        using var client = new HttpClient();
        using var sent = client.Send(new(HttpMethod.Get, $"{m_server.Url}pictures/{Player.GetString("lord.uidk")}"));
        // The picture must come back byte for byte, so the server may not encode it anew.
        Assert.Equal(photo.ToArray(), SKData.Create(sent.Content.ReadAsStream()).ToArray());
        // A name that belongs to no picture must not be served from this address.
        Assert.False(client.Send(new(HttpMethod.Get, $"{m_server.Url}pictures/world.db")).IsSuccessStatusCode);
    }

    [Fact]
    public void A_player_who_was_thrown_out_is_led_back_to_the_login()
    {
        m_server.Console.Run("kick");
        // Asks the gate anew each time until it refuses; only then is the request sent that must
        // lead to the login.
        StepUntil(() => CheckGate() == "fail");
        Bridge.Request("LordAction.lordView");
        StepUntil(() => Told.Count > 0);
        Assert.Equal(["goto UserPlatformLogin"], Told);
    }

    [Fact]
    public void A_closed_line_says_nothing_more()
    {
        var heard = new Ear();
        var line = GameSocket.Open(m_server.SocketUrl, heard);
        StepUntil(() => heard.Opened);
        // The gate answers a stranger, but by then nobody listens.
        line.Send(NetFrame.Write(ZemMsgNo.REQ_GATE_USER_LOGIN, "{}"));
        line.Close();
        // A whole request and answer on the other line gives the gate time to reply to the closed
        // one.
        Assert.Equal("ok", Ask("LordAction.lordView").error);
        Step(0.2f);
        // The one call is OnOpened. Anything heard after Close would make it two.
        Assert.Equal(1, heard.Count);

        _ = GameSocket.Open("ws://127.0.0.1:1/", heard);
        // The second call must be OnFailed, as nothing else sets Failure.
        StepUntil(() => heard.Count == 2);
        Assert.NotNull(heard.Failure);
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(200, false)]
    public async Task What_has_no_end_is_not_read(int megabytes, bool isRead)
    {
        await using var server = await Pour(megabytes);
        var (address, heard) = (server.Urls.First(), new Ear());
        var asking = Bridge.StartCoroutine<GetResult>(GlobalManager.root.AddComponent<HttpController>().GetAsync(address));
        var download = new Download(address);
        var line = GameSocket.Open("ws" + address["http".Length..], heard);
        // Two calls are the opening and then either the message or the failure, so the wait ends
        // in both cases.
        StepUntil(() => asking.Value is not null && download.Over.IsCompleted && heard.Count == 2);
        line.Close();
        Assert.Equal((isRead, isRead, isRead), (asking.Value!.error == HttpController.Ok, download.Succeeded, heard.Failure is null));
    }

    /// <summary>A server that answers everything with so many zeros, packed to a thousandth.</summary>
    static async Task<WebApplication> Pour(int megabytes)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        // Port 0 lets the system choose a free one, which is why the address is taken from the
        // started server.
        builder.WebHost.UseKestrelCore().ConfigureKestrel(static kestrel => kestrel.Listen(IPAddress.Loopback, 0));
        var server = builder.Build();
        server.UseWebSockets();
        server.Run(async context =>
        {
            var zeros = new byte[1 << 20];
            if (context.WebSockets.IsWebSocketRequest)
            {
                using var socket = await context.WebSockets.AcceptWebSocketAsync();
                // All pieces make up one message, as only the last is marked as its end. With 200
                // the client gets no end before 200 MiB, and the loop stops early if it hangs up.
                for (var i = 1; i <= megabytes && socket.State == WebSocketState.Open; i++)
                    await socket.SendAsync(zeros, WebSocketMessageType.Binary, i == megabytes, context.RequestAborted);
                // Holds the socket open until the client closes or says something; returning at
                // once could end the line before all is read.
                await socket.ReceiveAsync(zeros, context.RequestAborted);
                return;
            }
            // Has to be set before the first byte of the body, after which headers can't change.
            context.Response.Headers.ContentEncoding = "gzip";
            await using var packed = new GZipStream(context.Response.Body, CompressionLevel.Fastest);
            for (var i = 0; i < megabytes; i++)
                await packed.WriteAsync(zeros, context.RequestAborted);
        });
        await server.StartAsync();
        return server;
    }

    ReqResult Ask(string action)
    {
        var asking = Bridge.StartCoroutine<ReqResult>(Bridge.RequestAsync(action, isHandleError: true));
        // Relies on the coroutine always ending with a value, since a missing one would keep this
        // waiting.
        StepUntil(() => asking.Value is not null);
        return asking.Value!;
    }

    string? CheckGate()
    {
        var check = m_gate.StartCoroutine<string>(m_gate.LoginCheck(null));
        StepUntil(() => check.Value is not null);
        return check.Value;
    }

    /// <summary>
    /// Every call adds one to Count, whatever its kind, so a test can wait for a number of events
    /// and notice one too many.
    /// </summary>
    sealed class Ear : ISocketListener
    {
        public int Count { get; private set; }

        public bool Opened { get; private set; }

        public Exception? Failure { get; private set; }

        public void OnOpened() => (Count, Opened) = (Count + 1, true);

        public void OnMessage(byte[] bytes) => Count++;

        public void OnClosed(int code, string reason) => Count++;

        public void OnFailed(string answer, Exception error) => (Count, Failure) = (Count + 1, error);
    }
}
