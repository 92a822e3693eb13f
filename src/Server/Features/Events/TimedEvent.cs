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

    /// <summary>Whoever was away for longer finds others with what they have done since.</summary>
    const int DaysKept = 14;

    const long AllDays = long.MaxValue;

    /// <summary>The round for which somebody is paid at this moment, and the end of the day if it is for that.</summary>
    (int Number, long End)? m_paid;

    /// <summary>The event's name, by which the calendar knows it.</summary>
    internal string Key => key;

    string Path => PathOf(key);

    /// <summary>Where a player's notes have his book as it was at the end of each of his last days.</summary>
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
        if (m_paid is not (var number, var end))
            return book is null || !player.Notes.frozen || book.GetInt64(DayEnd) >= Now ? book
                : book.GetInt(Number) == RoundOf(player)?.Number ? WithoutDay(book) : null;
        // Of all his days the last one counts that was over by then.
        var last = player.Notes.GetTree(PaidPath).Values.OfType<JsonTree>().Prepend(book).OfType<JsonTree>()
            .Where(one => one.GetInt(Number) == number && one.GetInt64(DayEnd) <= end).MaxBy(static one => one.GetInt64(DayEnd));
        return last is null || end == AllDays || last.GetInt64(DayEnd) == end ? last : WithoutDay(last);
    }

    /// <summary>The book of a player who wasn't here on a later day, for those who only look at him.</summary>
    static JsonTree WithoutDay(JsonTree book)
    {
        var rest = book.Clone();
        rest[Today] = new JsonTree();
        return rest;
    }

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

    /// <summary>
    /// Ends a player's day, and his round. Players are paid one after the other: what he had done is kept for those who come later, or two
    /// would win the same place.
    /// </summary>
    void Pay(Player player, JsonTree book, bool isOver)
    {
        var (before, outer) = (Server.Players.WithAccount.Skip(1).Any() ? book.Clone() : null, m_paid);
        m_paid = (book.GetInt(Number), book.GetInt64(DayEnd));
        try
        {
            EndDay(player, book, book.GetInt64(DayEnd));
            book[Today] = new JsonTree();
            if (isOver)
            {
                m_paid = (book.GetInt(Number), AllDays);
                EndRound(player, book);
                player.Notes.Remove(Path);
            }
        }
        finally
        {
            m_paid = outer;
        }
        if (before is null)
            return;
        player.Notes.SetSubJsonTree($"{PaidPath}.{before.GetInt64(DayEnd)}", before);
        var days = player.Notes.GetTree(PaidPath);
        days.GetKeys().SkipLast(DaysKept).ToList().ForEach(day => days.Remove(day));
    }

    /// <summary>Writes down what a round begins with for the player.</summary>
    protected virtual void BeginRound(Player player, JsonTree book) { }

    /// <summary>Pays what a day has left. Then the book's part for the day is emptied.</summary>
    /// <param name="end">When the day was over.</param>
    protected virtual void EndDay(Player player, JsonTree book, long end) { }

    /// <summary>Pays what the round has left, and takes its currency back. Then the book goes.</summary>
    protected virtual void EndRound(Player player, JsonTree book) { }
}
