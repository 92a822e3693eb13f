namespace Crownmere;

/// <summary>How many goods lords may send to their allies. The embassy decides how many arrive, and takes its tax from them.</summary>
public static class TransportRules
{
    /// <summary>From this level of the castle on, a lord may send all that he has.</summary>
    const int FreeFrom = 15;

    /// <summary>The order in which an army's message names them.</summary>
    public static IReadOnlyList<string> Goods { get; } = ["R", "S", "W", "I", "G"];

    /// <summary>How much may arrive.</summary>
    /// <param name="embassy">The row of its level.</param>
    /// <param name="more">The bonus that adds to what the embassy allows.</param>
    public static int Limit(JsonTree embassy, float more) => embassy.GetInt("effect.transport_limit") + (int)more;

    /// <summary>So much can be sent that the rest after the tax is what may arrive.</summary>
    public static int Most(int limit, float rate) => (int)MathF.Round(limit / (1 - rate));

    public static int Tax(int amount, float rate) => (int)MathF.Round(rate * amount);

    /// <summary>How much of a good stays in the storehouse.</summary>
    /// <param name="good">Its id.</param>
    /// <param name="storehouse">The row of the storehouse's level.</param>
    /// <param name="bonus">What the lord's cellars add: 0.1 is a tenth more.</param>
    /// <param name="castle">The level of his castle.</param>
    public static long Kept(string good, JsonTree? storehouse, float bonus, int castle) =>
        castle >= FreeFrom ? 0 : Hidden(good, storehouse, bonus);

    /// <summary>How much of a good robbers don't find there.</summary>
    public static long Hidden(string good, JsonTree? storehouse, float bonus) =>
        (long)((storehouse?.GetInt64("effect.limit_" + good.ToLowerInvariant()) ?? 0) * (1 + bonus));
}
