/*
 * Shows one ranking of any kind. The static Show methods check whether it may open and pass the
 * choice as parameters, from which OnShow picks m_ranking. Rows that came along are drawn at once;
 * otherwise Ask sends the request that fits the ranking. Both ways end in ShowRanking, which
 * stores the reply in m_rankData and m_rows before it refreshes the list and the player's own
 * place. In the personal ranking of a war, OnSide switches the kingdom and asks again.
 */
namespace Crownmere;

/// <summary>One ranking with up to 200 rows, and the player's own place.</summary>
public sealed partial class UIRank : XUI
{
    const int LongestOfTitles = 50;
    const string OwnSide = "SelfKingdom", OtherSide = "CrossKingdom";

    /// <summary>The temple that lords hold for themselves.</summary>
    const int HeldByLords = 11;

    Ranking m_ranking = Ranking.Of("");
    JsonTree m_rankData = JsonTree.Empty;

    /// <summary>Whose lords a war's ranking shows.</summary>
    string m_crossPersonal = "";

    public UIRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="tab">Where the ranking stands among others: "Local", "World", "Friend", "WarZone" or "CrossWar".</param>
    /// <param name="subTab">Its number; the first of the tab when there is no such one.</param>
    public static void Show(string tab, string subTab)
    {
        // This ranking is about the player's own alliance, so without one a message takes the
        // place of the screen.
        if (subTab == Ranking.WarAlliance && !Alliance.isJoinUnion)
            UIMgr.instance.ShowMessage("guild_NeedAlliance");
        else
            UIMgr.instance.ShowUI("RankUI", JsonTree.Create("tab", tab, "subTab", subTab));
    }

    /// <summary>Shows how an event's task went.</summary>
    /// <param name="rank_type">"type_personal", "type_union" or "type_kingdom".</param>
    /// <param name="info">The ranking as the server sent it.</param>
    public static void ShowAncientBigEventRank(string task_id, string rank_type, JsonTree info) => UIMgr.instance.ShowUI("RankUI",
        JsonTree.Create("isAncientBigEventRank", true, "task_id", task_id, "rank_type", rank_type, "info", info));

    /// <summary>Shows who held a temple longest.</summary>
    public static void ShowWonderOccuptRank(string wonderId) // sic
    {
        // Opens only while the player's "k" is the same as the lord's; elsewhere a message shows.
        if (Player.GetInt("k") != Lord.k)
            UIMgr.instance.ShowMessage("onlyThisLand");
        else
            UIMgr.instance.ShowUI("RankUI", JsonTree.Create("isHolyRank", true, "wonderId", wonderId, "tab", "HolyRank",
                "subTab", IsHeldByLords(wonderId) ? Ranking.TempleLords : Ranking.TempleAlliances));
    }

    public override void OnStart()
    {
        xWidget<UIToggleEx>("Tabs").SetListener(OnSide);
        xWidget<XScrollList>("RankContent2").SetUpdateItemCallback(ShowRow);
    }

    public override void OnShow(XEvent e)
    {
        var isEvent = e.ps.GetBool("isAncientBigEventRank");
        var rankings = Ranking.In(e.ps.GetString("tab"));
        // An event's rankings belong to no tab and are looked up by type alone. Otherwise the type
        // must be in the tab: "Local" with an unknown number falls back to "1", the tab's first,
        // and an unknown tab to a ranking without a type, for which nothing is asked.
        m_ranking = isEvent ? Ranking.Of(e.ps.GetString("rank_type"))
            : rankings.Find(ranking => ranking.Type == e.ps.GetString("subTab")) ?? rankings.FirstOrDefault() ?? Ranking.Of("");
        // Only the personal ranking of a war has two sides, and it starts with the player's own.
        // Set before the tab is selected and before Ask, which both depend on it.
        m_crossPersonal = m_ranking.Type == Ranking.WarPersonal ? OwnSide : "";
        xSubObject("Tabs").SetActive(m_crossPersonal != "");
        xSubObject("Container").ShowHead(m_crossPersonal != "");
        if (m_crossPersonal != "")
            xWidget<UIToggleEx>("Tabs").SetTab(OwnSide, false);
        xLabel("title").SetTextKey(m_ranking.Title);
        ShowColumns(e.ps.GetString("task_id"));
        var task = e.ps.GetString("task_id");
        xButton("DetailBtn").LeadTo(isEvent ? () => UIAncientTaskRankReward.ShowBigEventRankReward(task) : null);
        // What an event has sent is there already.
        if (e.ps.ContainsKey("info") || rankings.Count == 0)
            ShowAnew(e.ps.GetSubJsonTree("info"), ShowRanking);
        else
            AskAnew(Ask, ShowRanking);
    }

    public override void OnClose(XEvent e) => xWidget<XScrollList>("RankContent2").Clear();

    /// <summary>
    /// A temple without configuration counts as one held by alliances.
    /// </summary>
    static bool IsHeldByLords(string wonderId) => WorldController.GetWonderCfg(wonderId)?.GetInt("type") == HeldByLords;

