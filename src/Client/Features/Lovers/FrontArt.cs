/*
 * Paints scenery with Skia, from single blocks of stone up to whole houses' parts and the sky
 * behind them. Since y grows downwards, things that stand on the ground reach from Floor - height
 * to Floor. Solid, Edge, Beam, Stones and Shade are the building blocks that the larger pieces
 * share. Each method paints from back to front, so the order of its calls decides what covers
 * what. Irregular looks come from remainders of row and column numbers instead of chance, so the
 * same arguments give the same picture each time.
 */
using SkiaSharp;
using F = Crownmere.Engine.Finish;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>
/// Walls, doors and furniture seen from the front, for places where figures stand. The light comes from the upper left, and outlines are
/// as thin as those of the figures. Places are points of a picture that is 640 wide, whose floor begins at <see cref="Floor"/>.
/// </summary>
static class FrontArt
{
    public const float Floor = LoverRooms.Floor;

    /// <summary>
    /// Strokes lie centred on their path. A rim of this width on both sides of a broader stroke
    /// therefore needs 2 * Outline more, and a rim around a dot needs Outline more radius.
    /// </summary>
    const float Outline = 2.2f;

    /// <summary>Something that is painted from its own foot.</summary>
    public static Action<SKCanvas> At(float x, float y, Action<SKCanvas> thing) => canvas =>
    {
        // Save and Restore keep the shift, and any scaling done by the thing itself, away from
        // whatever is painted next.
        canvas.Save();
        canvas.Translate(x, y);
        thing(canvas);
        canvas.Restore();
    };

    public static void Solid(SKCanvas canvas, SKPath shape, SKColor color, bool across = false)
    {
        // The lighter tone comes first, at the top or, with across, at the left, to agree with the
        // light. The edge follows the fill because half of its stroke lies on it.
        canvas.Fill(shape, color.Tone(.14f), color.Tone(-.2f), across);
        Edge(canvas, shape);
    }

    public static void Edge(SKCanvas canvas, SKPath shape) => canvas.Line(shape, Palette.Ink.Fade(.6f), Outline);

    /// <summary>A piece of timber, or any other plain block, with light on its upper edge.</summary>
    public static void Beam(SKCanvas canvas, SKRect box, SKColor color)
    {
        using var shape = Brush.Round(box, 3);
        // A box taller than wide is shaded sideways, so that posts look lit from the left and
        // beams from above.
        Solid(canvas, shape, color, across: box.Height > box.Width);
        canvas.Line(box.Left + 4, box.Top + 3.5f, box.Right - 4, box.Top + 3.5f, Palette.Vellum.Fade(.3f), 2);
    }

    /// <summary>Blocks of stone in courses, each a little lighter or darker than the next.</summary>
    public static void Stones(SKCanvas canvas, SKRect box, SKColor color, float course)
    {
        // The course is the height of a row and must be above 0, as otherwise neither loop would
        // advance.
        using var wall = Brush.Rect(box);
        canvas.Inside(wall, () =>
        {
            // This darker ground stays visible as mortar in the gaps of 2.4 between the stones.
            canvas.Fill(wall, color.Tone(-.1f), color.Tone(-.3f));
            // Odd rows begin one course further left, so that joints don't line up. Stones that
            // stick out of the box are cut off by the clip.
            for (var row = 0; row * course < box.Height; row++)
                for (var (x, i) = (box.Left - row % 2 * course, 0); x < box.Right; i++)
                {
                    // Widths run from 1.5 to 2.16 courses. With a course of 23, row 0 begins with
                    // a stone of 34.5, followed by one of 39.56.
                    var width = course * (1.5f + (row * 7 + i * 5) % 4 * .22f);
                    using var stone = Brush.Round(Brush.Box(x + 1.2f, box.Top + row * course + 1.2f, width - 2.4f, course - 2.4f),
                        course / 6);
                    canvas.Fill(stone, color.Tone((row * 11 + i * 17) % 7 * .035f), color.Tone((row * 5 + i * 13) % 5 * .03f - .16f));
                    x += width;
                }
        });
        Edge(canvas, wall);
    }

