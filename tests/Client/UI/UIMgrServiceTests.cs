/*
 * Checks the services around UIMgr: message boxes that wait for an answer, conversion between
 * screen, scene and design positions, slide and fold effects, pop-up panels, drawing depths and
 * the opening of web addresses. The constructor opens one page, m_page, for every test, and
 * several of them work on its named boxes. A call starts an effect, Step lets game time pass, and
 * the checks then read positions, scales or callbacks.
 */
namespace Crownmere.Tests;

/// <summary>What the screen manager does besides opening and closing.</summary>
public sealed class UIMgrServiceTests : ScreenTest
{
    /// <summary>Answers with a chosen button when it closes.</summary>
    public sealed class TestBox : XUI
    {
        /// <summary>
        /// Reports button 2 at each closing, which ShowOKCancelMessageBoxAsync turns into the
        /// answer "cancel". A box opened without a callback closes silently.
        /// </summary>
        public override void OnClose(XEvent e) =>
            (viewData!.GetObject("callback") as UIEventCallback)?.Invoke(JsonTree.Create("btnIndex", 2));
    }

    readonly GameObject m_page;

    public UIMgrServiceTests()
    {
        // The layouts name TestBox and TestPart as text, and both types live in this assembly.
        Layouts.AddAssembly(typeof(TestBox).Assembly);
        Layouts.Add("MessageBox", """<screen name="MessageBox" class="TestBox"><box name="UI" size="100 100"/></screen>""");
        Layouts.Add("Page", """
            <screen name="Page" class="XUI">
              <box name="UI" size="600 1000">
                <box name="thing" size="64 32" x="-200"/>
                <box name="menu" size="50 50" y="300" add="XUIPopupController Collider" tweenTargets="#a #b">
                  <box name="a" size="20 20" x="60" add="TestPart TweenScale" TweenScale.From="0 0 1" TweenScale.Duration="0.1"/>
                  <box name="b" size="20 20" x="90" add="TestPart TweenScale" TweenScale.From="0 0 1" TweenScale.Duration="0.1"/>
                </box>
                <box name="drop" size="100 40" y="200" add="Button Collider"/>
                <panel name="list" size="200 100" y="100" add="XPopupPanel"><box name="row" size="200 40" add="Collider"/></panel>
              </box>
            </screen>
            """);
        Step();
        m_page = Open("Page");
    }

    public sealed class TestPart : XUIBehaviour;

    [Fact]
    public void A_question_whose_box_was_replaced_is_asked_again()
    {
        var steps = Screens.StartRoutine(Screens.ShowOKCancelMessageBoxAsync("one"));
        Step();
        // The second box takes over the same MessageBox screen while the first question is still
        // open. Closing it must bring "one" back with the routine still waiting; the next closing
        // answers it.
        Screens.ShowOKMessageBox("two");
        Step();
        Screens.CloseUI("MessageBox");
        Step(0.1f);
        Assert.Equal("one", Screens.GetUI("MessageBox")!.GetComponent<XUI>()!.viewData!.GetString("msg"));
        Assert.False(steps.Done);

        Screens.CloseUI("MessageBox");
        Step(0.1f);
        Assert.Equal((true, "cancel"), (steps.Done, steps.Last));
    }

    [Fact]
    public void Places_of_the_screen_the_scene_and_the_design_match()
    {
        // Design positions count from the middle of the screen, so the window's centre becomes
        // zero and its full pixel size becomes half the design size, 640 / 2 and 1138 / 2.
        Assert.Equal(new Vector2(640, 1138), UIMgr.desktopFullSize);
        Near(Vector3.Zero, UIMgr.ScreenPosToDesktopPos(Desktop.Pixels / 2));
        Near(new(320, 569, 0), UIMgr.ScreenPosToDesktopPos(Desktop.Pixels));
        var ahead = GlobalManager.mainCamera.gameObject.ToWorld(new(0, 0, 20));
        Near(Vector3.Zero, UIMgr.WorldPosToDesktopPos(ahead));
        // The way back can't know the depth, so Z is taken from the expected point and just X and
        // Y are compared.
        Near(ahead, UIMgr.UIWorldPosToWorldPos(Vector3.Zero) with { Z = ahead.Z });
    }

