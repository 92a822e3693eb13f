namespace Crownmere;

/// <summary>What it takes to heal soldiers, and to mend traps.</summary>
public static class Healing
{
    /// <summary>The goods for some soldiers. Each kind of them is rounded down by itself.</summary>
    /// <param name="patients">How many of each kind.</param>
    /// <param name="rate">What a war leaves of the price.</param>
    /// <param name="saved">The bonus that makes it cheaper.</param>
    public static JsonTree Price(ITables tables, JsonTree patients, float rate, float saved)
    {
        var price = new JsonTree();
        foreach (var (good, amount) in Goods(tables, patients))
            price.AddInt64(good, (long)MathF.Floor(amount * rate / (1 + saved)));
        return price;
    }

    /// <summary>The goods for some traps. Only all together are rounded.</summary>
    public static JsonTree TrapPrice(ITables tables, JsonTree traps)
    {
        var price = new JsonTree();
        foreach (var (good, amount) in Goods(tables, traps))
            price[good] = price.GetDouble(good) + amount;
        foreach (var good in price.GetKeys())
            price[good] = WholePrice.Of(price, good, 1);
        return price;
    }

    /// <summary>How long either takes, in whole seconds.</summary>
    /// <param name="faster">The bonus that shortens it.</param>
    public static long Seconds(ITables tables, JsonTree units, float faster = 0)
    {
        var kinds = tables["soldier"];
        return (long)(units.GetKeys().Sum(id =>
            kinds.GetInt(id + ".train_time") * kinds.GetFloat(id + ".time_cost_rate") * units.GetInt64(id)) / (1 + faster));
    }

    /// <summary>Beds for wounded soldiers.</summary>
    /// <param name="hospital">The row of its level.</param>
    /// <param name="more">The bonus by which they grow.</param>
    public static int Beds(JsonTree hospital, float more) => (int)MathF.Round((1 + more) * hospital.GetInt("effect.contain_ws_num"));

    /// <summary>Who of the fallen finds a bed. The best are carried in first.</summary>
    /// <param name="rest">Those for whom there is none.</param>
    public static JsonTree InBeds(ITables tables, JsonTree fallen, long beds, out JsonTree rest)
    {
        (var saved, rest) = (new JsonTree(), new JsonTree());
        foreach (var id in fallen.GetKeys().OrderByDescending(id => tables["soldier"].GetInt(id + ".grade")))
        {
            var count = Math.Clamp(beds, 0, fallen.GetInt64(id));
            if (count > 0)
                saved[id] = count;
            if (fallen.GetInt64(id) > count)
                rest[id] = fallen.GetInt64(id) - count;
            beds -= count;
        }
        return saved;
    }

    static IEnumerable<(string Good, float Amount)> Goods(ITables tables, JsonTree units)
    {
        foreach (var id in units.GetKeys())
        {
            var kind = tables["soldier"].GetTree(id);
            foreach (var (good, _) in kind.GetTree("need_res"))
                yield return (good, kind.GetInt("need_res." + good) * kind.GetFloat("heal_cost_rate") * units.GetInt64(id));
        }
    }
}
