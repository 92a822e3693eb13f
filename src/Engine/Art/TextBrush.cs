using SkiaSharp.HarfBuzz;

namespace Crownmere.Engine;

/// <summary>One entry of the type scale: which voice, how big, which colour, with or without an ink outline.</summary>
public readonly record struct TextStyle(SKTypeface Face, float Size, SKColor Color, float Outline = 0)
{
    public TextStyle In(SKColor color) => this with { Color = color };
    public TextStyle At(float size) => this with { Size = size };
    public TextStyle Inked(float width = 3) => this with { Outline = width };
}

/// <summary>Shapes and draws all text. Text is always placed in a box: it shrinks to fit and never overflows.</summary>
public static class TextBrush
{
    // The alternatives have the same letter widths, so that a layout is equal on every system.
    static readonly SKTypeface Serif = Find("P052", "Palatino Linotype", "Palatino", "TeX Gyre Pagella", "DejaVu Serif");
    static readonly SKTypeface Sans = Find("Nimbus Sans", "Arial", "Helvetica", "Liberation Sans", "DejaVu Sans");

    public static readonly TextStyle
        Title = new(Serif, 25, Palette.BrassLight, 3.5f),
        Heading = new(Serif, 19, Palette.Ink),
        Button = new(Serif, 19, Palette.Vellum, 3),
        Body = new(Sans, 14.5f, Palette.Ink),
        Number = new(Sans, 15, Palette.Vellum, 3),
        Small = new(Sans, 12.5f, Palette.Vellum, 2.5f);

    /// <summary>For scripts that the two voices lack. SkiaSharp's own search for a character finds nothing on Linux.</summary>
    static readonly SKTypeface[] Others = [.. new[]
        {
            "DejaVu Sans", "Segoe UI", "Arial Unicode MS", "Droid Sans Fallback", "Noto Sans CJK SC",
            "Microsoft YaHei", "PingFang SC", "Malgun Gothic", "Noto Sans Thai", "Leelawadee UI",
        }
        .Select(family => SKFontManager.Default.MatchFamily(family, SKFontStyle.Bold)).OfType<SKTypeface>()];

    // Shapers keep a buffer, so every thread that paints has its own.
    [ThreadStatic]
    static Dictionary<SKTypeface, SKShaper>? t_shapers;

    static SKTypeface Find(params string[] families) => families
        .Select(family => SKFontManager.Default.MatchFamily(family, SKFontStyle.Bold))
        .FirstOrDefault(face => face is not null) ?? SKTypeface.Default;

    public static float Width(string text, TextStyle style) => Runs(text, style.Face).Sum(run => Width(run.Part, run.Face, style.Size));

    /// <summary>
    /// Draws one line, centred vertically on its capitals; align 0 = left, 0.5 = centre, 1 = right.
    /// Too long a text shrinks to three quarters, then loses its end.
    /// </summary>
    public static void Draw(SKCanvas canvas, string text, SKRect box, TextStyle style, float align = .5f)
    {
        var width = Width(text, style);
        if (width > box.Width) style = style.At(style.Size * Math.Max(.75f, box.Width / width));
        while (text.Length > 2 && (width = Width(text, style)) > box.Width + 1) text = text.TrimEnd('…')[..^1] + "…";
        var (x, y) = (box.Left + (box.Width - width) * align, box.MidY + style.Size * .345f);
        if (style.Outline > 0)
        {
            using var ink = new SKPaint
            {
                IsAntialias = true, Color = Palette.Ink.Fade(.92f), Style = SKPaintStyle.Stroke,
                StrokeWidth = style.Outline, StrokeJoin = SKStrokeJoin.Round,
            };
            Line(canvas, text, x, y + style.Size * .05f, style, ink);
        }
        using var fill = new SKPaint { IsAntialias = true, Color = style.Color };
        Line(canvas, text, x, y, style, fill);
    }

    static void Line(SKCanvas canvas, string text, float x, float y, TextStyle style, SKPaint paint)
    {
        foreach (var (part, face) in Runs(text, style.Face))
        {
            using var font = new SKFont(face, style.Size) { Edging = SKFontEdging.Antialias, Subpixel = true };
            canvas.DrawShapedText(Shaper(face), part, x, y, SKTextAlign.Left, font, paint);
            x += Width(part, face, style.Size);
        }
    }

    /// <summary>Wraps at spaces and draws the lines from the top of the box; returns the height used.</summary>
    public static float Paragraph(SKCanvas canvas, string text, SKRect box, TextStyle style, float align = 0)
    {
        var lines = new List<string> { "" };
        foreach (var word in text.Split(' '))
        {
            var longer = lines[^1] == "" ? word : lines[^1] + " " + word;
            if (lines[^1] != "" && Width(longer, style) > box.Width) lines.Add(word);
            else lines[^1] = longer;
        }
        var step = style.Size * 1.35f;
        for (var i = 0; i < lines.Count; i++)
            Draw(canvas, lines[i], Brush.Box(box.Left, box.Top + i * step, box.Width, step), style, align);
        return lines.Count * step;
    }

    static float Width(string part, SKTypeface face, float size)
    {
        using var font = new SKFont(face, size);
        return Shaper(face).Shape(part, font).Width;
    }

    static SKShaper Shaper(SKTypeface face)
    {
        t_shapers ??= [];
        return t_shapers.TryGetValue(face, out var shaper) ? shaper : t_shapers[face] = new(face);
    }

    /// <summary>
    /// One typeface for the whole text if any has all its letters, else one for each stretch of letters. Arabic and Hebrew
    /// words get stretches of their own; the order of the stretches stays that of a text written from left to right.
    /// </summary>
    static List<(string Part, SKTypeface Face)> Runs(string text, SKTypeface voice)
    {
        SKTypeface[] faces = [voice, .. Others];
        var mixed = text.Any(Leftward) && text.Any(c => char.IsLetter(c) && !Leftward(c));
        if (!mixed && faces.FirstOrDefault(face => face.ContainsGlyphs(text)) is { } whole) return [(text, whole)];
        var runs = new List<(string Part, SKTypeface Face)>();
        var leftward = false;
        foreach (var letter in text.EnumerateRunes())
        {
            var face = faces.FirstOrDefault(f => f.ContainsGlyph(letter.Value)) ?? voice;
            var turns = Leftward((char)letter.Value) != leftward;
            if (turns) leftward = !leftward;
            if (!turns && runs.Count > 0 && runs[^1].Face == face) runs[^1] = (runs[^1].Part + letter, face);
            else runs.Add((letter.ToString(), face));
        }
        return runs;
    }

    static bool Leftward(char c) => c is >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFEFC';
}
