/*
 * Shows how much of a resource is needed against what the player owns, coloured by whether it is
 * enough. In XResNeed, SetNeedRes stores the request, moves the listener to the new resource and
 * draws; from then on each change of that property draws again through OnChange. XMoneyNeed has no
 * listener and compares afresh in Update. Neither compares anything while there is no living main
 * actor.
 */
namespace Crownmere;

/// <summary>A resource with how much of it is needed and owned, kept up to date. Its layout is the part "res_need".</summary>
public sealed class XResNeed : XUIBehaviour
{
    public enum ResDisplayFormat { NEED, OWNER_NEED, NEED_OWNER }

    const string Wall = "wall_hp", Light = Tints.Plain, Red = Tints.Worse, Green = Tints.Better, End = "[-]";

    /// <summary>Says that nothing is needed and only tells what there is.</summary>
    const long NoNeed = int.MaxValue;

    string m_resName = "", m_berforeStr = "", m_listensTo = "";
    long m_needNum;
    ResDisplayFormat m_displayFormat;

    static GameObject? Actor => GlobalManager.main_actor.Alive();

    /// <param name="berforeStr">Stands before the numbers.</param>
    public void SetNeedRes(string resName, long needNum, ResDisplayFormat format, string berforeStr)
    {
        (m_resName, m_needNum, m_displayFormat, m_berforeStr) = (resName, needNum, format, berforeStr);
        Listen();
        Refresh();
        GetComponent<UIGridEx>()?.Reposition();
    }

    /// <summary>Hears of the resource that shows now, not of one before.</summary>
    void Listen()
    {
        if (Actor?.GetPropController() is not { } player || m_listensTo == m_resName)
            return;
        if (m_listensTo != "")
            player.ClearPropertyChangeEventListener(PathOf(m_listensTo), this, OnChange);
        player.SetPropertyChangeEventListener(PathOf(m_resName), this, OnChange);
        // Noted only once the listener is set, so a call made without an actor leaves it unchanged
        // and the next SetNeedRes tries again. The old path has to be cleared before this, while
        // its name is still known.
        m_listensTo = m_resName;
    }

    void OnChange(XEvent e) => Refresh();

    protected override void Refresh()
    {
        if (Actor is not { } actor)
            return;
        var owned = actor.GetPropController().GetInt64(PathOf(m_resName));
        var icon = m_resName == Wall ? "image_chengfang" : ZemCityController.ResNameToResIcon(m_resName);
        gameObject.GetWidget<Sprite>("icon").SetSpriteName(icon);
        var (own, need) = (XUtil.ToFormatString(owned, 1), XUtil.ToFormatString(m_needNum, 1));
        // Owning exactly the needed amount is enough. With 200 owned of 500 needed, OWNER_NEED
        // writes the 200 in red before "/" and the need, NEED_OWNER puts it after, and NEED shows
        // just the need, in red.
        var isShort = owned < m_needNum;
        gameObject.GetWidget<Label>("value").SetText(m_needNum == NoNeed ? Light + m_berforeStr + own + End : m_displayFormat switch
        {
            ResDisplayFormat.OWNER_NEED => Light + m_berforeStr + (isShort ? Red + own + End : own) + "/" + need,
            ResDisplayFormat.NEED_OWNER => Light + m_berforeStr + need + "/" + (isShort ? Red + own + End : own),
            _ => m_berforeStr + (isShort ? Red : Green) + need + End,
        });
    }

    /// <summary>
    /// Setting, clearing and reading all go through here, so the paths match; the wall's hit points
    /// lie outside the scores.
    /// </summary>
    static string PathOf(string resName) => resName == Wall ? "wall_data.wall_info.hp" : "user_info.score." + resName;
}

/// <summary>An amount of money that turns red while the player has less.</summary>
public sealed class XMoneyNeed : XUIBehaviour
{
    string moneyType = "money";
    int needCount;

    /// <summary>
    /// Sets the number only; its colour follows in the next Update.
    /// </summary>
    public void SetMoneyCount(int money) => SetMoneyCount("money", money);

    public void SetMoneyCount(string type, int money)
    {
        (moneyType, needCount) = (type, money);
        gameObject.FindComponent<Label>().SetInt(money);
    }

    protected override void Update()
    {
        base.Update();
        if (GlobalManager.main_actor.Alive() is { } actor && gameObject.FindComponent<Label>() is { } label)
            label.Color = actor.GetPropController().GetInt(moneyType) < needCount ? Palette.Crimson.Tone(0.3f) : Color.White;
    }
}
