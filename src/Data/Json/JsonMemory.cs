using System.Text;

namespace Crownmere;

/// <summary>What a thread keeps between JSON texts: known short texts and sets of keys, and room for unfinished objects.</summary>
/// <remarks>The game's texts repeat the same keys thousands of times; keeping them saves most of the work and memory.</remarks>
sealed class JsonMemory
{
    const int LongestText = 24;
    const int MostSharedKeys = 32;
    const int LargestKeptRoom = 16384;
    const int LargestKeptBuilder = 16384;

    [ThreadStatic] static JsonMemory? s_ofThread;

    readonly string?[] m_texts = new string?[2048];
    readonly KeySet?[] m_keySets = new KeySet?[256];
    Member[] m_room = new Member[256];
    int m_used;
    int m_mostUsed;

    /// <summary>A member, or an element of a list, whose object or list is not complete yet.</summary>
    struct Member
    {
        public string? Key;
        public int Hash;
        public object? Value;
    }

    public static JsonMemory OfThread => s_ofThread ??= new();

    /// <summary>For texts with escapes, one at a time.</summary>
    public StringBuilder Builder { get; private set; } = new();

    /// <summary>Where the members of the next object or list will start.</summary>
    public int Used => m_used;

    public string Text(ReadOnlySpan<char> text) => text.Length > LongestText ? text.ToString() : Text(text, KeySet.Hash(text));

    public string Text(ReadOnlySpan<char> text, int hash)
    {
        if (text.Length > LongestText)
            return text.ToString();
        ref var known = ref m_texts[hash & (m_texts.Length - 1)];
        return known is not null && text.SequenceEqual(known) ? known : known = text.ToString();
    }

    /// <summary>The keys that followed this first key the last time.</summary>
    public KeySet? KeysAfter(string firstKey, int hash)
    {
        var keys = m_keySets[hash & (m_keySets.Length - 1)];
        return keys?.KeyAt(0) == firstKey ? keys : null;
    }

    public void Add(string? key, int hash, object? value)
    {
        if (m_used == m_room.Length)
            Array.Resize(ref m_room, m_used * 2);
        ref var member = ref m_room[m_used++];
        member.Key = key;
        member.Hash = hash;
        member.Value = value;
    }

    /// <summary>Makes a tree of the members since <paramref name="start"/>.</summary>
    public JsonTree TakeTree(int start)
    {
        var members = m_room.AsSpan(start, m_used - start);
        return TakeTree(start, members is [var first, ..]
            && KeysAfter(first.Key!, first.Hash) is { } keys && Have(members, keys) ? keys : null);
    }

    /// <summary>Makes a tree of the members since <paramref name="start"/>; <paramref name="keys"/> are theirs, when known.</summary>
    public JsonTree TakeTree(int start, KeySet? keys)
    {
        var members = m_room.AsSpan(start, m_used - start);
        Free(start);
        if (members.IsEmpty)
            return new();
        keys ??= MakeKeys(members);
        if (keys is null)
            return MergeRepeated(members);
        var values = new object?[members.Length];
        for (var i = 0; i < values.Length; i++)
            values[i] = members[i].Value;
        return new(new MemberMap(keys, values));
    }

    public JsonArray TakeList(int start)
    {
        var list = new JsonArray(m_used - start);
        foreach (ref readonly var member in m_room.AsSpan(start, m_used - start))
            list.Add(member.Value);
        Free(start);
        return list;
    }

    /// <summary>Lets go of everything that belonged to the last text.</summary>
    public void Release()
    {
        Free(0);
        if (m_room.Length > LargestKeptRoom)
            m_room = new Member[256];
        else
            m_room.AsSpan(0, m_mostUsed).Clear();
        m_mostUsed = 0;
        if (Builder.Capacity > LargestKeptBuilder)
            Builder = new();
    }

    void Free(int start)
    {
        m_mostUsed = Math.Max(m_mostUsed, m_used);
        m_used = start;
    }

    /// <summary>Null when a key comes twice.</summary>
    KeySet? MakeKeys(ReadOnlySpan<Member> members)
    {
        var keys = new KeySet(members.Length) { IsShared = members.Length <= MostSharedKeys };
        var isPlain = keys.IsShared;
        foreach (ref readonly var member in members)
        {
            if (keys.IndexOf(member.Key, member.Hash) >= 0)
                return null;
            keys.Add(member.Key!, member.Hash);
            isPlain = isPlain && !member.Key.AsSpan().ContainsAny('\\', '"');
        }
        // The reader compares these keys with the text as it is written, so none may need an escape.
        if (isPlain)
            m_keySets[members[0].Hash & (m_keySets.Length - 1)] = keys;
        return keys;
    }

    static bool Have(ReadOnlySpan<Member> members, KeySet keys)
    {
        if (members.Length != keys.Used)
            return false;
        for (var i = 0; i < members.Length; i++)
            if (members[i].Hash != keys.HashAt(i) || members[i].Key != keys.KeyAt(i))
                return false;
        return true;
    }

    static JsonTree MergeRepeated(ReadOnlySpan<Member> members)
    {
        var tree = new JsonTree();
        foreach (ref readonly var member in members)
            tree[member.Key!] = member.Value;
        return tree;
    }
}
