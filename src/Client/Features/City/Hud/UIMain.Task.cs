namespace Crownmere;

/// <remarks>The line with the task that comes next: a tap claims its reward, or leads to where it is done.</remarks>
public sealed partial class UIMain
{
    public void UpdateTask()
    {
        var line = xSubObject("task");
        line.SetActive(m_uiState == CityView);
        if (m_uiState != CityView)
            return;
        GuideActionManager.ForceAddClickRect("task_rend", line);
        GuideActionManager.ForceAddClickRect("btn_lord", xSubObject("LordIcon"));
        if (Tasks.m_curTask is { } task)
            ShowTask(task.formatDesc + task.formatSchedule, task.m_fn == TASK_TYPE_FN.CAN_OVER, () => DoTask(task));
        else if (Tasks.GetRecommendedDailyTask() is { } daily)
            ShowDailyTask(daily);
        else
            xSubObject("Lbl").SetActive(false);
    }

    void ShowDailyTask(JsonTree task)
    {
        var id = task.GetString("id");
        var done = task.GetInt("curNum");
        var aim = task.GetInt("num");
        ShowTask(Localization.Get("daily_" + id) + TaskObj.Schedule(done, aim), done >= aim, () =>
        {
            if (done >= aim)
                Activities.GetDailyTaskReward(id, reply =>
                    UITaskReward.ShowTaskDailyReward(id, ZemItemController.GainsOf(reply.GetSubJsonTreeList("syncItem"))));
            else
                TaskManager.instance.JumpDailyTask((TASK_SUB_TYPE)task.GetInt("type"));
        });
    }

    void ShowTask(string text, bool isDone, Action tap)
    {
        var line = xSubObject("task");
        xSubObject("Lbl").SetActive(true);
        Part<Label>("desc").SetText(text);
        line.GetElement("bg").GetComponent<Sprite>().SetSpriteName(isDone ? "image_renwudi_guang" : "image_renwudi");
        line.GetElement("box").SetActive(isDone);
        line.SetListener(_ => tap());
    }

    /// <summary>The reward shows when the server has given it.</summary>
    static void DoTask(TaskObj task)
    {
        if (task.m_fn == TASK_TYPE_FN.CAN_OVER)
            Tasks.GetTaskReward(task.m_taskType, task.m_id,
                _ => UITaskReward.ShowTaskGrowthReward(task.m_id, UITaskReward.FlowType.ToMainUI));
        else
            TaskManager.instance.DoTask(task);
    }
}
