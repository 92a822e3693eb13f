/*
 * Drives one progress bar through the stages of entering the game. OnRenderFrameUpdate looks at
 * the current game state each frame: the update fills the bar up to 0.6, the log-in moves it from
 * 0.7 on, and loading the city takes it towards 1. SmartUpdate refreshes the announced pause
 * separately. m_isWaiting is shared with the maintenance half of the class, which hides the
 * progress area while it is set.
 */
namespace Crownmere;

/// <summary>
/// The start screen: shows how far the way into the game has come, from the first file to the city, and what the servers
/// have announced.
/// </summary>
public sealed partial class UIUpdate : XUI
{
    const int m_switchTipInterval = 10;

    /// <summary>Where the bar stands while the server answers these actions, and what the player reads.</summary>
    static readonly Dictionary<string, (float At, string Text)> s_steps = new()
    {
        ["IndexAction.index"] = (0.7f, "loading_step_gate"), ["IndexAction.run"] = (0.73f, "loading_step_seal"),
        ["ZovozirAction.run"] = (0.75f, "loading_step_books"),
    };

    Slider m_slider = null!;
    /// <summary>
    /// No tip has this number, so the first choice is taken as it is.
    /// </summary>
    int m_currentTipIndex = -1;
    double m_nextSwitchTipTime;

    /// <summary>Nothing moves until the player says so.</summary>
    bool m_isWaiting;

    public UIUpdate() => m_uiType = UI_TYPE.FULL_SCREEN;

    /// <summary>How far the last log-in came, in percent; failures are reported with it.</summary>
    public static float curCode { get; private set; }

    public static void Show() => UIMgr.instance.ShowUI("UpdateUI");

    public override void OnStart()
    {
        m_slider = xWidget<Slider>("progress");
        GlobalManager.eventService.SetEventListener(CommonEventName.ShowUpdateUIProgress, this, OnShowProgress);
        xSubObject("btnLogin").SetListener(OnSwitchButton);
        xSubObject("btnKefu").SetListener(static _ => AIHelpMgr.ShowConversation());
        xSubObject("btnNotice").SetListener(static _ => UIMaintenance.Show(CityMgr.instance.maintenanceInfo!));
        xSubObject("MaintenanceBtn").SetListener(OnMaintenanceButton);
        m_waitInterval = 0.5f;
        StartSmartUpdate();
    }

    public override void OnShow(XEvent e)
    {
        (m_slider.Value, m_isWaiting) = (0, false);
        xLabel("core_version").SetText(VersionNo.core_version_string);
        xSubObject("btnLogin/selected").SetActive(GlobalManager.openSwitch);
        ShowTip();
        // Must come after m_isWaiting is reset, since it decides from it whether the progress area
        // shows.
        UpdateMaintenanceInfo();
    }

    public override void OnRenderFrameUpdate()
    {
        switch (GlobalManager.currentState)
        {
            case UpdateState:
                ShowUpdate();
                break;
            case PuxUserPlatformLoginState:
                ShowLogin();
                break;
            // Loading the scene fills the last 0.3: half loaded gives 0.85. The maximum keeps what
            // the log-in had already reached.
            case CityState when LoadingMgr.instance.GetLoadProgress() is < 1 and var progress:
                Show(Math.Max(progress * 0.3f + 0.7f, m_slider.Value), Localization.Get("system_starting"));
                break;
            case CityState:
                return;
        }
        if (Time.Now > m_nextSwitchTipTime)
            ShowTip();
    }

    public override void SmartUpdate() => UpdateMaintenanceInfo();

    public override void OnEscape() => GlobalManager.instance.StartRoutine(UserPlatformMgr.instance.StartExitGame());

    void ShowUpdate()
    {
        var archive = ResourceManager.curStartStage is WaitForLoadZipAsset zip ? $"({zip.resName} {zip.progress * 100:0.00}%)" : "";
        // The update owns the first 0.6 of the bar, so half an update reads 30%.
        Show(UpdateState.progress * 0.6f, UpdateState.update_desc + archive);
    }

    /// <summary>The bar never goes back, also when an earlier step is tried again.</summary>
    void ShowLogin()
    {
        // Without a known request or a socket the bar stays where it is and the step text is
        // empty.
        var (tries, step, at) = (1, "", m_slider.Value);
        if (GlobalManager.requestMgr.curReq is { } request)
        {
            tries = request.Failures + 1;
            if (s_steps.TryGetValue(request.Action, out var place))
            {
                step = place.Text;
                // Each try and each further server address nudges the bar, so that curCode tells
                // them apart. The second try of IndexAction.index at address index 1 gives 0.7 +
                // 0.002 + 0.01 = 0.712.
                at = place.At + tries * 0.001f + (request.Action == "IndexAction.index" ? ResourceManager.serverUrlIndex * 0.01f : 0);
            }
        }
        // Once the socket is connecting it overrides the request: its second attempt gives 0.762.
        if (ZemSocketController.isStartTcp && GlobalManager.main_actor?.GetComponent<ZemSocketController>() is { } socket)
            (tries, step, at) = (socket.connectTimes, "loading_step_messengers", 0.76f + socket.connectTimes * 0.001f);
        xLabel("serverDesc").SetText(step == "" ? "" : Localization.Get(step));
        Show(Math.Max(at, m_slider.Value), Localization.Get("system_server_connecting") + (tries > 1 ? $" ({tries})" : ""));
        // Read back from the slider after Show, so it carries the highest point reached, such as
        // 71.2.
        curCode = m_slider.Value * 100;
    }

    void Show(float progress, string text)
    {
        m_slider.Value = progress;
        // The cast cuts off instead of rounding, so 0.999 still reads 99%.
        xLabel("progress_value").SetText($"{(int)(progress * 100)}%");
        xLabel("update_desc").SetText(text);
    }

    void ShowTip()
    {
        m_nextSwitchTipTime = Time.Now + m_switchTipInterval;
        // Draws 1 to 3 and moves a repeat one up, so the same tip never comes twice running. Since
        // 3 after 3 becomes 4, four texts are needed.
        var tip = GlobalManager.random.Next(1, 4);
        m_currentTipIndex = tip == m_currentTipIndex ? tip + 1 : tip;
        xLabel("tipDesc").SetTextKey($"loading_slogan_{m_currentTipIndex}");
    }

    void OnShowProgress(XEvent e)
    {
        // Without isShow in the event the default is the present state negated, so the outer
        // negation leaves the flag unchanged.
        m_isWaiting = !e.ps.GetBool("isShow", !m_isWaiting);
        UpdateMaintenanceInfo();
    }

    /// <summary>The choice of another account follows when this one is in.</summary>
    static void OnSwitchButton(GameObject button)
    {
        button.GetElement("selected").SetActive(true);
        GlobalManager.openSwitch = true;
    }
}
