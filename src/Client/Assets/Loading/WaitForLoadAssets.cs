/*
 * Loads a batch of assets as one request. StartLoad takes the single requests from the subclass,
 * hands them to ResourceManager to run, and counts once a frame until all are over. The group then
 * turns LOADED, even if some of them ended in ERROR. It owns its requests, and Dispose passes on
 * to each.
 */
using System.Collections;

namespace Crownmere;

/// <summary>Waits for several requests that it starts itself.</summary>
public abstract class WaitForLoadGroup : IWaitForLoad, IDisposable
{
    protected List<IWaitForLoad> m_deps = [];

    public int count => m_deps.Count;

    /// <summary>How many were over when last looked at.</summary>
    public int finished { get; private set; }

    /// <summary>
    /// While loading, this is the mean of the requests: of four, two done, one at 0.5 and one at 0
    /// give 0.625. A group without requests doesn't yield in LOADING but turns LOADED at once.
    /// </summary>
    public override float progress => m_state switch
    {
        STATE.UNLOADED => 0,
        STATE.LOADING => m_deps.Sum(load => load.progress) / m_deps.Count,
        _ => 1,
    };

    public override string loading_desc => Localization.Get("s_loading_bundles");

    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        // The sequence is lazy and builds new requests each time it is enumerated, so it is walked
        // once and the list serves from then on.
        foreach (var load in Requests())
        {
            m_deps.Add(load);
            ResourceManager.ScheduleWaitForRequest(load);
        }
        while ((finished = m_deps.Count(load => load.isLoadOver)) < m_deps.Count)
            yield return null;
        m_state = STATE.LOADED;
    }

    public void Dispose()
    {
        foreach (var load in m_deps)
            ((IDisposable)load).Dispose();
        m_deps.Clear();
    }

    /// <summary>
    /// What it yields must implement IDisposable, because Dispose casts each request.
    /// </summary>
    protected abstract IEnumerable<IWaitForLoad> Requests();
}

/// <summary>Loads several assets of one kind.</summary>
public sealed class WaitForLoadAssets<T>(List<string> names) : WaitForLoadGroup where T : class
{
    protected override IEnumerable<IWaitForLoad> Requests() => names.Select(name => new WaitForLoadAsset<T>(name));
}

/// <summary>Loads assets of several kinds ahead of their use, except those that are there already.</summary>
public sealed class WaitForPreLoadAssets(Dictionary<string, WaitForLoadLevel.enProloadTypes> names) : WaitForLoadGroup
{
    protected override IEnumerable<IWaitForLoad> Requests() => names.Select(asset => asset.Value switch
    {
        WaitForLoadLevel.enProloadTypes.Template => Missing<Template>(asset.Key),
        WaitForLoadLevel.enProloadTypes.Sound => Missing<AudioClip>(asset.Key),
        WaitForLoadLevel.enProloadTypes.Material => Missing<Material>(asset.Key),
        WaitForLoadLevel.enProloadTypes.Texture => Missing<Texture>(asset.Key),
        _ => Missing<object>(asset.Key),
    }).OfType<IWaitForLoad>();

    /// <summary>
    /// Null stands for an asset that is in the cache already; OfType drops it, so it is neither
    /// scheduled nor counted.
    /// </summary>
    static IWaitForLoad? Missing<T>(string path) where T : class =>
        ResourceManager.IsAssetCache<T>(path) ? null : new WaitForLoadAsset<T>(path);
}
