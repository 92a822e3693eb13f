/*
 * Opens the battle screen and switches between its four pages. Show asks for the battle view first
 * and opens the screen with the reply; OnShow then chooses the tab, and the toggle's listener,
 * UpdateUI, draws it. UpdateUI also runs when the data under "UnionBattle" changes. It settles
 * which tab is current, shows or hides tabs and panels, fills the one page that is visible, and
 * refreshes the dot. Pages read the shared View at each drawing, so they follow new data without
 * being handed it.
 */
namespace Crownmere;

/// <summary>The battle of two alliances: how the week goes, today's tasks and boxes, the raid, and the league.</summary>
public sealed partial class UIUnionBattleMain : XUI
{
    const string Name = "UnionBattleMainUI";
    const string BattleInfo = nameof(BattleInfo), TodayTheme = nameof(TodayTheme), UnionRaid = nameof(UnionRaid),
        UnionLmBattle = nameof(UnionLmBattle);

    /// <summary>
    /// These names serve as the toggle's tab objects, the panels under "Panel/" and the values of
    /// m_tab, so they must match in all three. The league stays last, because OnStart wires RuleBtn
    /// for the first three only.
    /// </summary>
    static readonly string[] s_panels = [BattleInfo, TodayTheme, UnionRaid, UnionLmBattle];

    /// <summary>
    /// The view as it was when the screen opened; the RankReward button picks its screen by it.
    /// </summary>
    JsonTree m_data = JsonTree.Empty;
    string m_tab = BattleInfo;

    public UIUnionBattleMain() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// An empty tree stands in until a view has come, so readers needn't test for null.
    /// </summary>
    static JsonTree View => Alliance.unionBattleView ?? JsonTree.Empty;

    static int Day => View.GetInt("times.weekNumber");

    static int Phase => View.GetInt("times.fn");

    /// <summary>The points that each day is worth.</summary>
    static JsonTree Worth => ConfigManager.rules.GetTree("union_battle_score");

    /// <param name="tab">"BattleInfo", "TodayTheme", "UnionRaid" or "UnionLmBattle".</param>
    public static void Show(string tab) =>
        Alliance.GetUnionBattleView(view => UIMgr.instance.ShowUI(Name, JsonTree.Create("tab", tab, "data", view)));

    public override void OnStart()
    {
        xWidget<UIToggleEx>("Toggle").SetListener(UpdateUI);
        xButton("ScoreRank").SetListener(static _ => UIUnionBattleRank.Show(1));
        xButton("RankReward").SetListener(_ =>
        {
            if (m_data.GetBool("isUnionLeague"))
                UIUnionBattleLmReward.Show();
            else
                UIUnionBattleReward.Show();
        });
        foreach (var (panel, rule) in new[] { (BattleInfo, "union_battle_rule"), (TodayTheme, "union_battle_rule"),
            (UnionRaid, "union_raid"), (UnionLmBattle, "union_lm_battle") })
            Page(panel).GetWidget<Button>("Info").SetListener(_ => UIUnionBattleRule.Show(rule));
        foreach (var panel in s_panels[..3])
            Page(panel).GetWidget<Button>("RuleBtn").SetListener(static _ => UIUnionBattleDetail.Show());
        xButton("RecordBtn").SetListener(static _ => UIUnionBattleMatchRecord.Show());
        xButton("Attack").SetListener(_ => Attack());
        xButton("FindUnion").SetListener(static _ => UIStrongestUnionList.Show());
        WireTheme();
        RefreshOn("UnionBattle");
        // Joining, changing or losing an alliance all lead to OnAlliance, which asks for the view
        // anew.
        Player.SetPropertyChangeEventListener("group.gid", this, OnAlliance);
        PlayerEvents.SetEventListener(CommonEventName.OnRemoveGroup, this, OnAlliance);
        Guide.SetEventListener("union_battle", this, _ => UpdateDot());
    }

    public override void OnShow(XEvent e)
    {
        (m_data, m_tab) = (e.ps.GetTree("data"), e.ps.GetString("tab"));
        // Nothing else here draws the screen on opening, so the first drawing rests on the toggle
        // calling its listener.
        xWidget<UIToggleEx>("Toggle").SetTab(m_tab, true);
    }

    public override void OnClose(XEvent e) => CloseTips();

    protected override void Refresh() => UpdateUI();

    /// <summary>Another alliance has another battle, whose view shows when it comes.</summary>
    void OnAlliance(XEvent e)
    {
        // No callback is needed: the new view comes in under "UnionBattle", and RefreshOn leads
        // from there to Refresh.
        if (IsActive())
            Alliance.GetUnionBattleView(null);
    }

    public void UpdateUI()
    {
        // Keeps the last tab if the toggle has none that is alive. This must come before
        // UpdatePanelState, which shows the panel named by m_tab.
        m_tab = xWidget<UIToggleEx>("Toggle").currentTab.Alive()?.gameObject.Name ?? m_tab;
        UpdatePanelState();
        if (m_tab == BattleInfo)
            UpdateBattleInfo();
        else if (m_tab == TodayTheme)
            UpdateTodayTheme();
        else if (m_tab == UnionRaid)
            UpdateUnionRaid();
        else if (m_tab == UnionLmBattle)
        {
            UpdateUnionLmBattle();
            // The page is drawn at once from the league view at hand, then again when the reply
            // comes. The reply itself is ignored, as the drawing reads Alliance.leagueView.
            Alliance.GetUnionLmBattleView(WhileOpen(_ => UpdateUnionLmBattle()));
        }
        UpdateDot();
    }

    void UpdatePanelState()
    {
        var tabs = xWidget<UIToggleEx>("Toggle");
        // The raid needs an alliance, battle data, an end that hasn't passed, a day other than the
        // rest day, and a battle that isn't hidden. If one fails, the tab goes.
        var hasRaid = Alliance.isJoinUnion && View.GetSubJsonTree("battle_data") is not null && View.GetInt("times.end_time") >= Now
            && Day != BattleRules.RestDay && View.GetInt("hide_battle") != 1;
        foreach (var (tab, isShown) in new[] { (TodayTheme, Day != BattleRules.RestDay), (UnionRaid, hasRaid),
            (UnionLmBattle, View.GetBool("isUnionLeague")) })
            tabs.gameObject.GetElement(tab).SetActive(isShown);
        tabs.RefreshTab();
        foreach (var panel in s_panels)
            Page(panel).SetActive(panel == m_tab);
    }

    /// <summary>What a tab shows.</summary>
    GameObject Page(string tab) => xSubObject("Panel/" + tab);

    void UpdateDot() => xSubObject("Toggle/TodayTheme/tip").SetActive(Guide.IsNeedHandle("union_battle"));

    /// <summary>Counts to a moment. Then the day's new view comes by itself, and the screen follows it.</summary>
    static void CountTo(XCountdown clock, int end) => clock.StartCountdown(Math.Max(0, end - Now), XCountdown.MODE.D_H_M_S);
}
