namespace Crownmere;

/// <summary>
/// An older box with more room for texts: seven labels, four corner images, a picture in front, a countdown and a light round it.
/// Its layout is the part "view_box". New screens take <see cref="XZemViewBox"/>.
/// </summary>
public sealed partial class XViewBox : XUIBehaviour
{
    [Flags]
    public enum CLEAR_FLAG { NONE = 0, SKIP_TEXT = 16 }

    string m_viewboxType = "";
    Sprite? m_glow;
    string? m_glowName;

    /// <summary>A tap tells what the box shows.</summary>
    public bool showTip
    {
        get;
        set
        {
            field = value;
            gameObject.ClearPressListener();
        }
    } = true;

    public bool showCount { get; set; }

    public bool showLevel { get; set; } = true;

    public bool showStar { get; set; } = true;

    /// <summary>The tip also lists the heroes who can use the item.</summary>
    public bool showCanUseHero { get; set; }

    /// <summary>What <see cref="Clear"/> leaves alone.</summary>
    public CLEAR_FLAG clear_flag { get; set; }

    public XTextureWithMask? icon => Part<XTextureWithMask>("Icon");

    public Sprite? border => Part<Sprite>("Border");

    public GameObject? selected => gameObject.Find("selected");

    public Button? button => GetComponent<Button>();

    public void SetIcon(string? spriteName)
    {
        if (string.IsNullOrEmpty(spriteName))
            return;
        ShowIcon(true);
        icon?.SetTextureBySpriteName(spriteName);
    }

    public void ShowIcon(bool show) => Show("Icon", show);

    public void SetBorder(string? spriteName) => ShowSprite("Border", spriteName);

    /// <summary>The plate behind all.</summary>
    public void SetBg(string? spriteName)
    {
        GetComponent<Sprite>().SetSpriteName(spriteName);
        button.SetButtonSpriteName(spriteName);
    }

    public void SetFrontImg(string? spriteName) => ShowSprite("FrontImg", spriteName);

    public void SetLtImg(string? name) => ShowSprite("Img/LtImg", name);

    public void SetRtImg(string? name) => ShowSprite("Img/RtImg", name);

    public void SetLbImg(string? name) => ShowSprite("Img/LbImg", name);

    public void SetRbImg(string? name) => ShowSprite("Img/RbImg", name);

    public void SetLock(bool b) => Toggle("FrontImg", b, "Icon_Lock2");

    public void SetTick(bool b) => Toggle("FrontImg", b, "icon_tick");

    public void SetRTPlus(bool b) => Toggle("Img/RtImg", b, "Button_Plus_3");

    public void SetRTPlusGray(bool b) => Toggle("Img/RtImg", b, "Button_Plus_3_Gray");

    public Label? SetLbText(string? text, string? bgName = null) => Write("Text/LbLbl", "Text/LbBg", text, bgName);

    public Label? SetLtText(string? text, string? bgName = null) => Write("Text/LtLbl", "Text/LtBg", text, bgName);

    public Label? SetRtText(string? text, string? bgName = null) => Write("Text/RtLbl", "Text/RtBg", text, bgName);

    /// <summary>The lower right corner tells counts and levels.</summary>
    public Label? SetRbText(string? text, string? bgName = null) => Write("Text/RbLbl", "Text/RbBg", text, bgName);

    public Label? SetTopText(string? text) => Write("Text/TopLbl", "Text/TopLblBg", text);

    public Label? SetMidText(string? text) => Write("Text/MidLbl", "Text/MidLblBg", text);

    public Label? SetBottomText(string? text) => Write("Text/BottomLbl", "Text/BottomLblBg", text);

    /// <summary>Cuts the icon to the frame of its kind.</summary>
    public void SetMaskTexture(string type)
    {
        ShowIcon(true);
        m_viewboxType = type;
        if (BoxFrames.MaskOf(type) is { } mask)
            icon?.SetMaskTexture(mask);
    }

    /// <summary>Turns the icon grey, and the frame too; the frame gets its colour back with the next content.</summary>
    public void SetGray(bool b)
    {
        ShowIcon(true);
        icon?.SetGray(b);
        if (b && border is { gameObject.Active: true } frame && BoxFrames.GrayOf(m_viewboxType) is { } gray)
            frame.SetSpriteName(gray);
    }

