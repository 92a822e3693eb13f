/*
 * Checks how the back and Enter keys act when windows lie over each other or follow one another
 * quickly. Each test plays real key presses with steps of time between them, because the outcome
 * depends on how long a window has been open when the key comes.
 */
namespace Crownmere.Tests;

/// <summary>What rises over a window by itself.</summary>
public sealed class OverlayTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void The_back_key_is_for_the_window_below()
    {
        GoHome();
        foreach (var sample in (string[])
        [
            "FlowTipUI", "TaskRewardUI", "HorseRaceLampUI", "AutoHiddenMessageUI", "ActivityScoreProcessChangeUI", "AttackAlertUI",
            "FlowNewFunctionUI",
        ])
        {
            // The rules open first, so that the sample lies above them. Back must pass through it
            // to RuleUI, and the sample is then closed by hand to leave nothing for the next
            // round.
            UIRule.Show(-1, "Rules", "Title");
            Step(0.3f);
            Samples.Open(sample);
            Step(0.1f);
            Assert.True(Screens.IsUIActive(sample), sample);
            PressBack();
            Step(0.3f);
            Assert.False(Screens.IsUIActive("RuleUI"), sample);
            Screens.CloseUI(sample);
        }
    }

    [Fact]
    public void A_second_enter_after_a_question_presses_nothing_in_the_city()
    {
        GoHome();
        var answers = 0;
        Screens.ShowOKCancelMessageBox("Go on?", () => answers++, null);
        Step(0.3f);
        // The first Enter answers the question. The second finds no box, and must neither answer
        // again nor open a panel in the city.
        for (var i = 0; i < 2; i++)
        {
            Keys.Press(Key.Enter);
            Keys.Release(Key.Enter);
            Step(0.5f);
        }
        Assert.Equal((1, false), (answers, Screens.alreadyShowPanel()));
    }

    [Fact]
    public void Enter_sends_no_field_that_it_has_only_opened()
    {
        var names = new List<string>();
        // The first time a window is only built.
        for (var i = 0; i < 2; i++)
        {
            Screens.ResetAllUI();
            Screens.ShowOKCancelMessageBox("A new name?", () => UIStrongestUnionChangeName.Show(
                new("child_naming", "guild_createGuildT", static _ => "Robin", (name, _) => names.Add(name)) { IsProposed = true, Title = "child_12" }), null);
            Step(2);
            // The first Enter accepts the question and opens the field, the second comes 0.2
            // seconds later and must not send "Robin". Only the one after another second does, so
            // the count goes from i to i + 1.
            PressEnter();
            PressEnter();
            Assert.Equal(i, names.Count);
            Step(1);
            PressEnter();
            Assert.Equal(i + 1, names.Count);
        }

        void PressEnter()
        {
            Keys.Press(Key.Enter);
            Keys.Release(Key.Enter);
            Step(0.2f);
        }
    }
}
