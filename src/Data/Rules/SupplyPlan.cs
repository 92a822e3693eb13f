namespace Crownmere;

/// <summary>Chooses packs that together bring an amount, with little left over. Hourglasses are packs of time.</summary>
public static class SupplyPlan
{
    /// <summary>
    /// Takes packs as long as all of them is needed, then the smallest for the rest, and puts back whatever that one has made needless.
    /// </summary>
    /// <param name="packs">Kinds of packs with what one holds and how many there are, those first that shall go first.</param>
    /// <returns>How many of each to use. All of them, when even that isn't enough.</returns>
    public static Dictionary<string, long> For(long missing, IReadOnlyList<(string Id, long Holds, long Owned)> packs)
    {
        var plan = new Dictionary<string, long>();
        foreach (var (id, holds, owned) in packs)
            Add(id, holds, Math.Min(owned, Math.Max(0, missing) / holds));
        foreach (var (id, holds, _) in packs.Where(pack => pack.Owned > plan[pack.Id]).OrderBy(static pack => pack.Holds).Take(1))
            Add(id, holds, missing > 0 ? 1 : 0);
        foreach (var (id, holds, _) in packs.Reverse())
            Add(id, holds, -Math.Min(plan[id], Math.Max(0, -missing) / holds));
        return plan.Where(static kind => kind.Value > 0).ToDictionary();

        void Add(string id, long holds, long count)
        {
            plan[id] = plan.GetValueOrDefault(id) + count;
            missing -= holds * count;
        }
    }
}
