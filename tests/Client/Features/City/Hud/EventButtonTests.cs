/*
 * Ends and starts four events by console command while the main screen stays open, and after each
 * command compares the ids of the buttons shown with those that the feature configuration yields.
 * Wanted and Shown both pass through Names, which sorts and joins the ids, so the order on screen
 * doesn't matter.
 */
namespace Crownmere.Tests;

/// <summary>The main screen while events come and go under a player who stays.</summary>
public sealed class EventButtonTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void The_button_of_an_event_comes_when_that_begins_and_goes_when_it_ends()
    {
        GoHome();
        // Ending comes first, so the second round starts each event from an ended state and leaves
        // all four running for the last check.
        foreach (var turn in (string[])["end", "start"])
            foreach (var name in (string[])["ANCIENT", "ANCIENT_PIONEER", "ANCIENT_BAKING", "ANCIENT_CARRY"])
            {
                Server.Console.Run($"events {name} {turn}");
                Wait(4);
                Step(1);
                // The turn is equal on both sides and only tells in a failure which round it was.
                Assert.Equal((turn, Wanted()), (turn, Shown()));
            }
        Assert.Contains("ANCIENT2", Shown());
    }

    static string Wanted() => Names(((UIdir[])[UIdir.UP, UIdir.LEFT])
        .SelectMany(static side => Actor.GetFeatureController().getCfgByType(1, (int)side, true)));

    static string Shown() => Names(((string[])["topList", "leftList"]).SelectMany(static list => Screens.FindUI("UIMainUI")!
        .FindSubObjectRecursive(list)!.GetComponentsInChildren<UIFunctionButton>().Select(static button => button.m_id)));

    static string Names(IEnumerable<string> ids) => string.Join(' ', ids.Order());
}
