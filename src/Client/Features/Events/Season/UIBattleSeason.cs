/*
 * Runs the season's window, whose pages for rewards, tasks and the store take turns under one row
 * of tabs. Show asks the server for the season first and opens the window only if the season is
 * open; OnShow then picks the wanted tab. CelebrationOnClick is the one place that changes the
 * page, and it keeps the choice in m_selectCelebrationName. A payment for one of the season's
 * packs or a new day fetches the season again and ends in Refresh, which redraws the chosen page.
 */
namespace Crownmere;

/// <summary>The season: rewards for its levels, tasks that raise the level, and a store for those who have reached the top.</summary>
public sealed partial class UIBattleSeason : XUI
{
    const string Rewards = "RewardBox", Tasks = "TaskBox", Store = "StoreBox", Points = "btn_zhanlingjingyan";

    /// <summary>
    /// Each name serves twice, for the tab's object and for the page's object under "Info", so the
    /// two must be renamed together.
    /// </summary>
    static readonly string[] s_pages = [Rewards, Tasks, Store];

    /// <summary>Where the season names the packs that are sold for it.</summary>
    static readonly string[] s_packs = ["times.pack", "times.s_pack", "times.e_pack", "u_buy"];

    /// <summary>
    /// Holds one of s_pages, since CelebrationOnClick turns other names away before it writes here.
    /// </summary>
    string m_selectCelebrationName = Rewards;

    public UIBattleSeason() =>
        (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, new("BATTLE_PASS", ZemActivityController.Season, Gone: "times.prize_time"));

    static JsonTree m_data => ZemActivityController.SeasonView;

    /// <param name="tabName">"RewardBox", "TaskBox" or "StoreBox".</param>
    public static void Show(string tabName) => Activities.ReqBattleSeasonView(_ =>
    {
        // Checked in the callback, once the request has been answered. The season is open from
        // start_time through prize_time: with 100 and 200 it lets in 100 and 200, while 99 gets
        // "word_StartSoon" and 201 the other message.
        if (ZemActivityController.CheckBattleSeasonIsOpen())
            UIMgr.instance.ShowUI("BattleSeasonUI", JsonTree.Create("tabName", tabName));
        else
            UIMgr.instance.ShowMessage(Now < m_data.GetInt("times.start_time") ? "word_StartSoon" : "holycity_44");
    });

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(0, Localization.Get("gamePassRule"), "word_ruleDescription"));
        // Without a current tab the name becomes empty, and CelebrationOnClick ignores it.
        xWidget<UIToggleEx>("ToggleInfo").SetListener(() =>
            CelebrationOnClick(xWidget<UIToggleEx>("ToggleInfo").currentTab?.gameObject.Name ?? ""));
        xWidget<UIToggleEx>("Toggle").SetListener(UpdateTaskList);
        RenewOn(() =>
        {
            if (m_selectCelebrationName == Tasks)
                UpdateTaskList();
        }, FarDeeds);
        // Today's tasks are yesterday's then.
        RenewOn(UpdateBattleSeasonUI, NewDay);
        Guide.SetEventListener("battleSeason", this, _ => UpdatePoint());
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
    }

    public override void OnShow(XEvent e)
    {
        xLabel("TitleBG/title").SetTextKey("battleSeason_title_" + ZemActivityController.GetBattleSeasonId());
        xWidget<Sprite>("Top/BG").SetSpriteName("bg_battleSeason_" + ZemActivityController.GetBattleSeasonId());
        xWidget<UIToggleEx>("ToggleInfo").SetTab(e.ps.GetString("tabName"), true);
        UpdatePoint();
    }

    public override void OnClose(XEvent e) => UIMgr.instance.CloseUI(UIBattleSeasonBuySeason.Screen);

    /// <summary>Shows a page as it is now.</summary>
    public void CelebrationOnClick(string celebrationName)
    {
        if (!s_pages.Contains(celebrationName))
            return;
        m_selectCelebrationName = celebrationName;
        // Refresh comes through here for the rewards and the store, so the reload after a purchase
        // closes the purchase window too.
        UIMgr.instance.CloseUI(UIBattleSeasonBuySeason.Screen);
        foreach (var page in s_pages)
            xSubObject("Info/" + page).SetActive(page == celebrationName);
        if (celebrationName == Rewards)
            UpdateRewardBox();
        else if (celebrationName == Tasks)
            UpdateTaskBox();
        else
            UpdateStoreBox();
    }

    /// <summary>Fetches the season anew: something was bought.</summary>
    public void UpdateBattleSeasonUI() => Activities.ReqBattleSeasonView(WhileOpen(_ => Refresh()));

    protected override void Refresh()
    {
        // Whoever looks at the tasks of the week stays there.
        if (m_selectCelebrationName == Tasks)
            UpdateTaskList();
        else
            CelebrationOnClick(m_selectCelebrationName);
    }

    void OnPayNotice(XEvent e)
    {
        // An id that is missing or empty is dropped first; otherwise it would match a pack that
        // the season doesn't name.
        if (e.ps.GetString("data.info.id") is { Length: > 0 } pack && Array.Exists(s_packs, place => pack == m_data.GetString(place)))
            UpdateBattleSeasonUI();
    }

    /// <summary>
    /// Copies the state of the guide's nodes to the objects that show them. A node can have several
    /// places: "task.day" marks both its tab and the button that takes the day's points. The names
    /// must match those that SeasonDots gives to its dots.
    /// </summary>
    void UpdatePoint()
    {
        foreach (var (node, places) in (ReadOnlySpan<(string, string[])>)
        [
            ("reward", ["ToggleInfo/RewardBox"]), ("task", ["ToggleInfo/TaskBox"]), ("store", ["ToggleInfo/StoreBox"]),
            ("reward.boxReward", ["TreasureBoxBtn"]), ("reward.levelReward", ["OneReceiveBtn"]),
            ("task.day", ["Toggle/1", "OnceReceiveDayBtn"]), ("task.week", ["Toggle/2", "OnceReceiveWeekBtn"]),
        ])
            foreach (var place in places)
                xSubObject(place).SetGuidePoint(Guide.IsNeedHandle("battleSeason." + node));
    }
}
