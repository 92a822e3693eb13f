/*
 * Draws the eight frames of a burst of light and adds them to a sprite book. Each frame gets its
 * moment as a share between 0 and 1, from which Burst derives the brightness, the place of the
 * glow and the height of the sparks.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The burst of light over a talent that has reached its next stage, "LTUP_00001" and on.</summary>
sealed class LoverTalentArt : IRecipes
{
    /// <summary>
    /// The names are built with a single digit at the end, so this must stay below 10.
    /// </summary>
    const int Frames = 8;

    public void Add(SpriteBook.Writer book)
    {
        for (var i = 1; i <= Frames; i++)
        {
            // The middle of each frame's span, from 0.0625 to 0.9375. At exactly 0 or 1 the sine
            // in Burst would leave the frame empty.
            var share = (i - .5f) / Frames;
            book.Add($"LTUP_0000{i}", new(552, 84, margin: 20, (canvas, box) => Burst(canvas, box, share)));
        }
    }

    static void Burst(SKCanvas canvas, SKRect box, float share)
    {
        var strength = MathF.Sin(share * MathF.PI);
        using var frame = Brush.Round(box, 12);
        canvas.Line(frame, Palette.Glow.Fade(strength), 3 + 5 * strength);
        canvas.Glow(box.Left + box.Width * share, box.MidY, box.Height, Palette.Vellum.Fade(.8f * strength));
        // The places come from the index and not from chance, so the sparks keep their columns
        // from frame to frame and only rise.
        for (var i = 0; i < 14; i++)
            canvas.Dot(box.Left + (i * 43 + 30) % box.Width, box.Bottom - share * box.Height * (.6f + i % 4 * .2f), 2 + i % 3,
                Palette.Glow.Fade(strength));
    }
}
