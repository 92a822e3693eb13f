/*
 * Plays fingers and keys on a small scene and checks which widgets hear them, how lists move and
 * what text fields hold. The constructor builds a bare root; the tests hang their things on it,
 * mostly through Area, List and Input, and Area has a widget write its name into m_heard when it
 * is clicked. World.Step lets time pass, so the steps between two taps are the pause that decides
 * whether the second counts. Tap first waits until LastClick no longer covers the place, whereas
 * DoTap taps at once, which the tests of double clicks need.
 */
namespace Crownmere.Tests.Engine;

[Collection("World")]
public sealed class TouchTests : IDisposable
{
    readonly GameObject m_root;
    readonly List<string> m_heard = [];

    public TouchTests()
    {
        World.Reset();
        // Throws on whatever World reports, so that a failing hook fails the test and doesn't pass
        // unnoticed.
        World.Report = e => throw new InvalidOperationException("reported", e);
        // The middle of this window is (320, 569), where Area's widgets lie unless they are moved.
        Desktop.Resize(640, 1138);
        m_root = new GameObject("Desktop");
        m_root.AddComponent<RootScaler>();
        m_root.AddComponent<Panel>();
    }

    /// <summary>
    /// World is static, so what a test left in it would reach the next one.
    /// </summary>
    public void Dispose() => World.Reset();

    [Fact]
    public void The_foremost_widget_hears_the_touch_after_the_general_notice()
    {
        Touches.Clicked += o => m_heard.Add("any " + o.Name);
        // Depth decides, not the order of making, for 3 is made before 1. The faded one is the
        // foremost by depth and is passed over because its Alpha is 0.
        Area("back", 0);
        Area("front", 3);
        Area("between", 1);
        Area("faded", 9).Alpha = 0;

        Tap(320, 569);

        Assert.Equal(["any front", "front"], m_heard);
    }

    /// <summary>
    /// With no deed the second click counts like the first. Once the first has opened, closed or
    /// finished something, the second is swallowed, and the third goes to what then lies in front:
    /// the window, what was below, or the same thing. IsQuick lets the second through in spite of
    /// LastClick.Finish.
    /// </summary>
    [Theory]
    [InlineData("", false, "thing thing thing")]
    [InlineData("opens", false, "thing window")]
    [InlineData("closes", false, "thing below")]
    [InlineData("pays", false, "thing thing")]
    [InlineData("pays", true, "thing thing thing")]
    public void The_second_click_of_a_double_click_does_nothing_that_the_first_has_not_meant(string deed, bool isQuick, string heard)
    {
        Area("below", 0);
        var (thing, window) = (Area("thing", 1).gameObject, Area("window", 2).gameObject);
        thing.AddComponent<Button>().IsQuick = isQuick;
        window.SetActive(false);
        // Area has already set Click to write the name, so += lets the deed follow it. With =
        // nothing would be logged for this thing.
        Listener.Get(thing).Click += _ =>
        {
            window.SetActive(deed == "opens");
            thing.SetActive(deed != "closes");
            if (deed == "pays") LastClick.Finish();
        };

        DoTap(320, 569);
        // These steps make .24 s, and the next tap lands a few pixels off, as a hand's would. Both
        // still belong to a double click.
        for (var i = 0; i < 12; i++) World.Step(.02f);
        DoTap(324, 566);
        // By then he has seen what has come of it.
        World.Step(1);
        for (var i = 0; i < 20; i++) World.Step(.02f);
        DoTap(320, 569);

        Assert.Equal(heard, string.Join(' ', m_heard));
    }

    [Theory]
    [InlineData(false, "price price price price price")]
    [InlineData(true, "price")]
    public void Quick_clicks_buy_a_few_of_the_same_but_reach_nothing_that_must_be_seen_first(bool opens, string heard)
    {
        var (price, window) = (Area("price", 0).gameObject, Area("window", 1).gameObject);
        window.AddComponent<Button>().MustBeSeen = true;
        window.SetActive(false);
        Listener.Get(price).Click += _ =>
        {
            window.SetActive(opens);
            LastClick.Finish();
        };
        // A tap takes two steps and the loop adds seven, .18 s in all. Of ten such taps five buy.
        // Where the window opens, the four later taps, the last of them .72 s after the first,
        // reach neither the price nor the window.
        for (var i = 0; i < (opens ? 5 : 10); i++)
        {
            DoTap(320, 569);
            for (var frame = 0; frame < 7; frame++) World.Step(.02f);
        }
        Assert.Equal(heard, string.Join(' ', m_heard));
    }

