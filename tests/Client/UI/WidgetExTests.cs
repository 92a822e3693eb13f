/*
 * Checks the helpers that game code calls on elements of a screen: finding them by name or path,
 * writing text, refreshing on news, click sounds, red dots, sprites and scrolling. The constructor
 * opens one layout, "Things", for every test, and Go and View look up its button and its scroll
 * view afresh at each use. FreshScreen counts refreshes for one test, and Seen turns the scroll
 * position into row numbers.
 */
namespace Crownmere.Tests;

public sealed class WidgetExTests : ScreenTest
{
    readonly GameObject m_screen;

    public WidgetExTests()
    {
        Layouts.Add("Things", """
            <screen name="Things" class="XUI">
              <box name="UI" size="600 900">
                <box name="first" size="100 50" x="-200" y="300"><box name="box" size="60 20"><label name="deep" text="a"/></box></box>
                <box name="second" size="100 50" x="-200" y="200"><label name="deep" text="b"/></box>
                <box name="dark" size="10 10" active="no"><label name="hidden"/></box>
                <box name="Go" sprite="button_teal" size="160 60" y="-300" add="Button Collider"><point/><label name="Label"/></box>
                <scroll name="Panel" size="200 300" x="100">
                  <column name="list" height="1000" width="200" top="0" add="XList">
                    <box name="row0" height="100"/><box name="row1" height="100"/><box name="row2" height="100"/>
                    <box name="row3" height="100"/><box name="row4" height="100"/><box name="row5" height="100"/>
                    <box name="row6" height="100"/><box name="row7" height="100"/><box name="row8" height="100"/>
                    <box name="row9" height="100"/>
                  </column>
                </scroll>
              </box>
            </screen>
            """);
        Step();
        m_screen = Open("Things");
    }

    Button Go => m_screen.GetWidget<Button>("Go");

    ScrollView View => m_screen.GetWidget<ScrollView>("Panel");

    [Fact]
    public void Elements_are_found_by_name_and_path_and_misses_are_noted()
    {
        // Two labels are called "deep"; the bare name gives the one that comes first in the
        // layout, and the path picks the other.
        Assert.Equal("a", m_screen.GetWidget<Label>("deep").Text);
        Assert.Equal("b", m_screen.GetWidget<Label>("second/deep").Text);
        // Find answers a miss with null, while GetWidget notes an error and returns something that
        // can still be used.
        Assert.Null(Elements.Find<Label>(m_screen, "none"));

        // The search also reaches into the inactive box, and the text is kept until the box is
        // switched on.
        m_screen.GetWidget<Label>("hidden").SetText("later");
        m_screen.GetElement("dark").SetActive(true);
        Assert.Equal("later", Text(m_screen, "hidden"));
    }

    [Fact]
    public void What_is_written_to_a_hidden_part_shows_with_it()
    {
        Go.gameObject.SetActive(false);
        Go.SetText("Buy");
        Go.gameObject.SetActive(true);
        Assert.Equal("Buy", Text(m_screen, "Go"));

        // The box "dark" is no label itself, so the label inside it is found and written.
        Elements.Find<Label>(m_screen, "dark").SetText("later");
        m_screen.GetElement("dark").SetActive(true);
        Assert.Equal("later", Text(m_screen, "dark"));
    }

    [Fact]
    public void What_a_layout_lacks_is_noted_and_harms_nobody()
    {
        // Only the first name of a path may lie deeper.
        m_screen.GetWidget<Label>("first/deep").Text = "x";
        // Between first and deep lies another box, so the path would have to be "first/box/deep";
        // steps after the first name must be direct children.
        Expect("no element \"first/deep (Label)\" in Things");
        m_screen.GetWidget<Slider>("second").Value = 1;
        Expect("no element \"second (Slider)\"");
        // The missing element is an object too, so a chain of calls goes on and each further miss
        // is noted by itself.
        m_screen.GetElement("none").GetElement("below").SetActive(true);
        Expect("no element \"none\" in Things");
        Expect("no element \"below\"");
        // None of these calls may throw on a missing widget. Their notes are removed together, and
        // the last Step shows that nothing started here, such as the countdown, fails later.
        m_screen.GetWidget<XList>("gone").Fill([1, 2], static (row, _) => row.GetWidget<Label>("name").SetText("x"));
        m_screen.GetWidget<XCountdown>("gone").StartCountdown(5, null);
        m_screen.GetWidget<ScrollView>("gone").ResetPosition();
        m_screen.GetWidget<XZemViewBox>("gone").SetItem("W", 1);
        Errors.RemoveAll(static line => line.Contains("no element"));
        Step(0.1f);
    }

