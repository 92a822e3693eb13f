namespace Crownmere.Server;

/// <summary>What a task can ask for; the numbers are those of the task tables.</summary>
public enum TaskGoal { Harvest = 4, Train = 6, Cure = 16 }

/// <summary>Counts what players do, for their growth tasks and the tasks of the day.</summary>
public sealed class TaskBook(GameTables tables)
{
    /// <param name="what">The kind of thing that growth tasks count one by one, such as a soldier's id; empty when they don't.</param>
    public void Report(Player player, TaskGoal goal, string what, long count)
    {
        var path = what.Length == 0 ? $"growth_stat.{(int)goal}" : $"growth_stat.{(int)goal}.{what}";
        player.State.SetInt64(path, player.State.GetInt64(path) + count);

        var daily = tables["task_daily"];
        foreach (var id in daily.Keys.Where(id => daily.GetInt(id + ".type") == (int)goal).Take(1))
        {
            var done = Math.Min(daily.GetInt64(id + ".num"), player.State.GetInt64("TaskView.index_arr." + id) + count);
            player.State.SetInt64("TaskView.index_arr." + id, done);
        }
    }
}
