/*
 * Lists the season's tasks, pays out their points and leads the player to where a task can be
 * done. UpdateTaskList builds an Entry for each task of the current tab, UpdateTaskCell draws it,
 * and its buttons go on to Finish or GoTo. Finish serves single tasks and whole tabs alike; its
 * show argument decides how much is drawn again after the reply.
 */
namespace Crownmere;

/// <remarks>The tasks of two days and of the week.</remarks>
public sealed partial class UIBattleSeason
{
    /// <summary>
    /// These values are at once the names of the tabs, the keys in battle_pass_task and the type
    /// sent with a request, so they must change together.
    /// </summary>
    const string Daily = "1", Weekly = "2";

    /// <param name="Day">1 or 2; 0 for a task of the week.</param>
    sealed record Entry(string Id, int Day, JsonTree Row)
    {
        /// <summary>
        /// Looked up in m_data on each access and not kept, so the same entry can be drawn again
        /// after a claim and show the new state.
        /// </summary>
        public JsonTree Progress => m_data.GetTree(Day > 0 ? $"day_task.{Day}" : "week_task");

        public bool IsTaken => m_data.GetInt((Day > 0 ? $"day_done.{Day}." : "week_done.") + Id) > 0;

        public bool IsComplete => ZemActivityController.CheckBattleSeasonTaskIsComplete(Row, Progress);

        public string Type => Day > 0 ? Daily : Weekly;

        /// <summary>
        /// A task of day 1 ends when the next day starts and one of day 2 a day later, but none
        /// outlasts the season.
        /// </summary>
        public int Deadline => Math.Min(m_data.GetInt("times.end_time"),
            Day > 0 ? TimeMgr.instance.GetNextDayStartTimeStamp() + (Day - 1) * Span.Day : m_data.GetInt("times.week_end"));
    }

    string TaskTab => xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name ?? Daily;

    /// <summary>How much of a task is done, all its goals together.</summary>
    public static (float Value, long Target, long Done) GetTaskProgress(JsonTree task, JsonTree taskProgress)
    {
        // Each goal is capped at its target, so a surplus in one can't make up for another:
        // targets 5 and 10 with 8 and 4 done give 5 + 4 = 9 of 15, or 0.6.
        var done = SeasonTask.Goals(task).Sum(goal => Math.Min(taskProgress.GetInt64(goal.Type), goal.Target));
        var target = SeasonTask.Goals(task).Sum(static goal => goal.Target);
        return ((float)done / Math.Max(1, target), target, done);
    }

    void UpdateTaskBox() => xWidget<UIToggleEx>("Toggle").SetTab(Daily, true);

    /// <summary>What can be taken comes first, what was taken last.</summary>
    void UpdateTaskList()
    {
        var (tab, days) = (TaskTab, m_data.GetTree("day_task"));
        var rows = ConfigManager.GetRow("battle_pass_task", tab);
        // Only days that the view holds progress for are listed. The week has the single set 0,
        // which Entry reads as "no day".
        int[] sets = tab == Weekly ? [0] : [.. ((int[])[1, 2]).Where(day => days.ContainsKey($"{day}"))];
        // False sorts before true, so the order is ready, unfinished, taken. Ids are compared as
        // text, which puts "10" before "2".
        xWidget<XList>("TaskList").Fill(
            from day in sets
            from id in rows.GetKeys()
            let task = new Entry(id, day, rows.GetSubJsonTree(id)!)
            orderby task.IsTaken, !task.IsComplete, day, id
            select task, UpdateTaskCell);
        UpdateTaskOnceReceiveBtn();
    }

