namespace Crownmere.Server;

/// <summary>Gifts that have become smaller. Whoever had earned one by then, and hadn't fetched it, gets the rest by mail.</summary>
static class Promises
{
    const int DaysOfRaces = 9, Always = 10_000;
    const string Weeks = "notes.seven_days", Events = "notes.events.", Feast = Events + "FESTIVAL_ACTIVITY";

    /// <summary>What newcomers get in their first weeks.</summary>
    static readonly Promise[] s_gifts =
    [
        new("state.celebration.1.status.list", "state.celebration.1.sword", DaysOfRaces,
            [("1", 3000, "SPDT3 5 RW2 3"), ("2", 8000, "SPDT3 10 RR2 5"), ("3", 20000, "SPDT4 5 RG2 2"), ("4", 50000, "SPDT4 7 RI3 5")]),
        new("state.celebration.2.status.list", "state.celebration.2.lord_lv", DaysOfRaces,
            [("2", 5, "SPDA3 5"), ("3", 8, "SPDA3 10"), ("4", 12, "SPDA4 5"), ("5", 16, "SPDA4 9"), ("6", 20, "SPDA5 3")]),
        new("state.celebration.3.status.list", "state.celebration.3.city_lv", DaysOfRaces,
            [("1", 3, "SPDB2 5 RW1 4 RS1 5"), ("2", 5, "SPDB3 5 RW2 5 RS2 5"), ("3", 7, "SPDB3 10 RW2 8 RS2 8 RI1 3"),
                ("4", 9, "SPDB4 5 RW3 5 RS3 5"), ("5", 11, "SPDB4 10 RW3 8 RS3 8"), ("6", 13, "SPDB5 3 RW4 5 RS4 5")]),
        new("state.noobView.state", "state.noobView.login_days", Always,
            [("1", 1, "SPDA3 10 RW2 5 RR2 5"), ("2", 2, "SPDB3 10"), ("3", 3, "SPDB4 4"), ("4", 4, "SPDT4 3"), ("5", 5, "SPDR4 3 RG3 3"),
                ("6", 6, "SPDA4 6 RW3 2"), ("7", 7, "SPDA5 2 RR3 2")]),
        new(Weeks + ".1.box", Weeks + ".1.score", DaysOfRaces, [("1", 5, "SPDA4 3 RW3 2"), ("4", 28, "SPDA5 1")]),
        new("notes.growth_tasks", "state.maincity.building_list.1.build_lv", Always,
            [("GD_42", 9, "SPDB4 1"), ("GD_43", 10, "SPDB3 5"), ("GD_211", 11, "SPDB4 1"), ("GD_212", 12, "SPDB4 1"),
                ("GD_213", 13, "SPDB4 1"), ("GD_214", 14, "SPDB4 1")]),
        .. Enumerable.Range(1, 2 * Span.DaysOfWeek).SelectMany(TasksOf),
    ];

    /// <summary>Levels of passes that gave two things to all and showed one, by the plan that the player has chosen.</summary>
    static readonly (string Pass, int Plan, (string Id, int Goal, string Lost)[] Levels)[] s_levels =
    [
        ("HERO_PASS", 1,
            [("3", 220, "HERO_MEDAL 10"), ("6", 590, "HERO_MEDAL 16"), ("9", 1100, "HERO_MEDAL 22"), ("12", 1750, "HERO_MEDAL 28")]),
        ("NEW_HERO_PASS", 1,
            [("3", 220, "TRAIN_DAN 10"), ("6", 590, "TRAIN_DAN 16"), ("9", 1100, "TRAIN_DAN 22"), ("12", 1750, "TRAIN_DAN 28")]),
        ("PIONEER1", 1, [("5", 550, "SPDB4 5"), ("10", 1600, "SPDB4 10")]),
        ("PIONEER1", 2, [("5", 550, "LORE2 10"), ("10", 1600, "LORE2 20")]),
        ("ANCIENT_PIONEER", 1, [("5", 550, "ACOIN 50"), ("10", 1600, "ACOIN 100")]),
        ("ANCIENT_PIONEER", 2, [("5", 550, "BC 20"), ("10", 1600, "BC 40")]),
    ];

