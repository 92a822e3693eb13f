namespace Crownmere.Server;

/// <summary>What the members of an alliance reach together.</summary>
[Answers("TaskAction")]
public sealed class GoalActions(GameServer server) : ActionGroup(server)
{
    /// <summary>Goals for the power of all; the others are for what an alliance builds.</summary>
    const string OfPower = "2";

    public JsonTree? groupGrowthTaskView(Player player, JsonTree request) =>
        Group<Alliances>().Of(player) is not { } alliance ? new() : JsonTree.Create(
        "task_state", JsonTree.Create(OfPower, Group<Alliances>().Power(alliance)),
            "task_get", player.Notes.GetSubJsonTree("alliance_goals") ?? new());
}
