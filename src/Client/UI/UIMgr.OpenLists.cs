namespace Crownmere;

/// <remarks>Which screens are open.</remarks>
public sealed partial class UIMgr
{
    /// <summary>Always there or passing by; having one open doesn't count.</summary>
    internal static readonly HashSet<string> s_uncounted =
    [
        "UIMainUI", "MainCityUI", "WorldMapUI", "TaskRewardUI", "AutoHiddenMessageUI", "null", "SceneLoadingUI", "NetworkLoadingUI",
        "CloudLoadingUI", "ScreenMaskUI", "HorseRaceLampUI", "AttackAlertUI", "DebugInfoUI",
    ];

    static readonly HashSet<string> s_loading = ["SceneLoadingUI", "NetworkLoadingUI", "CloudLoadingUI"];

    /// <summary>Open windows: screens with a cross or an arrow to leave by. Then other screens, then loading screens.</summary>
    readonly List<GameObject> openingUI = [], openingUIOther = [], openingUILoading = [];

    public int openingUICount => openingUI.Count;

    public int openingUIOtherCount => openingUIOther.Count;

    public int openingUILoadingCount => openingUILoading.Count;

    List<XUI> OpenScreens => [.. m_uiMap.Values.Where(static ui => ui is { Destroyed: false, ActiveSelf: true })
        .Select(static ui => ui.GetComponent<XUI>()).OfType<XUI>()];

    /// <summary>The screen of this name, shown or not.</summary>
    public GameObject? FindUI(string name) => m_uiMap.GetValueOrDefault(name).Alive();

    /// <summary>The screen of this name if it is shown.</summary>
    public GameObject? GetUI(string name) => FindUI(name) is { ActiveSelf: true } ui ? ui : null;

    public bool IsUIActive(string name) => GetUI(name) is not null;

    public bool IsUIStarted(GameObject? ui) =>
        ui is { Destroyed: false, ActiveSelf: true } && ui.GetComponent<XUI>() is { isStarted: true };

    public XUI? GetCurrentUI() => s_currentUI.Alive()?.GetComponentInChildren<XUI>(inactiveToo: true);

    /// <summary>
    /// The foremost screen that can be left: one that also covers what has opened since, or the newest. A notice that rises over a window
    /// isn't what the player wants to leave.
    /// </summary>
    public XUI? GetFrontUI()
    {
        var open = m_curShowUIList.FindAll(static ui => ui is { Destroyed: false, ActiveSelf: true })
            .ConvertAll(static ui => ui.GetComponent<XUI>()).FindAll(static ui => ui is not XOverlayUI);
        return open.FindLast(static ui => ui is { uiType: XUI.UI_TYPE.TOP, HasShade: true })
            ?? (GetCurrentUI() is not XOverlayUI and { } current ? current : open.LastOrDefault());
    }

    public XUI? GetCurrentFullScreenUI() => s_currentFullScreenUI.Alive()?.GetComponentInChildren<XUI>(inactiveToo: true);

    /// <summary>Lets all screens show their state anew, after something has changed without a word.</summary>
    public void ShowAllAnew() => OpenScreens.ForEach(static screen => screen.ShowAnew());

    /// <summary>Something has changed without the player's knowledge, or the server wouldn't have refused him.</summary>
    public void OnRefused() => ZemBridge.Quietly(() => OpenScreens.ForEach(static screen =>
        instance.ShowNews(screen, nameof(OnRefused), screen.OnRefused)));

    /// <summary>The last opened screen that is still shown.</summary>
    public GameObject? GetLastCurShowUI()
    {
        while (m_curShowUIList.Count > 0 && m_curShowUIList[^1] is not { Destroyed: false, ActiveSelf: true })
            m_curShowUIList.RemoveAt(m_curShowUIList.Count - 1);
        return m_curShowUIList.LastOrDefault();
    }

    public bool alreadyShowPanel() => openingUI.Count + openingUIOther.Count + openingUILoading.Count > 0;

    /// <summary>Whether more is open than the named screens, in one of the lists (1 to 3) or in all (0).</summary>
    public bool CheckUIOpenExceptList(IReadOnlyCollection<string>? list, int type)
    {
        var open = Open(type);
        return open.Count > (list ?? []).Sum(name => open.Count(ui => ui.Alive()?.Name == name));
    }

    public bool CheckUIOpenExceptName(string uiName, int type) => CheckUIOpenExceptList([uiName], type);

    public void CheckOpenUI(GameObject ui)
    {
        if (IsWindow(ui))
            AddOnce(openingUI, ui);
        else
            CheckOpenUIOther(ui);
    }

    public void CheckOpenUIOther(GameObject ui)
    {
        if (!s_uncounted.Contains(ui.Name))
            AddOnce(openingUIOther, ui);
        if (s_loading.Contains(ui.Name))
            AddOnce(openingUILoading, ui);
    }

    public void CheckCloseUI(GameObject ui)
    {
        if (ArrowManager.IsShown && IsWindow(ui))
            ArrowManager.RemoveArrow();
        ForgetOpen(ui);
    }

    public void CheckAddCurShowUIList(GameObject ui)
    {
        m_curShowUIList.Remove(ui);
        // The frame around the city and the map lies under the windows that these have brought back.
        var place = ui.Name == "UIMainUI"
            ? m_curShowUIList.FindLastIndex(static other => other.GetComponent<XUI>()?.isFullScreenType == true) + 1
            : m_curShowUIList.Count;
        m_curShowUIList.Insert(place, ui);
    }

    public void CheckRemoveCurShowUIList(GameObject ui) => m_curShowUIList.Remove(ui);

    public void DebugShowUIRecentlyUIs() => GlobalManager.Log("show recently ui:"
        + string.Concat(m_recentlyUseUIList.Select(static ui => ui.Destroyed ? "xui is null\n" : $"recently ui:{ui.uiName}\n"))
        + "show recently ui finish");

    static bool IsWindow(GameObject ui) =>
        Elements.Find(ui, "Close")
            ?.GetComponentInChildren<Button>(inactiveToo: true) is { NormalSprite: "btn_fanhui" or "btn_guanbianniu" };

    static void AddOnce(List<GameObject> list, GameObject ui)
    {
        if (!list.Contains(ui))
            list.Add(ui);
    }

    /// <summary>Its close button may have changed or gone since the screen opened, so all lists let go of it.</summary>
    void ForgetOpen(GameObject ui)
    {
        openingUI.Remove(ui);
        openingUIOther.Remove(ui);
        openingUILoading.Remove(ui);
    }

    List<GameObject> Open(int type) => type switch
    {
        0 => [.. openingUI, .. openingUIOther, .. openingUILoading],
        1 => openingUI,
        2 => openingUIOther,
        3 => openingUILoading,
        _ => [],
    };
}
