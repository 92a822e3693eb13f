namespace Crownmere.Server;

/// <summary>
/// Tasks for a newcomer's first two weeks. The game counts what he does, and the server counts it too, so that it knows what he may
/// collect.
/// </summary>
[Answers("SevenTaskAction")]
public sealed class SevenDayActions(GameServer server) : ActionGroup(server)
{
    const string Book = "seven_days", Start = Book + ".start", Progress = "task_info", Taken = "tast_get_info", Chests = "box", Score = "score"; // sic
    const string Table = "payment_sevenday_task", ChestTable = "payment_sevenday_total";
    const int Day = 24 * 60 * 60, Week = 7, DaysOpen = 9, Here = 27;

    /// <summary>Deeds, by the numbers that the tasks have for them.</summary>
    static readonly Dictionary<Deed, int> s_deeds = new()
    {
        [Deed.Purchase] = 34, [Deed.Train] = 35, [Deed.MonsterKind] = 101, [Deed.Gather] = 103, [Deed.LairKind] = 105, [Deed.Plunder] = 106,
        [Deed.Attack] = 107, [Deed.Defend] = 108, [Deed.Kill] = 109,
    };

    /// <summary>What a player has reached, where a task asks for that.</summary>
    static readonly Dictionary<int, string> s_standing = new() { [12] = "lord.lv", [48] = "maincity.building_list.1.build_lv", [49] = "lord.sword" };

    public override void Prepare(Player player)
    {
        if (player.HasAccount && player.Notes.GetInt64(Start) == 0)
            Begin(player, ServerClock.DayOf(Now));
    }

    /// <summary>He is in the midst of his second week.</summary>
    public override void MakeVeteran(Player player) => Begin(player, ServerClock.DayOf(Now) - (Week + 2) * Day);

    public override void Greet(Player player, JsonTree info)
    {
        foreach (var week in (int[])[1, 2])
            info[$"sevenTaskView{week}"] = ViewOf(player, week);
    }

    /// <summary>Each day counts on which the player is here.</summary>
    public override void Settle(Player player)
    {
        if (player.Gate is null || player.Notes.GetInt64(Start) == 0)
            return;
        Change(player, Here, _ => 1);
        foreach (var (type, place) in s_standing)
            Change(player, type, _ => player.State.GetInt64(place));
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (s_deeds.TryGetValue(deed, out var type))
            Change(player, type, done => done + count);
    }

    public JsonTree? sevenTaskView(Player player, JsonTree request)
    {
        // What counts by itself begins with the day on which a task comes.
        Settle(player);
        return ViewOf(player, request.Number("flag", 1, 2));
    }

    /// <summary>Gives the reward of a task.</summary>
    public JsonTree? getSevenTask(Player player, JsonTree request)
    {
        var (week, day, id) = (request.Number("flag", 1, 2), request.Number("date", 1, 2 * Week), request.Id("id"));
        var row = Server.Tables.Row(Table, $"{day}").GetSubJsonTree(id) ?? throw new Refusal(Refusal.BadRequest);
        var book = TakeWeek(player, week);
        if ((day - 1) / Week + 1 != week || day > DayOf(player))
            throw new Refusal(Refusal.BadRequest);
        Ladder.Take(JsonTree.Create(id, row["condition"]), Part(Part(book, Taken), $"{day}"), id, book.GetInt64($"{Progress}.{day}.{id}"));
        book.AddInt(Score, 1);
        return JsonTree.Create("syncItem", player.Receive(row.GetSubJsonTree("reward")));
    }

    /// <summary>Opens a chest. The game adds by itself what lies in it.</summary>
    public JsonTree? openBox(Player player, JsonTree request)
    {
        var (week, id) = (request.Number("flag", 1, 2), request.Id("index"));
        var (book, row) = (TakeWeek(player, week), Server.Tables.Row(ChestTable, $"{week}").GetSubJsonTree(id) ?? throw new Refusal(Refusal.BadRequest));
        Ladder.Take(JsonTree.Create(id, row["point"]), Part(book, Chests), id, book.GetInt64(Score));
        player.Receive(row.GetSubJsonTree("reward"));
        return new();
    }

    static JsonTree Part(JsonTree book, string name) => (book[name] ??= new JsonTree()) as JsonTree ?? new();

    static JsonTree WeekOf(Player player, int week) => player.Notes.GetSubJsonTree($"{Book}.{week}")!;

    void Begin(Player player, long start)
    {
        player.Notes[Book] = JsonTree.Create("start", start);
        foreach (var week in (int[])[1, 2])
        {
            var progress = new JsonTree();
            for (var day = (week - 1) * Week + 1; day <= week * Week; day++)
                foreach (var id in Server.Tables.Row(Table, $"{day}").GetKeys())
                    progress.SetInt64($"{day}.{id}", 0);
            player.Notes.SetSubJsonTree($"{Book}.{week}", JsonTree.Create(Progress, progress, Score, 0, Chests, new JsonTree(), Taken, new JsonTree()));
        }
    }

    /// <summary>The first one is 1.</summary>
    int DayOf(Player player) => (int)((Now - player.Notes.GetInt64(Start)) / Day) + 1;

    long EndOf(Player player, int week) => player.Notes.GetInt64(Start) + ((week - 1) * Week + DaysOpen) * Day;

    JsonTree TakeWeek(Player player, int week) => Now < EndOf(player, week) && DayOf(player) > (week - 1) * Week
        ? WeekOf(player, week) : throw new Refusal("msg_event_end");

    JsonTree ViewOf(Player player, int week)
    {
        var view = WeekOf(player, week).Clone();
        var end = EndOf(player, week) - Now;
        (view["flag"], view["close_time"], view["reside_time"]) = (week, end, end - (DaysOpen - Week) * Day);
        return view;
    }

    /// <summary>Changes how far the tasks of a kind are, those that have come and still run.</summary>
    void Change(Player player, int type, Func<long, long> change)
    {
        if (player.Notes.GetInt64(Start) == 0 || DayOf(player) is var today && today > 2 * Week)
            return;
        var week = (today - 1) / Week + 1;
        for (var day = (week - 1) * Week + 1; day <= today; day++)
            foreach (var (id, value) in Server.Tables.Row(Table, $"{day}"))
                if (value is JsonTree task && task.GetInt("task_type") == type && day + task.GetInt("duration_time") / Day > today)
                {
                    var done = WeekOf(player, week).GetSubJsonTree($"{Progress}.{day}")!;
                    done[id] = change(done.GetInt64(id));
                }
    }
}
