/*
 * Lists the past mine wars, each in a row that unfolds to its ranking. Show fetches the wars and
 * opens the page; the ranking of a war is fetched when its row is first unfolded, and its filled
 * list then serves as the cache. Row heights are set by hand, so the outer list must be laid out
 * after each change.
 */
namespace Crownmere;

/// <summary>The mine wars in which the player has fought. Each unfolds and shows the best ten of it.</summary>
public sealed class UIMiningAreaRecordsRank : XUI
{
    const int Best = 10, Folded = 84, Lord = 78;

    public static void Show() => Game.Calendar.MineWarActionHistoryWarList(static data =>
        UIMgr.instance.ShowUI("MiningAreaRecordsRankUI", JsonTree.Create("data", data)));

    public override void OnShow(XEvent e)
    {
        UpdateUI(e.ps.GetSubJsonTreeList("data.list"));
    }

    void UpdateUI(List<JsonTree> wars)
    {
        xWidget<XList>("xlist").Fill(wars, (row, war) =>
        {
            row.GetWidget<Label>("zhanchang").SetText(Localization.Get("wold_diggings_zhanchang", war.GetInt("war_no")));
            row.GetWidget<Label>("rankNum").SetText(Ranking.OwnPlace(war.GetInt("rank")));
            row.GetWidget<Label>("time").SetText(
                LanguageCulture.Write(TimeMgr.instance.UnixTimeStampToDateTime(war.GetInt("start_time")), "yyyy-MM-dd"));
            row.GetWidget<Label>("pick").SetText(
                $"{Localization.Get("wold_diggings_caiji1")}: {XUtil.ToFormatString(war.GetInt("collect_num"), 1)}");
            // Toggle takes an empty list as not fetched yet. Without this, a row that had been
            // filled before would show the lords of another war.
            row.GetWidget<XList>("List").Resize(0);
            // Fold is enough here, as one Layout after the loop places all the rows.
            Fold(row, true);
            row.GetElement("JumpBtn").SetListener(_ => Toggle(row, war.GetString("war_no")));
        });
        xWidget<XList>("xlist").Layout(false);
    }

    void Toggle(GameObject row, string war)
    {
        var isFolded = !row.GetElement("Rank").ActiveSelf;
        // The ranking is fetched once; later unfoldings show the filled list again. A ranking
        // without lords leaves the count at 0 and is asked for each time.
        if (isFolded && row.GetWidget<XList>("List").count == 0)
            Game.Calendar.MineWarActionHistoryRankList(war, WhileOpen(ranking =>
            {
                row.GetElement("Rank").SetActive(true);
                Fill(row.GetWidget<XList>("List"), ranking);
                // Comes after Fill, because the height depends on how many lords the list holds.
                Refold(row, false);
            }));
        else
            Refold(row, !isFolded);
    }

    static void Fill(XList list, JsonTree ranking) => list.Fill(ranking.GetSubJsonTreeList("list").Take(Best), (row, lord) =>
        row.GetComponent<XRankItem>()!.SetItem(lord, XRankItemProgress.IconType.Head, XUtil.ToFormatString(lord.GetInt64("num"), 1),
            ranking.GetInt("myRank"), true));

    void Refold(GameObject row, bool isFolded)
    {
        Fold(row, isFolded);
        xWidget<XList>("xlist").Layout(false);
    }

    /// <summary>An open row is as high as its lords, and pushes those below it down.</summary>
    static void Fold(GameObject row, bool isFolded)
    {
        row.GetElement("Rank").SetActive(!isFolded);
        row.GetElement("JumpBtn/Icon").LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, isFolded ? 0 : -MathF.PI / 2);
        // Three lords give 84 + 3 * 78 + 8 = 326, the full ten 872.
        row.GetComponent<Widget>()!.Height = Folded + (isFolded ? 0 : row.GetWidget<XList>("List").count * Lord + 8);
    }
}
