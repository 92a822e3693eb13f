/*
 * Shows the player's crystals by source, and below them the ranking. Show asks for the ranking and
 * opens the page with the reply, while the totals are read from the war in ActivityController.
 */
namespace Crownmere;

/// <summary>Where the player's crystals are from, and how the others do.</summary>
public sealed class UIMiningAreaDetailRank : XUI
{
    public static void Show(string type, string war_no) => Calendar.MineWarActionGetRankList(type, war_no,
        static data => UIMgr.instance.ShowUI("MiningAreaDetailRankUI", JsonTree.Create("data", data)));

    public override void OnStart() => xButton("RewardBtn").SetListener(static _ => Calendar.MineWarActionGetInfo(UIMiningAreaReward.Show));

    public override void OnShow(XEvent e)
    {
        // The page also opens when no war is kept; the totals are then read from an empty tree.
        var war = ActivityController.MineWarData ?? JsonTree.Empty;
        foreach (var (label, place) in new[]
            { ("Have/Num", "mineral_crystal"), ("Gather/Num", "mineral_crystal_by_collecting"), ("Skill/Num", "mineral_crystal_by_skill") })
            xLabel(label).SetText(XUtil.ToFormatString(war.GetInt(place), 1));
        MineRanking.Show(xSubObject("ranking"), MineRanking.Crystals, e.ps.GetTree("data"));
    }
}
