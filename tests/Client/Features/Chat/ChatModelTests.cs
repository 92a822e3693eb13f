/*
 * Feeds lines straight into the chat controller and reads back what it keeps, in which order and
 * how much it counts as new. Line and Notice build the messages, each with its own number and a
 * time relative to now.
 */
namespace Crownmere.Tests;

/// <summary>What the chat keeps, counts and passes over.</summary>
public sealed class ChatModelTests : GameTest
{
    static ChatController Chat => Actor.GetChatController();

    int m_last;

    [Fact]
    public void A_channel_keeps_sixty_lines_and_all_notices()
    {
        // Numbers 0, 15, 30, 45 and 60 are notices, which leaves 70 lines. The oldest ten, 1 to
        // 10, are dropped, so 60 lines and 5 notices remain and the first line is 11.
        Chat.UpdateChat(Enumerable.Range(0, 75).Select(i => i % 15 == 0 ? Notice($"notice {i}") : Line($"{i}")));
        var lines = Chat.GetChatList(ChatType.World).FindAll(static line => !ChatController.IsTimeTag(line));
        Assert.Equal((65, "11"), (lines.Count, lines.Find(static line => line.GetInt("tpId") == 0)!.GetString("content")));
    }

    [Fact]
    public void The_time_stands_between_lines_that_lie_apart()
    {
        // Whoever logs in hears first what happens, and then what was said before.
        Chat.UpdateChat([Notice("news")]);
        // The gap is measured from the last line that began a group. From a to b are 120 seconds
        // and no time appears; c lies 121 seconds after a and gets one, though only a second after
        // b.
        Chat.UpdateChat([Line("old", ago: 13 * Span.Hour), Line("a", ago: 500), Line("b", ago: 380), Line("c", ago: 379)]);
        Assert.Equal(["old", "", "a", "b", "", "c", "", "news"],
            Chat.GetChatList(ChatType.World).ConvertAll(static line => line.GetString("content")));
    }

    [Fact]
    public void News_are_counted_and_changes_take_the_old_place()
    {
        // A time one second ahead makes a line newer than the start of the test, so that it can
        // count as news.
        var (first, second, nuisance) = (Line("one", ago: -1), Line("two", ago: -1), Join().Player.Key);
        Chat.UpdateChat([first, second, Line("mine", ago: -1, uid: TheLord.Key), Line("before", ago: Span.Hour),
            Line("noise", ago: -1, uid: nuisance)]);
        // One, two and noise count. The lord's own line and the one from an hour ago don't.
        Assert.Equal(3, Chat.GetChannelRedNum(ChatType.World));
        Do(done => BlackListMgr.Instance._AddBlackMem(nuisance, () => done(JsonTree.Empty)));
        Chat.UpdateChat([Line("more noise", ago: -1, uid: nuisance)]);
        // Blocking takes the noise back out of the count, and the later line is never added.
        Assert.Equal(2, Chat.GetChannelRedNum(ChatType.World));

        List<string> changed = [];
        Actor.GetEventController().SetEventListener("update_chat", Chat, e => changed = e.ps.GetStringList("mids"));
        // The same msgId marks this as a change of the first line, so the event must name that one
        // alone.
        Chat.UpdateChat([JsonTree.Create("channel", 1, "msgId", first["msgId"], "time", first["time"], "content", "ONE")]);
        Assert.Equal([first.GetString("msgId")], changed);
        Assert.Contains(Chat.GetChatList(ChatType.World), static line => line.GetString("content") == "ONE");
        Chat.ClearChatByType(ChatType.World);
        // A lord who comes back hears again what was said there.
        Chat.UpdateChat([first]);
        Assert.Contains(Chat.GetChatList(ChatType.World), static line => line.GetString("content") == "one");
    }

    /// <summary>
    /// The time is sent as text in milliseconds, while ago is in seconds and may be negative.
    /// </summary>
    JsonTree Line(string text, int ago = 0, string uid = "somebody") =>
        JsonTree.Create("channel", 1, "msgId", $"{++m_last}", "time", $"{(Now - ago) * 1000L}", "content", text, "uid", uid,
            "name", "Somebody");

    JsonTree Notice(string text)
    {
        var notice = Line(text);
        notice.Merge(JsonTree.Create("tpId", 6, "isSystem", true));
        return notice;
    }
}
