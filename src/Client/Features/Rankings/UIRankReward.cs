namespace Crownmere;

/// <summary>What the places of a ranking bring in an event that multiplies its prizes.</summary>
public sealed class UIRankReward : XUI
{
    public UIRankReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="title">The title itself, no text key.</param>
    /// <param name="cfg">A row for each range of places: "reward", and "reward_fixed" for what isn't multiplied.</param>
    public static void Show(string title, JsonTree? cfg, UIRankingReward.Type type = UIRankingReward.Type.rank_min_max,
        float multiply = 1) =>
        UIMgr.instance.ShowUI("RankRewardUI", JsonTree.Create("title", title, "cfg", cfg, "type", (int)type, "multiply", multiply));

    public override void OnShow(XEvent e)
    {
        var multiply = e.ps.GetFloat("multiply", 1);
        xLabel("title").SetText(e.ps.GetString("title"));
        xWidget<XList>("list").Fill(UIRankingReward.Ranges(e.ps.GetSubJsonTree("cfg"), (UIRankingReward.Type)e.ps.GetInt("type")),
            (row, range) => row.GetComponent<XRankingReward>()!.SetItem(range.From, range.To, range.Row.GetSubJsonTree("reward"), multiply,
                range.Row.GetSubJsonTree("reward_fixed")));
        this.FitToList();
    }
}
