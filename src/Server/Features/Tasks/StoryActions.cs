namespace Crownmere.Server;

/// <summary>The story: its tasks come one after the other, in the order of their table.</summary>
public sealed class StoryActions(GameServer server) : ActionGroup(server)
{
    /// <summary>The "type" of these tasks in requests.</summary>
    internal const int Line = 1;

    const string Present = "task_data.main_task";

    JsonTree Tasks => Server.Tables["task_main"];

    public override void Prepare(Player player) => player.Default(Present, Tasks.Keys.First());

    /// <summary>Only the end is still to be told.</summary>
    public override void MakeVeteran(Player player) => player.State.SetString(Present, Tasks.Keys.Last());

    internal JsonTree Reward(Player player, string id)
    {
        var tasks = Group<GrowthTaskActions>();
        if (id == "" || id != player.State.GetString(Present) || !tasks.IsDone(player, Tasks.GetSubJsonTree(id)!))
            throw new Refusal(Refusal.BadRequest);
        var next = Tasks.Keys.SkipWhile(task => task != id).Skip(1).FirstOrDefault("");
        player.State.SetString(Present, next);
        return tasks.Give(player, id, Tasks.GetSubJsonTree(id)!, "main_task", next);
    }
}
