namespace Crownmere;

/// <summary>What soldiers and traps cost, how long they take, and how many of them can begin together.</summary>
public static class TrainingRules
{
    /// <summary>The bonus that makes a kind of soldiers cheaper.</summary>
    public static string Saving(ITables tables, string soldier) =>
        $"{tables["soldier"].GetInt(soldier + ".type")}_{tables["soldier"].GetInt(soldier + ".grade")}_cr";

    /// <summary>What one costs, in fractions; see <see cref="WholePrice"/>.</summary>
    /// <param name="saved">What <see cref="Saving"/> is worth.</param>
    public static JsonTree Price(ITables tables, string soldier, float saved) => Save(Goods(tables, soldier), saved);

    /// <summary>What it costs to make one of another. Of what the better one needs less, nothing comes back.</summary>
    public static JsonTree RisePrice(ITables tables, string from, string to, float saved)
    {
        var (old, better, more) = (Goods(tables, from), Goods(tables, to), new JsonTree());
        foreach (var (good, _) in better)
            more[good] = Math.Max(0, better.GetFloat(good) - old.GetFloat(good));
        return Save(more, saved);
    }

    /// <summary>What a bonus leaves of the price of one.</summary>
    public static JsonTree Save(JsonTree goods, float saved)
    {
        var price = new JsonTree();
        foreach (var (good, _) in goods)
            price[good] = goods.GetFloat(good) / (1 + saved);
        return price;
    }

    /// <param name="faster">The bonus that shortens it.</param>
    public static int Seconds(ITables tables, string soldier, long count, float faster) =>
        (int)MathF.Round(tables["soldier"].GetInt(soldier + ".train_time") * count / (1 + faster));

    public static int RiseSeconds(ITables tables, string from, string to, long count, float faster) =>
        Seconds(tables, to, count, faster) - Seconds(tables, from, count, faster);

    /// <summary>How many soldiers a barracks trains together.</summary>
    /// <param name="barracks">The row of its level.</param>
    /// <param name="more">The bonus that adds to them.</param>
    public static int Most(JsonTree barracks, float more) => (int)MathF.Round(barracks.GetInt("effect.every_soldier_limit") * (1 + more));

    /// <summary>What traps cost at once: diamonds pay for the time, and for the whole of each good of which there is too little.</summary>
    /// <param name="goods">What they cost together.</param>
    public static long TrapDiamonds(ITables tables, IEnumerable<(string Id, long Amount)> goods, long seconds, Func<string, long> owned) =>
        DiamondPrices.AtOnce(tables, seconds, goods.Where(good => owned(good.Id) < good.Amount));

    static JsonTree Goods(ITables tables, string soldier) => tables["soldier"].GetTree(soldier + ".need_res");
}
