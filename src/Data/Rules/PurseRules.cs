using System.Collections.Frozen;

namespace Crownmere;

/// <summary>What lies in a lord's purse and not in his bag, by the ids of the table "item".</summary>
public static class PurseRules
{
    static readonly FrozenSet<string> s_money = ["W", "S", "R", "I", "G", "D", "M", "HEP", "H_DUST", "HCOIN", "D_R", "CCP"];

    /// <summary>Wood, stone, food, iron and gold, which a city yields, in the order of all screens.</summary>
    public static IReadOnlyList<string> Goods { get; } = ["W", "S", "R", "I", "G"];

    public static bool Holds(string id) => s_money.Contains(id);
}
