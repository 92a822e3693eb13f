/*
 * Serves assets from one static cache, keyed by path and requested type. Load looks there first,
 * then in the archive that the index names for the path, then among what came with the program,
 * and keeps what it finds; the typed helpers wrap it. Configuration files take the same way but
 * stay out of the cache. The unload methods drop entries by the age of their touch time, which
 * __LoadFromCache renews on every hit.
 */
namespace Crownmere;

/// <remarks>
/// Loads assets by kind and path: from the cache, from an open archive, or from what came with the program. A missing asset
/// is never a failure; the caller gets none.
/// </remarks>
public sealed partial class ResourceManager
{
    const int MostDestroyedAtOnce = 10;

    static readonly Dictionary<(string Path, Type Kind), AssetCacheEntry> m_assetCache = [];

    /// <param name="res_path">The asset's path.</param>
    /// <param name="ignoreBundleLoad">Leaves out archives that are still loading.</param>
    public static T? Load<T>(string res_path, bool ignoreBundleLoad = false) where T : class
    {
        if (__LoadFromCache<T>(res_path) is { } known)
            return known;

        var bundleName = GetBundleNameByResPath(res_path);
        var bundle = bundleName == "" ? null : AssetBundleManager.instance.GetAssetBundle(bundleName);
        var found = bundle is not null && (!ignoreBundleLoad || bundle.isLoadOver) ? bundle.LoadAsset<T>(res_path) : null;
        // Configuration files leave here, neither cached nor noted as missing; LoadTextFromZip and
        // LoadBytesFromZip log that themselves.
        if (typeof(T) == typeof(ZipText) || typeof(T) == typeof(ZipBinary))
            return found ?? ShippedFile<T>(res_path, bundleName == "script");

        found ??= BuiltIn.Find<T>(res_path);
        // A miss isn't remembered, so the next request searches everything again. For sound clips
        // it also goes unlogged.
        if (found is not null)
            __AddToAssetCache(res_path, found);
        else if (typeof(T) != typeof(AudioClip))
        {
            GlobalManager.Log($"fail to load prefab {res_path},{typeof(T).Name}");
            Misses.Note(typeof(T).Name, res_path);
        }
        return found;
    }

    public static Texture? LoadTexture(string path) => Load<Texture>(path);

    public static Material? LoadMaterial(string path) => Load<Material>(path);

    public static AudioClip? LoadAudioClip(string path) => Load<AudioClip>(path);

    public static string LoadTextAsset(string path) => Load<TextAsset>(path)?.text ?? NotFound(path);

    /// <summary>A configuration file's text; "" when there is none.</summary>
    public static string LoadTextFromZip(string path) => Load<ZipText>(path)?.text is { Length: > 0 } text ? text : NotFound(path);

    /// <summary>A configuration file's bytes.</summary>
    public static byte[]? LoadBytesFromZip(string path)
    {
        var bytes = Load<ZipBinary>(path)?.bytes;
        if (bytes is null)
            NotFound(path);
        return bytes;
    }

    public static T? __LoadFromCache<T>(string res_path) where T : class
    {
        // The entry of a destroyed asset yields null and counts as absent, so Load finds the asset
        // anew and overwrites the entry.
        if (!m_assetCache.TryGetValue((res_path, typeof(T)), out var entry) || entry.obj is not T known)
            return null;
        entry.touchTime = Time.Now;
        return known;
    }

    public static void __AddToAssetCache<T>(string res_path, T? o) where T : class => m_assetCache[(res_path, typeof(T))] = new(o);

    /// <summary>
    /// Asking counts as use: a hit renews the touch time and so puts off the unloading.
    /// </summary>
    public static bool IsAssetCache<T>(string resPath) where T : class => __LoadFromCache<T>(resPath) is not null;

    public static void DestroyAssetCache<T>(string res_path) where T : class => m_assetCache.Remove((res_path, typeof(T)));

    /// <summary>Forgets assets that nobody asked for lately; of many, a part each time.</summary>
    public static void UnloadUnUsedAssetCache(bool immediately)
    {
        // Negative infinity lies below every age, so even an asset touched just now counts as old.
        var idle = immediately ? float.NegativeInfinity : GlobalManager.defaultCacheClearInterval / Time.Scale;
        var old = m_assetCache.Where(asset => Time.Now - asset.Value.touchTime > idle).Select(asset => asset.Key).ToList();
        // Fewer than 10 idle assets go together, of more only two thirds, rounded down: 9 of 9,
        // but 6 of 10. The rest stay for a later call, unless all shall go immediately.
        var count = immediately || old.Count < MostDestroyedAtOnce ? old.Count : old.Count * 2 / 3;
        foreach (var key in old.Take(count))
            m_assetCache.Remove(key);
        if (count > 0)
            GlobalManager.Log($"#loadres# destroy {count} assets.asset cache count {m_assetCache.Count}");
    }

    /// <summary>Lets go of whatever is not in use: pooled objects, archives, assets and parked scenes.</summary>
    public static void UnloadUnusedResources(bool force, bool immediately)
    {
        UnloadUnusedResourcesForServerMode(force, immediately);
        UnloadUnUsedLevelCache(immediately);
    }

    public static void UnloadUnusedResourcesForServerMode(bool force, bool immediately)
    {
        ResourceObjectPool.instance.UnloadUnusedObjects(force);
        EmptyObjectPool.instance.UnloadUnusedObjects(force);
        AssetBundleManager.instance.UnloadUnusedBundles(immediately);
        UnloadUnUsedAssetCache(immediately);
        // Comes last, so that what the steps above let go of can be collected, and doesn't block
        // the caller.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false);
    }

    public static void OnLowMemory()
    {
        GlobalManager.Log("OnLowMemory");
        UnloadUnusedResources(true, true);
    }

    static T? ShippedFile<T>(string path, bool isTable) where T : class
    {
        var isText = typeof(T) == typeof(ZipText);
        // A text "a" is sought as "config/a" if it is a table, else as "localization/a"; bytes
        // that are no table keep the bare path.
        var file = BuiltIn.Find<TextAsset>((isTable ? "config/" : isText ? "localization/" : "") + path);
        return file is null ? null : isText ? new ZipText(file.text) as T : new ZipBinary(file.bytes) as T;
    }

    static string NotFound(string path)
    {
        GlobalManager.Log("fail to find resource " + path);
        return "";
    }
}
