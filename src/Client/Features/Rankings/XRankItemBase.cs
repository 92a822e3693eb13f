namespace Crownmere;

/// <summary>A lord or an alliance in a ranking. Whoever derives from it adds what is compared.</summary>
public class XRankItemBase : XSmartBehaviour
{
    /// <summary>How far a flag moves the name aside.</summary>
    const int FlagWidth = 34;

    /// <summary>The ground tells the first places.</summary>
    public bool switchBg = true;

    /// <summary>The player's own row stands out.</summary>
    public bool openRankBg = true;

    /// <summary>The texts have the colour of their place.</summary>
    public bool switchFontColor = true;

    /// <summary>A click opens the lord's page.</summary>
    public bool openClick = true;

    /// <summary>Where a row has the lord's kingdom; "" when all are from the same one.</summary>
    public string KPath = "";

    /// <summary>The name's room without a flag; 0 until it is first needed.</summary>
    public int nameInitWidth;

    /// <summary>Says something in place of a row, such as that the player has no place.</summary>
    public virtual void SetTip(string tip)
    {
        ShowTip(true, tip);
        gameObject.GetElement("rankbg").SetActive(false);
        if (switchBg)
            PlaceMark.ShowGround(gameObject, 0);
    }

    /// <param name="myRank">The player's own place.</param>
    public virtual void SetItem(JsonTree info, XRankItemProgress.IconType type, int myRank)
    {
        ShowTip(false, "");
        SetRankNo(info.GetInt("rank"), myRank);
        SetHead(info, type);
        SetPlayerName(info);
        Listener.Get(gameObject).Click = openClick ? _ => OnClickEvent(info) : null;
    }

    public virtual void SetRankNo(int rankNo, int myRank)
    {
        PlaceMark.Show(gameObject, "rankIcon", "rankValueGo", rankNo);
        gameObject.GetElement("rankbg").SetActive(openRankBg && rankNo == myRank);
        if (switchBg)
            PlaceMark.ShowGround(gameObject, rankNo);
    }

    public virtual void SetHead(JsonTree info, XRankItemProgress.IconType type)
    {
        if (type == XRankItemProgress.IconType.Head)
            RankEntry.ShowFace(gameObject, info);
        else if (type == XRankItemProgress.IconType.Flag)
            RankEntry.ShowPicture(gameObject, info.GetString("g_img"));
    }

    public virtual void SetPlayerName(JsonTree info)
    {
        var mark = KPath == "" ? 0 : RankEntry.ForeignKingdomOf(info, KPath);
        var name = gameObject.GetWidget<Label>("labName");
        name.SetText((mark == 0 ? "" : $"#{mark} ") + RankEntry.WithTag(info, info.GetString("name")));
        if (switchFontColor)
            name.Color = ColorConst.GetRankColor(info.GetInt("rank"));
        SetNamePosition(RankEntry.ShowFlag(gameObject, "countrySp", info));
    }

    public virtual void SetNamePosition(bool showCountry)
    {
        var name = gameObject.GetWidget<Label>("labName");
        if (nameInitWidth == 0)
            nameInitWidth = name.Width;
        var room = showCountry ? FlagWidth : 0;
        name.Width = nameInitWidth - room;
        name.gameObject.LocalPosition = name.gameObject.LocalPosition with { X = room };
    }

    /// <summary>The lord's plain key.</summary>
    public virtual string GetUidk(JsonTree info) => RankEntry.KeyOf(info);

    public virtual void OnClickEvent(JsonTree info) => RankEntry.Visit(info);

    void ShowTip(bool isShown, string tip)
    {
        gameObject.GetElement("rankGo").SetActive(!isShown);
        gameObject.GetElement("labTip").SetActive(isShown);
        gameObject.GetWidget<Label>("labTip").SetText(tip);
    }
}
