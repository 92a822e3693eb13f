using System.Collections;

namespace Crownmere;

/// <summary>Fills a scene once it is there, and says how far that has come.</summary>
public interface ILoadLevelCallback
{
    IEnumerator StartLoad(string name, JsonTree ps);

    float GetLoadProgress();
}

/// <summary>Runs when a scene is ready.</summary>
public delegate IEnumerator LoadCallback(string name, JsonTree ps);

/// <summary>
/// Changes the scene: parks or drops the old one, builds the new one, lets the caller fill it and preloads what it needs.
/// </summary>
public sealed class WaitForLoadLevel(string levelName, ILoadLevelCallback? onProgress, LoadCallback? onOver, JsonTree ps) : IWaitForLoad
{
    /// <summary>The kinds of assets in a preload list.</summary>
    public enum enProloadTypes // sic
    {
        Template = 1,
        Sound,
        Material,
        Texture,
    }

    const string City = "zhucheng";
    const string StartScreen = "UpdateUI";
    const string LoadingScreen = "SceneLoadingUI";

    const float m_perLoadLevel = 0.4f;
    const float m_perInitScene = 0.1f;
    const float m_perPreLoad = 0.4f;

    IWaitForLoadAssetBundle? m_sceneBundleAsync;
    Routine? m_step;
    bool m_initingScene;
    bool m_isReady;
    bool m_hasClouds;
    float m_progressBase;

    public override float progress => m_state switch
    {
        STATE.LOADED => 1,
        STATE.LOADING when m_sceneBundleAsync is not null => m_progressBase + m_perLoadLevel * m_sceneBundleAsync.progress,
        STATE.LOADING when m_initingScene => m_progressBase + m_perInitScene * onProgress!.GetLoadProgress(),
        STATE.LOADING => m_progressBase,
        _ => 0,
    };

    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        for (var steps = Steps(); !isLoadOver && steps.MoveNext();)
        {
            m_step = steps.Current as Routine;
            yield return steps.Current;
        }
    }

    /// <summary>Gives way to another change of scene. Whoever waited for this one hears no more of it.</summary>
    public void Abandon()
    {
        // What a finished scene sets off may well be the next change.
        if (isLoadOver || m_isReady)
            return;
        SetCancelled();
        m_step?.Stop();
        RemoveCover();
    }

    IEnumerator Steps()
    {
        yield return ResourceManager.instance.StartRoutine(ShowCover());
        BatteryMgr.instance?.StartHighPerfMode();
        ParkOldScene();
        GlobalManager.currentScene = JsonTree.Create("scene_name", levelName, "loaded", false);
        var bundle = ResourceManager.GetBundleNameByResPath(levelName);
        if (!ResourceManager.IsLevelCache(levelName) && bundle != "")
        {
            m_sceneBundleAsync = AssetBundleManager.instance.LoadAssetBundleAsync(bundle, false);
            while (m_sceneBundleAsync is { isLoadOver: false })
                yield return null;
            m_sceneBundleAsync = null;
        }
        yield return null;
        EnterScene();
        m_progressBase += m_perLoadLevel;

        if (onProgress is not null)
        {
            m_initingScene = true;
            yield return ResourceManager.instance.StartRoutine(onProgress.StartLoad("scene_load_ok", JsonTree.Empty));
            m_initingScene = false;
        }
        m_progressBase += m_perInitScene;
        if (levelName != City && !BattleMgr.isNoGraphics)
        {
            yield return ResourceManager.instance.StartRoutine(Preload());
            m_progressBase += m_perPreLoad;
        }
        RemoveCover();
        m_isReady = true;
        if (onOver is not null)
            yield return ResourceManager.instance.StartRoutine(onOver("scene_all_ready", JsonTree.Empty));
        m_progressBase = 1;
        m_state = STATE.LOADED;
    }

    /// <summary>
    /// Hides the change: behind the start screen if it still shows, or a page of its own after the log-in, else behind clouds.
    /// </summary>
    IEnumerator ShowCover()
    {
        // A server that only fights battles has no screens.
        if (!UIMgr.instance.IsAlive())
            yield break;
        m_hasClouds = GlobalManager.preState?.name is not (GlobalManager.SN_UPDATE or GlobalManager.SN_PLATFORM_LOGIN);
        if (m_hasClouds)
            yield return ResourceManager.instance.StartRoutine(UICloudLoading.ShowUIAsync(false));
        else if (!UIMgr.instance.IsUIActive(StartScreen))
            yield return ResourceManager.instance.StartRoutine(
                UIMgr.instance.ShowUIAsync(LoadingScreen, JsonTree.Create("load_state", this), false));
    }

    void RemoveCover()
    {
        if (!UIMgr.instance.IsAlive())
            return;
        if (m_hasClouds)
            UICloudLoading.NoticeProcessFinish();
        else if (!UIMgr.instance.IsUIActive(StartScreen))
            UIMgr.instance.CloseUI(LoadingScreen);
    }

    void ParkOldScene()
    {
        var old = GlobalManager.currentScene;
        if (GlobalManager.defaultCacheClearInterval > 0 && old.GetString("scene_name") is not ("" or City or "ARScene")
            && !ps.GetBool("no_cache") && old.GetBool("loaded"))
            ResourceManager.AddLevelToCache(old.GetString("scene_name"));
    }

    void EnterScene()
    {
        var isParked = ResourceManager.IsLevelCache(levelName);
        var scene = BuiltIn.Find<Scene>(isParked ? "Empty" : levelName);
        if (scene is null)
            Misses.Note("scene", levelName);
        // The player is better off in half a scene than behind the loading screen for ever.
        GlobalManager.Guard((scene ?? BuiltIn.Find<Scene>("Empty")!).Enter);
        if (isParked)
            ResourceManager.LoadLevelFromCache(levelName);
        GlobalManager.sceneRoot = World.Find("/SceneRoot") ?? new GameObject("SceneRoot");
        GlobalManager.currentScene["loaded"] = true;
        GridManager.instance.Alive()?.Reset();
    }

    static IEnumerator Preload() => ResourceManager.instance.PreloadAsync(
        [.. World.FindTagged(GlobalManager.TAG_LOGIC_OBJECT).Select(unit => unit.GetPropController().__GetJsonTree())], false);
}
