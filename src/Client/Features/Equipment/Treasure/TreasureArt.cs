/*
 * Draws the treasury's background and the crystals, each from plain shapes on a canvas of fixed
 * size that is scaled to its box. Add registers the scene, painted by Vault, and a pattern for the
 * crystals, whose two digits choose colour and level for Cluster. Both build on small helpers,
 * Point for one crystal spike and Coin for one piece of gold. Later shapes cover earlier ones, so
 * the order of the calls is part of the picture.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The vault of the treasury, with a pedestal in the light; and the crystals that stand on it.</summary>
sealed class TreasureArt : IRecipes
{
    const float Width = 560, Height = 280, Side = 56;

    static readonly SKColor[] s_kinds = [Palette.Sky, Palette.Crimson, Palette.Leaf];

    public void Add(SpriteBook.Writer book)
    {
        book.Add("treasure_scene", Width, Height, static (canvas, box) =>
            Frames.Scene(canvas, box, Width, Height, () => Vault(canvas)));
        // The first digit becomes an index from 0, the second stays as it is: CSL2_7 is a crimson
        // crystal of level 7.
        book.AddPattern("CSL([1-3])_([1-9])",
            static match => Cluster(s_kinds[match.Groups[1].Value[0] - '1'], match.Groups[2].Value[0] - '0'));
    }

    /// <summary>The higher its level, the more points a crystal has; the best ones stand in gold.</summary>
    static SpriteRecipe Cluster(SKColor color, int level) => new(Side, Side, (canvas, box) =>
    {
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        // One factor for both directions keeps the shape, so the box is expected to be square.
        canvas.Scale(box.Width / Side);
        canvas.Glow(28, 30, 14 + level * 1.5f, color.Fade(.5f));
        // The points grow from one at level 1 to two from level 2, three from level 4 and four
        // from level 6. The side ones come first, so that the tall middle one stands before them.
        if (level > 3)
            Point(canvas, 16, 46, 7, 18 + level, -5, color.Tone(-.15f));
        if (level > 5)
            Point(canvas, 41, 46, 7, 20 + level, 5, color.Tone(-.15f));
        if (level > 1)
            Point(canvas, 36, 48, 7, 22 + level, 3, color.Tone(-.05f));
        // At level 9 this one is 42.6 tall and ends 6.4 below the upper edge; steeper growth would
        // soon leave the picture.
        Point(canvas, 26, 49, 9, 30 + level * 1.4f, 0, color);
        // Painted last to hide the lower ends of the points, which reach into it.
        using var foot = Brush.Svg("M10 44 L46 44 L50 53 L6 53 Z");
        Icons.Emboss(canvas, foot, level > 6 ? Finish.Gold : level > 3 ? Finish.Steel : Finish.Stone, .8f);
        canvas.Restore();
    });

    static void Point(SKCanvas canvas, float x, float foot, float half, float tall, float lean, SKColor color)
    {
        var (top, edge) = (foot - tall, x + lean);
        // The two faces share the edge from the foot to the tip. Their shoulders differ a little,
        // at 70% and 65% of the height, and the left face is the lighter one.
        using var left = Brush.Poly(new(x - half, foot), new(edge - half, foot - tall * .7f), new(edge, top), new(x, foot));
        using var right = Brush.Poly(new(x, foot), new(edge, top), new(edge + half, foot - tall * .65f), new(x + half, foot));
        // Both outlines come before the fills, which then cover their inner halves.
        canvas.Line(left, Palette.Ink, 3);
        canvas.Line(right, Palette.Ink, 3);
        canvas.Fill(left, color.Tone(.55f), color.Tone(.05f));
        canvas.Fill(right, color.Tone(.1f), color.Tone(-.45f));
    }

    static void Vault(SKCanvas canvas)
    {
        const int floor = 214;
        using var wall = Brush.Rect(Brush.Box(0, 0, Width, floor));
        using var ground = Brush.Rect(Brush.Box(0, floor, Width, Height - floor));
        canvas.Fill(wall, Palette.Plum, Palette.Grape.Tone(-.1f));
        canvas.Fill(ground, Palette.Grape.Tone(-.25f), Palette.Ink);
        for (var i = 0; i < 5; i++)
        {
            // Niches between pillars, with gold heaped in front of them.
            var (left, right) = (18 + i * 112, 94 + i * 112);
            using var niche = Brush.Svg($"M{left} {floor} L{left} 78 Q{left + 38} 22 {right} 78 L{right} {floor} Z");
            canvas.Fill(niche, Palette.Ink, Palette.Plum.Tone(.08f));
            canvas.Line(niche, Palette.Heather.Fade(.7f), 3);
        }
        canvas.Glow(Width / 2, 104, 190, Palette.Amber.Fade(.45f));
        for (var i = 0; i < 90; i++)
        {
            // Steps of 71 round the width scatter the coins without chance, so the picture comes
            // out the same each time.
            var x = i * 71 % Width;
            // Runs from 0 in the middle to 1 at the edge. Leaving out .32 and less keeps 190 to
            // 370 free for the pedestal, and the heaps rise towards the sides: coin 1 lies at x 71
            // with .75, about 28 above the lowest line.
            var deep = Math.Abs(x - Width / 2) / (Width / 2);
            if (deep > .32f)
                Coin(canvas, x, floor + 26 - i * 37 % 44 * deep);
        }
        using var shaft = Brush.Svg("M246 170 L314 170 L322 262 L238 262 Z");
        using var top = Brush.Svg("M220 152 L340 152 L330 172 L230 172 Z");
        using var step = Brush.Svg("M214 258 L346 258 L356 280 L204 280 Z");
        // The shaft goes first, as the step and the top overlap its two ends.
        Icons.Emboss(canvas, shaft, Finish.Stone, 1);
        Icons.Emboss(canvas, step, Finish.Stone, 1);
        Icons.Emboss(canvas, top, Finish.Gold, 1);
    }

    static void Coin(SKCanvas canvas, float x, float y)
    {
        canvas.Oval(x, y + 2, 9, 5, Palette.Ink);
        canvas.Oval(x, y, 8, 4.2f, Palette.Amber);
        canvas.Oval(x, y - .6f, 5.5f, 2.6f, Palette.Glow.Fade(.8f));
    }
}
