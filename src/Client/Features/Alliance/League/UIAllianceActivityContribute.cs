/*
 * Shows the ranking of members on one tab and the prizes for each place on the other. ShowUI asks
 * the server first and opens the screen with the answer, which both tabs then read as viewData.
 * Refresh switches between the two views and fills only the visible one.
 */
namespace Crownmere;

/// <summary>How the members of the alliance do with their tasks, and what their places bring.</summary>
public sealed class UIAllianceActivityContribute : XUI
{
    public UIAllianceActivityContribute() => (m_modal, m_isNeedGoBack) = (MODAL_TYPE.MODAL_WITH_DARK, true);

    /// <summary>
    /// An answer without "my_rank" gives an empty tree, so the player counts as having no rank.
    /// </summary>
    JsonTree Own => viewData?.GetSubJsonTree("my_rank") ?? JsonTree.Empty;

    UIToggleEx Tabs => xWidget<UIToggleEx>("ToggleInfo");

    public static void ShowUI() => Calendar.sendHttpMemberRank(static ranking =>
        UIMgr.instance.ShowUI("AllianceActivityContributionUI", ranking));

    public override void OnStart() => Tabs.SetListener(Refresh);

    public override void OnShow(XEvent e) => Tabs.SetTab("Ranking", true);

    protected override void Refresh()
    {
        // While no tab is current, this is false and the prizes show.
        var isRanking = Tabs.currentTab?.gameObject.Name == "Ranking";
        xSubObject("RankingView").SetActive(isRanking);
        xSubObject("RewardView").SetActive(!isRanking);
        if (isRanking)
            UpdateRankingView();
        else
            UpdateRewardView();
    }

    void UpdateRankingView()
    {
        var (rows, rank) = (viewData!.GetSubJsonTreeList("rank_list"), Own.GetInt("rank"));
        xWidget<XList>("rankingList").Fill(rows, (row, member) => Show(row.GetComponent<XRankItemLabelTwo>()!, member));
        var mine = xWidget<XRankItemLabelTwo>("myRank");
        // Rank 0 means no place yet, so only a tip shows. A player whose rank is in the list gets
        // the same row as there, with his task counts. One ranked beyond the listed rows is shown
        // from "my_rank", with his score but without those counts.
        if (rank == 0)
            mine.SetTip(Localization.Get("rankingList_tips2"));
        else if (rows.Find(member => member.GetInt("rank") == rank) is { } listed)
            Show(mine, listed);
        else
            mine.SetItem(Own, XRankItemProgress.IconType.Head, rank, "", ScoreOf(Own));

        // The rank given to each row is the player's own, captured from the method around it.
        void Show(XRankItemLabelTwo row, JsonTree member) => row.SetItem(member, XRankItemProgress.IconType.Head, rank, ScoreOf(member),
            Localization.Get("union_tasks_done", member.GetInt("finish_num"), member.GetInt("accept_num")));
    }

    void UpdateRewardView()
    {
        var (rank, score) = (Own.GetInt("rank"), Own.GetDouble("score"));
        var prizes = ConfigManager.GetRow("union_activity_rank", Player.GetString("groupActivity.groupLevel"));
        var bands = prizes.Values.OfType<JsonTree>().ToList();
        xWidget<XList>("rewardList").Fill(bands, static (row, band) =>
            row.GetComponent<XRankingReward2>()!.SetItem(band.GetInt("rank_min"), band.GetInt("rank_max"), band.GetSubJsonTree("reward")));
        // The highest rank that still pays, or 0 when the league has no bands, in which case no
        // rank gets a prize.
        var last = bands.Select(static band => band.GetInt("rank_max")).DefaultIfEmpty().Max();
        // The points asked for are read from the last band alone and hold for all places.
        var needed = bands.LastOrDefault()?.GetInt("personal_score") ?? 0;
        // If the bands end at rank 50, say, ranks 0 and 51 get the first note, and rank 12 with
        // too few points gets the second. An empty note means that the prize is due, and the row
        // below relies on that.
        var note = rank < 1 || rank > last ? Localization.Get("word_gActivity_reade3", last)
            : score < needed ? Localization.Get("word_gActivity_reade2", needed) : "";
        xLabel("lblRewardDes").SetText(Localization.Get("word_gActivity_reade1", needed));
        xLabel("lblNoReward").SetText(note);
        xWidget<XRankingReward2>("myReward")
            .SetItem(rank, rank, note != "" ? null : Steps.RowAt(prizes, rank)?.GetSubJsonTree("reward"));
        // Cleared after SetItem, which was given the rank 0 for a player without a place.
        if (rank < 1)
            xWidget<XRankingReward2>("myReward").labRank.SetText("");
    }

    /// <summary>
    /// Scores can have fractions. Math.Round takes halves to the even number, so 12.5 shows as 12
    /// and 13.5 as 14.
    /// </summary>
    static string ScoreOf(JsonTree member) => XUtil.ToFormatString((long)Math.Round(member.GetDouble("score")), 1);
}
