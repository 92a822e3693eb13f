/*
 * Checks the bars and counters that change with time against a stepped clock. A test puts a layout
 * on the screen with Show, hooks up its callbacks, starts the widget and lets frames pass with
 * Step. Then it compares slider values and label texts with what the elapsed seconds should give.
 * Callbacks are counted or collected in locals, so a call too many fails as well as a missing one.
 * The callback has to be set before the steps in which it is expected.
 */
namespace Crownmere.Tests;

/// <summary>Bars that run with time, glide to values, climb levels and drain in layers.</summary>
public sealed class BarTests : BoxTest
{
    const string Counters = """
        <column>
          <label name="number" add="XNumIncrease"/><label name="part" add="XFloatIncrease"/><label name="date" add="XDate"/>
        </column>
        """;

    [Fact]
    public void Work_runs_its_bar_to_the_end_and_calls_back_once()
    {
        var (screen, bar) = Show<XProgressSlideBar>("""<time_bar name="it"/>""");
        var ends = 0;
        bar.SetOnFinish(() => ends++);

        // With 3 of 12 seconds left the bar starts at 1 - 3/12 = 0.75, and 1.5 seconds later it
        // stands at 10.5/12 = 0.875.
        bar.StartProgress(3, 12, false);
        Assert.Equal(0.75f, bar.GetSlideValue());
        Step(1.5f);
        Assert.InRange(bar.GetSlideValue(), 0.86f, 0.89f);
        Assert.Equal("87%", Text(screen, "percent"));
        // Only 1.5 seconds of work are left, so the 5 that follow would end it if the pause didn't
        // hold.
        bar.Paused();
        Step(5);
        Assert.Equal(0, ends);
        bar.Play();
        Step(3);
        Assert.Equal(1, bar.GetSlideValue(), 0.001f);
        Assert.Equal(1, ends);

        bar.StartProgress(10, 20, false);
        // Time counts for a hidden bar too: 5 of the 10 seconds pass, which leaves 5 of 20 and
        // gives 0.75.
        bar.gameObject.SetActive(false);
        Step(5);
        bar.gameObject.SetActive(true);
        Step();
        Assert.Equal(0.75f, bar.GetSlideValue(), 0.01f);

        // The last argument turns the bar round, so that it shows the time left: 3/12 = 0.25.
        // Stop(true) then calls the finish callback that was set at the start, which has outlived
        // each new StartProgress.
        bar.StartProgress(3, 12, true);
        Assert.Equal(0.25f, bar.GetSlideValue());
        bar.Stop(true);
        Assert.Equal(2, ends);
        bar.StartProgress(10, false);
        Assert.Equal(1, bar.GetSlideValue());
    }

    /// <summary>
    /// Speed is in bar lengths per second: at 2 the bar is near 0.8 after 0.4 seconds and full
    /// after 0.5. With false as the second argument it jumps to the value, and the callback isn't
    /// called.
    /// </summary>
    [Fact]
    public void A_gliding_bar_calls_back_when_it_has_arrived()
    {
        var (_, bar) = Show<XSmoothSlideBar>("""<glide_bar name="it" speed="2"/>""");
        var ends = 0;
        bar.SetTargetValue(1, true, new(bar, _ => ends++));
        Step(0.4f);
        Assert.InRange(bar.GetSlideValue(), 0.75f, 0.85f);
        Step(0.2f);
        Assert.Equal((1f, 1), (bar.GetSlideValue(), ends));
        bar.SetTargetValue(0.3f, false, new(bar, _ => ends++));
        Step();
        Assert.Equal((0.3f, 1), (bar.GetSlideValue(), ends));
    }

    /// <summary>
    /// The amount pays for one level after another. 250 less the 100 of level 1 leaves 150 of 200
    /// on level 2, or 0.75. 700 fills all three levels, which cost 600 together, and shows MAX,
    /// because the limit of 3 keeps it from level 4 although the table has a price for it.
    /// </summary>
    [Theory]
    [InlineData(250, 2, 0.75f, "150/200")]
    [InlineData(700, 3, 1, "MAX")]
    [InlineData(0, 1, 0, "0/100")]
    public void An_amount_shows_its_level(int amount, int level, float value, string text)
    {
        var (screen, bar) = Show<XGrowSlideBar>("""<level_bar name="it"/>""");
        var told = new List<int>();
        bar.SetLevelChangeCallback(ps => told.Add(ps.GetInt("level")));
        bar.SetTargetValue(amount, 1, 3, new Dictionary<int, int> { [1] = 100, [2] = 200, [3] = 300, [4] = 400 });
        Step(0.2f);
        Assert.Equal((value, text), (bar.GetComponent<Slider>()!.Value, Text(screen, "Label")));
        Assert.Equal([level], told);
        // Taking away more than there is stops at nothing on level 1.
        bar.ReduceValue(5000, false);
        Step();
        Assert.Equal("0/100", Text(screen, "Label"));
    }

