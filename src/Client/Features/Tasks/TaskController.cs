namespace Crownmere;

/// <summary>Counts what the player does, for the tasks that ask for it. The server counts too; this shows it at once.</summary>
public sealed partial class TaskController : XActorBehaviour
{
    /// <summary>The newcomer's guide leads the player. Much of the game keeps quiet meanwhile.</summary>
    public static bool isGuiding { get; set; }

    /// <param name="kind">What a task asks for.</param>
    /// <param name="target">The kind of thing that is counted, such as a soldier's id; empty for all together.</param>
    public int GetGrowTaskProcessValue(TASK_SUB_TYPE kind, string target = "") =>
        (int)Math.Min(int.MaxValue, DeedNumbers.Total(Player.GetObject(Counter(kind, target))));

    /// <param name="target">The kind of thing that is counted, such as a soldier's id; empty when there are no kinds.</param>
    public void AddGrowTaskProcessValue(TASK_SUB_TYPE kind, string target, int count) =>
        Player.UpdatePropertySet(new() { [Counter(kind, target)] = GetGrowTaskProcessValue(kind, target) + count });

    public void SetGrowTaskProcessValue(TASK_SUB_TYPE kind, int count) =>
        Player.UpdatePropertySet(new() { [Counter(kind, "")] = count });

    /// <summary>Takes over counts that only the server knows, by their kinds; those of single things lie in trees.</summary>
    public void SetGrowTaskProcessValue(JsonTree counts)
    {
        var changes = new JsonTree();
        foreach (var (kind, count) in counts)
            if (count is JsonTree things)
                foreach (var (thing, done) in things)
                    changes[$"growth_stat.{kind}.{thing}"] = done;
            else
                changes[$"growth_stat.{kind}"] = count;
        Player.UpdatePropertySet(changes);
    }

    /// <summary>Notes a goal that is reached once for all, and that only this client sees.</summary>
    public void SetGrowthTask(TASK_SUB_TYPE kind)
    {
        if (GetGrowTaskProcessValue(kind) != 0)
            return;
        Ask("TaskAction.setGrowthTask", JsonTree.Create("type", (int)kind));
        SetGrowTaskProcessValue(kind, 1);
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
