namespace Crownmere.Engine;

/// <summary>
/// The colours that all pictures are painted with; variants come from <see cref="Tone"/>. Figures wear those of <see cref="Dyes"/> too.
/// </summary>
public static class Palette
{
    public static readonly SKColor
        // Aubergine: outlines, frames, dark panels.
        Ink = Hex(0x1B1126), Plum = Hex(0x2C1D3C), Grape = Hex(0x412C57), Heather = Hex(0x6A4C86),
        // Brass: rims, dividers, titles.
        Brass = Hex(0xC98F42), BrassLight = Hex(0xF5D58A),
        // Vellum: pages and light text.
        Vellum = Hex(0xF8ECD2), Parchment = Hex(0xEAD7B2), Sand = Hex(0xCDB083), Umber = Hex(0x6B4A33),
        // Accents: what a colour means is the same on every screen.
        Teal = Hex(0x1E9088), Amber = Hex(0xF0A22E), Crimson = Hex(0xCF3348), Leaf = Hex(0x5D9E36),
        Sky = Hex(0x3F86D9), Violet = Hex(0x9A52DC), Iron = Hex(0x8A90A3),
        // Land and building materials.
        Grass = Hex(0x86A847), Meadow = Hex(0xA3BC55), Forest = Hex(0x3F7A48), Earth = Hex(0xC49A62),
        Water = Hex(0x3C97AE), Snow = Hex(0xE9EEF3), Dune = Hex(0xE4C07A), Rock = Hex(0x9C94A0),
        Stone = Hex(0xC9BBA8), Plaster = Hex(0xF0DDBB), Wood = Hex(0x9A6238), Straw = Hex(0xDDB04E),
        Tile = Hex(0xC4553A), Slate = Hex(0x5A6E9E), Glow = Hex(0xFFD873);

    /// <summary>The least contrast of letters to what is behind them.</summary>
    public const float Readable = 4.5f;

    static readonly SKColor[] Qualities = [Iron, Iron, Leaf, Sky, Violet, Amber, Crimson];

    static readonly SKColor Sunlight = Hex(0xFFF3C9), Dusk = Hex(0x2A1745);

    /// <summary>Quality 1 to 6. Shown twice: by this colour and by the number of gems on the frame.</summary>
    public static SKColor Quality(int quality) => Qualities[Math.Clamp(quality, 0, Qualities.Length - 1)];

    /// <summary>A colour by its name, or null; "Crimson-25" is a quarter darker, "Crimson+25" lighter.</summary>
    public static SKColor? Find(string name)
    {
        var end = name.IndexOfAny(['-', '+']);
        return typeof(Palette).GetField(end < 0 ? name : name[..end])?.GetValue(null) is not SKColor color ? null
            : end < 0 ? color : color.Tone(int.Parse(name[end..]) / 100f);
    }

    static SKColor Hex(uint rgb) => new(0xFF000000 | rgb);

    /// <summary>The one way to lighten (toward warm sun, 0..1) or darken (toward violet dusk, -1..0) a colour.</summary>
    public static SKColor Tone(this SKColor c, float t) => t >= 0 ? c.Mix(Sunlight, t) : c.Mix(Dusk, -t);

    /// <summary>The colour as letters can have it on a ground: as much lighter or darker as it takes to be read.</summary>
    public static SKColor ReadOn(this SKColor color, SKColor ground)
    {
        var way = Luminance(ground) < 0.18f ? 0.05f : -0.05f;
        var readable = color;
        for (var step = 1; step <= 20 && Contrast(readable, ground) < Readable; step++)
            readable = color.Tone(step * way);
        return readable;
    }

    /// <summary>From 1, the same, to 21, black on white.</summary>
    public static float Contrast(SKColor one, SKColor other)
    {
        var (a, b) = (Luminance(one), Luminance(other));
        return (Math.Max(a, b) + 0.05f) / (Math.Min(a, b) + 0.05f);
    }

    static float Luminance(SKColor color)
    {
        return 0.2126f * Linear(color.Red) + 0.7152f * Linear(color.Green) + 0.0722f * Linear(color.Blue);

        static float Linear(byte part) => part <= 10 ? part / 3295f : MathF.Pow((part / 255f + 0.055f) / 1.055f, 2.4f);
    }

    public static SKColor Mix(this SKColor a, SKColor b, float t) => new(
        (byte)(a.Red + (b.Red - a.Red) * t), (byte)(a.Green + (b.Green - a.Green) * t), (byte)(a.Blue + (b.Blue - a.Blue) * t), a.Alpha);

    public static SKColor Fade(this SKColor c, float alpha) => c.WithAlpha((byte)(255 * alpha));
}
