namespace Crownmere;

/// <summary>
/// What heroes wear. A piece learns from stones and from others that are melted down for it; that makes its level. In the bag, pieces
/// of a kind that have learned as much lie together in a pile.
/// </summary>
public static class HeroGear
{
    public const string Bag = "bagView.hero_equip_new";

    /// <summary>A hero's weapon, helmet, armour, boots and charm.</summary>
    public const int Places = 5;

    const string Prefix = "GEAR";

    /// <summary>Whether an item is gear, which lies in a bag of its own.</summary>
    public static bool Is(string item) => item.StartsWith(Prefix, StringComparison.Ordinal);

    /// <summary>The name of a pile.</summary>
    public static string Pile(string id, int exp) => exp == 0 ? id : $"{id}-{exp}";

    /// <param name="kind">The row of the table "hero_eq", which holds a row for each level.</param>
    public static int LastLevel(JsonTree kind) => Math.Max(0, kind.Count - 1);

    public static int Level(JsonTree kind, int exp)
    {
        var level = 0;
        while (level < LastLevel(kind) && (exp -= Need(kind, level + 1)) >= 0)
            level++;
        return level;
    }

    /// <summary>All that a piece must have learned for a level.</summary>
    public static int ExpOf(JsonTree kind, int level) => Enumerable.Range(1, level).Sum(one => Need(kind, one));

    /// <summary>What others learn from a piece.</summary>
    public static int Worth(JsonTree kind, int exp) => exp + kind.GetInt($"{Level(kind, exp)}.exp_num");

    /// <summary>What becomes of a piece that learns, and what that costs. Beyond its last level all is lost, but costs nothing.</summary>
    public static Growth Feed(JsonTree kind, int exp, int fed)
    {
        var (level, last) = (Level(kind, exp), LastLevel(kind));
        if (level == last)
            return new(level, 0, 0, 0, false);
        var known = exp - ExpOf(kind, level);
        // What it knows already has been paid for. Single precision, so that game and server round alike.
        var (left, cost) = (known + fed, -Price(level + 1) * known);
        for (var next = level + 1; ; next++)
        {
            var need = Need(kind, next);
            if (left < need)
                return new(next - 1, left, need, Round(cost + Price(next) * left), false);
            left -= need;
            cost += Price(next) * need;
            if (next == last)
                return new(last - 1, left, need, Round(cost), true);
        }

        float Price(int at) => kind.GetFloat($"{at}.coefficient");

        static int Round(float value) => (int)MathF.Round(value);
    }

    static int Need(JsonTree kind, int level) => kind.GetInt($"{level}.cost_exp");

    /// <param name="Level">The level that is reached; the one below the last when the last is full.</param>
    /// <param name="Exp">What it has learned on the way to the next one, or beyond the last.</param>
    /// <param name="Need">What that next one takes.</param>
    /// <param name="Cost">In coins of heroes.</param>
    /// <param name="IsFull">It reaches its last level.</param>
    public readonly record struct Growth(int Level, int Exp, int Need, int Cost, bool IsFull);
}
