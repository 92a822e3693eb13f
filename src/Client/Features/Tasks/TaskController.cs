namespace Crownmere;

/// <summary>Counts what the player does, for the tasks that ask for it. The server counts too; this shows it at once.</summary>
public sealed partial class TaskController : XActorBehaviour
{
    const int Rewarded = 2;

    /// <summary>The newcomer's guide leads the player. Much of the game keeps quiet meanwhile.</summary>
    public static bool isGuiding { get; set; }

    public int GetGrowTaskProcessValue(TASK_SUB_TYPE kind, string target = "") => Player.GetInt(Counter(kind, target));

    /// <param name="target">The kind of thing that is counted, such as a soldier's id; empty when there are no kinds.</param>
    public void AddGrowTaskProcessValue(TASK_SUB_TYPE kind, string target, int count) =>
        Player.UpdatePropertySet(new() { [Counter(kind, target)] = GetGrowTaskProcessValue(kind, target) + count });

    /// <summary>Takes over counts that only the server knows, by their kinds.</summary>
    public void SetGrowTaskProcessValue(JsonTree counts)
    {
        foreach (var kind in counts.GetKeys())
            Player.SetInt($"growth_stat.{kind}", counts.GetInt(kind), true);
    }

    /// <summary>Brings the daily task of a kind forward, if there is one.</summary>
    public void UpdateDailyProgress(TASK_SUB_TYPE kind, int count)
    {
        foreach (var (id, value) in ConfigManager.GetConfig("task_daily") ?? JsonTree.Empty)
        {
            if (value is not JsonTree task || task.GetInt("type") != (int)kind)
                continue;
            var progress = $"TaskView.index_arr.{id}";
            if (count > 0 && Player.GetInt($"TaskView.single_task.{id}") != Rewarded)
                Player.SetInt(progress, Math.Min(task.GetInt("num"), Player.GetInt(progress) + count), true);
            return;
        }
    }

    static string Counter(TASK_SUB_TYPE kind, string target) =>
        target == "" ? $"growth_stat.{(int)kind}" : $"growth_stat.{(int)kind}.{target}";
}

public static partial class Game
{
    public static TaskController Tasks => GlobalManager.main_actor.GetTaskController();
}

public static partial class GameObjectComponentEx
{
    public static TaskController GetTaskController(this GameObject go) => go.GetComponent<TaskController>()!;
}
