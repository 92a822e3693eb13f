namespace Crownmere;

/// <summary>
/// Opens and closes all screens by name, remembers which are open and in what order, and tells everyone who listens.
/// A closed screen is only switched off and comes back quickly.
/// </summary>
public sealed partial class UIMgr : XSmartBehaviour
{
    /// <summary>The design size, in interface units.</summary>
    public static Vector2 desktopSize = new(640, 1024);

    /// <summary>Screens that come over others by themselves. They are never the current one.</summary>
    static readonly HashSet<string> s_special =
    [
        "NetworkLoadingUI", "SceneLoadingUI", "CloudLoadingUI", "ScreenMaskUI", "AutoHiddenMessageUI", "TaskRewardUI", "HorseRaceLampUI",
        "BossAppearPromptUI", "DebugInfoUI",
    ];

    /// <summary>Children of the interface's root that are no screens.</summary>
    static readonly HashSet<string> s_furniture =
        ["arrow_guide", "Camera", "gameBg", "forwardUI", "hudRoot", "Resources", "ScreenModalShade", "ScreenMask", "uiObjectPool"];

    readonly Dictionary<string, Dictionary<string, (string First, string Text)>> m_drafts = [];

    volatile bool m_layoutSaved;
    bool m_resized;

    public static UIMgr instance { get; private set; } = null!;

    public static GameObject uiRoot => GlobalManager.uiRoot;

    /// <summary>Screens hear here when they are shown; anyone may listen to "ui_show", "ui_restore" and "ui_close".</summary>
    public EventController eventService { get; private set; } = null!;

    public bool IsLandscape { get; private set; } = true;

    /// <summary>When the player last tapped something, in game time.</summary>
    public double lastClickTime { get; private set; }

    protected override void Awake()
    {
        instance = this;
        (Desktop.ManualWidth, Desktop.ManualHeight) = ((int)desktopSize.X, (int)desktopSize.Y);
        foreach (var child in uiRoot.Children)
        {
            if (!s_furniture.Contains(child.Name))
                m_uiMap[child.Name] = child;
            if (!s_furniture.Contains(child.Name) || child.Name == "Resources")
                child.SetActive(false);
        }
        eventService = uiRoot.CheckAddComponent<EventController>();
        eventService.isAutoUpdate = true;

        Desktop.Resized += OnResized;
        Touches.Clicked += OnClickUI;
        Touches.KeyPressed += OnDeskKey;
        Touches.TextTyped += OnTyped;
        Layouts.Changed += OnLayoutSaved;
    }

    // The manager has none of the hooks that its base would run.
    protected override void Start() =>
        GlobalManager.Log(
            FormattableString.Invariant($"Screen {desktopFullSize.X},{desktopFullSize.Y},{Desktop.Pixels.X},{Desktop.Pixels.Y}"));

    protected override void Update()
    {
        isStarted = true;
        if (m_resized)
            ScreenSizeChanged();
        if (m_layoutSaved)
            RedrawScreens();
        if (Keys.WentDown(Key.Escape))
            OnEscape();
        ShowWaitingNews();
        HideBehindWindows();
    }

    protected override void OnDestroy()
    {
        Desktop.Resized -= OnResized;
        Touches.Clicked -= OnClickUI;
        Touches.KeyPressed -= OnDeskKey;
        Touches.TextTyped -= OnTyped;
        Layouts.Changed -= OnLayoutSaved;
    }

    /// <summary>What a lord who plays here has begun to write, by its receiver.</summary>
    public Dictionary<string, (string First, string Text)> DraftsOf(string lord) =>
        m_drafts.TryGetValue(lord, out var begun) ? begun : m_drafts[lord] = [];

    public static bool IsSpecial(string name) => s_special.Contains(name);

    // The layouts adapt to the new size first.
    void OnResized() => m_resized = true;

    // Comes from another thread.
    void OnLayoutSaved(string name) => m_layoutSaved = true;
}
