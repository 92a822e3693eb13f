namespace Crownmere;

/// <summary>The lords of a kingdom rebuild the ancient realm together, stage by stage.</summary>
public static class RebuildingRules
{
    static readonly string[] s_costs =
        ["donate_cost_res", "donate_cost_ghost", "donate_cost_g", "donate_cost_4", "donate_cost_5", "donate_cost_6"];

    /// <summary>They are found with the monsters of the realm and are good for nothing else.</summary>
    public static IReadOnlyList<string> Materials { get; } = ["GHOST", "DV_HE", "DV_S", "DV_HA", "DV_FO", "DV_TO", "DV_BL"];

    /// <summary>0 when there are none.</summary>
    public static int LastStage(ITables tables) =>
        tables["ancient_unity"].GetKeys().Select(static stage => int.Parse(stage)).DefaultIfEmpty().Max();

    /// <summary>The column of "tolvar_rule" that says what a stage accepts, and how much of it for one gift; "" for no stage.</summary>
    public static string CostsOf(int stage) => s_costs.ElementAtOrDefault(stage - 1) ?? "";

    /// <summary>The materials that a stage accepts. Monsters of the realm guard them, besides what they guard elsewhere.</summary>
    public static List<string> Found(ITables tables, int stage) =>
        CostsOf(stage) is { Length: > 0 } costs ? tables["tolvar_rule"].GetTree(costs).GetKeys().FindAll(Materials.Contains) : [];
}
