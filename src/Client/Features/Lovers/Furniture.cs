/*
 * Paints furniture as vector pictures on a Skia canvas, one public painter for each piece. The
 * origin is the middle of the foot and y grows downwards, so a height above the floor is a
 * negative number. Painters work from back to front, since later paint covers earlier: shadow or
 * glow first, then the body, then trim and ornaments. They share the small painters at the end
 * (dress, candle, rod and knob) and the colours in s_cloths, and keep nothing from one call to the
 * next.
 */
using SkiaSharp;
using static Crownmere.FrontArt;
using F = Crownmere.Engine.Finish;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>What stands in the rooms of the lovers and their children, painted from the middle of its foot.</summary>
static class Furniture
{
    /// <summary>
    /// The order counts. The wardrobe takes the first five directly, so there must be at least
    /// five; quilt and shelf step through by 3 modulo the length. As 3 and 7 have no common factor,
    /// that walk (0, 3, 6, 2, 5, 1, 4) meets all seven before it repeats.
    /// </summary>
    static readonly SKColor[] s_cloths = [Palette.Crimson, Palette.Teal, Palette.Violet, Palette.Amber, Palette.Sky, Palette.Leaf,
        Palette.Tile];

    /// <summary>An open wardrobe full of dresses.</summary>
    public static void Wardrobe(SKCanvas canvas)
    {
        Ground(canvas, 0, 0, 104);
        // A side of -1 or 1 mirrors a part about x = 0: the feet span -75 to -57 and 57 to 75.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Beam(canvas, Brush.Box(side * 66 - 9, -16, 18, 16), Palette.Umber);
        Beam(canvas, Brush.Box(-84, -406, 168, 394), Palette.Wood.Tone(-.1f));
        using var inside = Brush.Rect(Brush.Box(-72, -380, 144, 286));
        canvas.Fill(inside, Palette.Plum.Tone(-.2f), Palette.Umber.Tone(-.5f));
        Edge(canvas, inside);
        Tube(canvas, "M-72 -362 L72 -362", 5, Palette.Brass);
        canvas.Inside(inside, () =>
        {
            // Places run from -56 to 56, centred on 0. A hem is 46 wide and the step only 28, so
            // each dress overlaps the one before. The outer hems reach x = ±79, past the opening
            // at ±72, hence the Inside call around them.
            for (var i = 0; i < 5; i++)
                Dress(canvas, -56 + i * 28, -362, s_cloths[i]);
        });
        // Comes after the dresses so that it lies over their tops too.
        Shade(canvas, Brush.Box(-72, -380, 144, 34));
        foreach (var i in (ReadOnlySpan<int>)[0, 1])
        {
            // The drawers span -88 to -55 and -52 to -19, which leaves a gap of 3 between them.
            var drawer = Brush.Box(-76, -88 + i * 36, 152, 33);
            Beam(canvas, drawer, Palette.Wood.Tone(.06f));
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                Knob(canvas, side * 42, drawer.MidY);
        }
        Beam(canvas, Brush.Box(-94, -424, 188, 24), Palette.Wood.Tone(.08f));
        using var crest = Brush.Svg("M-60 -424 Q-30 -430 0 -458 Q30 -430 60 -424 Z");
        Solid(canvas, crest, Palette.Wood);
        Rose(canvas, 0, -434, 9, Palette.BrassLight);
    }

    /// <summary>A mirror as high as a lady.</summary>
    public static void Mirror(SKCanvas canvas)
    {
        Ground(canvas, 0, 0, 76);
        // Both posts are one path; the second M lifts the pen.
        Tube(canvas, "M-54 0 Q-62 -60 -66 -230 M54 0 Q62 -60 66 -230", 9, Palette.Wood);
        Tube(canvas, "M-58 -40 L58 -40", 7, Palette.Wood);
        using var frame = Brush.Ellipse(0, -226, 64, 178);
        canvas.Fill(frame, Palette.BrassLight, Palette.Brass.Tone(-.2f), across: true);
        Edge(canvas, frame);
        // Smaller than the frame by 11 at the sides and 13 above and below; that rim is what stays
        // visible of the brass.
        using var glass = Brush.Ellipse(0, -226, 53, 165);
        canvas.Inside(glass, () =>
        {
            canvas.Fill(glass, Palette.Snow.Mix(Palette.Sky, .2f), Palette.Heather.Mix(Palette.Sky, .45f));
            // Each pair is a slanting band of light: its height on the glass and its thickness.
            // The first runs from -240 at the left up to -350 at the right, 34 thick. The ends at
            // x = ±60 lie beyond the glass, which ends at ±53, so Inside trims them.
            foreach (var (from, wide) in (ReadOnlySpan<(float, float)>)[(-250, 34), (-190, 12), (-110, 20)])
            {
                using var gleam = Brush.Poly(new(-60, from + 10), new(60, from - 100), new(60, from - 100 + wide), new(-60,
                    from + 10 + wide));
                canvas.Fill(gleam, Palette.Snow.Fade(.45f));
            }
        });
        Edge(canvas, glass);
        Rose(canvas, 0, -406, 11, Palette.Crimson);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Knob(canvas, side * 66, -230);
    }

