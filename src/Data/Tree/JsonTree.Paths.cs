using System.Runtime.CompilerServices;

namespace Crownmere;

/// <remarks>How a dotted path is walked, for reading and for writing.</remarks>
public sealed partial class JsonTree
{
    /// <summary>The value at a path: first the path as one key, then step by step; then the same in the prototypes.</summary>
    public object? GetObject(string path, bool excludeProto = false)
    {
        for (var tree = this; tree is not null; tree = tree.m_prototype)
        {
            if (tree.OwnValue(path) is { } value)
                return value;
            if (excludeProto)
                break;
        }
        return null;
    }

    public bool HaveOwnValue(string path) => GetObject(path, excludeProto: true) is not null;

    /// <summary>The text before the first dot.</summary>
    public static string FirstPart(string path)
    {
        var dot = path.IndexOf('.');
        return dot < 0 ? path : path[..dot];
    }

    /// <summary>Removes a value; false when there was none.</summary>
    public bool Remove(string path)
    {
        CheckFrozen();
        if (FindNode(path, out var last) is not { } node)
            return false;
        node.CheckFrozen();
        return node.m_members.Remove(last, KeySet.Hash(last));
    }

    object? OwnValue(string path)
    {
        ReadOnlySpan<char> rest = path;
        var dot = rest.IndexOf('.');
        if (dot < 0 || m_members.HasDottedKeys)
        {
            var value = m_members.Get(path, KeySet.Hash(path));
            if (value is not null || dot < 0)
                return value;
        }
        object? container = this;
        for (; dot >= 0; dot = rest.IndexOf('.'))
        {
            container = Step(container, rest[..dot]);
            if (container is null)
                return null;
            rest = rest[(dot + 1)..];
        }
        return Step(container, rest);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static object? Step(object? container, ReadOnlySpan<char> segment) =>
        container is JsonTree tree ? tree.m_members.Get(segment, KeySet.Hash(segment)) : StepIntoOther(container, segment);

    static object? StepIntoOther(object? container, ReadOnlySpan<char> segment) => container switch
    {
        List<object?> list => int.TryParse(segment, out var index) && (uint)index < (uint)list.Count ? list[index] : null,
        IDictionary<string, object?> map => map.TryGetValue(segment.ToString(), out var value) ? value : null,
        _ => null,
    };

    /// <summary>Stores a value at a path; missing trees on the way are made, other values on the way give place to trees.</summary>
    void Write(string path, object? value, bool oneKey = false)
    {
        CheckFrozen();
        var node = this;
        ReadOnlySpan<char> rest = path;
        for (var dot = oneKey ? -1 : rest.IndexOf('.'); dot >= 0; dot = rest.IndexOf('.'))
        {
            var segment = rest[..dot];
            rest = rest[(dot + 1)..];
            if (node.Member(segment) is not JsonTree child)
            {
                child = new JsonTree();
                node.SetMember(segment, null, child);
            }
            node = child;
        }
        node.SetMember(rest, rest.Length == path.Length ? path : null, value);
    }

    /// <summary>The tree that holds the last key of a path, or null when the way there is missing.</summary>
    JsonTree? FindNode(ReadOnlySpan<char> path, out ReadOnlySpan<char> last)
    {
        var node = this;
        for (var dot = path.IndexOf('.'); dot >= 0 && node is not null; dot = path.IndexOf('.'))
        {
            node = node.Member(path[..dot]) as JsonTree;
            path = path[(dot + 1)..];
        }
        last = path;
        return node;
    }

    /// <summary>The member under one key: this tree's own, else the nearest prototype's.</summary>
    object? Member(ReadOnlySpan<char> key)
    {
        var hash = KeySet.Hash(key);
        for (var tree = this; tree is not null; tree = tree.m_prototype)
        {
            if (tree.m_members.TryGet(key, hash, out var value))
                return value;
        }
        return null;
    }

    void SetMember(ReadOnlySpan<char> key, string? text, object? value)
    {
        CheckFrozen();
        m_members.Set(key, text, KeySet.Hash(key), value);
    }
}
