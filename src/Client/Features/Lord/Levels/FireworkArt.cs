/*
 * Draws the frames of the firework animations, 16 pictures for each of four colours, under names
 * that end in a two-digit number. Add gives every picture its share of the burst's life, and Burst
 * turns that share into reach, fading and sinking. XFireworks picks its animations by the same
 * name beginnings, so the names in both must agree.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The pictures of fireworks, "firework_gold_00" and on: sparks that fly apart, sink and go out.</summary>
sealed class FireworkArt : IRecipes
{
    const int Pictures = 16, Side = 190, Rays = 14;

    static readonly (string Name, SKColor Color)[] s_kinds =
        [("gold", Palette.Glow), ("rose", Palette.Crimson.Tone(.35f)), ("sky", Palette.Sky.Tone(.35f)), ("leaf", Palette.Leaf.Tone(.35f))];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, color) in s_kinds)
            for (var i = 0; i < Pictures; i++)
            {
                // Runs from 1/17 to 16/17, so the first picture already shows sparks and the last
                // is not yet blank.
                var share = (i + 1f) / (Pictures + 1);
                book.Add($"firework_{name}_{i:00}", Side, Side, (canvas, box) => Burst(canvas, box, color, share));
            }
    }

    static void Burst(SKCanvas canvas, SKRect box, SKColor color, float share)
    {
        // The root makes sparks start fast and slow down: at a share of 0.25 they have gone half
        // the way, while the fade is still about 0.94.
        var (far, fade) = (box.Width * .46f * MathF.Sqrt(share), 1 - share * share);
        canvas.Glow(box.MidX, box.MidY, box.Width * .3f * fade, color.Fade(.5f * fade), 1);
        for (var ray = 0; ray < Rays * 2; ray++)
        {
            var (angle, reach) = (MathF.Tau * ray / (Rays * 2), far * (ray % 2 == 0 ? 1 : .62f));
            var (x, y) = (MathF.Cos(angle), MathF.Sin(angle));
            var sink = box.Height * .08f * share * share;
            var (endX, endY) = (box.MidX + x * reach, box.MidY + y * reach + sink);
            canvas.Line(box.MidX + x * reach * .7f, box.MidY + y * reach * .7f + sink * .6f, endX, endY, color.Fade(fade * .8f), 2.5f);
            canvas.Dot(endX, endY, 2.6f, Palette.Snow.Fade(fade));
        }
    }
}
