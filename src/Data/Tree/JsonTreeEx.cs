using System.Text;

namespace Crownmere;

/// <summary>Small helpers around trees: the first member, a search through all levels, text builders for reuse.</summary>
public static class JsonTreeEx
{
    [ThreadStatic] static SimplePool2<StringBuilder>? s_sbPool;

    static SimplePool2<StringBuilder> Builders => s_sbPool ??= new(builder => builder.Clear());

    public static KeyValuePair<string, object?>? GetFirstPair(JsonTree? json)
    {
        foreach (var pair in json ?? JsonTree.Empty)
            return pair;
        return null;
    }

    /// <summary>The key of a tree that holds a single entry under its id.</summary>
    public static string? GetId(JsonTree? json) => json is null || json.IsEmpty() ? null : GetFirstPair(json)?.Key;

    /// <summary>The tree under a name, on this level or the first branch that has it.</summary>
    public static JsonTree? GetJsonRecursive(JsonTree? data, string subJsonName)
    {
        if (data is null || data.IsEmpty())
            return null;
        if (data.GetSubJsonTree(subJsonName) is { } found)
            return found;
        foreach (var (_, value) in data)
        {
            if (value is JsonTree tree && GetJsonRecursive(tree, subJsonName) is { } deeper)
                return deeper;
        }
        return null;
    }

    public static StringBuilder AllocateSB() => Builders.Allocate();

    public static void FreeSB(StringBuilder sb) => Builders.Free(sb);
}
