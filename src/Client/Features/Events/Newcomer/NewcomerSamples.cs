/*
 * Fills the screen of the first weeks with made-up progress, so that it can be seen in chosen
 * states.
 */
namespace Crownmere;

/// <summary>A newcomer's first week on its third day, and the end of the second.</summary>
sealed class NewcomerSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["SevenDayTaskUI"] = static () => Show(1, 3),
        ["SevenDayTaskUI bargains"] = static () =>
        {
            Show(1, 4);
            Samples.Choose(UISevenDayTask.Screen, "kinds", "3");
        },
        ["SevenDayTaskUI last days"] = static () => Show(2, 8),
    };

    /// <summary>Tasks of each state, on a day of a week.</summary>
    static void Show(int week, int day)
    {
        // Days are numbered on through both weeks: the second has first = 7, and its tasks are
        // keyed 8 to 14.
        var (first, progress) = ((week - 1) * 7, new JsonTree());
        for (var one = first + 1; one <= first + 7; one++)
            foreach (var (id, done) in new[] { ("1", 1), ("2", 5), ("3", 4), ("4", 8200), ("5", 260), ("6", 3), ("7", 0), ("8", 1) })
                progress.SetInt($"{one}.{id}", done);
        UICelebration.Show("");
        // On day 8 close_time is 2 days less 4000, which is within the screen's ClaimTime, so that
        // sample shows the days when only rewards can be had.
        UISevenDayTask.Show(week, first, JsonTree.Create("flag", week, "close_time", (10 - day) * Span.Day - 4000, "score", 13,
            "box", JsonTree.Create("1", 1),
            "task_info", progress, "tast_get_info", JsonTree.Create($"{first + Math.Min(day, 7)}", JsonTree.Create("1", 1))));
        CelebrationSamples.Mark(week == 1 ? "SevenDay" : "SevenDay2");
    }
}
