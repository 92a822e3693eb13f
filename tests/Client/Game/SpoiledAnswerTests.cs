/*
 * Spoils answers, holds news back and puts mute lines in place of real ones, then checks that the
 * game catches up or that the player is told. The constructor leads the boxes, notices and state
 * changes of NetLinks into m_told, where a state stands as "goto" and its name. Closing a box is
 * left to the test, through m_close.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>Whatever happens to an answer on its way: the game ends up knowing what the server knows, or the player is told.</summary>
public sealed class SpoiledAnswerTests : GameTest
{
    readonly List<string> m_told = [];
    /// <summary>
    /// What the game wants done when the last message is closed; it does nothing until there has
    /// been one.
    /// </summary>
    Action m_close = static () => { };

    public SpoiledAnswerTests()
    {
        NetLinks.ShowBox = Tell;
        NetLinks.ShowNotice = Tell;
        NetLinks.GotoState = name => m_told.Add("goto " + name);

        void Tell(string text, Action closed)
        {
            m_told.Add(text);
            m_close = closed;
        }
    }

    /// <summary>
    /// An empty notice marks the broken kinds: there the player reads an error code and has to log
    /// in anew. Lost and failed answers bring a notice of their own and no new log-in.
    /// </summary>
    [Theory]
    [InlineData("lost", "service_notice_1")]
    [InlineData("failed", "service_notice_2")]
    [InlineData("broken")]
    [InlineData("broken", "", "empty")]
    [InlineData("broken", "", "cut")]
    [InlineData("broken", "", "hollow")]
    [InlineData("broken", "", "bare")]
    [InlineData("broken", "", "wrong")]
    public void A_farm_is_paid_for_once_and_stands_in_the_game_too(string trouble, string notice = "", string how = "")
    {
        Give("W", 100_000);
        // One spoiled answer is made good without a word, while four for the second farm bring
        // exactly one message.
        Spoil(1, () => City.AddBuilding("B6", "63", null));
        Assert.Empty(m_told);
        AssertInStep();

        Wait(Span.Hour);
        AssertInStep();
        Spoil(4, () => City.AddBuilding("B3", "64", null));
        Assert.Contains(notice == "" ? "Error Code: 2020, Error String:BuildingAction.add" : notice, Assert.Single(m_told));
        m_close();
        Step(1);
        Wait(Span.Minute);
        if (notice == "")
        {
            Assert.Equal("goto UserPlatformLogin", m_told[^1]);
            LogIn();
            Expect("jsonError");
        }
        AssertInStep();
        // Five answers were spoiled for two farms, yet only two orders may be booked, or a farm
        // would be paid for again.
        Assert.Equal(2, Log.Count(static line => line.StartsWith("BuildingAction.add: ok")));
        if (how == "wrong")
            Expect("This is no amount");

        void Spoil(int times, Action build)
        {
            // Trim takes away the space that an empty last word leaves: "lost 1", but "broken 4
            // cut".
            Assert.Equal("", Server.Console.Run($"{trouble} {times} {how}".Trim()));
            build();
            Step(5);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_plays_on_elsewhere_is_told_once_and_not_thrown_out_there(bool isAnswerFirst)
    {
        var gate = TheLord.Gate!;
        var elsewhere = new Session(TheLord, "device-9");
        Server.Sessions.Open(elsewhere);
        // Taken off the line before the game can read it, so that the test itself hands it over,
        // before or after the answer to the build.
        Assert.True(gate.Outgoing.TryRead(out var news));
        if (!isAnswerFirst)
            Actor.GetComponent<ZemSocketController>()!.OnMessage(news);
        City.AddBuilding("B6", "63", null);
        Step(1);
        if (isAnswerFirst)
            Actor.GetComponent<ZemSocketController>()!.OnMessage(news);
        Step(1);
        Assert.Equal(["tcp_msg_10011"], m_told);
        Assert.False(elsewhere.HasEnded);
    }

    [Fact]
    public void Older_news_never_overwrites_newer()
    {
        Give("W", 100_000);
        Server.InTurn(() =>
        {
            var lord = Server.Players.Take(TheLord);
            lord.Push(ZemMsgNo.ACK_ITEM_DATA_SYNC, JsonTree.Create("resItem", lord.Receive(JsonTree.Create("W", 5, "H5S", 1))));
        });
        // Held back while the farm is built. It tells of goods as they were before, and so is the
        // older word when it arrives.
        Assert.True(TheLord.Gate!.Outgoing.TryRead(out var late));
        City.AddBuilding("B6", "63", null);
        Settle();
        Actor.GetComponent<ZemSocketController>()!.OnMessage(late);
        // Fetched after the message is handed over, so that the test waits until that one has been
        // read.
        var reading = ZemMsgDispatch.Reading;
        RunUntil(() => reading.IsCompleted);
    }

    [Fact]
    public void A_gate_that_says_nothing_is_left_for_the_next()
    {
        var lines = new List<SilentLine>();
        var open = GameSocket.Open;
        // Each new line reports that it is open and then stays mute, so the game can only find out
        // by waiting.
        GameSocket.Open = (_, listener) =>
        {
            lines.Add(new());
            ThreadManager.RunOnMainThread(_ => listener.OnOpened());
            return lines[^1];
        };
        Server.Console.Run("cut");
        Step(10);
        Assert.Equal("line_lost", Messages[^1]);
        Assert.Equal(2, lines.Count);
        // The real way to open a line must be back before time goes on, or the next try would meet
        // a mute gate too.
        GameSocket.Open = open;
        Step(9);
        Assert.Equal("line_back", Messages[^1]);
        Give("W", 5);
        AssertInStep();
        Expect("WebSocket closed");
    }

    [Fact]
    public void At_the_start_three_silent_gates_are_enough()
    {
        var breaks = new List<string>();
        GlobalManager.eventService.SetEventListener(CommonEventName.Login_Process_Break, null, e => breaks.Add(e.ps.GetString("Method")));
        GameSocket.Open = static (_, listener) =>
        {
            ThreadManager.RunOnMainThread(_ => listener.OnOpened());
            return new SilentLine();
        };
        LogIn();
        Step(20);
        Assert.Empty(breaks);
        // After the first 20 the game is still trying; within the next 20 it gives up, and says so
        // once.
        Step(20);
        Assert.Equal(["socket_connect"], breaks);
    }

    sealed class SilentLine : IGameSocket
    {
        public void Send(byte[] message) { }

        public void Close() { }
    }
}