    /// <summary>Whoever taps a button and then holds it, or drags the list, isn't double-clicking.</summary>
    [Theory]
    [InlineData(0.08f, 0, "")]
    [InlineData(0.3f, 0, " down up")]
    [InlineData(0.08f, 40, " down up")]
    public void A_press_right_after_a_click_counts_once_it_is_surely_no_double_click(float seconds, float way, string more)
    {
        var thing = Area("thing", 0);
        // Reaches 100 to either side of the middle, so that the drag of 40 still ends on this
        // widget.
        thing.Height = 200;
        var listener = Listener.Get(thing.gameObject);
        listener.Click += static _ => LastClick.Finish();
        listener.Press = (_, isDown) => m_heard.Add(isDown ? "down" : "up");
        DoTap(320, 569);
        for (var i = 0; i < 7; i++) World.Step(.02f);
        // This press comes .14 s after the click and isn't told at once. Released soon and in
        // place, it is dropped as the second half of a double click. Held for .3 s or moved by 40,
        // it is told after all, with down and up but without another click.
        Touches.Down(0, 320, 569);
        World.Step(.02f);
        Touches.Move(0, 320, 569 + way);
        for (var passed = 0f; passed < seconds; passed += .02f) World.Step(.02f);
        Touches.Up(0, 320, 569 + way);
        World.Step(.02f);
        Assert.Equal("down up thing" + more, string.Join(' ', m_heard));
    }

    /// <summary>Many hands take as long for a double click as others do from one thing that they make to the next.</summary>
    [Theory]
    [InlineData(0.42f, true, "thing")]
    [InlineData(0.42f, false, "thing thing")]
    [InlineData(0.5f, true, "thing thing")]
    public void A_slow_double_click_spends_diamonds_once(float pause, bool costsDiamonds, string heard)
    {
        var thing = Area("thing", 0).gameObject;
        thing.AddComponent<Button>().MustBeSeen = true;
        // The flag widens the span in which a second click is swallowed: a pause of .42 s falls
        // within it, one of .5 s doesn't. Without the flag .42 s is already enough to spend twice.
        Listener.Get(thing).Click += _ => LastClick.Finish(bearsSlowOne: costsDiamonds);
        DoTap(320, 569);
        for (var passed = 0f; passed < pause; passed += .02f) World.Step(.02f);
        DoTap(320, 569);
        Assert.Equal(heard, string.Join(' ', m_heard));
    }

    /// <summary>
    /// The second tap comes a second later and finds the window in front. It hits a teal button,
    /// but not a crimson, amber or violet one, nor a teal one with MustBeSeen. IsQuick lifts this
    /// for violet.
    /// </summary>
    [Theory]
    [InlineData(false, "button_teal", "thing window")]
    [InlineData(true, "button_teal", "thing")]
    [InlineData(false, "button_crimson", "thing")]
    [InlineData(false, "button_amber", "thing")]
    [InlineData(false, "button_violet", "thing")]
    [InlineData(false, "button_violet", "thing window", true)]
    public void What_cannot_be_taken_back_is_not_hit_by_a_second_click_before_the_player_has_seen_it(
        bool isGrave, string look, string heard, bool isQuick = false)
    {
        var (thing, window) = (Area("thing", 0).gameObject, Area("window", 1).gameObject);
        window.AddComponent<Sprite>().SpriteName = look;
        var button = window.AddComponent<Button>();
        (button.MustBeSeen, button.IsQuick) = (isGrave, isQuick);
        window.SetActive(false);
        Listener.Get(thing).Click += _ => window.SetActive(true);
        TapTwice();
        Assert.Equal(heard, string.Join(' ', m_heard));
    }