    /// <summary>A smooth wall on a foot of stone, with the shadow of the roof on it.</summary>
    public static void Plaster(SKCanvas canvas, float left, float right, float top, SKColor color, SKColor foot)
    {
        // Needs right beyond left and top above Floor, because both spans serve as divisors below.
        using var wall = Brush.Rect(Brush.Box(left, top, right - left, Floor - top));
        canvas.Fill(wall, color, color.Tone(-.12f));
        // Sixty faint blotches, lighter and darker in turn. The remainder wraps them into the
        // wall: on one that is 200 wide, number 3 gives 249 + 63 = 312 and lands 112 from the
        // left.
        for (var i = 0; i < 60; i++)
            canvas.Oval(left + (i * 83 + i * i * 7) % (right - left), top + i * 61 % (Floor - top), 16, 5,
                color.Tone(i % 2 == 0 ? .16f : -.13f).Fade(.5f));
        Edge(canvas, wall);
        Shade(canvas, Brush.Box(left, top, right - left, 40));
        // The foot comes last, over the plaster and its outline. Its height of 46 holds exactly
        // two courses of 23.
        Stones(canvas, Brush.Box(left - 4, Floor - 46, right - left + 8, 46), foot, 23);
    }

    public static void Shade(SKCanvas canvas, SKRect box)
    {
        using var shadow = Brush.Rect(box);
        canvas.Fill(shadow, Palette.Ink.Fade(.38f), Palette.Ink.Fade(0));
    }

    /// <summary>The slope of a roof, with rows of round tiles.</summary>
    public static void Roof(SKCanvas canvas, float left, float right, float top, float eaves, SKColor color)
    {
        const float Row = 24;
        // The ridge is shorter than the eaves by this much on each side: a roof 100 high leans in
        // by 45. The width must exceed twice that, or the slanting sides would cross.
        var lean = (eaves - top) * .45f;
        using var slope = Brush.Poly(new(left + lean, top), new(right - lean, top), new(right, eaves), new(left, eaves));
        canvas.Inside(slope, () =>
        {
            canvas.Fill(slope, color.Tone(-.2f));
            // The count goes one row beyond the eaves, because each tile hangs from the row above.
            // Row 0 ends 4 below the top, under the ridge beam, and the last row always reaches
            // past the eaves, where the clip cuts it.
            for (var row = 0; top + row * Row < eaves + Row; row++)
                for (var (x, i) = (left - row % 2 * 15, 0); x < right + 30; x += 30, i++)
                {
                    using var tile = Brush.Round(Brush.Box(x + 1, top + (row - 1) * Row - 8, 28, Row + 12), 11);
                    // The lower rows lie over the upper ones.
                    canvas.Fill(tile, color.Tone(.04f + (row * 5 + i * 3) % 4 * .05f), color.Tone(-.22f + (row * 3 + i * 7) % 3 * .05f));
                    canvas.Line(tile, Palette.Ink.Fade(.28f), 1.4f);
                }
        });
        Edge(canvas, slope);
        // The two beams follow the edge of the slope, since they hide its upper and lower rims.
        Beam(canvas, Brush.Box(left + lean - 8, top - 8, right - left - 2 * lean + 16, 14), color.Tone(-.15f));
        Beam(canvas, Brush.Box(left - 4, eaves - 5, right - left + 8, 13), Palette.Wood.Tone(-.15f));
    }

