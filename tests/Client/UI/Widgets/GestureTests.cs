/*
 * Checks gestures by sending touches to one screen: turning pages, holding buttons, dragging
 * things onto others and zooming. The constructor opens "TouchUI", whose boxes carry the
 * components under test. A test puts a finger down, lets time pass with Step, lifts the finger and
 * then compares what the listeners counted. Touch positions are window pixels with y growing
 * downwards, while the layout counts from the middle with y growing upwards, so a box at y -200 is
 * touched at 569 + 200 = 769.
 */
namespace Crownmere.Tests;

/// <summary>Pages that turn, things that are held, carried and pinched.</summary>
public sealed class GestureTests : ScreenTest
{
    readonly GameObject m_screen;

    public GestureTests()
    {
        Layouts.Add("TouchUI", """
            <screen name="TouchUI" class="XUI">
              <templates><box name="page" size="400 100"/></templates>
              <scroll name="view" size="400 100" ScrollView.Movement="Horizontal">
                <XList name="pages" m_element="@page" m_align="Left" x_padding="20" add="UICenterXListOnScrollView"/>
              </scroll>
              <box name="hold" size="80 40" y="-200" add="Collider XRepeatButton"/>
              <box name="steps" size="80 40" x="-200" y="-200" add="Collider XHoldOnEx"/>
              <box name="a" size="80 80" x="-100" y="200" add="Collider XDragItem" group="TeamDrag"/>
              <box name="b" size="80 80" x="100" y="200" add="Collider XDragItem" group="TeamDrag"/>
              <box name="c" size="80 80" x="250" y="200" add="Collider XDragItem" group="Puzzle"/>
              <box name="zoom" add="XTouchScale" maxScale="3"/>
            </screen>
            """);
        Step();
        m_screen = Open("TouchUI");
    }

    [Fact]
    public void A_follower_stays_where_its_mark_was_when_that_goes()
    {
        var follower = new GameObject("model").AddComponent<ModelFollowUI>();
        (follower.m_target, follower.m_scale) = (m_screen.Find("hold"), 3);
        Step();
        var there = m_screen.Find("hold")!.Position;
        Assert.True(Vector3.Distance(there, follower.gameObject.Position) < 1e-4f);

        // With its target gone the follower has to keep the last place and its scale, and not fail
        // in the next frame.
        m_screen.Find("hold")!.DestroyNow();
        Step();

        Assert.True(Vector3.Distance(there, follower.gameObject.Position) < 1e-4f);
        Assert.Equal(new Vector3(3), follower.gameObject.LocalScale);
    }

    [Fact]
    public void Long_drags_buttons_wheel_and_keys_turn_pages()
    {
        m_screen.GetWidget<XList>("pages").Resize(3);
        var pager = m_screen.GetWidget<UICenterXListOnScrollView>("pages");
        var turns = new List<int>();
        // Packs both numbers into one: 31 means the page of index 1 out of 3.
        pager.SetListener((_, count, index) => turns.Add(count * 10 + index));

        pager.Recenter(0, true);
        // A drag of 120 isn't enough and the page springs back, which still reports index 0. The
        // drag of 210 turns the page.
        Drag(new(420, 569), new(300, 569), 0.5f);
        Drag(new(420, 569), new(210, 569), 0.5f);
        pager.CenterNext();
        // Already on the last page, so this call reports nothing.
        pager.CenterNext();
        Step(1);

        Assert.Equal([30, 30, 31, 32], turns);
        var view = m_screen.GetWidget<ScrollView>("view");
        // A page is 400 wide with 20 between, so page 2 lies at -2 * 420.
        Assert.Equal(-840, view.gameObject.LocalPosition.X, 1f);

        // A turn of the wheel is many small ones.
        view.OnWheel(0.4f);
        view.OnWheel(0.4f);
        Step(2);
        view.ScrollBy(Key.Left);
        view.ScrollBy(Key.Right);
        Step(2);
        // The two small wheel moves add up to one turn back to page 1; the keys then lead to 0 and
        // to 1 again.
        Assert.Equal([31, 30, 31], turns[4..]);
        Assert.Equal(-420, view.gameObject.LocalPosition.X, 1f);
    }