    /// <summary>Such as the next lord whom he could dismiss, "Cancel" in place of "Start", or a talent that he would throw away.</summary>
    [Theory]
    [InlineData("", "button button")]
    [InlineData("row", "button")]
    [InlineData("words", "button")]
    [InlineData("face", "button")]
    [InlineData("outcome", "button")]
    public void What_reads_otherwise_since_the_first_click_waits_until_that_was_seen(string changed, string heard)
    {
        var row = new GameObject("row", m_root);
        var (thing, outcome) = (Area("button", 0, row).gameObject, new GameObject("outcome", m_root).AddComponent<Label>());
        // Replaces ties the button to a label that lies outside it, so that a change there holds
        // back the second click too. The other cases change the row above the button, a label
        // within it or its own sprite.
        var button = thing.AddComponent<Button>();
        (button.MustBeSeen, button.Replaces) = (true, outcome.gameObject);
        var words = new GameObject("words", thing).AddComponent<Label>();
        Listener.Get(thing).Click += _ =>
        {
            // The case's word is compared with the names given above. If one of them were renamed
            // alone, its case would change nothing and the second click would count.
            if (changed == row.Name) row.Name = "another";
            if (changed == "face") button.NormalSprite = "another";
            foreach (var label in (Label[])[words, outcome])
                if (changed == label.gameObject.Name) label.Text = "another";
            LastClick.Finish();
        };
        TapTwice();
        Assert.Equal(heard, string.Join(' ', m_heard));
    }

    /// <summary>What came during a long frame was clicked before anybody could see what that shows.</summary>
    [Theory]
    [InlineData(2, "thing")]
    [InlineData(3, "thing thing")]
    public void Long_frames_count_for_less(int frames, string heard)
    {
        Listener.Get(Area("thing", 0).gameObject).Click += static _ => LastClick.Finish();
        DoTap(320, 569);
        // Two frames of .3 s are .6 s on the clock, yet the second click is swallowed, whereas .5
        // s in short frames was enough for the slow double click above. A third long frame makes
        // up for it.
        for (var i = 0; i < frames; i++) World.Step(.3f);
        DoTap(320, 569);
        Assert.Equal(heard, string.Join(' ', m_heard));
    }

    [Fact]
    public void A_panel_in_front_wins_and_clipped_parts_hear_nothing()
    {
        Area("below", 50);
        // The panel's depth outweighs the widget's: "inside" has 0 in a panel of 1 and beats
        // "below" with its 50. The region is 40 high around the middle, so a tap 30 beneath the
        // middle falls outside it and goes to "below".
        var panel = new GameObject("panel", m_root).AddComponent<Panel>();
        (panel.Depth, panel.Clipping, panel.BaseClipRegion) = (1, Clipping.Hard, new(0, 0, 100, 40));
        Area("inside", 0, panel.gameObject);

        Tap(320, 569);
        Tap(320, 569 + 30);

        Assert.Equal(["inside", "below"], m_heard);
    }

    [Fact]
    public void A_finger_that_slips_far_drags_and_does_not_click()
    {
        var widget = Area("thing", 0);
        var moved = Vector2.Zero;
        Listener.Get(widget.gameObject).Drag = (_, by) => moved += by;

        Touches.Down(0, 320, 569);
        Touches.Move(0, 326, 569);
        Touches.Move(0, 350, 549);
        Touches.Up(0, 350, 549);
        World.Step(.02f);

        // The whole way from 320 to 350 counts, the first 6 included. Touches count y downwards
        // and the scene upwards, so going from 569 to 549 gives +20.
        Assert.Equal(new Vector2(30, 20), moved);
        Assert.Empty(m_heard);
    }

