/*
 * Keeps a player's daily task list in the state under "TaskView": progress, score, rewards taken
 * and boxes opened. Prepare makes the first list, and Count adds progress as deeds are reported.
 * Finish marks tasks as rewarded and raises the score, which in turn fills the boxes that Open
 * empties. Players claim through getDailyTaskReward and openBox; once the list has ended, TakeLeft
 * runs the same two steps for all that is unclaimed and begins a new list.
 */
namespace Crownmere.Server;

/// <summary>The tasks of the day and the boxes that their score opens.</summary>
[Answers("DailyTaskAction")]
public sealed class DailyTaskActions(GameServer server) : ActionGroup(server), IKeepsRewards
{
    const string View = "TaskView", End = "end_time";

    string IKeepsRewards.Letter => "daily_left";

    public override void Prepare(Player player)
    {
        if (!player.State.ContainsKey(View))
            Begin(player);
    }

    /// <summary>A new day, a new list. What yesterday's has left comes by mail.</summary>
    JsonTree? IKeepsRewards.TakeLeft(Player player)
    {
        // Relies on Prepare having made a list.
        var view = player.State.GetSubJsonTree(View)!;
        if (view.GetInt64(End) > Now)
            return null;
        var (left, lord) = (new JsonTree(), player.State.GetSubJsonTree("lord")!);
        // Comes before the boxes, because it adds to the score that IsFull compares. A task
        // finished but never claimed can thus still fill a box.
        var finished = Finish(view, RewardState.All, left);
        var experience = finished.Sum(id => Server.Tables["task_daily"].GetInt64(id + ".lord_exp"));
        foreach (var (id, box) in Server.Tables["task_daily_reward"].Rows.Where(box => IsFull(view, box.Id, box.Row)))
        {
            left.AddNumberic(Open(view, id, box));
            experience += box.GetInt64("lord_exp");
        }
        // Puts a new tree into the state before the report, so that progress counted from it lands
        // in the new list. The variable still holds the old one, whose end is tested next: 10
        // hours after that end the report is made, 30 hours after it isn't.
        Begin(player);
        // What counts them does so as of today, and only who was here yesterday has earned that.
        if (finished.Count > 0 && view.GetInt64(End) + Span.Day > Now)
            Report(player, Deed.DailyTask, count: finished.Count);
        if (experience > 0)
            Group<LordActions>().AddExperience(player, experience);
        return left;
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        var tasks = Server.Tables["task_daily"];
        // Deeds that no daily task asks for are ignored.
        if (tasks.Keys.FirstOrDefault(id => tasks.GetInt(id + ".type") == DeedNumbers.Daily[deed]) is not { } task)
            return;
        var done = View + ".index_arr." + task;
        // Progress stops at the goal: with 4 of 5 done, 3 more make 5.
        player.State.SetInt64(done, Math.Min(tasks.GetInt64(task + ".num"), player.State.GetInt64(done) + count));
    }

    public JsonTree? TaskView(Player player, JsonTree request) => player.State.GetSubJsonTree(View);

    /// <summary>Gives the reward of one finished task or of all.</summary>
    public JsonTree? getDailyTaskReward(Player player, JsonTree request)
    {
        var index = request.Id("index");
        var (view, reward, got) = (player.State.GetSubJsonTree(View)!, new JsonTree(), new JsonTree());
        // The index is a task's id or the mark for all. Nothing finished under it, or all of it
        // taken already, leaves the list empty and is refused.
        var finished = Finish(view, index, reward);
        if (finished.Count == 0)
            throw new Refusal(Refusal.BadRequest);
        player.Receive(reward);
        foreach (var id in finished)
        {
            got[id] = 1;
            Group<LordActions>().AddExperience(player, Server.Tables["task_daily"].GetInt64(id + ".lord_exp"));
        }
        Report(player, Deed.DailyTask, count: finished.Count);
        return JsonTree.Create("get", got, "box", view["box"]);
    }

    public JsonTree? openBox(Player player, JsonTree request)
    {
        var (index, view) = (request.Id("index"), player.State.GetSubJsonTree(View)!);
        // Refuses a box that doesn't exist, needs a higher score or has been opened.
        if (Server.Tables["task_daily_reward"].GetSubJsonTree(index) is not { } box || !IsFull(view, index, box))
            throw new Refusal(Refusal.BadRequest);
        var gains = player.Receive(Open(view, index, box));
        return JsonTree.Create("syncItem", gains, "lord_exp", Group<LordActions>().AddExperience(player, box.GetInt64("lord_exp")));
    }

    void Begin(Player player) => player.State.SetSubJsonTree(View, JsonTree.Create(
        End, Server.Clock.NextMidnight,
        "daily_new", 1,
        "score", 0,
        "index_arr", new JsonTree(),
        "single_task", new JsonTree(),
        "box", new JsonTree()));

    /// <summary>Takes what one finished task brings or what all do, and says which those are.</summary>
    List<string> Finish(JsonTree view, string index, JsonTree reward)
    {
        var tasks = Server.Tables["task_daily"];
        // A task counts when it is asked for, has reached its goal and hasn't been rewarded.
        var finished = tasks.GetKeys().FindAll(id => (index == RewardState.All || index == id)
            && view.GetInt64("index_arr." + id) >= tasks.GetInt64(id + ".num")
            && view.GetInt("single_task." + id) != RewardState.Taken);
        foreach (var id in finished)
        {
            // Marked at once, so that a second call on the same list neither pays nor scores it
            // again.
            view.SetInt("single_task." + id, RewardState.Taken);
            view.AddInt("score", tasks.GetInt(id + ".score"));
            reward.AddNumberic(tasks.GetTree(id + ".reward"));
        }
        return finished;
    }

    static bool IsFull(JsonTree view, string id, JsonTree box) =>
        view.GetInt("score") >= box.GetInt("score") && view.GetInt("box." + id) != RewardState.Taken;

    /// <summary>Empties a box of the list's day.</summary>
    JsonTree Open(JsonTree view, string id, JsonTree box)
    {
        view.SetInt("box." + id, RewardState.Taken);
        // The bonus is added to a copy, since the table's own reward serves every player and would
        // otherwise grow with each opening.
        var reward = box.GetSubJsonTree("reward")!.Clone();
        // Counts the list's day from the realm's first, which is 1. The end is the midnight after
        // that day, so one unit is taken off to fall inside it: a list of the first day gives (Day
        // - 1) / Day = 0, plus 1. By using the list's end instead of the present, a box opened
        // late by TakeLeft still gets the share of its own day.
        var day = (view.GetInt64(End) - 1 - Server.Clock.DayOf(Server.Realm.Born)) / Span.Day + 1;
        foreach (var item in reward.GetKeys())
            reward.AddInt64(item, DailyBoxes.Bonus(reward.GetInt(item), DailyBoxes.Share(Server.Tables, (int)day)));
        return reward;
    }
}
