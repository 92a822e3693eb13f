/*
 * Loads binary tables on first request and keeps them in a static dictionary until they are
 * unloaded. GetConfig goes through __CheckLoad, which calls LoadBytesScript only for a name that
 * isn't held yet.
 */
namespace Crownmere;

/// <summary>Binary tables, such as the ground of the world map.</summary>
public sealed class ConfigBytesMgr : Component
{
    static readonly Dictionary<string, byte[]> m_scripts = [];

    public static ConfigBytesMgr instance { get; private set; } = null!;

    protected override void Awake() => instance = this;

    /// <summary>
    /// Null means the table could not be read. A failure is not stored, so the next call tries
    /// again.
    /// </summary>
    public static byte[]? GetConfig(string scriptName)
    {
        __CheckLoad(scriptName);
        return m_scripts.GetValueOrDefault(scriptName);
    }

    public static bool IsLoaded(string name) => m_scripts.ContainsKey(name);

    public static void UnloadConfig(string scriptName) => m_scripts.Remove(scriptName);

    public static void __CheckLoad(string name)
    {
        if (!IsLoaded(name))
            LoadBytesScript(name);
    }

    /// <summary>
    /// The key is the name without folder or extension. A failed reload leaves bytes already held
    /// under it in place.
    /// </summary>
    public static bool LoadBytesScript(string name)
    {
        var n = Path.GetFileNameWithoutExtension(name);
        if (_LoadScriptAsBytes(n) is { } bytes)
        {
            m_scripts[n] = bytes;
            return true;
        }
        GlobalManager.Log("fail to load " + n);
        Misses.Note("table", n);
        return false;
    }

    /// <summary>
    /// An exception is logged and becomes null, so callers see it as a missing table.
    /// </summary>
    public static byte[]? _LoadScriptAsBytes(string name)
    {
        var n = Path.GetFileNameWithoutExtension(name);
        try
        {
            ResourceManager.DestroyAssetCache<TextAsset>(n);
            return ResourceManager.LoadBytesFromZip(n);
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex);
            return null;
        }
    }
}
