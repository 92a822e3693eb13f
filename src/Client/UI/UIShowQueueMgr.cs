namespace Crownmere;

/// <summary>
/// Shows pop-ups that come by themselves one at a time, the weightier first. Two more queues hold screens that may only
/// appear over the free main screen.
/// </summary>
public sealed class UIShowQueueMgr : XSmartBehaviour
{
    /// <summary>So long the main screen stays free before the next screen covers it.</summary>
    const float FreeSeconds = 0.5f;

    /// <summary>For how long a screen isn't shown again.</summary>
    const string QuietFor = "quiet_for";

    /// <summary>From the least weighty to the weightiest; all others come last.</summary>
    static readonly string[] m_sort_list =
        ["FirstStoredUI", "VIPLevelUpUI", "ShowLotteryHeroUI", "TaskRewardUI", "FirstStoredRewardUI", "SwitchUI"];

    static readonly Entry s_none = new("", JsonTree.Empty);

    readonly Queue m_show_list = new(), m_show_mainUI_list = new(), m_show_mainWorldUI_list = new();

    /// <summary>The queued pop-up that is up now.</summary>
    Entry m_showing = s_none;

    public static UIShowQueueMgr? instance { get; private set; }

    public int ShowListCount => m_show_list.Count;

    /// <summary>How many pop-ups have come since the game began.</summary>
    public int ShownCount { get; private set; }

    /// <summary>None is up, and none waits.</summary>
    public bool IsIdle => m_show_list.Count == 0 && !UIMgr.instance.IsUIActive(m_showing.Name);

    /// <summary>Whether a screen is the queued pop-up that is up now.</summary>
    public bool IsShowing(string name) => m_showing.Name == name;

    public static bool IsCityFree => UIMain.inCity && !UIMgr.instance.alreadyShowPanel();

    static bool IsMainScreenFree =>
        (UIMain.inCity || UIMain.inWorld) && !UIMgr.instance.alreadyShowPanel() && UIMgr.instance.IsUIActive("UIMainUI");

    /// <summary>No other news are on their way: they would take away the arrow to which a hint leads.</summary>
    static bool IsAllSaid =>
        !CityMgr.instance.IsArriving && GlobalManager.requestMgr.IsIdle && !UIMgr.instance.IsUIActive(UILordLevelUp.Name);

    protected override void Awake() => instance = this;

    /// <summary>Looks at the end of each frame, when all that came together stands in the queue.</summary>
    public override void OnLateRenderFrameUpdate()
    {
        ShowNext();
        Release(m_show_mainUI_list, static () => IsCityFree);
        Release(m_show_mainWorldUI_list, static () => IsMainScreenFree);
    }

    /// <param name="about">What a screen that tells of many things tells of this time. Each of them waits for its own turn.</param>
    public void ShowUI(string name, JsonTree? jt = null, string about = "")
    {
        // What the player reads just now he needn't be told again.
        if (about == "" || (m_showing.Name, m_showing.About) != (name, about) || !UIMgr.instance.IsUIActive(name))
            m_show_list.Put(name, jt, about);
    }

    /// <summary>
    /// Shows a pop-up in its turn for news of which the player wants to see each, though some come together and are alike.
    /// </summary>
    public void ShowEach(string name, JsonTree jt) => m_show_list.Add(new(name, jt));

    /// <summary>Shows a screen that this player hasn't been shown for so many seconds.</summary>
    public void ShowOnce(string name, int seconds)
    {
        if (PlayerPrefsManager.GetInt(Seen(name), 0) != 1)
            ShowUI(name, JsonTree.Create(QuietFor, seconds));
    }

    /// <summary>Opens a screen once the city is shown and nothing covers it.</summary>
    public void ShowMainOpenUI(string name, JsonTree? jt = null) => m_show_mainUI_list.Put(name, jt);

    /// <summary>Opens a screen once the city or the world map is shown and nothing covers it.</summary>
    public void ShowMainWorldOpenUI(string name, JsonTree? jt = null) => m_show_mainWorldUI_list.Put(name, jt);

    /// <summary>Opens a screen over the free city or world map for news of which the player wants to see each.</summary>
    public void ShowEachMainWorldOpenUI(string name, JsonTree jt) => m_show_mainWorldUI_list.Add(new(name, jt));

    public void Clear()
    {
        m_show_list.Clear();
        m_showing = s_none;
    }

    public void ClearMainOpenUI() => m_show_mainUI_list.Clear();

    /// <summary>Screens that wait for the city or the world stay.</summary>
    public void ClearAll()
    {
        Clear();
        ClearMainOpenUI();
    }

    /// <summary>The next log-in may be another lord's.</summary>
    public void Forget()
    {
        ClearAll();
        m_show_mainWorldUI_list.Clear();
    }

    /// <summary>Goes on however the last pop-up ended: closed, covered by a page or never opened.</summary>
    void ShowNext()
    {
        if (m_show_list.Count == 0 || UIMgr.instance.IsUIActive(m_showing.Name))
            return;
        var next = m_show_list.MaxBy(static entry => IsHint(entry) ? int.MinValue : Array.IndexOf(m_sort_list, entry.Name));
        if (IsHint(next) && !IsAllSaid)
            return;
        // A window that is up already may wait for the player's answer, which the new one would take from it.
        if (UIMgr.instance.GetUI(next.Name)?.GetComponent<XUI>() is { modal: XUI.MODAL_TYPE.MODAL_WITH_DARK })
            return;
        m_show_list.Remove(next);
        m_showing = next;
        ShownCount++;
        // Whoever left before its turn sees it the next time.
        if (next.Msg.GetInt(QuietFor) is > 0 and var seconds)
            PlayerPrefsManager.SetInt(Seen(next.Name), 1, seconds);
        UIMgr.instance.ShowUI(next.Name, next.Msg);
    }

    /// <summary>The newcomer's guide has the screen for itself, and needn't wait.</summary>
    static bool IsHint(Entry entry) => entry.Name == UIGuideDlg.Name && !GuideManager.IsGuiding;

    static string Seen(string name) => $"{Lord.uid}_seen_{name}";

    static void Release(Queue queue, Func<bool> isFree)
    {
        if (queue.Count == 0 || !isFree())
        {
            queue.FreeSince = double.MaxValue;
            return;
        }
        queue.FreeSince = Math.Min(queue.FreeSince, Time.Now);
        if (Time.Now - queue.FreeSince < FreeSeconds)
            return;
        var next = queue[0];
        queue.RemoveAt(0);
        UIMgr.instance.ShowUI(next.Name, next.Msg);
    }

    readonly record struct Entry(string Name, JsonTree Msg, string About = "");

    sealed class Queue : List<Entry>
    {
        public double FreeSince { get; set; } = double.MaxValue;

        /// <summary>A screen waits once for each matter; the newer data takes the place of the older.</summary>
        public void Put(string name, JsonTree? msg, string about = "")
        {
            var entry = new Entry(name, msg ?? JsonTree.Empty, about);
            var at = FindIndex(other => (other.Name, other.About) == (name, about));
            if (at < 0)
                Add(entry);
            else
                this[at] = entry;
        }
    }
}
