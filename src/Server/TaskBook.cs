namespace Crownmere.Server;

/// <summary>What a task can ask for; the numbers are those of the task tables.</summary>
public enum TaskGoal
{
    Level = 1, Building = 3, Harvest = 4, BuildingLevel = 5, Train = 6, Hero = 9, LordLevel = 12, ResearchedCount = 15, Cure = 16,
    ResearchLevel = 35, HeroAgain = 43, BuildTraps = 44, FirstResearchLevel = 49, HeroCount = 50, MonsterLevel = 51,
}

/// <summary>Counts what players do and says which tasks that fulfils.</summary>
public sealed class TaskBook(GameServer server)
{
    static readonly TaskGoal[] s_countedByKind = [TaskGoal.Train, (TaskGoal)39, TaskGoal.BuildTraps, (TaskGoal)52, (TaskGoal)53, (TaskGoal)54];

    /// <param name="what">The kind of thing that growth tasks count one by one, such as a soldier's id; empty when they don't.</param>
    public void Report(Player player, TaskGoal goal, string what, long count)
    {
        var path = what.Length == 0 ? $"growth_stat.{(int)goal}" : $"growth_stat.{(int)goal}.{what}";
        player.State.SetInt64(path, player.State.GetInt64(path) + count);

        var daily = server.Tables["task_daily"];
        foreach (var id in daily.Keys.Where(id => daily.GetInt(id + ".type") == (int)goal).Take(1))
        {
            var done = Math.Min(daily.GetInt64(id + ".num"), player.State.GetInt64("TaskView.index_arr." + id) + count);
            player.State.SetInt64("TaskView.index_arr." + id, done);
        }
    }

    /// <summary>Whether a growth task's goal is reached, by the same rules as the client shows it.</summary>
    public bool IsDone(Player player, JsonTree task)
    {
        var (goal, target, grade, count) =
            ((TaskGoal)task.GetInt("type"), task.GetString("target"), task.GetInt("target_state"), task.GetInt64("target_num"));
        var city = new City(player, server.Tables, server.Clock.Now);
        return goal switch
        {
            TaskGoal.Level => server.Actions.Group<CampaignActions>().IsWon(player, target),
            TaskGoal.Building or TaskGoal.BuildingLevel => city.Positions(target).Count(idu => city.Level(idu) >= grade) >= count,
            TaskGoal.Hero or TaskGoal.HeroAgain => player.State.HaveOwnValue("heroView.had." + target),
            TaskGoal.HeroCount => (player.State.GetSubJsonTree("heroView.had")?.Count ?? 0) >= count,
            TaskGoal.LordLevel => player.State.GetInt("lord.lv") >= grade,
            TaskGoal.ResearchedCount => city.Researched.Count(pair => pair.Value >= grade) >= grade,
            TaskGoal.ResearchLevel or TaskGoal.FirstResearchLevel => city.Researched.GetValueOrDefault(target) >= grade,
            TaskGoal.MonsterLevel => player.State.GetInt64($"growth_stat.51.{grade}") >= count,
            _ when s_countedByKind.Contains(goal) => player.State.GetInt64($"growth_stat.{(int)goal}.{target}") >= count,
            _ => player.State.GetInt64($"growth_stat.{(int)goal}") >= count,
        };
    }
}
