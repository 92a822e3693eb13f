namespace Crownmere;

/// <remarks>
/// What the player does counts at once for all tasks that ask for it. A server that tells what has changed tells how far events are too, so
/// that nothing is counted for those here.
/// </remarks>
public sealed partial class TaskController
{
    /// <summary>Brings forward the tasks of the day and those of events.</summary>
    public void Count(Deed deed, long count)
    {
        UpdateDailyProgress((TASK_SUB_TYPE)DeedNumbers.Daily[deed], (int)count);
        CountForEvents(deed, count);
    }

    /// <summary>Brings forward a newcomer's first weeks, the theme of the season and the festival.</summary>
    public static void CountForEvents(Deed deed, long count)
    {
        if (DeedNumbers.FirstWeeks[deed] > 0)
            Activities.UpdateSevenDayTaskProgress(DeedNumbers.FirstWeeks[deed], count, true);
        Activities.CountForTheme(deed, count);
        if (DeedNumbers.Festival[deed] > 0)
            Festival.UpdateTaskProgress("DailyTask", DeedNumbers.Times(deed, count), $"{DeedNumbers.Festival[deed]}");
    }

    /// <summary>Tells a newcomer's tasks what he has reached.</summary>
    public static void Reach(Deed deed, long number) =>
        Activities.UpdateSevenDayTaskProgress(DeedNumbers.FirstWeeks[deed], number, false);
}
