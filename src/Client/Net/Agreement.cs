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

    /// <param name="prices">They count together with what he has agreed to before, for the same purchase.</param>
    /// <param name="then">Asks for what is bought.</param>
    public static void To(IEnumerable<(string Id, long Amount)> prices, Action then)
    {
        var (outer, own) = (s_prices, new JsonTree());
        foreach (var (id, amount) in prices)
            own.AddInt64(id, amount);
        s_prices = outer?.Clone() ?? new();
        s_prices.Merge(own);
        try
        {
            then();
        }
        finally
        {
            s_prices = outer;
        }
    }

    /// <summary>
    /// What the player has just agreed to, for a screen that goes on from here and asks the server later; null for nothing. It runs
    /// what it is given as <see cref="To"/> does.
    /// </summary>
    public static Action<Action>? Present
    {
        get
        {
            var agreed = s_prices?.GetKeys().ConvertAll(static id => (id, s_prices.GetInt64(id)));
            return agreed is null ? null : then => To(agreed, then);
        }
    }

    /// <summary>What the player has agreed to still holds when he has answered a question.</summary>
    /// <param name="then">What his answer leads to.</param>
    public static Action AfterQuestion(Action then) => Present is { } agreed ? () => agreed(then) : then;

    /// <summary>Adds to a request what the player has agreed to.</summary>
    internal static JsonTree AddTo(JsonTree request)
    {
        if (s_prices is null)
            return request;
        request[Field] = s_prices;
        if (s_prices.GetInt64("D") > 0)
            LastClick.Finish(bearsSlowOne: true);
        return request;
    }
}
