/*
 * Shows the rewards of the rebel event on four tabs and how far the player has come towards them.
 * Show adds the tab's name to the message, OnShow keeps the message as m_data and sets the tab,
 * and OnClick then shows one of three views and fills it; both rankings share ScoreRankView. The
 * rewards come from config and only the standing from m_data. While the screen is open,
 * UIRebellionAttack can send newer standings to RefreshView, which redraws the current tab.
 */
namespace Crownmere;

/// <summary>What there is to win against the rebels: for waves beaten back, for points, and for the best lords and alliances.</summary>
public sealed class UIRankingAward : XUI
{
    /// <summary>The names of the tabs.</summary>
    public static class Const
    {
        /// <summary>
        /// These must equal the names of the tab objects, since m_selectTab returns the object's
        /// name and is compared with them.
        /// </summary>
        public const string Tab_DefReward = "DefReward", Tab_AllianceScore = "AllianceScore", Tab_AllianceScoreRank = "AllianceScoreRank",
            Tab_PersonalScoreRank = "PersonalScoreRank";
    }

    JsonTree m_data = JsonTree.Empty;

    public UIRankingAward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// Empty when no tab is chosen, which matches none of the constants and so leaves all three
    /// views hidden.
    /// </summary>
    string m_selectTab => xWidget<UIToggleEx>("TabInfo").currentTab?.gameObject.Name ?? "";

    /// <summary>
    /// True on the tab of the alliances' current ranking. It decides both what OnClick draws there
    /// and which history the button asks for.
    /// </summary>
    bool isAllianceHistoryRank => m_selectTab == Const.Tab_AllianceScoreRank;

    /// <param name="msg">How the player and his alliance stand: "open_lv", "win_num", scores and ranks.</param>
    public static void Show(JsonTree msg, string tabName)
    {
        // Writes into the caller's own tree, so pass one that may be changed.
        msg["tabName"] = tabName;
        UIMgr.instance.ShowUI("RankingAwardUI", msg);
    }

    public override void OnStart()
    {
        xWidget<UIToggleEx>("TabInfo").SetListener(OnClick);
        xButton("DetailBtn").SetListener(_ => Explain());
        // The tab is read when the button is clicked, not when the listener is set, so the history
        // follows the ranking on view.
        xButton("HistoryRankBtn").SetListener(_ =>
            Activities.UpdateRebellionAttackRanking(
                isAllianceHistoryRank ? RebelRules.OfAlliances : RebelRules.OfLords, WhileOpen(UIHistoryRank.Show)));
    }

    public override void OnShow(XEvent e)
    {
        m_data = e.ps;
        xWidget<UIToggleEx>("TabInfo").SetTab(e.ps.GetString("tabName"), true);
    }

    /// <summary>The event's page knows better by now.</summary>
    public void RefreshView(JsonTree data)
    {
        // Newer data needs no "tabName": only OnShow reads it, and the player stays on the tab he
        // chose.
        m_data = data;
        OnClick();
    }

    void OnClick()
    {
        var tab = m_selectTab;
        xSubObject("DefRewardView").SetActive(tab == Const.Tab_DefReward);
        xSubObject("AllianceScoreView").SetActive(tab == Const.Tab_AllianceScore);
        xSubObject("ScoreRankView").SetActive(tab is Const.Tab_AllianceScoreRank or Const.Tab_PersonalScoreRank);
        switch (tab)
        {
            case Const.Tab_DefReward: UpdateDefReward(); break;
            case Const.Tab_AllianceScore: UpdateAllianceScore(); break;
            default: UpdateScoreRank(isAllianceHistoryRank); break;
        }
    }

    void UpdateDefReward()
    {
        var won = m_data.GetInt("win_num");
        var view = xSubObject("DefRewardView");
        view.GetWidget<Label>("DefWave").SetText($"{Localization.Get("traitor_def_suc_my")}: {won}");
        // The steps depend on the level at which the rebels were opened. If they lie at 3, 5 and
        // 10 waves and 7 were beaten back, the mark goes to 5.
        Fill(view, Rows("rebel_def_reward", m_data.GetString("open_lv")), step => step.GetInt("lve") <= won,
            static (row, _, step) => SetText(row, "Title", $"{Localization.Get("traitor_def_wave")}: {step.GetInt("lve")}"));
    }

