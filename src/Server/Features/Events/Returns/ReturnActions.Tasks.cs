namespace Crownmere.Server;

/// <remarks>A gift for each day on which he is here, tasks for seven days, and something back for what he spends.</remarks>
public sealed partial class ReturnActions
{
    const string Tasks = "task", LoginDays = "login_days", Unlocked = "unlock", Score = "score", Boxes = "box",
        SpentBefore = "spent_before", Spent = "spent";
    const string Table = "return_task", Chests = "return_score_reward", LastDay = "counted", Over = "over";
    const int LastTaskDay = 7;

    string IKeepsRewards.Letter => "return_left";

    /// <summary>A day counts when the player comes, or when it begins while he is here.</summary>
    public override void Settle(Player player)
    {
        if (player.Gate is not null)
            CountDay(player);
        if (ViewOf(player) is { } view && CountSpent(player, view))
            player.Tell(View, JsonTree.Create(Tasks, view[Tasks]));
    }

    /// <summary>The welcome is over: what its tasks have brought, also what comes back of his diamonds, and the chests.</summary>
    JsonTree? IKeepsRewards.TakeLeft(Player player)
    {
        if (player.Notes.GetSubJsonTree(Return) is not { } view || view.ContainsKey(Over) || ViewOf(player) is not null)
            return null;
        CountSpent(player, view);
        var left = new JsonTree();
        foreach (var (id, _) in Server.Tables[Table].Rows.Where(task => IsDone(view, task.Id, task.Row)).ToList())
            left.AddNumberic(Take(view, id) ?? new());
        foreach (var (id, row) in Server.Tables[Chests].Rows)
            if (row.GetInt64("condition") <= view.GetInt64(Score) && view.GetInt($"{Boxes}.{id}") != 1)
                left.AddNumberic(OpenBox(view, id) ?? new());
        view[Over] = 1;
        return left;
    }

    /// <summary>Gives the reward of a task, or what is in a chest.</summary>
    public JsonTree? playerReturnTaskReward(Player player, JsonTree request)
    {
        var (id, isChest) = (request.Id("id"), request.OptionalId("type") == Boxes);
        var view = ViewOf(player) ?? throw new Refusal("msg_event_end");
        var reward = isChest ? OpenBox(view, id) : Take(view, id);
        var reply = view.Clone();
        reply["syncItem"] = player.Receive(reward);
        return reply;
    }

    void CountTasks(Player player, Deed deed, long count)
    {
        if (ViewOf(player) is not { } view)
            return;
        foreach (var (id, _) in TasksOf(row => row.GetInt("deed") == (int)deed && row.GetInt("day") <= view.GetInt(Unlocked)))
            player.Tell($"{View}.{Tasks}.{id}", JsonTree.Create("n", view.AddInt64($"{Tasks}.{id}.n", count)));
    }

    void CountDay(Player player)
    {
        if (ViewOf(player) is not { } view || view.GetInt64(LastDay) == Server.Clock.NextMidnight)
            return;
        view[LastDay] = Server.Clock.NextMidnight;
        view.AddInt(LoginDays, 1);
        view[Unlocked] = Math.Min(LastTaskDay, (Server.Clock.DayOf(Now) - Server.Clock.DayOf(view.GetInt64("s_t"))) / Span.Day + 1);
        player.Tell(View, JsonTree.Create(LoginDays, view[LoginDays], Unlocked, view[Unlocked]));
        CountTasks(player, Deed.Visit, 1);
    }

    JsonTree? Take(JsonTree view, string id)
    {
        var row = Server.Tables.Row(Table, id);
        if (!IsDone(view, id, row))
            throw new Refusal(Refusal.BadRequest);
        view.SetInt($"{Tasks}.{id}.r", 1);
        view.AddInt(Score, row.GetInt("score"));
        return ReturnGifts.RewardOf(row, view.GetInt("loss_day"));
    }

    /// <summary>Whether a task is done and not yet rewarded.</summary>
    static bool IsDone(JsonTree view, string id, JsonTree row) => view.GetInt($"{Tasks}.{id}.r") == 0 && row.GetInt64("condition")
        <= (row.GetInt("task_show") == ReturnGifts.ForDays ? view.GetInt64(LoginDays) : view.GetInt64($"{Tasks}.{id}.n"));

    /// <summary>Notes how many diamonds the player has spent since he came back, and says whether that is news.</summary>
    bool CountSpent(Player player, JsonTree view)
    {
        var spent = player.DiamondsSpent - view.GetInt64(SpentBefore);
        if (spent == view.GetInt64(Spent))
            return false;
        view[Spent] = spent;
        foreach (var (id, _) in TasksOf(static row => row.GetInt("task_show") == ReturnGifts.ForSpending))
            view.SetInt64($"{Tasks}.{id}.n", spent);
        return true;
    }

    JsonTree? OpenBox(JsonTree view, string id)
    {
        var row = Server.Tables.Row(Chests, id);
        // Older welcomes have no place for them.
        view[Boxes] ??= new JsonTree();
        Ladder.Take(JsonTree.Create(id, row["condition"]), view.GetSubJsonTree(Boxes)!, id, view.GetInt64(Score));
        return row.GetSubJsonTree("reward");
    }

    IEnumerable<(string Id, JsonTree Row)> TasksOf(Func<JsonTree, bool> which) =>
        Server.Tables[Table].Rows.Where(task => which(task.Row));
}
