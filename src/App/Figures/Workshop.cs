using Raylib_cs;

namespace Crownmere.App;

/// <summary>
/// Keeps what is costly to make. A worker makes it, so that a new hero never stops the game for a moment; the window's thread takes it
/// to the graphics card, and what nobody has asked for lately is dropped.
/// </summary>
sealed class Workshop<TKey, TMade, TKept>(Func<TKey, TMade> make, Func<TMade, TKept> load, Action<TKept> unload)
    where TKey : notnull
    where TKept : notnull
{
    /// <summary>Seconds. A player who rests is about to get his memory back, see <see cref="Housekeeper"/>.</summary>
    const double KeepSeconds = Housekeeper.RestSeconds - 5;

    readonly Dictionary<TKey, (Task<TMade> Work, double Used)> m_work = [];
    readonly Dictionary<TKey, (TKept Kept, double Used)> m_ready = [];

    public bool IsEmpty => m_ready.Count == 0;

    /// <summary>False while a worker is busy with it.</summary>
    public bool TryFind(TKey key, out TKept kept)
    {
        var now = Raylib.GetTime();
        if (m_ready.TryGetValue(key, out var found))
        {
            m_ready[key] = found with { Used = now };
            kept = found.Kept;
            return true;
        }
        kept = default!;
        var work = m_work.TryGetValue(key, out var begun) ? begun.Work : Start(key);
        m_work[key] = (work, now);
        if (!work.IsCompleted) return false;
        m_work.Remove(key);
        kept = load(work.Result);
        m_ready[key] = (kept, now);
        return true;
    }

    /// <summary>What is ready already; makes nothing.</summary>
    public bool TryRecall(TKey key, out TKept kept)
    {
        var known = m_ready.TryGetValue(key, out var found);
        kept = found.Kept;
        return known;
    }

    public void DropUnused()
    {
        var now = Raylib.GetTime();
        foreach (var (key, (kept, used)) in m_ready)
        {
            if (now - used < KeepSeconds) continue;
            unload(kept);
            m_ready.Remove(key);
        }
        // Some screens are closed before what they show is made.
        foreach (var (key, (work, used)) in m_work)
            if (work.IsCompleted && now - used >= KeepSeconds) m_work.Remove(key);
    }

    Task<TMade> Start(TKey key) => Task.Run(() => make(key));
}
