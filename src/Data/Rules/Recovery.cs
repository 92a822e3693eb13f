namespace Crownmere;

/// <summary>A count that comes back by itself: client and server keep what was left and since when, and reckon the rest alike.</summary>
public static class Recovery
{
    /// <param name="stored">What was left. More than time gives back stays as it is.</param>
    /// <param name="start">When the next one began to come back.</param>
    /// <param name="most">The most that time gives back.</param>
    /// <param name="period">Seconds to each.</param>
    public static int Count(int stored, long start, long now, int most, int period) =>
        stored >= most ? stored : (int)Math.Min(most, stored + Periods(start, now, period));

    /// <summary>What has come back of a count that rests until it is first spent: without a start nothing does.</summary>
    public static int CountOnceBegun(int stored, long start, long now, int most, int period) =>
        stored >= most || start < 1 || start >= now ? stored : Count(stored, start, now, most, period);

    /// <summary>What has come back of a count of which half of the next one is enough, once the first has come back.</summary>
    public static int Nearest(int stored, long start, long now, int most, float period) =>
        stored >= most || period <= 0 || period >= now - start ? stored
            : (int)Math.Min(most, stored + MathF.Round((now - start) / period));

    /// <summary>Seconds until the next one.</summary>
    public static int ToNext(long start, long now, int period) => period < 1 ? 0 : (int)(period - (now - start) % period);

    /// <summary>The start to keep when a count changes, so that the time that has already passed isn't lost.</summary>
    public static long StartAfter(int before, long start, long now, int most, int period) =>
        before >= most || period < 1 || start < 1 || start > now ? now : start + Periods(start, now, period) * period;

    static long Periods(long start, long now, int period) => period < 1 ? 0 : (now - start) / period;
}