    [Fact]
    public void A_screen_refreshes_once_a_frame_and_only_while_it_shows()
    {
        Layouts.AddAssembly(typeof(FreshScreen).Assembly);
        Layouts.Add("Fresh", """<screen name="Fresh" class="FreshScreen"><box name="UI" size="60 60"/></screen>""");
        Open("Fresh");
        var news = Screens.GetUI("Fresh")!.GetComponent<FreshScreen>()!;
        Player.SetInt("well.free", 1, true);
        Player.SetInt("well.coins", 2, true);
        Player.SetInt("other", 3, true);
        Step(0.1f);
        // One refresh came from the opening and one from both "well" changes, which fell into the
        // same frame. The key "other" isn't watched.
        Assert.Equal(2, news.Count);

        Screens.CloseUI("Fresh");
        Step(0.5f);
        Player.SetInt("well.free", 0, true);
        Step(0.1f);
        Assert.Equal(2, news.Count);
        // Opening shows everything, so the news is old by then.
        Open("Fresh");
        // Just one more: the opening itself. The change made while the screen was closed brings no
        // second refresh.
        Assert.Equal(3, news.Count);

        Player.SetInt("coins", 2, true);
        Player.SetInt("stones", 2, true);
        Step(0.1f);
        // Each RenewOn action ran once, for its own key. The list would be longer if an opening or
        // "well.coins" had run one too. It is sorted because the order isn't part of the check.
        Assert.Equal("coins stones", string.Join(' ', news.Asked.Order()));
    }

    public sealed class FreshScreen : XUI
    {
        public int Count { get; private set; }

        public List<string> Asked { get; } = [];

        public override void OnStart()
        {
            // A name covers the keys below it as well: "well" stands for "well.free" and
            // "well.coins".
            RefreshOn("well", "lord.lv");
            RenewOn(() => Asked.Add("coins"), "coins");
            RenewOn(() => Asked.Add("stones"), "stones");
        }

        protected override void Refresh() => Count++;
    }

    /// <summary>
    /// An empty name gives the usual click, a bare name gets "sound/" in front, a name that already
    /// has it stays as it is, and "NULL" keeps the tap silent.
    /// </summary>
    [Theory]
    [InlineData("", "sound/click_button_public")]
    [InlineData("decompose_1", "sound/decompose_1")]
    [InlineData("sound/click_button2_public", "sound/click_button2_public")]
    [InlineData("NULL", null)]
    public void A_tap_sounds_and_survives_a_failing_handler(string sound, string? heard)
    {
        var speaker = new TestSpeaker();
        Speaker.Current = speaker;
        Button? tapped = null;
        Go.SetListener(_ =>
        {
            // Read inside the handler, since that is the moment at which Button.Current has to
            // name the tapped button.
            tapped = Button.Current;
            throw new InvalidOperationException("handler");
        }, sound);

        Tap(m_screen, "Go");

        Assert.Same(Go, tapped);
        Assert.Equal(heard is null ? [] : [heard], speaker.Played);
        // The exception ends as a noted error, so the tap goes on to its end.
        Expect("handler");

        // Without a listener the button makes no sound either, so the count stays where it was.
        Go.SetListener(null);
        Tap(m_screen, "Go");
        Assert.Equal(heard is null ? 0 : 1, speaker.Played.Count);
        // Speaker.Current is static and would outlast this test.
        Speaker.Current = null;
    }

    [Fact]
    public void Red_dots_count_and_buttons_can_be_taken_back()
    {
        var dot = Go.gameObject.Find("point")!;
        // A count above zero shows the dot with its number, and zero hides it.
        Go.SetGuideCount(3);
        Assert.Equal((true, "3"), (dot.ActiveSelf, Text(dot, "Label")));
        Go.SetGuideCount(0);
        Assert.False(dot.ActiveSelf);

        Go.SetTakeState(false, "Taken");
        // The path is needed because the dot, which stands first in Go, has a "Label" of its own.
        Assert.Equal((false, false, "Taken"), (Go.IsEnabled, Go.GetComponent<Sprite>()!.Enabled, Text(m_screen, "Go/Label")));
    }

