namespace Crownmere.Server;

/// <summary>
/// Tasks for a newcomer's first two weeks. The game counts what he does, and the server counts it too, so that it knows what he may
/// collect.
/// </summary>
[Answers("SevenTaskAction")]
public sealed class SevenDayActions(GameServer server) : ActionGroup(server)
{
    const string Book = "seven_days", Start = Book + ".start", Progress = "task_info", Taken = "tast_get_info", Chests = "box",
        Score = "score", Bought = "snap_info"; // sic
    const string Table = "payment_sevenday_task", ChestTable = "payment_sevenday_total", BargainTable = "payment_sevenday_buy";
    const int Day = 24 * 60 * 60, Week = 7, DaysOpen = 9;

    // What a task can ask a player to have reached.
    const int HeroStars = 10, LordLevel = 12, GearGrade = 18, Here = 27, CampaignLevel = 36, ArenaPlace = 37, CastleLevel = 48,
        LordPower = 49;

    /// <summary>Stands for the place of those who never were in the arena.</summary>
    const int NoPlace = 99999;

    /// <summary>Deeds, by the numbers that the tasks have for them.</summary>
    static readonly Dictionary<Deed, int> s_deeds = new()
    {
        [Deed.Purchase] = 34, [Deed.Train] = 35, [Deed.MonsterKind] = 101, [Deed.Gather] = 103, [Deed.LairKind] = 105, [Deed.Plunder] = 106,
        [Deed.Attack] = 107, [Deed.Defend] = 108, [Deed.Kill] = 109, [Deed.Bargain] = 46, [Deed.ShipTrade] = 102,
    };

    public override void Prepare(Player player)
    {
        if (player.HasAccount && player.Notes.GetInt64(Start) == 0)
            Begin(player, Server.Clock.DayOf(Now));
    }

    /// <summary>He is in the midst of his second week.</summary>
    public override void MakeVeteran(Player player) => Begin(player, Server.Clock.DayOf(Now) - (Week + 2) * Day);

    /// <summary>The game shows from its first frame what can be collected today.</summary>
    public override void Greet(Player player, JsonTree info)
    {
        Note(player);
        foreach (var week in (int[])[1, 2])
            info[$"sevenTaskView{week}"] = ViewOf(player, week);
    }

    /// <summary>Each day counts on which the player is here, and so does what he has reached.</summary>
    public override void Settle(Player player)
    {
        if (player.Gate is not null)
            Note(player);
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (s_deeds.TryGetValue(deed, out var type))
            Change(player, (task, done) => task.GetInt("task_type") == type ? done + count : done);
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
        var (book, day, id, row) = Find(player, request, Table);
        var done = book.GetInt64($"{Progress}.{day}.{id}");
        var goal = row.GetInt("task_type") == CampaignLevel ? 1 : row.GetInt64("condition");
        var isDone = row.GetInt("task_type") == ArenaPlace ? done <= goal : done >= goal;
        Ladder.Take(JsonTree.Create(id, 1), Part(Part(book, Taken), $"{day}"), id, isDone ? 1 : 0);
        book.AddInt(Score, 1);
        return JsonTree.Create("syncItem", player.Receive(row.GetSubJsonTree("reward")));
    }

    /// <summary>Sells a bargain as long as the week's tasks go on. The game adds by itself what it brings.</summary>
    public JsonTree? sevenSnap(Player player, JsonTree request)
    {
        var (book, day, id, row) = Find(player, request, BargainTable);
        if (DayOf(player) > request.GetInt("flag") * Week)
            throw new Refusal("msg_event_end");
        var bought = Part(Part(book, Bought), $"{day}");
        if (bought.GetInt(id) >= row.GetInt("times"))
            throw new Refusal(StoreBook.SoldOut);
        bought.AddInt(id, 1);
        player.PayDiamonds(row.GetInt64("price"));
        player.Receive(row.GetSubJsonTree("item"));
        return JsonTree.Create("money", player.Money);
    }

    /// <summary>Opens a chest. The game adds by itself what lies in it.</summary>
    public JsonTree? openBox(Player player, JsonTree request)
    {
        var (week, id) = (request.Number("flag", 1, 2), request.Id("index"));
        var book = TakeWeek(player, week);
        var row = Server.Tables.Row(ChestTable, $"{week}").GetSubJsonTree(id) ?? throw new Refusal(Refusal.BadRequest);
        Ladder.Take(JsonTree.Create(id, row["point"]), Part(book, Chests), id, book.GetInt64(Score));
        player.Receive(row.GetSubJsonTree("reward"));
        return new();
    }

    /// <summary>The row that a request names, of a day that has come, and the book of its week.</summary>
    (JsonTree Book, int Day, string Id, JsonTree Row) Find(Player player, JsonTree request, string table)
    {
        var (week, day, id) = (request.Number("flag", 1, 2), request.Number("date", 1, 2 * Week), request.Id("id"));
        var row = Server.Tables.Row(table, $"{day}").GetSubJsonTree(id) ?? throw new Refusal(Refusal.BadRequest);
        var book = TakeWeek(player, week);
        return (day - 1) / Week + 1 == week && day <= DayOf(player) ? (book, day, id, row) : throw new Refusal(Refusal.BadRequest);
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
                foreach (var (id, task) in Server.Tables.Row(Table, $"{day}"))
                    progress.SetInt64($"{day}.{id}", task is JsonTree row && row.GetInt("task_type") == ArenaPlace ? NoPlace : 0);
            player.Notes.SetSubJsonTree($"{Book}.{week}",
                JsonTree.Create(Progress, progress, Score, 0, Chests, new JsonTree(), Taken, new JsonTree()));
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

    void Note(Player player) => Change(player, (task, done) => Reached(player, task, done));

    /// <summary>How far the player is with a task for what he has reached; others stay as they are.</summary>
    long Reached(Player player, JsonTree task, long done) => task.GetInt("task_type") switch
    {
        Here => 1,
        LordLevel => player.State.GetInt64("lord.lv"),
        CastleLevel => CityOf(player).Level("1"),
        LordPower => player.State.GetInt64("lord.sword"),
        HeroStars => player.State.GetSubJsonTreeList(HeroActions.Roster).Select(static hero => hero.GetInt("star")).DefaultIfEmpty().Max(),
        // Whoever gives his best piece away has made it all the same.
        GearGrade => Math.Max(done, Group<PieceActions>().BestGrade(player)),
        CampaignLevel => Group<CampaignActions>().IsWon(player, task.GetString("condition")) ? 1 : 0,
        ArenaPlace => ArenaActions.BestPlace(player) is > 0 and var place ? place : NoPlace,
        _ => done,
    };

    /// <summary>Changes how far tasks are, those that have come and still run.</summary>
    void Change(Player player, Func<JsonTree, long, long> change)
    {
        var today = DayOf(player);
        if (player.Notes.GetInt64(Start) == 0 || today > 2 * Week)
            return;
        var week = (today - 1) / Week + 1;
        for (var day = (week - 1) * Week + 1; day <= today; day++)
            foreach (var (id, task) in Server.Tables.Row(Table, $"{day}").Rows)
                if (day + task.GetInt("duration_time") / Day > today)
                {
                    var progress = WeekOf(player, week).GetSubJsonTree($"{Progress}.{day}")!;
                    progress[id] = change(task, progress.GetInt64(id));
                }
    }
}
