namespace Crownmere;

public static partial class XUtil
{
    /// <summary>Sorts a short list. Equal things keep their order, so the same comes out on every system.</summary>
    public static void SortStable<T>(List<T> list, Comparison<T> compare)
    {
        for (var i = 1; i < list.Count; i++)
            for (var k = i; k > 0 && compare(list[k - 1], list[k]) > 0; k--)
                Swap(list, k - 1, k);
    }
}
