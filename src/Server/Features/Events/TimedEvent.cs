namespace Crownmere.Server;

/// <summary>
/// The rules of an event that comes round. While a round goes on each player has a book in which the event notes what he does; when a
/// day or the round is over, the event gives what it still owes him, also when he was away.
/// </summary>
/// <param name="key">The event's row in the table "event_schedule".</param>
public abstract class TimedEvent(GameServer server, string key) : ActionGroup(server)
{
    /// <summary>The part of a book that is empty again each day.</summary>
    protected const string Today = "today";

    /// <summary>A book's round, and the times of its beginning and of the end of play.</summary>
    protected const string Number = "round", PlayStart = "play_start", PlayEnd = "play_end";

    const string DayEnd = "day_end", Here = "here";

    /// <summary>The event's name, by which the calendar knows it.</summary>
    internal string Key => key;

    string Path => PathOf(key);

    /// <summary>Where a player's notes have what he had done when he was paid, as long as a friend isn't.</summary>
    string PaidPath => "events_paid." + key;

    /// <summary>Where a player's notes have his book of an event.</summary>
    internal static string PathOf(string key) => "events." + key;

    public override void Settle(Player player)
    {
        if (!player.HasAccount)
            return;
        var (book, round) = (BookOf(player), RoundOf(player));
        var isOver = book?.GetInt(Number) != round?.Number;
        if (book is not null && (isOver || book.GetInt64(DayEnd) <= Now))
            Pay(player, book, isOver);
        if (round is null || isOver && !Calendar.MayJoin(player, Key))
            return;
        if (isOver)
            player.Notes.SetSubJsonTree(Path, book = JsonTree.Create(Number, round.Number, Today, new JsonTree()));
        book![DayEnd] = round.StartOf(round.DayAt(Now) + 1);
        book[PlayStart] = round.Start;
        book[PlayEnd] = round.End;
        if (isOver)
            BeginRound(player, book);
    }

    /// <summary>The round that goes on; none between two.</summary>
    protected Round? RoundOf(Player player) =>
        Calendar.RoundOf(player, Key) is { } round && round.Start <= Now ? round : null;

    /// <summary>
    /// What the player has done in this round, if he takes part. Another one may have his prizes already, or wait for those of an earlier
    /// round. So whoever looks at others says which round or day he means.
    /// </summary>
    protected JsonTree? BookOf(Player player) => !player.Notes.frozen ? LastBookOf(player)
        : throw new InvalidOperationException($"This turn hasn't taken {player.Id}. Say of which round or day his book of {Key} shall be.");

    /// <summary>What a lord has done in the last round to which he has come, as long as he isn't paid for it.</summary>
    protected JsonTree? LastBookOf(Player lord) => lord.Notes.GetSubJsonTree(Path);

    /// <summary>What a lord has done in a round, also when it is over.</summary>
    protected JsonTree? BookOf(Player lord, int round) => BooksOf(lord).LastOrDefault(book => book.GetInt(Number) == round);

    /// <summary>What he has done on the day with that end, also when it is over.</summary>
    protected JsonTree DayOf(Player lord, long end) =>
        DaysOf(lord).LastOrDefault(book => book.GetInt64(DayEnd) == end)?.GetTree(Today) ?? JsonTree.Empty;

    /// <summary>His books of all rounds for which somebody still waits to be paid, and of the present one.</summary>
    protected IEnumerable<JsonTree> BooksOf(Player lord) => DaysOf(lord).Where(static book => book.ContainsKey(Number));

    /// <summary>Those, and what is kept of single days.</summary>
    IEnumerable<JsonTree> DaysOf(Player lord) => lord.Notes.GetTree(PaidPath).Values.Append(LastBookOf(lord)).OfType<JsonTree>();

    /// <summary>The player's book for an action, which is refused when the event is over or not yet open to the player.</summary>
    /// <param name="isPlay">Whether it is refused too while only prizes wait.</param>
    protected JsonTree TakeBook(Player player, bool isPlay = false) =>
        BookOf(player) is { } book && (!isPlay || Now < RoundOf(player)!.End) ? book : throw new Refusal("msg_event_end");

    /// <summary>Adds to the event's card among the activities what only the event knows.</summary>
    protected internal virtual void Describe(Player player, JsonTree card) { }

    /// <summary>Adds to the event's entry in the calendar what only the event knows.</summary>
    protected internal virtual void DescribeEntry(Player player, JsonTree entry) { }

    /// <summary>The player's book while the event is played, and none while only prizes wait.</summary>
    protected JsonTree? PlayOf(Player player) => BookOf(player) is { } book && Now < RoundOf(player)?.End ? book : null;

    internal bool IsPlayedBy(Player player) => PlayOf(player) is not null;

    /// <summary>Counts each day of play on which the player is here, once.</summary>
    protected void CountDay(Player player)
    {
        if (player.Gate is null || PlayOf(player)?.GetSubJsonTree(Today) is not { } today || today.ContainsKey(Here))
            return;
        today[Here] = 1;
        Count(player, Deed.Visit, "", 1);
    }

    /// <summary>A part of a book, empty at first.</summary>
    protected static JsonTree Part(JsonTree book, string name) => (book[name] ??= new JsonTree()) as JsonTree ?? new();

    /// <summary>Ends a player's day, and his round.</summary>
    void Pay(Player player, JsonTree book, bool isOver)
    {
        EndDay(player, book, book.GetInt64(DayEnd));
        Keep(player, isOver ? book : JsonTree.Create(DayEnd, book[DayEnd], Today, book[Today]));
        book[Today] = new JsonTree();
        if (!isOver)
            return;
        EndRound(player, book);
        player.Notes.Remove(Path);
    }

    /// <summary>
    /// Friends are paid one after the other, and some are away for weeks. Until all have been paid for a day or a round, what each has done
    /// in it stays as it was, or two would win the same place.
    /// </summary>
    void Keep(Player player, JsonTree done)
    {
        var unpaid = Server.Players.WithAccount.Where(lord => lord != player).Select(LastBookOf).OfType<JsonTree>().ToList();
        var kept = new JsonTree();
        foreach (var book in player.Notes.GetTree(PaidPath).Values.Append(done).OfType<JsonTree>().Where(book => unpaid.Exists(other =>
            other.GetInt64(DayEnd) == book.GetInt64(DayEnd) || other.GetInt(Number) == book.GetInt(Number, -1))))
            kept[$"{book.GetInt64(DayEnd)}"] = book.Clone();
        player.Notes.Remove(PaidPath);
        if (!kept.IsEmpty())
            player.Notes.SetSubJsonTree(PaidPath, kept);
    }

    /// <summary>Writes down what a round begins with for the player.</summary>
    protected virtual void BeginRound(Player player, JsonTree book) { }

    /// <summary>Pays what a day has left. Then the book's part for the day is emptied.</summary>
    /// <param name="end">When the day was over.</param>
    protected virtual void EndDay(Player player, JsonTree book, long end) { }

    /// <summary>Pays what the round has left, and takes its currency back. Then the book goes.</summary>
    protected virtual void EndRound(Player player, JsonTree book) { }
}
