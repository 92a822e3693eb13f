using System.Globalization;

namespace Crownmere;

/// <summary>Who did best against the rebels in earlier rounds.</summary>
public sealed class UIHistoryRank : XUI
{
    /// <summary>The room that a list's heading takes.</summary>
    const int Heading = 36;

    public UIHistoryRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="msg">Has "type", and in "rank_list" a list for each round.</param>
    public static void Show(JsonTree msg) => UIMgr.instance.ShowUI("HistoryRankUI", msg);

    public override void OnShow(XEvent e)
    {
        var isOfAlliances = e.ps.GetInt("type") == RebelRules.OfAlliances;
        var periods = e.ps.GetSubJsonTree("rank_list")?.Values.OfType<JsonTree>().ToList() ?? [];
        var prefix = Localization.Get(isOfAlliances ? "clan_points_ranking" : "word_RIPoints");
        foreach (var (i, panel) in xSubObject("Info").Children.Index())
        {
            var period = i < periods.Count ? periods[i] : JsonTree.Empty;
            panel.GetWidget<Label>("TitleName").SetText($"{prefix} ({(i < periods.Count ? DayOf(period) : "-")})");
            panel.GetWidget<XList>("List").Fill(period.GetSubJsonTreeList("rank"), (row, one) =>
            {
                PlaceMark.Show(row, "st", "st_lbl", one.GetInt("rank"));
                var name = one.GetString(isOfAlliances ? "gName" : "name");
                row.GetWidget<Label>("Des").SetText(
                    RankEntry.KingdomMark(one.GetInt("kid")) + XPlayerName.WithTag(one.GetString("gSName"), name));
            });
            panel.GetComponent<Widget>()!.Height = Heading + panel.GetWidget<XList>("List").GetComponent<Widget>()!.Height;
        }
        xWidget<UIGridEx>("Info").ResetPositionAndAdjustParentSize();
    }

    /// <summary>When a round ended, as the player's language writes a day.</summary>
    static string DayOf(JsonTree period) =>
        DateTime.TryParseExact(period.GetString("time"), "yyyy-MM-dd", null, DateTimeStyles.None, out var day)
            ? LanguageCulture.Write(day, "yyyy-MM-dd") : period.GetString("time");
}
