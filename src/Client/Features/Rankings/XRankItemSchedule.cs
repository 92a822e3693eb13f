namespace Crownmere;

/// <summary>A row that begins with its place.</summary>
public class XRankItemBaseClass : XSmartBehaviour
{
    public virtual void SetItem(JsonTree info) => SetRankNo(info.GetInt("rank"));

    public virtual void SetRankNo(int rankNo) => PlaceMark.Show(gameObject, "RankNoIcon", "RankNoLabel", rankNo);
}

/// <summary>A kingdom in a season of the ancient realm: its victories and its points, old and new.</summary>
public sealed class XRankItemSchedule : XRankItemBaseClass
{
    const int Empire = 5;

    public override void SetItem(JsonTree info)
    {
        base.SetItem(info);
        gameObject.GetWidget<Label>("lblKingdom").SetText($"K{info.GetString("k")}"
            + (info.GetInt("KingdomType") == Empire ? $" ({Localization.Get("justEmpire")})" : ""));
        gameObject.GetWidget<Label>("lblWinTimer").SetText(Localization.Get("ancient_battleground_Schedule4", info.GetInt("wins")));
        gameObject.GetWidget<Label>("lblScore").SetText(
            XUtil.ToFormatString(info.GetInt("last_point"), 1) + "+" + XUtil.ToFormatString(info.GetInt("point"), 1));
    }
}
