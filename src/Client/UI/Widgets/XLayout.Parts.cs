/*
 * Creates the single parts of a layout: texts, sprites, widgets and buttons. Most methods look up
 * a style key with Text to get a template name, let Make build the part under this object, and
 * hand it to Take, which records and arranges it. They return the layout itself so that calls can
 * be chained, and the out parameter gives the part, which is null if none was made.
 */
namespace Crownmere;

/// <remarks>
/// What a layout can hold. The style names the template of each part; the parts lie in the folder of styled pieces. Without a
/// template nothing is added.
/// </remarks>
public partial class XLayout
{
    public XLayout AddText(string text) => AddText(text, out _);

    public XLayout AddText(string text, out Label? label) => AddText(text, "lbl_style", out label);

    public XLayout AddText(string text, string labl_style, out Label? label) // sic
    {
        // The argument is a style key, not a template name; AddText without one uses "lbl_style".
        label = Make<Label>(Text(labl_style));
        label.SetText(Coloured(text));
        return Take(label);
    }

    public XLayout AddTextKey(string key) => AddTextKey(key, out _);

    public XLayout AddTextKey(string key, out Label? label) => AddText(Localization.Get(key), out label);

    public XLayout AddAtlasSprite(string name) => AddAtlasSprite(name, out _);

    public XLayout AddAtlasSprite(string name, out Sprite sprite)
    {
        // Built without a template, so this part is added whatever the style says. The sprite is
        // set before Take, because Take arranges by the parts' widths and heights.
        sprite = new GameObject(name, gameObject) { Layer = gameObject.Layer }.AddComponent<Sprite>();
        sprite.Depth = NextDepth(gameObject);
        sprite.SetSpriteNameAndAdjust(name);
        return Take(sprite);
    }

    public XLayout AddSprite(string sprite_style) => AddSprite(sprite_style, out _);

    public XLayout AddSprite(string sprite_style, out Sprite? sprite) => Take(sprite = Make<Sprite>(Text(sprite_style)));

    public XLayout Add2DSprite(string sprite_style, out XSpriteTexture? sprite) => Take(sprite = Make<XSpriteTexture>(Text(sprite_style)));

    public XLayout AddWidget(string widget_style, out Widget? widget) => Take(widget = Make<Widget>(Text(widget_style)));

    /// <summary>A sheet about something on the world map, on a row of its own.</summary>
    public XLayout AddWorldResourcePanel(string style, out Widget? panel)
    {
        // Returns this layout and not the new row, so a chained call adds below the panel instead
        // of beside it.
        AddHorizontal().AddWidget(style, out panel);
        return this;
    }

    public XLayout AddWorldBuildPanel(string style, out Widget? panel) => AddWorldResourcePanel(style, out panel);

    public XLayout AddButton(string text, out Button? btn)
    {
        // btn_style already holds the template name, so it is not looked up again. The text is a
        // localization key.
        btn = Make<Button>(btn_style);
        btn.SetTextKey(text);
        return Take(btn?.GetComponent<Widget>());
    }

    public XLayout AddButton(string text, Action<GameObject> cb)
    {
        AddButton(text, out var btn);
        btn.SetListener(cb);
        return this;
    }

    public XLayout AddStyleButton(string style, out Button? btn)
    {
        // Here the argument is the template name itself, unlike in AddSprite and AddWidget, where
        // it is a key.
        btn = Make<Button>(style);
        return Take(btn?.GetComponent<Widget>());
    }

    T? Make<T>(string template) where T : class => template == "" ? null : XStyleMgr.AddWidget<T>(gameObject, template);

    /// <summary>
    /// A missing part is passed over so that a chain goes on unbroken. Otherwise this layout is
    /// arranged at once, with everything below it but not the layouts around it.
    /// </summary>
    XLayout Take(Widget? part)
    {
        if (part is null)
            return this;
        m_children.Add(part);
        Layout();
        return this;
    }
}
