/*
 * Runs a GameServer and the game's client in one process, with saves in a temporary folder. Enter
 * builds the client, logs in and waits for the socket's login; the later steps share that session.
 * Actions are timed first, then the reading of a map answer, and then Spoil pours damaged data
 * over the socket and HTTP. A last action and a heartbeat tell whether both ways still work, so
 * they must follow Spoil. Wait drives the game in all of this by stepping the world on the calling
 * thread.
 */
using System.Diagnostics;
using Crownmere.Server;
using ZemPb3;

namespace Crownmere.Bench;

/// <summary>The game's client and server in one process: how long answers take, and what is left of the line after much rubbish.</summary>
public sealed class NetFigures : IFigures
{
    const int Trips = 300;
    const int Rubbish = 10_000;

    /// <summary>The same rubbish every time.</summary>
    readonly Random m_chance = new(7);

    public IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("crownmere-bench").FullName;
        var server = new GameServer(new() { SaveFolder = folder });
        server.Start().Wait();
        try
        {
            var socket = Enter(server);
            // Each trip ends before the next begins, as the sequence is lazy and Trip waits for
            // its own answer. Sorted, the entry at 150 of 300 is the middle.
            var times = Enumerable.Range(0, Trips).Select(_ => Trip()).Order().ToArray();
            yield return new("an action to the server and back", times[Trips / 2], 2, "ms");

            // The frame is written once, outside the timing, so that only reading counts.
            var cells = NetFrame.Write(1032, Map(2000));
            yield return new("a map answer of 2,000 cells", Meter.Milliseconds(() => Read(cells))[0], 5, "ms");

            Spoil(socket);
            // Counts up to two losses: an action that takes a second or longer, and a heartbeat
            // without effect. A trip of 12 ms and a beat that is noticed give 0.
            yield return new("answers lost after 10,000 damaged frames and replies",
                (Trip() < 1000 ? 0 : 1) + (Beats(socket) ? 0 : 1), 0, "");
        }
        finally
        {
            // Runs also when the caller drops the sequence early. The client's world goes before
            // its server, and the folder only after the server has stopped using it.
            World.Reset();
            server.Stop().Wait();
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// The services are put in place before the login, which runs through requestMgr. The player
    /// object and its data bag come next, as the first reply is stored there, and the socket
    /// follows once that data has arrived.
    /// </summary>
    static ZemSocketController Enter(GameServer server)
    {
        World.Reset();
        GlobalManager.LogWriter = static (_, _) => { };
        StartScene.Build();
        ThreadManager.Initialize();
        var root = GlobalManager.root;
        root.AddComponent<TimeMgr>();
        root.AddComponent<UIShowQueueMgr>();
        root.AddComponent<UIMgr>();
        root.AddComponent<NetworkCheckMgr>();
        GlobalManager.eventService = root.AddComponent<EventController>();
        GlobalManager.http = root.AddComponent<HttpController>();
        GlobalManager.requestMgr = root.AddComponent<ZemBridge>();
        (NetLinks.ShowLoading, NetLinks.ShowBox, NetLinks.ShowMessage) = (static _ => { }, static (_, _) => { }, static _ => { });
        // Nobody is there to close a notice, so it reports itself closed at once; whatever waits
        // for that callback would otherwise hang.
        NetLinks.ShowNotice = static (_, closed) => closed();
        GlobalManager.userInfo = JsonTree.Create("userID", "bench", "login_platform_id", "mobile");
        ResourceManager.serverConfig = server.ClientSettings;
        ResourceManager.InitServerUrl();

        var login = GlobalManager.requestMgr.StartCoroutine<JsonTree>(GlobalManager.requestMgr.Login(new(), ""));
        Wait(() => login.Value is not null);
        var player = GlobalManager.main_actor = new GameObject("player");
        player.AddComponent<EventController>();
        var data = player.AddComponent<PropController>();
        GlobalManager.requestMgr.Request("IndexAction.run", null, (_, _, _, info) => data.SetJson(info));
        // A lord.uidk that isn't empty is the sign that the first reply has been taken over.
        Wait(() => data.GetString("lord.uidk") != "");
        var socket = player.AddComponent<ZemSocketController>();
        player.AddComponent<ZemMsgDispatch>();
        player.AddComponent<WorldLoginController>();
        World.Step(Time.FixedStep);
        socket.OnLateStart();
        var isIn = false;
        UIMgr.instance.eventService.SetEventListener(CommonEventName.SOCKET_LOGIN_SUCCESS, socket, _ => isIn = true);
        Wait(() => isIn, pause: 1);
        return socket;
    }

    /// <summary>Steps the game as fast as it goes.</summary>
    /// <param name="happened">What ends the wait.</param>
    /// <param name="pause">So many milliseconds lie between two steps. The gate has to answer before the game's patience ends.</param>
    static double Wait(Func<bool> happened, int pause = 0)
    {
        // The limit is 10 seconds of the real clock, however much game time the steps add up to.
        // Running out of time doesn't throw, so a caller that must know the outcome checks it
        // afterwards, as Beats does. If the condition already holds, no step is made.
        var start = Stopwatch.GetTimestamp();
        for (; !happened() && Stopwatch.GetElapsedTime(start).TotalSeconds < 10; Thread.Sleep(pause))
            World.Step(Time.FixedStep);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static double Trip()
    {
        var isBack = false;
        GlobalManager.requestMgr.Request("LordAction.lordView", null, (_, _, _, _) => isBack = true);
        return Wait(() => isBack);
    }

    static bool Beats(ZemSocketController socket)
    {
        // Zero serves as a mark: any other value later counts as a beat. The wait for the
        // connection lets a line that was cut come back first.
        GlobalManager.lastSendTime = 0;
        Wait(() => socket.isConnected, pause: 1);
        GlobalManager.main_actor.GetComponent<WorldLoginController>()!.SendHeartBeat();
        Wait(static () => GlobalManager.lastSendTime != 0, pause: 1);
        return GlobalManager.lastSendTime != 0;
    }

    /// <summary>
    /// Lays the cells out in rows of 50, so cell 123 stands at X 23, Y 2, and 2,000 cells fill 40
    /// rows. Everything derives from the index, which makes the answer the same each time.
    /// </summary>
    static ACK_MAP_GRID_LIST_NEW Map(int cells)
    {
        var map = new ACK_MAP_GRID_LIST_NEW();
        for (var i = 0; i < cells; i++)
            map.MapCellData.Add(new MapCellData
            {
                K = 1, X = i % 50, Y = i / 50, Tp = i % 11, Lv = i % 30, Uid = "10" + i, UN = "Lord of " + i,
            });
        return map;
    }

    /// <summary>
    /// A frame that can't be read gives 0. One that can must hold a map answer, or the cast throws.
    /// </summary>
    static int Read(byte[] frame) =>
        NetFrame.TryRead(frame, out var read) ? ((ACK_MAP_GRID_LIST_NEW)read.ReadMessage()!).MapCellData.Count : 0;

    /// <summary>Sends damaged frames both ways and answers actions with damaged replies.</summary>
    void Spoil(ZemSocketController socket)
    {
        byte[][] frames =
        [
            NetFrame.Write(1032, Map(20)), NetFrame.Write(1002, """{"ct":"1700000000000","st":1700000000}"""),
            NetFrame.Write(1006, """{"cqid":5,"method":"A.b","return":"{\"msg\":\"ok\"}"}"""),
            NetFrame.Write(1003, """{"code":"x","replace":"a,b"}"""),
        ];
        // The server gets its damage over a second line, so that the game's own socket isn't the
        // one it may close for it. The game gets the same bytes straight through OnMessage.
        var line = GameSocket.Open(socket.serverUrl, new Deaf());
        for (var i = 0; i < Rubbish; i++)
        {
            var frame = Damage(frames[i % frames.Length]);
            socket.OnMessage(frame);
            line.Send(frame);
        }
        line.Close();

        var reply = System.Text.Encoding.UTF8.GetBytes("""{"msg":"ok","time":1700000000,"info":{"lord":{"lv":5},"money":{"D":7}}}""");
        var (good, bad) = (GlobalManager.http.Client, new BadServer(() => Damage(reply)));
        GlobalManager.http.Client = new(bad);
        // What can't be read is asked for again, up to three times.
        while (bad.Answered < Rubbish)
        {
            var isOver = false;
            // A damaged reply may still be readable or may end in a refusal, so both ways end the
            // wait. The loop counts replies and not actions, since one action can use up several.
            GlobalManager.requestMgr.Request(new ActionRequest("A.act", handler: (_, _, _, _) => isOver = true)
            {
                HearsRefusals = true, Refused = (_, _) => isOver = true,
            });
            Wait(() => isOver);
        }
        // Without this, the closing check would still ask BadServer and not the real one.
        GlobalManager.http.Client = good;
    }

    byte[] Damage(byte[] message)
    {
        // Cuts the message at a random length, from nothing to the whole, and then overwrites up
        // to three bytes. The range makes a copy, so the caller's template stays whole for the
        // next round. Now and then a message comes through unchanged.
        var damaged = message[..m_chance.Next(message.Length + 1)];
        for (var i = m_chance.Next(4); i > 0 && damaged.Length > 0; i--)
            damaged[m_chance.Next(damaged.Length)] = (byte)m_chance.Next(256);
        return damaged;
    }

    /// <summary>
    /// Spoil only sends on its second line, so whatever comes back there is ignored.
    /// </summary>
    sealed class Deaf : ISocketListener
    {
        public void OnOpened() { }

        public void OnMessage(byte[] bytes) { }

        public void OnClosed(int code, string reason) { }

        public void OnFailed(string answer, Exception error) { }
    }

    sealed class BadServer(Func<byte[]> reply) : HttpMessageHandler
    {
        public int Answered { get; private set; }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken end)
        {
            // Counts each request, repeated ones too, and calls reply anew for each, so a second
            // try meets different damage.
            Answered++;
            return Task.FromResult(new HttpResponseMessage { Content = new ByteArrayContent(reply()) });
        }
    }
}
