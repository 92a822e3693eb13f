namespace Crownmere;

/// <remarks>The tasks of the day.</remarks>
public sealed partial class TaskController
{
    /// <summary>Gives way to every other task that isn't done.</summary>
    const string LastChoice = "DQ_5";

    /// <summary>
    /// The daily task to show when no growth task is open, as its row with "id" and "curNum": one whose reward waits, else the
    /// first that isn't done.
    /// </summary>
    public JsonTree? GetRecommendedDailyTask()
    {
        if (Player.GetSubJsonTree("TaskView") is not { } view)
            return null;
        var open = (ConfigManager.GetConfig("task_daily") ?? JsonTree.Empty)
            .Where(task => view.GetInt("single_task." + task.Key) == 0)
            .Select(task => (Id: task.Key, Row: (JsonTree)task.Value!, Done: view.GetInt("index_arr." + task.Key))).ToList();
        var chosen = open.Find(static task => task.Done >= task.Row.GetInt("num"));
        if (chosen.Id is null)
            chosen = open.Find(static task => task.Id != LastChoice) is { Id: not null } other ? other : open.FirstOrDefault();
        if (chosen.Id is null)
            return null;
        var copy = chosen.Row.Clone();
        (copy["id"], copy["curNum"]) = (chosen.Id, chosen.Done);
        return copy;
    }

    /// <summary>Claims the reward of a daily task. The server counts it in; so does the player's record here.</summary>
    public void GetDailyTaskReward(string id, Action cb) =>
        ZemBridge.instance.Request("DailyTaskAction.getDailyTaskReward", JsonTree.Create("index", id), (_, _, _, info) =>
        {
            var changes = new JsonTree();
            foreach (var task in (info.GetSubJsonTree("get") ?? JsonTree.Empty).GetKeysArray())
                changes["TaskView.single_task." + task] = Rewarded;
            Player.UpdatePropertySet(changes);
            cb();
        });
}
