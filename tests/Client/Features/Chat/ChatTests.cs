/*
 * Lets several lords talk through the server and checks which lines reach whom, and in what form.
 * Say sends a chat request for another lord and Heard gathers the contents of the chat messages
 * that he received, while the player himself speaks through his chat controller. Messages need a
 * Settle before the player's own side is read.
 */
namespace Crownmere.Tests;

/// <summary>Who hears what, and what gets through.</summary>
public sealed class ChatTests : GameTest
{
    /// <summary>
    /// The numbers of the channels as they are sent in a request. The player's own calls use
    /// ChatType instead.
    /// </summary>
    const int World = 1, Allies = 2;

    [Fact]
    public void Everybody_hears_the_kingdom_and_only_allies_the_alliance()
    {
        var (friend, stranger) = (Join(), Join("device-3"));
        friend.Do("GroupAction.join", "gid", "101");
        Say(friend, World, "hello");
        Say(friend, Allies, "hush");
        Assert.Equal(["hello"], Heard(stranger));
        Assert.Equal(["hello", "hush"], Heard(friend));
        // Who has no alliance speaks to nobody.
        Say(stranger, Allies, "anybody?");
        Assert.Equal(["hello"], Heard(stranger.Listen()));
        Settle();
        Assert.Equal("hello", Chat.GetNewestChatInfo().GetString("content"));

        // Each place is a link, so such a line is far longer than what was typed.
        var places = ChatController.GetChatMsg(string.Concat(Enumerable.Repeat("K:1 X:1 Y:1 ", 16)));
        Chat.SendChat(ChatType.World, places);
        Settle();
        Assert.Equal(places, Chat.GetNewestChatInfo().GetString("content"));
    }

    [Fact]
    public void Lines_tell_where_a_lord_comes_from_and_which_title_he_bears()
    {
        // Set before the line is said, because the line carries flag and title with it.
        Given(static state => state.GetSubJsonTree("lord")!.Merge(JsonTree.Create("country_code", "NO", "titleId", 3)));
        Chat.SendChat(ChatType.World, "hello");
        Settle();
        GoHome();
        Tap("chat_area");
        Assert.Equal("flag_NO", Screens.GetUI("ChatUI")!.GetWidget<Sprite>("FlagInfo").SpriteName);
        Tap("ContainerKingdomTitle/title_icon");
        Assert.True(Reads(Actor.GetWorldController().GetKingdomTitleNameAndBuffDes("3")));
    }

    /// <summary>
    /// A null means that the words arrive unchanged. Any other link is broken by a word joiner
    /// after its bracket, so it is read as plain text. In the last case only the outer bracket is
    /// broken, while the permitted link inside stays whole.
    /// </summary>
    [Theory]
    [InlineData("[FFE5C4]come [url='event:KINGDOM_POS,1,2,4'][00829E]K:1 X:2 Y:4[-][-][-]", null)]
    [InlineData("[url='event:DONT_REMIND,x']free gold[-]", "[\u2060url='event:DONT_REMIND,x']free gold[-]")]
    [InlineData("[[url='event:KINGDOM_POS,1,2,4']url='event:WORLD_BOSS']", "[\u2060[url='event:KINGDOM_POS,1,2,4']url='event:WORLD_BOSS']")]
    public void Words_lead_nowhere_but_to_places(string said, string? heard)
    {
        var friend = Join();
        Say(friend, World, said);
        Assert.Equal([heard ?? said], Heard(friend));
    }

    [Fact]
    public void Whoever_is_banned_is_not_heard()
    {
        var friend = Join();
        Server.Console.Run("mute 90");
        Settle();
        Say(friend, World, "hello");
        // The ban covers the friend too, so not even he hears his own line.
        Assert.Empty(Heard(friend));
        Chat.SendChat(ChatType.World, "hello");
        Settle();
        // Ninety seconds are 01:30, and one may pass before the message is written.
        Assert.Matches("You may write again in 01:(30|29).", Messages[^1]);
        Wait(91);
        Chat.SendChat(ChatType.World, "hello");
        Settle();
        Assert.Contains("hello", Heard(friend));
    }

    [Fact]
    public void Whoever_repeats_himself_is_silent_for_ten_minutes()
    {
        var friend = Join();
        // Of seven equal lines five get through, and then the lord is silenced. That holds for
        // other words as well, so none of the second seven is heard.
        foreach (var (line, heard) in new[] { ("sell iron", 5), ("buy iron", 0) })
        {
            for (var i = 0; i < 7; i++)
                Say(friend, World, line);
            Assert.Equal(heard, Heard(friend).Count(one => one == line));
        }
        // One second more than the ten minutes of silence.
        Wait(601);
        Say(friend, World, "sorry");
        Assert.Contains("sorry", Heard(friend));
    }

    [Fact]
    public void Whoever_comes_back_reads_again_what_was_said_there()
    {
        Chat.SendChat(ChatType.CurLang, "good morning");
        Chat.SendChat(ChatType.World, "farewell");
        Settle();
        // The language goes to another and back, and the channel must then show again what was
        // said in it.
        foreach (var language in (string[])["de", "en"])
        {
            Actor.GetOtherController().SetLocalDeviceLang(language);
            Settle();
        }
        Assert.Contains("good morning", Said(ChatType.CurLang));

        foreach (var realm in (string[])["90", "91"])
        {
            // An empty answer from the console means that the command went through, so a failed
            // move shows up here and not as a missing line later.
            Assert.Equal("", Server.Console.Run("realm " + realm));
            Assert.Equal("", Server.Console.Run("join " + realm));
            Wait(2);
            Assert.DoesNotContain("farewell", Said(ChatType.World));
            // In a new realm the old words leave the channel of the kingdom and are found under
            // Ancient_Pre_K. This is repeated with a second realm, to show that they survive more
            // than one move.
            Assert.Contains("farewell", Said(ChatType.Ancient_Pre_K));
            Chat.chat_channel = ChatType.Ancient_Pre_K;
            Server.Console.Run("realm " + realm);
            Wait(5);
            Assert.Contains("farewell", Said(Chat.chat_channel));
        }

        static List<string> Said(ChatType channel) => Chat.GetChatList(channel).ConvertAll(static line => line.GetString("content"));
    }

    static ChatController Chat => Actor.GetChatController();

    static void Say(OtherLord lord, int channel, string text) => lord.Say(ZemMsgNo.REQ_CHAT, "tp", channel, "content", text);

    /// <summary>
    /// One message can carry several lines, so they are joined into a single list in the order in
    /// which they came.
    /// </summary>
    static List<string> Heard(OtherLord lord) =>
        lord.Hear(ZemMsgNo.ACK_CHAT).SelectMany(static message => message.GetSubJsonTreeList("chatData"))
            .Select(static line => line.GetString("content")).ToList();
}
