/*
 * Checks how a line that tells an event's stage picks its text and countdown from a list of stages
 * with end times. Line builds a small screen with one such line, Phase.Tell fills it, and the
 * tests read the label and the clock back. The first test looks at single seconds, the other two
 * let time run and watch the line move on, with and without a callback.
 */
namespace Crownmere.Tests;

public sealed class PhaseTests : ScreenTest
{
    [Theory]
    [InlineData(0, "word_stayTuned", "")]
    [InlineData(10, "word_stayTuned", "")]
    [InlineData(11, "word_StartSoon", "00:00:09")]
    [InlineData(20, "holycity_42", "00:00:10")]
    [InlineData(30, "holycity_42", "")]
    [InlineData(31, "activity_alreadyEnd", "")]
    public void Each_second_of_a_course_belongs_to_one_stage(int second, string state, string left)
    {
        // The start lies back in time, so that Now is the wanted second of the course. IsEndPart
        // decides who owns the last second: at 10 the first stage still holds, while at 20 the
        // second has already given way. At 11 the clock shows 20 - 11 = 9 seconds.
        var (line, start) = (Line(), Game.Now - second);
        Phase.Tell(line, "activity_alreadyEnd", null, new("word_stayTuned", start + 10, IsCounted: false, IsEndPart: true),
            new("word_StartSoon", start + 20), new("holycity_42", start + 30, IsEndPart: true));
        var clock = line.GetWidget<XCountdown>("label_remain_time");
        Assert.Equal((Localization.Get(state), left), (Text(line, "label_time_state"), clock.gameObject.Active ? clock.Label!.Text : ""));
    }

    [Fact]
    public void A_line_goes_on_by_itself_and_never_in_circles()
    {
        var line = Line();
        var end = Game.Now + 2;
        var times = 0;
        Tell();
        Step(6);
        // Two calls: the first by hand, the second when the stage runs out. That one finds the
        // stage over and shows the closing text, and must not ask for a third, though Step(6)
        // leaves time for it.
        Assert.Equal((2, Localization.Get("activity_alreadyEnd")), (times, Text(line, "label_time_state")));

        void Tell()
        {
            times++;
            Phase.Tell(line, "activity_alreadyEnd", Tell, new Stage("holycity_42", end, IsEndPart: true));
        }
    }

    [Fact]
    public void A_line_of_which_nobody_takes_care_tells_each_stage_in_its_time()
    {
        var (line, now) = (Line(), Game.Now);
        Phase.Tell(line, "activity_alreadyEnd", null, new("word_StartSoon", now + 3), new("holycity_42", now + 7, IsEndPart: true));
        foreach (var state in (string[])["word_StartSoon", "holycity_42", "activity_alreadyEnd"])
        {
            Assert.Equal(Localization.Get(state), Text(line, "label_time_state"));
            // The looks fall at 0, 4.5 and 9 seconds, clear of the changes after 3 and 7.
            Step(4.5f);
        }
    }

    GameObject Line()
    {
        GlobalManager.root.AddComponent<TimerMgr>();
        Layouts.Add("LineUI", """<screen name="LineUI" class="XUI"><phase_line name="line"/></screen>""");
        Step();
        return Open("LineUI").GetElement("line");
    }
}
