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
    /// Which items of a bag together cover a time, with little lost; rather those made for the work than those that are good for any. Spent
    /// ones count below zero, and those that come back as change above.
    /// </summary>
    /// <param name="bag">How many there are of each item.</param>
    /// <param name="left">The seconds that the bag can't cover.</param>
    public static JsonTree Plan(ITables tables, JsonTree bag, string work, long seconds, out long left)
    {
        seconds = Math.Max(0, seconds);
        var glasses = bag.GetKeys().Select(item => (Id: item, Holds: Seconds(tables, item, work), Owned: bag.GetInt64(item)))
            .Where(static glass => glass is { Holds: > 0, Owned: > 0 })
            .OrderBy(glass => IsForAny(glass.Id)).ThenByDescending(static glass => glass.Holds).ToList();
        var (made, all) = (SupplyPlan.For(seconds, glasses.FindAll(glass => !IsForAny(glass.Id))), SupplyPlan.For(seconds, glasses));
        var spent = Sum(made) >= seconds && Loss(made) <= Loss(all) ? made : all;
        var tooMuch = Sum(spent) - seconds;
        left = Math.Max(0, -tooMuch);
        var plan = new JsonTree();
        foreach (var (item, count) in spent)
            plan[item] = -count;
        foreach (var item in s_change.GetValueOrDefault(work, []))
            if (Seconds(tables, item, work) is > 0 and var each && tooMuch / each is > 0 and var count)
            {
                tooMuch -= count * each;
                if (plan.AddInt64(item, count) == 0)
                    plan.Remove(item);
            }
        return plan;

        bool IsForAny(string item) => !tables["item"].GetTree(item + ".effect").ContainsKey(work);

        long Sum(IEnumerable<KeyValuePair<string, long>> some) => some.Sum(one => one.Value * Seconds(tables, one.Key, work));

        // What is broken off too much, and all time that would have been good for other work.
        long Loss(Dictionary<string, long> some) => Sum(some) - seconds + Sum(some.Where(one => IsForAny(one.Key)));
    }
}
