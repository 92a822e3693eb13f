using System.Collections.Concurrent;

namespace Crownmere.Engine;

/// <summary>Remembers what was made lately and forgets what nobody asked for since. Threads may share it.</summary>
sealed class RecentValues<TKey, TValue>(Func<TKey, TValue> make, int capacity) where TKey : notnull
{
    volatile ConcurrentDictionary<TKey, TValue> m_young = new(), m_old = new();
    int m_count;

    public TValue Get(TKey key)
    {
        var young = m_young;
        if (young.TryGetValue(key, out var value)) return value;
        if (!m_old.TryGetValue(key, out value)) value = make(key);
        if (young.TryAdd(key, value) && Interlocked.Increment(ref m_count) >= capacity)
        {
            m_count = 0;
            (m_old, m_young) = (young, new());
        }
        return value;
    }
}
