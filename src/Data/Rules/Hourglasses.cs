namespace Crownmere;

/// <summary>Hourglasses shorten work. Most are made for one kind of it, such as "spd_build"; some are good for any.</summary>
public static class Hourglasses
{
    /// <summary>What stands for the time of all hourglasses together, where a player agrees to a price.</summary>
    public const string Time = "hourglasses";

    const string AnyWork = "spd_time", Works = "spd_";

    /// <summary>The small ones that give back the time by which spent ones went too far.</summary>
    static readonly Dictionary<string, string[]> s_change = new()
    {
        ["spd_build"] = ["SPDB1"],
        ["spd_research"] = ["SPDR1"],
        ["spd_soldier"] = ["SPDT1", "SPDT6"],
    };

    /// <summary>The seconds that one item takes off a kind of work; 0 for an item that doesn't help there.</summary>
    public static long Seconds(ITables tables, string item, string work)
    {
        var effect = tables["item"].GetTree(item + ".effect");
        return Math.Max(effect.GetInt64(work), effect.GetInt64(AnyWork));
    }

    /// <summary>The seconds in all hourglasses among some items, whatever work they are for.</summary>
    /// <param name="items">How many of each; spent ones may count below zero.</param>
    public static long Worth(ITables tables, JsonTree items)
    {
        return items.GetKeys().Sum(item => items.GetInt64(item) * Each(tables["item"].GetTree(item + ".effect")));

        static long Each(JsonTree effect) =>
            effect.GetKeys().Where(static work => work.StartsWith(Works, StringComparison.Ordinal)).Sum(work => effect.GetInt64(work));
    }

    /// <summary>
    /// Which items of a bag together cover a time: those made for the work first, and of each kind the largest. Spent ones count below
    /// zero, and those that come back as change above.
    /// </summary>
    /// <param name="bag">How many there are of each item.</param>
    /// <param name="left">The seconds that the bag can't cover.</param>
    public static JsonTree Plan(ITables tables, JsonTree bag, string work, long seconds, out long left)
    {
        var plan = new JsonTree();
        var items = bag.GetKeys().FindAll(item => bag.GetInt64(item) > 0 && Seconds(tables, item, work) > 0)
            .OrderByDescending(item => tables["item"].GetTree(item + ".effect").ContainsKey(work))
            .ThenByDescending(item => tables["item"].GetInt(item + ".sort"));
        foreach (var item in items.TakeWhile(_ => seconds > 0))
        {
            var each = Seconds(tables, item, work);
            Add(item, -Math.Min(bag.GetInt64(item), (seconds + each - 1) / each));
        }
        left = Math.Max(0, seconds);
        foreach (var item in s_change.GetValueOrDefault(work, []))
            if (Seconds(tables, item, work) is > 0 and var each && -seconds / each is > 0 and var count)
                Add(item, count);
        return plan;

        void Add(string item, long count)
        {
            seconds += count * Seconds(tables, item, work);
            if (plan.AddInt64(item, count) == 0)
                plan.Remove(item);
        }
    }
}
