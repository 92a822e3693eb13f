/*
 * Tests two widgets that event screens share, the header with its countdown and the strip of tabs.
 * Each test registers a small layout holding just the widget's parent, opens it as a screen and
 * steps the frames by hand, so no event has to run.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class HubTests : ScreenTest
{
    [Fact]
    public void A_header_counts_to_the_end_of_play_and_to_that_of_the_prizes_and_says_then_that_all_is_over()
    {
        Layouts.Add("FeastUI", """<screen name="FeastUI" class="XUI"><time_info name="time"/></screen>""");
        Step();
        var (screen, ends) = (Open("FeastUI"), 0);
        var time = screen.GetWidget<XTimeInfo>("time");
        // Play ends after 3 seconds and the prizes after 6, so each step of 3.1 seconds below
        // crosses one end.
        time.StartCountdown(Now + 3, Now + 6, () => ends++);
        Assert.Equal((Localization.Get("personal_activity_3"), true), (Text(screen, "TimeTip"), Text(screen, "TimeLbl").EndsWith("03")));
        Step(3.1f);
        Assert.Equal((Localization.Get("activity_tips1"), 0), (Text(screen, "TimeTip"), ends));
        Step(3.1f);
        // The callback belongs to the second end: its count was still 0 after the first, and is 1
        // now.
        Assert.Equal((true, false, 1), (screen.GetElement("FinishTip").Active, screen.GetElement("Grid").Active, ends));
    }

    [Fact]
    public void The_strip_has_arrows_from_the_fourth_tab_on_and_shows_the_chosen_one()
    {
        Layouts.Add("FairUI", """<screen name="FairUI" class="XUI"><hub_window name="UI"/></screen>""");
        Step();
        var screen = Open("FairUI");
        var (tabs, chosen) = (screen.GetWidget<HubTabs>("ToggleInfo"), "");
        Assert.False(Fill(3));
        Assert.True(Fill(4));
        tabs.Mark("3");
        Step();
        // Marking the fourth tab moves the strip to its end, so the way back opens and the way on
        // closes.
        Assert.Equal((true, false), (screen.GetElement("preBtn").Active, screen.GetElement("nextBtn").Active));
        Tap(screen, "List/3");
        Assert.Equal(("3", "0"), (chosen, tabs.First));

        bool Fill(int count)
        {
            tabs.Fill(Enumerable.Range(0, count).Select(static i => new HubTab($"{i}", "dot", "word_ok")), name => chosen = name);
            Step();
            // A strip that has just been filled stands at its beginning, whatever the number of
            // tabs.
            Assert.False(screen.GetElement("preBtn").Active);
            return screen.GetElement("nextBtn").Active;
        }
    }
}
