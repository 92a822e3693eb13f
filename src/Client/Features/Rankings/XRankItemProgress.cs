namespace Crownmere;

/// <summary>A lord in a ranking: his place, how it has changed, and a bar that compares his score with the best.</summary>
public sealed class XRankItemProgress : XSmartBehaviour
{
    public enum IconType { Head, Flag }

    /// <param name="k">The player's own kingdom.</param>
    /// <param name="score">What fills the bar.</param>
    /// <param name="rank_change">The places that he has risen; less than 0 when he fell.</param>
    public void SetItem(JsonTree info, IconType type, int k, long score, int rank_change, int myRank)
    {
        var (rank, own) = (info.GetInt("rank"), info.GetInt64("score"));
        gameObject.GetElement("own").SetActive(rank == myRank);
        gameObject.GetElement("rankIcon").SetActive(rank is >= 1 and <= 3);
        if (rank is >= 1 and <= 3)
            gameObject.GetWidget<Sprite>("rankIcon").SetSpriteName(PlaceMark.SpriteOf(rank));
        gameObject.GetWidget<Label>("labRank").SetText(rank is >= 1 and <= 3 ? "" : $"{rank}");

        var head = gameObject.GetWidget<XLordHeadIcon>("LordHeadNew");
        if (type == IconType.Head)
            head.SetHead(info);
        else
            head.SetIcon(info.GetString("head"), info.GetString("headBox"));
        var name = gameObject.GetWidget<XPlayerName>("XPlayerName");
        name.SetName(info.GetString("name"), gs_name: info.GetString("gSName") is { Length: > 0 } tag ? tag : info.GetString("g_s_name"),
            k: info.GetInt("kid") == k ? 0 : info.GetInt("kid"));
        name.SetSex(info.GetInt("sex"));

        gameObject.GetWidget<Slider>("ProgressBar").Value = score < 1 ? 0 : (float)own / score;
        gameObject.GetWidget<Label>("value").SetText(XUtil.ToFormatString(own, 1));
        gameObject.GetElement("changeGo").SetActive(rank_change != 0);
        gameObject.GetWidget<Sprite>("changeSp").SetSpriteName(rank_change > 0 ? "icon_ArrowUpBold@Leaf" : "icon_ArrowDownBold@Blood");
        gameObject.GetWidget<Label>("lblChange").SetText(
            rank_change > 0 ? $"{Tints.Better}+{rank_change}[-]" : $"{Tints.Worse}{rank_change}[-]");
        Listener.Get(gameObject).Click = _ => RankEntry.Visit(info);
    }
}
