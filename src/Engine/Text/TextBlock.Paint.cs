/*
 * Draws a finished text block onto a canvas in layers, reading the pieces, sizes and settings that
 * the constructor fixed and changing none of them. Paint runs the same pass over the pieces for
 * shadow, ink and fill, differing only in offset, colour and stroke, and then sets the pictures.
 * Each pass builds its glyphs through Letters, and the fill takes its colour from ColorOf, which
 * judges from the effect and the block's own colour whether the ground is light or dark.
 */
namespace Crownmere.Engine;

public sealed partial class TextBlock
{
    /// <summary>
    /// Hues are worked out once here, so Calm only has to compare numbers.
    /// </summary>
    static readonly (float Hue, SKColor Color)[] s_strong = [.. new[]
        { Palette.Crimson, Palette.Amber, Palette.Leaf, Palette.Teal, Palette.Sky, Palette.Violet }.Select(static color =>
            (HueOf(color), color))];

    /// <summary>How far ink and shadow reach beyond the box.</summary>
    public float Margin => MathF.Ceiling(Ink / 2 + Math.Max(MathF.Abs(m_settings.EffectX), MathF.Abs(m_settings.EffectY))
        + FittedSize * .12f + 1);

    /// <summary>Both outline effects mean the same even ink; a given width comes first.</summary>
    float Ink => m_settings.Outline > 0 || m_settings.Effect is not (TextEffect.Outline or TextEffect.Outline8) ? m_settings.Outline
        : 2 * Math.Max(1, Math.Max(MathF.Abs(m_settings.EffectX), MathF.Abs(m_settings.EffectY)));

    /// <summary>Paints with the upper left corner of the text's box at 0, 0.</summary>
    public void Paint(SKCanvas canvas)
    {
        if (m_settings.Effect == TextEffect.Shadow)
            Pass(canvas, m_settings.EffectX, m_settings.EffectY, _ => m_settings.OutlineColor, 0);
        // The stroke is centred on the letter's edge and the fill covers its inner half, so about
        // Ink / 2 shows outside. This pass must therefore come before the fill.
        if (Ink > 0) Pass(canvas, 0, FittedSize * .05f, _ => m_settings.OutlineColor, Ink);
        Pass(canvas, 0, 0, ColorOf, 0);
        foreach (var piece in m_pieces)
            if (piece.Run.Style.Picture is { } name) Pictures(canvas, piece, name);
    }

    /// <summary>
    /// A stroke of 0 fills the letters; anything above draws only their edges, that wide.
    /// </summary>
    void Pass(SKCanvas canvas, float dx, float dy, Func<LetterStyle, SKColor> color, float stroke)
    {
        foreach (var piece in m_pieces)
        {
            // A piece has no glyphs if its letters belong to a glyph that counts for a letter on
            // another line.
            if (piece.Glyphs.Count == 0 || piece.Run.Style.Picture is not null) continue;
            using var paint = new SKPaint
            {
                IsAntialias = true, Color = color(piece.Run.Style), StrokeWidth = stroke, StrokeJoin = SKStrokeJoin.Round,
                Style = stroke > 0 ? SKPaintStyle.Stroke : SKPaintStyle.Fill,
            };
            var x = piece.X + dx;
            // The baseline lies half a capital below the middle of the line box: at size 20 that
            // is 20 * (.6 + .345) = 18.9 below the line's top.
            var y = piece.Line * m_step + FittedSize * (LineBox / 2 + HalfCapital) + dy;
            using var letters = Letters(piece);
            canvas.DrawText(letters, x, y, paint);
            if (piece.Run.Style.Underline) Rule(y + FittedSize * .12f);
            if (piece.Run.Style.Strike) Rule(y - FittedSize * .26f);

            void Rule(float at)
            {
                // Half the height of the bar, since it is laid on both sides of the given height.
                var thick = FittedSize * .035f + stroke / 2;
                canvas.DrawRect(new(x - stroke / 2, at - thick, x + piece.Width + stroke / 2, at + thick), paint);
            }
        }
    }

    void Pictures(SKCanvas canvas, Piece piece, string name)
    {
        // Must match the advance that shaping gave each picture, or pictures would drift from the
        // letters beside them.
        var size = FittedSize * ShapedText.PictureWidth;
        for (var i = 0; i < piece.Glyphs.Count; i++)
            SpriteBook.Find(name)!.Paint(canvas,
                Brush.Box(piece.X + i * size, piece.Line * m_step + (FittedSize * LineBox - size) / 2, size, size).Inset(size * .06f));
    }

    SKTextBlob Letters(Piece piece)
    {
        using var font = new SKFont(piece.Run.Typeface, FittedSize, skewX: piece.Run.Style.Italic ? -.2f : 0)
        {
            Edging = SKFontEdging.Antialias, Subpixel = true, Hinting = SKFontHinting.None,
        };
        var ids = new ushort[piece.Glyphs.Count];
        var places = new SKPoint[piece.Glyphs.Count];
        var x = 0f;
        for (var i = 0; i < ids.Length; i++)
        {
            // The glyph's own offset moves only this glyph; the next one starts from the advance
            // alone.
            var glyph = piece.Glyphs[i];
            (ids[i], places[i]) = (glyph.Id, new((x + glyph.X) * FittedSize, glyph.Y * FittedSize));
            x += glyph.Advance;
        }
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(ids, font, places);
        return builder.Build()!;
    }

    /// <summary>
    /// The same colour stands on pages and on dark plates: here it turns as dark or as light as its ground asks for. Light letters have ink
    /// around them or a shadow, dark ones never, so the text knows where it stands.
    /// </summary>
    SKColor ColorOf(LetterStyle style)
    {
        const float Cream = 0.8f, Sand = 0.7f;
        var isPlain = Ink == 0 && m_settings.Effect == TextEffect.None;
        // The block's colour decides this, not the tag's, so all runs of a block agree about their
        // ground.
        var isOnPage = isPlain && Light(Calm(m_settings.Color)) < Sand;
        // Cream means "nothing special".
        if (isOnPage && style.Color is { } own && Light(own) > Cream)
            return Calm(m_settings.Color).ReadOn(Palette.Parchment).WithAlpha(own.Alpha);
        var color = Calm(style.Color ?? m_settings.Color);
        return color.ReadOn(isOnPage ? Palette.Parchment : Palette.Grape);
    }

    /// <summary>A glaring colour becomes the nearest one of the palette.</summary>
    static SKColor Calm(SKColor color)
    {
        color.ToHsv(out var hue, out var strength, out var value);
        // Pale and dark colours stay as they are. Hues are compared around the circle: 350 and 10
        // differ by 340, which gives 180 - |180 - 340| = 20.
        return strength < 85 || value < 60 ? color
            : s_strong.MinBy(one => 180 - Math.Abs(180 - Math.Abs(one.Hue - hue))).Color.WithAlpha(color.Alpha);
    }

    static float HueOf(SKColor color)
    {
        color.ToHsv(out var hue, out _, out _);
        return hue;
    }

    /// <summary>
    /// Perceived brightness from 0 to 1, as the weights add up to 1; alpha has no part in it.
    /// </summary>
    static float Light(SKColor color) => (color.Red * .3f + color.Green * .59f + color.Blue * .11f) / 255;
}
