/*
 * Runs two weeks of daily tasks, counted from a start day kept in the player's notes. Begin lays
 * out a book for each week; after that Count adds deeds and Note reads what the player has
 * reached, both through Change, which alone moves progress on. A task's reward raises the week's
 * score by 1, and the score opens chests. TakeLeft closes each week that has ended and gathers
 * what was not collected. Begin must have run before a week's book is read, as WeekOf finds
 * nothing otherwise.
 */
namespace Crownmere.Server;

/// <summary>Tasks for a newcomer's first two weeks.</summary>
[Answers("SevenTaskAction")]
public sealed class SevenDayActions(GameServer server) : ActionGroup(server), IKeepsRewards
{
    const string View = "sevenTaskView", Book = "seven_days", Start = Book + ".start", Progress = "task_info",
        Taken = "tast_get_info", Chests = "box", Score = "score", Bought = "snap_info", Over = "over"; // sic
    const string Table = "payment_sevenday_task", ChestTable = "payment_sevenday_total", BargainTable = "payment_sevenday_buy";
    /// <summary>
    /// Tasks of a week run for 7 days, but its rewards can be taken for 9, so the first week is
    /// still open on days 8 and 9 while the second has begun.
    /// </summary>
    const int Week = 7, DaysOpen = 9;

    /// <summary>Stands for the place of those who never were in the arena.</summary>
    const int NoPlace = 99999;

    string IKeepsRewards.Letter => "first_weeks_left";

    public override void Prepare(Player player)
    {
        // A start of 0 means that the weeks have not begun. Without this check each call would
        // wipe the progress, since Begin replaces the whole book.
        if (player.HasAccount && player.Notes.GetInt64(Start) == 0)
            Begin(player, Server.Clock.DayOf(Now));
    }

    /// <summary>He is in the midst of his second week.</summary>
    public override void MakeVeteran(Player player) => Begin(player, Server.Clock.DayOf(Now) - (Week + 2) * Span.Day);

    /// <summary>The game shows from its first frame what can be collected today.</summary>
    public override void Greet(Player player, JsonTree info)
    {
        // Must come before the views, which copy the progress as it stands.
        Note(player);
        foreach (var week in (int[])[1, 2])
            info[$"{View}{week}"] = ViewOf(player, week);
    }

    /// <summary>Each day counts on which the player is here, and so does what he has reached.</summary>
    public override void Settle(Player player)
    {
        if (player.Gate is not null)
            Note(player);
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        // Deeds without a number among these tasks are dropped here, before the tables are walked.
        if (DeedNumbers.FirstWeeks[deed] > 0)
            Change(player, (task, done) => DeedOf(task) == deed ? done + count : done);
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
        // A ladder with a single step at 1, against which a finished task counts as 1 and an open
        // one as 0. It comes before the score and the reward, so that a refusal changes neither.
        Ladder.Take(JsonTree.Create(id, 1), Part(Part(book, Taken), $"{day}"), id, IsDone(book, day, id, row) ? 1 : 0);
        book.AddInt(Score, 1);
        return JsonTree.Create("syncItem", player.Receive(row.GetSubJsonTree("reward")));
    }

    /// <summary>Sells a bargain as long as the week's tasks go on.</summary>
    public void sevenSnap(Player player, JsonTree request)
    {
        var (book, day, id, row) = Find(player, request, BargainTable);
        // Stricter than Find, which lets the first week pass until day 9: on day 8 its tasks still
        // pay out, but 8 > 7 ends its bargains.
        if (DayOf(player) > request.GetInt("flag") * Week)
            throw new Refusal("msg_event_end");
        var bought = Part(Part(book, Bought), $"{day}");
        if (bought.GetInt(id) >= row.GetInt("times"))
            throw new Refusal(StoreBook.SoldOut);
        bought.AddInt(id, 1);
        player.PayDiamonds(row.GetInt64("price"));
        player.Receive(row.GetSubJsonTree("item"));
    }

