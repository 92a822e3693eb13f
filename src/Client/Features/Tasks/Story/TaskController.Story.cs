namespace Crownmere;

/// <remarks>
/// The story: one task after the other. The server says which, and this remembers whether the player has been told of it.
/// </remarks>
public sealed partial class TaskController
{
    const string Story = "task_data.main_task";

    /// <summary>The story's present task; none when all is told.</summary>
    public TaskObj? mainTaskObj { get; private set; }

    string HeardKey => Player.GetString("lord.uid") + "_story";

    /// <summary>Whether the story has gone past a task.</summary>
    public bool IsTold(string task) =>
        Player.ContainsKey(Story) && (mainTaskObj is null || GuideObj.NumberOf(task) < GuideObj.NumberOf(mainTaskObj.m_id));

    /// <summary>The player has heard what the present task is about.</summary>
    public void AcceptStory()
    {
        PlayerPrefs.SetString(HeardKey, mainTaskObj?.m_id ?? "");
        UpdateTask();
    }

    void UpdateStory()
    {
        var id = Player.GetString(Story);
        if (mainTaskObj?.m_id != id)
            mainTaskObj = ConfigManager.GetConfig("task_main", id) is { } row ? new(id, row, TASK_TYPE.MAIN_TASK) : null;
        if (mainTaskObj is not { } task)
            return;
        var (current, aim) = CheckGrowTaskProgress(task);
        task.m_fn = PlayerPrefs.GetString(HeardKey) != id ? TASK_TYPE_FN.CAN_RECEIVE
            : current < aim ? TASK_TYPE_FN.DOING : TASK_TYPE_FN.CAN_OVER;
        Guide.SetHandleState("task.grow." + id, task.m_fn != TASK_TYPE_FN.DOING);
    }
}
