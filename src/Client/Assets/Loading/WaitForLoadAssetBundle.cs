/*
 * Opens an archive once those listed under deps_bundle are over. StartLoad takes a reference on
 * each of them, waits, then runs an ArchiveLoad and keeps its Archive for LoadAsset. A failed load
 * gives the references back at once, a successful one holds them until Dispose. Events announce
 * start, success and failure under the archive's name.
 */
using System.Collections;

namespace Crownmere;

/// <summary>Opens one asset archive, after those that it depends on.</summary>
public sealed class WaitForLoadAssetBundle(string root, JsonTree bi) : IWaitForLoadAssetBundle(root, bi)
{
    readonly List<IWaitForLoadAssetBundle> m_deps = [];
    Archive? m_bundle;

    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        FireEvent(AssetBundleManager.ABStartDownloadEventName);
        foreach (var name in bundleInfo.GetStringList("deps_bundle"))
        {
            // A name for which the manager returns no request is skipped and doesn't stop the
            // load.
            if (AssetBundleManager.instance.LoadAssetBundleAsync(name, false) is not { } needed)
                continue;
            needed.IncRef();
            m_deps.Add(needed);
        }
        // A dependency in ERROR counts as over too, so this archive is then opened without it.
        while (!m_deps.TrueForAll(needed => needed.isLoadOver))
            yield return null;

        GlobalManager.Log("Loading Bundle:" + resourceDownUrl);
        m_load = new(resourceDownUrl, Version);
        while (!m_load.IsOver)
            yield return null;
        m_bundle = m_load.Result;
        if (m_bundle is null)
        {
            Fail(m_load.Error);
            GiveBackDeps();
            FireEvent(AssetBundleManager.ABStartDownloadErrorEventName);
            GlobalManager.LogError("DownLoad Bundle Error!" + Name + m_error);
        }
        else
        {
            m_state = STATE.LOADED;
            FireEvent(AssetBundleManager.ABStartDownloadSuccessEventName);
            GlobalManager.Log("DownLoad Bundle OK!" + Name);
        }
        m_load = null;
    }

    public override T? LoadAsset<T>(string name) where T : class => m_bundle?.Load<T>(name);

    public override void Dispose()
    {
        // A failed load has given its references back already, and a second call finds no archive.
        if (m_bundle is null)
            return;
        GiveBackDeps();
        GlobalManager.Log("unload bundle " + Name);
        m_bundle = null;
    }

    void GiveBackDeps()
    {
        foreach (var needed in m_deps)
            needed.DecRef();
        // Emptying the list keeps the same reference from being given back twice.
        m_deps.Clear();
    }

    void FireEvent(string name) => GlobalManager.eventService.FireEvent(name, JsonTree.Create("path", Name));
}