    /// <summary>Opens a chest.</summary>
    public JsonTree? openBox(Player player, JsonTree request)
    {
        var (week, id) = (request.Number("flag", 1, 2), request.Id("index"));
        var book = TakeWeek(player, week);
        var row = Server.Tables.Row(ChestTable, $"{week}").GetSubJsonTree(id) ?? throw new Refusal(Refusal.BadRequest);
        // The score is only compared with the chest's points, not spent, so one score can open
        // several chests.
        Ladder.Take(JsonTree.Create(id, row["point"]), Part(book, Chests), id, book.GetInt64(Score));
        player.Receive(row.GetSubJsonTree("reward"));
        return new();
    }

    /// <summary>A week is over: what waits behind its tasks, and in the chests that these open.</summary>
    JsonTree? IKeepsRewards.TakeLeft(Player player)
    {
        var left = new JsonTree();
        foreach (var week in (int[])[1, 2])
        {
            // Who never began has start 0, so his weeks look long over; the missing book is what
            // skips him.
            if (Now < EndOf(player, week) || WeekOf(player, week) is not { } book || book.ContainsKey(Over))
                continue;
            // Marks the week as settled, so that a later call doesn't give its rewards again.
            book[Over] = 1;
            for (var day = (week - 1) * Week + 1; day <= week * Week; day++)
                foreach (var (id, row) in Server.Tables.Row(Table, $"{day}").Rows)
                    if (IsDone(book, day, id, row) && Part(Part(book, Taken), $"{day}").GetInt(id) != 1)
                    {
                        Part(Part(book, Taken), $"{day}")[id] = 1;
                        book.AddInt(Score, 1);
                        left.AddNumberic(row.GetTree("reward"));
                    }
            // Comes after the tasks because they raise the score: with 18 points and two finished
            // tasks left, a chest for 20 opens as well.
            foreach (var (id, chest) in Server.Tables.Row(ChestTable, $"{week}").Rows)
                if (chest.GetInt64("point") <= book.GetInt64(Score) && Part(book, Chests).GetInt(id) != 1)
                {
                    Part(book, Chests)[id] = 1;
                    left.AddNumberic(chest.GetTree("reward"));
                }
        }
        return left;
    }

    static bool IsDone(JsonTree book, int day, string id, JsonTree task)
    {
        var done = book.GetInt64($"{Progress}.{day}.{id}");
        // For a level to be won the condition names the level, and progress is just 0 or 1.
        var goal = DeedOf(task) == Deed.LevelWon ? 1 : task.GetInt64("condition");
        // In the arena a lower place is better: with a condition of 100, place 80 is enough and
        // NoPlace is not.
        return DeedOf(task) == Deed.ArenaPlace ? done <= goal : done >= goal;
    }

    /// <summary>The row that a request names, of a day that has come, and the book of its week.</summary>
    (JsonTree Book, int Day, string Id, JsonTree Row) Find(Player player, JsonTree request, string table)
    {
        var (week, day, id) = (request.Number("flag", 1, 2), request.Number("date", 1, 2 * Week), request.Id("id"));
        var row = Server.Tables.Row(table, $"{day}").GetSubJsonTree(id) ?? throw new Refusal(Refusal.BadRequest);
        var book = TakeWeek(player, week);
        // Days 1 to 7 belong to week 1 and 8 to 14 to week 2. A day that doesn't fit the week
        // named, or is still to come, is refused.
        return (day - 1) / Week + 1 == week && day <= DayOf(player) ? (book, day, id, row) : throw new Refusal(Refusal.BadRequest);
    }

    static Deed DeedOf(JsonTree task) => DeedNumbers.FirstWeeks.DeedOf(task.GetInt("task_type"));

    /// <summary>
    /// Adds a missing part to the book, so that what is written to it is kept. Should the name hold
    /// something other than a tree, the caller gets a loose one that isn't stored.
    /// </summary>
    static JsonTree Part(JsonTree book, string name) => (book[name] ??= new JsonTree()) as JsonTree ?? new();

    static JsonTree WeekOf(Player player, int week) => player.Notes.GetSubJsonTree($"{Book}.{week}")!;

