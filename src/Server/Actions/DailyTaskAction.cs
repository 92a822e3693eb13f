/*
 * Keeps the record of daily tasks in the player's state and replaces it once its end has passed,
 * checked at both Prepare and Settle.
 */
namespace Crownmere.Server;

/// <summary>The tasks of the day.</summary>
public sealed class DailyTaskAction(GameServer server) : ActionGroup(server)
{
    const int Day = 24 * 60 * 60;

    public override void Prepare(Player player) => Renew(player);

    public override void Settle(Player player) => Renew(player);

    public JsonTree? TaskView(Player player, JsonTree request) => player.State.GetSubJsonTree("TaskView");

    /// <summary>A new day, a new list.</summary>
    void Renew(Player player)
    {
        if (player.State.GetInt64("TaskView.end_time") > Now)
            return;
        // The whole division cuts off the part of the day gone by, so the list ends at the next
        // multiple of 86400: 100000 gives 172800, and so does 86400 itself.
        player.State.SetSubJsonTree("TaskView", JsonTree.Create(
            "end_time", (Now / Day + 1) * Day,
            "daily_new", 1,
            "score", 0,
            "index_arr", new JsonTree(),
            "single_task", new JsonTree(),
            "box", new JsonTree()));
        player.Touched = true;
    }
}
