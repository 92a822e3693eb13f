/*
 * Fills a gallery page with the kinds of ranking rows, mostly from the shared rows of
 * RankingSamples. The work is done in OnShow, so each showing fills the lists afresh. Some rows
 * are then changed by their index, which needs the Fill before it.
 */
namespace Crownmere;

/// <summary>Shows each kind of row that rankings are made of.</summary>
public sealed class UIGalleryRankings : XUI
{
    /// <summary>
    /// Stands for the player's own place: handed to several rows, used to cut out the sample rows,
    /// and shown last in "place".
    /// </summary>
    const int Own = 4;

    public override void OnShow(XEvent e)
    {
        var rows = RankingSamples.Rows().GetSubJsonTreeList("rank_list");
        // Takes the rows at index 4 - 2 = 2 and 3, the third and fourth. GetRange throws if the
        // samples have fewer than four rows.
        var two = rows.GetRange(Own - 2, 2);
        xWidget<XList>("plain").Fill(two, static (row, info) =>
            row.GetComponent<XRankItemBase>()!.SetItem(info, XRankItemProgress.IconType.Head, Own));
        xWidget<XList>("two").Fill(rows.GetRange(0, 2), static (row, info) =>
            row.GetComponent<XRankItemLabelTwo>()!.SetItem(info, XRankItemProgress.IconType.Flag, Own, $"{info.GetInt("num"):N0}", "12 / 20"));
        xWidget<XList>("two")[1].gameObject.GetComponent<XRankItemLabelTwo>()!.SetTip(Localization.Get("rankingList_tips2"));
        xWidget<XList>("still").Fill(two, static (row, info) =>
            row.GetComponent<XRankItem>()!.SetItem(info, XRankItemProgress.IconType.Head, $"{info.GetInt("num"):N0}", Own, true));
        // Writes fixed texts over what Fill has just put into the first row, so it has to follow
        // it.
        xWidget<XList>("still")[0].gameObject.GetComponent<XRankItem>()!
            .SetLabInfo("Order of the Oak", "Leader: Quenby", "30,466", "+12", "DE");
        xWidget<XList>("lord").Fill(two, static (row, info) => row.GetComponent<XRankBoxLord>()!.SetRank(info, info.GetInt64("num")));
        xWidget<XList>("panel").Fill(two, static (row, info) =>
        {
            var panel = row.GetComponent<XRankContentPanel>()!;
            panel.SetRankNo(info.GetInt("rank"));
            panel.SetIcon(info.GetString("g_img"), XRankContentPanel.IconType.Flag, "", "", "", 0);
            panel.XPlayerName.SetName(info.GetString("gName"));
            panel.Info2.SetText(info.GetString("cu_name"));
            panel.Info3.SetText($"{info.GetInt("num"):N0}");
            // Each row's listener keeps its own info, so a click visits the entry shown in that
            // row.
            panel.btn_click.SetListener(_ => RankEntry.Visit(info));
        });
        xWidget<XList>("kingdom").Fill([JsonTree.Create("rank", 1, "k", 2, "wins", 5, "last_point", 120, "point", 40)],
            static (row, info) => row.GetComponent<XRankItemSchedule>()!.SetItem(info));
        xWidget<XList>("place").Fill([1, 2, 3, Own], static (row, place) => row.GetComponent<XRankNo>()!.SetNo(place));
    }
}
