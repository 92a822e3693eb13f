/*
 * Plays message boxes, tips and short messages through the running UI and checks what their
 * callbacks are told. A test opens a window, steps frames so that it can be built and animated,
 * taps an element or presses back, steps again and compares the answers. These land in m_answer or
 * in variables that the callbacks capture. ScreenTest builds the scene before each test, and its
 * Dispose fails the test on every reported error that wasn't expected.
 */
namespace Crownmere.Tests;

public sealed class MessageWindowTests : ScreenTest
{
    JsonTree? m_answer;

    /// <summary>
    /// The last value is the expected btnIndex, which counts from one: back on "OK Cancel" answers
    /// 2, as Cancel would. For CUSTOM_CLOSE it is 0, which the final check also accepts when no
    /// answer came at all.
    /// </summary>
    [Theory]
    [InlineData(MessageBoxMode.OK, "OK", "", 1)]
    [InlineData(MessageBoxMode.OK_CANCEL, "OK Cancel", "", 2)]
    [InlineData(MessageBoxMode.OK_CANCLE_CLOSE, "OK Cancel", "Close", 2)]
    [InlineData(MessageBoxMode.CUSTOM, "one two three", "", 3)]
    [InlineData(MessageBoxMode.CUSTOM_CLOSE, "one two three", "Close", 0)]
    public void A_box_has_the_buttons_of_its_mode_and_counts_the_back_key_as_the_last(
        MessageBoxMode mode, string buttons, string cross, int back)
    {
        // The base constructor loads a dictionary only if there is none yet, so the language is
        // set here, because the expected button texts are English.
        LocalizationMgr.LoadDictionary("English");
        Screens.ShowMessageBox("Well?", mode, ["one", "two", "three"], answer => m_answer = answer);
        Step(0.3f);
        var box = Screens.FindUI("MessageBox")!;
        Assert.Equal(buttons, string.Join(' ', Elements.Find<XList>(box, "btnList")!.Select(button => Text(button.gameObject, "Text"))));
        Assert.Equal(cross != "", Elements.Find(box, "Close")!.ActiveSelf);

        PressBack();
        Step(0.3f);
        Assert.Equal(back, m_answer?.GetInt("btnIndex") ?? 0);
    }

    [Fact]
    public void A_pressed_button_answers_once()
    {
        // The path counts from zero and btnIndex from one, so btnList/1 answers 2. Both modes add
        // to the same list, so a callback that ran twice would make it longer than two.
        var answers = new List<int>();
        foreach (var mode in new[] { MessageBoxMode.CUSTOM, MessageBoxMode.CUSTOM_CLOSE })
        {
            Screens.ShowMessageBox("Well?", mode, ["one", "two", "three"], answer => answers.Add(answer.GetInt("btnIndex")));
            Step(0.3f);
            Tap(Screens.FindUI("MessageBox")!, "btnList/1");
            Step(0.3f);
        }
        Assert.Equal([2, 2], answers);
    }

    [Fact]
    public void A_queued_notice_waits_for_the_answer_to_a_question()
    {
        var isSure = false;
        Screens.ShowOKCancelMessageBox("Sure?", () => isSure = true);
        UIMessageBox.ShowInQueue("News");
        Step(0.3f);
        // The same box object is read before and after the answer: the notice that waited fills
        // the window that the question has left.
        var box = Screens.FindUI("MessageBox")!;
        Assert.Equal("Sure?", Text(box, "Message"));

        Tap(box, "btnList/0");
        Step(0.3f);
        Assert.Equal((true, "News"), (isSure, Text(box, "Message")));
    }

    [Fact]
    public void Questions_that_wait_keep_their_own_answers_also_when_something_urgent_takes_the_place_of_one()
    {
        var told = new List<string>();
        // "One?" is asked three times in all, yet is shown once, and only after "Two?", because
        // "Fire!" has taken its place on the screen.
        Array.ForEach(["One?", "Two?", "One?"], Ask);
        Step(0.3f);
        Ask("One?");
        Screens.ShowOKMessageBox("Fire!", () => told.Add("Fire!"));
        Step(0.3f);
        var box = Screens.FindUI("MessageBox")!;
        // Each round adds the message it reads and then, through the tap, what the callback adds,
        // so the log comes in pairs such as "Two?" and "Two?1". The next question must be open
        // within the 0.3 seconds, or the loop ends too early.
        while (Screens.IsUIActive("MessageBox"))
        {
            told.Add(Text(box, "Message"));
            Tap(box, "btnList/0");
            Step(0.3f);
        }
        Assert.Equal(["Fire!", "Fire!", "Two?", "Two?1", "One?", "One?1"], told);

        void Ask(string question) => UIMessageBox.ShowInQueue(MessageBoxMode.OK_CANCEL, question, "",
            answer => told.Add(question + answer.GetInt("btnIndex")));
    }

