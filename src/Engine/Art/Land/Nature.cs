/*
 * Draws natural things and simple goods as extension methods on a Kit that return the kit, so that
 * calls can be chained. Landscape runs each builder first with a shadow kit and then with a normal
 * one, and the methods must suit both passes. Shade paints in the shadow pass alone, while Drift
 * and Field leave that pass at once. Most shapes are drawn inside Prop, around a foot point at 0,
 * 0 with negative y upwards. Later calls cover earlier ones, so their order is part of the
 * picture.
 */
namespace Crownmere.Engine;

/// <summary>Trees, rocks and small goods that fill a scene, as pieces of the kit.</summary>
public static class Nature
{
    /// <summary>The outlines of mountains, and their flanks in the shade.</summary>
    static readonly (string Body, string Shade)[] s_mountains =
    [
        ("M-38 6 L-24 -16 L-17 -14 L-2 -48 L8 -34 L14 -36 L28 -10 L36 8 L6 15 Z",
            "M-2 -48 L8 -34 L14 -36 L28 -10 L36 8 L6 15 L10 -4 L0 -18 L4 -30 Z"),
        ("M-46 7 L-33 -9 L-27 -7 L-13 -35 L-6 -27 L7 -41 L17 -25 L24 -21 L42 6 L8 15 Z",
            "M7 -41 L17 -25 L24 -21 L42 6 L8 15 L14 0 L5 -12 L10 -26 Z M-13 -35 L-6 -27 L-3 -30 L-7 -12 L-11 -20 Z"),
        ("M-36 7 L-29 -10 L-22 -25 L-17 -22 L-4 -54 L3 -43 L13 -22 L19 -20 L35 8 L4 15 Z",
            "M-4 -54 L3 -43 L13 -22 L19 -20 L35 8 L4 15 L9 -3 L-2 -17 L3 -32 Z M-22 -25 L-17 -22 L-14 -29 L-16 -8 L-21 -15 Z"),
        ("M-50 7 L-37 -8 L-26 -21 L-17 -17 L-3 -32 L9 -23 L20 -20 L33 -4 L47 8 L6 16 Z",
            "M-3 -32 L9 -23 L20 -20 L33 -4 L47 8 L6 16 L12 2 L1 -8 L5 -18 Z M-26 -21 L-17 -17 L-13 -21 L-17 -5 L-23 -11 Z"),
    ];

    /// <summary>How many shapes a mountain can have.</summary>
    public static int Mountains => s_mountains.Length;

    public static Kit Tree(this Kit kit, float x, float y, float size = 1, SKColor? leaves = null)
    {
        var color = leaves ?? Palette.Forest;
        // Shade runs outside the scaled canvas, so its radius must be multiplied by size here,
        // while the shapes inside Prop are scaled together.
        return kit.Shade(x, y, 13 * size).Prop(x, y, 0, canvas =>
        {
            canvas.Scale(size);
            canvas.Line(0, 0, 0, -12, Palette.Wood.Tone(-.35f), 4);
            (float X, float Y, float R)[] crown = [(-8, -17, 8), (8, -17, 8), (0, -15, 8), (-5, -26, 8.5f), (5, -27, 8)];
            // Each tone goes over the whole crown before the next one starts. Finishing one ball
            // at a time would let the dark rim of a later ball cover the light of its neighbour.
            foreach (var (cx, cy, r) in crown) canvas.Dot(cx + 1, cy + 1.5f, r, color.Tone(-.36f));
            foreach (var (cx, cy, r) in crown) canvas.Dot(cx - 1, cy - 1, r * .82f, color.Tone(-.06f));
            foreach (var (cx, cy, r) in crown) canvas.Oval(cx - r * .4f, cy - r * .45f, r * .5f, r * .4f, color.Tone(.24f));
            canvas.Oval(-8, -31, 3, 2, color.Tone(.46f));
        });
    }

