namespace Crownmere;

/// <summary>What captured lords are worth to the army of whoever holds them.</summary>
public static class PrisonRules
{
    /// <summary>What awaits a captive.</summary>
    public const int HeldForRansom = 2, Poisoned = 3, Condemned = 4;

    /// <summary>So long a captive lives at most who is poisoned or condemned.</summary>
    public const int LastHours = 8 * Span.Hour;

    /// <summary>The prison's level from which they are worth anything.</summary>
    public const int PaysFrom = 30;

    /// <summary>The bonus of a prison; the captive with the highest level decides. Null when there is none.</summary>
    public static JsonTree? Bonus(ITables tables, int level, int captive) =>
        captive < 1 ? null : tables["tolvar_imprison_effect"].Values.OfType<JsonTree>().LastOrDefault(row =>
            row.GetInt("B25_lv") <= level && row.GetInt("imprison_low_lv") <= captive && captive <= row.GetInt("imprison_limit_lv"));
}