    void UpdateAllianceScore()
    {
        var own = m_data.GetInt64("person_score");
        var all = m_data.GetInt64("shared_score");
        var view = xSubObject("AllianceScoreView");
        view.GetWidget<Label>("MyScore").SetText(Localization.Get("myPoints_value", XUtil.ToFormatString(own, 1)));
        view.GetWidget<Label>("AllianceScore").SetText(Localization.Get("clanPoints_value", XUtil.ToFormatString(all, 1)));
        // The step's id in the config is also the number in its title.
        Fill(view, Rows("rebel_union_reward"), IsReached, static (row, id, step) =>
        {
            SetText(row, "Title", Localization.Get("traitor_rewards", id));
            SetText(row, "Condition1", Localization.Get("traitor_myPoints", XUtil.ToFormatString(step.GetInt64("integral_p"), 1)));
            SetText(row, "Condition2", Localization.Get("traitor_clanPoints", XUtil.ToFormatString(step.GetInt64("integral_u"), 1)));
        });

        // Both scores must suffice. With 560 own and 4120 shared points, a step of 500 and 4000 is
        // reached, but one of 600 and 4000 is not.
        bool IsReached(JsonTree step) => own >= step.GetInt64("integral_p") && all >= step.GetInt64("integral_u");
    }

    void UpdateScoreRank(bool alliance)
    {
        var view = xSubObject("ScoreRankView");
        // The alliance's figure here is "guild_score", while UpdateAllianceScore shows
        // "shared_score"; the message carries them separately, so one must not be swapped for the
        // other.
        view.GetWidget<Label>("Score").SetText(Localization.Get(alliance ? "clanPoints_value" : "myPoints_value",
            XUtil.ToFormatString(m_data.GetInt64(alliance ? "guild_score" : "person_score"), 1)));
        // An alliance without a place above 0 gets a dash.
        view.GetWidget<Label>("Rank").SetText(!alliance ? Ranking.OwnPlace(m_data.GetInt("person_rank"))
            : Localization.Get("word_clanRank_value", m_data.GetInt("guild_rank") is > 0 and var place ? $"{place}" : "-"));
        // Turns the config rows into ranges of places, so each row of the list covers From to To
        // with one reward.
        var places = UIRankingReward.Ranges(Rows("rebel_rank", alliance ? "union" : "personal"), UIRankingReward.Type.rank_min_max);
        view.GetWidget<XList>("List").Fill(places, static (row, range) =>
            row.GetComponent<XRankingReward>()!.SetItem(range.From, range.To, range.Row.GetSubJsonTree("reward"), 1, null));
    }

    /// <summary>Lists steps with their rewards. Only the last one that is reached counts, and has the mark.</summary>
    static void Fill(GameObject view, JsonTree steps, Predicate<JsonTree> isReached, Action<GameObject, string, JsonTree> show)
    {
        // Takes the last step in config order that passes, so the steps must be listed from lowest
        // to highest. If none passes, the result is null, which equals no id, and no row is
        // marked.
        var reached = steps.GetKeys().FindLast(id => isReached(steps.GetSubJsonTree(id)!));
        view.GetWidget<XList>("List").Fill(steps.GetKeys(), (row, id) =>
        {
            var step = steps.GetSubJsonTree(id)!;
            show(row, id, step);
            row.GetElement("Reach").SetActive(id == reached);
            XListEx.UpdateReward(row.GetWidget<XList>("rewardList"), step.GetSubJsonTree("reward"));
        });
    }

    static void SetText(GameObject row, string label, string text) => row.GetWidget<Label>(label).SetText(text);

    /// <summary>
    /// Without a row name the whole table is returned. A missing table or row gives an empty tree,
    /// and so an empty list instead of a failure.
    /// </summary>
    static JsonTree Rows(string table, string row = "") =>
        (row == "" ? ConfigManager.GetConfig(table) : ConfigManager.GetConfig(table, row)) ?? JsonTree.Empty;

    void Explain()
    {
        // The waves and the alliance's points have a short message each; both rankings share the
        // longer rules page.
        if (m_selectTab == Const.Tab_DefReward)
            UIMgr.instance.ShowMessageBox(Localization.Get("traitor_def_tips1"));
        else if (m_selectTab == Const.Tab_AllianceScore)
            UIMgr.instance.ShowMessageBox(Localization.Get("activity_traitor_tips1"));
        else
            UIRule.Show(-1, Localization.Get("activity_traitor_rule2"), "station_function_12");
    }
}
