/*
 * Draws the picture "hallow_shrine" for the sprite book. Add hands Shrine over as the recipe, and
 * Shrine paints from back to front, so each later shape covers the earlier ones.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The shrine that holds the hallows.</summary>
sealed class HallowArt : IRecipes
{
    const float Width = 570, Height = 330;

    public void Add(SpriteBook.Writer book)
    {
        book.Add("hallow_shrine", Width, Height, Shrine);
    }

    /// <summary>Columns around a beam of light.</summary>
    static void Shrine(SKCanvas canvas, SKRect box)
    {
        Frames.Scene(canvas, box, Width, Height, () =>
        {
            using var whole = Brush.Rect(Brush.Box(0, 0, Width, Height));
            canvas.Fill(whole, Palette.Violet.Tone(-.6f), Palette.Ink);
            using (var beam = Brush.Svg("M245 0 L325 0 L400 330 L170 330 Z"))
                canvas.Fill(beam, Palette.Glow.Fade(.5f), Palette.Glow.Fade(.05f));
            canvas.Glow(Width / 2, 150, 170, Palette.Glow.Fade(.5f));
            // Remainders scatter the dots the same way at every drawing: x stays within 170 to
            // 399, y within 20 to 279. Dot 5 lies at 170 + 305 % 230 = 245 and 20 + 215 = 235.
            for (var i = 0; i < 40; i++)
                canvas.Dot(170 + i * 61 % 230, 20 + i * 43 % 260, 1 + i % 3 * .8f, Palette.Glow.Fade(.3f + i % 4 * .15f));
            // Left edges, mirrored about the middle: 570 - 44 - 28 = 498.
            foreach (var x in (ReadOnlySpan<float>)[28, 118, 408, 498])
            {
                using var shaft = Brush.Rect(Brush.Box(x, 0, 44, 300));
                canvas.Fill(shaft, Palette.Stone.Tone(-.3f), Palette.Stone.Tone(-.65f), across: true);
                // Begins 10 above the shaft's end and is drawn later, so it hides the seam.
                using var foot = Brush.Round(Brush.Box(x - 8, 290, 60, 26), 4);
                canvas.Fill(foot, Palette.Stone.Tone(-.25f), Palette.Stone.Tone(-.55f));
                canvas.Line(foot, Palette.Ink, 2);
            }
        });
    }
}