    /// <summary>
    /// The feast's tokens hold what they held, but in another order. Whoever is half way through gets the most that this can cost him.
    /// </summary>
    static readonly Promise[] s_tokens =
    [
        new(Feast + ".tiers", Feast + ".packs.48204", Always, [("20", 1, "SPDA3 2")]),
        new(Feast + ".tiers", Feast + ".packs.48205", Always, [("20", 1, "SPDA4 4 EXP2 9 HERO_MEDAL 10 TRAIN_DAN 10 CALL_SEAL 2")]),
    ];

    public static void Keep(Store store) => Send(store, "welcome_rest", player =>
        player.GetInt64(Weeks + ".start") is > 0 and var start ? RestOf(player, s_gifts, (store.LastTime - start) / Span.Day) : []);

    public static void KeepPasses(Store store) => Send(store, "pass_rest", static player => RestOf(player,
    [
        .. s_levels.Where(pass => pass.Plan == Math.Max(1, player.GetInt($"{Events}{pass.Pass}.ab_state")))
            .Select(static pass => new Promise($"{Events}{pass.Pass}.task.1", $"{Events}{pass.Pass}.score", Always, pass.Levels)),
        .. s_tokens,
    ]));

    static void Send(Store store, string words, Func<JsonTree, JsonTree> restOf)
    {
        var mails = new Dictionary<string, JsonTree>();
        store.Change("player", (id, player) =>
        {
            if (restOf(player) is { Count: > 0 } rest)
                mails[id] = Mail($"M{player.AddInt("notes.mails", 1)}", words, rest, store.LastTime);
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
    static IEnumerable<Promise> TasksOf(int day)
    {
        var week = (day - 1) / Span.DaysOfWeek + 1;
        var (book, last) = ($"{Weeks}.{week}", DaysOfRaces + (week - 1) * Span.DaysOfWeek);
        (string Id, int Goal, string Lost)[] tasks =
        [
            ("1", 1, $"SPDA3 3 RW2 {2 + day}"), ("2", Math.Min(2 + day, 14), $"SPDA3 {2 + day} RR2 {2 + day}"),
            ("5", (int)(59 * Math.Pow(day, 1.2)), "SPDA3 3 RS2 2"),
        ];
        return tasks.Select(task => new Promise($"{book}.tast_get_info.{day}", $"{book}.task_info.{day}.{task.Id}", last, [task]));
    }

    static JsonTree RestOf(JsonTree player, IEnumerable<Promise> promises, long age = 0)
    {
        var rest = new JsonTree();
        foreach (var (fetched, counted, days, gifts) in promises)
            foreach (var (id, goal, lost) in gifts)
                if (age < days && player.GetInt64(counted) >= goal && player.GetInt($"{fetched}.{id}") == 0)
                    foreach (var item in lost.Split(' ').Chunk(2))
                        rest.AddInt(item[0], int.Parse(item[1]));
        return rest;
    }

    static JsonTree Mail(string id, string words, JsonTree reward, long time) => JsonTree.Create(
        "id", id, "mid", id, "type", 0, "tp", 0, "date", time, "time", time, "fn", 0, "reward_fn", 1,
        "preview1", JsonTree.Create("key", words + "_title"), "content", JsonTree.Create("key", words), "reward", reward);

    /// <summary>Gifts for the same thing.</summary>
    /// <param name="Fetched">Where it's noted which were fetched.</param>
    /// <param name="Counted">Where it's noted what counts for them.</param>
    /// <param name="Days">For how many days they lie there.</param>
    /// <param name="Gifts">Each with the number that it takes, and what it has lost.</param>
    sealed record Promise(string Fetched, string Counted, int Days, (string Id, int Goal, string Lost)[] Gifts);
}
