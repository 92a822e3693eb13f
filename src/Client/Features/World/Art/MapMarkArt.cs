/*
 * Registers the overlays of the world map and draws them with one method for each shape. Add ties
 * names, sizes and colours to those methods; the ones that come in several versions take a colour,
 * a dash, a step or a seed. Fire and smoke are short runs of pictures in which the step moves the
 * shape, while the clouds differ by the seed of their random numbers.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>
/// The signs of the world map: borders, clouds, shields, fire, and the mark on the cell that was tapped. Borders are white and get their
/// colour from the alliance.
/// </summary>
sealed class MapMarkArt : IRecipes
{
    /// <summary>
    /// Smoke also divides its rise by this number. The names put a 0 before the number, so they
    /// keep two digits only up to 9 pictures.
    /// </summary>
    const int Frames = 4;

    public void Add(SpriteBook.Writer book)
    {
        book.Add("map_touched", new SpriteRecipe(254, 128, margin: 4, static (canvas, box) => Outline(canvas, box)));
        book.Add("map_forbidden", new SpriteRecipe(254, 128, static (canvas, box) => Cover(canvas, box, Palette.Crimson.Fade(.45f))));
        book.Add("map_free", new SpriteRecipe(254, 128, static (canvas, box) => Cover(canvas, box, Palette.Glow.Fade(.28f))));
        book.Add("map_shield", new SpriteRecipe(250, 190, margin: 4, static (canvas, box) => Dome(canvas, box)));
        // The name without an ending gets the amber cloth.
        foreach (var (relation, color) in new[] { ("", Palette.Amber), (MapRelations.Own, Palette.Teal), (MapRelations.Ally, Palette.Sky),
            (MapRelations.Enemy, Palette.Crimson) })
            book.Add("castle_banner" + relation, new SpriteRecipe(96, 150, margin: 4, (canvas, box) => Banner(canvas, box, color)));
        book.Add("lingdishixian_bai_xie", new SpriteRecipe(127, 64, margin: 8, static (canvas, box) => Edge(canvas, box, dash: 0)));
        book.Add("lingdixuxian_bai_xie", new SpriteRecipe(127, 64, margin: 4, static (canvas, box) => Edge(canvas, box, dash: 16)));
        foreach (var corner in (string[])["lingdishixian_bai_zuo", "lingdishixian_bai_xia"])
            book.Add(corner, new SpriteRecipe(14, 14, static (canvas, box) => canvas.Oval(box.MidX, box.MidY, 7, 5, SKColors.White)));
        for (var i = 0; i < Frames; i++)
        {
            // A copy for the functions below: they would otherwise share the loop's variable and,
            // when painted after the loop, all see 4.
            var step = i;
            book.Add($"fire_0{i + 1}", new SpriteRecipe(90, 90, margin: 10, (canvas, box) => Flames(canvas, box, step)));
            book.Add($"smoke_0{i + 1}", new SpriteRecipe(90, 110, margin: 10, (canvas, box) => Smoke(canvas, box, step)));
        }
        for (var i = 1; i <= 2; i++)
        {
            var seed = i;
            book.Add($"map_cloud_{i}", new SpriteRecipe(480, 250, margin: 10, (canvas, box) => Cloud(canvas, box, seed)));
        }
    }

    static void Outline(SKCanvas canvas, SKRect box)
    {
        using var cell = Brush.Poly(new(box.MidX, box.Top + 5), new(box.Right - 9, box.MidY), new(box.MidX, box.Bottom - 5),
            new(box.Left + 9, box.MidY));
        canvas.Fill(cell, Palette.Glow.Fade(.16f));
        canvas.Line(cell, Palette.Ink.Fade(.5f), 8);
        // The narrower light line over the dark one leaves 1.75 of ink on each side.
        canvas.Line(cell, Palette.Glow, 4.5f);
    }

    static void Cover(SKCanvas canvas, SKRect box, SKColor color)
    {
        // Reaches to the very edges of the picture, unlike the outline above, so that neighbouring
        // cells join into one area.
        using var land = Brush.Poly(new(box.MidX, box.Top), new(box.Right, box.MidY), new(box.MidX, box.Bottom), new(box.Left, box.MidY));
        canvas.Fill(land, color);
    }

    /// <summary>The line runs along the upper left edge of a cell, a little inside it.</summary>
    static void Edge(SKCanvas canvas, SKRect box, float dash)
    {
        using var line = new SKPath();
        line.MoveTo(box.Left + 6, box.Bottom + 1);
        line.LineTo(box.Right + 1, box.Top + 5);
        // Without dashes the effect is null and the line is solid. Both strokes share the effect,
        // so their gaps coincide. The dashes need flat ends: round ones would add 5 at each end of
        // the grey stroke and shrink a gap of 16 to 6.
        using var dashes = dash > 0 ? SKPathEffect.CreateDash([dash, dash], 0) : null;
        foreach (var (color, width) in new[] { (SKColors.Gray.Fade(.55f), 10f), (SKColors.White, 6f) })
        {
            using var paint = new SKPaint
            {
                IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width, Color = color, PathEffect = dashes,
            };
            // Round ends close the line from cell to cell.
            paint.StrokeCap = dash > 0 ? SKStrokeCap.Butt : SKStrokeCap.Round;
            canvas.Draw(line, paint);
        }
    }

    static void Dome(SKCanvas canvas, SKRect box)
    {
        using var dome = new SKPath();
        // The upper half of a large oval, from left over the top to right. Its box goes below the
        // picture, which puts its widest place at about 137 of 190.
        dome.AddArc(new(box.Left + 4, box.Top + 4, box.Right - 4, box.Bottom + box.Height * .42f), 180, 180);
        // The lower half of a flatter oval, from right to left, with its middle at 150. As no new
        // outline is begun, a short upright line joins the arcs on the right, and Close adds the
        // one on the left.
        dome.ArcTo(new(box.Left + 4, box.Bottom - 78, box.Right - 4, box.Bottom - 2), 0, 180, false);
        dome.Close();
        canvas.Fill(dome, Palette.Sky.Tone(.5f).Fade(.34f), Palette.Sky.Fade(.1f));
        canvas.Line(dome, Palette.Sky.Tone(.6f).Fade(.8f), 3);
    }

    /// <summary>A cloth on a pole that stands in the grass, with room for a name.</summary>
    static void Banner(SKCanvas canvas, SKRect box, SKColor color)
    {
        var (x, top, bottom) = (box.MidX, box.Top + 12, box.Top + 100);
        canvas.Oval(x + 12, box.Bottom - 6, 26, 6, Palette.Ink.Fade(.3f));
        // All of the ink comes before the wood, so no dark line crosses the place where pole and
        // bar meet.
        foreach (var (ink, more) in new[] { (Palette.Ink, 4), (Palette.Wood, 0) })
        {
            canvas.Line(x, box.Top + 8, x, box.Bottom - 6, ink, 5 + more);
            canvas.Line(box.Left + 8, top, box.Right - 8, top, ink, 4 + more);
        }
        canvas.Dot(x, box.Top + 6, 6, Palette.BrassLight);
        // The lower edge is cut upwards by 18 in the middle, which gives the cloth two points.
        using var cloth = Brush.Poly(new(box.Left + 12, top), new(box.Right - 12, top), new(box.Right - 12, bottom),
            new(x, bottom - 18), new(box.Left + 12, bottom));
        canvas.Line(cloth, Palette.Ink, 6);
        canvas.Fill(cloth, color.Tone(.1f), color.Tone(-.3f));
        canvas.Line(cloth, Palette.BrassLight, 2);
    }

    static void Flames(SKCanvas canvas, SKRect box, int step)
    {
        // The middle flame comes last and so stands before the other two.
        foreach (var (at, size) in new[] { (-22f, .8f), (20f, .7f), (0f, 1.1f) })
        {
            // The remainder makes the flames flicker out of step. The middle one grows from 57.2
            // to 67.1 over the four steps; the left one starts at 29.6, since a negative remainder
            // takes away from the 52.
            var height = (52 + (step * 37 + at * 3) % 17) * size;
            foreach (var (color, share) in new[] { (Palette.Crimson.Mix(Palette.Amber, .3f), 1f), (Palette.Amber, .72f),
                (Palette.Glow.Tone(.3f), .42f) })
            {
                var x = box.MidX + at;
                var y = box.Bottom - 6;
                var w = 17 * size * share;
                var h = height * share;
                using var flame = new SKPath();
                // The tip leans left in even steps and right in odd ones. The second curve must
                // end at this same point to close the flame.
                flame.MoveTo(x + (step % 2 * 2 - 1) * 5 * share, y - h);
                flame.CubicTo(x + w * .4f, y - h * .6f, x + w * 1.3f, y - h * .4f, x, y);
                flame.CubicTo(x - w * 1.3f, y - h * .4f, x - w * .5f, y - h * .5f, x + (step % 2 * 2 - 1) * 5 * share, y - h);
                canvas.Fill(flame, color);
            }
        }
    }

    static void Smoke(SKCanvas canvas, SKRect box, int step)
    {
        // From the highest puff, which is the largest and faintest, down to the lowest, so the
        // dense ones lie on top. Each step lifts a puff by 3.75, and after four it is as high as
        // the next one began; the cast to float keeps that share from becoming 0.
        for (var i = 5; i >= 0; i--)
            canvas.Glow(box.MidX + i * 4 + (step + i) % Frames * 2, box.Bottom - 14 - (i + step / (float)Frames) * 15, 13 + i * 3,
                Palette.Grape.Mix(Palette.Iron, .5f).Fade(.75f - i * .1f));
    }

    static void Cloud(SKCanvas canvas, SKRect box, int seed)
    {
        var random = new Random(seed);
        // Two random numbers added up fall mostly near the middle, so the cloud is dense there and
        // thin at its rim. ToArray is needed because the puffs are gone through three times:
        // without it each pass would draw new numbers and the layers wouldn't match.
        var puffs = Enumerable.Range(0, 26).Select(_ => (X: box.MidX + (random.NextSingle() + random.NextSingle() - 1) * box.Width * .36f,
            Y: box.MidY + (random.NextSingle() + random.NextSingle() - 1) * box.Height * .3f, Size: 38 + random.NextSingle() * 34))
            .OrderBy(static puff => puff.Y).ToArray();
        // Each layer is finished for all puffs before the next begins, so no puff's shade falls on
        // the body of another.
        foreach (var (x, y, size) in puffs) canvas.Oval(x, y + 12, size * 1.25f, size * .72f, Palette.Slate.Mix(Palette.Snow, .62f));
        foreach (var (x, y, size) in puffs) canvas.Oval(x, y, size * 1.2f, size * .68f, Palette.Snow.Mix(Palette.Slate, .1f));
        foreach (var (x, y, size) in puffs) canvas.Oval(x - size * .2f, y - size * .14f, size * .85f, size * .42f, Palette.Snow.Tone(.35f));
    }
}
