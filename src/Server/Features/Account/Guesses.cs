namespace Crownmere.Server;

/// <summary>
/// Counts wrong secrets, so that nobody finds the right one by trying. They aren't saved, since a refusal undoes what is.
/// </summary>
sealed class Guesses(ServerClock clock)
{
    /// <summary>After so many a door is shut for a while.</summary>
    const int Most = 10, Pause = 10 * Span.Minute;

    readonly Dictionary<string, (int Count, long Time)> m_wrong = [];

    public bool AreOver(string door) => m_wrong.TryGetValue(door, out var wrong) && wrong.Count >= Most && IsRecent(wrong.Time);

    public void Note(string door)
    {
        foreach (var (old, _) in m_wrong.Where(one => !IsRecent(one.Value.Time)).ToList())
            m_wrong.Remove(old);
        m_wrong[door] = (m_wrong.GetValueOrDefault(door).Count + 1, clock.Now);
    }

    public void Forget(string door) => m_wrong.Remove(door);

    bool IsRecent(long time) => clock.Now < time + Pause;
}
