/*
 * Shows the arena's prizes straight from a configuration table, without asking the server. OnShow
 * fills the list with one row per range of places, and the XArenaRewardItem on each row writes the
 * places and the prizes.
 */
namespace Crownmere;

/// <summary>What each place in the arena brings at the end of the day.</summary>
public sealed class UIArenaRankReward : XUI
{
    public UIArenaRankReward() => m_modal = MODAL_TYPE.MODAL;

    public static void Show() => UIMgr.instance.ShowUI("ArenaRankRewardUI");

    public override void OnShow(XEvent e)
    {
        var rows = ConfigManager.GetTable("cross_arena_ranking_reward").Values.OfType<JsonTree>();
        xWidget<XList>("RankContent").Fill(rows, static (row, band) =>
        {
            var prize = row.GetComponent<XArenaRewardItem>()!;
            prize.SetRankNo(band.GetInt("start_rank"), band.GetInt("end_rank"));
            // Both kinds of prize share one list, those of "reward" ahead of those of "res".
            prize.SetRewards([.. JsonTree.ToID_CountArray(band.GetTree("reward")), .. JsonTree.ToID_CountArray(band.GetTree("res"))]);
        });
    }
}

/// <summary>What a place, or a range of places, brings.</summary>
public sealed class XArenaRewardItem : Component
{
    public void SetRankNo(int no) => SetRankNo(no, no);

    /// <summary>
    /// The start alone decides whether the place counts among the first three. 5 to 5 reads "5",
    /// and 4 to 10 reads "4-10".
    /// </summary>
    public void SetRankNo(int startRankNo, int endRankNo) => PlaceMark.Show(gameObject, "RankNoIcon", "RankNoLabel", startRankNo,
        startRankNo < 4, startRankNo == endRankNo ? $"{startRankNo}" : $"{startRankNo}-{endRankNo}");

    public void SetRankNoText(string text) => PlaceMark.Show(gameObject, "RankNoIcon", "RankNoLabel", 0, false, text);

    public void SetRewards(IReadOnlyList<ID_Count> rewards) => XListEx.UpdateReward(gameObject.GetWidget<XList>("Rewards"), rewards);
}
