/*
 * Paints the picture "image_awakening" for the sprite book. The glows come before the crystals and
 * the specks last, so the crystals stand dark against the light.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The cave where heroes dream: crystals in the dark, and light from below.</summary>
sealed class AwakeningArt : IRecipes
{
    const float Width = 588, Height = 220;

    public void Add(SpriteBook.Writer book) => book.Add("image_awakening", Width, Height, static (canvas, box) =>
    {
        Frames.Scene(canvas, box, Width, Height, () =>
        {
            using var cave = Brush.Rect(Brush.Box(0, 0, Width, Height));
            canvas.Fill(cave, Palette.Ink, Palette.Teal.Tone(-.55f));
            canvas.Glow(Width / 2, 92, 250, Palette.Teal.Tone(.15f).Fade(.6f));
            canvas.Glow(Width / 2, 92, 120, Palette.Glow.Fade(.5f));
            for (var i = 0; i < 15; i++)
            {
                // Runs from -6 to 596, so the rows reach past both edges and leave no gap.
                var x = i * 43 - 6;
                // Crystals near the middle are 24 shorter, which leaves the glow open. For i = 5,
                // x is 209 and the height 34 + 185 % 52 - 24 = 39.
                var tall = 34 + i * 37 % 52 - (x is > 170 and < 420 ? 24 : 0);
                Crystal(canvas, x, Height - 8, tall, i % 3 == 0 ? Palette.Violet : Palette.Water);
                // A height below 0 turns the shape over: for tall = 39 the tip lies at about y =
                // 24, under a foot at 0.
                Crystal(canvas, x + 18, 0, -tall * .62f, Palette.Heather.Tone(-.3f));
            }
            for (var i = 0; i < 34; i++)
                canvas.Dot(i * 97 % Width, 20 + i * 41 % 170, 1 + i % 3 * .6f, Palette.Snow.Fade(.35f + i % 3 * .2f));
        });
    });

    /// <summary>Stands on the floor, or hangs from above when it is less than 0 high.</summary>
    static void Crystal(SKCanvas canvas, float x, float foot, float tall, SKColor color)
    {
        // Both faces share the edge at x + 2; their different tones make it look like a ridge.
        using var left = Brush.Poly(new(x - 13, foot), new(x - 15, foot - tall * .7f), new(x + 2, foot - tall), new(x + 2, foot));
        using var right = Brush.Poly(new(x + 2, foot), new(x + 2, foot - tall), new(x + 14, foot - tall * .62f), new(x + 12, foot));
        canvas.Fill(left, color.Tone(.3f), color.Tone(-.3f));
        canvas.Fill(right, color.Tone(-.05f), color.Tone(-.55f));
        canvas.Line(left, Palette.Ink.Fade(.8f), 1.8f);
        canvas.Line(right, Palette.Ink.Fade(.8f), 1.8f);
    }
}
