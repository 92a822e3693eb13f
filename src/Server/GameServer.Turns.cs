namespace Crownmere.Server;

/// <remarks>Turns: how work is done one piece at a time and wholly or not at all, and what is due before it.</remarks>
public sealed partial class GameServer
{
    readonly Lock m_lock = new();
    readonly Records<Realm> m_realms;
    Turn? m_turn;
    Realm? m_realm;

    /// <summary>The work that is going on right now. Only it may change records.</summary>
    public Turn Turn => m_turn ?? throw new InvalidOperationException("Records are changed in a turn only, see InTurn.");

    public Realm Realm => m_realm ?? throw new InvalidOperationException("The world begins with the first turn.");

    /// <summary>What concerns the whole world, to change.</summary>
    internal Realm TakeRealm() => m_realms.Take(Realm);

    /// <summary>
    /// Does a piece of work wholly or not at all, and one at a time: what it throws puts every record back that it took, and its
    /// messages leave only when all is saved.
    /// </summary>
    public T InTurn<T>(Func<T> work)
    {
        lock (m_lock)
        {
            if (m_turn is not null)
                throw new InvalidOperationException("A turn can't begin within another one.");
            WakeUp();
            try
            {
                CatchUp();
                return Do(work);
            }
            finally
            {
                // Work that changes nothing, or fails, has not written what waits.
                Store.Write([], Clock.Now);
            }
        }
    }

    public void InTurn(Action work) => InTurn(() =>
    {
        work();
        return true;
    });

    /// <summary>Ends what is due for the players who are here.</summary>
    public void Tick()
    {
        List<Player> present = [];
        Alone(() => present.AddRange(Players.Present));
        foreach (var player in present)
            Try("A tick", () =>
            {
                Players.Take(player);
                return null;
            });
    }

    /// <summary>
    /// Leaves the tick out while a turn goes on. Behind a long one they would wait in a row, each with a thread of its own.
    /// </summary>
    void TickWhenFree()
    {
        if (!m_lock.TryEnter())
            return;
        try
        {
            Tick();
        }
        finally
        {
            m_lock.Exit();
        }
    }

    /// <summary>Does something beside which no turn runs, and that changes no record.</summary>
    public void Alone(Action work)
    {
        lock (m_lock)
            work();
    }

    /// <summary>Takes the world up where it was left, or begins it.</summary>
    void WakeUp()
    {
        if (m_realm is not null)
            return;
        Store.Open();
        var realm = m_realms.All.FirstOrDefault();
        Clock.GoOn(realm?.Skipped ?? 0, realm?.Ahead ?? 0, realm?.AheadBefore ?? [], Store.LastTime);
        realm ??= Do(() =>
        {
            var begun = m_realms.Create("1");
            var first = Clock.Now - (Options.Veterans ? EntryActions.VeteranSeconds : 0);
            begun.State["born"] = Players.All.Select(static player => player.Notes.GetInt64("created", long.MaxValue)).Append(first).Min();
            begun.State[Realm.Luck] = Chance.Next();
            return begun;
        });
        // Older worlds took the machine's zone each day anew.
        if (!realm.State.ContainsKey("zone"))
            Do(() => m_realms.Take(realm).State["zone"] = Clock.ZoneHere);
        Clock.Follow(realm);
        m_realm = realm;
        foreach (var group in Actions.Groups)
            Try($"The start of {group.GetType().Name}", () =>
            {
                group.Resume();
                return null;
            });
    }

    /// <summary>Does a piece of work, and does it anew when a part of it fails that can be left out.</summary>
    /// <param name="time">The moment for which it is done; the present one if none is given.</param>
    T Do<T>(Func<T> work, long? time = null)
    {
        while (true)
            try
            {
                return Clock.StandStill(() =>
                {
                    var turn = m_turn = new(Store, Clock.Now);
                    try
                    {
                        var result = work();
                        if (m_realm is not null && (m_realm.Ahead, m_realm.Skipped) != (Clock.Ahead, Clock.Skipped))
                            m_realms.Take(m_realm).State.Merge(JsonTree.Create("ahead", Clock.Ahead,
                                "ahead_before", Clock.Earlier.ToList(), "skipped", Clock.Skipped));
                        turn.Succeed();
                        return result;
                    }
                    catch
                    {
                        turn.Fail();
                        throw;
                    }
                    finally
                    {
                        m_turn = null;
                    }
                }, time);
            }
            catch (Setback setback)
            {
                Do(() =>
                {
                    Setbacks.Note(setback);
                    return true;
                }, time);
            }
    }

    /// <summary>Does all that is due.</summary>
    void CatchUp()
    {
        Store.MayWait = true;
        try
        {
            while (Agenda.Next(Clock.Now) is { } entry)
                Run(entry);
        }
        finally
        {
            Store.MayWait = false;
        }
    }

    /// <summary>Does an entry. One that fails may have better luck later.</summary>
    void Run(Entry entry)
    {
        try
        {
            Do(() =>
            {
                Agenda.Run(entry);
                return true;
            }, entry.Time);
        }
        catch (Exception error) when (error is not StoreException)
        {
            Options.Log($"{entry.Method} failed: {error}");
            Do(() =>
            {
                Agenda.Postpone(entry);
                return true;
            }, entry.Time);
        }
    }
}
