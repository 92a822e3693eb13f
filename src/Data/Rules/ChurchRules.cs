namespace Crownmere;

/// <summary>What the church holds, how fast its well fills, and what it asks for the lives of soldiers.</summary>
public static class ChurchRules
{
    /// <summary>Holy water among the prices to which a player agrees. It stays in the church's well.</summary>
    public const string HolyWater = "water";

    /// <param name="effect">"effect" of the church's level.</param>
    public static long WaterLimit(JsonTree effect, float buff) => (long)MathF.Round((1 + buff) * effect.GetInt("water_limit"));

    /// <summary>What the well gives in a minute.</summary>
    public static long WaterSpeed(JsonTree effect, float buff) => (long)MathF.Round((1 + buff) * effect.GetFloat("gather_spd"));

    /// <summary>The water in a flask: what the well gives in its time.</summary>
    public static long Flask(JsonTree effect, float buff, long seconds) =>
        (long)MathF.Ceiling((1 + buff) * effect.GetFloat("gather_spd") * MathF.Ceiling(seconds / (float)Span.Minute));

    /// <summary>What a full well still gives, more to a lord of a high VIP level.</summary>
    public static long FullWaterSpeed(ITables tables, long speed, int vip) => (long)((decimal)tables["tolvar_rule"]
        .GetFloat(vip < tables["tolvar_rule"].GetInt("svip_limit") ? "additional_speed" : "svip_speed") * speed);

    /// <param name="more">Souls that a bonus adds.</param>
    /// <param name="buff">By which part it grows.</param>
    public static int SoulLimit(JsonTree effect, float more, float buff) =>
        (int)more + (int)MathF.Ceiling((1 + buff) * effect.GetInt("soldier_soul_limit"));

    /// <summary>What is left of a price while a discount runs; one without an end runs on.</summary>
    public static float Discount(JsonTree? view, long now) =>
        view is null || view.GetInt64("discount_etime") is >= 1 and var end && now >= end ? 1 : view.GetFloat("discount", 1);

    /// <summary>The water for a number of soldiers of one kind, before any bonus.</summary>
    public static long Water(long count, long each, float discount = 1) => (long)((decimal)discount * count * each);

    /// <summary>What a bonus leaves of a price.</summary>
    public static long Saved(long water, float buff) => (long)(water / (1 + (decimal)buff));

    /// <summary>The water for a group in the emergency room, with all that makes it less.</summary>
    /// <param name="each">For one soldier.</param>
    public static long Rescue(long count, long each, float discount, float buff) => Saved(Water(count, each, discount), buff);

    /// <summary>As many of a group as the water suffices for.</summary>
    public static long Saveable(long count, long each, float discount, float buff, long water)
    {
        var none = 0L;
        while (none < count)
        {
            var half = (none + count + 1) / 2;
            if (Rescue(half, each, discount, buff) <= water)
                none = half;
            else
                count = half - 1;
        }
        return count;
    }

    /// <summary>The price and the strength of the next use of the light. The last one goes for all later ones.</summary>
    /// <param name="used">How often it was used already.</param>
    public static JsonTree? Light(ITables tables, int used)
    {
        var rows = tables["icu_light_rule"];
        var step = rows.GetKeys().ConvertAll(static key => key.ToInt() ?? 0)
            .Where(number => number <= used + 1).DefaultIfEmpty().Max();
        return rows.GetSubJsonTree($"{step}");
    }

    /// <summary>How many of a group the light brings back.</summary>
    public static long Lit(long count, float rate) => (long)decimal.Ceiling(count * (decimal)rate);
}