    [Fact]
    public void A_sprite_fits_its_box_and_gives_way_to_another_one()
    {
        var sprite = Go.GetComponent<Sprite>()!;
        var size = Atlas.All.SizeOf("toggle_on")!.Value;
        sprite.SetSpriteName("toggle_on", 100, 100);
        // The picture keeps its proportions inside the 100 by 100 box: the width fills it and the
        // height follows, cut to a whole number. A picture of 60 by 30 would become 100 by 50.
        Assert.Equal((100, (int)(100 * size.Y / size.X)), (sprite.Width, sprite.Height));

        // The atlas doesn't know the first name, so the second is used, for the sprite and for the
        // button's normal state alike.
        sprite.SetSpriteName("no_such_sprite", "dot", Go);
        Assert.Equal(("dot", "dot"), (sprite.SpriteName, Go.NormalSprite));
    }

    /// <summary>Rows and cells of the map are used again, and a button may change while the mouse rests on it.</summary>
    [Fact]
    public void A_touched_button_stays_what_it_was_made_meanwhile()
    {
        var sprite = Go.GetComponent<Sprite>()!;
        // The two button pictures have a "_hover" partner that shows under the mouse; "dot" has
        // none and stays the same.
        foreach (var (name, touched) in new[] { ("button_teal", "button_teal_hover"), ("button_sky", "button_sky_hover"), ("dot", "dot") })
        {
            sprite.SetSpriteName(name);
            Go.OnHover(true);
            Assert.Equal((name, touched), (Go.NormalSprite, sprite.SpriteName));
            Go.OnHover(false);
            Assert.Equal(name, sprite.SpriteName);
        }
        // Here the picture changes while the mouse rests on the button. Leaving must keep the new
        // one and not put back "dot", which was there when the mouse came.
        Go.OnHover(true);
        sprite.SetSpriteName("toggle_on");
        Go.OnHover(false);
        Assert.Equal("toggle_on", sprite.SpriteName);
    }

    [Fact]
    public void Scroll_views_go_to_a_part_of_the_way_or_to_a_row()
    {
        // The window is 300 high and the rows 100, so three of the ten show; the second number is
        // the first row past them.
        Assert.Equal((0, 3), Seen());
        // The share of 1.5 is held to the end of the list. With true the view is there at once,
        // while the call without it glides and needs the longer Step.
        View.ScrollSmooth(0, 1.5f, true);
        Step(0.1f);
        Assert.Equal((7, 10), Seen());
        View.ScrollSmooth(0, 0);
        Step(1.5f);
        Assert.Equal((0, 3), Seen());

        var done = false;
        View.ScrollSmooth(Row(5), 1000, () => done = true);
        Step(0.1f);
        // Row 5 comes to the middle, between 4 and 6. Row 9 can't, because the list ends there, so
        // the view stops at rows 7 to 9.
        Assert.Equal((4, 7), Seen());
        Assert.True(done);
        View.ScrollSmooth(Row(9), 1000);
        Step(0.1f);
        Assert.Equal((7, 10), Seen());

        // Row 8 is in view already, so nothing moves. Row 5 lies above the window and is brought
        // just to its upper edge.
        View.SetGameObjectOnView(Row(8), true);
        Assert.Equal((7, 10), Seen());
        View.SetGameObjectOnView(Row(5), true);
        Assert.Equal((5, 8), Seen());
        View.SetGameObjectToTop(Row(2));
        // Rows 2 to 4 show at this point. Row 4 is visible but not in the middle, so this call
        // still moves the view.
        View.SetExtraGameObjectOnViewCenterBy(Row(4), true);
        Step(0.1f);
        Assert.Equal((3, 6), Seen());

        // Pairs of the wanted row and the one that then stands first: 9 is held to 7 so that the
        // window stays full, and -1 goes to the beginning.
        foreach (var (row, first) in (ReadOnlySpan<(int, int)>)[(4, 4), (9, 7), (-1, 0)])
        {
            View.BeginWith(m_screen.GetWidget<XList>("list"), row);
            Assert.Equal((first, first + 3), Seen());
            // Seen looks at whole rows, so this compares the upper edges as well, to within one
            // unit.
            Assert.Equal(View.Panel.WorldCorners[1].Y, Row(first).GetComponent<Widget>()!.WorldCorners[1].Y, 1f);
        }
    }

    GameObject Row(int number) => m_screen.FindDeep("row" + number)!;

    /// <summary>The first row that shows and the first below the window.</summary>
    (int, int) Seen()
    {
        var corners = View.Panel.WorldCorners;
        // A row counts when its position lies strictly between the lower and upper edge of the
        // window, so one that merely peeps in doesn't. With no row in view the indexing below
        // would throw.
        var rows = Enumerable.Range(0, 10).Where(i => Row(i).Position.Y < corners[2].Y && Row(i).Position.Y > corners[0].Y).ToList();
        return (rows[0], rows[^1] + 1);
    }
}
