namespace Crownmere;

/// <summary>Some packs hold more for players who come back after a long time.</summary>
public static class ReturnGifts
{
    const string Family = "return_gift", Growing = "2";

    /// <summary>How many times as much such a pack holds; 1 for all others.</summary>
    /// <param name="rules">The table "tolvar_rule".</param>
    public static float Factor(JsonTree pack, JsonTree rules, int daysAway) =>
        pack.GetString("type") != Family || pack.GetString("sort") != Growing || rules.GetSubJsonTree("return_gift_discount") is not { } factors ? 1
            : factors.GetKeys().FindLast(days => int.Parse(days, System.Globalization.CultureInfo.InvariantCulture) <= daysAway) is { } step ? factors.GetFloat(step) : 1;

    /// <summary>How many come on top, in whole percents and rounded up.</summary>
    public static long More(long count, float factor) =>
        (long)Math.Ceiling(count * Math.Round((decimal)factor * 100, MidpointRounding.ToEven) / 100) - count;
}
