namespace Crownmere;

/// <summary>The lords at the fair by their points, and what their places bring.</summary>
public sealed class UIAlchemistLevelRank : XUI
{
    public UIAlchemistLevelRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => BakeMaster.Alchemist.Rank(static reply => UIMgr.instance.ShowUI("AlchemistLevelRankUI", reply));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xLabel("BgBottom/NumLbl").SetText(XUtil.ToFormatString(e.ps.GetInt64("my_num"), 1));
        xLabel("BgBottom/NameLbl").SetText(Lord.lordName);
        xLabel("BgBottom/StateLbl").SetText(e.ps.GetInt("my_rank") is > 0 and var place ? $"{place}" : Localization.Get("rankingList_tips2"));
        xWidget<XList>("list").Fill(e.ps.GetSubJsonTreeList("rank_list"), static (row, lord) =>
        {
            PlaceMark.Show(row, "RankIcon", "RankLbl", lord.GetInt("rank"));
            row.GetWidget<Label>("NameLbl").SetText(lord.GetString("name"));
            row.GetWidget<Label>("NumLbl").SetText(XUtil.ToFormatString(lord.GetInt64("num"), 1));
            XListEx.UpdateReward(row.GetWidget<XList>("RewardsList"), GetReward(lord.GetInt("rank")));
        });
        xWidget<ScrollView>("list").ResetPosition();
    }

    static JsonTree? GetReward(int rank) => (ConfigManager.GetConfig("baking_rank") ?? JsonTree.Empty).Values.OfType<JsonTree>()
        .FirstOrDefault(row => row.GetInt("rank_min") <= rank && rank <= row.GetInt("rank_max"))?.GetSubJsonTree("reward");
}
