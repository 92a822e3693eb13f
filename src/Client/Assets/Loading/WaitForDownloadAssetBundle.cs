/*
 * Downloads one archive through ArchiveLoad, which also keeps it in ArchiveCache once a folder is
 * set there. The constructor looks in that cache first, so a request for a version that is already
 * on the device starts out as LOADED. StartLoad polls the load once a frame and ends in LOADED or
 * ERROR.
 */
using System.Collections;

namespace Crownmere;

/// <summary>Brings one archive to this device without opening it.</summary>
public sealed class WaitForDownloadAssetBundle : IWaitForLoad
{
    readonly JsonTree m_bi;
    ArchiveLoad? m_load;

    public WaitForDownloadAssetBundle(string root, JsonTree bi)
    {
        m_bi = bi;
        resourceDownUrl = $"{root}/{bi.GetString("file")}";
        m_state = __IsVersionCached() ? STATE.LOADED : STATE.UNLOADED;
    }

    public string resourceDownUrl { get; }

    /// <summary>In bytes.</summary>
    public int fileSize => m_bi.GetInt("size");

    public override float progress => m_state switch
    {
        STATE.LOADING => m_load?.Progress ?? 0,
        STATE.LOADED => 1,
        _ => 0,
    };

    public bool __IsVersionCached() => ArchiveCache.Has(resourceDownUrl, m_bi.GetString("hash"));

    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        m_load = new(resourceDownUrl, m_bi.GetString("hash"));
        while (!m_load.IsOver)
            yield return null;
        // A result means that the bytes also opened as an archive and matched their checksums, not
        // just that they arrived.
        if (m_load.Result is null)
        {
            Fail(m_load.Error);
            GlobalManager.LogError("DownLoad Bundle Error!" + resourceDownUrl + m_error);
        }
        else
        {
            m_state = STATE.LOADED;
            GlobalManager.Log("DownLoad Bundle OK!" + resourceDownUrl);
        }
        // Lets go of the opened archive, which would otherwise stay in memory as long as this
        // request.
        m_load = null;
    }
}
