/*
 * Paints the wheel, its hub and its pointer with SkiaSharp, so that no image files are needed for
 * them. Add enters each under its name, with a width, a height and the method that draws it. The
 * methods take their measures from the box they are given and paint from back to front: each
 * smaller disc covers the middle of the one before, and what stays visible of the lower ones are
 * rings.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The pictures of a newcomer's events, and the wheel of gems.</summary>
sealed class CelebrationArt : IRecipes
{
    const int Slots = 12;

    public void Add(SpriteBook.Writer book)
    {
        book.Add("gem_wheel", new SpriteRecipe(492, 492, Wheel));
        book.Add("wheel_hub", new SpriteRecipe(150, 150, Hub));
        book.Add("wheel_pointer", new SpriteRecipe(44, 58, Pointer));
    }

    /// <summary>A disc of twelve fields in two colours, with a rim of brass and a stud between each two.</summary>
    static void Wheel(SKCanvas canvas, SKRect box)
    {
        var x = box.MidX;
        var y = box.MidY;
        var radius = box.Width / 2;
        canvas.Dot(x, y, radius, Palette.Ink);
        canvas.Dot(x, y, radius - 4, Palette.Brass);
        canvas.Dot(x, y, radius - 8, Palette.Brass.Tone(0.35f));
        canvas.Dot(x, y, radius - 16, Palette.Ink);
        // The fields reach to 18 inside the edge, so 2 of the ink disc, which ends at 16, stay
        // visible around them.
        var disc = SKRect.Create(x - radius + 18, y - radius + 18, 2 * radius - 36, 2 * radius - 36);
        for (var i = 0; i < Slots; i++)
        {
            const float Width = 360f / Slots;
            using var field = new SKPath();
            field.MoveTo(x, y);
            // Skia counts degrees clockwise from the right, hence the -90 to begin at the top. The
            // half field taken off centres field 0 there: it runs from -105 to -75, and field 1
            // follows clockwise.
            field.ArcTo(disc, (i - 0.5f) * Width - 90, Width, false);
            field.Close();
            canvas.Fill(field, i % 2 == 0 ? Palette.Violet.Tone(-0.25f) : Palette.Vellum);
            canvas.Line(field, Palette.Brass, 2);
            // The border after field i, clockwise from the top, which is why x takes the sine and
            // y the negative cosine. For i = 0 it lies at 15 degrees.
            var angle = (i + 0.5f) * Width * MathF.PI / 180;
            canvas.Dot(x + (radius - 12) * MathF.Sin(angle), y - (radius - 12) * MathF.Cos(angle), 6, Palette.Ink);
            canvas.Dot(x + (radius - 12) * MathF.Sin(angle), y - (radius - 12) * MathF.Cos(angle), 4.5f, Palette.Glow);
        }
        canvas.Glow(x, y, radius * 0.7f, Palette.Glow.Fade(0.35f));
    }

    static void Hub(SKCanvas canvas, SKRect box)
    {
        var x = box.MidX;
        var y = box.MidY;
        var radius = box.Width / 2;
        canvas.Dot(x, y, radius, Palette.Ink);
        canvas.Dot(x, y, radius - 4, Palette.Brass);
        canvas.Dot(x, y, radius - 12, Palette.Ink);
        canvas.Dot(x, y, radius - 15, Palette.Crimson.Tone(-0.1f));
        canvas.Oval(x, y - radius * 0.3f, radius * 0.6f, radius * 0.32f, Palette.Crimson.Tone(0.25f));
    }

    static void Pointer(SKCanvas canvas, SKRect box)
    {
        using var gem = Brush.Poly(new(box.MidX, box.Bottom), new(box.Left, box.Top + 20), new(box.Left + 10, box.Top),
            new(box.Right - 10, box.Top), new(box.Right, box.Top + 20));
        canvas.Fill(gem, Palette.Crimson.Tone(0.3f), Palette.Crimson.Tone(-0.2f));
        // The wide dark line goes first. The narrow one over it leaves 2 of the dark visible on
        // either side.
        canvas.Line(gem, Palette.Ink, 7);
        canvas.Line(gem, Palette.BrassLight, 3);
    }
}
