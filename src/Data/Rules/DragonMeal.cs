namespace Crownmere;

/// <summary>What a dragon eats to reach its next level. The game shows it before the server does it, so both choose alike.</summary>
public static class DragonMeal
{
    /// <summary>The dragon is fed with so many kinds of food, the first ones of the table.</summary>
    public const int Kinds = 3;

    /// <summary>Takes one kind after the other, and of the last one only what it takes. Null when all isn't enough.</summary>
    /// <param name="need">What the level still takes. A dragon that has eaten ahead needs nothing.</param>
    /// <param name="food">The kinds in their order: how many there are, and what each one is worth.</param>
    /// <param name="surplus">What it has eaten beyond its need.</param>
    public static Dictionary<string, int>? Choose(int need, IEnumerable<(string Id, int Count, int Exp)> food, out int surplus)
    {
        var meal = new Dictionary<string, int>();
        foreach (var (id, count, exp) in food.TakeWhile(_ => need > 0).Where(static kind => kind is { Count: > 0, Exp: > 0 }))
        {
            var eaten = (int)Math.Min(count, ((long)need + exp - 1) / exp);
            meal[id] = eaten;
            need -= eaten * exp;
        }
        surplus = -need;
        return need > 0 ? null : meal;
    }
}
