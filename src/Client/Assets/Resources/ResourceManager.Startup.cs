using System.Collections;
using System.Net.NetworkInformation;

namespace Crownmere;

/// <remarks>
/// The steps from the start to the log-in. Routines with a result end with the first text that they yield: "ok", or what
/// went wrong.
/// </remarks>
public sealed partial class ResourceManager
{
    public enum STATE
    {
        IDLE,
        DOWNING_UPDATE_SCRIPT,
        DOWNING_NOTICE_SCRIPT,
        PRE_LOAD_SCRIPT,
        DOWNING_BUNDLES,
        STARTED,
    }

    /// <summary>How much of the way each stage is.</summary>
    static readonly float[] state_progress = [0, 0.1f, 0.1f, 0.2f, 0.6f];

    static STATE m_state;
    static IWaitForLoad? m_curStartStage;
    static bool m_isUpToDate;

    /// <summary>Why the last start failed, in more words; empty when it was not for a file.</summary>
    public static string m_loading_error { get; private set; } = "";

    /// <summary>What the start is waiting for.</summary>
    public static IWaitForLoad? curStartStage => m_curStartStage;

    public static float progress => state_progress.Take((int)m_state).Sum()
        + (m_state < STATE.STARTED ? (m_curStartStage?.progress ?? 0) * state_progress[(int)m_state] : 0);

    /// <summary>What the start-up screen says.</summary>
    public static string loading_desc
    {
        get
        {
            // What exactly has failed only the log tells.
            if (m_curStartStage is { state: IWaitForLoad.STATE.ERROR } || m_loading_error != "")
                return Localization.Get("service_notice_1");
            return m_state switch
            {
                STATE.DOWNING_UPDATE_SCRIPT => Localization.Get("s_loading_bundles") + "(1/3)",
                STATE.DOWNING_NOTICE_SCRIPT => Localization.Get("s_loading_bundles") + "(2/3)",
                STATE.PRE_LOAD_SCRIPT => Localization.Get("s_loading_bundles"),
                STATE.DOWNING_BUNDLES => m_curStartStage?.loading_desc ?? "",
                _ => "",
            };
        }
    }

    /// <summary>Whether there is any net; a server on this machine needs none.</summary>
    static bool IsNetReachable =>
        Uri.TryCreate(serverUrl, UriKind.Absolute, out var server) && server.IsLoopback || NetworkInterface.GetIsNetworkAvailable();

    /// <summary>What must be done before the settings are read, such as starting a server beside the game.</summary>
    public static Task Preparation { get; set; } = Task.CompletedTask;

    /// <summary>All of the way to the log-in. The logo and the start screen show meanwhile.</summary>
    public IEnumerator Startup(bool retry)
    {
        var screens = StartRoutine(ShowStart(!retry));
        var steps = this.StartCoroutine<string>(BringUpToDate(retry, screens));
        yield return steps.coroutine;
        // A message would go down with the logo.
        yield return screens;
        yield return Result(steps);
    }

    IEnumerator BringUpToDate(bool retry, Routine screens)
    {
        m_loading_error = "";
        m_state = STATE.IDLE;
        m_curStartStage = null;
        m_isUpToDate = false;
        GlobalManager.Log("resource manager start...");
        while (!Preparation.IsCompleted)
            yield return null;
        // The game goes on and finds no server, which doesn't say why there is none.
        if (Preparation.Exception is { } failure)
            GlobalManager.LogException(failure.GetBaseException());
        ReadClientConfig();
        ReadServerConfig();
        LocalizationMgr.Start();

        if (!IsNetReachable)
        {
            yield return screens;
            yield return StartRoutine(UICommonTip.ShowCommonTipAsync("word_FriendlyNotice", "service_notice_1", "0"));
            if (!IsNetReachable)
            {
                GlobalManager.Log("Network NotReachable");
                GlobalManager.instance.Quit();
                yield return "NotReachable";
            }
        }
        yield return StartRoutine(CheckUpdateServerConfig(retry));
        // A question would go down with the logo.
        if (GetRegionServerList().Count > 1)
            yield return screens;
        yield return StartRoutine(SelectRegion());
        LocalizationMgr.Start();

        var config = this.StartCoroutine<string>(InitBasicConfig(retry));
        yield return config.coroutine;
        if (config.Value != "ok")
            yield return Result(config);
        ConfigManager.Preload();
        if (IsShipped("script"))
            ConfigManager.ReadAhead();

        m_state = STATE.DOWNING_BUNDLES;
        var archives = this.StartCoroutine<string>(DownloadPreupdateAssetBundles());
        yield return archives.coroutine;
        if (archives.Value != "ok")
            yield return Result(archives);
        GlobalManager.eventService.FireEvent("patch_on_success");
        yield return StartRoutine(GlobalManager.LateInit());

        m_isUpToDate = true;
        yield return screens;
        yield return StartRoutine(ChooseLoginPlatform());
        var platform = this.StartCoroutine<string>(UserPlatformMgr.instance.Init());
        yield return platform.coroutine;
        if (platform.Value == "ok")
            SetStarted();
        yield return Result(platform);
    }

