namespace Crownmere;

/// <summary>
/// The button of a feature: shows its icon and name and what waits there, and opens it. A feature that the player hasn't got
/// yet is grey and says what it needs.
/// </summary>
public sealed class UIFunctionButton : XUIBehaviour
{
    const int BelowIcon = -19, BelowTime = -34;

    /// <summary>Icons that change with the event that runs: which property names it, and how its sprite begins.</summary>
    static readonly Dictionary<string, (string Property, string Begin, string Usual)> s_changing = new()
    {
        ["GLAMOUR"] = ("charmerView.glamor_item", "btn_", "COMMONITEM"),
        ["FESTIVAL_ACTIVITY"] = ("easterActivityView.times.id", "btn_festival_", "btn_tongyongzhutirukou"),
        ["FES_DAILY"] = ("easterActivityView.times.id", "btn_festival_gift_", "btn_mianfeilibao"),
        ["THEME_ACTIVITY"] = ("themeActivity.theme_id", "btn_", "btn_tongyongzhutirukou"),
    };

    public string m_id = "";

    /// <summary>Opens a feature, or says why it is closed.</summary>
    /// <param name="cb">For the few that hand something back.</param>
    public static void OpenWindow(string id, Action? cb)
    {
        if (Features.CheckFeatureIsUnlock(id))
            FeatureDoors.Open(id, cb);
        else
            UIMgr.instance.ShowMessage(Features.GetUnlockTip(id));
    }

    public override void OnStart() => xButton("Icon").SetListener(_ => OpenWindow(m_id, null));

    /// <summary>Shows a feature, with none of the marks that the one before had.</summary>
    public void SetButton(string id)
    {
        var row = Features.GetFeatureCfg(id) ?? JsonTree.Empty;
        m_id = gameObject.Name = id;
        ShowRedPoint(false);
        ShowRedNum(0);
        SetActiveTime(0, null);
        SetIcon(IconOf(id, row));

        var name = NameOf(id, row);
        ShowIconName(name != "");
        if (name != "" && xSubObject("IconName").GetComponent<UILocalizeSprite>() is { } word && word.key != name)
            word.key = name;
        GuideActionManager.ForceAddClickRect("btn_" + id, gameObject);
        GetComponent<Widget>().SetGrey(!Features.CheckFeatureIsUnlock(id));
    }

    public void ShowRedPoint(bool show) => xSubObject("point").SetActive(show);

    public void ShowRedNum(int number)
    {
        xSubObject("numPoint").SetActive(number > 0);
        if (number > 0)
            xLabel("PointValue").SetInt(number);
    }

    public void SetIcon(string sprite)
    {
        if (Optional<Button>("Icon") is { } button && button.NormalSprite != sprite)
            button.SetButtonSpriteName(sprite);
    }

    /// <summary>What lies behind the icon; null for nothing.</summary>
    public void SetBg(string? sprite)
    {
        var ground = xSubObject("Bg");
        ground.SetActive(sprite is not null);
        if (sprite is not null && ground.GetComponent<Sprite>() is { } shown && shown.SpriteName != sprite)
            shown.SpriteName = sprite;
    }

    public void ShowIconName(bool show) => xSubObject("IconName").SetActive(show);

    /// <summary>Writes the name out, below the time if there is one.</summary>
    public void ShowTxtName(bool show)
    {
        var name = xLabel("LabName");
        name.gameObject.SetActive(show);
        if (!show)
            return;
        ShowIconName(false);
        name.SetText(Localization.Get(NameOf(m_id, Features.GetFeatureCfg(m_id) ?? JsonTree.Empty)));
        var height = xSubObject("ActiveTime").ActiveSelf ? BelowTime : BelowIcon;
        name.gameObject.LocalPosition = name.gameObject.LocalPosition with { Y = height };
    }

    /// <summary>
    /// Counts down below the icon, in the place of the name. The callback runs at the end; below 1 there is nothing to count.
    /// </summary>
    public void SetActiveTime(int seconds, StdCallbackFunc? cb) => ShowTime(seconds >= 1, time =>
        time.StartCountdown(seconds, XCountdown.GetShortMode(seconds), cb));

    /// <summary>Shows a text where the time stands.</summary>
    public void SetActiveTimeText(string text) => ShowTime(text != "", time => time.Label.SetText(text));

    void ShowTime(bool show, Action<XCountdown> fill)
    {
        if (gameObject.Find("ActiveTime") is not { } place)
            return;
        var time = place.GetComponentInChildren<XCountdown>(inactiveToo: true)!;
        time.StopCountDown();
        place.SetActive(show);
        if (!show)
            return;
        ShowIconName(false);
        fill(time);
    }

    /// <summary>The text key of a feature's name, which may change with what it offers.</summary>
    internal static string NameOf(string id, JsonTree row) => id switch
    {
        "GROWTH_FUND2" when Player.GetInt("growthFund.canGetFree") == 1 => "word_SuperPackage",
        "THEME_ACTIVITY" => ThemeName(),
        _ => row.GetString("name"),
    };

    static string ThemeName()
    {
        var own = "word_" + Player.GetString("themeActivity.theme_id");
        return LocalizationMgr.Exists(own) ? own : "word_ThemeA";
    }

    static string IconOf(string id, JsonTree row)
    {
        if (!s_changing.TryGetValue(id, out var icon))
            return row.GetString("icon");
        var sprite = icon.Begin + Player.GetString(icon.Property);
        return XStyleMgr.CheckSpriteName(sprite) ? sprite : icon.Usual;
    }
}
