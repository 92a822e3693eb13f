/*
 * Ranks kingdoms by one of two measures. OnShow chooses the ranking, writes the headings, empties
 * the list and asks the server; the reply comes back to ShowRanking, which fills the list through
 * ShowRow. All of them read m_ranking, so it has to be set before anything else.
 */
namespace Crownmere;

/// <summary>The kingdoms by their lords' power, or by what they won in the ancient realm.</summary>
public sealed class UIKingdomRank : XUI
{
    const int OwnText = -1, Empire = 5;

    Ranking m_ranking = Ranking.Of(RankingRules.KingdomPower);

    public UIKingdomRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    bool IsOfPower => m_ranking.Type == RankingRules.KingdomPower;

    /// <param name="subTab">"26" for power, "27" for the ancient realm.</param>
    public static void Show(string tab, string subTab) =>
        UIMgr.instance.ShowUI("KingdomRankUI", JsonTree.Create("tab", tab, "subTab", subTab));

    public override void OnStart()
    {
        // The listener is set once but reads IsOfPower at each click, so the rules fit the ranking
        // that shows by then.
        xButton("DetailBtn").SetListener(_ =>
            UIRule.Show(OwnText, Localization.Get(IsOfPower ? "kingdomRankRule" : "elderBFRankRule"), "word_ruleDescription"));
    }

    public override void OnShow(XEvent e)
    {
        // Anything but the ancient realm's number, a missing one included, gives the ranking by
        // power.
        m_ranking = Ranking.Of(
            e.ps.GetString("subTab") == RankingRules.AncientPoints ? RankingRules.AncientPoints : RankingRules.KingdomPower);
        xLabel("title").SetTextKey(m_ranking.Title);
        xButton("ScheduleBtn").LeadTo(IsOfPower ? null : UIAncientExplainSchedule.Show);
        xLabel("SubTitle3").SetTextKey(m_ranking.Columns.Value);
        // Clears what an earlier showing left behind while the answer is on its way.
        ShowRanking(null);
        RankController.GetRankView(m_ranking.Type, 1, RankingRules.LongestPage, WhileOpen(ShowRanking));
    }

    void ShowRanking(JsonTree? reply)
    {
        var data = reply ?? JsonTree.Empty;
        var (place, time) = (data.GetInt("my_rank"), data.GetInt64("update_time"));
        xLabel("MyRankingNo").SetText(reply is null ? "" : place < 1 ? Localization.Get("rankingList_tips2")
            : $"{Localization.Get("server_rank")}: {place}");
        // The tip on power names the time of the last update, so it stays hidden until there is
        // one. The other tip has no date and can always show.
        xSubObject("Tip").SetActive(!IsOfPower || time > 0);
        xLabel("Tip").SetText(IsOfPower ? Localization.Get("fresh_friday", TimeMgr.instance.GetClientDateString(time, "yyyy/MM/dd HH:mm"))
            : Localization.Get("ancient_update"));
        xWidget<UIGridEx>("RankInfo").Reposition();
        var kingdoms = data.GetSubJsonTreeList("rank_list");
        // Null while waiting, so that an unanswered request isn't taken for an empty ranking.
        xWidget<EmptyState>("NoKingdom").Show(reply is null ? null : kingdoms.Count == 0);
        xWidget<XList>("KingdomList").Fill(kingdoms, ShowRow);
    }

    void ShowRow(GameObject row, JsonTree kingdom)
    {
        var place = kingdom.GetInt("rank");
        PlaceMark.Show(row, "RankNoIcon", "RankNoLabel", place, place < 4, $"{place}");
        row.GetElement("Own").SetActive(kingdom.GetInt("kid") == WorldMap.GetHomeKid());
        row.GetWidget<Sprite>("Crest").SetSpriteName("crest_" + kingdom.GetString("kid"));
        row.GetWidget<Label>("Info1").SetText($"K{kingdom.GetString("kid")}"
            + (IsOfPower && kingdom.GetInt("type") == Empire ? $" ({Localization.Get("justEmpire")})" : ""));
        // The ranking names the key to read: "sword" for power, "num" for the ancient realm.
        row.GetWidget<Label>("Info2").SetText(XUtil.ToFormatString(kingdom.GetInt64(m_ranking.Value), 1));
    }
}
