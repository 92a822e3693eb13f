namespace Crownmere;

/// <summary>A request for one archive. Holders count themselves in and out; an archive without holders may be closed.</summary>
public abstract class IWaitForLoadAssetBundle(string root, JsonTree bi) : IWaitForLoad
{
    protected ArchiveLoad? m_load;

    public string resourceDownUrl { get; } = $"{root}/{bi.GetString("file")}";

    public JsonTree bundleInfo => bi;

    public int refCount { get; private set; }

    /// <summary>Game time at which the last holder came.</summary>
    public double lastAccessTime { get; private set; } = Time.Now;

    /// <summary>In bytes.</summary>
    public int fileSize => bi.GetInt("size");

    public override float progress => m_state switch
    {
        STATE.LOADING => m_load?.Progress ?? 0,
        STATE.LOADED => 1,
        _ => 0,
    };

    protected string Name => bi.GetString("name");

    protected string Version => bi.GetString("hash");

    public void IncRef()
    {
        refCount++;
        lastAccessTime = Time.Now;
    }

    public void DecRef() => refCount--;

    /// <summary>Whether this device holds the archive in the wanted version.</summary>
    public bool IsCached() => ArchiveCache.Has(resourceDownUrl, Version);

    /// <summary>Takes an object out of the open archive by its name without folders and ending.</summary>
    public abstract T? LoadAsset<T>(string name) where T : class;

    /// <summary>Closes the archive. Objects taken from it stay.</summary>
    public virtual void Dispose() { }
}
