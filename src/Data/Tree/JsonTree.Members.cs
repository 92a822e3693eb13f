using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Crownmere;

/// <remarks>The tree as a plain map: single keys without paths, counting and walking.</remarks>
public sealed partial class JsonTree
{
    /// <summary>The member under a key: this tree's own, else the nearest prototype's. Dots mean nothing here.</summary>
    public object? this[string key]
    {
        get => Member(key);
        set => SetMember(key, key, value);
    }

    /// <summary>The number of own members.</summary>
    public int Count => m_members.Count;

    public bool IsReadOnly => m_frozen;

    public ICollection<string> Keys => GetKeys();

    public ICollection<object?> Values
    {
        get
        {
            var values = new List<object?>(Count);
            foreach (var (_, value) in this)
                values.Add(value);
            return values;
        }
    }

    /// <summary>The members that are trees themselves, such as the rows of a table.</summary>
    public IEnumerable<(string Id, JsonTree Row)> Rows
    {
        get
        {
            foreach (var (id, value) in this)
                if (value is JsonTree row)
                    yield return (id, row);
        }
    }

    public bool IsEmpty() => Count == 0;

    public void FastSetString(string path, string? value) => this[path] = value;

    public void FastSetInt(string path, int value) => this[path] = value;

    public void FastSetFloat(string path, float value) => this[path] = value;

    public void FastSetSubJsonTree(string path, JsonTree? value) => this[path] = value;

    public void Add(string key, object? value)
    {
        CheckFrozen();
        var hash = KeySet.Hash(key);
        if (m_members.TryGet(key, hash, out _))
            throw new ArgumentException("An item with the same key has already been added. Key: " + key, nameof(key));
        m_members.Append(key, hash, value);
    }

    public void Add(KeyValuePair<string, object?> item)
    {
        CheckFrozen(item.Key);
        Add(item.Key, item.Value);
    }

    /// <summary>Whether this tree or a prototype has the key, even when it holds nothing.</summary>
    public bool ContainsKey(string key)
    {
        var hash = KeySet.Hash(key);
        for (var tree = this; tree is not null; tree = tree.m_prototype)
        {
            if (tree.m_members.TryGet(key, hash, out _))
                return true;
        }
        return false;
    }

    /// <summary>Looks among the own members only.</summary>
    public bool TryGetValue(string key, out object? value) => m_members.TryGet(key, KeySet.Hash(key), out value);

    public bool Contains(KeyValuePair<string, object?> item) =>
        TryGetValue(item.Key, out var value) && ReferenceEquals(value, item.Value);

    public bool Remove(KeyValuePair<string, object?> item)
    {
        CheckFrozen();
        return TryGetValue(item.Key, out var value) && Equals(value, item.Value)
            && m_members.Remove(item.Key, KeySet.Hash(item.Key));
    }

    /// <summary>Drops all members and the prototype.</summary>
    public void Clear()
    {
        CheckFrozen();
        m_members.Clear();
        m_prototype = null;
    }

    public void Reset() => Clear();

    public void CopyTo(KeyValuePair<string, object?>[] array, int arrayIndex)
    {
        ArgumentNullException.ThrowIfNull(array);
        var left = Count;
        foreach (var pair in this)
        {
            if (left-- == 0)
                return;
            array[arrayIndex++] = pair;
        }
    }

    /// <summary>The text form of an own member; "" when there is none.</summary>
    public string ToJsonString(string name) => TryGetValue(name, out var value) && value is not null ? ToText(value) : "";

    public List<string> GetKeys()
    {
        var keys = new List<string>(Count);
        foreach (var (key, _) in this)
            keys.Add(key);
        return keys;
    }

    /// <summary>The own keys only.</summary>
    public string[] GetKeysArray()
    {
        var keys = new string[Count];
        var i = 0;
        for (var place = 0; place < m_members.Used; place++)
        {
            if (m_members.KeyAt(place) is { } key)
                keys[i++] = key;
        }
        return keys;
    }

    /// <summary>The value at a position in a map's order; null for a negative position.</summary>
    public static object? GetAtIndex(IDictionary<string, object?> obj, int index)
    {
        ArgumentNullException.ThrowIfNull(obj);
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(index, obj.Count);
        return index < 0 ? null : obj.ElementAt(index).Value;
    }

    /// <summary>Walks the own members, then those of the prototype that this tree has no value for.</summary>
    public Enumerator GetEnumerator() => new(this);

    IEnumerator<KeyValuePair<string, object?>> IEnumerable<KeyValuePair<string, object?>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>One walk over a tree, which may be changed meanwhile: removed members are left out, added ones not visited.</summary>
    public struct Enumerator : IEnumerator<KeyValuePair<string, object?>>
    {
        readonly JsonTree m_tree;
        JsonTree m_source;
        MemberMap m_members;
        int m_place;
        int m_end;

        internal Enumerator(JsonTree tree)
        {
            m_tree = tree;
            Start(tree);
        }

        public KeyValuePair<string, object?> Current { get; private set; }

        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            while (true)
            {
                while (m_place < m_end)
                {
                    var place = m_place++;
                    if (m_members.KeyAt(place) is not { } key || m_source != m_tree && m_tree.HaveOwnValue(key))
                        continue;
                    var value = m_members.ValueAt(place);
                    if (m_members.WasReplacedBy(m_source.m_members) && !m_source.TryGetValue(key, out value))
                        continue;
                    Current = new(key, value);
                    return true;
                }
                if (m_source != m_tree || m_tree.m_prototype is null)
                    return false;
                Start(m_tree.m_prototype);
            }
        }

        [MemberNotNull(nameof(m_source))]
        void Start(JsonTree source)
        {
            m_source = source;
            m_members = source.m_members;
            m_place = 0;
            m_end = m_members.Used;
        }

        public readonly void Reset() => throw new NotSupportedException();

        public readonly void Dispose()
        {
        }
    }
}
