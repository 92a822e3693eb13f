namespace Crownmere;

/// <summary>What the buildings of alliances cost.</summary>
public static class BuildingCosts
{
    /// <param name="building">Its row in the table "union_build".</param>
    /// <param name="isAncient">In the ancient realm some goods differ.</param>
    /// <param name="saved">What the alliance's skills and its many flags save.</param>
    public static JsonTree Of(JsonTree? building, bool isAncient, float saved)
    {
        var costs = building?.GetSubJsonTree("need_ures")?.Clone() ?? new();
        if (isAncient && building?.GetSubJsonTree("ancient_need_ures") is { } others)
            costs.Merge(others);
        foreach (var good in costs.GetKeys())
            costs[good] = (int)MathF.Ceiling(costs.GetInt(good) / (1 + saved));
        return costs;
    }

    /// <summary>How many flags an alliance can have.</summary>
    /// <param name="more">The bonus that adds some.</param>
    public static int MostFlags(ITables tables, float more) => tables["tolvar_rule"].GetInt("flag_limit") + (int)more;

    /// <summary>How much less the next flag costs.</summary>
    /// <param name="flags">How many there are.</param>
    public static float Discount(ITables tables, int flags) =>
        Steps.RowAt(tables["union_flag_discount"], flags + 1, "min", "max")?.GetFloat("res_discount") ?? 0;
}
