namespace Crownmere;

/// <summary>A row of a ranking in which nothing can be clicked: a name and a value, each with a second line if wanted.</summary>
public sealed class XRankItem : XSmartBehaviour
{
    const int FlagWidth = 34;

    /// <summary>How far a line moves up for a second one.</summary>
    const int HalfLine = 13;

    /// <summary>Stands below the list and always shows the player himself.</summary>
    public bool isBottom;

    /// <param name="score">The value as text.</param>
    /// <param name="setFontColor">The texts have the colour of their place.</param>
    /// <param name="kingdom">What the entry calls a lord's kingdom. Another one than the player's stands before the name.</param>
    public void SetItem(JsonTree info, XRankItemProgress.IconType type, string score, int myRank, bool setFontColor, string kingdom = "kid")
    {
        SetItemFunc(info, type, score, myRank, setFontColor);
        SetPlayerName(info, setFontColor, kingdom);
    }

    /// <summary>Shows a row without a name.</summary>
    public void SetItemFunc(JsonTree info, XRankItemProgress.IconType type, string score, int myRank, bool setFontColor)
    {
        SetRankNo(info.GetInt("rank"), myRank);
        SetHead(info, type);
        gameObject.GetWidget<Label>("labValue").SetText(score);
        if (setFontColor)
            gameObject.GetWidget<Label>("labValue").Color = ColorConst.GetRankColor(info.GetInt("rank"));
    }

    public void SetRankNo(int rankNo, int myRank)
    {
        PlaceMark.Show(gameObject, "rankIcon", "rankValueGo", rankNo);
        PlaceMark.ShowGround(gameObject, rankNo);
        gameObject.GetElement("rankbg").SetActive(rankNo == myRank && !isBottom);
    }

    public void SetHead(JsonTree info, XRankItemProgress.IconType type)
    {
        if (type == XRankItemProgress.IconType.Head)
            RankEntry.ShowFace(gameObject, info);
        else if (type == XRankItemProgress.IconType.Flag)
            RankEntry.ShowPicture(gameObject, info.GetString("head"), info.GetString("headBox"));
    }

    public void SetPlayerName(JsonTree info, bool setFontColor, string kingdom = "kid")
    {
        var rank = info.GetInt("rank");
        foreach (var (label, color) in new[] { ("labName", ColorConst.GetRankColor(rank)), ("labValue", ColorConst.GetRankColor(rank)),
            ("labDesc", ColorConst.GetRankColor2(rank)), ("labValue2", ColorConst.GetRankColor2(rank)) })
            if (setFontColor)
                gameObject.GetWidget<Label>(label).Color = color;
        ShowName(RankEntry.KingdomMark(info.GetInt(kingdom)) + RankEntry.WithTag(info, info.GetString("name")),
            info.GetString("country_code"), 0);
    }

    /// <summary>Sets all texts at once.</summary>
    /// <param name="desc">Below the name; "" leaves it alone in the middle, as does <paramref name="value2"/> the value.</param>
    public void SetLabInfo(string nameStr, string desc, string value, string value2, string country_code)
    {
        ShowName(nameStr, country_code, desc == "" ? 0 : HalfLine);
        foreach (var (label, text) in new[] { ("labDesc", desc), ("labValue", value), ("labValue2", value2) })
            gameObject.GetWidget<Label>(label).SetText(text);
        MoveTo("labValue", value2 == "" ? 0 : HalfLine);
    }

    void ShowName(string name, string country, int y)
    {
        var hasFlag = RankEntry.ShowFlag(gameObject, "countrySp", JsonTree.Create("country_code", country));
        var label = gameObject.GetWidget<Label>("labName");
        label.SetText(name);
        label.gameObject.LocalPosition = label.gameObject.LocalPosition with { X = hasFlag ? FlagWidth : 0 };
        MoveTo("nameGo", y);
    }

    void MoveTo(string element, int y) =>
        gameObject.GetElement(element).LocalPosition = gameObject.GetElement(element).LocalPosition with { Y = y };
}
