using System.Globalization;

namespace Crownmere.Server;

/// <summary>
/// The arms race. Each day has stages with tasks of their own; their points open boxes, medals from these open the boxes of the day,
/// and lords with castles of like size compete for the day's points.
/// </summary>
[Answers("ActivityAction")]
public sealed class ArmsRaceActions(GameServer server) : TimedEvent(server, "ARMS_RACE")
{
    const string Stage = "stage", Owed = "owed", Team = "team";
    const int Notice = 21;

    /// <summary>The client lights its red dots before it asks.</summary>
    public override void Greet(Player player, JsonTree info)
    {
        if (BookOf(player) is not null)
            info["armsRaceView"] = View(player);
    }

    public override void Settle(Player player)
    {
        base.Settle(player);
        if (BookOf(player)?.GetSubJsonTree(Today) is not { } today || today.GetString(Stage) == StageNow(player).Id)
            return;
        EndStage(player, today);
        // What lay in the boxes of that stage is on its way by mail, so no red dot shall tell of them.
        player.Tell("armsRaceView", JsonTree.Create("stage_score", 0));
        // Whoever builds on keeps his rivals till midnight.
        (today[Stage], today[Team]) = (StageNow(player).Id, TeamOf(player));
    }

    /// <summary>Deeds that the present stage asks for bring points.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (BookOf(player)?.GetSubJsonTree(Today) is not { } today)
            return;
        var points = new JsonTree();
        foreach (var (id, task) in (Server.Tables["arms_race_task"].GetSubJsonTree(StageNow(player).Theme) ?? new()).Rows)
            if (task.GetInt("type") == (int)deed)
                points[id] = task.GetInt64("score") * count;
        var sum = points.Keys.Sum(id => points.GetInt64(id));
        if (sum == 0)
            return;
        today.AddInt64("score", sum);
        var total = today.AddInt64("stage_score", sum);
        player.Push(ZemMsgNo.ACK_SYS_NOTICE_ACT_STAGE, JsonTree.Create("type", "task", "taskInfo", JsonTree.Create(
            "type", Notice, "num", count, "task", points, "team_type", TeamOf(player), "stage_index", StageNow(player).Id,
            "total_score", $"{total}").ToString()));
    }

    public JsonTree? armsRaceView(Player player, JsonTree request)
    {
        TakeBook(player);
        var view = View(player);
        var match = Match(player, view.GetInt64("end_time"), Now);
        (view["list"], view["myRank"]) = (match, PlaceOf(player, match));
        return view;
    }

    /// <summary>Opens a box of the stage or of the day.</summary>
    public JsonTree? getArmsRaceReward(Player player, JsonTree request)
    {
        var today = TakeBook(player).GetSubJsonTree(Today)!;
        var id = request.Id("index");
        var isDaily = request.Id("type") == "daily";
        var (boxes, taken) = (BoxesOf(player, isDaily), isDaily ? "daily_box" : "stage_box");
        today[taken] ??= new JsonTree();
        Ladder.Take(boxes.GetSubJsonTree("target"), today.GetSubJsonTree(taken)!, id, today.GetInt64(isDaily ? "MEDAL" : "stage_score"));
        var gains = player.Receive(Open(today, boxes, id));
        return JsonTree.Create(taken, today[taken], "MEDAL", today.GetInt("MEDAL"), "syncItem", gains);
    }

    /// <summary>Prizes for the day's place, and what waited in boxes.</summary>
    protected override void EndDay(Player player, JsonTree book, long end)
    {
        var today = book.GetSubJsonTree(Today)!;
        EndStage(player, today);
        KeepOwed(today, BoxesOf(player, isDaily: true), "daily_box", today.GetInt64("MEDAL"));
        if (today.GetInt64("score") > 0)
        {
            var place = PlaceOf(player, Match(player, end, end));
            Mail.Send(player, "arms_race_rank",
                Contest.PrizeOf(Server.Tables["arms_race_rank"].GetSubJsonTree(TeamOf(player)), place), $"{place}");
        }
        if (today.GetSubJsonTree(Owed) is { } owed)
            Mail.Send(player, "arms_race_left", owed);
    }

    JsonTree View(Player player)
    {
        var today = BookOf(player)!.GetSubJsonTree(Today)!;
        var round = RoundOf(player)!;
        var stage = StageNow(player);
        var plan = new JsonTree();
        foreach (var day in Server.Tables["arms_race_time_list"].Keys)
            plan[day] = day;
        return JsonTree.Create(
            "team_type", TeamOf(player), "stage_index", stage.Id, "stage_et", stage.End - Now,
            "end_time", round.StartOf(round.DayAt(Now) + 1),
            "task_plan", JsonTree.Create("day", $"{round.DayAt(Now)}", "list", plan),
            "stage_score", today.GetInt64("stage_score"), "stage_box", today.GetSubJsonTree("stage_box") ?? new(),
            "MEDAL", today.GetInt("MEDAL"), "daily_box", today.GetSubJsonTree("daily_box") ?? new());
    }

    /// <summary>The stage that goes on, its theme and its end.</summary>
    (string Id, string Theme, long End) StageNow(Player player)
    {
        var round = RoundOf(player)!;
        var start = round.StartOf(round.DayAt(Now));
        var stages = Server.Tables["arms_race_time_list"].GetSubJsonTree($"{round.DayAt(Now)}")!;
        var starts = stages.GetKeys().ConvertAll(id =>
            (Id: id, Time: start + (long)TimeSpan.Parse(stages.GetString(id + ".start_time"), CultureInfo.InvariantCulture).TotalSeconds));
        var at = starts.FindLastIndex(stage => stage.Time <= Now);
        return (starts[at].Id, stages.GetString(starts[at].Id + ".group"), at + 1 < starts.Count ? starts[at + 1].Time : start + Span.Day);
    }

    /// <summary>What was reached and not taken comes by mail at the end of the day.</summary>
    void EndStage(Player player, JsonTree today)
    {
        KeepOwed(today, BoxesOf(player, isDaily: false), "stage_box", today.GetInt64("stage_score"));
        today["stage_score"] = 0;
        today["stage_box"] = new JsonTree();
    }

    static void KeepOwed(JsonTree today, JsonTree boxes, string taken, long reached)
    {
        foreach (var id in Steps.Waiting(boxes.GetSubJsonTree("target"), today.GetSubJsonTree(taken), reached))
            foreach (var (item, count) in Open(today, boxes, id))
                today.AddInt64($"{Owed}.{item}", Convert.ToInt64(count));
    }

    /// <summary>What lies in a box. Its medals are pinned on at once and don't go into the bag.</summary>
    static JsonTree Open(JsonTree today, JsonTree boxes, string id)
    {
        var reward = boxes.GetSubJsonTree("reward_" + id)!.Clone();
        today.AddInt("MEDAL", reward.GetInt(ItemIds.RaceMedal));
        reward.Remove(ItemIds.RaceMedal);
        return reward;
    }

    JsonTree BoxesOf(Player player, bool isDaily) =>
        Server.Tables.Row(isDaily ? "arms_race_reward_daily" : "arms_race_reward", TeamOf(player));

    /// <summary>Lords with castles of like size.</summary>
    string TeamOf(Player player) => TeamOf(player, BookOf(player)?.GetTree(Today) ?? JsonTree.Empty);

    string TeamOf(Player player, JsonTree day)
    {
        if (day.GetString(Team) is { Length: > 0 } known)
            return known;
        var (teams, castle) = (Server.Tables["arms_race_type"], CityOf(player).Level("1"));
        return teams.GetKeys().Find(team => castle <= teams.GetInt(team + ".lv_max")) ?? teams.GetKeys()[^1];
    }

    List<JsonTree> Match(Player player, long end, long now)
    {
        var team = TeamOf(player);
        var best = Server.Tables["arms_race_type"].GetInt64(team + ".best");
        return Group<Contest>().Rank(Group<Contest>().Lords.Where(lord => TeamOf(lord, DayOf(lord, end)) == team),
            lord => lord.HasAccount ? DayOf(lord, end).GetInt64("score") : Contest.ScoreOf(lord, best, end - Span.Day, end, now));
    }

    static int PlaceOf(Player player, List<JsonTree> match) => match.FindIndex(row => row.GetString("uid") == player.Key) + 1;
}
