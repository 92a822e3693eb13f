namespace Crownmere;

/// <summary>A ranking of the war for the empire with the player's own place. Its layout is the part "empire_ranking".</summary>
public sealed class EmpireRanking : XUIBehaviour
{
    const int LastPlace = 100;

    List<JsonTree> m_rows = [];

    /// <param name="reply">What the server answered; null while it hasn't.</param>
    public void Show(JsonTree? reply)
    {
        m_rows = reply?.GetSubJsonTreeList("rank_list") ?? [];
        xWidget<EmptyState>("nobody").Show(reply is null ? null : m_rows.Count == 0);
        xWidget<XScrollList>("rankList").SetUpdateItemCallback(ShowLord);
        xWidget<XScrollList>("rankList").Resize(m_rows.Count);
        var place = reply?.GetInt("my_rank");
        xLabel("MyRankingNo").SetText(Ranking.OwnPlace(place > LastPlace ? 0 : place));
    }

    void ShowLord(int index, GameObject row, bool isPlaceholder)
    {
        if (!isPlaceholder)
            row.GetComponent<XRankBoxLord>()!.SetRank(m_rows[index], m_rows[index].GetInt64("num"));
    }
}
