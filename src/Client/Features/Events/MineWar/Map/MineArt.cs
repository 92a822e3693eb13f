/*
 * Adds the pictures of the mine war to the sprite book: mines of four levels, the frames of their
 * animations, a small map and the parts of the skill tree. Add names and sizes each picture and
 * hands over the method that paints it. The animations share AddFrames, which turns a frame's
 * number into a time from 0 up to 1, so Gleam, Rumble and Burst are functions of time alone and
 * keep no state.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The mines of the mine war and how their crystals gleam and burst out, their small map, and the tree of skills.</summary>
sealed class MineArt : IRecipes
{
    /// <summary>The map has numbers for its pictures; each mine's follows that of the level below.</summary>
    const int FirstMine = 206, Levels = 4;

    /// <summary>
    /// Each animation has this many frames; their names and times both follow from it.
    /// </summary>
    const int Frames = 6;

    internal static readonly SKColor Spar = Palette.Water.Mix(Palette.Violet, .3f).Tone(-.12f);

    /// <summary>Where crystals stand, those of the poorest mine first.</summary>
    static readonly (float X, float Y, float Size)[] s_crystals =
        [(-8, -8, 1.5f), (20, -20, 1.2f), (-30, 8, 1.1f), (14, 14, 1.3f), (-26, -28, 1.7f), (34, 4, 1.4f), (-6, 30, 1.1f), (4, -36, 2.2f)];

    public void Add(SpriteBook.Writer book)
    {
        for (var level = 1; level <= Levels; level++)
        {
            // The level is copied because a for loop has a single variable: a painter that runs
            // after the loop would otherwise see 5 for every mine. Sizes go from 1.15 to 1.45.
            var (mine, size) = (level, 1.05f + .1f * level);
            // Levels 2 to 4 are also added under the map's numbers 207 to 209; the first level
            // gets only its name.
            if (level > 1)
                book.Add($"{FirstMine + level - 1}", MapThingArt.Standing(220, 140, size, kit => Mine(kit, mine)));
            book.Add($"mine_{level}", MapThingArt.Standing(180, 130, size, kit => Mine(kit, mine)));
            // The sparks grow with the level: 4, 6, 8 and 10.
            AddFrames(book, $"mine_war_res_{level}_", 170, 110, (canvas, box, time) => Gleam(canvas, box, time, 2 + 2 * mine));
        }
        AddFrames(book, "mine_war_birth_", 200, 150, Rumble);
        AddFrames(book, "mine_war_burst_", 240, 180, Burst);
        book.Add("mine_forge", MapThingArt.Standing(420, 350, 2.5f, static kit => kit.Rock(-52, -46, 1.2f).Build(BuildingKind.Forge)));
        book.Add("mine_map", new SpriteRecipe(120, 120, margin: 0, PaintMap));

        // The ink is drawn first and wider, 9 against 5, which leaves an edge of 2 on either side
        // of the colour.
        foreach (var (name, color) in (ReadOnlySpan<(string, SKColor)>)[("mine_line", Palette.Iron), ("mine_line_lit", Palette.Amber)])
            book.Add(name, new SpriteRecipe(170, 10, (canvas, box) =>
            {
                canvas.Line(box.Left, box.MidY, box.Right, box.MidY, Palette.Ink, 9);
                canvas.Line(box.Left, box.MidY, box.Right, box.MidY, color, 5);
            }));
        // Discs laid over one another from the largest down: 2 of ink stay visible at the edge,
        // then a rim of 4, then the middle with its glow. Another order would cover the smaller
        // ones.
        foreach (var (name, rim, inner) in (ReadOnlySpan<(string, SKColor, SKColor)>)
            [
                ("dengji_yuanan", Palette.Iron.Tone(-.1f), Palette.Ink), ("dengji_yuanliang2", Palette.Brass, Palette.Teal),
                ("dengji_yuanliang", Palette.Amber, Palette.Amber.Tone(-.15f)),
            ])
            book.Add(name, 62, 62, (canvas, box) =>
            {
                canvas.Dot(box.MidX, box.MidY, box.Width / 2, Palette.Ink);
                canvas.Dot(box.MidX, box.MidY, box.Width / 2 - 2, rim);
                canvas.Dot(box.MidX, box.MidY, box.Width / 2 - 6, inner.Tone(-.2f));
                canvas.Glow(box.MidX, box.MidY - 6, box.Width / 3, inner.Tone(.3f).Fade(.8f));
            });
    }

    /// <summary>The richer the mine, the more crystals.</summary>
    internal static Kit Mine(Kit kit, int level)
    {
        kit.Shade(0, 0, 40).Rock(-34, -26, 1.7f).Rock(24, -34, 1.9f).Rock(36, 18, 1.1f);
        // Takes 2, 4, 6 or 8 from the front of the table, so a richer mine keeps the crystals of
        // the poorer. The eight entries are just enough for four levels; a fifth would need more.
        foreach (var (x, y, size) in s_crystals.Take(2 * level))
            kit.Crystal(x, y, 2, size, Spar);
        return level < Levels ? kit : kit.Light(0, -20, 20, 60, Palette.Violet.Fade(.35f));
    }

    static void AddFrames(SpriteBook.Writer book, string prefix, float width, float height, Action<SKCanvas, SKRect, float> paint)
    {
        for (var frame = 1; frame <= Frames; frame++)
        {
            // Six frames give 0, 1/6 and so on to 5/6. Time never reaches 1, which would repeat
            // the first frame when an animation loops.
            var time = (frame - 1f) / Frames;
            book.Add(prefix + frame.ToString("D2"), width, height, (canvas, box) => paint(canvas, box, time));
        }
    }

    /// <summary>Sparks that light up on the crystals one after the other.</summary>
    static void Gleam(SKCanvas canvas, SKRect box, float time, int count)
    {
        for (var i = 0; i < count; i++)
        {
            // Each spark is ahead of the one before by an equal share of the cycle: with 4 sparks
            // they start at 0, .25, .5 and .75, and the remainder brings them back into range.
            var (angle, phase) = (i * 2.4f, (time + i / (float)count) % 1);
            var x = box.MidX + MathF.Cos(angle) * box.Width * (.12f + .13f * (i % 3));
            var y = box.MidY + MathF.Sin(angle) * box.Height * .32f;
            // The sine is 0 at both ends of a phase, so a spark grows from nothing and shrinks
            // back unseen. The waist is a fifth of the size, which makes a star of four thin
            // points.
            var (size, waist) = (MathF.Sin(phase * MathF.PI) * box.Width / 17, MathF.Sin(phase * MathF.PI) * box.Width / 85);
            canvas.Glow(x, y, size * 1.8f, Palette.Sky.Tone(.4f).Fade(.6f));
            using var star = Brush.Poly(new(x, y - size), new(x + waist, y - waist), new(x + size, y), new(x + waist, y + waist),
                new(x, y + size), new(x - waist, y + waist), new(x - size, y), new(x - waist, y - waist));
            canvas.Fill(star, Palette.Snow);
        }
    }

    /// <summary>The ground glows and throws up dust before the crystals come.</summary>
    static void Rumble(SKCanvas canvas, SKRect box, float time)
    {
        // One whole turn of the sine per cycle brings the glow back to where it began; its factor
        // stays between .26 and .38.
        var beat = .32f + .06f * MathF.Sin(time * MathF.Tau);
        canvas.Glow(box.MidX, box.MidY + box.Height * .2f, box.Width * beat, Spar.Tone(.3f).Fade(.8f), .5f);
        for (var i = 0; i < 9; i++)
        {
            // Each of the nine specks has its own offset and climbs from .22 of the height below
            // the middle to .23 above it. It fades to nothing at the top, which hides its jump
            // back down.
            var rise = (time + i * .37f) % 1;
            var (x, y) = (box.MidX + (i - 4) * box.Width * .07f, box.MidY + box.Height * (.22f - .45f * rise));
            canvas.Dot(x, y, box.Width * .025f * (1.2f - rise), Palette.Dune.Tone(.1f).Fade(1 - rise));
        }
    }

    /// <summary>A flash with splinters that fly off.</summary>
    static void Burst(SKCanvas canvas, SKRect box, float time)
    {
        canvas.Glow(box.MidX, box.MidY, box.Width * (.2f + .3f * time), Palette.Glow.Fade(.9f * (1 - time)), .7f);
        // Splinters fly out and shrink together. In the last frame, at 5/6, they are .42 of the
        // box from its middle, still within its half.
        var (far, size) = (.12f + .36f * time, box.Width * .03f * (1.2f - time));
        for (var i = 0; i < 12; i++)
        {
            var angle = i * MathF.Tau / 12;
            var (x, y) = (box.MidX + MathF.Cos(angle) * box.Width * far, box.MidY + MathF.Sin(angle) * box.Height * far);
            using var splinter = Brush.Poly(new(x, y - 2 * size), new(x + size, y), new(x, y + size), new(x - size, y));
            canvas.Fill(splinter, Spar.Tone(.5f), Spar);
        }
    }

    /// <summary>The whole map of the mines, small enough for the corner of the screen.</summary>
    static void PaintMap(SKCanvas canvas, SKRect box)
    {
        // One scale, taken from the width, serves both directions, so the picture must be square,
        // as its 120 by 120 without margin is.
        var (land, scale) = (MapMgr.instance.LandOf(LandPlan.MineWar), box.Width / MiniMapArt.Size);
        using var frame = Brush.Round(box, 6);
        canvas.Fill(frame, Palette.Water.Tone(-.25f));
        canvas.Inside(frame, () =>
        {
            // So small, single trees would only be noise.
            using var blur = SKImageFilter.CreateBlur(.6f, .6f);
            // The islands are drawn into one layer, and the blur is applied to all of them
            // together when Restore puts it on the canvas. Without that call the layer would stay
            // open.
            using var soft = new SKPaint { ImageFilter = blur };
            canvas.SaveLayer(soft);
            foreach (var island in land.Islands)
            {
                var area = MiniMapArt.Area(land, island);
                // Every island's own picture must be in the book under this name; there is nothing
                // to fall back on. Its area is scaled and then moved to the box's corner.
                SpriteBook.Find(MiniMapArt.NameOf(land.Plan, island))!.Paint(canvas,
                    Brush.Box(box.Left + area.Left * scale, box.Top + area.Top * scale, area.Width * scale, area.Height * scale));
            }
            canvas.Restore();
        });
    }
}
