using System.Diagnostics.CodeAnalysis;

namespace Crownmere;

/// <summary>The members of one tree: a small map from text to value that keeps the order in which keys were added.</summary>
/// <remarks>
/// Keys are looked up by a piece of a path without making a text of it. Removing leaves a hole and growing makes new
/// arrays, so that a walk over a copy of this struct goes on safely while the members are changed.
/// </remarks>
struct MemberMap
{
    // Beyond this, arrays are not worth keeping for the next, probably small, use.
    const int LargestKept = 16;

    KeySet? m_keys;
    object?[]? m_values;

    public MemberMap(KeySet keys, object?[] values) => (m_keys, m_values) = (keys, values);

    /// <summary>An empty map that needn't grow before it has so many members.</summary>
    public static MemberMap WithRoom(int count) => new(new(count), new object?[count]);

    public readonly int Count => m_keys?.Count ?? 0;

    public readonly bool HasDottedKeys => m_keys is { HasDottedKeys: true };

    /// <summary>The places to walk over; those without a key are holes.</summary>
    public readonly int Used => m_keys?.Used ?? 0;

    public readonly string? KeyAt(int index) => m_keys!.KeyAt(index);

    public readonly object? ValueAt(int index) => m_values![index];

    /// <summary>Whether the members have moved to new arrays since this copy was taken.</summary>
    public readonly bool WasReplacedBy(in MemberMap current) => m_values != current.m_values;

    /// <summary>The value under a key, or null when there is none or it holds nothing.</summary>
    public readonly object? Get(ReadOnlySpan<char> key, int hash) => IndexOf(key, hash) is >= 0 and var index ? m_values![index] : null;

    public readonly bool TryGet(ReadOnlySpan<char> key, int hash, out object? value)
    {
        var index = IndexOf(key, hash);
        value = index < 0 ? null : m_values![index];
        return index >= 0;
    }

    /// <summary>Stores a value. <paramref name="text"/> is the key as a text when the caller has one.</summary>
    public void Set(ReadOnlySpan<char> key, string? text, int hash, object? value)
    {
        var index = IndexOf(key, hash);
        if (index >= 0)
            m_values![index] = value;
        else
            Append(text ?? key.ToString(), hash, value);
    }

    /// <summary>Adds a member whose key is known to be new.</summary>
    public void Append(string key, int hash, object? value)
    {
        if (m_keys is null || m_keys.IsShared || m_keys.IsFull)
            Copy(Math.Max(4, Count * 2));
        m_values![m_keys.Used] = value;
        m_keys.Add(key, hash);
    }

    public bool Remove(ReadOnlySpan<char> key, int hash)
    {
        var index = IndexOf(key, hash);
        if (index < 0)
            return false;
        if (m_keys!.IsShared)
            Copy(Count);
        m_keys.RemoveAt(index);
        m_values![index] = null;
        return true;
    }

    public void Clear()
    {
        if (m_keys is null || m_keys.IsShared || m_values!.Length > LargestKept)
        {
            this = default;
            return;
        }
        m_keys.Clear();
        m_values.AsSpan().Clear();
    }

    readonly int IndexOf(ReadOnlySpan<char> key, int hash) => m_keys is null ? -1 : m_keys.IndexOf(key, hash);

    [MemberNotNull(nameof(m_keys))]
    void Copy(int capacity)
    {
        var keys = new KeySet(capacity);
        var values = new object?[capacity];
        for (var i = 0; i < Used; i++)
        {
            if (KeyAt(i) is not { } key)
                continue;
            values[keys.Used] = m_values![i];
            keys.Add(key, m_keys!.HashAt(i));
        }
        (m_keys, m_values) = (keys, values);
    }
}
