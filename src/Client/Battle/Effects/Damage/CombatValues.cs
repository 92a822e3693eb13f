namespace Crownmere;

/// <summary>The values with which a unit strikes or heals: its own, changed by its effects and by the skill that it uses.</summary>
static class CombatValues
{
    /// <summary>Sums up to a tree that the caller gives back with <see cref="JsonTree.FreeJsonTree"/>.</summary>
    public static JsonTree Sum(JsonTree? naked, JsonTree? naked2, JsonTree? extra, JsonTree? extraPercent, JsonTree? skill)
    {
        var values = JsonTree.AllocateJsonTree();
        values.prototype = naked;
        var percent = JsonTree.AllocateJsonTree();
        Add(percent, skill?.GetSubJsonTree("e_cp_p"), mayFallBelowZero: true);
        Add(percent, extraPercent, mayFallBelowZero: true);
        values.AddByPercent(percent, true);
        JsonTree.FreeJsonTree(percent);
        Add(values, skill?.GetSubJsonTree("e_cp"));
        Add(values, extra);
        Add(values, naked2);
        return values;
    }

    static void Add(JsonTree sum, JsonTree? part, bool mayFallBelowZero = false)
    {
        if (part is not null)
            sum.AddNumberic(part, !mayFallBelowZero);
    }
}
