/*
 * Covers the windows that explain or ask something: rules, the keypad, notices with a check box,
 * the price prompt, and the list that drops down. Most tests open a window with a callback that
 * writes into m_heard, tap its parts by name and compare the text. Since m_heard starts empty, an
 * empty result means that the callback has said nothing.
 */
namespace Crownmere.Tests;

public sealed class PromptTests : ScreenTest
{
    string m_heard = "";

    [Fact]
    public void A_long_rule_is_spread_over_labels_of_which_only_the_visible_ones_show()
    {
        // Every 50th character is a line break, so the text has 240 lines of equal length.
        var text = string.Concat(Enumerable.Range(0, 12000).Select(i => i % 50 == 49 ? '\n' : 'x'));
        UIRule.Show(-1, "[-]\n" + text, "word_ruleDescription");
        Step(0.3f);
        var rule = Screens.FindUI("RuleUI")!;
        // With "[-]\n" in front there are 12004 characters, which make pieces of 5000, 5000 and
        // 2004. The first label holds 4996, less by just the four characters of that prefix, and
        // the fourth stays empty.
        Assert.Equal([4996, 5000, 2004, 0], Labels(rule).Take(4).Select(label => label.Text.Length));
        Assert.Equal([0], Shown(rule));

        // Down to the end, where nothing is left below.
        var view = Elements.Find<ScrollView>(rule, "DescPanel")!;
        // The move goes far beyond the end on purpose; restricting it then pulls the view back to
        // where the text stops.
        view.MoveRelative(new(0, 100_000, 0));
        view.RestrictWithinBounds(true);
        Assert.Equal([2], Shown(rule));

        // Given a list, each entry keeps the label of its own index. The empty one is hidden
        // without moving the third up, and the line break before "third" is dropped.
        UIRule.Show(["first", "", "\nthird"], "word_ruleDescription");
        Step(0.3f);
        Assert.Equal([0, 2], Shown(rule));
        Assert.Equal("third", Labels(rule)[2].Text);

        // Inactive labels are included, since the indexes in Shown would shift if hidden ones were
        // left out.
        static List<Label> Labels(GameObject rule) =>
            rule.GetComponentsInChildren<Label>(true).FindAll(label => label.gameObject.Name.StartsWith("desc"));

        static IEnumerable<int> Shown(GameObject rule) =>
            Labels(rule).Index().Where(label => label.Item.gameObject.ActiveSelf).Select(label => label.Index);
    }

    /// <summary>
    /// Leading zeros vanish, a tenth digit is ignored, and clearing a field that is already empty
    /// still leaves 0.
    /// </summary>
    [Theory]
    [InlineData("5 0", 50)]
    [InlineData("0 0 7", 7)]
    [InlineData("1 2 3 4 5 6 7 8 9 9", 123456789)]
    [InlineData("4 clear clear", 0)]
    public void The_keypad_types_a_number_beside_its_field(string keys, int expected)
    {
        // Starts at -1 so that an answer of 0 can be told from no answer.
        var number = -1;
        UINumInput.Show(Samples.Target, answer => number = answer.GetInt("num"));
        Step(0.3f);
        var keypad = Screens.FindUI("NumInputUI")!;
        foreach (var key in keys.Split(' '))
            Tap(keypad, key + "Btn");
        Tap(keypad, "SureBtn");
        Assert.Equal((expected, false), (number, Screens.IsUIActive("NumInputUI")));
    }

