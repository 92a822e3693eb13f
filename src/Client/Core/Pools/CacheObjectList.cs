namespace Crownmere;

/// <summary>Objects of one kind that wait, switched off, for their next use. The one that waits longest goes first.</summary>
public sealed class CacheObjectList(GameObject poolNode)
{
    readonly Queue<GameObject> m_freeList = new();

    /// <summary>Game time at which an object was last taken out.</summary>
    public double last_allocate_time { get; private set; }

    public int cache_size => m_freeList.Count;

    public GameObject? Allocate(GameObject? parent, Vector3 pos, Quaternion orient)
    {
        GameObject? go = null;
        while (go is null && m_freeList.TryDequeue(out var waiting))
            go = waiting.Alive();
        if (go is null)
            return null;

        last_allocate_time = Time.Now;
        go.GetComponent<PoolController>()!.Reuse();
        GameObjectEx.SetParent(go, parent ?? GlobalManager.sceneRoot);
        (go.Position, go.Rotation) = (pos, orient);
        go.SetActive(true);
        go.Broadcast("OnCreateObject");
        return go;
    }

    public void Free(GameObject go)
    {
        go.Broadcast("OnDestroyObject");
        go.Send("OnDestroyObjectNoRecursive");
        GameObjectEx.SetParent(go, poolNode);
        go.SetActive(false);
        m_freeList.Enqueue(go);
    }

    public int UnloadObjects()
    {
        var count = cache_size;
        while (m_freeList.TryDequeue(out var go))
            go.Destroy();
        return count;
    }
}
