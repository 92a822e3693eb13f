/*
 * Checks progress that the client counts by itself, without asking the server: the tasks of a
 * newcomer's week and the parts of a theme. Each test lays down small data of its own, calls the
 * update once and reads the numbers from Player.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>What the game itself counts for a newcomer's weeks and for the theme of the season.</summary>
public sealed class DeedCountTests : GameTest
{
    /// <summary>
    /// The test below overwrites shared tables in place. They are loaded again here, or later tests
    /// would find its few tasks in them.
    /// </summary>
    public override void Dispose()
    {
        foreach (var table in (string[])["payment_sevenday_task", "f_funtion_unlock_h5"])
            ConfigManager.ReloadConfig(table);
        base.Dispose();
    }

    /// <summary>
    /// All tasks start at 10. On the third day a deed of type 35 lifts only the week's task to 15,
    /// as the one-day task is over and day 7 hasn't come. Without isDelta the number replaces the
    /// old one, so the stars become 25. After seven days nothing moves.
    /// </summary>
    [Theory]
    [InlineData(2, 35, 5, true, "15 10 10 10")]
    [InlineData(2, 10, 25, false, "10 10 25 10")]
    [InlineData(7, 35, 5, true, "10 10 10 10")]
    public void Deeds_bring_tasks_forward_that_have_come_and_still_run(int passed, int type, int number, bool isDelta, string progress)
    {
        SetsByHand("sevenTaskView1");
        Features.GetFeatureCfg("SEVENDAY")!.Replace(JsonTree.Create("open", 0));
        ConfigManager.GetConfig("payment_sevenday_task")!.Replace(JsonTree.Parse("""
            {
                "1": { "week": { "task_type": 35, "duration_time": 604800 }, "day": { "task_type": 35, "duration_time": 86400 } },
                "2": { "stars": { "task_type": 10, "duration_time": 604800 } },
                "7": { "later": { "task_type": 35, "duration_time": 604800 } }
            }
            """)!);
        Activities.KeepWeek(1, JsonTree.Parse($$"""
            {
                "close_time": {{(9 - passed) * Span.Day - 60}},
                "task_info": { "1": { "week": 10, "day": 10 }, "2": { "stars": 10 }, "7": { "later": 10 } }
            }
            """)!);
        Activities.UpdateSevenDayTaskProgress(type, number, isDelta);
        Assert.Equal(progress, string.Join(' ', new[] { "1.week", "1.day", "2.stars", "7.later" }
            .Select(static task => Player.GetInt("sevenTaskView1.task_info." + task))));
    }

    /// <summary>
    /// The part starts at 4, so 3 more make 7, and -9 stops at 0 instead of -5. It stays 4 before
    /// the start, at the very end, and when another part is meant.
    /// </summary>
    [Theory]
    [InlineData(-1, 1, "5", 3, 7)]
    [InlineData(-1, 1, "5", -9, 0)]
    [InlineData(1, 2, "5", 3, 4)]
    [InlineData(-1, 0, "5", 3, 4)]
    [InlineData(-1, 1, "8", 3, 4)]
    public void A_part_of_the_theme_counts_while_it_is_played(int start, int end, string part, int number, int now)
    {
        Player.UpdatePropertySet(new()
        {
            ["themeActivity"] = JsonTree.Create("theme_id", "SPRING", "start_time", Now + start * Span.Day,
                "end_time", Now + end * Span.Day,
                "theme_data", JsonTree.Create("5", JsonTree.Create("num", 4))),
        });
        Activities.UpdateThemeActivityProgress(part, number);
        Assert.Equal(now, Player.GetInt("themeActivity.theme_data.5.num"));
    }
}
