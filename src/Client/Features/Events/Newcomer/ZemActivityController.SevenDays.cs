namespace Crownmere;

/// <remarks>The tasks of a newcomer's first two weeks. The game itself counts what he does.</remarks>
public sealed partial class ZemActivityController
{
    const int Day = 24 * 60 * 60, Week = 7;

    /// <summary>A task for a level of the campaign, which is reached or not.</summary>
    const int LevelWon = 36;

    /// <summary>Brings the tasks of a kind forward in both weeks.</summary>
    /// <param name="isDelta">Adds the number; otherwise it takes the place of the old one.</param>
    public void UpdateSevenDayTaskProgress(int taskType, long deltaNum, bool isDelta)
    {
        CountWeek(1, "SEVENDAY", m_seven_close_time_1, taskType, deltaNum, isDelta);
        CountWeek(2, "SEVENDAY2", m_seven_close_time_2, taskType, deltaNum, isDelta);
    }

    void CountWeek(int flag, string feature, int end, int type, long number, bool isDelta)
    {
        var (place, passed) = ($"sevenTaskView{flag}", (Now - end + SevenDays) / Day);
        if (!IsOpenUntil(end) || passed >= Week || !Features.CheckFeatureIsUnlock(feature)
            || Player.GetSubJsonTree(place + ".task_info") is not { Count: > 0 } progress)
            return;
        var (first, isChanged) = ((flag - 1) * Week + 1, false);
        for (var day = first; day <= first + passed; day++)
        {
            var tasks = ConfigManager.GetConfig("payment_sevenday_task", day) ?? JsonTree.Empty;
            foreach (var (id, value) in tasks)
                if (value is JsonTree task && task.GetInt("task_type") == type && day + task.GetInt("duration_time") / Day > first + passed
                    && progress.GetSubJsonTree($"{day}") is { Count: > 0 } done && Change(done, id, task, number, isDelta))
                    isChanged |= Player.GetInt($"{place}.tast_get_info.{day}.{id}") != 1;
        }
        if (isChanged)
            Player.UpdatePropertySet(new() { [place + ".task_info"] = progress });
    }

    static bool Change(JsonTree done, string id, JsonTree task, long number, bool isDelta)
    {
        var old = done.GetInt64(id);
        if (task.GetInt("task_type") == LevelWon)
        {
            var isWon = SortOf(Game.Player.GetString("dungeonView.dungeon")) >= SortOf(task.GetString("condition"));
            done[id] = isWon ? 1L : 0L;
            return old != done.GetInt64(id);
        }
        done[id] = isDelta ? old + number : number;
        return true;

        static int SortOf(string level) => ConfigManager.GetConfig("barrier", level)?.GetInt("sort") ?? 0;
    }

    /// <summary>Tasks that ask for what the lord has reached.</summary>
    void WatchLord()
    {
        foreach (var (place, type) in new[] { ("lord.lv", 12), ("lord.sword", 49), ("maincity.building_list.1.build_lv", 48) })
            Player.SetPropertyChangeEventListener(place, this, _ => UpdateSevenDayTaskProgress(type, Player.GetInt64(place), false));
    }
}