    public static Kit Pine(this Kit kit, float x, float y, float size = 1, SKColor? leaves = null, bool snow = false)
    {
        var color = leaves ?? Palette.Forest.Mix(Palette.Teal, .25f);
        return kit.Shade(x, y, 10 * size).Prop(x, y, 0, canvas =>
        {
            canvas.Scale(size);
            canvas.Line(0, 0, 0, -8, Palette.Wood.Tone(-.4f), 3.5f);
            for (var i = 0; i < 3; i++)
            {
                // The tiers rise from y -5 to -14 to -23 while their half width shrinks from 12 to
                // 9.4 to 6.8. Each tip lies 17 above its base, so the first ends at -22 and the
                // next tier, drawn later, covers it.
                var (y, w) = (-5f - i * 9, 12f - i * 2.6f);
                using var whole = Brush.Poly(new(-w, y), new(0, y + 3.5f), new(w, y), new(0, y - 17));
                // Shares the left corner and the tip with the whole tier, and so lights its left
                // side only. The tone grows with height: .08, .14, .20.
                using var lit = Brush.Poly(new(-w, y), new(-w * .1f, y + 3.2f), new(0, y - 17));
                canvas.Fill(whole, color.Tone(-.36f));
                canvas.Fill(lit, color.Tone(i * .06f + .08f));
                if (!snow) continue;
                // Ends in the same tip as the tier, and its lower corners scale with w, so the
                // snow fits each tier. It must come after both fills.
                using var cap = Brush.Poly(new(-w * .62f, y - 5), new(-w * .2f, y - 3.5f), new(w * .1f, y - 6),
                    new(w * .5f, y - 7), new(0, y - 17));
                canvas.Fill(cap, Palette.Snow);
            }
        });
    }

    /// <summary>
    /// Calls no Shade, unlike the tree; the dark oval, set off to the right, gives the bush its
    /// depth. Without a berry colour the last step is left out.
    /// </summary>
    public static Kit Bush(this Kit kit, float x, float y, float size = 1, SKColor? berries = null) => kit.Prop(x, y, 0, canvas =>
    {
        canvas.Scale(size);
        canvas.Oval(2, -3, 9, 5.5f, Palette.Forest.Tone(-.3f));
        canvas.Oval(0, -4.5f, 7.5f, 4.6f, Palette.Forest.Tone(.1f));
        canvas.Oval(-2, -6, 4, 2.4f, Palette.Forest.Tone(.34f));
        if (berries is { } color)
            foreach (var (bx, by) in new[] { (-4f, -4f), (1f, -6f), (4f, -3f), (-1f, -2.5f) }) canvas.Dot(bx, by, 1.4f, color);
    });

    /// <summary>A boulder of three facets: lit top, middle front, violet right.</summary>
    public static Kit Rock(this Kit kit, float x, float y, float size = 1, SKColor? stone = null)
    {
        var color = stone ?? Palette.Rock;
        return kit.Shade(x, y, 11 * size).Prop(x, y, 0, canvas =>
        {
            canvas.Scale(size);
            // The body is painted whole, and the right and top facets then cover parts of it; what
            // remains visible is the front. All three meet at 1, -7 and share outer corners, so a
            // corner that moves must move in each polygon that uses it, and in the edge lines
            // below.
            using var body = Brush.Poly(new(-12, -1), new(-10, -9), new(-3, -16), new(6, -14), new(12, -6), new(11, 1), new(2, 4));
            using var right = Brush.Poly(new(1, -7), new(6, -14), new(12, -6), new(11, 1), new(2, 4));
            using var top = Brush.Poly(new(-10, -9), new(-3, -16), new(6, -14), new(1, -7));
            canvas.Fill(body, color.Tone(.16f), color.Tone(-.16f));
            canvas.Fill(right, color.Tone(-.26f), color.Tone(-.46f));
            canvas.Fill(top, color.Tone(.5f), color.Tone(.26f));
            canvas.Line(-10, -9, 1, -7, color.Tone(.6f).Fade(.8f), .5f);
            canvas.Line(1, -7, 2, 3.5f, color.Tone(.3f).Fade(.6f), .4f);
            foreach (var (x1, y1, x2, y2) in new[] { (-8f, -4f, -5f, -1f), (-5f, -1f, -5.5f, 1f), (-3f, -5f, -1f, -3f),
                (5f, -5f, 7f, -1f), (7f, -1f, 6f, 1f), (-3f, -13f, 0f, -11f) })
                canvas.Line(x1, y1, x2, y2, color.Tone(-.5f).Fade(.45f), .5f);
        });
    }

