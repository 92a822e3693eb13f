namespace Crownmere.Server;

/// <summary>The growth tasks: which are open, and their rewards.</summary>
[Answers("TaskAction")]
public sealed class GrowthTaskActions(GameServer server) : ActionGroup(server)
{
    const int OpenTasks = 6;
    const string Claimed = "growth_tasks";

    /// <summary>One-time goals that only the client sees: a changed name and a dance.</summary>
    static readonly int[] s_reported = [37, 55];

    public override void Prepare(Player player)
    {
        player.Default("growth_stat", new JsonTree());
        OpenNext(player);
    }

    /// <summary>Rewarded for all but the last ones.</summary>
    public override void MakeVeteran(Player player)
    {
        var tasks = Server.Tables["task_growth"];
        foreach (var id in tasks.Keys.OrderBy(id => tasks.GetInt(id + ".s_id")).SkipLast(OpenTasks))
            player.Notes.SetInt($"{Claimed}.{id}", 1);
    }

    public JsonTree? getTaskRewardH5(Player player, JsonTree request)
    {
        var id = request.Id("id");
        var task = Server.Tables["task_growth"].GetSubJsonTree(id);
        if (task is null || !player.State.HaveOwnValue("task_data.grow_task." + id) || !Server.Tasks.IsDone(player, task))
            throw new Refusal(Refusal.BadRequest);

        player.Notes.SetInt($"{Claimed}.{id}", 1);
        var gains = player.Receive(task.GetSubJsonTree("reward"));
        gains.AddRange(player.Receive(task.GetSubJsonTree("res")));
        Group<LordActions>().AddExperience(player, task.GetInt64("lord_exp"));
        return JsonTree.Create(
            "task_id", id, "grow_task", OpenNext(player), "syncItem", gains,
            "lord_exp", player.State.GetInt64("lord.exp"), "lord_lv", player.State.GetInt("lord.lv"));
    }

    public JsonTree? setGrowthTask(Player player, JsonTree request)
    {
        if (s_reported.Contains(request.Number("type")))
            player.State.SetInt64($"growth_stat.{request.Number("type")}", 1);
        return null;
    }

    /// <summary>Lists the first tasks that the player hasn't been rewarded for yet.</summary>
    JsonTree OpenNext(Player player)
    {
        var tasks = Server.Tables["task_growth"];
        var open = new JsonTree();
        foreach (var id in tasks.Keys
            .Where(id => !player.Notes.HaveOwnValue($"{Claimed}.{id}"))
            .OrderBy(id => tasks.GetInt(id + ".s_id"))
            .Take(OpenTasks))
            open[id] = 1;
        player.State.SetSubJsonTree("task_data.grow_task", open);
        return open;
    }
}
