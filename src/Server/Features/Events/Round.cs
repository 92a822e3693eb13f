namespace Crownmere.Server;

/// <summary>One time that an event comes round. It is played until its end; then its prizes wait until it is gone.</summary>
/// <param name="Number">0 for the first.</param>
public sealed record Round(int Number, long Start, long End, long Gone)
{
    /// <summary>The round that goes on, or else the next one; none when the event won't come again.</summary>
    /// <param name="row">How often it comes, from the table "event_schedule".</param>
    /// <param name="since">The midnight from which its days count.</param>
    public static Round? At(JsonTree row, long since, long now)
    {
        var (every, play) = (row.GetInt64("every") * Span.Day, row.GetInt64("play") * Span.Day);
        var (first, length) = (since + row.GetInt64("first") * Span.Day, play + row.GetInt64("claim") * Span.Day);
        var number = every == 0 ? 0 : Math.Max(0, now - first) / every;
        if (now >= first + number * every + length)
        {
            if (every == 0)
                return null;
            number++;
        }
        var start = first + number * every;
        return new((int)number, start, start + play, start + length);
    }

    public Round Earlier(long seconds) => new(Number, Start - seconds, End - seconds, Gone - seconds);

    /// <summary>One that is over.</summary>
    /// <param name="every">So many seconds lie between the beginnings of two.</param>
    public Round Earlier(int number, long every) => (this with { Number = number }).Earlier((Number - number) * every);

    /// <summary>1 on its first day.</summary>
    public int DayAt(long now) => (int)((now - Start) / Span.Day) + 1;

    public long StartOf(int day) => Start + (day - 1L) * Span.Day;
}
