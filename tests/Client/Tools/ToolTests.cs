/*
 * Uses the tools for finding faults as somebody at the screen would: the log, the record of socket
 * messages, a trial fight and the numbers in the corner. These tests go home, open the tool and
 * check what can be read there. Only the timing of requests is tested without a screen, by looking
 * through the lines of LogMgr.
 */
namespace Crownmere.Tests;

/// <summary>Whoever looks for a fault finds the log, what went over the line, and a fight that counts for nothing.</summary>
public sealed class ToolTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Ten_quick_clicks_into_the_corner_open_the_log_without_its_secrets()
    {
        GoHome();
        GlobalManager.Log("""{"access_token":"hush"} of a lord""");
        Corner(9);
        // The pause ends the series: nine clicks and nine more are eighteen, yet the log stays
        // closed. The single click after them is the tenth of the second series and opens it.
        Step(1.5f);
        Corner(9);
        Assert.False(Screens.IsUIActive("LogViewerUI"));
        Corner(1);
        Assert.True(Reads("of a lord"));
        // The rest of the same line was found just before, so the secret is missing because it was
        // taken out, not because the line isn't shown.
        Assert.False(Reads("hush"));
        Tap("requests");
        Assert.True(Reads("IndexAction") || Reads("Action."));
        // It counts what comes until it is opened.
        Screens.CloseUI("LogViewerUI");
    }

    [Fact]
    public void What_goes_over_the_socket_is_written_down_while_the_switch_is_on()
    {
        GoHome();
        // A new, empty folder, so that the one file found later must be the one saved here.
        UIShowWebLog.Folder = Directory.CreateTempSubdirectory("crownmere-").FullName;
        UIShowWebLog.Show();
        Step(1);
        Tap("startLog");
        // The server sends this unasked, so the message comes in while the record is on. Its list
        // is empty.
        Server.InTurn(() => Server.Players.Take(TheLord).Push(ZemMsgNo.ACK_NOTICE_KV, JsonTree.Create("kv", new List<JsonTree>())));
        Settle();
        Step(2);
        Assert.True(Reads($"get:{ZemMsgNo.ACK_NOTICE_KV}"));
        Tap("save");
        var file = Assert.Single(Directory.GetFiles(UIShowWebLog.Folder));
        Assert.Contains($"get:{ZemMsgNo.ACK_NOTICE_KV}", File.ReadAllText(file));
        // Saving also empties the lines on the screen.
        Assert.Equal("", Text("ShowWebLogUI/lines"));
        Directory.Delete(UIShowWebLog.Folder, recursive: true);
    }

    [Fact]
    public void Only_slow_answers_to_listed_requests_stand_in_the_log()
    {
        LogStatisticsMgr.Init();
        // One request is listed and slow, one listed but quick, one slow but not listed. Only the
        // first may leave a line.
        var (slow, quick, other) = (Sent("IndexAction.run", 900), Sent("ZovozirAction.run", 5), Sent("WellAction.wish", 900));
        Assert.True(slow);
        Assert.False(quick);
        Assert.False(other);

        static bool Sent(string action, int elapsed)
        {
            // Other tests have left lines of their own before this one.
            var start = $"{Guid.NewGuid()}";
            GlobalManager.Log(start);
            var request = new JsonTree();
            LogStatisticsMgr.StampRequest(action, request);
            // Moves the noted start back instead of waiting. A request without record_time has
            // nothing to move and goes on as it is.
            if (request.ContainsKey("record_time"))
                request.SetInt("record_time", request.GetInt("record_time") - elapsed);
            LogStatisticsMgr.SetHttpRequestInfo(action, request);
            // The newest lines come first, so reading up to the start mark covers just what this
            // call has logged.
            return LogMgr.Lines(onlyErrors: false).TakeWhile(line => !line.Contains(start))
                .Any(line => line.Contains("http: ") && line.Contains(action));
        }
    }

    [Fact]
    public void A_level_can_be_tried_and_the_campaign_stays_where_it_is()
    {
        GoHome();
        // Noted before the trial fight, to be compared once its statistics are open.
        var before = Truth.GetString("dungeonView.dungeon");
        UILevelDebug.ShowUI("BR1_1");
        Step(1);
        Tap("fight");
        // The state is current before it has fully started, so isStartOK is asked for too.
        StepUntil(static () => GlobalManager.currentState is { name: GlobalManager.SN_MAINLINE, isStartOK: true },
            "The fight doesn't begin.");
        StepUntil(static () => Screens.IsUIActive("CombatStatUI"), "The fight doesn't end.");
        Assert.Equal(before, Truth.GetString("dungeonView.dungeon"));

        // How strong both sides were is there too.
        Tap("Strength");
        foreach (var side in (ReadOnlySpan<string>)["aPlayer", "bPlayer"])
            Assert.NotEmpty(Screens.FindUI("CombatStatInfoUI")!.GetElement(side).Children);
    }

    [Fact]
    public void The_numbers_in_the_corner_stand_in_nobodys_way()
    {
        GoHome();
        DebugInfo.showDebug = true;
        Step(1);
        Assert.True(Reads("fps"));
        // The numbers must not count as an open panel.
        Assert.False(Screens.alreadyShowPanel());
        Tap("MORE");
        // Back has to close OtherUI and leave the numbers switched on.
        PressBack();
        Step(1);
        Assert.False(Screens.IsUIActive("OtherUI"));
        Assert.True(DebugInfo.showDebug);
        DebugInfo.showDebug = false;
        Step(1);
        Assert.False(Reads("fps"));
    }

    /// <summary>
    /// Clicks follow each other by 0.1 s, and calls without a pause between them continue one
    /// series: Corner(9) and then Corner(1) make ten. The height is taken from the desktop's size,
    /// so the place stays 20 from the edge on any screen.
    /// </summary>
    void Corner(int clicks)
    {
        for (var i = 0; i < clicks; i++)
        {
            Screens.ClickCorner(new(-300, UIMgr.desktopFullSize.Y / 2 - 20, 0));
            Step(0.1f);
        }
    }
}
