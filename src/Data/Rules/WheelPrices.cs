namespace Crownmere;

/// <summary>What the daily wheel costs: the first turn of a day nothing, the second less than all that follow.</summary>
public static class WheelPrices
{
    /// <param name="turned">How often it was turned today.</param>
    public static long Of(ITables tables, long turned, long times)
    {
        var (rules, full) = (tables["tolvar_rule"], times - Math.Clamp(2 - turned, 0, times));
        return full * rules.GetInt64("turntable_cost") + (turned <= 1 && turned + times > 1 ? rules.GetInt64("second_cost") : 0);
    }
}
