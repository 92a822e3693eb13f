namespace Crownmere;

/// <summary>Fills the rankings of the mine war, by crystals or by the time that lords held the great smeltery.</summary>
static class MineRanking
{
    public const string Crystals = "collect", Held = "hold_time";

    /// <summary>What a lord has, as the ranking shows it.</summary>
    public static string ScoreOf(string kind, JsonTree lord) => kind == Held
        ? XCountdown.GetTimeString(XCountdown.MODE.H_M_S, lord.GetInt("num")) : XUtil.ToFormatString(lord.GetInt64("num"), 1);

    /// <summary>All lords, and below them the player himself.</summary>
    /// <param name="view">Holds the lists "rankList", the row "ownRank" and the words "labTip" for whoever has no place.</param>
    /// <param name="data">"list" and "myRankInfo".</param>
    public static void Show(GameObject view, string kind, JsonTree data)
    {
        var (lords, own) = (data.GetSubJsonTreeList("list"), data.GetTree("myRankInfo"));
        var place = own.GetInt("rank");
        var list = view.GetWidget<XScrollList>("rankList");
        list.SetUpdateItemCallback((i, row, isPlaceholder) =>
        {
            if (!isPlaceholder)
                row.GetComponent<XRankItem>()!.SetItem(lords[i], XRankItemProgress.IconType.Head, ScoreOf(kind, lords[i]), place, true);
        });
        list.Resize(lords.Count);
        var last = view.GetElement("ownRank");
        last.GetComponent<XRankItem>()!.SetItem(own, XRankItemProgress.IconType.Head, ScoreOf(kind, own), place, false);
        last.GetElement("rankValueGo").SetActive(place > 3);
        last.GetElement("rankIcon").SetActive(place is >= 1 and <= 3);
        view.GetWidget<EmptyState>("nobody").Show(lords.Count == 0);
        view.GetElement("noPlace").SetActive(place == 0);
    }
}
