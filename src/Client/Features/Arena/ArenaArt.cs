/*
 * Paints two pictures of the arena that share one backdrop and differ only in the ornament,
 * crossed swords or five title banners. Add registers both, each handing its own ornament to
 * Stands as a callback. Stands works from back to front and calls adorn last, so the ornament
 * covers the scenery.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The arena by torchlight.</summary>
sealed class ArenaArt : IRecipes
{
    const float Width = 574, Height = 190;

    /// <summary>
    /// The order is the place from left to right, not the rank; Banners draws index 2 largest.
    /// </summary>
    static readonly string[] s_titles = ["icon_zijue", "icon_houjue", "icon_gongjue", "icon_bojue", "icon_nanjue"];

    public void Add(SpriteBook.Writer book)
    {
        book.Add("arena_stands", Width, Height, static (canvas, box) => Stands(canvas, box, static inner =>
            SpriteBook.Find("icon_SwordCross@Steel")!.Paint(inner, Brush.Box(Width / 2 - 32, 12, 64, 64))));
        book.Add("arena_titles", Width, Height, static (canvas, box) => Stands(canvas, box, Banners));
    }

    /// <summary>The badges of all titles, the highest in the middle.</summary>
    static void Banners(SKCanvas canvas)
    {
        foreach (var (i, title) in s_titles.Index())
        {
            // Index 0 gives x 87 and size 46, index 2 gives x 287 and size 62.
            var (x, size) = (Width / 2 + (i - 2) * 100f, 62 - 8 * Math.Abs(i - 2));
            // The middle point ends 14 higher than the corners, which cuts a notch into the lower
            // edge.
            using var cloth = Brush.Poly(new(x - 32, 0), new(x + 32, 0), new(x + 32, size + 26), new(x, size + 12), new(x - 32, size + 26));
            canvas.Fill(cloth, Palette.Crimson.Tone(-.1f), Palette.Crimson.Tone(-.5f));
            canvas.Line(cloth, Palette.Brass, 2);
            SpriteBook.Find(title)!.Paint(canvas, Brush.Box(x - size / 2f, 6, size, size));
        }
    }

    static void Stands(SKCanvas canvas, SKRect box, Action<SKCanvas> adorn)
    {
        Frames.Scene(canvas, box, Width, Height, () =>
        {
            new EveningLand(3, Width, Height).Paint(canvas);
            // Two rows of arches, the upper one further away.
            for (var row = 0; row < 2; row++)
            {
                // The walls span 34 to 76 and 68 to 110, so the second overlaps the first and ends
                // where the sand begins.
                var top = 34 + row * 34f;
                var high = 42f;
                var step = 40 + row * 10f;
                using var wall = Brush.Rect(Brush.Box(0, top, Width, high));
                canvas.Fill(wall, Palette.Sand.Tone(-.25f - .1f * row), Palette.Umber.Tone(-.3f));
                canvas.Line(0, top, Width, top, Palette.Ink, 2.5f);
                for (var x = step / 2; x < Width; x += step)
                {
                    // Each arch reaches 11 below its wall; the next wall or the sand, painted
                    // later, hides its rounded foot.
                    using var arch = Brush.Round(Brush.Box(x - 11, top + 11, 22, high), 11);
                    canvas.Fill(arch, Palette.Grape.Tone(-.3f), Palette.Ink);
                    canvas.Line(arch, Palette.Ink.Fade(.6f), 1.5f);
                }
            }
            using var sand = Brush.Rect(Brush.Box(0, 110, Width, Height - 110));
            canvas.Fill(sand, Palette.Sand.Tone(.05f), Palette.Sand.Tone(-.4f));
            canvas.Line(0, 110, Width, 110, Palette.Ink, 3);
            foreach (var x in (ReadOnlySpan<float>)[60, 210, 364, 514])
            {
                canvas.Glow(x, 84, 52, Palette.Amber.Fade(.6f));
                canvas.Line(x, 88, x, 116, Palette.Wood.Tone(-.3f), 5);
                canvas.Dot(x, 82, 7, Palette.Glow);
            }
            adorn(canvas);
        });
    }
}
