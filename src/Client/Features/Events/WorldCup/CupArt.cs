/*
 * Paints the cup's pictures in code and files each in the sprite book under the name by which it
 * is found. Add gives the writer a name, a size and a painter for each picture, and the painters
 * share their parts: Ball serves the still ball and the flying ones, Card both frames, Mow both
 * fields of grass. Ball, Card and Pitch measure from the box they get, while Goal, Stands and Net
 * use fixed numbers on a sheet of 584 by 480. Nothing is kept between pictures, but within one the
 * order of painting counts, as later shapes cover earlier ones.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The pictures of the cup: its ball, the pitch, the goal, and the frames of its great matches.</summary>
sealed class CupArt : IRecipes
{
    /// <summary>
    /// Each shot has the pictures 00 to 30; whoever plays them needs the same count and the two
    /// digits.
    /// </summary>
    const int Pictures = 31, BallSize = 64;

    /// <summary>How much smaller the ball is when it has flown into the goal.</summary>
    const float FarAway = .55f;

    /// <summary>
    /// Whole turns during the flight, below zero against the clock. As they are whole, the last
    /// picture of a shot shows the ball as upright as the first.
    /// </summary>
    static readonly (string Way, float Turns)[] s_shots = [("left", -2), ("right", 2), ("center", 1)];

    public void Add(SpriteBook.Writer book)
    {
        book.Add(ItemIds.CupFootball, BallSize, BallSize, static (canvas, box) => Ball(canvas, box, 0, 1));
        book.Add("zuqiu_idle", BallSize, BallSize, static (canvas, box) => Ball(canvas, box, 0, 1));
        foreach (var (way, turns) in s_shots)
            for (var i = 0; i < Pictures; i++)
            {
                // Divided by one less than the count, so that the share runs from 0 to 1 with both
                // ends. Picture 15 of "left" has share .5: turned by -360 degrees, with size 1 -
                // .45 * .5 = .775.
                var share = i / (Pictures - 1f);
                book.Add($"zuqiu_{way}_{i:00}", BallSize, BallSize, (canvas, box) =>
                    Ball(canvas, box, 360 * turns * share, 1 - (1 - FarAway) * share));
            }
        book.Add("cup_line", 8, 4, static (canvas, box) =>
        {
            using var line = Brush.Rect(box);
            canvas.Fill(line, SKColors.White);
        });
        book.Add("cup_final", 156, 144, static (canvas, box) => Card(canvas, box, Palette.Amber));
        book.Add("cup_third", 156, 144, static (canvas, box) => Card(canvas, box, Palette.Earth.Tone(-.1f)));
        book.Add("cup_pitch", new(584, 440, margin: 2, Pitch));
        // 268 is the height at which Goal begins its grass; change the two together.
        book.Add("cup_goal", new(584, 480, margin: 2, Goal) { Floor = 268f / 480 });
    }

    /// <summary>
    /// Turned is in degrees, and size is the share of the largest radius that fits into the box.
    /// </summary>
    static void Ball(SKCanvas canvas, SKRect box, float turned, float size)
    {
        var radius = Math.Min(box.Width, box.Height) / 2 * size;
        canvas.Dot(box.MidX, box.MidY, radius, Palette.Ink);
        // The skin is 7 percent smaller than the dark disc below it, and what stays uncovered is
        // the outline.
        using var skin = Brush.Ellipse(box.MidX, box.MidY, radius * .93f, radius * .93f);
        canvas.Fill(skin, Palette.Snow, Palette.Iron.Tone(.2f));
        canvas.Inside(skin, () =>
        {
            canvas.Save();
            canvas.Translate(box.MidX, box.MidY);
            canvas.RotateDegrees(turned);
            // From here on 1 is the ball's radius and 0, 0 its middle, so seams and patches grow
            // and turn with the ball.
            canvas.Scale(radius);
            Patch(canvas, 0, 0, .34f, 0);
            for (var i = 0; i < 5; i++)
            {
                var (x, y) = (MathF.Sin(i * MathF.Tau / 5), -MathF.Cos(i * MathF.Tau / 5));
                canvas.Line(x * .3f, y * .3f, x * .8f, y * .8f, Palette.Ink, .06f);
                // Painted after the seam, so that it covers the seam's outer end. The patches sit
                // 72 degrees apart, which is also the step between a pentagon's corners; so the
                // same 36 degrees turn a corner of all five towards the middle.
                Patch(canvas, x * .98f, y * .98f, .3f, 36);
            }
            canvas.Restore();
        });
    }

    /// <summary>
    /// A pentagon whose first corner points up when turned is 0. The cosine is subtracted because y
    /// grows downwards on the canvas.
    /// </summary>
    static void Patch(SKCanvas canvas, float x, float y, float size, float turned)
    {
        var corners = new SKPoint[5];
        for (var i = 0; i < corners.Length; i++)
        {
            var angle = i * MathF.Tau / 5 + turned * MathF.PI / 180;
            corners[i] = new(x + size * MathF.Sin(angle), y - size * MathF.Cos(angle));
        }
        using var patch = Brush.Poly(corners);
        canvas.Fill(patch, Palette.Plum);
    }

    /// <summary>The frame of a match that everybody waits for.</summary>
    static void Card(SKCanvas canvas, SKRect box, SKColor rim)
    {
        using var outer = Brush.Round(box, 10);
        using var inner = Brush.Round(box.Inset(5), 7);
        canvas.Fill(outer, rim.Tone(.3f), rim.Tone(-.2f));
        canvas.Fill(inner, Palette.Vellum, Palette.Parchment);
        canvas.Line(outer, Palette.Ink, 2);
    }

    /// <summary>Mown grass with the lines of a pitch, seen from above.</summary>
    static void Pitch(SKCanvas canvas, SKRect box)
    {
        Frames.Scene(canvas, box, () =>
        {
            Mow(canvas, box, 8, across: true);
            var chalk = Palette.Snow.Fade(.35f);
            canvas.Line(box.MidX, box.Top, box.MidX, box.Bottom, chalk, 4);
            using var circle = Brush.Ellipse(box.MidX, box.MidY, 90, 90);
            canvas.Line(circle, chalk, 4);
        });
    }

    /// <summary>
    /// With across the stripes stand side by side over the full height, otherwise they lie one
    /// below the other over the full width.
    /// </summary>
    static void Mow(SKCanvas canvas, SKRect box, int stripes, bool across)
    {
        for (var i = 0; i < stripes; i++)
        {
            var (w, h) = across ? (box.Width / stripes, box.Height) : (box.Width, box.Height / stripes);
            // One more in width and height lets the next stripe overlap this one. Five stripes on
            // 212 are 42.4 high each, and edges on such fractions could otherwise show a thin gap.
            using var stripe = Brush.Rect(Brush.Box(box.Left + (across ? i * w : 0), box.Top + (across ? 0 : i * h), w + 1, h + 1));
            canvas.Fill(stripe, (i % 2 == 0 ? Palette.Forest : Palette.Leaf).Mix(Palette.Forest, .45f).Tone(-.12f));
        }
    }

    /// <summary>A goal before the stands, as the shooter sees it.</summary>
    static void Goal(SKCanvas canvas, SKRect box)
    {
        // The numbers below belong to a sheet of 584 by 480; the box only goes to Scene.
        Frames.Scene(canvas, box, 584, 480, () =>
        {
            using var sky = Brush.Rect(new(0, 0, 584, 300));
            canvas.Fill(sky, Palette.Sky.Tone(.1f), Palette.Glow.Tone(.3f));
            Stands(canvas);
            // The grass starts at 268 and hides the foot of the lowest step, which ends at 269,
            // and the rest of the sky.
            Mow(canvas, new(0, 268, 584, 480), 5, across: false);
            canvas.Line(0, 300, 584, 300, Palette.Snow.Fade(.8f), 4);
            canvas.Line(40, 420, 544, 420, Palette.Snow.Fade(.5f), 5);
            Net(canvas);
            canvas.Oval(292, 426, 62, 13, Palette.Ink.Fade(.3f));
        });
    }

    static void Stands(SKCanvas canvas)
    {
        ReadOnlySpan<SKColor> coats = [Palette.Crimson, Palette.Amber, Palette.Sky, Palette.Snow, Palette.Violet, Palette.Leaf];
        for (var row = 0; row < 7; row++)
        {
            // Steps are 25 apart. The coats of row 0 have their middles at 116 to 119 and the next
            // step starts at 117, so it covers their lower part; the rows must be painted from the
            // top down.
            using var step = Brush.Rect(Brush.Box(0, 92 + row * 25, 584, 27));
            canvas.Fill(step, Palette.Grape.Tone(-.1f + row * .04f));
            for (var seat = 0; seat < 31; seat++)
            {
                var x = seat * 19.5f + row % 2 * 9;
                // Shifts a head by 0 to 3 in a fixed pattern instead of by chance, so the crowd is
                // the same at each painting.
                var y = 104 + row * 25 + (seat * 7 + row * 3) % 4;
                canvas.Oval(x, y + 12, 7.5f, 8, coats[(seat * 5 + row * 7 + seat / 3) % coats.Length].Tone(-.15f));
                canvas.Dot(x, y, 4.6f, Palette.Earth.Tone(.25f - seat % 3 * .2f));
            }
        }
    }

    static void Net(SKCanvas canvas)
    {
        var thread = Palette.Snow.Fade(.42f);
        using var back = Brush.Rect(new(72, 104, 512, 296));
        canvas.Fill(back, Palette.Ink.Fade(.3f));
        for (var x = 84; x < 512; x += 17)
            canvas.Line(x, 104, x, 296, thread, 1.6f);
        for (var y = 120; y < 296; y += 17)
            canvas.Line(72, y, 512, y, thread, 1.6f);
        // All three bars are drawn dark first and then narrower in white, which leaves 2.5 of dark
        // on each side. Done bar by bar, the dark of one would cut through the white of another at
        // the corners.
        foreach (var (color, width) in (ReadOnlySpan<(SKColor, float)>)[(Palette.Ink, 15), (Palette.Snow, 10)])
        {
            canvas.Line(72, 300, 72, 104, color, width);
            canvas.Line(512, 300, 512, 104, color, width);
            canvas.Line(72, 104, 512, 104, color, width);
        }
    }
}
