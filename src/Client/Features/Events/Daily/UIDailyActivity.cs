/*
 * Shows the running daily activities as tabs, with one of three contents below: tasks, store or
 * wheel. OnShow takes a sorted copy of the activities and calls UpdateView, which fills the tabs
 * and passes the chosen id to ToggleOnClick, and that draws the wheel or the task list. Renew asks
 * for fresh data when a day or a countdown ends and takes a new copy. Two fields steer the rest:
 * m_selectName is the activity in view, and isShopView tells that the store lies over it.
 */
namespace Crownmere;

/// <summary>The activities of the days that go on now, a tab for each.</summary>
public sealed partial class UIDailyActivity : XUI
{
    const string Screen = "DailyActivityUI", Haste = "9";

    /// <summary>The contents, of which one shows.</summary>
    static readonly string[] s_areas = ["Tasks", "Store", "Roulette"];

    static readonly Dictionary<string, string> s_icons = new()
    {
        ["1"] = "button_zhanlizhishang", ["2"] = "button_ziyuanbaozhang", ["3"] = "button_qianjunwanma",
        ["4"] = "button_jiangyuliangcai",
        ["5"] = "button_chumoweidao", ["6"] = "button_chuyouxunfang", ["7"] = "button_langmanmeigui", ["8"] = "button_aiqingzhiyue",
        [Haste] = "button_zhengfenduomiao", [ZemDailyActivityController.Wheel] = "button_xingyundazhuanpan",
    };

    /// <summary>The activities that go on, as they were when the screen was opened or the day began.</summary>
    List<JsonTree> m_openActvityData = []; // sic

    string m_selectName = "";

    /// <summary>
    /// Set by ShowStoreView and cleared by UpdateView. It decides the title, the rules text, what
    /// Escape does and what Refresh draws.
    /// </summary>
    bool isShopView;

    public UIDailyActivity() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    HubTabs Tabs => xWidget<HubTabs>("ToggleInfo");

    /// <param name="activityId">Which to begin with, if it goes on.</param>
    public static void Show(int activityId) => DailyEvents.UpdateDailyActivityView(_ =>
        UIMgr.instance.ShowUI(Screen, JsonTree.Create("activityId", $"{activityId}")));

    public override void OnStart()
    {
        Guide.SetEventListener(ZemDailyActivityController.Place, this, _ => Tabs.ShowDots());
        // The text is chosen at the click, so one listener serves whichever activity or store
        // shows then.
        xButton("DetailBtn").SetListener(_ => ShowRules(isShopView ? "way_get_AC" : "desc_activity_" + m_selectName));
        xButton("ResetDetailBtn").SetListener(static _ => ShowRules("reset_mission_process"));
        xButton("Close").SetListener(_ => OnEscape());
        xButton("TasksBtn").SetListener(_ => UpdateView());
        WireWheel();
        RenewOn(Renew, NewDay);
    }

    public override void OnShow(XEvent e)
    {
        m_selectName = e.ps.GetString("activityId");
        // The copy has to be taken before UpdateView, which closes the screen if it is empty and
        // looks up the wanted activity in it.
        ReadOpen();
        ChooseTimes();
        UpdateView();
    }

    /// <summary>Leads from the store back to the tasks, and from there out.</summary>
    public override void OnEscape()
    {
        if (isShopView)
            UpdateView();
        else
            base.OnEscape();
    }

    public void UpdateView()
    {
        isShopView = false;
        if (m_openActvityData.Count == 0)
        {
            CloseUI();
            return;
        }
        // It was away while the store showed, and what is hidden can't be measured.
        xSubObject("ToggleInfo").SetActive(true);
        Tabs.Fill(m_openActvityData.Select(static one => one.GetString("activity_id")).Select(static id => new HubTab(id,
            s_icons.GetValueOrDefault(id, "btn_xiangqingtanhao"), "daily_activity_" + id, $"{ZemDailyActivityController.Place}.{id}")),
            ToggleOnClick);
        // An activity that has ended, or an id that isn't running, gives way to the first tab.
        ToggleOnClick(GetTaskById(m_selectName) is null ? Tabs.First : m_selectName);
    }

    /// <summary>Shows an activity as it is now.</summary>
    public void ToggleOnClick(string btnName)
    {
        // The name must be set before the content is drawn, because UpdateTaskItem reads it to
        // tell times from plain counts.
        m_selectName = btnName;
        Tabs.Mark(btnName);
        if (btnName == ZemDailyActivityController.Wheel)
            UpdateRoulette();
        else
            UpdateTask(btnName);
        Tabs.ShowDots();
    }

    static void ShowRules(string text) => UIRule.Show(-1, Localization.Get(text), "word_ruleDescription");

    /// <summary>
    /// Gives null when the activity isn't in the screen's copy, which callers use as the test for
    /// whether it goes on.
    /// </summary>
    JsonTree? GetTaskById(string type) => m_openActvityData.Find(one => one.GetString("activity_id") == type);

    void ShowArea(string name)
    {
        foreach (var area in s_areas)
            xSubObject(area).SetActive(area == name);
        // The wheel does without the top part, the store hides the tabs, and the purse belongs to
        // the store alone.
        xSubObject("TopInfo").SetActive(name != "Roulette");
        xSubObject("ToggleInfo").SetActive(name != "Store");
        xSubObject("Purse").SetActive(name == "Store");
    }

    /// <summary>
    /// The ids are compared as numbers, so among activities with the same start 10 comes after 9
    /// and not between 1 and 2.
    /// </summary>
    void ReadOpen() => m_openActvityData = [.. DailyEvents.m_openActvityData
        .OrderBy(static one => one.GetInt("period.start_time")).ThenBy(static one => one.GetInt("activity_id"))];

