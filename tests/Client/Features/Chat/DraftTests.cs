/*
 * Checks that unsent words in letters, edited messages and the chat are kept for whom or what they
 * were meant, and offered again there alone. Each test writes straight into an input, closes or
 * switches the screen and compares what the input holds on return. Open, Edit, Letter and Share
 * close a screen by its name before they show it again, because only a fresh opening proves that
 * the words were stored. Field needs its screen to be open already.
 */
namespace Crownmere.Tests;

/// <summary>Words wait for whom they are meant while the player looks something up.</summary>
public sealed class DraftTests : GameTest
{
    [Fact]
    public void A_letter_that_was_begun_waits_for_its_receiver_alone()
    {
        Assert.Equal("", Open("Isolde"));
        Write("Only you know of this");
        Assert.Equal("", Open("Aldwin"));
        Assert.Equal("Only you know of this", Open("Isolde"));

        // Whoever comes back after hours logs in anew, and another lord has words of his own.
        LogIn();
        Assert.Equal("Only you know of this", Open("Isolde"));
        LogIn("device-2");
        Assert.Equal("", Open("Isolde"));

        static void Write(string text) => Field("StrongestUnionWriteEmailUI", "InputeContent").Value = text;

        string Open(string name)
        {
            Screens.CloseUI("StrongestUnionWriteEmailUI");
            UIStrongestUnionWriteEmail.Show("private", name, "GU_2_" + name, "");
            Step(0.5f);
            return Field("StrongestUnionWriteEmailUI", "InputeContent").Value;
        }
    }

    /// <summary>
    /// The draft belongs to the text it was to replace. "War" returns as long as the message still
    /// reads "Peace [for now]", and gives way once it reads "Feast".
    /// </summary>
    [Fact]
    public void A_change_waits_until_somebody_else_has_changed_the_text()
    {
        Assert.Equal("Peace [for now]", Edit("Peace [for now]"));
        Field("EditMessageUI", "Message").Value = "War";
        Assert.Equal("War", Edit("Peace [for now]"));
        Assert.Equal("Feast", Edit("Feast"));

        string Edit(string present)
        {
            Screens.CloseUI("EditMessageUI");
            // Escaped, because the brackets in "Peace [for now]" are to arrive as words and not as
            // markup.
            UIEditMessage.Show("", Markup.Escape(present), null, 0, 1, "word_Release");
            Step(0.5f);
            return Field("EditMessageUI", "Message").Value;
        }
    }

    /// <summary>
    /// Switching the channel swaps the draft within the open screen, and closing the screen keeps
    /// both. A shared place lies over the draft of the channel only until it is sent.
    /// </summary>
    [Fact]
    public void Each_channel_of_the_chat_keeps_its_words()
    {
        GrowTo(10);
        GoHome();
        UIChat.Show("");
        Step(0.5f);
        Words.Value = "Who trades wood?";
        Tap("Toggle/local");
        Assert.Equal("", Words.Value);
        Words.Value = "Good evening";
        Screens.CloseUI(UIChat.Name);
        Step(0.5f);

        // A place to tell of goes to any channel, and his own words are still there when he has sent it.
        UIChat.Show("K:1 X:250 Y:250");
        Step(0.5f);
        Tap("Toggle/world");
        Assert.Equal("K:1 X:250 Y:250", Words.Value);
        Tap("words");
        Keys.Press(Key.Enter);
        Step();
        Assert.Equal("Who trades wood?", Words.Value);
        Tap("Toggle/local");
        Assert.Equal("Good evening", Words.Value);
    }

    /// <summary>
    /// A letter to all is bound to the alliance and not just to its kind: after the first alliance
    /// is dissolved, the second starts with an empty letter.
    /// </summary>
    [Fact]
    public void Words_to_all_allies_wait_for_them_alone()
    {
        GrowTo(5);
        Give("D", 2000);
        Found("Night Owls", "OWL");
        Assert.Equal("", Letter("public", ""));
        Field("StrongestUnionWriteEmailUI", "InputeContent").Value = "Fly tonight";
        // A private letter in between must neither show the words to all nor wipe them out.
        Assert.Equal("", Letter("private", "GU_2_509"));
        Assert.Equal("Fly tonight", Letter("public", ""));
        Screens.CloseUI("StrongestUnionWriteEmailUI");
        Do(static cb => Game.Alliance.DissolveUnion(cb));
        Found("Day Larks", "LRK");
        Assert.Equal("", Letter("public", ""));

        void Found(string name, string tag) => Do(cb => Game.Alliance.CreateUnion(name, tag, "1", "en", "BAN1", cb));

        string Letter(string type, string key)
        {
            Screens.CloseUI("StrongestUnionWriteEmailUI");
            UIStrongestUnionWriteEmail.Show(type, "Isolde", key, "");
            Step(0.5f);
            return Field("StrongestUnionWriteEmailUI", "InputeContent").Value;
        }
    }

    /// <summary>
    /// The place itself is the key of the draft, so " at noon" comes back with X:9 Y:9 but not with
    /// X:3 Y:5.
    /// </summary>
    [Fact]
    public void What_was_added_to_a_shared_place_waits_for_that_place()
    {
        Assert.Equal("K:2 X:9 Y:9", Share("K:2 X:9 Y:9"));
        Words.Value += " at noon";
        Assert.Equal("K:2 X:3 Y:5", Share("K:2 X:3 Y:5"));
        Assert.Equal("K:2 X:9 Y:9 at noon", Share("K:2 X:9 Y:9"));

        string Share(string place)
        {
            Screens.CloseUI(UIChat.Name);
            UIChat.Show(place);
            Step(0.5f);
            return Words.Value;
        }
    }

    static TextInput Words => Field(UIChat.Name, "words");

    static TextInput Field(string screen, string name) => Screens.GetUI(screen)!.GetWidget<TextInput>(name);
}
