namespace Crownmere;

/// <summary>Chooses packs of the bag that together bring an amount of a resource, with little left over.</summary>
public static class SupplyPlan
{
    /// <summary>So much too much is never worth another pack.</summary>
    const long BearableWaste = 10000;

    /// <param name="packs">Kinds of packs with what one holds and how many there are, the largest first.</param>
    /// <returns>How many of each to use. All of them, when even that isn't enough.</returns>
    public static Dictionary<string, long> For(long missing, IReadOnlyList<(string Id, long Holds, long Owned)> packs)
    {
        var plan = new Dictionary<string, long>();
        var least = packs.Select(static pack => pack.Holds).DefaultIfEmpty().Min();
        for (var i = 0; i < packs.Count && missing > 0; i++)
        {
            var (id, holds, owned) = packs[i];
            var count = Math.Min((missing + holds - 1) / holds, owned);
            var waste = holds * count - missing;
            // Smaller packs may fill the last gap better than one more of these.
            var others = packs.Skip(i + 1).Sum(static pack => pack.Holds * pack.Owned);
            if (waste > Math.Min(least, BearableWaste) && others > missing - holds * (count - 1))
                count--;
            if (count > 0)
                plan[id] = count;
            missing -= holds * count;
        }
        return plan;
    }
}
