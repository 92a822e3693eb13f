namespace Crownmere.Server;

/// <summary>Something that happens later: a method of an action group, and what it is told.</summary>
public sealed class Entry : Record
{
    long m_time;

    public long Time => State.frozen ? m_time : State.GetInt64("time");

    /// <summary>Those of the same time run in the order of these.</summary>
    public long Number => long.Parse(Id);

    public string Method => State.GetString("method");

    public JsonTree Arguments => State.GetSubJsonTree("arguments")!;

    /// <summary>What can't change isn't looked up: whatever happens, all entries are asked for their times.</summary>
    internal override void Lock(bool isLocked)
    {
        base.Lock(isLocked);
        m_time = State.GetInt64("time");
    }
}

/// <summary>
/// What happens later, also when the server has been off meanwhile. Entries run in the order of their times, each as a turn at its own
/// time. What can be reckoned from the clock needs none.
/// </summary>
/// <example><code>Server.Agenda.Add(Now + Span.Hour, Arrive, JsonTree.Create("uid", friend.Id));</code></example>
public sealed class Agenda(GameServer server) : Records<Entry>(server, "agenda")
{
    const int Memory = 30 * Span.Day;

    /// <summary>An entry that fails is tried so often, with such pauses.</summary>
    const int Tries = 3, Pause = Span.Hour;

    /// <summary>Nothing is due before.</summary>
    long m_soonest;

    /// <summary>Lets an internal method of an action group run at a time. The saves name it, so it keeps its name.</summary>
    /// <returns>The entry's id, with which it can be called off.</returns>
    public string Add(long time, Action<JsonTree> method, JsonTree arguments)
    {
        var name = ActionTable.NameOf(method);
        if (Server.Actions.Later(name) is null)
            throw new ArgumentException($"{name} is no method of an action group.", nameof(method));
        // No number returns: whoever notes one would call off what others have planned.
        var entry = Create($"{Server.TakeRealm().State.AddInt64("entries", 1)}");
        entry.State["time"] = Math.Max(time, Server.Clock.Now);
        entry.State["method"] = name;
        entry.State["arguments"] = arguments;
        m_soonest = Math.Min(m_soonest, entry.Time);
        return entry.Id;
    }

    /// <summary>
    /// When something happens next that comes round again and again. Of years that nobody saw, only the last month is lived through.
    /// </summary>
    /// <param name="time">When its turn is.</param>
    /// <param name="every">The seconds from one time to the next.</param>
    internal long NextTime(long time, long every) =>
        time + Math.Max(0, (Server.Clock.Present - Memory - time + every - 1) / every) * every;

    /// <summary>
    /// Whether an entry is still to come. Whoever waits for one that has gone plans it anew in <see cref="ActionGroup.Resume"/>.
    /// </summary>
    public bool Has(string id) => Find(id) is not null;

    /// <summary>Calls an entry off, if it is still to come.</summary>
    public void Cancel(string id)
    {
        if (Find(id) is { } entry)
            Remove(entry);
    }

    /// <summary>The first entry that is due; none when all is done.</summary>
    internal Entry? Next(long now)
    {
        if (now < m_soonest)
            return null;
        Entry? next = null;
        m_soonest = long.MaxValue;
        foreach (var entry in All)
            if (entry.Time is var time && (time < m_soonest || time == m_soonest && entry.Number < next?.Number))
                (m_soonest, next) = (time, entry);
        return m_soonest <= now ? next : null;
    }

    /// <summary>
    /// Lets an entry that has failed wait for a while. At last it is dropped, since it might fail for ever, and its group may plan it anew.
    /// </summary>
    internal void Postpone(Entry entry)
    {
        if (Take(entry).State.AddInt("tries", 1) < Tries)
            entry.State["time"] = entry.Time + Pause;
        else
        {
            Remove(entry);
            Server.Actions.Group<Dues>().AwaitResume(entry);
        }
    }

    internal void Run(Entry entry)
    {
        var (method, arguments) = (Server.Actions.Later(entry.Method), entry.Arguments);
        Remove(entry);
        if (method is null)
            Server.Options.Log($"Nobody knows {entry.Method} any more.");
        method?.Invoke(arguments);
    }
}
