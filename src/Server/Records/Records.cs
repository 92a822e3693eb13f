namespace Crownmere.Server;

/// <summary>All records of a kind, read from the store when first asked for.</summary>
public abstract class Records
{
    /// <summary>The name of the kind in the store.</summary>
    public abstract string Kind { get; }

    internal abstract void Finish(Record record);

    /// <summary>Undoes a creation or a removal.</summary>
    internal abstract void Undo(Record record);
}

/// <inheritdoc/>
/// <example>
/// <code>
/// sealed class Alliances(GameServer server) : Records&lt;Alliance>(server, "alliance");
///
/// var alliance = Alliances.Take(request.Id("gid"));
/// </code>
/// </example>
public class Records<T>(GameServer server, string kind) : Records where T : Record, new()
{
    Dictionary<string, T>? m_all;

    public override string Kind => kind;

    /// <summary>Every record as it was when it was last taken. They can be read; what shall change must be taken.</summary>
    public Dictionary<string, T>.ValueCollection All => Read().Values;

    protected GameServer Server => server;

    /// <summary>Those that have been read, without reading any.</summary>
    protected Dictionary<string, T>.ValueCollection Loaded => (m_all ?? []).Values;

    /// <summary>A record to look at, or none.</summary>
    public T? Find(string id) => Read().GetValueOrDefault(id);

    /// <summary>Brings a record up to the present and lets this turn change it. Refuses an id that nobody has.</summary>
    public T Take(string id) => Take(Find(id) ?? throw new Refusal(Refusal.BadRequest));

    public T Take(T record)
    {
        if (Open(record))
            Settle(record);
        return record;
    }

    /// <summary>Lets this turn change a record as it is.</summary>
    /// <returns>Whether it couldn't before.</returns>
    protected bool Open(T record)
    {
        if (!server.Turn.Add(this, record) && record.IsPrepared)
            return false;
        if (!record.IsPrepared)
        {
            record.IsPrepared = true;
            Prepare(record);
        }
        return true;
    }

    /// <summary>A new record for this turn to fill. It is prepared when it is taken.</summary>
    public T Create(string id)
    {
        var record = new T { Id = id };
        Read().Add(id, record);
        server.Turn.Add(this, record);
        return record;
    }

    public void Remove(T record)
    {
        if (record.IsRemoved)
            return;
        server.Turn.Add(this, record);
        record.IsRemoved = Read().Remove(record.Id);
    }

    /// <summary>Gives a record what it lacks, so that old ones grow with the game. Runs when it is first taken after a start.</summary>
    protected virtual void Prepare(T record) { }

    /// <summary>Ends what the clock has finished since the record was last taken.</summary>
    protected virtual void Settle(T record) { }

    /// <summary>Reckons what follows from the changes of a turn that is about to end.</summary>
    protected virtual void Finish(T record) { }

    internal sealed override void Finish(Record record) => Finish((T)record);

    internal sealed override void Undo(Record record)
    {
        if (record.Saved is null)
            Read().Remove(record.Id);
        else if (record.IsRemoved)
            Read().Add(record.Id, (T)record);
        record.IsRemoved = false;
        record.Undo();
    }

    Dictionary<string, T> Read()
    {
        if (m_all is not null)
            return m_all;
        var all = new Dictionary<string, T>();
        foreach (var (id, text) in server.Store.Read(kind))
        {
            var record = new T { Id = id };
            record.Read(text);
            all.Add(id, record);
        }
        // Not before all went well: what can't be read now must not begin anew.
        return m_all = all;
    }
}
