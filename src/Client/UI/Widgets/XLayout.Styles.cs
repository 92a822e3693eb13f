namespace Crownmere;

/// <remarks>
/// How a layout looks: what code set on it, else its own style, else that of the layouts around it, else the style "default" of
/// the table "css".
/// </remarks>
public partial class XLayout
{
    const int NoLimit = int.MaxValue;

    JsonTree? m_css;
    Pivot? m_align;
    bool? m_autoAdjustSize, m_adjustWidget;
    Vector2? m_minSize;
    Color? m_textColor;

    /// <summary>The style in force.</summary>
    public JsonTree css => m_css ?? parentLayout?.css ?? Default;

    public string m_cssTag { get; private set; } = "";

    public Pivot align
    {
        get => m_align ?? (Enum.TryParse<Pivot>(Text("align"), true, out var pivot) ? pivot : Pivot.Left);
        set => m_align = value;
    }

    /// <summary>The layout takes the size of its parts, within the limits.</summary>
    public bool auto_adjust_size
    {
        get => m_autoAdjustSize ?? Style("auto_adjust_size").GetBool("auto_adjust_size", true);
        set => m_autoAdjustSize = value;
    }

    /// <summary>Parts grow to the smallest size.</summary>
    public bool adjust_widget
    {
        get => m_adjustWidget ?? Style("adjust_widget").GetBool("adjust_widget");
        set => m_adjustWidget = value;
    }

    public Vector2 min_size
    {
        get => m_minSize ?? new(Number("min_width"), Number("min_height"));
        set => m_minSize = value;
    }

    public Vector2 max_size => new(Number("max_width", NoLimit), Number("max_height", NoLimit));

    public int font_size => Number("font_size");

    public string overflow => Text("overflow", nameof(Engine.Overflow.ShrinkContent));

    public int lbl_max_lines => Number("lbl_max_lines", 10);

    public int padding => Number("padding");

    public int margin => Number("margin");

    public string lbl_style => Text("lbl_style");

    public string btn_style => Text("btn_style");

    static JsonTree Default => XStyleMgr.GetCSS("default") ?? JsonTree.Empty;

    public XLayout SetCSSTag(string tag)
    {
        (m_cssTag, m_css) = (tag, XStyleMgr.GetCSS(tag));
        return this;
    }

    public XLayout SetAlign(Pivot align)
    {
        m_align = align;
        return this;
    }

    /// <summary>Texts that are added from now on have this colour.</summary>
    public XLayout BeginColor(string clr)
    {
        m_textColor = XColorTable.NameToColor(clr);
        return this;
    }

    public void EndColor() => m_textColor = null;

    void ResetStyle() => (m_css, m_cssTag, m_align, m_autoAdjustSize, m_adjustWidget, m_minSize, m_textColor) =
        (null, "", null, null, null, null, null);

    /// <summary>
    /// The nearest style that says something about a matter. Styles are shared, so what stands behind one is looked up for each
    /// layout anew and never written into it.
    /// </summary>
    JsonTree Style(string key)
    {
        for (var at = this; at is not null; at = at.parentLayout)
        {
            if (at.m_css?.GetObject(key) is not null)
                return at.m_css;
        }
        return Default;
    }

    int Number(string key, int absent = 0) => Style(key).GetInt(key, absent);

    string Text(string key, string absent = "") => Style(key).GetString(key, absent)!;

    string Coloured(string text)
    {
        if (m_textColor is null && Text("text_color") is { Length: > 0 } name)
            m_textColor = XColorTable.NameToColor(name);
        return m_textColor is { } color ? $"{XColorTable.ColorToBBCode(color)}{text}[-]" : text;
    }

    void Dress(Label label, bool adjusts, int mostWidth)
    {
        label.Pivot = align;
        if (font_size > 0)
            label.FontSize = font_size;
        if (!adjusts)
            return;
        if (Enum.TryParse<Overflow>(overflow, out var mode))
            label.Overflow = mode;
        if (label.Overflow == Engine.Overflow.ResizeFreely)
            label.OverflowWidth = mostWidth == NoLimit ? 0 : mostWidth;
        label.MaxLines = lbl_max_lines;
    }
}
