/*
 * Puts an event into its claim state and taps whatever its page still offers, to see that nothing
 * is refused and no message says it is too late. The test runs once per event key, and goes
 * through the page as it opens and then through its toggles. Open builds the page afresh for each
 * deed, so that one tap can't spoil the next, and IsPossible leaves out what is hidden, grey or no
 * button.
 */
namespace Crownmere.Tests;

/// <summary>When play is over and only prizes wait, what looks as if it could be done can be done.</summary>
public sealed class PrizesWaitTests() : TapTest(asVeteran: true)
{
    static readonly string[] s_tooLate = ["msg_event_end", "activity_alreadyEnd", "World_Cup_predictions_27"];

    [Theory]
    [InlineData("ANCIENT_BAKING")]
    [InlineData("BAKING")]
    [InlineData("CARRY")]
    [InlineData("FESTIVAL_ACTIVITY")]
    [InlineData("GLAMOUR")]
    [InlineData("HERO_FIGHTER")]
    [InlineData("H_CROSS_ARENA")]
    [InlineData("JUNGLE_EXPLORE")]
    [InlineData("LIANLIANKAN")]
    [InlineData("LUCKY")]
    [InlineData("MINERAL_TYCOON")]
    [InlineData("THEME_ACTIVITY")]
    [InlineData("WELFARE_BOX")]
    public void Nobody_is_offered_what_is_over(string key)
    {
        Server.Console.Run($"events {key} claim");
        LogIn();
        foreach (var tab in (List<string>)["", .. Tappable(Open(key)).Select(PathOf).Where(static place => place.Contains("Toggle"))])
            // One of each list will do.
            foreach (var deed in Tappable(Open(key, tab)).Where(IsPossible).Select(PathOf)
                .DistinctBy(static place => string.Concat(place.Where(static letter => !char.IsDigit(letter)))).ToList())
            {
                // Paths that differ only in digits count as one: rows/0/Btn and rows/1/Btn both
                // become rows//Btn, and the first stands for both. ToList fixes the choice before
                // the taps change the page.
                Open(key, tab, deed);
                // Messages holds only what came since the last tap that found its target, as Open
                // clears it before tapping. Refused isn't cleared there, so an earlier refusal
                // would count too.
                Assert.True(Refused.Count == 0 && !Messages.Intersect(s_tooLate).Any(),
                    $"{tab} {deed}: {string.Join(' ', Refused.Concat(Messages))}");
            }
    }

    /// <summary>Opens the event's page and taps what has these places in it.</summary>
    GameObject Open(string key, params ReadOnlySpan<string> taps)
    {
        Screens.ResetAllUI();
        EventKeys.Open(key, ActivityController.GetActivityCalendarData(key)!);
        Settle();
        var page = FrontToBack.First();
        // A place that isn't there is passed over without an error. The search stays on the page
        // that was in front before the taps, not on a screen they open.
        foreach (var place in taps)
            if (Tappable(page).FirstOrDefault(thing => PathOf(thing) == place) is { } thing)
            {
                Messages.Clear();
                Tap(thing);
            }
        return page;
    }

    static bool IsPossible(GameObject thing) => thing.Active && thing.GetComponent<Button>() is not null && !thing.GetComponent<Widget>()!.Grey;
}
