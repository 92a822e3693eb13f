namespace Crownmere;

/// <summary>Marks an object that belongs to a pool and knows the way back there.</summary>
public sealed class PoolController : Component
{
    public enum STATE
    {
        FREE,
        IN_USE,
    }

    public STATE state { get; private set; }

    /// <summary>What the pool keeps it under: a resource path or a type name.</summary>
    public string type { get; private set; } = "";

    public CacheObjectList cache { get; private set; } = null!;

    public void Init(string type, CacheObjectList cache) => (this.type, this.cache, state) = (type, cache, STATE.IN_USE);

    public void Reuse() => state = STATE.IN_USE;

    public void Free()
    {
        // A delayed return may come after the object went back by hand.
        if (state == STATE.FREE)
            return;
        state = STATE.FREE;
        CancelCalls();
        cache.Free(gameObject);
    }

    public void DelayFree(float delay) => CallLater(delay, Free);

    public void DestroyByPool() => gameObject.Destroy();
}
