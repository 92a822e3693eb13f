namespace Crownmere;

/// <summary>What the player has brought home from the mines. His city goes on to its old place when he has seen it.</summary>
public sealed class UIMiningAreaEndShowReward : XUI
{
    JsonTree m_data = JsonTree.Empty;
    Action? m_cb;

    /// <param name="cb">Goes on, also when there is nothing to show.</param>
    public static void Show(Action cb)
    {
        if (ActivityController.MineWarData is not { } war)
            cb();
        else
            Calendar.MineWarActionGetRankList(MineRanking.Crystals, war.GetString("war_no"),
                ranking => UIMgr.instance.ShowUI("MiningAreaEndShowRewardUI", JsonTree.Create("data", ranking, "cb", cb)), cb);
    }

    public override void OnStart()
    {
        xButton("RankBtn").SetListener(_ => UIMiningAreaOverallRank.Show(MineRanking.Crystals, m_data));
        xButton("OkBtn").SetListener(_ => CloseUI());
    }

    public override void OnShow(XEvent e)
    {
        (m_data, m_cb) = (e.ps.GetTree("data"), e.ps.GetObject("cb") as Action);
        var rank = m_data.GetInt("myRankInfo.rank");
        var crystals = XUtil.ToFormatString(m_data.GetInt64("myRankInfo.num"), 1);
        xLabel("tips2").SetText(Localization.Get(rank == 0 ? "wold_diggings_rank_NO" : "wold_diggings_pm", crystals, rank));
    }

    /// <summary>However it is closed, the city moves, and only once.</summary>
    public override void OnClose(XEvent e)
    {
        (var goOn, m_cb) = (m_cb, null);
        goOn?.Invoke();
    }
}