    /// <summary>An opening in a wall with a frame of stone around it.</summary>
    public static void Opening(SKCanvas canvas, SKRect box, SKColor inside, SKColor frame, bool round = true)
    {
        using var hole = new SKPath();
        // With half the width as radius the two arcs meet in the middle and the line between them
        // has no length. A round opening must therefore be at least half as high as it is wide.
        var radius = round ? box.Width / 2 : 4;
        hole.MoveTo(box.Left, box.Bottom);
        hole.LineTo(box.Left, box.Top + radius);
        hole.ArcTo(new(radius, radius), 0, SKPathArcSize.Small, SKPathDirection.Clockwise, new(box.Left + radius, box.Top));
        hole.LineTo(box.Right - radius, box.Top);
        hole.ArcTo(new(radius, radius), 0, SKPathArcSize.Small, SKPathDirection.Clockwise, new(box.Right, box.Top + radius));
        hole.LineTo(box.Right, box.Bottom);
        // The path stays open below, so no frame runs along the ground. This clip ends at the
        // box's bottom and cuts off the stroke there, while its margin of 20 leaves room for the
        // frame elsewhere.
        using var above = Brush.Rect(Brush.Box(box.Left - 20, box.Top - 20, box.Width + 40, box.Height + 20));
        canvas.Inside(above, () =>
        {
            canvas.Line(hole, Palette.Ink.Fade(.6f), 16 + 2 * Outline);
            canvas.Line(hole, frame.Tone(.1f), 16);
        });
        // Filling last covers the inner half of both strokes. What remains outside the hole is 8
        // of frame and 2.2 of outline.
        canvas.Fill(hole, inside.Tone(-.15f), inside.Tone(.12f));
    }

    /// <summary>A door of planks under a round arch, with iron bands and a step.</summary>
    public static void Door(SKCanvas canvas, float left, float width, float height, SKColor color)
    {
        var box = Brush.Box(left, Floor - height, width, height);
        Opening(canvas, box, color, Palette.Stone);
        // The leaf is made longer than the door by its width, so that the clip to the box cuts off
        // its lower rounding and only the arch stays round.
        using var leaf = Brush.Round(Brush.Box(box.Left, box.Top, width, height + width), width / 2);
        using var below = Brush.Rect(box);
        canvas.Inside(below, () => canvas.Inside(leaf, () =>
        {
            canvas.Fill(leaf, color.Tone(.18f), color.Tone(-.15f));
            for (var x = box.Left; x < box.Right; x += width / 5)
                canvas.Line(x, box.Top, x, box.Bottom, Palette.Ink.Fade(.4f), 2);
            foreach (var y in (ReadOnlySpan<float>)[.38f, .8f])
            {
                // The iron is narrower than the ink below it and sits 1 higher. That leaves 1.5 of
                // dark above and 3.5 beneath, like a shadow under the band.
                canvas.Line(box.Left, box.Top + height * y, box.Right, box.Top + height * y, Palette.Ink.Fade(.7f), 13);
                canvas.Line(box.Left, box.Top + height * y - 1, box.Right, box.Top + height * y - 1, Palette.Iron.Tone(-.25f), 8);
            }
        }));
        canvas.Dot(box.Right - width * .2f, box.Top + height * .58f, 8, Palette.Ink.Fade(.6f));
        canvas.Dot(box.Right - width * .2f, box.Top + height * .58f, 6, Palette.BrassLight);
        // The step reaches from 8 above Floor to 10 below it, and covers the foot of the door and
        // its frame.
        Beam(canvas, Brush.Box(left - 18, Floor - 8, width + 36, 18), Palette.Stone.Tone(.1f));
    }

