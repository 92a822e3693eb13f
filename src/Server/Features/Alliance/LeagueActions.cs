namespace Crownmere.Server;

/// <summary>
/// The contest of alliances. Each member holds one task at a time, from the alliance's board or from his own places, and what he hands
/// in counts for himself and for all.
/// </summary>
[Answers("GroupActivityAction")]
public sealed partial class LeagueActions(GameServer server) : TimedEvent(server, "LEAGUE"), ISharedByAllies
{
    /// <summary>The task that hangs where a member has taken his from the board.</summary>
    const string Next = "next";

    const string Task = "task", Slots = "slots", Home = "gid", Score = "score", HandedIn = "done", Marks = "marks";

    /// <summary>The task isn't on the board any more; the client then asks for the new board.</summary>
    const string Gone = "msg_Task_Refresh";

    const int Plain = 100;

    /// <summary>The places for a player's own tasks: how much more each is worth, in percent, and the rule that limits how often.</summary>
    static readonly Dictionary<string, (int Rate, string Limit)> s_slots = new()
    {
        ["1"] = (200, "union_actvt_exc_limit200"), ["2"] = (120, "union_actvt_exc_limit120"), ["3"] = (120, "union_actvt_exc_limit120"),
    };

    JsonTree Tasks => Server.Tables["union_task"];

    /// <summary>The main screen shows the task from the first frame.</summary>
    public override void Greet(Player player, JsonTree info)
    {
        if (BookOf(player) is not null && Alliances.Of(player) is { } alliance)
            info["groupActivity"] = View(player, alliance);
    }

    public override void Settle(Player player)
    {
        base.Settle(player);
        if (BookOf(player) is not { } book)
            return;
        if (!book.ContainsKey(Slots))
            foreach (var slot in s_slots.Keys)
                Fill(book, slot, 0);
        // He plays for the alliance that he has when a round begins, or for the first that he joins.
        if (!book.ContainsKey(Home) && Alliances.Of(player) is { } alliance)
            (book[Home], book["level"]) = (alliance.Id, LevelOf(alliance, book.GetInt("round")));
        HandInLast(player, book);
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (BookOf(player)?.GetSubJsonTree(Task) is not { } task || !IsRunning(task) || RoundOf(player)!.End <= Now
            || Tasks.GetInt(task.GetString("taskId") + ".deed") != (int)deed)
            return;
        task["currNum"] = Math.Min(task.GetInt64("targetNum"), task.GetInt64("currNum") + count);
        task["status"] = task.GetInt64("currNum") == task.GetInt64("targetNum") ? 1 : 0;
        // His allies count on it when play ends, though he may be away.
        if (task.GetInt("status") == 1)
            Group<Dues>().Await(player, RoundOf(player)!.End);
        player.Push(ZemMsgNo.ACK_SYS_NOTICE_ACT_STAGE, JsonTree.Create("type", "group_act", "taskInfo", task.ToString()));
    }

