/*
 * Opens an archive whose files are handed out undecoded, as ZipText or ZipBinary. StartLoad runs
 * an ArchiveLoad and checks it about ten times a second. Unlike the loader for asset archives, it
 * waits for no dependencies and fires no events. A failure is worded by its cause: a refusal by
 * the server, or anything else.
 */
using System.Collections;

namespace Crownmere;

/// <summary>Opens an archive of plain files, such as the configuration tables.</summary>
public sealed class WaitForLoadZipAsset(string root, JsonTree bi) : IWaitForLoadAssetBundle(root, bi)
{
    const float LongTime = 90;

    Archive? m_zf;

    public string resName => Name;

    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        GlobalManager.Log("Loading zip Bundle:" + resourceDownUrl);
        m_load = new(resourceDownUrl, Version);
        var (start, warned) = (Time.Now, false);
        while (!m_load.IsOver)
        {
            // The flag limits this to one report; the wait itself goes on, and the load can still
            // succeed after it.
            if (!warned && Time.Now - start > LongTime)
            {
                warned = true;
                GlobalManager.LogException(new TimeoutException(Name + ".zip load timeout 90S"));
            }
            yield return new WaitSeconds(0.1f);
        }

        m_zf = m_load.Result;
        if (m_zf is not null)
        {
            m_state = STATE.LOADED;
            // No download means that the archive came out of the cache.
            GlobalManager.Log($"AssetBundle downloaded! Loaded from local cache: {m_load.Download is null}, {resourceDownUrl}");
        }
        else if (m_load.Download is { State: Download.STATE.Finished, Succeeded: false } refused)
        {
            Fail("Network error. Please check and try again. "
                + $"Status Code: {refused.StatusCode}-{refused.StatusMessage},\n url:{resourceDownUrl}");
            GlobalManager.LogError(m_error);
        }
        else
        {
            // Reached when no answer came, or when one came whose bytes are no intact archive.
            Fail(m_load.Error);
            GlobalManager.LogException(new IOException(m_error));
        }
        m_load = null;
    }

    public override T? LoadAsset<T>(string name) where T : class
    {
        // And binds tighter than or: a type other than these two gives null before anything is
        // read, and so does a name that the archive lacks.
        if (typeof(T) != typeof(ZipText) && typeof(T) != typeof(ZipBinary) || m_zf?.Read(name) is not { } data)
            return null;
        return typeof(T) == typeof(ZipText) ? new ZipText(TextAsset.Decode(data)) as T : new ZipBinary(data) as T;
    }
}
