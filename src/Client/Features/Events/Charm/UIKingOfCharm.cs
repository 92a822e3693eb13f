/*
 * Shows rankings and their rewards, chosen by two rows of tabs: m_selectType says which list,
 * m_selectServerType whether at home or in all kingdoms, and s_tabs turns the pair into data keys.
 * Show fetches the rankings before it opens the page. OnShow then picks the first tab, OnToggle
 * picks "Local", and OnServerToggle draws through UpdateContent. Refresh fetches the rankings
 * again and redraws without touching the tabs.
 */
namespace Crownmere;

/// <summary>The feast of roses: who gives most and who is given most, at home and in all kingdoms, and what that brings.</summary>
public sealed class UIKingOfCharm : XUI
{
    /// <summary>For each tab its ranking and the group of its rewards, at home and in all kingdoms.</summary>
    static readonly Dictionary<string, (string Home, string World, string HomePrizes, string WorldPrizes)> s_tabs = new()
    {
        ["Ranking"] = ("rank", "w_rank", "", ""), ["GiveRanking"] = ("give_rank", "w_give_rank", "", ""),
        ["Reward"] = ("rank", "w_rank", "1", "2"), ["GiveReward"] = ("give_rank", "w_give_rank", "3", "4"),
    };

    /// <summary>
    /// The item to give. The two selections are empty until a tab is picked, and OnToggle empties
    /// the second again.
    /// </summary>
    string id = "", m_selectType = "", m_selectServerType = "";
    UIToggleEx m_tabs = null!, m_serverTabs = null!;
    List<JsonTree> m_rows = [];
    JsonTree m_rankings = JsonTree.Empty;

    public UIKingOfCharm() => (m_modal, m_event, isSupportRestore) = (MODAL_TYPE.MODAL_WITH_DARK, new("GLAMOUR"), true);

    bool IsWorld => m_selectServerType == "World";

    /// <summary>
    /// Needs a chosen tab: with m_selectType still empty, the lookup in s_tabs would throw.
    /// </summary>
    JsonTree Ranking => m_rankings.GetTree(IsWorld ? s_tabs[m_selectType].World : s_tabs[m_selectType].Home);

    public static void Show() => Activities.CharmerView(static view => UIMgr.instance.ShowUI("KingOfCharmUI", view));

