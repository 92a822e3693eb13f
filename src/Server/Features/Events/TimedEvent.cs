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

    /// <summary>The book for which its player is paid at this moment.</summary>
    JsonTree? m_paid;

    /// <summary>The event's name, by which the calendar knows it.</summary>
    internal string Key => key;

    string Path => PathOf(key);

    /// <summary>Where a player's notes have his book as it was at the end of his last day, and of his last round.</summary>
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
    /// What the player has done in this round, if he takes part. While somebody is paid for a day or a round, it is what the player had
    /// done by then.
    /// </summary>
    protected JsonTree? BookOf(Player player)
    {
        var book = player.Notes.GetSubJsonTree(Path);
        if (m_paid is { } paid)
            foreach (var before in player.Notes.GetTree(PaidPath).Values.OfType<JsonTree>())
                if (before.GetInt(Number) == paid.GetInt(Number)
                    && (before.GetInt64(DayEnd) == paid.GetInt64(DayEnd) || book?.GetInt(Number) != paid.GetInt(Number)))
                    return before;
        return book is not null && player.Notes.frozen && book.GetInt64(DayEnd) < (m_paid?.GetInt64(DayEnd) ?? Now)
            ? WithoutDay(player, book) : book;
    }

    /// <summary>The book of a player who hasn't been here since the day in it, for those who only look at him.</summary>
    JsonTree? WithoutDay(Player player, JsonTree book)
    {
        if (book.GetInt(Number) != (m_paid?.GetInt(Number) ?? RoundOf(player)?.Number))
            return null;
        var rest = book.Clone();
        rest[Today] = new JsonTree();
        return rest;
    }

    /// <summary>The same for an action, which is refused when the event is over or not yet open to the player.</summary>
    /// <param name="isPlay">Whether it is refused too while only prizes wait.</param>
    protected JsonTree TakeBook(Player player, bool isPlay = false) =>
        BookOf(player) is { } book && (!isPlay || Now < RoundOf(player)!.End) ? book : throw new Refusal("msg_event_end");

    /// <summary>Adds to the event's card among the activities what only the event knows.</summary>
    protected internal virtual void Describe(Player player, JsonTree card) { }

    /// <summary>The same for its entry in the calendar.</summary>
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

    /// <summary>
    /// Ends a player's day, and his round. Players are paid one after the other: what he had done is kept for those who come later, or two
    /// would win the same place.
    /// </summary>
    void Pay(Player player, JsonTree book, bool isOver)
    {
        var (before, outer) = (Server.Players.WithAccount.Skip(1).Any() ? book.Clone() : null, m_paid);
        m_paid = book;
        try
        {
            EndDay(player, book, book.GetInt64(DayEnd));
            book[Today] = new JsonTree();
            if (isOver)
            {
                EndRound(player, book);
                player.Notes.Remove(Path);
            }
        }
        finally
        {
            m_paid = outer;
        }
        foreach (var part in before is null ? [] : isOver ? (ReadOnlySpan<string>)["day", "round"] : ["day"])
            player.Notes.SetSubJsonTree($"{PaidPath}.{part}", before!.Clone());
    }

    /// <summary>Writes down what a round begins with for the player.</summary>
    protected virtual void BeginRound(Player player, JsonTree book) { }

    /// <summary>Pays what a day has left. Then the book's part for the day is emptied.</summary>
    /// <param name="end">When the day was over.</param>
    protected virtual void EndDay(Player player, JsonTree book, long end) { }

    /// <summary>Pays what the round has left, and takes its currency back. Then the book goes.</summary>
    protected virtual void EndRound(Player player, JsonTree book) { }
}
