namespace Crownmere;

// The forms named "Definite" draw from the battle's seeded generator, so a replay chooses alike; pictures must not use them.
public static partial class XUtil
{
    /// <summary>Chooses count of the numbers 0 to n - 1, in ascending order.</summary>
    public static int[] RandomSelect(int n, int count) => Select(n, count, GlobalManager.random.NextSingle);

    public static int[] RandomSelectDefinite(int n, int count) => Select(n, count, () => GlobalManager.combatRandom.value);

    public static void Shuffle<T>(IList<T> list)
    {
        for (var i = list.Count - 1; i > 0; i--)
            Swap(list, i, GlobalManager.random.Next(i + 1));
    }

    public static void ShuffleDefinite<T>(IList<T> list)
    {
        for (var i = list.Count - 1; i > 0; i--)
            Swap(list, i, GlobalManager.combatRandom.GetRangedInt(0, i));
    }

    static int[] Select(int n, int count, Func<float> draw)
    {
        var chosen = new int[count];
        var found = 0;
        for (var i = 0; i < n; i++)
        {
            // One draw for each candidate, needed or not: the battle's sequence must not depend on the outcome.
            var u = draw();
            if (found < count && u <= (float)(count - found) / (n - i))
                chosen[found++] = i;
        }
        return chosen;
    }

    static void Swap<T>(IList<T> list, int a, int b) => (list[a], list[b]) = (list[b], list[a]);
}
