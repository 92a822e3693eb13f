/*
 * Feeds MouseHand the steps of a mouse between two looks, and counts the clicks and turns that
 * reach a button in the middle of the window. Follow takes the steps in, and the World.Step after
 * it delivers them. World is shared by the whole process, so it is reset before and after each
 * test.
 */
using Crownmere.App;

namespace Crownmere.Tests.App;

/// <summary>
/// Test classes of one collection don't run side by side, which the shared World needs.
/// </summary>
[Collection("World")]
public sealed class MouseHandTests : IDisposable
{
    readonly MouseHand m_hand = new();
    readonly GameObject m_root;

    public MouseHandTests()
    {
        World.Reset();
        // At this size a unit is a pixel, so (320, 569) is the middle, where the button lies.
        Desktop.Resize(640, 1138);
        m_root = new GameObject("Desktop");
        m_root.AddComponent<RootScaler>();
        m_root.AddComponent<Panel>();
    }

    public void Dispose() => World.Reset();

    /// <summary>A word is what happened until a look: the button went down (d) or up (u), or the wheel turned (w).</summary>
    [Theory]
    [InlineData("d u w", 1, 1)]
    [InlineData("du", 1, 0)]
    [InlineData("dudu", 2, 0)]
    [InlineData("d ud u", 2, 0)]
    [InlineData("www dwu", 1, 4)]
    public void No_click_and_no_turn_of_the_wheel_is_lost_between_two_looks(string looks, int clicks, float notches)
    {
        var (clicked, turned, isDown) = (0, 0f, false);
        var button = Listener.Get(new GameObject("button", m_root).AddComponent<Widget>().gameObject);
        button.Click = _ => clicked++;
        button.Wheel = (_, by) => turned += by;
        foreach (var look in looks.Split(' '))
        {
            var steps = look.Select(static deed => new MouseStep(new(320, 569), deed == 'd', deed == 'w' ? 1 : 0)).ToArray();
            var wasDown = isDown;
            // Turns of the wheel say nothing about the button, so a look with nothing else keeps
            // the state before it. In "d ud u" the second look begins and ends with the button
            // down, so the last argument is false, and only the steps tell of the new press.
            isDown = steps.LastOrDefault(static step => step.Notches == 0, new(default, wasDown)).IsDown;
            // Of the wheel Raylib knows the last notch.
            m_hand.Follow(View.For(640, 1138), steps, new(new(320, 569), isDown, steps.Max(static step => step.Notches)), isDown && !wasDown);
            // One step has to deliver all that happened in the look, as both clicks of "dudu".
            World.Step(.02f);
        }
        Assert.Equal((clicks, notches), (clicked, turned));
    }

    [Fact]
    public void What_was_pressed_in_passing_is_what_the_mouse_was_over_then()
    {
        var clicked = 0;
        Listener.Get(new GameObject("button", m_root).AddComponent<Widget>().gameObject).Click = _ => clicked++;

        // Both steps are on the button, though the mouse has since gone to (20, 20).
        m_hand.Follow(View.For(640, 1138), [new(new(320, 569), true), new(new(320, 569), false)], new(new(20, 20), false), false);
        World.Step(.02f);
        Assert.Equal(1, clicked);

        // Pressed on the button but let go beside it, which is no click, so the count stays 1.
        m_hand.Follow(View.For(640, 1138), [new(new(320, 569), true), new(new(20, 20), false)], new(new(20, 20), false), false);
        World.Step(.02f);
        Assert.Equal(1, clicked);
    }
}
