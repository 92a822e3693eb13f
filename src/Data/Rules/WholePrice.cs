namespace Crownmere;

/// <summary>A single thing can cost fractions of a good; only the price of all together is rounded, halves to the even neighbour.</summary>
public static class WholePrice
{
    /// <param name="each">What one costs.</param>
    public static long Of(JsonTree each, string good, double count) => (long)Math.Round(each.GetDouble(good) * count);
}