    /// <summary>A new day or the end has come: asks what there is now. A wheel that turns isn't touched.</summary>
    void Renew() => DailyEvents.UpdateDailyActivityView(WhileOpen(_ =>
    {
        // The copy is renewed even while the store shows or the wheel turns. Only the drawing is
        // held back, and the next UpdateView picks the new list up.
        ReadOpen();
        if (!isShopView && !m_isTurning)
            UpdateView();
    }));

    void UpdateTask(string type)
    {
        if (GetTaskById(type) is not { } period)
            return;
        UpdateTitleAddBG(type);
        ShowArea("Tasks");
        var left = Math.Max(0, period.GetInt("period.end_time") - Now);
        var cycle = period.GetInt("reset_time");
        xSubObject("TimeInfo").SetActive(true);
        xWidget<XCountdown>("EndTime").StartCountdown(left, left > 0 ? Renew : null, false);
        xSubObject("Reset").SetActive(cycle > 0);
        // Resets are counted back from the end of the period. With 180000 seconds left and a cycle
        // of 86400 the remainder is 7200, so the next reset is two hours away. If 172800 are left
        // the remainder is 0 and a full cycle of 86400 is shown.
        if (cycle > 0)
            xWidget<XCountdown>("ResetTime").StartCountdown(left % cycle is > 0 and var rest ? rest : Math.Min(left, cycle),
                left > 0 ? Renew : null, false);
        UpdateTaskList(type, period);
        ShowWayOn(type, period);
    }

    /// <summary>What was taken stands behind the others.</summary>
    void UpdateTaskList(string type, JsonTree period)
    {
        var entries = DailyEvents.m_userActivityData.GetSubJsonTreeList(type + ".index_arr");
        // A task without an entry of the player's gets an empty one and so counts as not begun.
        // The sort is stable and puts false before true: taken tasks go last, and within both
        // groups the order of the table stays.
        var tasks = period.GetTree("level").Values.OfType<JsonTree>()
            .Select(task => (Task: task, Entry: entries.Find(entry => entry.GetInt("index") == task.GetInt("index")) ?? JsonTree.Empty))
            .OrderBy(static one => one.Entry.GetInt("status") == 1).ToList();
        var (list, canTake) = (xWidget<XList>("TaskList"), false);
        // The |= calls UpdateTaskItem for each row even when canTake is already true; a
        // short-circuiting || would leave later rows undrawn. The button below needs the rows
        // filled first, as canTake is gathered here.
        list.Fill(tasks, (cell, one) => canTake |= UpdateTaskItem(cell.GetComponent<EventTask>()!, one.Task, one.Entry));
        list.Layout(false);
        var all = xButton("AllBtn");
        all.IsEnabled = canTake;
        all.SetListener(_ => Claim(ZemDailyActivityController.Everything));
    }

    /// <summary>Gives whether its reward can be taken.</summary>
    bool UpdateTaskItem(EventTask row, JsonTree task, JsonTree entry)
    {
        var (goal, done) = (task.GetInt("goalnum"), entry.GetInt("hasNum"));
        // This activity counts in time, so its goal is divided into hours for the name, and the
        // progress is written as hours and minutes and stops at the goal.
        var isTime = m_selectName == Haste;
        row.Show(Localization.Get(task.GetString("name_key"), XUtil.ToFormatString(isTime ? goal / Span.Hour : goal, 1)),
            isTime ? $"{Hours(Math.Min(done, goal))}/{Hours(goal)}" : EventTask.Progress(done, goal), task.GetSubJsonTree("reward"));
        // The taken state is tested first, because a taken task has usually reached its goal too.
        // With a goal of 10, status 0 and 12 done the reward is offered; with 7 done the row leads
        // to where the task is done.
        if (entry.GetInt("status") == 1)
            row.Close(isTaken: true);
        else if (done >= goal)
            row.Offer("word_receive", () => Claim(task.GetInt("index")));
        else
            row.Lead(task, CloseUI);
        return entry.GetInt("status") != 1 && done >= goal;

        static string Hours(int seconds) => XCountdown.GetTimeString(XCountdown.MODE.H_M, seconds);
    }

    /// <summary>
    /// The index is a task's own or Everything. The name is read again when the answer comes, so a
    /// player who has changed tabs meanwhile sees the tab he is on redrawn.
    /// </summary>
    void Claim(int index) => DailyEvents.GetDailyActivityReward(m_selectName, index, WhileOpen(_ => ToggleOnClick(m_selectName)));

    /// <summary>Some activities have a ranking, and others a store.</summary>
    void ShowWayOn(string type, JsonTree period)
    {
        // One button serves both, and the ranking wins when an activity has a ranking and a store.
        var (isRanked, button) = (period.GetInt("rank_open") == 1, xButton("StoreBtn"));
        button.gameObject.SetActive(isRanked || period.GetInt("store_open") == 1);
        button.SetTextKey(isRanked ? "word_RANKING" : "word_exchange_Shop");
        button.SetListener(_ =>
        {
            if (isRanked)
                UIPersonalActivityRank.Show(period.GetInt("activity_id"), "rank", UIPersonalActivityRank.Daily, period.GetInt("kid"));
            else
                DailyEvents.UpdateStoreView(type, WhileOpen(view => ShowStoreView(type, view)));
        });
    }

    void UpdateTitleAddBG(string id)
    {
        xLabel("title").SetTextKey(isShopView ? "word_exchange_Shop" : "daily_activity_" + id);
        xWidget<Sprite>("Picture").SetSpriteName(
            isShopView ? "image_duihuanshangdian" : "image_richanghuodong_" + id, "image_richanghuodong");
        xLabel("Slogan").SetTextKey(isShopView ? "fonction_exchange_shop" : "slogan_activity_" + id);
    }
}