    /// <summary>A window with a cross, and flowers on its sill where they have a colour.</summary>
    public static void Window(SKCanvas canvas, SKRect box, SKColor glass, SKColor? flowers)
    {
        using var pane = Brush.Round(box, 6);
        canvas.Fill(pane, glass.Tone(.35f), glass.Tone(-.1f));
        using var gleam = Brush.Poly(new(box.Left, box.Top + box.Height * .7f), new(box.Left + box.Width * .6f, box.Top),
            new(box.Left + box.Width * .8f, box.Top),
            new(box.Left, box.Top + box.Height * .95f));
        canvas.Fill(gleam, Palette.Snow.Fade(.28f));
        foreach (var (x1, y1, x2, y2) in (ReadOnlySpan<(float, float, float, float)>)
            [(box.MidX, box.Top, box.MidX, box.Bottom), (box.Left, box.Top + box.Height * .42f, box.Right, box.Top + box.Height * .42f)])
            canvas.Line(x1, y1, x2, y2, Palette.Umber.Tone(-.1f), 6);
        // The frame follows the cross and the gleam, so that it hides their ends.
        canvas.Line(pane, Palette.Ink.Fade(.6f), 10 + 2 * Outline);
        canvas.Line(pane, Palette.Wood.Tone(.05f), 10);
        Beam(canvas, Brush.Box(box.Left - 14, box.Bottom + 2, box.Width + 28, 14), Palette.Wood);
        if (flowers is not { } color)
            return;
        // Eleven bunches of leaves spread evenly from edge to edge, with i * 7 % 9 lifting them by
        // 0 to 8.
        for (var i = 0; i < 11; i++)
            canvas.Oval(box.Left + 2 + i * (box.Width - 4) / 10, box.Bottom - 4 - i * 7 % 9, 15, 12,
                Palette.Forest.Tone(i % 3 * .1f - .05f));
        // Of the nine roses, numbers 1, 4 and 7 are pale and the others take the given colour.
        for (var i = 0; i < 9; i++)
            Rose(canvas, box.Left + 6 + i * (box.Width - 12) / 8, box.Bottom - 9 - i * 5 % 11, 7, i % 3 == 1 ? Palette.Vellum : color);
        // The box for the plants comes last, in front of the leaves' lower parts. It is 4 shorter
        // than the sill at each end, so the sill still shows.
        Beam(canvas, Brush.Box(box.Left - 10, box.Bottom, box.Width + 20, 24), Palette.Wood.Tone(-.1f));
    }

    /// <summary>A round sign that hangs from a beam, so that everybody knows whose house it is.</summary>
    public static void Sign(SKCanvas canvas, float x, float y, K emblem, F finish)
    {
        // The cords end 30 above the centre, within the radius of 42, so the disc painted next
        // hides their ends.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            canvas.Line(x + side * 22, y - 56, x + side * 16, y - 30, Palette.Ink, 3);
        canvas.Dot(x, y, 42 + Outline, Palette.Ink.Fade(.7f));
        canvas.Dot(x, y, 42, Palette.Brass);
        canvas.Dot(x, y, 36, Palette.Umber.Tone(-.25f));
        // A square of 48 has corners about 34 from its centre and so fits into the dark field of
        // radius 36.
        Emblem(canvas, emblem, finish, x, y, 48);
    }

    public static void Emblem(SKCanvas canvas, K emblem, F finish, float x, float y, float size)
    {
        // The icon is centred on x and y. The last argument of Emboss grows with the size: 48
        // gives 1.2.
        using var path = Icons.Scaled(emblem, Brush.Box(x - size / 2, y - size / 2, size, size));
        Icons.Emboss(canvas, path, finish, size / 40);
    }

    public static void Lantern(SKCanvas canvas, float x, float y)
    {
        // The glow comes first, so that it lies behind the lantern. The point given is near the
        // middle of the glass; the hook begins 40 above it.
        canvas.Glow(x, y, 90, Palette.Glow.Fade(.5f));
        canvas.Line(x, y - 40, x, y - 22, Palette.Ink, 4);
        using var glass = Brush.Poly(new(x - 11, y - 16), new(x + 11, y - 16), new(x + 8, y + 18), new(x - 8, y + 18));
        canvas.Fill(glass, Palette.Glow, Palette.Amber);
        canvas.Line(glass, Palette.Ink, 3.4f);
        using var hat = Brush.Poly(new(x, y - 28), new(x + 16, y - 15), new(x - 16, y - 15));
        canvas.Fill(hat, Palette.Ink);
    }