    void ShowColumns(string task)
    {
        // An event's task may bring its own heading for the values. Without a task, or with an
        // empty key, the ranking's heading stays.
        var (place, name, value) = m_ranking.Columns;
        if (task != "" && ConfigManager.GetConfig("ancient_task", task)?.GetString("show_key") is { Length: > 0 } own)
            value = own;
        xLabel("SubTitle1").SetTextKey(place);
        xLabel("SubTitle2").SetTextKey(name);
        xLabel("SubTitle3").SetTextKey(value);
    }

    void OnSide()
    {
        // Does nothing for other rankings, without a selected tab, or when the side already shows,
        // which spares a second request for the same rows.
        if (m_ranking.Type != Ranking.WarPersonal || xWidget<UIToggleEx>("Tabs").currentTab?.gameObject.Name is not { } side
            || side == m_crossPersonal)
            return;
        // AskForWar reads the side, so it must change before the request goes out.
        m_crossPersonal = side;
        AskAnew(Ask, ShowRanking);
    }

    void Ask(UIEventCallback show)
    {
        // A temple's request needs the "wonderId" that ShowWonderOccuptRank puts into the
        // parameters.
        if (m_ranking.IsOfWar)
            AskForWar(show);
        else if (!m_ranking.IsOfTemple)
            RankController.GetRankView(m_ranking.Type, 1,
                m_ranking.Type == RankingRules.Titles ? LongestOfTitles : RankingRules.LongestPage, show);
        else
            AskForTemple(viewData!.GetString("wonderId"), show);
    }

    static void AskForTemple(string wonder, UIEventCallback show)
    {
        if (IsHeldByLords(wonder))
            WorldController.HolyRankView(wonder, show);
        else
            WorldController.UnionRankView(wonder, show);
    }

    void AskForWar(UIEventCallback show)
    {
        var kingdoms = CrossWarController.GetCrossWarKingdomList();
        // The own side is looked up by the lord's kingdom, while the other side is simply the
        // second in the list. Rankings without sides send "". Null means that the kingdom isn't
        // there: show then gets an empty reply, which ends the waiting as an empty ranking. The
        // number sent is what follows the underscore, "3" for "CrossWar_3".
        var k = m_crossPersonal switch
        {
            OwnSide => kingdoms.FirstOrDefault($"{Lord.k}"),
            OtherSide => kingdoms.ElementAtOrDefault(1),
            _ => "",
        };
        // Without a war there is no other side.
        if (k is null)
            show([]);
        else
            CrossWarController.RequestCrossWarRank(m_ranking.Type.Split('_')[1], show, k);
    }

    /// <param name="reply">Null as long as the server hasn't answered.</param>
    void ShowRanking(JsonTree? reply)
    {
        // Both fields are set before the list is touched, because its callback reads them. Without
        // a reply they are empty, which clears old rows, while Nobody and the own place get null
        // and so don't claim that there is no one.
        m_rankData = reply ?? JsonTree.Empty;
        m_rows = m_rankData.GetSubJsonTreeList("rank_list");
        var list = xWidget<XScrollList>("RankContent2");
        list.Resize(m_rows.Count);
        list.UpdateAllShowElement();
        xWidget<EmptyState>("Nobody").Show(reply is null ? null : m_rows.Count == 0);
        ShowOwnPlace(reply?.GetInt("my_rank"));
    }

    void ShowOwnPlace(int? place)
    {
        var (isOfTitles, isOfWar) = (m_ranking.Type == RankingRules.Titles, m_ranking.IsOfWar);
        // The last place told exactly: 620 in the personal ranking of a war reads "500+". In a
        // temple of alliances, 7 lies behind 5 and is turned into 0, which reads as no place. A
        // null place passes through, since comparing null gives false.
        var last = m_ranking.Type switch
        {
            Ranking.TempleAlliances => 5,
            Ranking.TempleLords => 10,
            Ranking.WarPersonal => 500,
            _ => RankingRules.LongestPage,
        };
        // A temple has no places behind the last.
        xLabel("MyRankingNo").SetText(Ranking.OwnPlace(m_ranking.IsOfTemple && place > last ? 0 : place, last));
        xSubObject("MyRankingNo").SetActive(!isOfTitles);
        xSubObject("MyRankingTitle").SetActive(isOfTitles);
        xSubObject("MyRankingIcon").SetActive(isOfTitles);
        // The title comes from the player's own score, just as those in the rows come from theirs.
        if (isOfTitles)
            xWidget<Sprite>("MyRankingIcon").SetSpriteName(AdvancedArenaController.GetTitleIcon(m_rankData.GetInt("my_score")));
        xSubObject("Tip").SetActive(!isOfTitles && !isOfWar && !m_ranking.IsOfTemple);

        xSubObject("ContainerCrossWar").SetActive(isOfWar);
        // Both ends count as part of the war.
        var isWar = isOfWar && m_rankData.GetInt("s_time") <= Now && Now <= m_rankData.GetInt("e_time");
        // Waits for an answer, so that the notice doesn't flash up while the times are still
        // unknown.
        xSubObject("label_no_cross_war").SetActive(place is not null && !isWar);
        xSubObject("ContainerRemain").SetActive(isWar);
        if (isWar)
            xWidget<XCountdown>("label_remain_time").StartCountdown(m_rankData.GetInt("e_time") - Now, null);
    }
}