    [Fact]
    public void Layers_drain_one_after_another()
    {
        var (screen, bar) = Show<XMultiSmoothSlideBar>("""<layer_bar name="it"/>""");
        var ends = new List<float>();
        bar.SetListenter(e => ends.Add(e.ps.GetFloat("value")));
        bar.SetTargetValue(1, false, 5);
        bar.ShowBarInfo(true);
        // Half of five layers is 2.5, so the bar comes to rest on its third layer with that one
        // half full. On the way the front layer's ForeBar is empty while the label still says 5.
        bar.SetTargetValue(0.5f, true, 5);
        Step(0.5f);
        Assert.Equal(("5", 0f), (Text(screen, "BarInfo"), Front().Fore));
        Step(3);
        Assert.Equal("3", Text(screen, "BarInfo"));
        Assert.Equal([0.5f], ends);
        Assert.Equal(0.5f, Front().Fore);
        Assert.Equal(0.5f, Front().Back, 0.001f);

        // Three of five layers: the third is full, and none begins above it.
        bar.SetTargetValue(0.6f, false, 5);
        Assert.InRange(Front().Back, 0.999f, 1);

        // What changes while the bar is hidden shows when it appears.
        bar.gameObject.SetActive(false);
        // The number of layers is left out here and stays at five, so 0.5 means half of the third
        // layer again.
        bar.SetTargetValue(0.5f, false);
        bar.gameObject.SetActive(true);
        Assert.Equal((0.5f, 0.5f), Front());

        (float Fore, float Back) Front()
        {
            // The layer in front is the active one with the greatest depth; drained layers must be
            // inactive for this to find the next.
            var front = bar.gameObject.Find("Bar")!.Children.Where(look => look.Active).MaxBy(UIMgr.GetDepth)!;
            return (front.Find("ForeBar")!.GetComponent<Slider>()!.Value, front.Find("BackBar")!.GetComponent<Slider>()!.Value);
        }
    }

    [Fact]
    public void Numbers_and_dates_step_to_their_targets()
    {
        var screen = Show(Counters);
        var ends = new List<string>();
        var number = screen.GetWidget<XNumIncrease>("number");
        number.isReduce = true;
        // From 100 in steps of 30, one a second: 70, 40, then 20, since the last step is cut short
        // at the target. The fraction is likewise held at 12.1, which its label rounds up to 13.
        number.StartIncrease(100, 30, 20, () => ends.Add("number"), 1);
        screen.GetWidget<XFloatIncrease>("part").StartIncrease(12, 0.2f, 12.1f, null, 1);
        var date = new DateTime(2024, 1, 1, 10, 0, 58);
        screen.GetWidget<XDate>("date").StartDateTimeIncrease(date, date.AddSeconds(2), () => ends.Add("date"), "at {0}", "HH:mm:ss", 1);
        Step(1.1f);
        Assert.Equal(("70", "13", "at 10:00:59"), (Text(screen, "number"), Text(screen, "part"), Text(screen, "date")));
        Step(5);
        Assert.Equal(("20", "at 10:01:01"), (Text(screen, "number"), Text(screen, "date")));
        // Sorted, because it doesn't matter here which of the two arrives first.
        Assert.Equal(["date", "number"], ends.Order());
    }

    [Fact]
    public void Numbers_and_dates_catch_up_when_the_window_was_minimised()
    {
        var screen = Show(Counters);
        var number = screen.GetWidget<XNumIncrease>("number");
        number.isReduce = true;
        number.StartIncrease(100, 1, 0, null, 1);
        var date = new DateTime(2024, 1, 1, 10, 0, 58);
        screen.GetWidget<XDate>("date").StartDateTimeIncrease(date, null, null, null, "HH:mm:ss", 1);
        // Ten seconds pass without a frame. With the 1.1 that follow, eleven whole steps are due
        // at once: 100 falls to 89, and 10:00:58 becomes 10:01:09. The date has no end to stop at.
        Time.Rest(10);
        Step(1.1f);
        Assert.Equal(("89", "10:01:09"), (Text(screen, "number"), Text(screen, "date")));
    }
}
