namespace Crownmere;

/// <summary>The minerals that have burst out at a mine.</summary>
/// <param name="Kind">The kind of task that they are to the server.</param>
/// <param name="NextId">The first that nobody has fetched yet.</param>
/// <param name="NextAmount">How much that one is.</param>
readonly record struct Minerals(string Kind, int Left, int Total, string NextId, int NextAmount)
{
    /// <summary>Such as "(2/3)".</summary>
    public string Count => $"({Left}/{Total})";

    /// <param name="cell">The record of the mine, whose list of minerals is a text of its own.</param>
    public static Minerals Of(JsonTree cell)
    {
        var task = JsonTree.Parse(cell.GetString("info.taskData"));
        var all = task?.GetSubJsonTree("data") ?? JsonTree.Empty;
        var left = all.GetKeys().FindAll(id => all.GetInt(id) > 0);
        return new(task?.GetString("tp") ?? "", left.Count, all.Count, left.FirstOrDefault(""), left.Count > 0 ? all.GetInt(left[0]) : 0);
    }
}
