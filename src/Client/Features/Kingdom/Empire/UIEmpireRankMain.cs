/*
 * Shows rankings and prizes of one empire's war under three levels of tabs. Each level sets the
 * next: OnShow chooses "Rank", OnToggle shows the parts of that page and sets the empire,
 * OnStageToggle sets the first ranking or prize tab, and only there is the list asked for or
 * filled. The fields hold what is shown now, so a level must be emptied before its tab is set
 * again, or its handler returns early.
 */
namespace Crownmere;

/// <summary>The rankings of a war for the empire: who held its places longest, who lost most, and what that brings.</summary>
public sealed class UIEmpireRankMain : XUI
{
    const string Holding = "occupy_ranking", Fallen = "damage_ranking";

    /// <summary>Where the table of prizes has those of each ranking.</summary>
    static readonly Dictionary<string, string> s_prizes = new() { ["occupy_reward"] = "1", ["damage_reward"] = "2" };

    string m_tab = "", empire_id = "", m_rankTab = "";
    UIToggleEx m_toggle = null!, m_stageToggle = null!, m_rankToggle = null!, m_rewardToggle = null!;

    public UIEmpireRankMain() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string empire_id) => UIMgr.instance.ShowUI("EmpireRankMainUI", JsonTree.Create("empire_id", empire_id));

    public override void OnStart()
    {
        m_toggle = xWidget<UIToggleEx>("Tabs").SetListener(OnToggle);
        m_stageToggle = xWidget<UIToggleEx>("StageToggle").SetListener(OnStageToggle);
        m_rankToggle = xWidget<UIToggleEx>("RankTabs").SetListener(OnRankToggle);
        // Unlike the other handlers this one has no guard, so setting the same tab again fills the
        // prizes anew, as is needed when the empire changes.
        m_rewardToggle = xWidget<UIToggleEx>("RewardTabs").SetListener(() => UpdateReward(Chosen(m_rewardToggle)));
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, UIEmpireWar.PointsText("emperorGloryRule9"), "emperorGloryRule3"));
    }

    public override void OnShow(XEvent e)
    {
        (m_tab, empire_id) = ("", e.ps.GetString("empire_id") is { Length: > 0 } id ? id : "1");
        m_toggle.SetTab("Rank", true);
    }

    void OnToggle()
    {
        if (Chosen(m_toggle) == m_tab)
            return;
        m_tab = Chosen(m_toggle);
        // The names are put together from both lists: RankInfo, RankTabs, RewardInfo and
        // RewardTabs. The two of the chosen page are switched on and the other two off.
        foreach (var tab in (ReadOnlySpan<string>)["Rank", "Reward"])
            foreach (var part in (ReadOnlySpan<string>)["Info", "Tabs"])
                xSubObject(tab + part).SetActive(tab == m_tab);
        // Kept before the field is emptied, so that the player stays with his empire when he
        // changes the page. On "2" the field becomes "", the tab "2" is set again, and
        // OnStageToggle goes on because the two differ.
        var chosen = empire_id;
        empire_id = "";
        m_stageToggle.SetTab(chosen, true);
    }

    void OnStageToggle()
    {
        if (Chosen(m_stageToggle) == empire_id)
            return;
        (empire_id, m_rankTab) = (Chosen(m_stageToggle), "");
        if (m_tab == "Rank")
            m_rankToggle.SetTab(Holding, true);
        else
            m_rewardToggle.SetTab("occupy_reward", true);
    }

    void OnRankToggle()
    {
        if (Chosen(m_rankToggle) == m_rankTab)
            return;
        m_rankTab = Chosen(m_rankToggle);
        xLabel("ScoreTitle").SetTextKey(m_rankTab == Holding ? "ownerPoint" : "lossPoint");
        AskAnew(show =>
        {
            // No fortress is named here, while UIEmpireRank asks for a single one. With neither
            // tab chosen, no request is made.
            if (m_rankTab == Holding)
                ZemActivityController.EmpireHoldRank(empire_id, "", show);
            else if (m_rankTab == Fallen)
                ZemActivityController.EmpireDieRank(empire_id, show);
        }, xWidget<EmpireRanking>("RankInfo").Show);
    }

    /// <summary>
    /// The tab's name is turned into the key of its prizes, "damage_reward" into "2"; an unknown
    /// name gives "".
    /// </summary>
    void UpdateReward(string kind) =>
        UIEmpireWar.ShowPrizes(xWidget<XList>("rewardList"), empire_id, s_prizes.GetValueOrDefault(kind, ""));

    /// <summary>
    /// No chosen tab gives "", which equals an emptied field, so the guarded handlers then do
    /// nothing.
    /// </summary>
    static string Chosen(UIToggleEx tabs) => tabs.currentTab?.gameObject.Name ?? "";
}
