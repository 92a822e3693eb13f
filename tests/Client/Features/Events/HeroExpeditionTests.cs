/*
 * Plays the hero expedition from the activity list onwards, with taps, steps of the screen and
 * waits on the server's clock. Every test calls Open and then ChooseAll before it reads a count or
 * a cost, though the first taps the free button once earlier to see it refused. Two tests judge by
 * what the screen shows, while the third sends its rolls straight to the calendar and judges by
 * the diamonds noted for the lord.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Heroes walk round a board of prizes that their lord has chosen.</summary>
public sealed class HeroExpeditionTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Heroes_go_on_when_all_prizes_are_chosen()
    {
        Open();
        Tap("free");
        Assert.Equal("clickPlus", Messages[^1]);
        ChooseAll();
        Tap("free");
        // Neither a click nor a look at the chests lets a second light run.
        var tabs = Elements.Find<UIToggleEx>(Screens.GetUI("HeroExpeditionUI"), "Tabs")!;
        tabs.SetTab("box", true);
        tabs.SetTab("wheel", true);
        Tap("many");
        Step(12);
        Assert.Equal("Steps today: 1", Text("TodayNum"));
        Tap("many");
        Step(2);
        Tap("Close");
        // The free step and one go of ten make 1 + 10 = 11, so the tap on "many" while the light
        // was running added nothing.
        Assert.Equal("Steps today: 11", Text("TodayNum"));
        Tap("Tabs/box");
        Tap("tasks/view/rows/0/TakeBtn");
        Step(2);
        Tap("Tabs/wheel");
        // Five seconds past the server's midnight the count of the day must be back at 0.
        Wait((int)(Server.Clock.NextMidnight - Server.Clock.Now) + 5);
        Assert.Equal("Steps today: 0", Text("TodayNum"));
    }

    /// <summary>What lies there stays blue until he chooses anew.</summary>
    [Fact]
    public void A_cell_that_steps_have_turned_violet_calls_for_another_prize()
    {
        Open();
        ChooseAll();
        Tap("free");
        Step(12);
        Tap("many");
        Step(2);
        Tap("Close");
        Assert.Equal([false, true, false, true], ((string[])["1", "3", "5", "7"]).Select(HasDot));
        Tap("3/choose");
        Tap("List/0/touch");
        Tap("SureBtn");
        Assert.False(HasDot("3"));

        static bool HasDot(string cell) =>
            Elements.Find(Screens.GetUI("HeroExpeditionUI")!, $"{cell}/choose/point") is { Active: true };
    }

    [Fact]
    public void Whoever_goes_all_steps_of_a_day_in_tens_has_his_free_one_too()
    {
        Open();
        ChooseAll();
        // Enough for ten goes at 360 each, which come to 3,600.
        Give("D", 5000);
        var spent = TheLord.Notes.GetInt64("diamonds_spent");
        for (var tens = 0; tens < 10; tens++)
            Do(static cb => Calendar.HeroicExpeditionRoll(cb, 10, new()));
        // Only the difference is compared, as the lord may have spent diamonds earlier. One step
        // in ten costs 360 / 10 = 36, so a free one leaves 3,600 - 36 = 3,564.
        Assert.Equal(10 * 360 - 36, TheLord.Notes.GetInt64("diamonds_spent") - spent);
    }

    void Open()
    {
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_HERO_EVENT/Icon");
    }

    void ChooseAll()
    {
        // Cells that offer a choice have odd numbers here, and the first prize in the list is
        // taken for each.
        foreach (var cell in (int[])[1, 3, 5, 7, 9, 11])
        {
            Tap($"{cell}/choose");
            Tap("List/0/touch");
            Tap("SureBtn");
        }
    }
}
