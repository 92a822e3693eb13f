namespace Crownmere;

/// <summary>What it costs to let diamonds stand in for time, goods and items.</summary>
public static class DiamondPrices
{
    /// <summary>Seconds have a price like goods.</summary>
    public const string Time = "T";

    const int Tiers = 13;

    /// <summary>
    /// The price of an amount of a resource, of a number of seconds, or of some items; 0 for what isn't for sale. The more of a resource
    /// at once, the cheaper, and less never costs more than a larger amount.
    /// </summary>
    public static long Of(ITables tables, string id, long amount)
    {
        if (amount <= 0)
            return 0;
        if (tables["f_res_buy"].GetSubJsonTree(id) is not { } row)
            return OfItem(tables, id) * amount;
        var first = Enumerable.Range(1, Tiers).FirstOrDefault(tier => Limit(tier) >= amount, Tiers);
        return Enumerable.Range(first, Tiers - first + 1)
            .Min(tier => (long)Math.Max(1, 1 / Rate(tier) * (tier == first ? amount : Limit(tier - 1) + 1)));

        long Limit(int tier) => row.GetInt64($"limit_num{tier}");

        float Rate(int tier) => row.GetFloat($"num{tier}") is var own and > 0 ? own : row.GetFloat($"num{Tiers}");
    }

    /// <summary>The price of one item; 0 for one that isn't for sale.</summary>
    public static int OfItem(ITables tables, string id) => tables["item_sell"].GetInt(id + ".D_purchase");

    /// <summary>The price of work that is done at once.</summary>
    /// <param name="seconds">The time that it would take.</param>
    /// <param name="missing">What it takes and the player lacks.</param>
    public static long AtOnce(ITables tables, long seconds, IEnumerable<(string Id, long Amount)> missing) =>
        Of(tables, Time, seconds) + missing.Sum(one => Of(tables, one.Id, one.Amount));
}
