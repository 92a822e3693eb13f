/*
 * Checks XCountdown, which writes a running time to the label on its own object, and XCounter,
 * which runs a number up to a target. The constructor builds an object with a label and a clock,
 * Shown reads the label, and Step or World.Step moves the time. GetTimeString is tested alone for
 * its forms; the other tests look at what a running clock shows and when it calls its end.
 */
namespace Crownmere.Tests;

/// <summary>Clocks and running numbers on labels.</summary>
public sealed class CountdownTests : ScreenTest
{
    readonly GameObject m_object;
    readonly XCountdown m_clock;

    public CountdownTests()
    {
        m_object = new("clock");
        m_object.AddComponent<Label>();
        m_clock = m_object.AddComponent<XCountdown>();
    }

    string Shown => m_object.GetComponent<Label>()!.Text;

    /// <summary>
    /// M counts all minutes (3725 / 60 gives 62), but M_S drops whole hours. Times below zero show
    /// as zero. 90061 is one day, one hour, one minute and one second; the day part is left out
    /// when there is no whole day.
    /// </summary>
    [Theory]
    [InlineData(3725, XCountdown.MODE.H_M_S, "01:02:05")]
    [InlineData(3725, XCountdown.MODE.M_S, "02:05")]
    [InlineData(3725, XCountdown.MODE.H_M, "01:02")]
    [InlineData(3725, XCountdown.MODE.M, "62")]
    [InlineData(3725, XCountdown.MODE.SS, "3725")]
    [InlineData(7, XCountdown.MODE.S, "07")]
    [InlineData(-70, XCountdown.MODE.M_S, "00:00")]
    [InlineData(90061, XCountdown.MODE.H_M_S, "25:01:01")]
    [InlineData(90061, XCountdown.MODE.D_H_M_S, "1d 01:01:01")]
    [InlineData(90061, XCountdown.MODE.D_H_M, "1d 01:01")]
    [InlineData(Span.Hour, XCountdown.MODE.D_H_M_S, "01:00:00")]
    public void Time_has_many_forms(int seconds, XCountdown.MODE mode, string text) =>
        Assert.Equal(text.Replace("d", Localization.Get("word_d_short")), XCountdown.GetTimeString(mode, seconds));

    [Fact]
    public void The_text_stands_between_others()
    {
        (m_clock.before_string, m_clock.after_string, m_clock.stringFormatStr) = ("(", ")", "Left {0}");
        m_clock.StartCountdown(65, null);
        // The two strings enclose the time first, and the result then goes into the format.
        Assert.Equal("Left (01:05)", Shown);
    }

    [Fact]
    public void Every_second_shows_once_and_the_end_comes_once_even_if_it_destroys_the_clock()
    {
        var (ends, shown) = (0, new List<string>());
        m_clock.StartCountdown(90, XCountdown.MODE.SS, () =>
        {
            ends++;
            m_object.DestroyNow();
        });

        for (var i = 0; i < 95 * 30; i++)
        {
            // The end destroys the object, so the label may be read just while it lives; for the
            // same reason "0" isn't in the list.
            if (m_object.IsAlive() && Shown != shown.LastOrDefault())
                shown.Add(Shown);
            Step();
        }

        Assert.Equal(1, ends);
        Assert.Equal(Enumerable.Range(1, 90).Reverse().Select(n => n.ToString()), shown);
    }

    [Fact]
    public void An_end_may_start_the_next_count()
    {
        var ends = new List<string>();
        // Counts from 12 down to 10, and its end starts a count from 5 up to 7. Each takes two
        // seconds, so six are enough for both, and the new count must survive being started from
        // inside the callback.
        m_clock.StartCountdownSpecial(12, 10, XCountdown.MODE.SS, () =>
        {
            ends.Add(Shown);
            m_clock.StartIncrease(5, XCountdown.MODE.SS, () => ends.Add(Shown), 7);
        });

        Step(6);

        Assert.Equal(["10", "7"], ends);
    }

    [Fact]
    public void A_time_that_grows_goes_on_after_an_hour()
    {
        // 3598 seconds is 59:58, and three seconds later the running clock adds the hours that
        // GetTimeString leaves out in this mode.
        m_clock.StartIncrease(3598, XCountdown.MODE.M_S, null, Span.Day);
        Assert.Equal("59:58", Shown);
        Step(3.1f);
        Assert.Equal("01:00:01", Shown);
    }

    [Fact]
    public void Other_words_in_its_place_end_it()
    {
        m_clock.StartCountdown(9, () => Assert.Fail("Nobody waits any more."));
        // Text from elsewhere means that the label has a new use: the clock stops writing, drops
        // its callback and doesn't wake when the object is switched off and on.
        m_clock.Label!.Text = "Expired";
        Step(1.1f);
        m_object.SetActive(false);
        m_object.SetActive(true);
        Step(10);
        Assert.Equal("Expired", Shown);
    }

    [Fact]
    public void Time_goes_on_while_the_game_stands_still()
    {
        m_clock.StartCountdown(100, XCountdown.MODE.SS);
        // Moves the time by 30 seconds without the clock being served in between; 100 - 30 - 1.1
        // leaves about 69.
        World.Step(30);
        Step(1.1f);
        Assert.InRange(m_clock.remainingSeconds, 68, 70);
    }

    [Fact]
    public void A_number_runs_to_its_target()
    {
        var counter = m_object.AddComponent<XCounter>();
        counter.StartCount(0, 1_000_000, 2);
        Step(1);
        Assert.InRange(int.Parse(Shown.Replace(",", "")), 480_000, 520_000);
        Step(1.1f);
        Assert.Equal("1,000,000", Shown);
        // Goes on from the number shown, so half of the time leads to about 1,500,000 and not to
        // half the target.
        counter.CountOn(2_000_000, 2);
        Step(1);
        Assert.InRange(int.Parse(Shown.Replace(",", "")), 1_480_000, 1_520_000);
    }
}