    /// <summary>
    /// The thing is 64 by 32 and half the screen is 320 by 569. At x 300 its right edge would lie
    /// at 332, so it goes back to 320 - 32 and a further 56.9 inwards. The lower edge keeps the
    /// same margin, while the left and upper edges are met exactly.
    /// </summary>
    [Theory]
    [InlineData(300, 0, 320 - 32 - 0.1 * 569, 0)]
    [InlineData(-300, 0, -320 + 32, 0)]
    [InlineData(0, 560, 0, 569 - 16)]
    [InlineData(0, -560, 0, -569 + 16 + 0.1 * 569)]
    public void What_sticks_out_is_pushed_back_on_the_screen(float x, float y, float toX, float toY)
    {
        var thing = m_page.FindDeep("thing")!;
        thing.LocalPosition = new(x, y, 0);
        UIMgr.EnsureUIInDesktop(thing);
        Near(new(toX, toY, 0), thing.LocalPosition);
    }

    [Fact]
    public void Widgets_slide_in_to_their_place()
    {
        var thing = m_page.FindDeep("thing")!;
        var done = false;
        // In spite of its name the effect brings the thing in: it starts just outside the left
        // edge, half a screen plus half its own width from the middle, and ends at the x of -200
        // from the layout.
        UIMgr.SlideOutEffect(thing, UIMgr.UISlideType.LEFT_TO_RIGHT, () => done = true);
        Near(new(-320 - 32, 0, 0), thing.LocalPosition);
        Step(0.6f);
        Near(new(-200, 0, 0), thing.LocalPosition);
        Assert.True(done);
    }

    [Fact]
    public void A_folding_menu_remembers_the_players_choice()
    {
        var menu = m_page.GetWidget<XUIPopupController>("menu");
        var folded = 0;
        // The callback comes once for each of the two tweenTargets, a and b, hence the count of 2.
        // The tap afterwards unfolds the menu and is stored as the player's choice.
        menu.Hide(new XUIEventCallback(menu, _ => folded++));
        Step(0.3f);
        Assert.Equal((2, 0f), (folded, m_page.FindDeep("a")!.LocalScale.X));

        Tap(m_page, "menu");
        Assert.Equal(("show", 1f), (menu.userSetting, m_page.FindDeep("b")!.LocalScale.X));
    }

    [Fact]
    public void A_tap_beside_a_pop_up_panel_or_on_its_button_closes_it()
    {
        var panel = m_page.GetComponentsInChildren<XPopupPanel>(true)[0];
        panel.Init(m_page.FindDeep("drop"));
        Assert.False(panel.IsShow);
        // Each entry is the state after the tap of the same index: the button opens the panel, a
        // row inside leaves it open, the button closes and reopens it, and the menu beside it
        // closes it.
        bool[] expected = [true, true, false, true, false];
        string[] taps = ["drop", "row", "drop", "drop", "menu"];
        foreach (var (name, shown) in taps.Zip(expected))
        {
            Tap(m_page, name);
            Assert.Equal(shown, panel.IsShow);
        }
    }

    [Fact]
    public void Depths_follow_the_tree_and_start_anew_in_each_panel()
    {
        var root = new GameObject("root", m_page);
        root.AddComponent<Widget>().Depth = 5;
        var (a, b, c) = (Child<Widget>(root), Child<Panel>(root), Child<Widget>(root));
        var b1 = Child<Widget>(b.gameObject);
        UIMgr.SetDepth(m_page, 10);

        UIMgr.AdjustDepthRecursive(root, true);

        // Widgets count on from the root's 5, giving a 6 and c 7. The panel b takes no number from
        // that row but gets one above the page's 10, and its own child starts again at 1.
        Assert.Equal((6, 11, 1, 7), (a.Depth, b.Depth, b1.Depth, c.Depth));

        static T Child<T>(GameObject parent) where T : Component, new() => new GameObject("", parent).AddComponent<T>();
    }

    [Theory]
    [InlineData("https://example.org/a?b=c", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/usr/bin/true", false)]
    [InlineData("", false)]
    public void Only_web_addresses_leave_the_game(string address, bool opens)
    {
        var opened = "";
        // Catches the address instead of starting a browser; for a refused address nothing may
        // arrive here.
        WebPages.Launch = to => opened = to;
        Assert.Equal(opens, WebPages.Open(address));
        Assert.Equal(opens ? address : "", opened);
    }

    /// <summary>
    /// Allows a distance of less than half a unit, so rounding in the conversions doesn't matter.
    /// </summary>
    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True((expected - actual).Length() < 0.5f, $"expected {expected}, got {actual}");
}
