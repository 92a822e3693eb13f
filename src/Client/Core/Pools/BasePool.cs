/*
 * Hands out a waiting object or builds a copy, and takes it back through Recycle under the name
 * that the caller gives. Both ways use Waiting to find the list and PutUnderRoot to place the
 * object. Objects in use are not tracked, so ClearPool destroys only those that wait.
 */
namespace Crownmere;

/// <summary>A small pool that a widget keeps for itself: copies of templates, sorted by name, under one root.</summary>
public sealed class BasePool(GameObject? root = null)
{
    readonly Dictionary<string, List<GameObject>> m_pool = [];

    /// <summary>The parent of waiting and of handed-out objects.</summary>
    public GameObject? Root { get; set; } = root;

    /// <summary>A waiting object of this name, or a new copy of the template.</summary>
    public GameObject? GetObject(string prefabName, Template? prefab)
    {
        var waiting = Waiting(prefabName);
        waiting.RemoveAll(static o => o.Destroyed);
        // Recycle adds at the end, so the object that has waited longest goes first.
        var go = waiting.FirstOrDefault();
        if (go is not null)
            waiting.RemoveAt(0);
        else if ((go = prefab?.Build(null)) is not null)
            go.Name = prefabName;
        else
            return null;

        PutUnderRoot(go);
        go.SetActive(true);
        return go;
    }

    public GameObject? GetObject(string prefabName, Template? prefab, Vector3 position, bool isLocal)
    {
        var go = GetObject(prefabName, prefab);
        if (go is null)
            return null;
        if (isLocal)
            go.LocalPosition = position;
        else
            go.Position = position;
        return go;
    }

    public GameObject? GetObject(string prefabName, string resPath) => GetObject(prefabName, ResourceManager.Load<Template>(resPath));

    public GameObject? GetObject(string prefabName, string resPath, Vector3 position, bool isLocal) =>
        GetObject(prefabName, ResourceManager.Load<Template>(resPath), position, isLocal);

    /// <summary>Takes an object back, now or after seconds.</summary>
    public void Recycle(GameObject? go, string prefabName, float durationTime = 0)
    {
        if (durationTime > 0)
        {
            // The second call has no delay and makes its checks then, so an object destroyed or
            // returned under this name meanwhile is left alone.
            TimeMgr.instance.DelayCall(durationTime, _ => Recycle(go, prefabName), "error from BasePool.Recycle");
            return;
        }
        // An object listed twice would be handed to two users. Only the list of this name is
        // searched.
        if (!go.IsAlive() || Waiting(prefabName).Contains(go))
            return;
        go.SetActive(false);
        PutUnderRoot(go);
        go.Name = prefabName;
        Waiting(prefabName).Add(go);
    }

    public void ClearPool()
    {
        foreach (var go in m_pool.Values.SelectMany(waiting => waiting))
            go.Destroy();
        m_pool.Clear();
    }

    /// <summary>
    /// Stores an empty list for a new name, so callers change the pool itself through the result.
    /// </summary>
    List<GameObject> Waiting(string name) => m_pool.TryGetValue(name, out var waiting) ? waiting : m_pool[name] = [];

    void PutUnderRoot(GameObject go)
    {
        // Without a living root the object keeps its parent and scale.
        if (!Root.IsAlive())
            return;
        go.SetParent(Root, keepPlace: true);
        go.LocalScale = Vector3.One;
    }
}
