namespace Crownmere;

/// <remarks>The tasks of a newcomer's first two weeks.</remarks>
public sealed partial class ZemActivityController
{
    /// <summary>Fetches one of the weeks.</summary>
    public void SevenTaskView(int flag, UIEventCallback? cb) => Ask("SevenTaskAction.sevenTaskView", JsonTree.Create("flag", flag), view =>
    {
        KeepWeek(flag, view);
        cb?.Invoke(view);
    });

    /// <summary>Collects the reward of a task.</summary>
    public void GetSevenTask(int flag, int date, string id, UIEventCallback? cb) =>
        Gain("SevenTaskAction.getSevenTask", JsonTree.Create("flag", flag, "date", date, "id", id), info =>
        {
            var week = $"sevenTaskView{flag}";
            Player.SetInt(week + ".score", Player.GetInt(week + ".score") + 1, true);
            Player.SetInt($"{week}.tast_get_info.{date}.{id}", 1, true);
            cb?.Invoke(info);
        });

    /// <summary>Buys a bargain of a day. The reply doesn't name what it brings.</summary>
    public void SevenSnap(int flag, int date, string id, UIEventCallback? cb) =>
        Ask("SevenTaskAction.sevenSnap", JsonTree.Create("flag", flag, "date", date, "id", id), info =>
        {
            AddRewardData(ConfigManager.GetConfig("payment_sevenday_buy", $"{date}.{id}.item"));
            var bought = $"sevenTaskView{flag}.snap_info.{date}.{id}";
            Player.SetInt(bought, Player.GetInt(bought) + 1, true);
            cb?.Invoke(info);
        });

    /// <summary>Opens a chest. The reply doesn't name what is in it.</summary>
    public void OpenBox(int flag, string index, UIEventCallback? cb) =>
        Ask("SevenTaskAction.openBox", JsonTree.Create("flag", flag, "index", index), info =>
        {
            AddRewardData(ConfigManager.GetConfig("payment_sevenday_total", $"{flag}.{index}.reward"));
            Player.SetInt($"sevenTaskView{flag}.box.{index}", 1, true);
            cb?.Invoke(info);
        });

    /// <summary>Whether a reward waits for a task of a day: what was reached can be collected until the week closes.</summary>
    public static bool IsSevenTaskReady(JsonTree view, int day, string id, JsonTree task)
    {
        var (done, goal) = (view.GetInt64($"task_info.{day}.{id}"), GoalOf(task));
        return view.GetInt($"tast_get_info.{day}.{id}") == 0
            && (DeedOf(task) == Deed.ArenaPlace ? done <= goal : goal == 0 ? done >= 1 : done >= goal);
    }

    internal static Deed DeedOf(JsonTree task) => DeedNumbers.FirstWeeks.DeedOf(task.GetInt("task_type"));

    /// <summary>What a task asks for; 0 for a level of the campaign, which has a name.</summary>
    internal static long GoalOf(JsonTree task) => long.TryParse(task.GetString("condition"), out var goal) ? goal : 0;

    /// <summary>Takes over what the server says of a week.</summary>
    public void KeepWeek(int flag, JsonTree view)
    {
        Player.UpdatePropertySet(new() { [$"sevenTaskView{flag}"] = view });
        var end = Now + view.GetInt("close_time");
        if (flag == 1)
            m_seven_close_time_1 = end;
        else
            m_seven_close_time_2 = end;
    }

    /// <summary>Whether something waits in a week.</summary>
    bool IsWeekReady(int flag)
    {
        if (!SevenDayIsOpen(flag) || Lord.GetSevenTaskView(flag) is not { } view)
            return false;
        var today = TodayOf(flag);
        return ConfigManager.GetRow("payment_sevenday_total", flag).Any(box => box.Value is JsonTree row
                && row.GetInt("point") <= view.GetInt("score") && view.GetInt("box." + box.Key) == 0)
            || Enumerable.Range((flag - 1) * Span.DaysOfWeek + 1, Span.DaysOfWeek).Where(day => day <= today).Any(day =>
                ConfigManager.GetRow("payment_sevenday_task", day).Any(task =>
                    task.Value is JsonTree row && IsSevenTaskReady(view, day, task.Key, row)));
    }

