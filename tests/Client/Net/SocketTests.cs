/*
 * Plays the server's side of the socket for ZemSocketController, ZemMsgDispatch and
 * WorldLoginController without a network. The constructor replaces GameSocket.Open, so every
 * connection the game opens becomes a Line in m_lines, and tests open, fail or close the latest
 * one through its listener. Most tests first call EnterGate, which completes the login at the
 * gate. What the game sends is decoded into Line.Sent or Line.Messages; what the server says goes
 * through Push, which waits until it has been heard.
 */
namespace Crownmere.Tests;

public sealed class SocketTests : NetTest
{
    /// <summary>
    /// In the order of opening, so the count tells how often the game has tried to connect.
    /// </summary>
    readonly List<Line> m_lines = [];
    readonly ZemSocketController m_socket;
    readonly ZemMsgDispatch m_dispatch;
    readonly WorldLoginController m_gate;

    public SocketTests()
    {
        // Has to be in place before the controller starts below, since its first connection must
        // already end up here.
        GameSocket.Open = (url, listener) =>
        {
            m_lines.Add(new(url, listener));
            return m_lines[^1];
        };
        // These values return in the login message to the gate: uidk "GU_1_7", z "1", k "12" and a
        // "3".
        Player.UpdatePropertySet(JsonTree.Create("lord", JsonTree.Create("uidk", "GU_1_7"), "zone", 1, "k", 12, "app_id", "3"));
        UseServers(["http://one/"], ["ws://a/?token=1", "ws://b/?token=1", "ws://c/?token=1"]);
        NetworkCheckMgr.instace.SaveFasterTcpUrl("ws://b/");

        var player = GlobalManager.main_actor;
        m_socket = player.AddComponent<ZemSocketController>();
        m_dispatch = player.AddComponent<ZemMsgDispatch>();
        m_gate = player.AddComponent<WorldLoginController>();
        Step();
        m_socket.OnLateStart();
    }

    Line Latest => m_lines[^1];

    [Fact]
    public void The_login_tries_each_address_and_gives_up_after_six()
    {
        var breaks = new List<string>();
        GlobalManager.eventService.SetEventListener(CommonEventName.Login_Process_Break, null, e => breaks.Add(e.ps.GetString("error")));
        // Each failure must lead to a new line within 0.1 seconds, because the next round fails
        // the latest one.
        for (var i = 0; i < 6; i++)
        {
            Latest.Listener!.OnFailed("Status " + i, new IOException("refused"));
            Step(0.1f);
        }
        Step(1);
        Assert.Equal("b c a b c a", string.Join(' ', m_lines.Select(line => line.Url[5])));
        Assert.Equal(["Status 5"], breaks);
        Assert.Equal(ZemSocketController.SocketState.Close, m_socket.state);
        Expect("refused");
    }

    [Fact]
    public void A_lost_connection_comes_back_and_the_gate_hears_first()
    {
        // Sent before the gate is open, so it has to be kept until the login message, 1010, has
        // gone out first.
        m_socket.SendMsg(ZemMsgNo.REQ_CHAT, JsonTree.Create("t", "early"));
        var news = new List<bool>();
        m_socket.SetConnectionListener(m_dispatch, e => news.Add(e.ps.GetBool("isReconnect")));
        EnterGate();
        Assert.Equal("""1010 {"uidk":"GU_1_7","z":"1","k":"12","a":"3","heard":0}""", Latest.Sent[0]);
        Assert.StartsWith("""1020 {"t":"early",""", Latest.Sent[1]);

        Latest.Listener!.OnClosed(1001, "going away");
        m_socket.SendMsg(ZemMsgNo.REQ_CHAT, JsonTree.Create("t", "late"));
        GlobalManager.isApplicationPause = true;
        Step(1);
        // While the application is paused no new connection is opened, even after a full second.
        Assert.Single(m_lines);

        GlobalManager.isApplicationPause = false;
        Step(0.1f);
        // More failures than the first login bears: once the gate has been entered, the game
        // doesn't give up after six.
        for (var i = 0; i < 9; i++)
        {
            Latest.Listener!.OnFailed("", new IOException("refused"));
            Step(0.1f);
        }
        EnterGate();
        Assert.Equal([false, true], news);
        // The first line, the one opened after the pause and one after each of nine failures make
        // 11. All of them go to b, since a reconnection doesn't move on through the list.
        Assert.Equal(11, m_lines.Count);
        Assert.All(m_lines, line => Assert.Equal("ws://b/?token=1", line.Url));
        Assert.StartsWith("1010", Latest.Sent[0]);
        // "early" went out on the first line already, but was never confirmed, so it is sent
        // again, ahead of "late".
        Assert.Equal(["early", "late"], Said());
        // After this message "early" is no longer repeated on the next line, while "late" still
        // is.
        Push(ZemMsgNo.ACK_GATE_HEARTBEAT_2, "{}");
        Latest.Listener!.OnClosed(1001, "going away");
        Step(0.1f);
        EnterGate();
        Assert.Equal(["late"], Said());
        Expect("going away");
        Expect("refused");

        // What nobody has confirmed may not have arrived.
        IEnumerable<string> Said() => Latest.Sent.Where(static message => message.StartsWith("1020"))
            .Select(static message => JsonTree.Parse(message[5..])!.GetString("t"));
    }

