namespace Crownmere.Server;

/// <summary>
/// A short event about one kind of deed, with a few tasks, some of which begin anew each day. What it asks for and brings stands in its
/// row of a table.
/// </summary>
/// <param name="family">"daily" or "kingdom": so begin the names of its tables, texts and letters.</param>
/// <param name="message">The socket message that tells how far the tasks have come.</param>
public abstract class DeedActivity(GameServer server, string family, string id, short message)
    : TimedEvent(server, $"{family}_activity_{id}")
{
    internal const string Users = "userActivityData";

    protected const string Done = "done", Taken = "taken";

    const string Told = "told";

    internal string Id => id;

    protected JsonTree Row => Server.Tables[family + "_activity"].GetSubJsonTree(id)!;

    /// <summary>A new day begins with empty tasks, which the client can't know.</summary>
    public override void Settle(Player player)
    {
        base.Settle(player);
        if (!IsDaily || player.Gate is null || BookOf(player)?.GetSubJsonTree(Today) is not { } today || today.ContainsKey(Told))
            return;
        today[Told] = 1;
        player.Tell($"{family}Activity.{Users}", JsonTree.Create(id, UserOf(player)));
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (Row.GetInt("deed") == (int)deed)
            Reach(player, DoneOf(player) + count);
    }

    /// <summary>What the activity is, as the client keeps it; none while it isn't played.</summary>
    internal JsonTree? PeriodOf(Player player)
    {
        if (PlayOf(player) is null)
            return null;
        var (round, tasks) = (RoundOf(player)!, new JsonTree());
        foreach (var (task, row) in Tasks)
            tasks[task] = JsonTree.Create("index", task, "goalnum", ((JsonTree)row!)["goalnum"], "name_key", $"{family}_task_{id}",
                "reward", ((JsonTree)row)["reward"], "deed", Row.GetInt("deed"),
                "target", Row.GetString("target"), "rule", Row.GetString("rule"));
        return JsonTree.Create("activity_id", id, "open_status", 1,
            "period", JsonTree.Create("start_time", round.Start, "end_time", round.End),
            "reset_time", Row.GetInt("reset_time"), "level", tasks, "store_open", Row.GetInt("store_open"),
            "rank_open", Row.GetInt("rank_open"), "kid", MoveActions.HomeOf(player));
    }

    /// <summary>How far the player is in it.</summary>
    internal virtual JsonTree UserOf(Player player) => JsonTree.Create("activityId", id, "index_arr", Entries(player, "hasNum"));

    /// <summary>Gives the reward of a task, or of all that are done.</summary>
    internal JsonTree Claim(Player player, string index)
    {
        var (book, reward) = (Book(TakeBook(player)), new JsonTree());
        var tasks = index == RewardState.All ? Steps.Waiting(Goals, Part(book, Taken), book.GetInt64(Done)) : [index];
        if (tasks.Count == 0)
            throw new Refusal(Refusal.BadRequest);
        foreach (var task in tasks)
        {
            Ladder.Take(Goals, Part(book, Taken), task, book.GetInt64(Done));
            reward.AddNumberic(Tasks.GetSubJsonTree(task + ".reward")!);
        }
        return JsonTree.Create("index", tasks.ConvertAll(int.Parse), "syncItem", player.Receive(reward));
    }

    /// <summary>What the player has bought in the activity's store.</summary>
    internal JsonTree TakeBought(Player player) =>
        Row.GetInt("store_open") == 1 ? Part(TakeBook(player), "bought") : throw new Refusal(Refusal.BadRequest);

    /// <summary>How all lords do, for an activity that ranks them.</summary>
    internal JsonTree Ranking(Player player)
    {
        TakeBook(player);
        return Row.GetInt("rank_open") == 1
            ? Contest.Reply(Rank(RoundOf(player)!, Now), row => row.GetString("uid") == player.Key) : throw new Refusal(Refusal.BadRequest);
    }

    protected long DoneOf(Player player) => PlayOf(player) is { } book ? Book(book).GetInt64(Done) : 0;

    /// <summary>Notes how much is done, and tells the player.</summary>
    protected void Reach(Player player, long number)
    {
        if (PlayOf(player) is not { } book)
            return;
        Book(book)[Done] = number;
        player.Push(message, JsonTree.Create("list", Entries(player, "hasnum")));
    }

    /// <summary>The part of a book that holds what counts now.</summary>
    protected JsonTree Book(JsonTree book) => IsDaily ? Part(book, Today) : book;

    protected override void EndDay(Player player, JsonTree book, long end)
    {
        if (IsDaily)
            SendLeft(player, Part(book, Today));
    }

    protected override void EndRound(Player player, JsonTree book)
    {
        if (!IsDaily)
            SendLeft(player, book);
        if (Row.GetInt("rank_open") != 1 || book.GetInt64(Done) == 0)
            return;
        var (start, end) = (book.GetInt64(PlayStart), book.GetInt64(PlayEnd));
        var place = Rank(new(book.GetInt(Number), start, end, end), end).Find(row => row.GetString("uid") == player.Key)
            ?.GetInt("rank") ?? 0;
        if (Contest.PrizeOf(Server.Tables[family + "_activity_rank"].GetSubJsonTree(id), place, "min", "max") is { } prize)
            Mail.Send(player, family + "_rank", prize, $"{place}");
    }

    bool IsDaily => Row.GetInt("reset_time") > 0;

    JsonTree Tasks => Row.GetSubJsonTree("level")!;

    JsonTree Goals
    {
        get
        {
            var goals = new JsonTree();
            foreach (var task in Tasks.GetKeys())
                goals[task] = Tasks.GetInt64(task + ".goalnum");
            return goals;
        }
    }

    /// <param name="number">What the message calls the number that is done.</param>
    List<JsonTree> Entries(Player player, string number)
    {
        var book = PlayOf(player) is { } open ? Book(open) : new();
        var waiting = Steps.Waiting(Goals, book.GetSubJsonTree(Taken), book.GetInt64(Done));
        return Tasks.GetKeys().ConvertAll(task => JsonTree.Create("activityId", id, "index", task, number, book.GetInt64(Done),
            "status", book.GetInt($"{Taken}.{task}"), "can", waiting.Contains(task) ? 1 : 0));
    }

    void SendLeft(Player player, JsonTree book)
    {
        var left = new JsonTree();
        foreach (var task in Steps.Waiting(Goals, book.GetSubJsonTree(Taken), book.GetInt64(Done)))
            left.AddNumberic(Tasks.GetSubJsonTree(task + ".reward")!);
        Mail.SendGoods(player, family + "_left", left);
    }

    /// <summary>Lords without any points have no place.</summary>
    List<JsonTree> Rank(Round round, long now) => Group<Contest>().Rank(
        Group<Contest>().Lords.Where(lord => ScoreOf(lord, round, now) > 0),
        lord => ScoreOf(lord, round, now));

    long ScoreOf(Player lord, Round round, long now) => lord.HasAccount ? BookOf(lord, round.Number) is { } book ? Book(book).GetInt64(Done) : 0
        : Contest.ScoreOf(lord, Row.GetInt64("best"), round.Number, (now - round.Start) / (double)(round.End - round.Start));
}