    /// <summary>A mountain with lit and shaded flanks; snow covers so large a share of its height.</summary>
    public static Kit Mountain(this Kit kit, float x, float y, float size = 1, float snow = .4f, int shape = 0) =>
        kit.Shade(x, y, 30 * size).Prop(x, y, 0, canvas =>
        {
            canvas.Scale(size);
            // The shape indexes the table directly: a value below 0, or not below Mountains,
            // throws.
            using var body = Brush.Svg(s_mountains[shape].Body);
            using var shade = Brush.Svg(s_mountains[shape].Shade);
            // The upper edge lies far above the peaks, so that it stays out of sight even when the
            // cap is moved down; only the jagged lower edge shows.
            using var cap = Brush.Svg("M-50 -99 L50 -99 L40 -30 L24 -22 L16 -29 L9 -20 L2 -29 L-6 -20 L-12 -28 L-24 -20 L-50 -30 Z");
            canvas.Fill(body, Palette.Rock.Tone(.34f), Palette.Rock.Tone(-.06f));
            canvas.Fill(shade, Palette.Rock.Tone(-.2f), Palette.Rock.Tone(-.42f));
            // Moves the snow line: .4 gives 0 and leaves the cap in place, 1 lowers it by 24, and
            // 0 lifts it by 16.
            cap.Transform(SKMatrix.CreateTranslation(0, snow * 40 - 16));
            canvas.Inside(body, () => canvas.Fill(cap, Palette.Snow));
            // Paints the cap again in a greyer white within the shaded flank. It has to follow the
            // white pass, which covers the shade that was painted before.
            canvas.Inside(shade, () => canvas.Fill(cap, Palette.Snow.Mix(Palette.Slate, .35f)));
        });

    /// <summary>A low crescent of sand or snow.</summary>
    public static Kit Drift(this Kit kit, float x, float y, SKColor color)
    {
        // Nothing is drawn or queued in the shadow pass, so a drift casts no shadow.
        if (kit.Shadow) return kit;
        var foot = Iso.Project(new(x, y, 0));
        // Landscape runs the actions in Air after the outlined drawing of the thing, so the drift
        // gets no outline. The action runs outside Prop, which is why the foot point is projected
        // here and added to the paths by hand.
        kit.Air.Add(() =>
        {
            using var lit = Brush.Svg("M-26 3 Q-6 -13 24 0 Q4 -3 -2 5 Q-12 2 -26 3 Z");
            using var shade = Brush.Svg("M24 0 Q4 -3 -2 5 Q12 9 24 0 Z");
            foreach (var (part, tone) in new[] { (lit, .34f), (shade, -.14f) })
            {
                // Transform changes the path itself. That works because both paths are made anew
                // whenever the action runs; shared paths would wander further each time.
                part.Transform(SKMatrix.CreateTranslation(foot.X, foot.Y));
                kit.Canvas.Fill(part, color.Tone(tone));
            }
        });
        return kit;
    }

    public static Kit Cactus(this Kit kit, float x, float y) => kit.Shade(x, y, 6).Prop(x, y, 0, canvas =>
    {
        // The same open path is stroked twice: first 5.5 wide and dark for the plant, then 1.4
        // wide and light, moved 1.4 to the left as a highlight. The shift also selects the width.
        foreach (var (tone, shift) in new[] { (-.2f, 0f), (.25f, -1.4f) })
        {
            using var plant = Brush.Svg("M0 0 L0 -24 M0 -8 L8 -10 L8 -18 M0 -12 L-7 -14 L-7 -20");
            plant.Transform(SKMatrix.CreateTranslation(shift, 0));
            canvas.Line(plant, Palette.Leaf.Tone(tone), shift == 0 ? 5.5f : 1.4f);
        }
    });

