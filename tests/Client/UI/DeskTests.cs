/*
 * Checks what keys and a resting mouse do on screens that have no code for them. Two tests use
 * dialogs of the game; the others add small layouts of their own and open them. Keys go through
 * Press, which also lets time pass, or through Keys.Type, after which a test steps by itself where
 * it reads the result at once.
 */
namespace Crownmere.Tests;

/// <summary>What every screen can do at a desk, without a line of its own.</summary>
public sealed class DeskTests : ScreenTest
{
    [Fact]
    public void Enter_presses_the_main_button()
    {
        var answers = new List<string>();
        Screens.ShowOKCancelMessageBox("Go on?", () => answers.Add("yes"), () => answers.Add("no"));
        Step(0.3f);

        // Enter must give the answer of the OK button and leave the other callback alone.
        Press(Key.Enter);

        Assert.Equal(["yes"], answers);
    }

    [Fact]
    public void Digits_and_backspace_reach_the_keypad()
    {
        var typed = 0;
        UINumInput.Show(Samples.Target, answer => typed = answer.GetInt("num"));
        Step(0.3f);

        // 127 loses its last digit and becomes 12, the 5 makes it 125, and Enter sends it.
        Keys.Type("127");
        Press(Key.Backspace);
        Keys.Type("5");
        Press(Key.Enter);

        Assert.Equal(125, typed);
    }

    [Fact]
    public void Digits_set_an_amount_that_enter_confirms()
    {
        var screen = OpenDesk();
        var amount = Elements.Find<XNumSelectProcessBar>(screen, "amount")!;
        amount.SetNum(500, XNumSelectProcessBar.NumDisplayFormat.Num);

        Keys.Type("42");
        Step();
        Assert.Equal(42, amount.curNum);
        // 429 is still below the largest number of 500, so it is not cut, and Backspace leads back
        // to 42.
        Keys.Type("9");
        Press(Key.Backspace);
        Assert.Equal(42, amount.curNum);
        // Where 1 is the least it shows until a new number is written.
        Press(Key.Backspace);
        Press(Key.Backspace);
        Assert.Equal(1, amount.curNum);
        // The 1 on show is not a typed digit: the result is 42 and not 142.
        Keys.Type("42");
        Step();
        Assert.Equal(42, amount.curNum);
        var confirmed = 0;
        Elements.Find<Button>(screen, "first")!.SetListener(_ => confirmed++);
        Press(Key.Enter);
        Assert.Equal((1, 42), (confirmed, amount.curNum));
        // The next purchase begins a new number, however soon it comes, also on the same page.
        Keys.Type("7");
        Step();
        Assert.Equal(7, amount.curNum);
    }

    [Fact]
    public void Keys_move_a_long_list()
    {
        var view = Elements.Find<ScrollView>(OpenDesk(), "view")!;
        var top = view.Panel.ClipOffset.Y;
        Press(Key.PageDown);
        // A page is a little less than the 300 of the view. The offset falls on the way down,
        // hence top minus offset.
        Assert.InRange(top - view.Panel.ClipOffset.Y, 200, 300);
        Press(Key.End);
        // The end is reached at 2000 - 300, the height of the rows less that of the view.
        Assert.Equal(1700, top - view.Panel.ClipOffset.Y, 2f);
        Press(Key.Home);
        Assert.Equal(top, view.Panel.ClipOffset.Y, 2f);
    }

    [Fact]
    public void A_resting_mouse_shows_the_tip_that_a_click_would()
    {
        Layouts.Add("DeskTipUI", """
            <screen name="DeskTipUI" class="XUI">
              <window name="UI" size="300 300" title=""><box name="thing" size="80 80"/></window>
            </screen>
            """);
        // A saved layout redraws what is open.
        Step();
        var thing = Elements.Find(Open("DeskTipUI"), "thing")!;
        thing.SetTip(static () => UITip.ShowTextTip("A thing"));
        var at = Desktop.ToWindow(thing.Position);

        // The tip waits for the mouse to rest: it is not there after 0.4 seconds but is after 0.8.
        // Once the mouse has moved off the box, it is gone within 0.3.
        Touches.Move(0, at.X, at.Y);
        Step(0.4f);
        Assert.False(Screens.IsUIActive("TipUI"));
        Step(0.4f);
        Assert.True(Screens.IsUIActive("TipUI"));
        Touches.Move(0, at.X, at.Y + 120);
        Step(0.3f);
        Assert.False(Screens.IsUIActive("TipUI"));

        // Such as a box that was emptied.
        thing.ClearListener();
        Touches.Move(0, at.X, at.Y);
        Step(0.8f);
        Assert.False(Screens.IsUIActive("TipUI"));
    }

    /// <summary>
    /// Holds the key for one step and then lets 0.3 seconds pass, so that what the key set going
    /// can be seen by the caller.
    /// </summary>
    void Press(Key key)
    {
        Keys.Press(key);
        Step();
        Keys.Release(key);
        Step(0.3f);
    }

    /// <summary>A page with an amount, a button and a long list.</summary>
    GameObject OpenDesk()
    {
        Layouts.Add("DeskUI", """
            <screen name="DeskUI" class="XUI">
              <window name="UI" size="500 500" title="">
                <column>
                  <num_bar name="amount" Least="1"/>
                  <scroll name="view" height="300">
                    <column name="rows" height="2000" top="0"><button name="first" text="word_ok"/></column>
                  </scroll>
                </column>
              </window>
            </screen>
            """);
        // The step lies between adding and opening, so that the redraw is over before a caller
        // looks up elements; done later, it could replace them.
        Step();
        return Open("DeskUI");
    }
}
