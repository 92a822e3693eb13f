namespace Crownmere;

/// <summary>The lord's energy for hunts. Time brings it back up to a limit; draughts go beyond it.</summary>
public static class EnergyRules
{
    /// <param name="more">The bonus that raises the limit.</param>
    public static int Full(ITables tables, float more) => tables["tolvar_rule"].GetInt("base_energy") + (int)more;

    /// <summary>Seconds in which a point comes back.</summary>
    /// <param name="faster">The bonus that shortens them.</param>
    public static float Period(ITables tables, float faster) => tables["tolvar_rule"].GetInt("time_recover") is > 0 and var points
        ? tables["tolvar_rule"].GetInt("time_fresh") / (1 + faster) / points : float.MaxValue;

    /// <summary>What one point of surplus experience brings.</summary>
    public static int ForExperience(ITables tables) => Math.Max(1, tables["tolvar_rule"].GetInt("lord_exp_cost"));

    /// <summary>How much experience may still become energy on a day.</summary>
    /// <param name="surplus">What the lord has beyond the last level.</param>
    /// <param name="today">The energy that he has had for it today.</param>
    public static long MostExperience(ITables tables, long surplus, long today) =>
        Math.Min(surplus, (tables["tolvar_rule"].GetInt64("lord_exp_limit") - today) / ForExperience(tables));

    /// <param name="stored">What was left.</param>
    /// <param name="since">When.</param>
    public static int At(ITables tables, int stored, long since, long now, float more, float faster) =>
        Recovery.Nearest(stored, since, now, Full(tables, more), Period(tables, faster));

    /// <summary>Since when the next point comes back, to keep with what there is now, so that no time is lost.</summary>
    public static long Since(ITables tables, int stored, long since, long now, float more, float faster)
    {
        var there = At(tables, stored, since, now, more, faster);
        // The last point may have come a little early, and then the next one begins a little later.
        return there >= Full(tables, more) ? now : there > stored ? since + (long)((there - stored) * Period(tables, faster)) : since;
    }
}
