/*
 * Checks how the game measures its lines, picks the fastest and shows or reports a poor
 * connection. No socket is real: the constructor puts a Probe behind each address, and the tests
 * play the gate by calling the Probe's listener themselves. Time passes only through Step and
 * StepUntil, so the delays measured are those that a test has let pass.
 */
namespace Crownmere.Tests;

public sealed class LineTests : NetTest
{
    readonly Dictionary<string, Probe> m_probes = [];

    /// <summary>
    /// Opening an address again replaces its probe, so a lookup finds the latest one.
    /// </summary>
    public LineTests() => GameSocket.Open = (url, listener) => m_probes[url] = new(listener);

    [Fact]
    public void The_fastest_lines_are_taken_and_reported()
    {
        UseServers(["http://slow/", "http://gone/", "http://fast/"], ["ws://deaf/", "ws://fast/"]);
        Server.Reply("hello");
        Server.Cut(1);
        var screen = Open("NetworkCheckUI");
        StepUntil(() => m_probes.ContainsKey("ws://deaf/"));
        Assert.False(screen.GetWidget<Button>("OK").IsEnabled);
        // Long enough for the deaf line to be given up, while the fast one must still have its
        // listener, or AnswerIn would fail.
        Step(5.2f);
        m_probes["ws://fast/"].AnswerIn(0.1f, Step);
        Step(0.1f);

        Assert.Equal(["no way there", "no answer"],
            new[] { Line("HttpCheckList", 1), Line("TcpCheckList", 0) }.Select(text => text[(text.IndexOf(": ") + 2)..]));
        Tap(screen, "OK");
        Step(0.5f);
        Assert.Equal(["message best_network_line"], Told);
        var report = JsonTree.Parse(Server.Requests[^1].Field("domain_speed"))!;
        Assert.Equal("http://slow/ http://gone/ http://fast/ ws://deaf/ ws://fast/", string.Join(' ', report.GetKeys()));
        // Failed lines stay in the report with -1, and all addresses keep the order in which they
        // were set.
        Assert.Equal(("-1", "-1"), (report.ToJsonString("http://gone/"), report.ToJsonString("ws://deaf/")));
        // The probe answers 0.1 seconds after the pings, so about 100 is expected, with room for
        // the length of frames.
        Assert.InRange(int.Parse(report.ToJsonString("ws://fast/")), 90, 200);
        Assert.False(Screens.IsUIActive("NetworkCheckUI"));

        // Nobody answers.
        UseServers(["http://gone/"], []);
        Server.Cut(1);
        screen = Open("NetworkCheckUI");
        // The button must come free even if every line has failed; the tap then brings a notice
        // instead of a choice.
        StepUntil(() => screen.GetWidget<Button>("OK").IsEnabled);
        Tap(screen, "OK");
        Assert.Equal("message service_notice_1", Told[^1]);

        string Line(string list, int index) => screen.GetWidget<XList>(list)[index].gameObject.GetComponentInChildren<Label>()!.Text;
    }

    /// <summary>
    /// Negative delays are passed over: of 120, -1 and 80 the last wins. Equal ones go to the
    /// first, and with none left the index is -1.
    /// </summary>
    [Theory]
    [InlineData(new[] { 120, -1, 80 }, 2)]
    [InlineData(new[] { -1, -1 }, -1)]
    [InlineData(new[] { 80, 80 }, 0)]
    [InlineData(new int[0], -1)]
    public void Failed_lines_are_never_the_fastest(int[] delays, int index) =>
        Assert.Equal(index, UINetworkCheck.SelectFastIndex([.. delays]));

