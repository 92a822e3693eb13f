namespace Crownmere;

/// <summary>What a VIP level brings.</summary>
public static class VipRules
{
    /// <summary>Seconds at the end of a build or a research that are free.</summary>
    public static int FreeSeconds(ITables tables, int level) => tables["payment_vip_effect"].GetInt($"{level}.vip_effect.free_time");

    /// <summary>The points for coming, more for coming day after day.</summary>
    /// <param name="days">How many days in a row.</param>
    public static int Points(ITables tables, int level, int days)
    {
        var row = tables["payment_vip_effect"].GetTree($"{level}");
        return row.GetInt("login_score") + Math.Max(0, days - 1) * row.GetInt("continue_score");
    }
}
