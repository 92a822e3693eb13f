/*
 * Opens the guide's talks directly with lines of its own and checks that a tap on the speaker or
 * his words, or the Escape key, leads on as a tap elsewhere does.
 */
namespace Crownmere.Tests;

public sealed class GuideTalkTests : GameTest
{
    [Theory]
    [InlineData("content")]
    [InlineData("heroModel")]
    public void A_tap_on_whoever_speaks_goes_on_like_any_other(string where)
    {
        GoHome();
        UIGuideHeroDlg.Show(new("", JsonTree.Create("actionParam", new List<JsonTree>
        {
            JsonTree.Create("id", "H1", "dir", "left", "content", "guide_road_1"),
            JsonTree.Create("id", "cassio", "dir", "right", "content", "guide_welcome_1"),
        })));
        Settle();
        // Aims at the first speaker's side, with a real touch at that point instead of a tap by
        // name, so that whatever lies there has to let it through.
        var at = Desktop.ToWindow(Screens.GetUI("GuideHeroDlgUI")!.FindDeep("left")!.FindDeep(where)!.Position);
        Touches.Down(0, at.X, at.Y);
        Step();
        Touches.Up(0, at.X, at.Y);
        Settle();
        // The second speaker's name shows that the touch went on by one line; the next tap ends
        // the talk.
        Assert.True(Reads("Cassio"));
        Tap("ui");
        Assert.False(Screens.IsUIActive("GuideHeroDlgUI"));
    }

    [Fact]
    public void Escape_goes_on_like_a_tap_so_that_nobody_says_the_same_again()
    {
        GoHome();
        var isHeard = false;
        // The talk has a single line, so one Escape must end it and run the callback.
        UIGuideDlg.Show(new("", JsonTree.Create("actionParam",
            new List<JsonTree> { JsonTree.Create("id", "cassio", "content", "guide_welcome_1") }))
        { m_callback = () => isHeard = true });
        Settle();
        Keys.Press(Key.Escape);
        Step(1);
        Assert.True(isHeard);
    }
}
