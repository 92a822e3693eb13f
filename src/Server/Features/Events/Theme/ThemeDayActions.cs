/*
 * Keeps a daily task list inside the player's theme book, which ThemeActions hands out and ends.
 * Deeds raise the counters of the current day only, but a finished task can be claimed later, as
 * long as the book can be had. Each claim adds points, and chests open at point totals without
 * using them up. What is left unclaimed is worked out by Left when the round is paid.
 */
namespace Crownmere.Server;

/// <summary>A part of the season's theme: a few tasks for each of its first days, whose points open chests.</summary>
[Answers("ActivityAction")]
public sealed class ThemeDayActions(GameServer server) : ActionGroup(server), IThemePart
{
    /// <summary>
    /// These names serve both as keys in the book and as fields for the client. Counters lie under
    /// task, day and the task's "tp"; marks of taken rewards under get_reward, day and task id.
    /// </summary>
    const string View = "signInView", Done = "task", Taken = "get_reward", Points = "point", Chests = "box";
    const string TaskTable = "sign_in_task", ChestTable = "sign_in_box", Here = "here";
    const int PointsOfTask = 10;

    string IThemePart.Type => ThemePart.Days;

    JsonTree Tasks => Server.Tables[TaskTable];

    /// <summary>
    /// Adds nothing to the theme's view, because the tasks go to the client in a view of their own.
    /// </summary>
    void IThemePart.Describe(Player player, JsonTree book, JsonTree part) { }

    JsonTree IThemePart.Left(JsonTree book)
    {
        // Finished tasks that weren't claimed bring their points too, so all tasks must be gone
        // through before the chests. With 20 points in the book and two such tasks, the total is
        // 40, and an unopened chest at 40 is paid as well. The book itself isn't changed.
        var (left, points) = (new JsonTree(), book.GetInt64(Points));
        foreach (var day in Tasks.GetKeys())
            foreach (var (id, row) in Tasks.GetSubJsonTree(day)!.Rows)
                if (book.GetInt64($"{Done}.{day}.{row.GetString("tp")}") >= row.GetInt64("need")
                    && book.GetInt($"{Taken}.{day}.{id}") != 1)
                {
                    left.AddNumberic(row.GetSubJsonTree("reward")!);
                    points += PointsOfTask;
                }
        foreach (var (id, chest) in Server.Tables[ChestTable].Rows)
            if (points >= chest.GetInt64("condition") && book.GetInt($"{Chests}.{id}") != 1)
                left.AddNumberic(chest.GetSubJsonTree("reward")!);
        return left;
    }

    public override void Greet(Player player, JsonTree info)
    {
        // Comes before the view is built, so that it already shows today's visit.
        CountVisit(player);
        if (Group<ThemeActions>().FindPart(player, ThemePart.Days) is { } book)
            info[View] = ViewOf(player, book);
    }

    /// <summary>Each day counts on which the player is here.</summary>
    public override void Settle(Player player)
    {
        if (player.Gate is not null)
            CountVisit(player);
    }

    /// <summary>Only the tasks of today count.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (Group<ThemeActions>().PlayedPart(player, ThemePart.Days) is not { } book)
            return;
        var day = DayOf(player);
        // Tasks of a day may share a counter and differ only in what they need. Distinct keeps one
        // deed from being added to it twice.
        foreach (var kind in Tasks.GetTree($"{day}").Values.OfType<JsonTree>()
            .Where(task => task.GetInt("deed") == (int)deed).Select(static task => task.GetString("tp")).Distinct())
            player.Tell($"{View}.{Done}.{day}", JsonTree.Create(kind, book.AddInt64($"{Done}.{day}.{kind}", count)));
    }

    public JsonTree? signInView(Player player, JsonTree request) => ViewOf(player, Group<ThemeActions>().ViewPart(player, ThemePart.Days));

    public JsonTree? signInReward(Player player, JsonTree request)
    {
        var book = Group<ThemeActions>().ViewPart(player, ThemePart.Days);
        var day = request.Id("day");
        var id = request.Id("id");
        var task = Server.Tables.Row(TaskTable, day).GetSubJsonTree(id) ?? throw new Refusal(Refusal.BadRequest);
        // Must come before the points are added: a task that isn't done is refused here and brings
        // none.
        Ladder.Take(JsonTree.Create(id, task["need"]), Part(Part(book, Taken), day), id,
            book.GetInt64($"{Done}.{day}.{task.GetString("tp")}"));
        return JsonTree.Create(Points, book.AddInt(Points, PointsOfTask), Taken, Part(book, Taken).Clone(),
            "syncItem", player.Receive(task.GetSubJsonTree("reward")));
    }

    public JsonTree? signInBoxReward(Player player, JsonTree request)
    {
        var (book, id) = (Group<ThemeActions>().ViewPart(player, ThemePart.Days), request.Id("id"));
        var chest = Server.Tables.Row(ChestTable, id);
        // Points are only compared, not spent, so one total can open several chests.
        Ladder.Take(JsonTree.Create(id, chest["condition"]), Part(book, Chests), id, book.GetInt64(Points));
        return JsonTree.Create(Chests, Part(book, Chests).Clone(), "syncItem", player.Receive(chest.GetSubJsonTree("reward")));
    }

    void CountVisit(Player player)
    {
        // Log-in and Settle both come here; the day noted in the book lets only the first call of
        // a day count. The book is checked first because DayOf refuses when no round goes on.
        if (Group<ThemeActions>().PlayedPart(player, ThemePart.Days) is not { } book || book.GetInt(Here) == DayOf(player))
            return;
        book[Here] = DayOf(player);
        Count(player, Deed.Visit, "", 1);
    }

    int DayOf(Player player) => Group<ThemeActions>().Season(player).DayAt(Now);

    static JsonTree Part(JsonTree book, string name) => (book[name] ??= new JsonTree()) as JsonTree ?? new();

    JsonTree ViewOf(Player player, JsonTree book)
    {
        var days = new JsonTree();
        foreach (var day in Tasks.GetKeys())
            foreach (var (id, task) in Tasks.GetTree(day).Rows)
                days.SetSubJsonTree($"{day}.{id}",
                    JsonTree.Create("id", id, "tp", task["tp"], "deed", task["deed"], "need", task["need"], "reward", task["reward"]));
        // The end shown is when the prizes go, not when play stops, since rewards can be claimed
        // until then.
        return JsonTree.Create("day", DayOf(player), "end_time", Group<ThemeActions>().Season(player).Gone, Points, book.GetInt(Points),
            "cfg", days, Done, Part(book, Done).Clone(), Taken, Part(book, Taken).Clone(),
            "box_cfg", Server.Tables[ChestTable], Chests, Part(book, Chests).Clone());
    }
}