    /// <summary>A stand of brass with five candles.</summary>
    public static void Candles(SKCanvas canvas)
    {
        Ground(canvas, 0, 0, 58);
        canvas.Glow(0, -380, 210, Palette.Glow.Fade(.6f));
        Tube(canvas, "M-40 0 Q-8 -8 0 -42 Q8 -8 40 0 M0 -6 L0 -350", 7, Palette.Brass);
        Tube(canvas, "M-60 -336 Q-56 -268 0 -262 Q56 -268 60 -336", 6, Palette.Brass);
        Tube(canvas, "M-31 -344 Q-28 -300 0 -296 Q28 -300 31 -344", 5, Palette.Brass);
        // Heights above the floor, negated when the bead is placed.
        foreach (var y in (ReadOnlySpan<float>)[46, 160, 262])
        {
            using var bead = Brush.Ellipse(0, -y, 10, 7);
            Solid(canvas, bead, Palette.BrassLight.Mix(Palette.Brass, .4f), across: true);
        }
        // The candles stand higher towards the middle, to meet the arms and the stem: feet at -338
        // for i = ±2, -345 for ±1 and -352 for 0.
        for (var i = -2; i <= 2; i++)
            Candle(canvas, i * 30, -338 - (2 - Math.Abs(i)) * 7, 42);
    }

