/*
 * Asks for the ranking of one picture within the player's kingdom and opens the window once the
 * answer is there, passing it on as the event's data. OnShow reads the player's own place and the
 * listed lords from it without asking again.
 */
namespace Crownmere;

/// <summary>Who has put a torn picture together most quickly.</summary>
public sealed class UIPuzzleRanking : XUI
{
    public UIPuzzleRanking() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="id">The picture.</param>
    public static void Show(string id) =>
        Activities.PuzzleRankView(id, Lord.k, static ranking => UIMgr.instance.ShowUI("PuzzleRankingUI", ranking));

    public override void OnShow(XEvent e)
    {
        var place = e.ps.GetInt("my_rank");
        xLabel("mine").SetText(Ranking.OwnPlace(place));
        xWidget<XList>("lords").Fill(e.ps.GetSubJsonTreeList("rank_list"), static (cell, lord) =>
        {
            cell.GetElement("place").GetComponent<Label>()!.SetInt(lord.GetInt("rank"));
            RankEntry.ShowFace(cell, lord);
            // Names are chosen by players, so they are escaped to keep markup in them from taking
            // effect in the label.
            cell.GetWidget<Label>("name").SetText(Markup.Escape(lord.GetString("name")));
            // The score is a length of time, hence minutes and seconds.
            cell.GetWidget<Label>("time").SetText(XCountdown.GetTimeString(XCountdown.MODE.M_S, lord.GetInt("score")));
            cell.SetListener(_ => RankEntry.Visit(lord));
        });
    }
}