    [Fact]
    public void Buttons_of_a_notice_wait_until_it_was_read()
    {
        // The list [1] names the button that has to wait. It is enabled only after "Konw" was
        // tapped, and at once if the notice is shown without that box.
        Ask(showKnow: true);
        var notice = Screens.FindUI("MessageNotice")!;
        var late = Elements.Find<Button>(notice, "btnList/1")!;
        Assert.False(late.IsEnabled);
        Tap(notice, "Konw");
        Tap(notice, "MessageSelect");
        Assert.True(late.IsEnabled);
        Tap(notice, "btnList/1");
        // The second button answers 1 here, while the second button of MessageBox answers 2.
        Assert.Equal("1 True", m_heard);

        Ask(showKnow: false);
        Assert.True(Elements.Find<Button>(notice, "btnList/1")!.IsEnabled);

        void Ask(bool showKnow)
        {
            UIMessageNotice.Show("t", "n", "m", true, false, showKnow, false, ["word_cancel", "word_ok"], [1],
                answer => m_heard = $"{answer.GetInt("btnIndex")} {answer.GetBool("msgSelected")}");
            Step(0.3f);
        }
    }

    /// <summary>
    /// Both buttons send their own name with the ticked box. Close hides the prompt without a word
    /// to the callback, even though the box was ticked.
    /// </summary>
    [Theory]
    [InlineData("btnOK", "btnOK True")]
    [InlineData("btnCancle", "btnCancle True")]
    [InlineData("Close", "")]
    public void A_question_tells_its_button_and_its_check_box(string button, string expected)
    {
        UIPromptComfirm.Show("m", "c", "t",
            new(null, answer => m_heard = $"{answer.GetString("btnName")} {answer.GetBool("checkbox_value")}"));
        Step(0.3f);
        var prompt = Screens.FindUI("PromptComfirm")!;
        Tap(prompt, "checkbox_bg");
        Tap(prompt, button);
        Assert.Equal((expected, false), (m_heard, prompt.ActiveSelf));
    }

    [Theory]
    [InlineData(30, false)]
    [InlineData(30, true)]
    [InlineData(0.4, true)]
    public void A_price_is_not_asked_about_again_until_midnight(double left, bool isTicked)
    {
        const ZemShopController.EUseDiamondTipFlag Flag = ZemShopController.EUseDiamondTipFlag.TRAP;
        (Clock.UtcNow, Clock.Offset) = (new DateTime(2024, 3, 11).AddSeconds(-left), default);
        UIPromptCheckBox.Show("m", Flag, _ => m_heard = "ok");
        Step(0.3f);
        if (isTicked)
            Tap(Screens.FindUI("PromptCheckBox")!, "checkbox_bg");
        Tap(Screens.FindUI("PromptCheckBox")!, "btnOk");
        Assert.Equal(("ok", isTicked), (m_heard, ZemShopController.IsMuted(Flag)));
        // 31 seconds lead past midnight from either start, so the mute must have ended.
        Clock.UtcNow = Clock.UtcNow.AddSeconds(31);
        Assert.False(ZemShopController.IsMuted(Flag));
    }

    [Fact]
    public void A_message_with_one_button_tells_its_check_box()
    {
        UITipsMessageBox.Show("m", answer => m_heard = $"{answer.GetBool("checkbox_value")}", true, "word_return");
        Step(0.3f);
        Assert.Equal("Back", Text(Screens.FindUI("TipsMessageBox")!, "btn/Text"));
        // Nobody taps the check box, so the True comes from the way the window was opened.
        Tap(Screens.FindUI("TipsMessageBox")!, "btn");
        Assert.Equal("True", m_heard);
    }

    [Fact]
    public void A_list_that_drops_down_is_filled_from_any_values()
    {
        var drop = Layouts.Find("drop_list")!.Build(GlobalManager.uiRoot);
        var list = drop.GetComponent<XDropList>()!;
        // Must be set before SetInfo, which makes the first choice while it fills the list:
        // "choose b" comes before "show b", without any tap.
        list.defaultIndex = 1;
        var log = new List<string>();
        list.SetInfo(["a", "b", "c"], cell => log.Add("show " + cell["data"]), choice => log.Add("choose " + choice["data"]));
        Assert.Equal(["show a", "choose b", "show b", "show c"], log);
        Assert.Equal("b", list.selectItem!["data"]);
        // The list was built straight under uiRoot and belongs to no screen, so the test removes
        // it itself.
        drop.DestroyNow();
    }
}
