namespace Crownmere.Server;

/// <summary>A piece of work that is done wholly or not at all, and what it touches.</summary>
public sealed class Turn(Store store, long time)
{
    readonly List<(Records Home, Record Record, bool WasPrepared)> m_taken = [];
    readonly HashSet<Record> m_known = [];
    readonly List<Action> m_deeds = [];

    internal long Time => time;

    /// <summary>The player who has asked for it. The answer tells him what has changed.</summary>
    internal Player? Asker { get; set; }

    /// <summary>That, as the answer has it.</summary>
    internal JsonTree? News { get; set; }

    /// <summary>Lets the turn change a record; false when it may already.</summary>
    internal bool Add(Records home, Record record)
    {
        if (!m_known.Add(record))
            return false;
        m_taken.Add((home, record, record.IsPrepared));
        record.Lock(false);
        return true;
    }

    /// <summary>Keeps until the turn has succeeded what can't be put back.</summary>
    internal void Then(Action deed) => m_deeds.Add(deed);

    /// <summary>Saves what has changed, then lets the messages go.</summary>
    internal void Succeed()
    {
        // What follows from one record may touch another.
        for (var i = 0; i < m_taken.Count; i++)
            if (!m_taken[i].Record.IsRemoved)
                m_taken[i].Home.Finish(m_taken[i].Record);

        var texts = m_taken.ConvertAll(static taken => taken.Record.IsRemoved ? null : taken.Record.Write());
        var changes = m_taken.Zip(texts).Where(static pair => pair.First.Record.Saved != pair.Second)
            .Select(static pair => new Change(pair.First.Home.Kind, pair.First.Record.Id, pair.Second)).ToList();
        store.Write(changes, time);

        foreach (var ((_, record, _), text) in m_taken.Zip(texts))
            if (text is not null)
            {
                if (record.Saved != text)
                    record.Tell(this);
                record.Keep(text);
            }
        m_deeds.ForEach(static deed => deed());
    }

    /// <summary>Puts everything back, the last change first: a new record may have got the id of one that was removed.</summary>
    internal void Fail()
    {
        foreach (var (home, record, wasPrepared) in Enumerable.Reverse(m_taken))
        {
            record.IsPrepared = wasPrepared;
            home.Undo(record);
        }
    }
}