    [Fact]
    public void A_notice_tells_all_who_wait_for_it()
    {
        var told = new List<string>();
        foreach (var who in new[] { "a", "b" })
        {
            UICommonTip.ShowUI("", who, _ => told.Add(who));
            Step(0.3f);
        }
        // The second call came while the first tip was still open, so the screen is closed twice.
        // Only the total and the order of the answers are checked, not which close gave which.
        for (var i = 0; i < 2; i++)
        {
            Screens.SystemCloseUI("CommonTipUI");
            Step(0.3f);
        }
        Assert.Equal(["a", "b"], told);
    }

    [Fact]
    public void A_question_may_ask_one_thing_more()
    {
        Screens.ShowOKCancelMessageBox3("Well?", answer => m_answer = answer, cancel_cb: null, customTexts: ["one", "two"],
            check_box: true, check_box_desc: "more?");
        Step(0.3f);
        // The box must be ticked before the button is tapped, since that tap sends the answer with
        // the state of the check box in it.
        Tap(Screens.FindUI("MessageBox3UI")!, "checkbox_bg");
        Tap(Screens.FindUI("MessageBox3UI")!, "btnList/0");
        Step(0.3f);
        Assert.Equal((1, true), (m_answer!.GetInt("btnIndex"), m_answer.GetBool("check_box")));
    }

    [Fact]
    public void Three_short_messages_show_the_newest_first_and_go_away()
    {
        Screens.ShowMessage("a");
        Screens.ShowMessage("b");
        Step(1);
        Assert.Equal("b a", Shown());
        // After these two steps "a" is about 3 seconds old and gone, though "c" still shows at 4.5
        // seconds further down. So "a" wasn't timed out but had to make room for the fourth
        // message.
        foreach (var text in new[] { "c", "d" })
        {
            Screens.ShowMessage(text);
            Step(1);
        }
        Assert.Equal("d c b", Shown());
        // Now "b" is about 5.5 seconds old and gone, while "c" at 4.5 and "d" at 3.5 still show.
        // Changing any of these steps can move a message across its time limit.
        Step(2.5f);
        Assert.Equal("d c", Shown());
        Step(3);
        Assert.Equal("", Shown());

        static string Shown() => string.Join(' ', Elements.Find(Screens.FindUI("AutoHiddenMessageUI"), "xlist")!.Children
            .Where(slot => slot.ActiveSelf).Select(slot => Text(slot, "Label")));
    }

    [Fact]
    public void Short_messages_hide_no_title_and_stay_where_they_are_read()
    {
        Screens.ShowMessage("a");
        Screens.ShowMessage("b");
        UIMessageNotice.Show("word_prompt", "d", "e", false, false, false, false, ["word_ok"], [], null);
        Step(0.5f);
        var title = Part("MessageNotice", "TitleBG");
        // The lowest message rests on the upper edge of the title, within one unit. With two
        // messages that is message2, and once "c" has come it is message3.
        Assert.Equal(title.Max.Y, Part("AutoHiddenMessageUI", "message2").Min.Y, 1f);
        Screens.ShowMessage("c");
        Step(0.5f);
        Assert.Equal(title.Max.Y, Part("AutoHiddenMessageUI", "message3").Min.Y, 1f);

        // Closing the notice frees the room below, but messages that are being read mustn't jump
        // into it.
        var place = Part("AutoHiddenMessageUI", "message1");
        Screens.CloseUI("MessageNotice");
        Step(0.5f);
        Assert.Equal(place, Part("AutoHiddenMessageUI", "message1"));

        // Both parts are measured in the space of uiRoot, as they belong to different screens and
        // their local positions can't be compared.
        static Bounds Part(string screen, string name) =>
            Widget.Surround(GlobalManager.uiRoot, Elements.Find(Screens.FindUI(screen)!, name)!);
    }

    /// <summary>
    /// The limit is 4 characters. A word without spaces is cut after every fourth; "ab cd" would
    /// need 5, so the line breaks at the space, which is dropped; "abcd" fits exactly and stays
    /// whole.
    /// </summary>
    [Theory]
    [InlineData("abcdefghij", "abcd|efgh|ij")]
    [InlineData("ab cd efgh", "ab|cd|efgh")]
    [InlineData("abcd", "abcd")]
    public void Long_messages_are_broken_between_words(string text, string lines) =>
        Assert.Equal(lines, UIAutoHiddenMessage.AutoLine(text, 4).Replace('\n', '|'));

    [Fact]
    public void A_notice_counts_down_to_the_opening_of_the_servers()
    {
        var closed = false;
        // 3725 seconds are 1 hour, 2 minutes and 5 seconds. The clock still says 05 after the
        // first 0.3 seconds and 04 one second later.
        var pause = JsonTree.Create("t1", 3725, "key", "Closed.");
        UICommonTip.ShowUI("word_FriendlyNotice", "x", _ => closed = true, data: JsonTree.Create("maintenace_info", pause));
        Step(0.3f);
        Assert.EndsWith("01:02:05", Text(Screens.FindUI("CommonTipUI")!, "content"));
        Step(1);
        Assert.EndsWith("01:02:04", Text(Screens.FindUI("CommonTipUI")!, "content"));
        Tap(Screens.FindUI("CommonTipUI")!, "BtnOk");
        Step(0.3f);
        Assert.True(closed);
    }
}
