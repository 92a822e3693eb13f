using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Crownmere;

/// <summary>
/// The keys of a tree in the order in which they were added. Trees read from JSON text share one set while their keys agree.
/// </summary>
/// <remarks>Up to <see cref="ScanLimit"/> keys are simply scanned; only larger sets pay for hash buckets.</remarks>
sealed class KeySet(int capacity)
{
    const int ScanLimit = 8;

    static readonly ulong s_seed = BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(sizeof(ulong))) | 1;

    readonly Entry[] m_entries = new Entry[capacity];
    readonly int[]? m_buckets = capacity <= ScanLimit ? null : new int[BitOperations.RoundUpToPowerOf2((uint)capacity)];
    int m_holes;

    struct Entry
    {
        public string? Key;
        public int Hash;
        public int Next;
    }

    /// <summary>A shared set is never changed; a tree that needs other keys takes a copy.</summary>
    public bool IsShared { get; init; }

    /// <summary>The places in use, holes left by removed keys included.</summary>
    public int Used { get; private set; }

    /// <summary>Whether a whole path can be a key here.</summary>
    public bool HasDottedKeys { get; private set; }

    public int Count => Used - m_holes;

    public bool IsFull => Used == m_entries.Length;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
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
        else if (bytes >= 4)
        {
            // Two pieces that overlap hold two or three letters.
            var (first, last) = (Unsafe.ReadUnaligned<uint>(ref start), Unsafe.ReadUnaligned<uint>(ref Unsafe.Add(ref start, bytes - 4)));
            hash = Mix(hash ^ ((ulong)first << 32 | last));
        }
        else if (bytes > 0)
            hash = Mix(hash ^ key[0]);
        return (int)hash;

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static ulong Mix(ulong value)
        {
            value *= 0x9E3779B97F4A7C15;
            return value ^ (value >> 32);
        }
    }

    /// <summary>The key at a place, or null for a hole.</summary>
    public string? KeyAt(int index) => m_entries[index].Key;

    public int HashAt(int index) => m_entries[index].Hash;

    public int IndexOf(ReadOnlySpan<char> key, int hash)
    {
        var entries = m_entries;
        if (m_buckets is null)
        {
            for (var i = 0; i < entries.Length; i++)
            {
                if (entries[i].Hash == hash && entries[i].Key is { } own && key.SequenceEqual(own))
                    return i;
            }
            return -1;
        }
        var index = m_buckets[hash & (m_buckets.Length - 1)] - 1;
        while (index >= 0 && !(entries[index].Hash == hash && key.SequenceEqual(entries[index].Key)))
            index = entries[index].Next;
        return index;
    }

    /// <summary>Adds a key that is known to be new.</summary>
    public void Add(string key, int hash)
    {
        ref var entry = ref m_entries[Used];
        entry.Key = key;
        entry.Hash = hash;
        Used++;
        HasDottedKeys |= key.Contains('.');
        if (m_buckets is null)
            return;
        ref var bucket = ref m_buckets[hash & (m_buckets.Length - 1)];
        entry.Next = bucket - 1;
        bucket = Used;
    }

    public void RemoveAt(int index)
    {
        if (m_buckets is not null)
            Unlink(index);
        m_entries[index] = default;
        m_holes++;
    }

    public void Clear()
    {
        m_entries.AsSpan(0, Used).Clear();
        m_buckets.AsSpan().Clear();
        Used = m_holes = 0;
        HasDottedKeys = false;
    }

    void Unlink(int index)
    {
        ref var link = ref m_buckets![m_entries[index].Hash & (m_buckets.Length - 1)];
        if (link == index + 1)
        {
            link = m_entries[index].Next + 1;
            return;
        }
        var previous = link - 1;
        while (m_entries[previous].Next != index)
            previous = m_entries[previous].Next;
        m_entries[previous].Next = m_entries[index].Next;
    }
}
