namespace Crownmere;

/// <summary>
/// What the player has just agreed to pay. Whatever is asked of the server meanwhile says so, and the server refuses to take more:
/// <code>
/// Agreement.To([("D", price)], () => Ask("WellAction.clean"));
/// </code>
/// </summary>
public static class Agreement
{
    /// <summary>The server refuses a price that has risen since the screen showed it.</summary>
    public const string Dearer = "price_has_risen";

    const string Field = "agreed";

    static JsonTree? s_prices;

    /// <param name="then">Asks for what is bought.</param>
    public static void To(IEnumerable<(string Id, long Amount)> prices, Action then)
    {
        var outer = s_prices;
        s_prices = new();
        foreach (var (id, amount) in prices)
            s_prices.AddInt64(id, amount);
        try
        {
            then();
        }
        finally
        {
            s_prices = outer;
        }
    }

    /// <summary>Adds to a request what the player has agreed to.</summary>
    internal static void AddTo(JsonTree request)
    {
        if (s_prices is not null)
            request[Field] = s_prices;
    }
}