    /// <summary>Three stacked logs, cut ends to the front.</summary>
    public static Kit Logs(this Kit kit, float x, float y, float size = 1) => kit.Shade(x, y, 10 * size).Prop(x, y, 0, canvas =>
    {
        canvas.Scale(size);
        // The two lower logs come first, so that the upper one covers them where they overlap.
        // Within a log the cut end is drawn last, over the start of its bark.
        foreach (var (lx, ly) in new[] { (-7f, -4f), (4f, 0f), (-1.5f, -10f) })
        {
            canvas.Line(lx, ly, lx + 17, ly - 10, Palette.Wood.Tone(-.2f), 9);
            canvas.Line(lx - 1, ly - 2.5f, lx + 15, ly - 12, Palette.Wood.Tone(.18f), 2.5f);
            canvas.Dot(lx, ly, 4.6f, Palette.Straw.Tone(.3f));
            canvas.Dot(lx, ly, 2.4f, Palette.Wood.Tone(.15f));
        }
    });

    public static Kit Barrel(this Kit kit, float x, float y, float size = 1) => kit.Prop(x, y, 0, canvas =>
    {
        canvas.Scale(size);
        using var body = Brush.Svg("M-5 -11 Q-7 -5 -5 0 Q0 3 5 0 Q7 -5 5 -11 Z");
        canvas.Fill(body, Palette.Wood.Tone(.2f), Palette.Wood.Tone(-.45f), across: true);
        canvas.Oval(0, -11, 5, 2.4f, Palette.Wood.Tone(.35f));
        // The hoops end at 6 on either side because the bulging body is 6 wide there, although its
        // corners lie at 5.
        canvas.Line(-6, -3.5f, 6, -3.5f, Palette.Iron.Tone(-.4f), 1.3f);
        canvas.Line(-6, -8, 6, -8, Palette.Iron.Tone(-.4f), 1.3f);
    });

    /// <summary>
    /// Here size is the length of a side, not a factor as in the other goods: 10 gives a crate of
    /// 10 by 10 and 9 high.
    /// </summary>
    public static Kit Crate(this Kit kit, float x, float y, float size = 10) =>
        kit.Box(x, y, 0, size, size, size * .9f, Surface.Planks.In(Palette.Wood.Tone(.1f)));

    /// <summary>Rows of grain between two corners of a field.</summary>
    public static Kit Field(this Kit kit, float x, float y, float w, float d, SKColor crop)
    {
        if (kit.Shadow) return kit;
        kit.Face(new(x - w / 2, y - d / 2, 0), Vector3.UnitX, Vector3.UnitY, w, d, new(Palette.Earth.Tone(-.12f), Pattern.Plain), 0, null);
        // The point x, y is the middle of the field. With y at 0 and a depth of 24, rows stand at
        // -7, 1 and 9; the next would be at 17, beyond the edge at 12.
        for (var row = y - d / 2 + 5; row < y + d / 2; row += 8)
            for (var spot = x - w / 2 + 3; spot < x + w / 2; spot += 4)
            {
                // The lean comes from the position and not from chance, so each drawing gives the
                // same stalks. A spot of 10 gives 73 % 3 - 1.5 = -.5. The remainder keeps the sign
                // of the spot, so a spot of -10 gives -2.5.
                var (p, lean) = (Iso.Project(new(spot, row, 0)), spot * 7.3f % 3 - 1.5f);
                kit.Canvas.Line(p.X, p.Y, p.X + lean, p.Y - 8, crop.Tone(-.22f), 2.4f);
                kit.Canvas.Line(p.X - .5f, p.Y - 4, p.X + lean - .5f, p.Y - 9, crop.Tone(.32f), 1.8f);
            }
        return kit;
    }

    /// <summary>The shadow of a round thing or a figure.</summary>
    public static Kit Shade(this Kit kit, float x, float y, float radius)
    {
        // Does nothing in the normal pass, so builders can call it without asking which pass is
        // running.
        if (!kit.Shadow) return kit;
        var foot = Iso.Project(new(x, y, 0));
        // The ink is not faded here, because Landscape fades its whole shadow layer at once. A
        // radius of 10 puts the centre 7 to the right of the foot and the ends at -5.5 and 19.5.
        kit.Canvas.Oval(foot.X + radius * .7f, foot.Y, radius * 1.25f, radius * .5f, Palette.Ink);
        return kit;
    }
}
