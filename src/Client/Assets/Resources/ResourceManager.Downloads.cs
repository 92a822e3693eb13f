using System.Collections;
using System.Globalization;

namespace Crownmere;

/// <remarks>Fetches files, and the archives that the game needs before the log-in.</remarks>
public sealed partial class ResourceManager
{
    public static WaitForDownloadFile DownloadFile(string url)
    {
        var load = new WaitForDownloadFile(url);
        ScheduleWaitForRequest(load);
        return load;
    }

    /// <summary>Fetches an archive ahead of its use; none for one that the servers don't know.</summary>
    public static WaitForDownloadAssetBundle? DownloadAssetBundle(string bundle_name)
    {
        if (GetBundleInfo(bundle_name) is not { } info)
            return null;
        var load = new WaitForDownloadAssetBundle(bundleDownRootUrl, info);
        ScheduleWaitForRequest(load);
        return load;
    }

    public static bool IsMobilePlatform() => OperatingSystem.IsAndroid() || OperatingSystem.IsIOS();

    /// <summary>The texts of the present language, unless they came with the program.</summary>
    public static List<string> GetPreUpdateList() => IsShipped(LocalizationMgr.language) ? [] : [LocalizationMgr.language];

    /// <summary>Ends with "ok" or with what went wrong.</summary>
    public static IEnumerator DownloadPreupdateAssetBundles()
    {
        var load = new WaitForDownloadAssetBundles(GetPreUpdateList());
        ScheduleWaitForRequest(load);
        m_curStartStage = load;
        while (!load.isLoadOver)
            yield return null;
        if (load.state == IWaitForLoad.STATE.ERROR)
            m_loading_error = "download file error: " + load.error;
        yield return load.error;
    }

    /// <summary>Opens the archive with the texts of a language. Ends without a result when they came with the program.</summary>
    public static IEnumerator DownloadLocalizationAssetBundle(string language) =>
        IsShipped(language) ? Array.Empty<object>().GetEnumerator() : OpenArchive(language);

    /// <summary>Opens the archive of the configuration tables.</summary>
    public static IEnumerator LoadScriptBundle() => OpenArchive("script", "download script error: ");

    /// <summary>Tells the player how much is about to be downloaded.</summary>
    public static IEnumerator ShowDownloadSizePrompt()
    {
        var size = GetPreUpdateList().Append("script").Select(GetBundleInfo).OfType<JsonTree>()
            .Where(info => !ArchiveCache.Has($"{bundleDownRootUrl}/{info.GetString("file")}", info.GetString("hash")))
            .Sum(info => info.GetFloat("size"));
        if (size > 0)
            yield return instance.StartCoroutine<string>(UIMgr.instance.ShowOKMessageBoxAsync(
                Localization.Get("s_down_prompt", (size / 1024 / 1024).ToString("0.#", CultureInfo.CurrentCulture) + "M"))).coroutine;
    }

    static IEnumerator OpenArchive(string name, string? problem = null)
    {
        var load = AssetBundleManager.instance.LoadAssetBundleAsync(name, false);
        m_curStartStage = load;
        while (load is { isLoadOver: false })
            yield return null;
        var result = load?.error ?? "fail to find bundle " + name;
        if (result != "ok" && problem is not null)
            m_loading_error = problem + result;
        yield return result;
    }

    static bool IsShipped(string name)
    {
        var isShipped = AssetBundleManager.instance.IsAssetBundleCache(name);
        if (isShipped)
            GlobalManager.Log("local bundle exist, not need download:" + name);
        return isShipped;
    }
}
