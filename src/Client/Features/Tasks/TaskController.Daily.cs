namespace Crownmere;

/// <remarks>The tasks of the day.</remarks>
public sealed partial class TaskController
{
    /// <summary>Gives way to every other task that isn't done.</summary>
    const string LastChoice = "DQ_5";

    const int Rewarded = 2;

    /// <summary>The server plays the newer list of daily tasks.</summary>
    public bool daily_new { get; set; }

    /// <summary>
    /// The daily task to show when no growth task is open, as its row with "id" and "curNum": one whose reward waits, else the
    /// first that isn't done and can be.
    /// </summary>
    public JsonTree? GetRecommendedDailyTask()
    {
        if (Player.GetSubJsonTree("TaskView") is not { } view)
            return null;
        var open = DailyTasks.Where(task => view.GetInt("single_task." + task.Id) == 0)
            .Select(task => (task.Id, task.Row, Done: view.GetInt("index_arr." + task.Id))).ToList();
        var chosen = open.Find(static task => task.Done >= task.Row.GetInt("num"));
        if (chosen.Id is null)
            chosen = open.Where(static task => TaskManager.IsPossible(DeedNumbers.Daily.DeedOf(task.Row.GetInt("type"))))
                .OrderBy(static task => task.Id == LastChoice).FirstOrDefault();
        if (chosen.Id is null)
            return null;
        var copy = chosen.Row.Clone();
        (copy["id"], copy["curNum"]) = (chosen.Id, chosen.Done);
        return copy;
    }

    /// <summary>The daily tasks of the mode that the server plays, in the table's order.</summary>
    public IEnumerable<(string Id, JsonTree Row)> DailyTasks => ConfigManager.GetTable("task_daily").Rows
        .Where(task => task.Row.GetInt(daily_new ? "after_90" : "before_90") != 0);

    /// <summary>Whether a daily task is done and not rewarded yet.</summary>
    public bool IsCanTakeReward(string task_type) => ConfigManager.GetConfig("task_daily", task_type) is { } task
        && Player.GetInt("TaskView.index_arr." + task_type) >= task.GetInt("num")
        && Player.GetInt("TaskView.single_task." + task_type) == 0;

    /// <summary>The daily task of a kind, if there is one.</summary>
    public static string? GetDailyTaskId(TASK_SUB_TYPE kind) => ConfigManager.GetConfig("task_daily") is { } tasks
        ? tasks.GetKeys().Find(id => tasks.GetInt(id + ".type") == (int)kind) : null;

    /// <summary>Brings the daily task of a kind forward, if there is one.</summary>
    public void UpdateDailyProgress(TASK_SUB_TYPE kind, int count)
    {
        if (GetDailyTaskId(kind) is { } id)
            UpdateDailyProgress(id, count);
    }

    public void UpdateDailyProgress(string id, int count)
    {
        if (count < 1 || ConfigManager.GetConfig("task_daily", id) is not { } task
            || Player.GetInt("TaskView.single_task." + id) == Rewarded)
            return;
        var progress = "TaskView.index_arr." + id;
        Player.SetInt(progress, Math.Min(task.GetInt("num"), Player.GetInt(progress) + count), true);
    }

    /// <summary>Marks the tasks and the boxes whose rewards wait.</summary>
    public void UpdateDailyTask()
    {
        if (Player.GetSubJsonTree("TaskView") is not { } view)
            return;
        foreach (var (id, row) in DailyTasks)
            Guide.SetHandleState("TaskView." + id,
                view.GetInt("index_arr." + id) >= row.GetInt("num") && view.GetInt("single_task." + id) == 0);
        foreach (var (number, box) in ConfigManager.GetTable("task_daily_reward").Rows)
            Guide.SetHandleState("TaskView.box." + number,
                view.GetInt("score") >= box.GetInt("score") && view.GetInt("box." + number) == 0);
    }

    void OnDailyTasks(XEvent e) => UpdateDailyTask();
}
