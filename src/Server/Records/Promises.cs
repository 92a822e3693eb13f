namespace Crownmere.Server;

/// <summary>
/// Gifts of the first weeks that have become smaller. Whoever had earned one by then, and hadn't fetched it, gets the rest by mail.
/// </summary>
static class Promises
{
    const int DaysOfRaces = 9, DaysOfWeek = 7, Always = 10_000;
    const string Weeks = "notes.seven_days";

    /// <summary>
    /// Where it's noted who has fetched a gift, what counts for it, for how many days it lies there; and each gift with the number that
    /// it takes and what it has lost.
    /// </summary>
    static readonly (string Fetched, string Counted, int Days, (string Id, int Goal, string Lost)[] Gifts)[] s_gifts =
    [
        ("state.celebration.1.status.list", "state.celebration.1.sword", DaysOfRaces,
            [("1", 3000, "SPDT3 5 RW2 3"), ("2", 8000, "SPDT3 10 RR2 5"), ("3", 20000, "SPDT4 5 RG2 2"), ("4", 50000, "SPDT4 7 RI3 5")]),
        ("state.celebration.2.status.list", "state.celebration.2.lord_lv", DaysOfRaces,
            [("2", 5, "SPDA3 5"), ("3", 8, "SPDA3 10"), ("4", 12, "SPDA4 5"), ("5", 16, "SPDA4 9"), ("6", 20, "SPDA5 3")]),
        ("state.celebration.3.status.list", "state.celebration.3.city_lv", DaysOfRaces,
            [("1", 3, "SPDB2 5 RW1 4 RS1 5"), ("2", 5, "SPDB3 5 RW2 5 RS2 5"), ("3", 7, "SPDB3 10 RW2 8 RS2 8 RI1 3"),
                ("4", 9, "SPDB4 5 RW3 5 RS3 5"), ("5", 11, "SPDB4 10 RW3 8 RS3 8"), ("6", 13, "SPDB5 3 RW4 5 RS4 5")]),
        ("state.noobView.state", "state.noobView.login_days", Always,
            [("1", 1, "SPDA3 10 RW2 5 RR2 5"), ("2", 2, "SPDB3 10"), ("3", 3, "SPDB4 4"), ("4", 4, "SPDT4 3"), ("5", 5, "SPDR4 3 RG3 3"),
                ("6", 6, "SPDA4 6 RW3 2"), ("7", 7, "SPDA5 2 RR3 2")]),
        (Weeks + ".1.box", Weeks + ".1.score", DaysOfRaces, [("1", 5, "SPDA4 3 RW3 2"), ("4", 28, "SPDA5 1")]),
        ("notes.growth_tasks", "state.maincity.building_list.1.build_lv", Always,
            [("GD_42", 9, "SPDB4 1"), ("GD_43", 10, "SPDB3 5"), ("GD_211", 11, "SPDB4 1"), ("GD_212", 12, "SPDB4 1"),
                ("GD_213", 13, "SPDB4 1"), ("GD_214", 14, "SPDB4 1")]),
        .. Enumerable.Range(1, 2 * DaysOfWeek).SelectMany(TasksOf),
    ];

    public static void Keep(Store store)
    {
        var mails = new Dictionary<string, JsonTree>();
        store.Change("player", (id, player) =>
        {
            if (player.GetInt64(Weeks + ".start") is > 0 and var start
                && RestOf(player, (store.LastTime - start) / Span.Day) is { Count: > 0 } rest)
                mails[id] = Mail($"M{player.AddInt("notes.mails", 1)}", rest, store.LastTime);
            return player;
        });
        store.Change("mail", (id, box) =>
        {
            if (mails.GetValueOrDefault(id) is { } mail)
                box.SetSubJsonTree("state." + mail.GetString("id"), mail);
            return box;
        });
    }

    /// <summary>The tasks of one of the first days: to be there, to have a castle, and to train soldiers.</summary>
    static IEnumerable<(string Fetched, string Counted, int Days, (string Id, int Goal, string Lost)[] Gifts)> TasksOf(int day)
    {
        var week = (day - 1) / DaysOfWeek + 1;
        var (book, last) = ($"{Weeks}.{week}", DaysOfRaces + (week - 1) * DaysOfWeek);
        (string Id, int Goal, string Lost)[] tasks =
        [
            ("1", 1, $"SPDA3 3 RW2 {2 + day}"), ("2", Math.Min(2 + day, 14), $"SPDA3 {2 + day} RR2 {2 + day}"),
            ("5", (int)(59 * Math.Pow(day, 1.2)), "SPDA3 3 RS2 2"),
        ];
        return tasks.Select(task => ($"{book}.tast_get_info.{day}", $"{book}.task_info.{day}.{task.Id}", last, new[] { task }));
    }

    static JsonTree RestOf(JsonTree player, long age)
    {
        var rest = new JsonTree();
        foreach (var (fetched, counted, days, gifts) in s_gifts)
            foreach (var (id, goal, lost) in gifts)
                if (age < days && player.GetInt64(counted) >= goal && player.GetInt($"{fetched}.{id}") == 0)
                    foreach (var item in lost.Split(' ').Chunk(2))
                        rest.AddInt(item[0], int.Parse(item[1]));
        return rest;
    }

    static JsonTree Mail(string id, JsonTree reward, long time) => JsonTree.Create("id", id, "mid", id, "type", 0, "tp", 0, "date", time,
        "time", time, "fn", 0, "reward_fn", 1, "preview1", JsonTree.Create("key", "welcome_rest_title"),
        "content", JsonTree.Create("key", "welcome_rest"), "reward", reward);
}
