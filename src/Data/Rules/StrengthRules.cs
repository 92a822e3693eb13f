namespace Crownmere;

/// <summary>How pieces of the lord's equipment are strengthened: how far, how likely, and what is never lost again.</summary>
public static class StrengthRules
{
    const int UsualBlessings = 100;

    /// <summary>The highest level for now.</summary>
    /// <param name="days">The age of the lord's kingdom.</param>
    /// <param name="castle">The level of his castle.</param>
    public static int Highest(ITables tables, long days, int castle) => Levels(tables).Rows
        .Where(level => level.Row.GetInt("openday") <= days && level.Row.GetInt("need_lv") <= castle)
        .Select(static level => int.Parse(level.Id)).DefaultIfEmpty().Max();

    /// <summary>The blessings with which the next attempt at a level succeeds for sure.</summary>
    public static int Blessings(ITables tables, int level) =>
        Levels(tables).GetInt($"{level}.blessing_sum") is > 0 and var sum ? sum : UsualBlessings;

    /// <summary>How likely the next level is. A lucky stone is of use only where it isn't certain.</summary>
    public static double Chance(ITables tables, int level, int blessings) =>
        blessings >= Blessings(tables, level) ? 1 : Levels(tables).GetDouble($"{level + 1}.odds");

    /// <summary>The level to which lucky stones last when every attempt succeeds.</summary>
    public static int Reach(ITables tables, int level, int blessings, long stones, int most)
    {
        for (; level < most; (level, blessings) = (level + 1, 0))
            if (Chance(tables, level, blessings) < 1 && stones-- < 1)
                break;
        return level;
    }

    /// <summary>The level below which a failure can't bring a piece.</summary>
    /// <param name="vip">The lord's VIP level.</param>
    public static int Safe(ITables tables, int level, int vip) => Math.Max(
        Levels(tables).GetInt($"{level}.fail"), tables["payment_vip_effect"].GetInt($"{vip}.vip_effect.lord_eq_lv"));

    /// <summary>Lets two pieces change their strength, and the blessings that failures have brought on the way to more.</summary>
    public static void Exchange(JsonTree one, JsonTree other)
    {
        foreach (var name in (ReadOnlySpan<string>)["lv", "bl", "bt"])
            (one[name], other[name]) = (other.GetInt(name), one.GetInt(name));
    }

    /// <summary>What it costs to go from one level to another when every attempt succeeds.</summary>
    public static JsonTree Price(ITables tables, int from, int to)
    {
        var price = new JsonTree();
        for (var level = from + 1; level <= to; level++)
            price.AddNumberic(Levels(tables).GetTree($"{level}.need"));
        return price;
    }

    static JsonTree Levels(ITables tables) => tables["lord_eq_str"];
}