    public static void Column(SKCanvas canvas, float x, float width, float top, SKColor color)
    {
        using var shaft = Brush.Rect(Brush.Box(x, top, width, Floor - top));
        canvas.Fill(shaft, color.Tone(.2f), color.Tone(-.32f), across: true);
        // Three grooves at a quarter, half and three quarters of the width. They stop 20 short of
        // both ends, where the capital and base go.
        for (var i = 1; i < 4; i++)
            canvas.Line(x + width * i / 4, top + 20, x + width * i / 4, Floor - 20, Palette.Umber.Fade(.22f), 1.6f);
        Edge(canvas, shaft);
        Beam(canvas, Brush.Box(x - 7, top, width + 14, 16), color);
        Beam(canvas, Brush.Box(x - 8, Floor - 20, width + 16, 20), color.Tone(-.08f));
    }

    /// <param name="size">1 for a barrel that reaches to the hips.</param>
    public static void Barrel(SKCanvas canvas, float x, float foot, float size) => At(x, foot, _ =>
    {
        // At has already moved the origin to the foot, so scaling keeps the barrel on the ground.
        // At's lambda ignores its parameter, which is this same canvas.
        canvas.Scale(size);
        Ground(canvas, 0, 0, 48);
        // At full size the barrel is 110 high, 62 wide at its ends and 76 at the middle, as the
        // curve goes only halfway to its control point.
        using var belly = Brush.Svg("M-31 0 Q-45 -55 -31 -110 L31 -110 Q45 -55 31 0 Z");
        canvas.Inside(belly, () =>
        {
            canvas.Fill(belly, Palette.Wood.Tone(.25f), Palette.Wood.Tone(-.4f), across: true);
            for (var stave = -26; stave <= 26; stave += 13)
                canvas.Line(stave, -110, stave, 0, Palette.Ink.Fade(.3f), 1.6f);
            // The hoops are drawn wider than the belly, and the clip trims them to its curve.
            foreach (var y in (ReadOnlySpan<float>)[-18, -92])
                canvas.Line(-50, y, 50, y, Palette.Iron.Tone(-.35f), 9);
        });
        Edge(canvas, belly);
    })(canvas);

    /// <summary>A box of laths, and what lies in it.</summary>
    public static void Crate(SKCanvas canvas, SKRect box, SKColor? goods)
    {
        if (goods is { } color)
            for (var i = 0; i < 9; i++)
            {
                // Whole division makes two layers: numbers 0 to 4 lie below, and 5 to 8 sit 9
                // higher, shifted by half a gap so that they rest between the others.
                var (x, y) = (box.Left + box.Width * (.14f + i % 5 * .18f + i / 5 * .09f), box.Top + 4 - i / 5 * 9);
                canvas.Dot(x, y, 9 + Outline / 2, Palette.Ink.Fade(.5f));
                canvas.Dot(x, y, 9, color.Tone(i % 3 * .07f));
                canvas.Dot(x - 3, y - 3, 2.6f, Palette.Snow.Fade(.5f));
            }
        const int Laths = 3;
        // The laths follow the goods and hide their lower parts. A box 60 high gets three laths of
        // 18, with gaps of 2.
        for (var i = 0; i < Laths; i++)
            Beam(canvas, Brush.Box(box.Left, box.Top + i * box.Height / Laths, box.Width, box.Height / Laths - 2),
                Palette.Straw.Mix(Palette.Wood, .5f));
    }

