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
        base.OnShow(e);
        var (least, most) = e.ps.GetInt("type") == (int)Type.min_max ? ("min", "max") : ("rank_min", "rank_max");
        xLabel("title").SetTextKey(e.ps.GetString("title"));
        xWidget<XList>("List").Fill((e.ps.GetSubJsonTree("data") ?? JsonTree.Empty).Values.OfType<JsonTree>(), (row, range) =>
        {
            var (from, to) = (range.GetInt(least), range.GetInt(most));
            var isMedal = from == to && from <= 3;
            row.GetElement("rankIcon").SetActive(isMedal);
            row.GetWidget<Sprite>("rankIcon").SetSpriteName(PlaceMark.SpriteOf(from));
            row.GetWidget<Label>("labRank").SetText(isMedal ? "" : from == to ? $"{from}" : $"{from}-{to}");
            XListEx.UpdateReward(row.GetWidget<XList>("rewards"), range.GetSubJsonTree("reward"));
        });
        xWidget<ScrollView>("List").ResetPosition();
        xSubObject("TipInfo").SetActive(e.ps.GetString("tip") != "");
        xLabel("LblTip").SetText(e.ps.GetString("tip"));
    }
}
