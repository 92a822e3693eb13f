/*
 * Opens a modal that lists the reward of each range of places and, apart from the list, the reward
 * for one given place. Show packs its arguments into a tree under the keys that OnShow reads, so a
 * key must change in both.
 */
namespace Crownmere;

/// <summary>What each place of a ranking brings, and what the player's own does.</summary>
public sealed class UIRankRewardBigFrame : XUI
{
    public UIRankRewardBigFrame() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cfg">Rows with "rank_min", "rank_max" and "reward".</param>
    /// <param name="my_rank">0 without a place.</param>
    public static void Show(string title, JsonTree? cfg, int my_rank) =>
        UIMgr.instance.ShowUI("RankRewardBigFrameUI", JsonTree.Create("title", title, "cfg", cfg, "my_rank", my_rank));

    public override void OnShow(XEvent e)
    {
        xLabel("label_title").SetTextKey(e.ps.GetString("title"));
        var place = e.ps.GetInt("my_rank");
        // The ends are put in order, so a row that gives 10 and 4 becomes 4 to 10; the search for
        // the own place relies on From not being above To.
        var ranges = UIRankingReward.Ranges(e.ps.GetSubJsonTree("cfg"), UIRankingReward.Type.rank_min_max)
            .Select(static range => (From: Math.Min(range.From, range.To), To: Math.Max(range.From, range.To),
                Reward: range.Row.GetSubJsonTree("reward"))).ToList();
        xWidget<XList>("list").Fill(ranges, static (row, range) =>
            row.GetComponent<XRankingReward2>()!.SetItem(range.From, range.To, range.Reward));

        // Without a matching range, Find gives a default tuple whose Reward is null, which counts
        // the same as a row without a reward. With ranges 1 to 1 and 2 to 10, place 5 gets the
        // second reward and place 0 gets none.
        var own = ranges.Find(range => range.From <= place && place <= range.To).Reward;
        xSubObject("MyRank").SetActive(own is not null);
        xSubObject("LblNoReward").SetActive(own is null);
        xLabel("LblMyRank").SetText(Ranking.OwnPlace(place));
        if (own is not null)
            xWidget<XRankingReward2>("MyRank").SetItem(place, place, own);
    }
}
