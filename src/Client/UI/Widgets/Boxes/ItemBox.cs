using System.Globalization;

namespace Crownmere;

/// <summary>
/// What both forms of the item box share: an icon on a frame that tells its quality, labels, marks and stars. A tap either
/// explains what the box shows or does what the screen wants; the one that was set last holds.
/// </summary>
public abstract partial class ItemBox : XUIBehaviour, ITouched
{
    protected const string UnknownItem = "COMMONITEM";
    protected const int Equipment = 3;

    /// <summary>The kind of frame that the box has now, such as "item" or "hero".</summary>
    protected string m_viewboxType = "";

    /// <summary>The plate that comes back when the box is grey no more.</summary>
    string m_plate = "";

    /// <summary>A tap explains what the box shows.</summary>
    public bool showTip { get; set; } = true;

    /// <summary>The box tells how many there are.</summary>
    public bool showCount { get; set; }

    public bool m_showStar { get; set; } = true;

    /// <summary>Heroes show their talent and level.</summary>
    public bool showTalent { get; set; }

    public XTextureWithMask? icon => Part<XTextureWithMask>("Icon");

    public Sprite? border => Part<Sprite>("Border");

    public GameObject? selected => gameObject.FindDeep("selected");

    public Button? button => GetComponent<Button>();

    /// <summary>What lies behind the icon.</summary>
    protected abstract string Plate { get; set; }

    /// <summary>A box that has no answer of its own leaves the tap to the row on which it lies.</summary>
    void ITouched.OnClick()
    {
        if (GetComponent<Listener>() is null or { Click: null, Mask: null } && button is null or { OnClicked.Count: 0 }
            && gameObject.Parent?.GetComponentInParent<Button>() is { IsEnabled: true } row)
            Touches.Click(row.gameObject);
    }

    /// <summary>Empties the box.</summary>
    public abstract void Clear();

    public void Reset() => Clear();

    /// <summary>Shows a sprite. A name that nobody drew leaves the icon as it was.</summary>
    public abstract void SetIcon(string? spriteName, bool adjustSize);

    /// <summary>Shows a sprite as large as fits into the box.</summary>
    public abstract void SetIcon(string? iconname);

    /// <summary>The frame of the box.</summary>
    public abstract void SetBg(string? spriteName);

    public void SetBgSpriteByQuality(int quality) => Plate = s_itemQualityBg[Math.Clamp(quality, 0, s_itemQualityBg.Length - 1)];

    /// <summary>Makes a tap choose this box and then call back.</summary>
    public void SetListener(JsonTree userdata, UIEventCallback cb) => gameObject.SetListener(_ =>
    {
        Choose();
        cb(userdata);
    });

    public virtual void ClearListener()
    {
        button.ClearListener();
        gameObject.ClearPressListener();
    }

    public Label? SetLblText(string? text) => Write("Text/Lbl", "Text/LblBg", text);

    public Label? SetTLLblText(string? text) => Write("Text/TLLbl", null, text);

    public Label? SetTMLblText(string? text) => Write("Text/TMLbl", "Text/TMLblBg", text);

    public void SetLblBg(bool isShow) => Show("Text/LblBg", isShow);

    public void SetTopLeftImg(string? spriteName) => ShowSprite("TopLeftImg", spriteName);

    public void SetTopRightImg(string? spriteName) => ShowSprite("TopRightImg", spriteName);

    public void SetTick(bool isTick)
    {
        Show("TopRightImg", isTick);
        if (isTick)
            SetTopRightImg("icon_tick");
    }

    public void SetBorder(string? spriteName) => ShowSprite("Border", spriteName);

    /// <summary>Cuts the icon to the frame of its kind.</summary>
    public void SetMaskTexture(string type, string? itemId = null)
    {
        Show("Icon", true);
        m_viewboxType = type;
        if (BoxFrames.MaskOf(type, itemId) is { } mask)
            icon?.SetMaskTexture(mask);
    }

