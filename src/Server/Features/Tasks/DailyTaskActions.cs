namespace Crownmere.Server;

/// <summary>The tasks of the day and the boxes that their score opens.</summary>
[Answers("DailyTaskAction")]
public sealed class DailyTaskActions(GameServer server) : ActionGroup(server)
{
    const string Everything = "9999";
    const int Taken = 2;

    public override void Prepare(Player player) => Settle(player);

    /// <summary>A new day, a new list.</summary>
    public override void Settle(Player player)
    {
        if (player.State.GetInt64("TaskView.end_time") > Now)
            return;
        player.State.SetSubJsonTree("TaskView", JsonTree.Create(
            "end_time", Server.Clock.NextMidnight,
            "daily_new", 1,
            "score", 0,
            "index_arr", new JsonTree(),
            "single_task", new JsonTree(),
            "box", new JsonTree()));
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        var tasks = Server.Tables["task_daily"];
        if (tasks.Keys.FirstOrDefault(id => tasks.GetInt(id + ".type") == DeedNumbers.Daily[deed]) is not { } task)
            return;
        var done = "TaskView.index_arr." + task;
        player.State.SetInt64(done, Math.Min(tasks.GetInt64(task + ".num"), player.State.GetInt64(done) + count));
    }

    public JsonTree? TaskView(Player player, JsonTree request) => player.State.GetSubJsonTree("TaskView");

    /// <summary>
    /// Gives the reward of one finished task or of all. The client adds the same reward by itself, so the reply names no items.
    /// </summary>
    public JsonTree? getDailyTaskReward(Player player, JsonTree request)
    {
        var index = request.Id("index");
        var tasks = Server.Tables["task_daily"];
        var view = player.State.GetSubJsonTree("TaskView")!;
        var finished = tasks.Keys.Where(id => (index == Everything || index == id)
            && view.GetInt64("index_arr." + id) >= tasks.GetInt64(id + ".num")
            && view.GetInt("single_task." + id) != Taken).ToList();
        if (finished.Count == 0)
            throw new Refusal(Refusal.BadRequest);

        var got = new JsonTree();
        foreach (var id in finished)
        {
            got[id] = 1;
            view.SetInt("single_task." + id, Taken);
            view.AddInt("score", tasks.GetInt(id + ".score"));
            player.Receive(tasks.GetSubJsonTree(id + ".reward"));
            Group<LordActions>().AddExperience(player, tasks.GetInt64(id + ".lord_exp"));
        }
        Report(player, Deed.DailyTask, count: finished.Count);
        return JsonTree.Create("get", got, "box", view["box"]);
    }

    public JsonTree? openBox(Player player, JsonTree request)
    {
        var (index, view) = (request.Id("index"), player.State.GetSubJsonTree("TaskView")!);
        var box = Server.Tables["task_daily_reward"].GetSubJsonTree(index);
        if (box is null || view.GetInt("score") < box.GetInt("score") || view.GetInt("box." + index) == Taken)
            throw new Refusal(Refusal.BadRequest);
        view.SetInt("box." + index, Taken);
        var reward = box.GetSubJsonTree("reward")!.Clone();
        var share = DailyBoxes.Share(Server.Tables, (int)((Now - Server.Clock.DayOf(Server.Realm.Born)) / Span.Day) + 1);
        foreach (var id in reward.GetKeys())
            reward.AddInt64(id, DailyBoxes.Bonus(reward.GetInt(id), share));
        var gains = player.Receive(reward);
        return JsonTree.Create("syncItem", gains, "lord_exp", Group<LordActions>().AddExperience(player, box.GetInt64("lord_exp")));
    }
}
