/*
 * Checks that a window takes its height from its content and falls back on the height drawn in the
 * layout. Each test adds a layout, steps, opens the screen and steps again before it measures, so
 * that the new layout and its sizes are in place. OpenList does this for the tests with a list;
 * the last test brings a layout of its own, in which FitsWindow tells the wanted room.
 */
namespace Crownmere.Tests;

/// <summary>What the part "window" does by itself.</summary>
public sealed class WindowTests : ScreenTest
{
    const int Drawn = 720;

    /// <summary>
    /// Each row, 56 high, adds about 60 to the expected height: 3 rows give 290 and 6 give 470. Ten
    /// rows may end slightly above Drawn but must not scroll yet, while forty are held near Drawn
    /// and do. With fit="no" even three rows leave the window at Drawn.
    /// </summary>
    [Theory]
    [InlineData(3, 290)]
    [InlineData(6, 470)]
    [InlineData(10, Drawn + 20)]
    [InlineData(40, Drawn)]
    [InlineData(3, Drawn, """fit="no" """)]
    public void A_window_is_as_high_as_its_list_wants(int rows, int height, string how = "")
    {
        var screen = OpenList(rows, how);
        var frame = Elements.Find<Window>(screen, "UI")!.GetComponent<Widget>()!;
        Assert.InRange(frame.Height, height - 40, height + 40);
        // What stands below the list comes along.
        Assert.InRange(Elements.Find<Button>(screen, "below")!.GetComponent<Widget>()!.WorldCorners[0].Y,
            frame.WorldCorners[0].Y, frame.WorldCenter.Y);
        // A bar beside a list that shows everything would promise more.
        Assert.Equal(rows == 40, Elements.Find<ScrollView>(screen, "list")!.CanScroll);
    }

    [Fact]
    public void Who_has_scrolled_down_stays_there_when_a_row_goes()
    {
        var screen = OpenList(40);
        var view = Elements.Find<ScrollView>(screen, "list")!;
        view.ScrollBy(Key.PageDown);
        Step();
        // Taken after a step, once the scrolling has had its effect. The 39 rows left are still
        // far higher than the window, so nothing forces the view to move.
        var at = view.gameObject.LocalPosition.Y;
        Elements.Find<XList>(screen, "list")!.Resize(39);
        Step();
        Assert.Equal(at, view.gameObject.LocalPosition.Y, 1f);
    }

    [Fact]
    public void A_page_without_a_list_may_be_low_and_the_next_one_has_the_drawn_height_again()
    {
        Layouts.Add("PagesUI", $"""
            <screen name="PagesUI" class="XUI">
              <window name="UI" size="500 {Drawn}" title="">
                <column><box height="fill"><box name="soon" add="FitsWindow" Room="200"/><box name="now" active="no"/></box></column>
              </window>
            </screen>
            """);
        Step();
        var screen = Open("PagesUI");
        Step();
        var frame = Elements.Find<Window>(screen, "UI")!.GetComponent<Widget>()!;
        // The part asks for 200; the upper bound leaves 100 for what the window itself adds.
        Assert.InRange(frame.Height, 200, 300);
        Elements.Find(screen, "soon")!.SetActive(false);
        Elements.Find(screen, "now")!.SetActive(true);
        // The page now shown has no FitsWindow, so the height must return to exactly 720 after
        // this step.
        Step();
        Assert.Equal(Drawn, frame.Height);
    }

    GameObject OpenList(int rows, string how = "")
    {
        Layouts.Add("ListUI", $"""
            <screen name="ListUI" class="XUI">
              <templates><box name="row" size="400 56"/></templates>
              <window name="UI" size="500 {Drawn}" title="" {how}>
                <column gap="10"><list name="list" height="fill" m_element="@row"/><button name="below" text="word_ok"/></column>
              </window>
            </screen>
            """);
        Step();
        var screen = Open("ListUI");
        Elements.Find<XList>(screen, "list")!.Resize(rows);
        Step();
        return screen;
    }
}
