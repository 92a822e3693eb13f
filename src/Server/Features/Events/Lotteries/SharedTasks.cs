namespace Crownmere.Server;

/// <summary>Tasks of which several may ask for the same, so that what was done is counted for each kind and not for each task.</summary>
static class SharedTasks
{
    /// <param name="tasks">Each names its kind, its "deed" and, if only one thing counts, that ("what").</param>
    /// <param name="kind">The column with the kind.</param>
    /// <param name="done">How much was done of each kind.</param>
    /// <returns>Whether the deed counts for any.</returns>
    public static bool Count(JsonTree tasks, string kind, JsonTree done, Deed deed, string what, long count)
    {
        var counted = tasks.Values.OfType<JsonTree>()
            .Where(task => task.GetInt("deed") == (int)deed && (task.GetString("what") is { Length: 0 } || task.GetString("what") == what))
            .Select(task => task.GetString(kind)).Distinct().ToList();
        foreach (var type in counted)
            done.AddInt64(type, count);
        return counted.Count > 0;
    }
}