    [Fact]
    public void A_list_follows_the_finger_from_a_button_and_springs_back()
    {
        var view = List(10);
        var panel = view.GetComponent<Panel>()!;
        var start = view.LocalPosition.Y;

        Touches.Down(0, 320, 569);
        Touches.Move(0, 320, 489);
        World.Step(.02f);
        Assert.Equal(start + 80, view.LocalPosition.Y, 1);
        // The clip moves against the view by the same amount, which keeps the visible window in
        // its place while the rows run through it.
        Assert.Equal(-view.LocalPosition.Y, panel.ClipOffset.Y, 3);

        // Pulls the list far beyond its first row. The steps after the release give it almost two
        // seconds to come back.
        Touches.Move(0, 320, 900);
        Touches.Up(0, 320, 900);
        for (var i = 0; i < 120; i++) World.Step(.016f);
        Assert.Equal(start, view.LocalPosition.Y, 0);
        Assert.Empty(m_heard);
    }

    [Theory]
    [InlineData(30, 0, 230)]
    [InlineData(60, 0, 230)]
    [InlineData(144, 0, 230)]
    [InlineData(60, .5f, 0)] // a finger that rests throws nothing
    public void A_throw_goes_equally_far_at_any_rate(int rate, float rest, float expected)
    {
        // So many rows that the throw doesn't reach the end, where the spring would spoil the
        // measure.
        var view = List(100);
        Touches.Down(0, 320, 669);
        // The finger covers 600 a second for a third of a second, from 669 to 469, in 10 frames at
        // a rate of 30 and in 48 at 144. The speed at release is the same, so the way after it
        // must be too, give or take 25.
        for (var i = 1; i <= rate / 3; i++)
        {
            // A hand tells of itself more often than the window shows it.
            Touches.Move(0, 320, 669 - 600f * (i - .5f) / rate);
            Touches.Move(0, 320, 669 - 600f * i / rate);
            World.Step(1f / rate);
        }
        // With a rest of .5 at a rate of 60 the finger lies still for 30 frames before it lets go,
        // and no speed is left to throw with.
        for (var i = 0; i < rest * rate; i++) World.Step(1f / rate);
        var released = view.LocalPosition.Y;
        Touches.Up(0, 320, 469);
        for (var i = 0; i < rate * 3; i++) World.Step(1f / rate);
        Assert.Equal(expected, view.LocalPosition.Y - released, 25f);
    }

    [Fact]
    public void Typing_respects_caret_selection_clipboard_and_limit()
    {
        var input = Input();
        input.CharacterLimit = 8;
        Keys.Type("castle");
        Keys.Press(Key.Home);
        // Together with "castle" this would make nine characters. The limit of 8 refuses the
        // space, which is typed last.
        Keys.Type("my ");
        World.Step(.02f);
        Assert.Equal("mycastle", input.Value);

        // Cutting and pasting bring the same text back with the caret behind it, so Backspace
        // takes the "e".
        Keys.Press(Key.SelectAll);
        Keys.Press(Key.Cut);
        Keys.Press(Key.Paste);
        Keys.Press(Key.Backspace);
        World.Step(.02f);
        Assert.Equal("mycastl", input.Value);
    }

    [Fact]
    public void A_text_longer_than_its_field_moves_along_with_the_caret()
    {
        var input = Input();
        var text = string.Join(' ', Enumerable.Range(100, 20));
        Keys.Type(text);
        World.Step(.02f);
        // The twenty numbers take 79 characters, and the label shows just a piece that fits. With
        // the caret at the end this is the end of the text, and after Home its beginning.
        Assert.EndsWith("118 119", input.Label!.Text);
        Assert.True(input.Label.Block.Width <= input.Label.Width);

        Keys.Press(Key.Home);
        World.Step(.02f);
        Assert.StartsWith("100 101", input.Label.Text);
        // Keeps the next tap from pairing with the one in Input. That tap sets the caret near the
        // middle of the shown piece, hence a range and not an exact index.
        World.Step(1);
        Tap(320, 569);
        Keys.Type("X");
        World.Step(.02f);
        Assert.InRange(input.Value.IndexOf('X'), 4, 12);

        input.IsMultiline = true;
        (input.Label.Height, input.Value) = (90, "one\ntwo\nthree");
        // SelectAll leaves the caret at the end, in "three". Home goes to the front of that line,
        // Up to the front of "two", End behind "two", and Delete takes the line break there.
        foreach (var key in new[] { Key.SelectAll, Key.Home, Key.Up, Key.End, Key.Delete }) Keys.Press(key);
        World.Step(.02f);
        Assert.Equal("one\ntwothree", input.Value);
    }

