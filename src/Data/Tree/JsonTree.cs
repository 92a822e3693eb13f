namespace Crownmere;

/// <summary>The record of the whole game: a map from text to values, read and written by dotted paths.</summary>
/// <remarks>
/// Requests, replies, table rows, events and screen arguments are all trees. A tree may stand on a prototype that
/// answers for what it lacks. Trees are not locked: hand one to another thread, don't share it.
/// </remarks>
public sealed partial class JsonTree : IDictionary<string, object?>, IResetable
{
    /// <summary>The shared "no data" argument. It refuses writes.</summary>
    public static readonly JsonTree Empty = new() { m_frozen = true, isEmpty = true };

    // One pool for each thread: the stand-in server makes trees beside the game.
    [ThreadStatic] static SimplePool<JsonTree>? s_jsonPool;

    MemberMap m_members;
    HashSet<string>? m_frozenKeys;
    JsonTree? m_prototype;
    bool m_frozen;

    public JsonTree()
    {
    }

    internal JsonTree(MemberMap members) => m_members = members;

    /// <summary>Where unreadable values and damaged shared lists are reported; reading then goes on with a default.</summary>
    public static Action<Exception>? Report { get; set; }

    /// <summary>True only for <see cref="Empty"/>.</summary>
    public bool isEmpty { get; private init; }

    public bool frozen
    {
        get => m_frozen;
        set => m_frozen = value;
    }

    /// <summary>The own members, for whoever only reads them and has no time to lose.</summary>
    internal MemberMap Members => m_members;

    /// <summary>The tree that answers for members this one lacks.</summary>
    public JsonTree? prototype
    {
        get => m_prototype;
        set
        {
            if (value != this)
                m_prototype = value;
        }
    }

    public static JsonTree AllocateJsonTree()
    {
        var tree = (s_jsonPool ??= new()).Allocate();
        tree.m_frozen = false;
        return tree;
    }

    /// <summary>Gives a tree back. It refuses writes until it is handed out again.</summary>
    public static void FreeJsonTree(JsonTree jt)
    {
        (s_jsonPool ??= new()).Free(jt);
        jt.m_frozenKeys = null;
        jt.m_frozen = true;
    }

    /// <summary>A tree from alternating keys and values; dotted keys become nested trees.</summary>
    public static JsonTree Create(params ReadOnlySpan<object?> args)
    {
        var tree = AllocateJsonTree();
        for (var i = 0; i + 1 < args.Length; i += 2)
            tree.SetObject((string)args[i]!, args[i + 1]);
        return tree;
    }

    /// <summary>The tree written in a JSON text, or null when the text holds none.</summary>
    public static JsonTree? Parse(string? s)
    {
        var tree = new JsonTree();
        return tree.SetJsonString(s) ? tree : null;
    }

    /// <summary>The tree written in a JSON text in UTF-8, as it comes from the network.</summary>
    public static JsonTree? Parse(ReadOnlySpan<byte> utf8) =>
        Tovrin.TryDeserializeObject(utf8, out var value) ? value as JsonTree : null;

    public void FreezeKey(string path) => (m_frozenKeys ??= []).Add(path);

    public void CheckFrozen(string path = "")
    {
        if (m_frozen)
            throw new InvalidOperationException("jsontree is frozen!");
        if (path.Length > 0)
            CheckKeyFrozen(path);
    }

    public void CheckKeyFrozen(string path)
    {
        if (m_frozenKeys is not null && m_frozenKeys.Contains(path))
            throw new InvalidOperationException(path + " is frozen!");
    }

    /// <summary>Writes every member of another tree here, its dotted keys as paths. Values are shared, not copied.</summary>
    public void Merge(JsonTree jt)
    {
        if (jt == this)
        {
            Report?.Invoke(new InvalidOperationException("error JsonTree is same"));
            return;
        }
        foreach (var (key, value) in jt)
            SetObject(key, value);
    }

    /// <summary>Lays another tree over this one, member by member and level by level. Works on frozen trees too.</summary>
    public void Replace(JsonTree n)
    {
        foreach (var (key, value) in n)
        {
            var hash = KeySet.Hash(key);
            var own = m_members.Get(key, hash);
            if (own is JsonTree tree && value is JsonTree overlay)
                tree.Replace(overlay);
            else if (own is null || !own.Equals(value))
                m_members.Set(key, key, hash, value);
        }
    }

    /// <summary>Becomes equal to another tree. A branch that both have stays the same object, so whoever keeps it sees the news.</summary>
    public void BecomeLike(JsonTree other)
    {
        CheckFrozen();
        var branches = Rows.ToDictionary();
        Clear();
        foreach (var (key, value) in other)
        {
            var own = value is JsonTree news && branches.TryGetValue(key, out var branch) && branch != news && !branch.m_frozen ? branch : null;
            own?.BecomeLike((JsonTree)value!);
            m_members.Set(key, key, KeySet.Hash(key), own ?? value);
        }
    }

    /// <summary>A deep copy through JSON text, standing on the same prototype.</summary>
    public JsonTree Clone()
    {
        var copy = new JsonTree { m_prototype = m_prototype };
        copy.SetJsonString(new JsonTree(m_members).ToString());
        return copy;
    }

    /// <summary>Takes over the members of the object in a JSON text; keeps its own when the text holds none.</summary>
    public bool SetJsonString(string? jsonString)
    {
        if (!Tovrin.TryDeserializeObject(jsonString, out var value) || value is not JsonTree parsed)
            return false;
        m_members = parsed.m_members;
        return true;
    }

    /// <summary>Stores the value in a JSON text at a path. A damaged text is a failure, the text "null" changes nothing.</summary>
    public bool SetJsonString(string path, string jsonString)
    {
        CheckFrozen();
        if (Tovrin.DeserializeObject(jsonString) is not { } value)
            return false;
        SetObject(path, value);
        return true;
    }

    /// <summary>The tree as compact JSON text.</summary>
    public override string ToString() => Tovrin.SerializeObject(this, EmptySerialzerStrategy.Instance)!;
}
