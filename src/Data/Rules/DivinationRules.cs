namespace Crownmere;

/// <summary>What client and server both know of the divination.</summary>
public static class DivinationRules
{
    /// <summary>The part of a table that counts for an event of such an age: its keys are the days from which each part does.</summary>
    public static JsonTree? TierOf(JsonTree? table, int days)
    {
        var from = 1;
        foreach (var key in table?.GetKeys() ?? [])
            if (key.ToInt() is { } day && day > from && day <= days)
                from = day;
        return table?.GetSubJsonTree($"{from}");
    }

    /// <summary>What new cards cost after some were turned: nothing once the great prize was among them.</summary>
    /// <param name="turned">The ids of the cards.</param>
    public static int DealCost(ITables tables, JsonTree? cards, IReadOnlyCollection<string> turned) =>
        turned.Any(card => cards?.GetInt(card + ".big_gift") == 1) ? 0 : tables["tolvar_rule"].GetInt($"poker_refresh.{turned.Count}");
}