    /// <summary>Cloth in stripes that keeps the sun from the goods.</summary>
    public static void Awning(SKCanvas canvas, SKRect box, SKColor color)
    {
        // An odd number, so that both outer stripes have the given colour.
        const int Stripes = 7;
        var width = box.Width / Stripes;
        Shade(canvas, Brush.Box(box.Left + 10, box.Bottom, box.Width - 20, 46));
        for (var i = 0; i < Stripes; i++)
        {
            var (x, cloth) = (box.Left + i * width, i % 2 == 0 ? color : Palette.Vellum);
            using var stripe = new SKPath();
            // The upper edge is drawn in to 88% around the middle, which makes the cloth seem to
            // slope forwards. At a width of 280 each upper corner lies 16.8 further in than the
            // lower one.
            stripe.MoveTo(box.MidX + (x - box.MidX) * .88f, box.Top);
            stripe.LineTo(box.MidX + (x + width - box.MidX) * .88f, box.Top);
            stripe.LineTo(x + width, box.Bottom - width / 2);
            // A half circle from right to left closes each stripe below and just touches the box's
            // bottom. The box must be higher than half a stripe's width.
            stripe.ArcTo(new(width / 2, width / 2), 0, SKPathArcSize.Large, SKPathDirection.Clockwise, new(x, box.Bottom - width / 2));
            stripe.Close();
            canvas.Fill(stripe, cloth.Tone(.15f), cloth.Tone(-.18f));
            canvas.Line(stripe, Palette.Ink.Fade(.45f), 1.8f);
        }
    }

    public static void Pennants(SKCanvas canvas, float left, float right, float y)
    {
        SKColor[] cloths = [Palette.Amber, Palette.Teal, Palette.Crimson, Palette.Violet];
        const int Count = 14;
        // The row is always split into 14, so a longer span gives wider pennants, not more. All
        // hang down by 27.
        var width = (right - left) / Count;
        for (var i = 0; i < Count; i++)
        {
            var x = left + i * width;
            using var cloth = Brush.Poly(new(x + 2, y), new(x + width - 2, y), new(x + width / 2, y + 27));
            canvas.Fill(cloth, cloths[i % cloths.Length].Tone(.1f), cloths[i % cloths.Length].Tone(-.15f));
            canvas.Line(cloth, Palette.Ink.Fade(.45f), 1.6f);
        }
    }

    public static void Rose(SKCanvas canvas, float x, float y, float radius, SKColor color)
    {
        // Ever smaller discs, dark and light in turn, look like petals. They are shifted to the
        // upper left, towards the light, and must go from large to small or the last would hide
        // the rest.
        canvas.Dot(x, y, radius + Outline / 2, Palette.Ink.Fade(.45f));
        canvas.Dot(x, y, radius, color.Tone(-.12f));
        canvas.Dot(x - radius * .15f, y - radius * .2f, radius * .72f, color.Tone(.1f));
        canvas.Dot(x - radius * .05f, y - radius * .1f, radius * .42f, color.Tone(-.2f));
        canvas.Dot(x - radius * .12f, y - radius * .18f, radius * .22f, color.Tone(.2f));
    }

    /// <summary>Leaves in a row, from the ground up to a height.</summary>
    public static void Hedge(SKCanvas canvas, float left, float right, float top)
    {
        // The clip ends at Floor and begins 30 above top, because leaves with a radius of 25 rise
        // above their centres.
        using var space = Brush.Rect(Brush.Box(left, top - 30, right - left, Floor - top + 30));
        canvas.Inside(space, () =>
        {
            for (var row = 0; top + row * 26 < Floor + 10; row++)
                for (var (x, i) = (left - row % 2 * 16, 0); x < right + 16; x += 32, i++)
                {
                    // Each row is .035 darker than the one above before the small variation is
                    // added, and i and row push leaves down by 0 to 8 to break the lines.
                    var (y, leaf) = (top + row * 26 + (i * 7 + row * 3) % 9,
                        Palette.Forest.Tone(.14f - row * .035f + (row * 5 + i * 3) % 4 * .035f));
                    canvas.Dot(x, y, 25, leaf.Tone(-.25f));
                    canvas.Dot(x - 3, y - 3, 21, leaf);
                    canvas.Dot(x - 8, y - 9, 7, leaf.Tone(.16f));
                }
        });
    }