    /// <summary>The day of a week; the first one of the second is 8.</summary>
    public int TodayOf(int flag) =>
        (Now - (flag == 1 ? m_seven_close_time_1 : m_seven_close_time_2) + SevenDays) / Span.Day + (flag - 1) * Span.DaysOfWeek + 1;

    /// <summary>Brings the tasks of a kind forward in both weeks.</summary>
    /// <param name="isDelta">Adds the number; otherwise it takes the place of the old one.</param>
    public void UpdateSevenDayTaskProgress(int taskType, long deltaNum, bool isDelta)
    {
        if (isDelta && PropController.IsTold)
            return;
        CountWeek(1, "SEVENDAY", m_seven_close_time_1, taskType, deltaNum, isDelta);
        CountWeek(2, "SEVENDAY2", m_seven_close_time_2, taskType, deltaNum, isDelta);
    }

    void CountWeek(int flag, string feature, int end, int type, long number, bool isDelta)
    {
        var (place, passed) = ($"sevenTaskView{flag}", (Now - end + SevenDays) / Span.Day);
        if (!IsOpenUntil(end) || passed >= Span.DaysOfWeek || !Features.CheckFeatureIsUnlock(feature)
            || Player.GetSubJsonTree(place + ".task_info") is not { Count: > 0 } progress)
            return;
        var (first, isChanged) = ((flag - 1) * Span.DaysOfWeek + 1, false);
        for (var day = first; day <= first + passed; day++)
        {
            var tasks = ConfigManager.GetRow("payment_sevenday_task", day);
            foreach (var (id, task) in tasks.Rows)
                if (task.GetInt("task_type") == type && day + task.GetInt("duration_time") / Span.Day > first + passed
                    && progress.GetSubJsonTree($"{day}") is { Count: > 0 } done && Change(done, id, task, number, isDelta))
                    isChanged |= Player.GetInt($"{place}.tast_get_info.{day}.{id}") != 1;
        }
        if (isChanged)
            Player.UpdatePropertySet(new() { [place + ".task_info"] = progress });
    }

    static bool Change(JsonTree done, string id, JsonTree task, long number, bool isDelta)
    {
        var old = done.GetInt64(id);
        if (DeedOf(task) == Deed.LevelWon)
        {
            var isWon = SortOf(Player.GetString("dungeonView.dungeon")) >= SortOf(task.GetString("condition"));
            done[id] = isWon ? 1L : 0L;
            return old != done.GetInt64(id);
        }
        // A victory over a worse lord or a lesser piece takes nothing away from what was reached.
        done[id] = isDelta ? old + number : DeedOf(task) switch
        {
            Deed.ArenaPlace => Math.Min(old, number),
            Deed.FineGear => Math.Max(old, number),
            _ => number,
        };
        return true;

        static int SortOf(string level) => ConfigManager.GetRow("barrier", level).GetInt("sort");
    }

    /// <summary>Tasks that ask for what the lord has reached.</summary>
    void WatchLord()
    {
        foreach (var (place, deed) in ((string, Deed)[])
            [("lord.lv", Deed.LordLevel), ("lord.sword", Deed.Power), ("maincity.building_list.1.build_lv", Deed.CastleLevel)])
            Player.SetPropertyChangeEventListener(place, this, _ => TaskController.Reach(deed, Player.GetInt64(place)));
    }

    sealed class WeekDots : IEventDots
    {
        public IEnumerable<EventDot> Dots =>
        [
            new("celebration.seven_day", "SEVENDAY", "sevenTaskView1", static () => Activities.IsWeekReady(1)),
            new("celebration.seven_day2", "SEVENDAY2", "sevenTaskView2", static () => Activities.IsWeekReady(2)),
        ];
    }
}
