namespace Crownmere;

/// <summary>What it takes to heal soldiers.</summary>
public static class Healing
{
    /// <summary>The goods for some soldiers. Each kind of them is rounded down by itself.</summary>
    /// <param name="patients">How many of each kind.</param>
    /// <param name="kinds">Gives the row of a kind in the table "soldier".</param>
    /// <param name="rate">What a war leaves of the price.</param>
    /// <param name="saved">The bonus that makes it cheaper.</param>
    public static JsonTree Price(JsonTree patients, Func<string, JsonTree> kinds, float rate, float saved)
    {
        var price = new JsonTree();
        foreach (var id in patients.GetKeysArray())
        {
            var kind = kinds(id);
            var goods = kind.GetSubJsonTree("need_res")!;
            foreach (var good in goods.GetKeysArray())
            {
                var whole = goods.GetInt(good) * kind.GetFloat("heal_cost_rate") * patients.GetInt64(id) * rate;
                price[good] = price.GetInt64(good) + (long)MathF.Floor(whole / (1 + saved));
            }
        }
        return price;
    }

    /// <summary>How long it takes, in whole seconds.</summary>
    /// <param name="faster">The bonus that shortens it.</param>
    public static long Seconds(JsonTree patients, Func<string, JsonTree> kinds, float faster) => (long)(patients.GetKeysArray().Sum(id =>
        kinds(id).GetInt("train_time") * kinds(id).GetFloat("time_cost_rate") * patients.GetInt64(id)) / (1 + faster));
}
