namespace Crownmere;

/// <summary>A ranking of the war for the empire with the player's own place. Its layout is the part "empire_ranking".</summary>
public sealed class EmpireRanking : XUIBehaviour
{
    const int LastPlace = 100;

    List<JsonTree> m_rows = [];

    /// <param name="reply">What the server answered; an empty tree while it hasn't.</param>
    public void Show(JsonTree reply)
    {
        m_rows = reply.GetSubJsonTreeList("rank_list");
        xWidget<EmptyState>("nobody").Show(m_rows.Count == 0 && !reply.IsEmpty());
        xWidget<XScrollList>("rankList").SetUpdateItemCallback(ShowLord);
        xWidget<XScrollList>("rankList").Resize(m_rows.Count);
        xWidget<ScrollView>("rankList").ResetPosition();
        xLabel("MyRankingNo").SetText(Ranking.OwnPlace(reply.GetInt("my_rank") is <= LastPlace and var place ? place : 0));
    }

    void ShowLord(int index, GameObject row, bool isPlaceholder)
    {
        if (!isPlaceholder)
            row.GetComponent<XRankBoxLord>()!.SetRank(m_rows[index], m_rows[index].GetInt64("num"));
    }
}
