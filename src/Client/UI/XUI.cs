namespace Crownmere;

/// <summary>Hands a screen's result back to whoever opened it.</summary>
public delegate void UIEventCallback(JsonTree ps);

/// <summary>
/// A screen: what kind of window it is, and what it does when it is shown and closed. <see cref="UIMgr"/> opens it by name.
/// Override <see cref="FrameBehaviour.OnStart"/> to wire the elements and <see cref="OnShow"/> to fill them.
/// </summary>
public partial class XUI : XUIBehaviour
{
    public enum UI_TYPE
    {
        /// <summary>A window over others.</summary>
        POP,

        /// <summary>A page: closes all screens but loading screens.</summary>
        FULL_SCREEN,

        /// <summary>Lies above all, and new screens don't climb over it.</summary>
        TOP,

        /// <summary>No page closes it.</summary>
        LoadingUI,
    }

    public enum MODAL_TYPE
    {
        NONE,

        /// <summary>No shade of its own, like none. A framed window has its shade all the same.</summary>
        MODAL,
        MODAL_WITH_DARK,

        /// <summary>Kept for layouts that ask for it; the scene stays sharp.</summary>
        MODAL_WITH_BLUR,
    }

    public enum ANIMATION_MODE { NONE, SCALE, ALPHA }

    /// <summary>
    /// For whom a screen is: members of an alliance or lords without one, lords in somebody's prison, the king. It closes when its
    /// player is no longer one of them.
    /// </summary>
    public enum AUDIENCE { EVERYBODY, MEMBERS, LONE_LORDS, CAPTIVES, KINGS }

    /// <summary>Screens that come and go over others without meaning a visit to a window.</summary>
    static readonly HashSet<string> s_unannounced = [.. UIMgr.s_uncounted, "FlowTipUI"];

    protected MODAL_TYPE m_modal;
    protected UI_TYPE m_uiType;
    protected AUDIENCE m_audience;

    /// <summary>The event that a page is about: it shows what is new in it, and closes with it when its prizes are gone too.</summary>
    protected EventView? m_event;

    protected ANIMATION_MODE m_animationMode;
    protected bool m_isNeedGoBack;
    protected string m_mutexGroup = "";
    protected bool m_autoBringFront = true;
    protected bool m_clickThrough;

    JsonTree? _viewData;
    GameObject? m_topFrame;
    Action? m_startCallback;
    bool m_initOver, m_isWindow, m_isEventOn;
    int m_questions, m_shown;

    /// <summary>What the screen was last opened with.</summary>
    public JsonTree? viewData => _viewData;

    public MODAL_TYPE modal => m_modal;

    /// <summary>
    /// A shade keeps taps from what lies behind. A framed window has one without asking, unless <see cref="m_clickThrough"/> is set.
    /// </summary>
    public bool HasShade => IsShaded(m_modal);

    public UI_TYPE uiType => m_uiType;

    public AUDIENCE audience => m_audience;

    public ANIMATION_MODE animationMode => m_animationMode;

    /// <summary>Openings are recorded, so that the player can go back to this screen.</summary>
    public bool isNeedGoBack => m_isNeedGoBack;

    /// <summary>Opening one screen of a group closes the others.</summary>
    public string mutexGroup => m_mutexGroup;

    /// <summary>Going back to this screen runs <see cref="OnRestore"/> in place of <see cref="OnShow"/>.</summary>
    public bool isSupportRestore { get; set; }

    public bool isFullScreenType => m_uiType == UI_TYPE.FULL_SCREEN;

    public string uiName => gameObject.Alive()?.Name ?? "";

    /// <summary>The window itself, which grows and shrinks when the screen opens and closes.</summary>
    public GameObject? topFrame => m_topFrame.Alive() ?? (m_topFrame = gameObject.Find("UI") ?? gameObject.Find("ui"));

    public int depth => gameObject.GetComponentInParent<Panel>()?.Depth ?? 0;

    /// <summary>How often the screen was opened or shown anew.</summary>
    internal int ShownTimes { get; private set; }

    /// <summary>Whoever has opened the screen waits for what the player answers there.</summary>
    internal bool IsAsking { get; private set; }

    /// <summary>The player has closed the screen himself, and isn't on his way elsewhere.</summary>
    protected bool IsLeft { get; private set; }

    /// <summary>The button that closes the screen, if it has one.</summary>
    Button? CloseButton => Optional<Button>("Close");

