namespace Crownmere;

/// <remarks>Changes scenes, and keeps some that were left for the way back.</remarks>
public sealed partial class ResourceManager
{
    static readonly Dictionary<string, LevelCacheEntry> m_levelCache = [];

    /// <summary>Starts to load a scene behind a loading screen.</summary>
    /// <param name="path">The scene's name.</param>
    /// <param name="on_progress">Fills the scene when it is there.</param>
    /// <param name="on_over">Runs when all is ready.</param>
    /// <param name="ps">"no_cache" says that the scene that is left shall not be kept.</param>
    public static WaitForLoadLevel LoadLevelAsync(string path, ILoadLevelCallback? on_progress, LoadCallback? on_over, JsonTree ps)
    {
        var load = new WaitForLoadLevel(path, on_progress, on_over, ps);
        ScheduleWaitForRequest(load);
        return load;
    }

    public static bool IsLevelCache(string levelName) => m_levelCache.GetValueOrDefault(levelName)?.IsThere == true;

    public static bool LoadLevelFromCache(string levelName)
    {
        if (!m_levelCache.Remove(levelName, out var level))
            return false;
        level.Activate();
        return true;
    }

    public static void AddLevelToCache(string levelName)
    {
        var level = new LevelCacheEntry(levelName);
        m_levelCache[levelName] = level;
        level.Deactivate();
    }

    public static void DestroyLevelFromCache(string levelName)
    {
        if (m_levelCache.Remove(levelName, out var level))
            level.Dispose();
    }

    public static void UnloadUnUsedLevelCache(bool immediately)
    {
        var idle = immediately ? float.NegativeInfinity : GlobalManager.defaultCacheClearInterval / Time.Scale;
        var old = m_levelCache.Values.Where(level => Time.Now - level.touchTime > idle).ToList();
        foreach (var level in old)
            DestroyLevelFromCache(level.levelName);
        if (old.Count > 0)
            GlobalManager.Log("#loadlevel# unload level cache count " + old.Count);
    }
}
