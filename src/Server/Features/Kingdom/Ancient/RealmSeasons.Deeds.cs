/*
 * Works out honour tasks and great events from a lord's book, the clock and the scores of his
 * side, and pays their rewards. The views compute all anew and store it in State through Show. The
 * requests for rewards check CanTake or StateOf, mark the row as taken in the book, and end in
 * Reward, which renews both views and hands out the goods. Checks get the season as a parameter,
 * because EndRound also uses them for a season that is over.
 */
namespace Crownmere.Server;

/// <remarks>The tasks that bring honour, and the great events of a season.</remarks>
public sealed partial class RealmSeasons
{
    const string TakenTasks = "taken", TakenEvents = "taken_events";

    public JsonTree? honorView(Player player, JsonTree request)
    {
        // A lord without a book is shown from an empty tree, so his own counts are 0. Views must
        // only read from it.
        var book = BookOf(player) ?? JsonTree.Empty;
        var season = Season;
        var tasks = new JsonTree();
        foreach (var (id, row) in Rows("ancient_honor_task"))
            tasks[id] = JsonTree.Create("fn", book.GetInt($"{TakenTasks}.{id}"), "num", ProgressOf(player, book, season, row));
        return Show(player, "honorView", JsonTree.Create(
            "start_time", season.Start, "end_time", HonorEnd(season), "person_honor", book.GetInt64(Honor),
            "group_honor", HonorOf(player, season, OfAlliances), "king_honor", HonorOf(player, season, OfKingdoms), "task_list", tasks));
    }

    public JsonTree? getHonorReward(Player player, JsonTree request)
    {
        var (book, id) = (TakeBook(player), request.Id("task_id"));
        var row = Server.Tables.Row("ancient_honor_task", id);
        return CanTake(player, book, Season, id, row)
            ? Reward(player, TakeTask(player, book, id, row)) : throw new Refusal(Refusal.BadRequest);
    }

    /// <summary>The rewards of all tasks that stand on one page.</summary>
    public JsonTree? getAllHonorReward(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var type = request.Id("type");
        var reward = new JsonTree();
        // ToList finishes all checks before the first TakeTask writes to the book.
        foreach (var (id, row) in Rows("ancient_honor_task")
            .Where(task => task.Row.GetString("type") == type && CanTake(player, book, Season, task.Id, task.Row)).ToList())
            reward.AddNumberic(TakeTask(player, book, id, row));
        return reward.Count > 0 ? Reward(player, reward) : throw new Refusal(Refusal.BadRequest);
    }

    public JsonTree? eventsView(Player player, JsonTree request)
    {
        var book = BookOf(player) ?? JsonTree.Empty;
        var season = Season;
        var view = new JsonTree();
        foreach (var (id, row) in Rows("ancient_task"))
        {
            var state = StateOf(player, book, season, id, row);
            var count = CountOf(player, season, id, row);
            // A closed event counts down to its opening, a running one to its own end, and one
            // that is over to the end of the season. The time left is shown as at least 1, even
            // once that moment has passed.
            var until = state == GreatEvents.Closed ? season.Start + row.GetInt64("open_time")
                : state == GreatEvents.Running ? EndOf(row, season) : season.End;
            view[id] = JsonTree.Create("fn", state, "num", count, "lv", count, "last_time", Math.Max(1, until - Now), "endTime", until);
        }
        return Show(player, "eventsView", view);
    }

    public JsonTree? getEventsReward(Player player, JsonTree request)
    {
        var (book, id) = (TakeBook(player), request.Id("task_id"));
        var row = Server.Tables.Row("ancient_task", id);
        return StateOf(player, book, Season, id, row) == GreatEvents.Waiting
            ? Reward(player, TakeEvent(book, id, row)) : throw new Refusal(Refusal.BadRequest);
    }

    public JsonTree? getAllEventsReward(Player player, JsonTree request)
    {
        var (book, reward) = (TakeBook(player), new JsonTree());
        foreach (var (id, row) in Rows("ancient_task")
            .Where(one => StateOf(player, book, Season, one.Id, one.Row) == GreatEvents.Waiting).ToList())
            reward.AddNumberic(TakeEvent(book, id, row));
        return reward.Count > 0 ? Reward(player, reward) : throw new Refusal(Refusal.BadRequest);
    }

    JsonTree Reward(Player player, JsonTree reward)
    {
        // The rows are already marked as taken, so both views now show it. They don't read their
        // request, and the reward merely fills that place.
        honorView(player, reward);
        eventsView(player, reward);
        return JsonTree.Create("syncItem", player.Receive(reward));
    }

    /// <summary>
    /// Each view that is made stands in the lord's State from then on. So his game hears of it, and knows of nothing that the end of the
    /// season wouldn't take back.
    /// </summary>
    static JsonTree Show(Player player, string name, JsonTree view)
    {
        player.State.SetSubJsonTree($"{View}.{name}", view);
        return view;
    }

    /// <summary>The ranking of a great event.</summary>
    internal List<JsonTree> RankOf(string id)
    {
        var row = Server.Tables.Row("ancient_task", id);
        return row.GetInt("rank_type") > 0 && Now >= Season.Start + row.GetInt64("open_time")
            ? Rank(SideOf(row), FeatOf(id, row, Season)) : [];
    }

    internal int SideOf(string id) => SideOf(Server.Tables.Row("ancient_task", id));

    /// <summary>A lord's own events rank lords, and some all of the realm together.</summary>
    static int SideOf(JsonTree row) => row.GetInt("rank_type") is (OfAlliances or OfKingdoms) and var side ? side : OfLords;

