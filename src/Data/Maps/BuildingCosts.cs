namespace Crownmere;

/// <summary>What the buildings of alliances cost.</summary>
public static class BuildingCosts
{
    /// <param name="goods">How much of each good, before anything is saved.</param>
    /// <param name="saved">What the alliance's skills and its many flags save.</param>
    public static JsonTree Of(JsonTree? goods, float saved)
    {
        var costs = goods?.Clone() ?? new();
        foreach (var good in costs.GetKeys())
            costs[good] = (int)MathF.Ceiling(costs.GetInt(good) / (1 + saved));
        return costs;
    }

    /// <summary>How much less the next flag costs.</summary>
    /// <param name="table">The table "union_flag_discount".</param>
    /// <param name="flags">How many there are.</param>
    public static float Discount(JsonTree table, int flags) => table.Values.OfType<JsonTree>()
        .FirstOrDefault(row => row.GetInt("min") <= flags + 1 && row.GetInt("max") >= flags + 1)?.GetFloat("res_discount") ?? 0;
}