    /// <summary>
    /// A flat shadow under something that stands: a radius of 48 gives a height of about 8 above
    /// and below y.
    /// </summary>
    public static void Ground(SKCanvas canvas, float x, float y, float radius) => canvas.Oval(x, y, radius, radius * .17f,
        Palette.Ink.Fade(.32f));

    /// <summary>A day with clouds above green hills, and a pavement that comes towards whoever looks.</summary>
    public static void Sky(SKCanvas canvas)
    {
        using var sky = Brush.Rect(Brush.Box(0, 0, LoverRooms.Width, Floor));
        canvas.Fill(sky, Palette.Sky.Tone(.15f), Palette.Glow.Mix(Palette.Vellum, .6f));
        // Each cloud is three overlapping ovals scaled by size. For a size of 60, the middle one
        // is 51 by 23.46 in radius and sits 9.6 higher than the cloud's own point.
        foreach (var (x, y, size) in (ReadOnlySpan<(float, float, float)>)[(90, 90, 52), (480, 54, 60), (600, 210, 44), (20, 260, 40)])
            foreach (var (dx, dy, part) in (ReadOnlySpan<(float, float, float)>)[(-.95f, .12f, .6f), (0, -.16f, .85f), (.85f, .08f, .66f)])
                canvas.Oval(x + dx * size, y + dy * size, size * part, size * part * .46f, Palette.Snow.Fade(.8f));
        foreach (var (x, y, wide, color) in (ReadOnlySpan<(float, float, float, SKColor)>)
            [(120, 560, 330, Palette.Slate.Mix(Palette.Sky, .5f).Tone(.45f)), (560, 580, 340, Palette.Forest.Mix(Palette.Sky,
                .4f).Tone(.35f)),
                (40, 640, 300, Palette.Meadow.Tone(.2f)), (480, 660, 400, Palette.Grass.Tone(.12f))])
            canvas.Oval(x, y, wide, 130, color);
        // Comes last, to cover whatever of the hills reaches below Floor.
        Pavement(canvas);
    }

    /// <summary>What lies between the wall and whoever looks: the wall's shadow, and light in the middle.</summary>
    public static void Air(SKCanvas canvas, SKColor light)
    {
        Shade(canvas, Brush.Box(0, Floor, LoverRooms.Width, 60));
        canvas.Glow(320, Floor - 140, 330, light.Fade(.26f));
    }

    static void Pavement(SKCanvas canvas)
    {
        using var street = Brush.Rect(Brush.Box(0, Floor, LoverRooms.Width, LoverRooms.Height - Floor));
        canvas.Fill(street, Palette.Stone.Tone(-.25f), Palette.Stone.Tone(-.38f));
        canvas.Inside(street, () =>
        {
            // Rows are higher and stones wider the nearer they lie.
            for (var (y, row) = (Floor, 0); y < LoverRooms.Height; row++)
            {
                // Runs from 0 at the wall towards 1 at the lower edge. Halfway, at .5, a row is 29
                // high and its stones are 71 wide.
                var near = (y - Floor) / (LoverRooms.Height - Floor);
                var (high, wide) = (12 + near * 34, 40 + near * 62);
                // Counting outwards from the middle at 320 makes the rows widen evenly to both
                // sides. Even rows have a joint there and odd ones the middle of a stone. Nine
                // stones of at least 40 reach past the left edge.
                for (var (x, i) = (320 - wide * (9 + row % 2 * .5f), 0); x < LoverRooms.Width; x += wide, i++)
                {
                    using var stone = Brush.Round(Brush.Box(x + 1.5f, y + 1.5f, wide - 3, high - 3), high * .36f);
                    var tone = (row * 7 + i * 11 + row * i) % 6 * .03f - near * .1f;
                    canvas.Fill(stone, Palette.Stone.Tone(.1f + tone), Palette.Stone.Tone(-.08f + tone));
                }
                // The height is at least 12, so the loop ends; a last row that goes too far is cut
                // off by the clip.
                y += high;
            }
        });
    }
}
