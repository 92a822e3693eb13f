/*
 * Fills a lord's row from his entry, mostly through RankEntry; the score is handed in separately,
 * so the caller decides which value is shown.
 */
namespace Crownmere;

/// <summary>A lord in a ranking with his alliance, his country and a score.</summary>
public sealed class XRankBoxLord : Component
{
    /// <summary>
    /// Places 1 to 3 have a medal; 4, like 0, gives "".
    /// </summary>
    public static string GetRankSprite(int ranking) => XRankingReward.GetSpriteName(ranking);

    public void SetRank(JsonTree info, long score)
    {
        PlaceMark.Show(gameObject, "RankNoIcon", "RankNoLabel", info.GetInt("rank"));
        RankEntry.ShowFace(gameObject, info);
        RankEntry.ShowName(gameObject, info);
        RankEntry.ShowCountry(gameObject, info);
        gameObject.GetWidget<Label>("UnionName").SetText(RankEntry.AllianceLineOf(info));
        gameObject.GetWidget<Label>("Score").SetText(XUtil.ToFormatString(score, 1));
        gameObject.GetElement("btn_click").SetListener(_ => RankEntry.Visit(info));
    }
}