    public override void OnStart()
    {
        m_tabs = xWidget<UIToggleEx>("Tabs").SetListener(OnToggle);
        m_serverTabs = xWidget<UIToggleEx>("ServerTabs").SetListener(OnServerToggle);
        xButton("DetailBtn").SetListener(static _ => UIPresentToFriend.Show());
        xButton("RuleBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("loverRule"), "word_ruleDescription"));
        xWidget<XScrollList>("RankingList").SetUpdateItemCallback(ShowLord);
        // Giving a rose changes its count in the bag, and that is what sets off Refresh. The
        // item's key is read here once, so the charmer's view must already be in the player's
        // data.
        RefreshOn("bagView.item_list." + Player.GetString("charmerView.glamor_item"));
    }

    /// <summary>
    /// Empties both selections, because OnToggle returns early for a tab it takes to be shown
    /// already, and a page opened again would then keep its old content.
    /// </summary>
    public override void OnShow(XEvent e)
    {
        (m_rankings, id, m_selectType, m_selectServerType) = (e.ps, e.ps.GetString("glamor_item"), "", "");
        xWidget<Sprite>("DetailBtn/Icon").SetSpriteName("friend_" + id, "COMMONITEM");
        xWidget<XTimeInfo>("CountDown").StartCountdown(
            e.ps.GetInt("times.end_time"), e.ps.GetInt("times.prize_time"), played: Refresh);
        m_tabs.SetTab("Ranking", true);
    }

    public override void OnRestore(XEvent e)
    {
        base.OnRestore(e);
        Refresh();
    }

    /// <summary>Each rose that was given moves the rankings. The player stays at the lord to whom he has given it.</summary>
    protected override void Refresh() => Activities.CharmerView(WhileOpen(view =>
    {
        m_rankings = view;
        UpdateContent();
    }));

    void OnToggle()
    {
        // Passes over a toggle with no current tab and one that names the tab already shown.
        if (m_tabs.currentTab?.gameObject.Name is not { } tab || tab == m_selectType)
            return;
        (m_selectType, m_selectServerType) = (tab, "");
        // Tabs without a reward group are rankings; the others show rewards.
        var isRanking = s_tabs[tab].HomePrizes == "";
        xSubObject("RankingView").SetActive(isRanking);
        xSubObject("RewardView").SetActive(!isRanking);
        // A new tab starts at home. As the server selection was emptied above, OnServerToggle does
        // not mistake "Local" for the one already shown, and draws.
        m_serverTabs.SetTab("Local", true);
    }

    void OnServerToggle()
    {
        if (m_serverTabs.currentTab?.gameObject.Name is not { } tab || tab == m_selectServerType)
            return;
        m_selectServerType = tab;
        UpdateContent();
    }

    void UpdateContent()
    {
        // The class needs its namespace here, since the property Ranking hides it.
        xLabel("MyRankingNo").SetText(Crownmere.Ranking.OwnPlace(Ranking.GetInt("my_rank")));
        if (s_tabs[m_selectType].HomePrizes == "")
            UpdateRankContent();
        else
            UpdateRewardContent();
    }

    void UpdateRankContent()
    {
        // Must be replaced before Resize, because ShowLord looks up its lord in this list by
        // index.
        m_rows = Ranking.GetSubJsonTreeList("rank_list");
        xWidget<EmptyState>("nobody").Show(m_rows.Count == 0);
        xWidget<XScrollList>("RankingList").Resize(m_rows.Count);
    }

    void ShowLord(int index, GameObject row, bool isPlaceholder)
    {
        // A placeholder stands for no lord, so its index must not be used on m_rows.
        if (isPlaceholder)
            return;
        var lord = m_rows[index];
        PlaceMark.Show(row, "RankNoIcon", "RankNoLabel", lord.GetInt("rank"));
        RankEntry.ShowFace(row, lord);
        RankEntry.ShowName(row, lord);
        RankEntry.ShowCountry(row, lord);
        row.GetWidget<Label>("Info2").SetText(RankEntry.AllianceLineOf(lord));
        row.GetWidget<Label>("Info3").SetText(XUtil.ToFormatString(lord.GetInt64("num"), 1));
        row.GetWidget<Sprite>("SendBtn/Icon").SetSpriteName(id, "COMMONITEM");
        row.GetElement("btn_click").SetListener(_ => RankEntry.Visit(lord));
        // The item goes by ref, so the check may change the field. The listeners below keep this
        // answer until the row is drawn again, but read the item and its count in the bag at the
        // click.
        var canGive = ZemActivityController.CheckPresentItem(ref id);
        row.GetElement("SendBtn").SetActive(canGive);
        // The face does the same as the button: it gives if that is possible, and otherwise visits
        // the lord. The rest of the row always visits.
        foreach (var way in (ReadOnlySpan<string>)["SendBtn", "LordHeadNew"])
            row.GetElement(way).SetListener(_ =>
            {
                if (canGive)
                    UIPresentItems.ShowEc(lord.GetString("uid"), id, Bag.GetItemCount(id));
                else
                    RankEntry.Visit(lord);
            });
    }

    void UpdateRewardContent()
    {
        // The reward group follows both tabs: "Reward" reads group 1 at home and 2 in all
        // kingdoms, "GiveReward" 3 and 4.
        var (_, _, home, world) = s_tabs[m_selectType];
        xWidget<XList>("RewardList").Fill(UIRankingReward.Ranges(ConfigManager.GetConfig("glamour_rank", IsWorld ? world : home),
            UIRankingReward.Type.rank_min_max),
            static (row, range) => RewardRow.ShowPrize(row, range.From, range.To, range.Row.GetSubJsonTree("reward")));
        xWidget<XList>("RewardList").Layout(false);
    }
}
