using System.Text;

namespace Crownmere;

/// <summary>All archives that are open or on their way, one request for each.</summary>
public sealed class AssetBundleManager : Manager<AssetBundleManager>
{
    public const string ABStartDownloadEventName = "ab_start_download";
    public const string ABStartDownloadSuccessEventName = "ab_start_success";
    public const string ABStartDownloadErrorEventName = "ab_start_error";

    /// <summary>Seconds after the last demand for which an archive without holders stays open.</summary>
    const float ClearInterval = 120;

    /// <summary>Archives that everything uses; they stay open.</summary>
    public static readonly HashSet<string> shareBundleMap = ["script", "share_fx", "envsound", "shadow", "ui"];

    readonly Dictionary<string, IWaitForLoadAssetBundle> m_bundleMap = [];

    /// <summary>
    /// The request for an archive, made and started when there is none. Call <see cref="IWaitForLoadAssetBundle.IncRef"/> to keep it.
    /// </summary>
    public IWaitForLoadAssetBundle? LoadAssetBundleAsync(string bundle_name, bool silence)
    {
        if (GetAssetBundle(bundle_name) is { } known)
            return known;
        if (ResourceManager.GetBundleInfo(bundle_name) is not { } info)
        {
            GlobalManager.LogError("fail to find bundle " + bundle_name);
            return null;
        }
        if (info.GetString("name") == "")
            info["name"] = bundle_name;
        info["silence"] = silence;
        IWaitForLoadAssetBundle request = Path.GetExtension(info.GetString("file")) == ".zip"
            ? new WaitForLoadZipAsset(ResourceManager.bundleDownRootUrl, info)
            : new WaitForLoadAssetBundle(ResourceManager.bundleDownRootUrl, info);
        m_bundleMap[bundle_name] = request;
        ResourceManager.ScheduleWaitForRequest(request);
        return request;
    }

    /// <summary>The request for an archive; none when it failed, so that the next demand tries again.</summary>
    public IWaitForLoadAssetBundle? GetAssetBundle(string name) =>
        m_bundleMap.TryGetValue(name, out var request) && request.state != IWaitForLoad.STATE.ERROR ? request : null;

    /// <summary>Whether the archive's content came with the program in the version that the servers name.</summary>
    public bool IsAssetBundleCache(string name) =>
        ResourceManager.clientConfig.GetString($"bundles.{name}.hash") is { Length: > 0 } shipped
            && ResourceManager.GetBundleInfo(name)?.GetString("hash") == shipped;

    /// <summary>Closes archives that nobody holds and that were not asked for lately.</summary>
    public void UnloadUnusedBundles(bool immediately)
    {
        var idle = immediately ? float.NegativeInfinity : ClearInterval / Time.Scale;
        foreach (var (name, request) in m_bundleMap)
        {
            if (shareBundleMap.Contains(name) || request.refCount != 0 || !request.isLoadOver || Time.Now - request.lastAccessTime < idle)
                continue;
            request.Dispose();
            Forget(name);
        }
    }

    /// <summary>Forgets what has not begun to load.</summary>
    public void ClearWaitBundles()
    {
        foreach (var (name, request) in m_bundleMap)
            if (request.state == IWaitForLoad.STATE.UNLOADED)
                Forget(name);
    }

    public bool HaveUnloadBundle() => m_bundleMap.Values.Any(request => !request.isLoadOver && !IsSilent(request));

    public IWaitForLoadAssetBundle? GetLoadingBundle() =>
        m_bundleMap.Values.FirstOrDefault(request => request.state == IWaitForLoad.STATE.LOADING && !IsSilent(request));

    /// <summary>The bytes of all archives that the game has asked for, without those that everything uses.</summary>
    public int GetAllBundleSize() => Counted.Sum(request => request.fileSize);

    /// <summary>How much of <see cref="GetAllBundleSize"/> is on this device.</summary>
    public int GetLoadedBundleSize() => Counted.Sum(request => request.state == IWaitForLoad.STATE.LOADED || request.IsCached()
        ? request.fileSize
        : (int)(request.fileSize * request.progress));

    public void PrintBundleInfo() => GlobalManager.Log(string.Concat(m_bundleMap.Select(bundle =>
        $"{bundle.Key},{bundle.Value.state},{bundle.Value.refCount}:")));

    public void DumpBundleInfo()
    {
        var text = new StringBuilder("asset bundle count ").Append(m_bundleMap.Count).AppendLine();
        foreach (var (name, request) in m_bundleMap)
            text.AppendLine($"{name},{request.refCount},{request.state},{Time.Now - request.lastAccessTime:F2}s");
        GlobalManager.Log(text.ToString());
    }

    IEnumerable<IWaitForLoadAssetBundle> Counted =>
        m_bundleMap.Where(bundle => !shareBundleMap.Contains(bundle.Key)).Select(bundle => bundle.Value);

    static bool IsSilent(IWaitForLoadAssetBundle request) => request.bundleInfo.GetBool("silence");

    // A dictionary may lose entries while it is walked.
    void Forget(string name)
    {
        m_bundleMap.Remove(name);
        GlobalManager.Log("UnloadUnusedBundle:" + name);
    }
}