    protected override void Start()
    {
        try
        {
            UIMgr.instance.eventService.SetEventListener("ui_show." + uiName, this, Open);
            UIMgr.instance.eventService.SetEventListener("ui_restore." + uiName, this, Restore);
            m_initDepth = depth;
            if (CloseButton is { } close)
                WidgetEx.SetListener(close, _ => CloseUI());
            if (Optional<Button>("BackToLastUI") is { } back)
                WidgetEx.SetListener(back, static _ => GlobalManager.currentState?.ReturnToLastUI());
            CheckAndInitPopWindow();
            m_isWindow = gameObject.GetComponentInChildren<Window>(true) is not null;
            OnStart();
            if (m_audience == AUDIENCE.MEMBERS)
                RefreshOn("group");
            if (m_event is not null)
                Player.SetPropertyChangeEventListener(ActivityController.Data, this, GoWithEvent);
            if (m_event is { Action: not "" } own)
            {
                RefreshOn(own.Place);
                RenewOn(() => own.Fetch(null), NewDay, FarDeeds, AlliesDeeds);
            }
            m_initOver = true;
            var callback = m_startCallback;
            m_startCallback = null;
            callback?.Invoke();
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex);
        }
    }

    protected override void OnDisable()
    {
        if (!m_initOver)
            return;
        // The last of it shrinks away under the finger.
        UIMgr.NoteTurn(gameObject);
        if (!GlobalManager.m_isQuiting)
            TellClosing();
        OnClose(XEvent.Empty);
        base.OnDisable();
    }

    public bool IsInitOver() => m_initOver;

    /// <summary>Sets what runs once at the end of the start. A screen that is opened twice before that shows both in turn.</summary>
    public void SetStartCallback(Action? cb) => m_startCallback += cb;

    public new bool IsActive() => gameObject.Active;

    /// <summary>Fills the screen with what it was opened with; one that needs nothing has its <see cref="XUIBehaviour.Refresh"/>.</summary>
    public virtual void OnShow(XEvent e) => Refresh();

    public virtual void OnRestore(XEvent e) => OnShow(e);

    /// <summary>Runs when the screen is really gone, after its closing animation.</summary>
    public virtual void OnClose(XEvent e) { }

    /// <summary>
    /// Closes the screen with all that the player has opened over it, or he would go on to buy what he can't use any more. Whatever lets
    /// taps through to other screens takes nothing along.
    /// </summary>
    public virtual void CloseUI()
    {
        if (Destroyed)
            return;
        if (!m_clickThrough)
            CloseWindowsOver();
        IsLeft = true;
        UIMgr.instance.CloseUI(uiName);
    }

    /// <summary>What the screen is about is over: it says so, and closes.</summary>
    protected virtual void CloseAsOver()
    {
        UIMgr.instance.ShowMessage("msg_event_end");
        CloseUI();
    }

    /// <summary>
    /// What has just opened stays, such as the reward for which the screen closes: news of the same answer may come a frame later. So does
    /// what came by itself, such as a new level.
    /// </summary>
    internal void CloseWindowsOver()
    {
        foreach (var screen in GlobalManager.uiRoot.Children.ToArray())
            if (screen.GetComponent<XUI>() is { uiType: UI_TYPE.POP } over && over.IsActive() && over.depth > depth
                && over.m_shown >= m_shown && over.m_shown < Time.Frame - 1
                && !UIMgr.IsSpecial(over.uiName) && UIShowQueueMgr.instance?.IsShowing(over.uiName) != true)
                UIMgr.instance.CloseUI(over.uiName);
    }

    /// <summary>
    /// For answers of the server: one that comes when the screen is closed already is dropped. What the screen has asked for by itself is
    /// news, and waits like them while the player is asked about the page.
    /// </summary>
    protected UIEventCallback WhileOpen(UIEventCallback show)
    {
        var isNews = ZemBridge.IsQuiet;
        return ps =>
        {
            if (isNews && IsActive())
                UIMgr.instance.ShowNews(this, show.Method.Name, () => show(ps));
            else if (IsActive())
                show(ps);
        };
    }

    /// <summary>
    /// Asks for what a tab shows. What stood there belongs to another tab and goes at once; an answer that comes when something
    /// else was asked for is dropped.
    /// </summary>
    /// <param name="show">Gets null until there is an answer.</param>
    protected void AskAnew(Action<UIEventCallback> ask, Action<JsonTree?> show)
    {
        // The page may ask for something else while it shows.
        var question = m_questions + 1;
        ShowAnew(null, show);
        ask(WhileOpen(reply =>
        {
            if (question == m_questions)
                show(reply);
        }));
    }

    /// <summary>Asks again for the tab that is open. What stands there stays until the answer comes, and so does the player's place.</summary>
    protected void AskAgain(Action<UIEventCallback> ask, Action<JsonTree> show) => AskAnew(ask, reply =>
    {
        if (reply is not null)
            show(reply);
    });

    /// <summary>Shows what is known without asking, in place of another tab's.</summary>
    protected void ShowAnew(JsonTree? known, Action<JsonTree?> show)
    {
        m_questions++;
        show(known);
    }

    /// <summary>
    /// Runs something quietly when there is news, as long as the screen is open, and once for all that one frame brings. It is for what
    /// only the server can tell; what lies in the player's data shows by <see cref="XUIBehaviour.RefreshOn"/>.
    /// </summary>
    protected void RenewOn(Action renew, params ReadOnlySpan<string> news) =>
        Follow(renew.Method.Name, () => UIMgr.instance.ShowNews(this, renew.Method.Name, renew), news);

    /// <summary>Runs something quietly on news of other kinds, such as red dots, while the screen is open.</summary>
    protected void RenewSoon(Action renew) =>
        Soon(renew.Method.Name, () => UIMgr.instance.ShowNews(this, renew.Method.Name, renew));

    /// <summary>Runs what ends the page on news: it doesn't wait until the player has answered what he is asked there.</summary>
    protected void EndOn(Action end, params ReadOnlySpan<string> news) => Follow(end.Method.Name, end, news);

    /// <summary>
    /// The server has refused what the player asked for, here or in another window. A screen that shows more than his data tell sets that
    /// right, or asks for it.
    /// </summary>
    protected internal virtual void OnRefused() => ShowAnew();

    /// <summary>The player tapped the shade beside the window.</summary>
    public virtual void OnClickScreen() { }

    public virtual void ScreenSizeChanged() => InitModalType(m_modal);

    /// <summary>The back key, for the foremost screen.</summary>
    public virtual void OnEscape()
    {
        if (CloseButton is not null && gameObject.ActiveSelf || !UIMgr.IsSpecial(uiName))
            CloseUI();
    }

    /// <param name="name">What of the same name one frame brings is done once.</param>
    void Follow(string name, Action work, ReadOnlySpan<string> news)
    {
        foreach (var path in news)
            Player.SetPropertyChangeEventListener(path, this, _ => Soon(name, work));
    }

    void Soon(string name, Action work)
    {
        if (IsActive())
            NextFrameOnce(name, _ => ZemBridge.Quietly(work));
    }

    void Open(XEvent e)
    {
        Prepare(e);
        OnShow(e);
        if (IsAsking)
            topFrame?.LeaveFinger();
    }

    void Restore(XEvent e)
    {
        Prepare(e);
        OnRestore(e);
    }

    void Prepare(XEvent e)
    {
        if (!s_unannounced.Contains(uiName))
        {
            ArrowManager.RemoveArrow();
            Announce(CommonEventName.ShowUI, "uiName", uiName);
        }
        (_viewData, m_isStale, IsLeft, m_isEventOn) = (e.ps, false, false, false);
        ShownTimes++;
        m_shown = Time.Frame;
        IsAsking = this is not XOverlayUI && !UIMgr.IsSpecial(uiName) && e.ps.Values.Any(static value => value is Delegate or XUIEventCallback);
        UIMgr.instance.ForgetNews(this);
        GoWithEvent(e);
        InitModalType(m_modal);
        if (m_autoBringFront)
            UIMgr.instance.BringFront(this);
        if (isFullScreenType && !e.ps.GetBool("no_show_sub_ui"))
            UIOpenRecordMgr.instance.ShowSubUI(gameObject);
        if (CloseButton is not null)
            ShowArrows(false, CommonEventName.Show_Main_Queue_Item_Arrow);
    }

    void TellClosing()
    {
        if (m_autoBringFront)
            UIMgr.instance.BringBack(this);
        if (CloseButton is not null)
            ShowArrows(true);
        Announce(CommonEventName.CloseUI, "uiName", uiName);
    }

    /// <summary>Closes the page of an event that is over by now, also when the calendar has changed. One that was never on stays.</summary>
    void GoWithEvent(XEvent e)
    {
        var wasOn = m_isEventOn;
        m_isEventOn = IsActive() && m_event?.IsOn == true;
        if (m_isEventOn)
            TimerMgr.instance.SetEndTimeTimer(this, uiName + " goes", m_event!.End, () => GoWithEvent(XEvent.Empty));
        else if (wasOn && IsActive())
            CloseAsOver();
    }
}
