/*
 * Compares the countdowns on the main screen's buttons with those on the pages the buttons open.
 * Ends turns remaining seconds into points in time, so clocks read at different moments can be
 * compared. What FrontToBack holds beyond the list taken at the start counts as the page of the
 * button just opened.
 */
namespace Crownmere.Tests;

/// <summary>Times on the main screen.</summary>
public sealed class HudClockTests() : GameTest(asVeteran: true, byDay: true)
{
    [Fact]
    public void A_clock_below_a_button_counts_to_the_same_end_as_the_page_behind_it()
    {
        GoHome();
        var hud = FrontToBack.ToList();
        // A button without a running clock gets 0 from FirstOrDefault and is dropped.
        var clocks = GlobalManager.uiRoot.GetComponentsInChildren<UIFunctionButton>()
            .Select(static button => (button.m_id, End: Ends(button.gameObject).FirstOrDefault()))
            .Where(static clock => clock.End > 0).ToList();
        // With no clocks found the next check would pass without testing anything.
        Assert.True(clocks.Count > 20);
        Assert.Equal([], clocks.Where(clock =>
        {
            UIFunctionButton.OpenWindow(clock.m_id, null);
            Settle();
            var pages = FrontToBack.Except(hud).ToList();
            var isSame = pages.SelectMany(Ends).Any(end => Math.Abs(end - clock.End) <= InStep.ClockError);
            // Pages left open would be in the way of the next button's comparison.
            foreach (var page in pages)
                Screens.CloseUI(page.Name);
            Settle();
            return !isSame;
        }).Select(static clock => clock.m_id));
    }

    static IEnumerable<int> Ends(GameObject place) => place.GetComponentsInChildren<XCountdown>()
        .Where(static clock => clock.gameObject.Active && clock.remainingSeconds > 0).Select(static clock => Now + clock.remainingSeconds);
}