    /// <summary>
    /// The opening counts from the season's start and the duration from the opening: 86400 and
    /// 172800 give an end 259200 after the start.
    /// </summary>
    static long EndOf(JsonTree row, Round season) => season.Start + row.GetInt64("open_time") + row.GetInt64("duration");

    /// <summary>
    /// Scores are read from the path where Count adds them. The feat ends with the event and not
    /// with the season, so LengthOf reaches 1 at that moment.
    /// </summary>
    static Feat FeatOf(string id, JsonTree row, Round season) =>
        new($"{Events}.{id}", row.GetInt64("best"), season.Number, season.Start + row.GetInt64("open_time"), EndOf(row, season));

    /// <summary>
    /// Checks nothing itself: callers must have seen the state Waiting first, or a reward would be
    /// given twice.
    /// </summary>
    static JsonTree TakeEvent(JsonTree book, string id, JsonTree row)
    {
        Part(book, TakenEvents)[id] = 1;
        return row.GetTree("reward");
    }

    /// <summary>
    /// The moment of opening belongs to the event and the moment of its end doesn't, just as in
    /// StateOf.
    /// </summary>
    bool IsOn(JsonTree row) => Now >= Season.Start + row.GetInt64("open_time") && Now < EndOf(row, Season);

    /// <summary>Monsters and lairs bring honour by their level, and so does the first battle of the day with each lord.</summary>
    long HonorOf(Deed deed, string what) => deed switch
    {
        Deed.MonsterLevel => Scores("1").FirstOrDefault(row => row.GetString("lv") == what)?.GetInt64("personal_score") ?? 0,
        Deed.LairLevel => Scores("2").FirstOrDefault(row => row.GetString("lv") == what)?.GetInt64("personal_score") ?? 0,
        Deed.Attack or Deed.Defend => Scores("3").FirstOrDefault()?.GetInt64("personal_score") ?? 0,
        _ => 0,
    };

    IEnumerable<JsonTree> Scores(string section) => Server.Tables["ancient_honor_score"].GetTree(section).Values.OfType<JsonTree>();

    /// <summary>
    /// Any side other than alliances or kingdoms means the lord's own score, also a task_type of 0.
    /// </summary>
    long HonorOf(Player player, Round season, int side) => side switch
    {
        OfAlliances => ScoreOfAllies(player, FeatOf(Honor, season)),
        OfKingdoms => ScoreOf(MoveActions.HomeOf(player), FeatOf(Honor, season)),
        _ => ScoreOf(player, FeatOf(Honor, season)),
    };

    /// <summary>Tasks name a deed, or else ask for the honour of their side.</summary>
    long ProgressOf(Player player, JsonTree book, Round season, JsonTree row) => row.GetInt("deed") is > 0 and var deed
        ? book.GetInt64($"{Deeds}.{deed}") : HonorOf(player, season, row.GetInt("task_type"));

    /// <summary>
    /// A lord needs enough honour of his own even where his side is measured: if a row asks for 100
    /// honour and a target of 5000 from the alliance, one with 80 can't take it though his allies
    /// have 6000. Progress comes last, since it may need the scores of a whole alliance or kingdom.
    /// </summary>
    bool CanTake(Player player, JsonTree book, Round season, string id, JsonTree row) => book.GetInt($"{TakenTasks}.{id}") == 0
        && book.GetInt64(Honor) >= row.GetInt64("honor") && (row.GetInt("status", 1) != GreatEvents.AfterTheEnd || Now >= HonorEnd(season))
        && ProgressOf(player, book, season, row) >= row.GetInt64("target_num");

    /// <summary>
    /// The title is given at once and isn't part of the returned reward, so EndRound, which mails
    /// the goods, grants it here as well.
    /// </summary>
    JsonTree TakeTask(Player player, JsonTree book, string id, JsonTree row)
    {
        Part(book, TakenTasks)[id] = 1;
        if (row.GetString("title") is { Length: > 0 } title)
            LordTitleActions.Give(player, title);
        return row.GetTree("reward");
    }

    /// <summary>
    /// For a place, the feat names its event, so that EffortOf takes off what Win noted as late: of
    /// 500 honour with 120 won after the event's end, 380 count.
    /// </summary>
    long CountOf(Player player, Round season, string id, JsonTree row)
    {
        // A place among all lords, and the last one for who has won no honour. What they win after the event changes it no more.
        if (GreatEvents.AsksForPlace(row))
            return PlaceOf(player, FeatOf(Honor, season) with { Until = EndOf(row, season), Event = id }) ?? Lords.Count();
        var feat = FeatOf(id, row, season);
        return SideOf(row) switch
        {
            OfAlliances => ScoreOfAllies(player, feat),
            OfKingdoms => ScoreOf(MoveActions.HomeOf(player), feat),
            _ => ScoreOf(player, feat),
        };
    }

    /// <summary>
    /// The clock is asked before the book, so Taken, Waiting and Missed can only come once the
    /// event is over.
    /// </summary>
    int StateOf(Player player, JsonTree book, Round season, string id, JsonTree row)
    {
        if (Now < season.Start + row.GetInt64("open_time"))
            return GreatEvents.Closed;
        if (Now < EndOf(row, season))
            return GreatEvents.Running;
        if (book.GetInt($"{TakenEvents}.{id}") == 1)
            return GreatEvents.Taken;
        // CountOf stands last because it may have to rank all lords, which the earlier answers
        // spare.
        return GreatEvents.IsReached(row, CountOf(player, season, id, row)) ? GreatEvents.Waiting : GreatEvents.Missed;
    }
}
