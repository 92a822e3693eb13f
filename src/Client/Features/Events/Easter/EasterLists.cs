/*
 * Drives two screens that share their toggles: the rankings of the feast and the prizes for them.
 * OnToggle picks lords or alliances and sets the first ranking of that side; OnType then stores
 * m_type and calls ShowType, which the two subclasses fill in. m_tab and m_type remember the
 * choice so that a repeated toggle event does nothing, and they have to be cleared when the same
 * choice must be loaded anew.
 */
namespace Crownmere;

/// <summary>A screen with a list for each ranking of the spring feast: three of lords and two of alliances.</summary>
public abstract class EasterLists : XUI
{
    /// <summary>
    /// Also the front half of the widget name "PersionToggle", so a change of spelling has to reach
    /// the layout too.
    /// </summary>
    const string Lords = "Persion"; // sic

    string m_tab = "";

    protected EasterLists() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The ranking that shows: 1 to 3 for lords, 4 and 5 for alliances.</summary>
    protected string m_type { get; private set; } = "";

    protected bool IsOfAlliances => m_type is "4" or "5";

    public override void OnStart()
    {
        xWidget<UIToggleEx>("Toggle").SetListener(OnToggle);
        foreach (var name in (ReadOnlySpan<string>)["PersionToggle", "UnionToggle"])
        {
            var toggle = xWidget<UIToggleEx>(name);
            toggle.SetListener(() => OnType(toggle));
        }
    }

    public override void OnShow(XEvent e)
    {
        (m_tab, m_type) = ("", "");
        xWidget<XTimeInfo>("CountDown").StartCountdown(e.ps.GetInt("end_time"), e.ps.GetInt("reward_time"));
        // m_tab and m_type were emptied first; otherwise OnToggle would take this for the old tab,
        // and a reopened screen would load nothing.
        xWidget<UIToggleEx>("Toggle").SetTab(Lords, true);
    }

    /// <summary>Another ranking was chosen.</summary>
    protected abstract void ShowType();

    void OnToggle()
    {
        if (xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name is not { } tab || tab == m_tab)
            return;
        (m_tab, m_type) = (tab, "");
        xSubObject("PersionToggle").SetActive(tab == Lords);
        xSubObject("UnionToggle").SetActive(tab != Lords);
        // m_type is empty by now, so "1" or "4" is loaded even if that toggle already stood there.
        xWidget<UIToggleEx>(tab + "Toggle").SetTab(tab == Lords ? "1" : "4", true);
    }

    void OnType(UIToggleEx toggle)
    {
        if (toggle.currentTab?.gameObject.Name is not { } type || type == m_type)
            return;
        // Set before ShowType, which reads it to know what to load.
        m_type = type;
        ShowType();
    }
}

/// <summary>Who has handed in most eggs.</summary>
public sealed class UIEasterCelebrationRank : EasterLists
{
    /// <summary>
    /// ShowRow reads it by index, so it is replaced before Resize sets the number of rows.
    /// </summary>
    List<JsonTree> m_rows = [];

    /// <param name="act_info">When the feast ends.</param>
    public static void Show(JsonTree act_info) => UIMgr.instance.ShowUI("EasterCelebrationRankUI", act_info);

    public override void OnStart()
    {
        base.OnStart();
        xButton("DetailBtn").SetListener(_ => UIEasterCelebrationRankReward.Show(viewData!));
        xWidget<XScrollList>("list").SetUpdateItemCallback(ShowRow);
    }

    protected override void ShowType() => AskAnew(show => Activities.GetEasterRank(m_type, show), UpdateRankContent);

    /// <param name="data">Null as long as the server hasn't answered.</param>
    void UpdateRankContent(JsonTree? data)
    {
        xLabel("MyRankingNo").SetText(Ranking.OwnPlace(data?.GetInt("my_rank")));
        // Without an answer the list is emptied, so that the rows of the ranking before don't
        // stand under the new one.
        m_rows = data?.GetSubJsonTreeList("rank_list") ?? [];
        // Three states: null while waiting, true for an empty ranking, false once there are rows.
        xWidget<EmptyState>("nobody").Show(data is null ? null : m_rows.Count == 0);
        xWidget<XScrollList>("list").Resize(m_rows.Count);
    }

    void ShowRow(int index, GameObject cell, bool isPlaceholder)
    {
        if (isPlaceholder)
            return;
        var (info, row) = (m_rows[index], cell.GetComponent<XRankContentPanel>()!);
        row.SetRankNo(info.GetInt("rank"));
        RankEntry.ShowCountry(cell, info);
        row.Info3.SetText(XUtil.ToFormatString(info.GetInt64("num"), 1));
        row.DetailBtn.gameObject.SetActive(false);
        row.UnionBtns.gameObject.SetActive(false);
        if (IsOfAlliances)
        {
            RankEntry.ShowPicture(cell, info.GetString("g_img"), info.GetString("headBox"));
            row.XPlayerName.SetName(RankEntry.AllianceOf(info), gs_name: RankEntry.TagOf(info),
                k: RankEntry.ForeignKingdomOf(info, "gKid"));
            // Without a leader's name the line stays empty, rather than showing the kingdom's mark
            // by itself.
            row.Info2.SetText(info.GetString("cu_name") is not { Length: > 0 } leader ? ""
                : RankEntry.KingdomMark(info.GetInt("kid")) + Localization.Get("clan_function_2", Markup.Escape(leader)));
            row.btn_click.SetListener(_ => UIOthersStrongestUnion.Show(info.GetString("gid"), false, false));
            return;
        }
        RankEntry.ShowFace(cell, info, isCircle: true);
        RankEntry.ShowName(cell, info);
        row.Info2.SetText(RankEntry.AllianceLineOf(info));
        row.btn_click.SetListener(_ => RankEntry.Visit(info));
    }
}

/// <summary>What places in the rankings of the spring feast bring.</summary>
public sealed class UIEasterCelebrationRankReward : EasterLists
{
    /// <summary>
    /// Rows is a path into the table: ranking "3" reads "2.1" of easter_rank, that is "1" under
    /// "2". ShowType looks the ranking up directly and throws for one without an entry here.
    /// </summary>
    static readonly Dictionary<string, (string Table, string Rows)> s_prizes = new()
    {
        ["1"] = ("easter_personal_rank", "1"), ["2"] = ("easter_rank", "1.1"), ["3"] = ("easter_rank", "2.1"),
        ["4"] = ("easter_rank", "1.2"), ["5"] = ("easter_rank", "2.2"),
    };

    /// <param name="act_info">When the feast ends.</param>
    public static void Show(JsonTree act_info) => UIMgr.instance.ShowUI("EasterCelebrationRankRewardUI", act_info);

    protected override void ShowType()
    {
        var (table, rows) = s_prizes[m_type];
        // A missing table hands Ranges a null instead of failing here.
        xWidget<XList>("list").Fill(UIRankingReward.Ranges(ConfigManager.GetConfig(table)?.GetSubJsonTree(rows),
            UIRankingReward.Type.rank_min_max),
            static (row, range) => RewardRow.ShowPrize(row, range.From, range.To, range.Row.GetSubJsonTree("reward")));
        xWidget<XList>("list").Layout(false);
    }
}
