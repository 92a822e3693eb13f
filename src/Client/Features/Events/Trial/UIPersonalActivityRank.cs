/*
 * Shows a ranking and its rewards as two tabs of one window, for the kinds of event in s_events.
 * Show asks for the ranking that belongs to the type, adds section, tab and type to the reply and
 * opens the window with it. OnShow unpacks these into the fields and selects the tab. OnToggle
 * then fills the visible list, either with the lords from the reply or with the reward rows from
 * that event's config table.
 */
namespace Crownmere;

/// <summary>How the lords do in an event of scores, and what the places bring.</summary>
public sealed class UIPersonalActivityRank : XUI
{
    /// <summary>The lord's trial, the activities of the days, and those of a whole kingdom.</summary>
    public const int Trial = 1, Daily = 2, Kingdom = 3;

    /// <summary>The events that have such a ranking: how to ask for it, and the table of its rewards.</summary>
    static readonly Dictionary<int, (Action<int, int, UIEventCallback> Ask, string Table, UIRankingReward.Type Places)> s_events = new()
    {
        [Trial] = (static (_, _, cb) => RankController.PersonRankView(cb), "personal_activity_rank", UIRankingReward.Type.rank_min_max),
        [Daily] = (RankController.DailyActivityRank, "daily_activity_rank", UIRankingReward.Type.min_max),
        [Kingdom] = (ZemKingdomActivityController.GetActivityRankInfo, "kingdom_activity_rank", UIRankingReward.Type.min_max),
    };

    /// <summary>
    /// Taken from the event in OnShow and read when a tab is drawn, so switching tabs sends no new
    /// request.
    /// </summary>
    int m_section, m_my_rank, m_type;
    List<JsonTree> m_rank_list = [];
    UIToggleEx m_toggle = null!;

    public UIPersonalActivityRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="section">The part of the event.</param>
    /// <param name="tab_name">"rank" or "reward".</param>
    /// <param name="type">Which event.</param>
    /// <param name="kid">Whose ranking.</param>
    public static void Show(int section, string tab_name, int type, int kid)
    {
        // An unknown type opens nothing, which is why UpdateReward looks the type up without a
        // check.
        if (s_events.TryGetValue(type, out var ranking))
            ranking.Ask(section, kid, reply =>
            {
                (reply["section"], reply["tab_name"], reply["type"]) = (section, tab_name, type);
                UIMgr.instance.ShowUI("PersonalActivityRankUI", reply);
            });
    }

    public override void OnStart() => m_toggle = xWidget<UIToggleEx>("Tabs").SetListener(OnToggle);

    public override void OnShow(XEvent e)
    {
        (m_section, m_my_rank, m_type) = (e.ps.GetInt("section"), e.ps.GetInt("my_rank"), e.ps.GetInt("type"));
        // Has to be filled before SetTab below, as OnToggle draws the list from it.
        m_rank_list = e.ps.GetSubJsonTreeList("rank_list");
        xLabel("ExplainLbl").SetText(Ranking.OwnPlace(m_my_rank));
        m_toggle.SetTab(e.ps.GetString("tab_name"), true);
    }

    void OnToggle()
    {
        // Anything but "reward" counts as the ranking, also when no tab is selected.
        var isRank = m_toggle.currentTab?.gameObject.Name != "reward";
        xSubObject("RankInfo").SetActive(isRank);
        xSubObject("RankRewardInfo").SetActive(!isRank);
        xLabel("title").SetTextKey(isRank ? "word_rnkingofpoints" : "word_rankingAward");
        if (isRank)
            UpdateRank();
        else
            UpdateReward();
    }

    void UpdateRank()
    {
        xWidget<EmptyState>("ranking_no_data").Show(m_rank_list.Count == 0);
        xWidget<XList>("RankInfo").Fill(m_rank_list, static (cell, lord) =>
        {
            var row = cell.GetComponent<XRankContentPanel>()!;
            // A name is escaped further down so that signs in it aren't read as markup; a lord
            // without an alliance gets a fixed text instead.
            var alliance = lord.GetString("g_name");
            row.SetRankNo(lord.GetInt("rank"));
            row.SetIcon(lord.GetString("head"), XRankContentPanel.IconType.Head, lord.GetString("headBox"), lord.GetString("lordShow"),
                lord.GetString("uidk"), lord.GetInt("p_head"));
            row.XPlayerName.SetName(lord.GetString("name"));
            row.Info2.SetText(Localization.Get("teleport_function_38",
                alliance == "" ? Localization.Get("word_notHaveing") : Markup.Escape(alliance)));
            row.Info3.SetText(XUtil.ToFormatString(lord.GetInt64("score"), 1));
            row.btn_click.SetListener(_ => RankEntry.Visit(lord));
            foreach (var button in (ReadOnlySpan<Component>)[row.DetailBtn, row.UnionBtns])
                button.gameObject.SetActive(false);
            cell.GetElement("UnionCountry").SetActive(false);
        });
    }

    void UpdateReward()
    {
        // The section picks the rows of the event's table, and places tells Ranges in which form
        // they give their places: the trial uses rank_min_max, the other two min_max.
        var (_, table, places) = s_events[m_type];
        xWidget<XList>("RankRewardInfo").Fill(UIRankingReward.Ranges(ConfigManager.GetConfig(table, $"{m_section}"), places),
            static (row, range) => row.GetComponent<XRankingReward2>()!.SetItem(range.From, range.To, range.Row.GetSubJsonTree("reward")));
    }
}
