using System.Collections;

namespace Crownmere;

/// <summary>
/// Opens several archives and holds them until it is disposed. One that fails makes the whole request fail, when all are over.
/// </summary>
public class WaitForLoadAssetBundles(List<string> names) : IWaitForLoad, IDisposable
{
    readonly List<IWaitForLoadAssetBundle> m_deps = [];

    public int count => m_deps.Count;

    public int finished { get; private set; }

    /// <summary>The bytes that had to be fetched.</summary>
    public int totalSize { get; private set; }

    public override float progress => m_state switch
    {
        STATE.LOADING => GetDepsFinishedProgress(),
        STATE.LOADED => 1,
        _ => 0,
    };

    public override string loading_desc => Localization.Get("s_loading_bundles");

    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        foreach (var name in names)
        {
            if (AssetBundleManager.instance.LoadAssetBundleAsync(name, false) is not { isLoadOver: false } request)
                continue;
            request.IncRef();
            m_deps.Add(request);
            if (!request.IsCached())
                totalSize += request.fileSize;
        }
        while ((finished = GetDepsFinishedCount()) < m_deps.Count)
            yield return null;
        if (m_state != STATE.ERROR)
            m_state = STATE.LOADED;
    }

    public int GetDepsFinishedCount()
    {
        if (m_deps.Find(request => request.state == STATE.ERROR) is { } failed)
            Fail(failed.error);
        return m_deps.Count(request => request.isLoadOver);
    }

    public float GetDepsFinishedProgress() => m_deps.Count == 0 ? 1 : m_deps.Average(request => request.progress);

    public bool IsAllCached() => m_deps.TrueForAll(request => request.IsCached());

    /// <summary>The archive that is on its way.</summary>
    public string curFileName()
    {
        if (names.Count == 0)
            return "";
        finished = Math.Min(GetDepsFinishedCount(), names.Count - 1);
        return names[finished];
    }

    public void Dispose()
    {
        foreach (var request in m_deps)
            request.DecRef();
        m_deps.Clear();
    }
}

/// <summary>Fetches the archives that the game needs before the log-in, and tells how many are there.</summary>
public sealed class WaitForDownloadAssetBundles(List<string> names) : WaitForLoadAssetBundles(names)
{
    public override string loading_desc => IsAllCached()
        ? $"{base.loading_desc} {curFileName()}"
        : $"{base.loading_desc}({GetDepsFinishedCount()}/{count})";
}
