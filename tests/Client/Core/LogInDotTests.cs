/*
 * Plays as a veteran by day and compares dots lit by the log-in with those that the matching views
 * give, then checks that the calendar's own points go out on a click.
 */
namespace Crownmere.Tests;

public sealed class LogInDotTests() : GameTest(asVeteran: true, byDay: true)
{
    static readonly string[] s_dots = ["dragonNotice.imprint", "watchStarActivity", "jointOperationRed_2"];

    [Fact]
    public void A_log_in_lights_the_dots_that_a_visit_would()
    {
        GoHome();
        // ToList fixes the result before the visits below; a lazy query would be read after them
        // and prove nothing about the log-in.
        var lit = s_dots.Where(Game.Guide.IsNeedHandle).ToList();
        Do(Game.Calendar.GetJointOperationView);
        Do(cb => Game.Activities.StarGazingView(view =>
        {
            // Here the test passes the view to the dot logic itself, before the callback reports
            // that the request is done.
            ZemActivityController.StarGazingViewRedPoint(view);
            cb!(view);
        }));
        Do(Game.Dragon.MyImprint);
        Assert.Equal(s_dots, lit);
        Assert.Equal(s_dots, s_dots.Where(Game.Guide.IsNeedHandle));
    }

    [Fact]
    public void What_was_seen_in_the_calendar_is_no_news_when_it_opens_again()
    {
        GoHome();
        foreach (var key in (string[])["WORLD_BOSS", "PUZZLE"])
        {
            UIActivityDate.Show();
            Settle();
            Step(1);
            var button = GlobalManager.uiRoot.FindDeep("btn_" + key)!;
            // In the second round this also shows that the click on the first button left the
            // other's point lit.
            Assert.True(button.GetElement("point").ActiveSelf);
            var icon = button.GetElement("Icon");
            Listener.Get(icon).Click!(icon);
            Settle();
            Step(1);
            Assert.False(button.GetElement("point").ActiveSelf);
        }
    }
}