    void UpdateTaskCell(GameObject cell, Entry task)
    {
        var (row, progress) = (task.Row, task.Progress);
        var box = cell.GetWidget<XZemViewBox>("vb");
        box.showCount = true;
        box.SetIcon(Points, row.GetInt("exp_get"));
        var (value, target, done) = GetTaskProgress(row, progress);
        var goals = SeasonTask.Goals(row).ToList();
        // A text with one goal gets just its target. With more, each goal fills three places with
        // target, done and target, so two goals need a text with six.
        cell.GetWidget<Label>("TaskName").SetText(Localization.Get(row.GetString("task_key"), goals.Count == 1 ? [Number(goals[0].Target)]
            : [.. goals.SelectMany(goal => (object[])[Number(goal.Target), Number(progress.GetInt64(goal.Type)), Number(goal.Target)])]));
        cell.GetWidget<Slider>("TaskProgressBar").Value = value;
        cell.GetWidget<Label>("TaskProgressBar/Label").SetText($"{Number(done)}/{Number(target)}");
        ShowDeadline(cell.GetWidget<XCountdown>("endTime"), task.Deadline - Now);

        var (take, go) = (cell.GetWidget<Button>("TakeBtn"), cell.GetWidget<Button>("GotoBtn"));
        // A taken task keeps the take button, but disabled, in place of the one that leads on.
        var isOpen = task.IsTaken || task.IsComplete;
        take.gameObject.SetActive(isOpen);
        go.gameObject.SetActive(!isOpen);
        take.IsEnabled = !task.IsTaken;
        take.SetTextKey(task.IsTaken ? "word_aReceive" : "word_receive");
        take.SetListener(_ => Finish(task.Id, task.Type, task.Day, () =>
        {
            UpdateTaskCell(cell, task);
            UpdateTaskOnceReceiveBtn();
        }));
        go.SetListener(_ => GoTo(task));

        static string Number(long number) => XUtil.ToFormatString(number, 1);
    }

    /// <summary>Takes the points, and lets them fly to the others.</summary>
    void Finish(string id, string type, int day, Action show)
    {
        // Kept from before the request, because the flying points are the difference: 2100 before
        // and 2150 in the reply show 50.
        var before = m_data.GetInt("point");
        Activities.ReqFinishBattleSeasonTask(id, type, day, WhileOpen(reply =>
        {
            show();
            UITaskReward.ShowGetRewardsFlowToTopLeft(JsonTree.Create("SEASON_EXP", reply.GetInt("point") - before));
        }));
    }

    static void ShowDeadline(XCountdown clock, int left)
    {
        clock.StopCountDown();
        // At the end the clock calls back with 0, which leads to the other branch and the ended
        // text.
        if (left > 0)
            clock.StartCountdown(left, XCountdown.MODE.D_H_M_S, () => ShowDeadline(clock, 0));
        else
            clock.Label.SetTextKey("activity_alreadyEnd");
    }

    /// <summary>Leads to where the first goal that isn't reached can be.</summary>
    void GoTo(Entry task)
    {
        if (m_data.GetInt("times.end_time") <= Now)
        {
            UIMgr.instance.ShowMessage("activity_alreadyEnd");
            return;
        }
        var goals = SeasonTask.Goals(task.Row).ToList();
        // Find gives a default value with a null Type when all goals are reached; the first goal
        // then serves, so a task needs at least one.
        JumpDayTask((goals.Find(goal => task.Progress.GetInt64(goal.Type) < goal.Target) is { Type: not null } open
            ? open
            : goals[0]).Type);
    }

    void JumpDayTask(string type)
    {
        if (type == SeasonTask.Share)
        {
            // The link is copied as soon as the reply is there; a second request then reports the
            // task as finished, and only its reply refreshes the screen.
            Activities.ReqShareGame(WhileOpen(reply =>
            {
                Keys.WriteClipboard($"{Localization.Get("mobile_share_1", Lord.name, Lord.k)} {reply.GetString("url")}".TrimEnd());
                UIMgr.instance.ShowMessage("season_shared");
                Activities.ReqFinishShareTask(WhileOpen(_ => Refresh()));
            }));
            return;
        }
        // Any type but Share must be a whole number here, or Parse throws.
        TaskManager.Lead(DeedNumbers.Season.DeedOf(int.Parse(type)), CloseUI);
    }

    void UpdateTaskOnceReceiveBtn()
    {
        var tab = TaskTab;
        foreach (var (button, type) in (ReadOnlySpan<(string, string)>)[("OnceReceiveDayBtn", Daily), ("OnceReceiveWeekBtn", Weekly)])
        {
            xSubObject(button).SetActive(type == tab);
            xButton(button).IsEnabled = ZemActivityController.CheckBattleSeasonTaskCanReceive(type == Daily);
            // Takes all tasks of the type in one request, with 0 for the day. Since many cells may
            // change, the whole list is filled and sorted again.
            xButton(button).SetListener(_ => Finish(RewardState.All, type, 0, UpdateTaskList));
        }
    }
}
