namespace Crownmere.Engine;

/// <summary>The type scale of the game by name. A style may be followed by changes: "body 16 Crimson".</summary>
public static class TextStyles
{
    const float ReadWithEase = 18;

    static readonly Dictionary<string, TextSettings> s_styles = new()
    {
        ["title"] = New(Voice.Serif, 25, Palette.BrassLight, 3.5f),
        ["heading"] = New(Voice.Serif, 19, Palette.Ink),
        ["button"] = New(Voice.Serif, 19, Palette.Vellum, 3),
        ["body"] = New(Voice.Sans, 14.5f, Palette.Ink),
        ["number"] = New(Voice.Sans, 15, Palette.Vellum, 3),
        ["small"] = New(Voice.Sans, 12.5f, Palette.Vellum, 2.5f),
        ["note"] = New(Voice.Sans, 12.5f, Palette.Umber),
        ["light"] = New(Voice.Sans, 14.5f, Palette.Vellum, 2.5f),
    };

    public static TextSettings Find(string? text)
    {
        var parts = (text ?? "body").Split(' ');
        if (!s_styles.TryGetValue(parts[0], out var style)) throw new LayoutException($"no text style \"{parts[0]}\"");
        foreach (var part in parts.Skip(1))
            style = char.IsAsciiDigit(part[0]) ? style with { Size = LayoutValues.Numbers(part)[0] }
                : part == "plain" ? style with { Outline = 0 }
                : style with { Color = LayoutValues.Colour(part).ToSkia() };
        return style.Voice == Voice.Sans ? style with { Size = Readable(style.Size) } : style;
    }

    /// <summary>Small plain words grow toward a size that can be read on a telephone, the smallest most.</summary>
    static float Readable(float size) => size + Math.Max(0, ReadWithEase - size) * 0.4f;

    static TextSettings New(Voice voice, float size, SKColor color, float outline = 0) => new("", voice, size, color) { Outline = outline };
}
