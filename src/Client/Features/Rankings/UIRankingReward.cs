namespace Crownmere;

/// <summary>What the places of a ranking bring.</summary>
public sealed class UIRankingReward : XUI
{
    /// <summary>How the rows of a table name their first and last place.</summary>
    public enum Type { rank_min_max = 1, min_max = 2 }

    public UIRankingReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">A row for each range of places, with its "reward".</param>
    /// <param name="tip">A line below the list, or "".</param>
    /// <param name="title">A text key.</param>
    public static void Show(JsonTree? data, string tip, Type type = Type.rank_min_max, string title = "word_rankingAward") =>
        UIMgr.instance.ShowUI("RankingRewardUI", JsonTree.Create("data", data, "tip", tip, "type", (int)type, "title", title));

    public override void OnShow(XEvent e)
    {
        xLabel("title").SetTextKey(e.ps.GetString("title"));
        xWidget<XList>("List").Fill(Ranges(e.ps.GetSubJsonTree("data"), (Type)e.ps.GetInt("type")),
            static (row, range) => row.GetComponent<XRankingReward2>()!.SetItem(range.From, range.To, range.Row.GetSubJsonTree("reward")));
        xSubObject("TipInfo").SetActive(e.ps.GetString("tip") != "");
        xSubObject("page").ShowFoot(e.ps.GetString("tip") != "");
        xLabel("LblTip").SetText(e.ps.GetString("tip"));
        RewardItems.Fit(this, "List");
    }

    /// <summary>The rows of a table with the places that each is for.</summary>
    internal static IEnumerable<(int From, int To, JsonTree Row)> Ranges(JsonTree? table, Type type) =>
        (table ?? JsonTree.Empty).Values.OfType<JsonTree>().Select(row => type == Type.min_max
            ? (row.GetInt("min"), row.GetInt("max"), row) : (row.GetInt("rank_min"), row.GetInt("rank_max"), row));
}