    void Begin(Player player, long start)
    {
        player.Notes[Book] = JsonTree.Create("start", start);
        foreach (var week in (int[])[1, 2])
        {
            var progress = new JsonTree();
            // Arena tasks start at NoPlace, as a 0 would count as better than any place and finish
            // them at once.
            for (var day = (week - 1) * Week + 1; day <= week * Week; day++)
                foreach (var (id, task) in Server.Tables.Row(Table, $"{day}"))
                    progress.SetInt64($"{day}.{id}", task is JsonTree row && DeedOf(row) == Deed.ArenaPlace ? NoPlace : 0);
            player.Notes.SetSubJsonTree($"{Book}.{week}",
                JsonTree.Create(Progress, progress, Score, 0, Chests, new JsonTree(), Taken, new JsonTree()));
        }
    }

    /// <summary>The first one is 1.</summary>
    int DayOf(Player player) => (int)((Now - player.Notes.GetInt64(Start)) / Span.Day) + 1;

    /// <summary>
    /// Week 1 ends 9 days after the start, week 2 after 7 + 9 = 16.
    /// </summary>
    long EndOf(Player player, int week) => player.Notes.GetInt64(Start) + ((week - 1) * Week + DaysOpen) * Span.Day;

    /// <summary>
    /// Week 2 opens on day 8, the first above 7.
    /// </summary>
    JsonTree TakeWeek(Player player, int week) => Now < EndOf(player, week) && DayOf(player) > (week - 1) * Week
        ? WeekOf(player, week) : throw new Refusal("msg_event_end");

    JsonTree ViewOf(Player player, int week)
    {
        // A copy, so that the times added below don't get into the saved book.
        var view = WeekOf(player, week).Clone();
        // On the first day's start 9 days are left to collect and 7 for the tasks; the latter
        // falls below zero once the week's tasks are over.
        var end = EndOf(player, week) - Now;
        (view["flag"], view["close_time"], view["reside_time"]) = (week, end, end - (DaysOpen - Week) * Span.Day);
        return view;
    }

    void Note(Player player) => Change(player, (task, done) => Reached(player, task, done));

    /// <summary>How far the player is with a task for what he has reached; others stay as they are.</summary>
    long Reached(Player player, JsonTree task, long done) => DeedOf(task) switch
    {
        Deed.Visit => 1,
        Deed.LordLevel => player.State.GetInt64("lord.lv"),
        Deed.CastleLevel => CityOf(player).Level("1"),
        Deed.Power => player.State.GetInt64("lord.sword"),
        Deed.HeroStar =>
            HeroActions.Owned(player).Select(hero => HeroGrowth.MostStars(Server.Tables, hero)).DefaultIfEmpty().Max(),
        // Whoever gives his best piece away has made it all the same.
        Deed.FineGear => Math.Max(done, Group<PieceActions>().BestGrade(player)),
        Deed.LevelWon => Group<CampaignActions>().IsWon(player, task.GetString("condition")) ? 1 : 0,
        Deed.ArenaPlace => ArenaLadders.BestPlace(player) is > 0 and var place ? place : NoPlace,
        _ => done,
    };

    /// <summary>Changes how far tasks are, those that have come and still run.</summary>
    void Change(Player player, Func<JsonTree, long, long> change)
    {
        var today = DayOf(player);
        if (player.Notes.GetInt64(Start) == 0 || today > 2 * Week)
            return;
        // Only the current week moves: on day 9 that is days 8 and 9, while week 1 keeps what it
        // had.
        var week = (today - 1) / Week + 1;
        for (var day = (week - 1) * Week + 1; day <= today; day++)
        {
            // A task of day 3 that lasts two days counts on days 3 and 4, since 3 + 2 > 4 but not
            // > 5. Parts of a day are cut off, so one shorter than a day never counts.
            var (progress, news) = (WeekOf(player, week).GetTree($"{Progress}.{day}"), new JsonTree());
            foreach (var (id, task) in Server.Tables.Row(Table, $"{day}").Rows)
                if (day + task.GetInt("duration_time") / Span.Day > today && progress.GetInt64(id) is var done
                    && change(task, done) is var more && more != done)
                    progress[id] = news[id] = more;
            // Only changed tasks are told, and a day without any sends nothing.
            if (news.Count > 0)
                player.Tell($"{View}{week}.{Progress}.{day}", news);
        }
    }
}
