/*
 * Checks how open mails turn a text key and its words into what the reader sees, and how a
 * translation comes and goes. Show hands a made-up mail straight to the reading screen, so no mail
 * has to exist at the server. The translation tests use a mail from the console or a sample
 * screen, because there the request really goes out and its answer returns later.
 */
namespace Crownmere.Tests;

/// <summary>What open mails say, and in which language.</summary>
public sealed class MailReaderTests : GameTest
{
    /// <summary>
    /// Seconds since 1970, which fall on 15 January 2027.
    /// </summary>
    const string Sent = "1800000000";

    /// <summary>
    /// The kind decides how words are read. Kind 224 turns the seconds into a date for one text but
    /// leaves them a grouped number for another. Kind 200 reads the last word as a duration: 3725
    /// seconds are 01:02:05, and a word that is no number leaves a gap. Kind -1 puts each word on a
    /// line of its own. A colour code in a name must survive the stripping of markup as plain
    /// letters.
    /// </summary>
    [Theory]
    [InlineData(0, "mail_meeting", new[] { "Eve[FF0000]", "K:12 X:345 Y:678" }, "Eve[FF0000] gathers her friends at K:12 X:345 Y:678.")]
    [InlineData(0, "mail_arena", new[] { "12" }, "You have come in at place 12.")]
    [InlineData(0, "lord_ransomed", new[] { "Eve", "5000" }, "Eve is free again. The ransom of 5,000 gold is yours.")]
    [InlineData(0, "mail_arena", new string[0], "You have come in at place")]
    [InlineData(0, "Written by {somebody}", new string[0], "Written by {somebody}")]
    [InlineData(224, "mail_arena", new[] { Sent }, "place 2027/01/15 ")]
    [InlineData(224, "mail_festival", new[] { Sent, "soon", "x", "y" }, "opens on 1,800,000,000 and closes on soon.")]
    [InlineData(200, "mail_meeting", new[] { "The mill", "3725" }, "The mill gathers her friends at 01:02:05.")]
    [InlineData(200, "mail_meeting", new[] { "The mill", "soon" }, "The mill gathers her friends at .")]
    [InlineData(-1, "mail_new", new[] { "word_ok", "[u]b" }, "NEW\n    word_ok\n    [u]b")]
    [InlineData(101, "mail_new", new[] { "a", "b", "none" }, "NEW")]
    public void A_mail_is_put_into_words_as_its_kind_wants(int kind, string key, string[] words, string text)
    {
        Show(JsonTree.Create("tp", kind, "content", JsonTree.Create("key", key, "replace", words.ToList())));
        Assert.Contains(text, Markup.Strip(Text("Desc")));
    }

    [Fact]
    public void Nothing_of_the_mail_before_stays()
    {
        Show(JsonTree.Create("content.key", "mail_welcome", "preview1.key", "mail_welcome_title", "preview2.key", "mail_welcome_line",
            "reward.G", 5, "reward_fn", 1));
        Assert.True(Reads("Welcome, My Liege") && Reads("Collect"));
        // An empty mail goes into the same screen, so a label or button that isn't set anew would
        // still show the welcome mail.
        Show(new());
        Assert.Equal(("From Crownmere", "", ""), (Text("preview1"), Text("preview2"), Text("Desc")));
        Assert.False(Reads("Collect"));
    }

    [Fact]
    public void A_translation_that_comes_too_late_is_dropped()
    {
        Server.Console.Run("mail king");
        UIReadSystemEmail.Show("M3", 1, null);
        Settle();
        var original = Text("Desc");
        Tap("RefreshBtn");
        Assert.Equal(original.Replace("Lords of", "(en) Lords of"), Text("Desc"));
        Tap("RefreshBtn");
        Assert.Equal(original, Text("Desc"));

        var button = Screens.GetUI("ReadSystemEmailUI")!.GetElement("RefreshBtn");
        // The second tap follows at once and there is a single Settle after both, so the
        // translation asked for first must not overwrite the original that was called back.
        Tap(button);
        Tap(button);
        Settle();
        Assert.Equal(original, Text("Desc"));
    }

    [Fact]
    public void A_second_click_brings_back_what_an_ally_has_written()
    {
        Samples.Open("ReadLetterEmailUI");
        Step(1);
        var original = Text("LetterDesc");
        Tap("RefreshBtn");
        Assert.StartsWith("(en) Friends", Text("LetterDesc"));
        Tap("RefreshBtn");
        Assert.Equal(original, Text("LetterDesc"));
    }

    void Show(JsonTree mail)
    {
        UIReadSystemEmail.Show("none", 0, mail);
        Step(0.4f);
    }
}
