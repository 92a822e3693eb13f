using System.Collections;

namespace Crownmere;

/// <remarks>Lists by path. A missing list reads as a shared empty one that nobody may add to.</remarks>
public sealed partial class JsonTree
{
    static readonly List<JsonTree> s_emptyJsList = [];
    static readonly List<string> s_emptyStringList = [];
    static readonly List<int> s_emptyIntList = [];
    static readonly List<float> s_emptyFloatList = [];
    static readonly List<object?> s_emptyObjectList = [];

    public static bool IsEmptyJsonTreeList(List<JsonTree>? list) => list == s_emptyJsList;

    public static bool IsEmptyStringList(List<string>? list) => list == s_emptyStringList;

    public static bool IsEmptyIntList(List<int>? list) => list == s_emptyIntList;

    public static bool IsEmptyFloatList(List<float>? list) => list == s_emptyFloatList;

    public static bool IsEmptyObjectList(List<object?>? list) => list == s_emptyObjectList;

    /// <summary>The stored list itself when it holds whole numbers, else a converted one, stored back if wished.</summary>
    public List<int> GetIntList(string path, bool auto_convert_set = false) =>
        GetNumberList(path, auto_convert_set, Convert.ToInt32) ?? Untouched(s_emptyIntList, "s_emptyIntList");

    /// <summary>The stored list itself when it holds 32-bit fractions, else a converted one, stored back if wished.</summary>
    public List<float> GetFloatList(string path, bool auto_convert_set = false) =>
        GetNumberList(path, auto_convert_set, Convert.ToSingle) ?? Untouched(s_emptyFloatList, "s_emptyFloatList");

    /// <summary>A new list of the texts of all elements.</summary>
    public List<string> GetStringList(string path) => Elements(GetObject(path)) is { } elements
        ? [.. elements.Select(element => element is null ? "" : ToText(element))]
        : Untouched(s_emptyStringList, "stringList");

    /// <summary>A new list of the trees in a list, or in another tree.</summary>
    public List<JsonTree> GetSubJsonTreeList(string path)
    {
        if (Elements(GetObject(path)) is not { } elements)
            return Untouched(s_emptyJsList, "s_emptyJsList");
        try
        {
            return [.. elements.Cast<JsonTree>()];
        }
        catch (InvalidCastException failure)
        {
            Report?.Invoke(new InvalidCastException("error + GetSubJsonTreeList " + path, failure));
            return Untouched(s_emptyJsList, "s_emptyJsList");
        }
    }

    /// <summary>A new list of the values in a list or tree.</summary>
    public List<object?> GetObjectList(string path) =>
        GetObject(path) is not string and var value && Elements(value) is { } elements
            ? [.. elements]
            : Untouched(s_emptyObjectList, "s_emptyObjectList");

    /// <summary>One entry for each member: the value when it is a <typeparamref name="T"/>, else null.</summary>
    public List<T?> ValuesList<T>() where T : class
    {
        var values = new List<T?>(Count);
        foreach (var (_, value) in this)
            values.Add(value as T);
        return values;
    }

    public void SetIntList(string path, List<int>? l) => Write(path, l);

    public void SetFloatList(string path, List<float>? l) => Write(path, l);

    public void SetStringList(string path, List<string>? l) => Write(path, l);

    public void SetSubJsonTreeList(string path, List<JsonTree>? value) => Write(path, value);

    List<T>? GetNumberList<T>(string path, bool keep, Func<object?, IFormatProvider, T> convert)
    {
        for (var tree = this; tree is not null; tree = tree.m_prototype)
        {
            switch (tree.GetObject(path, excludeProto: true))
            {
                case List<T> list:
                    return list;
                case IList list:
                    var converted = new List<T>(list.Count);
                    foreach (var element in list)
                    {
                        var number = element ?? throw new InvalidCastException("A list of numbers holds nothing at one place.");
                        converted.Add(convert(number, s_invariant));
                    }
                    if (keep)
                        tree.KeepConverted(path, converted);
                    return converted;
            }
        }
        return null;
    }

    /// <summary>Puts a converted list in the place of the original, unless that place refuses writes or lies in a list.</summary>
    void KeepConverted(string path, object list)
    {
        ReadOnlySpan<char> key = path;
        var node = m_members.Get(key, KeySet.Hash(key)) is null ? FindNode(path, out key) : this;
        if (node is { m_frozen: false })
            node.m_members.Set(key, null, KeySet.Hash(key), list);
    }

    static IEnumerable<object?>? Elements(object? value) => value switch
    {
        IDictionary<string, object?> map => map.Values,
        IEnumerable list => list.Cast<object?>(),
        _ => null,
    };

    /// <summary>Empties a shared list that a caller added to, so that the mistake stays with that caller.</summary>
    static List<T> Untouched<T>(List<T> shared, string name)
    {
        if (shared.Count > 0)
        {
            Report?.Invoke(new InvalidOperationException(name + " is notEmpty:" + ToText(shared)));
            shared.Clear();
        }
        return shared;
    }
}