    /// <summary>Turns the icon grey, and what lies behind it too.</summary>
    public virtual void SetGray(bool b)
    {
        var wasGray = icon is { Grey: true };
        Show("Icon", true);
        icon?.SetGray(b);
        if (!b)
        {
            if (wasGray)
                Plate = m_plate;
            return;
        }
        if (!wasGray)
            m_plate = Plate;
        SetBg(s_itemQualityBg[1]);
        if (border is { gameObject.Active: true } frame && BoxFrames.GrayOf(m_viewboxType) is { } gray)
            frame.SetSpriteName(gray);
    }

    public virtual void SetStar(int star) => ShowStars(star);

    public void ShowTip(bool isShow) => gameObject.FindDeep("tip")?.SetActive(isShow);

    public void CloseSkillTip() => showTip = false;

    /// <summary>Marks this box as the chosen one.</summary>
    protected abstract void Choose();

    /// <summary>How the box writes amounts.</summary>
    protected abstract string Amount(long n);

    protected static int QualityOf(JsonTree item)
    {
        var quality = item.GetInt("quality");
        return item.GetInt("type") == Equipment ? ZemItemController.EquipQualityToItemQuality(quality) : quality;
    }

    protected T? Part<T>(string path) where T : class => gameObject.Find(path)?.GetComponent<T>();

    protected void Show(string path, bool shown) => gameObject.Find(path)?.SetActive(shown);

    protected void Hide(params ReadOnlySpan<string> paths)
    {
        foreach (var path in paths)
            Show(path, false);
    }

    protected void OnTap(bool wanted, Action show)
    {
        if (wanted)
            gameObject.SetTip(show);
    }

    protected void ShowStars(int count)
    {
        var shown = count > 0 && m_showStar;
        Show("Star", shown);
        if (shown)
            Part<XList>("Star")?.Resize(count);
    }

    /// <summary>How long an item may be used, as a mark on the box; it shows when the item tells a time, -1 meaning forever.</summary>
    protected void ShowDayLimit(JsonTree item, string dayWord)
    {
        if (gameObject.FindDeep("dayLimit") is not { } mark)
            return;
        mark.SetActive(item.ContainsKey("day_limit"));
        var seconds = item.GetInt("day_limit");
        mark.GetComponent<Sprite>().SetSpriteName(seconds == -1 ? "cai_yongjiu" : "cai_lvse");
        LabelIn(mark).SetText(seconds == -1 ? "" : GetHourStr(seconds, dayWord));
    }

    protected void HideDayLimit()
    {
        if (gameObject.FindDeep("dayLimit") is not { } mark)
            return;
        LabelIn(mark).SetText("");
        mark.SetActive(false);
    }

    /// <summary>Items that bring time tell how many hours; says whether this is one.</summary>
    protected bool ShowHours(JsonTree item)
    {
        if (item.GetInt("type") is not (>= 306 and <= 308))
            return false;
        if (item.GetInt("item_time") is var seconds and not 0)
            SetTMLblText(seconds / Span.Hour + Localization.Get("word_hour"));
        return true;
    }

    /// <summary>Moves the mark of the chosen box from one to another.</summary>
    protected static void MoveMark(ItemBox? from, ItemBox? to)
    {
        from.Alive()?.selected?.SetActive(false);
        to.Alive()?.selected?.SetActive(true);
    }

    static string GetHourStr(int seconds, string dayWord)
    {
        return seconds < Span.Day ? Share(seconds, Span.Hour) + "h" : Share(seconds / Span.Hour * Span.Hour, Span.Day) + dayWord;

        static string Share(int seconds, int unit) =>
            seconds % unit == 0 ? $"{seconds / unit}" : ((float)seconds / unit).ToString("F1", CultureInfo.CurrentCulture);
    }

    static Label? LabelIn(GameObject at) => at.GetComponentInChildren<Label>(inactiveToo: true);

    Label? Write(string path, string? background, string? text)
    {
        if (Part<Label>(path) is not { } label)
            return null;
        Show("Text", true);
        if (background is not null)
            Show(background, true);
        label.gameObject.SetActive(true);
        label.SetText(text);
        return label;
    }

    void ShowSprite(string path, string? spriteName)
    {
        if (string.IsNullOrEmpty(spriteName))
            return;
        Show(path, true);
        Part<Sprite>(path).SetSpriteName(spriteName);
    }
}
