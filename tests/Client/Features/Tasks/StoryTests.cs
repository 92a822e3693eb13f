/*
 * Plays the first steps of the story by tapping through the talks, and checks the rewards and the
 * current task on both client and server. Talk supplies the answers, so its numbers must match the
 * length of each conversation; one tap too few leaves the dialogue open.
 */
namespace Crownmere.Tests;

/// <summary>People tell the story of the lost king, and the player has his part in it.</summary>
public sealed class StoryTests : GameTest
{
    [Fact]
    public void A_task_of_the_story_is_told_done_and_rewarded()
    {
        GoHome();
        Open();
        Tap("story/short0/btn");
        Assert.Equal("Cassio, steward", Text("name"));
        Talk(3);
        Assert.Equal("Hild, mason", Text("name"));
        // Taken before the talk that pays, so that the reward can be measured as a difference.
        var (wood, learned) = (TheLord.Count("W"), Truth.GetInt("lord.exp"));
        Talk(3);
        Assert.Equal((wood + 800, learned + 40, "MQ_2"),
            (TheLord.Count("W"), Truth.GetInt("lord.exp"), Truth.GetString("task_data.main_task")));
        Talk(3);
        // The last three answers end the conversation, and no further one may open by itself.
        Assert.False(Screens.IsUIActive("NpcDlgUI"));

        // What he was told stays told.
        LogIn();
        GoHome();
        // After a new login the task must still be under way; otherwise the same story would be
        // told again.
        Assert.Equal(TASK_TYPE_FN.DOING, Actor.GetTaskController().mainTaskObj!.m_fn);
        Do(static _ => UINpcDlg.Show(10015));
        Assert.False(Screens.IsUIActive("NpcDlgUI"), "Cassio has nothing to say.");
    }

    [Fact]
    public void The_line_on_the_main_screen_leads_to_whoever_has_something_to_tell()
    {
        GrowTo(3);
        GoHome();
        var (screen, told) = (Screens.GetUI(UIMain.Name)!, Actor.GetTaskController().mainTaskObj!.formatDesc);
        Assert.Equal(told, Text(screen, "desc"));
        Tap(screen, "task");
        Assert.Equal("Cassio, steward", Text("name"));
        Talk(9);
        // The line on the main screen may add something in brackets, so the text is compared only
        // up to " (".
        Assert.Equal(Actor.GetTaskController().m_curTask!.formatDesc, Text(screen, "desc").Split(" (")[0]);
    }

    void Open() => Do(static _ => UITask.Show());

    /// <summary>A greeting, and so many answers.</summary>
    void Talk(int taps)
    {
        for (var i = 0; i < taps; i++)
            Tap("btn");
    }
}