    public JsonTree? Info(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player);
        TakeBook(player);
        BoardOf(alliance);
        return View(player, alliance);
    }

    /// <summary>Takes a task from the board, or from a place of the player's own.</summary>
    public JsonTree? getTask(Player player, JsonTree request)
    {
        var book = TakePlay(player);
        var alliance = Alliances.TakeOf(player);
        var id = request.Id("taskId");
        if (book.GetSubJsonTree(Task) is { } held && (IsRunning(held) || held.GetInt("status") == 1))
            throw new Refusal("msg_clan_tips3");
        var reply = new JsonTree();
        var rate = Plain;
        var slot = "";
        if (request.Number("task_type") == 0)
            reply = Replace(BoardOf(alliance), id);
        else
        {
            slot = SlotsOf(book).GetKeys().Find(slot => SlotsOf(book).GetString(slot + ".task_id") == id) ?? throw new Refusal(Gone);
            if (SlotsOf(book).GetInt64(slot + ".cd_time") > Now)
                throw new Refusal(Gone);
            rate = RateOf(book, slot);
            Fill(book, slot, Now + Rules.GetInt64("union_actvt_exc_refresh_time"));
        }
        book[Task] = JsonTree.Create("taskId", id, "status", 0, "endTime", Math.Min(Now + TimeFor(id, book), RoundOf(player)!.End),
            "task_rate", rate / (double)Plain,
            "task_index", slot == "" ? 0 : int.Parse(slot), Next, reply.GetString("newTaskId"), "currNum", 0,
            "targetNum", Tasks.GetInt64(id + ".target_num"));
        book.AddInt("accepted", 1);
        reply.Merge(JsonTree.Create("myTask", book.GetSubJsonTree(Task)!.Clone(), "user_task", ShowSlots(book), "taskNum", CountDone(book),
            "actNUm", book.GetInt("accepted")));
        return reply;
    }

    /// <summary>
    /// A task from the board hangs there again, and the player's own is back in its place, as long as the next one isn't ready. Nobody
    /// gives up what he has just finished.
    /// </summary>
    public JsonTree? abandonTask(Player player, JsonTree request)
    {
        var (book, board) = (TakePlay(player), BoardOf(Alliances.TakeOf(player)));
        var (task, tasks) = (book.GetTree(Task), board.GetTree("tasks"));
        if (task.GetInt("status") == 1)
            throw new Refusal(Refusal.BadRequest);
        var (id, next, slot) = (task.GetString("taskId"), task.GetString(Next), task.GetString("task_index"));
        book.Remove(Task);
        if (s_slots.ContainsKey(slot))
        {
            var slots = SlotsOf(book);
            if (slots.GetInt64(slot + ".cd_time") > Now && !slots.Rows.Any(own => own.Row.GetString("task_id") == id))
                slots[slot] = JsonTree.Create("task_id", id, "cd_time", 0);
            return JsonTree.Create("user_task", ShowSlots(book));
        }
        if (tasks.GetInt64(next) <= Now || tasks.ContainsKey(id))
            return null;
        Hang(board, next, id, 0);
        return JsonTree.Create("taskId", next, "newTaskId", id, "refreshTime", 0);
    }

    /// <summary>Hands a finished task in.</summary>
    public JsonTree? completeTask(Player player, JsonTree request)
    {
        var (book, alliance) = (TakePlay(player), Alliances.TakeOf(player));
        if (book.GetSubJsonTree(Task) is not { } task || task.GetInt("status") != 1)
            throw new Refusal(Refusal.BadRequest);
        HandIn(book, task, alliance);
        var view = View(player, alliance);
        // The client counts what it has handed in.
        view.Remove("finish_rate_list_100");
        return view;
    }

    /// <summary>Officers exchange a task on the board that nobody wants.</summary>
    public JsonTree? delTask(Player player, JsonTree request)
    {
        TakePlay(player);
        var alliance = Alliances.TakeOf(player);
        if (alliance.PostOf(player.Id) < Alliance.Deputy)
            throw new Refusal("msg_leaderNofficer_only");
        return Replace(BoardOf(alliance), request.Id("taskId"));
    }

    /// <summary>Exchanges one of the player's own tasks, or pays for one that would still have to wait.</summary>
    public JsonTree? refreshUserTask(Player player, JsonTree request)
    {
        var book = TakePlay(player);
        var slot = request.Id("index");
        var isQuick = request.Number("quick", 0, 1) == 1;
        if (!s_slots.ContainsKey(slot) || SlotsOf(book).GetInt64(slot + ".cd_time") > Now != isQuick)
            throw new Refusal(Refusal.BadRequest);
        if (isQuick)
        {
            player.PayDiamonds(Rules.GetInt64("union_actvt_exc_refresh_d"));
            SlotsOf(book).SetInt64(slot + ".cd_time", 0);
        }
        else
            Fill(book, slot, Now + Rules.GetInt64("union_actvt_exc_refresh_time"));
        return JsonTree.Create("user_task", ShowSlots(book));
    }

    [Command("<points>: each player scores with tasks for his alliance")]
    public void merit(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            Credit(TakePlay(player), Alliances.TakeOf(player), long.Parse(arguments));
    }

    /// <summary>An ally takes a task from the board, if one can be taken.</summary>
    internal void Visit(Alliance alliance)
    {
        if (Calendar.RoundOf("LEAGUE") is { } round && round.Start <= Now && Now < round.End
            && BoardOf(alliance).GetSubJsonTree("tasks")!.GetKeys().Find(id => BoardOf(alliance).GetInt64("tasks." + id) <= Now) is { } id)
            Replace(BoardOf(alliance), id);
    }

    void HandIn(JsonTree book, JsonTree task, Alliance? alliance)
    {
        var rate = (int)Math.Round(task.GetDouble("task_rate") * Plain);
        Credit(book, alliance, Tasks.GetInt64(task.GetString("taskId") + ".integral") * rate / Plain);
        book.AddInt($"{HandedIn}.{rate}", 1);
        book.Remove(Task);
    }

    void Credit(JsonTree book, Alliance? alliance, long points)
    {
        book.AddInt64(Score, points);
        if (alliance is not null)
            BoardOf(alliance).AddInt64($"points.{book.GetInt("round")}", points);
    }

    /// <summary>The book of a player who may take part: not everybody who has changed his alliance.</summary>
    JsonTree TakePlay(Player player, bool isPlay = true)
    {
        var book = TakeBook(player, isPlay);
        // Whoever has left his allies reads that first.
        Alliances.TakeOf(player);
        return HasChanged(player, book) ? throw new Refusal("msg_clan_tips6") : book;
    }

    bool HasChanged(Player player, JsonTree book) => Alliances.Of(player)?.Id != book.GetString(Home);

    JsonTree View(Player player, Alliance alliance)
    {
        var (book, round) = (BookOf(player)!, RoundOf(player)!);
        // His prizes are those of the league in which he began, also when his alliance has become one with another.
        var level = HasChanged(player, book) ? LevelOf(alliance, round.Number) : Math.Max(1, book.GetInt("level"));
        var score = HasChanged(player, book) ? ScoreOf(alliance, round) : ReachedBy(book, alliance, round);
        var view = JsonTree.Create(
            "reward_time", round.End, "act_end_time", round.Gone, "my_score", book.GetInt64(Score),
            "groupScore", score, "groupLevel", level, "groupNewLevel", NextLevel(level, score),
            "groupRank", $"{Rank(round).FindIndex(one => one.Alliance.Id == alliance.Id) + 1}", "actNUm", book.GetInt("accepted"),
            "taskNum", CountDone(book),
            "change_flag", HasChanged(player, book) ? 1 : 0, "user_task", ShowSlots(book),
            "finish_rate_list_100", book.GetSubJsonTree(HandedIn)?.Clone() ?? new(),
            "stage_rewarded", book.GetInt("stage_rewarded"), "user_stage_rewarded", book.GetInt("user_stage_rewarded"),
            "landmarkReward", book.GetSubJsonTree(Marks)?.Clone() ?? new(),
            "taskList", alliance.Notes.GetSubJsonTree("league.tasks")?.Clone() ?? new());
        if (!HasChanged(player, book) && book.GetSubJsonTree(Task) is { } task && (IsRunning(task) || task.GetInt("status") == 1))
            view["myTask"] = task.Clone();
        return view;
    }

    /// <summary>Higher leagues leave more time.</summary>
    long TimeFor(string id, JsonTree book) =>
        Tasks.GetInt64(id + ".time") * Server.Tables["union_condition"].GetInt64(book.GetString("level") + ".task_time") / Plain;

    bool IsRunning(JsonTree task) => task.GetInt("status") == 0 && task.GetInt64("endTime") > Now;

    /// <summary>Puts a new task in the place of one that can be taken.</summary>
    JsonTree Replace(JsonTree board, string id)
    {
        var tasks = board.GetSubJsonTree("tasks")!;
        if (!tasks.ContainsKey(id) || tasks.GetInt64(id) > Now)
            throw new Refusal(Gone);
        var next = AnyTask(tasks.GetKeys());
        var time = Now + Rules.GetInt64("task_fresh_time");
        Hang(board, id, next, time);
        return JsonTree.Create("newTaskId", next, "refreshTime", time);
    }

    /// <summary>Hangs a task in the place of another one.</summary>
    /// <param name="time">When it can be taken.</param>
    static void Hang(JsonTree board, string old, string id, long time)
    {
        var (tasks, renewed) = (board.GetTree("tasks"), new JsonTree());
        foreach (var one in tasks.GetKeys())
            renewed[one == old ? id : one] = one == old ? time : tasks[one];
        board["tasks"] = renewed;
    }

    static JsonTree SlotsOf(JsonTree book) => book.GetSubJsonTree(Slots)!;

    void Fill(JsonTree book, string slot, long ready) => book.SetSubJsonTree($"{Slots}.{slot}", JsonTree.Create("task_id",
        AnyTask([.. book.GetSubJsonTree(Slots)?.Values.OfType<JsonTree>().Select(static own => own.GetString("task_id")) ?? []]),
        "cd_time", ready));

    JsonTree ShowSlots(JsonTree book)
    {
        var (slots, list) = (SlotsOf(book), new JsonTree());
        foreach (var slot in slots.GetKeys())
            list[slot] = JsonTree.Create("id", slot, "task_id", slots.GetString(slot + ".task_id"), "ref_time", 0,
                "cd_time", slots.GetInt64(slot + ".cd_time"),
                "rate", RateOf(book, slot) / (double)Plain, "times", book.GetInt($"{HandedIn}.{s_slots[slot].Rate}"));
        return JsonTree.Create("list", list);
    }

    /// <summary>What a place multiplies points with, in percent, until the player has used it up.</summary>
    int RateOf(JsonTree book, string slot)
    {
        var (rate, limit) = s_slots[slot];
        return book.GetInt($"{HandedIn}.{rate}") < Rules.GetInt(limit) ? rate : Plain;
    }

    string AnyTask(List<string> known) => Server.Chance.Pick(Tasks.GetKeys().Except(known).ToList());

    static int CountDone(JsonTree book) => book.GetSubJsonTree(HandedIn) is { } done ? done.GetKeys().Sum(rate => done.GetInt(rate)) : 0;
}
