/*
 * Draws a shield for sprite names such as "crest_12" from the number alone. Add registers the name
 * pattern, and its callback passes the parsed number to Paint. Paint picks from each list by
 * remainder, so reordering or resizing a list changes the arms of existing kingdoms.
 */
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The arms of kingdoms, "crest_12": colours, a division and a sign, all made from the kingdom's number.</summary>
sealed class CrestArt : IRecipes
{
    const float Side = 48;

    static readonly SKColor[] s_colors =
        [Palette.Teal, Palette.Amber, Palette.Crimson, Palette.Sky, Palette.Leaf, Palette.Violet, Palette.Tile, Palette.Slate];

    /// <summary>The part of the shield that has the second colour.</summary>
    static readonly string[] s_divisions =
    [
        "M24 0 H48 V48 H24 Z", "M0 0 H48 V15 H0 Z", "M0 0 H48 L0 48 Z", "M17 0 H31 V48 H17 Z", "M0 30 L24 14 L48 30 V48 H0 Z",
        "M0 16 H48 V32 H0 Z", "M0 0 H24 V24 H48 V48 H24 V24 H0 Z",
    ];

    /// <summary>
    /// The list lengths 8, 7 and 15 share no factor, so combinations repeat only after 840
    /// kingdoms.
    /// </summary>
    static readonly K[] s_signs =
    [
        K.Crown, K.ChessRook, K.Sword, K.Star, K.Anchor, K.Feather, K.Leaf, K.ChessKnight, K.Key, K.Fish, K.WhiteBalanceSunny, K.Paw,
        K.Anvil, K.Flower, K.MoonWaningCrescent,
    ];

    /// <summary>
    /// Six digits at most keep the number within int.
    /// </summary>
    public void Add(SpriteBook.Writer book) => book.AddPattern(@"crest_(\d{1,6})", static match =>
        new(Side, Side, margin: 2, (canvas, box) => Paint(canvas, box, int.Parse(match.Groups[1].Value))));

    static void Paint(SKCanvas canvas, SKRect box, int kingdom)
    {
        // Kingdom 12 gets colour 4 (Leaf), division 5 (the level band) and sign 12 (Anvil).
        var color = s_colors[kingdom % s_colors.Length];
        canvas.Save();
        // Moves before scaling, so the box's offset isn't scaled too.
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / Side, box.Height / Side);
        using var shield = Brush.Svg("M5 3 H43 V24 C43 35 34 42 24 46 C14 42 5 35 5 24 Z");
        using var part = Brush.Svg(s_divisions[kingdom % s_divisions.Length]);
        canvas.Inside(shield, () =>
        {
            canvas.Fill(shield, color.Tone(.1f), color.Tone(-.25f));
            canvas.Fill(part, Palette.Vellum, Palette.Sand);
        });
        // The wider ink goes first and still shows on both sides of the brass.
        canvas.Line(shield, Palette.Ink, 5);
        canvas.Line(shield, Palette.BrassLight, 2);
        var sign = Brush.Box(12, 10, 24, 24);
        // Four shifted copies make a pale rim; the ink sign must come last to cover their middle.
        foreach (var (dx, dy) in (ReadOnlySpan<(float, float)>)[(-1.2f, 0), (1.2f, 0), (0, -1.2f), (0, 1.2f)])
            Icons.Glyph(canvas, s_signs[kingdom % s_signs.Length], sign.Move(dx, dy), Palette.Vellum);
        Icons.Glyph(canvas, s_signs[kingdom % s_signs.Length], sign, Palette.Ink);
        canvas.Restore();
    }
}
