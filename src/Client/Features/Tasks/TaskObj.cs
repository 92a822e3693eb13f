namespace Crownmere;

/// <summary>How far a task is.</summary>
public enum TASK_TYPE_FN { NOT_RECEIVE, CAN_RECEIVE, DOING, CAN_OVER, COMPLETE }

/// <summary>The lines of tasks.</summary>
public static class TASK_TYPE
{
    public const int MAIN_TASK = 1, GROW_TYPE = 3;
}

/// <summary>What tasks are about, which is also their section on the tasks screen.</summary>
public enum TASK_KIND { BUILDING = 1, WAR, INSTITUTE, CHALLENGE, GROWTH, OTHER }

/// <summary>A task: its row of the table and how far the player is with it.</summary>
/// <param name="id">The row's key.</param>
/// <param name="row">The row.</param>
/// <param name="taskType">The line that it belongs to.</param>
public sealed partial class TaskObj(string id, JsonTree row, int taskType = TASK_TYPE.GROW_TYPE)
{
    public string m_id => id;

    public int m_taskType => taskType;

    public JsonTree task => row;

    public TASK_TYPE_FN m_fn { get; internal set; }

    /// <summary>Its reward has been claimed since the log-in.</summary>
    public bool getState { get; internal set; }

    public TASK_SUB_TYPE type => (TASK_SUB_TYPE)row.GetInt("type");

    public string target => row.GetString("target");

    public int targetState => row.GetInt("target_state");

    public int targetNum => row.GetInt("target_num");

    public TASK_KIND kind => (TASK_KIND)row.GetInt("kind");

    /// <summary>Belongs to the line that leads the player through the game.</summary>
    public bool isFirst => row.GetInt("first") == 2;

    public int lord_exp => row.GetInt("lord_exp");

    public JsonTree reward => row.GetTree("reward");

    public JsonTree res => row.GetTree("res");

    public int s_id => row.GetInt("s_id");

    /// <summary>The plot that was chosen for the building which the task asks for.</summary>
    public string buildingIdu { get; set; } = "";

    public string formatDesc => Localization.Get("task_desc_" + id,
        Amount.Text(type == TASK_SUB_TYPE.PASS_FB ? MainlineController.GetSortByBarrierId(target) : targetNum));

    public string formatSchedule
    {
        get
        {
            var (current, aim) = Tasks.CheckGrowTaskProgress(this);
            return Schedule(current, aim);
        }
    }

    /// <summary>How much is done, in brackets behind what is to do. Where there is only one thing to do, it says nothing.</summary>
    public static string Schedule(long current, long aim) =>
        aim > 1 ? $" ({Amount.Text(current)}/{Amount.Text(aim)})" : "";
}
