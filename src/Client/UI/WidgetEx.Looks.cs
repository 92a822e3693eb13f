namespace Crownmere;

/// <remarks>Texts, grey and taken states, and the red dots that say that something waits.</remarks>
public static partial class WidgetEx
{
    const string RedPoint = "point";

    /// <summary>Shows the text of a text key; an empty key leaves the label as it is.</summary>
    public static void SetTextKey(this Label? label, string? key)
    {
        if (!string.IsNullOrEmpty(key) && label.IsAlive())
            label.SetText(Localization.Get(key));
    }

    /// <summary>Shows the text of a text key on the first label of a button.</summary>
    public static void SetTextKey(this Button? btn, string? text) => LabelOf(btn).SetTextKey(text);

    public static void SetText(this Label? label, string? text)
    {
        if (label.IsAlive())
            label.Text = label.gameObject.GetComponent<WindowTitle>() is null ? text ?? "" : WindowTitle.Of(text ?? "");
    }

    public static void SetText(this Button? btn, string? text) => LabelOf(btn).SetText(text);

    /// <summary>A number as all screens write it: "1,000".</summary>
    public static void SetInt(this Label? label, long n) => label.SetText(XUtil.ToFormatString(n, 1));

    /// <summary>Greys a widget and those below it, as far as each lies directly on the one before. Red dots stay red.</summary>
    public static void SetGrey(this Widget? uiwidget, bool b)
    {
        if (!uiwidget.IsAlive())
            return;
        uiwidget.Grey = b;
        var children = uiwidget.gameObject.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Name != RedPoint)
                children[i].GetComponent<Widget>().SetGrey(b);
        }
    }

    /// <summary>Greys a widget and the named ones below it.</summary>
    public static void SetGrey(this Widget? uiwidget, bool grey, string[]? childrenNameArray)
    {
        uiwidget.SetGreyWithoutChild(grey);
        foreach (var name in childrenNameArray ?? [])
            Elements.Find<Widget>(uiwidget.Alive()?.gameObject, name).SetGreyWithoutChild(grey);
    }

    public static void SetGreyWithoutChild(this Widget? uiwidget, bool b)
    {
        if (uiwidget.IsAlive())
            uiwidget.Grey = b;
    }

    /// <summary>Shows a button as iron while what it does isn't possible. It still answers to a click, which should say why.</summary>
    public static void SetPossible(this GameObject? button, bool isPossible) => button.Alive()?.GetComponent<Widget>().SetGrey(!isPossible);

    /// <summary>Shows or hides the red dot on an object that has one.</summary>
    public static void SetGuidePoint(this GameObject? go, bool b) => go.Alive()?.Find(RedPoint)?.SetActive(b);

    public static void SetGuidePoint(this Component? btn, bool b) => btn.Alive()?.gameObject.SetGuidePoint(b);

    /// <summary>Shows a number in the red dot of an object; below 1 the dot hides.</summary>
    public static void SetGuideCount(this GameObject? go, int count)
    {
        go.SetGuidePoint(count >= 1);
        if (count >= 1)
            go.Alive()?.Find(RedPoint)?.FindComponent<Label>().SetInt(count);
    }

    public static void SetGuideCount(this Component? btn, int count) => btn.Alive()?.gameObject.SetGuideCount(count);

    /// <summary>A button that can be used shows its plate; one that can't is only its text.</summary>
    public static void SetTakeState(this Button? btn, bool b, string? text = null)
    {
        if (!btn.IsAlive() || btn.GetComponent<Sprite>() is not { } sprite)
        {
            GlobalManager.LogError("The btn sprite not found");
            return;
        }
        sprite.Enabled = b;
        btn.IsEnabled = b;
        if (text is not null && TakeLabel(btn) is { } label)
            label.Text = text;
    }

    public static void SetTakeState(this Button? btn, bool b, string? text, Color color)
    {
        btn.SetTakeState(b, text);
        if (TakeLabel(btn) is { } label)
            label.Color = color;
    }

    /// <summary>Limits a field as the table "text_length" says, if it does; the limit that holds now.</summary>
    public static int SetInputCharacterLimitByCfg(this TextInput input, string text_key)
    {
        if (ConfigManager.GetConfig("text_length", text_key)?.GetInt("length") is >= 1 and var length)
            input.CharacterLimit = length;
        return input.CharacterLimit;
    }

    static Label? LabelOf(Button? btn) => btn.Alive()?.gameObject.FindComponent<Label>();

    static Label? TakeLabel(Button? btn)
    {
        var label = LabelOf(btn);
        if (label is null)
            GlobalManager.LogError("The btn label not found");
        return label;
    }
}
