/*
 * Hands out objects built from the template at a path, each path having its own cache. Allocate
 * passes the pool a way to build a new object, while PreAllocate fills a cache ahead of need.
 * Awake must have run before instance is used.
 */
using System.Collections;

namespace Crownmere;

/// <summary>The pool of objects that are made from templates by path: effects, corpses, chests and the like.</summary>
public sealed class ResourceObjectPool : ObjectPool
{
    public static ResourceObjectPool instance { get; private set; } = null!;

    protected override GameObject pool_node => GlobalManager.pool_node.CheckCreateChildObject(m_name);

    protected override string m_name => "resource";

    protected override void Awake() => instance = this;

    /// <summary>Makes sure that so many objects of a kind wait.</summary>
    public void PreAllocate(string path, int count)
    {
        var cache = __GetOrCreateCache(path);
        if (cache.cache_size >= count || ResourceManager.Load<Template>(path) is not { } template)
            return;
        // Free is what puts the object into the cache and raises cache_size, so the loop ends only
        // through it. With 3 waiting and count 5, two are built.
        while (cache.cache_size < count)
        {
            var controller = template.Build(null).GetOrAdd<PoolController>();
            controller.Init(path, cache);
            controller.Free();
        }
    }

    public GameObject? Allocate(GameObject? parent, string path) => Allocate(parent, path, Vector3.Zero, Quaternion.Identity);

    public GameObject? Allocate(GameObject? parent, string path, Vector3 pos, Quaternion orient) => Allocate(parent, path, pos, orient, () =>
    {
        // A path without a template is logged and yields null, so callers must check the result.
        if (ResourceManager.Load<Template>(path)?.Build(null) is not { } go)
        {
            GlobalManager.LogError("fail to find prefab " + path);
            return null;
        }
        (go.Position, go.Rotation) = (pos, orient);
        return go;
    });
}