    /// <summary>A small table, laid for two.</summary>
    public static void Supper(SKCanvas canvas)
    {
        Ground(canvas, 0, 0, 92);
        canvas.Glow(0, -250, 170, Palette.Glow.Fade(.5f));
        Tube(canvas, "M0 -120 L0 -10 M-40 0 Q0 -26 40 0", 11, Palette.Wood);
        using var cloth = Brush.Svg(
            "M-92 -168 L92 -168 L100 -76 Q82 -60 62 -78 Q40 -56 20 -76 Q0 -56 -20 -76 Q-40 -56 -62 -78 Q-82 -60 -100 -76 Z");
        Solid(canvas, cloth, Palette.Crimson);
        // Shares its height and half-width, 92, with the upper edge of the cloth, and so hides
        // that straight edge under a rounded table top.
        using var top = Brush.Ellipse(0, -168, 92, 17);
        Solid(canvas, top, Palette.Vellum);
        Candle(canvas, 0, -170, 50);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            using var plate = Brush.Ellipse(side * 34, -162, 22, 5);
            Solid(canvas, plate, Palette.Snow);
            Tube(canvas, $"M{side * 62} -166 L{side * 62} -190", 3, Palette.Snow);
            // Drawn around x = 0, then moved to its side. The path is made anew in each pass, so
            // the two shifts don't add up.
            using var glass = Brush.Svg("M-11 -218 L11 -218 Q12 -188 0 -187 Q-12 -188 -11 -218 Z");
            glass.Transform(SKMatrix.CreateTranslation(side * 62, 0));
            Solid(canvas, glass, Palette.Crimson.Tone(-.1f));
            // The offset is not multiplied by side, so both glasses catch the light on their left.
            canvas.Line(side * 62 - 6, -212, side * 62 - 5, -198, Palette.Snow.Fade(.7f), 2.4f);
        }
    }

    /// <summary>A bed that is made, and waits.</summary>
    public static void Bed(SKCanvas canvas)
    {
        canvas.Oval(0, 0, 190, 20, Palette.Ink.Fade(.32f));
        // Here "at" is the left edge of a post 20 wide, which is why the knob sits at + 10. The
        // post at the head is the higher one.
        foreach (var (at, high) in (ReadOnlySpan<(float, float)>)[(-170, 196), (150, 130)])
        {
            Beam(canvas, Brush.Box(at, -high, 20, high), Palette.Wood.Tone(-.1f));
            Knob(canvas, at + 10, -high - 7, 10);
        }
        using var head = Brush.Svg("M-152 -60 L-152 -164 Q-120 -176 -112 -130 L-112 -60 Z");
        Solid(canvas, head, Palette.Wood);
        Beam(canvas, Brush.Box(-156, -62, 312, 32), Palette.Wood.Tone(.05f));
        using var mattress = Brush.Round(Brush.Box(-150, -98, 300, 42), 14);
        Solid(canvas, mattress, Palette.Vellum);
        using var pillow = Brush.Svg("M-142 -92 Q-154 -134 -112 -132 Q-66 -138 -64 -112 Q-62 -90 -84 -90 Z");
        Solid(canvas, pillow, Palette.Snow);
        using var quilt = Brush.Svg("M-74 -116 Q30 -138 152 -106 L154 -44 Q40 -30 -66 -46 Z");
        canvas.Inside(quilt, () =>
        {
            canvas.Fill(quilt, Palette.Sky.Tone(.16f), Palette.Sky.Tone(-.24f));
            // Patches, sewn together.
            for (var i = 0; i < 24; i++)
            {
                // i % 6 is the column and i / 6, a whole number, the row: patch 8 is column 2, row
                // 1, at (6, -108). Steps of 38 by 28 for patches of 36 by 26 leave seams of 2
                // where the quilt shows.
                var patch = Brush.Box(-70 + i % 6 * 38, -136 + i / 6 * 28, 36, 26);
                using var cloth = Brush.Round(patch, 4);
                // Neighbours differ in colour: one column on moves the index by 3 of 7, one row
                // down by 4. The tone falls by .07 with each row, from .14 to -.07.
                canvas.Fill(cloth, s_cloths[i * 3 % s_cloths.Length].Mix(Palette.Sky, .55f).Tone(.14f - i / 6 * .07f));
            }
            using var hem = Brush.Poly(new(-80, -140), new(-44, -140), new(-36, -30), new(-72, -30));
            canvas.Fill(hem, Palette.Snow, Palette.Vellum.Tone(-.1f));
        });
        // Waits until the patches are done, which would otherwise paint over the inner half of the
        // line.
        Edge(canvas, quilt);
        Emblem(canvas, K.Horse, F.Wood, -92, -138, 56);
    }

    /// <summary>A shelf full of books.</summary>
    public static void Shelf(SKCanvas canvas)
    {
        const int Boards = 4;
        const float High = 86;
        Ground(canvas, 0, 0, 98);
        Beam(canvas, Brush.Box(-84, -380, 168, 380), Palette.Wood.Tone(-.1f));
        for (var board = 0; board < Boards; board++)
        {
            // The foot of this row of books: -18, -104, -190, -276. The back wall is 12 lower than
            // High, so it begins 2 below the underside of the board above, which is 10 thick.
            var bottom = -18 - board * High;
            using var back = Brush.Rect(Brush.Box(-74, bottom - High + 12, 148, High - 12));
            canvas.Fill(back, Palette.Umber.Tone(-.55f), Palette.Umber.Tone(-.3f));
            Edge(canvas, back);
            // "at" is the left edge of the next book. Starting i at board * 5 gives each board
            // another sequence of books. A book begins only below 56 and is at most 20.5 wide, so
            // a row ends before 76.5, inside the case at 84.
            for (var (at, i) = (-72f, board * 5); at < 56; i++)
            {
                // Sizes come from i alone, so the picture is the same each time. Widths run from
                // 13 to 20.5 and heights from 50 to 66, under the 74 of the back wall; book 1 is
                // 20.5 by 54.
                var (wide, high) = (13f + i * 7 % 4 * 2.5f, 50f + i * 11 % 5 * 4);
                using var spine = Brush.Round(Brush.Box(at, bottom - high, wide, high), 2.5f);
                Solid(canvas, spine, s_cloths[i * 3 % s_cloths.Length].Tone(-.1f), across: true);
                foreach (var band in (ReadOnlySpan<float>)[.2f, .78f])
                    canvas.Line(at + 2, bottom - high * band, at + wide - 2, bottom - high * band, Palette.BrassLight.Fade(.8f), 2.2f);
                // Moves the loop on, as its header only counts i. After every sixth book the gap
                // is 9 instead of 1.
                at += wide + (i % 6 == 5 ? 9 : 1);
            }
            Beam(canvas, Brush.Box(-80, bottom, 160, 10), Palette.Wood.Tone(.08f));
        }
        Beam(canvas, Brush.Box(-92, -394, 184, 18), Palette.Wood.Tone(.08f));
    }

    /// <summary>A globe on a pile of books.</summary>
    public static void Globe(SKCanvas canvas)
    {
        Ground(canvas, 0, 0, 70);
        // From the lowest book up: the left edges are -58, -51 and -56 and the widths 112, 104 and
        // 96, for an untidy pile whose top is at -72.
        foreach (var (i, cloth) in ((SKColor[])[Palette.Sky, Palette.Amber, Palette.Crimson]).Index())
        {
            var book = Brush.Box(-58 + i * 7 % 12, -24 - i * 24, 112 - i * 8, 24);
            Beam(canvas, book, cloth.Tone(-.12f));
            canvas.Line(book.Right - 30, book.Top + 12, book.Right - 3, book.Top + 12, Palette.Vellum, 12);
        }
        Tube(canvas, "M-24 -76 L24 -76 M0 -76 L0 -94 M-26 -188 Q-72 -110 6 -94", 6, Palette.Brass);
        using var ball = Brush.Ellipse(0, -142, 44, 44);
        canvas.Inside(ball, () =>
        {
            canvas.Fill(ball, Palette.Sky.Tone(.25f), Palette.Sky.Tone(-.3f));
            // Offsets from the middle of the ball at (0, -142). Some lands run over its rim, and
            // Inside trims them.
            foreach (var (dx, dy, wide, high) in (ReadOnlySpan<(float, float, float, float)>)
                [(-18, -16, 17, 13), (-10, 2, 10, 16), (20, -8, 14, 18), (26, 16, 18, 9), (-30, 26, 12, 7)])
                canvas.Oval(dx, -142 + dy, wide, high, Palette.Leaf.Tone(.05f));
            canvas.Glow(-16, -162, 30, Palette.Snow.Fade(.7f));
        });
        Edge(canvas, ball);
    }

    /// <summary>
    /// At wraps the painting and returns a painter, which the trailing (canvas) runs at once;
    /// without that call nothing is drawn. The dress hangs from (0, 0) and is 236 long, so from
    /// -362 it reaches down to -126.
    /// </summary>
    static void Dress(SKCanvas canvas, float x, float top, SKColor color) => At(x, top, _ =>
    {
        canvas.Line(0, 0, 0, 12, Palette.Iron, 2);
        using var cloth = Brush.Svg("M-12 14 Q0 20 12 14 L9 66 Q20 170 23 236 L-23 236 Q-20 170 -9 66 Z");
        Solid(canvas, cloth, color, across: true);
        canvas.Line(-9, 67, 9, 67, Palette.BrassLight, 4);
        // A share of the half-width, 9 at the waist and 26 at the hem, so the folds fan out with
        // the skirt: -.5 runs from x = -4.5 to -13.
        foreach (var fold in (ReadOnlySpan<float>)[-.5f, .1f, .6f])
            canvas.Line(fold * 9, 78, fold * 26, 232, Palette.Ink.Fade(.25f), 2);
        canvas.Line(-21, 226, 21, 226, Palette.BrassLight.Fade(.8f), 3);
    })(canvas);

    /// <summary>
    /// "foot" is the height of the dish; the wax grows upwards from it.
    /// </summary>
    static void Candle(SKCanvas canvas, float x, float foot, float height) => At(x, foot, _ =>
    {
        using var wax = Brush.Round(Brush.Box(-6, -height, 12, height), 3);
        Solid(canvas, wax, Palette.Vellum, across: true);
        using var dish = Brush.Ellipse(0, 0, 13, 4.5f);
        Solid(canvas, dish, Palette.BrassLight.Mix(Palette.Brass, .5f), across: true);
        canvas.Glow(0, -height - 14, 44, Palette.Glow);
        using var flame = Brush.Svg("M0 -24 Q11 -9 5 0 Q0 3 -5 0 Q-11 -9 0 -24 Z");
        foreach (var (size, color) in (ReadOnlySpan<(float, SKColor)>)[(1, Palette.Amber), (.58f, Palette.Vellum)])
        {
            // Save and Restore keep the second, smaller flame from being moved and scaled on top
            // of the first. The foot of the flame is at the origin of its path, so both sizes
            // stand on the same spot.
            canvas.Save();
            canvas.Translate(0, -height - 3);
            canvas.Scale(size);
            canvas.Fill(flame, color);
            canvas.Restore();
        }
    })(canvas);

    /// <summary>A bent rod with light along it.</summary>
    static void Tube(SKCanvas canvas, string way, float width, SKColor color)
    {
        // Three strokes on one another: a dark one 4 wider, which shows as an outline of 2 on each
        // side, then the colour, then a thin light. With a width of 10 the light is 3 thick and
        // lies 1.8 up and 1.8 to the left, still within the rod.
        using var path = Brush.Svg(way);
        canvas.Line(path, Palette.Ink.Fade(.75f), width + 4);
        canvas.Line(path, color, width);
        using var light = new SKPath(path);
        light.Transform(SKMatrix.CreateTranslation(-width * .18f, -width * .18f));
        canvas.Line(light, color.Tone(.5f), width * .3f);
    }

    /// <summary>
    /// The point is the centre, not the foot.
    /// </summary>
    static void Knob(SKCanvas canvas, float x, float y, float radius = 5)
    {
        using var knob = Brush.Ellipse(x, y, radius, radius);
        Solid(canvas, knob, Palette.BrassLight.Mix(Palette.Brass, .3f));
    }
}