    /// <summary>
    /// An apostrophe inside a word belongs to it and goes with it, while those around a word stay.
    /// </summary>
    [Theory]
    [InlineData("my old walls", 0, "my X walls")]
    [InlineData("my o'd walls", 0, "my X walls")]
    [InlineData("my 'ld' wall", 0, "my 'X' wall")]
    [InlineData("my old walls", 60, "my old walls")]
    public void A_double_click_marks_a_word_and_two_clicks_far_apart_mark_nothing(string typed, float apart, string text)
    {
        var input = Input();
        input.Label!.Width = 300;
        Keys.Type(typed);
        World.Step(1);
        // Caret 5 lies within the second word, between "l" and "d" of "old". The text is centred
        // on 320, so half its width is taken off to find that place in the window.
        var middle = 320 + input.Label.Block.CaretX(5) - input.Label.Block.Width / 2;
        DoTap(middle - apart, 569);
        for (var i = 0; i < 20; i++) World.Step(.02f);
        DoTap(middle, 569);
        Keys.Type("X");
        World.Step(.02f);
        // Far apart, the second click merely sets the caret and the X goes in somewhere. Without
        // it the typed text must be whole again, which it wouldn't be if a word had been marked
        // and replaced.
        Assert.Equal(text, apart == 0 ? input.Value : input.Value.Replace("X", ""));
    }

    [Fact]
    public void Home_and_End_stay_on_the_line()
    {
        var input = Input();
        input.IsMultiline = true;
        (input.Label!.Overflow, input.Label.Width) = (Overflow.ResizeHeight, 100);
        input.Value = "twelve little lanterns\nburn";
        // At a width of 100 "lanterns" wraps onto a row of its own. Up leads there from "burn",
        // and Home and End stop at the ends of that row, not of the whole paragraph.
        foreach (var key in new[] { Key.SelectAll, Key.Up, Key.Home }) Keys.Press(key);
        Keys.Type("(");
        Keys.Press(Key.End);
        Keys.Type(")");
        World.Step(.02f);
        Assert.Equal("twelve little (lanterns)\nburn", input.Value);
    }

    [Fact]
    public void Control_moves_and_deletes_by_words_on_every_line()
    {
        var input = Input();
        input.IsMultiline = true;
        input.Value = "old\noak young";
        // Two words left of the end is the place before "oak". WordDelete then takes "oak" but
        // leaves the space behind it.
        foreach (var key in new[] { Key.SelectAll, Key.End, Key.WordLeft, Key.WordLeft }) Keys.Press(key);
        Keys.Type("X");
        Keys.Press(Key.WordDelete);
        World.Step(.02f);
        Assert.Equal("old\nX young", input.Value);
        // The first takes the X, the second just the line break and not "old" as well. WordRight
        // then goes from behind "old" to the end of "young".
        foreach (var key in new[] { Key.WordBackspace, Key.WordBackspace, Key.WordRight }) Keys.Press(key);
        Keys.Type("er");
        World.Step(.02f);
        Assert.Equal("old younger", input.Value);
    }

    [Theory]
    [InlineData(Key.Home)]
    [InlineData(Key.End)]
    public void A_number_takes_the_place_of_the_nought_that_stood_there(Key side)
    {
        var input = Input();
        (input.IsNumber, input.Value) = (true, "0");
        Keys.Press(side);
        // The first digit must replace the 0 on either side of the caret, or 50000 or 05000 would
        // come out. The comma is refused, and the later noughts stay.
        foreach (var letter in "5,000") Keys.Type($"{letter}");
        World.Step(.02f);
        Assert.Equal("5000", input.Value);
    }