    [Fact]
    public void Another_address_is_taken_on_request_and_remembered()
    {
        EnterGate();
        var first = Latest;
        // Index 1 is b, which is already in use, and 9 lies outside the list. Neither may touch
        // the connection; the second only logs an error.
        m_socket.ChangeSocketUrl(1);
        m_socket.ChangeSocketUrl(9);
        Assert.Same(first, Latest);
        m_socket.ChangeSocketUrl(2);
        Assert.True(first.IsClosed);
        Assert.Equal("ws://c/?token=1", Latest.Url);
        // Stored without the query, so the token isn't kept with the address.
        Assert.Equal("ws://c/", NetworkCheckMgr.instace.GetSaveFasterTcpUrl());
        Expect("index error:9");
    }

    [Fact]
    public void Whoever_waits_for_the_gate_learns_how_it_ended()
    {
        // Started before the gate has answered, so the routine must go on waiting and not end with
        // a failure.
        var early = m_gate.StartCoroutine<string>(m_gate.LoginCheck(null));
        Step(0.2f);
        Assert.False(early.isOver);
        EnterGate();
        Step(0.1f);
        Assert.Equal("ok", early.Value);

        Push(ZemMsgNo.ACK_GATE_USER_LOGIN_TICK, "");
        // The value is read without a step in between: once the gate has turned the player out,
        // the answer is there at once.
        Assert.Equal("fail", m_gate.StartCoroutine<string>(m_gate.LoginCheck(null)).Value);
        // Longer than the 10.2 seconds in which the heartbeat test sees its first beat, so a beat
        // that still ran would show up.
        Step(11);
        Assert.DoesNotContain(Latest.Sent, message => message.StartsWith("1001"));
    }

    [Fact]
    public void Heartbeats_measure_the_way()
    {
        EnterGate();
        Touches.Fallback = new("tapped");
        Touches.Down(0, 320, 569);
        Touches.Up(0, 320, 569);
        Step(10.2f);
        // Whoever taps the same thing again just then means it.
        Assert.False(LastClick.Covers(new(320, 569)));
        var beat = JsonTree.Parse(Assert.Single(Latest.Sent, message => message.StartsWith("1001"))[5..])!;
        // Clocks move only in steps, so the age of the beat is exact; it may have left at most 600
        // milliseconds ago.
        Assert.InRange(TimeMgr.instance.GetTimeStampMilli() - beat.GetInt64("ct"), 0, 600);
        Assert.Equal(10003, beat.GetInt("sceneId"));

        // Each answer returns a time that lies the given number of milliseconds back, which the
        // game takes for the length of the way.
        foreach (var delay in (int[])[100, 200, 300, 401])
            m_dispatch.Dispatch(ZemMsgNo.ACK_GATE_HEARTBEAT,
                JsonTree.Create("ct", $"{TimeMgr.instance.GetTimeStampMilli() - delay}", "st", 0));
        // The average covers the last three: (200 + 300 + 401) / 3 is 300 in whole numbers, while
        // all four would give 250.
        Assert.Equal((401, 300), (GlobalManager.lastTcpPing, GlobalManager.averageTcpPing));

        Latest.Listener!.OnClosed(1001, "");
        // Beats missed during these 30 seconds aren't made up for: the new line gets exactly one,
        // soon after the gate is entered.
        Step(30);
        EnterGate();
        Step(0.5f);
        Assert.Single(Latest.Sent, message => message.StartsWith("1001"));
        Expect("WebSocket closed");
    }

    [Fact]
    public void Messages_come_in_their_order_to_those_who_listen()
    {
        EnterGate();
        var heard = new List<string>();
        // Two listeners for the same number: this one stays, while the one given to SendMsg hears
        // only the first answer.
        m_dispatch.RegisterHandler(1033, m_gate, e => heard.Add("all " + e.ps));
        m_socket.SendMsg(ZemMsgNo.REQ_MAP_GRID_DETAIL, new JsonTree(), 1033, m_gate, e => heard.Add("once " + e.ps.Count));
        m_dispatch.RegisterHandler(1032, m_gate,
            e => heard.Add(((ZemPb3.ACK_MAP_GRID_LIST_NEW)e.ps["info"]!).MapCellData[0].Lv.ToString()));
        // A message of 20,000 entries goes first, and the small ones behind it must still not
        // overtake it.
        var large = string.Join(',', Enumerable.Range(0, 20_000).Select(i => $"\"m{i}\":{i}"));

        Latest.Push(1033, $"{{{large}}}");
        Latest.Push(1033, "<damaged>");
        Latest.Push(1033, """{"n":3}""");
        Latest.Push(1032, new ZemPb3.ACK_MAP_GRID_LIST_NEW { MapCellData = { new ZemPb3.MapCellData { Lv = 8 } } });
        // The large message is heard twice, the damaged one by nobody, and the last two once each,
        // which makes four.
        StepUntil(() => heard.Count == 4);

        // heard[1] is the large message as the lasting listener got it, and is passed over because
        // of its length.
        Assert.Equal("once 20000", heard[0]);
        Assert.Equal(["""all {"n":3}""", "8"], heard[2..]);
        // What it would have told is missing from now on.
        Assert.Contains("Error Code: 2022", Assert.Single(Told));
        Expect("jsonError");
    }

