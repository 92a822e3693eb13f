namespace Crownmere;

/// <summary>Keeps used scene objects for reuse, a list for each kind.</summary>
public abstract class ObjectPool : XSmartBehaviour
{
    readonly Dictionary<string, CacheObjectList> m_pools = [];

    /// <summary>The parent of all waiting objects.</summary>
    protected abstract GameObject pool_node { get; }

    protected abstract string m_name { get; }

    /// <summary>A waiting object of this kind, or a new one from the factory.</summary>
    public GameObject? Allocate(GameObject? parent, string type, Vector3 pos, Quaternion orient, Func<GameObject?> create_f)
    {
        var cache = __GetOrCreateCache(type);
        var go = cache.Allocate(parent, pos, orient);
        if (go is null)
        {
            if ((go = create_f()) is null)
                return null;
            go.GetOrAdd<PoolController>().Init(type, cache);
        }
        if (parent is not null)
            GameObjectEx.SetParent(go, parent, Maths.Near(pos, Vector3.Zero) && Maths.Near(orient, Quaternion.Identity));
        return go;
    }

    public GameObject? Allocate(GameObject? parent, string path) => Allocate(parent, path, Vector3.Zero, Quaternion.Identity);

    /// <summary>A waiting copy of the template at a path, or a new one.</summary>
    public GameObject? Allocate(GameObject? parent, string path, Vector3 pos, Quaternion orient) =>
        Allocate(parent, path, pos, orient, () =>
        {
            if (ResourceManager.Load<Template>(path)?.Build(null) is not { } go)
            {
                GlobalManager.LogError("fail to find prefab " + path);
                return null;
            }
            (go.Position, go.Rotation) = (pos, orient);
            return go;
        });

    /// <summary>Makes sure that so many copies of a template wait.</summary>
    public void PreAllocate(string path, int count)
    {
        var cache = __GetOrCreateCache(path);
        if (cache.cache_size >= count || ResourceManager.Load<Template>(path) is not { } template)
            return;
        while (cache.cache_size < count)
        {
            var controller = template.Build(null).GetOrAdd<PoolController>();
            controller.Init(path, cache);
            controller.Free();
        }
    }

    /// <summary>Takes an object back, at once or after seconds. One that came from elsewhere is destroyed.</summary>
    public void Free(GameObject go, float delay = 0)
    {
        var controller = go.GetComponent<PoolController>();
        if (controller is null)
        {
            GlobalManager.LogError("game object not allocated by pool");
            go.Destroy(delay);
        }
        else if (delay > 0)
        {
            controller.DelayFree(delay);
        }
        else
        {
            controller.Free();
        }
    }

    public CacheObjectList __GetOrCreateCache(string type)
    {
        if (!m_pools.TryGetValue(type, out var cache))
            m_pools[type] = cache = new(pool_node);
        return cache;
    }

    /// <summary>Destroys waiting objects: all of them by force, else those of some lists that were long unused.</summary>
    public void UnloadUnusedObjects(bool force)
    {
        // At most half of the lists in one go, so that a pause does not empty the whole pool.
        var most = force ? m_pools.Count : m_pools.Count / 2 - 1;
        var (unloaded, total, freed) = (0, 0, 0);
        foreach (var cache in m_pools.Values)
        {
            if (unloaded >= most)
                break;
            total += cache.cache_size;
            if (!force && Time.Now - cache.last_allocate_time <= GlobalManager.defaultCacheClearInterval / Time.Scale)
                continue;
            freed += cache.UnloadObjects();
            unloaded++;
        }
        if (freed > 0)
            GlobalManager.Log($"{m_name} total {total} free {freed}");
    }

    public string GetDebugLog() => string.Concat(m_pools.Select(pool => $"pool: {pool.Key}, size {pool.Value.cache_size} \r\n"));
}
