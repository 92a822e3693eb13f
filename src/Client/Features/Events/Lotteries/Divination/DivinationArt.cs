/*
 * Draws the two faces of a divination card in code and registers them as sprites of one size, 138
 * by 172. Each face is built from the bottom up, as later strokes cover earlier ones: the sheet, a
 * glow, then a ring of rays. The back adds a golden moon in the middle of its ring.
 */
using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <summary>The pictures of the divination: both faces of a card.</summary>
sealed class DivinationArt : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        book.Add("tarot_back", new SpriteRecipe(138, 172, Back));
        book.Add("tarot_front", new SpriteRecipe(138, 172, Front));
    }

    static void Back(SKCanvas canvas, SKRect box)
    {
        Sheet(canvas, box, Palette.Grape, Palette.Plum);
        var (x, y) = (box.MidX, box.Top + box.Height * 0.4f);
        canvas.Glow(x, y, box.Width * 0.42f, Palette.Violet.Fade(0.8f));
        Rays(canvas, x, y, box.Width, Palette.BrassLight);
        Icons.Pin(canvas, MaterialIconKind.MoonWaningCrescent, SKRect.Create(x - 28, y - 28, 56, 56), Finish.Gold);
    }

    static void Front(SKCanvas canvas, SKRect box)
    {
        Sheet(canvas, box, Palette.Vellum, Palette.Parchment);
        canvas.Glow(box.MidX, box.MidY, box.Width * 0.45f, Palette.Violet.Fade(0.28f));
        Rays(canvas, box.MidX, box.MidY, box.Width, Palette.Brass.Fade(0.6f));
    }

    static void Rays(SKCanvas canvas, float x, float y, float width, SKColor color)
    {
        const int Count = 12;
        for (var ray = 0; ray < Count; ray++)
        {
            // Twelve rays stand 30 degrees apart, long and short by turns. At width 138 they begin
            // 34.5 from the centre and end at about 49.7 or 42.8.
            var (sin, cos) = MathF.SinCos(ray * MathF.Tau / Count);
            var (from, to) = (width * 0.25f, width * (ray % 2 == 0 ? 0.36f : 0.31f));
            canvas.Line(x + cos * from, y + sin * from, x + cos * to, y + sin * to, color, 2.5f);
        }
    }

    static void Sheet(SKCanvas canvas, SKRect box, SKColor top, SKColor bottom)
    {
        // The inset of 3 keeps the outer stroke, which reaches 1.75 beyond its path, inside the
        // box.
        using var edge = Brush.Round(box.Inset(3), 12);
        using var line = Brush.Round(box.Inset(10), 7);
        canvas.Shadow(edge, 2, 3);
        canvas.Fill(edge, top, bottom);
        canvas.Line(edge, Palette.Brass, 3.5f);
        canvas.Line(line, Palette.Brass.Fade(0.7f), 1.5f);
    }
}
