namespace Crownmere;

/// <summary>How soldiers stand in battle. The kind in front strikes harder.</summary>
/// <param name="Id">Its number, from 1.</param>
/// <param name="Research">The technology that teaches it; "" for the one that everybody knows.</param>
/// <param name="Kinds">The kinds of soldiers from front to back: the "type" of their rows.</param>
public sealed record TroopFormation(int Id, string Research, int[] Kinds)
{
    /// <summary>How much harder the kind in front strikes.</summary>
    public const double Bonus = 0.1;

    public static IReadOnlyList<TroopFormation> All { get; } =
        [new(1, "", [1, 3, 5, 2, 4]), new(2, "BTCM5", [3, 1, 5, 2, 4]), new(3, "BTCM6", [5, 3, 1, 2, 4])];

    /// <summary>Whether a lord can use it: its technology is fully researched.</summary>
    /// <param name="technologies">The table "tolvar_technology".</param>
    /// <param name="researched">The lord's level of each technology.</param>
    public bool IsKnown(JsonTree technologies, JsonTree? researched) => Research == ""
        || JsonTreeEx.GetJsonRecursive(technologies, Research) is { Count: > 0 } levels && researched?.GetInt(Research) >= levels.Count - 1;
}
