/*
 * Opens a small layout and checks the sizes and active states that the parts named in the add
 * attributes give to their widgets.
 */
namespace Crownmere.Tests;

public sealed class TemplatePartTests : ScreenTest
{
    [Fact]
    public void Backgrounds_reach_beyond_what_they_belong_to_and_pictures_across_the_screen()
    {
        Layouts.Add("PartsUI", """
            <screen name="PartsUI" class="XUI">
              <box name="UI" size="600 900">
                <box name="page" size="200 300"><sprite name="frame" sprite="white" size="10 10" add="XFixedFrameBgHeight"/></box>
                <sprite name="wide" sprite="white" size="100 50" add="XFixedWidth"/>
                <box size="9 9"><box name="one" size="4 4"/><box name="two" size="4 4" add="ChildStartMutex"/></box>
              </box>
            </screen>
            """);
        // A saved layout redraws what is open.
        Step();
        var screen = Open("PartsUI");
        var frame = screen.GetWidget<Widget>("frame");
        var wide = screen.GetWidget<Widget>("wide");
        var across = (int)UIMgr.desktopFullSize.X;
        // The drawn 10 by 10 is replaced: the page's width 200 plus 2, and its height 300 plus
        // 200.
        Assert.Equal((202, 500), (frame.Width, frame.Height));
        // The drawn shape of 100 by 50 is kept, so the height is half the desktop's width.
        Assert.Equal((across, across / 2), (wide.Width, wide.Height));
        Assert.Equal((false, true), (screen.FindDeep("one") is { Active: true }, screen.FindDeep("two") is { Active: true }));
    }
}
