/*
 * Converts between comma-separated texts, lists and trees, using invariant number formats
 * throughout. The methods that parse with TryParse stop at the first unreadable part and return
 * what they have so far, while those built on Convert throw on unreadable text. Walking a tree
 * also yields prototype members, so results can hold more entries than Count, which serves only as
 * a starting capacity.
 */
using System.Globalization;

namespace Crownmere;

/// <remarks>Between trees, flat texts such as "1,2,3" and lists. Unreadable text ends a list early.</remarks>
public sealed partial class JsonTree
{
    public static List<float> ToFloatArray(string str)
    {
        var numbers = new List<float>();
        foreach (var part in str.AsSpan().Split(','))
        {
            if (!float.TryParse(str.AsSpan(part), s_invariant, out var number))
                break;
            numbers.Add(number);
        }
        return numbers;
    }

    public static List<int> ToIntArray(string str, char sep = ',')
    {
        var numbers = new List<int>();
        foreach (var part in str.AsSpan().Split(sep))
        {
            if (!int.TryParse(str.AsSpan(part), NumberStyles.Integer, s_invariant, out var number))
                break;
            numbers.Add(number);
        }
        return numbers;
    }

    /// <summary>
    /// Empty parts are dropped, so "a,,b" gives two texts and later ones move up.
    /// </summary>
    public static List<string> ToStringArray(string str) => [.. str.Split(',', StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>Pairs from a flat list: id, count, id, count ...</summary>
    public static List<ID_Count> ToID_CountArray(IReadOnlyList<string> ss)
    {
        var pairs = new List<ID_Count>();
        // "wood,5,iron,x" gives only wood with 5; a last id without a count is left out.
        for (var i = 0; i + 1 < ss.Count && int.TryParse(ss[i + 1], NumberStyles.Integer, s_invariant, out var count); i += 2)
            pairs.Add(new(ss[i], count));
        return pairs;
    }

    /// <summary>
    /// Empty parts stay here, since dropping one would pair ids with the wrong counts.
    /// </summary>
    public static List<ID_Count> ToID_CountArray(string str) => ToID_CountArray(str.Split(','));

    public static List<ID_Count> ToID_CountArray(JsonTree idCountObj)
    {
        var pairs = new List<ID_Count>(idCountObj.Count);
        // Convert reads null as 0 and rounds halves to the even neighbour, so 2.5 counts as 2.
        foreach (var (id, count) in idCountObj)
            pairs.Add(new(id, Convert.ToInt32(count, s_invariant)));
        return pairs;
    }

    /// <summary>The sum of all counts.</summary>
    public static int GetIDCountObjCount(JsonTree? idCountObj)
    {
        var sum = 0;
        foreach (var (_, count) in idCountObj ?? Empty)
            sum += Convert.ToInt32(count, s_invariant);
        return sum;
    }

    /// <summary>A tree of fractions from a flat list: key, value, key, value ...</summary>
    public static JsonTree ToFloatJsonTree(IReadOnlyList<string> l)
    {
        var tree = new JsonTree();
        for (var i = 0; i + 1 < l.Count; i += 2)
            tree.SetObject(l[i], Convert.ToSingle(l[i + 1], s_invariant));
        return tree;
    }

    public List<int> ToIntList()
    {
        var numbers = new List<int>(Count);
        foreach (var (_, value) in this)
            numbers.Add(Convert.ToInt32(value, s_invariant));
        return numbers;
    }

    public List<string> ToStringList()
    {
        var texts = new List<string>(Count);
        // Null becomes "" so that each member keeps its position.
        foreach (var (_, value) in this)
            texts.Add(value is null ? "" : ToText(value));
        return texts;
    }
}
