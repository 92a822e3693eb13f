namespace Crownmere;

/// <summary>A record that can be emptied for its next use.</summary>
public interface IResetable // sic
{
    void Reset();
}

/// <summary>Keeps used records for reuse; the record given back last is handed out first.</summary>
public sealed class SimplePool<T>(Action<T>? initAction = null) where T : IResetable, new()
{
    readonly Stack<T> m_cache = new();
    readonly Action<T>? m_initAction = initAction;

    public int PoolCount() => m_cache.Count;

    public T Allocate()
    {
        if (!m_cache.TryPop(out var record))
            record = new T();
        m_initAction?.Invoke(record);
        return record;
    }

    public void Free(T obj)
    {
        obj.Reset();
        m_cache.Push(obj);
    }

    public void ClearAllCache() => m_cache.Clear();
}

/// <summary>Keeps records for reuse whose types can't reset themselves: an action empties them when taken and when given back.</summary>
public sealed class SimplePool2<T>(Action<T>? resetAction = null) where T : new()
{
    readonly Stack<T> m_cache = new();
    readonly Action<T>? m_resetAction = resetAction;

    public int PoolCount() => m_cache.Count;

    public T Allocate()
    {
        if (!m_cache.TryPop(out var record))
            record = new T();
        m_resetAction?.Invoke(record);
        return record;
    }

    public void Free(T obj)
    {
        m_resetAction?.Invoke(obj);
        m_cache.Push(obj);
    }
}