    public void SetStar(int star)
    {
        var shown = star >= 0 && showStar;
        Show("Star", shown);
        if (shown)
            Part<XList>("Star")?.Resize(star);
    }

    /// <summary>A row of full and empty stars.</summary>
    public void SetStarLevel(int n, string? starSpriteName = null)
    {
        if (Part<XStarLevel>("StarLevel") is not { } row)
            return;
        row.gameObject.SetActive(true);
        if (!string.IsNullOrEmpty(starSpriteName))
            row.SetStarSpriteName(starSpriteName);
        row.SetStarLevel(n);
    }

    public void SetSelected(bool b) => Show("selected", b);

    public void SetGuidePoint(bool b) => Show("point", b);

    public void SetEnable(bool b)
    {
        if (button is { } own)
            own.IsEnabled = b;
    }

    /// <summary>Counts down on the box and then shows nothing of it.</summary>
    public void StartCD(int seconds, XCountdown.MODE mode)
    {
        Show("cd", true);
        gameObject.Find("cd")?.FindComponent<XCountdown>()?.StartCountdown(seconds, mode, EndCD);
    }

    public void EndCD()
    {
        if (gameObject.Find("cd") is not { Active: true } cd)
            return;
        cd.FindComponent<XCountdown>()?.StopCountDown();
        cd.SetActive(false);
    }

    /// <summary>Puts a light of this name round the box.</summary>
    public void StartGlow(string glow_effect)
    {
        if (glow_effect != m_glowName)
        {
            m_glow.Alive()?.gameObject.Destroy();
            m_glowName = glow_effect;
            m_glow = XStyleMgr.AddWidget<Sprite>(gameObject, glow_effect);
            if (m_glow is { } glow)
                glow.Depth = Widget.NextDepth(gameObject);
        }
        m_glow.Alive()?.gameObject.SetActive(true);
    }

    public void EndGlow() => m_glow.Alive()?.gameObject.SetActive(false);

    /// <summary>Sets what a tap does.</summary>
    public void SetListener(JsonTree userdata, UIEventCallback cb) => gameObject.SetListener(_ => cb(userdata));

    /// <summary>Does what the button itself does on a tap.</summary>
    public void TriggerListener()
    {
        foreach (var action in button?.OnClicked.ToArray() ?? [])
            action();
    }

    public void ClearListener()
    {
        button.ClearListener();
        gameObject.ClearPressListener();
    }

    /// <summary>Empties the box. Its plate and the outline of its icon stay.</summary>
    public void Clear()
    {
        SetGray(false);
        foreach (var part in (ReadOnlySpan<string>)["Border", "Icon", "FrontImg", "StarLevel", "Star", "SuperScript", "Friend"])
            Show(part, false);
        if (!clear_flag.HasFlag(CLEAR_FLAG.SKIP_TEXT))
            HideChildren("Text");
        HideChildren("Img");
        SetEnable(true);
        EndCD();
        EndGlow();
        SetSelected(false);
        ClearListener();
    }

    T? Part<T>(string path) where T : class => gameObject.Find(path)?.GetComponent<T>();

    void Show(string path, bool shown) => gameObject.Find(path)?.SetActive(shown);

    void HideChildren(string holder)
    {
        foreach (var child in gameObject.Find(holder)?.Children ?? [])
            child.SetActive(false);
    }

    void ShowSprite(string path, string? spriteName)
    {
        if (Part<Sprite>(path) is not { } sprite)
            return;
        sprite.gameObject.SetActive(true);
        sprite.SetSpriteName(spriteName);
    }

    void Toggle(string path, bool shown, string spriteName)
    {
        if (shown)
            ShowSprite(path, spriteName);
        else
            Show(path, false);
    }

    Label? Write(string path, string background, string? text, string? backgroundSprite = null)
    {
        if (Part<Label>(path) is not { } label)
            return null;
        Show(background, true);
        if (backgroundSprite is not null)
            Part<Sprite>(background).SetSpriteName(backgroundSprite);
        label.gameObject.SetActive(true);
        label.SetText(text);
        return label;
    }
}