    [Fact]
    public void Holding_repeats_ever_faster()
    {
        var (count, clicks) = (0, 0);
        m_screen.GetWidget<XRepeatButton>("hold").SetListener(n => count = n);
        m_screen.Find("hold").SetListener(_ => clicks++);

        Touches.Down(0, 320, 769);
        Step(0.75f);
        // Nothing repeats during the first 0.75 seconds. The next 0.4 bring about five calls and
        // the full second after them far more.
        Assert.Equal(0, count);
        Step(0.4f);
        Assert.InRange(count, 4, 6);
        Step(1);
        Assert.InRange(count, 30, 45);
        Touches.Up(0, 320, 769);
        Step(1);
        Assert.InRange(count, 30, 45);
        // A press that has repeated is no click when it ends, while the short tap below is one.
        Assert.Equal(0, clicks);
        Tap(m_screen, "hold");
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Steps_keep_their_pace_and_letting_go_is_no_further_one()
    {
        var (steps, button) = (0, m_screen.Find("steps")!);
        var hold = button.GetComponent<XHoldOnEx>()!;
        // The listener runs on press and on release, and isDown tells the component whether to
        // begin or to stop.
        button.SetPressListener((_, isDown) => hold.SetHoldOnListener(isDown, 0.5f, 0.3f, new(hold, _ => steps++), null));
        button.SetListener(_ => steps++);
        var at = Desktop.ToWindow(button.Position);
        // The first step comes after 0.5 seconds and the others every 0.3. A press of 0.2 is a
        // plain click, making 1. One of 0.95 steps at 0.5 and 0.8, making 3. One of 3.55 steps
        // eleven times, from 0.5 to 3.5, making 14; a click at letting go would show as one too
        // many.
        foreach (var (seconds, all) in ((float, int)[])[(0.2f, 1), (0.95f, 3), (3.55f, 14)])
        {
            Touches.Down(0, at.X, at.Y);
            Step(seconds);
            Touches.Up(0, at.X, at.Y);
            Step(1);
            Assert.Equal(all, steps);
        }
    }

    [Theory]
    [InlineData("let go")]
    [InlineData("hidden")]
    [InlineData("covered")]
    [InlineData("closed")]
    [InlineData("ended")]
    public void A_held_button_tells_its_end_once(string how)
    {
        Layouts.Add("LidUI", """<screen name="LidUI" class="XUI" m_modal="MODAL_WITH_DARK"><box name="UI" size="640 1138"/></screen>""");
        var (ends, button) = (0, m_screen.Find("steps")!);
        var hold = button.GetComponent<XHoldOnEx>()!;
        button.SetPressListener((_, isDown) => hold.SetHoldOnListener(isDown, 0.5f, 0.3f, new(null, _ => { }), new(null, _ => ends++)));
        var at = Desktop.ToWindow(button.Position);
        Touches.Down(0, at.X, at.Y);
        Step(1);
        // The ways in which a hold can end: the button is hidden, a modal screen covers it, its
        // screen closes, code calls SetEnd, or, for all other names, the finger lifts.
        Action end = how switch
        {
            "hidden" => () => button.SetActive(false),
            "covered" => () => Open("LidUI"),
            "closed" => () => Screens.CloseUI("TouchUI"),
            "ended" => hold.SetEnd,
            _ => () => Touches.Up(0, at.X, at.Y),
        };
        end();
        Step(0.5f);
        Assert.Equal(1, ends);
        // The finger lifts and the button comes back after the end has been told; neither may tell
        // it a second time.
        Touches.Up(0, at.X, at.Y);
        Screens.CloseUI("LidUI");
        button.SetActive(true);
        Step(0.5f);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void Carried_things_meet_only_their_own_group()
    {
        var met = new List<string>();
        // The event bears the name of the group, so this listener hears of drops within
        // "TeamDrag".
        GlobalManager.main_actor.GetEventController().SetEventListener("TeamDrag", Player,
            e => met.Add($"{e.ps["srcObj"]}>{e.ps["tarObj"]}"));

        // a lies at x -100, which is 320 - 100 = 220 in the window, b at 420 and c at 570. The
        // drop on c brings no event, as c belongs to another group.
        Drag(new(220, 369), new(420, 369), 0.2f);
        Drag(new(220, 369), new(570, 369), 0.2f);

        Assert.Equal(["a>b"], met);
        Assert.Equal(-100, Elements.Find(m_screen, "a")!.LocalPosition.X);

        // A screen that closes under the finger puts everything back.
        Touches.Down(0, 220, 369);
        Touches.Move(0, 300, 369);
        Step();
        Screens.CloseUI("TouchUI");
        Step(0.5f);
        Touches.Up(0, 300, 369);
        Open("TouchUI");
        Drag(new(220, 369), new(420, 369), 0.2f);
        // One more meeting, not two: lifting the finger over the closed screen counted for
        // nothing, and a could be picked up at its old place.
        Assert.Equal(["a>b", "a>b"], met);
    }

    [Fact]
    public void Two_fingers_and_the_wheel_zoom_between_the_limits()
    {
        var scales = new List<float>();
        var zoom = m_screen.GetWidget<XTouchScale>("zoom");
        zoom.SetCb(new(zoom, ps => scales.Add(ps.GetFloat("scale"))));

        Touches.Down(1, 100, 900);
        Touches.Down(2, 100, 800);
        Step();
        // Two resting fingers give no scale; it takes a change of their distance.
        Assert.Empty(scales);
        // Spreads the fingers by a quarter of the window's height, from 100 to 384.5 apart, which
        // gives a scale of 2 in a single call.
        Touches.Move(2, 100, 800 - 1138 / 4f);
        Step();
        Assert.Equal(2, Assert.Single(scales), 0.01f);
        Touches.Up(1, 0, 0);
        Touches.Up(2, 0, 0);

        Touches.Move(0, 320, 1000);
        // One notch back takes the scale from 2 to about 1.8, so the wheel goes on from where the
        // fingers left it.
        Touches.Wheel(-1);
        Step(1);
        Assert.Equal(1.8f, scales[^1], 0.05f);
    }

    void Drag(Vector2 from, Vector2 to, float seconds)
    {
        Touches.Down(0, from.X, from.Y);
        // Moves a little in each frame, since a single jump would not look like a drag that takes
        // time. The share stops short of 1, so the Move after the loop sets the exact end.
        for (var share = 0f; share < 1; share += Frame / seconds)
        {
            var at = Vector2.Lerp(from, to, share);
            Touches.Move(0, at.X, at.Y);
            Step();
        }
        Touches.Move(0, to.X, to.Y);
        // The finger rests before it lifts, so the drag doesn't end as a fling, and the last Step
        // lets whatever it set in motion settle.
        Step(0.2f);
        Touches.Up(0, to.X, to.Y);
        Step(0.5f);
    }
}