    /// <summary>
    /// In the first row type and id together form the key of the text. In the second only "Dutch"
    /// from the replacement list "Dutch,b" appears. The third has a code, which leads to a notice
    /// instead of a message.
    /// </summary>
    [Theory]
    [InlineData(1091, """{"type":"notice_","id":7}""", "message notice_7")]
    [InlineData(1003, """{"code":"","msg":"s_prompt_switch_language","replace":"Dutch,b"}""",
        "message Change the language to Dutch? You will log in again.")]
    [InlineData(1003, """{"code":"tcp_msg_10011"}""", "notice tcp_msg_10011")]
    public void Notices_reach_the_player(short number, string message, string told)
    {
        EnterGate();
        Push(number, message);
        Assert.Equal([told], Told);
        if (!told.StartsWith("notice"))
            return;
        // The game must neither reconnect nor move on by itself; it goes to "Update" only when the
        // player closes the notice.
        Step(1);
        Assert.Single(m_lines);
        CloseNotice();
        Assert.Equal("goto Update", Told[^1]);
    }

    [Fact]
    public void Actions_can_take_the_way_over_the_socket()
    {
        EnterGate();
        GlobalManager.main_actor.AddComponent<ZemPropController>();
        var answers = new List<string>();
        // The text holds & and =. Unescaped, it would reach the server as a second field k=4, so
        // a%26k%3D4 is expected below.
        m_socket.SendMsg("A.act", JsonTree.Create("k", 3, "text", "a&k=4"), (url, _, error, info) => answers.Add($"{url} {error} {info}"));
        m_socket.SendMsg("A.other", new JsonTree(), (_, _, _, _) => answers.Add("other"));
        Step(0.1f);
        var request = Latest.Messages.OfType<ZemPb3.REQ_HTTP_2_TCP>().First();
        Assert.StartsWith("k=3&text=a%26k%3D4&request_id=", request.Param);

        // The answer is matched by its cqid and carries the reply as a JSON string. Its "success"
        // reaches the caller as "ok", and its info is also taken into the player's data.
        Push(1006, JsonTree.Create("cqid", request.Cqid, "method", "A.act", "return", """{"msg":"success","info":{"lord":{"lv":9}}}""")
            .ToString());
        Assert.Equal(["""A.act ok {"lord":{"lv":9}}"""], answers);
        Assert.Equal(9, Player.GetInt("lord.lv"));

        // The second request has the next cqid. An empty reply can't be read, and the player is
        // told so.
        Push(1006, JsonTree.Create("cqid", request.Cqid + 1, "method", "A.other", "return", "").ToString());
        Assert.Equal(["box The server's answer was damaged. (Error Code: 2021, Error String:A.other)"], Told);
        Expect("jsonError");
    }

    void EnterGate()
    {
        Latest.Listener!.OnOpened();
        // Gives the game time to send its login message before the gate confirms it.
        Step(0.2f);
        Push(ZemMsgNo.ACK_GATE_USER_LOGIN_SUCC, "{}");
    }

    /// <summary>Lets a message arrive and be heard.</summary>
    void Push(short number, string json)
    {
        // Messages are heard in order, so once this marker, sent behind the real one, arrives, the
        // real one has been dealt with. Frames of length 0 keep heartbeats and other timers from
        // moving on meanwhile.
        var heard = false;
        m_dispatch.RegisterHandlerOnce(9999, m_dispatch, _ => heard = true);
        Latest.Push(number, json);
        Latest.Push(9999, "");
        StepUntil(() => heard, frame: 0);
    }

    /// <summary>
    /// One connection as the server sees it. After Close the listener is gone, so pushing to a
    /// closed line throws.
    /// </summary>
    sealed class Line(string url, ISocketListener listener) : IGameSocket
    {
        public string Url => url;

        public ISocketListener? Listener { get; private set; } = listener;

        public bool IsClosed => Listener is null;

        public List<string> Sent { get; } = [];

        public List<Google.Protobuf.IMessage> Messages { get; } = [];

        public void Push(short number, string json) => Listener!.OnMessage(NetFrame.Write(number, json));

        public void Push(short number, Google.Protobuf.IMessage message) => Listener!.OnMessage(NetFrame.Write(number, message));

        public void Send(byte[] message)
        {
            // Whatever the game sends must be a readable frame. Text is kept as "number text", so
            // with four-digit numbers the JSON starts at character 5, where the tests cut it.
            Assert.True(NetFrame.TryRead(message, out var frame));
            if (frame.IsProtobuf)
                Messages.Add(frame.ReadMessage()!);
            else
                Sent.Add($"{frame.MsgNo} {frame.Text}");
        }

        public void Close() => Listener = null;
    }
}
