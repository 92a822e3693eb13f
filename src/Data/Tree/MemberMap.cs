using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Crownmere;

/// <summary>The members of one tree: a small map from text to value that keeps the order in which keys were added.</summary>
/// <remarks>
/// Keys can be looked up by a piece of a path without making a text of it. Up to <see cref="ScanLimit"/> members are
/// simply scanned; only larger maps pay for hash buckets. Removing leaves a hole and growing makes a new array, so a
/// walk over the members goes on safely while they are changed.
/// </remarks>
struct MemberMap
{
    const int ScanLimit = 8;

    static readonly ulong s_seed = (ulong)Random.Shared.NextInt64() | 1;

    Entry[]? m_entries;
    int[]? m_buckets;
    int m_used;
    int m_holes;

    public struct Entry
    {
        public string? Key;
        public object? Value;
        public int Hash;
        public int Next;
    }

    public readonly int Count => m_used - m_holes;

    /// <summary>The entries in order; holes have no key.</summary>
    public readonly ReadOnlySpan<Entry> Entries => m_entries.AsSpan(0, m_used);

    public static int Hash(ReadOnlySpan<char> key)
    {
        ref var start = ref Unsafe.As<char, byte>(ref MemoryMarshal.GetReference(key));
        var bytes = key.Length * 2;
        var hash = s_seed + (uint)bytes;
        if (bytes >= 8)
        {
            for (var i = 0; i < bytes - 8; i += 8)
                hash = Mix(hash ^ Unsafe.ReadUnaligned<ulong>(ref Unsafe.Add(ref start, i)));
            hash = Mix(hash ^ Unsafe.ReadUnaligned<ulong>(ref Unsafe.Add(ref start, bytes - 8)));
        }
        else
        {
            foreach (var c in key)
                hash = (hash << 16) ^ c ^ (hash >> 48);
            hash = Mix(hash);
        }
        return (int)hash;

        static ulong Mix(ulong value)
        {
            value *= 0x9E3779B97F4A7C15;
            return value ^ (value >> 32);
        }
    }

    /// <summary>The value under a key, or null when there is none or it holds nothing.</summary>
    public readonly object? Get(ReadOnlySpan<char> key, int hash)
    {
        var index = IndexOf(key, hash);
        return index < 0 ? null : m_entries![index].Value;
    }

    public readonly bool TryGet(ReadOnlySpan<char> key, int hash, out object? value)
    {
        var index = IndexOf(key, hash);
        value = index < 0 ? null : m_entries![index].Value;
        return index >= 0;
    }

    /// <summary>Stores a value. <paramref name="text"/> is the key as a text when the caller has one.</summary>
    public void Set(ReadOnlySpan<char> key, string? text, int hash, object? value)
    {
        var index = IndexOf(key, hash);
        if (index >= 0)
            m_entries![index].Value = value;
        else
            Append(text ?? key.ToString(), hash, value);
    }

    /// <summary>Adds a member whose key is known to be new.</summary>
    public void Append(string key, int hash, object? value)
    {
        if (m_entries is null || m_used == m_entries.Length)
            Grow();
        ref var entry = ref m_entries[m_used];
        entry.Key = key;
        entry.Value = value;
        entry.Hash = hash;
        if (m_buckets is not null)
            Link(m_used);
        m_used++;
    }

    public bool Remove(ReadOnlySpan<char> key, int hash)
    {
        var index = IndexOf(key, hash);
        if (index < 0)
            return false;
        if (m_buckets is not null)
            Unlink(index);
        m_entries![index] = default;
        m_holes++;
        if (m_holes == m_used)
            Clear();
        return true;
    }

    public void Clear()
    {
        // A large array is not worth keeping for the next, probably small, use.
        if (m_buckets is not null)
            (m_entries, m_buckets) = (null, null);
        else
            m_entries.AsSpan(0, m_used).Clear();
        m_used = m_holes = 0;
    }

    readonly int IndexOf(ReadOnlySpan<char> key, int hash)
    {
        if (m_buckets is null)
        {
            var entries = m_entries.AsSpan(0, m_used);
            for (var i = 0; i < entries.Length; i++)
            {
                if (entries[i].Hash == hash && entries[i].Key is { } own && key.SequenceEqual(own))
                    return i;
            }
            return -1;
        }
        var index = m_buckets[hash & (m_buckets.Length - 1)] - 1;
        while (index >= 0)
        {
            ref var entry = ref m_entries![index];
            if (entry.Hash == hash && key.SequenceEqual(entry.Key))
                break;
            index = entry.Next;
        }
        return index;
    }

    [MemberNotNull(nameof(m_entries))]
    void Grow()
    {
        var capacity = Math.Max(4, Count * 2);
        var entries = new Entry[capacity];
        var used = 0;
        foreach (ref readonly var entry in Entries)
        {
            if (entry.Key is not null)
                entries[used++] = entry;
        }
        (m_entries, m_used, m_holes) = (entries, used, 0);
        BuildBuckets();
    }

    void BuildBuckets()
    {
        m_buckets = null;
        if (m_entries!.Length <= ScanLimit)
            return;
        m_buckets = new int[BitOperations.RoundUpToPowerOf2((uint)m_entries.Length)];
        for (var i = 0; i < m_used; i++)
            Link(i);
    }

    readonly void Link(int index)
    {
        ref var bucket = ref m_buckets![m_entries![index].Hash & (m_buckets.Length - 1)];
        m_entries[index].Next = bucket - 1;
        bucket = index + 1;
    }

    readonly void Unlink(int index)
    {
        ref var bucket = ref m_buckets![m_entries![index].Hash & (m_buckets.Length - 1)];
        if (bucket == index + 1)
        {
            bucket = m_entries[index].Next + 1;
            return;
        }
        var previous = bucket - 1;
        while (m_entries[previous].Next != index)
            previous = m_entries[previous].Next;
        m_entries[previous].Next = m_entries[index].Next;
    }
}
