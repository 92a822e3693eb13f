namespace Crownmere;

/// <summary>A task of the season. It has one goal or several, whose kinds stand in one text, such as "2_5".</summary>
public static class SeasonTask
{
    /// <summary>The goal to tell others of the season.</summary>
    public const string Share = "5";

    /// <summary>What counts, and how much of it the task asks for.</summary>
    public static IEnumerable<(string Type, long Target)> Goals(JsonTree task) =>
        task.GetString("task_type").Split('_').Select((type, i) => (type, task.GetInt64($"target{i + 1}")));

    public static bool IsComplete(JsonTree task, JsonTree? progress) =>
        progress is { Count: > 0 } && Goals(task).All(goal => progress.GetInt64(goal.Type) >= goal.Target);
}
