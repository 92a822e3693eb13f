namespace Crownmere.Server;

/// <remarks>A gift for each day on which he is here, tasks for seven days, and something back for what he spends.</remarks>
public sealed partial class ReturnActions
{
    const string Tasks = "task", LoginDays = "login_days", Unlocked = "unlock", Score = "score", Boxes = "box",
        SpentBefore = "spent_before", Spent = "spent";
    const string Table = "return_task", LastDay = "counted";
    const int Gift = 1, Rebate = 2, LastTaskDay = 7;

    /// <summary>A day counts when the player comes, or when it begins while he is here.</summary>
    public override void Settle(Player player)
    {
        if (player.Gate is not null)
            CountDay(player);
        if (ViewOf(player) is not { } view
            || player.DiamondsSpent - view.GetInt64(SpentBefore) is var spent && spent == view.GetInt64(Spent))
            return;
        view[Spent] = spent;
        foreach (var (id, _) in TasksOf(static row => row.GetInt("task_show") == Rebate))
            view.SetInt64($"{Tasks}.{id}.n", spent);
        player.Tell(View, JsonTree.Create(Tasks, view[Tasks]));
    }

    /// <summary>Gives the reward of a task, or what is in a chest.</summary>
    public JsonTree? playerReturnTaskReward(Player player, JsonTree request)
    {
        var (id, isChest) = (request.Id("id"), request.OptionalId("type") == Boxes);
        // The tasks end with the welcome, but nobody loses a chest that he has reached, nor what comes back of his diamonds.
        var isKept = isChest || Server.Tables.Row(Table, id).GetInt("task_show") == Rebate;
        var view = (isKept ? player.Notes.GetSubJsonTree(Return) : ViewOf(player)) ?? throw new Refusal("msg_event_end");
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
        var (row, task) = (Server.Tables.Row(Table, id), $"{Tasks}.{id}");
        var done = row.GetInt("task_show") == Gift ? view.GetInt64(LoginDays) : view.GetInt64(task + ".n");
        if (view.GetInt(task + ".r") != 0 || done < row.GetInt64("condition"))
            throw new Refusal(Refusal.BadRequest);
        view.SetInt(task + ".r", 1);
        view.AddInt(Score, row.GetInt("score"));
        return ReturnGifts.RewardOf(row, view.GetInt("loss_day"));
    }

    JsonTree? OpenBox(JsonTree view, string id)
    {
        var row = Server.Tables.Row("return_score_reward", id);
        Ladder.Take(JsonTree.Create(id, row["condition"]), view.GetSubJsonTree(Boxes)!, id, view.GetInt64(Score));
        return row.GetSubJsonTree("reward");
    }

    IEnumerable<(string Id, JsonTree Row)> TasksOf(Func<JsonTree, bool> which) =>
        Server.Tables[Table].Rows.Where(task => which(task.Row));
}
