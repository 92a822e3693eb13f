namespace Crownmere;

/// <summary>The part "ruler": who rules, and what his own title brings.</summary>
static class Ruler
{
    const string Nobody = "image_huisetouxiang";

    /// <param name="ruler">His card; null while nobody rules.</param>
    /// <param name="title">What he is.</param>
    /// <param name="picture">The picture of his title.</param>
    public static void Show(XUI screen, JsonTree? ruler, string title, string picture, string effects)
    {
        screen.xLabel("KingTitle/Sprite/Label").SetText(title);
        screen.xWidget<Sprite>("TitleIcon").SetSpriteName(picture, 30, 30);
        screen.xLabel("KingName").SetText(ruler is null ? Localization.Get("court_nobody") : NameOf(ruler));
        ShowFace(screen.xWidget<XLordHeadIcon>("KingIcon"), ruler);
        screen.xLabel("Effects").SetText(effects);
    }

    /// <summary>A name with the short one of the lord's alliance before it.</summary>
    public static string NameOf(JsonTree lord) => XPlayerName.WithTag(lord.GetString("gSN"), lord.GetString("name"));

    public static void ShowFace(XLordHeadIcon? head, JsonTree? lord)
    {
        if (lord is null)
            head?.SetIcon(Nobody);
        else
            head?.SetHead2(lord.GetString("head"), lord.GetString("uid"), lord.GetInt("p_head"),
                lord.GetString("headBox"), lord.GetString("lordShow"));
    }
}
