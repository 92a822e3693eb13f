/*
 * Holds two small screens that only display. The ranking of a fortress asks the server first and
 * opens with the reply, which it hands on to EmpireRanking. The list of an emperor's prizes opens
 * at once and is read from a table.
 */
namespace Crownmere;

/// <summary>Who has held a fortress of the empire longest in this war.</summary>
public sealed class UIEmpireRank : XUI
{
    public UIEmpireRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="id">The fortress.</param>
    public static void Show(string empire_id, string id) =>
        ZemActivityController.EmpireHoldRank(empire_id, id, static reply => UIMgr.instance.ShowUI("EmpireRankUI", reply));

    public override void OnStart() =>
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("bergRankRule"), "word_ruleDescription"));

    public override void OnShow(XEvent e) => xWidget<EmpireRanking>("RankInfo").Show(e.ps);
}

/// <summary>What somebody gets who becomes emperor.</summary>
public sealed class UIEmpireReward : XUI
{
    public UIEmpireReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string empire_id) => UIMgr.instance.ShowUI("EmpireRewardUI", JsonTree.Create("empire_id", empire_id));

    public override void OnShow(XEvent e)
    {
        var id = e.ps.GetString("empire_id", "1");
        var rows = ConfigManager.GetTable("empire_honor_reward").Values.OfType<JsonTree>();
        // The first row whose "dan" equals the empire's id counts, so later rows with the same one
        // are ignored. If none matches, null is handed on as the reward.
        XListEx.UpdateReward(xWidget<XList>("list"), rows.FirstOrDefault(row => row.GetString("dan") == id)?.GetSubJsonTree("reward"));
    }
}