    /// <summary>
    /// The sign changes at 500: a delay of 499 shows only if it is always wanted. At 800 the alert
    /// is on too, and the flashes get shorter as the delay grows. A flash of 0 stands for none.
    /// </summary>
    [Theory]
    [InlineData(499, true, "xinhao_lv4ge", false, 0)]
    [InlineData(499, false, null, false, 0)]
    [InlineData(500, false, "icon_wuxinhao", false, 0)]
    [InlineData(800, false, "icon_wuxinhao", true, 0.6f)]
    [InlineData(1500, false, "icon_wuxinhao", true, 0.4f)]
    [InlineData(2500, false, "icon_wuxinhao", true, 0.1f)]
    public void The_sign_says_how_good_the_connection_is(int delay, bool always, string? sprite, bool alerts, float flash)
    {
        var sign = ShowSign(always);
        GlobalManager.averageTcpPing = delay;
        m_probes["ws://one/"].Listener!.OnOpened();
        Step(0.3f);

        Assert.Equal(sprite is not null, sign.Find("tcpContent")!.ActiveSelf);
        Assert.Equal(alerts, sign.FindDeep("alertWg")!.ActiveSelf);
        Assert.False(sign.Find("tcpDisconnect")!.ActiveSelf);
        if (sprite is null)
            return;
        var icon = sign.FindDeep("tcpStatus")!;
        Assert.Equal(sprite, icon.GetComponent<Sprite>()!.SpriteName);
        // Without flashing the duration is compared with itself, so only the switch counts.
        Assert.Equal((flash > 0, flash > 0 ? flash : icon.GetComponent<TweenAlpha>()!.Duration),
            (icon.GetComponent<TweenAlpha>()!.Enabled, icon.GetComponent<TweenAlpha>()!.Duration));
        Assert.Equal(XUtil.ToFormatString(delay, 1) + " ms", sign.FindDeep("tcpPingValue")!.GetComponent<Label>()!.Text);
    }

    [Fact]
    public void A_slow_line_is_reported_now_and_then_and_a_lost_one_marked()
    {
        Player.UpdatePropertySet(JsonTree.Create("ping_stat_open", 60, "ping_stat_val", 300, "lord", JsonTree.Create("k", 12)));
        var sign = ShowSign(always: false);
        GlobalManager.averageTcpPing = 350;
        m_probes["ws://one/"].Listener!.OnOpened();
        // An empty object blown up with blanks to 3002 characters.
        m_probes["ws://one/"].Listener!.OnMessage(NetFrame.Write(1033, $"{{{new string(' ', 3000)}}}"));
        Step(59);
        // The ping of 350 lies above the 300 set before, and Single allows just one report in
        // these 59 seconds.
        var report = Assert.Single(Server.Requests, request => request.Action == "ClientAction.pingStat");
        Assert.Equal(("350", "12"), (report.Field("ping"), report.Field("kid")));

        m_probes["ws://one/"].Listener!.OnClosed(1001, "");
        Step(0.3f);
        Assert.True(sign.Find("tcpDisconnect")!.ActiveSelf);
        Assert.True(sign.FindDeep("alertWg")!.ActiveSelf);
        Assert.False(sign.Find("tcpContent")!.ActiveSelf);
        Expect("WebSocket closed");
    }

    GameObject ShowSign(bool always)
    {
        var socket = GlobalManager.main_actor.AddComponent<ZemSocketController>();
        GlobalManager.main_actor.AddComponent<ZemMsgDispatch>();
        Step();
        socket.OnLateStart();
        var screen = Layouts.Read("S",
            $"""<screen name="S"><signal name="sign" flash="yes" alert="yes" report="yes" always="{(always ? "yes" : "no")}"/></screen>""");
        return screen.Build(GlobalManager.uiRoot).Find("sign")!;
    }

    sealed class Probe(ISocketListener listener) : IGameSocket
    {
        public ISocketListener? Listener { get; private set; } = listener;

        public int Sent { get; private set; }

        public void AnswerIn(float seconds, Action<float> wait)
        {
            Listener!.OnOpened();
            wait(0.1f);
            // Three pings must have gone out by now; each gets its answer below.
            Assert.Equal(3, Sent);
            wait(seconds);
            for (var i = 0; i < 3; i++)
                Listener!.OnMessage(NetFrame.Write(ZemMsgNo.ACK_GATE_HEARTBEAT_2, "{}"));
        }

        public void Send(byte[] message) => Sent++;

        /// <summary>
        /// Whoever answers through a closed probe fails on the null, so a test can't talk to a line
        /// that the game has given up.
        /// </summary>
        public void Close() => Listener = null;
    }
}