    /// <summary>
    /// The start of a server that only fights battles: no screens and no downloads. Its settings and its list of archives may lie beside
    /// the program.
    /// </summary>
    public IEnumerator ServerStartup(bool retry)
    {
        m_loading_error = "";
        m_state = STATE.IDLE;
        GlobalManager.Log("resource manager start...");
        GlobalManager.Log(DebugInfo.GetProfilerInfo());
        ReadClientConfig();
        if (File.Exists(ServerFile("server.json")))
            battleServerConfig = JsonTree.Parse(File.ReadAllText(ServerFile("server.json"))) ?? new();
        if (File.Exists(ServerFile("update.json")))
            GlobalManager.Log("LoadServerScriptUpdateJson :" + LoadServerScriptUpdateJson());
        ConfigManager.Preload();
        yield return StartRoutine(GlobalManager.LateInit());
        SetStarted();
        yield return "ok";
    }

    /// <summary>The lists of archives, the notice and the configuration tables.</summary>
    public IEnumerator InitBasicConfig(bool retry)
    {
        m_state = STATE.DOWNING_UPDATE_SCRIPT;
        var lists = this.StartCoroutine<string>(DownloadUpdateConfig(retry));
        yield return lists.coroutine;
        if (lists.Value != "ok")
            yield return Result(lists);

        m_state = STATE.DOWNING_NOTICE_SCRIPT;
        HttpController.RequestTimeout = TimeSpan.FromSeconds(15);
        yield return this.StartCoroutine<string>(DownloadUpdateNotice()).coroutine;

        m_state = STATE.PRE_LOAD_SCRIPT;
        HttpController.RequestTimeout = TimeSpan.FromSeconds(300);
        if (IsShipped("script"))
            yield return "ok";
        var tables = this.StartCoroutine<string>(LoadScriptBundle());
        yield return tables.coroutine;
        if (tables.Value == "ok")
            ConfigManager.ClearScript();
        yield return Result(tables);
    }

    /// <summary>Shows whose game this is, then how far the start has come.</summary>
    IEnumerator ShowStart(bool withLogo)
    {
        if (withLogo)
        {
            yield return StartRoutine(ShowLogo("LogoUI"));
            if (UILogo2.HasPicture)
                yield return StartRoutine(ShowLogo("LogoUI2"));
        }
        UIUpdate.Show();
    }

    /// <summary>A logo stays for a moment, but nobody waits for it once the game is ready.</summary>
    static IEnumerator ShowLogo(string screen)
    {
        yield return UIMgr.instance.StartRoutine(UIMgr.instance.ShowUIAsync(screen, JsonTree.Empty, false));
        var end = Time.Now + clientConfig.GetFloat("logo_seconds", 1);
        do
            yield return null;
        while (!m_isUpToDate && Time.Now < end);
    }

    static void SetStarted()
    {
        GlobalManager.Log("resource manager start ok");
        m_curStartStage = null;
        m_state = STATE.STARTED;
    }

    static string Result(Coroutine<string> routine) => routine.Value ?? routine.Error ?? "no result";

    static void ReadClientConfig()
    {
        if (BuiltIn.Find<TextAsset>("client") is { } file && JsonTree.Parse(file.text) is { } client)
            clientConfig = client;
        clientConfig["package"] = "crownmere";
    }

    static void ReadServerConfig()
    {
        var server = JsonTree.Parse(BuiltIn.Find<TextAsset>("server")?.text) ?? new();
        ParseServerJson(server, clientConfig.GetString("channel"));
        SetCurrentServerConfig(server);
    }
}