    [Fact]
    public void What_closes_under_the_finger_opens_as_if_untouched()
    {
        var view = List(10);
        Touches.Down(0, 320, 569);
        World.Step(.02f);
        // The finger stays down while the view closes and opens. Scroll must move the view
        // nevertheless, so closing has to end the hold.
        view.SetActive(false);
        view.SetActive(true);
        var start = view.LocalPosition.Y;
        view.GetComponent<ScrollView>()!.Scroll(-1);
        World.Step(.02f);
        Assert.True(view.LocalPosition.Y > start);

        view.Destroy();
        Touches.Up(0, 320, 569);
        World.Step(.02f);
        var input = Input();
        input.Placeholder = "name";
        // The tap in Input has put the caret into this field. Closing must end the typing, so that
        // the placeholder stands there on opening, before a step has passed.
        input.gameObject.SetActive(false);
        input.gameObject.SetActive(true);
        Assert.Equal("name", input.Label!.Text);
    }

    [Fact]
    public void A_list_that_a_tap_catches_beyond_its_end_goes_back()
    {
        var scroll = List(10).GetComponent<ScrollView>()!;
        scroll.Scroll(-20);
        // Ends as soon as the list has run past its end. The check after the loop keeps the test
        // from passing if it never got there. The bounds are dropped before IsPulledOut is read,
        // so that it isn't judged by old ones.
        for (var i = 0; i < 100 && !scroll.IsPulledOut; i++)
        {
            World.Step(.02f);
            scroll.InvalidateBounds();
        }
        Assert.True(scroll.IsPulledOut);
        Tap(320, 569);
        for (var i = 0; i < 100; i++) World.Step(.02f);
        scroll.InvalidateBounds();
        Assert.False(scroll.IsPulledOut);
    }

    /// <summary>A field in the middle of the window that was tapped.</summary>
    TextInput Input()
    {
        var field = Area("field", 0);
        field.gameObject.AddComponent<Collider>();
        var input = field.gameObject.AddComponent<TextInput>();
        input.Label = new GameObject("text", field.gameObject).AddComponent<Label>();
        // Gives the field the keys, so that callers can type at once. It is a click like others,
        // so a test that taps the field again must first let time pass if the two shall not pair.
        Tap(320, 569);
        return input;
    }

    /// <summary>A list in the middle of the window that shows three of its rows.</summary>
    GameObject List(int rows)
    {
        var view = new GameObject("view", m_root);
        var panel = view.AddComponent<Panel>();
        (panel.Depth, panel.Clipping, panel.BaseClipRegion) = (1, Clipping.Hard, new(0, 0, 200, 300));
        var scroll = view.AddComponent<ScrollView>();
        // Rows stand 100 apart from 100 downwards, so the region of 300 shows rows 0 to 2, with
        // row 1 in the middle under the finger.
        for (var i = 0; i < rows; i++) Area("row" + i, i, view).gameObject.LocalPosition = new(0, 100 - i * 100, 0);
        scroll.ResetPosition();
        World.Step(.02f);
        return view;
    }

    Widget Area(string name, int depth, GameObject? parent = null)
    {
        var widget = new GameObject(name, parent ?? m_root).AddComponent<Widget>();
        widget.Depth = depth;
        // Sets the handler and doesn't add it, so whatever else a test wants from the click must
        // be added after this call.
        Listener.Get(widget.gameObject).Click = o => m_heard.Add(o.Name);
        return widget;
    }

    /// <summary>
    /// Steps until no earlier click covers the place, or this tap could be swallowed as the second
    /// of a double click.
    /// </summary>
    static void Tap(float x, float y)
    {
        while (LastClick.Covers(new(x, y))) World.Step(.02f);
        DoTap(x, y);
    }

    /// <summary>Taps twice in one place, a second apart: too soon for whoever has to read what he agrees to.</summary>
    static void TapTwice()
    {
        DoTap(320, 569);
        for (var i = 0; i < 50; i++) World.Step(.02f);
        DoTap(320, 569);
    }

    /// <summary>
    /// Down and up fall into separate frames, .04 s together, and the pauses in the tests come on
    /// top of that.
    /// </summary>
    static void DoTap(float x, float y)
    {
        Touches.Down(0, x, y);
        World.Step(.02f);
        Touches.Up(0, x, y);
        World.Step(.02f);
    }
}
